import { mulberry32 } from '../../core/seeded'

let next = mulberry32(1)

/** Starts the row of numbers anew that small irregularities of the scene are drawn from. */
export function setSeed(seed: number): void {
  next = mulberry32(seed)
}

export const wr = (from: number, to: number) => from + next() * (to - from)
export const wri = (from: number, to: number) => Math.round(wr(from, to))
