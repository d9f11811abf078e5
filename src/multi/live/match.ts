import { isPlainMap, own, type PlainMap } from '../../core/numbers'
import { t } from '../../core/texts'
import { GAMES } from '../../games/catalogue'
import type { Side } from '../../games/sides'
import { isMode, MODE_RANK } from '../../state/difficulty'
import type { ModeId } from '../../state/game-state'
import { normalizeNickname } from '../../state/nickname'
import type { LivePhone } from './phone'
import type { LiveSession } from './session'
import {
  LINKED,
  type LinkedGame,
  type LiveAction,
  type LiveGame,
  type LiveOffer,
  type LiveProfile,
  type LiveResult,
  type LiveRun,
} from './types'

export const validMode = (mode: unknown): ModeId => (isMode(mode) ? mode : 'standard')

/** The harder of two difficulties. */
export function agreedMode(a: unknown, b: unknown): ModeId {
  const [one, other] = [validMode(a), validMode(b)]
  return MODE_RANK[other] > MODE_RANK[one] ? other : one
}

export const isLinked = (game: unknown): game is LinkedGame => (LINKED as readonly unknown[]).includes(game)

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

/** Keeps the newest entries of a memory that has grown too large. */
export function trim<T>(memory: Map<string, T>, most: number, left: number): void {
  if (memory.size <= most) return
  for (const key of [...memory.keys()].slice(0, -left)) memory.delete(key)
}

/** The match between this phone and another one, as all its parts see it: who plays, at what, and who may move. */
export class LiveMatch {
  readonly session: LiveSession
  readonly phone: LivePhone
  readonly games: Readonly<Record<LinkedGame, LiveGame>>

  arranged: ArrangedMatch | null = null
  /** The match that is being set up or played. */
  pending: LiveOffer | null = null
  /** The partner's pet. */
  peerProfile: LiveProfile | null = null
  /** An action is being carried out, or the game is closed for a reason that the partner knows. */
  applying = false
  /** Nicknames by seat. */
  playerNames: (string | null)[] = []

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
  runOf({ game, matchId }: PlainMap): LiveRun | null {
    const run = this.liveRun()
    return run && run.id === game && run.matchId === matchId ? run : null
  }

  /** Whether the server has brought the phones together for this game. */
  isArranged(game: LinkedGame): boolean {
    return this.arranged?.game === game && this.arranged.isValid()
  }

  /** Another game than the arranged one has no place in its match. */
  allows(game: LinkedGame): boolean {
    return !this.arranged || this.isArranged(game)
  }

  /** What a seat has done, with checked fields; null when it can't be, or not now. */
  read(run: LiveRun, seat: Side, action: unknown): LiveAction | null {
    if (!isPlainMap(action) || typeof action.kind !== 'string' || action.kind.length > 32) return null
    const read = this.games[run.id].read(action, run.data, seat)
    return read && this.allowed(run, seat, read) ? read : null
  }

  /** Whether a seat may do this now. */
  allowed(run: LiveRun, seat: Side, action: LiveAction): boolean {
    if (!this.session.connected() || run.state !== 'play' || run._liveCompleted || run._peerPaused)
      return false
    return this.games[run.id].may?.(run.data, seat, action) ?? true
  }

  /** Does what the partner needn't be told: it is carried out for them, or they know. */
  quietly<T>(act: () => T): T {
    const before = this.applying
    this.applying = true
    try {
      return act()
    } finally {
      this.applying = before
    }
  }

  /** The pet that plays; in an arranged match as it was when it was asked for. */
  ownProfile(): LiveProfile {
    return this.arranged?.profile?.() ?? this.phone.profile()
  }

  /** A name in its normal form, or nothing: names are never mended on the way. */
  nickname(value: unknown): string | null {
    const name = normalizeNickname(value)
    return name && name === value ? name : null
  }

  ownNickname(): string | null {
    return this.nickname(this.phone.nickname())
  }

  /** The name that is shown for a seat; it is text, not markup. */
  playerLabel(seat: Side): string {
    const name = seat === this.roleIndex() ? this.ownNickname() : null
    return name || this.playerNames[seat] || t(seat ? 'p2' : 'p1')
  }

  gameName(game: string): string {
    const row = own(GAMES, game)
    return row ? t(row.n) : game
  }
}
