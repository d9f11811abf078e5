/*
 * Runs guest and player saves and guest care against a phone, a store and a server made for the
 * tests. Requests are answered from a table by method and path and noted in asked, while rows of
 * the journal go straight to the mirror server through saveLine. Each test fills the table before
 * it opens anything, by asGuest, asPlayer or its own entries, and may swap an entry midway to bend
 * or lose an answer.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { PlainMap } from '../../core/numbers'
import { installFields } from '../../state/test-fields'
import { OnlineFailure } from '../identity'
import { CARE_RULE_VERSION, RULE_VERSION } from '../rule-version'
import { GuestProgress, type SaveLine, type SaveStore } from './guest'
import { HandsetSession } from './handset'
import { JOURNAL, type JournalRow, type SaveAck, wireChange } from './journal'
import { care, careLine } from './test-care'
import { digest, FIRST, mirrorServer, mirrorStore } from './test-mirror'

installFields()

let phone: ReturnType<typeof careLine>
let store: ReturnType<typeof mirrorStore> & SaveStore
let server: ReturnType<typeof mirrorServer>
let guest: GuestProgress
let session: HandsetSession
/** What a request answers, by its method and path. */
let answers: Record<string, (body: PlainMap) => unknown>
let asked: [string, PlainMap][]

/**
 * Reads the server at the moment of the call, so it has to be called after a row was taken for the
 * proof to cover that row. The receipt is there only when an ack is given.
 */
const proofOf = (ack?: SaveAck, row?: PlainMap) => ({
  schema: 3,
  signature: 'a'.repeat(64),
  revision: server.revision,
  stateHash: digest(server.state),
  ...(ack && { receipt: { requestId: ack.requestId, hash: digest(row), response: ack } }),
})

/** A line whose server keeps the save; a guest's proof is on the phone before the row is done. */
function saveLine(): SaveLine {
  let keeps: Parameters<SaveLine['setAccess']>[1] = null
  return {
    setAccess(_guest, keepsProof) {
      keeps = keepsProof
    },
    configure: async () => {},
    openChannel: async () => {},
    close() {},
    async saveChange(row) {
      // The server takes the row first, then the proof is kept, and only then does the journal
      // hear of the ack. If keeping throws, the row stays unconfirmed.
      const ack = await server.send(row)
      keeps?.(proofOf(ack, row) as never, row, ack)
      return ack
    },
    serverSample: { at: 7 },
  }
}

beforeEach(() => {
  phone = careLine()
  const plain = mirrorStore(FIRST)
  store = Object.assign(plain, { acknowledgeSync: plain.acknowledge }) as unknown as typeof store
  asked = []
  vi.spyOn(phone.identity, 'request').mockImplementation(async (method, path, body = {}) => {
    // The body is cloned, so that later changes to it cannot alter what the test compares.
    asked.push([`${method} ${path}`, structuredClone(body) as PlainMap])
    const answer = answers[`${method} ${path}`]
    // A request that the test did not foresee fails with 404 instead of passing unnoticed.
    if (!answer) throw new OnlineFailure('NOT_FOUND', 404)
    return answer(body as PlainMap) as PlainMap
  })
  guest = new GuestProgress(phone.identity)
  session = new HandsetSession({ identity: phone.identity, store, transport: saveLine(), guest })
})

/**
 * Writes over the record as it is now, with extSeq one above its revision.
 */
const write = (change: PlainMap) => {
  const record = store.readRecord() as { revision: number }
  return store.write({ ...store.read(), ...change, extSeq: record.revision + 1 }, record as never)
}

function asGuest(): void {
  server = mirrorServer(structuredClone(FIRST), null)
  answers = {
    'POST /v1/guest/session': () => ({
      guest: true,
      playerId: null,
      multiplayer: false,
      rule_version: RULE_VERSION,
      sessionId: 's',
      state: server.state,
      stateHash: digest(server.state),
      revision: server.revision,
      checkpoint: proofOf(),
    }),
  }
}

test("a guest's save goes on where the server has it, also when the last answer was lost", async () => {
  asGuest()
  const { sync, serverTime } = await session.open(true)
  sync.install()
  write({ coins: 6 })
  await sync.flush()
  expect([server.state.coins, serverTime]).toEqual([6, 7])
  // The server takes the next one, but the phone never hears of it
  const { send } = server
  // The row reaches the server, which moves to revision 2, while the proof on the phone stays at
  // revision 1.
  server.send = async row => {
    await send(row)
    throw new Error('SAVE_TIMEOUT')
  }
  write({ coins: 7 })
  await expect(sync.flush()).rejects.toThrow('SAVE_TIMEOUT')
  const [row] = (store.read()[JOURNAL] as { pending: JournalRow[] }).pending
  const ack = server.rows.get(row.requestId)!
  const answer = answers['POST /v1/guest/session']
  // The new session's proof carries the receipt for the lost row, by which the phone learns that
  // its waiting row was already taken.
  answers['POST /v1/guest/session'] = body => ({
    ...(answer(body) as PlainMap),
    checkpoint: proofOf(ack, wireChange(row)),
  })
  server.send = send
  const again = await session.open(true)
  // Revision 2, not 3, shows that the row was not counted a second time.
  expect([again.state.coins, again.sync.status().pending, server.revision]).toEqual([7, 0, 2])
  // The phone introduced itself with its last proof and the 6 coins that belong to it, although
  // its own save already had 7.
  expect(asked.at(-1)![1]).toMatchObject({ handset: true, proof: { revision: 1 }, state: { coins: 6 } })
})

test('a bent answer to a guest is refused, and nothing is kept of it', async () => {
  asGuest()
  const before = store.read()
  const sound = answers['POST /v1/guest/session']
  // The first three break the flags or the rule version; the last has a state that no longer gives
  // the stateHash sent along with it.
  for (const bend of [
    { guest: false },
    { multiplayer: true },
    { rule_version: 'x' },
    { state: { coins: 9 } },
  ]) {
    answers['POST /v1/guest/session'] = body => ({ ...(sound(body) as PlainMap), ...bend })
    await expect(session.open(true)).rejects.toThrow('GUEST_RESPONSE')
  }
  expect([store.read(), phone.kept.record]).toEqual([before, null])
})

function asPlayer(): void {
  // The server has 70 coins, which must win over what the phone holds.
  server = mirrorServer({ ...FIRST, coins: 70 }, 'me')
  const snapshot = () => ({
    playerId: 'me',
    revision: server.revision,
    state: server.state,
    stateHash: digest(server.state),
  })
  answers = { 'POST /v1/online/save/open': snapshot, 'GET /v1/online/save': snapshot }
}

test("a player's save is the server's, and one opening serves all who ask", async () => {
  asPlayer()
  const opening = session.open(false)
  // The very same promise is expected, so a second caller starts no second opening.
  expect(session.open(false)).toBe(opening)
  const { state, sync } = await opening
  expect(state.coins).toBe(70)
  sync.install()
  write({ coins: 71 })
  await sync.flush()
  expect(server.state.coins).toBe(71)
})

test('a save of somebody else is left alone', async () => {
  asPlayer()
  // The journal names you while the server would answer for me. Both ways of opening must refuse
  // it before a single request is made, which the empty asked shows.
  const journal = { schema: 1, playerId: 'you', serverRevision: 0, localSequence: 0, acknowledgedSequence: 0 }
  store.adoptSync({ ...store.read(), [JOURNAL]: { ...journal, pending: [] } }, null as never)
  await expect(session.open(false)).rejects.toThrow('SYNC_BINDING')
  asGuest()
  await expect(session.open(true)).rejects.toThrow('GUEST_REGISTERED_PROFILE')
  expect(asked).toEqual([])
  // Closing during an opening must make it fail rather than hand out a session that has ended.
  const opening = session.open(false)
  session.close()
  await expect(opening).rejects.toThrow()
})

test('a deed of care that nobody answered is sent again as the same one', async () => {
  answers = {
    'POST /v1/guest/session': () => ({
      ...care(3, { guest: true, multiplayer: false, checkpoint: { schema: 2 } }),
    }),
    'POST /v1/guest/care/actions': () => {
      // No answer came, so the deed stays waiting. A different wish, here one for revision 4, is
      // refused until it is settled, while the same wish is sent again.
      throw new OnlineFailure('CONNECTION_LOST')
    },
    'DELETE /v1/guest/session': () => ({}),
  }
  await guest.open(FIRST)
  const deed = { revision: 3, action: { feed: 'apple' } }
  await expect(guest.command(deed)).rejects.toThrow('CONNECTION_LOST')
  await expect(guest.command({ ...deed, revision: 4 })).rejects.toThrow('CARE_PENDING')
  answers['POST /v1/guest/care/actions'] = () => care(4, { checkpoint: { schema: 2, n: 2 } })
  const answer = await guest.command(deed)
  // The checkpoint that came with the answer is missing here, as callers do not get to see it, but
  // it is in the stored record below.
  expect(answer).toEqual(care(4))
  // Equal bodies mean an equal request id too, so the server can tell a repeat from a second deed.
  const [first, again] = asked.filter(([path]) => path.endsWith('actions')).map(([, body]) => body)
  expect(again).toEqual(first)
  expect(first).toMatchObject({ petId: 'a', ruleVersion: CARE_RULE_VERSION, expectedRevision: 3 })
  expect(phone.kept.record).toMatchObject({ schema: 1, profileId: 'p1', checkpoint: { n: 2 } })
  // Too late: the player has to do it again
  answers['POST /v1/guest/care/actions'] = () => {
    throw new OnlineFailure('REQUEST_TIMEOUT')
  }
  await expect(guest.command({ ...deed, revision: 4 })).rejects.toThrow()
  answers['POST /v1/guest/care/actions'] = () => {
    throw new OnlineFailure('CARE_REVISION', 409)
  }
  // The 409 settles the waiting deed as not done, so the first call answers true. After that
  // nothing is waiting, and the second answers false.
  expect([await guest.recoverPending(), await guest.recoverPending()]).toEqual([true, false])
  await guest.close()
  expect(guest.value).toBe(null)
})
