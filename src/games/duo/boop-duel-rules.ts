import { clamp } from '../../core/numbers'
import type { GameActions } from '../actions'

export type Player = 1 | 2
export const other = (player: Player): Player => (player === 1 ? 2 : 1)

interface Press {
  player: Player
  colour: number
  /** How long its player had seen the colour, in milliseconds; below 0 when it wasn't there yet. */
  after: number
}

export interface BoopDuel {
  /** 0 before the first, 11 after the last. */
  round: number
  /** Points of player 1, who is the host of a match, and of player 2. */
  s1: number
  s2: number
  phase: 'idle' | 'wait' | 'go' | 'cool'
  /** The colour to press; -1 while none is shown. */
  target: number
  /** When it appeared, by the clock of the game. */
  shownAt: number
  /** Player 1 has pressed, and player 2 may have been quicker: on another phone, which is still to be heard. */
  first?: Press
  /** The press that has decided the round. */
  pressed?: { player: Player; colour: number; isRight: boolean }
}

/** A press on the other phone may arrive so many milliseconds late; whoever claims more isn't believed. */
export const LATEST = 400

/** The quickest press decides the round: for the player when it is the right colour, else for the other one. */
export function decide(data: BoopDuel, { player, colour, after }: Press): void {
  const isRight = after >= 0 && colour === data.target
  data[`s${isRight ? player : other(player)}`]++
  Object.assign(data, { phase: 'cool', first: undefined, pressed: { player, colour, isRight } })
}

/**
 * A press arrives at `time`; false when it doesn't count. On two phones player 1 plays where the rules are, so a press
 * of player 2 is heard later than it was done: what counts is how long each phone had shown the colour.
 */
export function takePress(
  data: BoopDuel,
  player: Player,
  { color: colour, round = data.round, after }: GameActions['duel'],
  time: number,
  onTwoPhones: boolean,
): boolean {
  const { phase, first, shownAt } = data
  if ((phase !== 'go' && phase !== 'wait') || round !== data.round || first?.player === player) return false
  const most = time - shownAt
  const isEarly = phase === 'wait' || (after ?? 0) < 0
  const press = { player, colour, after: isEarly ? -1 : clamp(after ?? most, most - LATEST, most) }
  if (onTwoPhones && player === 1 && !first && !isEarly) data.first = press
  else decide(data, first && first.after <= press.after ? first : press)
  return true
}
