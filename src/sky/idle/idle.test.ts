/*
 * Checks how strongly the pet is drawn to its idle scenes, which questions it asks, how finds are
 * counted by day, and whether the texts fit together. Before each test the clock is set to noon
 * UTC on a fixed day and the game state is made anew, so no answer or find carries over. The tests
 * about days then move that clock themselves.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { SPECIES } from '../../art/species'
import { playerText } from '../../shell/player-text'
import { setState } from '../../state/game-state'
import { defaultState } from '../../state/load'
import type { PetRecord } from '../../state/records'
import { installFields } from '../../state/test-fields'
import { POOL, TALK2 } from './lines'
import { countFind, findsToday, rememberAnswer } from './memory'
import { QCAT, qaPickFor } from './questions'
import { choices } from './weights'

// Runs once while the module loads, and so before beforeEach makes its first default state.
// rememberAnswer writes into S.qa and needs that field to be there.
installFields()

beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2026-06-10T12:00:00Z') })
  setState(defaultState())
})

/**
 * The cast hides that only four fields are filled in. Code under test that reads another field of
 * the record gets undefined, unless the test passes it in more.
 */
const pet = (more: Partial<PetRecord> = {}) =>
  ({ species: 'mopsi', stage: 'adult', joy: 70, ene: 80, ...more }) as PetRecord
const day = { phase: 'noon', night: false } as const
const night = { phase: 'night', night: true } as const

/**
 * Gives all weights listed for a scene, in order. A scene that is absent gives [], one that is
 * listed but unwanted gives [0], and one listed twice gives both, as with the nap of a tired
 * senior: [10, 16].
 */
const weight = (scene: string, list: [string, number][]) =>
  list.filter(([id]) => id === scene).map(([, kg]) => kg)

test.each([
  ['dance', pet(), 'sun', day, [16]],
  ['dance', pet({ joy: 50 }), 'sun', day, [4]],
  ['grumble', pet({ species: 'grummel' }), 'sun', day, [18]],
  ['sunbathe', pet(), 'heat', day, [15]],
  ['sunbathe', pet(), 'rain', day, [0]],
  ['puddle', pet(), 'rain', day, [12]],
  ['stargaze', pet(), 'cloud', night, [16]],
  ['stargaze', pet(), 'snow', night, [0]],
  ['nap', pet({ stage: 'senior', ene: 40 }), 'sun', day, [10, 16]],
  ['babble', pet({ stage: 'baby' }), 'sun', day, [18]],
  ['askYou', pet(), 'sun', day, [24]],
] as const)('how much the pet would like to %s', (scene, who, weather, sun, kg) => {
  expect(weight(scene, choices(who, true, weather, sun))).toEqual(kg)
})

test('a tired player is asked again on another day, and nobody twice the same', () => {
  const state = defaultState()
  // The pick is random, so 400 draws are gathered into a set; this makes it very unlikely that a
  // possible question is missed when the whole set is compared.
  const ids = (hour: number) => new Set(Array.from({ length: 400 }, () => qaPickFor(state, hour)?.id))
  expect(ids(3)).toEqual(new Set(['likeme', 'sing', 'proud', 'plans', 'hug']))
  // qaPickFor reads state while rememberAnswer writes to S, so the test needs this very object to
  // be the current state.
  setState(state)
  rememberAnswer('howare', 'tired')
  expect(ids(12)).not.toContain('howare')
  expect(ids(12)).not.toContain('howare_fu')
  // One hour into the next UTC day, so utcDay no longer equals the day kept with the answer. Now
  // the follow-up is due, and it displaces the five questions found at hour 3 above.
  vi.setSystemTime(new Date('2026-06-11T01:00:00Z'))
  expect(ids(3)).toEqual(new Set(['howare_fu']))
  // Only the last answer is kept, so this one overwrites 'tired', and the first question may come
  // up again.
  rememberAnswer('howare_fu', 'yes')
  expect(ids(12)).toContain('howare')
})

test('treasures are counted by day', () => {
  countFind()
  countFind()
  expect(findsToday()).toBe(2)
  // Nothing clears the count at midnight: the stored date no longer matches, and findsToday
  // therefore gives 0.
  vi.setSystemTime(new Date('2026-06-12T12:00:00Z'))
  expect(findsToday()).toBe(0)
})

test('every species has its talks, in both languages', () => {
  // TALK2 has plain string keys, so it is this comparison that notices a species without talks, or
  // talks without a species.
  expect(Object.keys(TALK2).sort()).toEqual(Object.keys(SPECIES).sort())
  for (const { de, en } of [...Object.values(POOL), ...QCAT.map(({ opts }) => ({ de: opts, en: opts }))])
    expect(en).toHaveLength(de.length)
})

// The lines are taken by position, which differs between the languages: idle 1 in German, but 5 in
// English. Whoever reorders a pool or the questions has to adjust the indexes here.
test('lines to the player by name are the ones that get the name', () => {
  const lines = [
    ...[POOL.idle.de[1], POOL.idle.en[5], POOL.morning.de[0], POOL.morning.en[0]],
    ...[QCAT[0].q.de, QCAT[0].q.en, QCAT[2].q.de, QCAT[2].q.en],
  ]
  for (const line of lines) expect(playerText(line)).not.toBe(line)
})
