/*
 * Mirrors a save to the server through a journal that is stored inside the save itself. An
 * installed SingleSaveSync replaces the store's write: a write adds a row with patch and hashes,
 * is stored on the phone, and then starts a flush. The flush sends the oldest row, compares the
 * answer with it, and lets the store take it out before the next one goes. State is read from the
 * store anew at each step, since other pages may write too. Failures leave the rows where they
 * are, for a later flush.
 */
import { uuid as randomUuid } from '../../core/ids'
import { byteLength, hasExactly, isCount, isPlainMap, type PlainMap } from '../../core/numbers'
import { type Change, PetOriginalStateImport, PetSingleSaveCodec } from '../../state/projection'
import type { SaveRecord, SaveStamp } from '../../state/save-port'
import { need } from '../identity'
import { readTitleChoices, TITLE_CHOICES } from './title-choices'

const { encode, difference } = PetSingleSaveCodec

/** Where a save keeps what the server has not confirmed yet. */
export const JOURNAL = '_onlineSync0111'

/**
 * Both this and the size below end in SYNC_QUEUE_FULL. Many small rows meet the first limit, a few
 * large ones the second.
 */
const MOST_ROWS = 256
const LARGEST_JOURNAL = 131_072
const LARGEST_CAUSE = 2048

/** One write on its way to the server. */
export interface JournalRow extends PlainMap {
  requestId: string
  /**
   * Counts the writes of this journal from 1, independently of the server's revision.
   */
  sequence: number
  /** The server's revision to which the patch applies. */
  expectedRevision: number
  /**
   * Both hashes cover the shared projection, not the whole save, so the journal itself and extSeq
   * do not enter into them.
   */
  beforeHash: string
  afterHash: string
  patch: Change[]
  cause: PlainMap
  /** The way back, which never leaves the phone; only guests need it. */
  undo?: Change[]
}

export interface SyncJournal extends PlainMap {
  schema: 1
  /** Null for a guest. */
  playerId: string | null
  serverRevision: number
  /**
   * The difference to acknowledgedSequence is the number of pending rows. isJournal refuses a
   * journal where this does not hold.
   */
  localSequence: number
  acknowledgedSequence: number
  /** The oldest first. */
  pending: JournalRow[]
  lastAck: unknown
}

export interface SaveAck extends PlainMap {
  afterHash: string
  playerId: string | null
  requestId: string
  sequence: number
  serverRevision: number
}

/** Whose save is mirrored, and the server's state that it starts from. */
interface JournalBinding {
  profileId: string
  epoch: number
  playerId: string | null
  serverRevision: number
  stateHash: string
}

type Write = (next: PlainMap, expected: SaveStamp, cause?: PlainMap) => boolean

export interface MirrorStore {
  readRecord(): SaveRecord
  write: Write
  lastError: string
}

interface MirrorOptions {
  store: MirrorStore
  binding: JournalBinding
  /** What of a state may leave the phone. */
  project(state: unknown): PlainMap
  hash(text: string): string
  send(row: PlainMap): Promise<unknown>
  /** Only takes a confirmed row out of the stored journal. */
  acknowledge(profileId: string, epoch: number, text: string): { ok: boolean }
  uuid?(): string
}

interface Heard {
  cause?(): PlainMap
  failed?(error: Error, where: 'local' | 'cloud'): void
  confirmed?(): void
}

type Read = Extract<SaveRecord, { ok: true }>

const asError = (error: unknown) => (error instanceof Error ? error : new Error(String(error)))
const isHash = (value: unknown): value is string => typeof value === 'string' && /^[\da-f]{64}$/.test(value)
const isFunction = (value: unknown) => typeof value === 'function'

/** What the server knows of a state. */
export function syncProjection(state: unknown, project = PetOriginalStateImport.project): PlainMap {
  // The phone raises extSeq with its own writes, so two equal games would have different hashes if
  // it stayed in.
  const { extSeq: _revision, ...shared } = project(state)
  return shared
}

export function digestOf(hash: (text: string) => string, value: unknown): string {
  const digest = hash(encode(value))
  need(isHash(digest), 'SYNC_HASH')
  return digest
}

/** A row as the server gets it. */
export function wireChange({ undo: _undo, ...row }: JournalRow): PlainMap {
  // A copy, so that nothing done to the sent row reaches the journal's row.
  return structuredClone(row)
}

const STATE_SAVE = () => ({ action: 'state-save' })

/** Every write of a save, first on the phone and then, one after another, on the server. */
export class SingleSaveSync {
  readonly binding: JournalBinding
  active = true
  private readonly options: MirrorOptions
  /**
   * The write that the store had before install. It stores the save with its journal and is put
   * back on close.
   */
  private readonly plain: Write
  private heard: Heard = {}
  private writer: Write | null = null
  private running: Promise<void> | null = null
  private queued = false
  /** Says why the writes of a running step happen. */
  private scope: (() => unknown) | null = null
  /** A write that failed is tried again for the reason that it had. */
  private retryCause: PlainMap | null = null

  constructor(options: MirrorOptions) {
    const { store, binding, project, hash, send, acknowledge } = options
    need(store && binding && [project, hash, send, acknowledge].every(isFunction), 'SYNC_DEPENDENCY')
    this.options = options
    this.plain = store.write
    this.binding = { ...binding }
  }

  /**
   * Reads and parses the store on each call, so the state belongs to the caller, who may change
   * it. It throws once the sync is closed or the store holds another profile or epoch, which makes
   * it the check to repeat after an await.
   */
  current(): { record: Read; state: PlainMap } {
    const { profileId, epoch } = this.binding
    const record = this.options.store.readRecord()
    const isOurs = this.active && record.ok && record.profileId === profileId && record.epoch === epoch
    need(isOurs, 'PROFILE_CHANGED')
    need(record.raw !== null, 'SYNC_SAVE_REQUIRED')
    return { record, state: JSON.parse(record.raw) }
  }

  digest(value: unknown): string {
    return digestOf(this.options.hash, value)
  }

  private shared = (state: unknown) => syncProjection(state, this.options.project)

  /**
   * Gives a copy of the stored journal, or a fresh one if the save has none yet. A fresh one is
   * allowed only while the state still has the hash that the server gave, because the first patch
   * has to start from something the server knows.
   */
  metadata(state: PlainMap): SyncJournal {
    const found = state[JOURNAL]
    const { playerId, serverRevision, stateHash } = this.binding
    if (found === undefined) {
      const isBaseline = isCount(serverRevision) && this.digest(this.shared(state)) === stateHash
      need(isBaseline, 'SYNC_BASELINE_REQUIRED')
      return freshJournal(playerId, serverRevision)
    }
    need(isJournal(found) && found.playerId === playerId, 'SYNC_BINDING')
    return structuredClone(found)
  }

  /** Puts a write into the journal and stores both together. */
  save(next: PlainMap, expected: SaveStamp, cause: PlainMap = STATE_SAVE(), again = true): true {
    const { store, uuid = randomUuid } = this.options
    const { record, state } = this.current()
    const { revision, profileId, epoch } = record
    // The writer must have seen the latest record. Otherwise its next state would overwrite a
    // change that it does not contain.
    const isSeen =
      expected.revision === revision && expected.profileId === profileId && expected.epoch === epoch
    need(isSeen, 'SYNC_CONFLICT')
    need(isPlainMap(cause) && byteLength(JSON.stringify(cause)) <= LARGEST_CAUSE, 'SYNC_CAUSE')
    // The patch runs from the stored state, not from what the caller believes was there. A write
    // that changes nothing shared still gets a row.
    const [before, after] = [this.shared(state), this.shared(next)]
    const journal = this.metadata(state)
    const { pending } = journal
    need(pending.length < MOST_ROWS, 'SYNC_QUEUE_FULL')
    // Raised before the row is made, so the first row has sequence 1.
    journal.localSequence++
    // The length is read before the row is added, so the expected revision is the confirmed one
    // plus the rows ahead. With server revision 4 and two rows waiting, the new row expects 6.
    pending.push({
      requestId: uuid(),
      sequence: journal.localSequence,
      expectedRevision: journal.serverRevision + pending.length,
      beforeHash: this.digest(before),
      afterHash: this.digest(after),
      patch: difference(before, after),
      cause: structuredClone(cause),
      ...(journal.playerId === null && { undo: difference(after, before) }),
    })
    // Measured with the new row in it. The journal is a copy, so a refusal here leaves the stored
    // save as it was.
    need(byteLength(JSON.stringify(journal)) <= LARGEST_JOURNAL, 'SYNC_QUEUE_FULL')
    // The journal comes last in the spread and so replaces an older one that next may carry.
    if (!this.plain.call(store, { ...structuredClone(next), [JOURNAL]: journal }, expected)) {
      // Another page has changed the journal, but not the game
      need(again && store.lastError === 'sync_conflict', 'SYNC_LOCAL_WRITE')
      // The second try reads the store anew and builds the row on the journal found there. If the
      // save's revision has moved as well, it ends in SYNC_CONFLICT, and there is no third try.
      return this.save(next, expected, cause, false)
    }
    // Only after the store has accepted the write does the caller's state get the journal, again
    // as a copy.
    next[JOURNAL] = structuredClone(journal)
    return true
  }

  /** From now on every write of the store goes through the journal. */
  install(heard: Heard = {}): this {
    const { store } = this.options
    // Refuses a store whose write has been replaced since construction, for instance by another
    // sync. The writer stays set after close, so a closed sync cannot be installed again.
    need(!this.writer && store.write === this.plain, 'SYNC_WRITER_IN_USE')
    this.heard = heard
    this.writer = (next, expected, cause) => this.write(next, expected, cause)
    store.write = this.writer
    return this
  }

  private write(next: PlainMap, expected: SaveStamp, given?: PlainMap): boolean {
    let cause: PlainMap | undefined
    try {
      const scoped = given ? null : this.scope
      // The order is the given cause, the running scope, the reason of a failed write, the
      // listener's cause, and last the plain state-save.
      cause = given ?? ((scoped?.() ?? this.retryCause ?? (this.heard.cause ?? STATE_SAVE)()) as PlainMap)
      need(isPlainMap(cause), 'SYNC_CAUSE')
      this.save(next, expected, cause)
      this.retryCause = null
    } catch (error) {
      // Kept only inside a scope, since the reason would otherwise be lost when the scope ends.
      // The next write that succeeds clears it.
      if (this.scope && isPlainMap(cause)) this.retryCause = structuredClone(cause)
      this.tell(error, 'local')
      return false
    }
    // The save is on the phone by now, so the caller gets true without waiting for the server. The
    // sending starts after the running step, and a sync closed in the meantime reports nothing.
    queueMicrotask(() => {
      const isActive = () => this.active
      this.flush().then(
        () => isActive() && this.heard.confirmed?.(),
        error => isActive() && this.heard.failed?.(asError(error), 'cloud'),
      )
    })
    return true
  }

  private tell(error: unknown, where: 'local' | 'cloud'): void {
    this.options.store.lastError = asError(error).message
    this.heard.failed?.(asError(error), where)
  }

  /**
   * A scope covers synchronous work alone: it is cleared as soon as act returns, so writes after
   * an await would lose their reason. Async functions are refused before they run, while a plain
   * function that returns a promise is noticed by its result.
   */
  private scoped<T>(cause: () => unknown, act: () => T): T {
    this.current()
    const isStep = isFunction(act) && act.constructor.name !== 'AsyncFunction'
    need(!this.scope && isStep, 'SYNC_CAUSE_SCOPE')
    this.scope = cause
    try {
      const result = act()
      need(!(result instanceof Promise), 'SYNC_CAUSE_SCOPE')
      return result
    } finally {
      this.scope = null
    }
  }

  /** Runs a step whose writes happen for that reason. */
  withCause<T>(cause: PlainMap, act: () => T): T {
    need(isPlainMap(cause), 'SYNC_CAUSE_SCOPE')
    // Copied once, so later changes to the caller's object do not alter the reason of writes in
    // this step.
    const kept = structuredClone(cause)
    return this.scoped(() => kept, act)
  }

  /** The same, where each write says only when it happens what it is for. */
  withDynamicCause<T>(cause: () => PlainMap, act: () => T): T {
    return this.scoped(() => {
      const made = cause()
      need(isPlainMap(made), 'SYNC_CAUSE')
      return made
    }, act)
  }

  /** Writes what was chosen on the title screen while nothing else could be written. */
  applyTitlePreferences(): boolean {
    const { record, state } = this.current()
    const choices = readTitleChoices(state)
    if (!choices) return false
    const { lang, music } = choices
    // The choices leave the save in the same write that applies them, so they cannot be applied a
    // second time.
    const { [TITLE_CHOICES]: _done, ...next } = structuredClone(state)
    if (lang) next.lang = lang
    // Compared with undefined because false is a choice too.
    if (music !== undefined) {
      need(isPlainMap(next.sound), 'SYNC_TITLE_PREFERENCES')
      next.sound.music = music
    }
    next.extSeq = record.revision + 1
    // Goes to save directly, so errors are thrown here instead of becoming false, and no flush is
    // queued. The caller has to start one.
    return this.save(next, record)
  }

  /** Something has changed: it is written once, when the running step is over. */
  changed(commit: () => unknown, failed: NonNullable<Heard['failed']>): void {
    if (!this.active || this.queued) return
    // Ten calls in one step lead to one commit, which sees the state as it is when the step is
    // over.
    this.queued = true
    queueMicrotask(() => {
      this.queued = false
      if (!this.active) return
      try {
        this.current()
        // Only false counts as a failure, so a commit that returns nothing has succeeded.
        need(commit() !== false, this.options.store.lastError || 'SYNC_LOCAL_WRITE')
      } catch (error) {
        failed(asError(error), 'local')
      }
    })
  }

  /** Sends what waits, the oldest first. */
  flush(): Promise<void> {
    // Calls during a run get the same promise, so two runs never send the same row side by side.
    // It is cleared on failure too, which lets the next call try again.
    this.running ??= this.sendAll().finally(() => {
      this.running = null
    })
    return this.running
  }

  private async sendAll(): Promise<void> {
    const { send, acknowledge } = this.options
    const { profileId, epoch } = this.binding
    for (;;) {
      // Read anew in each round, so rows written during a send are picked up by this run. The loop
      // ends when none is left.
      const journal = this.metadata(this.current().state)
      const row = journal.pending[0]
      if (!row) return
      // If the answer is lost, the row stays first and goes out again later with the same
      // requestId, by which a repeat can be recognised.
      const ack = await send(wireChange(row))
      // The profile may have changed or the sync may have been closed while the answer was on its
      // way. Then nothing may be confirmed.
      this.current()
      need(confirms(ack, row, journal.playerId), 'SYNC_CONFIRMATION')
      // Had the row stayed in the store, the next round would send it again without end, so a
      // failed removal stops the run.
      need(acknowledge(profileId, epoch, JSON.stringify(ack)).ok === true, 'SYNC_ACK_WRITE')
    }
  }

  status() {
    const { pending, localSequence, acknowledgedSequence, serverRevision } = this.metadata(
      this.current().state,
    )
    return { pending: pending.length, localSequence, confirmedSequence: acknowledgedSequence, serverRevision }
  }

  close(): void {
    this.active = false
    const { store } = this.options
    // If someone else has replaced the store's write since, theirs stays in place.
    if (this.writer && store.write === this.writer) store.write = this.plain
  }
}

export const freshJournal = (playerId: string | null, serverRevision: number): SyncJournal => ({
  schema: 1,
  playerId,
  serverRevision,
  localSequence: 0,
  acknowledgedSequence: 0,
  pending: [],
  lastAck: null,
})

export function isJournal(found: unknown): found is SyncJournal {
  if (!isPlainMap(found) || found.schema !== 1 || !Array.isArray(found.pending)) return false
  // With localSequence 5 and acknowledgedSequence 3 there must be exactly two rows. Missing
  // numbers become NaN, which equals nothing, so such a journal is refused. The rows themselves
  // are not examined.
  return found.pending.length === Number(found.localSequence) - Number(found.acknowledgedSequence)
}

/**
 * The answer must repeat the row's own data and name the revision right after the expected one, so
 * a row that expects 6 needs a 7. The equal afterHash shows that both sides reached the same
 * state.
 */
function confirms(ack: unknown, row: JournalRow, playerId: string | null): ack is SaveAck {
  return (
    isPlainMap(ack) &&
    hasExactly(ack, 'afterHash', 'playerId', 'requestId', 'sequence', 'serverRevision') &&
    ack.playerId === playerId &&
    ack.requestId === row.requestId &&
    ack.sequence === row.sequence &&
    ack.serverRevision === row.expectedRevision + 1 &&
    ack.afterHash === row.afterHash
  )
}
