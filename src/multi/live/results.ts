import { isFiniteNumber, numberOr, type PlainMap } from '../../core/numbers'
import type { Side } from '../../games/sides'
import type { LiveGuest } from './guest'
import type { LiveHost } from './host'
import { type LiveMatch, validMode } from './match'
import type { LivePulse } from './phone'
import { envelopeHash } from './session'
import { isTogether, type LiveEnvelope, type LiveResult, type LiveResultRow, type LiveRun } from './types'

/** A result is sent again after so many milliseconds, and so often at most. */
const AGAIN = 700
const MOST = 8
/** Who has left an arranged match for a while comes back, or the server ends it: until then it is asked so often. */
const PATIENTLY = 5000

/** So many proposals the guest lets pass when it hasn't seen the end of the game. */
const PATIENCE = 4

/** Why a match stops before its end, and what the player then reads. */
const PULSES = {
  connection: 'connection-lost',
  'peer-closed': 'peer-paused',
  result: 'no-result',
} as const satisfies Record<string, LivePulse>

const isScore = (value: unknown) => isFiniteNumber(value) && Math.abs(value) < 1e9

/**
 * How a match ends: the host proposes a result until the guest has it, then says that it holds until the guest has heard
 * that too. Each phone pays its own player, once.
 */
export class LiveResults {
  /** What the host has proposed, and the guest was told. */
  lastResult: LiveResultRow | null = null
  pendingGuestResult: LiveResult | null = null
  /** Proposals that came before the end of the game was seen. */
  private missed = 0
  private stopTimer = () => {}
  private readonly match: LiveMatch
  private readonly host: LiveHost
  private readonly guest: LiveGuest

  constructor(match: LiveMatch, host: LiveHost, guest: LiveGuest) {
    this.match = match
    this.host = host
    this.guest = guest
  }

  /** A new match begins, or this one ends without a result. */
  forget(): void {
    this.stopTimer()
    this.lastResult = null
    this.pendingGuestResult = null
    this.missed = 0
  }

  /** Sends nothing more of a match; what is open stays. */
  stop(): void {
    this.host.detach()
    this.stopTimer()
  }

  // The host

  private outcome(run: LiveRun, winner: Side | null, coop: boolean): Omit<LiveResult, 'resultHash'> {
    const { id: game, matchId, liveMode, win, data } = run
    const score = numberOr(run.score, 0)
    return {
      protocol: this.match.session.version,
      game,
      matchId,
      mode: validMode(liveMode ?? this.match.pending?.mode ?? this.match.phone.mode()),
      winner,
      coop,
      success: coop && typeof win === 'boolean' ? win : null,
      score,
      scores: this.match.games[game].scores?.(run) ?? [score, score],
      finishedAt: this.match.phone.now(),
      stateHash: envelopeHash(data),
    }
  }

  /** The game is over: from now on nobody moves, and both phones agree on the result. */
  complete(run: LiveRun | null, winner: Side | null, coop: boolean): boolean {
    const { session, isHost } = this.match
    if (!run || !session.connected() || !isHost || run !== this.match.liveRun()) return false
    if (run._liveCompleted || !this.match.allows(run.id)) return false
    run._liveCompleted = true
    this.host.detach()
    const result = this.outcome(run, winner, coop)
    this.lastResult = { payload: { ...result, resultHash: envelopeHash(result) }, acked: false, attempts: 0 }
    this.sendResultProposal()
    this.match.phone.pulse('result-wait')
    return true
  }

  sendResultProposal(): boolean {
    const row = this.lastResult
    if (!row || row.acked || !this.match.isHost) return false
    // The end must have been seen before its result is shown
    this.host.publish('result')
    return this.sendAgain('game-result', row.payload, () => this.sendResultProposal())
  }

  sendResultCommit(): boolean {
    const row = this.lastResult
    if (row?.phase !== 'commit' || row.committed || !this.match.isHost) return false
    const { matchId, resultHash } = row.payload
    return this.sendAgain('game-result-commit', { matchId, resultHash }, () => this.sendResultCommit())
  }

  /** The line is back: what was agreed on so far still holds. */
  agreeOn(): void {
    const row = this.lastResult
    if (!row || row.committed) return
    row.attempts = 0
    if (row.acked) this.sendResultCommit()
    else this.sendResultProposal()
  }

  /** Sends a message of the handshake, and again until it is answered or nobody seems to be there. */
  private sendAgain(type: string, payload: object, again: () => void): boolean {
    const row = this.lastResult!
    this.stopTimer()
    row.attempts++
    if (!this.match.session.send(type, payload)) {
      this.abort('connection')
      return false
    }
    if (row.attempts < MOST || this.match.arranged) {
      this.stopTimer = this.match.phone.later(again, row.attempts < MOST ? AGAIN : PATIENTLY)
      return true
    }
    this.abort('result')
    this.lastResult = null
    return true
  }

  private speaksOfResult({ matchId, resultHash }: PlainMap): boolean {
    const result = this.lastResult?.payload
    if (!this.match.isHost || !result) return false
    return result.matchId === matchId && result.resultHash === resultHash
  }

  /** The guest has the result: now it hears that it holds. */
  acknowledgeResult(given: PlainMap): boolean {
    const row = this.lastResult
    if (!row || !this.speaksOfResult(given)) return false
    row.acked = true
    row.phase = 'commit'
    row.attempts = 0
    this.stopTimer()
    return this.sendResultCommit()
  }

  acknowledgeCommit(given: PlainMap): boolean {
    const row = this.lastResult
    if (!this.speaksOfResult(given) || row?.phase !== 'commit' || row.committed) return false
    row.committed = true
    this.stopTimer()
    this.applyResult(row.payload)
    return true
  }

  // The guest

  private readResult(given: PlainMap): LiveResult | null {
    const run = this.match.runOf(given)
    const { resultHash, ...rest } = given
    const { protocol, coop, success, winner, mode, score, scores } = given
    const isSound =
      protocol === this.match.session.version &&
      run !== null &&
      coop === isTogether(run.id) &&
      (success === null || typeof success === 'boolean') &&
      (winner === null || (!coop && (winner === 0 || winner === 1))) &&
      mode === validMode(run.liveMode) &&
      [score, ...(Array.isArray(scores) && scores.length === 2 ? scores : [null])].every(isScore)
    return isSound && resultHash === envelopeHash(rest) ? (given as unknown as LiveResult) : null
  }

  receiveResultProposal(given: PlainMap, { role }: Pick<LiveEnvelope, 'role'>): boolean {
    const result = this.match.isGuest && role === 'host' ? this.readResult(given) : null
    if (!result) return false
    this.pendingGuestResult = result
    const { matchId, resultHash } = result
    // The last snapshot was lost: it comes again with the next proposal
    if (this.guest.shownReason !== 'result' && ++this.missed < PATIENCE) return false
    return this.match.session.send('game-result-ack', { matchId, resultHash }) !== false
  }

  receiveResultCommit({ matchId, resultHash }: PlainMap, { role }: Pick<LiveEnvelope, 'role'>): boolean {
    const result = this.pendingGuestResult
    if (!this.match.isGuest || role !== 'host' || !result) return false
    if (result.matchId !== matchId || result.resultHash !== resultHash) return false
    if (!this.match.session.send('game-result-commit-ack', { matchId, resultHash })) return false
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
    const { arranged } = this.match
    if (!this.match.runOf({ ...result })) return false
    if (!arranged) return this.bookResult(result)
    if (arranged.isValid()) arranged.settle(result)
    return false
  }

  /** Pays on this phone, whoever has arranged the match; false when it was paid before. */
  bookResult(result: LiveResult): boolean {
    const coins = this.match.phone.book(result, this.match.roleIndex())
    this.showResult(result, coins)
    return coins !== null
  }

  /** Shows what has come of the match; without coins when nobody knows them any more. */
  showResult(result: LiveResult, coins: number | null): void {
    const run = this.match.runOf({ ...result })
    if (run) this.match.phone.showResult(run, result, this.match.roleIndex(), coins)
  }

  /** The match stops before its end: the line is cut, the partner has left, or no result could be agreed on. */
  abort(reason: keyof typeof PULSES): void {
    this.stop()
    const { phone, arranged } = this.match
    const run = this.match.liveRun()
    if (!run || run.state === 'over') return
    if (reason === 'connection' && phone.showCut(run, arranged !== null)) return
    phone.pulse(PULSES[reason])
    if (run.state === 'play') phone.pause(reason === 'connection' ? 'connection' : 'user')
  }
}
