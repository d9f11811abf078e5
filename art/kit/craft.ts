import { clamp, lerp } from '../../src/core/numbers'
import type { Ramp } from './colour'
import { rosette } from './foliage'
import { stone, wood } from './palettes'
import { arched, at, type Box, band, blob, dab, n, type Point, rounded, smooth, stroke } from './paths'
import type { Picture } from './picture'
import { drift, type Random } from './random'
import { roofing } from './snow'

interface Surface {
  /** Tone at the top and at the bottom of the box. */
  top?: number
  bottom?: number
  touches?: number
  /** Length and width of one touch. */
  touch?: Point
  /** Direction of the touches in radians: π/2 for upright boards. */
  angle?: number
  /** How much the tones drift. */
  amount?: number
  opacity?: number
  /** Shade towards the right. */
  side?: number
  seed?: number
}

/** Plaster, planks, cloth, fruit: a soft run of tones with brush touches inside the shape. */
export function surface(
  p: Picture,
  shape: string,
  [x, y, w, h]: Box,
  ramp: Ramp,
  options: Surface = {},
): void {
  const { top = 0.7, bottom = 0.55, touches = (w * h) / 150, touch = [30, 6], angle = 0 } = options
  const { amount = 0.12, opacity = 0.5, side = 0.2, seed = 3 } = options
  const { random } = p
  p.fill(
    shape,
    p.linear(
      [
        [0, ramp(top)],
        [1, ramp(bottom)],
      ],
      [x, y],
      [x, y + h],
    ),
  )
  p.touches(
    t => {
      for (let i = 0; i < touches; i++) {
        const u = random()
        const v = random()
        const px = x + u * w
        const py = y + v * h
        const tone =
          lerp(top, bottom, v) +
          drift(px / 50, py / 50, seed) * amount * 2 +
          random.wobble(0.04) -
          (u - 0.4) * side
        t.add(
          1,
          ramp(tone),
          stroke(
            px,
            py,
            angle + random.wobble(0.08),
            touch[0] * random.between(0.5, 1.3),
            touch[1] * random.between(0.5, 1.2),
          ),
        )
      }
    },
    { opacity, clip: shape },
  )
}

interface Beam {
  ramp?: Ramp
  tone?: number
  grain?: number
}

/** A slightly crooked timber from a to b, `w` thick: grain, a lit edge, a dark edge. */
export function beam(p: Picture, [x1, y1]: Point, [x2, y2]: Point, w: number, options: Beam = {}): void {
  const { ramp = wood, tone = 0.5, grain = 5 } = options
  const { random } = p
  const angle = Math.atan2(y2 - y1, x2 - x1)
  const length = Math.hypot(x2 - x1, y2 - y1)
  const [c, s] = [Math.cos(angle), Math.sin(angle)]
  const on = (u: number, v: number): Point => [
    x1 + c * u * length - s * v * w,
    y1 + s * u * length + c * v * w,
  ]
  const upright = Math.abs(s) > 0.5
  const litSide = c > 0.2 || (Math.abs(c) <= 0.2 && s < 0) ? 1 : -1

  const steps = Math.max(2, Math.round(length / (w * 2.4 + 20)))
  const crooked = Math.min(0.05, 1.6 / w)
  const edge = (side: number) =>
    Array.from({ length: steps + 1 }, (_, i) => on(i / steps, side + random.wobble(crooked)))
  const upper = edge(-0.5)
  const lower = edge(0.5)

  p.touches(t => {
    t.add(0, ramp(tone), smooth([...upper, ...lower.reverse()], true, 9))
    const fibre = Math.max(16, w * 3.2)
    for (let i = 0; i < ((grain * length) / fibre) * 2.2; i++) {
      const u = Math.max(0, random.between(-0.05, 0.95))
      const v = random.between(-0.4, 0.4)
      const [px, py] = on(u, v)
      const size = Math.min(length * (1 - u), fibre * random.between(0.5, 1.5))
      t.add(
        1,
        ramp(tone - v * 0.3 * litSide + random.wobble(0.075)),
        dab(px, py, angle + random.wobble(0.012), size, Math.min(4.5, w * random.between(0.03, 0.08) + 0.6)),
      )
    }
    if (w > 22)
      for (let i = 0; i < length / 420; i++) {
        const [px, py] = on(random.between(0.1, 0.9), random.between(-0.2, 0.2))
        const r = Math.min(5, w * 0.09)
        for (const [k, shade] of [
          [1.9, -0.06],
          [1.25, 0.02],
          [0.7, -0.13],
        ])
          t.add(
            2 + 1 / k,
            ramp(tone + shade),
            blob(px, py, r * k * (upright ? 0.6 : 1.3), r * k * (upright ? 1.3 : 0.6), random, 0.05, 8),
          )
      }
  })
  const rim = (v: number) => `M${at(...on(0.02, v * litSide))}L${at(...on(0.98, v * litSide))}`
  p.line(rim(-0.42), ramp(tone + 0.32), Math.max(1, w * 0.1), { opacity: 0.65 })
  p.line(rim(0.45), ramp(tone - 0.35), Math.max(1, w * 0.12), { opacity: 0.55 })
}

/** Upright boards side by side in a box. */
export function boards(
  p: Picture,
  [x, y, w, h]: Box,
  count: number,
  ramp: Ramp,
  options: Surface = {},
): void {
  const { top = 0.6, bottom = 0.52 } = options
  const each = w / count
  p.fill(`M${at(x, y)}h${n(w)}v${n(h)}h${n(-w)}z`, ramp(0.2))
  for (let i = 0; i < count; i++) {
    const own = p.random.wobble(0.06)
    const box: Box = [x + i * each + each * 0.04, y, each * 0.92, h]
    surface(p, rounded(box, 1.5), box, ramp, {
      touch: [Math.min(44, h * 0.4), Math.max(1.6, each * 0.14)],
      angle: Math.PI / 2,
      side: 0.1,
      seed: i + 3,
      ...options,
      top: top + own,
      bottom: bottom + own,
    })
    p.line(`M${at(box[0] + 1.2, y + 2)}v${n(h - 4)}`, ramp(0.95), Math.max(0.8, each * 0.05), {
      opacity: 0.4,
    })
  }
}

/** One stone: its box, and how much lighter or darker it is than the others. */
export type Stone = readonly [x: number, y: number, w: number, h: number, tone?: number]

/** Rounded stones, each with a dark seat, a body and a light cap. Paint the dark mortar under them first. */
export function stones(p: Picture, list: readonly Stone[], ramp: Ramp = stone): void {
  const { random } = p
  p.touches(t => {
    for (const [x, y, w, h, own = 0] of list) {
      const tone = 0.52 + own + random.wobble(0.13)
      const [cx, cy] = [x + w / 2, y + h / 2]
      t.add(0, ramp(tone - 0.28), blob(cx + w * 0.03, cy + h * 0.07, w * 0.485, h * 0.475, random, 0.04, 9))
      t.add(1, ramp(tone), blob(cx, cy, w * 0.47, h * 0.46, random, 0.05, 9))
      t.add(2, ramp(tone + 0.16), blob(x + w * 0.42, y + h * 0.36, w * 0.3, h * 0.22, random, 0.1, 8))
      if (random() < 0.6)
        t.add(
          3,
          ramp(tone - 0.1),
          dab(
            x + w * random.between(0.3, 0.6),
            y + h * random.between(0.55, 0.75),
            random.wobble(0.3),
            w * 0.25,
            h * 0.06,
          ),
        )
    }
  })
}

/** A course of `count` uneven stones that fill a box. */
export function course(random: Random, [x, y, w, h]: Box, count: number, tone = 0): Stone[] {
  const shares = Array.from({ length: count }, () => random.between(0.7, 1.3))
  const sum = shares.reduce((a, b) => a + b, 0)
  let left = x
  return shares.map(share => {
    const wide = (w * share) / sum
    left += wide
    return [left - wide, y + random.wobble(1.2), wide, h, tone] as const
  })
}

/** A wall of stones on mortar, `rows` courses high. */
export function masonry(p: Picture, box: Box, rows: number, perRow: number, ramp: Ramp = stone): void {
  const [x, y, w, h] = box
  p.fill(rounded([x + 1, y + 1, w - 2, h - 2], 3), ramp(0.1))
  const high = h / rows
  for (let row = rows - 1; row >= 0; row--)
    stones(p, course(p.random, [x, y + row * high, w, high * 1.08], perRow + (row % 2)), ramp)
}

interface Shingles {
  /** Tone at (u, v) of the roof: u from left to right, v from ridge to eaves. */
  tone?: (u: number, v: number) => number
  seed?: number
  moss?: Ramp
  overlap?: number
}

/**
 * A roof of rounded shingles. `roof(u, v)` is the point of the roof at u (left 0, right 1) and v (ridge 0, eaves 1);
 * every row throws a thin shade on the row below.
 */
export function shingles(
  p: Picture,
  roof: (u: number, v: number) => Point,
  rows: number,
  columns: number,
  tiles: Ramp,
  options: Shingles = {},
): void {
  const { tone: toneAt = u => 0.62 - u * 0.26, seed = 2, moss, overlap = 1.55 } = options
  const { random } = p
  p.touches(t => {
    for (let row = rows - 1; row >= 0; row--) {
      const v0 = row / rows
      const v1 = Math.min(1.03, (row + overlap) / rows)
      const depth = rows - row
      for (let column = -1; column <= columns; column++) {
        const from = clamp((column + (row % 2) * 0.5 + random.wobble(0.05)) / columns, 0, 1)
        const to = clamp((column + 1 + (row % 2) * 0.5 + random.wobble(0.05)) / columns, 0, 1)
        if (to - from < 0.2 / columns) continue
        const ramp = roofing(tiles, (from + to) / 2, v1)
        const [a, b] = [roof(from, v0), roof(to, v0)]
        const [d, c] = [roof(to, v1 + random.wobble(0.007)), roof(from, v1 + random.wobble(0.007))]
        const w = Math.hypot(d[0] - c[0], d[1] - c[1])
        const gap = w * (ramp === tiles ? 0.07 : 0.015)
        const [mx, my] = [(c[0] + d[0]) / 2, (c[1] + d[1]) / 2]
        const [dx, dy] = [(d[0] - b[0]) * 0.25, (d[1] - b[1]) * 0.28]
        const tile = (down: number) =>
          `M${at(a[0] + gap, a[1])}L${at(b[0] - gap, b[1])}L${at(d[0] - gap - dx, d[1] - dy + down)}Q${at(d[0] - gap, d[1] + down)} ${at(mx, my + down)}Q${at(c[0] + gap, c[1] + down)} ${at(c[0] + gap - dx, c[1] - dy + down)}Z`
        const tone =
          toneAt((from + to) / 2, v0) + drift(column / 4, row / 3, seed) * 0.2 + random.wobble(0.07)
        t.add(depth, ramp(tone - (ramp === tiles ? 0.34 : 0.2)), tile(w * 0.1))
        t.add(depth + 0.2, ramp(tone), tile(0))
        const slope = Math.atan2(d[1] - c[1], d[0] - c[0])
        t.add(
          depth + 0.4,
          ramp(tone + 0.13),
          dab(
            c[0] + w * 0.2,
            c[1] - dy * 1.15,
            slope + random.wobble(0.1),
            w * random.between(0.35, 0.6),
            w * 0.07,
          ),
        )
        if (moss && drift(column / 3, row / 2.2, 77) > 0.3 && random() < 0.8)
          t.add(
            depth + 0.6,
            moss(tone + 0.05),
            rosette(mx + random.wobble(w * 0.2), my - dy * 0.6, w * random.between(0.16, 0.28), random, 6),
          )
      }
    }
  })
}

/** The outline of a roof given like in `shingles`: for its dark underlay, and for light and shade over all of it. */
export function roofOutline(roof: (u: number, v: number) => Point, eaves = 1.02): string {
  const edge = (v: number) => Array.from({ length: 9 }, (_, i) => roof(i / 8, v))
  return band(edge(0), edge(eaves))
}

interface Pane {
  ramp?: Ramp
  round?: boolean
  /** Top, middle, bottom. Calm sky light: the game lights windows itself. */
  glass?: readonly [string, string, string]
  /** Bars across and down. */
  bars?: Point
  sill?: boolean
}

/** A window: frame, glass with the light of the sky, bars, sill. */
export function pane(p: Picture, box: Box, options: Pane = {}): void {
  const {
    ramp = wood,
    round = false,
    glass = ['#7fa6b0', '#b9d3cf', '#f0e6c0'],
    bars = [1, 1],
    sill = true,
  } = options
  const [x, y, w, h] = box
  const shape = round ? arched(box) : rounded(box, 5)
  const frame = Math.max(4, w * 0.11)
  p.line(shape, ramp(0.18), frame * 1.7, { opacity: 0.5, move: [1.5, 2] })
  p.fill(
    shape,
    p.linear(
      [0, 0.55, 1].map((stop, i) => [stop, glass[i]] as const),
      [x, y],
      [x + w * 0.5, y + h],
    ),
  )
  p.group({ clip: shape }, () => {
    p.fill(
      `M${at(x - 5, y + h * 0.55)}L${at(x + w * 0.6, y - 5)}h${n(w * 0.24)}L${at(x - 5, y + h * 0.95)}Z`,
      '#fffbe8',
      { opacity: 0.34 },
    )
    p.fill(`M${at(x, y)}h${n(w)}v${n(h * 0.12)}h${n(-w)}z`, '#2f4a56', { opacity: 0.28 })
    let lines = ''
    for (let i = 1; i <= bars[0]; i++) lines += `M${at(x + (w * i) / (bars[0] + 1), y)}v${n(h)}`
    for (let i = 1; i <= bars[1]; i++) lines += `M${at(x, y + (h * i) / (bars[1] + 1))}h${n(w)}`
    if (!lines) return
    p.line(lines, ramp(0.3), frame * 0.7, { opacity: 0.6, move: [1, 1.4] })
    p.line(lines, ramp(0.72), frame * 0.55)
  })
  p.line(shape, ramp(0.62), frame)
  p.line(shape, ramp(0.92), frame * 0.3, { opacity: 0.55, move: [-0.8, -1] })
  if (sill) beam(p, [x - w * 0.16, y + h + 4], [x + w * 1.16, y + h + 4], frame * 1.5, { ramp, tone: 0.66 })
}

interface Pad {
  tone?: number
  /** Corner radius as a share of the shorter side. */
  round?: number
  seam?: boolean
}

/** A fat cushion: bulging sides, a dark and a light inner rim, a thin seam. */
export function pad(p: Picture, box: Box, ramp: Ramp, options: Pad = {}): void {
  const { tone = 0.6, round = 0.3, seam = true } = options
  const [x, y, w, h] = box
  const k = Math.min(w, h) * round
  const bulge = h * 0.045
  const j = () => p.random.wobble(1.2)
  const shape = `M${at(x + k, y + j())}Q${at(x + w / 2, y - bulge)} ${at(x + w - k, y + j())}Q${at(x + w, y)} ${at(x + w + j(), y + k)}Q${at(x + w + bulge, y + h / 2)} ${at(x + w, y + h - k)}Q${at(x + w, y + h)} ${at(x + w - k, y + h)}Q${at(x + w / 2, y + h + bulge)} ${at(x + k, y + h)}Q${at(x, y + h)} ${at(x, y + h - k)}Q${at(x - bulge, y + h / 2)} ${at(x + j(), y + k)}Q${at(x, y)} ${at(x + k, y)}Z`
  surface(p, shape, box, ramp, {
    top: tone + 0.1,
    bottom: tone - 0.12,
    touch: [w * 0.16, Math.max(3, h * 0.07)],
    angle: 0.05,
    amount: 0.06,
    opacity: 0.45,
  })
  p.group({ clip: shape }, () => {
    p.line(shape, ramp(0.02), Math.max(4, h * 0.1), { opacity: 0.35, move: [-h * 0.03, -h * 0.035], blur: 3 })
    p.line(shape, ramp(1), Math.max(3, h * 0.07), { opacity: 0.5, move: [h * 0.03, h * 0.035], blur: 2 })
  })
  if (seam) p.line(shape, ramp(tone - 0.32), 1.6, { opacity: 0.6 })
}
