import type { PlainMap } from '../../core/numbers'
import type { Transport } from '../channel'

/** A pet as it was when the match was asked for. */
export interface FrozenPet extends PlainMap {
  species: string
  appearance: PlainMap
  /** What it fights with, for the arena. */
  klv?: number
  tal?: { atk: number; def: number; spd: number }
  bondLvl?: number
  profilePetId?: string
  /** The save that it came from; only its own phone is told. */
  _local04?: { profileId: string; lineId: string; difficulty: string }
}

export interface Seat {
  nickname: string
  petId: string | null
  connected?: boolean
  hidden?: boolean
  pet: FrozenPet
}

const PLAYED_HERE = ['handset-relay-v1', 'ranked-arena-04-v1'] as const

/** Whether this phone plays the match, against others or to show what the server decides. */
export const isPlayedHere = (execution: unknown): boolean =>
  (PLAYED_HERE as readonly unknown[]).includes(execution)

/** How the server sees a match. */
export interface MatchSnapshot extends PlainMap {
  matchId: string
  /** Phones play by themselves, or the server decides every move. */
  execution: (typeof PLAYED_HERE)[number]
  status: string
  seat: number
  mode: string
  variant?: number
  difficulty?: string
  paused?: boolean
  pauseReason?: string
  roster: Seat[]
  state: PlainMap & { relay?: PlainMap }
}

/** What the server has credited to the player for a match. */
export interface Presentation {
  coins: number
  newBest?: boolean
}

/** Whoever lets a match over the internet be played by the games of this phone. */
export interface MatchLink {
  /** The game of the match opens now; nothing else may. */
  launching: boolean
  /** How the match ended here, until the server says the same. */
  pendingResult: PlainMap | null
  start(snapshot: MatchSnapshot): boolean
  /** A later snapshot of the same match. */
  control(snapshot: MatchSnapshot): boolean
  /** A message of another phone. */
  receive?(event: PlainMap): boolean
  connectionLost(): void
  /** Takes the result of a match that the server decides; false while the end hasn't been seen here yet. */
  acceptResult?(result: PlainMap): boolean
  /** Shows the result that the server stands by; false when it was shown before. */
  approve(result: PlainMap, presentation: Presentation | null): boolean
  stop(): void
}

export interface LinkOptions {
  /** Whether the match still belongs to who plays at this phone. */
  valid(): boolean
  onResult(): void
  openPanel(): void
  failed(error: unknown): void
}

/** What every link keeps of its match. */
export abstract class BoundLink {
  launching = false
  pendingResult: PlainMap | null = null
  binding: MatchSnapshot | null = null
  protected approved = false
  protected readonly transport: Transport
  protected readonly options: LinkOptions

  constructor(transport: Transport, options: LinkOptions) {
    this.transport = transport
    this.options = options
  }

  protected get isValid(): boolean {
    return this.binding !== null && this.options.valid()
  }
}
