import { op, slot } from '../core/seams'
import { t } from '../core/texts'
import type { Action } from './actions'
import { cur, type GameRun } from './run'

/** In a match, player 0 is who holds this phone; player 1 is the computer, or a partner. */
export type Side = 0 | 1

/** True while something moves for the other side: the computer, or what a partner's phone has sent. */
export const hands = { acting: false }

/** The side of this phone in a match on two; null when everybody plays here. Such matches fill it. */
export const ownSeat = slot((_run: GameRun): Side | null => null)

const isComputers = (run: GameRun, side: Side): boolean =>
  run.impl?.isComputers?.(run, side) ?? (run.matchMode === 'ai' && side === 1)

/** Whether the player at this phone may move a side: whoever holds it plays each one that has no computer. */
export function ownsSide(run: GameRun, side: Side): boolean {
  const seat = ownSeat(run)
  return seat === null ? !isComputers(run, side) : side === seat
}

/** The side of who holds this phone. */
export const ownSide = (run: GameRun): Side => (ownsSide(run, 0) ? 0 : 1)

/** What a side is called, as text: in a match on two phones by its player's nickname. */
export const sideName = slot((side: Side): string => t(side ? 'p2' : 'p1'))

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

/** Whether this phone plays by the rules; a guest is told by its host, and only the picture moves. */
export const decides = slot((_run: GameRun): boolean => true)

/** Tells a guest at once how the round stands, where nobody may see it later than the other. */
export const tellGuest = slot((_run: GameRun): void => {})

/** Whether a guest's host still tells how the round goes; while it is silent, the picture waits. */
export const isTold = slot((_run: GameRun): boolean => true)

/**
 * What the player at this phone does for a side; false when it doesn't count. The computer and a partner's phone, whose
 * moves were looked at already, go straight to the engine's `act`.
 */
export const playMove = op(
  (run: GameRun, side: Side, action: Action): boolean =>
    run === cur &&
    run.state === 'play' &&
    mayMove(run, side) &&
    (run.impl?.act?.(run, side, action) ?? false),
)
