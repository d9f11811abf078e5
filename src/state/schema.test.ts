/*
 * Checks that old or damaged states come out in the shape the game's rules rely on. migrationState
 * is given objects directly, while load gets the text of a save and answers null where that is no
 * save. The clock stands still at NOW, so expected times can be written as distances from it. The
 * saved fields have to be installed before the first test, since migrationState works through the
 * fields that were added.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { DAY, MIN } from '../core/time'
import type { GameState } from './game-state'
import { defaultState, load } from './load'
import { migrationState } from './schema'
import { installFields } from './test-fields'

const NOW = 1_900_000_000_000

installFields()
beforeEach(() => void vi.useFakeTimers({ now: NOW }))
afterEach(() => void vi.useRealTimers())

const pets = (count: number) => Array.from({ length: count }, () => ({ species: 'mopsi' }))
/**
 * Entry t0 has the time 0, t1 the time 1 and so on: the higher the number, the newer the entry.
 */
const ledger = (entries: number) =>
  Object.fromEntries(Array.from({ length: entries }, (_, i) => [`t${i}`, i]))

// Seven pets turn an activeIdx of 9 into 6, the last valid index. A lock of an hour shrinks to
// five minutes from its start: begun at NOW - 2 min, it ends at NOW + 3 min.
test.each<[string, object, object]>([
  [
    'a game from before difficulties could be locked',
    { onboarded: true, created: 7, mode: 'hard' },
    { mode: 'hard', modeLock: { locked: true, value: 'hard', at: 7 }, modeLocked: true, modeLockedAt: 7 },
  ],
  [
    'a game that has not begun',
    { mode: 'odd' },
    { mode: 'standard', modeLock: { locked: false, value: '', at: 0 } },
  ],
  [
    'a large family',
    { pets: pets(7), activeIdx: 9 },
    { platz2: true, platz3: true, platz4: true, activeIdx: 6 },
  ],
  [
    'a long lock',
    { activeSwitchAt: NOW - 2 * MIN, activeSwitchUntil: NOW + 58 * MIN },
    { activeSwitchAt: NOW - 2 * MIN, activeSwitchUntil: NOW + 3 * MIN },
  ],
  ['a lock without a start', { activeSwitchUntil: NOW + 40 * MIN }, { activeSwitchUntil: NOW + 5 * MIN }],
  [
    'a lock that is over',
    { activeSwitchAt: 5, activeSwitchUntil: NOW },
    { activeSwitchAt: 0, activeSwitchUntil: 0 },
  ],
  [
    'the older calendar',
    { cal: { day: 200, last: 'a' } },
    { login120: { day: 120, lastClaim: 'a', complete: true } },
  ],
  [
    'a calendar day as a text',
    { login120: { day: '12' } },
    { login120: { day: 12, lastClaim: '', complete: false } },
  ],
  ['half a star', { perfectStarCarry0032: true }, { perfectStarCarry0032: 0 }],
])('%s is brought up to date, once', (_what, old, today) => {
  const state = migrationState({ ...old }) as GameState
  expect(state).toMatchObject({ v: 4, ...today })
  // migrationState changes and returns the object it is given. Without this copy the second run
  // would be compared with itself and could not fail.
  const before = structuredClone(state)
  expect(migrationState(state)).toEqual(before)
})

test('a ledger keeps its newest entries', () => {
  const { tx } = migrationState({
    tx: { recent: { ...ledger(200), odd: 'x' }, matches: ledger(130) },
  }) as never as GameState
  // 201 entries shrink to 192, so nine go: t0 to t7, and `odd`, which has no number for a time.
  expect([Object.keys(tx.recent).length, Object.keys(tx.matches).length]).toEqual([192, 128])
  expect(tx.recent).toHaveProperty('t199')
  expect(tx.recent).not.toHaveProperty('odd')
})

test.each<[string, object, object]>([
  ['numbers that are none', { coins: '9', pity: -3, gen: 0 }, { coins: 0, pity: 0, gen: 1 }],
  ['work hours', { work: { on: true, von: 99, bis: -3 } }, { work: { on: true, von: 47, bis: 0 } }],
  [
    'four plots',
    { plots: [null, { seed: 'seed_apple', at: 5 }, null, 0] },
    { plots: [null, { at: 5 }, null, null, null, null] },
  ],
  [
    'a blanket',
    { owned: {}, inv: { blanket: 3 } },
    { owned: { blanket: 1, brutplatz: 1 }, inv: { blanket: 3 } },
  ],
  ['an owned blanket', { owned: { blanket: 1 } }, { inv: { blanket: 1 } }],
  [
    'an unknown species',
    { pets: [{ species: 'toString' }, { species: 'boo' }] },
    { pets: [{ species: 'boo' }] },
  ],
  ['a place in the north', { lat: 60, tzAdj: 'x' }, { lat: 60 }],
  [
    'older badges',
    { moreBadges: { unread: { album: true } } },
    { moreBadges: { album: true, weekly: false } },
  ],
])('%s are mended on loading', (_what, old, sound) => {
  // The spread replaces whole top-level fields, so a nested map such as `work` arrives just as the
  // row spells it.
  const state = load(JSON.stringify({ ...defaultState(), created: NOW - DAY, ...old }))
  expect(state).toMatchObject(sound)
})

test.each(['', '{}', '[]', 'null', '{"v":0}', '{"v":4'])('%j is no save', text => {
  expect(load(text)).toBeNull()
})
