import { isFiniteNumber, isPlainMap, type PlainMap } from '../../core/numbers'
import type { GameRun } from '../../games/run'
import { readProfile } from './profile'
import { LiveResults } from './results'
import { agreedMode, isLinked, validMode } from './state'
import type { LinkedGame, LiveOffer, LiveOfferRow, LiveProfile, LiveRun } from './types'

/** An offer lives at most so many milliseconds; clocks of two phones may differ by some. */
const LIVES = 60_000
const CLOCKS_DIFFER = 5000
/** On a bad line a message may be lost: nobody waits for one longer than so many milliseconds. */
const ASK_AGAIN = 2000
const MATCH_ID = /^m-[a-z0-9]{6,16}-[a-z0-9]{6,12}$/

const reasonOf = ({ reason }: PlainMap, other: string) =>
  typeof reason === 'string' && reason ? reason.slice(0, 32) : other

/** How a match begins: the host offers a game, the guest is ready, the host starts, and the guest follows. */
export class LiveOffers extends LiveResults {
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
      mode: validMode(this.phone.mode()),
      ...this.nicknameField(),
      created,
      expiresAt,
    }
  }

  /** Of an offer that is made or arrives now. */
  private lifetime(): Pick<LiveOffer, 'created' | 'expiresAt'> {
    const created = this.phone.now()
    return { created, expiresAt: Math.min(created + LIVES, this.session.expires || Number.POSITIVE_INFINITY) }
  }

  /** Asks the partner to play a game; false when nobody can be asked now. */
  offer(game: unknown): LiveOffer | false {
    if (!this.phone.isReady() || !this.session.connected() || !this.isHost || !isLinked(game)) return false
    if (this.phone.refusesIll(game)) return false
    if (this.hostOffer) this.cancelHostOffer(this.hostOffer.payload.matchId, 'replaced')
    this.playerNames = [this.ownNickname()]
    const payload = this.makeMatch(game)
    if (!this.session.send('match-offer', payload)) return false
    Object.assign(this, { pending: payload, peerProfile: null, hostOffer: { payload, status: 'waiting' } })
    this.seenInputs.clear()
    this.phone.askHost(payload, () => {
      if (this.arranged) this.arranged.leave()
      else this.cancelHostOffer(payload.matchId)
    })
    this.armOfferExpiry()
    this.stopAsking()
    this.stopAsking = this.phone.later(() => this.askAgain(payload), ASK_AGAIN)
    return payload
  }

  private stopAsking = () => {}

  private askAgain(payload: LiveOffer): void {
    if (this.hostOffer?.payload !== payload || !this.session.connected()) return
    this.session.send('match-offer', payload)
    this.stopAsking = this.phone.later(() => this.askAgain(payload), ASK_AGAIN)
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
    const row = this.hostOffer
    const begun = this.isHost && this.runOf(given)
    if (begun) {
      // Its start was lost on the way
      this.tellStart(begun)
      return false
    }
    if (!this.isHost || row?.status !== 'waiting' || !this.speaksOf(row, given)) return false
    if (!this.hasSoundName(given) || !this.speaksOurs(given) || !this.isOpen(row)) return false
    if (this.phone.refusesIll(row.payload.game)) {
      this.cancelHostOffer(row.payload.matchId, 'illness')
      return false
    }
    const { profile, playerNickname, mode } = given
    this.playerNames[1] = this.nickname(playerNickname)
    this.peerProfile = isPlainMap(profile) ? readProfile(profile) : null
    const payload = { ...row.payload, mode: agreedMode(row.payload.mode, mode) }
    this.endOffer(row, 'accepted')
    this.pending = payload
    const run = this.openFor(payload)
    return run !== null && this.phone.start()
  }

  receiveDecline(given: PlainMap): boolean {
    const row = this.hostOffer
    if (!this.isHost || row?.status !== 'waiting' || !this.speaksOf(row, given)) return false
    const reason = reasonOf(given, 'declined')
    this.endOffer(row, reason)
    this.phone.notice(reason === 'illness' ? 'peer-ill' : 'declined')
    return true
  }

  /** The round has begun here; now it begins on the guest's phone. */
  startHost(run: LiveRun): void {
    this.attachHost(run)
    this.renewChance()
    this.tellStart(run)
  }

  private toldStart = 0

  private tellStart(run: LiveRun): void {
    const time = this.phone.now()
    if (run.state === 'over' || time - this.toldStart < ASK_AGAIN / 4) return
    this.toldStart = time
    const { liveSeed: seed, liveMode: mode } = run
    const profile = this.ownProfile()
    const snapshot = { ...this.capture(run), ...this.language, seed, mode, profile, ...this.nicknameField() }
    this.session.send('match-start', snapshot)
  }

  // The guest

  validOffer(given: PlainMap): boolean {
    const { game, matchId, seed, created, expiresAt } = given
    const time = this.phone.now()
    if (!this.hasSoundName(given) || !this.speaksOurs(given) || !isLinked(game)) return false
    if (typeof matchId !== 'string' || !MATCH_ID.test(matchId)) return false
    if (!Number.isInteger(seed) || (seed as number) < 0 || (seed as number) > 0xffffffff) return false
    if (!isFiniteNumber(created) || !isFiniteNumber(expiresAt)) return false
    if (this.isArranged(game)) return true
    if (created > time + CLOCKS_DIFFER) return false
    const last = Math.min(created + LIVES, this.session.expires || Number.POSITIVE_INFINITY)
    return expiresAt > time && expiresAt <= last
  }

  receiveOffer(given: PlainMap): boolean {
    if (!this.isGuest || !this.validOffer(given)) return false
    const { game, matchId, playerNickname } = given as unknown as LiveOffer
    if (this.offerSeen.has(matchId)) return false
    if (this.guestOffer) {
      if (this.guestOffer.payload.matchId === matchId) {
        this.tellReady()
        return false
      }
      this.rememberOffer(matchId, 'busy')
      this.session.send('match-decline', { ...this.language, game, matchId, reason: 'busy' })
      return false
    }
    const { seed, mode } = given as unknown as LiveOffer
    const { created, expiresAt } = this.isArranged(game) ? this.lifetime() : (given as unknown as LiveOffer)
    const payload = { ...this.language, game, matchId, seed, mode: validMode(mode), created, expiresAt }
    this.playerNames = [this.nickname(playerNickname), this.ownNickname()]
    this.guestOffer = { payload, status: 'pending' }
    this.pending = payload
    if (this.phone.refusesIll(game)) {
      this.declineGuestOffer(matchId, 'illness')
      return false
    }
    this.armOfferExpiry()
    this.showGuestOffer({ ...payload, ...(this.playerNames[0] && { playerNickname: this.playerNames[0] }) })
    return true
  }

  /** The server has brought the phones together for this game: their clocks may differ by any time. */
  private isArranged(game: LinkedGame): boolean {
    return this.arranged?.game === game && this.arranged.isValid()
  }

  /** An arranged match needs no question: both have asked for it. */
  private showGuestOffer(offer: LiveOffer): void {
    const { game, matchId } = offer
    const accept = () => void this.acceptGuestOffer(matchId)
    if (this.isArranged(game)) accept()
    else this.phone.askGuest(offer, accept, () => void this.declineGuestOffer(matchId))
  }

  acceptGuestOffer(matchId: string): boolean {
    const row = this.guestOffer
    if (!this.phone.isReady() || row?.status !== 'pending') return false
    const { game } = row.payload
    if (row.payload.matchId !== matchId || !this.isOpen(row)) return false
    if (this.phone.refusesIll(game)) {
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
    this.phone.showAccepted(matchId)
    return true
  }

  /** Says that the accepted match can begin; again, when the host seems not to have heard it. */
  protected tellReady(): boolean {
    if (this.guestOffer?.status !== 'accepted') return false
    const { game, matchId } = this.guestOffer.payload
    const mode = validMode(this.phone.mode())
    const ready = {
      ...this.language,
      game,
      matchId,
      mode,
      profile: this.ownProfile(),
      ...this.nicknameField(),
    }
    return this.session.send('match-ready', ready) !== false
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
    if (!this.isGuest || !row || !this.speaksOf(row, given)) return false
    const reason = reasonOf(given, 'cancelled')
    this.endOffer(row, reason)
    if (reason === 'illness') this.phone.notice('peer-ill')
    return true
  }

  /** The host's round has begun: the same one begins here, and shows what the host tells of it. */
  startGuest(given: PlainMap): boolean {
    const row = this.guestOffer
    if (!this.isGuest || row?.status !== 'accepted' || !this.speaksOf(row, given)) return false
    if (!this.hasSoundName(given) || !this.speaksOurs(given) || !this.isOpen(row)) return false
    const { game, matchId } = row.payload
    if (this.acceptedGuestMatch !== matchId) return false
    if (this.phone.refusesIll(game)) {
      this.session.send('game-abort', { game, matchId, reason: 'illness' })
      this.declineGuestOffer(matchId, 'illness')
      return false
    }
    this.playerNames[0] = this.nickname(given.playerNickname) ?? this.playerNames[0]
    this.peerProfile = isPlainMap(given.profile) ? readProfile(given.profile) : null
    const payload = { ...row.payload, mode: validMode(given.mode) }
    const run = this.liveRun()?.matchId === matchId ? this.liveRun() : this.openFor(payload)
    if (!run) return false
    if (run.state === 'intro') {
      this.remoteStarting = true
      try {
        if (!this.phone.start()) return false
      } finally {
        this.remoteStarting = false
      }
    }
    if (!this.applySnapshot(given, true)) return false
    this.endOffer(row, 'started')
    this.pending = payload
    return true
  }

  // Both

  /** The pet that plays; in an arranged match as it was when it was asked for. */
  ownProfile(): LiveProfile {
    return this.arranged?.profile?.() ?? this.phone.profile()
  }

  private speaksOf({ payload }: LiveOfferRow, { game, matchId }: PlainMap): boolean {
    return payload.game === game && payload.matchId === matchId
  }

  private isOpen({ payload: { matchId, expiresAt } }: LiveOfferRow): boolean {
    return expiresAt > this.phone.now() && !this.offerSeen.has(matchId)
  }

  private answerOffer(type: string, { payload: { game, matchId } }: LiveOfferRow, reason: string): void {
    if (this.session.connected()) this.session.send(type, { ...this.language, game, matchId, reason })
  }

  private endOffer(row: LiveOfferRow, how: string): void {
    const { matchId } = row.payload
    this.rememberOffer(matchId, how)
    if (this.hostOffer === row) this.hostOffer = null
    if (this.guestOffer === row) this.guestOffer = null
    if (this.acceptedGuestMatch === matchId) this.acceptedGuestMatch = ''
    if (this.pending?.matchId === matchId) this.pending = null
    this.phone.closeOffer(matchId)
    this.armOfferExpiry()
  }

  /** Opens the game of a match, in place of any other. */
  private openFor(offer: LiveOffer): LiveRun | null {
    const { arranged } = this
    if (arranged && (!arranged.isValid() || arranged.game !== offer.game)) return null
    this.stopResultTimer()
    Object.assign(this, { lastResult: null, pendingGuestResult: null, heard: [], unheard: [], missed: 0 })
    this.seenInputs.clear()
    this.quietly(() => {
      if (this.phone.run()) this.phone.close()
    })
    if (arranged) arranged.launching = true
    try {
      const run = this.phone.open(offer.game)
      if (!run) return null
      this.decorate(run, offer)
      this.phone.playAt(offer.mode)
      return run as LiveRun
    } finally {
      if (arranged) arranged.launching = false
    }
  }

  /** Closes a game without telling the partner, who knows. */
  protected quietly(close: () => void): void {
    const before = this.applying
    this.applying = true
    try {
      close()
    } finally {
      this.applying = before
    }
  }

  decorate(run: GameRun, { matchId, seed, mode }: Pick<LiveOffer, 'matchId' | 'seed' | 'mode'>): void {
    const runId = `live:${this.session.sessionId}:${matchId}`
    Object.assign(run, { matchMode: 'live', matchId, runId, liveSeed: seed, liveMode: mode })
  }

  /** Looks again when the first of the open offers has expired. */
  armOfferExpiry(): void {
    this.stopOfferTimer()
    const ends = [this.hostOffer, this.guestOffer].flatMap(row => row?.payload.expiresAt ?? [])
    if (!ends.length) return
    const wait = Math.max(1, Math.min(...ends) - this.phone.now() + 2)
    this.stopOfferTimer = this.phone.later(() => this.expireOffers(), wait)
  }

  expireOffers(): void {
    const time = this.phone.now()
    for (const row of [this.hostOffer, this.guestOffer]) {
      if (!row || row.payload.expiresAt > time) continue
      if (row.status === 'pending') this.answerOffer('match-decline', row, 'expired')
      this.endOffer(row, 'expired')
      this.phone.notice('expired')
      // Nobody waits for a game that doesn't come
      this.arranged?.leave()
    }
    this.armOfferExpiry()
  }

  clearOffers(reason = 'closed'): void {
    this.playerNames = []
    this.stopOfferTimer()
    this.stopAsking()
    for (const row of [this.hostOffer, this.guestOffer])
      if (row) this.rememberOffer(row.payload.matchId, reason)
    Object.assign(this, { hostOffer: null, guestOffer: null, acceptedGuestMatch: '' })
    if (!this.phone.run()) this.pending = null
    this.phone.closeOffer()
  }
}
