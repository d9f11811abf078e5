import {
  ball,
  beam,
  boards,
  contact,
  drape,
  lerp,
  mouth,
  Picture,
  type Point,
  pad,
  puff,
  rounded,
  stone,
  stones,
  surface,
  turned,
  worlds,
} from '../../kit'
import { type Style, shaped } from './style'

const DARK = '#4a3a44'

export const sofa = (style: Style) => () => {
  const { timber, cloth, second, motif } = style
  const p = new Picture(520, 322, 3)
  contact(p, 260, 300, 236, 12, DARK)
  for (const x of [58, 462]) beam(p, [x, 262], [x, 302], 22, { ramp: timber, tone: 0.4 })
  const back = shaped(style.board, 52, 22, 416, 216)
  p.fill(back, timber(0.2), { move: [3, 5] })
  surface(p, back, [52, 22, 416, 216], timber, { top: 0.66, bottom: 0.4, touch: [70, 5], angle: Math.PI / 2 })
  pad(p, [78, 66, 178, 142], cloth, { tone: 0.6 })
  pad(p, [264, 66, 178, 142], cloth, { tone: 0.54 })
  motif(p, 167, 134, 17, cloth(0.95))
  motif(p, 353, 134, 17, cloth(0.9))
  pad(p, [66, 178, 196, 72], cloth, { tone: 0.74, round: 0.42 })
  pad(p, [258, 178, 196, 72], cloth, { tone: 0.68, round: 0.42 })
  surface(p, rounded([58, 240, 404, 36], 12), [58, 240, 404, 36], timber, {
    top: 0.6,
    bottom: 0.4,
    touch: [70, 5],
  })
  pad(p, [22, 122, 66, 150], cloth, { tone: 0.64, round: 0.46 })
  pad(p, [432, 122, 66, 150], cloth, { tone: 0.46, round: 0.46 })
  p.group({ turn: [-12, 130, 172] }, () => pad(p, [92, 136, 82, 70], second, { tone: 0.72, round: 0.36 }))
  return p
}

export const pouf =
  ({ cloth, second, metal }: Style) =>
  () => {
    const p = new Picture(240, 180, 3)
    contact(p, 120, 160, 94, 9, DARK)
    pad(p, [24, 34, 192, 124], second, { tone: 0.54, round: 0.48 })
    for (const x of [70, 120, 170])
      p.line(`M${lerp(120, x, 0.5)} 44Q${x} 92 ${lerp(120, x, 0.9)} 152`, second(0.16), 4, { opacity: 0.45 })
    p.fill('M44 62Q120 24 196 62Q120 92 44 62Z', cloth(0.7), { opacity: 0.9 })
    p.touches(t => ball(t, 120, 58, 10, 7, metal))
    return p
  }

export const table =
  ({ timber, second, metal }: Style) =>
  () => {
    const p = new Picture(260, 230, 3)
    contact(p, 130, 210, 88, 9, DARK)
    for (const [x, foot] of [
      [74, 62],
      [186, 198],
    ])
      beam(p, [x, 98], [foot, 212], 17, { ramp: timber, tone: x < 100 ? 0.5 : 0.36 })
    beam(p, [130, 96], [130, 206], 20, { ramp: timber, tone: 0.42 })
    const top = 'M24 92Q130 56 236 92Q236 112 130 122Q24 112 24 92Z'
    p.fill(top, timber(0.2), { move: [2, 8] })
    surface(p, top, [24, 66, 212, 56], timber, { top: 0.82, bottom: 0.6, touch: [50, 5] })
    // A cup of tea and a small bunch of flowers
    turned(
      p,
      162,
      [
        [62, 17],
        [76, 17],
        [90, 11],
      ],
      second,
      { tone: 0.7 },
    )
    mouth(p, 162, 62, 17, second, '#a9704a')
    turned(
      p,
      96,
      [
        [48, 9],
        [58, 8],
        [74, 15],
        [92, 12],
      ],
      metal,
      { tone: 0.66 },
    )
    p.touches(t => {
      puff(t, 96, 34, 22, { leaf: 7, ramp: worlds.meadow.leaf })
      for (const [x, y, i] of [
        [84, 30, 0],
        [104, 22, 1],
        [110, 40, 0],
        [92, 44, 1],
      ])
        ball(t, x, y, 6.5, 6, i ? second : metal, 40)
    })
    return p
  }

export const shelf = (style: Style) => () => {
  const { timber, cloth, second, sheet, metal, motif } = style
  const p = new Picture(250, 280, 3)
  const outline = shaped(style.board, 22, 20, 206, 242)
  p.fill(outline, timber(0.14), { move: [4, 5] })
  surface(p, outline, [22, 20, 206, 242], timber, {
    top: 0.44,
    bottom: 0.3,
    touch: [60, 5],
    angle: Math.PI / 2,
  })
  for (const y of [134, 206, 258]) beam(p, [24, y], [226, y], 15, { ramp: timber, tone: 0.72 })
  const books: [x: number, w: number, h: number, ramp: typeof cloth, y: number][] = [
    [44, 18, 50, cloth, 126],
    [64, 14, 42, second, 126],
    [80, 20, 54, metal, 126],
    [152, 18, 44, sheet, 198],
    [172, 16, 52, cloth, 198],
    [190, 18, 40, second, 198],
  ]
  for (const [x, w, h, ramp, y] of books) {
    surface(p, rounded([x, y - h, w, h], 3), [x, y - h, w, h], ramp, {
      top: 0.68,
      bottom: 0.5,
      touch: [20, 3],
      angle: Math.PI / 2,
    })
    p.line(`M${x + 3} ${y - h + 9}h${w - 6}`, ramp(1), 2.6, { opacity: 0.7 })
  }
  turned(
    p,
    162,
    [
      [86, 10],
      [98, 20],
      [114, 22],
      [126, 15],
    ],
    second,
    { tone: 0.6 },
  )
  p.touches(t => {
    puff(t, 162, 74, 22, { leaf: 7, ramp: worlds.meadow.leaf })
    ball(t, 72, 180, 19, 18, cloth, 20)
    ball(t, 112, 186, 13, 12, metal, 22)
  })
  motif(p, 125, 46, 13, timber(0.96))
  for (const x of [70, 130, 190]) motif(p, x, 235, 9, sheet(0.8))
  return p
}

/** A framed picture of a pet and its friend. */
export const memory = (style: Style) => () => {
  const { timber, metal, motif } = style
  const p = new Picture(290, 244, 3)
  const frame = rounded([22, 28, 246, 194], 15)
  p.fill(frame, '#3d2f3a', { opacity: 0.4, move: [5, 7], blur: 4 })
  surface(p, frame, [22, 28, 246, 194], timber, { top: 0.76, bottom: 0.5, touch: [60, 6] })
  p.line(frame, timber(0.98), 4, { opacity: 0.6 })
  const inner = rounded([46, 52, 198, 146], 8)
  p.fill(
    inner,
    p.linear(
      [
        [0, '#a9d2dc'],
        [0.6, '#f4ead0'],
        [0.61, '#a9c68a'],
        [1, '#7fa876'],
      ],
      [0, 52],
      [0, 198],
    ),
  )
  p.group({ clip: inner }, () => {
    p.touches(t => {
      for (const [x, y, r, colour] of [
        [112, 152, 33, style.second],
        [178, 160, 25, style.cloth],
      ] as const) {
        ball(t, x - r * 0.62, y - r * 0.72, r * 0.32, r * 0.34, colour, 1)
        ball(t, x + r * 0.62, y - r * 0.72, r * 0.32, r * 0.34, colour, 1)
        ball(t, x, y, r, r * 0.94, colour, 3)
      }
    })
    for (const [x, y, s] of [
      [112, 150, 1],
      [178, 158, 0.8],
    ]) {
      for (const side of [-1, 1]) {
        p.fill(
          `M${x + side * 11 * s - 4 * s} ${y}a${4 * s} ${5.4 * s} 0 1 1 ${8 * s} 0a${4 * s} ${5.4 * s} 0 1 1 ${-8 * s} 0`,
          '#42322c',
        )
        p.fill(`M${x + side * 11 * s - 2.6 * s} ${y - 2 * s}h${2.6 * s}v${2.6 * s}h${-2.6 * s}z`, '#fff')
      }
      p.line(`M${x - 5 * s} ${y + 10 * s}q${5 * s} ${5 * s} ${10 * s} 0`, '#5c3a36', 2.4 * s)
    }
    p.fill('M46 52H120L46 130Z', '#fff', { opacity: 0.16 })
  })
  p.line(inner, timber(0.2), 4, { opacity: 0.6 })
  motif(p, 145, 34, 12, metal(0.85))
  return p
}

export const basket =
  ({ timber, cloth, second, metal }: Style) =>
  () => {
    const p = new Picture(270, 210, 3)
    contact(p, 135, 190, 100, 9, DARK)
    p.touches(t => {
      ball(t, 92, 78, 32, 32, cloth, 1)
      ball(t, 168, 72, 27, 27, second, 2)
      ball(t, 130, 62, 21, 21, metal, 3)
    })
    p.line('M66 78Q92 96 118 70', '#fff6e6', 5, { opacity: 0.7 })
    const shape = turned(
      p,
      135,
      [
        [96, 104],
        [130, 100],
        [188, 80],
      ],
      timber,
      { tone: 0.56 },
    )
    p.group({ clip: shape }, () => {
      for (let row = 0; row < 7; row++)
        for (let i = 0; i < 15; i++) {
          const x = 28 + i * 16 + (row % 2) * 8
          p.line(`M${x} ${104 + row * 14}q8 6 15 0`, timber(0.9 - i * 0.035), 6, { opacity: 0.75 })
          p.line(`M${x} ${110 + row * 14}q8 6 15 0`, timber(0.12), 2.4, { opacity: 0.5 })
        }
    })
    const rim = 'M30 98Q135 132 240 98'
    p.line(rim, timber(0.26), 17)
    p.line(rim, timber(0.74), 12)
    p.line(rim, timber(1), 3, { opacity: 0.6, move: [0, -3] })
    return p
  }

export const floorLamp =
  ({ metal, sheet, second, motif }: Style) =>
  () => {
    const p = new Picture(150, 460, 3)
    contact(p, 75, 438, 42, 7, DARK)
    turned(
      p,
      75,
      [
        [418, 15],
        [428, 36],
        [438, 38],
      ],
      metal,
      { tone: 0.46 },
    )
    p.line('M75 424V118', metal(0.24), 11)
    p.line('M73 424V118', metal(0.74), 5)
    const shade = drape(
      p,
      [
        [48, 24],
        [102, 24],
      ],
      [
        [20, 132],
        [75, 142],
        [130, 132],
      ],
      sheet,
      6,
      0.78,
    )
    p.fill(shade, '#ffe2a0', { opacity: 0.34 })
    p.line('M20 132Q75 148 130 132', second(0.56), 8)
    p.line('M48 24H102', second(0.5), 6)
    motif(p, 75, 84, 13, second(0.6))
    return p
  }

/** A window frame; its panes are open to whatever is outside. */
export const windowFrame = (style: Style, w: number, h: number) => () => {
  const { timber, motif } = style
  const p = new Picture(w, h, 3)
  for (const [a, b, c, d, width, tone] of [
    [w / 2, 30, w / 2, h - 34, 11, 0.66],
    [28, h * 0.42, w - 28, h * 0.42, 10, 0.7],
    [28, 28, 28, h - 30, 24, 0.66],
    [w - 28, 28, w - 28, h - 30, 24, 0.5],
    [18, 28, w - 18, 28, 24, 0.74],
  ])
    beam(p, [a, b], [c, d], width, { ramp: timber, tone })
  beam(p, [14, h - 32], [w - 14, h - 32], 30, { ramp: timber, tone: 0.78 })
  motif(p, w / 2, 29, 9, timber(0.98))
  return p
}

export const curtain =
  ({ cloth, metal, sheet }: Style, w: number, h: number) =>
  () => {
    const p = new Picture(w, h, 3)
    for (const side of [-1, 1]) {
      const x = (u: number) => (side < 0 ? 18 + u * w : w - 18 - u * w)
      const [upper, lower]: Point[][] = [
        [
          [x(0), 30],
          [x(0.3), 30],
        ],
        [
          [x(0), h - 24],
          [x(0.13), h - 22],
        ],
      ]
      const ordered = (line: Point[]) => [...line].sort((a, b) => a[0] - b[0])
      drape(p, ordered(upper), ordered(lower), cloth, 4, side < 0 ? 0.68 : 0.56)
      p.line(`M${x(0)} ${h * 0.62}Q${x(0.1)} ${h * 0.66} ${x(0.2)} ${h * 0.6}`, metal(0.72), 8)
    }
    drape(
      p,
      [
        [18, 22],
        [w - 18, 22],
      ],
      Array.from({ length: 13 }, (_, i): Point => [18 + ((w - 36) * i) / 12, 62 + (i % 2 ? 15 : 0)]),
      cloth,
      9,
      0.72,
    )
    p.line(
      `M22 58${Array.from({ length: 6 }, (_, i) => `Q${18 + ((w - 36) * (i * 2 + 1)) / 12} 84 ${18 + ((w - 36) * (i + 1)) / 6} 58`).join('')}`,
      sheet(0.9),
      4,
      { opacity: 0.7 },
    )
    p.line(`M18 20H${w - 18}`, metal(0.3), 11)
    p.line(`M18 18H${w - 18}`, metal(0.8), 5)
    return p
  }

/** An open arch of timber on a doorstep; `opening` is where the leaf shows, as shares of the frame. */
export const doorFrame = (style: Style, opening: readonly [number, number, number, number]) => () => {
  const { timber, motif } = style
  const p = new Picture(330 + 32, 448 + 32, 3)
  const [left, top, wide, high] = [18, 18, 326, 446]
  const [x, y, w, h] = [
    left + opening[0] * wide,
    top + opening[1] * high,
    opening[2] * wide,
    opening[3] * high,
  ]
  const arch = `M${x} ${y + h}V${y + w / 2}A${w / 2} ${w / 2} 0 0 1 ${x + w} ${y + w / 2}V${y + h}`
  const outline = `M18 464V${y + w / 2}Q18 18 181 18T344 ${y + w / 2}V464H${x + w}V${y + w / 2}A${w / 2} ${w / 2} 0 0 0 ${x} ${y + w / 2}V464Z`
  surface(p, outline, [18, 18, 326, 446], timber, {
    top: 0.6,
    bottom: 0.42,
    touch: [60, 6],
    angle: Math.PI / 2,
    side: 0.26,
  })
  const blocks = []
  for (let i = 0; i <= 12; i++) {
    const angle = Math.PI * (1 - i / 12)
    blocks.push([
      x + w / 2 + Math.cos(angle) * (w / 2 + 27) - 23,
      y + w / 2 - Math.sin(angle) * (w / 2 + 27) - 21,
      46,
      42,
      i < 6 ? 0.1 : -0.08,
    ] as const)
  }
  for (let i = 0; i < 6; i++) {
    const at = y + w / 2 + 16 + i * 38
    blocks.push([x - 52, at, 48, 38, 0.08] as const, [x + w + 4, at, 48, 38, -0.1] as const)
  }
  stones(p, blocks, style.wall === timber ? stone : timber)
  p.line(arch, timber(0.1), 8, { opacity: 0.7 })
  p.line(arch, timber(0.92), 3, { opacity: 0.5, move: [-5, -4] })
  motif(p, 181, 44, 15, timber(1))
  const step = y + h
  surface(p, rounded([x - 30, step, w + 60, top + high - step], 7), [x - 30, step, w + 60, 44], stone, {
    top: 0.9,
    bottom: 0.5,
    touch: [50, 5],
    side: 0.2,
  })
  p.line(`M${x - 22} ${step + 12}H${x + w + 22}`, stone(0.2), 2.4, { opacity: 0.4 })
  return p
}

export const doorLeaf =
  ({ cloth, second, metal, motif }: Style) =>
  () => {
    const p = new Picture(214 + 4, 344 + 4, 3)
    boards(p, [2, 2, 214, 344], 5, second, { top: 0.58, bottom: 0.5, amount: 0.14 })
    for (const y of [96, 270]) {
      p.line(`M4 ${y + 3}H150`, '#2b3338', 14, { opacity: 0.35 })
      p.line(`M4 ${y}H150`, metal(0.34), 12)
      p.line(`M8 ${y - 3}H146`, metal(0.9), 3, { opacity: 0.7 })
    }
    motif(p, 109, 178, 26, cloth(0.78))
    p.touches(t => ball(t, 182, 190, 12, 12, metal))
    return p
  }

export const mat =
  ({ cloth, sheet, second, motif }: Style) =>
  () => {
    const p = new Picture(200, 250, 3)
    const shape = 'M44 24H156L182 220H18Z'
    p.fill(shape, DARK, { opacity: 0.3, move: [3, 6], blur: 4 })
    surface(p, shape, [18, 24, 164, 196], cloth, { top: 0.58, bottom: 0.66, touch: [40, 6] })
    p.group({ clip: shape }, () => {
      for (let i = 0; i < 5; i++)
        p.line(`M0 ${52 + i * 38}H200`, i % 2 ? second(0.7) : sheet(0.85), 10, { opacity: 0.6 })
    })
    motif(p, 100, 130, 24, sheet(0.95))
    let fringe = ''
    for (let x = 24; x < 180; x += 9) fringe += `M${x} 220v11`
    p.line(fringe, sheet(0.7), 4)
    return p
  }
