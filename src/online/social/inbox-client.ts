/*
 * Holds unread messages, their conversations and the invitations for the current connection.
 * Events of Friends drive it: some empty it, others make refresh fetch the inbox. An answer is
 * checked completely before it replaces the old lists, and then the listeners get the unread total
 * and the newly arrived messages. The generation and the name of the connection, both noted before
 * the request, keep a late answer from filling an inbox that has been cleared.
 */
import { isUuid } from '../../core/ids'
import { isPlainMap, type PlainMap } from '../../core/numbers'
import { OnlineFailure } from '../identity'
import { isPlayerId } from '../player-id'
import { type Friends, PetFriends } from './friends-client'

interface InboxConversation {
  id: string
  public_id: string
  nickname: string
}

interface InboxMessage {
  id: string
  own: boolean
  conversationId: string
}

/** Somebody wants to play, or this player has asked. */
export interface InboxInvitation {
  id: string
  kind: 'pair' | 'group'
  state: 'pending' | 'accepted'
  outgoing: boolean
  nickname: string
  options: PlainMap & { mode: string; ranked: boolean; players: number }
  matchId: string | null
  /** This player has said yes and waits for the others. */
  accepted?: boolean
}

type Told = (total: number, added: InboxMessage[]) => void

/**
 * The limits are inclusive: 1000 messages pass, 1001 make rowsOf throw.
 */
const MOST = { messages: 1000, conversations: 200, invitations: 100 }
const LONGEST_NAME = 32

const isName = (value: unknown) => typeof value === 'string' && value.length <= LONGEST_NAME
const isFlag = (value: unknown) => typeof value === 'boolean'

const isConversation = ({ id, public_id, nickname }: PlainMap) =>
  isUuid(id) && isPlayerId(public_id) && isName(nickname)

/**
 * The ID has to be a string of 1 to 19 digits: '42' passes, the number 42 doesn't. Numbers of that
 * length would lose digits in JavaScript. The conversationId isn't checked here; #fetch compares
 * it with the known conversations.
 */
const isMessage = ({ id, own }: PlainMap) => typeof id === 'string' && /^\d{1,19}$/.test(id) && isFlag(own)

const isWish = (value: unknown): boolean =>
  isPlainMap(value) &&
  typeof value.mode === 'string' &&
  isFlag(value.ranked) &&
  [2, 3, 4].includes(value.players as number)

/**
 * matchId must be there, as null or a UUID; a row that lacks it is dropped.
 */
const isInvitation = ({ id, kind, state, outgoing, nickname, options, matchId }: PlainMap) =>
  isUuid(id) &&
  (kind === 'pair' || kind === 'group') &&
  (state === 'pending' || state === 'accepted') &&
  isFlag(outgoing) &&
  isName(nickname) &&
  isWish(options) &&
  (matchId === null || isUuid(matchId))

/** The sound rows of a list; a list that isn't one, or is too long, spoils the whole answer. */
function rowsOf<T>(given: unknown, most: number, isSound: (row: PlainMap) => boolean): T[] {
  if (!Array.isArray(given) || given.length > most) throw new OnlineFailure('INBOX_RESPONSE')
  // One bad row is left out without a word, and the rest still counts.
  return given.filter(row => isPlainMap(row) && isSound(row)) as T[]
}

const CLEARS = ['cleared', 'private-cache-clear', 'chat-reset']

/** What waits for the player: unread messages and invitations. What was seen is known on this phone alone. */
export class Inbox {
  readonly #friends: Friends
  readonly #listeners = new Set<Told>()
  rows: InboxConversation[] = []
  messages: InboxMessage[] = []
  invitations: InboxInvitation[] = []
  seen = new Set<string>()
  generation = 0
  #running: Promise<void> | null = null
  #again = false

  constructor(friends: Friends) {
    this.#friends = friends
    // Friends.greet emits 'chat-reset' for a new connection before 'connected', so the old inbox
    // is emptied first and then fetched. A failed fetch leads to askAgain, whose later 'changed'
    // ends up here again.
    friends.on(({ type }) => {
      if (CLEARS.includes(type)) this.clear()
      if (type === 'changed' || type === 'connected') this.refresh().catch(() => friends.askAgain())
    })
  }

  on(listener: Told): () => void {
    this.#listeners.add(listener)
    return () => {
      this.#listeners.delete(listener)
    }
  }

  #tell(added: InboxMessage[] = []): void {
    const total = this.total()
    for (const listener of this.#listeners) listener(total, added)
  }

  clear(): void {
    // Makes a fetch that is still under way drop its answer.
    this.generation++
    this.rows = []
    this.messages = []
    this.invitations = []
    this.seen = new Set()
    this.#tell()
  }

  /**
   * An arrow function in a field keeps its this, so it can be handed to filter and find as it is.
   */
  #unread = ({ own, id }: InboxMessage) => !own && !this.seen.has(id)

  total(): number {
    return this.messages.filter(this.#unread).length
  }

  unread(publicId: string): number {
    const ids = this.rows.filter(row => row.public_id === publicId).map(({ id }) => id)
    return this.messages.filter(one => ids.includes(one.conversationId) && this.#unread(one)).length
  }

  /** The first message that the player hasn't seen, with whom it is from. */
  newest(): InboxConversation | undefined {
    const message = this.messages.find(this.#unread)
    // With nothing unread, message is undefined, no row matches and the result is undefined.
    return this.rows.find(({ id }) => id === message?.conversationId)
  }

  read(conversation: string, ids: readonly string[]): void {
    // IDs that belong to another conversation, or aren't held at all, are ignored.
    const seen = this.messages.filter(one => one.conversationId === conversation && ids.includes(one.id))
    // Also true for an empty list, so the listeners hear nothing unless the count really changes.
    if (seen.every(({ id }) => this.seen.has(id))) return
    for (const { id } of seen) this.seen.add(id)
    this.#tell()
  }

  /** Fetches everything anew; asked again meanwhile, once more afterwards. */
  refresh(): Promise<void> {
    // Three calls during one fetch lead to a single further fetch. The callers get the promise of
    // the one already running, which doesn't wait for the further one.
    if (this.#running) {
      this.#again = true
      return this.#running
    }
    this.#running = this.#fetch().finally(() => {
      // Must be null before refresh is called again, or that call would merely set the flag and
      // fetch nothing.
      this.#running = null
      const isDue = this.#again
      this.#again = false
      if (isDue) this.refresh().catch(() => {})
    })
    return this.#running
  }

  async #fetch(): Promise<void> {
    const epoch = this.#friends.connection
    // Without a connection this ends quietly and leaves the lists as they are.
    if (!epoch) return
    const { generation } = this
    const answer = await this.#friends.request('GET', '/v1/social/inbox')
    const isOurs = generation === this.generation && epoch === this.#friends.connection
    if (!isOurs || answer.connectionEpoch !== epoch) return
    const rows = rowsOf<InboxConversation>(answer.conversations, MOST.conversations, isConversation)
    const known = new Set(rows.map(({ id }) => id))
    const messages = rowsOf<InboxMessage>(answer.messages, MOST.messages, isMessage).filter(
      ({ conversationId }) => known.has(conversationId),
    )
    const ids = new Set(messages.map(({ id }) => id))
    // IDs '7', '7', '8' make a set of 2 for 3 messages, so the answer is refused. Nothing has been
    // replaced at this point.
    if (ids.size < messages.length) throw new OnlineFailure('INBOX_RESPONSE')
    const invitations = rowsOf<InboxInvitation>(answer.invitations ?? [], MOST.invitations, isInvitation)
    // Has to be read before the new lists are assigned, or no message would count as new. With '5'
    // and '6' held, '6' seen and '5', '6', '7' fetched, the listeners get a total of 2 and '7' as
    // added.
    const held = new Set(this.messages.map(({ id }) => id))
    Object.assign(this, { rows, messages, invitations })
    // IDs that the server no longer lists are forgotten, so the set can't outgrow the messages.
    this.seen = new Set([...this.seen].filter(id => ids.has(id)))
    this.#tell(messages.filter(message => this.#unread(message) && !held.has(message.id)))
  }
}

export const inboxClient = new Inbox(PetFriends)

export const published = { PetInbox04: inboxClient, PetInboxClass04: Inbox }
