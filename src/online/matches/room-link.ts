/*
 * Carries a room game over the relay of an online match. start() checks and copies the snapshot,
 * puts its own functions in place of room.io and then seats the players; from there the room's
 * texts go through queue() and flush() to the transport, and packets come back through receive().
 * Events of the room pass hear(), which holds a result back until approve() gets an equal one. The
 * room and its options are shared, so what start() replaces stays replaced until stop() restores
 * it.
 */
import { $$, h } from '../../core/dom'
import { isPlainMap, isSame, type PlainMap } from '../../core/numbers'
import { tx } from '../../core/texts'
import { stopCountdown } from '../../games/lifecycle'
import { presentResult, setScore } from '../../games/result'
import { liveScreen } from '../../multi/live/screen'
import { asRoom, beginRelay, doing, room, roomRun } from '../../multi/room'
import { tellPresence, uiEvent } from '../../multi/room-match'
import type { PauseReason, RoomEvent, RoomIo } from '../../multi/room-phone'
import { isRoomGame, type RoomResult } from '../../multi/room-protocol'
import { isHeld } from '../../state/playing'
import type { RelayPacket } from '../channel'
import { OnlineFailure } from '../identity'
import { BoundLink, type MatchLink, type MatchSnapshot, type Presentation } from './links'

const BACK = { de: 'Zur Pfotenrunde', en: 'Back to friends' }
/**
 * Packets beyond 64 waiting are refused, and one relay call takes at most 4: ten waiting packets
 * go out as 4, 4 and 2.
 */
const [MOST_WAITING, AT_ONCE] = [64, 4]

const peerId = (seat: number) => (seat ? `seat-${seat}` : 'host')
/**
 * Turns peerId() round: 'host' gives 0, 'seat-3' gives 3. Other ids become NaN, which finds no
 * roster entry, so queue() refuses them.
 */
const seatOf = (id: string) => (id === 'host' ? 0 : Number(/^seat-(\d)$/.exec(id)?.[1] ?? Number.NaN))

/** A room game of phones that meet over the game server: its texts travel there, and the server says when all wait. */
export class RoomLink extends BoundLink implements MatchLink {
  private started = false
  /**
   * Kept apart from room.state, since canResume() must refuse and receive() must pause again for
   * as long as the server waits.
   */
  private serverPaused = false
  private pending: RelayPacket[] = []
  private queued = false
  private before: { io: RoomIo; profile: typeof room.options.profile } | null = null

  start(snapshot: MatchSnapshot): boolean {
    // A further call for the same match only applies the new snapshot and does not set the room up
    // twice.
    if (this.binding) {
      if (this.binding.matchId !== snapshot.matchId) throw new OnlineFailure('ROOM_ALREADY_BOUND')
      return this.control(snapshot)
    }
    const { execution, state, roster, seat, mode, variant = 0, matchId: roomId } = snapshot
    const isBound =
      this.options.valid() &&
      execution === 'handset-relay-v1' &&
      state.relay?.family === 'room007' &&
      Array.isArray(roster) &&
      roster[seat] !== undefined &&
      isRoomGame(mode)
    if (!isBound) throw new OnlineFailure('ROOM_BINDING')
    this.binding = structuredClone(snapshot)
    // Must be noted before takeOver() replaces both. takeOver() in turn precedes hosted() and
    // joining(), so that anything these send or report already reaches this link.
    this.before = { io: room.io, profile: room.options.profile }
    this.takeOver()
    if (seat === 0) {
      room.hosted({ roomId })
      room.choose(mode, variant)
      for (let other = 1; other < roster.length; other++) room.connected(peerId(other))
    } else room.joining({ roomId })
    beginRelay()
    this.control(snapshot)
    return true
  }

  private takeOver(): void {
    const { roster, seat } = this.binding!
    const { nickname: name, pet } = roster[seat]
    const { appearance, species, _local04: frozen } = pet
    // A frozen pet is shown as the copied roster has it, with the difficulty frozen there as its
    // mode, whatever the usual profile function would give.
    if (frozen) room.options.profile = () => ({ ...appearance, name, species, mode: frozen.difficulty })
    room.io = {
      send: (id, text) => this.queue(id, text),
      canSnapshot: () => this.isValid && Boolean(this.transport.epoch),
      canResume: () => this.isValid && !this.serverPaused && Boolean(this.transport.epoch),
      event: (type, data) => this.hear(type, data),
    }
  }

  private hear(type: RoomEvent, data: unknown): void {
    if (!this.isValid) return
    if (type === 'result') {
      // Copied, so that approve() compares the result as it was now. It is not handed to uiEvent
      // here, because it may be shown only after approval.
      this.pendingResult = structuredClone(data) as PlainMap
      // The server hears what every seat has reached
      if (room.host) room.send('host', 'result', this.pendingResult)
      liveScreen.pulse('result-wait')
      this.options.onResult()
      return
    }
    if (type === 'start') {
      this.started = true
      this.launching = true
      // The flag falls even when uiEvent throws, while started stays true, so later lobby events
      // cannot begin the match again.
      try {
        uiEvent(type, data)
      } finally {
        this.launching = false
      }
      return
    }
    uiEvent(type, data)
    if (type === 'lobby' && !this.started) this.beginWhenAllAreHere()
  }

  /** Everybody has asked for this match already: nobody has to say so again. */
  private beginWhenAllAreHere(): void {
    // One call either reports this player ready or, on the host, starts the room. The host
    // therefore gets to the start in a later call, once each player has a profile, is connected
    // and is ready.
    const { players } = room
    if (players.length !== this.binding!.roster.length) return
    const own = players[room.ownIndex()]
    if (own?.profile && !own.ready) room.ready(true)
    else if (room.host && players.every(({ profile, connected, ready }) => profile && connected && ready))
      room.start()
  }

  private queue(id: string, text: string): boolean {
    const to = seatOf(id)
    if (!this.isValid || !this.transport.epoch || !this.binding!.roster[to]) return false
    if (this.pending.length >= MOST_WAITING) return false
    this.pending.push({ to, body: JSON.parse(text) })
    // Who looks at another app has no line any more before anything else happens
    if (isHeld()) this.flush()
    else if (!this.queued) {
      // Waiting for the microtask lets texts queued in the same run of code share a relay call.
      queueMicrotask(() => this.flush())
      this.queued = true
    }
    return true
  }

  private flush(): void {
    this.queued = false
    const waiting = this.isValid ? this.pending : []
    // Emptied before sending, so what is queued meanwhile goes into a new list. When relay()
    // refuses, this batch and the rest are dropped, and the room is paused before failed() hears
    // of it.
    this.pending = []
    while (waiting.length) {
      if (this.transport.relay(waiting.splice(0, AT_ONCE))) continue
      this.connectionLost()
      this.options.failed(new OnlineFailure('RELAY_SEND_FAILED'))
      return
    }
  }

  receive({ matchId, fromSeat, body }: PlainMap): boolean {
    const { binding } = this
    if (!this.isValid || matchId !== binding!.matchId || fromSeat === binding!.seat) return false
    const isHeard = room.receive(peerId(Number(fromSeat)), JSON.stringify(body))
    // The text just heard may have set the game running, so the server's pause is put back at
    // once.
    if (this.serverPaused) this.pause('connection')
    return isHeard
  }

  control(snapshot: MatchSnapshot): boolean {
    if (!this.isValid || snapshot.matchId !== this.binding!.matchId) return false
    const { paused = false, pauseReason, roster } = snapshot
    this.serverPaused = paused
    for (const [seat, { connected, hidden }] of roster.entries()) {
      const player = room.players.find(({ id }) => id === peerId(seat))
      // Who comes back, maybe with a page that knows nothing any more, is told how the game stands
      if (room.host && connected && player?.connected === false) room.connected(player.id)
      else if (player && typeof connected === 'boolean') player.connected = connected
      // Who looks at another app says so to the host; the server may know nothing of it
      if (player && hidden === true) player.hidden = true
    }
    // A guest says that it is here, and once more after a lost line: else the match might never begin
    if (!room.host && !this.started) room.connected('host', { playerId: peerId(this.binding!.seat) })
    // Reasons other than 'connection' count as 'player'. A snapshot without a pause lifts the bar
    // in canResume(), but no line here asks the room to go on.
    if (paused) this.pause(pauseReason === 'connection' ? 'connection' : 'player')
    tellPresence()
    uiEvent('connection-status')
    return true
  }

  /** Every phone pauses by itself, when the server says so. */
  private pause(reason: PauseReason): void {
    // When the room does not run, the reason noted before stays. Otherwise held directions are let
    // go, so that nobody walks on after the pause.
    if (!room.runs()) return
    room.letGo()
    room.state = 'paused'
    room.pauseReason = reason
    uiEvent('pause')
  }

  /**
   * Drops the waiting packets but keeps the binding, so that a later snapshot of the same match
   * can carry on.
   */
  connectionLost(): void {
    if (!this.binding) return
    this.pending = []
    this.pause('connection')
    uiEvent('connection-status')
  }

  /**
   * Throws when no result is pending or the given one differs from it. A repeated call with the
   * right result returns false and shows nothing again.
   */
  approve(result: PlainMap, presentation: Presentation | null): boolean {
    if (!this.isValid || !this.pendingResult || !isSame(result, this.pendingResult))
      throw new OnlineFailure('ROOM_RESULT_BINDING')
    if (this.approved) return false
    this.approved = true
    const agreed = this.pendingResult as unknown as RoomResult
    if (presentation) this.show(agreed, presentation)
    else uiEvent('result', agreed)
    return true
  }

  private show({ winner, score }: RoomResult, { coins, newBest: nb }: Presentation): void {
    const run = roomRun()
    if (!run) return
    // From the winner's index: null is a draw; winner 1 is a win where ownIndex() is 1 and a loss
    // where it is 0.
    const win = winner === null ? null : winner === room.ownIndex()
    stopCountdown(run)
    liveScreen.pulse(null)
    for (const card of $$('#g-pcard')) card.remove()
    room.state = 'result'
    Object.assign(run, { data: room.view, win })
    setScore(score)
    asRoom(() => presentResult(run, { coins, nb, outcome: win === null ? 'draw' : win ? 'win' : 'loss' }))
    // Takes the last card in the game area and swaps its buttons for a single one that opens the
    // panel.
    const card = $$('#gamearea .gcard').at(-1)
    for (const old of card?.querySelectorAll('button') ?? []) old.remove()
    const back = h('button', { type: 'button', cls: 'btn mint' }, tx(BACK))
    back.onclick = () => this.options.openPanel()
    card?.append(back)
  }

  /**
   * Does nothing before start() or when called again, as binding is null then; otherwise a second
   * call could overwrite the functions of whoever uses the room next.
   */
  stop(): void {
    if (!this.binding || !this.before) return
    this.binding = null
    this.pending = []
    clearInterval(doing.timer)
    doing.timer = 0
    room.io = this.before.io
    room.options.profile = this.before.profile
  }
}

export const isRoomFamily = ({ state }: MatchSnapshot) =>
  isPlainMap(state.relay) && state.relay.family === 'room007'
