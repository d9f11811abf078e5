/*
 * Checks `offlineSim` by its effect on small families of pets. `away` sets up the family, the
 * clock and `S.lastSeen`, then runs the catch-up with fixed random draws, so that each result can
 * be worked out by hand. Two tests go on from the state that `away` left behind, with another
 * absence or with live ticks.
 */
import { expect, test, vi } from 'vitest'
import { HOUR } from '../../core/time'
import { type ModeId, S } from '../../state/game-state'
import type { PetRecord } from '../../state/records'
import { offlineSim } from './catch-up'
import { grim } from './farewell'
import { simTick } from './simulation'
import { draws, family, NOON } from './test-family'

/** Comes back at `until` after that many hours. */
function away(mode: ModeId, hours: number, pets: Partial<PetRecord>[], until = NOON, random = draws(0.999)) {
  // A draw of 0.999 lies above the sickness risks here, so no pet falls ill unless a test passes
  // other draws. Negative hours put `lastSeen` into the future, as after a clock set back.
  family(mode, ...pets)
  vi.setSystemTime(until)
  S.lastSeen = until - hours * HOUR
  return random.run(offlineSim)
}

/**
 * Fixes the order of the five numbers in the table below: fullness, joy, energy, cleanliness,
 * health, each rounded.
 */
const needs = ({ sat, joy, ene, cle, hp }: PetRecord) => [sat, joy, ene, cle, hp].map(Math.round)
const HALF = { sat: 50, joy: 50, ene: 50, cle: 50, hp: 50 }

test('nothing happens in the first 45 seconds, nor when the clock was set back', () => {
  expect(away('standard', 44 / 3600, [HALF])).toBeUndefined()
  expect(away('standard', -5, [HALF])).toBeUndefined()
  expect(S.pets[0]).toMatchObject(HALF)
  expect(away('standard', 45 / 3600, [HALF])).toMatchObject({ gap: 45_000, simMs: 45_000, sleptH: 0 })
})

// The first row by hand: four waking hours cost 8, 6, 5 and 4 points each, so 50 becomes 18, 26,
// 30 and 34. Health stays, since 18 is too little to heal and too much to starve. The parked pet
// loses a fifth of that.
test.each<[string, ModeId, number, Partial<PetRecord>, number[]]>([
  ['four hours of the day', 'standard', 4, {}, [18, 26, 30, 34, 50]],
  ['four hours asleep', 'standard', 4, { sleeping: true }, [38, 44, 100, 34, 70]],
  ['thirty hours, of which eight count, as sleep', 'standard', 30, {}, [26, 38, 100, 18, 50]],
  ['a week in the easy mode', 'easy', 168, {}, [43, 46, 100, 40, 70]],
  ['a day in the hard mode', 'hard', 24, {}, [0, 0, 0, 0, 2]],
  ['four hours ill', 'standard', 4, { sick: true }, [18, 26, 30, 34, 30]],
  ['four hours parked', 'standard', 4, { role: 'geparkt' }, [44, 45, 46, 47, 54]],
])('%s', (_what, mode, hours, pet, after) => {
  away(mode, hours, [{ ...HALF, ...pet }])
  expect(needs(S.pets[0])).toEqual(after)
})

test('a pet that has slept its fill is awake, and no open call has aged', () => {
  const call = {
    call: 'tired',
    callSince: 1,
    sleeping: true,
    forcedSleep: true,
    sleepReason: 'forced',
  } as const
  away('standard', 6, [{ ene: 0, ...call }])
  expect(S.pets[0]).toMatchObject({ ene: 100, sleeping: false, forcedSleep: false, callSince: NOON })
  // Two hours bring 66 points, too few to wake, and the reason for the sleep is kept.
  away('standard', 2, [{ ene: 0, ...call }])
  expect(S.pets[0]).toMatchObject({ ene: 66, sleeping: true, sleepReason: 'forced' })
})

test('a dropping falls every four hours of care, and the hours of a full yard are kept', () => {
  away('hard', 24, [{}, {}])
  // The leader's 24 hours would make six droppings, but three fit: 12 hours are used and 12 kept.
  // The parked pet counts 4.8 hours, which is one dropping and 0.8 left over.
  expect(S.pets.map(pet => [pet.poops.length, pet.parkPoopCareH])).toEqual([
    [3, 12],
    [1, expect.closeTo(0.8)],
  ])
  S.pets[0].poops = []
  S.lastSeen = NOON - HOUR
  // With the yard cleared, 12 kept hours and one new one make 13: three droppings and one hour
  // left.
  draws(0.999).run(offlineSim)
  expect([S.pets[0].poops.length, S.pets[0].parkPoopCareH]).toEqual([3, 1])
})

test('a dirty or hungry pet may have fallen ill a while ago', () => {
  // The risk for eight hours is 0.012 * 8 + 0.06 = 0.156, so 0.155 falls ill and 0.156 just
  // doesn't. The clean, fed second pet makes no draw at all.
  const random = draws(0.999, { 'care.index_html.499084': 0.155 })
  away('standard', 8, [{ sat: 30 }, { cle: 100 }], NOON, random)
  expect(random.sites.filter(site => site?.endsWith('499084'))).toHaveLength(1)
  expect(S.pets[0]).toMatchObject({ sick: true, sickSince: NOON - 2.4 * HOUR })
  away('standard', 8, [{ sat: 30 }], NOON, draws(0.156))
  expect(S.pets[0].sick).toBe(false)
})

test('an absence never takes a pet, and the first second back is kind', () => {
  away('standard', 500, [{ hp: 1, sat: 0, cle: 0, sick: true, sickSince: NOON }], NOON)
  expect(S.pets[0].hp).toBe(1)
  // The first tick after the return leaves health alone; the second one takes from it again.
  simTick()
  expect([S.pets[0].hp, grim]).toEqual([1, null])
  simTick()
  expect(S.pets[0].hp).toBeLessThan(1)
})
