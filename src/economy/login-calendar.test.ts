/*
 * Drives the calendar through a loaded save while the test clock is moved from date to date. The
 * setup before a test puts back a fresh save on 2 March 2026, and the tests then set a date with
 * `at` and claim through `claimed`, which works on the shared `S`. Since state carries over from
 * claim to claim, the order of the dates within a test matters.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { S, setState } from '../state/game-state'
import { defaultState, load } from '../state/load'
import { installFields } from '../state/test-fields'
import {
  calendarReward,
  claimDay,
  dailyCheck,
  eggChoiceOptions,
  LAST_DAY,
  nextDay,
  takeEgg,
} from './login-calendar'

installFields()

/**
 * Months are given from 1 here, while Date counts them from 0.
 */
const at = (day: number, month = 3) => vi.setSystemTime(new Date(2026, month - 1, day, 9))
/**
 * Asks for the next day in line, so a refusal comes from the date, the clock, an open egg choice
 * or a finished calendar, not from a wrong number.
 */
const claimed = () => claimDay(S, nextDay())

beforeEach(() => {
  vi.useFakeTimers()
  at(2)
  setState(load(JSON.stringify({ ...defaultState(), onboarded: true })))
})
afterEach(() => void vi.useRealTimers())

test('the whole calendar pays what it promises', () => {
  const days = Array.from({ length: LAST_DAY }, (_, i) => calendarReward(i + 1))
  const sum = (kind: 'coins' | 'stars' | 'marken') => days.reduce((all, day) => all + day[kind], 0)
  // A half gives 600 base coins and 3 × 228 for its weeks, so 1284; the second adds 4 × 60, which
  // makes 2808.
  expect([sum('coins'), sum('stars'), sum('marken')]).toEqual([2808, 8, 16])
  // Day 116 is the 56th of the second half: 10 + 3 × 7 + 4 = 35 coins, and 56 divides by both 14
  // and 7.
  expect([14, 60, 61, 116, 120].map(calendarReward)).toEqual([
    { coins: 13, stars: 1, marken: 1 },
    { coins: 34, stars: 0, marken: 0 },
    { coins: 14, stars: 0, marken: 0 },
    { coins: 35, stars: 1, marken: 1 },
    { coins: 38, stars: 0, marken: 0 },
  ])
})

test('a day is paid once, and a missed date begins the series anew but skips no day', () => {
  // The 5th is left out: the streak falls back to 1, yet the calendar moves on from day 3 to day
  // 4.
  const seen = [2, 2, 3, 4, 6].map(day => {
    at(day)
    return [claimed(), S.login120!.day, S.daily.streak]
  })
  expect(seen).toEqual([
    [true, 1, 1],
    [false, 1, 1],
    [true, 2, 2],
    [true, 3, 3],
    [true, 4, 1],
  ])
  // Four paid days of the first week bring 10 coins each, and the best streak outlives the break.
  expect([S.coins, S.stats.streakMax]).toEqual([40, 3])
})

test('a series goes on over the hour that the clocks skip', () => {
  // Where European summer time applies, the 29th has 23 hours; 24 hours before its noon is 11
  // o'clock on the 28th, still the right date.
  for (const day of [28, 29, 30]) {
    at(day)
    claimed()
  }
  expect(S.daily.streak).toBe(3)
})

test('a clock set back for some days neither offers nor pays', () => {
  at(20)
  claimed()
  at(15)
  expect([dailyCheck(), claimed()]).toEqual([false, false])
  // A clock more than two months back is accepted again, but the streak restarts because the last
  // claim is not yesterday's.
  at(10, 1)
  expect([dailyCheck(), claimed(), S.daily.streak]).toEqual([true, true, 1])
})

test('the last day ends the calendar for good', () => {
  Object.assign(S.login120!, { day: 119 })
  expect(claimed()).toBe(true)
  expect([S.login120!.complete, S.owned.jubilaeum120, S.ach.login120]).toEqual([true, 1, 'done'])
  // On a new date the equal-date check no longer refuses, so the finished calendar itself must.
  at(3)
  expect([dailyCheck(), claimed()]).toEqual([false, false])
})

test('a calendar of an older game goes on where it stood', () => {
  // Without a `login120` the larger of `cal.day` and the streak counts, here 45 over 3; 200 is cut
  // to 120, which means complete.
  const older = (day: number) =>
    load(JSON.stringify({ v: 2, cal: { day, last: '2026-03-01' }, daily: { streak: 3 } }))!.login120!
  expect(older(45)).toMatchObject({ day: 45, lastClaim: '2026-03-01', complete: false })
  expect(older(200)).toMatchObject({ day: 120, complete: true })
})

test('an earned egg is chosen once, when there is room for it', () => {
  const [schlupfi] = eggChoiceOptions('mystic')
  expect(eggChoiceOptions('legendary').map(({ egg }) => egg.type)).toEqual([
    'normal',
    'glitter',
    'rainbow',
    'legendary',
  ])
  // An open choice blocks the day's claim until the egg is taken; taking it clears the choice, so
  // the second try gets nothing.
  S.login120!.pendingEgg = { kind: 'mystic', day: 'tasks042-mystic' }
  expect([claimed(), takeEgg(S, schlupfi), takeEgg(S, schlupfi)]).toEqual([false, true, false])
  expect(S.eggs).toMatchObject([{ type: 'mythic', forceSp: 'schlupfi' }])
  expect(S.login120!.lifetime.mystic).toBe(true)
})
