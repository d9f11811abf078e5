/*
 * Checks the rules of the catching match with plain state and no canvas: what is caught and
 * counted, how far a basket can go, and what a seed brings. Hand-made things and a far-off next
 * drop keep the first test free of chance, while the last one plays whole matches with seeded
 * draws.
 */
import { expect, test } from 'vitest'
import { withRandom } from '../../core/random'
import { mulberry32 } from '../../core/seeded'
import {
  type CatchItem,
  type CatchState,
  catchWinner,
  leadBasket,
  newCatch,
  placeInColumn,
  playCatch,
} from './catch-rules'

const falling = (kind: CatchItem['kind'], more: Partial<CatchItem> = {}): CatchItem => ({
  kind,
  lane: 0,
  x: 0.25,
  y: 0.9,
  vy: 0,
  sub: 0,
  rot: 0,
  ...more,
})

/**
 * A round lasts 45 seconds, so with 99 to wait nothing falls by itself.
 */
const quiet = (more: Partial<CatchState>): CatchState => ({ ...newCatch(1), spawn: 99, ...more })

test('each basket catches in its own column, and a bomb never takes more than there is', () => {
  const s = quiet({
    score: [1, 4],
    items: [
      falling('bomb'),
      falling('gold', { lane: 1, x: 0.75 }),
      falling('fruit', { x: 0.34 }),
      falling('fruit', { y: 0.86 }),
      falling('fruit', { y: 0.96 }),
    ],
  })
  // With a step of 0 nothing moves. The bomb takes 1 point down to 0 instead of -1, and the gold
  // lifts 4 to 7. The fruit at 0.34 is 0.09 from the basket, beyond its reach of 0.0806, and those
  // at 0.86 and 0.96 lie just on the borders, which don't count.
  expect(playCatch(s, 0, true)).toHaveLength(2)
  expect(s.score).toEqual([0, 7])
  expect(s.items).toHaveLength(3)
  expect(catchWinner(s)).toBe(1)
  expect(catchWinner(newCatch(1))).toBe(null)
})

test('a basket stays in its column', () => {
  const s = newCatch(1)
  leadBasket(s, 0, 0.8)
  leadBasket(s, 1, 0)
  expect(s.bx).toEqual([0.46, 0.54])
  // On a phone of one's own the middle of the screen is the middle of the column
  expect(placeInColumn(0, 0.5)).toBeCloseTo(0.25, 12)
  expect(placeInColumn(1, 0.5)).toBeCloseTo(0.75, 12)
})

test('the same seed brings the same harvest, with bombs only where they belong', () => {
  const harvest = (withBombs: boolean) =>
    withRandom(mulberry32(5), () => {
      const s = newCatch(1)
      const kinds: string[] = []
      while (s.timeLeft > 0) {
        // New things are told by identity. None can be missed, as each starts above the canvas and
        // can't be caught in the step that drops it.
        const known = new Set(s.items)
        playCatch(s, 1 / 60, withBombs)
        kinds.push(...s.items.filter(item => !known.has(item)).map(({ kind }) => kind))
      }
      return kinds
    })
  expect(harvest(true)).toEqual(harvest(true))
  expect(harvest(true)).toContain('bomb')
  expect(harvest(false)).not.toContain('bomb')
  // Even with the longest pauses the growing pace brings nearly 80 things in 45 seconds, so this
  // holds whatever the seed.
  expect(harvest(false).length).toBeGreaterThan(60)
})
