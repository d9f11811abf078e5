import { byteLength, isPlainMap, type PlainMap } from '../core/numbers'
import {
  isGreeting,
  isRelay,
  isSnapshot,
  type OnlineConfig,
  readConfig,
  readEnd,
  tellsSecrets,
} from './channel-checks'
import { type Identity, type OnlineEvent, OnlineFailure, PetOnlineIdentity } from './identity'
import { InputPace } from './input-pace'
import { Outbox } from './outbox'
import { RULE_VERSION } from './rule-version'
import { Speaker } from './speaker'

/** Something for one other seat of the match. */
export interface RelayPacket {
  to: number
  body: PlainMap
}

interface Promised {
  promise: Promise<void>
  succeed: () => void
  fail: (failure: OnlineFailure) => void
}

/** How a match has ended that the server has forgotten. */
const FORGOTTEN = { aborted: true, rated: false, reason: 'server_restart', winner: null }

const GREETING_WITHIN = 15_000
const LEFT_WITHIN = 5_000
const FIRST_TRIES = [1_000, 2_500, 5_000]
/** After the first tries: so many more with this pause, then for ever with that one. */
const LATER_TRIES = {
  match: { until: 13, pause: 6_000, forever: 20_000 },
  social: { until: 7, pause: 15_000, forever: 60_000 },
}
const BIGGEST_RELAY = 65_536
/** One message between two phones may carry the whole state of a game. */
const BIGGEST_SINGLE = 263_168

/** Why the server itself has closed the line; these are not tried again. */
const CLOSED: Record<string, string> = {
  REPLACED: 'SESSION_REPLACED',
  RATE_LIMITED: 'SERVER_LIMIT',
  SLOW_CLIENT: 'SERVER_LIMIT',
  FRAME_LIMIT: 'SERVER_LIMIT',
}

function promised(): Promised {
  let [succeed, fail]: [Promised['succeed'], Promised['fail']] = [() => {}, () => {}]
  const promise = new Promise<void>((resolve, reject) => {
    succeed = resolve
    fail = reject
  })
  // Whoever doesn't wait for it needn't hear that it failed
  promise.catch(() => {})
  return { promise, succeed, fail }
}

/**
 * The phone's one live line to the game server. It carries a match, and presence, friends and chat beside it; it comes
 * back by itself when it breaks.
 */
export class Transport extends Speaker<OnlineEvent> {
  readonly #identity: Identity
  readonly #outbox: Outbox
  readonly #inputs = new InputPace({
    send: action => this.#send('input', { action }),
    stuck: () => this.#failed('INPUT_BACKPRESSURE'),
  })
  state = 'idle'
  /** Names the line since the server's greeting; empty while there is none. */
  epoch = ''
  seq = 0
  matchId = ''
  viewport: object | undefined
  /** Somebody wants a line. */
  channel = false
  /** It serves friends and chat alone, so the rules needn't fit. */
  socialOnly = false
  config: OnlineConfig | undefined
  snapshot: OnlineEvent | undefined
  #remoteRules = ''
  #stopped = false
  #tries = 0
  #opened = 0
  #failedOpening = -1
  #retry: ReturnType<typeof setTimeout> | undefined
  #greeting: ReturnType<typeof setTimeout> | undefined
  /** Until the result of an ended match is asked for once more. */
  #again: ReturnType<typeof setTimeout> | undefined
  #leaving: (Promised & { timer: ReturnType<typeof setTimeout> }) | null = null
  #waiter: Promised | null = null

  constructor(identity: Identity) {
    super()
    this.#identity = identity
    this.#outbox = new Outbox({
      context: () => identity.context,
      epoch: () => this.epoch,
      send: frame => this.#hand(frame),
      stuck: () => this.#failed('SOCKET_BACKPRESSURE'),
    })
    identity.on(event => this.receive(event))
  }

  get #isSocial(): boolean {
    return this.socialOnly && !this.matchId
  }

  /** What the server offers, when its rules are ours. */
  async configure({ socialOnly = false } = {}): Promise<OnlineConfig> {
    const answer = await this.#identity.request('GET', '/v1/online/config')
    const isSocial = socialOnly && !this.matchId
    const config = readConfig(answer, isSocial)
    if (!config) throw new OnlineFailure('UPDATE_REQUIRED')
    this.config = config
    this.socialOnly = isSocial
    return config
  }

  /** Binds a match: the line joins it now, or as soon as it is there. */
  connect(matchId: string, viewport?: object): void {
    if (!this.#identity.context) throw new OnlineFailure('PROFILE_REQUIRED')
    const others = [this.config?.ruleVersion, this.epoch && this.#remoteRules]
    if (others.some(version => version && version !== RULE_VERSION))
      throw new OnlineFailure('UPDATE_REQUIRED')
    this.matchId = matchId
    this.viewport = viewport
    this.socialOnly = false
    this.channel = true
    this.state = 'connecting'
    this.#stopped = false
    this.#tries = 0
    if (this.epoch) this.#join()
    else this.#open()
  }

  /** Opens the line; done at the server's greeting. */
  openChannel(): Promise<void> {
    if (!this.#identity.context) return Promise.reject(new OnlineFailure('PROFILE_REQUIRED'))
    this.channel = true
    this.#stopped = false
    if (this.epoch) return Promise.resolve()
    if (this.#waiter) return this.#waiter.promise
    const waiter = promised()
    this.#waiter = waiter
    this.#open()
    return waiter.promise
  }

  #answerWaiter(code = ''): void {
    const waiter = this.#waiter
    this.#waiter = null
    if (code) waiter?.fail(new OnlineFailure(code))
    else waiter?.succeed()
  }

  #open(): void {
    clearTimeout(this.#retry)
    this.#opened++
    const { native, context } = this.#identity
    if (!context) return
    this.state = 'connecting'
    this.epoch = ''
    this.seq = 0
    this.#disconnect()
    let taken = false
    try {
      taken = native?.connect(context.id, context.epoch) === true
    } catch {
      // As when it refuses
    }
    if (!taken) {
      this.#failed('SOCKET_UNAVAILABLE')
      return
    }
    clearTimeout(this.#greeting)
    this.#greeting = setTimeout(() => this.#failed('SOCKET_TIMEOUT'), GREETING_WITHIN)
    this.emit({ type: 'state', state: 'connecting' })
  }

  #disconnect(): void {
    try {
      this.#identity.native?.disconnect()
    } catch {
      // There was no line
    }
  }

  /** Gives a frame the line's name and its number. */
  #hand(frame: string): boolean {
    const { native, context } = this.#identity
    const epoch = this.epoch
    const text = this.#numbered(frame)
    let taken = false
    try {
      taken = native?.send(context!.id, context!.epoch, text) === true
    } catch {
      // Busy
    }
    if (taken && this.epoch === epoch) this.seq++
    return taken
  }

  #numbered(frame: string): string {
    return `${frame.slice(0, -1)},"epoch":${JSON.stringify(this.epoch)},"seq":${this.seq + 1}}`
  }

  enqueue(frame: PlainMap): boolean {
    return this.#outbox.add(frame)
  }

  #send(type: string, more: PlainMap = {}): boolean {
    return Boolean(this.matchId) && this.enqueue({ type, matchId: this.matchId, ...more })
  }

  #join(): void {
    this.#send('join', this.viewport ? { viewport: this.viewport } : {})
  }

  relay(packets: RelayPacket[]): boolean {
    if (!this.channel || !this.epoch || !this.matchId || !Array.isArray(packets)) return false
    if (packets.length < 1 || packets.length > 4) return false
    const frame = { type: 'relay', matchId: this.matchId, packets }
    const most = packets.length === 1 && packets[0].body?.v === 1 ? BIGGEST_SINGLE : BIGGEST_RELAY
    if (byteLength(this.#numbered(JSON.stringify(frame))) > most) return false
    return this.enqueue(frame)
  }

  ready(): boolean {
    return this.#send('ready')
  }

  viewReady(): boolean {
    return this.#send('view-ready')
  }

  resume(): boolean {
    return this.#send('resume')
  }

  pause(reason = 'user'): boolean {
    if (reason !== 'user' && reason !== 'background') return false
    this.#inputs.drop()
    return this.#send('pause', { reason })
  }

  /** What the player does in a match that the server decides. */
  input(action: PlainMap): boolean {
    if (this.state !== 'active' || this.snapshot?.paused || this.snapshot?.awaitingView) return false
    return this.#inputs.add(action)
  }

  /** Leaves the match; done when the server has ended it. */
  leave(): Promise<void> {
    if (!this.matchId) {
      if (!this.channel) this.close(false)
      return Promise.resolve()
    }
    if (this.#leaving) return this.#leaving.promise
    const leaving = promised()
    const timer = setTimeout(() => this.#answerLeave('MATCH_LEAVE_TIMEOUT'), LEFT_WITHIN)
    this.#leaving = { ...leaving, timer }
    if (!this.#send('leave')) this.#answerLeave('MATCH_LEAVE_SEND')
    return leaving.promise
  }

  /** The player is on the way out of the match, and wants to see no more of it. */
  get isLeaving(): boolean {
    return this.#leaving !== null
  }

  #answerLeave(code = ''): void {
    const leaving = this.#leaving
    this.#leaving = null
    clearTimeout(leaving?.timer)
    if (code) leaving?.fail(new OnlineFailure(code))
    else leaving?.succeed()
  }

  finishMatch(): void {
    this.#inputs.drop()
    this.#outbox.dropMatch(this.matchId)
    this.matchId = ''
    this.snapshot = undefined
    // Friends stay within reach, though the server may get other rules
    this.socialOnly = true
    if (this.channel) this.state = this.epoch ? 'connected' : 'disconnected'
    else this.close(false)
    this.#answerLeave()
    this.emit({ type: 'match-ended' })
  }

  #failed(code: string): void {
    if (this.#stopped) return
    // A line that breaks reports an error and then its end: that is one failure
    if (this.state === 'disconnected' && this.#retry && this.#failedOpening === this.#opened) return
    this.#failedOpening = this.#opened
    clearTimeout(this.#greeting)
    this.#outbox.clear()
    this.epoch = ''
    this.#disconnect()
    this.state = 'disconnected'
    // The next try is set before anybody hears of this one: whoever opens the line at once takes its place
    this.#scheduleOpen()
    this.#answerWaiter(code)
    this.#answerLeave(code)
    this.emit({ type: 'error', code })
  }

  #scheduleOpen(): void {
    clearTimeout(this.#retry)
    this.#retry = undefined
    if (!this.matchId && !this.channel) return
    const { until, pause, forever } = LATER_TRIES[this.matchId ? 'match' : 'social']
    const delay = FIRST_TRIES[this.#tries] ?? (this.#tries < until ? pause : forever)
    this.#tries = Math.min(this.#tries + 1, until)
    this.#retry = setTimeout(() => {
      this.#retry = undefined
      this.#open()
    }, delay)
  }

  /** Ends the line for a reason that another try wouldn't change. */
  #endWith(code: string): void {
    this.close(false)
    this.emit({ type: 'error', code })
  }

  receive(event: OnlineEvent): void {
    if (event.type === 'invalidated') {
      if (this.matchId || this.channel) this.close(false)
      return
    }
    if (this.matchId || this.channel) this.#hear[event.type]?.(event)
  }

  readonly #isOurs = ({ matchId, connectionEpoch }: OnlineEvent) =>
    Boolean(this.matchId) && matchId === this.matchId && connectionEpoch === this.epoch

  readonly #hear: Record<string, ((event: OnlineEvent) => void) | undefined> = {
    hello: event => {
      if (!isGreeting(event, this.#isSocial)) {
        this.#endWith('UPDATE_REQUIRED')
        return
      }
      clearTimeout(this.#retry)
      clearTimeout(this.#greeting)
      this.#retry = undefined
      this.#tries = 0
      this.epoch = String(event.epoch)
      this.#remoteRules = String(event.ruleVersion)
      this.seq = 0
      this.#answerWaiter()
      if (this.matchId) {
        this.#join()
        return
      }
      this.state = 'connected'
      this.emit({ type: 'channel-ready' })
    },
    relay: event => {
      if (this.#isOurs(event) && isRelay(event)) this.emit(event)
    },
    snapshot: event => {
      if (!this.#isOurs(event) || !isSnapshot(event)) return
      if (tellsSecrets(event.state)) {
        this.#endWith('INVALID_SERVER_STATE')
        return
      }
      this.snapshot = event
      this.state = String(event.status)
      this.emit(event)
    },
    result: event => {
      if (!this.matchId || event.matchId !== this.matchId) return
      this.state = 'ended'
      this.emit(event)
      this.finishMatch()
    },
    error: event => {
      const code = String(event.code)
      if (code === 'SOCKET_UNAVAILABLE' || code === 'EVENT_OVERFLOW') this.#failed(code)
      else if (!['MATCH_ENDED', 'MATCH_NOT_FOUND'].includes(code)) this.emit(event)
      // What was still on its way when a match ended is no news
      else if (this.matchId) void this.#recoverResult()
    },
    disconnected: ({ code, reason }) => {
      if (code === 1008) this.#endWith(CLOSED[String(reason)] ?? 'AUTH_INVALID')
      else this.#failed('CONNECTION_LOST')
    },
  }

  /** The match ended while this phone was away: the server's record tells how, and is asked until it does. */
  async #recoverResult(): Promise<void> {
    const { matchId } = this
    let result: PlainMap | null = null
    try {
      result = readEnd(await this.#identity.request('GET', `/v1/online/matches/${matchId}`), matchId)
    } catch (failure) {
      // A server that was started anew knows nothing of it
      if ((failure as OnlineFailure).status === 404) result = FORGOTTEN
    }
    if (this.matchId !== matchId) return
    if (!isPlainMap(result)) {
      clearTimeout(this.#again)
      this.#again = setTimeout(() => {
        if (this.matchId === matchId && this.epoch) void this.#recoverResult()
      }, LATER_TRIES.match.pause)
      this.emit({ type: 'error', code: 'RESULT_UNAVAILABLE' })
      return
    }
    this.emit({ type: 'result', matchId, result })
    this.finishMatch()
  }

  close(leave = true): void {
    this.#stopped = true
    clearTimeout(this.#retry)
    clearTimeout(this.#greeting)
    this.#retry = undefined
    this.#inputs.drop()
    if (leave) this.#send('leave')
    this.#outbox.clear()
    this.channel = false
    this.#disconnect()
    this.epoch = ''
    this.matchId = ''
    this.snapshot = undefined
    this.state = 'idle'
    this.#answerWaiter('SAVE_CHANNEL_CLOSED')
    this.#answerLeave('MATCH_CHANNEL_CLOSED')
  }

  /** The app goes to the background; what was bound stays so, and whoever comes back opens the line anew. */
  suspend(): void {
    clearTimeout(this.#retry)
    clearTimeout(this.#greeting)
    this.#retry = undefined
    this.#inputs.drop()
    this.#outbox.clear()
    this.epoch = ''
    this.#answerWaiter('SAVE_BACKGROUND')
    if (!this.matchId && !this.channel) return
    this.state = 'disconnected'
    this.emit({ type: 'state', state: 'disconnected' })
  }
}

export const PetOnlineTransport = new Transport(PetOnlineIdentity)

export const published = {
  PetOnlineTransport,
  PetOnlineTransportClass: Transport,
  PetOnlineRuleVersion: RULE_VERSION,
}

export function install(): void {
  addEventListener('pet-online-pause', () => PetOnlineTransport.suspend())
}
