/*
 * Checks what eggs sell for, where ownership of each kind of item is recorded, and the list of
 * achievements. Some tests change ITEMS itself, so the egg row is restored and the added garden
 * removed after each one.
 */
import { afterEach, expect, test } from 'vitest'
import { SPECIES_IDS } from '../art/species'
import type { GameState } from '../state/game-state'
import { ACH } from './achievements'
import { eggSellValue, eggTime } from './egg-types'
import { ITEMS, type ItemRow } from './items'
import { isOwned } from './ownership'

const price = { ...ITEMS.egg_n }
afterEach(() => {
  ITEMS.egg_n = { ...price }
  delete ITEMS.garden_cove
})

// Halves are rounded up: 5 stars give 2.5 and so 3, 25 give 12.5 and so 13. A mythic egg sells
// like a legendary one, an unknown type for nothing.
test.each([
  ['normal', 75, 0],
  ['rainbow', 0, 3],
  ['legendary', 2500, 13],
  ['mythic', 2500, 13],
  ['of gold', 0, 0],
  ['constructor', 0, 0],
])('an egg that is %s sells for half its price: %i coins and %i stars', (type, coins, stars) => {
  expect(eggSellValue(type)).toEqual({ coins, stars })
})

test('eggs follow the price in effect, and unknown ones hatch like ordinary ones', () => {
  ITEMS.egg_n.pr = 601
  expect(eggSellValue('normal').coins).toBe(301)
  expect(eggTime('of gold')).toBe(eggTime('normal'))
})

test('what can be had once is owned in its own place', () => {
  ITEMS.garden_cove = { cat: 'deco', pr: 9, gardenId: 'cove', name: { de: '', en: '' } } satisfies ItemRow
  const state = {
    owned: { bow: 1, ball: 1, strohhut: 1, apple: 1, garden_cove: 1 },
    kost: { kimono: 1, crown: 1 },
    gardens: { owned: {} },
  } as unknown as GameState
  const owned = Object.keys(ITEMS).filter(id => isOwned(state, id))
  // The straw hat comes from the capsule machine and would count only under kost, the crown only
  // under owned. The apple is used up rather than owned, and the free meadow needs no entry.
  expect(owned).toEqual(['ball', 'bow', 'kimono', 'meadow'])
  state.gardens!.owned.cove = 1
  expect([isOwned(state, 'garden_cove'), isOwned(state, 'toString')]).toEqual([true, false])
})

test('every achievement pays either coins or stars, and the last species counts', () => {
  for (const { id, rw } of ACH) expect(Object.keys(rw), id).toHaveLength(1)
  expect(new Set(ACH.map(({ id }) => id)).size).toBe(ACH.length)
  expect(ACH.find(({ id }) => id === 'album13')?.c).toBe(SPECIES_IDS.length)
})
