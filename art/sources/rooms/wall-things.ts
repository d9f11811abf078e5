/*
 * Paints two pictures for a wall: a string with three pegged drawings, and a hook board with
 * clothes on it. `drawings` looks up one painter in `sheets` for each peg, while `hooks` picks its
 * garments by the weather and takes their colours from a `Style`. Later calls paint over earlier
 * ones, so shadows come first and pegs, clasps and hooks last. The garment helpers take only an x;
 * their heights are fixed to suit the board in `hooks`.
 */
import {
  azure,
  ball,
  berry,
  blob,
  brass,
  honey,
  linen,
  Picture,
  type Point,
  paleWood,
  type Ramp,
  rounded,
  smooth,
  stroke,
  surface,
} from '../../kit'
import type { Style } from './style'

/**
 * Every cast shadow in the hook picture uses this, shifted right and down, so the light seems to
 * come from the upper left.
 */
const SHADE = '#4a3450'

/**
 * For each painter x is the middle of the sheet and y its upper edge.
 */
const sheets: readonly ((p: Picture, x: number, y: number) => void)[] = [
  (p, x, y) => {
    // The hill is 80 wide and ends at y + 80, more than the 62 × 74 sheet; the clip in `drawings`
    // trims it.
    p.fill(`M${x - 40} ${y + 56}Q${x} ${y + 40} ${x + 40} ${y + 58}V${y + 80}H${x - 40}Z`, '#a9c48a')
    // Two half arcs make the circle: the pen first steps 9 left of the centre, to its rim.
    p.line(`M${x - 14} ${y + 20}m-9 0a9 9 0 1 0 18 0a9 9 0 1 0 -18 0`, '#efc468', 5)
    p.line(`M${x + 2} ${y + 54}v-16l11 -10l11 10v16z`, '#d58d7c', 3.4)
  },
  (p, x, y) => {
    const round = (dx: number, dy: number, rx: number, ry: number) =>
      blob(x + dx, y + dy, rx, ry, p.random, 0.03)
    p.fill(round(0, 40, 20, 18) + round(-14, 24, 7, 8) + round(14, 24, 7, 8), '#e9b48c')
    p.fill(round(-7, 38, 2.6, 3.4) + round(7, 38, 2.6, 3.4), '#5c4440')
    p.line(`M${x - 5} ${y + 46}q5 5 10 0`, '#5c4440', 2.4)
  },
  (p, x, y) => {
    p.line(`M${x} ${y + 66}V${y + 38}`, '#8fb07a', 4)
    for (let i = 0; i < 6; i++) {
      // 1.05 is close to a sixth of a full turn, so six petals close the ring.
      const [dx, dy] = [Math.cos(i * 1.05) * 11, Math.sin(i * 1.05) * 11]
      p.fill(blob(x + dx, y + 30 + dy, 7, 7, p.random, 0.05), i % 2 ? '#d9a3bd' : '#e6a999')
    }
    p.fill(blob(x, y + 30, 6, 6, p.random, 0.02), '#f0cd7c')
  },
]

/** What the children of the house have drawn, pegged to a string. */
export const drawings = () => {
  const p = new Picture(280, 150, 5)
  const string: Point[] = [
    [20, 24],
    [84, 46],
    [144, 50],
    [204, 42],
    [260, 20],
  ]
  p.line(smooth(string), '#a57f5e', 2.4)
  p.touches(t => {
    // Index 4 is the last of the five points; a string with more points needs another index here.
    for (const [x, y] of [string[0], string[4]]) ball(t, x, y, 5, 5, brass)
  })
  for (const [i, [x, y, tilt]] of [
    [64, 40, -3],
    [140, 50, 2],
    [214, 40, 4],
  ].entries())
    p.group({ turn: [tilt, x, y] }, () => {
      // One outline serves as shadow, paper and clip, so the three cannot drift apart. For the
      // first sheet it spans x 33 to 95 and y 40 to 114, before the tilt around its peg.
      const sheet = rounded([x - 31, y, 62, 74], 2)
      p.fill(sheet, '#7a5a4a', { opacity: 0.22, move: [3, 5] })
      p.fill(sheet, '#fdf6e4')
      p.group({ clip: sheet, opacity: 0.82 }, () => sheets[i](p, x, y))
      // Outside the clip, because the peg stands 8 above the paper's edge.
      p.fill(rounded([x - 4, y - 8, 8, 18], 2), paleWood(0.62))
    })
  return p
}

function scarf(p: Picture, x: number, colour: Ramp, stripe: Ramp): void {
  const shape = `M${x - 7} 36Q${x - 15} 84 ${x - 11} 126H${x + 11}Q${x + 9} 84 ${x + 7} 36Z`
  p.fill(shape, SHADE, { opacity: 0.22, move: [5, 4] })
  surface(p, shape, [x - 15, 36, 28, 90], colour, { top: 0.6, bottom: 0.46, touches: 30, touch: [14, 4] })
  for (const y of [60, 84, 108]) p.line(`M${x - 11} ${y}h20`, stripe(0.8), 5, { opacity: 0.7 })
  // Four threads, 6 apart: each `m6 -9` climbs back up before the next one falls.
  p.line(`M${x - 9} 128v9m6 -9v9m6 -9v9m6 -9v9`, colour(0.5), 2.4)
}

function strawHat(p: Picture, x: number, ribbon: Ramp): void {
  // Kept in a constant because `blob` draws on `random`: a second call could give the shadow
  // another edge.
  const brim = blob(x, 66, 33, 33, p.random, 0.02, 12)
  p.fill(brim, SHADE, { opacity: 0.24, move: [5, 6] })
  p.fill(brim, honey(0.62))
  p.touches(t => {
    for (let i = 0; i < 90; i++) {
      const a = t.random() * 6.28
      const k = t.random.between(14, 31)
      // A quarter turn from the radius lays each straw along the ring, like a plait.
      const straw = stroke(x + Math.cos(a) * k, 66 + Math.sin(a) * k, a + 1.57, 12, 2.4)
      t.add(1, honey(0.6 + t.random.wobble(0.16)), straw)
    }
  })
  // The crown covers most of this disc and sits a little higher, so the ribbon shows about 4.5
  // wide below and 0.5 above.
  p.fill(blob(x - 1, 65, 18, 18, p.random, 0.02, 12), ribbon(0.46))
  p.fill(blob(x - 2, 63, 15.5, 15.5, p.random, 0.02, 12), honey(0.78))
}

function bag(p: Picture, x: number, colour: Ramp, strap: Ramp): void {
  // The straps end at y = 80, behind the body that starts at 76, so they must be drawn before it.
  p.line(`M${x - 9} 36Q${x - 21} 60 ${x - 17} 80M${x + 9} 36Q${x + 21} 60 ${x + 17} 80`, strap(0.4), 3.4)
  const body = rounded([x - 25, 76, 50, 42], 12)
  p.fill(body, SHADE, { opacity: 0.24, move: [4, 5] })
  surface(p, body, [x - 25, 76, 50, 42], colour, { top: 0.62, bottom: 0.44, touches: 30, touch: [14, 4] })
  p.fill(
    `M${x - 25} 88Q${x - 23} 76 ${x - 13} 76h26Q${x + 23} 76 ${x + 25} 88Q${x} 108 ${x - 25} 88Z`,
    colour(0.76),
  )
  p.touches(t => ball(t, x, 99, 4, 4, brass))
}

function sock(p: Picture, x: number, colour: Ramp, band: string): void {
  const shape = `M${x - 9} 36h19v40q2 12 12 16q6 12 -8 15q-22 -1 -23 -21z`
  p.fill(shape, SHADE, { opacity: 0.24, move: [4, 5] })
  surface(p, shape, [x - 9, 36, 38, 72], colour, { top: 0.64, bottom: 0.5, touches: 30, touch: [10, 3] })
  p.fill(rounded([x - 11, 35, 23, 12], 4), band)
  p.line(`M${x - 8} 60h17m-17 10h17`, band, 3.4, { opacity: 0.8 })
}

/** Where everybody hangs up their things on coming home; in the snow also what waits for presents. */
export const hooks =
  ({ timber, cloth, second, sheet }: Style, snowy: boolean) =>
  () => {
    const p = new Picture(232, 156, 7)
    const board = rounded([18, 20, 196, 16], 5)
    p.fill(board, SHADE, { opacity: 0.3, move: [3, 6] })
    surface(p, board, [18, 20, 196, 16], timber, { top: 0.8, bottom: 0.6, touches: 24, touch: [40, 3] })
    scarf(p, 48, cloth, sheet)
    if (snowy) {
      sock(p, 112, berry, '#fbf2e2')
      sock(p, 172, linen, '#b9626a')
    } else {
      strawHat(p, 116, cloth)
      // In a style whose second cloth is `honey` the bag would match the straw hat beside it, so
      // it turns `azure`.
      bag(p, 182, second === honey ? azure : second, timber)
    }
    p.touches(t => {
      // These x values repeat those of the garments above and have to move with them.
      for (const x of [48, snowy ? 112 : 116, snowy ? 172 : 182]) ball(t, x, 28, 5, 5, brass)
    })
    return p
  }
