/*
 * Tests the journal against a store and a server that live in memory, along with the adoption of a
 * server copy and the way back for guests. A fresh store, server and installed sync are made
 * before each test and shared through module variables. Tests write through store.write, as a game
 * would, so the journal's writer is what they exercise. Replacing server.send or mocking flush
 * decides whether rows arrive, get lost or keep waiting.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { sha256 } from '../../../host/digest'
import type { PlainMap } from '../../core/numbers'
import { PetOriginalStateImport } from '../../state/projection'
import { installFields } from '../../state/test-fields'
import { adoptSnapshot } from './adopt'
import {
  JOURNAL,
  type JournalRow,
  SingleSaveSync,
  type SyncJournal,
  syncProjection,
  wireChange,
} from './journal'
import { guestResumeState } from './resume'
import { digest, FIRST, mirrorServer, mirrorStore, project } from './test-mirror'

installFields()

const ME = { profileId: 'p1', epoch: 1 }

let store: ReturnType<typeof mirrorStore>
let server: ReturnType<typeof mirrorServer>
const failed = vi.fn()

/**
 * Phone and server start from equal but separate states. The binding carries the digest of that
 * state, without which the first write would fail for want of a baseline.
 */
function open(playerId: string | null = 'me'): SingleSaveSync {
  store = mirrorStore(FIRST)
  server = mirrorServer(structuredClone(FIRST), playerId)
  const binding = { ...ME, playerId, serverRevision: 0, stateHash: digest(FIRST) }
  // Looks up server.send at each call, so a test can replace it after the sync was built.
  const send = (row: PlainMap) => server.send(row)
  const { acknowledge } = store
  return new SingleSaveSync({ store, binding, project, hash: sha256, send, acknowledge })
}

let sync: SingleSaveSync
beforeEach(() => {
  failed.mockClear()
  sync = open().install({ failed })
})

/**
 * Builds the next state from the stored one and stamps it with the revision just read, so the
 * stamp fits. A refusal comes back as false, not as an exception.
 */
function write(change: PlainMap, cause?: PlainMap): boolean {
  const state = store.read()
  const before = store.readRecord() as { revision: number }
  const next = { ...state, ...change, extSeq: before.revision + 1 }
  return store.write(next, { revision: before.revision, ...ME }, ...((cause ? [cause] : []) as []))
}

const journal = () => store.read()[JOURNAL] as SyncJournal
const codes = () => failed.mock.calls.map(([error, where]) => `${where}: ${error.message}`)

test('every write reaches the server once, in its order, also when an answer was lost', async () => {
  const { send } = server
  let lost = 2
  // The server handles the row before the answer is dropped. The first row is thus sent three
  // times: lost is 2, then 1, and at 0 the answer gets through. A final revision of 2 shows that
  // the repeats did not count.
  server.send = async row => {
    const ack = await send(row)
    if (lost-- > 0) throw new Error('SAVE_TIMEOUT')
    return ack
  }
  write({ coins: 6 })
  write({ coins: 7, inv: { apple: 1 } })
  expect(journal().pending.map(({ expectedRevision }) => expectedRevision)).toEqual([0, 1])
  await sync.flush().catch(() => {})
  await sync.flush().catch(() => {})
  await sync.flush()
  expect(server.state).toEqual({ ...FIRST, coins: 7, inv: { apple: 1 } })
  expect([server.revision, sync.status()]).toEqual([
    2,
    { pending: 0, localSequence: 2, confirmedSequence: 2, serverRevision: 2 },
  ])
})

test('what the phone refuses is never sent, and keeps its reason for the next try', async () => {
  store.refuses = 'storage_full'
  // The refused write keeps pet-feed as its reason. The next write has no scope of its own and
  // takes it over, and after that success the third is back to state-save.
  expect(sync.withCause({ action: 'pet-feed' }, () => write({ coins: 9 }))).toBe(false)
  store.refuses = ''
  expect(write({ coins: 9 })).toBe(true)
  expect(write({ coins: 10 })).toBe(true)
  expect(journal().pending.map(({ cause }) => cause.action)).toEqual(['pet-feed', 'state-save'])
  expect(codes()).toEqual(['local: SYNC_LOCAL_WRITE'])
  // A second scope inside the first is refused, so one write cannot have two reasons.
  expect(() => sync.withCause({}, () => sync.withCause({}, () => 1))).toThrow('SYNC_CAUSE_SCOPE')
})

test('a journal never grows beyond what a save can hold', () => {
  // Nothing is sent, so all 256 rows stay in the journal and the next write meets the limit.
  vi.spyOn(sync, 'flush').mockResolvedValue()
  for (let coins = 0; coins < 256; coins++) expect(write({ coins })).toBe(true)
  const before = store.read()
  expect([write({ coins: 999 }), codes()]).toEqual([false, ['local: SYNC_QUEUE_FULL']])
  expect(store.read()).toEqual(before)
})

test.each<[string, PlainMap]>([
  ['of another revision', { serverRevision: 0 }],
  ['of another player', { playerId: 'you' }],
  ['of another state', { afterHash: 'b'.repeat(64) }],
])('a confirmation %s confirms nothing', async (_what, bend) => {
  write({ coins: 6 })
  const { send } = server
  // The server has taken the row, but its answer is bent. The first row expects revision 0 and
  // needs an answer of 1, so a 0 is refused. The row must stay in the journal in each case.
  server.send = async row => ({ ...(await send(row)), ...bend })
  await expect(sync.flush()).rejects.toThrow('SYNC_CONFIRMATION')
  expect(journal().pending).toHaveLength(1)
})

test('a save that the server does not know is not mirrored', () => {
  const other = open()
  // This state has no journal and differs in its coins from the one that the binding's hash was
  // made of.
  store.adoptSync({ ...FIRST, extSeq: 1, coins: 6 })
  other.install({ failed })
  expect([write({ coins: 7 }), codes()]).toEqual([false, ['local: SYNC_BASELINE_REQUIRED']])
  other.close()
  // After the close the store has its own write back, so the same change goes through without a
  // journal.
  expect([write({ coins: 7 }), store.read().coins]).toEqual([true, 7])
  expect(() => other.current()).toThrow('PROFILE_CHANGED')
})

test("the server's copy is taken over, but for what was chosen on the title screen", async () => {
  const owner = { ...ME, playerId: 'me' }
  const snapshot = (state: PlainMap, revision = 4) => {
    const shared = syncProjection(state, PetOriginalStateImport.project)
    return { playerId: 'me', revision, state: shared, stateHash: digest(shared) }
  }
  const theirs = { ...FIRST, coins: 70 }
  store.adoptSync({ ...FIRST, extSeq: 3, playerNickname: 'Mia' })
  expect(adoptSnapshot(store, owner, snapshot(theirs))).toMatchObject({
    coins: 70,
    extSeq: 4,
    playerNickname: 'Mia',
  })
  store.adoptSync({ ...store.read(), lang: 'en' })
  const next = adoptSnapshot(store, owner, snapshot(theirs))
  // A language chosen on the phone does not count as a conflict. The state takes the server's de,
  // and en is set aside to be written later as a change of its own.
  expect([next.lang, next._onlineTitlePreferences0111]).toEqual(['de', { lang: 'en' }])
  store.adoptSync({ ...store.read(), coins: 71 })
  expect(() => adoptSnapshot(store, owner, snapshot(theirs))).toThrow('SYNC_CLOUD_CONFLICT')
  const bent = { ...snapshot(theirs), stateHash: 'a'.repeat(64) }
  // The coins of 71 still conflict here, so getting the hash error shows that the snapshot's hash
  // is examined before the two states are compared.
  expect(() => adoptSnapshot(store, owner, bent)).toThrow('SYNC_CLOUD_HASH')
})

test('a guest goes back to what the server has signed', async () => {
  sync = open(null).install({ failed })
  // Both rows must still wait, because their undo patches are the way back that is tested here.
  vi.spyOn(sync, 'flush').mockResolvedValue()
  write({ coins: 6 })
  write({ coins: 7 })
  const [row] = journal().pending as JournalRow[]
  const at = (revision: number, coins: number, more: PlainMap = {}) => ({
    schema: 3,
    signature: 'a'.repeat(64),
    revision,
    stateHash: digest({ ...FIRST, coins }),
    ...more,
  })
  const receipt = { requestId: row.requestId, hash: digest(wireChange(row)), response: { serverRevision: 1 } }
  const resume = (proof: ReturnType<typeof at>, change: PlainMap = {}) =>
    guestResumeState({ ...store.read(), ...change }, proof, project, sha256)
  // At revision 0 both rows are undone, from 7 over 6 to 5 coins.
  expect(resume(at(0, 5))).toEqual(FIRST)
  // At revision 1 the receipt vouches for the first row, so only the second is undone and 6 coins
  // remain.
  expect(resume(at(1, 6, { receipt }))).toEqual({ ...FIRST, coins: 6 })
  expect(() => resume(at(1, 6, { receipt: { ...receipt, requestId: 'x' } }))).toThrow('GUEST_RESUME_RECEIPT')
  // Two rows on top of revision 0 reach revision 2 at most, so a proof for 3 cannot belong to this
  // journal.
  expect(() => resume(at(3, 6))).toThrow('GUEST_RESUME_BINDING')
  // On the title screen another language was chosen
  expect(resume(at(0, 5), { lang: 'en' })).toEqual(FIRST)
  // Coins that changed without a row cannot be undone, so the journal no longer explains the
  // state.
  expect(() => resume(at(0, 5), { coins: 99 })).toThrow('SYNC_JOURNAL')
})
