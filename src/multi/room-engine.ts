/*
 * Leads a room from the lobby through countdown, play and pauses to the result and back. Actions
 * such as ready, pause and abort have two paths: the host changes its state and tells the others,
 * a guest sends a request and waits for the host's word. Texts enter through receive, which has
 * them checked by valid and passes them to hear on the host or to follow on a guest. A player's
 * place in the roster is its seat in the rules, so the order must hold during a match. Begin with
 * hosted or joining, since both reset the engine.
 */
import { hasExactly, isPlainMap, own, type PlainMap } from '../core/numbers'
import { MOST_REMINDERS, RoomHost } from './room-host'
import { COUNTDOWN, type PauseReason } from './room-phone'
import {
  isRoomGame,
  isVariant,
  MODES,
  MOST_PLAYERS,
  type RoomEnvelope,
  type RoomPlayer,
  safeProfile,
  token,
} from './room-protocol'

export { CAPABILITY, PROTOCOL, safeProfile } from './room-protocol'

/**
 * One match of two to four phones. The host's engine alone holds the rules' state; the others show what it lets
 * them see and send it what their players do. Who did something is known from the peer that sent it.
 */
export class RoomEngine extends RoomHost {
  // Room and roster

  hosted(status: unknown): boolean {
    // Checked before the reset, so a bad status leaves the present room untouched.
    if (!isPlainMap(status) || typeof status.roomId !== 'string' || !status.roomId) return false
    this.reset()
    this.host = true
    this.state = 'lobby'
    this.roomId = status.roomId
    this.playerId = 'host'
    this.players = [
      { id: 'host', profile: this.localProfile(), ready: false, connected: true, hidden: false },
    ]
    this.emit('lobby')
    return true
  }

  joining({ roomId }: { roomId: string }): void {
    this.reset()
    this.roomId = roomId
    this.state = 'joining'
  }

  connected(peerId: string, info?: { playerId?: unknown }): boolean {
    if (!this.host) {
      if (peerId !== 'host' || typeof info?.playerId !== 'string') return false
      this.playerId = info.playerId
      this.heardAt = this.clock()
      this.send('host', 'hello', { profile: this.localProfile() })
      return true
    }
    // A phone whose page has begun anew counts its texts from one again
    this.seen.delete(peerId)
    // Who was here before keeps seat and profile, even in a running match. Its ready stays cleared
    // from when it left.
    const known = this.players.find(({ id }) => id === peerId)
    if (known) {
      Object.assign(known, { connected: true, hidden: false })
      this.sendWelcome(known)
      return true
    }
    // A newcomer would shift nothing in a running match but has no seat in its rules, so it waits
    // in late, as it does when the room is full.
    const open = this.state === 'lobby' || this.state === 'result'
    if (!open || this.players.length >= MOST_PLAYERS) {
      this.late.add(peerId)
      return false
    }
    this.late.delete(peerId)
    // The profile comes with the hello. Until then start refuses, since it wants one from
    // everybody.
    this.players.push({ id: peerId, profile: null, ready: false, connected: true, hidden: false })
    this.publishLobby()
    return true
  }

  disconnected(peerId: string): void {
    if (!this.host) {
      if (peerId !== 'host') return
      // Measured from infinity, the host's silence can't exceed any limit. A new connection sets a
      // real time again.
      this.heardAt = Number.POSITIVE_INFINITY
      for (const player of this.players) if (player.id === 'host') player.connected = false
      this.hold('connection')
      return
    }
    this.late.delete(peerId)
    const player = this.players.find(({ id }) => id === peerId)
    // A second report of the same loss ends here and doesn't pause again.
    if (!player?.connected) return
    Object.assign(player, { connected: false, ready: false })
    // Outside the lobby the player stays listed. Removing it would move those behind it to other
    // seats, and it couldn't come back to its own.
    if (this.state === 'lobby') this.players = this.players.filter(other => other !== player)
    else this.pause('connection')
    this.publishLobby()
  }

  choose(game: unknown, variant: unknown = 0): boolean {
    if (!this.host || this.state !== 'lobby' || !isRoomGame(game) || !isVariant(variant)) return false
    this.game = game
    this.variant = variant
    // Everybody agreed to the game before, so all have to say again that they are ready.
    for (const player of this.players) player.ready = false
    this.publishLobby()
    return true
  }

  ready(value: boolean): boolean {
    const player = this.players[this.ownIndex()]
    // Without an allowed option the answer is undefined, not false, and nothing is held back.
    if (this.state !== 'lobby' || !player || this.options.allowed?.(this.game) === false) return false
    if (!this.host) return this.send('host', 'ready', { ready: Boolean(value) })
    player.ready = Boolean(value)
    this.publishLobby()
    return true
  }

  // The match, on the host

  start(): boolean {
    const count = this.players.length
    const enough = this.game === 'petpong' ? count === 2 : count >= 2 && count <= MOST_PLAYERS
    const isSet = (player: RoomPlayer) =>
      player.ready && player.connected && !player.hidden && player.profile !== null
    if (!this.host || this.state !== 'lobby' || !enough || !this.players.every(isSet)) return false
    // Drawn twice, for the id and for the seed, which takes eight hex digits: 0 to 4,294,967,295.
    const draw = this.options.token ?? token
    const matchId = draw()
    // From a token of its own: who knows the match's id must not know its cards
    const seed = Number.parseInt(draw().slice(0, 8), 16)
    // The highest index wins: 1, 2 and 0 give 2. This holds as long as MODES runs from easy to
    // hard.
    const hardest = Math.max(...this.players.map(({ profile }) => MODES.indexOf(profile!.mode)))
    this.mode = MODES[hardest]
    this.ruleState = this.kernel().create(count, seed, this.variant, this.mode)
    this.matchId = matchId
    // Fixed for this match. Who joins while the result is shown is listed behind these seats and
    // gets no result.
    this.seats = count
    this.result = null
    this.acks.clear()
    this.resultRetries = 0
    this.acc = 0
    this.snapshotAcc = 0
    this.state = 'countdown'
    this.countdown = COUNTDOWN
    this.view = this.kernel().project(this.ruleState, 0)
    this.io.lock?.(true)
    // Each guest gets a start made for its own seat.
    for (const [{ id }, seat] of this.others()) this.send(id, 'start', this.startPayload(seat))
    this.emit('start')
    return true
  }

  // What players and screens do

  input(action: unknown): boolean {
    if (this.state !== 'playing') return false
    // On the host the answer is that of the rules, on a guest it says only whether the text was
    // sent.
    return this.host
      ? this.kernel().input(this.ruleState!, this.ownIndex(), action)
      : this.send('host', 'input', { action })
  }

  pause(reason: PauseReason = 'player'): boolean {
    if (!this.host) return this.send('host', 'pause')
    if (!this.runs()) return false
    // Needs the rules' state, so it comes after the check that a match runs.
    this.letGo()
    this.state = 'paused'
    this.pauseReason = reason
    this.each('pause', { reason })
    this.emit('pause')
    return true
  }

  /** Who walks or ducks when the match is held does so no longer when it goes on. */
  letGo(): void {
    const release = { bombengarten: { kind: 'move', dir: -1 }, pfotenflitz: { kind: 'duck', down: false } }
    // Cards and Pet Pong have no entry, so the loop doesn't run for them.
    const action = own<object>(release, this.game)
    for (let seat = 0; action && seat < this.seats; seat++) this.kernel().input(this.ruleState!, seat, action)
  }

  presence(hidden: boolean): void {
    if (!this.host) {
      this.send('host', 'presence', { hidden: Boolean(hidden) })
      return
    }
    this.hide(this.players[0], Boolean(hidden))
  }

  hide(player: RoomPlayer, hidden: boolean): void {
    const isNews = player.hidden !== hidden
    player.hidden = hidden
    // Asked for even when the player was hidden already; pause refuses by itself when nothing
    // runs. Being seen again doesn't resume the match.
    if (hidden) this.pause('background')
    if (isNews) this.publishLobby()
  }

  canResume(): boolean {
    const together = this.players.every(({ connected, hidden }) => connected && !hidden)
    // A missing canResume counts as consent, just an explicit false forbids it.
    return this.host && this.state === 'paused' && together && this.io.canResume?.() !== false
  }

  resume(): boolean {
    if (!this.canResume()) return false
    // Play goes on after a new countdown, and the snapshot below tells the guests of it.
    this.state = 'countdown'
    this.countdown = COUNTDOWN
    this.acc = 0
    this.snapshot()
    this.emit('resume')
    return true
  }

  abort(reason = 'player'): boolean {
    if (!this.host) return this.send('host', 'abort')
    // A finished match can't be aborted; rematch leads out of a result.
    if (!this.runs() && this.state !== 'paused') return false
    this.each('abort', { reason })
    this.backToLobby()
    this.io.lock?.(false)
    this.emit('abort')
    this.publishLobby()
    return true
  }

  rematch(): boolean {
    if (!this.host || this.state !== 'result') return false
    const { matchId } = this
    for (const [seat, { id }] of this.players.slice(0, this.seats).entries()) {
      // Seat 0 is the host itself. For guests that haven't confirmed, the result is kept with its
      // match id, as both are cleared below.
      if (seat && !this.acks.has(id)) this.missed.set(id, { matchId, result: this.resultFor(seat) })
    }
    // Sent before matchId is emptied, so the guests can tell which match it ends.
    this.each('abort', { reason: 'rematch' })
    this.backToLobby()
    this.matchId = ''
    this.result = null
    this.lastResultSend = this.clock()
    this.reminders = MOST_REMINDERS
    this.io.lock?.(false)
    this.publishLobby()
    return true
  }

  // Receiving

  receive(peerId: string, text: unknown): boolean {
    // It goes on asking, and comes in as soon as there is a seat
    if (this.late.has(peerId)) this.connected(peerId)
    // Comes after the attempt to seat a late phone, so the text is judged with its sender on the
    // roster if that worked.
    const envelope = this.valid(text, peerId)
    if (!envelope) return false
    return this.host ? this.hear(peerId, envelope) : this.follow(envelope)
  }

  /** The host hears a guest; what belongs to a match counts in that match only. */
  hear(peerId: string, { type, matchId, payload }: RoomEnvelope): boolean {
    const seat = this.players.findIndex(({ id }) => id === peerId)
    const player = this.players[seat]
    const missed = this.missed.get(peerId)
    // It has heard the end, or its page has begun anew and is in no match
    if (missed && (type === 'result-ack' || matchId !== missed.matchId)) {
      this.missed.delete(peerId)
      // Names the old match, because that is the one the guest still believes to be in.
      this.send(peerId, 'abort', { reason: 'rematch' }, missed.matchId)
      this.sendWelcome(player)
    }
    // Hello and ready belong to the room, so they come before the match id is compared. A page
    // that has just begun knows no match.
    if (type === 'hello') return this.hearHello(player, payload)
    if (type === 'ready') return this.hearReady(player, payload)
    // Between two matches a phone may still name the last one, or none
    const between = type === 'presence' && this.state === 'lobby'
    if (matchId !== this.matchId && !between) return false
    if (type === 'input') {
      // The guest missed a pause or the end. A reminder tells it where things stand, where silence
      // would let it play on alone.
      if (this.state !== 'playing') return this.remind(player)
      const { action } = payload
      const sound = hasExactly(payload, 'action') && isPlainMap(action)
      return sound && this.kernel().input(this.ruleState!, seat, action)
    }
    if (type === 'presence') {
      const { hidden } = payload
      if (!hasExactly(payload, 'hidden') || typeof hidden !== 'boolean') return false
      this.hide(player, hidden)
      return true
    }
    // A pause that can't be carried out, say because the match is held already, is answered with a
    // reminder too.
    if (type === 'pause' && hasExactly(payload)) return this.pause() || this.remind(player)
    if (type === 'abort' && hasExactly(payload)) return this.abort() || this.remind(player)
    if (type !== 'result-ack' || !hasExactly(payload, 'receipt')) return false
    // A late confirmation of an earlier match must not stop the sending of this result.
    if (!this.result || payload.receipt !== this.result.receipt) return false
    this.acks.add(peerId)
    return true
  }

  hearHello(player: RoomPlayer, payload: PlainMap): boolean {
    const profile = hasExactly(payload, 'profile') ? safeProfile(payload.profile) : null
    // A bad hello leaves the profile from before in place.
    if (!profile) return false
    player.profile = profile
    this.sendWelcome(player)
    this.publishLobby()
    return true
  }

  hearReady(player: RoomPlayer, payload: PlainMap): boolean {
    const { ready } = payload
    // Without a profile the player couldn't start anyway, so its ready isn't taken either.
    if (this.state !== 'lobby' || !hasExactly(payload, 'ready') || !player.profile) return false
    if (typeof ready !== 'boolean') return false
    player.ready = ready
    this.publishLobby()
    return true
  }
}
