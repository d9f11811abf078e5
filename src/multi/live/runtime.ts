import { isPlainMap, numberOr, type PlainMap } from '../../core/numbers'
import { withRandom } from '../../core/random'
import { mulberry32 } from '../../core/seeded'
import type { GameRun } from '../../games/run'
import { LiveGuest } from './guest'
import { LiveHost } from './host'
import { LiveMatch } from './match'
import { LiveOffers } from './offers'
import { LiveResults } from './results'
import type { LiveAction, LiveEnvelope, LiveMessageKind, LiveRole, LiveRun, LiveSessionEvent } from './types'

type Hears = (live: LiveRuntime, payload: PlainMap, envelope: LiveEnvelope) => unknown

/** Who may say what, and who hears it. */
const MESSAGES: Readonly<Record<Exclude<LiveMessageKind, 'connected'>, [from: LiveRole | 'both', Hears]>> = {
  'match-offer': ['host', (live, payload) => live.offers.receiveOffer(payload)],
  'match-ready': ['guest', (live, payload) => live.offers.receiveReady(payload)],
  'match-decline': ['guest', (live, payload) => live.offers.receiveDecline(payload)],
  'match-cancel': ['host', (live, payload) => live.offers.receiveCancel(payload)],
  'match-start': ['host', (live, payload) => live.offers.startGuest(payload)],
  'game-input': ['guest', (live, payload) => live.hearGame(payload) && live.host.applyInput(payload, 1)],
  'game-snapshot': ['host', (live, payload) => live.hearGame(payload) && live.guest.applySnapshot(payload)],
  'game-presence': ['both', (live, payload) => live.receivePresence(payload)],
  'game-result': ['host', (live, payload, envelope) => live.results.receiveResultProposal(payload, envelope)],
  'game-result-ack': ['guest', (live, payload) => live.results.acknowledgeResult(payload)],
  'game-result-commit': [
    'host',
    (live, payload, envelope) => live.results.receiveResultCommit(payload, envelope),
  ],
  'game-result-commit-ack': ['guest', (live, payload) => live.results.acknowledgeCommit(payload)],
  'game-abort': ['both', (live, payload) => live.receiveAbort(payload)],
}

/** So many milliseconds lie between two answers to a partner that hasn't heard the first. */
const REPEAT = 500
const ENDED = ['disconnected', 'error', 'denied']

/** A match on two phones, from the offer to the result. What a game does meanwhile asks it first. */
export class LiveRuntime {
  readonly match: LiveMatch
  readonly host: LiveHost
  readonly guest: LiveGuest
  readonly results: LiveResults
  readonly offers: LiveOffers

  constructor(...around: ConstructorParameters<typeof LiveMatch>) {
    this.match = new LiveMatch(...around)
    this.host = new LiveHost(this.match)
    this.guest = new LiveGuest(this.match)
    this.results = new LiveResults(this.match, this.host, this.guest)
    this.offers = new LiveOffers(this.match, this.host, this.guest, this.results)
    this.match.session.on(event => this.hear(event))
  }

  private hear(event: LiveSessionEvent): void {
    if (event.type === 'connected') {
      this.match.phone.clearCut()
      this.results.agreeOn()
      // What was told last may have been lost with the line
      this.told = null
      this.tellPresence(this.match.phone.run())
    } else if (event.type === 'transport-error') {
      this.offers.clearOffers('disconnect')
      this.results.abort('connection')
    } else if (event.type === 'status' && ENDED.includes(event.status)) this.offers.clearOffers('disconnect')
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
    const { phone, session, isHost, isGuest, peerProfile, games } = this.match
    const run = this.match.liveRun()
    if (!run) return begin()
    if (!session.connected()) {
      phone.notice('no-line')
      return false
    }
    if (!this.offers.remoteStarting && (isGuest || !peerProfile)) {
      phone.pulse(isGuest ? 'wait-host' : 'wait-peer')
      return false
    }
    if (!withRandom(mulberry32(numberOr(run.liveSeed, 0)), begin)) return false
    if (isHost) {
      games[run.id].begin?.(run, peerProfile!)
      this.offers.startHost(run)
    }
    return true
  }

  resume(goOn: () => boolean): boolean {
    return this.mayPlay() && goOn()
  }

  /** The game goes on again on this phone. */
  wentOn(run: GameRun): void {
    if (run !== this.match.liveRun()) return
    this.tellPresence(run)
    if (!this.match.isHost || run._liveCompleted) return
    this.host.attachHost(run, true)
    this.host.publish('resume')
  }

  /** Whoever leaves an unfinished match tells the partner. */
  close(leave: () => boolean): boolean {
    this.results.stop()
    const run = this.match.liveRun()
    const isKnown = this.match.applying || this.left?.run === run
    if (run && run.state !== 'over' && !isKnown) this.leave(run, 'closed')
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
    const { session } = this.match
    const { run, reason } = this.left!
    const { id: game, matchId } = run
    if (session.connected()) session.send('game-abort', { game, matchId, reason })
  }

  /** The partner speaks of the game. On a bad line it may not have heard yet that this phone began it, or has left it. */
  hearGame({ matchId }: PlainMap): boolean {
    const run = this.match.liveRun()
    // A game that could not begin yet is asked for again
    if (run && run.state !== 'intro') return true
    const time = this.match.phone.now()
    if (time - this.saidAt < REPEAT) return false
    this.saidAt = time
    if (this.left?.run.matchId === matchId) this.tellLeft()
    else if (this.offers.acceptedGuestMatch === matchId) this.offers.tellReady()
    return false
  }

  /** Whether the game goes on; without a line it is held. */
  mayPlay(): boolean {
    if (!this.match.liveRun() || this.match.session.connected()) return true
    this.results.abort('connection')
    return false
  }

  /** What the player at this phone does; games that aren't played live do it at once. */
  act(run: GameRun, action: LiveAction, inner: () => boolean): boolean {
    return run === this.match.liveRun() ? this.submit(action) : inner()
  }

  /** The host carries it out, the guest sends it. */
  submit(action: LiveAction): boolean {
    const run = this.match.liveRun()
    const seat = this.match.roleIndex()
    const read = run && this.match.read(run, seat, { ...action })
    if (!run || !read) return false
    return this.match.isHost ? this.host.carryOut(run, seat, read) : this.guest.play(run, read)
  }

  /** The pet of this phone fell ill, and the game is about to close without a result. */
  leaveIll(run: GameRun): void {
    const live = this.match.liveRun()
    if (!live || run !== live) return
    this.leave(live, 'illness')
    this.results.stop()
    this.results.forget()
    this.match.pending = null
  }

  /** Offers of games that the pet can't play end. */
  withdrawIll(): void {
    const { phone } = this.match
    const { hostOffer, guestOffer } = this.offers
    const [mine, theirs] = [hostOffer?.payload, guestOffer?.payload]
    if (mine && phone.refusesIll(mine.game)) this.offers.cancelHostOffer(mine.matchId, 'illness')
    if (theirs && phone.refusesIll(theirs.game)) this.offers.declineGuestOffer(theirs.matchId, 'illness')
  }

  receiveAbort(given: PlainMap): void {
    const run = this.match.runOf(given)
    if (!run) return
    if (given.reason === 'illness' && run.state !== 'over')
      this.match.quietly(() => this.match.phone.close(true))
    else this.results.abort(given.reason === 'closed' ? 'peer-closed' : 'connection')
  }

  // Cards are played against a clock, which stands still while either player is away

  /** What the partner knows of this phone. */
  private told: { run: LiveRun; paused: boolean } | null = null

  tellPresence(run: GameRun | null): boolean {
    const { phone, session } = this.match
    const live = this.match.liveRun()
    if (!live || run !== live || live.id !== 'cards' || !session.connected()) return false
    const paused = live.state !== 'play' || phone.isHidden()
    if (this.told?.run === live && this.told.paused === paused) return false
    const { id: game, matchId } = live
    if (!session.send('game-presence', { game, matchId, paused })) return false
    this.told = { run: live, paused }
    return true
  }

  receivePresence(given: PlainMap): void {
    const run = this.match.runOf(given)
    if (run?.id !== 'cards' || typeof given.paused !== 'boolean') return
    run._peerPaused = given.paused
    if (this.match.isHost) this.host.publish('presence')
  }
}
