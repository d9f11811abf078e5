/*
 * Draws the bed, its pillow and its blankets in the colours and motif of a given style. Each of
 * the three takes the style first and returns a function without arguments; only calling that one
 * creates and paints a new Picture. The blankets share one outline, fold shading and turned sheet,
 * while an entry in `blankets` supplies the base cloth and the pattern on top.
 */
import { beam, contact, Picture, pad, type Ramp, rounded, surface } from '../../kit'
import { type Style, shaped } from './style'

/**
 * Only the ground shadow and the mattress height are worked out from W and H. The boards, posts
 * and front use fixed pixels for 520 by 354, so a new size means moving them too.
 */
const W = 520
const H = 354
/** Where the mattress begins, as a share of the bed's height. The game lays pillow, pet and blanket by it. */
export const MATTRESS = 0.35

/** A bed seen from its long side: head board left, mattress, a low front board over which nobody falls. */
export const bed = (style: Style) => () => {
  const { timber, sheet, cloth, second, motif } = style
  const p = new Picture(W, H, 11)
  contact(p, W / 2, H - 24, W * 0.46, 12, '#4a3a44')

  const head = shaped(style.board, 22, 22, 150, 270)
  p.fill(head, timber(0.16), { move: [4, 3] })
  surface(p, head, [22, 22, 150, 270], timber, {
    top: 0.7,
    bottom: 0.42,
    touch: [60, 5],
    angle: Math.PI / 2,
    side: 0.2,
  })
  p.line(head, timber(0.86), 4, { opacity: 0.6, clip: head })
  motif(p, 97, 74, 19, timber(0.95))

  const tail = shaped(style.board, 438, 106, 62, 190)
  surface(p, tail, [438, 106, 62, 190], timber, {
    top: 0.56,
    bottom: 0.34,
    touch: [40, 5],
    angle: Math.PI / 2,
  })
  p.line(tail, timber(0.84), 3, { opacity: 0.5, clip: tail })

  // Mattress with its sheet, folded back at the head end
  const top = 26 + (H - 52) * MATTRESS
  // `top` is a share of the height between two margins of 26 pixels: 26 + 302 * 0.35 = 131.7.
  // Sheet folds and quilt hang on it and follow when MATTRESS changes.
  pad(p, [60, top, 408, 136], sheet, { tone: 0.74, round: 0.24, seam: false })
  p.fill(rounded([60, top + 96, 408, 44], 14), sheet(0.34), { opacity: 0.5 })
  for (let i = 0; i < 5; i++)
    p.line(`M${210 + i * 52} ${top + 14}q10 36 -4 76`, sheet(0.4), 5, { opacity: 0.25, blur: 3 })

  // A patchwork quilt at the foot end: an empty bed is no white slab
  const quilt = `M262 ${top + 4}Q360 ${top - 6} 466 ${top + 6}V${top + 134}H256Q268 ${top + 70} 262 ${top + 4}Z`
  p.fill(quilt, cloth(0), { opacity: 0.3, move: [-4, 4] })
  surface(p, quilt, [256, top, 212, 134], cloth, { top: 0.7, bottom: 0.5, touch: [20, 5], touches: 120 })
  // The patches are laid on a plain grid that starts left of the quilt and runs past its right
  // edge; the clip trims them to the curved outline.
  p.group({ clip: quilt }, () => {
    for (let row = 0; row < 4; row++)
      for (let i = 0; i < 6; i++) {
        // Leaves out every other patch so the quilt's own cloth shows through like a chessboard.
        // Of the even sums, multiples of 4 get the sheet colour, and 2 and 6 the second cloth.
        if ((row + i) % 2) continue
        p.fill(
          rounded([250 + i * 38, top - 4 + row * 36, 36, 34], 4),
          (row + i) % 4 ? second(0.7) : sheet(0.72),
          { opacity: 0.85 },
        )
      }
    p.line(`M264 ${top + 2}Q270 ${top + 70} 258 ${top + 134}`, sheet(0.9), 14)
  })

  // Painted after the mattress, which ends near y = 268, so this board from 246 on hides its lower
  // edge.
  const front = rounded([34, 246, 458, 70], 15)
  p.fill(front, timber(0.14), { move: [3, 5] })
  surface(p, front, [34, 246, 458, 70], timber, { top: 0.74, bottom: 0.46, touch: [90, 5], side: 0.18 })
  p.line('M50 253H476', timber(0.97), 5, { opacity: 0.65 })
  p.line('M54 272H472V300H54Z', timber(0.3), 3, { opacity: 0.4 })
  for (const x of [150, 263, 376]) motif(p, x, 287, 11, cloth(0.62))
  for (const x of [56, 470]) beam(p, [x, 234], [x, 332], 24, { ramp: timber, tone: x < 100 ? 0.6 : 0.42 })
  for (const x of [56, 470]) p.fill(rounded([x - 15, 226, 30, 17], 8), timber(x < 100 ? 0.82 : 0.6))
  return p
}

export const pillow = (style: Style) => () => {
  const p = new Picture(230, 170, 5)
  pad(p, [20, 20, 190, 130], style.sheet, { tone: 0.84, round: 0.42 })
  p.line('M40 46Q115 30 190 46M40 126Q115 140 190 126', style.cloth(0.62), 5, { opacity: 0.7 })
  style.motif(p, 115, 87, 17, style.cloth(0.66))
  return p
}

/**
 * `cloth` picks the base ramp out of the style. `draw` runs inside the blanket's clip, so a
 * pattern may overshoot the edges, and it works in that picture's 420 by 190 pixels.
 */
interface Pattern {
  cloth: (style: Style) => Ramp
  draw: (p: Picture, style: Style) => void
}

/**
 * Calls `draw` for 18 places, with i counting from 0 to 17 row by row. The middle row moves by 28,
 * half the spacing, so the places interlock.
 */
const dots = (_p: Picture, draw: (x: number, y: number, i: number) => void) => {
  for (let row = 0; row < 3; row++)
    for (let i = 0; i < 6; i++) draw(62 + i * 56 + (row % 2) * 28, 62 + row * 36, row * 6 + i)
}

/** The blankets, by how they are earned: plain, cosy, from a festival, of friendship, for old pets, for faithful players. */
export const blankets: Readonly<Record<string, Pattern>> = {
  standard: {
    cloth: ({ cloth }) => cloth,
    draw: (p, { sheet }) => {
      for (let x = 60; x < 400; x += 44)
        p.line(`M${x} 26Q${x + 8} 90 ${x - 2} 160`, sheet(0.8), 8, { opacity: 0.45 })
    },
  },
  cozy: {
    cloth: ({ second }) => second,
    draw: (p, { second }) => {
      for (let y = 34; y < 160; y += 13)
        for (let x = 30; x < 400; x += 17)
          p.line(`M${x} ${y}q4 7 8 0q4 7 8 0`, second(0.28), 2.4, { opacity: 0.5 })
    },
  },
  festival: {
    cloth: ({ cloth }) => cloth,
    draw: p =>
      dots(p, (x, y, i) => {
        // Four colours over six places per row: the second row starts at 6 % 4 = 2, so its colours
        // are shifted against the rows around it.
        const colour = ['#f6cf7e', '#f3efe2', '#a9cfc4', '#e9a08f'][i % 4]
        p.fill(`M${x - 13} ${y - 10}H${x + 13}L${x} ${y + 14}Z`, colour, { opacity: 0.9 })
      }),
  },
  bond: {
    cloth: ({ sheet }) => sheet,
    draw: (p, { cloth, motif }) => dots(p, (x, y, i) => motif(p, x, y, 12, cloth(0.5 + (i % 3) * 0.12))),
  },
  senior: {
    cloth: ({ timber }) => timber,
    draw: (p, { sheet }) => {
      for (let x = 40; x < 400; x += 40) p.line(`M${x} 24V164`, sheet(0.7), 10, { opacity: 0.3 })
      for (let y = 40; y < 160; y += 34) p.line(`M24 ${y}H396`, sheet(0.7), 10, { opacity: 0.3 })
    },
  },
  login: {
    cloth: ({ second }) => second,
    draw: (p, { sheet, metal }) => {
      dots(p, (x, y, i) =>
        p.fill(
          `M${x} ${y - 11}L${x + 4} ${y - 3}L${x + 12} ${y}L${x + 4} ${y + 3}L${x} ${y + 11}L${x - 4} ${y + 3}L${x - 12} ${y}L${x - 4} ${y - 3}Z`,
          i % 2 ? sheet(0.95) : metal(0.8),
        ),
      )
    },
  },
}

export const blanket = (style: Style, name: string) => () => {
  // The name has to be a key of `blankets`. An unknown one throws here, when the returned function
  // runs, and not when `blanket` is called.
  const { cloth, draw } = blankets[name]
  const own = cloth(style)
  const p = new Picture(420, 190, 7)
  const shape =
    'M26 40Q34 18 70 22Q210 10 350 22Q392 20 394 46L398 140Q396 166 366 164Q210 176 54 166Q22 166 24 138Z'
  p.fill(shape, own(0.1), { move: [2, 4], opacity: 0.6 })
  surface(p, shape, [20, 14, 380, 160], own, {
    top: 0.72,
    bottom: 0.46,
    touch: [40, 8],
    angle: 0.1,
    side: 0.16,
  })
  p.group({ clip: shape }, () => {
    draw(p, style)
    // Folds and the bright upper edge follow the pattern, so they shade it along with the cloth
    // instead of lying beneath it.
    for (const x of [130, 250, 340])
      p.line(`M${x} 10Q${x + 16} 90 ${x - 8} 180`, own(0), 18, { opacity: 0.13, blur: 7 })
    p.line('M20 30Q210 14 400 32', own(1), 16, { opacity: 0.5, blur: 4 })
  })
  // The sheet is turned over the upper edge
  p.fill('M24 44Q32 16 72 22L66 164Q24 168 24 138Z', style.sheet(0.86), { opacity: 0.95 })
  p.line('M70 24Q60 94 66 162', style.sheet(0.3), 4, { opacity: 0.5 })
  return p
}
