import { isShallow } from '../../core/checks'
import { hashUnits } from '../../core/hash'
import { bridge, tryAsk } from '../../core/host'
import { randomHex } from '../../core/ids'
import { isPlainMap, type PlainMap } from '../../core/numbers'
import { quietly } from '../../core/seams'
import { now } from '../../core/time'
import type { LiveEnvelope, LiveRole, LiveSessionEvent } from './types'

declare module '../../core/host' {
  interface Bridge {
    liveSend?(text: string): unknown
    liveStatus?(): unknown
    livePoll?(): string
    liveClose?(): void
  }
}

export const LIVE_PROTOCOL = 4
export const LIVE_CAPABILITY = 'p6'

/** What two phones compute alike of the same value: a check against damage, not a proof of who has sent it. */
export const envelopeHash = (value: unknown): string =>
  hashUnits(JSON.stringify(value) ?? '')
    .toString(16)
    .padStart(8, '0')

/** The phone's own radio, as the app offers it. */
interface NearbyWire {
  /** Only exactly true means that the text is on its way. */
  send(text: string): unknown
  /** How the line is now; nothing when nobody knows. */
  status(): unknown
  /** What has come since the last call: one envelope or a list, or nothing. Throws when it can't be read. */
  poll(): unknown
  close(): void
}

/** What carries the messages of a match over the internet, in place of the phone's radio. */
export interface Relay {
  wireSend(text: string): boolean
  /** Nothing while the line is cut; nobody is told of it here. */
  status(): PlainMap | null
}

/** Who this phone is in a match; both phones have the same id and nonce. */
interface LiveIdentity {
  role: LiveRole
  sessionId: string
  nonce: string
  expires: number
}

interface Surroundings {
  now(): number
  randomHex(bytes: number): string
  nearby: NearbyWire
}

const ENDS: readonly unknown[] = ['denied', 'error', 'disconnected', 'closed']
/** So far ahead of its turn a message is kept until those before it have come. */
const AHEAD = 64
const [MOST_SEEN, STILL_SEEN] = [512, 256]

const words = (value: unknown) => (typeof value === 'string' ? value : '')
const keyOf = (role: string, seq: number) => `${role}:${seq}`

function parse(raw: unknown): unknown {
  if (typeof raw !== 'string') return raw
  try {
    return JSON.parse(raw)
  } catch {
    return null
  }
}

/** The line between the two phones of a live match. It numbers, checks and sorts messages, and knows nothing of games. */
export class LiveSession {
  readonly version = LIVE_PROTOCOL
  readonly capability = LIVE_CAPABILITY
  status = 'disconnected'
  /** What the line last said of itself. */
  nativeState = 'disconnected'
  native: PlainMap = {}
  role: LiveRole | '' = ''
  sessionId = ''
  nonce = ''
  /** Until when the session holds; 0 when it has no end. */
  expires = 0
  /** The number of the last message that went out. */
  seq = 0
  error = ''
  lastJoinCode = ''
  readonly seen = new Set<string>()
  readonly listeners = new Set<(event: LiveSessionEvent) => void>()

  private relay: Relay | null = null
  private loopBack = false
  private asksToClose = false
  private lastTransportError = ''
  /** The next number of each sender, and what has come before its turn. */
  private expected = { host: 1, guest: 1 }
  private readonly early = new Map<string, LiveEnvelope>()

  private readonly around: Surroundings

  constructor(around: Surroundings) {
    this.around = around
  }

  connected(): boolean {
    return this.status === 'connected'
  }

  on(listener: (event: LiveSessionEvent) => void): () => void {
    this.listeners.add(listener)
    return () => void this.listeners.delete(listener)
  }

  emit(event: LiveSessionEvent): void {
    for (const listener of [...this.listeners]) quietly(() => listener(event))
  }

  /** A match over the internet takes the line over. */
  bindRelay({ role, sessionId, nonce, expires }: LiveIdentity, relay: Relay): void {
    this.reset(false)
    this.sessionId = sessionId
    this.nonce = nonce
    this.expires = expires
    this.relay = relay
    this.markConnected(role)
  }

  releaseRelay(): void {
    if (!this.relay) return
    this.relay = null
    this.reset(false)
  }

  /** The line of the match over the internet is cut; its own status tells when it is back. */
  relayLost(): void {
    this.stand('disconnected')
  }

  /** How the line is, as long as it says nothing else. */
  private stand(status: string, error = this.error): void {
    this.status = status
    this.nativeState = status
    this.error = error
  }

  /** Sends one message; false when it didn't go out. Its number is then used again. */
  send(type: string, payload: object = {}): LiveEnvelope | false {
    if (!this.connected()) return false
    const { sessionId: sid, role } = this
    const body = { v: 1, sid, seq: this.seq + 1, role, type, payload, at: this.around.now() }
    const envelope = { ...body, mac: this.macOf(body) } as LiveEnvelope
    if (!this.handOn(JSON.stringify(envelope))) {
      this.stand('disconnected', 'send_failed')
      this.emit({ type: 'status', status: this.status, error: this.error })
      this.emitTransportError('send_failed')
      return false
    }
    this.seq = envelope.seq
    this.emit({ type: 'sent', body: envelope })
    return envelope
  }

  private handOn(text: string): boolean {
    if (this.loopBack) return true
    try {
      return (this.relay ? this.relay.wireSend(text) : this.around.nearby.send(text)) === true
    } catch {
      return false
    }
  }

  private macOf(body: object): string {
    return envelopeHash({ nonce: this.nonce, body })
  }

  validEnvelope(body: unknown): body is LiveEnvelope {
    if (!isPlainMap(body) || body.v !== 1 || body.sid !== this.sessionId) return false
    const { role, seq, type, mac } = body
    if (role !== 'host' && role !== 'guest') return false
    if (!Number.isSafeInteger(seq) || (seq as number) < 1) return false
    if (typeof type !== 'string' || type.length > 64 || !isShallow(body)) return false
    // The members keep the order in which they have come
    const signed = Object.fromEntries(Object.entries(body).filter(([name]) => name !== 'mac'))
    return mac === this.macOf(signed)
  }

  /**
   * Takes what the partner has sent, in its order. Over a relay lost messages never come, so nobody waits for them; on
   * the radio a snapshot may pass others, since it replaces all before it.
   */
  receive(raw: unknown, { orderedRelay = false } = {}): boolean {
    const body = parse(raw)
    if (!this.validEnvelope(body) || body.role === this.role) return false
    const { role, seq, type } = body
    const next = this.expected[role]
    if (seq < next || this.seen.has(keyOf(role, seq))) return false
    if (seq > next && !orderedRelay && type !== 'game-snapshot') {
      if (seq > next + AHEAD) return false
      this.early.set(keyOf(role, seq), body)
      return true
    }
    this.take(body)
    for (let waiting = this.early.get(keyOf(role, this.expected[role])); waiting; ) {
      this.take(waiting)
      waiting = this.early.get(keyOf(role, this.expected[role]))
    }
    return true
  }

  private take(body: LiveEnvelope): void {
    const { role, seq } = body
    this.expected[role] = seq + 1
    for (const [key, { role: by, seq: at }] of this.early)
      if (by === role && at <= seq) this.early.delete(key)
    this.seen.add(keyOf(role, seq))
    if (this.seen.size > MOST_SEEN) {
      for (const key of [...this.seen].slice(0, -STILL_SEEN)) this.seen.delete(key)
    }
    this.emit({ type: 'message', body })
  }

  private signature(): string {
    const { status, error, nativeState, native } = this
    return [status, error, nativeState, native.transport ?? '', native.codeReady ?? ''].join('|')
  }

  /** The line tells how it is. False when it has ended. */
  applyNativeStatus(record: unknown): boolean {
    if (!isPlainMap(record)) return false
    const before = this.signature()
    const wasConnected = this.connected()
    const tellChange = () => {
      const { status, error, native } = this
      if (this.signature() !== before) this.emit({ type: 'status', status, error, native })
    }
    this.native = record
    const state = words(record.state) || this.nativeState || 'disconnected'
    this.nativeState = state
    if (record.connected === true) {
      this.asksToClose = false
      this.markConnected(this.role)
      if (wasConnected) tellChange()
      return true
    }
    if (!ENDS.includes(state)) {
      this.status = state
      this.error = state.startsWith('bluetooth-') ? '' : words(record.error)
      tellChange()
      return true
    }
    const wasActive = this.status !== 'disconnected' && this.status !== 'error'
    const isAsked = this.asksToClose && !this.role
    const isIdle =
      !this.role && !this.sessionId && !record.error && (state === 'disconnected' || state === 'closed')
    this.status = state === 'closed' ? 'disconnected' : state
    if (isAsked) this.error = ''
    else if (!isIdle) this.error = words(record.error) || state
    tellChange()
    if (isAsked) this.asksToClose = false
    else if (wasActive && !isIdle) this.emitTransportError(this.error)
    return false
  }

  pollStatus(): boolean {
    if (!this.relay) return this.applyNativeStatus(this.around.nearby.status())
    const status = this.relay.status()
    if (status) return this.applyNativeStatus(status)
    this.relayLost()
    return false
  }

  /** Looks after the line; called many times a second for the whole life of the page. */
  poll(): void {
    this.pollStatus()
    if (this.relay) return
    try {
      const come = this.around.nearby.poll()
      if (come) for (const one of Array.isArray(come) ? come : [come]) this.receive(one)
    } catch {
      this.fail('native_poll_invalid')
    }
  }

  markConnected(role: LiveRole | '' = ''): boolean {
    const isNew = !this.connected()
    this.role = role || this.role
    this.stand('connected', '')
    if (!isNew) return true
    this.emit({ type: 'connected', role: this.role })
    this.emit({ type: 'status', status: this.status })
    return true
  }

  fail(error = 'transport_error'): false {
    this.stand('error', error)
    this.emit({ type: 'status', status: this.status, error })
    this.emitTransportError(error)
    return false
  }

  /** Tells once in a session that the line has this fault. */
  emitTransportError(error: string): void {
    const key = `${this.sessionId}:${error}`
    if (key === this.lastTransportError) return
    this.lastTransportError = key
    this.emit({ type: 'transport-error', error })
  }

  reset(closeNative = true): void {
    this.asksToClose = closeNative
    if (closeNative) quietly(() => this.around.nearby.close())
    this.stand('disconnected', '')
    this.native = {}
    this.role = ''
    this.sessionId = ''
    this.nonce = ''
    this.lastJoinCode = ''
    this.seq = 0
    this.expires = 0
    this.loopBack = false
    this.lastTransportError = ''
    this.expected = { host: 1, guest: 1 }
    this.seen.clear()
    this.early.clear()
    this.emit({ type: 'status', status: this.status })
  }

  /** Connects with nobody: whatever is sent counts as delivered. */
  fakeConnect(role: LiveRole = 'host'): this {
    this.sessionId ||= `fake-${this.around.randomHex(6)}`
    this.nonce ||= this.around.randomHex(8)
    this.role = role
    this.loopBack = true
    this.stand('connected')
    return this
  }
}

/** The line of this phone. */
export const liveSession = new LiveSession({
  now,
  randomHex,
  nearby: {
    send: text => bridge()?.liveSend?.(text),
    status: () => tryAsk(bridge(), 'liveStatus'),
    poll() {
      const come = bridge()?.livePoll?.()
      return come ? JSON.parse(come) : undefined
    },
    close: () => bridge()?.liveClose?.(),
  },
})
