/*
 * Holds the Node run to the same number, REPLAYED.
 */
import { expect, test } from 'vitest'
import { REPLAYED, replay } from './test-play'

test('fights and runs go the same way in Node as everywhere', () => {
  expect(replay()).toBe(REPLAYED)
})
