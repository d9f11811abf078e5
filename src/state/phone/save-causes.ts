import type { CauseAction, SaveCause } from '../causes'
import { isHeld } from '../playing'
import { dirty, runStep, type StepOutcome, save } from '../save'
import { isHolding } from './hold'
import { saveFailed } from './save-failure'
import { LocalSession } from './save-session'

/** Codes and presents can't be undone: without the session that stores them they don't begin. */
const NEEDS_SESSION: readonly CauseAction[] = [
  'gift-redeem',
  'gift-pack',
  'visit-code',
  'festival-partner',
  'ambient-award',
  'photo-event',
]

const REFUSED: StepOutcome<never> = { ok: false, reason: 'refused' }

function runAndStore(session: LocalSession, cause: SaveCause, act: () => unknown): StepOutcome<unknown> {
  let begun = false
  let result: unknown
  let isStored = true
  const step = () => {
    begun = true
    result = act()
    isStored = !dirty || save() !== false
    return isStored && result !== false
  }
  let isKept = false
  try {
    isKept = session.withCause(cause, step)
  } catch (error) {
    if (begun) throw error
    saveFailed(error as Error)
    return REFUSED
  }
  if (isStored && (isKept || result === false)) return { ok: true, result }
  return { ok: false, reason: dirty || session.pendingAtomic ? 'waiting' : 'lost' }
}

/** Each step is stored at once and says why; while the game is held, none begins. */
export function install(): void {
  runStep.layer(inner => (cause, act) => {
    const session = LocalSession.installed
    if (NEEDS_SESSION.includes(cause.action) ? isHolding() || !session : isHeld()) return REFUSED
    return session ? runAndStore(session, cause, act) : inner(cause, act)
  })
}
