import type { RandomSource } from '../../core/random'

/** A whole number from `from` to `to`, both inclusive. */
export const whole = (random: RandomSource, from: number, to: number, site?: string): number =>
  from + Math.floor(random(site) * (to - from + 1))

export const oneOf = <T>(random: RandomSource, list: readonly T[]): T =>
  list[whole(random, 0, list.length - 1)]
