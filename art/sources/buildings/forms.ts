/*
 * Paints the larger parts that buildings are put together from, straight into the Picture it is
 * given. Most painters lay an opaque ground first and then strokes or lines over it, so the order
 * of calls decides what covers what. The four numbers of a Box differ in meaning: centre and
 * radii, corner and size, or centre line with heights and half width. The cap hands its body to
 * the round form, while strakes and thatch sample a Sheet, which maps a flat (u, v) square onto a
 * bent area.
 */
import {
  at,
  type Box,
  band,
  blanket,
  blob,
  dab,
  drift,
  light,
  linen,
  n,
  type Picture,
  type Point,
  type Ramp,
  roofing,
  smooth,
  stroke,
  surface,
} from '../../kit'

interface Form {
  tone?: number
  /** From its darkest to its lightest part. */
  contrast?: number
  touch?: Point
  /** How much the touches follow the round of the form, 0 for level ones. */
  bow?: number
  opacity?: number
  /**
   * Left out, the count grows with the size: radii of 182 and 150 give 650 touches.
   */
  touches?: number
}

/** A big round form, like a cap, a dome or a hull: lit as one body around (x, y), with touches that follow it. */
export function bulge(p: Picture, shape: string, [x, y, rx, ry]: Box, ramp: Ramp, options: Form = {}) {
  const { tone = 0.54, contrast = 0.56, touch = [34, 6], bow = 0.9, opacity = 0.5 } = options
  const { touches = (rx * ry) / 42 } = options
  // Ground and touches share this mapping, so they agree on where the form is bright. With the
  // defaults a light of 0.95 gives tone 0.84, and -0.3 gives 0.14.
  const toneAt = (l: number) => tone + (l - 0.42) * contrast
  const paint = p.radial(
    [0.95, 0.8, 0.5, 0.1, -0.3].map((l, i) => [[0, 0.25, 0.55, 0.85, 1][i], ramp(toneAt(l))] as const),
    [x - rx * 0.42, y - ry * 0.55],
    Math.max(rx, ry) * 1.45,
  )
  p.fill(shape, paint)
  p.touches(
    t => {
      const { random } = t
      for (let i = 0; i < touches; i++) {
        // Goes a little past the box so that the rim gets touches too; the clip cuts off the rest.
        const [u, v] = [random.between(-1.05, 1.05), random.between(-1.05, 1.05)]
        const [px, py] = [x + u * rx, y + v * ry]
        const own =
          toneAt(light(px, py, x, y, rx, ry)) + drift(px / 46, py / 46, 5) * 0.16 + random.wobble(0.04)
        // The slope follows u: level in the middle and falling away to both sides. A bow of 0
        // leaves just the wobble.
        t.add(
          1,
          ramp(own),
          stroke(
            px,
            py,
            u * (1 - Math.abs(v) * 0.2) * bow + random.wobble(0.1),
            touch[0] * random.between(0.5, 1.3),
            touch[1] * random.between(0.5, 1.2),
          ),
        )
      }
    },
    { opacity, clip: shape },
  )
}

/** What lies inside an open front: dusk, and a warm light far back. */
export function inside(p: Picture, shape: string, [x, y, w, h]: Box, warm = 0.5) {
  p.fill(shape, '#3d3342')
  p.group({ clip: shape }, () => {
    p.glow(x + w / 2, y + h * 0.42, w * 0.62, h * 0.7, '#e8ab62', warm)
    // Comes after the glow, so this shade dims the light under the upper edge.
    p.fill(`M${at(x, y)}h${n(w)}v${n(h * 0.16)}h${n(-w)}z`, '#241e30', { opacity: 0.45, blur: 5 })
  })
}

interface Cap {
  /** The spots: across (-1 to 1), up (0 rim, 1 top), size. */
  dots?: ReadonlyArray<readonly [u: number, v: number, r: number]>
  lean?: number
  gills?: number
}

const DOTS = [
  [-0.66, 0.34, 0.085],
  [-0.3, 0.66, 0.11],
  [0.16, 0.42, 0.1],
  [0.36, 0.8, 0.07],
  [0.62, 0.3, 0.085],
  [-0.2, 0.2, 0.06],
  [0.86, 0.12, 0.05],
  [-0.9, 0.1, 0.05],
] as const

/** The cap of a toadstool as a roof: `rim` is where it is widest. */
export function cap(p: Picture, [x, rim, half, high]: Box, ramp: Ramp, options: Cap = {}) {
  const { dots = DOTS, lean = 0, gills = 0.15 } = options
  const drop = half * 0.075
  // The underside has to hang lower than the front edge of the cap painted over it. With half 100
  // and gills 0.15 it reaches 18.75 below the rim and the cap about 12.4, so some 6 units stay in
  // view.
  const under = `M${at(x - half * 0.94, rim)}Q${at(x, rim + drop * 2 + half * gills * 1.5)} ${at(x + half * 0.94, rim)}Z`
  p.fill(under, '#3a2f48', { opacity: 0.35, move: [3, 12], blur: 4 })
  p.fill(under, linen(0.22))
  p.group({ clip: under }, () => {
    // The gills fan out: each starts at 45% of its sideways distance and ends at the full one.
    for (let i = -13; i <= 13; i++) {
      const u = i / 13
      p.line(
        `M${at(x + u * half * 0.45, rim - 10)}L${at(x + u * half, rim + half * gills * 1.6)}`,
        linen(0.5 - u * 0.16),
        half * 0.034,
      )
    }
  })
  const top = rim - high
  const shape = `M${at(x - half, rim)}C${at(x - half * 1.04, rim - high * 0.62)} ${at(x - half * 0.6 + lean, top)} ${at(x + lean, top)}C${at(x + half * 0.6 + lean, top)} ${at(x + half * 1.04, rim - high * 0.62)} ${at(x + half, rim)}Q${at(x + half * 0.97, rim + drop)} ${at(x + half * 0.8, rim + drop)}Q${at(x, rim + drop * 2.3)} ${at(x - half * 0.8, rim + drop)}Q${at(x - half * 0.97, rim + drop)} ${at(x - half, rim)}Z`
  bulge(p, shape, [x + lean * 0.5, rim - high * 0.3, half, high * 0.78], ramp, {
    touch: [half * 0.17, half * 0.03],
  })
  p.group({ clip: shape }, () => {
    p.line(shape, ramp(0), half * 0.06, { opacity: 0.3, blur: 3, move: [-1, -2] })
    const { random } = p
    for (const [u, v, r] of dots) {
      const squash = 0.92 - Math.abs(v - 0.6) * 0.4
      // Spots follow the round: far to the side they sit lower, and the lean moves higher ones
      // more. For u = -0.66 and v = 0.34 the height is 0.29 of the cap, before the sag of the rim
      // is added.
      const [dx, dy] = [x + u * half + lean * v, rim - high * v * (1 - u * u * 0.32) + drop * (1 - v)]
      const [rx, ry] = [half * r * (1 - Math.abs(u) * 0.34), half * r * squash]
      p.fill(blob(dx + 1.5, dy + 3, rx * 1.06, ry * 1.06, random, 0.05), ramp(0.12), { opacity: 0.5 })
      p.fill(blob(dx, dy, rx, ry, random, 0.06), linen(0.72 - u * 0.26))
      p.fill(blob(dx - rx * 0.2, dy - ry * 0.22, rx * 0.6, ry * 0.55, random, 0.06), linen(0.94 - u * 0.24))
    }
  })
  blanket(p, shape, [x + lean * 0.6, top, half, high * 0.56])
  p.line(
    `M${at(x - half * 0.99, rim)}Q${at(x - half * 0.97, rim + drop)} ${at(x - half * 0.8, rim + drop)}Q${at(x, rim + drop * 2.3)} ${at(x + half * 0.8, rim + drop)}`,
    ramp(0.86),
    half * 0.012,
    { opacity: 0.6, move: [0, -half * 0.015] },
  )
}

interface Bark {
  /** How far the roots reach out at the foot. */
  flare?: number
  tone?: number
}

/** The foot of a huge old tree as a wall: `half` wide to each side, roots and all. */
export function barkWall(
  p: Picture,
  [x, top, half, foot]: Box,
  ramp: Ramp,
  { flare = 1.26, tone = 0.6 }: Bark = {},
) {
  const h = foot - top
  const out = half * flare
  const shape =
    `M${at(x - half * 0.97, top)}C${at(x - half, top + h * 0.5)} ${at(x - half * 1.02, foot - h * 0.16)} ${at(x - out, foot - 3)}` +
    `Q${at(x - half * 1.02, foot + 7)} ${at(x - half * 0.84, foot - 3)}Q${at(x - half * 0.6, foot + 6)} ${at(x - half * 0.3, foot + 1)}H${n(x + half * 0.3)}` +
    `Q${at(x + half * 0.62, foot + 7)} ${at(x + half * 0.86, foot - 3)}Q${at(x + half * 1.04, foot + 7)} ${at(x + out, foot - 2)}` +
    `C${at(x + half * 1.02, foot - h * 0.16)} ${at(x + half, top + h * 0.5)} ${at(x + half * 0.97, top)}Z`
  surface(p, shape, [x - out, top, out * 2, h + 8], ramp, {
    top: tone,
    bottom: tone - 0.06,
    angle: Math.PI / 2,
    touch: [h * 0.24, half * 0.04],
    side: 0.42,
    amount: 0.1,
    opacity: 0.6,
  })
  p.group({ clip: shape }, () => {
    const ribs = Math.round(half / 9)
    for (let i = 0; i <= ribs; i++) {
      const u = (i / ribs) * 2 - 1 + p.random.wobble(0.04)
      // Widening grows with the square of v, so ribs start nearly straight and swing out at the
      // roots. Apart from the wobble, the outermost one ends at half * flare and the middle one
      // stays upright.
      const bend = (v: number) => x + u * half * (1 + v * v * (flare - 1) * Math.abs(u)) + p.random.wobble(3)
      const rib = `M${at(bend(0), top)}C${at(bend(0.3), top + h * 0.35)} ${at(bend(0.6), top + h * 0.7)} ${at(bend(1), foot + 4)}`
      p.line(rib, ramp(0.08), half * 0.026, { opacity: 0.5 })
      p.line(rib, ramp(0.95 - u * 0.3), half * 0.014, { opacity: 0.5, move: [half * 0.026, 0] })
    }
  })
}

/** A bent area: the point at u from left to right and v from its upper to its lower edge. */
export type Sheet = (u: number, v: number) => Point

/**
 * Gives count + 1 points from left to right at one height, both ends included.
 */
export const rimOf = (sheet: Sheet, v: number, count = 12) =>
  Array.from({ length: count + 1 }, (_, i) => sheet(i / count, v))

/** Planks that follow a bent area, like on the side of a boat; each throws a thin shade on the next. */
export function strakes(p: Picture, sheet: Sheet, rows: number, ramp: Ramp, tone = 0.56, side = 0.34) {
  const [left, right] = [sheet(0, 0.6), sheet(1, 0.8)]
  // From the bottom row up, so that each plank and its shade lie on the one below.
  for (let row = rows - 1; row >= 0; row--) {
    // Laps 12% of a row over the next plank but stops at the edge of the sheet. With 5 rows, row 2
    // spans 0.4 to 0.624 while row 3 starts at 0.6.
    const lower = rimOf(sheet, Math.min(1, (row + 1.12) / rows))
    const plank = band(rimOf(sheet, row / rows), lower)
    const own = tone + p.random.wobble(0.035) + 0.1 * (1 - row / rows)
    const paint = p.linear(
      [
        [0, ramp(own + side * 0.5)],
        [0.35, ramp(own + side * 0.24)],
        [1, ramp(own - side * 0.62)],
      ],
      left,
      right,
    )
    // Drawn before its plank, which hides the upper part of the line and leaves the shade below
    // the edge.
    p.line(smooth(lower), ramp(own - 0.42), 4, { opacity: 0.6, move: [0, 1.6] })
    p.fill(plank, paint)
    p.line(smooth(rimOf(sheet, row / rows + 0.02)), ramp(own + 0.3), 1.8, { opacity: 0.5 })
  }
  const outline = band(rimOf(sheet, 0), rimOf(sheet, 1))
  p.touches(
    t => {
      for (let i = 0; i < rows * 26; i++) {
        const [u, v] = [t.random(), t.random()]
        const [a, b] = [sheet(u, v), sheet(Math.min(1, u + 0.05), v)]
        t.add(
          1,
          ramp(tone + side * (0.4 - u) + t.random.wobble(0.1)),
          stroke(
            a[0],
            a[1],
            Math.atan2(b[1] - a[1], b[0] - a[0]),
            t.random.between(14, 44),
            t.random.between(1.6, 4),
          ),
        )
      }
    },
    { opacity: 0.42, clip: outline },
  )
}

/** Thatch: long strands in ragged layers. */
export function thatch(p: Picture, sheet: Sheet, rows: number, straw: Ramp, tone = 0.6) {
  const [from, to] = [sheet(0, 1), sheet(1, 1)]
  const wide = to[0] - from[0]
  p.fill(band(rimOf(sheet, 0), rimOf(sheet, 1)), straw(0.2))
  p.touches(t => {
    const { random } = t
    for (let row = rows - 1; row >= 0; row--) {
      // Upper rows get the higher depth, so their ends lie over the row below: with 4 rows the top
      // one has 4 and the lowest 1.
      const depth = rows - row
      const strands = Math.round(wide / 5)
      for (let i = 0; i <= strands; i++) {
        const u = Math.min(1, Math.max(0, i / strands + random.wobble(0.006)))
        const ramp = roofing(straw, u, (row + 0.6) / rows)
        const a = sheet(u, row / rows)
        // Strands reach about a quarter row into the next layer, and the lowest may hang down to v
        // = 1.08, so a sheet has to give usable points a little past 1.
        const b = sheet(u, Math.min(1.08, (row + 1.25 + random.wobble(0.12)) / rows))
        const length = Math.hypot(b[0] - a[0], b[1] - a[1])
        const own = tone + 0.1 - u * 0.3 + drift(u * 9, row, 4) * 0.2 + random.wobble(0.08)
        const angle = Math.atan2(b[1] - a[1], b[0] - a[0]) + random.wobble(0.05)
        // Every other strand gets a longer dark one just beneath it, which sets it off from its
        // neighbours.
        if (i % 2) t.add(depth, ramp(own - 0.34), dab(a[0], a[1], angle, length * 1.12, 7))
        t.add(depth + 0.2, ramp(own), dab(a[0], a[1], angle, length * random.between(0.85, 1.05), 5))
      }
    }
  })
}

/** Level boards that lap over each other, painted in one colour. */
export function clapboard(p: Picture, box: Box, rows: number, ramp: Ramp, tone = 0.72) {
  const [x, y, w, h] = box
  surface(p, `M${at(x, y)}h${n(w)}v${n(h)}h${n(-w)}z`, box, ramp, {
    top: tone - 0.06,
    bottom: tone,
    touch: [40, 4],
    side: 0.28,
    amount: 0.07,
  })
  // Starts at 1 because the top edge needs no seam; the last one falls on the lower edge, give or
  // take the wobble.
  for (let i = 1; i <= rows; i++) {
    const level = y + (h * i) / rows + p.random.wobble(0.8)
    p.line(`M${at(x, level)}H${n(x + w)}`, ramp(0.2), 2.6, { opacity: 0.5 })
    p.line(`M${at(x, level + 3)}H${n(x + w)}`, ramp(1), 2, { opacity: 0.6 })
  }
}
