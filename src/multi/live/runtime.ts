import { isPlainMap, numberOr, type PlainMap } from '../../core/numbers'
import { withRandom } from '../../core/random'
import { mulberry32 } from '../../core/seeded'
import type { GameRun } from '../../games/run'
import { LiveOffers } from './offers'
import type { LivePhone } from './phone'
import type { LiveSession } from './session'
import { isLinked } from './state'
import type {
  LinkedGame,
  LiveAction,
  LiveEnvelope,
  LiveGame,
  LiveMessageKind,
  LiveRole,
  LiveRun,
  LiveSessionEvent,
} from './types'

type Hears = (live: LiveRuntime, payload: PlainMap, envelope: LiveEnvelope) => unknown

/** Who may say what, and who hears it. */
const MESSAGES: Readonly<Record<Exclude<LiveMessageKind, 'connected'>, [from: LiveRole | 'both', Hears]>> = {
  'match-offer': ['host', (live, payload) => live.receiveOffer(payload)],
  'match-ready': ['guest', (live, payload) => live.receiveReady(payload)],
  'match-decline': ['guest', (live, payload) => live.receiveDecline(payload)],
  'match-cancel': ['host', (live, payload) => live.receiveCancel(payload)],
  'match-start': ['host', (live, payload) => live.startGuest(payload)],
  'game-input': ['guest', (live, payload) => live.hearGame(payload) && live.applyInput(payload, 1)],
  'game-snapshot': ['host', (live, payload) => live.hearGame(payload) && live.applySnapshot(payload)],
  'game-presence': ['both', (live, payload) => live.receivePresence(payload)],
  'game-result': ['host', (live, payload, envelope) => live.receiveResultProposal(payload, envelope)],
  'game-result-ack': ['guest', (live, payload) => live.acknowledgeResult(payload)],
  'game-result-commit': ['host', (live, payload, envelope) => live.receiveResultCommit(payload, envelope)],
  'game-result-commit-ack': ['guest', (live, payload) => live.acknowledgeCommit(payload)],
  'game-abort': ['both', (live, payload) => live.receiveAbort(payload)],
}

/** So many milliseconds lie between two answers to a partner that hasn't heard the first. */
const REPEAT = 500
const ENDED = ['disconnected', 'error', 'denied']

/** A match on two phones, from the offer to the result. What a game does meanwhile asks it first. */
export class LiveRuntime extends LiveOffers {
  constructor(session: LiveSession, phone: LivePhone, games: Readonly<Record<LinkedGame, LiveGame>>) {
    super(session, phone, games)
    session.on(event => this.hear(event))
  }

  private hear(event: LiveSessionEvent): void {
    if (event.type === 'connected') {
      this.phone.clearCut()
      this.agreeOn()
    } else if (event.type === 'transport-error') {
      this.clearOffers('disconnect')
      this.abort('connection')
    } else if (event.type === 'status' && ENDED.includes(event.status)) this.clearOffers('disconnect')
    else if (event.type === 'message') {
      const { type, role, payload } = event.body
      const [from, hears] = Object.hasOwn(MESSAGES, type) ? MESSAGES[type as keyof typeof MESSAGES] : []
      if (hears && (from === 'both' || from === role))
        hears(this, isPlainMap(payload) ? payload : {}, event.body)
    }
  }

  // What the games ask while a match on two phones is played

  /** A live round begins on both phones or on none: with the same chance, and only when the host says so. */
  start(begin: () => boolean): boolean {
    const run = this.phone.run()
    if (run?.matchMode !== 'live' || !isLinked(run.id)) return begin()
    const live = this.liveRun()!
    if (!this.session.connected()) {
      this.phone.notice('no-line')
      return false
    }
    if (!this.remoteStarting && (this.isGuest || !this.peerProfile)) {
      this.phone.pulse(this.isGuest ? 'wait-host' : 'wait-peer')
      return false
    }
    if (!withRandom(mulberry32(numberOr(run.liveSeed, 0)), begin)) return false
    if (this.isHost) {
      this.games[live.id].begin?.(run, this.peerProfile!)
      this.startHost(live)
    }
    return true
  }

  resume(goOn: () => boolean): boolean {
    if (this.liveRun() && !this.session.connected()) {
      this.abort('connection')
      return false
    }
    return goOn()
  }

  /** The game goes on again on this phone. */
  wentOn(run: GameRun): void {
    if (run !== this.liveRun()) return
    this.tellPresence(run)
    if (!this.isHost || run._liveCompleted) return
    this.attachHost(run, true)
    this.publish('resume')
  }

  /** Sends nothing more of a match; what is open stays. */
  stop(): void {
    this.detach()
    this.stopResultTimer()
  }

  /** Whoever leaves an unfinished match tells the partner. */
  close(leave: () => boolean): boolean {
    this.stop()
    const run = this.liveRun()
    if (run && run.state !== 'over' && !this.applying && this.left?.run !== run) this.leave(run, 'closed')
    return leave()
  }

  /** The match that this phone has left, and why. */
  private left: { run: LiveRun; reason: string } | null = null
  private saidAt = 0

  private leave(run: LiveRun, reason: string): void {
    this.left = { run, reason }
    this.tellLeft()
  }

  private tellLeft(): void {
    const { run, reason } = this.left!
    const { id: game, matchId } = run
    if (this.session.connected()) this.session.send('game-abort', { game, matchId, reason })
  }

  /** The partner speaks of the game. On a bad line it may not have heard yet that this phone began it, or has left it. */
  hearGame({ matchId }: PlainMap): boolean {
    if (this.liveRun()) return true
    const time = this.phone.now()
    if (time - this.saidAt < REPEAT) return false
    this.saidAt = time
    if (this.left?.run.matchId === matchId) this.tellLeft()
    else if (this.acceptedGuestMatch === matchId) this.tellReady()
    return false
  }

  /** Whether the game may draw its next picture; without a line it is held. */
  mayLoop(): boolean {
    if (!this.liveRun() || this.session.connected()) return true
    this.abort('connection')
    return false
  }

  /** What the player at this phone does; games that aren't played live do it at once. */
  act(run: GameRun, action: LiveAction, inner: () => boolean): boolean {
    return run === this.liveRun() ? this.submit(action) : inner()
  }

  /** The pet of this phone fell ill, and the game is about to close without a result. */
  leaveIll(run: GameRun): void {
    const live = this.liveRun()
    if (!live || run !== live) return
    this.leave(live, 'illness')
    this.stop()
    Object.assign(this, { lastResult: null, pendingGuestResult: null, pending: null })
  }

  /** Offers of games that the pet can't play end. */
  withdrawIll(): void {
    const [mine, theirs] = [this.hostOffer?.payload, this.guestOffer?.payload]
    if (mine && this.phone.refusesIll(mine.game)) this.cancelHostOffer(mine.matchId, 'illness')
    if (theirs && this.phone.refusesIll(theirs.game)) this.declineGuestOffer(theirs.matchId, 'illness')
  }

  receiveAbort(given: PlainMap): void {
    const run = this.runOf(given)
    if (!run) return
    if (given.reason === 'illness' && run.state !== 'over') this.quietly(() => this.phone.close(true))
    else this.abort(given.reason === 'closed' ? 'peer-closed' : 'connection')
  }

  // Cards are played against a clock, which stands still while either player is away

  private toldPaused: boolean | null = null

  tellPresence(run: GameRun | null): boolean {
    const live = this.liveRun()
    if (!live || run !== live || live.id !== 'cards' || !this.session.connected()) return false
    const paused = live.state !== 'play' || this.phone.isHidden()
    const { id: game, matchId } = live
    if (paused === this.toldPaused || !this.session.send('game-presence', { game, matchId, paused }))
      return false
    this.toldPaused = paused
    return true
  }

  receivePresence(given: PlainMap): void {
    const run = this.runOf(given)
    if (run?.id !== 'cards' || typeof given.paused !== 'boolean') return
    run._peerPaused = given.paused
    if (this.isHost) this.publish('presence')
  }

  override startHost(run: Parameters<LiveOffers['startHost']>[0]): void {
    this.toldPaused = null
    super.startHost(run)
  }
}
