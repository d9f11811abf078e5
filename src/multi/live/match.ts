import { numberOr, own, type PlainMap } from '../../core/numbers'
import { mulberry32 } from '../../core/seeded'
import { t } from '../../core/texts'
import { GAMES } from '../../games/catalogue'
import type { GameRun } from '../../games/run'
import type { Side } from '../../games/sides'
import { isMode, MODE_RANK } from '../../state/difficulty'
import type { ModeId } from '../../state/game-state'
import { normalizeNickname } from '../../state/nickname'
import type { LivePhone } from './phone'
import { envelopeHash, type LiveSession } from './session'
import {
  LINKED,
  type LinkedGame,
  type LiveGame,
  type LiveOffer,
  type LiveOfferRow,
  type LiveProfile,
  type LiveResult,
  type LiveResultRow,
  type LiveRun,
} from './types'

export const validMode = (mode: unknown): ModeId => (isMode(mode) ? mode : 'standard')

/** The harder of two difficulties. */
export function agreedMode(a: unknown, b: unknown): ModeId {
  const [one, other] = [validMode(a), validMode(b)]
  return MODE_RANK[other] > MODE_RANK[one] ? other : one
}

export const isLinked = (game: unknown): game is LinkedGame => (LINKED as readonly unknown[]).includes(game)

/** What can travel of a value; nothing of one that can't. */
export function copy<T>(value: T): T | null {
  try {
    return JSON.parse(JSON.stringify(value))
  } catch {
    return null
  }
}

export const hash = envelopeHash

/** A match that the server has arranged. While it goes on it decides what is played, and what comes of the result. */
export interface ArrangedMatch {
  game: LinkedGame
  /** Whether it still belongs to who plays at this phone. */
  isValid(): boolean
  /** The pet as it was when the match was asked for. */
  profile?(): LiveProfile
  /** The game opens now: nothing else may. */
  launching: boolean
  /** Both have agreed on a result; the server pays for it. */
  settle(result: LiveResult): void
  /** The player doesn't want to wait any longer. */
  leave(): void
}

/** How many finished offers and inputs are remembered at most, and how many then stay. */
const [OFFERS, OFFERS_LEFT] = [128, 64]
const [INPUTS, INPUTS_LEFT] = [256, 128]

/** Keeps the newest entries of a memory that has grown too large. */
function trim<T>(memory: Map<string, T>, most: number, left: number): void {
  if (memory.size <= most) return
  for (const key of [...memory.keys()].slice(0, -left)) memory.delete(key)
}

/** What a phone knows of the match that it plays with another one. */
export class LiveState {
  readonly session: LiveSession
  readonly phone: LivePhone
  readonly games: Readonly<Record<LinkedGame, LiveGame>>

  arranged: ArrangedMatch | null = null
  /** The match that is being set up or played. */
  pending: LiveOffer | null = null
  /** The guest's pet, as the host knows it. */
  peerProfile: LiveProfile | null = null
  /** Snapshots: how many the host has made, and the newest that the guest has shown. */
  rev = 0
  lastRev = 0
  /** An action is being carried out, or the game is closed for a reason that the partner knows. */
  applying = false
  /** The guest begins the round that the host has begun. */
  remoteStarting = false
  lastResult: LiveResultRow | null = null
  pendingGuestResult: LiveResult | null = null
  readonly seenInputs = new Map<string, number>()
  hostOffer: LiveOfferRow | null = null
  guestOffer: LiveOfferRow | null = null
  acceptedGuestMatch = ''
  /** Offers that have ended, and how: none of them is shown again. */
  readonly offerSeen = new Map<string, { status: string; at: number }>()
  /** Nicknames by seat. */
  playerNames: (string | null)[] = []

  protected stopTimer = () => {}
  protected stopResultTimer = () => {}
  protected stopOfferTimer = () => {}
  private chance: (() => number) | null = null

  constructor(session: LiveSession, phone: LivePhone, games: Readonly<Record<LinkedGame, LiveGame>>) {
    this.session = session
    this.phone = phone
    this.games = games
  }

  /** This phone's seat: 0 on the host. */
  roleIndex(): Side {
    return this.session.role === 'guest' ? 1 : 0
  }

  get isHost(): boolean {
    return this.session.role === 'host'
  }

  get isGuest(): boolean {
    return this.session.role === 'guest'
  }

  /** The run of the match on two phones, while its game is open. */
  liveRun(): LiveRun | null {
    const run = this.phone.run()
    return run?.matchMode === 'live' && isLinked(run.id) ? (run as LiveRun) : null
  }

  /** The same, when a message speaks of it. */
  protected runOf({ game, matchId }: PlainMap): LiveRun | null {
    const run = this.liveRun()
    return run && run.id === game && run.matchId === matchId ? run : null
  }

  /** Both phones speak the same language. */
  protected speaksOurs({ protocol, capability }: PlainMap): boolean {
    return protocol === this.session.version && capability === this.session.capability
  }

  protected get language() {
    return { protocol: this.session.version, capability: this.session.capability }
  }

  /** A name in its normal form, or nothing: names are never mended on the way. */
  nickname(value: unknown): string | null {
    const name = normalizeNickname(value)
    return name && name === value ? name : null
  }

  /** Whoever sends a name sends a sound one. */
  protected hasSoundName(payload: PlainMap): boolean {
    return !Object.hasOwn(payload, 'playerNickname') || this.nickname(payload.playerNickname) !== null
  }

  ownNickname(): string | null {
    return this.nickname(this.phone.nickname())
  }

  protected nicknameField(): { playerNickname?: string } {
    const playerNickname = this.ownNickname()
    return playerNickname ? { playerNickname } : {}
  }

  /** The name that is shown for a seat; it is text, not markup. */
  playerLabel(seat: Side): string {
    const own = seat === this.roleIndex() ? this.ownNickname() : null
    return own || this.playerNames[seat] || t(seat ? 'p2' : 'p1')
  }

  gameName(game: string): string {
    const row = own(GAMES, game)
    return row ? t(row.n) : game
  }

  rememberOffer(matchId: string, status: string): void {
    if (!matchId) return
    this.offerSeen.delete(matchId)
    this.offerSeen.set(matchId, { status, at: this.phone.now() })
    trim(this.offerSeen, OFFERS, OFFERS_LEFT)
  }

  protected rememberInput(id: string): void {
    this.seenInputs.set(id, this.phone.now())
    trim(this.seenInputs, INPUTS, INPUTS_LEFT)
  }

  /** The chance of the match: only the host draws from it, and the same seed gives the same match. */
  protected matchChance({ liveSeed }: GameRun): () => number {
    this.chance ??= mulberry32((numberOr(liveSeed, 0) ^ 0x5ca1ab1e) >>> 0)
    return this.chance
  }

  protected renewChance(): void {
    this.chance = null
  }
}
