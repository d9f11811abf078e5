import { randomHex } from '../../core/ids'
import { isCount, isPlainMap, numberOr, type PlainMap } from '../../core/numbers'
import { withRandom } from '../../core/random'
import type { GameRun } from '../../games/run'
import { actFor, type Side } from '../../games/sides'
import { Ahead } from './ahead'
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
const LOST = 3000

/** What the player has done, or only a question whether the host hears. */
interface Deed {
  id: string
  at: number
  /** When it was sent last; 0 while it waits for that. */
  sentAt: number
  action: LiveAction | null
}

/** So often the guest asks, in milliseconds; so much later than usual an answer is missed, and the deed sent again. */
const [ASKS, MISSED] = [1000, 250]
/** In such steps its picture runs ahead. */
const STEP = 50
/** A finger that leads a basket is told no oftener than this. */
const PACE = 33
/** So many of the inputs that it has taken the host names. */
const TOLD = 8
/** Who has told nothing for so long has stopped the game. */
const SILENT = 700

/** How the game of a match travels: the host tells how it stands, the guest what its player does. */
export class LiveSnapshots extends LiveState {
  /** The inputs of the guest that the host has taken last. */
  heard: string[] = []
  /** Why the host has told what the guest shows. */
  protected shownReason: unknown = ''
  /** The guest's own picture runs ahead by these. */
  protected unheard: Deed[] = []
  private ahead = new Ahead()
  private askedAt = 0
  private toldAt = 0
  private answeredAt = 0
  private stopAnswer = () => {}
  private stopPaced = () => {}

  // The host

  /** The game as the guest may see it. */
  capture(run: LiveRun): LiveSnapshot {
    const { id: game, matchId, score, data } = run
    const row = this.games[game]
    const whole = copy<PlainMap>(data as PlainMap) ?? {}
    const state = row.hide?.(whole) ?? whole
    this.rev++
    return {
      game,
      matchId,
      rev: this.rev,
      score: numberOr(score, 0),
      state,
      reason: 'sync',
      at: this.phone.now(),
      stateHash: hash(state),
      ...(this.heard.length && { heard: this.heard }),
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
    if (seat === 1) this.heard = [...this.heard, inputId].slice(-TOLD)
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
    if (!this.tellHost(run, read)) return false
    run.impl?.foresee?.(run.data, seat, read)
    run.impl?.follow?.(run)
    return true
  }

  // The guest

  /** The host has told something lately. */
  get isTold(): boolean {
    return this.phone.now() - this.toldAt < SILENT
  }

  private tellHost(run: LiveRun, action: LiveAction | null): boolean {
    const at = this.phone.now()
    const deed = { id: `g-${at}-${randomHex(5)}`, at, sentAt: 0, action }
    // Where a basket was led to a moment ago doesn't matter any more
    const isLead = action?.kind === 'basket'
    const stays = this.unheard.filter(({ action }) => !isLead || action?.kind !== 'basket')
    const isPaced = stays.length < this.unheard.length && at - this.askedAt < PACE
    if (!isPaced && !this.send(run, deed)) return false
    this.unheard = [...stays, deed]
    if (!isPaced) return true
    this.stopPaced()
    this.stopPaced = this.phone.later(() => this.unheard.includes(deed) && this.send(run, deed), PACE)
    return true
  }

  /** The same deed may be sent twice: the host does it once. */
  private send({ id: game, matchId }: LiveRun, deed: Deed): boolean {
    deed.sentAt = this.askedAt = this.phone.now()
    const action = deed.action ?? { kind: 'hello' }
    const input = { game, matchId, inputId: deed.id, baseRev: this.lastRev, action }
    return this.session.send('game-input', input) !== false
  }

  /** Shows how the game stands on the host's phone; false when it is old, bent, or of another match. */
  applySnapshot(snapshot: PlainMap, force = false): boolean {
    const run = this.runOf(snapshot)
    const { rev, state, score, heard } = snapshot
    if (!run || !Number.isSafeInteger(rev) || (!force && (rev as number) <= this.lastRev)) return false
    const data = isPlainMap(state) ? this.games[run.id].fit(state, run.data) : null
    if (!data) return false
    this.lastRev = rev as number
    this.shownReason = snapshot.reason
    if (Array.isArray(heard)) this.heard = heard.filter(isId).slice(-TOLD)
    run.data = data
    this.toldAt = this.phone.now()
    this.runAhead(run, numberOr(snapshot.reason === 'result' ? null : snapshot.at, 0))
    if (run.state === 'paused' && run._pauseReason003 === 'connection' && this.session.connected())
      this.phone.playOn(run)
    this.phone.clearCut()
    this.phone.setScore(numberOr(score, 0))
    run.impl?.follow?.(run)
    return true
  }

  /**
   * What the host tells is old when it arrives, and what the player does is late when the host hears it. So the picture
   * moves on until both meet, and what the host hasn't heard yet happens in it when it was done.
   */
  private runAhead(run: LiveRun, toldAt: number): void {
    const now = this.phone.now()
    const answered = this.unheard.findLast(({ id }) => this.heard.includes(id))
    if (answered) this.ahead.answered(now - answered.sentAt)
    this.unheard = this.unheard.filter(({ id, at }) => !this.heard.includes(id) && at > now - LOST)
    const { may } = this.games[run.id]
    let behind = toldAt && run.impl?.coast ? this.ahead.of(toldAt, now) : 0
    const coastTo = (left: number) => {
      for (; behind > left; behind -= STEP) {
        run.impl!.coast!(run.data, Math.min(STEP, behind - left) / 1000)
      }
      behind = left
    }
    for (const { at, action } of this.unheard) {
      if (behind > now - at) coastTo(now - at)
      if (action && (may?.(run.data, 1, action) ?? true)) run.impl?.foresee?.(run.data, 1, action)
    }
    if (behind > 0) coastTo(0)
    const missed = this.unheard.find(({ sentAt }) => sentAt && now - sentAt > this.ahead.trip + MISSED)
    if (missed) this.send(run, missed)
    else if (run.impl?.coast && !this.unheard.length && now - this.askedAt > ASKS) this.tellHost(run, null)
  }
}
