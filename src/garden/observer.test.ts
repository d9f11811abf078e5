/*
 * Tests how care and journeys into the depths are counted from the difference between two states.
 * The first tests build both states by hand and pass them to observe with a fixed time. The later
 * ones change the live state and call save on a test device, so the counting runs as part of a
 * real write. Each test begins with a new device and a freshly loaded state.
 */
import { beforeEach, expect, test } from 'vitest'
import { HOUR } from '../core/time'
import { type GameState, S, setState } from '../state/game-state'
import { defaultState, load } from '../state/load'
import { setEntered } from '../state/playing'
import { save } from '../state/save'
import { SAVE_KEY } from '../state/save-port'
import { testDevice } from '../state/test-device'
import { installFields } from '../state/test-fields'
import { type GardenJournal, migrate } from './model'
import { observe, watchWrites } from './observer'

installFields()
// Called once for the whole run, since every call adds another counting layer around commit.
watchWrites()

const NOW = 1_900_000_000_000
/**
 * Nothing is lacking by default, so each test names just the values it is about.
 */
const pet = (more = {}) => ({
  id: 'p1',
  species: 'mopsi',
  sat: 90,
  cle: 90,
  ene: 90,
  poops: [],
  sleepSince: 0,
  ...more,
})
/**
 * Onboarded, because observe ignores a state that is not.
 */
const played = (more = {}): Record<string, unknown> =>
  migrate({ onboarded: true, inv: {}, stats: {}, pets: [pet()], ...more })
const ledgerOf = (state: object) => (state as GameState).unlocks!.garden044 as GardenJournal

function seen(before: object, next: object, time = NOW): GardenJournal {
  const after = played(next)
  observe(after, played(before), {}, time)
  return ledgerOf(after)
}

test.each([
  ['tired, and awake refreshed', { ene: 69 }, { ene: 70 }, 1],
  ['tired, and awake too early', { ene: 50 }, { ene: 69 }, 0],
  ['four hours long', { ene: 90, sleepSince: NOW - 4 * HOUR }, { ene: 95 }, 1],
  ['a short nap', { ene: 90, sleepSince: NOW - HOUR }, { ene: 95 }, 0],
])('a pet that slept %s', (_how, asleep, awake, rests) => {
  // The need is gone in all four cases, because the pet is awake afterwards.
  const { care, sleepNeeds } = seen(
    { pets: [pet({ sleeping: true, ...asleep })] },
    { pets: [pet({ sleeping: false, ...awake })] },
  )
  expect([care.rest, sleepNeeds]).toEqual([rests, {}])
})

test('tidying up counts as cleaning, and a won journey into the depths counts once', () => {
  const run = { dungeon: 'grotte', runId: 'run-1', tier: 3 }
  const before = {
    stats: { cleans: 1 },
    pets: [pet({ poops: [1] })],
    _localDepth04: run,
    tiefen: { runs: 4 },
  }
  const after = { stats: { cleans: 2 }, tiefen: { runs: 5 } }
  const ledger = seen(before, after)
  expect([ledger.care.clean, ledger.depths, ledger.depthBest]).toEqual([1, { grotte: 1 }, { grotte: 3 }])
  // The ledger already remembers run-1, so the same win adds nothing.
  expect(seen(before, { ...after, unlocks: { garden044: ledger } }).depths).toEqual({ grotte: 1 })
  // Without a rise in the number of runs there is no win to count.
  expect(seen(before, { ...after, tiefen: { runs: 4 } }).depths).toEqual({})
})

let device: ReturnType<typeof testDevice>
const stored = () => JSON.parse(device.cells.get(SAVE_KEY)!) as GameState

/**
 * Leaves all the traces a counted meal needs: a fuller pet, a higher feeds count, one apple less
 * and the name of the food.
 */
function eat(from: number): void {
  S.pets[0].sat = Math.min(100, from + 20)
  S.stats.feeds++
  S.inv.apple--
  S.pets[0].nutrition = { lastFood: 'apple' } as never
}

beforeEach(() => {
  device = testDevice()
  setEntered(true)
  const fresh = { ...defaultState(), onboarded: true, inv: { apple: 9 }, pets: [pet({ sat: 40 })] }
  device.cells.set(SAVE_KEY, JSON.stringify(fresh))
  setState(load())
})

test('every stored meal of a hungry pet is counted, once', () => {
  eat(40)
  expect([save(), ledgerOf(stored()).care.feed]).toEqual([true, 1])
  expect([save(), ledgerOf(stored()).care.feed]).toEqual([true, 1])
  // Saved while hungry, so that the next meal is measured from 30.
  S.pets[0].sat = 30
  save()
  eat(30)
  device.full = true
  // A failed write leaves the count at 1 and the comparison state unmoved; the meal is counted
  // when a save succeeds again.
  expect([save(), save(), ledgerOf(S).care.feed]).toEqual([false, false, 1])
  device.full = false
  expect([save(), ledgerOf(stored()).care.feed]).toEqual([true, 2])
})

test('what cannot be counted never costs a save', () => {
  // This id is no valid pet id, so the tired sleeper must be passed over without an error.
  Object.assign(S.pets[0], { id: 'a.b', sleeping: true, ene: 10 })
  expect(save()).toBe(true)
  Object.assign(S, { _localDepth04: { dungeon: 'grotte', runId: 'x', tier: 'deep' } })
  expect(save()).toBe(true)
  S.tiefen.runs++
  S.coins = 7
  // The coins show that the write went through although the tier was no number.
  expect([save(), stored().coins, ledgerOf(stored()).depths]).toEqual([true, 7, {}])
})
