import { expect, test } from 'vitest'
import { Ahead } from './ahead'

/** Messages every 140 ms over a line that takes 100 ms and sometimes more, to a phone whose clock is an hour ahead. */
const HOUR = 3_600_000

test('what is seen moves evenly, however unevenly the messages come', () => {
  const ahead = new Ahead()
  ahead.answered(200)
  const late = [0, 0, 60, 0, 120, 30, 0, 0, 90, 0]
  const seen = late.map((more, i) => {
    const [at, now] = [140 * i, 140 * i + 100 + more]
    return at + ahead.of(at, now + HOUR) - now
  })
  // The host's time on this phone: 100 ms for the way back more than the host's own
  for (const lead of seen) expect(lead).toBeCloseTo(100, -1)
})

test('one lost answer hardly shifts the picture, and nothing throws it far ahead', () => {
  const ahead = new Ahead()
  ahead.answered(200)
  ahead.answered(5000)
  expect(ahead.of(0, 0)).toBeLessThanOrEqual(280)
  expect(ahead.of(0, 60_000)).toBe(600)
})
