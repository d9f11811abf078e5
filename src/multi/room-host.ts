import { clamp, numberOr } from '../core/numbers'
import { copyOf } from '../games/rooms/kernel'
import { RoomGuest } from './room-guest'
import type { RoomPlayer, RoomResult } from './room-protocol'

const STEP = 1 / 60
const LONGEST_TICK = 0.1
const SNAPSHOT_EVERY = 0.05
const RESEND_AFTER = 1000
const MOST_RESENDS = 30
/** Between two reminders a guest has time to notice a silence, and to say who it is. */
const REMIND_AFTER = 4000
export const MOST_REMINDERS = 10

/** The host moves the match on and tells the others of it, until all know how it ended. */
export class RoomHost extends RoomGuest {
  /** The next lobby closes the match that pays: whoever hasn't heard how that ended hears nothing else. */
  override send(peerId: string, type: string, payload?: object, matchId?: string): boolean {
    const missed = this.missed.get(peerId)
    return missed
      ? super.send(peerId, 'result', missed.result, missed.matchId)
      : super.send(peerId, type, payload, matchId)
  }

  lobby = () => ({ players: copyOf(this.players), game: this.game, variant: this.variant })

  publishLobby(): void {
    if (!this.host) return
    this.each('lobby', this.lobby())
    this.emit('lobby')
  }

  /** Everything a phone must know that comes, or comes back. */
  sendWelcome(player: RoomPlayer): void {
    const seat = this.players.indexOf(player)
    this.send(player.id, 'lobby', this.lobby())
    if (this.ruleState && seat < this.seats) {
      this.send(player.id, 'start', this.startPayload(seat))
      if (this.result) this.sendResult(player)
    } else this.remind(player)
  }

  /** Who still plays has missed that the match is held or over, and is told again. */
  remind({ id }: RoomPlayer): false {
    if (this.state === 'paused') this.send(id, 'pause', { reason: this.pauseReason })
    if (this.state === 'lobby' && this.matchId) this.send(id, 'abort', { reason: 'player' })
    return false
  }

  startPayload(seat: number) {
    const { mode, state, countdown } = this
    return { ...this.lobby(), mode, state, countdown, view: this.kernel().project(this.ruleState!, seat) }
  }

  tick(dt: unknown): void {
    if (!this.host) this.askAfterSilence()
    else if (this.state === 'result') this.resendResult()
    else if (this.state === 'lobby') this.resendLobby()
    if (!this.host || !this.runs()) return
    const passed = clamp(numberOr(dt, 0), 0, LONGEST_TICK)
    this.acc += passed
    while (this.acc >= STEP && this.runs()) {
      this.acc -= STEP
      if (this.state === 'countdown') this.countDown()
      else this.stepRules()
    }
    this.snapshotAcc += passed
    if (this.snapshotAcc < SNAPSHOT_EVERY || !this.runs()) return
    this.snapshotAcc = 0
    this.snapshot()
  }

  countDown(): void {
    this.countdown = Math.max(0, this.countdown - STEP)
    if (this.countdown >= 0.00001) return
    this.countdown = 0
    this.state = 'playing'
    this.emit('resume')
  }

  stepRules(): void {
    this.kernel().tick(this.ruleState!, STEP)
    if (this.ruleState!.over) this.complete()
  }

  snapshot(): void {
    if (!this.host || !this.ruleState) return
    const { state, countdown, ruleState } = this
    this.view = this.kernel().project(ruleState, 0)
    this.io.beforeSnapshot?.()
    for (const [{ id }, seat] of this.others()) {
      if (this.io.canSnapshot?.(id) === false) continue
      this.send(id, 'snapshot', { view: this.kernel().project(ruleState, seat), state, countdown })
    }
    this.emit('snapshot')
  }

  resultFor(seat: number): RoomResult {
    const score = Math.round(this.kernel().score(this.ruleState!, seat))
    return {
      receipt: `${this.roomId}:${this.matchId}`,
      game: this.game,
      winner: this.ruleState!.winner,
      score: clamp(score, 0, 2000),
    }
  }

  sendResult(player: RoomPlayer): void {
    this.send(player.id, 'result', this.resultFor(this.players.indexOf(player)))
  }

  complete(): void {
    this.snapshot()
    this.state = 'result'
    this.result = this.resultFor(0)
    this.lastResultSend = this.clock()
    for (const [player] of this.others()) this.sendResult(player)
    this.emit('result', this.result)
  }

  /** Until every phone has said that it knows how the match ended. */
  resendResult(): void {
    if (this.clock() - this.lastResultSend <= RESEND_AFTER || this.resultRetries >= MOST_RESENDS) return
    this.lastResultSend = this.clock()
    this.resultRetries++
    for (const [player, seat] of this.others()) {
      if (seat < this.seats && !this.acks.has(player.id)) this.sendResult(player)
    }
  }

  /** Nobody answers a lobby, and who has missed this one would look at the result for good. */
  resendLobby(): void {
    if (!this.reminders || this.clock() - this.lastResultSend <= REMIND_AFTER) return
    this.lastResultSend = this.clock()
    this.reminders--
    this.each('lobby', this.lobby())
  }

  backToLobby(): void {
    this.state = 'lobby'
    this.ruleState = null
    this.view = null
    this.players = this.players.filter(({ connected }) => connected)
    for (const player of this.players) player.ready = false
  }
}
