/*
 * Drives simTick() second by second under a fake clock and checks what becomes of needs, sleep,
 * stages, calls, health and saving. family() puts a fresh state into S and sets the clock to NOON,
 * so a test that wants another hour sets it afterwards. live() then moves the clock and ticks,
 * while draws() fixes the chances. Messages gather in the shared list told, which is emptied
 * before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { DAY, HOUR, MIN } from '../../core/time'
import { weather } from '../../sky/weather'
import { type ModeId, S } from '../../state/game-state'
import type { PetRecord } from '../../state/records'
import { markDirty } from '../../state/save'
import { offlineSim } from './catch-up'
import { tell } from './events'
import { sicknessRoll, simTick } from './simulation'
import { draws, family, NOON } from './test-family'

const told: string[] = []
tell.on(({ what }) => told.push(what))

beforeEach(() => {
  // The listener is registered once and pushes into this very array, so it is emptied in place,
  // not replaced.
  told.length = 0
  weather.kind = 'cloud'
})

/** Lives through that time second by second; no draw is low enough to do harm. */
function live(ms: number, random = draws(0.999)): void {
  random.run(() => {
    // The clock moves before the tick, so the first tick sees the start plus one second. An hour
    // makes 3600 ticks, each worth 1/3600 of the hourly rates.
    for (const end = Date.now() + ms; Date.now() < end; ) {
      vi.setSystemTime(Date.now() + 1000)
      simTick()
    }
  })
}

/**
 * Thousands of small subtractions leave floating-point dust, hence the rounding to tenths.
 */
const needs = ({ sat, joy, ene, cle, hp }: PetRecord) =>
  [sat, joy, ene, cle, hp].map(value => Math.round(value * 10) / 10)

const HALF = { sat: 50, joy: 50, ene: 50, cle: 50, hp: 50 }

// The order is sat, joy, ene, cle, hp. Awake, 50 loses 8, 6, 5 and 4, and a thriving pet gains 5
// hp. The easy mode decays at 0.6 of that pace (50 - 4.8 = 45.2), the hard one at 1.9 (50 - 15.2 =
// 34.8). Two droppings raise the loss of cle to 4 + 2 * 2.5 = 9. An ill pet doesn't thrive and
// loses 5 hp.
test.each<[string, ModeId, Partial<PetRecord>, number[]]>([
  ['awake', 'standard', {}, [42, 44, 45, 46, 55]],
  ['in the easy mode', 'easy', {}, [45.2, 46.4, 47, 47.6, 55]],
  ['in the hard mode', 'hard', {}, [34.8, 38.6, 40.5, 42.4, 55]],
  ['asleep', 'standard', { sleeping: true }, [47, 48.5, 83, 50, 55]],
  ['between two droppings', 'standard', { poops: [{}, {}] as never }, [42, 44, 45, 41, 55]],
  ['heavy', 'standard', { weight: 1300 }, [42, 42.5, 45, 46, 54.2]],
  ['ill', 'standard', { sick: true, sickSince: NOON }, [42, 44, 45, 46, 45]],
])('an hour %s', (_how, mode, pet, after) => {
  family(mode, { ...HALF, ...pet })
  live(HOUR)
  expect(needs(S.pets[0])).toEqual(after)
})

test('a parked pet lives at a fifth of the pace and sleeps less deeply', () => {
  family('standard', {}, HALF, { ...HALF, sleeping: true })
  live(HOUR)
  // Awake, sat loses 8 * 0.2 = 1.6. Asleep, energy isn't cut to a fifth: it rises by 19.8, which
  // is 0.6 of the 33 an active sleeper gains.
  expect(needs(S.pets[1])).toEqual([48.4, 48.8, 49, 49.2, 51])
  expect(needs(S.pets[2])).toEqual([49.4, 49.7, 69.8, 50, 51])
})

test('weather, meal times and the inner clock act on the needs, but not in the easy mode', () => {
  const dinner = new Date(2026, 11, 21, 18).getTime()
  for (const [mode, after] of [
    ['standard', [38.4, 44, 43.5, 46.8]],
    ['easy', [45.2, 46.4, 47, 47.6]],
  ] as const) {
    family(mode, { ...HALF, species: 'flauschi' })
    weather.kind = 'sun'
    vi.setSystemTime(dinner + (mode === 'standard' ? 0 : DAY))
    live(HOUR)
    expect(needs(S.pets[0]).slice(0, 4)).toEqual(after)
  }
})

test('a tired pet goes to bed at night and gets up in the morning', () => {
  // Energy starts just above 30, as petTick() sends a pet to bed only below that.
  family('standard', { ene: 31 })
  vi.setSystemTime(new Date(2026, 4, 12, 22, 30))
  live(HOUR)
  expect(S.pets[0]).toMatchObject({ sleeping: true, autoSlept: true, sleepReason: 'night' })
  live(3 * HOUR)
  // It is 2:30 by now. Full energy alone doesn't wake the pet while its night lasts; at 6:30 it is
  // up.
  expect(S.pets[0]).toMatchObject({ sleeping: true, ene: 100 })
  live(4 * HOUR)
  expect(S.pets[0]).toMatchObject({ sleeping: false, sleepReason: '' })
  expect(told).toContain('awake')
})

test.each([
  [HOUR, 'kid', 0, null],
  [5 * HOUR, 'teen', 0, null],
  [5 * DAY, 'adult', 1, 'shiny'],
  [5 * DAY, 'adult', 5, 'normal'],
  [5 * DAY, 'adult', 6, 'grumpy'],
  [240 * DAY, 'mature', 6, 'grumpy'],
  [330 * DAY, 'senior', 0, 'shiny'],
])('after %i ms a pet is %s', (age, stage, mistakes, form) => {
  // The first tick comes at NOON + 1000, when the pet is exactly as old as the row says. This
  // checks that a stage begins at its limit and not a moment later.
  family('standard', { born: NOON + 1000 - age, stage: 'baby', form: null, mistakes })
  live(1000)
  expect(S.pets[0]).toMatchObject({ stage, form })
  expect(told[0]).toBe('stage')
  // Only the step to adult is counted, so a baby that jumps straight to mature or senior leaves
  // both counters at 0.
  expect(S.stats.adults).toBe(stage === 'adult' ? 1 : 0)
  expect(S.stats.shinies).toBe(stage === 'adult' && form === 'shiny' ? 1 : 0)
})

test('a call that waits too long becomes a care mistake, but not while the player is at work', () => {
  family('standard', { sat: 10 })
  // The call begins with the first tick, so it has waited 19:59 here. Two seconds later it is past
  // 20 minutes, and the mistake is counted.
  live(20 * MIN)
  expect([S.pets[0].call, S.pets[0].mistakes]).toEqual(['hungry', 0])
  live(2000)
  expect([S.pets[0].mistakes, S.pets[0].sick]).toEqual([1, false])
  S.work = { on: true, von: 0, bis: 47 }
  live(HOUR)
  // The old call goes on at work, but its start is moved to the present with each tick, so it
  // can't grow overdue.
  expect(S.pets[0].mistakes).toBe(1)
  S.pets[0].sat = 80
  live(1000)
  expect([S.pets[0].call, told.at(-1)]).toEqual([null, 'call-changed'])
  S.pets[0].sat = 10
  live(1000)
  // Hunger that sets in during work starts no call; it begins with the first tick after work ends.
  expect(S.pets[0].call).toBeNull()
  S.work.on = false
  live(1000)
  expect([S.pets[0].call, told.at(-1)]).toEqual(['hungry', 'call-began'])
})

test('a tick draws for each pet: its dropping, then its health', () => {
  // The first pet's call dates from 1970 and is overdue at once. With draws of 0, each chance
  // above zero comes true.
  family('standard', { sat: 10, callSince: 1, call: 'hungry', poopAt: 1 }, { poopAt: 1 }, { sleeping: true })
  const lying = { x: 0.5, y: 0.5 }
  S.pets[1].poops = [lying, lying, lying] as never
  const random = draws(0)
  live(1000, random)
  // The slice cuts off the shared prefix of the site names. The order of draws is part of what is
  // tested: a new draw, or one moved, breaks this list. The second pet has no room for another
  // dropping and so skips that draw, and the sleeper draws nothing.
  expect(random.sites.filter(Boolean).map(site => site!.slice(16))).toEqual([
    '474937',
    '492138',
    '488035',
    '492822',
    '492138',
    '488035',
  ])
  expect(S.pets.map(pet => [pet.poops.length, pet.poopAt])).toEqual([
    [1, 0],
    [3, 0],
    [0, 0],
  ])
  expect(S.pets[0]).toMatchObject({ mistakes: 1, sick: true })
})

// The third row adds up 0.08 for cle, 0.05 for droppings, 0.03 for chubby and 0.04 for sat, which
// makes 0.2. In the last, the factor 2 doubles 0.08. A draw just above the risk must spare the
// pet, one just below must not.
test.each<[number, number, Partial<PetRecord>]>([
  [0, 1, {}],
  [0.08, 1, { cle: 19 }],
  [0.2, 1, { cle: 0, sat: 0, chubby: true, poops: [{}, {}] as never }],
  [0.16, 2, { cle: 19 }],
])('the risk to fall ill is %d', (risk, factor, pet) => {
  for (const [number, sick] of [
    [risk + 1e-9, false],
    [risk - 1e-9, risk > 0],
  ] as const) {
    family('standard', pet)
    draws(Math.max(0, number)).run(() => sicknessRoll(S.pets[0], factor))
    expect(S.pets[0].sick).toBe(sick)
  }
})

test('a clock that ran ahead leaves a grown pet grown, and nothing waits for its date', () => {
  family('standard', { born: NOON, stage: 'baby' }, { poopAt: NOON + 9 * DAY, sickSince: NOON + 8 * DAY })
  vi.setSystemTime(NOON + 6 * DAY)
  live(1000)
  expect(S.pets[0].stage).toBe('adult')
  vi.setSystemTime(NOON)
  live(2000)
  expect(S.pets[0].stage).toBe('adult')
  // dropping() does nothing before poopAt, so a date nine days ahead must have been pulled back
  // for this one to appear.
  expect(S.pets[1].poops).toHaveLength(1)
  expect(S.pets[1].sickSince).toBeLessThanOrEqual(NOON + 2000)
})

test('an empty battery, after which the phone shows an old date, ages no pet', () => {
  family('hard', { born: NOON - 2 * DAY, stage: 'teen', sick: true, sickSince: NOON - HOUR })
  vi.setSystemTime(NOON - 4000 * DAY)
  live(2000)
  S.lastSeen = Date.now()
  vi.setSystemTime(NOON + HOUR)
  offlineSim()
  live(2000)
  expect(S.pets[0]).toMatchObject({ born: NOON - 2 * DAY, stage: 'teen', sickSince: NOON - HOUR })
  // One that hatched under the old date is a baby still
  vi.setSystemTime(NOON - 4000 * DAY)
  family('hard', { born: Date.now(), stage: 'baby' })
  S.lastSeen = Date.now()
  vi.setSystemTime(NOON)
  offlineSim()
  // Plain subtraction would make it 4000 days old, far past the 330 of a senior.
  expect(S.pets[0].stage).toBe('baby')
})

test('in the easy mode nobody dies, and the game says so once', () => {
  family('easy', { hp: 5.01, sat: 0, cle: 0 })
  live(HOUR)
  // Hunger and dirt cost 9 hp an hour, so the 0.01 above the floor is gone after about four ticks.
  // The note isn't repeated, since its flag clears only above 30 hp.
  expect(S.pets[0].hp).toBe(5)
  expect(told.filter(what => what === 'recovered')).toHaveLength(1)
})

test('days of the hard mode are counted once each', () => {
  family('hard', {})
  live(2000)
  vi.setSystemTime(NOON + DAY)
  live(2000)
  // Two ticks on each of two dates give 2, not 4, because the date of the last count is
  // remembered.
  expect(S.stats.hardDays).toBe(2)
})

test('saving goes on after the clock was set back', () => {
  family('standard', {})
  S.extSeq = 0
  const saved = () => {
    markDirty()
    // Ten seconds exceed the 4 seconds required between saves.
    live(10_000)
    return S.extSeq
  }
  const before = saved()
  vi.setSystemTime(Date.now() - DAY)
  // The last save now lies almost a day ahead. Without the absolute difference in simTick(),
  // saving would pause until the clock had caught up.
  expect(saved()).toBeGreaterThan(before)
})
