/*
 * Checks the draw, the counting, the payment and the archive of festivals on a fake clock. Each
 * test starts in May 2026 with a fresh state that has gone through load, and moves to other months
 * by setting the clock. Deeds are reported through festEvent, so they count for whichever month
 * the clock shows.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { S, setState } from '../state/game-state'
import { defaultState, load } from '../state/load'
import { installFields } from '../state/test-fields'
import {
  claimFestival,
  countForFestival,
  eintrag,
  festEvent,
  festivalMonths,
  festVon,
  isFestivalDone,
} from './festivals'

installFields()

/**
 * Noon in the middle of the month, in local time, so the month is the same in every time zone.
 */
const at = (month: string) => vi.setSystemTime(new Date(`${month}-15T12:00`))
const begin = (fest?: unknown) =>
  setState(load(JSON.stringify({ ...defaultState(), onboarded: true, coins: 0, fest })))

beforeEach(() => {
  vi.useFakeTimers()
  at('2026-05')
  begin()
})

/**
 * Reports each goal as one amount. It counts for the month on the clock, so key has to be that
 * month.
 */
const complete = (key: string) => {
  for (const { id, ziel } of festVon(key).aufg) festEvent(id, ziel)
}

// There are 364 sets of three tasks. May 2026 gives 26 * 7 + 4 * 29 = 298, while January 2052
// gives exactly 364 and so wraps round to the first set.
test.each([
  ['2026-01', 'neujahr: clean kampf kost'],
  ['2026-05', 'bluete: buy bau reise'],
  ['2026-08', 'sterne: feed clean kost'],
  ['2026-12', 'winter: game bau brunnen'],
  ['2052-01', 'neujahr: feed game clean'],
  ['1999-12', 'winter: kapsel kampf kost'],
])('everybody celebrates the same in %s', (key, expected) => {
  const { thema, aufg } = festVon(key)
  expect(`${thema.id}: ${aufg.map(({ id }) => id).join(' ')}`).toBe(expected)
})

test('only deeds of this month count, and never beyond the goal', () => {
  festEvent('buy', 3)
  festEvent('buy', 3)
  festEvent('exp')
  // Buying is the first task of May, with a goal of 4 for beginners, so 3 + 3 stops at 4.
  expect(eintrag('2026-05').p).toEqual([4, 0, 0])
  at('2026-06')
  festEvent('buy')
  expect(eintrag('2026-05').p).toEqual([4, 0, 0])
})

test('a festival pays once, and only in its month', () => {
  expect(claimFestival('2026-05')).toBeNull()
  complete('2026-05')
  expect(isFestivalDone('2026-05')).toBe(true)
  at('2026-06')
  expect(claimFestival('2026-05')).toBeNull()
  at('2026-05')
  // May is month 4 counted from 0, hence 60 + 5 * 4 coins. The month in between has cost nothing:
  // the claim is open again once the clock is back.
  expect(claimFestival('2026-05')).toEqual({ coins: 80, tokens: 3, item: 'kimono', potion: true, bed: true })
  expect(claimFestival('2026-05')).toBeNull()
  expect(S).toMatchObject({ coins: 80, marken: 3, plot6: true, kost: { kimono: 1 }, inv: { verjuengung: 1 } })

  at('2027-05')
  complete('2027-05')
  // The kimono and the bed come once, the potion once in every year.
  expect(claimFestival('2027-05')).toMatchObject({ item: undefined, potion: true, bed: false })
})

test('the archive begins with the first festival and knows every month since', () => {
  begin({ start: '2025-11', archiv: { '2025-12': { p: [9, 'x'] }, constructor: {}, '2025-13': {} } })
  expect(festivalMonths().join(' ')).toBe('2026-05 2026-04 2026-03 2026-02 2026-01 2025-12 2025-11')
  // The repair drops keys that are no month and turns missing or unreadable steps into 0.
  expect(S.fest!.archiv).toEqual({ '2025-12': { p: [9, 0, 0], lohn: 0 } })
  at('2024-01')
  // With the clock before the first festival, the list still holds that one month.
  expect(festivalMonths()).toEqual(['2025-11'])
})

test('the archive begins with the month of the first deed, also when that is counted later', () => {
  countForFestival(S, 'buy', Date.parse('2026-03-15'))
  expect(festivalMonths()).toEqual(['2026-05', '2026-04', '2026-03'])
})

test('whoever plays two years day by day, but for a summer away, claims each festival once', () => {
  const claimed: string[] = []
  for (let day = 0; day < 731; day++) {
    // Alternates between 23:30 and 00:30, close to midnight on both sides, where a wrong month
    // would show first.
    const date = new Date(2027, 0, 1 + day, day % 2 ? 0 : 23, 30)
    if (date.getFullYear() === 2027 && [5, 6, 7].includes(date.getMonth())) continue
    vi.setSystemTime(date)
    const key = festivalMonths()[0]
    for (const { id } of festVon(key).aufg) for (let i = 0; i < 4; i++) festEvent(id)
    // Tries the whole archive every day, so a past month that still paid would be noticed.
    for (const month of festivalMonths()) if (claimFestival(month)) claimed.push(month)
  }
  const months = festivalMonths().filter(key => !/2026|2027-0[678]/.test(key))
  expect(claimed).toEqual(months.reverse())
  // Two years of 12 months, less the three of the summer away.
  expect(claimed).toHaveLength(21)
  // 21 festivals at 3 tokens make 63, and two Mays bring two potions.
  expect([S.fest!.abzeichen, S.marken, S.inv.verjuengung]).toEqual([21, 63, 2])
})
