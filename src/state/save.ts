import { onPhone } from '../core/host'
import type { PlainMap } from '../core/numbers'
import { event, op, slot } from '../core/seams'
import { named, type SaveCause } from './causes'
import { type GameState, S, setState } from './game-state'
import { load } from './load'
import { merge } from './merge'
import { isHeld, onceReleased } from './playing'
import { attempted, newest, type SaveStamp, saveStore } from './save-port'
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

/** The stored text that the state in memory came from. */
let origin: string | null = null

/** What is stored now is where the state in memory comes from. */
export function sameAsStored(): void {
  dirty = false
  origin = newest
}

/** From here on, memory and store are the same. */
export function inStep(state: GameState = S): void {
  setState(state)
  sameAsStored()
}

/** Goes on from a newer stored state, in which what wasn't stored here yet is done as well. */
export function goOnFrom(state: GameState): void {
  const unsaved = dirty
  inStep(state)
  if (unsaved) markDirty()
}

/** Another page has stored a newer state: what was done here since then, and is not stored yet, is done there too. */
export function withOwnDeeds(stored: GameState, raw: string | null): GameState {
  // A write that seemed to have failed was stored after all
  const base = raw === attempted ? raw : origin
  if (!dirty || !base || !raw || !S) return stored
  const merged = merge(JSON.parse(base), S, JSON.parse(raw)) as GameState
  merged.extSeq = stored.extSeq
  return load(JSON.stringify(merged)) ?? stored
}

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
  saveStore.invalidate()
  wiping = true
  dirty = false
  reloadPage()
}

/** What a write replaces: the record as this page has seen it. */
export type Replaced = SaveStamp & { raw: string | null }

/**
 * Stores a state in place of another one. Who notes a player's progress puts a layer around it: each deed comes
 * through here by itself, also when the phone stores several of them in one write.
 */
export const commit = op((state: object, replaced: Replaced, _cause: PlainMap): boolean => {
  try {
    return saveStore.write(state, replaced)
  } catch {
    return false
  }
})

/** What was committed since the last durable write has not been stored after all. */
export const takenBack = event()

/** Why the running step saves, when it has said so. */
export let scopedCause: PlainMap | null = null

export function withScope<T>(cause: PlainMap | null, act: () => T): T {
  const outer = scopedCause
  scopedCause = cause
  try {
    return act()
  } finally {
    scopedCause = outer
  }
}

/** Where the game saves by itself every few seconds, only these are stored at once: somebody counts them. */
const COUNTED = ['question-answer', 'solo-award', 'expedition-finish']

/** What became of a step. A step that says no itself, by answering false, has come to its end all the same. */
export type StepOutcome<T> =
  | { ok: true; result: T }
  /** It never began; or it has happened here and waits for the store; or it was taken back. */
  | { ok: false; reason: 'refused' | 'waiting' | 'lost' }

/** Runs a step for that cause; on the phone `phone/save-causes.ts` may refuse it, or store it all together. */
export const runStep = op(
  (cause: SaveCause, act: () => unknown): StepOutcome<unknown> =>
    withScope(named(cause), () => {
      const result = act()
      if (dirty && COUNTED.includes(cause.action)) save()
      return { ok: true, result }
    }),
)

/** Says what the writes that `act` leads to are for. */
export const during = <T>(cause: SaveCause, act: () => T): StepOutcome<T> =>
  runStep(cause, act) as StepOutcome<T>

/**
 * The same for the end of something, which nobody can do once more: what the phone refuses now comes as soon as
 * nothing holds the game, if it is wanted then.
 */
export function conclude(cause: SaveCause, act: () => void, isWanted: () => boolean): void {
  const outcome = during(cause, act)
  if (outcome.ok || outcome.reason !== 'refused' || !isHeld()) return
  onceReleased(() => {
    if (isWanted()) conclude(cause, act, isWanted)
  })
}

let readingAgain = false

/** The record that the next write replaces. Nothing when another writer is ahead: then its state has taken over. */
function readReplaced(): Replaced | 'unreadable' | null {
  const record = saveStore.readRecord()
  if (!record.ok) return 'unreadable'
  const own = { ...saveStore.stamp(S), raw: record.raw }
  // Storage was cleared under the running game: nobody is ahead, and the write will be refused and say so
  if (readingAgain || record.raw === null) return own
  if (saveStore.sameProfile(record, S) && record.revision <= (S.extSeq ?? 0)) return own
  readingAgain = true
  try {
    adoptFresh()
  } catch {
    // What could not be taken over stands; the comparing write decides.
    return own
  } finally {
    readingAgain = false
  }
  return null
}

/** True: committed. False: nothing was stored, and S still counts as unsaved. Nothing: there was nothing to do. */
export function save(): boolean | undefined {
  if (S) migrationState(S)
  if (!S?.onboarded || wiping) return
  if (!saveStore.ready()) return false
  const replaced = readReplaced()
  if (replaced === 'unreadable') return false
  if (!replaced) return
  const { extSeq } = S
  S.extSeq = (extSeq ?? 0) + 1
  if (!commit(S, replaced, scopedCause ?? {})) {
    S.extSeq = extSeq
    dirty = true
    return false
  }
  inStep()
  return true
}

/** Stores a side effect of what the player does. The phone stores the whole deed at once, as soon as it is done. */
export function saveWithDeed(): void {
  if (!onPhone()) save()
}
