/*
 * Runs the save record on a plain map instead of page storage, with the clock fixed at 1000 and
 * "phone" as the installation id. Before each test a new record is initialised at revision 1, so a
 * first write quotes revision 1, an empty profile and epoch 0. Results are read back through the
 * record itself, and to imitate a broken write the stored strings are cut short in the map.
 */
import { createHash } from 'node:crypto'
import { beforeEach, expect, test } from 'vitest'
import { sha256 } from './digest'
import { type Store, saveRecord } from './save-record'

let cells: Map<string, string>
let store: Store
let record: ReturnType<typeof saveRecord>

const state = (extSeq: number, more = {}) => JSON.stringify({ v: 4, extSeq, ...more })

beforeEach(() => {
  cells = new Map()
  // An absent key has to come back as null, as it does from page storage, because the record takes
  // anything else as a sign that something was stored.
  store = { getItem: key => cells.get(key) ?? null, setItem: (key, value) => void cells.set(key, value) }
  record = saveRecord(store, 'phone', () => 1000)
  record.initialize(state(1))
})

test('the digest is the usual one', () => {
  // At 119 bytes, SHA-256's marker byte and eight length bytes fill exactly two blocks of 64; the
  // other texts try no input and characters of several bytes.
  for (const text of ['', 'Zibbo', 'ä🐾'.repeat(40), 'x'.repeat(119)])
    expect(sha256(text)).toBe(createHash('sha256').update(text).digest('hex'))
})

test('only a writer who has seen the newest record may replace it', () => {
  expect(record.write(1, '', 0, state(2))).toMatchObject({ ok: true, revision: 2, raw: state(2) })
  expect(record.write(1, '', 0, state(3))).toEqual({ ok: false, reason: 'conflict' })
  // The writer is up to date here, but the new state says 2 as well and has to be higher.
  expect(record.write(2, '', 0, state(2))).toEqual({ ok: false, reason: 'revision_not_increased' })
  expect(record.initialize('{}')).toEqual({ ok: false, reason: 'already_initialized' })
  expect(record.read()).toMatchObject({ revision: 2 })
})

test('a write that breaks off leaves the last whole record', () => {
  record.write(1, '', 0, state(2))
  // Of 26 stored characters 6 remain, fewer than the checksum alone, so this side drops out and
  // the other one, at revision 1, is read.
  for (const [key, value] of cells) if (value.includes('"extSeq":2')) cells.set(key, value.slice(0, -20))
  expect(record.read()).toMatchObject({ ok: true, revision: 1 })
  for (const [key, value] of cells) cells.set(key, value.slice(0, -20))
  expect(record.read()).toEqual({ ok: false, reason: 'record_damaged' })
})

test('a restore brings the progress, leaves the players alone, and keeps what it replaced', () => {
  const slots = [{ id: 'a', nickname: 'Mia', save: null }, { id: 'b', nickname: 'Ben', save: {} }, null]
  const players = { playerNickname: 'Mia', profiles007: { schema: 1, activeId: 'a', epoch: 3, slots } }
  record.manage(1, '', 0, state(2, { coins: 1, ...players }))
  // The restored text claims revision 90, yet the result gets 2 + 1 = 3.
  const { raw } = record.restoreLocal(2, 'a', 3, state(90, { coins: 7 })) as unknown as { raw: string }
  expect(JSON.parse(raw)).toMatchObject({ coins: 7, extSeq: 3, ...players })
  const { entries } = record.listRecovery('a', 3) as unknown as { entries: { id: string }[] }
  expect(entries).toMatchObject([{ coins: 1, createdAt: 1000 }])
  const copy = record.readRecovery('a', 3, entries[0].id) as unknown as { raw: string }
  expect(JSON.parse(copy.raw)).toEqual({ v: 4, extSeq: 2, coins: 1, playerNickname: 'Mia' })
  expect(record.readRecovery('b', 3, entries[0].id)).toMatchObject({ ok: false })
})

test('the state and each profile are bound to this phone', () => {
  const slots = [{ id: 'a', nickname: 'A', save: {} }, null, null]
  const profiles007 = { schema: 1, activeId: '', epoch: 0, slots }
  record.write(1, '', 0, state(2, { onboarded: true, profiles007 }))
  const { raw } = record.migrateLocal(2, '', 0) as unknown as { raw: string }
  const bound = JSON.parse(raw)
  const lines = [bound, bound.profiles007.slots[0].save].map(save => save._localSave04)
  const line = { installationId: 'phone', lineId: expect.stringMatching(/^[\da-f-]{36}$/), parents: [] }
  expect(lines).toEqual([line, line])
  expect(lines[0].lineId).not.toBe(lines[1].lineId)
  // Migration kept the onboarded state before binding it; that state has no coins, which the list
  // shows as 0.
  expect(record.listRecovery('', 0)).toMatchObject({ entries: [{ coins: 0 }] })
  // Migration did not raise the revision, so 2 is still the one to quote.
  const restored = record.restoreLocal(2, '', 0, state(1)) as unknown as { raw: string }
  expect(JSON.parse(restored.raw)._localSave04.parents).toEqual([lines[0].lineId])
})
