import type { CauseAction } from '../causes'
import { isHeld } from '../playing'
import { dirty, runStep, save } from '../save'
import { isHolding } from './hold'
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

/** Each step is stored at once and says why; while the game is held, none begins. */
export function install(): void {
  runStep.layer(inner => (cause, act) => {
    const strict = NEEDS_SESSION.includes(cause.action)
    const session = LocalSession.installed
    if (strict ? isHolding() || !session : isHeld()) return false
    if (!session) return inner(cause, act)
    return session.withCause(cause, () => {
      const result = act()
      return dirty && save() === false ? false : result
    })
  })
}
