import {
  beam,
  boards,
  climber,
  lerp,
  masonry,
  Picture,
  type Point,
  paper,
  rope,
  rounded,
  surface,
  trim,
  worlds,
} from '../../kit'
import { type RoomWorld, type Style, styles } from './style'

const W = 1024
const H = 1536
/** Above: wall. Below: floor. The game stretches both to the room, so all motifs are small and straight. */
const FLOOR = Math.round(H * 0.59)

const tile = (p: Picture, style: Style, from: number, to: number, gap: number, r: number, opacity: number) =>
  p.group({ opacity }, () => {
    for (let y = from, row = 0; y < to; y += gap, row++)
      for (let x = (row % 2) * (gap / 2) + gap / 4; x < W; x += gap) style.motif(p, x, y, r, style.wall(1))
  })

/** What each house has on its wall above the panel, and what hangs from its ceiling. */
const walls: Readonly<Record<RoomWorld, (p: Picture, style: Style) => void>> = {
  meadow: (p, style) => {
    tile(p, style, 130, 660, 84, 9, 0.55)
    for (const x of [20, 342, 682, 1004]) beam(p, [x, 80], [x, 680], 30, { ramp: style.timber, tone: 0.52 })
    beam(p, [0, 60], [W, 60], 46, { ramp: style.timber, tone: 0.56 })
    p.touches(t => {
      climber(
        t,
        Array.from({ length: 70 }, (_, i): Point => [i * 15, 88 + Math.sin(i / 3.6) * 13]),
        12,
        { bloom: style.cloth },
      )
    })
  },
  lichtung: (p, style) => {
    for (let x = -10; x < W; x += 74) {
      surface(p, rounded([x, 60, 68, 640], 26), [x, 60, 68, 640], style.wall, {
        top: 0.5,
        bottom: 0.56,
        touch: [90, 5],
        angle: Math.PI / 2,
        side: 0.7,
      })
    }
    beam(p, [0, 52], [W, 52], 54, { ramp: style.timber, tone: 0.42, grain: 9 })
    p.touches(t =>
      trim(
        t,
        [
          [0, 82],
          [W, 84],
        ],
        15,
        worlds.lichtung.ground,
      ),
    )
  },
  bucht: (p, style) => {
    for (let y = 60; y < 690; y += 52) boardsAcross(p, style, y, 50)
    beam(p, [0, 56], [W, 56], 38, { ramp: style.timber, tone: 0.7 })
    const net: Point[] = Array.from({ length: 25 }, (_, i) => [i * 43, 92 + Math.abs(Math.sin(i / 2)) * 34])
    rope(p, net, 7)
    for (const [x, y] of net.filter((_, i) => i % 3 === 1)) style.motif(p, x, y + 16, 13)
  },
  dorf: (p, style) => {
    for (let y = 70; y < 700; y += 62) {
      surface(p, rounded([-20, y, W + 40, 58], 24), [0, y, W, 58], style.wall, {
        top: 0.72,
        bottom: 0.36,
        touch: [150, 5],
        side: 0.06,
      })
      p.line(`M0 ${y + 9}H${W}`, style.wall(1), 4, { opacity: 0.35 })
    }
    beam(p, [0, 50], [W, 50], 52, { ramp: style.timber, tone: 0.42, grain: 9 })
    p.touches(t =>
      trim(
        t,
        [
          [0, 86],
          [W, 88],
        ],
        13,
        worlds.dorf.leaf,
      ),
    )
    for (let x = 60; x < W; x += 128) p.glow(x, 94, 20, 20, '#ffe3a1', 0.9)
  },
  insel: (p, style) => {
    tile(p, style, 130, 670, 96, 10, 0.85)
    for (const x of [170, 512, 854]) beam(p, [x, 84], [x, 690], 20, { ramp: style.timber, tone: 0.8 })
    beam(p, [0, 58], [W, 58], 40, { ramp: style.timber, tone: 0.74 })
    for (let x = 50; x < W; x += 102) {
      p.line(`M${x} 76V${110 + (x % 40)}`, style.metal(0.7), 2.4)
      style.motif(p, x, 124 + (x % 40), 13)
    }
  },
}

function boardsAcross(p: Picture, style: Style, y: number, h: number) {
  surface(p, rounded([-6, y, W + 12, h], 3), [0, y, W, h], style.wall, {
    top: 0.8 + p.random.wobble(0.05),
    bottom: 0.62,
    touch: [160, 4],
    side: 0.08,
  })
  p.line(`M0 ${y + h}H${W}`, style.wall(0.1), 3, { opacity: 0.5 })
}

/** A house from inside, without its furniture. */
export const room = (name: RoomWorld) => () => {
  const style = styles[name]
  const p = new Picture(W, H, 17)
  surface(p, `M0 0H${W}V${FLOOR}H0Z`, [0, 0, W, FLOOR], style.wall, {
    top: 0.66,
    bottom: 0.78,
    touch: [70, 8],
    angle: 0.4,
    side: 0.14,
  })
  walls[name](p, style)

  // A panel keeps the wall clean where pets lean on it
  const panel = 700
  if (name === 'lichtung') masonry(p, [-10, panel, W + 20, FLOOR - panel - 20], 4, 13)
  else
    boards(p, [0, panel, W, FLOOR - panel - 20], 18, name === 'bucht' ? style.cloth : style.timber, {
      top: 0.66,
      bottom: 0.56,
    })
  beam(p, [0, panel], [W, panel], 22, { ramp: style.timber, tone: 0.76 })
  beam(p, [0, FLOOR - 14], [W, FLOOR - 14], 30, { ramp: style.timber, tone: 0.5 })

  // Long floor boards that widen towards the player, each of its own piece of wood
  p.fill(`M0 ${FLOOR}H${W}V${H}H0Z`, style.floor(0.3))
  const rows = 11
  for (let row = 0; row < rows; row++) {
    const [y0, y1] = [row, row + 1].map(v => lerp(FLOOR, H, (v / rows) ** 1.35))
    for (let x = -p.random.between(40, 620); x < W; ) {
      const long = p.random.between(560, 860)
      const tone = 0.6 + p.random.wobble(0.1)
      surface(p, rounded([x + 1.5, y0 + 1, long - 3, y1 - y0 - 2], 3), [x, y0, long, y1 - y0], style.floor, {
        top: tone + 0.06,
        bottom: tone - 0.04,
        touch: [150, lerp(2.4, 6, row / rows)],
        side: 0.06,
      })
      if (row)
        p.line(
          `M${Math.max(0, x + 4)} ${y0 + 2.4}H${x + long - 4}`,
          style.floor(0.92),
          lerp(1.2, 2.4, row / rows),
          {
            opacity: 0.5,
          },
        )
      for (const nail of [x + 12, x + long - 12])
        for (const v of [0.3, 0.7])
          p.fill(`M${nail - 2} ${lerp(y0, y1, v)}h4v3h-4z`, style.floor(0.1), { opacity: 0.5 })
      x += long
    }
  }
  p.fill(
    `M0 ${FLOOR}H${W}V${FLOOR + 60}H0Z`,
    p.linear(
      [
        [0, '#3d2f45', 0.42],
        [1, '#3d2f45', 0],
      ],
      [0, FLOOR],
      [0, FLOOR + 60],
    ),
  )
  p.fill(
    `M0 0H${W}V${FLOOR}H0Z`,
    p.linear(
      [
        [0, '#3d2f45', 0.2],
        [0.4, '#3d2f45', 0],
      ],
      [0, 0],
      [0, FLOOR],
    ),
  )
  p.glow(420, 430, 560, 420, '#fff3cf', 0.3)
  p.glow(512, 1210, 520, 240, '#fff3cf', 0.26)
  paper(p, { shade: '#4a3a50', foot: 0.14 })
  return p
}
