import { slot } from '../core/seams'
import type { GameRun } from './run'

/** In a match, player 0 is who holds this phone; player 1 is the computer, or a partner. */
export type Side = 0 | 1

/** True while something moves for the other side: the computer, or what a partner's phone has sent. */
export const hands = { acting: false }

/** Whether the player at this phone may move a side. Live matches, in which seats differ, fill it. */
export const ownsSide = slot((run: GameRun, side: Side): boolean => run.matchMode !== 'ai' || side === 0)

/** Ask this before any input of a versus game counts. */
export const mayMove = (run: GameRun, side: Side): boolean => hands.acting || ownsSide(run, side)

/** Moves for the other side. */
export function actFor<T>(move: () => T): T {
  const before = hands.acting
  hands.acting = true
  try {
    return move()
  } finally {
    hands.acting = before
  }
}
