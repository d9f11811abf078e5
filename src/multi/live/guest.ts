import { randomHex } from '../../core/ids'
import { isPlainMap, numberOr, type PlainMap } from '../../core/numbers'
import { Ahead } from './ahead'
import { isInputId } from './host'
import type { LiveMatch } from './match'
import type { LiveAction, LiveRun } from './types'

/** What the guest has done and the host hasn't taken yet: after so many milliseconds it must have been lost. */
const LOST = 3000
/** So often the guest asks, in milliseconds; so much later than usual an answer is missed, and the deed sent again. */
const [ASKS, MISSED] = [1000, 250]
/** In such steps its picture runs ahead. */
const STEP = 50
/** A finger that leads a basket is told no oftener than this. */
const PACE = 33
/** Who has told nothing for so long has stopped the game. */
const SILENT = 700

/** What the player has done, or only a question whether the host hears. */
interface Deed {
  id: string
  at: number
  /** When it was sent last; 0 while it waits for that. */
  sentAt: number
  action: LiveAction | null
}

/** The guest's side of a game: it shows what the host tells, and tells the host what its player does. */
export class LiveGuest {
  /** The newest snapshot that it has shown, and why the host has told it. */
  lastRev = 0
  shownReason: unknown = ''
  /** Its own picture runs ahead by these. */
  private unheard: Deed[] = []
  private readonly ahead = new Ahead()
  private askedAt = 0
  private toldAt = 0
  private stopPaced = () => {}
  private readonly match: LiveMatch

  constructor(match: LiveMatch) {
    this.match = match
  }

  /** A new match begins, in which nobody has done anything. */
  forget(): void {
    this.unheard = []
  }

  /** The host has told something lately. */
  get isTold(): boolean {
    return this.match.phone.now() - this.toldAt < SILENT
  }

  /** What the player does: the host hears of it, and the picture shows it at once. */
  play(run: LiveRun, action: LiveAction): boolean {
    if (!this.tellHost(run, action)) return false
    run.impl?.foresee?.(run.data, 1, action)
    run.impl?.follow?.(run)
    return true
  }

  private tellHost(run: LiveRun, action: LiveAction | null): boolean {
    const { phone } = this.match
    const at = phone.now()
    const deed = { id: `g-${at}-${randomHex(5)}`, at, sentAt: 0, action }
    // Where a basket was led to a moment ago doesn't matter any more
    const isLead = action?.kind === 'basket'
    const stays = this.unheard.filter(({ action }) => !isLead || action?.kind !== 'basket')
    const isPaced = stays.length < this.unheard.length && at - this.askedAt < PACE
    if (!isPaced && !this.send(run, deed)) return false
    this.unheard = [...stays, deed]
    if (!isPaced) return true
    this.stopPaced()
    this.stopPaced = phone.later(() => this.unheard.includes(deed) && this.send(run, deed), PACE)
    return true
  }

  /** The same deed may be sent twice: the host does it once. */
  private send({ id: game, matchId }: LiveRun, deed: Deed): boolean {
    deed.sentAt = this.askedAt = this.match.phone.now()
    const action = deed.action ?? { kind: 'hello' }
    const input = { game, matchId, inputId: deed.id, baseRev: this.lastRev, action }
    return this.match.session.send('game-input', input) !== false
  }

  /** Shows how the game stands on the host's phone; false when it is old, bent, or of another match. */
  applySnapshot(snapshot: PlainMap, force = false): boolean {
    const { phone, games, session } = this.match
    const run = this.match.runOf(snapshot)
    const { rev, state, score, heard, reason, at } = snapshot
    if (!run || !Number.isSafeInteger(rev) || (!force && (rev as number) <= this.lastRev)) return false
    const data = isPlainMap(state) ? games[run.id].fit(state, run.data) : null
    if (!data) return false
    this.lastRev = rev as number
    this.shownReason = reason
    run.data = data
    this.toldAt = phone.now()
    const taken = Array.isArray(heard) ? heard.filter(isInputId) : []
    this.runAhead(run, numberOr(reason === 'result' ? null : at, 0), taken)
    if (run.state === 'paused' && run._pauseReason003 === 'connection' && session.connected())
      phone.playOn(run)
    phone.clearCut()
    phone.setScore(numberOr(score, 0))
    run.impl?.follow?.(run)
    return true
  }

  /**
   * What the host tells is old when it arrives, and what the player does is late when the host hears it. So the picture
   * moves on until both meet, and what the host hasn't heard yet happens in it when it was done.
   */
  private runAhead(run: LiveRun, toldAt: number, taken: readonly string[]): void {
    const now = this.match.phone.now()
    const answered = this.unheard.findLast(({ id }) => taken.includes(id))
    if (answered) this.ahead.answered(now - answered.sentAt)
    this.unheard = this.unheard.filter(({ id, at }) => !taken.includes(id) && at > now - LOST)
    const { may } = this.match.games[run.id]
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
