import type { GameRun } from '../../games/run'
import type { ModeId } from '../../state/game-state'
import type { LinkedGame, LiveOffer, LiveProfile, LiveResult } from './types'

/** What the player is told beside the game. */
export type LiveNotice = 'declined' | 'expired' | 'peer-ill' | 'no-line'

/** What stands over the game while it waits, or why it doesn't go on. */
export type LivePulse =
  'wait-host' | 'wait-peer' | 'result-wait' | 'connection-lost' | 'peer-paused' | 'no-result'

/** The phone on which a match is played: its clock, its games, its screen and its save. */
export interface LivePhone {
  now(): number
  /** Does something after `ms` milliseconds; the answer calls it off. */
  later(action: () => void, ms: number): () => void

  /** Nobody looks at the page. */
  isHidden(): boolean
  /** Whether the player's save is there to be played with. */
  isReady(): boolean
  mode(): ModeId
  /** The nickname as others may see it; nothing when it can't be shown. */
  nickname(): string | null
  profile(): LiveProfile
  /** True when the pet would have to play this game although it is ill, which it then says. */
  refusesIll(game: LinkedGame): boolean

  run(): GameRun | null
  /** Opens a game for two phones, up to its start card. */
  open(game: LinkedGame): GameRun | null
  /** Begins the round of the open game; false when it can't begin. */
  start(): boolean
  /** Leaves the open game; with `peerIll` because the partner's pet must rest. */
  close(peerIll?: boolean): void
  pause(reason: 'connection' | 'user'): void
  /** Goes on at once, as the partner's phone already does. */
  playOn(run: GameRun): void
  /** The harder of the player's own difficulty and this one holds until the game closes. */
  playAt(mode: ModeId): void
  setScore(score: number): void

  askHost(offer: LiveOffer, cancel: () => void): void
  askGuest(offer: LiveOffer, accept: () => void, decline: () => void): void
  /** The guest is ready, and waits. */
  showAccepted(matchId: string): void
  closeOffer(matchId?: string): void
  notice(what: LiveNotice): void
  pulse(what: LivePulse | null): void
  /** Holds the game until the line is back; false when no game can be held. */
  showCut(run: GameRun, isArranged: boolean): boolean
  clearCut(): void

  /** Pays and counts a result, once; answers the coins, or nothing when it was booked before. */
  book(result: LiveResult, seat: 0 | 1): number | null
  showResult(run: GameRun, result: LiveResult, seat: 0 | 1, coins: number | null): void
}
