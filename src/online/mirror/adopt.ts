/*
 * Replaces the stored save with the server's snapshot and keeps what exists on this phone alone.
 * adoptSnapshot first checks whose record it is, then that the snapshot is meant for this player
 * and matches its own hash, then that no local change is still waiting; the write comes after all
 * of these. If both sides stand at the same revision, they may differ in language and music, and
 * such differences are kept beside the adopted state as title choices.
 */
import { hasExactly, isCount, isFiniteNumber, isPlainMap, type PlainMap } from '../../core/numbers'
import { PetSingleSaveCodec } from '../../state/projection'
import type { SaveRecord, SaveStamp } from '../../state/save-port'
import { need } from '../identity'
import { digestOf, freshJournal, isJournal, JOURNAL, syncProjection } from './journal'
import { isLanguage, readTitleChoices, TITLE_CHOICES, type TitleChoices } from './title-choices'

const { encode } = PetSingleSaveCodec
/**
 * The limit itself is still accepted; one more is refused with SYNC_CLOUD_BINDING.
 */
const LAST_REVISION = 2_147_483_646

/** A save as the server has it. */
export interface ServerSnapshot extends PlainMap {
  playerId: string | null
  revision: number
  state: PlainMap
  stateHash: string
}

export interface AdoptingStore {
  readRecord(): SaveRecord
  stateHash(text: string): string
  /** Puts a state from the server in place of the stored one. */
  adoptSync(state: PlainMap, expected: SaveStamp): SaveRecord
}

interface Owner {
  profileId: string
  epoch: number
  playerId: string | null
}

const isState = (state: PlainMap) =>
  Array.isArray(state.pets) &&
  Array.isArray(state.eggs) &&
  isPlainMap(state.inv) &&
  isPlainMap(state.owned) &&
  typeof state.bg === 'string' &&
  isFiniteNumber(state.coins) &&
  state.coins >= 0

/**
 * Without a sound object music becomes undefined, which unheardChoices then refuses as a conflict.
 */
const taste = ({ lang, sound }: PlainMap) => ({ lang, music: isPlainMap(sound) ? sound.music : undefined })

/** The same state with another language and music. */
export function withTaste(state: PlainMap, { lang, music }: Required<TitleChoices>): PlainMap {
  return { ...state, lang, sound: { ...(state.sound as PlainMap), music } }
}

/** Which choices of the title screen the server hasn't heard of; in nothing else the states may differ. */
function unheardChoices(local: PlainMap, server: PlainMap): TitleChoices {
  const [mine, theirs] = [taste(local), taste(server)]
  const areSound = [mine, theirs].every(({ lang, music }) => isLanguage(lang) && typeof music === 'boolean')
  need(areSound, 'SYNC_CLOUD_CONFLICT')
  // Gives the local state the server's taste and compares the rest. With 'en' here, 'de' there and
  // the same music, the encodings must match, and the result is { lang: 'en' }.
  const alike = withTaste(local, theirs as Required<TitleChoices>)
  need(encode(alike) === encode(server), 'SYNC_CLOUD_CONFLICT')
  return {
    ...(mine.lang !== theirs.lang && { lang: mine.lang as TitleChoices['lang'] }),
    ...(mine.music !== theirs.music && { music: mine.music as boolean }),
  }
}

/** Takes the server's copy over; what never leaves the phone stays as it is. */
export function adoptSnapshot(store: AdoptingStore, owner: Owner, snapshot: ServerSnapshot): PlainMap {
  const { profileId, epoch, playerId } = owner
  const record = store.readRecord()
  const isOurs = record.ok && record.raw !== null && record.profileId === profileId && record.epoch === epoch
  need(isOurs, 'PROFILE_CHANGED')
  const isBound =
    isPlainMap(snapshot) &&
    hasExactly(snapshot, 'playerId', 'revision', 'state', 'stateHash') &&
    snapshot.playerId === playerId &&
    isCount(snapshot.revision) &&
    snapshot.revision <= LAST_REVISION &&
    /^[\da-f]{64}$/.test(String(snapshot.stateHash))
  need(isBound, 'SYNC_CLOUD_BINDING')

  const { revision, stateHash } = snapshot
  const server = syncProjection(snapshot.state)
  need(isState(server), 'SYNC_CLOUD_STATE')
  const digest = (value: unknown) => digestOf(store.stateHash, value)
  // Projecting must change nothing, so a snapshot with fields outside the shared part is refused
  // even if its hash is right.
  need(encode(server) === encode(snapshot.state) && digest(server) === stateHash, 'SYNC_CLOUD_HASH')

  const local: PlainMap = JSON.parse(record.raw!)
  const journal = local[JOURNAL]
  const own = syncProjection(local)
  let choices: TitleChoices | null = readTitleChoices(local)
  if (journal !== undefined) {
    need(isJournal(journal) && journal.playerId === playerId, 'SYNC_BINDING')
    need(!journal.pending.length, 'SYNC_PENDING')
    // A different hash at the same revision can come from title choices alone, or it is a
    // conflict. At another revision the server's state simply wins. Choices noted earlier go
    // before those worked out here.
    if (journal.serverRevision === revision && digest(own) !== stateHash)
      choices = { ...unheardChoices(own, server), ...choices }
  }

  const next = { ...local }
  // Shared keys go first, so that one the server no longer has doesn't survive; keys outside the
  // projection stay.
  for (const key of Object.keys(own)) delete next[key]
  delete next[TITLE_CHOICES]
  Object.assign(next, server, choices && { [TITLE_CHOICES]: choices })
  // The write counts one above the record: revision 7 gives extSeq 8. The new journal starts from
  // the server's revision.
  Object.assign(next, { extSeq: record.revision + 1, [JOURNAL]: freshJournal(playerId, revision) })
  const stored = store.adoptSync(next, record)
  // Compares the text exactly, so a store that refuses or alters the state counts as a failed
  // write.
  need(stored.ok && stored.raw === JSON.stringify(next), 'SYNC_CLOUD_WRITE')
  return JSON.parse(stored.raw)
}
