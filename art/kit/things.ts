/*
 * Draws props and plants as path strings coloured by tones of a ramp, low tones for shade and high
 * ones for light from the upper left. Functions that take a `Picture` paint their own fills, lines
 * and batches of touches. Those that take `Touches` only add to the caller's batch, at depths
 * counted from a base, so that several things can share one batch, as the leaves and fruit of a
 * palm do. Random draws advance a running source, so an added or reordered draw also changes the
 * shapes that come after it.
 */
import { clamp, lerp } from '../../src/core/numbers'
import type { Ramp } from './colour'
import { surface } from './craft'
import { footGrass, rosette } from './foliage'
import { light } from './light'
import { bark, honey, iron, linen, rose, snow, soil, worlds } from './palettes'
import { at, band, blob, dab, leaf, type Point, smooth, stroke } from './paths'
import type { Picture, Touches } from './picture'
import { inSnow } from './snow'

/** A smooth round thing: fruit, bead, knob, lantern. Lit upper left, with light thrown back from below. */
export function ball(t: Touches, x: number, y: number, rx: number, ry: number, ramp: Ramp, depth = 0): void {
  const { random } = t
  // One ring per 2 units of radius within limits: `rx` 10 would give 5 and is raised to 8, 30
  // gives 15, and from 40 on it stays at 20.
  const rings = clamp(Math.round(rx / 2), 8, 20)
  for (let i = 0; i < rings; i++) {
    const v = i / rings
    const shift = 0.4 * v ** 1.3
    // Each ring is smaller, lighter and further to the upper left. With 8 rings the last has `v`
    // 0.875: about a quarter of the full size, moved 0.29 `rx` left and 0.34 `ry` up, at tone
    // 0.82.
    const [px, py, k] = [x - rx * shift * 0.85, y - ry * shift, 1 - v * 0.86]
    t.add(depth + v, ramp(0.1 + v ** 0.8 * 0.8), blob(px, py, rx * k, ry * k, random, 0.02, 10))
  }
  // `v` stays below 1, so the highlight and the light from below get a greater depth than any
  // ring. A ball thus takes up the depths from `depth` to `depth + 1`.
  t.add(depth + 1, ramp(1), blob(x - rx * 0.38, y - ry * 0.46, rx * 0.13, ry * 0.1, random, 0.08, 8))
  t.add(depth + 1, ramp(0.34), stroke(x + rx * 0.36, y + ry * 0.76, -0.45, rx * 0.7, ry * 0.09))
}

interface Turned {
  /**
   * Middle tone of the body, which runs from 0.3 above it on the lit left to 0.28 below it near
   * the right edge.
   */
  tone?: number
  /** Direction of the touches: 0 runs around (pottery, metal), π/2 runs up and down (barrels). */
  angle?: number
  /**
   * Applies to the touches alone; the body beneath them is filled without it.
   */
  opacity?: number
}

/**
 * Anything turned on a wheel: pots, barrels, buckets, bottles, lamps. `profile` gives half the width at each height,
 * from the top down; the rim and the foot are bowed like seen from a little above.
 */
export function turned(
  p: Picture,
  x: number,
  profile: ReadonlyArray<readonly [y: number, half: number]>,
  ramp: Ramp,
  options: Turned = {},
): string {
  const { tone = 0.55, angle = 0, opacity = 0.5 } = options
  const { random } = p
  // The profile must not be empty, and its first and last entries have to be the top and the foot,
  // since the rim, the foot and the number of touches are derived from them.
  const [top, topHalf] = profile[0]
  const [foot, footHalf] = profile[profile.length - 1]
  const side = (sign: number): Point[] => profile.map(([y, half]) => [x + sign * half, y])
  const left = smooth(side(-1))
  // The right side is reversed to run from foot to top, and its leading move command is cut off,
  // so its first point becomes the end of the foot's curve and the outline stays one closed path.
  const right = smooth(side(1).reverse()).slice(1)
  const shape = `${left}Q${at(x, foot + footHalf * 0.42)} ${right}Q${at(x, top + topHalf * 0.12)} ${at(x - topHalf, top)}Z`
  const widest = Math.max(...profile.map(([, half]) => half))
  // Brightest at 34% of the width and darkest at 88%; the last stop rises again a little, like
  // light thrown back on the far edge. A `tone` of 0.55 gives 0.57, 0.79, 0.85, 0.55, 0.27 and
  // 0.35.
  const stops = [0, 0.16, 0.34, 0.62, 0.88, 1].map(
    (u, i) => [u, ramp(tone + [0.02, 0.24, 0.3, 0, -0.28, -0.2][i])] as const,
  )
  p.fill(shape, p.linear(stops, [x - widest, 0], [x + widest, 0]))
  p.touches(
    t => {
      // The number of touches grows with the size: half a width of 40 and a height of 90 give 60.
      for (let i = 0; i < (widest * (foot - top)) / 60; i++) {
        const u = random.between(-1, 1)
        const y = random.between(top, foot + footHalf * 0.2)
        const round = light(u, 0, 0, 0, 1, 1) * 0.5
        // Touches sink towards the middle and tilt in opposite ways at the two sides, so they
        // follow the bow of the rim. They are spread over the widest half everywhere, so the clip
        // has to trim them where the profile is narrower.
        t.add(
          1,
          ramp(tone - 0.1 + round + random.wobble(0.08)),
          stroke(
            x + u * widest,
            y + (1 - u * u) * widest * 0.1,
            angle + random.wobble(0.05) - u * 0.12,
            widest * 0.5,
            Math.max(1, widest * 0.035),
          ),
        )
      }
    },
    { opacity, clip: shape },
  )
  return shape
}

/** The open mouth of something turned: a lit rim around a dark inside. */
export function mouth(p: Picture, x: number, y: number, rx: number, ramp: Ramp, inside = ramp(0.04)): void {
  // One ring serves all three steps, because a second `blob` would draw new random numbers and no
  // longer match. The light line is thinner and moved up left, which leaves the darker one showing
  // at the lower right.
  const ring = blob(x, y, rx, rx * 0.2, p.random, 0.01, 12)
  p.fill(ring, inside)
  p.line(ring, ramp(0.4), Math.max(2, rx * 0.1))
  p.line(ring, ramp(0.85), Math.max(1, rx * 0.045), { move: [-0.6, -0.8] })
}

/** A metal hoop around something turned, bowed like its rim. */
export function hoop(p: Picture, x: number, y: number, half: number, width: number, ramp: Ramp = iron): void {
  // A quadratic curve reaches half as far as its control point, so the middle hangs 0.18 of `half`
  // below the ends: 9 units for a `half` of 50.
  const bow = `M${at(x - half, y)}Q${at(x, y + half * 0.36)} ${at(x + half, y)}`
  p.line(bow, ramp(0.12), width * 1.2, { move: [0, width * 0.2] })
  p.line(
    bow,
    p.linear(
      [
        [0, ramp(0.5)],
        [0.3, ramp(0.8)],
        [1, ramp(0.2)],
      ],
      [x - half, 0],
      [x + half, 0],
    ),
    width,
  )
}

/** Hanging cloth between an upper and a lower line (both from left to right) with `folds` folds. */
export function drape(
  p: Picture,
  upper: readonly Point[],
  lower: readonly Point[],
  ramp: Ramp = linen,
  folds = 6,
  tone = 0.6,
): string {
  const shape = band(upper, lower)
  const all = [...upper, ...lower]
  const [x0, x1] = [Math.min(...all.map(([x]) => x)), Math.max(...all.map(([x]) => x))]
  const [y0, y1] = [Math.min(...all.map(([, y]) => y)), Math.max(...all.map(([, y]) => y))]
  surface(p, shape, [x0, y0, x1 - x0, y1 - y0], ramp, {
    top: tone + 0.08,
    bottom: tone - 0.08,
    touch: [(y1 - y0) * 0.25, Math.max(2, (x1 - x0) * 0.03)],
    angle: Math.PI / 2,
    side: 0.15,
  })
  // The point at share `u` of a line, counted by points and not by length. For 5 points `u` 1
  // gives `k` 4, and `i` is held at 3 so that `i + 1` still exists; a line therefore needs at
  // least two points.
  const on = (line: readonly Point[], u: number): Point => {
    const k = clamp(u, 0, 1) * (line.length - 1)
    const i = Math.min(line.length - 2, Math.floor(k))
    return [lerp(line[i][0], line[i + 1][0], k - i), lerp(line[i][1], line[i + 1][1], k - i)]
  }
  const width = (x1 - x0) / folds
  p.group({ clip: shape }, () => {
    for (let i = 0; i < folds; i++) {
      // The wobble stays within 0.345 of a fold, so each fold keeps to its own slot and they never
      // change order. The lower end wobbles once more and may pass the edge, which the clamp in
      // `on` catches.
      const u = (i + 0.5 + p.random.wobble(0.2)) / folds
      const [a, b] = [on(upper, u), on(lower, u + p.random.wobble(0.02))]
      // Each fold starts 4 units above the cloth and ends 4 below it, so the clip cuts it at the
      // hem and no line end shows.
      const fold = `M${at(a[0], a[1] - 4)}Q${at((a[0] + b[0]) / 2 + width * 0.15, (a[1] + b[1]) / 2)} ${at(b[0], b[1] + 4)}`
      p.line(fold, ramp(tone - 0.42), width * 0.26, { opacity: 0.35, blur: Math.max(1, width * 0.07) })
      p.line(fold, ramp(tone + 0.4), width * 0.16, {
        opacity: 0.6,
        move: [-width * 0.28, 0],
        blur: Math.max(0.6, width * 0.04),
      })
    }
  })
  return shape
}

/** Twisted rope or cord through points. */
export function rope(p: Picture, points: readonly Point[], width: number, ramp: Ramp = honey): void {
  const line = smooth(points)
  p.line(line, ramp(0.05), width * 1.25, { opacity: 0.7, move: [width * 0.12, width * 0.2] })
  p.line(line, ramp(0.5), width)
  p.touches(t => {
    for (let i = 0; i < points.length - 1; i++) {
      const [a, b] = [points[i], points[i + 1]]
      const length = Math.hypot(b[0] - a[0], b[1] - a[1])
      const angle = Math.atan2(b[1] - a[1], b[0] - a[0])
      // Strands follow the straight runs between the points, so points should lie close together
      // in a bend. `width` must be above 0, as it sets the step; two equal points give length 0
      // and are skipped before anything is divided by it.
      for (let s = 0; s < length; s += width * 0.8) {
        const [x, y] = [lerp(a[0], b[0], s / length), lerp(a[1], b[1], s / length)]
        t.add(0, ramp(0.85), stroke(x, y, angle - 0.8, width * 0.9, width * 0.2))
      }
    }
  })
}

/** A small heap of soil, `half` wide to each side, for plants to stand in. */
export function mound(p: Picture, x: number, y: number, half: number, ramp: Ramp = soil): void {
  p.glow(x + half * 0.1, y - 2, half * 1.18, half * 0.17, '#2e2a30', 0.38)
  p.touches(t => {
    const { random } = t
    const high = half * 0.34
    t.add(
      0,
      ramp(0.34),
      `M${at(x - half, y)}C${at(x - half * 0.7, y - high)} ${at(x - half * 0.4, y - high)} ${at(x, y - high)}C${at(x + half * 0.4, y - high)} ${at(x + half * 0.75, y - high)} ${at(x + half, y)}Q${at(x, y + half * 0.14)} ${at(x - half, y)}Z`,
    )
    for (let i = 0; i < 46; i++) {
      const u = random.between(-0.86, 0.86)
      // Clods stay under a parabola that falls to the sides, and so within the heap: at `u` 0.5,
      // `v` is below 0.75. Higher ones get a greater depth and a lighter tone.
      const v = random() * (1 - u * u)
      const size = half * random.between(0.04, 0.11)
      t.add(
        1 + Math.round(v * 4),
        ramp(0.36 - u * 0.22 + v * 0.3 + random.wobble(0.12)),
        blob(x + u * half, y - v * high * 0.9, size, size * 0.62, random, 0.1, 7),
      )
    }
  })
}

/** A tapering branch that forks `forks` times; a bare winter tree is a trunk with three of them. */
export function branch(
  t: Touches,
  x: number,
  y: number,
  angle: number,
  length: number,
  width: number,
  forks: number,
  ramp: Ramp = bark,
): void {
  const { random } = t
  const [ex, ey] = [x + Math.cos(angle) * length, y + Math.sin(angle) * length]
  const bent = angle + random.wobble(0.2)
  const [mx, my] = [x + Math.cos(bent) * length * 0.55, y + Math.sin(bent) * length * 0.55]
  const [nx, ny] = [-Math.sin(angle), Math.cos(angle)]
  // A branch ends at 62% of its width and its side forks start at 86% of that: from 20 it tapers
  // to 12.4, and they begin at about 10.7.
  const end = width * 0.62
  const on = (px: number, py: number, out: number) => at(px + nx * out, py + ny * out)
  // The depth is the number of forks still to come, so a parent gets a greater one than its
  // children and covers the joints where they start.
  t.add(
    forks,
    ramp(0.34 + (Math.cos(angle) < 0 ? 0.1 : 0)),
    `M${on(x, y, width * 0.5)}Q${on(mx, my, width * 0.4)} ${on(ex, ey, end * 0.5)}L${on(ex, ey, -end * 0.5)}Q${on(mx, my, -width * 0.4)} ${on(x, y, -width * 0.5)}Z`,
  )
  // Picks the side whose normal faces the upper left. For a branch straight up the normal is (1,
  // 0), the product is -0.48 and `lit` becomes -0.3, which is the left side.
  const lit = nx * -0.48 + ny * -0.66 > 0 ? 0.3 : -0.3
  const thick = width > 16
  // Above a width of 16 touches spread over the whole bark and are shaded across it, 26 for a
  // width of 20; thinner wood gets three light ones along its lit side.
  for (let i = 0; i < (thick ? width * 1.3 : 3); i++) {
    const side = thick ? random.between(-0.4, 0.4) : lit
    const v = random.between(-0.1, 0.6)
    const tone = thick ? 0.42 + side * lit * 1.5 + random.wobble(0.1) : 0.7
    t.add(
      forks + 0.4,
      ramp(tone),
      dab(
        x + (ex - x) * v + nx * width * side,
        y + (ey - y) * v + ny * width * side,
        angle + random.wobble(0.05),
        length * random.between(0.25, 0.5),
        Math.max(1, width * 0.07),
      ),
    )
  }
  // The recursion ends only at exactly 0, so `forks` must be a whole number and not negative. The
  // first fork of a tree with three or more also gets a nearly straight middle shoot; with 3 that
  // makes 1 + 3 + 6 + 12 = 22 pieces.
  if (!forks) return
  for (const side of forks > 2 ? [-1, 1, 0.1] : [-1, 1])
    branch(
      t,
      ex,
      ey,
      angle + side * random.between(0.32, 0.62),
      length * random.between(0.62, 0.78),
      end * (side === 0.1 ? 0.8 : 0.86),
      forks - 1,
      ramp,
    )
}

interface Frond {
  ramp?: Ramp
  /**
   * Everything in the frond lies between this and 0.3 above it.
   */
  depth?: number
  tone?: number
  /** How much it bows to its side. */
  bend?: number
  /** Length of its leaflets against its own. */
  leaflet?: number
}

/** A stalk with pairs of leaflets: fern, palm leaf, carrot green. */
export function frond(
  t: Touches,
  x: number,
  y: number,
  angle: number,
  length: number,
  options: Frond = {},
): void {
  const { ramp = worlds.meadow.leaf, depth = 0, tone = 0.55, leaflet = 0.3 } = options
  const { random } = t
  // Read apart from the other options because its default needs `random`. The cosine gives the
  // bend the sign of the lean, so fronds to the left and to the right both droop, and upright ones
  // hardly bend.
  const { bend = Math.cos(angle) * 0.7 + random.wobble(0.12) } = options
  const pairs = Math.round(6 + length / 11)
  const step = length / pairs
  let [px, py, heading] = [x, y, angle]
  for (let i = 0; i < pairs; i++) {
    const v = i / pairs
    // Worked out from the first angle each time, not added up. The square keeps the foot nearly
    // straight and puts most of the bow near the tip.
    heading = angle + bend * v * v * 1.6
    t.add(depth, ramp(0.36), dab(px, py, heading, step * 2.6, lerp(length * 0.03, 1, v)))
    px += Math.cos(heading) * step
    py += Math.sin(heading) * step
    if (v < 0.14) continue
    // Leaflets are longest at `v` 0.425 and shrink to both ends. The sine's argument stays between
    // 0.16π and 0.96π, so its value is positive, as the fractional power needs.
    const size = length * leaflet * Math.sin(Math.PI * (0.16 + v * 0.8)) ** 0.8
    for (const side of [-1, 1]) {
      const turn = heading + side * random.between(0.75, 1)
      const lit = clamp(tone - Math.cos(turn) * 0.12 - Math.sin(turn) * 0.14 + random.wobble(0.06), 0, 1)
      // Lighter leaflets get a slightly greater depth, in steps of 0.02, so those turned to the
      // light lie over the dark ones.
      t.add(depth + 0.1 + Math.round(lit * 8) * 0.02, ramp(lit), leaf(px, py, turn, size, size * 0.24))
    }
  }
  t.add(depth + 0.3, ramp(tone + 0.1), leaf(px, py, heading, length * 0.14, length * 0.05))
}

/** A palm on a bowed trunk; `h` to the heart of its leaves. */
export function palm(
  p: Picture,
  x: number,
  y: number,
  h: number,
  options: { lean?: number; ramp?: Ramp; bark?: Ramp } = {},
): void {
  // Renamed to `wood` because a default of `bark = bark` would refer to itself before it is set.
  // The fruits below keep the imported `bark`, whatever the option says.
  const { lean = 0.22, ramp = worlds.bucht.leaf, bark: wood = bark } = options
  // The trunk's rings run towards this same point, so both formulas have to change together or the
  // crown comes off its trunk.
  const top: Point = [x + lean * h, y - h]
  p.touches(t => {
    const { random } = t
    const rings = Math.round(h / 5)
    for (let i = 0; i < rings; i++) {
      const v = i / rings
      const cx = x + lean * h * v ** 1.7
      const cy = y - h * v
      // The second part widens only the lowest tenth: 0.07 of `h` at the very foot, about 0.048
      // where the flare ends.
      const half = h * lerp(0.05, 0.03, v) + Math.max(0, 0.1 - v) * h * 0.2
      const high = h * 0.022 + 2.5
      t.add(i, wood(0.2), blob(cx, cy, half, high, random, 0.04, 9))
      t.add(
        i + 0.1,
        wood(0.46 + random.wobble(0.08)),
        blob(cx - half * 0.08, cy - high * 0.34, half * 0.94, high * 0.8, random, 0.04, 9),
      )
      t.add(i + 0.2, wood(0.8), stroke(cx - half * 0.4, cy - high * 0.2, 0.1, half * 0.8, high * 0.2))
    }
  })
  // A batch of its own, since the ring depths grow with `h` and would otherwise mix with those of
  // the leaves.
  p.touches(t => {
    const leaves = 15
    for (let i = 0; i < leaves; i++) {
      const u = (i / (leaves - 1)) * 2 - 1
      // Odd leaves are the dark back row at depth 0. Even ones take 10 to 24, so the fruits at 30
      // lie in front of both.
      const back = i % 2
      const angle = -Math.PI / 2 + u * 1.9
      frond(t, top[0], top[1], angle, h * t.random.between(0.46, 0.6), {
        ramp,
        depth: back ? 0 : 10 + i,
        tone: (back ? 0.38 : 0.56) - u * 0.12,
        bend: u * 0.75,
        leaflet: 0.25,
      })
    }
    for (const [dx, dy] of [
      [-0.03, 0.02],
      [0.035, 0.025],
      [0.004, 0.045],
    ])
      ball(t, top[0] + dx * h, top[1] + dy * h, h * 0.03, h * 0.032, bark, 30)
  })
}

/** A toadstool standing on (x, y), `h` high; `dots` for the spotted kind. */
export function mushroom(
  t: Touches,
  x: number,
  y: number,
  h: number,
  options: { ramp?: Ramp; depth?: number; dots?: boolean } = {},
): void {
  const { ramp = rose, depth = 0, dots = true } = options
  const { random } = t
  const half = h * random.between(0.42, 0.52)
  const cap = y - h * 0.52
  const stem = (k: number) =>
    `M${at(x - h * 0.13 * k, y)}Q${at(x - h * 0.07 * k, y - h * 0.3)} ${at(x - h * 0.09 * k, cap)}H${x + h * 0.09 * k}Q${at(x + h * 0.07 * k, y - h * 0.3)} ${at(x + h * 0.13 * k, y)}Q${at(x, y + h * 0.05)} ${at(x - h * 0.13 * k, y)}Z`
  // The cap's outline scaled by `k` around the middle of its lower edge and moved by `dx`. At `k`
  // 1 its top is 0.52 + 0.48 of `h` above the foot, which is exactly `h`.
  const dome = (k: number, dx = 0) =>
    `M${at(x - half * k + dx, cap)}C${at(x - half * k + dx, cap - h * 0.34 * k)} ${at(x - half * 0.5 * k + dx, cap - h * 0.48 * k)} ${at(x + dx, cap - h * 0.48 * k)}C${at(x + half * 0.5 * k + dx, cap - h * 0.48 * k)} ${at(x + half * k + dx, cap - h * 0.34 * k)} ${at(x + half * k + dx, cap)}Q${at(x + dx, cap + h * 0.13 * k)} ${at(x - half * k + dx, cap)}Z`
  t.add(depth, linen(0.25), stem(1))
  t.add(
    depth + 0.1,
    linen(0.7),
    `M${at(x - h * 0.1, y - h * 0.01)}Q${at(x - h * 0.05, y - h * 0.3)} ${at(x - h * 0.07, cap)}h${h * 0.09}Q${at(x + h * 0.01, y - h * 0.2)} ${at(x + h * 0.02, y)}Z`,
  )
  // The full dome is dark; the next one is smaller and moved left, so a dark rim remains, broader
  // on the right.
  t.add(depth + 0.2, ramp(0.1), dome(1))
  t.add(depth + 0.3, ramp(0.4), dome(0.93, -half * 0.04))
  t.add(
    depth + 0.4,
    ramp(0.62),
    blob(x - half * 0.24, cap - h * 0.22, half * 0.58, h * 0.18, random, 0.04, 10),
  )
  t.add(depth + 0.5, ramp(0.84), blob(x - half * 0.34, cap - h * 0.3, half * 0.28, h * 0.08, random, 0.05, 9))
  if (dots)
    for (const [u, v, r] of [
      [-0.55, -0.14, 0.07],
      [-0.1, -0.33, 0.09],
      [0.32, -0.17, 0.08],
      [0.62, -0.07, 0.05],
      [-0.2, -0.08, 0.05],
    ])
      t.add(
        depth + 0.6,
        linen(u > 0.2 ? 0.62 : 0.92),
        blob(x + u * half, cap + v * h, h * r, h * r * 0.7, random, 0.06, 8),
      )
  // Asked at the moment of drawing, so the mushroom has to be drawn while `underSnow` is running.
  // The snow takes depths above the dots and covers the upper ones.
  if (!inSnow()) return
  const load = (k: number, dx: number) => {
    // `u` counts in half widths of the cap and `v` in heights from its lower edge. The load peaks
    // at 0.53, a little above the cap's 0.48, and its lower edge hangs in four uneven lobes.
    const on = (u: number, v: number) => at(x + u * half * k + dx, cap + v * h * k)
    return `M${on(-0.92, -0.17)}C${on(-0.8, -0.42)} ${on(-0.42, -0.53)} ${on(0, -0.53)}C${on(0.42, -0.53)} ${on(0.8, -0.42)} ${on(0.92, -0.17)}Q${on(0.74, -0.06)} ${on(0.54, -0.2)}Q${on(0.3, -0.05)} ${on(0.04, -0.21)}Q${on(-0.2, -0.08)} ${on(-0.42, -0.19)}Q${on(-0.72, -0.04)} ${on(-0.92, -0.17)}Z`
  }
  t.add(depth + 0.7, snow(0.4), load(1, 0))
  t.add(depth + 0.75, snow(0.82), load(0.95, -half * 0.03))
  t.add(depth + 0.8, snow(0.97), dab(x - half * 0.66, cap - h * 0.35, -0.1, half * 0.84, h * 0.09))
}

/** A cut gem or crystal growing up from (x, y). */
export function crystal(
  t: Touches,
  x: number,
  y: number,
  h: number,
  w: number,
  ramp: Ramp,
  lean = 0,
  depth = 0,
): void {
  // `u` counts in widths and `v` in heights; the lean grows with `v`, so a `lean` of 0.2 moves the
  // tip of a crystal 100 high by 20.
  const on = (u: number, v: number): Point => [x + u * w + lean * v * h, y - v * h]
  const face = (points: Point[]) => `M${points.map(([px, py]) => at(px, py)).join('L')}Z`
  // The whole outline comes first in a dark tone; the facets above leave its right side free,
  // which becomes the shaded face. They share corner points, so a moved corner has to move in each
  // of them.
  t.add(depth, ramp(0.3), face([on(-0.5, 0), on(-0.56, 0.7), on(-0.06, 1), on(0.5, 0.74), on(0.44, 0)]))
  t.add(depth + 0.1, ramp(0.78), face([on(-0.5, 0), on(-0.56, 0.7), on(-0.22, 0.64), on(-0.2, 0)]))
  t.add(depth + 0.1, ramp(0.56), face([on(-0.2, 0), on(-0.22, 0.64), on(0.2, 0.66), on(0.2, 0)]))
  t.add(depth + 0.2, ramp(0.96), face([on(-0.56, 0.7), on(-0.06, 1), on(-0.22, 0.64)]))
  t.add(depth + 0.2, ramp(0.72), face([on(-0.06, 1), on(0.2, 0.66), on(-0.22, 0.64)]))
  t.add(depth + 0.3, ramp(1), stroke(...on(-0.36, 0.36), -Math.PI / 2 + lean, h * 0.4, w * 0.05))
}

/** Rosettes along the edge of something: moss, ivy on a ledge, a garland. */
export function trim(
  t: Touches,
  points: readonly Point[],
  size: number,
  ramp: Ramp = worlds.meadow.leaf,
  depth = 0,
): void {
  const { random } = t
  for (let i = 0; i < points.length - 1; i++) {
    const [a, b] = [points[i], points[i + 1]]
    const length = Math.hypot(b[0] - a[0], b[1] - a[1])
    // Every stretch starts anew at its first point, so corners are covered, while the very last
    // point gets no rosette of its own. `size` must be above 0 for the loop to advance.
    for (let s = 0; s < length; s += size * 0.75) {
      const k = s / length
      // One of five depths at random, so neighbours overlap in no regular order.
      t.add(
        depth + Math.round(random() * 4) * 0.1,
        ramp(0.52 + random.wobble(0.2)),
        rosette(
          lerp(a[0], b[0], k) + random.wobble(size * 0.3),
          lerp(a[1], b[1], k) + random.wobble(size * 0.4),
          size * random.between(0.7, 1.1),
          random,
          6,
        ),
      )
    }
  }
}

/** Grass over several feet at once: the last thing on every prop that stands in a meadow. */
export const rooted = (
  p: Picture,
  feet: ReadonlyArray<readonly [x: number, y: number, half: number]>,
  ramp?: Ramp,
  height = 15,
) =>
  p.touches(t => {
    for (const [x, y, half] of feet) footGrass(t, x, y, half, { ramp, height })
  })
