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
  const next = a + velocity * dt
  // It would swing forever, and what swings is drawn anew
  if (!drive && Math.abs(next) < 0.002 && Math.abs(velocity) < 0.03) return [0, 0]
  return [clamp(next, -cap, cap), velocity]
}

/** In milliseconds. */
export const BEAT = 96

/**
 * Ten pictures a second are enough for all that moves slowly, and it moves in the same ones: each of them costs a phone
 * a look at the whole page.
 */
export const inOneBeat = (time: number, other: number) => Math.floor(time / BEAT) === Math.floor(other / BEAT)

/** Milliseconds until the next of these pictures. */
export const untilBeat = (time: number) => BEAT + 1 - (time % BEAT)

let less: boolean | undefined

/** Whether the player has asked the device for less motion. Everything that moves asks in every picture. */
export function wantsLessMotion(): boolean {
  if (typeof matchMedia === 'undefined') return false
  if (less === undefined) {
    const wish = matchMedia('(prefers-reduced-motion: reduce)')
    less = wish.matches
    // Each look at the wish itself brings the whole page up to date
    wish.addEventListener?.('change', ({ matches }) => {
      less = matches
    })
  }
  return less
}
