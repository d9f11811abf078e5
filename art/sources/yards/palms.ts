/*
 * Builds a palm in two passes over the picture: first the trunk with its rings, then the crown,
 * which therefore covers the top of the trunk. The crown fans fourteen leaves out from one point,
 * the heart, and passes each one's angle, length and look to a helper that lays leaflets and rib
 * as dabs. Three coconuts close the second pass, at a depth above every leaf.
 */
import {
  at,
  ball,
  bark,
  clamp,
  dab,
  foliage,
  lerp,
  type Picture,
  type Point,
  type Ramp,
  ramp,
  stroke,
  type Touches,
  worlds,
} from '../../kit'

const trunkOf = ramp('#6b5550', '#92745f', '#ba977a', '#dcbf98', '#f2dfb8')

/**
 * What sets one leaf apart from its neighbours; the crown loop fills it in for each leaf.
 */
interface Leaf {
  ramp: Ramp
  depth: number
  tone: number
  /** How far the tip sinks, against the length. */
  weight: number
}

/** One leaf of a palm: a rib that rises, bows under its own weight, and combs its leaflets down. */
function palmLeaf(t: Touches, [x, y]: Point, angle: number, length: number, look: Leaf): void {
  const { ramp: green, depth, tone, weight } = look
  const { random } = t
  // The sag grows with the square of k, so the rib leaves the heart nearly straight and bends most
  // towards its tip. The square also copes with the slightly negative k that a long leaf asks for
  // when its first heading is measured.
  const on = (k: number): Point => [
    x + Math.cos(angle) * length * k,
    y + Math.sin(angle) * length * k + weight * length * k * k,
  ]
  const pairs = Math.round(12 + length / 9)
  for (let i = 1; i <= pairs; i++) {
    const k = i / pairs
    const [px, py] = on(k)
    const [qx, qy] = on(k - 0.04)
    const heading = Math.atan2(py - qy, px - qx)
    // Leaflets are longest about halfway along. The sine's argument stays between 0.1 and 0.88 of
    // a half turn, so the base of the power is positive.
    const size = length * 0.25 * Math.sin(Math.PI * (0.1 + k * 0.78)) ** 0.75
    for (const side of [-1, 1]) {
      const open = lerp(1, 0.32, k) + random.wobble(0.1)
      // Leaflets hang: each turns a little towards the ground
      const free = heading + side * open
      // Straight down is π / 2, as y grows downwards. A leaflet pointing right, at 0, turns to
      // 0.3; one pointing left turns to π - 0.3; one already pointing down stays.
      const turn = free + Math.sin(Math.PI / 2 - free) * 0.3
      const lit = clamp(tone - Math.sin(turn) * 0.15 - Math.cos(turn) * 0.08 + random.wobble(0.07), 0, 1)
      const dip = size * random.between(0.85, 1.1)
      t.add(
        depth + Math.round(lit * 10) * 0.03,
        green(lit),
        dab(px, py, turn, dip, Math.max(1.8, size * 0.17)),
      )
    }
  }
  const rib = Array.from({ length: 9 }, (_, i) => on(i / 8))
  for (let i = 0; i < 8; i++) {
    const [[ax, ay], [bx, by]] = [rib[i], rib[i + 1]]
    const slope = Math.atan2(by - ay, bx - ax)
    t.add(
      depth + 0.5,
      green(tone + 0.22),
      dab(ax, ay, slope, Math.hypot(bx - ax, by - ay) * 1.3, lerp(length * 0.014, 1, i / 8)),
    )
  }
}

/** A coconut palm on a slender, bowed trunk; `h` to the heart of its leaves. */
export function coconutPalm(
  p: Picture,
  x: number,
  y: number,
  h: number,
  options: { lean?: number; ramp?: Ramp; spread?: number } = {},
): void {
  const { lean = 0.22, spread = 0.56 } = options
  const green = foliage(options.ramp ?? worlds.bucht.leaf)
  // Must agree with the top of the stem: stem(1) lies only about 0.002 h to the side of it.
  const heart: Point = [x + lean * h, y - h]
  const stem = (v: number): Point => [
    x + lean * h * (1.5 * v * v - 0.5 * v ** 3) + Math.sin(v * 3) * h * 0.014,
    y - h * v,
  ]
  // Tapers from 0.034 h to 0.02 h, with a flare that adds about 0.023 h at the ground and is gone
  // above v = 0.09.
  const half = (v: number) => h * lerp(0.034, 0.02, v) + Math.max(0, 0.09 - v) * h * 0.26
  p.touches(t => {
    const { random } = t
    const edge = (side: number) =>
      Array.from({ length: 15 }, (_, i): Point => {
        const [px, py] = stem(i / 14)
        return [px + side * half(i / 14), py]
      })
    const outline = [...edge(-1), ...edge(1).reverse()]
    t.add(0, trunkOf(0.4), `M${outline.map(([px, py]) => at(px, py)).join('L')}Z`)
    const rings = Math.round(h / 8)
    for (let i = 0; i < rings; i++) {
      const v = (i + random.wobble(0.2)) / rings
      const [px, py] = stem(clamp(v, 0, 1))
      const w = half(v)
      // Darkens the trunk under the crown: nothing up to v = 0.72, then rising to 0.24 at the top.
      const shaded = clamp((v - 0.72) / 0.28, 0, 1) * 0.24
      t.add(1, trunkOf(0.16), stroke(px + w * 0.1, py + 2, 0.12, w * 1.9, h * 0.005 + 1))
      t.add(2, trunkOf(0.72 - shaded), stroke(px - w * 0.42, py - 2, 0.16, w, h * 0.007 + 1.4))
      t.add(2, trunkOf(0.52 - shaded), stroke(px + w * 0.16, py - 3, 0.1, w * 0.9, h * 0.006 + 1.2))
    }
  })
  p.touches(t => {
    const { random } = t
    const leaves = 14
    for (let i = 0; i < leaves; i++) {
      const u = (i / (leaves - 1)) * 2 - 1
      const back = i % 3 === 1
      // The outermost leaves reach 1.95 radians from upright, a little below the horizontal.
      const angle = -Math.PI / 2 + Math.sign(u) * Math.abs(u) ** 0.86 * 1.95 + random.wobble(0.1)
      const length = h * spread * random.between(0.9, 1.1) * lerp(0.7, 1, Math.min(1, Math.abs(u) * 1.8))
      // Back leaves stay under depth 1 and front leaves start at 4, the upright ones foremost.
      // Weight peaks at 0.72 for leaves halfway out and falls to 0.51 at the outer ends.
      palmLeaf(t, heart, angle, length, {
        ramp: green,
        depth: back ? i * 0.01 : 4 + (1 - Math.abs(u)) * 6,
        tone: (back ? 0.3 : 0.52) - u * 0.13,
        weight: 0.3 + 0.42 * (1 - Math.abs(Math.abs(u) - 0.5)),
      })
    }
    for (const [dx, dy] of [
      [-0.032, 0.03],
      [0.036, 0.034],
      [0.002, 0.055],
    ])
      ball(t, heart[0] + dx * h, heart[1] + dy * h, h * 0.028, h * 0.03, bark, 20)
  })
}
