/*
 * Hands `merge` a common base and what two writers made of it, and compares the single result. The
 * cases go from whole states through bare lists to presents that both sides received.
 */
import { expect, test } from 'vitest'
import { merge } from './merge'

/**
 * Lies above 1e11, so `merge` takes it for a time and keeps the later one instead of adding
 * differences.
 */
const NOW = 1_900_000_000_000
const state = (more = {}) => ({
  coins: 10,
  lastSeen: NOW,
  inv: { apple: 3 },
  pets: [{ id: 'a', name: 'Lotta', sat: 50, poops: [1] }, { id: 'b' }],
  ...more,
})

test('what two pages did stands in one state', () => {
  const mine = state({
    coins: 7,
    lastSeen: NOW + 5,
    inv: { apple: 3, cake: 1 },
    pets: [{ id: 'a', name: 'Lotta', sat: 49.99, poops: [] }, { id: 'b', sat: 49 }, { id: 'c' }],
  })
  const theirs = state({
    coins: 12,
    lastSeen: NOW + 9,
    inv: { apple: 2 },
    pets: [{ id: 'a', name: 'Lotte', sat: 70, poops: [1] }],
  })
  // Coins: 12 + (7 - 10) = 9. The `sat` of 49.99 is only 0.01 below the base, so 70 holds. Pet b
  // is gone from `theirs` and stays gone despite its change.
  expect(merge(state(), mine, theirs)).toEqual({
    coins: 9,
    lastSeen: NOW + 9,
    inv: { apple: 2, cake: 1 },
    pets: [{ id: 'a', name: 'Lotte', sat: 70, poops: [] }, { id: 'c' }],
  })
})

test('whoever did nothing changes nothing', () => {
  const changed = state({ coins: 1, pets: [] })
  expect(merge(state(), state(), changed)).toEqual(changed)
  expect(merge(state(), changed, state())).toEqual(changed)
})

// Beds keep their places because each list still has an entry where the base has it. In the full
// diary none does, though the lengths agree, so entries are merged and the dropped a stays out.
test.each([
  ['a diary, newest first', ['b', 'a'], ['c', 'b', 'a'], ['d', 'b', 'a'], ['c', 'd', 'b', 'a']],
  ['codes, newest last', [1, 2], [1, 2, 3], [2], [2, 3]],
  [
    'beds',
    [{ s: 1 }, { s: '' }, {}],
    [{ s: 1 }, { s: 2 }, {}],
    [{ s: '' }, { s: '' }, {}],
    [{ s: '' }, { s: 2 }, {}],
  ],
  ['counts', [1, 1], [2, 1], [1, 4], [2, 4]],
  ['a full diary', ['b', 'a'], ['c', 'b'], ['d', 'b'], ['c', 'd', 'b']],
])('%s: what both have written stays', (_what, base, mine, theirs, both) => {
  expect(merge(base, mine, theirs)).toEqual(both)
})

test.each<[string, object, object]>([
  ['a festival', {}, { evtSeen: { xmas: '2026' } }],
  ['the present of the day', { tx: { recent: {} } }, { tx: { recent: { 'login-day:5': NOW } } }],
])('%s that came on both pages brings its presents once', (_what, before, after) => {
  const base = { coins: 10, ...before }
  const merged = merge(base, { coins: 33, ...after }, { coins: 30, ...after })
  expect(merged).toEqual({ coins: 33, ...after })
  // Without a shared note both gains count: 30 + 23 = 53.
  expect(merge(base, { ...base, coins: 33 }, { ...base, coins: 30 })).toMatchObject({ coins: 53 })
})
