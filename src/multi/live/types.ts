import type { PlainMap } from '../../core/numbers'
import type { Action } from '../../games/actions'
import type { GameId } from '../../games/catalogue'
import type { GameRun } from '../../games/run'
import type { Side } from '../../games/sides'
import type { ModeId } from '../../state/game-state'
import type { Stage } from '../../state/records'

/** Games in which two phones play against each other, and those that they play together. */
const VS = [
  'duel',
  'arena',
  'c4',
  'race',
  'cards',
  'fangduell',
  'pairs2',
  'wurfbude',
  'turmbau',
] as const satisfies GameId[]
export const COOP = ['starchain', 'cloudtandem', 'harvest2', 'boop2', 'lr2'] as const satisfies GameId[]
export const isTogether = (game: string): boolean => (COOP as readonly string[]).includes(game)

/** All games that two phones can play live. */
export const LINKED = [...VS, ...COOP] as const
export type LinkedGame = (typeof LINKED)[number]

/** The host has seat 0 and plays by the rules; the guest has seat 1 and sees what the host tells. */
export type LiveRole = 'host' | 'guest'

export type LiveMessageKind =
  | 'match-offer'
  | 'match-ready'
  | 'match-decline'
  | 'match-cancel'
  | 'match-start'
  | 'game-input'
  | 'game-snapshot'
  | 'game-presence'
  | 'game-result'
  | 'game-result-ack'
  | 'game-result-commit'
  | 'game-result-commit-ack'
  | 'game-abort'
  | 'connected'

/** One message between the phones; its members travel in this order. */
export interface LiveEnvelope {
  v: 1
  sid: string
  /** From 1, for each sender. */
  seq: number
  role: LiveRole
  type: string
  payload: PlainMap
  at: number
  mac: string
}

export type LiveSessionEvent =
  | { type: 'status'; status: string; error?: string; native?: PlainMap }
  | { type: 'connected'; role: LiveRole | '' }
  | { type: 'transport-error'; error: string }
  | { type: 'sent' | 'message'; body: LiveEnvelope }

export interface LiveOffer {
  protocol: number
  capability: string
  game: LinkedGame
  matchId: string
  /** Both phones begin with the same round. */
  seed: number
  mode: ModeId
  playerNickname?: string
  created: number
  expiresAt: number
}

export interface LiveOfferRow {
  payload: LiveOffer
  status: 'waiting' | 'accepted' | 'cancelled' | 'declined' | 'pending' | 'failed'
}

/** The pet that a phone sends into a match. */
export interface LiveProfile {
  species: string
  stage: Stage
  name: string
  acc: string[]
  gold: boolean
  /** Its battle level, and its talents in attack, defence and speed. */
  k: number
  tl: number[]
  bondLvl: number
  ai: false
}

/** What a side does in a game. */
export type LiveAction = Action

export type SnapshotReason =
  'sync' | 'tick' | 'input' | 'card-ready' | 'presence' | 'resume' | 'resync' | 'result'

export interface LiveSnapshot {
  game: LinkedGame
  matchId: string
  rev: number
  score: number
  /** The round as the guest may see it. */
  state: PlainMap
  reason: SnapshotReason
  at: number
  stateHash: string
  /** The inputs of the guest that the host has taken last: until then the guest's own picture runs ahead. */
  heard?: string[]
  /** What has just been done: its kind, or what everybody may see of a card that was played. */
  action?: string | PlainMap
}

/** Members in this order: both phones compute the same hash of it. */
export interface LiveResult {
  protocol: number
  game: LinkedGame
  matchId: string
  mode: ModeId
  winner: Side | null
  coop: boolean
  success: boolean | null
  score: number
  scores: number[]
  finishedAt: number
  stateHash: string
  resultHash: string
}

export interface LiveResultRow {
  payload: LiveResult
  acked: boolean
  attempts: number
  phase?: 'commit'
  committed?: boolean
}

/** What a game answers to the match on two phones that plays it; `adapters.ts` has a row for each. */
export interface LiveGame {
  /** What a peer has done, with checked fields and no others; null when it is none of this game's actions. */
  read(action: PlainMap, data: object, seat: Side): LiveAction | null
  /** Whether a seat has its turn. Connection, pause and result are asked elsewhere. */
  may?(data: object, seat: Side, action: LiveAction): boolean
  /** Takes out of a copy of the round what the guest mustn't see. */
  hide?(state: PlainMap): PlainMap
  /** The round that a host describes, every field checked; null when it is bent. `before` is what this phone shows. */
  fit(state: PlainMap, before: object): object | null
  /** What each side has reached; without it, the score of the run twice. */
  scores?(run: GameRun): number[]
  /** The round has begun on the host's phone, and meets the partner's pet. */
  begin?(run: GameRun, partner: LiveProfile): void
  /** What everybody may see of the last action, where its kind doesn't say enough. */
  event?(run: GameRun): PlainMap
}

declare module '../../games/run' {
  interface GameRun {
    liveSeed?: number
    liveMode?: ModeId
    /** The result is being agreed: nobody moves any more. */
    _liveCompleted?: boolean
  }
}

/** The run of a match on two phones. */
export type LiveRun = GameRun & { id: LinkedGame; matchMode: 'live'; matchId: string }
