import { isFiniteNumber } from '../core/numbers'
import { now } from '../core/time'
import { named, type SaveCause } from './causes'
import { type GameState, S, setState } from './game-state'
import { load } from './load'
import { isHeld } from './playing'
import { commit, goOnFrom, inStep, leaveToOtherProfile, scopedCause, wiping, withOwnDeeds } from './save'
import { saveStore } from './save-port'
import { migrationState, trimLedger } from './schema'

export type AtomicResult<T = unknown> =
  { ok: true; result: T; state: GameState } | { ok: false; reason: string; state?: GameState }

type Base = { state: GameState; expected: Extract<ReturnType<typeof saveStore.readRecord>, { ok: true }> }

/** The newest state there is, as a copy: memory, unless another page has written a higher revision. */
function newestState(): Base | 'read' | 'profile_changed' {
  try {
    const expected = saveStore.readRecord()
    if (!expected.ok) return 'read'
    if (!saveStore.sameProfile(expected, S)) {
      leaveToOtherProfile()
      return 'profile_changed'
    }
    const memoryWins = (S.extSeq ?? 0) >= expected.revision
    const stored = memoryWins ? null : load(expected.raw)
    const state = memoryWins
      ? migrationState(saveStore.clone(S))
      : stored && withOwnDeeds(stored, expected.raw)
    return state ? { state, expected } : 'read'
  } catch {
    return 'read'
  }
}

/** The event just booked is always the newest, also after the clock was set back: else it would be forgotten first. */
function note(recent: Record<string, number>, id: string): void {
  const times = Object.values(recent).filter(isFiniteNumber)
  recent[id] = Math.max(now(), 1 + Math.max(0, ...times))
  trimLedger(recent)
}

/**
 * Applies a change once, to a copy, and stores it. The id names the event (one purchase, one hatch): the same id
 * never pays or charges twice. A `change` that answers exactly false stores nothing.
 */
export function atomic(id: string, change: (state: GameState) => unknown, cause?: SaveCause): AtomicResult {
  const asked = typeof id === 'string' && id !== '' && typeof change === 'function'
  if (!S?.onboarded || wiping || isHeld() || !saveStore.ready() || !asked) {
    return { ok: false, reason: 'invalid' }
  }
  const base = newestState()
  if (typeof base === 'string') return { ok: false, reason: base }
  const { state, expected } = base
  if (Object.hasOwn(state.tx.recent, id)) {
    if (state.extSeq > S.extSeq) goOnFrom(state)
    else setState(state)
    return { ok: false, reason: 'duplicate', state }
  }
  const result = change(state)
  if (result === false) return { ok: false, reason: 'rejected', state }
  note(state.tx.recent, id)
  state.extSeq = expected.revision + 1
  if (!commit(state, expected, scopedCause ?? (cause ? named(cause) : {}))) {
    return { ok: false, reason: saveStore.lastError || 'write' }
  }
  inStep(state)
  return { ok: true, result, state }
}
