import { own } from '../core/numbers'

/** How often something was done, by its id. */
export type Tally = Record<string, number>

/** No count of the garden goes further. */
export const MOST = 1_000_000_000

export const count = (tally: Tally, key: string) => own(tally, key) ?? 0
export const total = (tally: Tally, keys: readonly string[]) =>
  keys.reduce((n, key) => n + count(tally, key), 0)
export const sum = (tally: Tally) => Object.values(tally).reduce((a, b) => a + b, 0)
export const positive = (tally: Tally) => Object.values(tally).filter(n => n > 0).length

export function raise(tally: Tally, key: string): void {
  tally[key] = Math.min(MOST, count(tally, key) + 1)
}
