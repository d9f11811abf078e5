/*
 * Adds two fields to the row list that the tests share, one with a fresh value and a place in the
 * shared copy, one with a repair alone, and follows them through new games, loading and saving.
 * The rows go in once, before the first test runs. The spies serve `kites` as upkeep and check.
 */
import { expect, test, vi } from 'vitest'
import { addFields, ifLike } from './fields'
import { type GameState, S, setState } from './game-state'
import { defaultState, load } from './load'
import { setEntered } from './playing'
import { PetOriginalStateImport } from './projection'
import { save } from './save'
import { saveStore } from './save-port'
import { testDevice } from './test-device'
import { installFields } from './test-fields'

declare module './game-state' {
  interface GameState {
    kites?: { red: number; name: string }
    kiteDay?: string
  }
}

const look = vi.fn()
const tidy = vi.fn((kites: unknown) => kites as GameState['kites'])

installFields()
addFields({
  kites: { fresh: () => ({ red: 1, name: '' }), upkeep: tidy, check: look, shared: 1000 },
  kiteDay: { repair: ifLike('') },
})

/**
 * Passes text, since `load` turns to the stored save for anything that isn't a string.
 */
const loaded = (more: object) => load(JSON.stringify({ ...defaultState(), ...more }))!

test('one row gives a field its fresh value, its repair and its place in the shared copy', () => {
  expect(defaultState()).toMatchObject({ kites: { red: 1, name: '' } })
  expect('kiteDay' in defaultState()).toBe(false)
  // `red` is text where the fresh value has a number, so 1 replaces it; the missing `name` becomes
  // empty, and `more` stays because the example doesn't know it.
  expect(loaded({ kites: { red: '<b>', more: 2 }, kiteDay: 7 })).toMatchObject({
    kites: { red: 1, name: '', more: 2 },
  })
  expect(loaded({ kites: [], kiteDay: 'today' })).toMatchObject({ kites: { red: 1 }, kiteDay: 'today' })
  expect('kiteDay' in loaded({ kiteDay: {} })).toBe(false)
  expect(PetOriginalStateImport.fields.at(-1)).toBe('kites')
  expect(PetOriginalStateImport.fields).not.toContain('kiteDay')
})

test('no state shares what was mended with another', () => {
  const [first, second] = [loaded({ perfDay: {} }), loaded({ perfDay: {} })]
  first.perfDay!.g.memory = 1
  expect(second.perfDay!.g).toEqual({})
})

test('one save goes over each field once, and mends what must not be stored', () => {
  testDevice()
  setEntered(true)
  setState({ ...defaultState(), onboarded: true, kites: { red: 3, name: 'Lenk' } })
  for (const spy of [look, tidy]) spy.mockClear()
  expect(save()).toBe(true)
  expect([tidy.mock.calls.length, look.mock.calls.length]).toEqual([1, 1])
  look.mockImplementation(({ kites }: GameState) => {
    if (kites?.red !== 3 || typeof kites.name !== 'string') throw new Error('no_kite')
  })
  // The repair answers the fresh map, whose `red` of 1 fails the check again, so nothing is saved.
  S.kites = 'torn' as never
  expect([save(), saveStore.lastError]).toEqual([false, 'no_kite'])
  // Here the repair replaces `name` alone; `red` stays 3 and the second check passes.
  S.kites = { red: 3, name: 5 as never }
  expect([save(), S.kites]).toEqual([true, { red: 3, name: '' }])
})
