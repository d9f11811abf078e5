/*
 * Drives the journal through changes of a loaded game: a case alters the first pet or the
 * statistics, hands the states before and after to observe, and reads back what was noted. The
 * later cases turn such notes into badges and eggs, then reload the game with journals in other
 * forms. The state is rebuilt before each test, but within one test it carries on, so the order of
 * the steps there matters.
 */
import { beforeEach, expect, test } from 'vitest'
import type { PlainMap } from '../core/numbers'
import { HOUR, now } from '../core/time'
import type { GameState } from '../state/game-state'
import { defaultState, load } from '../state/load'
import { installFields } from '../state/test-fields'
import { claimBadge, claimEgg, current, ensure, observe } from './task-journal'

installFields()

let state: GameState
const pet = { id: 'a', species: 'mopsi', sat: 90, cle: 90, ene: 90, joy: 50, bond: 0 }

beforeEach(() => {
  state = load(JSON.stringify({ ...defaultState(), onboarded: true, pets: [pet] }))!
})

/** Stores the game once more after a change, and answers what the journal then holds. */
function after(before: PlainMap, next: PlainMap, stats: PlainMap = {}, cause: PlainMap = {}) {
  Object.assign(state.pets[0], before)
  // The old state must be a deep copy: were it the same objects, the values assigned next would
  // change both sides and no rise could be seen.
  const old = structuredClone(state)
  Object.assign(state.pets[0], next)
  Object.assign(state.stats, stats)
  observe(state, old, cause)
  return ensure(state)
}

test.each([
  ['a meal that helps', { sat: 79 }, { sat: 84 }, { feeds: 1 }, 'feed', true],
  ['a meal for a full pet', { sat: 80 }, { sat: 90 }, { feeds: 1 }, 'feed', undefined],
  ['a tiny snack', { sat: 70 }, { sat: 74 }, { feeds: 1 }, 'feed', undefined],
  ['a bath', { cle: 20 }, { cle: 100 }, { cleans: 1 }, 'clean', true],
  ['a good sleep', { sleeping: true, ene: 60 }, { sleeping: false, ene: 70 }, {}, 'rest', true],
  ['a sleep cut short', { sleeping: true, ene: 60 }, { sleeping: false, ene: 69 }, {}, 'rest', undefined],
  [
    'a long nap',
    { sleeping: true, ene: 80, sleepSince: now() - 5 * HOUR },
    { sleeping: false },
    {},
    'rest',
    true,
  ],
] as const)('%s', (_name, before, next, stats, need, noted) => {
  // A need that was not met leaves no entry, hence undefined and not false. The rows lie close to
  // the bounds: a meal at 79 counts and one at 80 does not, ten points of sleep count and nine do
  // not.
  expect(after(before, next, stats).care[need]).toBe(noted)
})

test('an answer counts when it made the pet glad', () => {
  // All three calls answer the same questions object, compared once they have run. That it holds
  // glad alone shows that the answer without more joy and the one with 65 characters left nothing.
  const answer = (joy: number, question: string) =>
    after({ joy: 50 }, { joy }, {}, { action: 'question-answer', question }).questions
  expect([answer(50, 'sad'), answer(55, 'x'.repeat(65)), answer(55, 'glad')]).toEqual([
    expect.anything(),
    expect.anything(),
    { glad: true },
  ])
})

/**
 * Raises the number of games on each call, so a repeated run can be refused for its id alone.
 */
const round = (game: string, runId: string, terminal: PlainMap) =>
  after(
    {},
    {},
    { games: (state.stats.games ?? 0) + 1 },
    { action: 'solo-award', game, runId, result: { win: true, terminal } },
  ).games

test('rounds count once, and the perfect ones twice', () => {
  const pairs = { pairs: 8, found: 8, count: 16, done: 16 }
  expect(round('memory', 'r1', { ...pairs, moves: 9 })).toMatchObject({ memory: 1, perfectMemory: 0 })
  expect(round('memory', 'r1', { ...pairs, moves: 8 })).toMatchObject({ memory: 1, perfectMemory: 0 })
  expect(round('memory', 'r2', { ...pairs, moves: 8 })).toMatchObject({ memory: 2, perfectMemory: 1 })
  const way = { size: 5, goal: 24, pos: 24, remaining: 0, budget: 14 }
  expect(round('pfotenlotse', 'r3', { ...way, steps: 15 }).route).toBe(0)
  expect(round('pfotenlotse', 'r4', { ...way, steps: 14 }).route).toBe(1)
})

test('badges and eggs are given once, and only for what was reached', () => {
  const journal = ensure(state)
  Object.assign(journal.care, { feed: true })
  Object.assign(journal.games, { memory: 1 })
  // With care, memory and one depth, three goals of the first tier are reached; the two life
  // stages below bring the fourth, which the legendary egg needs.
  state.tiefen.best = { wurzel: 1 }
  expect(claimEgg(state, 'legendary', current(state))).toBe(false)
  state.petIndex.facts.stages = { baby: true, kid: true }
  expect(claimBadge(state, 'care-0', current(state))).toBe(true)
  expect(claimBadge(state, 'care-0', current(state))).toBe(false)
  expect(claimBadge(state, 'garden-0', current(state))).toBe(false)
  expect(claimEgg(state, 'legendary', current(state))).toBe(true)
  expect(state.login120!.pendingEgg).toEqual({ kind: 'legendary', day: 'tasks042-legendary' })
  expect(claimEgg(state, 'legendary', current(state))).toBe(false)
})

test('a journal of a newer game is kept, but not read; one in no form at all begins anew', () => {
  const withJournal = (schema: unknown) =>
    load(JSON.stringify({ ...state, unlocks: { tasks042: { schema, claims: { 'care-0': true } } } }))!
  const newer = withJournal(2)
  const rows = current(newer)
  expect(rows.some(({ claimed }) => claimed)).toBe(false)
  for (const { id } of rows) expect(claimBadge(newer, id, rows)).toBe(false)
  expect(newer.unlocks!.tasks042).toEqual({ schema: 2, claims: { 'care-0': true } })
  // The broken schema becomes 1 on loading, while the claim beside it survives.
  expect(current(withJournal('<b>')).find(({ id }) => id === 'care-0')).toMatchObject({ claimed: true })
})
