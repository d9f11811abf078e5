import type { ModeId } from '../state/game-state'

/** `duel`: more points win. `relay`: both scores together reach the goal. */
export type RoundKind = 'duel' | 'relay'

/** A friend's round: whoever plays from the same seed meets the same course. */
export interface FriendRound {
  seed: number
  /** The friend's score. */
  s: number
  /** The friend's pet. */
  n: string
  /** The difficulty of a duel. */
  m?: ModeId
}

/** A round that is played for a code, or against the one of a friend. */
export interface CodeOffer {
  kind: RoundKind
  seed: number
  /** The friend's round; null where the player makes the first one. */
  opp: FriendRound | null
  /** The friend's code, and its mark until the round begins. */
  _handsetCode?: string
  _pendingHash042?: string
  /** The save session in which the code was accepted. */
  _ownerSession042?: object
}

/** What of it decides how the round ends. */
export const contextOf = (offer?: CodeOffer) => offer && { kind: offer.kind, opponent: offer.opp }
