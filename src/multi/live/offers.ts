import { isFiniteNumber, isPlainMap, type PlainMap } from '../../core/numbers'
import type { GameRun } from '../../games/run'
import type { LiveGuest } from './guest'
import type { LiveHost } from './host'
import { agreedMode, isLinked, type LiveMatch, trim, validMode } from './match'
import { readProfile } from './profile'
import type { LiveResults } from './results'
import type { LinkedGame, LiveOffer, LiveOfferRow, LiveRun } from './types'

/** An offer lives at most so many milliseconds; clocks of two phones may differ by some. */
const LIVES = 60_000
const CLOCKS_DIFFER = 5000
/** On a bad line a message may be lost: nobody waits for one longer than so many milliseconds. */
const ASK_AGAIN = 2000
/** So many finished offers are remembered at most, and so many then stay. */
const [OFFERS, OFFERS_LEFT] = [128, 64]
const MATCH_ID = /^m-[a-z0-9]{6,16}-[a-z0-9]{6,12}$/

const reasonOf = ({ reason }: PlainMap, other: string) =>
  typeof reason === 'string' && reason ? reason.slice(0, 32) : other

/** How a match begins: the host offers a game, the guest is ready, the host starts, and the guest follows. */
export class LiveOffers {
  hostOffer: LiveOfferRow | null = null
  guestOffer: LiveOfferRow | null = null
  acceptedGuestMatch = ''
  /** Offers that have ended, and how: none of them is shown again. */
  readonly offerSeen = new Map<string, { status: string; at: number }>()
  /** The guest begins the round that the host has begun. */
  remoteStarting = false
  private toldStart = 0
  private stopAsking = () => {}
  private stopTimer = () => {}
  private readonly match: LiveMatch
  private readonly host: LiveHost
  private readonly guest: LiveGuest
  private readonly results: LiveResults

  constructor(match: LiveMatch, host: LiveHost, guest: LiveGuest, results: LiveResults) {
    this.match = match
    this.host = host
    this.guest = guest
    this.results = results
  }

  /** Both phones speak the same language. */
  private speaksOurs({ protocol, capability }: PlainMap): boolean {
    const { version, capability: ours } = this.match.session
    return protocol === version && capability === ours
  }

  private get language() {
    const { version: protocol, capability } = this.match.session
    return { protocol, capability }
  }

  /** Whoever sends a name sends a sound one. */
  private hasSoundName(payload: PlainMap): boolean {
    return !Object.hasOwn(payload, 'playerNickname') || this.match.nickname(payload.playerNickname) !== null
  }

  private get nicknameField(): { playerNickname?: string } {
    const playerNickname = this.match.ownNickname()
    return playerNickname ? { playerNickname } : {}
  }

  // The host

  /** A new offer; its seed lets both phones begin with the same round. */
  makeMatch(game: LinkedGame): LiveOffer {
    const { created, expiresAt } = this.lifetime()
    const [seed] = crypto.getRandomValues(new Uint32Array(1))
    const letters = Array.from({ length: 8 }, () => Math.floor(Math.random() * 36).toString(36))
    return {
      ...this.language,
      game,
      matchId: `m-${created.toString(36)}-${letters.join('')}`,
      seed,
      mode: validMode(this.match.phone.mode()),
      ...this.nicknameField,
      created,
      expiresAt,
    }
  }

  /** Of an offer that is made or arrives now. */
  private lifetime(): Pick<LiveOffer, 'created' | 'expiresAt'> {
    const { phone, session } = this.match
    const created = phone.now()
    return { created, expiresAt: Math.min(created + LIVES, session.expires || Number.POSITIVE_INFINITY) }
  }

  /** Asks the partner to play a game; false when nobody can be asked now. */
  offer(game: unknown): LiveOffer | false {
    const { phone, session, isHost } = this.match
    if (!phone.isReady() || !session.connected() || !isHost || !isLinked(game)) return false
    if (phone.refusesIll(game)) return false
    if (this.hostOffer) this.cancelHostOffer(this.hostOffer.payload.matchId, 'replaced')
    this.match.playerNames = [this.match.ownNickname()]
    const payload = this.makeMatch(game)
    if (!session.send('match-offer', payload)) return false
    this.match.pending = payload
    this.match.peerProfile = null
    this.hostOffer = { payload, status: 'waiting' }
    phone.askHost(payload, () => {
      if (this.match.arranged) this.match.arranged.leave()
      else this.cancelHostOffer(payload.matchId)
    })
    this.armOfferExpiry()
    this.stopAsking()
    this.stopAsking = phone.later(() => this.askAgain(payload), ASK_AGAIN)
    return payload
  }

  private askAgain(payload: LiveOffer): void {
    const { phone, session } = this.match
    if (this.hostOffer?.payload !== payload) return
    // The line may come back
    if (session.connected()) session.send('match-offer', payload)
    this.stopAsking = phone.later(() => this.askAgain(payload), ASK_AGAIN)
  }

  cancelHostOffer(matchId: string, reason = 'cancelled'): boolean {
    const row = this.hostOffer
    if (row?.status !== 'waiting' || row.payload.matchId !== matchId) return false
    this.answerOffer('match-cancel', row, reason)
    this.endOffer(row, reason)
    return true
  }

  /** The guest is ready: the match begins. */
  receiveReady(given: PlainMap): boolean {
    const { isHost, phone, session } = this.match
    const row = this.hostOffer
    const begun = isHost && this.match.runOf(given)
    if (begun) {
      // Its start was lost on the way
      this.tellStart(begun)
      return false
    }
    if (!isHost || row?.status !== 'waiting' || !this.speaksOf(row, given)) return false
    // Without a line no match can begin: the guest is asked again
    if (!session.connected()) return false
    if (!this.hasSoundName(given) || !this.speaksOurs(given) || !this.isOpen(row)) return false
    if (phone.refusesIll(row.payload.game)) {
      this.cancelHostOffer(row.payload.matchId, 'illness')
      return false
    }
    const { profile, playerNickname, mode } = given
    this.match.playerNames[1] = this.match.nickname(playerNickname)
    this.match.peerProfile = isPlainMap(profile) ? readProfile(profile) : null
    const payload = { ...row.payload, mode: agreedMode(row.payload.mode, mode) }
    this.endOffer(row, 'accepted')
    this.match.pending = payload
    return this.openFor(payload) !== null && phone.start()
  }

  receiveDecline(given: PlainMap): boolean {
    const row = this.hostOffer
    if (!this.match.isHost || row?.status !== 'waiting' || !this.speaksOf(row, given)) return false
    const reason = reasonOf(given, 'declined')
    this.endOffer(row, reason)
    this.match.phone.notice(reason === 'illness' ? 'peer-ill' : 'declined')
    return true
  }

  /** The round has begun here; now it begins on the guest's phone. */
  startHost(run: LiveRun): void {
    this.host.attachHost(run)
    this.tellStart(run)
  }

  private tellStart(run: LiveRun): void {
    const { phone, session } = this.match
    const time = phone.now()
    if (run.state === 'over' || time - this.toldStart < ASK_AGAIN / 4) return
    this.toldStart = time
    const { liveSeed: seed, liveMode: mode } = run
    session.send('match-start', {
      ...this.host.capture(run),
      ...this.language,
      seed,
      mode,
      profile: this.match.ownProfile(),
      ...this.nicknameField,
    })
  }

  // The guest

  validOffer(given: PlainMap): boolean {
    const { game, matchId, seed, created, expiresAt } = given
    if (!this.hasSoundName(given) || !this.speaksOurs(given) || !isLinked(game)) return false
    if (typeof matchId !== 'string' || !MATCH_ID.test(matchId)) return false
    if (!Number.isInteger(seed) || (seed as number) < 0 || (seed as number) > 0xffffffff) return false
    if (!isFiniteNumber(created) || !isFiniteNumber(expiresAt)) return false
    // The server has brought the phones together for this game: their clocks may differ by any time
    if (this.match.isArranged(game)) return true
    const { phone, session } = this.match
    const time = phone.now()
    const last = Math.min(created + LIVES, session.expires || Number.POSITIVE_INFINITY)
    return created <= time + CLOCKS_DIFFER && expiresAt > time && expiresAt <= last
  }

  receiveOffer(given: PlainMap): boolean {
    const { phone, session, isGuest } = this.match
    if (!isGuest || !this.validOffer(given)) return false
    const { game, matchId, seed, mode, playerNickname, ...times } = given as unknown as LiveOffer
    if (this.offerSeen.has(matchId)) return false
    if (this.guestOffer) {
      if (this.guestOffer.payload.matchId === matchId) {
        this.answerAgain(this.guestOffer)
        return false
      }
      this.rememberOffer(matchId, 'busy')
      session.send('match-decline', { ...this.language, game, matchId, reason: 'busy' })
      return false
    }
    const { created, expiresAt } = this.match.isArranged(game) ? this.lifetime() : times
    const payload = { ...this.language, game, matchId, seed, mode: validMode(mode), created, expiresAt }
    const hostName = this.match.nickname(playerNickname)
    this.match.playerNames = [hostName, this.match.ownNickname()]
    this.guestOffer = { payload, status: 'pending' }
    this.match.pending = payload
    if (phone.refusesIll(game)) {
      this.declineGuestOffer(matchId, 'illness')
      return false
    }
    this.armOfferExpiry()
    this.showGuestOffer({ ...payload, ...(hostName && { playerNickname: hostName }) })
    return true
  }

  /** The host seems not to have heard the answer; in an arranged match it may not even have gone out. */
  private answerAgain(row: LiveOfferRow): void {
    const { game, matchId } = row.payload
    if (row.status === 'accepted') this.tellReady()
    else if (this.match.isArranged(game)) {
      row.status = 'pending'
      this.acceptGuestOffer(matchId)
    }
  }

  /** An arranged match needs no question: both have asked for it. */
  private showGuestOffer(offer: LiveOffer): void {
    const { game, matchId } = offer
    const accept = () => void this.acceptGuestOffer(matchId)
    if (this.match.isArranged(game)) accept()
    else this.match.phone.askGuest(offer, accept, () => void this.declineGuestOffer(matchId))
  }

  acceptGuestOffer(matchId: string): boolean {
    const { phone } = this.match
    const row = this.guestOffer
    if (!phone.isReady() || row?.status !== 'pending') return false
    if (row.payload.matchId !== matchId || !this.isOpen(row)) return false
    if (phone.refusesIll(row.payload.game)) {
      this.declineGuestOffer(matchId, 'illness')
      return false
    }
    row.status = 'accepted'
    this.acceptedGuestMatch = matchId
    if (!this.tellReady()) {
      row.status = 'failed'
      this.acceptedGuestMatch = ''
      return false
    }
    phone.showAccepted(matchId)
    return true
  }

  /** Says that the accepted match can begin; again, when the host seems not to have heard it. */
  tellReady(): boolean {
    if (this.guestOffer?.status !== 'accepted') return false
    const { game, matchId } = this.guestOffer.payload
    const ready = {
      ...this.language,
      game,
      matchId,
      mode: validMode(this.match.phone.mode()),
      profile: this.match.ownProfile(),
      ...this.nicknameField,
    }
    return this.match.session.send('match-ready', ready) !== false
  }

  declineGuestOffer(matchId: string, reason = 'declined'): boolean {
    const row = this.guestOffer
    if (!row || row.payload.matchId !== matchId || !['pending', 'accepted'].includes(row.status)) return false
    this.answerOffer('match-decline', row, reason)
    this.endOffer(row, reason)
    return true
  }

  receiveCancel(given: PlainMap): boolean {
    const row = this.guestOffer
    if (!this.match.isGuest || !row || !this.speaksOf(row, given)) return false
    const reason = reasonOf(given, 'cancelled')
    this.endOffer(row, reason)
    if (reason === 'illness') this.match.phone.notice('peer-ill')
    return true
  }

  /** The host's round has begun: the same one begins here, and shows what the host tells of it. */
  startGuest(given: PlainMap): boolean {
    const { phone, session, isGuest } = this.match
    const row = this.guestOffer
    if (!isGuest || row?.status !== 'accepted' || !this.speaksOf(row, given)) return false
    if (!this.hasSoundName(given) || !this.speaksOurs(given) || !this.isOpen(row)) return false
    const { game, matchId } = row.payload
    if (this.acceptedGuestMatch !== matchId) return false
    if (phone.refusesIll(game)) {
      session.send('game-abort', { game, matchId, reason: 'illness' })
      this.declineGuestOffer(matchId, 'illness')
      return false
    }
    const { playerNickname, profile, mode } = given
    this.match.playerNames[0] = this.match.nickname(playerNickname) ?? this.match.playerNames[0]
    this.match.peerProfile = isPlainMap(profile) ? readProfile(profile) : null
    const payload = { ...row.payload, mode: validMode(mode) }
    const run = this.match.runOf({ game, matchId }) ?? this.openFor(payload)
    if (!run) return false
    if (run.state === 'intro' && !this.startHere()) return false
    if (!this.guest.applySnapshot(given, true)) return false
    this.endOffer(row, 'started')
    this.match.pending = payload
    return true
  }

  private startHere(): boolean {
    this.remoteStarting = true
    try {
      return this.match.phone.start()
    } finally {
      this.remoteStarting = false
    }
  }

  // Both

  private speaksOf({ payload }: LiveOfferRow, { game, matchId }: PlainMap): boolean {
    return payload.game === game && payload.matchId === matchId
  }

  private isOpen({ payload: { matchId, expiresAt } }: LiveOfferRow): boolean {
    return expiresAt > this.match.phone.now() && !this.offerSeen.has(matchId)
  }

  private answerOffer(type: string, { payload: { game, matchId } }: LiveOfferRow, reason: string): void {
    const { session } = this.match
    if (session.connected()) session.send(type, { ...this.language, game, matchId, reason })
  }

  rememberOffer(matchId: string, status: string): void {
    if (!matchId) return
    this.offerSeen.delete(matchId)
    this.offerSeen.set(matchId, { status, at: this.match.phone.now() })
    trim(this.offerSeen, OFFERS, OFFERS_LEFT)
  }

  private endOffer(row: LiveOfferRow, how: string): void {
    const { matchId } = row.payload
    this.rememberOffer(matchId, how)
    if (this.hostOffer === row) this.hostOffer = null
    if (this.guestOffer === row) this.guestOffer = null
    if (this.acceptedGuestMatch === matchId) this.acceptedGuestMatch = ''
    if (this.match.pending?.matchId === matchId) this.match.pending = null
    this.match.phone.closeOffer(matchId)
    this.armOfferExpiry()
  }

  /** Opens the game of a match, in place of any other and of whatever lies over the page. */
  private openFor(offer: LiveOffer): LiveRun | null {
    const { arranged, phone } = this.match
    if (!this.match.allows(offer.game)) return null
    for (const part of [this.host, this.guest, this.results]) part.forget()
    this.match.quietly(() => phone.close())
    if (arranged) arranged.launching = true
    try {
      const run = phone.open(offer.game)
      if (!run) return null
      this.decorate(run, offer)
      phone.playAt(offer.mode)
      return run as LiveRun
    } finally {
      if (arranged) arranged.launching = false
    }
  }

  decorate(run: GameRun, { matchId, seed, mode }: Pick<LiveOffer, 'matchId' | 'seed' | 'mode'>): void {
    run.matchMode = 'live'
    run.matchId = matchId
    run.runId = `live:${this.match.session.sessionId}:${matchId}`
    run.liveSeed = seed
    run.liveMode = mode
  }

  /** Looks again when the first of the open offers has expired. */
  armOfferExpiry(): void {
    const { phone } = this.match
    this.stopTimer()
    const ends = [this.hostOffer, this.guestOffer].flatMap(row => row?.payload.expiresAt ?? [])
    if (!ends.length) return
    const wait = Math.max(1, Math.min(...ends) - phone.now() + 2)
    this.stopTimer = phone.later(() => this.expireOffers(), wait)
  }

  expireOffers(): void {
    const { phone, arranged } = this.match
    const time = phone.now()
    for (const row of [this.hostOffer, this.guestOffer]) {
      if (!row || row.payload.expiresAt > time) continue
      if (row.status === 'pending') this.answerOffer('match-decline', row, 'expired')
      this.endOffer(row, 'expired')
      phone.notice('expired')
      // Nobody waits for a game that doesn't come
      arranged?.leave()
    }
    this.armOfferExpiry()
  }

  clearOffers(reason = 'closed'): void {
    this.match.playerNames = []
    this.stopTimer()
    this.stopAsking()
    for (const row of [this.hostOffer, this.guestOffer])
      if (row) this.rememberOffer(row.payload.matchId, reason)
    this.hostOffer = null
    this.guestOffer = null
    this.acceptedGuestMatch = ''
    if (!this.match.phone.run()) this.match.pending = null
    this.match.phone.closeOffer()
  }
}
