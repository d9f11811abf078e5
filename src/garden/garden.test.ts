/*
 * Checks the rules of the garden on plain state, without a page. Before each test a small save is
 * migrated into the shared `state`; `act` then applies actions to it at a fixed time, and the
 * tests read the stock, the plots and the ledger. What is counted outside the garden, such as
 * meals and trips, goes through `seen`, which compares a state before with one after. The last
 * tests cover opened content, the repair of broken saves and the names in the catalogue.
 */
import { beforeEach, expect, test } from 'vitest'
import { DAY, HOUR, MIN } from '../core/time'
import { type GardenAction, mutate, stage } from './actions'
import { catalog, contentIds, recipes, seedIds } from './catalogue'
import { acquisition, applyConfirmedCoop, contentAccess, contentLabel, noteOpen, observe } from './journal'
import { type GardenState, migrate, repair, validate } from './model'

/**
 * A fixed time makes the ages exact. Plants are dated back from it, and later moments are passed
 * to `act` as `NOW` plus something.
 */
const NOW = 1_900_000_000_000
let state: GardenState

const garden = () => state.unlocks.garden044
const act = (action: GardenAction, time = NOW) => mutate(state, action, time)
const plot = (seed: string, age: number, more = {}) => ({ seed, at: NOW - age, ...more })

beforeEach(() => {
  // Four plots are owned and the fifth is not, but the migrated list has six places. An index can
  // therefore exist and still be refused.
  state = migrate({ inv: {}, coins: 2000, plot1: true, plot2: true, plot3: true, plot4: true }) as never
})

test('a plant grows, is watered once a day and gives its harvest', () => {
  state.inv.seed_carrot = 1
  act({ type: 'plant', index: 0, seed: 'seed_carrot', expected: null })
  expect(state.inv.seed_carrot).toBe(0)
  expect(act({ type: 'water', day: 'a' })).toEqual({ already: false, plots: 1, bonus: 216_000 })
  expect(act({ type: 'water', day: 'a' })).toMatchObject({ already: true, plots: 0 })
  // A carrot takes 30 minutes, and watering took off 216,000 ms, which is 3.6 minutes. It is ripe
  // after 26.4, so 26 is too early and 27 is enough.
  expect(stage(state.plots[0], NOW + 26 * MIN)).toBe('almost')
  expect(() => act({ type: 'harvest', index: 0 }, NOW + 26 * MIN)).toThrow('GARDEN044_NOT_READY')
  act({ type: 'harvest', index: 0 }, NOW + 27 * MIN)
  expect([state.inv.carrot, garden().harvests.seed_carrot, garden().wateredHarvests.seed_carrot]).toEqual([
    2, 1, 1,
  ])
})

test('rain helps a little each time, up to the limit of the day', () => {
  state.plots[0] = plot('seed_carrot', 0)
  // The bonus is the time beyond normal speed: 1200 ms at 1.35 give 1200 × 0.35 = 420 ms.
  const rain = (day: string) => act({ type: 'rain', day, ms: 1200, factor: 1.35 })
  expect(rain('a')).toEqual({ bonus: 420 })
  // With the first call this makes 501 × 420 = 210,420 ms, more than the 180,000 allowed for a
  // day. A new day key opens a fresh allowance.
  for (let i = 0; i < 500; i++) rain('a')
  expect(state.plots[0]?.rainBonus).toBe(180_000)
  expect(rain('b')).toEqual({ bonus: 420 })
})

test('two ripe neighbours are bred into a new crop', () => {
  garden().harvests = { seed044_honigklee: 8, seed044_regenbohne: 8 }
  const parents = () => {
    state.plots[0] = plot('seed044_honigklee', DAY)
    state.plots[3] = plot('seed044_regenbohne', DAY)
  }
  parents()
  const start = { type: 'breedStart', recipe: 'tautomate', index: 0, partner: 3, operationId: 'x' } as const
  // The caller says what it believes to be in the partner's plot. It claims an empty one while a
  // plant stands there, so the action is refused as outdated.
  expect(() => act({ ...start, expectedPartner: null })).toThrow('GARDEN044_STALE')
  expect(() => act({ ...start, index: 1 })).toThrow('GARDEN044_BREED')
  act(start)
  // Either of the two plots may be named to finish; here it is the partner's, not the one that the
  // breeding was started from.
  expect(() => act({ type: 'breedFinish', index: 3 })).toThrow('GARDEN044_NOT_READY')
  // Plots that are breeding take no water, so the 48 hours can't be shortened this way.
  expect(act({ type: 'water', day: 'a' })).toMatchObject({ plots: 0 })
  act({ type: 'breedFinish', index: 3 }, NOW + 48 * HOUR)
  expect(state.plots).toEqual([null, null, null, null, null, null])
  expect(state.inv.seed044_tautomate).toBe(2)
  expect(garden().discovered.seed044_tautomate).toBe(true)
})

test.each([
  [{ type: 'harvest', index: 5 }, 'SLOT'],
  [{ type: 'harvest', index: 0, expected: { seed: 'seed_apple', at: 1 } }, 'STALE'],
  [{ type: 'plant', index: 0, seed: 'seed_carrot' }, 'PLANT'],
  [{ type: 'plant', index: 0, seed: '__proto__' }, 'PLANT'],
  [{ type: 'cook', recipe: 'c007_shell', quantity: 100 }, 'RECIPE'],
  [{ type: 'cook', recipe: 'c007_shell', quantity: 1 }, 'INGREDIENTS'],
  [{ type: 'claim', seed: 'seed_gold' }, 'SEED'],
  [{ type: 'claim', seed: 'seed044_honigklee' }, 'LOCKED'],
  [{ type: 'unlockPlot', index: 3 }, 'SLOT'],
  [{ type: 'dance', index: 0 }, 'NOT_READY'],
  [{ type: 'water', day: 'x'.repeat(41) }, 'DAY'],
  [{ type: 'rain', day: 'a', ms: 1, factor: 11 }, 'RAIN'],
  [null, 'ACTION'],
])('refuses %j and leaves the state alone', (action, word) => {
  // Five trips to the beach open `c007_shell`. The rows that cook it thus fail for their quantity
  // or their ingredients and not because the dish is still closed.
  garden().expeditions.beach = 5
  const before = JSON.stringify(state)
  expect(() => act(action as never)).toThrow(`GARDEN044_${word}`)
  // The whole state is compared as text, so even a small change made before the error was thrown
  // would show. The name `__proto__` is among the rows because a careless lookup would find it on
  // every object.
  expect(JSON.stringify(state)).toBe(before)
})

test('cooking and the fifth plot take coins and ingredients', () => {
  garden().expeditions.beach = 5
  Object.assign(state.inv, { strawberry: 3, apple: 2 })
  expect(act({ type: 'cook', recipe: 'c007_shell', quantity: 2 })).toMatchObject({ quantity: 2 })
  expect(state.inv).toMatchObject({ strawberry: 1, apple: 0, c007_shell: 2 })
  act({ type: 'unlockPlot', index: 4 })
  // Two portions cost 8 coins and the plot 1500, which leaves 492. Each portion also took one
  // strawberry and one apple.
  expect([state.coins, state.plot5]).toEqual([2000 - 8 - 1500, true])
  expect(() => act({ type: 'unlockPlot', index: 4 })).toThrow('GARDEN044_SLOT')
})

test('a won crop comes with two seeds, then again with every further step', () => {
  garden().harvests.seed_berry = 3
  garden().expeditions.forest = 5
  expect(act({ type: 'claim', seed: 'seed044_samtbeere' })).toMatchObject({ discovered: true })
  // The first claim marks the 5 trips made so far as used, so the count towards the next supply
  // starts at 0.
  expect(acquisition(state, 'seed044_samtbeere')).toMatchObject({ claimable: false, supplyProgress: 0 })
  garden().expeditions.forest = 13
  // 13 - 5 = 8 new trips at 4 for each supply give two. The claim after this uses up 4 of them and
  // leaves one.
  expect(acquisition(state, 'seed044_samtbeere').available).toBe(2)
  act({ type: 'claim', seed: 'seed044_samtbeere' })
  expect(acquisition(state, 'seed044_samtbeere').available).toBe(1)
})

const pet = (more: object) => ({ id: 'p1', sat: 90, cle: 90, ene: 90, poops: [], ...more })
const played = (more: object) => ({ onboarded: true, inv: {}, stats: {}, pets: [pet({})], ...more })
/**
 * Copies the state before observing, so the result is in the returned ledger only. A test that
 * wants to build on it must put it back into `state` itself.
 */
const seen = (before: object, next: object, cause = {}, time = NOW) => {
  const after = { ...JSON.parse(JSON.stringify(state)), ...next }
  observe(after, { ...before, unlocks: state.unlocks }, cause, time)
  return after.unlocks.garden044
}

// The rows mark both edges: at 79 a meal that adds 5 counts and one that adds 4 doesn't, while at
// 80 the pet isn't hungry enough, even with 20 more.
test.each([
  [79, 84, 1],
  [79, 83, 0],
  [80, 100, 0],
])('a meal that takes a pet from %i to %i counts %i times', (from, to, times) => {
  const before = played({ inv: { apple: 2 }, stats: { feeds: 1 }, pets: [pet({ sat: from })] })
  const fed = pet({ sat: to, nutrition: { lastFood: 'apple' } })
  const after = seen(before, played({ inv: { apple: 1 }, stats: { feeds: 2 }, pets: [fed] }))
  expect([after.care.feed, after.feedFoods.apple ?? 0, after.feedDays.length]).toEqual([times, times, times])
})

test('a trip counts once, and only when it was not called back', () => {
  const before = played({ exp: { petId: 'p1', dest: 'forest', start: NOW - HOUR, dur: HOUR } })
  const finish = { action: 'expedition-finish', recalled: false }
  expect(seen(before, played({ exp: null }), { ...finish, recalled: true }).expeditions).toEqual({})
  // Keeps the ledger that has noted the trip. Seeing the same trip end again must leave the count
  // at 1.
  state.unlocks.garden044 = seen(before, played({ exp: null }), finish)
  expect(seen(before, played({ exp: null }), finish).expeditions).toEqual({ forest: 1 })
})

test('a win together counts once for each match and player', () => {
  const id = (c: string) => c.repeat(36)
  const proof = {
    schema: 1,
    family: 'legacy',
    mode: 'cloudtandem',
    original: { game: 'cloudtandem', coop: true, success: null },
    rewardId: id('a'),
    matchId: id('b'),
    playerId: id('c'),
    lineId: id('d'),
  }
  expect(applyConfirmedCoop(state, proof, NOW)).toBe(true)
  expect(applyConfirmedCoop(state, proof, NOW)).toBe(false)
  // The same match and player under another mode adds nothing and is quietly turned down. An id
  // with capital letters is malformed and throws instead.
  expect(applyConfirmedCoop(state, { ...proof, mode: 'boop2' }, NOW)).toBe(false)
  expect(() => applyConfirmedCoop(state, { ...proof, matchId: id('A') }, NOW)).toThrow('COOP_PROOF')
  expect(garden().coop).toEqual({ cloudtandem: 1 })
})

test('content opens with its goals and stays open for players of old', () => {
  expect(contentLabel(state, 'c007_shell')).toBe('Strandausflüge 0/5')
  // The first decoration needs 3 harvests and 0 destinations. A goal of 0 is left out of the
  // label, so only the harvests appear.
  expect(contentLabel(state, 'c007_cushion', 'en')).toBe('Harvests 0/3')
  expect(contentAccess(state, 'apple')).toBe(true)
  const old = migrate({ onboarded: true, stats: { games: 30 }, owned: { c007_letter: 1 } }, { legacy: true })
  const open = contentIds.filter(id => contentAccess(old, id))
  expect(open).toHaveLength(9 + 3 * 3 + 1 + 6)
  expect(acquisition(old, 'seed_magic').discovered).toBe(true)
  // The four things come from four places: the older ledger, the storage of the world, an object
  // placed in it and the outfit of a pet. Beyond these the 99 games open nothing.
  const sorted = {
    onboarded: true,
    stats: { games: 99 },
    unlocks: { content042: 1, content007: { c007_soup: true } },
    w: { inv: { c007_basket: 1 }, place: { 'meadow|hof': [{ t: 'c007_tunnel' }] } },
    pets: [{ acc: ['c007_letter'] }],
  }
  migrate(sorted, { legacy: true })
  const kept = ['c007_soup', 'c007_letter', 'c007_basket', 'c007_tunnel']
  expect(contentIds.filter(id => contentAccess(sorted, id))).toEqual(kept)
  expect(noteOpen(undefined, sorted)?.content007).toEqual(Object.fromEntries(kept.map(id => [id, true])))
})

test('what is broken is mended part by part, and said once', () => {
  expect(repair(state)).toBeNull()
  const journal = Object.fromEntries(Array.from({ length: 193 }, (_, i) => [`e${i}`, i + 1]))
  // Days must not repeat and the newest two are kept, so 7 and 9 remain. Of the 193 journal
  // entries one has to go, as 192 is the limit. A negative count and an unknown crop are dropped.
  Object.assign(garden(), { feedDays: [5, 5, 7, 9], journal, harvests: { seed_apple: -1, x: 2 } })
  garden().discovered.seed044_freundschaftserbse = true
  state.plots = [
    { seed: 'seed_apple', at: 5 },
    { seed: 'seed044_tautomate', at: 1, breedId: 'b', recipe: 'tautomate', partner: 2, readyAt: 9 },
    { seed: 'seed044_tautomate', at: 1, breedId: 'b', recipe: 'tautomate', partner: 1, readyAt: 8 },
    { seed: 'nothing', at: 1 },
  ] as never
  // Text becomes a number and fractions are cut off; 0.4 becomes nothing and loses its entry. The
  // soup keeps its 2.5, since this repair mends only the stock of the garden.
  Object.assign(state.inv, { seed_apple: '12', seed_berry: 2.5, seed_carrot: 0.4, c007_soup: 2.5 })
  expect(() => validate(state)).toThrow('GARDEN044_SCHEMA')
  expect(repair(state)).toEqual({ parts: ['garden', 'plots', 'inventory'] })
  expect(garden()).toMatchObject({ feedDays: [7, 9], harvests: {} })
  expect(garden().discovered).not.toHaveProperty('seed044_freundschaftserbse')
  expect(Object.keys(garden().journal)).toHaveLength(192)
  expect(state.plots).toEqual([{ seed: 'seed_apple', at: 5 }, null, null, null, null, null])
  expect(state.inv).toEqual({ seed_apple: 12, seed_berry: 2, c007_soup: 2.5 })
  // One mark lists the mended parts and the other stands for the notice, so the player is told
  // only once.
  expect(state.redeemed).toEqual(['repair063:garden044:garden+plots+inventory', 'repair063:garden044:notice'])
  expect(validate(state)).toBe(true)
})

test('every recipe and yield names something that exists', () => {
  for (const { yield: items } of Object.values(catalog)) expect(items.length).toBeGreaterThan(0)
  // Recipes name crops without the prefix of their seeds, so it is added before they are looked
  // up.
  const needed = Object.values(recipes).flatMap(({ requires }) => requires.map(crop => `seed044_${crop}`))
  for (const seed of needed) expect(seedIds).toContain(seed)
})
