/*
 * Holds the generator to known numbers and shows which seeds count as equal.
 */
import { expect, test } from 'vitest'
import { mulberry32 } from './seeded'

test('equal seeds repeat the same numbers, also when mixed with others', () => {
  // Seeds are cut to 32-bit integers, so 1.75 and 2 ** 32 + 1 both become 1.
  const [first, second] = [mulberry32(1), mulberry32(1.75)]
  const far = mulberry32(2 ** 32 + 1)
  const drawn = [first(), first(), first()]
  expect(drawn.map(value => Math.round(value * 1e6) / 1e6)).toEqual([0.627074, 0.002736, 0.527447])
  expect([second(), second(), second()]).toEqual(drawn)
  expect([far(), far(), far()]).toEqual(drawn)
  expect(mulberry32()()).toBe(mulberry32(0)())
})
