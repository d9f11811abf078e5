import { isCount, numberOr, type PlainMap } from '../../core/numbers'
import { withRandom } from '../../core/random'
import { mulberry32 } from '../../core/seeded'
import type { GameRun } from '../../games/run'
import { actFor, type Side } from '../../games/sides'
import { type LiveMatch, trim } from './match'
import { envelopeHash } from './session'
import type { LiveAction, LiveRun, LiveSnapshot, SnapshotReason } from './types'

/** Between two snapshots of the host, in milliseconds. */
const TICK = 140
/** A finger that moves sends more than the partner can see: so long at least lies between two answers to it. */
const ANSWER = 30
/** An input may follow a snapshot that is this many older than the newest. */
const OLDEST = 64
/** So many inputs are remembered at most, and so many then stay. */
const [INPUTS, INPUTS_LEFT] = [256, 128]
/** So many of the inputs that it has taken the host names. */
const TOLD = 8

export const isInputId = (value: unknown): value is string =>
  typeof value === 'string' && value.length > 0 && value.length <= 128

/** The host's side of a game: it plays by the rules, and tells the guest how the game stands. */
export class LiveHost {
  /** How many snapshots it has made. */
  rev = 0
  readonly seenInputs = new Map<string, number>()
  /** The inputs of the guest that it has taken last. */
  private taken: string[] = []
  private chance: (() => number) | null = null
  private answeredAt = 0
  private stopTimer = () => {}
  private stopAnswer = () => {}
  private readonly match: LiveMatch

  constructor(match: LiveMatch) {
    this.match = match
  }

  /** A new match begins, in which nobody has done anything. */
  forget(): void {
    this.seenInputs.clear()
    this.taken = []
    this.chance = null
  }

  /** The game as the guest may see it. */
  capture(run: LiveRun): LiveSnapshot {
    const { id: game, matchId, score, data } = run
    const whole = JSON.parse(JSON.stringify(data)) as PlainMap
    const state = this.match.games[game].hide?.(whole) ?? whole
    this.rev++
    return {
      game,
      matchId,
      rev: this.rev,
      score: numberOr(score, 0),
      state,
      reason: 'sync',
      at: this.match.phone.now(),
      stateHash: envelopeHash(state),
      ...(this.taken.length && { heard: this.taken }),
    }
  }

  /** Tells the guest how the game stands; false when it can't be told. */
  publish(reason: SnapshotReason = 'tick', action: string | PlainMap = ''): LiveSnapshot | false {
    const { isHost, phone, session } = this.match
    const run = this.match.liveRun()
    if (!isHost || !run || run.state === 'over') return false
    this.stopAnswer()
    this.answeredAt = phone.now()
    const snapshot = { ...this.capture(run), reason, action }
    return session.send('game-snapshot', snapshot) && snapshot
  }

  /** The same, at once or a moment later when one has just gone out. */
  private answer(reason: SnapshotReason, action: string | PlainMap): void {
    const { phone } = this.match
    this.stopAnswer()
    const wait = this.answeredAt + ANSWER - phone.now()
    const tell = () => void this.publish(reason, action)
    if (wait > 0) this.stopAnswer = phone.later(tell, wait)
    else tell()
  }

  /** From now on the guest hears of the game all the time. */
  attachHost(run: GameRun, preserveRevision = false): void {
    const { phone } = this.match
    this.detach()
    if (!preserveRevision) this.rev = 0
    const tick = () => {
      this.stopTimer = phone.later(tick, TICK)
      if (run === phone.run() && run.state === 'play') this.publish()
    }
    this.stopTimer = phone.later(tick, TICK)
  }

  detach(): void {
    this.stopTimer()
    this.stopAnswer()
  }

  /** Carries an input out, of either player, when it may be: the answer is whether something has come of it. */
  applyInput(input: PlainMap, seat: Side): boolean {
    const run = this.match.runOf(input)
    if (!this.match.isHost || !run) return false
    const { inputId, baseRev, action } = input
    if (!isInputId(inputId) || this.seenInputs.has(inputId) || !isCount(baseRev)) return false
    this.seenInputs.set(inputId, this.match.phone.now())
    trim(this.seenInputs, INPUTS, INPUTS_LEFT)
    if (seat === 1) this.taken = [...this.taken, inputId].slice(-TOLD)
    if (baseRev > this.rev || this.rev - baseRev > OLDEST) {
      this.answer('resync', 'stale-input')
      return false
    }
    const read = this.match.read(run, seat, action)
    return read !== null && this.carryOut(run, seat, read)
  }

  carryOut(run: LiveRun, seat: Side, action: LiveAction): boolean {
    const play = () => run.impl?.act?.(run, seat, action) ?? false
    const done = this.match.quietly(() => actFor(() => this.byMatchChance(run, play)))
    if (done && !run._liveCompleted)
      this.answer('input', this.match.games[run.id].event?.(run) ?? action.kind)
    return done
  }

  /** Whatever the rules of cards draw comes from the match's own chance: the same seed gives the same match. */
  private byMatchChance<T>({ id, liveSeed }: LiveRun, play: () => T): T {
    if (id !== 'cards') return play()
    this.chance ??= mulberry32((numberOr(liveSeed, 0) ^ 0x5ca1ab1e) >>> 0)
    return withRandom(this.chance, play)
  }
}
