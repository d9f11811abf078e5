import { isPlainMap, type PlainMap } from '../../core/numbers'
import { type Identity, type OnlineEvent, OnlineFailure, PetOnlineIdentity } from '../identity'
import { isPlayerId } from '../player-id'
import { isSocial, resumeServices } from '../services'
import { Speaker } from '../speaker'

/** How this player stands to another one, as the server tells it. */
export interface FriendRelation {
  public_id: string
  nickname: string
  state: 'pending' | 'accepted' | 'blocked'
  /** This player has asked. */
  outgoing: boolean
  presence: 'online' | 'playing' | 'offline'
}

export type SocialEventType =
  'cleared' | 'private-cache-clear' | 'chat-reset' | 'connected' | 'offline' | 'changed' | 'friends'

interface SocialEvent {
  type: SocialEventType
  relations: FriendRelation[]
}

/** What could not be fetched is asked for again after so many milliseconds, until there is other news. */
const ASKS_AGAIN = [4_000, 10_000, 30_000]

/** Everything of friends belongs to one player of one profile, and to one connection. */
export class Friends {
  readonly #identity: Identity
  readonly #speaker = new Speaker<SocialEvent>()
  #later: ReturnType<typeof setTimeout> | undefined
  #asked = 0
  rows: FriendRelation[] = []
  generation = 0
  refreshSequence = 0
  /** The newest notice of this connection. */
  revision = 0
  /** Names the connection; empty while there is none. */
  connection = ''
  boundKey: string

  constructor(identity: Identity) {
    this.#identity = identity
    this.boundKey = this.key()
    identity.on(event => this.receive(event))
  }

  /** Whose friends they are; empty for nobody. */
  key(): string {
    const { context, identity, isIn } = this.#identity
    return context && isIn ? [context.id, context.epoch, identity.playerId].join('|') : ''
  }

  on(listener: (event: SocialEvent) => void): () => void {
    return this.#speaker.on(listener)
  }

  emit(type: SocialEventType): void {
    this.#speaker.emit({ type, relations: this.rows })
  }

  clear(): void {
    this.generation++
    this.refreshSequence++
    this.rows = []
    this.revision = 0
    this.connection = ''
    this.boundKey = this.key()
    this.emit('cleared')
  }

  /** Asks in the name of one player; what comes for another one is refused. */
  async request(method: string, path: string, body?: object): Promise<PlainMap> {
    const [key, generation] = [this.key(), this.generation]
    if (!key) throw new OnlineFailure('LOGIN_REQUIRED')
    let answer: PlainMap = {}
    let failure: unknown
    try {
      answer = await this.#identity.request(method, path, body)
    } catch (error) {
      failure = error
    }
    if (key !== this.key() || generation !== this.generation) throw new OnlineFailure('PROFILE_CHANGED')
    if (failure) throw failure
    return answer
  }

  async start(): Promise<FriendRelation[]> {
    this.#identity.start()
    if (!this.key()) throw new OnlineFailure('LOGIN_REQUIRED')
    await resumeServices()
    return isSocial() === false ? this.rows : this.refresh()
  }

  async refresh(): Promise<FriendRelation[]> {
    const newest = ++this.refreshSequence
    const { relations } = await this.request('GET', '/v1/social/friends')
    if (!Array.isArray(relations)) throw new OnlineFailure('SOCIAL_RESPONSE')
    if (newest !== this.refreshSequence) return this.rows
    this.rows = relations.filter(isPlainMap) as unknown as FriendRelation[]
    this.emit('friends')
    return this.rows
  }

  /** Changes a friendship. `refreshPending`: it is done, only the list doesn't show it yet. */
  async action(publicId: string, action: string): Promise<{ updated: true; refreshPending: boolean }> {
    if (!isPlayerId(publicId)) throw new OnlineFailure('PLAYER_ID_INVALID')
    if (action === 'remove' || action === 'block') this.emit('private-cache-clear')
    await this.request('POST', '/v1/online/friends', { publicId, action })
    try {
      await this.refresh()
    } catch (failure) {
      if ((failure as Error).message === 'PROFILE_CHANGED' || !this.key()) throw failure
      return { updated: true, refreshPending: true }
    }
    return { updated: true, refreshPending: false }
  }

  /** The connection is there, perhaps a new one. */
  greet(epoch: string): void {
    if (this.connection !== epoch) this.emit('chat-reset')
    this.connection = epoch
    this.revision = 0
    this.#asked = 0
    this.emit('connected')
  }

  /** The app goes to the background: what was said is not kept. */
  rest(): void {
    this.connection = ''
    this.emit('chat-reset')
  }

  /** Something could not be fetched: a little later it counts as news once more. */
  askAgain(): void {
    const { connection } = this
    if (!connection || this.#later || this.#asked >= ASKS_AGAIN.length) return
    this.#later = setTimeout(
      () => {
        this.#later = undefined
        if (connection === this.connection) this.emit('changed')
      },
      ASKS_AGAIN[this.#asked++],
    )
  }

  receive(event: OnlineEvent): void {
    if (event.type === 'invalidated') this.clear()
    else if (event.type === 'identity') {
      if (this.key() !== this.boundKey) this.clear()
    } else if (event.type === 'disconnected') {
      this.rest()
      this.rows = this.rows.map(row => ({ ...row, presence: 'offline' }))
      this.emit('offline')
    } else if (event.type === 'hello' && wantsFriends()) this.greet(String(event.epoch))
    else if (event.type === 'social' && wantsFriends()) this.#notice(event)
  }

  #notice({ namespace, connectionEpoch, revision }: OnlineEvent): void {
    const isNew = Number.isSafeInteger(revision) && Number(revision) > this.revision
    if (namespace !== 'social' || connectionEpoch !== this.connection || !isNew) return
    this.revision = Number(revision)
    this.#asked = 0
    this.emit('changed')
  }
}

function wantsFriends(): boolean {
  try {
    return isSocial() === true
  } catch {
    return false
  }
}

export const PetFriends = new Friends(PetOnlineIdentity)

export const published = { PetFriends, PetFriendsClass: Friends }

export function install(): void {
  addEventListener('pet-online-pause', () => PetFriends.rest())
}
