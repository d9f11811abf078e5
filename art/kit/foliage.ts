import { clamp, lerp } from '../../src/core/numbers'
import { mix, type Ramp } from './colour'
import { light } from './light'
import { bark, blossoms, snow as snowRamp, worlds } from './palettes'
import { at, blob, dab, leaf, n } from './paths'
import type { Picture, Touches } from './picture'
import type { Random } from './random'
import { shadow } from './shade'
import { foliage, frosty, grass, inSnow } from './snow'

const TURN = Math.PI * 2

/** A handful of leaves of one tone that melt into a mass with a leafy rim. */
export function rosette(x: number, y: number, r: number, random: Random, leaves = 7): string {
  const start = random() * TURN
  let path = ''
  for (let i = 0; i < leaves; i++) {
    const angle = start + (i / leaves) * TURN + random.wobble(0.25)
    const length = r * random.between(0.85, 1.2)
    path += leaf(
      x - Math.cos(angle) * r * 0.3,
      y - Math.sin(angle) * r * 0.3,
      angle,
      length * 1.25,
      length * 0.86,
    )
  }
  return path
}

export interface Foliage {
  ramp?: Ramp
  /** Length of one leaf; the smaller, the farther away it looks. */
  leaf?: number
  depth?: number
  /** Height to width. */
  squash?: number
  /** Lighter (+.1) or darker (-.1) than usual. */
  tone?: number
  /** Lighter leaves on the sunny side: 0 for far trees. */
  caps?: number
  rough?: number
  /** The bigger form that this ball is a part of, and is lit with: centre and radii. */
  within?: readonly [x: number, y: number, rx: number, ry: number]
}

/** One leafy ball: a dark body, leaves by light, lighter caps towards the sun. */
export function puff(t: Touches, x: number, y: number, r: number, options: Foliage = {}): void {
  const { leaf: size = 9, depth = 0, squash = 0.88 } = options
  const ramp = foliage(options.ramp ?? worlds.meadow.leaf)
  const { tone: bias = 0, caps = 0.1, rough = 0.1, within } = options
  const { random } = t
  const ry = r * squash
  const step = (tone: number) => Math.round(clamp(tone, 0, 1) * 12) / 12
  const toneAt = (px: number, py: number) => {
    const own = light(px, py, x, y, r, ry)
    return 0.3 + bias + 0.62 * (within ? own * 0.42 + light(px, py, ...within) * 0.58 : own)
  }

  t.add(
    depth,
    ramp(step(toneAt(x + r * 0.25, y + ry * 0.45) - 0.1)),
    blob(x, y, r * 0.84, ry * 0.84, random, 0.05, 11),
  )
  const gap = size * 1.25
  for (let row = -r; row <= r; row += gap * 0.8) {
    for (let column = -r; column <= r; column += gap) {
      const px = column + random.wobble(gap * 0.45)
      const py = row * squash + random.wobble(gap * 0.4)
      const out = Math.hypot(px / r, py / ry)
      if (out >= 1) continue
      const tone = clamp(toneAt(x + px, y + py) + random.wobble(rough), 0, 1)
      const leafSize = size * (out > 0.8 ? 0.8 : 1)
      const lifted = depth + 0.01 + step(tone) * 0.5
      t.add(lifted, ramp(step(tone)), rosette(x + px, y + py, leafSize * random.between(0.8, 1.15), random))
      if (caps && tone > 0.42)
        t.add(
          lifted + 0.5,
          ramp(step(tone + caps)),
          rosette(x + px - size * 0.22, y + py - size * 0.3, leafSize * 0.55, random, 5),
        )
    }
  }
}

/** An uneven heap of balls, lit as one form. Answers the first free depth above it. */
export function crown(
  t: Touches,
  x: number,
  y: number,
  rx: number,
  ry: number,
  options: Foliage & { balls?: number } = {},
): number {
  const { random } = t
  const { balls = 8, depth = 0 } = options
  const small = Math.min(rx, ry)
  const within = [x, y, rx * 1.02, ry * 1.02] as const
  const heap = Array.from({ length: balls }, (_, i) => {
    const angle = (i / balls) * TURN + random.wobble(0.3)
    const k = random.between(0.5, 0.74)
    return [
      x + Math.cos(angle) * rx * k,
      y + Math.sin(angle) * ry * k,
      random.between(0.3, 0.52) * small,
    ] as const
  })
  // Low ones on the shady side first, sunny ones on top
  heap.sort((a, b) => b[1] + b[0] * 0.25 - a[1] - a[0] * 0.25)

  puff(t, x, y, small * 0.74, { ...options, depth, within, tone: (options.tone ?? 0) - 0.05 })
  heap.forEach(([px, py, r], i) => {
    puff(t, px, py, r, { ...options, depth: depth + 1 + i, within })
  })
  for (let i = 0; i < 3; i++) {
    const px = x + random.between(-0.4, 0.25) * rx
    const py = y + random.between(-0.35, 0.2) * ry
    puff(t, px, py, random.between(0.24, 0.36) * small, { ...options, depth: depth + 2 + balls + i, within })
  }
  return depth + balls + 6
}

/** A low, wide bush standing on (x, y); `r` is about half its width. */
export function bush(t: Touches, x: number, y: number, r: number, options: Foliage = {}): void {
  const { depth = 0, leaf: size = Math.max(4, r * 0.2) } = options
  const within = [x, y - r * 0.6, r * 1.7, r * 1.1] as const
  const balls = [
    [-0.9, -0.3, 0.6],
    [0.9, -0.28, 0.62],
    [0, -0.62, 0.85],
    [-0.45, -0.25, 0.55],
    [0.5, -0.2, 0.5],
  ]
  balls.forEach(([u, v, k], i) => {
    puff(t, x + u * r, y + v * r, r * k, { ...options, leaf: size, depth: depth + i, within })
  })
}

interface Grass {
  ramp?: Ramp
  tone?: number
  depth?: number
  blades?: number
  /** How far the blades lean apart. */
  spread?: number
}

/** A fan of grass blades, `h` high. */
export function tuft(t: Touches, x: number, y: number, h: number, options: Grass = {}): void {
  const { tone = 0.5, depth = 0, blades = 4, spread = 0.55 } = options
  const ramp = grass(options.ramp ?? worlds.meadow.ground, x, y)
  const { random } = t
  for (let i = 0; i < blades; i++) {
    const angle = -Math.PI / 2 + (i / (blades - 1 || 1) - 0.5) * 2 * spread + random.wobble(0.12)
    const length = h * random.between(0.65, 1.1)
    t.add(
      depth,
      ramp(tone + random.wobble(0.1)),
      dab(x + (i - blades / 2) * h * 0.07, y, angle, length, h * 0.16),
    )
  }
}

/** Grass that grows over a foot `w` wide (half width): without it things float. */
export function footGrass(
  t: Touches,
  x: number,
  y: number,
  w: number,
  options: Grass & { height?: number } = {},
): void {
  const { height = w * 0.28, tone = 0.42 } = options
  const { random } = t
  for (let i = 0; i < 12 + w / 4; i++) {
    const u = random.wobble(0.74)
    tuft(t, x + u * w, y + w * 0.05 + random.wobble(w * 0.03), height * random.between(0.6, 1.15), {
      ...options,
      tone: tone + random.wobble(0.12) - u * 0.1,
    })
  }
}

interface Trunk {
  ramp?: Ramp
  depth?: number
  lean?: number
  fork?: boolean
  /** Shade under the crown: 0 for a bare tree. */
  shade?: number
}

/** A trunk with a flared foot, lit on its left, dark under the crown. `w` is half its width at the foot. */
export function trunk(t: Touches, x: number, y: number, h: number, w: number, options: Trunk = {}): void {
  const { ramp = bark, depth = 0, lean = 0, fork = true, shade = 0.28 } = options
  const { random } = t
  const top = x + lean * h
  const left = `C${at(x - w * 0.5, y - h * 0.06)} ${at(top - w * 0.46, y - h * 0.4)} ${at(top - w * 0.36, y - h)}`
  const right = `C${at(top + w * 0.46, y - h * 0.4)} ${at(x + w * 0.55, y - h * 0.06)} ${at(x + w * 1.1, y + w * 0.06)}`
  const foot = `Q${at(x + w * 0.5, y + w * 0.16)} ${at(x, y + w * 0.16)}Q${at(x - w * 0.5, y + w * 0.17)} ${at(x - w * 1.05, y + w * 0.1)}`
  t.add(
    depth,
    ramp(0.3),
    `M${at(x - w * 1.05, y + w * 0.1)}${left}L${at(top + w * 0.36, y - h)}${right}${foot}Z`,
  )
  if (fork)
    for (const [side, k] of [
      [-1, 0.3],
      [1, 0.26],
    ]) {
      const bx = top + side * w * 0.12
      const by = y - h * 0.72
      const end = bx + side * h * 0.42
      t.add(
        depth,
        ramp(0.28),
        `M${at(bx - w * k, by)}Q${at(bx + side * w * 0.5, by - h * 0.2)} ${at(end, by - h * 0.5)}L${at(end + w * 0.12, by - h * 0.5)}Q${at(bx + side * w * 0.9, by - h * 0.1)} ${at(bx + w * k, by + h * 0.08)}Z`,
      )
    }
  for (let i = 0; i < (h * w) / 45 + 8; i++) {
    const v = random()
    const u = random.between(-0.4, 0.42)
    const under = clamp((v - 0.5) / 0.5, 0, 1)
    const tone = clamp(0.5 - u * 0.95 - under * under * (3 - 2 * under) * shade + random.wobble(0.09), 0, 1)
    const width = lerp(1.05, 0.78, v) + Math.max(0, 0.07 - v) * 6
    t.add(
      depth + 0.1 + Math.round(tone * 10) * 0.05,
      ramp(tone),
      dab(
        lerp(x, top, v) + u * w * width,
        y - v * h * 0.97,
        -Math.PI / 2 + lean - u * 0.1 + random.wobble(0.06),
        h * random.between(0.08, 0.22),
        w * random.between(0.04, 0.1),
      ),
    )
  }
}

interface Tree extends Foliage {
  bark?: Ramp
  grass?: Ramp
  /** Colour of the shadow it throws. */
  shade?: string
  lean?: number
}

/** A whole leaf tree with its shadow and the grass at its foot. `r` is half the width of its crown. */
export function tree(p: Picture, x: number, y: number, r: number, options: Tree = {}): void {
  const { lean = 0, shade = worlds.meadow.shade } = options
  shadow(p, x + r * 0.75, y + 5, r * 1.5, r * 0.2, { colour: shade })
  p.touches(t => {
    trunk(t, x, y, r * 1.35, r * 0.25, { ramp: options.bark, lean })
    const above = crown(t, x + lean * r, y - r * 1.95, r * 1.2, r * 0.98, { leaf: 11, ...options, depth: 2 })
    footGrass(t, x, y + r * 0.03, r * 0.36, { ramp: options.grass, depth: above, height: r * 0.14 })
  })
}

/** A round little tree for the distance. */
export function farTree(
  t: Touches,
  x: number,
  y: number,
  r: number,
  options: Foliage & { bark?: Ramp } = {},
): void {
  const { depth = 0 } = options
  const look = { caps: 0, rough: 0.06, ...options, leaf: Math.max(3, r * 0.2) }
  trunk(t, x, y, r * 0.9, r * 0.16, { ramp: options.bark, depth })
  puff(t, x, y - r * 1.35, r, { ...look, squash: t.random.between(0.9, 1.15), depth: depth + 0.2 })
  puff(t, x - r * 0.4, y - r * 0.95, r * 0.55, { ...look, depth: depth + 1 })
  puff(t, x + r * 0.45, y - r * 0.9, r * 0.5, {
    ...look,
    depth: depth + 1.6,
    tone: (options.tone ?? 0) - 0.08,
  })
}

/** One tier of a fir. `drip` below 0 hangs in tips (needles), above 0 in round lobes (snow). */
function skirt(
  x: number,
  top: number,
  foot: number,
  half: number,
  tips: number,
  drip: number,
  random: Random,
  bow = 0.16,
) {
  const h = foot - top
  const rim = (u: number) => [x + u * half, foot - h * bow * u * u * 1.6 + random.wobble(h * 0.03)] as const
  let from = rim(-1)
  let path = `M${at(x, top)}Q${at(x - half * 0.3, top + h * 0.62)} ${at(from[0], from[1])}`
  for (let i = 1; i <= tips; i++) {
    const to = rim(i === tips ? 1 : (i / tips) * 2 - 1 + random.wobble(0.22 / tips))
    const low = (from[1] + to[1]) / 2 + drip * h * random.between(0.75, 1.25)
    path += `Q${at((from[0] + to[0]) / 2, low)} ${at(to[0], to[1])}`
    from = to
  }
  return `${path}Q${at(x + half * 0.3, top + h * 0.62)} ${at(x, top)}Z`
}

interface Fir {
  ramp?: Ramp
  bark?: Ramp | null
  /** Snow on the tiers; null for a green fir. */
  snow?: Ramp | null
  /** How many tiers carry snow, 0 to 1. */
  cover?: number
  depth?: number
  tiers?: number
  /** Paler snow, for far firs. */
  haze?: number
}

/** A fir, `h` high and `w` wide, green or under snow. */
export function fir(t: Touches, x: number, y: number, h: number, w: number, options: Fir = {}): void {
  const { snow = snowRamp, bark: wood = bark, cover = 0.8, depth = 0, haze = 0 } = options
  const { tiers = Math.round(clamp(h / 40, 3, 7)) } = options
  const needles = options.ramp ?? worlds.dorf.leaf
  const ramp = snow ? needles : frosty(needles)
  const { random } = t
  if (wood)
    t.add(
      depth,
      wood(0.3),
      `M${at(x - w * 0.05, y)}l${at(w * 0.02, -h * 0.2)}h${n(w * 0.06)}l${at(w * 0.02, h * 0.2)}z`,
    )
  for (let i = 0; i < tiers; i++) {
    const v = i / tiers
    const narrow = (1 - v) ** 0.85
    const half = (w / 2) * narrow + w * 0.05
    const foot = y - h * (0.07 + 0.8 * v ** 0.94)
    const tall = (h / tiers) * lerp(1.75, 1.5, v)
    const top = Math.max(y - h, foot - tall)
    const tips = Math.max(3, Math.round(8 * narrow + 1.5))
    const z = depth + 1 + i * 2
    const cx = x + random.wobble(w * 0.015)
    t.add(z, ramp(0.2 + v * 0.08), skirt(cx, top, foot, half, tips, -0.2, random))
    t.add(
      z + 0.1,
      ramp(0.46 + v * 0.08),
      skirt(cx - half * 0.2, top + tall * 0.05, foot - tall * 0.05, half * 0.72, tips, -0.2, random),
    )
    if (h > 90)
      for (let j = 0; j < tips * 5; j++) {
        const u = random.between(-0.95, 0.95)
        t.add(
          z + 0.2,
          ramp(0.42 - u * 0.26 + random.wobble(0.1)),
          dab(
            cx + u * half * 0.86,
            foot - tall * (0.34 - 0.02 * u) + random.wobble(tall * 0.07),
            Math.PI / 2 - u * 0.75 + random.wobble(0.16),
            tall * random.between(0.16, 0.32),
            half * 0.035 + 0.6,
          ),
        )
      }
    if (!snow || random() > cover + 0.15) continue
    const c = random.between(0.58, 0.72)
    const lobes = Math.max(3, tips - 1)
    t.add(
      z + 0.5,
      snow(0.36 - haze),
      skirt(cx + half * 0.03, top, top + tall * (c + 0.04), half * c, lobes, 0.17, random, 0.12),
    )
    t.add(
      z + 0.6,
      snow(0.62 - haze),
      skirt(cx, top - tall * 0.02, top + tall * c, half * c * 0.97, lobes, 0.15, random, 0.12),
    )
    t.add(
      z + 0.7,
      snow(0.92 - haze),
      skirt(
        cx - half * 0.12,
        top,
        top + tall * c * 0.86,
        half * c * 0.62,
        Math.max(2, lobes - 2),
        0.14,
        random,
        0.12,
      ),
    )
  }
}

/** One small flower of five petals with its shade. */
export function flower(
  t: Touches,
  x: number,
  y: number,
  r: number,
  [petal, heart] = blossoms[0],
  depth = y,
): void {
  const { random } = t
  const flat = random.between(0.6, 0.95)
  const start = random() * TURN
  // They sleep below the snow
  const add: Touches['add'] = (...touch) => inSnow() || t.add(...touch)
  add(
    depth,
    mix(petal, '#6f8f86', 0.35),
    blob(x + r * 0.15, y + r * 0.42, r * 0.88, r * 0.7 * flat, random, 0.06, 6),
  )
  let petals = ''
  for (let i = 0; i < 5; i++) {
    const angle = start + (i / 5) * TURN
    petals += blob(
      x + Math.cos(angle) * r * 0.55,
      y + Math.sin(angle) * r * 0.55 * flat,
      r * 0.46,
      r * 0.42 * flat,
      random,
      0.03,
      5,
    )
  }
  add(depth + 0.1, petal, petals)
  add(depth + 0.2, heart, blob(x, y - r * 0.05, r * 0.3, r * 0.26, random, 0.02, 5))
}

interface Drift {
  count?: number
  /** Radius of the largest flowers. */
  size?: number
  /** Which blossom rules this drift; some neighbours mix in. */
  kind?: number
  kinds?: typeof blossoms
  grass?: Ramp
}

/** A drift of tiny flowers with their leaves, one main colour. */
export function flowers(t: Touches, x: number, y: number, rx: number, ry: number, options: Drift = {}): void {
  const { count = 26, size = 3.4, kind = 0, kinds = blossoms, grass = worlds.meadow.ground } = options
  const { random } = t
  for (let i = 0; i < count; i++) {
    const px = x + random.wobble(rx)
    const py = y + random.wobble(ry)
    const r = size * random.between(0.55, 1.1)
    tuft(t, px, py + r * 3.4, r * 3.6, {
      ramp: grass,
      tone: 0.38 + random.wobble(0.1),
      depth: py - 2,
      spread: 0.6,
    })
    flower(t, px, py, r, kinds[(kind + (random() < 0.14 ? 1 : 0)) % kinds.length], py)
  }
}

/** Leaves and blossoms that climb along a line of points. */
export function climber(
  t: Touches,
  points: ReadonlyArray<readonly [number, number]>,
  size: number,
  options: { ramp?: Ramp; bloom?: Ramp | null; depth?: number } = {},
): void {
  const { depth = 0 } = options
  const ramp = foliage(options.ramp ?? worlds.meadow.leaf)
  const bloom = options.bloom && inSnow() ? snowRamp : options.bloom
  const { random } = t
  points.forEach(([x, y], i) => {
    const r = size * lerp(1, 0.6, i / points.length)
    t.add(
      depth + i * 0.01,
      ramp(0.5 + random.wobble(0.22)),
      rosette(x + random.wobble(r * 0.7), y, r, random),
    )
    if (!bloom || random() > 0.36) return
    const bx = x + random.wobble(r * 0.6)
    t.add(depth + 1, bloom(0.4), rosette(bx, y, r * 0.5, random, 6))
    t.add(depth + 1.1, bloom(0.85), rosette(bx - r * 0.08, y - r * 0.1, r * 0.27, random, 5))
  })
}
