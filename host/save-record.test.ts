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
  store = { getItem: key => cells.get(key) ?? null, setItem: (key, value) => void cells.set(key, value) }
  record = saveRecord(store, 'line', () => 1000)
  record.initialize(state(1))
})

test('the digest is the usual one', () => {
  for (const text of ['', 'Zibbo', 'ä🐾'.repeat(40), 'x'.repeat(119)])
    expect(sha256(text)).toBe(createHash('sha256').update(text).digest('hex'))
})

test('only a writer who has seen the newest record may replace it', () => {
  expect(record.write(1, '', 0, state(2))).toMatchObject({ ok: true, revision: 2, raw: state(2) })
  expect(record.write(1, '', 0, state(3))).toEqual({ ok: false, reason: 'conflict' })
  expect(record.write(2, '', 0, state(2))).toEqual({ ok: false, reason: 'revision_not_increased' })
  expect(record.initialize('{}')).toEqual({ ok: false, reason: 'already_initialized' })
  expect(record.read()).toMatchObject({ revision: 2 })
})

test('a write that breaks off leaves the last whole record', () => {
  record.write(1, '', 0, state(2))
  for (const [key, value] of cells) if (value.includes('"extSeq":2')) cells.set(key, value.slice(0, -20))
  expect(record.read()).toMatchObject({ ok: true, revision: 1 })
  for (const [key, value] of cells) cells.set(key, value.slice(0, -20))
  expect(record.read()).toEqual({ ok: false, reason: 'record_damaged' })
})

test('a restore keeps what it replaced', () => {
  record.restoreLocal(1, '', 0, state(5, { coins: 7 }))
  const { entries } = record.listRecovery('', 0) as unknown as { entries: { id: string }[] }
  expect(entries).toHaveLength(1)
  expect(record.readRecovery('', 0, entries[0].id)).toEqual({ ok: true, raw: state(1) })
  expect(record.readRecovery('other', 0, entries[0].id)).toMatchObject({ ok: false })
})

test('the state and each profile are bound to this phone', () => {
  const slots = [{ id: 'a', nickname: 'A', save: {} }, null, null]
  record.write(1, '', 0, state(2, { profiles007: { schema: 1, activeId: '', epoch: 0, slots } }))
  const { raw } = record.migrateLocal(2, '', 0) as unknown as { raw: string }
  const bound = JSON.parse(raw)
  expect([bound._localSave04, bound.profiles007.slots[0].save._localSave04]).toEqual([
    { line: 'line' },
    { line: 'line' },
  ])
})
