/** The one sun of all pictures: upper left, a little in front. */
export const SUN = [-0.48, -0.66, 0.58] as const

/** How much light falls on the point (x, y) of a round form, about -0.8 to 1. */
export function light(x: number, y: number, cx: number, cy: number, rx: number, ry: number): number {
  let u = (x - cx) / rx
  let v = (y - cy) / ry
  const out = Math.hypot(u, v)
  if (out > 1) {
    u /= out
    v /= out
  }
  return SUN[0] * u + SUN[1] * v + SUN[2] * Math.sqrt(Math.max(0, 1 - u * u - v * v))
}
