import { randomHex } from '../../core/ids'
import { isCount, isPlainMap, numberOr, type PlainMap } from '../../core/numbers'
import { withRandom } from '../../core/random'
import type { GameRun } from '../../games/run'
import { actFor, type Side } from '../../games/sides'
import { copy, hash, LiveState } from './state'
import type { LiveAction, LiveRun, LiveSnapshot, SnapshotReason } from './types'

/** Between two snapshots of the host, in milliseconds. */
const TICK = 140
/** A finger that moves sends more than the partner can see: so long at least lies between two answers to it. */
const ANSWER = 30
/** An input may follow a snapshot that is this many older than the newest. */
const OLDEST = 64

const isId = (value: unknown): value is string =>
  typeof value === 'string' && value.length > 0 && value.length <= 128

/** What the guest has done and the host hasn't taken yet: after so many milliseconds it must have been lost. */
const LOST = 1500

interface Deed {
  id: string
  at: number
  action: LiveAction
}

/** How the game of a match travels: the host tells how it stands, the guest what its player does. */
export class LiveSnapshots extends LiveState {
  /** The guest's input that the host has taken last. */
  heard = ''
  /** Why the host has told what the guest shows. */
  protected shownReason: unknown = ''
  /** The guest's own picture runs ahead by these. */
  private unheard: Deed[] = []
  private answeredAt = 0
  private stopAnswer = () => {}

  // The host

  /** The game as the guest may see it. */
  capture(run: LiveRun): LiveSnapshot {
    const { id: game, matchId, score, data } = run
    const row = this.games[game]
    const whole = copy<PlainMap>(data as PlainMap) ?? {}
    const state = row.hide?.(whole) ?? whole
    this.rev++
    return {
      ...{ game, matchId, rev: this.rev, score: numberOr(score, 0), state, reason: 'sync' },
      ...{ at: this.phone.now(), stateHash: hash(state) },
      ...(this.heard && { heard: this.heard }),
    }
  }

  /** Tells the guest how the game stands; false when it can't be told. */
  publish(reason: SnapshotReason = 'tick', action: string | PlainMap = ''): LiveSnapshot | false {
    const run = this.liveRun()
    if (!this.isHost || !run || run.state === 'over') return false
    this.stopAnswer()
    this.answeredAt = this.phone.now()
    const snapshot = { ...this.capture(run), reason, action }
    return this.session.send('game-snapshot', snapshot) && snapshot
  }

  /** The same, at once or a moment later when one has just gone out. */
  private answer(reason: SnapshotReason, action: string | PlainMap): void {
    this.stopAnswer()
    const wait = this.answeredAt + ANSWER - this.phone.now()
    const tell = () => void this.publish(reason, action)
    if (wait > 0) this.stopAnswer = this.phone.later(tell, wait)
    else tell()
  }

  /** From now on the guest hears of the game all the time. */
  attachHost(run: GameRun, preserveRevision = false): void {
    this.detach()
    if (!preserveRevision) Object.assign(this, { rev: 0, lastRev: 0 })
    const tick = () => {
      this.stopTimer = this.phone.later(tick, TICK)
      if (run === this.phone.run() && run.state === 'play') this.publish()
    }
    this.stopTimer = this.phone.later(tick, TICK)
  }

  protected detach(): void {
    this.stopTimer()
    this.stopAnswer()
  }

  /** Carries an input out, of either player, when it may be: the answer is whether something has come of it. */
  applyInput(input: PlainMap, seat: Side): boolean {
    const run = this.runOf(input)
    if (!this.isHost || !run) return false
    const { inputId, baseRev, action } = input
    if (!isId(inputId) || this.seenInputs.has(inputId) || !isCount(baseRev)) return false
    this.rememberInput(inputId)
    if (seat === 1) this.heard = inputId
    if (baseRev > this.rev || this.rev - baseRev > OLDEST) {
      this.answer('resync', 'stale-input')
      return false
    }
    const read = isPlainMap(action) ? this.read(run, seat, action) : null
    return read !== null && this.carryOut(run, seat, read)
  }

  private read(run: LiveRun, seat: Side, action: PlainMap): LiveAction | null {
    const { kind } = action
    if (typeof kind !== 'string' || kind.length > 32) return null
    const read = this.games[run.id].read(action, run.data, seat)
    return read && this.allowed(run, seat, read) ? read : null
  }

  /** Whether a seat may do this now. */
  allowed(run: LiveRun, seat: Side, action: LiveAction): boolean {
    if (!this.session.connected() || run.state !== 'play' || run._liveCompleted || run._peerPaused)
      return false
    return this.games[run.id].may?.(run.data, seat, action) ?? true
  }

  private carryOut(run: LiveRun, seat: Side, action: LiveAction): boolean {
    const before = this.applying
    this.applying = true
    let done = false
    try {
      const play = () => run.impl?.act?.(run, seat, action) ?? false
      done = actFor(() => this.onMatchChance(run, play))
    } finally {
      this.applying = before
    }
    if (done && !run._liveCompleted) this.answer('input', this.games[run.id].event?.(run) ?? action.kind)
    return done
  }

  /** Whatever the rules of cards draw comes from the match's own chance. */
  onMatchChance<T>(run: GameRun, play: () => T): T {
    return run.id === 'cards' && run.matchMode === 'live' && this.isHost
      ? withRandom(this.matchChance(run), play)
      : play()
  }

  // Both

  /** What the player at this phone does: the host carries it out, the guest sends it. */
  submit(action: LiveAction): boolean {
    const run = this.liveRun()
    const seat = this.roleIndex()
    const read = run && this.read(run, seat, { ...action })
    if (!run || !read) return false
    if (this.isHost) return this.carryOut(run, seat, read)
    const { id: game, matchId } = run
    const at = this.phone.now()
    const inputId = `g-${at}-${randomHex(5)}`
    const input = { game, matchId, inputId, baseRev: this.lastRev, action: read }
    if (!this.session.send('game-input', input)) return false
    if (run.impl?.foresee) {
      this.unheard.push({ id: inputId, at, action: read })
      run.impl.foresee(run.data, seat, read)
      run.impl.follow?.(run)
    }
    return true
  }

  // The guest

  /** Shows how the game stands on the host's phone; false when it is old, bent, or of another match. */
  applySnapshot(snapshot: PlainMap, force = false): boolean {
    const run = this.runOf(snapshot)
    const { rev, state, score, heard } = snapshot
    if (!run || !Number.isSafeInteger(rev) || (!force && (rev as number) <= this.lastRev)) return false
    const data = isPlainMap(state) ? this.games[run.id].fit(state, run.data) : null
    if (!data) return false
    this.lastRev = rev as number
    this.shownReason = snapshot.reason
    if (isId(heard)) this.heard = heard
    run.data = data
    this.foresee(run)
    if (run.state === 'paused' && run._pauseReason003 === 'connection' && this.session.connected())
      this.phone.playOn(run)
    this.phone.clearCut()
    this.phone.setScore(numberOr(score, 0))
    run.impl?.follow?.(run)
    return true
  }

  /** What the host hasn't heard yet has happened on this phone all the same. */
  private foresee(run: LiveRun): void {
    const taken = this.unheard.findIndex(({ id }) => id === this.heard)
    const since = this.phone.now() - LOST
    this.unheard = this.unheard.slice(taken + 1).filter(({ at }) => at > since)
    const { may } = this.games[run.id]
    for (const { action } of this.unheard) {
      if (may?.(run.data, 1, action) ?? true) run.impl?.foresee?.(run.data, 1, action)
    }
  }
}
