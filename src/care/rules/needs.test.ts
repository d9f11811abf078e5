/*
 * Checks the rules for a pet's needs, its energy and scars, the hours of work, meals and sleep,
 * and the player's balances and achievements. Most tests build a family, call a rule directly and
 * read the changed pet or S; no simulation tick runs in between. The flag playing stands in for a
 * running activity, and told gathers the names of events, so a test can also see that something
 * was told just once. Both are reset before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { S } from '../../state/game-state'
import type { PetRecord } from '../../state/records'
import { inWorkWin, mealNow, petNight } from './daytime'
import {
  enforceEnergyState,
  petActivityRunning,
  resolvePendingForcedSleep,
  sleepEnergy,
  wakePet,
} from './energy'
import { tell } from './events'
import { achCheck, battleScar, computeCall, makeSick } from './needs'
import { addBond, addCoins, addMarken } from './purse'
import { family } from './test-family'

let playing = false
petActivityRunning.fill(() => playing)
const told: string[] = []
tell.on(({ what }) => told.push(what))

beforeEach(() => {
  playing = false
  told.length = 0
})

// The rows also carry needs of lower rank, so they test the order as well as the limits: with
// satiety 14 and two droppings the pet is hungry first. A sleeping pet asks for nothing, even when
// sick.
test.each<[string | null, Partial<PetRecord>]>([
  [null, {}],
  ['sick', { sick: true, sat: 0, cle: 0 }],
  ['hungry', { sat: 14, poops: [{}, {}] as never }],
  ['poop', { cle: 0, poops: [{}, {}] as never }],
  ['dirty', { cle: 14, joy: 0 }],
  ['bored', { joy: 14, ene: 0 }],
  ['tired', { ene: 11 }],
  [null, { sick: true, sleeping: true }],
])('the most pressing need is %s', (call, pet) => {
  expect(computeCall(family('standard', pet)[0])).toBe(call)
})

test('an exhausted pet falls asleep at once, but finishes its game first', () => {
  const [pet] = family('standard', { ene: 0.01 })
  expect(enforceEnergyState(pet)).toBe(false)
  // The limit is 0 itself; 0.01 still keeps the pet awake. During a game the sleep is noted as
  // pending and begins when it is resolved afterwards.
  pet.ene = 0
  playing = true
  expect(enforceEnergyState(pet)).toBe(false)
  expect(pet).toMatchObject({ sleeping: false, pendingForcedSleep: true, sleepReason: 'pending' })
  playing = false
  expect(resolvePendingForcedSleep()).toBe(true)
  expect(pet).toMatchObject({
    sleeping: true,
    autoSlept: true,
    pendingForcedSleep: false,
    forcedSleep: true,
    sleepReason: 'forced',
  })
  // A pet that was forced to sleep can't be woken below 25 energy.
  pet.ene = 24
  expect(wakePet(pet)).toBe(false)
  pet.ene = 25
  expect(wakePet(pet)).toBe(true)
  expect(pet).toMatchObject({ sleeping: false, forcedSleep: false, sleepReason: '', sleepSince: 0 })
})

test('a blanket makes an hour of sleep a fifth better', () => {
  const [pet] = family('standard', { ene: 0 })
  expect(sleepEnergy(pet, 1)).toBeCloseTo(33)
  S.owned.blanket = 1
  // Each call adds to the energy the pet already has: 33, then 33 * 1.2 = 39.6 on top, which makes
  // 72.6. A third hour would pass 100 and is cut there.
  expect(sleepEnergy(pet, 1)).toBeCloseTo(33 + 39.6)
  expect(sleepEnergy(pet, 1)).toBe(100)
})

test('three lost fights in a row leave a scar, as many as the stage allows', () => {
  const [pet] = family('standard', { stage: 'kid' })
  const lose = (times: number) => {
    for (let i = 0; i < times; i++) battleScar(pet, false)
    return pet.narben.length
  }
  expect(lose(2)).toBe(0)
  battleScar(pet, true)
  // The win has set the streak back to 0, so these two losses make 2, and the next one brings the
  // scar.
  expect(lose(2)).toBe(0)
  expect(lose(1)).toBe(1)
  expect(lose(5)).toBe(1)
  pet.stage = 'teen'
  // At the limit of its stage the streak isn't reset but runs on to 5. As a teen the pet has room
  // for a second scar, so a single loss is enough.
  expect(lose(1)).toBe(2)
  expect(pet.narben.map(scar => scar.id)).toEqual(['n0', 'n1'])
})

test('a pet falls ill once', () => {
  const [pet] = family('standard', {})
  makeSick(pet)
  makeSick(pet)
  expect(told).toEqual(['sick'])
  expect(pet.sickSince).toBe(Date.now())
})

// Slots are half hours: 44 to 12 runs from 22:00 over midnight to 6:00, and 35 ends at 17:30. The
// end no longer belongs to the work, and equal slots cover nothing.
test.each([
  [44, 12, 23, 0, true],
  [44, 12, 5, 59, true],
  [44, 12, 6, 0, false],
  [16, 35, 17, 29, true],
  [16, 35, 17, 30, false],
  [20, 20, 10, 0, false],
])('work from slot %i to %i covers %i:%i: %s', (von, bis, hour, minute, inside) => {
  family('standard')
  S.work = { on: true, von, bis }
  expect(inWorkWin(new Date(2026, 4, 12, hour, minute))).toBe(inside)
  S.work.on = false
  expect(inWorkWin(new Date(2026, 4, 12, hour, minute))).toBe(false)
})

test.each([
  [7.1, 'breakfast', false],
  [12.5, 'lunch', false],
  [15, null, false],
  [19, 'dinner', false],
  [1, null, true],
])('at %d o’clock it is %s, and night for a pug: %s', (hour, meal, night) => {
  family('standard')
  // The hour goes in as minutes, since 7.1 hours are 426 minutes and Date carries them over into
  // hours.
  vi.setSystemTime(new Date(2026, 4, 12, 0, hour * 60))
  expect(mealNow()).toBe(meal)
  expect(petNight({ species: 'mopsi' })).toBe(night)
})

test('owls go to bed later than early birds', () => {
  family('standard')
  vi.setSystemTime(new Date(2026, 4, 12, 21, 30))
  expect(['flauschi', 'boo'].map(species => petNight({ species }))).toEqual([true, false])
})

test('balances never fall below zero, and only gains are counted', () => {
  family('standard')
  addCoins(200)
  addCoins(-500)
  addMarken(3)
  addMarken(-5)
  expect([S.coins, S.marken, S.stats.coinsEarned]).toEqual([0, 0, 200])
  // The loss of five tokens is not told.
  expect(told.filter(what => what === 'tokens')).toHaveLength(1)
})

test('several bond levels at once pay the last one', () => {
  const [pet] = family('standard', {})
  // The level is the whole part of sqrt(bond / 12) + 1: 11.9 points stay just below level 2, and
  // 50 points give 3.04. Level 3 pays 30 coins, and the skipped level 2 pays nothing.
  addBond(pet, 11.9)
  expect([pet.bondLvl, S.coins]).toEqual([1, 0])
  addBond(pet, 38.1)
  expect([pet.bondLvl, S.coins, S.stats.bondMax]).toEqual([3, 30, 3])
})

test('an achievement is ready once its counter is there', () => {
  family('standard')
  S.stats.feeds = 1
  // The second check finds the achievement already marked and tells nothing.
  achCheck()
  achCheck()
  expect(S.ach).toEqual({ feed1: 'ready' })
  expect(told).toEqual(['achievements'])
})
