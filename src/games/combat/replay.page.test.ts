/*
 * Replays the seeded games and compares their hash with REPLAYED.
 */
import { expect, test } from 'vitest'
import { REPLAYED, replay } from './test-play'

test('fights and runs go the same way in a browser as everywhere', () => {
  expect(replay()).toBe(REPLAYED)
})
