/*
 * Checks the shared sun model against fixed dates in one time zone: rise and set times, the phases
 * of a day, and the moon's phase and path. Tests set a fake date and hour, force a fresh
 * computation and read the results.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { setState } from '../state/game-state'
import { defaultState } from '../state/load'
import { SUN } from './sun'

beforeEach(() => {
  // A place with summer time from March to October.
  vi.stubEnv('TZ', 'Europe/Berlin')
  vi.useFakeTimers()
})

afterEach(() => {
  SUN._fake = null
  setState(null)
  vi.unstubAllEnvs()
  vi.useRealTimers()
})

/**
 * Forcing matters: two dates at the same hour share a minute, and without it `upd` would keep the
 * first date's sunrise.
 */
function at(month: number, day: number, hour: number) {
  vi.setSystemTime(new Date(2026, month, day, 12))
  SUN._fake = hour
  return SUN.upd(true)
}

const clock = (hours: number) =>
  new Date(Date.UTC(2000, 0, 1, 0, Math.round(hours * 60))).toISOString().slice(11, 16)

test.each([
  [5, 21, undefined, '05:10', '21:29'],
  [11, 21, undefined, '08:29', '16:10'],
  [2, 21, undefined, '06:22', '18:18'],
  [5, 21, 65, '02:46', '23:54'],
  [5, 21, 'north', '05:10', '21:29'],
])(
  'in month %i on day %i at latitude %s the sun rises at %s and sets at %s',
  (month, day, lat, rise, set) => {
    setState(Object.assign(defaultState(), { lat }))
    const { sunrise, sunset } = at(month, day, 12)
    expect([clock(sunrise), clock(sunset)]).toEqual([rise, set])
  },
)

test.each([
  [0.5, 'night'],
  [3, 'deep'],
  [8, 'dawn'],
  [9.5, 'morning'],
  [12.3, 'noon'],
  [13.5, 'afternoon'],
  [16, 'golden'],
  [17, 'dusk'],
  [18, 'night'],
])('a winter day at %d is %s', (hour, phase) => {
  expect(at(11, 21, hour).phase).toBe(phase)
})

test('it is night while less than an eighth of the light is left', () => {
  expect(at(2, 20, 12).night).toBe(false)
  expect(at(2, 20, 23).night).toBe(true)
  expect(SUN.k).toBe(0)
})

// The phase is a fraction of a month: one minute before the reference it wraps to just under 1,
// and 14.765294 days are half a month.
test('the moon is new at its reference and again a month later', () => {
  const start = Date.UTC(2000, 0, 6, 18, 14)
  vi.setSystemTime(start)
  expect(SUN.upd(true).moon).toBe(0)
  vi.setSystemTime(start - 60_000)
  expect(SUN.upd(true).moon).toBeGreaterThan(0.99)
  vi.setSystemTime(start + 14.765294 * 86_400_000)
  expect(SUN.upd(true).moon).toBeCloseTo(0.5, 4)
})

// Sunrise is near 10.9 and sunset near 13.8, so morning lasts until about 14.4 and hides afternoon
// and golden.
test('far north in December, dusk follows the morning', () => {
  setState(Object.assign(defaultState(), { lat: 65 }))
  const phases = Array.from({ length: 48 }, (_, i) => at(11, 21, i / 2).phase)
  expect([...new Set(phases)]).toEqual(['night', 'deep', 'dawn', 'morning', 'dusk'])
})

test('the moon travels from sunset to sunrise', () => {
  const { sunset, sunrise } = at(2, 21, 12)
  // Hours are rounded to minutes; a time rounded to before sunset would count as the night's end,
  // 1 instead of 0.
  at(2, 21, sunset + 1 / 60)
  expect(SUN.moonAz()).toBeCloseTo(0, 1)
  at(2, 21, sunrise)
  expect(SUN.moonAz()).toBeCloseTo(1, 1)
})
