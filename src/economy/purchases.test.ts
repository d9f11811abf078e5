/*
 * Checks prices, reasons for refusal and the changing of outfits on plain objects, without a
 * device or a running game. The item table is filled and scaled once for the file, and the state
 * is made anew for each test with 100 coins and 4 stars, the balances on which the expected
 * refusals rest.
 */
import { beforeEach, expect, test } from 'vitest'
import { install as addGoods } from '../garden/activity-goods'
import type { GameState } from '../state/game-state'
import { defaultState } from '../state/load'
import type { PetRecord } from '../state/records'
import { installFields } from '../state/test-fields'
import { ITEMS } from './items'
import { wear } from './outfits'
import { isForSale, priceScale, refusal } from './purchases'

installFields()
addGoods()
priceScale()

let state: GameState
beforeEach(() => {
  state = { ...defaultState(), coins: 100, stars: 4 }
})

test('prices follow what games pay, and are set once', () => {
  // The second call after the one at the top; the prices below must not have grown again.
  priceScale()
  const prices = ['apple', 'cake', 'soap', 'vita', 'ball', 'crown'].map(id => ITEMS[id].pr)
  expect(prices).toEqual([10, 45, 20, 150, 160, 1800])
})

// An apple costs 10, so ten use up the 100 coins exactly, and eleven would need 110.
test.each([
  ['apple', 10, undefined],
  ['apple', 11, 'coins'],
  ['crown', 1, 'coins'],
  ['bow', 1, 'owned'],
  ['egg_r', 1, 'stars'],
] as const)('%s × %i: %s', (id, quantity, expected) => {
  state.owned.bow = 1
  expect(refusal(state, id, quantity)).toBe(expected)
})

test('a full nest takes no more eggs, and capsule costumes are not for sale', () => {
  const egg = Object.keys(ITEMS).find(id => ITEMS[id].cat === 'eggs')!
  // Enough money that a full nest is the one reason left to refuse.
  state.coins = 1e6
  expect(refusal(state, egg)).toBeUndefined()
  state.eggs = [{ id: 'a' }, { id: 'b' }] as GameState['eggs']
  expect(refusal(state, egg)).toBe('nest')
  // `constructor` is inherited by plain objects, so a careless lookup would find it in the table.
  expect(['kimono', 'santahat', 'constructor', 'apple'].map(isForSale)).toEqual([false, false, false, true])
})

test('one thing fits each place, and a whole figure leaves room for nothing else', () => {
  const pet = { acc: ['bow', 'glasses'] } as unknown as PetRecord
  // Crown and bow share a place, the glasses don't; the whole figure then clears both, gives way
  // to the glasses in turn, and wearing those again takes them off.
  expect(wear(pet, 'crown')).toEqual(['bow'])
  expect(pet.acc).toEqual(['glasses', 'crown'])
  expect(wear(pet, 'skin_glut')).toEqual(['glasses', 'crown'])
  expect(wear(pet, 'glasses')).toEqual(['skin_glut'])
  wear(pet, 'glasses')
  expect(pet.acc).toEqual([])
})

test('what one can have once is not sold again, and old homes not at all', () => {
  // With nothing hatched, lava stays locked despite a million coins, though it still counts as for
  // sale below.
  state.album.hatched = []
  expect(refusal({ ...state, coins: 1e6 }, 'lava')).toBe('locked')
  expect(['cozy', 'brutplatz', 'lava', 'deco_lamp'].map(isForSale)).toEqual([false, false, true, true])
})
