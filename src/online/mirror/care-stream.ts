/*
 * Holds a live connection to the server for pets, with numbered frames going out and events coming
 * back. After open() the server's hello brings the epoch, care-open is answered by care-opened,
 * and ready() leads to the active-start event, before which no deed is sent. Events that need
 * their order pass through a promise chain, which stands still after a confirmed deed until
 * presented() is called. What breaks the line goes through fail(), which rejects the open waits
 * together. activeCare holds the one line of the page.
 */
import { isCount, isPlainMap, type PlainMap } from '../../core/numbers'
import { quietly } from '../../core/seams'
import type { HostClient } from '../host-client'
import { type Identity, need, type OnlineEvent, OnlineFailure, type ProfileContext } from '../identity'
import { CARE_RULE_VERSION, RULE_VERSION } from '../rule-version'

/** The app's client, with the way of guests. */
export type GuestHost = HostClient & { connectGuest?(profileId: string, epoch: number): boolean }

/** One deed of care that the server carries out; sent again, it is still the same one. */
export interface CareCommand extends PlainMap {
  requestId: string
  expectedRevision: number
  ruleVersion: string
  petId: string | null
  input: unknown
}

/** What goes out over the line; each has its number. */
export interface CareFrame extends PlainMap {
  type: string
  epoch: string
  seq: number
}

/** How the server sees the pets. */
export interface CareValue extends PlainMap {
  state: PlainMap
  rule_version: string
  revision: number
  event?: PlainMap
  superseded?: true
  current?: CareValue
}

export interface CareFailure extends OnlineFailure {
  /** Whether the server has done it all the same isn't known. */
  transportUncertain?: true
}

interface Options {
  guest?: boolean
  /** Something has happened; the next one waits until this is shown. */
  onEvent?(value: CareValue): unknown
  onError?(error: Error): void
}

/**
 * Milliseconds, as are the two below. It limits each wait that is given a `late` callback.
 */
const ANSWER_WITHIN = 15_000
const SEND_WITHIN = 1_000
/**
 * Tries run from 0 to 1000 in steps of 25, so a frame is offered up to 41 times before
 * CARE_SEND_FAILED.
 */
const SEND_AGAIN = 25
/**
 * Counts deeds without an answer together with those whose outcome is still being looked at.
 */
const MOST_OPEN = 4

/** A promise that someone else keeps, at the latest after a while. */
class Gate<T> {
  readonly promise: Promise<T>
  /**
   * Both are replaced while the constructor runs, since a promise calls its executor at once.
   */
  open: (value: T) => void = () => {}
  fail: (error: Error) => void = () => {}
  #timer: ReturnType<typeof setTimeout> | undefined

  constructor(late?: () => void) {
    this.promise = new Promise((resolve, reject) => {
      this.open = value => {
        clearTimeout(this.#timer)
        resolve(value)
      }
      this.fail = error => {
        clearTimeout(this.#timer)
        reject(error)
      }
    })
    // Whoever doesn't wait for it needn't hear that it failed
    this.promise.catch(() => {})
    // The timer merely calls `late`, which has to fail the gate itself. Without `late` the gate
    // waits until someone settles it.
    if (late) this.#timer = setTimeout(late, ANSWER_WITHIN)
  }
}

const isCare = (value: unknown): value is CareValue =>
  isPlainMap(value) &&
  value.rule_version === CARE_RULE_VERSION &&
  isPlainMap(value.state) &&
  isCount(value.revision)

/** The one that is open on this page. */
export let activeCare: CareTransport | null = null

/**
 * These wait for their turn in the chain. Greetings, refusals, care-opened and lost connections
 * act at once, even while the chain stands still.
 */
const IN_ORDER = ['care-event', 'care-confirmed', 'care-closed', 'care-visible']

/** A live line to pets that the server looks after: deeds go there, and what happens comes back in its order. */
export class CareTransport {
  active = false
  backgrounded = false
  private readonly identity: Identity
  private readonly options: Options
  private readonly unsubscribe: () => void
  /**
   * The profile this line was opened for. Once it is no longer current, nothing is sent and the
   * next event ends the line.
   */
  private bound: ProfileContext | null = null
  private epoch = ''
  private seq = 0
  /**
   * Each event is added behind the one before. An error in one fails the line.
   */
  private chain = Promise.resolve()
  /**
   * Has no time limit of its own: it opens with the first active-start, or fails with the line.
   */
  private started = new Gate<void>()
  private asksToStart = false
  private hasStarted = false
  private opening: Gate<CareValue> | null = null
  private closing: Gate<void> | null = null
  private readonly commands = new Map<string, Gate<CareValue>>()
  private readonly shown = new Map<string, Gate<void>>()
  /**
   * Keyed by the number of the frame that asked, since the answer names that number.
   */
  private readonly views = new Map<number, Gate<void> & { visible: boolean }>()

  constructor(identity: Identity, options: Options = {}) {
    this.identity = identity
    this.options = options
    // Subscribed here and unsubscribed in dispose(), so an instance serves one connection and the
    // next needs a new instance.
    this.unsubscribe = identity.on(event => this.receive(event))
  }

  current(): boolean {
    return this.active && activeCare === this && this.identity.isCurrent(this.bound)
  }

  private get native(): GuestHost | undefined {
    return this.identity.native
  }

  async open(): Promise<CareValue> {
    this.identity.start()
    const { context } = this.identity
    need(context, 'PROFILE_REQUIRED')
    // The old line fails while it still is activeCare, so that it clears the place and disconnects
    // before this one moves in.
    activeCare?.fail(new OnlineFailure('CARE_SESSION_REPLACED'))
    activeCare = this
    // A copy, so that later changes to the identity's context don't change what this line is
    // compared with.
    this.bound = { ...context }
    this.active = true
    const opening = new Gate<CareValue>(() => this.failWith('CARE_CONNECT_TIMEOUT'))
    this.opening = opening
    const { id, epoch } = context
    const { native } = this
    native?.disconnect()
    // No app, no way for guests and a refusal all end up here as something other than true.
    // `opening` is already set, so failWith rejects the promise returned below.
    const isTaken = this.options.guest ? native?.connectGuest?.(id, epoch) : native?.connect(id, epoch)
    if (isTaken !== true) this.failWith('CARE_CONNECTION_UNAVAILABLE')
    return opening.promise
  }

  private send(type: string, more: PlainMap = {}): number {
    // 0 means not sent; real numbers start at 1. Before the hello there is no epoch, and nothing
    // goes out.
    if (!this.current() || !this.epoch) return 0
    const { id, epoch } = this.bound!
    const frame: CareFrame = { type, epoch: this.epoch, seq: this.seq + 1, ...more }
    // The number moves on after the app has taken the frame, so a refused try leaves no gap in the
    // count.
    if (this.native?.send(id, epoch, JSON.stringify(frame)) !== true) return 0
    return ++this.seq
  }

  /** The app may be busy for a moment. */
  private async reliable(type: string, more: PlainMap = {}): Promise<number> {
    for (let waited = 0; ; waited += SEND_AGAIN) {
      const seq = this.send(type, more)
      if (seq) return seq
      need(this.current() && waited < SEND_WITHIN, 'CARE_SEND_FAILED')
      await new Promise(resolve => setTimeout(resolve, SEND_AGAIN))
    }
  }

  private failing = (error: unknown) => this.fail(error as Error)
  private failWith = (code: unknown) => this.fail(new OnlineFailure(String(code)))

  receive(event: OnlineEvent): void {
    if (!this.active) return
    const { type, value } = event
    // Comes before the other cases, so that news for a profile that has changed is not handled.
    if (type === 'invalidated' || !this.current()) this.failWith('PROFILE_CHANGED')
    else if (type === 'disconnected' || type === 'error') this.failWith('CONNECTION_LOST')
    else if (type === 'hello') this.greet(event)
    else if (type === 'care-rejected') this.reject(event)
    else if (type === 'care-opened') {
      if (isPlainMap(value) && value.state && value.rule_version === CARE_RULE_VERSION)
        this.opening?.open(value as CareValue)
      else this.failWith('UPDATE_REQUIRED')
    } else if (IN_ORDER.includes(type))
      this.chain = this.chain.then(() => this.hear(event)).catch(this.failing)
  }

  private greet({ protocol, ruleVersion, epoch }: OnlineEvent): void {
    // RULE_VERSION is compared here; the rules of care have their own version, which goes out with
    // care-open and is checked in the answers.
    if (protocol !== 1 || ruleVersion !== RULE_VERSION || typeof epoch !== 'string') {
      this.failWith('UPDATE_REQUIRED')
      return
    }
    this.epoch = epoch
    // Numbers count within an epoch, so the first frame after a hello is 1 again.
    this.seq = 0
    this.reliable('care-open', { ruleVersion: CARE_RULE_VERSION }).catch(this.failing)
  }

  private reject({ requestId, code = 'CARE_REJECTED' }: OnlineEvent): void {
    const command = this.commands.get(String(requestId))
    // A refusal that fits no open deed is taken to concern the line, and ends it.
    if (!command) {
      this.failWith(code)
      return
    }
    this.commands.delete(String(requestId))
    const failure: CareFailure = new OnlineFailure(String(code))
    // For this code the deed may have been done all the same; other refusals leave the mark unset.
    if (code === 'CARE_STREAM_FAILED') failure.transportUncertain = true
    command.fail(failure)
  }

  private async hear(event: OnlineEvent): Promise<void> {
    // Checked again, because the line may have ended while the event waited in the chain.
    if (!this.active) return
    const { type, seq, visible, code, value, superseded, current } = event
    if (type === 'care-visible') {
      const view = this.views.get(Number(seq))
      if (view?.visible !== visible) return
      this.views.delete(Number(seq))
      view?.open()
      return
    }
    if (type === 'care-closed') {
      // Codes other than CLOSED throw, and the catch in receive() then fails the line.
      need(code === 'CLOSED', String(code || 'CARE_CONNECTION_LOST'))
      this.closing?.open()
      this.dispose()
      return
    }
    need(isCare(value), 'CARE_CONFIRMATION_REQUIRED')
    const isReplay = superseded === true
    // A superseded answer repeats an old outcome and must bring the present state along, which
    // can't be older: for a replay of 5, a current revision of 5 or 6 passes and 4 is refused.
    const isNewer = value.replayed && isCare(current) && current.revision >= value.revision
    need(!isReplay || isNewer, 'CARE_REPLAY_REVISION')
    const told: CareValue = isReplay ? { ...value, superseded, current: current as CareValue } : value
    if (type === 'care-event') await this.happen(told)
    else await this.confirm(String(event.requestId), told)
  }

  private async happen(value: CareValue): Promise<void> {
    // If onEvent returns a promise, the chain waits for it, so the next event comes after this one
    // has been shown.
    await this.options.onEvent?.(value)
    // The first active-start opens the way for deeds; a later one is an event like others.
    if (value.event?.action !== 'active-start' || this.hasStarted) return
    need(this.asksToStart, 'CARE_UNEXPECTED_START')
    this.hasStarted = true
    this.started.open()
  }

  /** Nothing else happens until the player has seen what came of the deed. */
  private async confirm(requestId: string, value: CareValue): Promise<void> {
    const command = this.commands.get(requestId)
    // A deed that has timed out is no longer listed; its late confirmation is skipped and holds
    // nothing up.
    if (!command) return
    this.commands.delete(requestId)
    const seen = new Gate<void>(() => this.failWith('CARE_PRESENTATION_TIMEOUT'))
    // Entered before the deed's promise is fulfilled, so that presented() finds it even when
    // called straight away. Without that call the line fails after the time limit.
    this.shown.set(requestId, seen)
    command.open(value)
    await seen.promise
  }

  /** Asks the server to let life begin. */
  ready(): Promise<void> {
    // The frame goes out once, however often this is called; callers share one promise.
    if (!this.asksToStart) {
      this.asksToStart = true
      this.reliable('care-ready').catch(this.failing)
    }
    return this.started.promise
  }

  command(request: CareCommand): Promise<CareValue> {
    const { requestId } = request
    const known = this.commands.get(requestId)
    if (known) return known.promise
    const refusal = this.current() ? '' : 'PROFILE_CHANGED'
    // Two deeds without an answer and two being looked at make four, and the next is refused with
    // CARE_PENDING.
    const isFull = this.commands.size + this.shown.size >= MOST_OPEN
    if (refusal || isFull) return Promise.reject(new OnlineFailure(refusal || 'CARE_PENDING'))
    // Ends this deed alone. The comparison keeps it from removing a newer deed that was sent under
    // the same id.
    const giveUp = (error: Error) => {
      if (this.commands.get(requestId) === command) this.commands.delete(requestId)
      command.fail(error)
    }
    const command = new Gate<CareValue>(() => giveUp(new OnlineFailure('REQUEST_TIMEOUT')))
    this.commands.set(requestId, command)
    // The deed waits for the start of life, while its time limit already runs from the call.
    this.started.promise.then(() => this.reliable('care-command', { request })).catch(giveUp)
    return command.promise
  }

  /** The player has seen what came of that deed. */
  presented(requestId: string): void {
    // Lets the chain in confirm() go on. An id that isn't waiting is ignored.
    this.shown.get(requestId)?.open()
    this.shown.delete(requestId)
  }

  async visibility(visible: boolean): Promise<void> {
    const seq = await this.reliable('care-visibility', { visible })
    // A missing answer fails this one wait and leaves the line open, unlike the limits for
    // opening, closing and showing.
    const view = new Gate<void>(() => {
      this.views.delete(seq)
      view.fail(new OnlineFailure('CARE_VISIBILITY_TIMEOUT'))
    })
    this.views.set(seq, Object.assign(view, { visible }))
    await view.promise
  }

  close(): Promise<void> {
    if (!this.active) return Promise.resolve()
    // Further calls share the first one's promise and send no second frame.
    if (!this.closing) {
      this.closing = new Gate<void>(() => this.failWith('CARE_CLOSE_TIMEOUT'))
      this.reliable('care-close').catch(this.failing)
    }
    return this.closing.promise
  }

  fail(error: Error): void {
    // Lets the first failure count: later ones change nothing, and onError is called at most once.
    if (!this.active) return
    // Deeds without an answer may have reached the server, so the error they share says that the
    // outcome is unknown.
    Object.assign(error, { transportUncertain: true })
    const waiting = [this.started, this.opening, this.closing]
    for (const gate of [
      ...waiting,
      ...this.commands.values(),
      ...this.views.values(),
      ...this.shown.values(),
    ])
      gate?.fail(error)
    for (const map of [this.commands, this.views, this.shown]) map.clear()
    this.dispose()
    // Called last, when the line is already put away, so that a handler may open a new one.
    this.options.onError?.(error)
  }

  private dispose(): void {
    this.active = false
    this.unsubscribe()
    // A line that no longer holds the place must neither clear it nor disconnect the one that
    // does.
    if (activeCare !== this) return
    activeCare = null
    // Under another profile the app's connection is no longer this line's to end.
    if (this.identity.isCurrent(this.bound)) quietly(() => this.native?.disconnect())
  }
}

export function install(): void {
  addEventListener('pet-online-pause', () => {
    if (!activeCare) return
    // Set before fail(), so that onError can already see why the line ended.
    activeCare.backgrounded = true
    activeCare.fail(new OnlineFailure('CARE_BACKGROUND'))
  })
}
