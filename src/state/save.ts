import { slot } from '../core/seams'
import { now } from '../core/time'
import { S } from './game-state'
import { ZibboStore007 } from './save-port'
import { migrationState } from './schema'

/** S holds changes that no committed write has stored yet. */
export let dirty = false
/** Write protection while a reload is pending or an import is tried out. */
export let wiping = false

export function setDirty(value: boolean): void {
  dirty = value
}

export function setWiping(value: boolean): void {
  wiping = value
}

/** Asks for a commit soon. The phone's save session fills it; in a browser the simulation's tick saves. */
export const saveSoon = slot(() => {})

export function markDirty(): void {
  dirty = true
  saveSoon()
}

/** Loads the page anew, so that no timer or callback of the old state survives. */
export const reloadPage = slot(() => location.reload())

/** Reads the stored state again after an absence or another writer's save; start-up fills it. */
export const adoptFresh = slot(() => {})

/** Nothing of this page may be written any more: the record belongs to another profile. */
export function leaveToOtherProfile(): void {
  ZibboStore007.invalidate()
  wiping = true
  dirty = false
  reloadPage()
}

let readingAgain = false

/** Hands over to the stored state when another writer is ahead; false when the record can't be read. */
function otherWriterWins(): boolean | 'unreadable' {
  if (readingAgain) return false
  const record = ZibboStore007.readRecord()
  if (!record.ok) return 'unreadable'
  // Storage was cleared under the running game: nobody is ahead, and the write will be refused and say so
  if (record.raw === null) return false
  if (ZibboStore007.sameProfile(record, S) && record.revision <= (S.extSeq ?? 0)) return false
  readingAgain = true
  try {
    adoptFresh()
  } catch {
    // What could not be taken over stands; the comparing write decides.
    return false
  } finally {
    readingAgain = false
  }
  return true
}

/** Writes through the store; whoever watches writes may refuse by throwing. */
export function commit(state: object, expected: unknown, cause?: object): boolean {
  try {
    return ZibboStore007.write(state, expected, cause)
  } catch {
    return false
  }
}

/** True: committed. False: nothing was stored, and S still counts as unsaved. Nothing: there was nothing to do. */
export function save(): boolean | undefined {
  if (S) migrationState(S)
  if (!S?.onboarded || wiping) return
  if (!ZibboStore007.ready()) return false
  const other = otherWriterWins()
  if (other === 'unreadable') return false
  if (other) return
  const expected = ZibboStore007.stamp(S)
  const { extSeq, lastSeen } = S
  S.extSeq = (extSeq ?? 0) + 1
  S.lastSeen = now()
  if (!commit(S, expected)) {
    Object.assign(S, { extSeq, lastSeen })
    dirty = true
    return false
  }
  dirty = false
  return true
}
