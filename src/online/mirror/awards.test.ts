/*
 * Runs MirroredAwards with the real functions that finish rewards, between a test store and a test
 * server joined by a real SingleSaveSync. mirrored() gives both sides the same shared state, so a
 * reward is confirmed when the write made in the store has arrived in server.state. One test goes
 * through recover, the other through settle.
 */
import { expect, test } from 'vitest'
import { sha256 } from '../../../host/digest'
import { family, NOON } from '../../care/rules/test-family'
import type { PlainMap } from '../../core/numbers'
import { finishAward, finishDepth, finishSolo } from '../../economy/awards/recovery'
import { S } from '../../state/game-state'
import { MirroredAwards } from './awards'
import { SingleSaveSync } from './journal'
import { digest, mirrorServer, mirrorStore, project } from './test-mirror'

/** A save with the server's copy of it, and the rewards that the server still has open. */
function mirrored() {
  family('standard', {}, {})
  // A deep copy, so that changes made by a test don't reach the shared S.
  const state = JSON.parse(JSON.stringify(S)) as PlainMap
  const store = mirrorStore({ ...state, extSeq: 1 })
  const server = mirrorServer(project({ ...state, extSeq: undefined }), 'me')
  const shared = project(store.read())
  // extSeq counts local writes, so it is taken out before the hash that the binding and the
  // server's state have to agree on.
  delete shared.extSeq
  server.state = shared
  const binding = { profileId: 'p1', epoch: 1, playerId: 'me', serverRevision: 0, stateHash: digest(shared) }
  const { acknowledge } = store
  const save = new SingleSaveSync({
    store,
    binding,
    project,
    hash: sha256,
    send: row => server.send(row),
    acknowledge,
  })
  save.install()
  const original = { matchId: 'm', game: 'c4', winner: 0, scores: [3, 1], mode: 'standard', resultHash: 'h' }
  const award = { family: 'legacy', mode: 'c4', seat: 0, petId: 'pet-0', matchId: 'm', original }
  // The key names match 'm' and seat 0, as in the award above.
  const isPaid = ({ tx }: PlainMap) => Object.hasOwn((tx as { matches: object }).matches, 'live:m:0')
  // While true, the server stops offering the reward once its own state shows the match as paid.
  const offered = { forgets: true }
  const awards = new MirroredAwards({
    store,
    session: () => save,
    validProfile: () => save.active,
    request: async () => ({ playerId: 'me', awards: offered.forgets && isPaid(server.state) ? [] : [award] }),
    guestProof: () => null,
    finish: finishAward,
    finishSolo,
    finishDepth,
    clock: () => NOON,
  })
  return { awards, save, store, server, offered, isPaid }
}

test('an open reward is paid here and confirmed there, once', async () => {
  const { awards, save, store, server, offered } = mirrored()
  // The first run pays one reward, asks again and gets an empty list; the second finds nothing to
  // do.
  expect([await awards.recover(save), await awards.recover(save)]).toEqual([1, 0])
  expect(store.read().coins).toBe(server.state.coins)
  expect(Number(store.read().coins)).toBeGreaterThan(0)
  // Now the reward is offered even after payment. Within one run recover takes it once and refuses
  // it the second time, so it doesn't loop for good.
  offered.forgets = false
  await expect(awards.recover(save)).rejects.toThrow('MATCH_RECOVERY_STALE')
})

test('a match counts as settled when the server has seen its reward', async () => {
  const { awards, save, store, server, isPaid } = mirrored()
  // Read anew for each use, since a write changes the revision.
  const record = () => store.readRecord() as { revision: number; profileId: string; epoch: number }
  const apply = () => {
    const state = store.read() as PlainMap & { tx: { matches: PlainMap } }
    state.tx.matches['live:m:0'] = { at: 1 }
    store.write({ ...state, extSeq: record().revision + 1 }, record())
  }
  // An apply that writes nothing is noticed by its missing entry, not by its return value. The
  // failure also frees settle for the next call.
  await expect(awards.settle(save, { matchId: 'm', isPaid, apply() {} })).rejects.toThrow('MATCH_LOCAL_SAVE')
  const settled = await awards.settle(save, { matchId: 'm', isPaid, apply })
  expect([settled.cloudConfirmed, isPaid(server.state)]).toEqual([true, true])
})
