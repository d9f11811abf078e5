import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { SUN } from './sun'

beforeEach(() => {
  vi.useFakeTimers()
})

afterEach(() => {
  SUN._fake = null
  vi.useRealTimers()
})

function at(month: number, day: number, hour: number) {
  vi.setSystemTime(new Date(2026, month, day, 12))
  SUN._fake = hour
  return SUN.upd(true)
}

test('midwinter and midsummer have their real lengths', () => {
  expect(at(11, 21, 12).dayLen).toBeCloseTo(7.7, 1)
  expect(at(5, 21, 12).dayLen).toBeCloseTo(16.3, 1)
})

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
  const sun = at(11, 21, hour)
  // Places with summer time have the same winter; the sun model runs on the clock's own zone.
  expect(sun.phase).toBe(phase)
})

test('it is night while less than an eighth of the light is left', () => {
  expect(at(2, 20, 12).night).toBe(false)
  expect(at(2, 20, 23).night).toBe(true)
  expect(SUN.k).toBe(0)
})

test('the moon is new at its reference and again a month later', () => {
  const start = Date.UTC(2000, 0, 6, 18, 14)
  vi.setSystemTime(start)
  expect(SUN.upd(true).moon).toBe(0)
  vi.setSystemTime(start - 60_000)
  expect(SUN.upd(true).moon).toBeGreaterThan(0.99)
  vi.setSystemTime(start + 14.765294 * 86_400_000)
  expect(SUN.upd(true).moon).toBeCloseTo(0.5, 4)
})
