/*
 * Checks how a new pet is put together from random draws and how damaged pets and states are
 * mended in place. Times are set relative to NOON, which the code under test sees as the present.
 */
import { expect, test } from 'vitest'
import { DAY, HOUR } from '../../core/time'
import { S } from '../../state/game-state'
import type { PetRecord } from '../../state/records'
import { healPet, healState, newPet } from './pet'
import { draws, family, NOON } from './test-family'

test('a new pet draws its id and its talents, in that order', () => {
  family('standard')
  // Draws are 0 unless named by their site: 0.0075 of a thousand values gives the 7 at the end of
  // the id, and 0.99 of seven values gives def 6.
  const { sites, run } = draws(0, { 'care.index_html.466366': 0.0075, 'care.index_html.466824': 0.99 })
  const pet = run(() => newPet('boo'))
  expect(sites).toEqual([466366, 466812, 466824, 466836].map(site => `care.index_html.${site}`))
  expect(pet).toMatchObject({
    id: `p${NOON}7`,
    tal: { atk: 0, def: 6, spd: 0 },
    role: 'haupt',
    stage: 'baby',
  })
})

// Each row holds a name, the damaged fields and what they become. A number kept as text is not
// read here: hp '50' turns into the default 60. The stage 'constructor' is a name that plain
// objects inherit, so it shows that only own entries count as stages.
test.each<[string, object, object]>([
  ['numbers that are none', { hp: '50', sat: Number.NaN, weight: null }, { hp: 60, sat: 60, weight: 900 }],
  [
    'numbers out of range',
    { weight: 5000, bondLvl: 0, joy: -3, klv: 1e9 },
    { weight: 4000, bondLvl: 1, joy: 0, klv: 10_000 },
  ],
  ['a birth in the future', { born: NOON + DAY, stage: 'egg' }, { born: NOON, stage: 'baby' }],
  ['a vitamin of the year after next', { vitaUntil: NOON + 400 * DAY }, { vitaUntil: NOON + DAY }],
  ['an unknown stage', { born: NOON - 6 * HOUR, stage: 'constructor' }, { stage: 'teen' }],
  [
    'a forced sleep without a reason',
    { sleeping: 1, forcedSleep: true, sleepReason: null },
    { sleepReason: 'forced' },
  ],
  ['an awake pet without a reason', { sleepReason: 0, sleepSince: null }, { sleepReason: '', sleepSince: 0 }],
  ['lists that are none', { poops: 'x', acc: null, narben: {} }, { poops: [], acc: [], narben: [] }],
  ['a heavy pet', { weight: 1300, chubby: false }, { chubby: true }],
])('%s are mended', (_what, broken, sound) => {
  const [pet] = family('standard', broken as Partial<PetRecord>)
  expect(healPet(pet)).toMatchObject(sound)
})

test('of five droppings the first three stay, each on the ground', () => {
  // The first lies outside the limits and is pulled to them; the others are empty and get their
  // values from the repair.
  const poops = Array.from({ length: 5 }, (_, i) => (i ? {} : { x: 1.5, y: 0.5, size: 3, rotation: 90 }))
  const [pet] = family('standard', { poops: poops as never })
  healPet(pet)
  expect(pet.poops).toHaveLength(3)
  expect(pet.poops[0]).toMatchObject({ x: 1, y: 0.5, size: 1.65, rotation: 45 })
  expect(pet.poops[2].x).toBeCloseTo(0.37186, 4)
})

test('the balances, the roles, the blanket and the garden of a state are mended', () => {
  family('standard', { role: undefined }, { role: undefined })
  // Unlike a pet's numbers, a balance given as text is read: '12' becomes 12, and -5 is raised to
  // 0. activeIdx 1 makes the second pet the main one.
  Object.assign(S, { coins: '12', stars: -5, activeIdx: 1, inv: { blanket: 3 }, owned: null })
  const seed = 'seed_apple'
  S.plots = [{ seed, at: NOON + DAY }, null, { seed, at: NOON - DAY }]
  healState()
  expect(S.coins).toBe(12)
  expect(S.stars).toBe(0)
  expect(S.pets.map(pet => pet.role)).toEqual(['geparkt', 'haupt'])
  // Having a blanket in inv is enough to own it, and the count of 3 is kept.
  expect([S.owned.blanket, S.inv.blanket]).toEqual([1, 3])
  // A planting date in the future becomes now, while the empty plot and the past date stay as they
  // were.
  expect(S.plots).toEqual([{ seed, at: NOON }, null, { seed, at: NOON - DAY }])
})
