import { uuid } from '../../core/ids'
import type { PlainMap } from '../../core/numbers'
import { quietly } from '../../core/seams'
import { named, type SaveCause } from '../causes'
import { sameAsStored, takenBack, withScope } from '../save'
import { attempted, newest, type SaveRecord, type SaveStamp, saveStore } from '../save-port'

type Read = Extract<SaveRecord, { ok: true }>
type Write = (state: object, expected: unknown) => boolean

/** Several steps that are stored in one write, or not at all. */
interface SaveBatch {
  base: Read
  /** The record as it would be after the steps so far. */
  virtual: Read
  /** The states in memory that go back to what is stored when the batch fails. */
  objects: Set<object>
  written: boolean
  error?: Error
}

/** What went wrong with a write; any other failure of a batch is the step's own. */
class WriteFailure extends Error {}

/** The store's own writer, below any session. */
let durable: Write = () => false

const refused = () => new WriteFailure(saveStore.lastError || 'LOCAL_WRITE_FAILED')
const asError = (error: unknown) => (error instanceof Error ? error : new Error(String(error)))

const isSame = (a: SaveStamp, b: SaveStamp) => a.revision === b.revision && saveStore.sameProfile(a, b)

/** Tells whoever waits for a stored change. */
const tellStored = () => quietly(() => dispatchEvent(new Event('pet-local-saved04')))

function refill(object: PlainMap, raw: string): void {
  for (const key of Object.keys(object)) delete object[key]
  Object.assign(object, JSON.parse(raw))
}

interface Options {
  /** Hears of every write that failed. */
  failed?: (error: Error, channel: 'local') => void
  /** The state in memory, which a failed batch takes back. */
  memoryState?: () => object | null
}

/** Steps that are stored all together; whether a refused write may wait for its retry. */
const BATCHES: Partial<Record<SaveCause['action'], { retry: boolean }>> = {
  'solo-start': { retry: false },
  'solo-award': { retry: true },
  'depth-finish': { retry: true },
}

/** The phone stores every change at once, through one writer that belongs to one profile. */
export class LocalSession {
  /** The session through which everything is written now. */
  static installed: LocalSession | null = null

  readonly local = true
  readonly binding: { profileId: string; epoch: number; playerId: null }
  active = true
  batch: SaveBatch | null = null
  /** A batch whose write was refused, and which waits for its retry. */
  pendingAtomic: SaveBatch | null = null
  #queued = false
  #failed: NonNullable<Options['failed']> = () => {}
  #memoryState: NonNullable<Options['memoryState']> = () => null

  constructor() {
    const record = saveStore.readRecord()
    if (!record.ok || record.raw === null) throw new Error('LOCAL_SAVE_REQUIRED')
    this.binding = { profileId: record.profileId, epoch: record.epoch, playerId: null }
  }

  install({ failed, memoryState }: Options = {}): this {
    if (LocalSession.installed) throw new Error('LOCAL_WRITER_IN_USE')
    if (failed) this.#failed = failed
    if (memoryState) this.#memoryState = memoryState
    LocalSession.installed = this
    return this
  }

  uuid = uuid

  #owns = (record: SaveStamp) => this.active && saveStore.sameProfile(record, this.binding)

  /** The record that the profile has now, inside a batch the virtual one. */
  current(): Read & { raw: string } {
    const record = saveStore.readRecord()
    // What can't be read now belongs to nobody else: reading is tried again
    if (this.active && !record.ok) throw refused()
    if (!record.ok || record.raw === null || !this.#owns(record)) throw new Error('PROFILE_CHANGED')
    return record as Read & { raw: string }
  }

  /** The writer in place of the store's own: at once and for good, or one more step of the open batch. */
  write(next: object, expected: SaveStamp): boolean {
    try {
      if (!this.#owns(expected)) throw new WriteFailure('PROFILE_CHANGED')
      if (this.pendingAtomic) throw new WriteFailure('LOCAL_WRITE_PENDING')
      if (this.batch) this.#collect(this.batch, next, expected)
      else if (durable(next, expected)) tellStored()
      else {
        const why = refused()
        this.current()
        saveStore.lastError = why.message
        throw why
      }
      return true
    } catch (error) {
      if (this.batch) this.batch.error ??= asError(error)
      else this.#failed(asError(error), 'local')
      return false
    }
  }

  #collect(batch: SaveBatch, next: object, expected: SaveStamp): void {
    const { revision } = saveStore.stamp(next)
    if (!isSame(expected, batch.virtual) || revision <= batch.virtual.revision)
      throw new WriteFailure('LOCAL_WRITE_CONFLICT')
    batch.objects.add(next)
    batch.virtual = { ...batch.base, revision, raw: JSON.stringify(next) }
    batch.written = true
  }

  /** Runs steps that are stored in one write. False: nothing of it has happened, or its write waits for a retry. */
  atomic<T>(act: () => T, { retry = true } = {}): T | false {
    if (this.batch) return act()
    const base = this.current()
    const memory = this.#memoryState()
    const batch: SaveBatch = { base, virtual: base, objects: new Set(memory ? [memory] : []), written: false }
    this.batch = batch
    let result: T | false = false
    let tried = false
    try {
      result = act()
      if (batch.error) throw batch.error
      if (result !== false && batch.written) {
        this.batch = null
        const found = this.#compare(base)
        if (found === 'changed') throw new WriteFailure('LOCAL_WRITE_CONFLICT')
        tried = true
        if (found === 'unreadable') throw refused()
        this.#store(batch)
      }
    } catch (error) {
      batch.error = asError(error)
    } finally {
      this.batch = null
      if (!this.active) this.#leave()
    }
    if (!batch.error && result !== false) {
      if (batch.written) tellStored()
      return result
    }
    if (batch.error && tried && retry && this.#compare(base) !== 'changed') this.pendingAtomic = batch
    else this.#takeBack(batch)
    if (batch.error) {
      this.#failed(batch.error, 'local')
      if (!(batch.error instanceof WriteFailure)) throw batch.error
    }
    return false
  }

  /** What is stored now, seen from where a batch began. */
  #compare(base: SaveStamp): 'same' | 'changed' | 'unreadable' {
    const record = saveStore.readRecord()
    if (this.active && !record.ok) return 'unreadable'
    return this.active && record.ok && isSame(record, base) ? 'same' : 'changed'
  }

  /** One durable write with the last revision of the batch: what was seen inside of it stays older. */
  #store({ virtual, base }: SaveBatch): void {
    if (!durable(JSON.parse(virtual.raw!), base)) throw refused()
    sameAsStored()
  }

  #takeBack({ base, objects }: SaveBatch): void {
    const record = saveStore.readRecord()
    const raw = record.ok && saveStore.sameProfile(record, base) ? record.raw : base.raw
    if (raw !== null) for (const object of objects) refill(object as PlainMap, raw)
    sameAsStored()
    takenBack()
  }

  /** Runs a step whose writes say why they happen. */
  withCause<T>(cause: SaveCause, act: () => T): T | false {
    this.current()
    const batch = BATCHES[cause.action]
    return withScope(named(cause), () => (batch ? this.atomic(act, batch) : act()))
  }

  /** Writes the waiting batch; null when none waits. */
  retryPending(): boolean | null {
    const batch = this.pendingAtomic
    if (!batch) return null
    const found = this.#compare(batch.base)
    if (found === 'changed') {
      this.pendingAtomic = null
      // It was stored after all, and only the answer got lost
      if (newest === attempted) {
        sameAsStored()
        tellStored()
        return true
      }
      this.#takeBack(batch)
      this.#failed(new WriteFailure('LOCAL_WRITE_CONFLICT'), 'local')
      return false
    }
    try {
      if (found === 'unreadable') throw refused()
      this.#store(batch)
    } catch (error) {
      this.#failed(asError(error), 'local')
      return false
    }
    this.pendingAtomic = null
    tellStored()
    return true
  }

  /** Something has changed: it is stored as soon as the running step is over. */
  changed(commit: () => boolean | undefined, failed: NonNullable<Options['failed']>): void {
    if (!this.active || this.pendingAtomic || this.#queued) return
    this.#queued = true
    queueMicrotask(() => {
      this.#queued = false
      if (!this.active || this.pendingAtomic) return
      try {
        if (commit() === false) throw refused()
      } catch (error) {
        failed(asError(error), 'local')
      }
    })
  }

  /** Writes happen at once, so there is nothing to wait for but a batch that waits itself. */
  async flush(): Promise<void> {
    this.current()
    if (this.pendingAtomic) throw new WriteFailure('LOCAL_WRITE_PENDING')
  }

  close(): void {
    this.active = false
    this.pendingAtomic = null
    // An open batch is taken back first
    if (!this.batch) this.#leave()
  }

  #leave(): void {
    if (LocalSession.installed === this) LocalSession.installed = null
  }
}

export const published = {
  PetLocalSession04: LocalSession,
  get PetSingleSaveSession() {
    return LocalSession.installed
  },
}

export function install(): void {
  saveStore.write.layer(inner => {
    durable = inner
    return (state, expected) =>
      LocalSession.installed?.write(state, expected as SaveStamp) ?? inner(state, expected)
  })
  saveStore.readRecord.layer(inner => () => {
    const batch = LocalSession.installed?.batch
    return batch ? { ...batch.virtual } : inner()
  })
}
