import { mulberry32 } from '../../src/core/seeded'

/** A seeded source: the same seed always paints the same picture. Called, it answers 0 to 1. */
export interface Random {
  (): number
  between(low: number, high: number): number
  /** Around 0, mostly within half of `size`, seldom beyond `size`: what makes a hand unsteady. */
  wobble(size?: number): number
  pick<T>(list: readonly T[]): T
}

export function seeded(seed: number): Random {
  const next = mulberry32(seed)
  return Object.assign(() => next(), {
    between: (low: number, high: number) => low + (high - low) * next(),
    wobble: (size = 1) => (next() + next() + next() - 1.5) * 1.15 * size,
    pick: <T>(list: readonly T[]) => list[Math.floor(next() * list.length)],
  })
}

function lattice(x: number, y: number, seed: number): number {
  let h = (x * 374761393 + y * 668265263 + seed * 2147483647) | 0
  h = Math.imul(h ^ (h >>> 13), 1274126177)
  return ((h ^ (h >>> 16)) >>> 0) / 4294967296
}

/** Smooth noise from -1 to 1 that changes over a distance of about 1. */
export function noise(x: number, y = 0, seed = 1): number {
  const left = Math.floor(x)
  const top = Math.floor(y)
  const u = x - left
  const v = y - top
  const a = u * u * (3 - 2 * u)
  const b = v * v * (3 - 2 * v)
  const row = (at: number) => {
    const from = lattice(left, at, seed)
    return from + (lattice(left + 1, at, seed) - from) * a
  }
  const upper = row(top)
  return (upper + (row(top + 1) - upper) * b) * 2 - 1
}

/** Noise in three sizes at once: the drift of tones over grass, plaster or a roof. */
export const drift = (x: number, y = 0, seed = 1) =>
  noise(x, y, seed) * 0.6 +
  noise(x * 2.1, y * 2.1, seed + 7) * 0.28 +
  noise(x * 4.3, y * 4.3, seed + 13) * 0.12
