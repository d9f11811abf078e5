/*
 * Draws the furniture and fittings of a room, one picture for each piece. An outer function takes
 * the style, and for some pieces a size or an opening, and returns an inner one without arguments;
 * nothing is painted until that is called, and each call starts a new `Picture`. The style
 * supplies colour ramps, which are called with a tone from dark near 0 to light near 1, so one
 * drawing serves every style. Later strokes cover earlier ones, so the order of statements is the
 * stacking order from back to front. Coordinates are fixed numbers, except where a width, height
 * or opening is passed in.
 */
import {
  ball,
  beam,
  boards,
  contact,
  drape,
  lerp,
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

/**
 * Works from back to front: feet, back, back cushions, blanket, seat cushions, front rail, arms,
 * loose pillows. Moving a step changes what hides what, since the pieces overlap on purpose to
 * cover each other's raw edges.
 */
export const sofa = (style: Style) => () => {
  const { timber, cloth, second, sheet, motif } = style
  const p = new Picture(520, 322, 3)
  contact(p, 260, 300, 236, 12, DARK)
  // Each profile pair is a height and the half-width there. The feet start at 262 although the
  // front rail reaches down to 274, so the rail painted later hides their tops.
  for (const x of [62, 458])
    turned(
      p,
      x,
      [
        [262, 13],
        [284, 11],
        [300, 7],
      ],
      timber,
      { tone: 0.5 },
    )
  const back = shaped(style.board, 48, 20, 424, 222)
  p.fill(back, timber(0.2), { move: [3, 5] })
  surface(p, back, [48, 20, 424, 222], timber, { top: 0.8, bottom: 0.5, touch: [70, 5], angle: Math.PI / 2 })
  // Clipping a line to its own outline keeps just the inner half of the stroke, here 2 of 4 units,
  // so the highlight doesn't widen the silhouette.
  p.line(back, timber(0.98), 4, { opacity: 0.5, clip: back })
  pad(p, [74, 58, 186, 156], cloth, { tone: 0.62, round: 0.4 })
  pad(p, [260, 58, 186, 156], cloth, { tone: 0.57, round: 0.4 })
  motif(p, 167, 118, 19, cloth(0.98))
  // A crocheted blanket lies over the back
  const throwOver =
    'M318 50Q372 36 424 52L428 176Q416 190 404 176Q392 192 380 178Q368 193 356 179Q344 192 332 177Q322 186 314 174Z'
  // The dark copy goes down first, shifted by 4 and 6; the blanket then covers all but a thin edge
  // of it, which reads as a shadow on the cushions.
  p.fill(throwOver, cloth(0.04), { opacity: 0.3, move: [4, 6] })
  surface(p, throwOver, [312, 40, 116, 150], sheet, { top: 0.72, bottom: 0.56, touch: [16, 4], touches: 120 })
  p.group({ clip: throwOver }, () => {
    // Four wavy stripes at 72, 104, 136 and 168. Each runs from 306 to 450, past both sides of the
    // blanket, and relies on the clip to be cut at its edge.
    for (const [i, colour] of [second(0.56), cloth(0.4), second(0.7), cloth(0.56)].entries())
      p.line(`M306 ${72 + i * 32}q12 -9 24 0t24 0t24 0t24 0t24 0t24 0`, colour, 11, { opacity: 0.85 })
  })
  // The seat begins at 176 while the blanket hangs to about 190, so these cushions must come after
  // it for the blanket's end to vanish behind them.
  pad(p, [64, 176, 198, 76], cloth, { tone: 0.78, round: 0.44 })
  pad(p, [258, 176, 198, 76], cloth, { tone: 0.72, round: 0.44 })
  surface(p, rounded([56, 242, 408, 32], 13), [56, 242, 408, 32], timber, {
    top: 0.7,
    bottom: 0.46,
    touch: [70, 5],
  })
  pad(p, [18, 116, 74, 158], cloth, { tone: 0.68, round: 0.48 })
  pad(p, [428, 116, 74, 158], cloth, { tone: 0.5, round: 0.48 })
  for (const [x, tone] of [
    [55, 0.86],
    [465, 0.66],
  ] as const) {
    // The arc ends .1 to the left of its start because SVG draws nothing for an arc whose two ends
    // coincide. The start is the top of the circle, so with a radius of 17 the centre lies at 169.
    p.line(`M${x - 3} 152a17 17 0 1 1 -.1 0`, cloth(tone - 0.4), 4, { opacity: 0.55, move: [0, 2] })
    p.line(`M${x - 3} 152a17 17 0 1 1 -.1 0`, cloth(tone), 3)
  }
  p.group({ turn: [-14, 140, 172] }, () => pad(p, [98, 128, 88, 78], second, { tone: 0.72, round: 0.36 }))
  // The motif shares the group with its pillow so that both tilt by the same turn.
  p.group({ turn: [10, 200, 180] }, () => {
    pad(p, [168, 146, 72, 62], sheet, { tone: 0.7, round: 0.4 })
    motif(p, 204, 178, 13, cloth(0.5))
  })
  return p
}

/** A patchwork seat, plump as a pumpkin. */
export const pouf =
  ({ cloth, second, sheet, metal }: Style) =>
  () => {
    const p = new Picture(240, 180, 3)
    contact(p, 120, 160, 94, 9, DARK)
    pad(p, [20, 32, 200, 128], second, { tone: 0.6, round: 0.5 })
    // Repeats the rectangle of the pad above as a clip, so the patches below stay on the seat.
    // Change both together.
    const body = rounded([20, 32, 200, 128], 62)
    p.group({ clip: body }, () => {
      // Neighbouring patches share a border value, 92 or 148, so their seams meet without a gap.
      // The factor 1.25 pushes the curve's control point beyond the border and 0.72 pulls the foot
      // back in: for 50 the control lies at 32.5 and the foot at 69.6, which makes the seam bulge.
      for (const [x0, x1, colour] of [
        [50, 92, sheet(0.66)],
        [92, 148, cloth(0.66)],
        [148, 190, sheet(0.5)],
      ] as const)
        p.fill(
          `M120 46Q${lerp(120, x0, 1.25)} 96 ${lerp(120, x0, 0.72)} 164H${lerp(120, x1, 0.72)}Q${lerp(120, x1, 1.25)} 96 120 46Z`,
          colour,
          { opacity: 0.9 },
        )
      p.fill('M10 130Q120 168 230 124V170H10Z', second(0), { opacity: 0.2, blur: 6 })
      p.fill('M30 60Q90 26 150 42Q100 60 50 92Z', sheet(1), { opacity: 0.3, blur: 6 })
    })
    // The patches all run to one point at 120, 46; the button comes last to cover it.
    p.touches(t => ball(t, 120, 47, 14, 9, metal))
    return p
  }

/** A round table under its best cloth, laid for two. */
export const table =
  ({ timber, cloth, second, sheet, metal }: Style) =>
  () => {
    const p = new Picture(260, 230, 3)
    contact(p, 130, 210, 88, 9, DARK)
    for (const [x, foot] of [
      [78, 60],
      [182, 200],
    ])
      beam(p, [x, 98], [foot, 212], 18, { ramp: timber, tone: x < 100 ? 0.6 : 0.44 })
    beam(p, [130, 96], [130, 208], 20, { ramp: timber, tone: 0.5 })
    // Nine scallops, each 24.2 to the left, lead from 239 to 21.2, almost the left corner of the
    // cloth. The first four each end 4 lower, the fifth stays level and the last four climb again,
    // so the hem hangs from 120 at the sides to 136 in the middle and finishes at its starting
    // height. The path is relative, so it can be reused from another start.
    let hem = ''
    for (let i = 0; i < 9; i++)
      hem += `q${-12.1} ${16 + Math.sin((i / 8) * Math.PI) * 3} -24.2 ${i < 4 ? 4 : i > 4 ? -4 : 0}`
    const cover = `M20 88Q130 50 240 88L239 120${hem}Z`
    // Painted after the legs and before the cloth, so that the shadow falls on the legs just below
    // the hem.
    p.fill(cover, timber(0), { opacity: 0.3, move: [2, 8] })
    surface(p, cover, [20, 60, 220, 90], sheet, { top: 0.82, bottom: 0.5, touch: [24, 5] })
    // Same hem, started 2 higher so that the coloured border sits on the cloth's edge.
    p.line(`M239 118${hem}`, cloth(0.5), 8)
    p.line('M22 90Q130 118 238 90', sheet(0.2), 4, { opacity: 0.4 })
    // The sine follows the sag of the hem: the bead at 64 sits about 2.4 below 120, the one at 108
    // about 3.8.
    for (const x of [64, 108, 152, 196])
      p.touches(t => ball(t, x, 120 + Math.sin(((x - 20) / 220) * Math.PI) * 4, 6, 6, second))
    // a teapot and a bunch of flowers
    turned(
      p,
      168,
      [
        [48, 13],
        [56, 25],
        [72, 28],
        [86, 17],
      ],
      second,
      { tone: 0.66 },
    )
    p.line('M194 68q17 -3 17 -20M142 58q-17 1 -11 15q4 5 11 5', second(0.5), 7)
    p.touches(t => ball(t, 168, 43, 6, 6, metal))
    turned(
      p,
      84,
      [
        [50, 10],
        [60, 10],
        [76, 17],
        [92, 13],
      ],
      metal,
      { tone: 0.66 },
    )
    // The third number picks the ramp, 1 for `sheet` and 0 for `cloth`. The blossoms get depth 40
    // to lie in front of the leaves.
    p.touches(t => {
      puff(t, 84, 36, 24, { leaf: 8, ramp: worlds.meadow.leaf })
      for (const [x, y, i] of [
        [68, 32, 0],
        [94, 20, 1],
        [100, 42, 0],
        [80, 46, 1],
      ])
        ball(t, x, y, 9, 8.5, i ? sheet : cloth, 40)
    })
    return p
  }

export const shelf = (style: Style) => () => {
  const { timber, cloth, second, sheet, metal, motif } = style
  const p = new Picture(250, 280, 3)
  const outline = shaped(style.board, 22, 20, 206, 242)
  p.fill(outline, timber(0.14), { move: [4, 5] })
  surface(p, outline, [22, 20, 206, 242], timber, {
    top: 0.62,
    bottom: 0.46,
    touch: [60, 5],
    angle: Math.PI / 2,
  })
  // The two dark recesses reach 2 below the boards' top edges; the boards, painted later, cover
  // that overlap.
  for (const [y, h] of [
    [72, 56],
    [142, 58],
  ])
    p.fill(rounded([38, y, 174, h], 6), timber(0.04), { opacity: 0.34 })
  p.line(outline, timber(0.98), 5, { opacity: 0.5, clip: outline })
  // A board 16 thick centred on 134 has its top at 126, and the one on 206 has it at 198. Those
  // are the heights on which the books, the vase and the balls stand, so move them together.
  for (const y of [134, 206, 258]) beam(p, [24, y], [226, y], 16, { ramp: timber, tone: 0.86 })
  // Here `y` is the foot of the book, not its top; the loop subtracts the height to get the
  // rectangle.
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
  // The stops at 0.6 and 0.61 lie so close that the blend turns into a horizon. Over the 146 units
  // from 52 to 198 it falls at about 140.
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
      // Two ears and a head for each animal, all derived from the radius. For 33 the ears sit 20.5
      // to either side and 23.8 above the centre; their depth of 1 keeps them behind the head at
      // 3.
      for (const [x, y, r, colour] of [
        [112, 152, 33, style.second],
        [178, 160, 25, style.cloth],
      ] as const) {
        ball(t, x - r * 0.62, y - r * 0.72, r * 0.32, r * 0.34, colour, 1)
        ball(t, x + r * 0.62, y - r * 0.72, r * 0.32, r * 0.34, colour, 1)
        ball(t, x, y, r, r * 0.94, colour, 3)
      }
    })
    // The faces are placed separately, 2 above the centres of the heads, and every measure is
    // multiplied by `s`. Moving a head means moving its entry here too.
    for (const [x, y, s] of [
      [112, 150, 1],
      [178, 158, 0.8],
    ]) {
      for (const side of [-1, 1]) {
        // Two half ellipses, out and back, close the eye, since a single arc can't return to its
        // start.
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
  // Comes after the clipped group so that the line covers the cut edge of the scene.
  p.line(inner, timber(0.2), 4, { opacity: 0.6 })
  motif(p, 145, 34, 12, metal(0.85))
  return p
}

export const basket =
  ({ timber, cloth, second, metal }: Style) =>
  () => {
    const p = new Picture(270, 210, 3)
    contact(p, 135, 190, 100, 9, DARK)
    // The balls are painted before the basket, whose front from 96 downwards hides their lower
    // parts, so they seem to lie inside.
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
    // The weave is a plain grid wider than the basket; the outline returned by `turned` trims it
    // to the tapering sides.
    p.group({ clip: shape }, () => {
      for (let row = 0; row < 7; row++)
        for (let i = 0; i < 15; i++) {
          // Odd rows shift by 8, half of the 16 between strands, so the joints alternate as in
          // brickwork.
          const x = 28 + i * 16 + (row % 2) * 8
          // The tone falls from 0.9 at the left to 0.41 at the fifteenth strand, which shades the
          // basket round.
          p.line(`M${x} ${104 + row * 14}q8 6 15 0`, timber(0.9 - i * 0.035), 6, { opacity: 0.75 })
          p.line(`M${x} ${110 + row * 14}q8 6 15 0`, timber(0.12), 2.4, { opacity: 0.5 })
        }
    })
    // One path is stroked three times, from wide and dark to narrow and light, with the last
    // raised by 3. In this order the strokes build a rounded roll; reversed, the widest would hide
    // the others.
    const rim = 'M30 98Q135 132 240 98'
    p.line(rim, timber(0.26), 17)
    p.line(rim, timber(0.74), 12)
    p.line(rim, timber(1), 3, { opacity: 0.6, move: [0, -3] })
    return p
  }

export const floorLamp =
  ({ timber, metal, sheet, cloth }: Style) =>
  () => {
    const p = new Picture(150, 460, 3)
    contact(p, 75, 438, 42, 7, DARK)
    turned(
      p,
      75,
      [
        [410, 12],
        [424, 34],
        [438, 44],
      ],
      timber,
      { tone: 0.56 },
    )
    // The pole starts at 120, above the shade's hem, and ends at 412, inside the foot, so neither
    // end shows.
    turned(
      p,
      75,
      [
        [120, 7],
        [210, 8],
        [232, 14],
        [254, 8],
        [380, 8],
        [412, 13],
      ],
      timber,
      { tone: 0.66 },
    )
    const shade = drape(
      p,
      [
        [44, 22],
        [106, 22],
      ],
      [
        [16, 128],
        [30, 140],
        [45, 130],
        [60, 143],
        [75, 132],
        [90, 143],
        [105, 130],
        [120, 140],
        [134, 128],
      ],
      sheet,
      6,
      0.8,
    )
    // A translucent warm colour over the finished shade makes it look lit while its folds stay
    // visible.
    p.fill(shade, '#ffe2a0', { opacity: 0.4 })
    // The trim touches every second point of the hem, at 16, 45, 75, 105 and 134, and its curves
    // dip to about the points in between: the first passes near 30, 140. It has to be redrawn when
    // the hem changes.
    p.line('M16 128q14 24 29 2q15 24 30 2q15 22 30 -2q15 20 29 -2', cloth(0.5), 9)
    p.line('M44 22H106', cloth(0.5), 9)
    p.touches(t => ball(t, 75, 15, 7, 7, metal))
    return p
  }

/** A window frame; its panes are open to whatever is outside. */
export const windowFrame = (style: Style, w: number, h: number) => () => {
  const { timber, motif } = style
  const p = new Picture(w, h, 3)
  // Each entry holds two end points, a width and a tone. The thin glazing bars come first so that
  // the thick outer beams cover their ends, and the sill below covers the feet of the uprights.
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
      // Measures from the outer edge inwards, so one set of shares serves both sides. With a width
      // of 200, a share of 0.3 gives 78 on the left and 122 on the right.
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
      // On the right side the shares run from right to left; sorting a copy by x hands `drape` its
      // points from left to right on both sides.
      const ordered = (line: Point[]) => [...line].sort((a, b) => a[0] - b[0])
      drape(p, ordered(upper), ordered(lower), cloth, 4, side < 0 ? 0.68 : 0.56)
      p.line(`M${x(0)} ${h * 0.62}Q${x(0.1)} ${h * 0.66} ${x(0.2)} ${h * 0.6}`, metal(0.72), 8)
    }
    // The valance comes after the side curtains to hide their tops. Its thirteen lower points
    // alternate between 62 and 77, which gives six dips.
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
    // Each of the six curves ends on an even twelfth of the width with its control on the odd one
    // between, so the trim dips where the valance does.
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
  // Turns the shares into units of the frame. An opening of 0.25, 0.2, 0.5, 0.7 becomes x 99.5, y
  // 107.2, width 163 and height 312.2.
  const [x, y, w, h] = [
    left + opening[0] * wide,
    top + opening[1] * high,
    opening[2] * wide,
    opening[3] * high,
  ]
  // The round top is a half circle over the full width, so the straight sides begin at `y + w /
  // 2`. The opening must be higher than half its width.
  const arch = `M${x} ${y + h}V${y + w / 2}A${w / 2} ${w / 2} 0 0 1 ${x + w} ${y + w / 2}V${y + h}`
  // Runs around the outside and back along the arch in the opposite direction as a single loop.
  // The doorway is thus outside the shape and stays unpainted.
  const outline = `M18 464V${y + w / 2}Q18 18 181 18T344 ${y + w / 2}V464H${x + w}V${y + w / 2}A${w / 2} ${w / 2} 0 0 0 ${x} ${y + w / 2}V464Z`
  surface(p, outline, [18, 18, 326, 446], timber, {
    top: 0.6,
    bottom: 0.42,
    touch: [60, 6],
    angle: Math.PI / 2,
    side: 0.26,
  })
  const blocks = []
  // Thirteen stones from the left end of the arch over the top to the right, centred 27 outside
  // the opening. Subtracting 23 and 21 turns a centre into the corner of a 46 by 42 block; the
  // seventh spans from `y - 48` to `y - 6`.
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
  // Six blocks on each side, 38 apart, with a gap of 4 to the opening. Their number and size are
  // fixed and don't grow with a taller door.
  for (let i = 0; i < 6; i++) {
    const at = y + w / 2 + 16 + i * 38
    blocks.push([x - 52, at, 48, 38, 0.08] as const, [x + w + 4, at, 48, 38, -0.1] as const)
  }
  stones(p, blocks, timber)
  p.line(arch, timber(0.1), 8, { opacity: 0.7 })
  p.line(arch, timber(0.92), 3, { opacity: 0.5, move: [-5, -4] })
  motif(p, 181, 44, 15, timber(1))
  // The step fills what is left between the opening and the frame's lower edge at 464, so the
  // opening has to end above that.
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
    // The 4 extra units leave a margin of 2 around the leaf.
    const p = new Picture(214 + 4, 344 + 4, 3)
    boards(p, [2, 2, 214, 344], 5, second, { top: 0.58, bottom: 0.5, amount: 0.14 })
    // Each hinge band is a wide soft shadow, the metal and a thin highlight, in that order. The
    // bands start at the left edge, so the knob sits at the right.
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
    // The mat is 112 wide at the far edge and 164 at the near one, so it seems to lie flat. It is
    // also lighter at the bottom, where upright pieces here are darker.
    const shape = 'M44 24H156L182 220H18Z'
    p.fill(shape, DARK, { opacity: 0.3, move: [3, 6], blur: 4 })
    surface(p, shape, [18, 24, 164, 196], cloth, { top: 0.58, bottom: 0.66, touch: [40, 6] })
    p.group({ clip: shape }, () => {
      for (let i = 0; i < 5; i++)
        p.line(`M0 ${52 + i * 38}H200`, i % 2 ? second(0.7) : sheet(0.85), 10, { opacity: 0.6 })
    })
    motif(p, 100, 130, 24, sheet(0.95))
    // Collects eighteen short threads, from 24 to 177, into one path so that they need a single
    // stroke.
    let fringe = ''
    for (let x = 24; x < 180; x += 9) fringe += `M${x} 220v11`
    p.line(fringe, sheet(0.7), 4)
    return p
  }
