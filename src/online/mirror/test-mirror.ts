/*
 * Plays both ends of a mirrored save in memory: mirrorStore is the phone's store, mirrorServer the
 * server's copy. The store holds its save as text, so what a test reads is a fresh object and
 * changing it changes nothing stored. A row from the journal goes to the server's send, and the
 * ack that comes back goes as text to acknowledge.
 */
import { sha256 } from '../../../host/digest'
import type { PlainMap } from '../../core/numbers'
import { PetSingleSaveCodec } from '../../state/projection'
import type { SaveRecord, SaveStamp } from '../../state/save-port'
import { digestOf, JOURNAL, type JournalRow, type SaveAck, type SyncJournal } from './journal'

const OWNER = { profileId: 'p1', epoch: 1 }

/** A save in which nothing has happened yet. */
export const FIRST = {
  lang: 'de',
  sound: { music: true },
  coins: 5,
  pets: [],
  eggs: [],
  inv: {},
  owned: {},
  bg: 'meadow',
}

/** In tests every field is shared. */
export const project = (state: unknown): PlainMap =>
  Object.fromEntries(
    Object.entries(structuredClone(state) as PlainMap).filter(([key]) => !key.startsWith('_')),
  )

export const digest = (value: unknown) => digestOf(sha256, value)

/** A phone's store, with what the app does for a mirrored save. */
export function mirrorStore(first: PlainMap) {
  // The sequence starts at 1 unless first brings its own.
  let raw = JSON.stringify({ extSeq: 1, ...first })
  const read = (): PlainMap => JSON.parse(raw)
  const record = (): SaveRecord => ({ ok: true, raw, revision: Number(read().extSeq), ...OWNER })
  const store = {
    lastError: '',
    refuses: '',
    readRecord: record,
    read,
    stateHash: sha256,
    write(next: PlainMap, expected: SaveStamp): boolean {
      // A refusal set by the test wins over the conflict check. Next to it the stamp must match:
      // with extSeq 2 stored, a write that expects 1 is a conflict and leaves the save alone. The
      // new extSeq has to be in next already.
      store.lastError = store.refuses || (expected.revision === read().extSeq ? '' : 'conflict')
      if (store.lastError) return false
      raw = JSON.stringify(next)
      return true
    },
    adoptSync(next: PlainMap): SaveRecord {
      raw = JSON.stringify(next)
      return record()
    },
    acknowledge(_profileId: string, _epoch: number, text: string) {
      const ack: SaveAck = JSON.parse(text)
      const state = read()
      const journal = state[JOURNAL] as SyncJournal
      // The oldest row goes, whichever request the ack names, so acks must come in the order of
      // the rows.
      journal.pending.shift()
      const { sequence: acknowledgedSequence, serverRevision } = ack
      Object.assign(journal, { acknowledgedSequence, serverRevision, lastAck: ack })
      raw = JSON.stringify(state)
      return { ok: true }
    },
  }
  return store
}

/** The server's copy of one save: it takes each row once, and answers the same when it comes again. */
export function mirrorServer(state: PlainMap, playerId: string | null) {
  const server = {
    state,
    revision: 0,
    rows: new Map<string, SaveAck>(),
    async send(given: PlainMap): Promise<SaveAck> {
      const row = given as JournalRow
      const { requestId, sequence, expectedRevision, patch, beforeHash, afterHash } = row
      const known = server.rows.get(requestId)
      // Must stand before the revision check. A row expecting 0 moves the server to 1; sent again
      // it would be rejected, but here it gets its first ack back.
      if (known) return known
      if (expectedRevision !== server.revision || digest(server.state) !== beforeHash)
        throw new Error('SAVE_REJECTED')
      server.state = PetSingleSaveCodec.applyPatch(server.state, patch)
      server.revision++
      const ack = { afterHash, playerId, requestId, sequence, serverRevision: server.revision }
      server.rows.set(requestId, ack)
      return ack
    },
  }
  return server
}
