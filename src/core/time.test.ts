/*
 * Pins the wording of durations and dates at the edges of their units.
 */
import { expect, test } from 'vitest'
import { DAY, fmtDur, HOUR, MIN, todayStr } from './time'

// The unit is chosen before rounding, so 59.6 minutes stay in minutes and read 60min.
test.each([
  [0, '1s'],
  [59_600, '60s'],
  [90_000, '2min'],
  [59.6 * MIN, '60min'],
  [HOUR, '1h'],
  [1.5 * HOUR, '1.5h'],
  [25 * HOUR, '1d 1h'],
  [2 * DAY + 23.6 * HOUR, '2d 24h'],
])('%d ms reads %s', (ms, text) => {
  expect(fmtDur(ms)).toBe(text)
})

test('the date follows the local calendar and pads month and day', () => {
  expect(todayStr(new Date(2026, 2, 7, 23, 59).getTime())).toBe('2026-03-07')
})
