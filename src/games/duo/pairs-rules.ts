import { SPECIES_IDS } from '../../art/species'
import { fisherYates } from '../../core/random'
import { mulberry32 } from '../../core/seeded'
import { type MemoryBoard, type MemoryCard, newCards } from '../memory-rules'
import type { Side } from '../sides'

/** What a side has needed for the whole grid; the time in seconds. */
export interface RoundResult {
  score: number
  moves: number
  time: number
}

const PAIRS = 6

/** The cards for a seed: the same ones, in the same order, for both sides. */
export function deck(seed: number): MemoryCard[] {
  const random = mulberry32(seed >>> 0)
  const species = fisherYates([...SPECIES_IDS], random).slice(0, PAIRS)
  return fisherYates(newCards([...species, ...species]), random)
}

export const newRound = (seed: number): MemoryBoard => ({
  cards: deck(seed),
  open: [],
  moves: 0,
  lock: false,
  pairs: PAIRS,
  found: 0,
})

export const resultOf = ({ moves, found }: MemoryBoard, time: number): RoundResult => ({
  score: Math.max(0, 2 * (3 * PAIRS - moves) + 2 * found),
  moves,
  time,
})

/** Fewer moves win, then the shorter time; null when both are equal. */
export function winnerOf([a, b]: readonly RoundResult[]): Side | null {
  const difference = a.moves - b.moves || a.time - b.time
  return difference ? (difference < 0 ? 0 : 1) : null
}
