import type { Way } from './land'
import type { Point } from './paths'
import type { Picture } from './picture'

/** Pixels of a backdrop per unit of the scene. */
export const unit = (p: Picture) => p.height / 760

/**
 * A point of the game's scene (400 × 760 units, pet at 200, 524) in the pixels of a backdrop.
 * A phone shows only u 25 to 375.
 */
export const spot = (p: Picture, u: number, v: number): Point => [
  p.width / 2 + (u - 200) * unit(p),
  v * unit(p),
]

/** Where the house stands in each world's yard; the stepping stones lead there. */
export const houses = {
  meadow: [122, 464],
  lichtung: [107, 479],
  bucht: [122, 449],
  dorf: [134, 452],
  insel: [122, 439],
} as const

/** The course of the game's stepping stones, from the near edge to the house, for `road`. */
export function wayHome(p: Picture, [x, y]: readonly [number, number], near = 46, far = 10): Way {
  const points = Array.from({ length: 9 }, (_, i) => {
    const t = i / 8
    const [px, py] = spot(p, 200 + (x - 200) * t * t, 744 - (744 - y) * t ** 0.82)
    return [px, py, (near + (far - near) * t ** 0.8) * unit(p)] as const
  })
  const [px, , half] = points[0]
  return [[px, p.height + 60, half * 1.12], ...points]
}
