import { clamp } from './numbers'

/** One step of a damped spring: the new displacement, held within `cap`, and the new velocity. */
export function springStep(
  a: number,
  v: number,
  drive: number,
  dt: number,
  k: number,
  c: number,
  cap: number,
): [number, number] {
  const velocity = v + (-k * a - c * v + drive) * dt
  return [clamp(a + velocity * dt, -cap, cap), velocity]
}

let wish: MediaQueryList | undefined

/** Whether the player has asked the device for less motion. Games ask in every picture. */
export function wantsLessMotion(): boolean {
  if (typeof matchMedia === 'undefined') return false
  wish ??= matchMedia('(prefers-reduced-motion: reduce)')
  return wish.matches
}
