/*
 * Plays saving through from the running state to the stored text and back. Before a test runs, a
 * record at revision 5 is planted on a fresh test device and loaded as `S`; the test then changes
 * `S`, the record or the device and writes through `save`, `atomic` or the store itself. What
 * counts is the answer, the word in `lastError` and the text that lies in storage afterwards.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { type GameState, S, setState } from './game-state'
import { defaultState, load } from './load'
import { normalizeNickname } from './nickname'
import { setEntered } from './playing'
import { adoptFresh, save, setWiping } from './save'
import { SAVE_KEY, type SaveStamp, saveStore } from './save-port'
import { testDevice } from './test-device'
import { installFields } from './test-fields'
import { atomic } from './transactions'

let device: ReturnType<typeof testDevice>

installFields()

const stored = () => JSON.parse(device.cells.get(SAVE_KEY) ?? 'null') as GameState
/**
 * Pads to the three places that `checkProfiles` demands: two profiles become those two and a null.
 */
const slots = (...list: (object | null)[]) => [...list, null, null, null].slice(0, 3)
const profiles = (more = {}) => ({
  schema: 1,
  activeId: 'a',
  epoch: 1,
  slots: slots({ id: 'a', nickname: 'Mia', save: null }),
  ...more,
})
/**
 * The nickname has to match that of the active slot, otherwise the store refuses with
 * `nickname_mismatch`.
 */
const state = (more = {}): GameState =>
  ({
    ...defaultState(),
    extSeq: 5,
    onboarded: true,
    playerNickname: 'Mia',
    profiles007: profiles(),
    ...more,
  }) as GameState

/**
 * Goes past the store and its checks, so it can play another page or plant a broken text; strings
 * go in unchanged.
 */
function put(value: unknown): void {
  device.cells.set(SAVE_KEY, typeof value === 'string' ? value : JSON.stringify(value))
}

/**
 * `deep(n)` puts its innermost object n levels below its outermost. As field `x` of a state it
 * starts at level 1, so `deep(47)` ends at the permitted 48 and `deep(48)` at 49.
 */
const deep = (levels: number): object => (levels ? { a: deep(levels - 1) } : {})
const mia = { id: 'a', nickname: 'Mia', save: null }
const ben = (more = {}) => ({ id: 'b', nickname: 'Ben', save: {}, ...more })
const withSlots = (...list: object[]) => ({ profiles007: profiles({ slots: slots(...list) }) })

// The record must be planted before `load` reads it, and without `setEntered(true)` the main
// page's writes end in `profile_not_ready`.
beforeEach(() => {
  device = testDevice()
  setWiping(false)
  setEntered(true)
  put(state())
  setState(load())
})

test('a save raises the revision, and a failed one leaves record and memory as they were', () => {
  S.coins = 40
  expect(save()).toBe(true)
  expect(stored()).toMatchObject({ extSeq: 6, coins: 40 })
  device.full = true
  S.coins = 50
  const before = device.cells.get(SAVE_KEY)
  expect(save()).toBe(false)
  expect([device.cells.get(SAVE_KEY), S.extSeq, saveStore.lastError]).toEqual([
    before,
    6,
    'storage_write_failed',
  ])
  // The failed save left `S.extSeq` at 6, equal to the record, so the same change can simply be
  // saved again.
  device.full = false
  expect(save()).toBe(true)
  expect(stored().coins).toBe(50)
})

test('two pages that write in turn never overwrite each other', () => {
  // `S` still stands at revision 5 with its own coins. The change has to work on the newer record:
  // 77 becomes 76 and revision 9 becomes 10.
  const other = { ...stored(), extSeq: 9, coins: 77 }
  put(other)
  expect(atomic('buy', next => void next.coins--)).toMatchObject({ ok: true })
  expect(stored()).toMatchObject({ extSeq: 10, coins: 76 })
  expect(atomic('buy', next => void next.coins--)).toMatchObject({ ok: false, reason: 'duplicate' })
  expect(S.coins).toBe(76)
})

test('a change that fails or says no stores nothing', () => {
  const before = device.cells.get(SAVE_KEY)
  expect(atomic('no', () => false)).toMatchObject({ ok: false, reason: 'rejected' })
  // A thrown error reaches the caller, unlike a returned false, which is answered as `rejected`.
  expect(() =>
    atomic('broken', next => {
      next.coins = 1e6
      throw new Error('broken')
    }),
  ).toThrow('broken')
  device.full = true
  expect(atomic('full', next => Object.assign(next, { coins: 1e6 }))).toMatchObject({
    reason: 'storage_write_failed',
  })
  expect([device.cells.get(SAVE_KEY), S.coins]).toEqual([before, 0])
})

test('a clock set back neither loses nor repeats anything', () => {
  const ahead = Date.now() + 9e9
  S.lastSeen = ahead
  S.tx.recent = Object.fromEntries(Array.from({ length: 192 }, (_, i) => [`gift${i}`, ahead + i]))
  expect(save()).toBe(true)
  setState(load())
  // `gift0` was used before the clock went back and must stay used. The two new ids pay once each,
  // giving 2 coins, while the list of ids stays at 192 entries.
  for (const id of ['gift0', 'today', 'tomorrow']) {
    const first = atomic(id, next => void next.coins++)
    expect(first.ok).toBe(id !== 'gift0')
    expect(atomic(id, next => void next.coins++)).toMatchObject({ reason: 'duplicate' })
  }
  expect([S.coins, Object.keys(S.tx.recent).length]).toEqual([2, 192])
})

test('a state without a usable revision is saved all the same', () => {
  for (const extSeq of [-3, '12', 1e300, null, 0.5]) {
    put({ ...state(), extSeq })
    setState(load())
    // `stamp` counts an unusable revision as 0, so the first save writes 1.
    expect([save(), stored().extSeq], JSON.stringify(extSeq)).toEqual([true, 1])
  }
})

test('half a garden in a parked profile keeps nobody from being stored', () => {
  const unlocks = { content044: { schema: 1, legacy: {} } }
  const ben = { id: 'b', nickname: 'Ben', save: { ...defaultState(), unlocks } }
  put(state({ profiles007: profiles({ slots: slots({ id: 'a', nickname: 'Mia', save: null }, ben) }) }))
  setState(load())
  // At the first save the stored profiles still lack `garden044` while the new ones have it.
  // `keepsProfiles` mends the old copy before comparing, or this would pass for a change of
  // profiles.
  expect([save(), save()]).toEqual([true, true])
  expect(stored().profiles007!.slots[1]!.save!.unlocks).toHaveProperty('garden044')
})

const renamed = (slots: unknown[]) => Object.assign(slots[1] as object, { nickname: 'Bo' })

test.each<[string, () => void]>([
  ['in memory', () => void renamed(S.profiles007!.slots)],
  [
    'by another page, at the same revision',
    () => {
      // The copy keeps its revision, so comparing stamps shows no difference; the changed text has
      // to be read anew.
      const other = stored()
      renamed(other.profiles007!.slots)
      put(other)
    },
  ],
])('a profile changed %s is noticed, however often the record was read before', (_where, change) => {
  put(state(withSlots(mia, ben())))
  setState(load())
  // Two saves fill what the store remembers of the last record and the last sound profiles, so the
  // change has to be noticed in spite of it.
  expect([save(), save()]).toEqual([true, true])
  change()
  const before = device.cells.get(SAVE_KEY)
  expect([save(), saveStore.lastError]).toEqual([false, 'profile_change_requires_manage'])
  expect(device.cells.get(SAVE_KEY)).toBe(before)
})

test('a parked profile that becomes too deep to be stored is found, though the last one was sound', () => {
  const next = (x: object) => state({ extSeq: 6, ...withSlots(mia, ben({ save: { x } })) })
  put(next({}))
  setState(load())
  expect(save()).toBe(true)
  const manage = (x: object) => {
    const changed = { ...next(x), extSeq: 9 }
    // `manage` demands an epoch exactly one above the stored 1. The refused first call stores
    // nothing, so the second can use 2 again.
    changed.profiles007!.epoch = 2
    return saveStore.manage(changed, saveStore.stamp(stored()))
  }
  expect([manage(deep(48)), saveStore.lastError, manage(deep(4))]).toEqual([false, 'json_too_deep', true])
})

test('a re-read that breaks off lets nothing be overwritten', () => {
  const broken = vi.fn(() => {
    throw new Error('broken')
  })
  adoptFresh.fill(broken)
  // Revision 9 is ahead of the 5 in memory, which makes `save` re-read first.
  put(state({ extSeq: 9, coins: 77 }))
  expect([save(), broken.mock.calls.length, stored().coins]).toEqual([false, 1, 77])
})

test('a record that vanished under the running game is reported', () => {
  device.cells.clear()
  // A missing record reads as revision 0 without a profile, which doesn't match the expected
  // revision 5 of profile `a`. Nothing is written in its place.
  expect([save(), saveStore.lastError, device.cells.size]).toEqual([false, 'conflict', 0])
})

/** A write over revision 5: the word with which the store refuses it, or none. */
test.each<[string, object]>([
  ['revision_not_increased', { extSeq: 5 }],
  ['invalid_revision', { extSeq: -1 }],
  ['', { x: deep(47) }],
  ['json_too_deep', { x: deep(48) }],
  ['recursive_profiles', { pets: [{ profiles007: 1 }] }],
  ['snapshot_too_large', { x: 'ü'.repeat(1_100_000) }],
  ['save_too_large', { x: 'ü'.repeat(3_500_000) }],
  ['sync_metadata', { _onlineSync0111: { schema: 2 } }],
  ['nickname_mismatch', { playerNickname: 'Max' }],
  ['invalid_profiles', { profiles007: null }],
  ['invalid_profiles', { profiles007: profiles({ slots: [] }) }],
  ['active_snapshot_must_be_null', withSlots({ id: 'a', nickname: 'Mia', save: {} })],
  ['inactive_snapshot_required', withSlots(mia, ben({ save: null }))],
  ['invalid_slot', withSlots(ben({ id: '<b>' }))],
  ['profile_change_requires_manage', withSlots(mia, ben())],
])('a write is answered with "%s"', (word, more) => {
  const before = device.cells.get(SAVE_KEY)
  const expected: SaveStamp = saveStore.stamp(stored())
  // Sizes count in bytes, and "ü" takes two: 1,100,000 of them make 2,200,000, above the 2,097,152
  // for one state, and 3,500,000 make 7,000,000, above the 6,815,744 for the whole save.
  expect(saveStore.write(state({ extSeq: 6, ...more }), expected)).toBe(word === '')
  expect(saveStore.lastError).toBe(word)
  if (word) expect(device.cells.get(SAVE_KEY)).toBe(before)
})

test.each([
  ['{"half', 'storage_read_failed'],
  ['[]', 'storage_read_failed'],
  ['null', 'storage_read_failed'],
])('a record that reads %s is left alone', (raw, reason) => {
  put(raw)
  expect(saveStore.readRecord()).toEqual({ ok: false, reason })
  // `load` answers null here, and `save` must not take the unreadable text for an empty place.
  expect([save(), load(), device.cells.get(SAVE_KEY)]).toEqual([false, null, raw])
})

test('storage that cannot be read ends in a refusal', () => {
  device.unreadable = true
  expect([save(), atomic('x', () => {}).ok]).toEqual([false, false])
})

test.each([
  ['  Mia  Sol ', 'Mia Sol'],
  ['🐾'.repeat(14), '🐾'.repeat(14)],
  ['🐾'.repeat(15), ''],
  ['a\u200bb', ''],
  ['\ud800', ''],
  ['   ', ''],
  [7, ''],
])('nickname %j becomes %j', (given, name) => {
  // A name that is too long or holds a forbidden sign becomes empty instead of being shortened or
  // repaired; just the spaces are tidied.
  expect(normalizeNickname(given)).toBe(name)
})

test('two megabytes are stored', () => {
  const entry = { k: 'harvest', v: { x: 'Möhre und Apfelkuchen am Abend', m: 3 } }
  // An entry takes about 76 bytes, so 27,000 come to some 2.04 million, close below the limit for
  // one state.
  S.diary = Array.from({ length: 27_000 }, (_, t) => ({ t, ...entry }))
  expect(save()).toBe(true)
  expect(new TextEncoder().encode(device.cells.get(SAVE_KEY)).length).toBeGreaterThan(1_900_000)
})
