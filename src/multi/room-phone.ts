import type { PlainMap } from '../core/numbers'
import { now } from '../core/time'
import type { Kernel, RoomState } from '../games/rooms/kernel'
import { ZibboRules007 } from '../games/rooms/room-rules'
import type { ModeId } from '../state/game-state'
import {
  CAPABILITY,
  LONGEST_TEXT,
  PROTOCOL,
  type RoomEnvelope,
  type RoomGame,
  type RoomPlayer,
  type RoomProfile,
  type RoomResult,
  readEnvelope,
  safeProfile,
} from './room-protocol'

/** Countdown, playing and paused make up a running match. */
type RoomPhase = 'idle' | 'creating' | 'joining' | 'lobby' | 'countdown' | 'playing' | 'paused' | 'result'

export type PauseReason = 'connection' | 'background' | 'player'

export type RoomEvent = 'lobby' | 'start' | 'snapshot' | 'resume' | 'pause' | 'abort' | 'result'

/** What the engine needs of whoever carries its texts. */
export interface RoomIo {
  /** Delivers a text to one peer; only `false` means that it wasn't sent. */
  send(peerId: string, text: string): unknown
  beforeSnapshot?(): void
  canSnapshot?(peerId: string): boolean
  canResume?(): boolean
  lock?(playing: boolean): void
  event?(type: RoomEvent, data: unknown, engine: RoomPhone): void
}

type Kernels = Record<RoomGame, Kernel<RoomState, unknown>>

interface RoomOptions {
  clock?(): number
  rules?: Kernels
  token?(): string
  /** This phone's player, as it is now. */
  profile?(): unknown
  /** Whether this phone may get ready for the game now. */
  allowed?(game: RoomGame): boolean
  /** Whether the page can show what a host describes; `before` is what it showed of the same match. */
  shows?(view: PlainMap, before: unknown): boolean
}

/** Seconds before play begins or goes on. */
export const COUNTDOWN = 3
const RATE = { window: 1000, most: 100 }

/** What every phone of a room knows, sends and listens to, whether it is the host or a guest. */
export class RoomPhone {
  io: RoomIo
  options: RoomOptions

  state!: RoomPhase
  host!: boolean
  roomId!: string
  playerId!: string
  players!: RoomPlayer[]
  seq!: number
  /** The last number accepted from each peer. */
  seen!: Map<string, number>
  rates!: Map<string, { at: number; count: number }>
  matchId!: string
  epoch!: number
  game!: RoomGame
  variant!: number
  mode!: ModeId
  /** What this phone's player may see of the match. */
  view!: unknown
  ruleState!: RoomState | null
  /** Phones that came while there was no seat for them. */
  late!: Set<string>
  /** How many played along from the start; who comes after the end has no part in the result. */
  seats!: number
  pauseReason!: PauseReason | ''
  result!: RoomResult | null
  acks!: Set<string>
  /** How their last match ended, for phones that hadn't heard it when the host went on. */
  missed!: Map<string, { matchId: string; result: RoomResult }>
  resultRetries!: number
  lastResultSend!: number
  /** How often the host will still tell that it has gone on from a result. */
  reminders!: number
  countdown!: number
  acc!: number
  snapshotAcc!: number
  askedAt!: number
  /** When a guest heard its host last; never, while the line is known to be gone. */
  heardAt!: number

  constructor(io: RoomIo, options: RoomOptions = {}) {
    this.io = io
    this.options = options
    this.reset()
  }

  reset(): void {
    this.state = 'idle'
    this.host = false
    this.roomId = ''
    this.playerId = ''
    this.players = []
    this.seq = 0
    this.seen = new Map()
    this.rates = new Map()
    this.matchId = ''
    this.epoch = 1
    this.game = 'petpong'
    this.variant = 0
    this.mode = 'standard'
    this.view = null
    this.ruleState = null
    this.late = new Set()
    this.seats = 0
    this.pauseReason = ''
    this.result = null
    this.acks = new Set()
    this.missed = new Map()
    this.resultRetries = 0
    this.lastResultSend = 0
    this.reminders = 0
    this.countdown = 0
    this.acc = 0
    this.snapshotAcc = 0
    this.askedAt = Number.NEGATIVE_INFINITY
    this.heardAt = Number.POSITIVE_INFINITY
  }

  clock = () => (this.options.clock ?? now)()
  rules = (): Kernels => this.options.rules ?? ZibboRules007
  kernel = () => this.rules()[this.game]
  ownIndex = () => this.players.findIndex(({ id }) => id === this.playerId)
  emit = (type: RoomEvent, data?: unknown) => this.io.event?.(type, data, this)

  localProfile(): RoomProfile | null {
    const plain = { name: 'Pet', species: 'mopsi', stage: 'baby', mode: 'standard' }
    return safeProfile(this.options.profile ? this.options.profile() : plain)
  }

  /** Whether the match goes on without anybody's doing. */
  runs = () => this.state === 'countdown' || this.state === 'playing'

  envelope(type: string, payload: PlainMap, matchId = this.matchId): RoomEnvelope {
    this.seq++
    const { roomId, epoch, playerId, seq } = this
    const sender = { protocol: PROTOCOL, capability: CAPABILITY, roomId, matchId, epoch, playerId, seq }
    return { ...sender, type, payload }
  }

  send(peerId: string, type: string, payload: object = {}, matchId = this.matchId): boolean {
    const text = JSON.stringify(this.envelope(type, payload as PlainMap, matchId))
    return text.length <= LONGEST_TEXT && this.io.send(peerId, text) !== false
  }

  /** The other phones that can be reached now, with their seats. */
  others(): [player: RoomPlayer, seat: number][] {
    return this.players.flatMap((player, seat) =>
      player.id !== this.playerId && player.connected ? [[player, seat]] : [],
    )
  }

  each(type: string, payload: object): void {
    for (const [{ id }] of this.others()) this.send(id, type, payload)
  }

  /** The envelope, when it is sound, new, and from somebody who may send it. */
  valid(text: unknown, peerId: string): RoomEnvelope | null {
    const envelope = readEnvelope(text)
    if (!envelope || envelope.roomId !== this.roomId || envelope.epoch !== this.epoch) return null
    if (envelope.playerId !== peerId || envelope.seq <= (this.seen.get(peerId) ?? 0)) return null
    const heard = this.host
      ? this.players.some(({ id, connected }) => id === peerId && connected)
      : peerId === 'host'
    if (!heard || !this.withinRate(peerId)) return null
    this.seen.set(peerId, envelope.seq)
    this.heardAt = this.clock()
    return envelope
  }

  withinRate(peerId: string): boolean {
    const time = this.clock()
    let rate = this.rates.get(peerId)
    if (!rate || time - rate.at >= RATE.window) {
      rate = { at: time, count: 0 }
      this.rates.set(peerId, rate)
    }
    rate.count++
    return rate.count <= RATE.most
  }
}
