/*
 * Replaces the random source with fixed numbers wherever a result must be exact.
 */
import { expect, test } from 'vitest'
import { draw, fisherYates, pick, ri, withRandom } from './random'

test('whole numbers include both ends, and every draw can come from a given source', () => {
  const values = [0, 0.999999, 0.5]
  expect(
    withRandom(
      () => values.shift() ?? 0,
      () => [ri(0, 6), ri(0, 6), draw()],
    ),
  ).toEqual([0, 6, 0.5])
})

test('an empty list gives nothing', () => {
  expect(pick([])).toBeUndefined()
})

test('the platform source is back after a failure', () => {
  expect(() =>
    withRandom(
      () => 2,
      () => {
        throw new Error('stop')
      },
    ),
  ).toThrow('stop')
  // A source left behind would answer 2 here.
  expect(draw()).toBeLessThan(1)
})

test('a shuffle swaps from the end, one draw a step', () => {
  const values = [0, 0.5, 0.99]
  // Draw 0 swaps the ends to 4 2 3 1, 0.5 swaps the middle pair, and 0.99 swaps index 1 with
  // itself.
  expect(fisherYates([1, 2, 3, 4], () => values.shift()!)).toEqual([4, 3, 2, 1])
})
