import { worlds } from './palettes'
import { blob, stroke } from './paths'
import type { Picture } from './picture'
import { shaded } from './snow'

interface Shadow {
  colour?: string
  opacity?: number
}

/** A shadow on the ground: many flat touches of one cool dark, thinner towards the rim. */
export function shadow(p: Picture, x: number, y: number, rx: number, ry: number, options: Shadow = {}): void {
  const { colour = worlds.meadow.shade, opacity = 0.3 } = options
  const { random } = p
  let path = blob(x, y, rx * 0.78, ry * 0.74, random, 0.08, 14)
  for (let i = 0; i < 130; i++) {
    const angle = random() * Math.PI * 2
    const out = random.between(0.62, 1.08)
    const length = rx * random.between(0.07, 0.26) * (1.25 - out * 0.5)
    path += stroke(
      x + Math.cos(angle) * rx * out,
      y + Math.sin(angle) * ry * out,
      random.wobble(0.05),
      length,
      Math.min(5, ry * random.between(0.06, 0.16)),
    )
  }
  p.fill(path, shaded(colour), { opacity })
}

/** The soft shadow under a prop: add it first, a little to the right of the foot. */
export const contact = (p: Picture, x: number, y: number, rx: number, ry = rx * 0.09, colour = '#28503f') =>
  p.glow(x + rx * 0.05, y, rx, ry, shaded(colour), 0.45)
