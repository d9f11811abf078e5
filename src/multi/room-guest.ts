import { clamp, isPlainMap, numberOr, type PlainMap } from '../core/numbers'
import { isWholeWithin } from '../games/rooms/kernel'
import { COUNTDOWN, type PauseReason, RoomPhone } from './room-phone'
import {
  isMode,
  isRoomGame,
  isVariant,
  type RoomEnvelope,
  type RoomResult,
  readRoster,
} from './room-protocol'

/** A guest that missed something asks for it at most this often, in milliseconds. */
const ASK_EVERY = 1000
/** After this much silence a guest asks whether the match still is as it seems. */
const LONGEST_SILENCE = 3000

const pauseReasonOf = (value: unknown): PauseReason =>
  value === 'connection' || value === 'background' ? value : 'player'

const countdownOf = (value: unknown) => clamp(numberOr(value, 0), 0, COUNTDOWN)

/** A guest shows what the host lets it see. */
export class RoomGuest extends RoomPhone {
  /** A guest follows the host. */
  follow({ type, matchId, payload }: RoomEnvelope): boolean {
    if (type === 'lobby') return this.followLobby(matchId, payload)
    if (type === 'start') return this.followStart(matchId, payload)
    if (!matchId || matchId !== this.matchId) {
      if (type === 'snapshot' || type === 'result') this.askAgain()
      return false
    }
    if (type === 'snapshot') return this.followSnapshot(payload)
    if (type === 'pause') {
      this.hold(pauseReasonOf(payload.reason))
      return true
    }
    if (type === 'abort') return this.followAbort()
    return type === 'result' && this.followResult(payload)
  }

  /** A match is on of which this phone has missed the start: the host's welcome tells it all. */
  askAgain(): void {
    if (this.clock() - this.askedAt < ASK_EVERY) return
    this.askedAt = this.clock()
    this.send('host', 'hello', { profile: this.localProfile() })
  }

  /** The end of a match may get lost, or who this phone is, and nothing else would come after it. */
  askAfterSilence(): void {
    const isStranger = this.state === 'lobby' && !this.players[this.ownIndex()]?.profile
    const waits = isStranger || this.state === 'joining' || this.state === 'paused' || this.runs()
    if (waits && this.clock() - this.heardAt > LONGEST_SILENCE) this.askAgain()
  }

  hold(reason: PauseReason): void {
    this.state = 'paused'
    this.pauseReason = reason
    this.emit('pause')
  }

  /** What the host lets this phone see, when the page can show it. */
  isView(view: unknown, game: unknown, before: unknown): boolean {
    return isPlainMap(view) && view.game === game && this.options.shows?.(view, before) !== false
  }

  validRoster = (list: unknown) => readRoster(list, this.playerId)

  takeLobby({ players, game, variant }: PlainMap): boolean {
    const roster = this.validRoster(players)
    if (!roster || !isRoomGame(game) || !isVariant(variant)) return false
    Object.assign(this, { players: roster, game, variant })
    return true
  }

  followLobby(matchId: string, payload: PlainMap): boolean {
    if (!this.takeLobby(payload)) return false
    // The host has gone on to the next match, and this phone has missed it
    if (this.view && matchId !== this.matchId) this.followAbort()
    // A phone that lost the host before any match is back in the lobby
    if (!this.view) this.state = 'lobby'
    this.emit('lobby')
    return true
  }

  followStart(matchId: string, payload: PlainMap): boolean {
    const { mode, state, view, game } = payload
    const phases: unknown[] = ['countdown', 'playing', 'paused', 'result']
    if (!matchId || !isMode(mode) || !phases.includes(state)) return false
    const variant = isVariant(payload.variant) ? payload.variant : 0
    const known = matchId === this.matchId
    const before = known ? this.view : null
    if (!this.isView(view, game, before) || !this.takeLobby({ ...payload, variant })) return false
    if (!known) this.result = null
    Object.assign(this, { matchId, mode })
    if (known) this.showMatch(payload)
    else {
      this.takeMatch(payload)
      this.emit('start')
    }
    return true
  }

  followSnapshot({ view, state, countdown }: PlainMap): boolean {
    const phases: unknown[] = ['countdown', 'playing', 'paused']
    if (!this.isView(view, this.game, this.view) || !phases.includes(state)) return false
    this.showMatch({ view, state, countdown })
    return true
  }

  takeMatch({ view, state, countdown }: PlainMap): void {
    Object.assign(this, { view, state, countdown: countdownOf(countdown) })
  }

  /** Whoever missed that the match was held, or went on, learns it from any picture of it. */
  showMatch(payload: PlainMap): void {
    const wasPaused = this.state === 'paused'
    this.takeMatch(payload)
    const isPaused = this.state === 'paused'
    if (wasPaused !== isPaused) this.emit(isPaused ? 'pause' : 'resume')
    this.emit('snapshot')
  }

  followAbort(): boolean {
    const already = this.state === 'lobby' && !this.view
    this.state = 'lobby'
    this.result = null
    this.ruleState = null
    this.view = null
    if (!already) this.emit('abort')
    return true
  }

  followResult({ receipt, game, winner, score }: PlainMap): boolean {
    const ours = receipt === `${this.roomId}:${this.matchId}` && game === this.game
    const seat = winner === null || isWholeWithin(winner, 0, this.players.length - 1)
    if (!ours || !seat || !isWholeWithin(score, 0, 2000)) return false
    const first = !this.result
    this.result = { receipt, game, winner, score } as RoomResult
    this.state = 'result'
    this.send('host', 'result-ack', { receipt })
    if (first) this.emit('result', this.result)
    return true
  }
}
