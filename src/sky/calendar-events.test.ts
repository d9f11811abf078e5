/*
 * Sets the clock to chosen days and checks which marks, gifts and birthdays `checkDaily` leaves in
 * the state, and how long a guest stays. Each test begins with a fresh onboarded player without
 * coins, under a clock that moves only when told.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { receive } from '../care/rules/visit'
import { DAY, MIN } from '../core/time'
import { S, setState } from '../state/game-state'
import { defaultState, load } from '../state/load'
import { installFields } from '../state/test-fields'
import { checkDaily } from './calendar-events'

installFields()
// Nobody watches
vi.mock('../shell/particles')
vi.mock('../shell/toasts')

/**
 * Goes through `load` as text, so the state is read the way a stored one would be.
 */
const begin = (more: object = {}) =>
  setState(load(JSON.stringify({ ...defaultState(), onboarded: true, coins: 0, ...more })))

/** The player looks in at noon. */
const on = (day: string) => {
  // Without a zone the time is local, so the date is the same wherever the test runs.
  vi.setSystemTime(new Date(`${day}T12:00`))
  checkDaily()
}

beforeEach(() => {
  vi.useFakeTimers()
  begin()
})

test.each([
  ['2027-01-01', { jan: '2027' }],
  ['2027-01-02', {}],
  ['2027-02-10', { feb: '2027-02' }],
  ['2027-03-10', {}],
  ['2027-06-01', { sum: '2027-06' }],
  ['2027-08-31', { sum: '2027-08' }],
  ['2027-09-10', { sep: '2027-09' }],
  ['2027-10-10', { oct: '2027-10' }],
  ['2027-11-10', { nov: '2027-11' }],
  ['2027-12-01', { dec: true }],
  ['2027-12-24', { dec: true, xmas: '2027' }],
])('on %s the calendar brings %o', (day, seen) => {
  // Compared as a whole: a festival that shows up on the wrong day fails as well as one that is
  // missing.
  on(day)
  expect(S.evtSeen).toEqual(seen)
})

test('in April the hunt is announced', () => {
  // Today's egg counts as found already, so `hideEgg` doesn't try to lay one into the scene.
  S.evtSeen.eggday = '2027-04-30'
  on('2027-04-30')
  expect(S.evtSeen.aprIntro).toBe('2027')
})

test('every Christmas has its coins, but the hat comes only once, and nobody gets anything twice a day', () => {
  on('2026-12-24')
  on('2026-12-24')
  expect([S.coins, S.owned.santahat]).toEqual([300, 1])
  // The hat is taken away to show that a second December doesn't hand it out again.
  S.owned.santahat = 0
  on('2027-12-24')
  expect([S.coins, S.owned.santahat]).toEqual([600, 0])
})

test('months that a pet spent alone bring one cake, not one each', () => {
  vi.setSystemTime(new Date('2027-03-10T12:00'))
  // 95 days make three full months of 30 days, none of them celebrated yet.
  begin({ pets: [{ id: 'a', species: 'mopsi', name: 'Lotta', born: Date.now() - 95 * DAY }] })
  const cakes = S.inv.cake ?? 0
  checkDaily()
  checkDaily()
  expect([S.inv.cake, S.pets[0].bdayCount]).toEqual([cakes + 1, 3])
  expect(S.diary.filter(({ k }) => k === 'bday')).toHaveLength(1)
})

test.each([
  ['2027-02-10', 20],
  ['2027-03-10', 10],
])('a guest who comes on %s stays for %i minutes', (day, minutes) => {
  vi.setSystemTime(new Date(`${day}T12:00`))
  receive(S, { sp: 'mopsi' }, false)
  expect(S.visit!.until - Date.now()).toBe(minutes * MIN)
})
