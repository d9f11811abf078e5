import { isFiniteNumber, numberOr, type PlainMap } from '../../core/numbers'
import type { Side } from '../../games/sides'
import { LiveSnapshots } from './snapshots'
import { hash, validMode } from './state'
import { isTogether, type LiveEnvelope, type LiveResult, type LiveRun } from './types'

/** A result is sent again after so many milliseconds, and so often at most. */
const AGAIN = 700
const MOST = 8
/** Who has left an arranged match for a while comes back, or the server ends it: until then it is asked so often. */
const PATIENTLY = 5000

/** So many proposals the guest lets pass when it hasn't seen the end of the game. */
const PATIENCE = 4

export type AbortReason = 'connection' | 'peer-closed' | 'result'

const isScore = (value: unknown) => isFiniteNumber(value) && Math.abs(value) < 1e9

/**
 * How a match ends: the host proposes a result until the guest has it, then says that it holds until the guest has heard
 * that too. Each phone pays its own player, once.
 */
export class LiveResults extends LiveSnapshots {
  // The host

  private outcome(run: LiveRun, winner: Side | null, coop: boolean): Omit<LiveResult, 'resultHash'> {
    const { id: game, matchId, liveMode, win, data } = run
    const score = numberOr(run.score, 0)
    return {
      protocol: this.session.version,
      game,
      matchId,
      mode: validMode(liveMode ?? this.pending?.mode ?? this.phone.mode()),
      winner,
      coop,
      success: coop && typeof win === 'boolean' ? win : null,
      score,
      scores: this.games[game].scores?.(run) ?? [score, score],
      finishedAt: this.phone.now(),
      stateHash: hash(data),
    }
  }

  /** The game is over: from now on nobody moves, and both phones agree on the result. */
  complete(run: LiveRun | null, winner: Side | null, coop: boolean): boolean {
    if (!run || !this.session.connected() || !this.isHost || run !== this.liveRun() || run._liveCompleted)
      return false
    const { arranged } = this
    if (arranged && (!arranged.isValid() || arranged.game !== run.id)) return false
    run._liveCompleted = true
    this.detach()
    const result = this.outcome(run, winner, coop)
    this.lastResult = { payload: { ...result, resultHash: hash(result) }, acked: false, attempts: 0 }
    this.sendResultProposal()
    this.phone.pulse('result-wait')
    return true
  }

  sendResultProposal(): boolean {
    const row = this.lastResult
    if (!row || row.acked || !this.isHost) return false
    // The end must have been seen before its result is shown
    this.publish('result')
    return this.sendAgain('game-result', row.payload, () => this.sendResultProposal())
  }

  sendResultCommit(): boolean {
    const row = this.lastResult
    if (row?.phase !== 'commit' || row.committed || !this.isHost) return false
    const { matchId, resultHash } = row.payload
    return this.sendAgain('game-result-commit', { matchId, resultHash }, () => this.sendResultCommit())
  }

  /** The line is back: what was agreed on so far still holds. */
  protected agreeOn(): void {
    const row = this.lastResult
    if (!row || row.committed) return
    row.attempts = 0
    if (row.acked) this.sendResultCommit()
    else this.sendResultProposal()
  }

  /** Sends a message of the handshake, and again until it is answered or nobody seems to be there. */
  private sendAgain(type: string, payload: object, again: () => void): boolean {
    const row = this.lastResult!
    this.stopResultTimer()
    row.attempts++
    if (!this.session.send(type, payload)) {
      this.abort('connection')
      return false
    }
    if (row.attempts < MOST || this.arranged) {
      this.stopResultTimer = this.phone.later(again, row.attempts < MOST ? AGAIN : PATIENTLY)
      return true
    }
    this.abort('result')
    this.lastResult = null
    return true
  }

  private speaksOfResult({ matchId, resultHash }: PlainMap): boolean {
    const result = this.lastResult?.payload
    if (!this.isHost || !result) return false
    return result.matchId === matchId && result.resultHash === resultHash
  }

  /** The guest has the result: now it hears that it holds. */
  acknowledgeResult(given: PlainMap): boolean {
    if (!this.speaksOfResult(given)) return false
    Object.assign(this.lastResult!, { acked: true, phase: 'commit', attempts: 0 })
    this.stopResultTimer()
    return this.sendResultCommit()
  }

  acknowledgeCommit(given: PlainMap): boolean {
    const row = this.lastResult
    if (!this.speaksOfResult(given) || row?.phase !== 'commit' || row.committed) return false
    row.committed = true
    this.stopResultTimer()
    this.applyResult(row.payload)
    return true
  }

  // The guest

  private missed = 0

  private readResult(given: PlainMap): LiveResult | null {
    const run = this.runOf(given)
    const { resultHash, ...rest } = given
    const { protocol, coop, success, winner, mode, score, scores } = given
    const isSound =
      protocol === this.session.version &&
      run !== null &&
      coop === isTogether(run.id) &&
      (success === null || typeof success === 'boolean') &&
      (winner === null || (!coop && (winner === 0 || winner === 1))) &&
      mode === validMode(run.liveMode) &&
      [score, ...(Array.isArray(scores) && scores.length === 2 ? scores : [null])].every(isScore)
    return isSound && resultHash === hash(rest) ? (given as unknown as LiveResult) : null
  }

  receiveResultProposal(given: PlainMap, { role }: Pick<LiveEnvelope, 'role'>): boolean {
    const result = this.isGuest && role === 'host' ? this.readResult(given) : null
    if (!result) return false
    this.pendingGuestResult = result
    const { matchId, resultHash } = result
    // The last snapshot was lost: it comes again with the next proposal
    if (this.shownReason !== 'result' && ++this.missed < PATIENCE) return false
    return this.session.send('game-result-ack', { matchId, resultHash }) !== false
  }

  receiveResultCommit({ matchId, resultHash }: PlainMap, { role }: Pick<LiveEnvelope, 'role'>): boolean {
    const result = this.pendingGuestResult
    if (!this.isGuest || role !== 'host' || !result) return false
    if (result.matchId !== matchId || result.resultHash !== resultHash) return false
    if (!this.session.send('game-result-commit-ack', { matchId, resultHash })) return false
    this.applyResult(result)
    return true
  }

  // Both

  /** What this phone has proposed, or was told. */
  get knownResult(): LiveResult | null {
    return this.lastResult?.payload ?? this.pendingGuestResult
  }

  /** The result holds: pays the player of this phone, once. In an arranged match the server pays. */
  applyResult(result: LiveResult): boolean {
    if (!this.runOf({ ...result })) return false
    if (this.arranged) {
      if (this.arranged.isValid()) this.arranged.settle(result)
      return false
    }
    return this.bookResult(result)
  }

  /** Pays on this phone, whoever has arranged the match; false when it was paid before. */
  bookResult(result: LiveResult): boolean {
    const coins = this.phone.book(result, this.roleIndex())
    this.showResult(result, coins)
    return coins !== null
  }

  /** Shows what has come of the match; without coins when nobody knows them any more. */
  showResult(result: LiveResult, coins: number | null): void {
    const run = this.runOf({ ...result })
    if (run) this.phone.showResult(run, result, this.roleIndex(), coins)
  }

  /** The match stops before its end: the line is cut, the partner has left, or no result could be agreed on. */
  abort(reason: AbortReason): void {
    this.detach()
    this.stopResultTimer()
    const run = this.liveRun()
    if (!run || run.state === 'over') return
    if (reason === 'connection' && this.phone.showCut(run, this.arranged !== null)) return
    this.phone.pulse(
      reason === 'connection' ? 'connection-lost' : reason === 'peer-closed' ? 'peer-paused' : 'no-result',
    )
    if (run.state === 'play') this.phone.pause(reason === 'connection' ? 'connection' : 'user')
  }
}
