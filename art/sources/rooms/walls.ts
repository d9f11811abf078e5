import { BULBS, WALL_HEIGHT, WALL_WIDTH } from '../../../src/world/scene/wall-bands'
import { beam, blob, boards, dab, Picture, type Point, paper, type Ramp, surface } from '../../kit'
import { type Look, looks } from './looks'
import { type RoomWorld, type Style, styles } from './style'

const W = 1024
const H = 1536
/** Above: wall. Below: floor. */
const FLOOR = 906
/** The wall is drawn as a phone shows it, at twofold size; where its shelf is, the game knows too (`wall-bands.ts`). */
const LEDGE = 716

/** Falls off to nothing, downwards or upwards. */
const fade = (p: Picture, from: number, to: number, colour: string, opacity: number, w = WALL_WIDTH) => {
  const stops = [
    [0, colour, opacity],
    [1, colour, 0],
  ] as const
  p.fill(`M0 ${from}H${w}V${to}H0Z`, p.linear(stops, [0, from], [0, to]))
}

/** Boards that come towards us, beams over them, and one where they meet the wall. */
function ceiling(p: Picture, timber: Ramp, shade: string): void {
  const near = (x: number) => 412 + (x - 412) * 1.5
  p.fill('M0 0H824V190H0Z', timber(0.16))
  for (let x = -8; x < 832; x += 42) {
    const board = `M${near(x + 1.5)} -6L${near(x + 40)} -6L${x + 40} 186L${x + 1.5} 186Z`
    surface(p, board, [Math.min(x, near(x)), -6, 42 + Math.abs(near(x) - x), 192], timber, {
      top: 0.3 + p.random.wobble(0.05),
      bottom: 0.42 + p.random.wobble(0.05),
      touches: 46,
      touch: [60, 3],
      angle: Math.atan2(192, x - near(x)),
      side: 0,
    })
  }
  for (const x of [150, 412, 674])
    beam(p, [near(x), -10], [x, 184], 40, { ramp: timber, tone: 0.42, grain: 7 })
  beam(p, [-20, 196], [844, 196], 38, { ramp: timber, tone: 0.56, grain: 9 })
  fade(p, 214, 262, shade, 0.34)
}

/** A panel keeps the wall clean where pets lean on it; its upper edge is a shelf. */
function panelling(p: Picture, look: Look, timber: Ramp): void {
  const { panel, shade } = look
  boards(p, [-8, LEDGE, 840, WALL_HEIGHT - LEDGE], 20, panel, { top: 0.56, bottom: 0.42, touches: 60 })
  fade(p, LEDGE, LEDGE + 60, shade, 0.4)
  fade(p, LEDGE, LEDGE - 100, shade, 0.12)
  const y = LEDGE - 8
  p.group({ opacity: 0.86 }, () => look.shelf(p, y))
  p.fill(`M0 ${y - 2}H824V${y + 5}H0Z`, shade, { opacity: 0.18 })
  beam(p, [-20, LEDGE - 1], [844, LEDGE - 1], 20, { ramp: timber, tone: 0.74, grain: 8 })
  beam(p, [-20, 926], [844, 926], 30, { ramp: timber, tone: 0.62, grain: 8 })
}

function wall(p: Picture, look: Look, { timber, motif }: Style): void {
  surface(p, 'M0 0H824V720H0Z', [0, 0, 824, 720], look.wall, {
    top: 0.7,
    bottom: 0.72,
    touches: 1500,
    touch: [62, 13],
    angle: 0.6,
    amount: 0.07,
    opacity: 0.42,
    side: 0.08,
  })
  // Half-drop rows, so faint that the print only shows up close. The game leaves whole rows out of a low wall
  p.group({ opacity: 0.3 }, () => {
    for (let row = 0; row < 7; row++)
      for (let i = 0; i < 11; i++) motif(p, i * 82 + (row % 2) * 41 + 2, 252 + row * 60, 8, look.print)
  })
  ceiling(p, timber, look.shade)
  look.garland(p)
  p.touches(t => {
    for (const [x, y] of BULBS) {
      t.add(10, '#8a6a54', blob(x, y - 5, 3, 3.5, t.random, 0.02, 7))
      t.add(11, '#e9c987', blob(x, y, 4.2, 5, t.random, 0.02, 8))
      t.add(12, '#fff3cf', blob(x - 1, y - 1.5, 1.6, 2, t.random, 0.02, 7))
    }
  })
  panelling(p, look, timber)
  for (const x of [4, 820])
    beam(p, [x, 190], [x, WALL_HEIGHT], 30, { ramp: timber, tone: x < 50 ? 0.56 : 0.42, grain: 7 })
}

/** Boards that run to one point far behind the wall: the floor gets its depth from them alone. */
function planks(p: Picture, floor: Ramp): void {
  const { random } = p
  const [vx, vy] = [512, 330]
  const at = (u: number, y: number): Point => [vx + ((u - vx) * (y - vy)) / (FLOOR - vy), y]
  const quad = (u0: number, u1: number, a: number, b: number) =>
    `M${[at(u0, a), at(u1, a), at(u1, b), at(u0, b)].map(point => point.map(Math.round).join(' ')).join('L')}Z`
  p.fill(`M0 ${FLOOR}H${W}V${H}H0Z`, floor(0.56))
  const wide = 72
  p.touches(t => {
    for (let i = -2; i < 19; i++) {
      const u0 = i * wide - 28
      t.add(3, floor(0.34), quad(u0 - 0.9, u0 + 0.9, FLOOR, H))
      t.add(4, floor(0.86), quad(u0 + 1, u0 + 2, FLOOR, H))
      for (let y = FLOOR - random.between(0, 200), end = y; y < H; y = end) {
        end = y + random.between(260, 520)
        const [a, b] = [Math.max(FLOOR, y), Math.min(H, end)]
        const tone = 0.64 + random.wobble(0.075)
        if (b <= a) continue
        t.add(0, floor(tone), quad(u0, u0 + wide, a, b))
        for (let k = 0; k < 16; k++) {
          const g = random.between(a, b)
          const [x] = at(u0 + wide * random.between(0.06, 0.94), g)
          const long = Math.min(random.between(40, 130), b - g)
          const grain = dab(x, g, Math.atan2(g - vy, x - vx), long, (3.4 * (g - vy)) / 900)
          t.add(1, floor(tone + random.wobble(0.075)), grain)
        }
        t.add(2, floor(0.36), quad(u0 + 1, u0 + wide - 1, b - 2, b))
        t.add(2, floor(0.92), quad(u0 + 2, u0 + wide - 2, b + 1, b + 2.4))
      }
    }
  })
}

/** A house from inside, without its furniture. */
export const room = (name: RoomWorld) => () => {
  const look = looks[name]
  const p = new Picture(W, H, 17)
  p.add(`<g transform="scale(${W / WALL_WIDTH} ${FLOOR / WALL_HEIGHT})">`)
  wall(p, look, styles[name])
  p.add('</g>')
  p.glow(330, 420, 520, 380, '#fff3d0', 0.3)
  for (const x of [0, W]) p.glow(x, 460, 240, 560, look.shade, 0.24)

  planks(p, look.floor)
  fade(p, FLOOR, FLOOR + 30, look.shade, 0.3, W)
  fade(p, FLOOR, FLOOR + 90, look.shade, 0.2, W)
  // The corners fall back, the middle stays light
  p.glow(480, 1180, 520, 300, '#ffedc0', 0.3)
  p.glow(0, H - 120, 330, 620, look.shade, 0.3)
  p.glow(W, H - 120, 330, 620, look.shade, 0.36)
  fade(p, H, H - 240, look.shade, 0.3, W)
  paper(p, { shade: look.shade, foot: 0.1, bloom: 0.35, grain: 0.2 })
  return p
}
