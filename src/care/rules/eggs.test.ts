/*
 * Runs eggs through their life on a clock the tests move by hand: laying, waiting, lying in the
 * nest, cracking and hatching. Each test first sets up a family and then works on the shared state
 * S, mostly through the public functions. Time passes only through later(), so the expected
 * minutes are exact.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { DAY, HOUR, MIN } from '../../core/time'
import { S } from '../../state/game-state'
import type { InventoryEgg } from '../../state/records'
import {
  activeEgg,
  anyEggReady,
  eggCrack,
  eggElapsed,
  eggHeat,
  eggInventoryEnsure,
  eggInventoryIdentity,
  eggRemain,
  eggStage,
  hatchInventoryEgg,
  makeInventoryEgg,
  pauseInventoryEgg,
  selectInventoryEgg,
} from './eggs'
import { tell } from './events'
import { draws, family, NOON } from './test-family'

const told: string[] = []
// This listener stays for all tests, so the list is emptied before each one.
tell.on(({ what }) => told.push(what))

beforeEach(() => {
  told.length = 0
})

const later = (ms: number) => vi.setSystemTime(Date.now() + ms)

function eggs(...wishes: Partial<InventoryEgg>[]): InventoryEgg[] {
  for (const wish of wishes) S.eggs.push(makeInventoryEgg(wish))
  return S.eggs
}

test('an older save keeps the time its eggs lay, and none of them is in the nest', () => {
  family('standard')
  Object.assign(S, { eggInventoryVersion: undefined, activeEggId: 'egg-1' })
  const old = { type: 'normal', placedAt: NOON - 10 * MIN, warmed: 5000 }
  // The first egg has no id, the second a bad one, and the last two share theirs. 'egg-1' is
  // reserved before new ids are given out, so the first egg becomes 'egg-2' and the later twin
  // 'egg-4'; 'dust' is no record and drops out.
  S.eggs = [old, { ...old, id: 'a b' }, { ...old, id: 'egg-1' }, { ...old, id: 'egg-1' }, 'dust'] as never
  eggInventoryEnsure(S)
  expect(S.eggs.map(egg => egg.id)).toEqual(['egg-2', 'egg-3', 'egg-1', 'egg-4', undefined])
  expect(S.eggs[0].incubation).toEqual({ v: 1, active: false, elapsed: 10 * MIN, at: NOON })
  expect([S.activeEggId, S.eggSerial, S.eggInventoryVersion]).toEqual(['', 4, 1])
  later(HOUR)
  // The version is 1 by now, so the hour is not taken from placedAt a second time, and a clock
  // outside the nest stands still.
  expect(eggElapsed(eggInventoryEnsure(S).eggs[0])).toBe(10 * MIN)
})

test('an egg counts its time only in the nest, and keeps it when another one takes the place', () => {
  family('standard')
  const [a, b] = eggs({ type: 'normal', warmed: 19 * MIN }, { forceRar: 'm' }).map(egg => egg.id)
  expect(S.eggs[1].type).toBe('mythic')
  // Neither egg is in the nest yet, so this hour counts for none of them.
  later(HOUR)
  expect(selectInventoryEgg(a)).toBe(true)
  later(5 * MIN)
  expect(selectInventoryEgg(b)).toBe(true)
  expect([S.eggs[0].id, S.activeEggId]).toEqual([b, b])
  later(7 * MIN)
  selectInventoryEgg(a, false)
  later(MIN)
  // Five minutes from the first stay and one from the second; the 19 warmed minutes are kept apart
  // from the elapsed time.
  expect(eggElapsed(activeEgg())).toBe(6 * MIN)
  expect(eggElapsed(S.eggs[1])).toBe(7 * MIN)
  expect(pauseInventoryEgg()).toBe(true)
  later(HOUR)
  expect([activeEgg(), eggElapsed(S.eggs[0]), pauseInventoryEgg(), selectInventoryEgg('none')]).toEqual([
    null,
    6 * MIN,
    false,
    false,
  ])
})

test('an egg that comes while another one lies in the nest stays', () => {
  family('standard')
  const [first] = eggs({}).map(egg => egg.id)
  selectInventoryEgg(first)
  // The list is taken for the push before the new egg is made, and making it repairs the list.
  // Were the repair to put a new array in its place, this egg would land in the old one and be
  // lost.
  eggs({ type: 'legendary' })
  expect(S.eggs.map(egg => egg.type)).toEqual(['normal', 'legendary'])
})

test('a clock that is set back takes no time away and gives none twice', () => {
  family('standard')
  eggs({})
  selectInventoryEgg(S.eggs[0].id)
  later(10 * MIN)
  expect(eggElapsed(activeEgg())).toBe(10 * MIN)
  later(-HOUR)
  expect(eggElapsed(activeEgg())).toBe(10 * MIN)
  // The clock now stands one minute past its highest mark, and that minute is all that is added.
  later(HOUR + MIN)
  expect(eggElapsed(activeEgg())).toBe(11 * MIN)
})

test('an egg that was laid at a wrong date counts from today', () => {
  family('standard')
  later(300 * DAY)
  const [egg] = eggs({})
  selectInventoryEgg(egg.id)
  later(5 * MIN)
  expect(eggElapsed(activeEgg())).toBe(5 * MIN)
  later(-300 * DAY)
  // The last mark lies more than a day ahead, so it is set to the present; otherwise the egg would
  // stand still for 300 days.
  expect(eggElapsed(activeEgg())).toBe(5 * MIN)
  later(5 * MIN)
  expect(eggElapsed(activeEgg())).toBe(10 * MIN)
})

// At 0.9 a third of the cracking time is over: 0.05 / 0.15 * 4 = 1.33, which gives stage 2 and
// crack 1. Past its time an egg stays at stage 4.
test.each([
  [0.84, 0, 0, 0],
  [0.85, 1, 0, 0],
  [0.9, 2, 1, 1 / 3],
  [0.99, 4, 3, 14 / 15],
  [1.2, 4, 3, 1],
])('at %d of its time an egg is at beat %i', (part, stage, crack, heat) => {
  family('standard')
  const [egg] = eggs({})
  selectInventoryEgg(egg.id, false)
  later(part * 20 * MIN)
  expect([eggStage(egg), eggCrack(egg)]).toEqual([stage, crack])
  expect(eggHeat(egg)).toBeCloseTo(heat)
  expect(eggRemain(egg)).toBe(Math.max(0, Math.round((1 - part) * 20 * MIN)))
  expect(anyEggReady()).toBe(part >= 1)
})

test('the first pet of a family becomes the active one; later ones wait for the player', () => {
  family('standard')
  const hatch = (wish: Partial<InventoryEgg>, gold = 0.5) => {
    eggs(wish)
    selectInventoryEgg(S.eggs.at(-1)!.id)
    expect(hatchInventoryEgg()).toBeUndefined()
    later(20 * MIN)
    const { sites, run } = draws(0.5, { 'care.index_html.507984': gold })
    // The first 16 characters are the common 'care.index_html.', so the number remains.
    return { pet: run(() => hatchInventoryEgg(0, activeEgg()!)), sites: sites.map(site => site?.slice(16)) }
  }
  const first = hatch({})
  expect(first.sites).toEqual(['204535', '466366', '466812', '466824', '466836', '507984'])
  expect(first.pet).toMatchObject({ role: 'haupt', gold: false, _offerActive: false })
  const second = hatch({ forceSp: 'boo' }, 0.01)
  // A forced species needs no roll, so the draws begin with those of the new pet.
  expect(second.sites[0]).toBe('466366')
  expect(second.pet).toMatchObject({ species: 'boo', role: 'geparkt', gold: true, _offerActive: true })
  expect([S.activeIdx, S.pets.length, S.eggs.length, S.stats.hatches]).toEqual([0, 2, 0, 2])
  expect(S.album.hatched).toContain('boo')

  expect(hatch({}).pet).toBeUndefined()
  expect([told.at(-1), S.eggs.length]).toEqual(['family-full', 1])
  S.platz2 = true
  // The refused egg stayed ready in the nest and hatches as soon as there is room.
  expect(hatchInventoryEgg()).toBe(S.pets[2])
})

test('pets that hatch in the same moment get ids of their own', () => {
  family('standard')
  S.platz2 = true
  for (let i = 0; i < 3; i++) {
    const [egg] = eggs({})
    selectInventoryEgg(egg.id)
    // Setting the time directly keeps the clock at NOON, so all three pets start from the same id.
    activeEgg()!.incubation.elapsed = 20 * MIN
    draws(0).run(() => hatchInventoryEgg())
  }
  const id = `p${NOON}0`
  expect(S.pets.map(pet => pet.id)).toEqual([id, `${id}-egg-2`, `${id}-egg-3`])
})

test('an egg is known by what decides about its pet', () => {
  family('standard')
  const [egg] = eggs({ type: 'glitter' })
  expect(eggInventoryIdentity(egg)).toBe(`["egg-1","glitter",${NOON},null,null,null]`)
})
