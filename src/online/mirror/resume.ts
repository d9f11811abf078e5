import { isCount, isPlainMap, type PlainMap } from '../../core/numbers'
import { PetSingleSaveCodec } from '../../state/projection'
import { need } from '../identity'
import { withTaste } from './adopt'
import { digestOf, isJournal, JOURNAL, syncProjection, wireChange } from './journal'
import { isLanguage } from './title-choices'

const { applyPatch } = PetSingleSaveCodec

/** What a server has signed of a guest's save. */
export interface GuestCheckpoint extends PlainMap {
  schema: number
  signature: string
  revision: number
  stateHash: string
  /** The row that it confirms. */
  receipt?: { requestId: string; hash: string; response: PlainMap }
}

type Project = (state: unknown) => PlainMap
type Hash = (text: string) => string

/** A guest's state as it was at a checkpoint: whatever came after is taken back, row by row. */
function windBack(local: PlainMap, proof: GuestCheckpoint, project: Project, hash: Hash): PlainMap {
  const digest = (value: unknown) => digestOf(hash, value)
  const journal = local[JOURNAL]
  const fits =
    isJournal(journal) &&
    journal.playerId === null &&
    proof.schema === 3 &&
    isCount(proof.revision) &&
    [0, 1].includes(proof.revision - journal.serverRevision)
  need(fits, 'GUEST_RESUME_BINDING')

  const { pending, serverRevision } = journal
  let state = syncProjection(local, project)
  for (const row of [...pending].reverse()) {
    if (row.expectedRevision < proof.revision) break
    need(digest(state) === row.afterHash, 'SYNC_JOURNAL')
    state = applyPatch(state, row.undo)
    need(digest(state) === row.beforeHash, 'SYNC_JOURNAL')
  }
  need(digest(state) === proof.stateHash, 'GUEST_RESUME_HASH')
  if (proof.revision > serverRevision) {
    // The server has taken the first row, and this phone never heard of it
    const { receipt } = proof
    const isOurs =
      pending.length > 0 &&
      receipt?.requestId === pending[0].requestId &&
      receipt.hash === digest(wireChange(pending[0])) &&
      receipt.response?.serverRevision === proof.revision
    need(isOurs, 'GUEST_RESUME_RECEIPT')
  }
  return state
}

const UNCERTAIN = ['GUEST_RESUME_HASH', 'SYNC_JOURNAL']

/**
 * The same; language and music may have been changed on the title screen, beside the journal. They are guessed only
 * when one guess alone fits.
 */
export function guestResumeState(
  local: PlainMap,
  proof: GuestCheckpoint,
  project: Project,
  hash: Hash,
): PlainMap {
  try {
    return windBack(local, proof, project, hash)
  } catch (error) {
    const { lang, sound } = local
    const mayGuess = isLanguage(lang) && isPlainMap(sound) && typeof sound.music === 'boolean'
    if (!mayGuess || !UNCERTAIN.includes((error as Error).message)) throw error
    const guesses = (['de', 'en'] as const)
      .flatMap(other => [false, true].map(music => ({ lang: other, music })))
      .filter(guess => guess.lang !== lang || guess.music !== sound.music)
    const found = guesses.flatMap(guess => {
      try {
        return [windBack(withTaste(local, guess), proof, project, hash)]
      } catch {
        return []
      }
    })
    if (found.length !== 1) throw error
    return found[0]
  }
}
