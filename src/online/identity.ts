import { isPlainMap, own, type PlainMap } from '../core/numbers'
import { S } from '../state/game-state'
import { entered } from '../state/playing'
import { type HostClient, hostClient } from './host-client'
import { Speaker } from './speaker'

/** Whose online life it is: a profile of this phone. */
export interface ProfileContext {
  id: string
  epoch: number
}

/** What the phone app tells of a profile's account. */
interface IdentityRecord {
  enabled: boolean
  signedIn: boolean
  playerId?: string | null
  publicId?: string | null
  /** Names this profile of this phone when a new player is made for it. */
  binding?: unknown
  /** Names the one time that the progress of this profile may go into the account. */
  importRequest?: string
  playMode?: 'online' | 'guest'
  modeChosen?: boolean
  error?: string
}

export type OnlineEvent = PlainMap & { type: string }

/** Something online went wrong; the message is a code, which the error texts put into words. */
export class OnlineFailure extends Error {
  /** The server's own status, when it has answered. */
  readonly status?: number
  constructor(code: string, status?: number) {
    super(code)
    this.status = status
  }
}

/** Goes on only when it holds; else it fails with this code. */
export function need(holds: unknown, code: string): asserts holds {
  if (!holds) throw new OnlineFailure(code)
}

export interface PlayerRow {
  id: string
  public_id: string
  nickname: string
}

interface Waiting {
  succeed: (data: PlainMap) => void
  fail: (failure: OnlineFailure) => void
  timer: ReturnType<typeof setTimeout>
}

const POLL_EVERY = 100
const MOST_EVENTS = 40
const ANSWER_WITHIN = 35_000

const SIGNED_OUT: IdentityRecord = { enabled: false, signedIn: false }

const parse = (text: unknown): unknown => {
  try {
    return JSON.parse(String(text))
  } catch {
    return null
  }
}

const activeProfile = (): ProfileContext | null => {
  if (!entered || !S?.profiles007) return null
  return { id: S.profiles007.activeId, epoch: S.profiles007.epoch }
}

/**
 * The way to everything online: it carries requests and events between the phone app and the game, always in the name
 * of the profile that is being played. What was asked for by another profile never arrives.
 */
export class Identity extends Speaker<OnlineEvent> {
  readonly #native: () => HostClient | undefined
  readonly #profile: () => ProfileContext | null
  readonly #waiting = new Map<string, Waiting>()
  #asked = 0
  #record: IdentityRecord = { ...SIGNED_OUT }
  /** Whose sign-in the player has ended for good. */
  #gone: string | null = null
  context: ProfileContext | null = null
  timer: ReturnType<typeof setInterval> | null = null

  constructor(native: () => HostClient | undefined = hostClient, profile = activeProfile) {
    super()
    this.#native = native
    this.#profile = profile
  }

  get native(): HostClient | undefined {
    return this.#native()
  }

  get identity(): IdentityRecord {
    return this.#record
  }

  set identity(record: IdentityRecord) {
    const isGone = this.#gone !== null && record.playerId === this.#gone
    this.#record = isGone ? { ...record, signedIn: false, playerId: null, publicId: null } : record
  }

  /** The player has ended this sign-in elsewhere than by signing out; the app only learns of it by and by. */
  forget(): void {
    this.#gone = this.identity.playerId ?? null
    this.identity = this.#record
  }

  /** Signed in, and online: while that is switched off, the app keeps the sign-in for later. */
  get isIn(): boolean {
    return this.identity.enabled && this.identity.signedIn
  }

  /** Who plays online, if anybody. */
  get player(): string | null {
    return (this.isIn && this.identity.playerId) || null
  }

  /** The sign-in has ended elsewhere: the app still knows who played. */
  get hasLostSignIn(): boolean {
    const { enabled, signedIn, playerId } = this.identity
    return enabled && !signedIn && Boolean(playerId)
  }

  #tellIdentity(): void {
    this.emit({ type: 'identity', identity: structuredClone(this.identity) })
  }

  isCurrent(context: ProfileContext | null): boolean {
    return Boolean(context) && context?.id === this.context?.id && context?.epoch === this.context?.epoch
  }

  /** Follows the profile that is being played; answers whether there is one. */
  sync(): boolean {
    const profile = this.#profile()
    if (!profile?.id) {
      if (this.context) this.invalidate()
      return false
    }
    if (this.isCurrent(profile) && typeof this.identity.enabled === 'boolean') return true
    this.invalidate()
    this.context = profile
    this.identity = this.readRecord()
    this.#tellIdentity()
    return true
  }

  /** What the app says now of the profile's account. */
  readRecord(): IdentityRecord {
    const { id, epoch } = this.context!
    try {
      const found = parse(this.native?.status(id, epoch))
      if (isPlainMap(found)) return found as unknown as IdentityRecord
    } catch {
      // The app can't tell: nobody is signed in
    }
    return { ...SIGNED_OUT }
  }

  start(): IdentityRecord {
    if (!this.native) throw new OnlineFailure('ANDROID_REQUIRED')
    if (!this.sync()) throw new OnlineFailure('PROFILE_REQUIRED')
    this.timer ??= setInterval(() => this.poll(), POLL_EVERY)
    return this.identity
  }

  #disconnect(): void {
    try {
      this.native?.disconnect()
    } catch {
      // There was no line, or the app has no more to say
    }
  }

  /** Another profile plays now: nothing that is on its way may reach it. */
  invalidate(): void {
    this.#disconnect()
    const waiting = [...this.#waiting.values()]
    this.#waiting.clear()
    for (const { timer, fail } of waiting) {
      clearTimeout(timer)
      fail(new OnlineFailure('PROFILE_CHANGED'))
    }
    this.context = null
    this.identity = { ...SIGNED_OUT }
    this.emit({ type: 'invalidated' })
  }

  stop(): void {
    if (this.timer) clearInterval(this.timer)
    this.timer = null
    this.invalidate()
  }

  /** Takes what waits in the app. */
  poll(): void {
    if (!this.sync()) return
    const { id, epoch } = this.context!
    let events: unknown
    try {
      events = parse(this.native?.poll(id, epoch))
    } catch {
      return
    }
    if (!Array.isArray(events) || events.length > MOST_EVENTS) return
    for (const event of events) {
      // A listener may have changed the profile meanwhile
      if (!isPlainMap(event) || event.profileId !== this.context?.id) continue
      if (event.profileEpoch === this.context?.epoch) this.#take(event as OnlineEvent)
    }
  }

  #take(event: OnlineEvent): void {
    if (event.type === 'response') {
      this.#answer(event)
      return
    }
    if (event.type === 'identity' && isPlainMap(event.identity))
      this.identity = event.identity as unknown as IdentityRecord
    this.emit(event)
  }

  #answer({ requestId, response }: OnlineEvent): void {
    const waiting = this.#waiting.get(String(requestId))
    if (!waiting) return
    this.#waiting.delete(String(requestId))
    clearTimeout(waiting.timer)
    const { status, data, identity } = isPlainMap(response) ? response : ({} as PlainMap)
    if (isPlainMap(identity)) this.#learn(identity as unknown as IdentityRecord)
    const answer = isPlainMap(data) ? data : {}
    if (typeof status === 'number' && status >= 200 && status < 300) waiting.succeed(answer)
    else {
      const code = isPlainMap(answer.error) ? own(answer.error, 'code') : ''
      waiting.fail(new OnlineFailure(String(code || 'CONNECTION_FAILED'), Number(status) || 0))
    }
  }

  #learn(record: IdentityRecord): void {
    const before = this.identity
    if (record.playerId && record.playerId === before.playerId && !record.publicId)
      record.publicId = before.publicId
    this.identity = record
    if (JSON.stringify(record) !== JSON.stringify(before)) this.#tellIdentity()
  }

  /** Asks the server; the answer comes later, or a failure whose message is a code. */
  request(method: string, path: string, body: object = {}): Promise<PlainMap> {
    this.start()
    if (!this.identity.enabled) return Promise.reject(new OnlineFailure('ONLINE_DISABLED'))
    const { id, epoch } = this.context!
    const requestId = `q${Date.now().toString(36)}${(++this.#asked).toString(36)}`
    return new Promise((succeed, fail) => {
      const giveUp = (code: string) => {
        clearTimeout(timer)
        this.#waiting.delete(requestId)
        fail(new OnlineFailure(code))
      }
      const timer = setTimeout(() => giveUp('REQUEST_TIMEOUT'), ANSWER_WITHIN)
      this.#waiting.set(requestId, { succeed, fail, timer })
      if (!this.native?.request(id, epoch, requestId, method, path, JSON.stringify(body)))
        giveUp('REQUEST_UNAVAILABLE')
    })
  }

  /** Asks for a profile without an account. */
  async guestRequest(method: string, path: string, body?: object): Promise<PlainMap> {
    this.start()
    need(this.identity.playMode === 'guest' && path.startsWith('/v1/guest/'), 'GUEST_NOT_SELECTED')
    return this.request(method, path, body)
  }

  #switch(on: boolean): void {
    const { id, epoch } = this.context!
    this.identity = JSON.parse(this.native!.enable(id, epoch, on))
    if (this.identity.error) throw new OnlineFailure(this.identity.error)
  }

  enable(on: boolean): IdentityRecord {
    this.start()
    this.#switch(on)
    this.#tellIdentity()
    return this.identity
  }

  /** Plays with an account, or without one. */
  chooseMode(online: boolean): IdentityRecord {
    this.start()
    const { native } = this
    if (!native?.chooseMode) throw new OnlineFailure('UPDATE_REQUIRED')
    const { id, epoch } = this.context!
    const record = JSON.parse(native.chooseMode(id, epoch, online)) as IdentityRecord
    if (record.error) throw new OnlineFailure(record.error)
    if (record.modeChosen !== true || record.playMode !== (online ? 'online' : 'guest'))
      throw new OnlineFailure('PROFILE_CHANGED')
    this.identity = record
    this.#tellIdentity()
    return record
  }

  async login(email: string, password: string): Promise<PlainMap> {
    const answer = await this.request('POST', '/v1/auth/login', {
      email,
      password,
      deviceName: 'Zibbo Android',
    })
    this.#gone = null
    this.identity.signedIn = true
    return answer
  }

  /** Makes a player for this profile, and plays as that one. */
  async bind(nickname: string): Promise<PlayerRow> {
    const { binding: profileBinding } = this.identity
    const { player } = await this.request('POST', '/v1/players/bind', { profileBinding, nickname })
    return this.select(player as PlayerRow)
  }

  async select(player: PlayerRow): Promise<PlayerRow> {
    await this.request('POST', '/v1/session/player', { playerId: player.id })
    Object.assign(this.identity, { playerId: player.id, publicId: player.public_id })
    this.#tellIdentity()
    return player
  }

  /**
   * Signs out. When the server can't be told, at least nobody is online here any more, and it can be tried again. A
   * profile that plays by then is left alone.
   */
  async logout(): Promise<void> {
    this.start()
    const { context } = this
    try {
      if (this.identity.signedIn) {
        if (!this.identity.enabled) this.#switch(true)
        await this.request('POST', '/v1/auth/logout')
      }
    } finally {
      if (this.isCurrent(context)) {
        this.enable(false)
        this.#disconnect()
      }
    }
  }
}

export const PetOnlineIdentity = new Identity()

export const published = { PetOnlineIdentity, PetOnlineIdentityClass: Identity }

export function install(): void {
  addEventListener('pet-online-native', () => {
    if (PetOnlineIdentity.timer) PetOnlineIdentity.poll()
  })
}
