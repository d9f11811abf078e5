/*
 * Checks that layHand keeps each card wide enough to touch, and widens the hand when the rows run
 * out.
 */
import { expect, test } from 'vitest'
import { layHand } from './hand-layout'

const card = { width: 60, height: 88 }

/** How much of each card can be seen beside its right neighbour, in pixels. */
const strips = (count: number, room: number, rows: number) => {
  const { places, width } = layHand(count, room, rows, card)
  // Where a new row begins, x jumps back and gives no strip, so the missing strips count the rows:
  // 20 cards with 17 strips lie in 3 rows.
  const seen = places.slice(1).flatMap(({ x }, i) => (x > places[i].x ? x - places[i].x : []))
  return { least: Math.min(...seen), width, rows: count - seen.length }
}

test.each([
  [7, 304, 3, 1],
  [20, 304, 3, 3],
  [20, 784, 1, 1],
  [12, 340, 3, 2],
])('%i cards in %i pixels are all seen, none narrower than a fingertip', (count, room, most, rows) => {
  const hand = strips(count, room, most)
  expect(hand.least).toBeGreaterThan(28)
  expect(hand).toMatchObject({ width: room, rows })
})

test('a hand that no longer fits grows wider and scrolls instead of becoming unreadable', () => {
  const { least, width } = strips(45, 304, 3)
  expect(least).toBeCloseTo(0.47 * card.width)
  expect(width).toBeGreaterThan(304)
})
