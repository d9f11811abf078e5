import { at, clamp, dab, drift, Picture, light as sunlight, type Touches } from '../../kit'

/** The colours of a coat; what lies between them is the pet's own. */
export interface Tones {
  light: string
  shade: string
}

/** A coat is a square around the middle of the face; a head's radius has so many pixels. */
const RADIUS = 100
const SIDE = Math.round(2 * 1.45 * RADIUS)
const MIDDLE = SIDE / 2

const STEPS = 5

/** Touches of light where the tone is above 0, of shade where it is below; `strength` is how much of them shows. */
function toucher(t: Touches, { light, shade }: Tones, strength: number) {
  return (depth: number, tone: number, path: string) => {
    const step = Math.round(clamp(Math.abs(tone), 0, 1) * STEPS)
    const alpha = Math.round((step / STEPS) * strength * 255)
    if (step) t.add(depth, (tone > 0 ? light : shade) + alpha.toString(16).padStart(2, '0'), path)
  }
}

/** A place on the head. */
interface Spot {
  x: number
  y: number
  /** Away from the nose: the way that fur lies. */
  angle: number
  /** How far from the middle, in radii. */
  out: number
  /** The light that falls there, about -0.9 to 0.6. */
  lit: number
  /** 0 around eyes, nose and mouth, which stay smooth; 1 where the coat is thick. */
  thick: number
}

function spot(x: number, y: number): Spot {
  const [u, v] = [(x - MIDDLE) / RADIUS, (y - MIDDLE) / RADIUS]
  return {
    x,
    y,
    angle: Math.atan2(v + 0.22, 1.05 * u),
    out: Math.hypot(u, v),
    lit: sunlight(x, y, MIDDLE, MIDDLE, 1.15 * RADIUS, 1.1 * RADIUS) - 0.4,
    thick: clamp((Math.hypot(u, 1.2 * (v - 0.12)) - 0.35) / 0.4, 0, 1),
  }
}

/** Places everywhere, unevenly. */
function* everywhere(p: Picture, gap: number): Generator<Spot> {
  for (let y = 0; y < SIDE; y += gap)
    for (let x = 0; x < SIDE; x += gap)
      yield spot(x + p.random.wobble(0.9 * gap), y + p.random.wobble(0.9 * gap))
}

/** Rings about the nose, the outermost first: what lies farther in overlaps what lies farther out. */
function* rings(p: Picture, gap: number, from: number): Generator<Spot> {
  for (let r = 1.9 * RADIUS, row = 0; r > from * RADIUS; r -= 0.76 * gap, row++) {
    const count = Math.round((2 * Math.PI * r) / gap)
    for (let i = 0; i < count; i++) {
      const angle = ((i + (row % 2) / 2 + p.random.wobble(0.1)) / count) * 2 * Math.PI
      yield spot(MIDDLE + Math.cos(angle) * r, MIDDLE + 0.12 * RADIUS + Math.sin(angle) * r)
    }
  }
}

/** The soft light and shade of a ball, under all strokes. */
function ball(seed: number, { light, shade }: Tones): Picture {
  const p = new Picture(SIDE, SIDE, seed)
  const glow = (colour: string, opacities: number[], x: number, y: number, reach: number) =>
    p.wash(
      p.radial(
        opacities.map((opacity, i) => [i / (opacities.length - 1), colour, opacity] as const),
        [MIDDLE + x * RADIUS, MIDDLE + y * RADIUS],
        reach * RADIUS,
      ),
    )
  glow(light, [0.42, 0.26, 0.08, 0], -0.44, -0.52, 0.95)
  glow(shade, [0, 0, 0, 0, 0.05, 0.17, 0.36, 0.5], -0.24, -0.3, 1.7)
  return p
}

export function fur(tones: Tones): Picture {
  const p = ball(5, tones)
  const { random } = p
  p.touches(t => {
    const touch = toucher(t, tones, 0.34)
    for (const { x, y, angle, out, lit, thick } of everywhere(p, 5.4)) {
      const lock = drift(x / 24, y / 24, 3)
      const tone = (1.1 * lit + 0.75 * lock + random.wobble(0.22)) * (0.15 + 0.85 * thick)
      const long = 21 * (0.5 + 0.5 * Math.min(1, out)) * random.between(0.6, 1.4)
      const lean = 0.8 * lock + random.wobble(0.18)
      touch(Math.floor(4 * out), tone, dab(x, y, angle + lean, long, random.between(1.5, 3.4)))
    }
  })
  return p
}

/** Wool: every lock is a small ball with its own light. */
export function wool(tones: Tones): Picture {
  const p = ball(6, tones)
  const { random } = p
  p.touches(t => {
    const touch = toucher(t, tones, 0.4)
    let depth = 0
    for (const { x, y, lit, thick } of rings(p, 30, 0.62)) {
      const r = random.between(15, 20)
      const turn = random() * 6
      depth++
      for (let i = 0; i < 26; i++) {
        const a = turn + i * 2.4
        const k = r * Math.sqrt(i / 26)
        const [dx, dy] = [Math.cos(a) * k, Math.sin(a) * k]
        const own = (-0.5 * dx - 0.75 * dy) / r
        const tone = (0.3 * lit + 0.95 * own + 0.05) * thick
        touch(depth, tone, dab(x + dx, y + dy, a + 1.7, 0.7 * r, random.between(2, 3.6)))
      }
    }
  })
  return p
}

/** Round plates that overlap like tiles, the largest at the back of the head. */
function plates(p: Picture, tones: Tones, gap: number, from: number, quill: number): Picture {
  const { random } = p
  p.touches(t => {
    const touch = toucher(t, tones, 0.42)
    let depth = 0
    for (const { x, y, angle, lit, thick, out } of rings(p, gap, from)) {
      depth++
      const fade = thick * clamp((out - from) / 0.4, 0, 1)
      const r = (gap / 2) * random.between(1, 1.15)
      const [c, s] = [Math.cos(angle), Math.sin(angle)]
      const on = (along: number, across: number) =>
        at(x + (c * along - s * across) * r, y + (s * along + c * across) * r)
      const plate = (k: number, shift: number) =>
        `M${on(shift - 0.8, -0.7 * k)}C${on(shift, -1.3 * k)} ${on(shift + 1.1 * k, -0.9 * k)} ${on(shift + 1.2 * k, 0)}C${on(shift + 1.1 * k, 0.9 * k)} ${on(shift, 1.3 * k)} ${on(shift - 0.8, 0.7 * k)}Z`
      touch(depth, -0.7 * fade, plate(1, 0.2))
      touch(depth + 0.3, (0.5 + 0.8 * lit + random.wobble(0.16)) * fade, plate(0.94, 0))
      if (quill) touch(depth + 0.6, -quill * fade, dab(x - c * 0.2 * r, y - s * 0.2 * r, angle, 1.2 * r, 1.4))
    }
  })
  return p
}

export const scales = (tones: Tones) => plates(ball(7, tones), tones, 17, 0.62, 0)
export const feathers = (tones: Tones) => plates(ball(8, tones), tones, 21, 0.74, 0.6)

/** Broad, dry strokes over a surface of hills and hollows, `rough` as deep as they are. */
function strokes(
  p: Picture,
  tones: Tones,
  { gap, rough, size, strength, turn }: Record<'gap' | 'rough' | 'size' | 'strength' | 'turn', number>,
): Picture {
  const { random } = p
  p.touches(t => {
    const touch = toucher(t, tones, strength)
    for (const { x, y, lit, thick } of everywhere(p, gap)) {
      const height = (dx: number) => drift((x + dx) / size, (y + 1.3 * dx) / size, 8)
      const tone = (lit + rough * (height(0) - height(4)) + random.wobble(0.25)) * (0.2 + 0.8 * thick)
      const angle = turn + 1.2 * height(0) + random.wobble(0.3)
      touch(0, tone, dab(x, y, angle, gap * random.between(1.4, 3), gap * random.between(0.4, 0.8)))
    }
  })
  return p
}

export const hide = (tones: Tones) =>
  strokes(ball(9, tones), tones, { gap: 8, rough: 1.5, size: 46, strength: 0.2, turn: 0.6 })
export const crust = (tones: Tones) =>
  strokes(ball(10, tones), tones, { gap: 7, rough: 3.6, size: 44, strength: 0.36, turn: 2.4 })
export const jelly = (tones: Tones) =>
  strokes(ball(11, tones), tones, { gap: 18, rough: 0.8, size: 120, strength: 0.09, turn: 2.2 })
export const mist = (tones: Tones) =>
  strokes(ball(12, tones), tones, { gap: 15, rough: 2.2, size: 90, strength: 0.16, turn: 1.5 })
