/*
 * Tries the garden rules on states that have gone through load, so the repair of saved data runs
 * before each test begins. The clock stands at START until a test moves it, which makes ripening
 * exact to the minute. The tests cover which garden is shown, what opens by itself, the signature
 * plant's cycle, and plots planted in the future.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { healState } from '../care/rules/pet'
import { DAY, MIN } from '../core/time'
import { type GameState, S, setState } from '../state/game-state'
import { defaultState, load } from '../state/load'
import type { PetRecord } from '../state/records'
import { installFields } from '../state/test-fields'
import { stage } from './actions'
import { activeGarden, isRipe, minutesLeft, pickSignature, refreshUnlocks, unlock } from './owned-gardens'

installFields()
// Faking Date alone leaves the real timers running.
vi.useFakeTimers({ toFake: ['Date'] })

const START = Date.parse('2026-05-01T12:00:00')
const entered = (gardens: object) =>
  load(JSON.stringify({ ...defaultState(), v: 4, onboarded: true, gardens }))!

beforeEach(() => {
  vi.setSystemTime(START)
  setState(entered({}))
})

test.each([
  ['nothing yet', {}, 'meadow'],
  ['an owned one', { active: 'dorf', owned: { dorf: 1 } }, 'dorf'],
  ['one of others', { active: 'dorf', owned: {} }, 'meadow'],
  ['no garden at all', { active: 'constructor', owned: { constructor: 1 } }, 'meadow'],
])('who has chosen %s sees a garden of their own', (_, gardens, shown) => {
  // The repair falls back to meadow twice over: dorf is a world but not owned here, and
  // constructor is owned but no world.
  setState(entered(gardens))
  expect(activeGarden()).toBe(shown)
  expect(S.gardens!.owned.meadow).toBe(1)
})

test('gardens open by themselves, once, and only when they are earned', () => {
  refreshUnlocks()
  expect(Object.keys(S.gardens!.owned)).toEqual(['meadow'])
  // Enough games alone don't open lichtung; the world itself must be owned too, as the next lines
  // show.
  S.stats.games = 25
  refreshUnlocks()
  expect(S.gardens!.owned.lichtung).toBeUndefined()
  S.w!.owned.lichtung = 1
  S.events003!.claims['second-bloom:2026'] = 1
  S.login120!.complete = true
  refreshUnlocks()
  expect(S.gardens!.unlocks).toEqual({
    meadow: 'starter',
    lichtung: 'playtime',
    dorf: 'event',
    insel: 'login120',
  })
  // In turn: owned already, no such world, and a garden without a milestone that opens on request.
  expect([unlock('dorf'), unlock('mars'), unlock('bucht')]).toEqual([false, false, true])
})

test('a signature plant ripens for twenty minutes and does the pet good', () => {
  S.pets = [{ id: 'a', joy: 99 } as PetRecord]
  // The refusal also plants: the first look sets the plant's time to START, from which the rest is
  // counted.
  expect(pickSignature('meadow')).toBe(false)
  // Half a minute is left, which rounds up to 1.
  vi.setSystemTime(START + 19.5 * MIN)
  expect([isRipe('meadow'), minutesLeft('meadow')]).toEqual([false, 1])
  vi.setSystemTime(START + 20 * MIN)
  // The entries are evaluated in order: 99 + 3 is held at 100, and the second pick finds a plant
  // that has just begun anew.
  expect([pickSignature('meadow'), S.pets[0].joy, pickSignature('meadow')]).toEqual([true, 100, false])
  expect(S.gardens!.signature.meadow).toEqual({ at: START + 20 * MIN, harvests: 1 })
})

test.each<[string, () => GameState['plots']]>([
  ['is opened anew', () => load(JSON.stringify(S))!.plots],
  [
    'goes on',
    () => {
      healState()
      return S.plots
    },
  ],
])('what was planted at a wrong date grows from today on when the game %s', (_when, goOn) => {
  // 1e12 milliseconds are almost 32 years ahead.
  const at = START + 1e12
  const bred = { seed: 'seed044_tautomate', at, breedId: 'x', recipe: 'tautomate', readyAt: at + 2 * DAY }
  S.plots = [{ seed: 'seed_carrot', at }, null, null, { ...bred, partner: 4 }, { ...bred, partner: 3 }, null]
  const plots = goOn()!
  const stages = (time: number) => plots.map(plot => plot && stage(plot, time))
  // The carrot is ready after a day, but the bred pair needs two, so readyAt has to move along
  // with the planting time.
  expect(stages(START + DAY)).toEqual(['ready', null, null, 'young', 'young', null])
  expect(stages(START + 2 * DAY)).toEqual(['ready', null, null, 'ready', 'ready', null])
})
