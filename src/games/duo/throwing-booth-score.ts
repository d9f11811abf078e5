import { decimal } from '../../core/texts'
import { type Booth, boothWinner } from './throwing-booth-rules'

/** Throws as whole numbers that add up to the whole of their sum. */
export function wholes(throws: readonly number[]): number[] {
  let sum = 0
  return throws.map(distance => {
    const before = Math.round(100 * sum)
    sum += distance
    return Math.round(100 * sum) - before
  })
}

/** How far off each side was with all its throws, as finely as it takes to see who was nearer. */
export function totals(booth: Booth): string[] {
  const told = (digits: number) => booth.res.map(result => (result ? decimal(100 * result.sum, digits) : ''))
  const differs = (digits: number) => new Set(told(digits)).size > 1
  return told(boothWinner(booth) === null ? 0 : ([0, 1, 2].find(differs) ?? 3))
}
