/*
 * Checks the codec that turns values into one agreed text, lists the changes between two values
 * and applies them, and the projection that copies a game state for others. The expected texts,
 * error codes and field order are spelled out, because devices have to agree on them exactly.
 * Limits are tested one step beyond what is allowed.
 */
import { expect, test } from 'vitest'
import { defaultState } from './load'
import { PetOriginalStateImport, PetSingleSaveCodec } from './projection'
import { installFields } from './test-fields'

// Runs before any test reads `fields`, because that list is built from the fields registered so
// far.
installFields()

const { encode, difference, applyPatch } = PetSingleSaveCodec

test('the same content always has the same text', () => {
  // Keys are sorted as text, so "10" comes before "9" although a JavaScript object lists 9 first.
  // Negative zero becomes 0, and an undefined entry vanishes.
  expect(encode({ b: [2, 1], a: { 10: null, 9: -0 }, gone: undefined })).toBe(
    '{"a":{"10":null,"9":0},"b":[2,1]}',
  )
  // In a list undefined becomes null, so the later entries keep their index; a lone surrogate is
  // written as an escape.
  expect(encode([undefined, 1e21, 1e-7, 'ä"\n\ud800'])).toBe('[null,1e+21,1e-7,"ä\\"\\n\\ud800"]')
  expect(() => encode({ a: [Number.NaN] })).toThrow('SYNC_NUMBER')
  for (const key of ['constructor', 'prototype', '__proto__']) {
    // JSON.parse creates `__proto__` as an own key, whereas an object literal would set the
    // prototype and leave nothing to find.
    expect(() => encode(JSON.parse(`{"a":{"${key}":1}}`)), key).toThrow('SYNC_FIELD')
  }
})

test('changes lead from one value to the other', () => {
  const before = { coins: 3, pets: [{ name: 'Mopsi', acc: [] }], visit: { n: 'Lotta' } }
  const after = { pets: [{ name: 'Mo', acc: ['bow'] }], coins: 3, week: { a: 1 } }
  const changes = difference(before, after)
  // Removals come first, then the keys in the order of `after`. `acc` grew from no entry to one,
  // so it is set as a whole, while `pets` kept its length and is compared entry by entry.
  expect(changes).toEqual([
    { op: 'remove', path: ['visit'] },
    { op: 'set', path: ['pets', 0, 'name'], value: 'Mo' },
    { op: 'set', path: ['pets', 0, 'acc'], value: ['bow'] },
    { op: 'set', path: ['week'], value: { a: 1 } },
  ])
  expect(applyPatch(before, changes)).toEqual(after)
  expect(before.visit.n).toBe('Lotta')
  expect(difference(after, { ...after })).toEqual([])
  // 4097 new keys make one change more than the 4096 allowed.
  const many = Object.fromEntries(Array.from({ length: 4097 }, (_, i) => [`k${i}`, i]))
  expect(() => difference({}, many)).toThrow('SYNC_CHANGE_LIMIT')
})

test('a change that does not fit refuses them all', () => {
  const value = { list: [1, 2], map: { a: 1 } }
  const good = { op: 'set', path: ['map', 'a'], value: 2 }
  // Some of these fail by their form, such as a path of 25 steps or a set without a value. Others
  // fit the form but not the value: index 2 lies just past a list of two, and `toString` is
  // inherited, not an own key.
  const bad: unknown[] = [
    { op: 'remove', path: ['list', 0] },
    { op: 'remove', path: ['map', 'b'] },
    { op: 'set', path: ['list', 2], value: 3 },
    { op: 'set', path: ['list', '0'], value: 3 },
    { op: 'set', path: ['map', 0], value: 3 },
    { op: 'set', path: ['map', 'b', 'c'], value: 3 },
    { op: 'set', path: ['map', '__proto__'], value: {} },
    { op: 'set', path: ['map', 'toString', 'x'], value: 1 },
    { op: 'set', path: [], value: 3 },
    { op: 'set', path: Array(25).fill('map'), value: 3 },
    { op: 'set', path: ['map', 'a'] },
    { op: 'add', path: ['map', 'b'], value: 3 },
    null,
  ]
  for (const change of bad) {
    // The good change comes first each time, so the check after the loop also shows that its
    // effect never reaches the original value.
    expect(() => applyPatch(value, [good, change]), JSON.stringify(change)).toThrow('SYNC_JOURNAL')
  }
  expect(() => applyPatch(value, Array(4097).fill(good))).toThrow('SYNC_JOURNAL')
  expect(value).toEqual({ list: [1, 2], map: { a: 1 } })
})

/** What other devices and the server expect, in their order. */
const AGREED =
  'v created gen coins stars perfectStarCarry0032 eggInventoryVersion eggSerial extSeq lastSeen marken pity pity10 activeSwitchAt activeSwitchUntil modeLockedAt lastWildCheck zuletztDa lang mode onboarded modeLocked modeLock sound pets activeIdx eggs activeEggId inv owned bg kost memorial album ach best moreBadges petIndex daily stats hardDayStamp qa anim mats tiefen work duelMk gardens login120 events003 economy003 plots plot1 plot2 plot3 plot4 plot5 plot6 platz2 platz3 platz4 diary visit perfDay week exp evtSeen cal w unlocks fest festWk gardenWaterDay mealDone wellWishDay wishDay ritEve ritMorn dig redeemed arenaLiga deco buddyQuiet tfFast presentation007 wx wxLog lat tzAdj controls043'

test('a copy for others holds the progress and nothing private', () => {
  const { fields, excluded, project } = PetOriginalStateImport
  expect(fields.join(' ')).toBe(AGREED)
  expect([fields.length, excluded.length]).toEqual([90, 10])
  // The nickname and the photos are on the excluded list and the last key has the `_online`
  // prefix, so all three are left out without an error.
  const state = { ...defaultState(), playerNickname: 'Mia', photos: ['x'], _onlineSync0111: { schema: 1 } }
  const copy = project(state)
  expect(copy).toEqual(Object.fromEntries(fields.filter(key => key in state).map(key => [key, copy[key]])))
  // toEqual ignores the order of keys, so the order is compared separately.
  expect(Object.keys(copy)).toEqual(fields.filter(key => key in state))
  expect(JSON.stringify(copy)).not.toContain('Mia')
  expect(() => project([])).toThrow('ORIGINAL_STATE_REQUIRED')
  // Unknown fields are refused by name instead of being dropped silently.
  expect(() => project({ ...state, a: 1, b: 2 })).toThrow('ORIGINAL_IMPORT_UNKNOWN_FIELD:a,b')
  // The string alone has as many bytes as the limit allows; its quotes and the other fields push
  // the copy over it.
  expect(() => project({ ...state, diary: ['x'.repeat(2_097_152)] })).toThrow('ORIGINAL_STATE_LIMIT')
})
