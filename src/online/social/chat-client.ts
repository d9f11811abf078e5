import { uuid } from '../../core/ids'
import { isPlainMap, type PlainMap } from '../../core/numbers'
import { OnlineFailure } from '../identity'
import { type Friends, PetFriends } from './friends-client'

export interface ChatMessage {
  /** Rises with every message, and is compared as a number. */
  id: string
  client_id: string
  body: string
  own: boolean
  created_at: unknown
}

/** A message on its way; its client id names it however often it is sent. */
export interface PendingMessage {
  clientId: string
  text: string
  status: 'sending' | 'sent' | 'failed'
  code?: string
  id?: string
}

const MOST_HELD = 100
const PAGE = 50
const LONGEST = 1000

const byId = (a: ChatMessage, b: ChatMessage) => {
  const [one, other] = [BigInt(a.id), BigInt(b.id)]
  return one < other ? -1 : Number(one > other)
}

const CLEARS = ['cleared', 'private-cache-clear', 'chat-reset']

/** The one open conversation. It lives as long as the connection. */
export class Chat {
  readonly #friends: Friends
  conversation: string | null = null
  messages: ChatMessage[] = []
  pending = new Map<string, PendingMessage>()
  /** Leads to the next older page; null when nothing older is known. */
  before: string | null = null
  reading: Promise<ChatMessage[]> | null = null
  generation = 0
  /** Everything up to here is held; what this player sends may overtake what a friend has written meanwhile. */
  #readTo: ChatMessage | undefined

  constructor(friends: Friends) {
    this.#friends = friends
    friends.on(({ type }) => {
      if (CLEARS.includes(type)) this.clear()
    })
  }

  clear(): void {
    this.generation++
    this.conversation = null
    this.messages = []
    this.pending = new Map()
    this.before = null
    this.reading = null
    this.#readTo = undefined
  }

  get #path(): string {
    return `/v1/social/conversations/${encodeURIComponent(this.conversation ?? '')}/messages`
  }

  /** Answers whether the chat is still the one that it was. */
  #watch(): () => boolean {
    const [generation, conversation] = [this.generation, this.conversation]
    return () => generation === this.generation && conversation === this.conversation
  }

  async open(publicId: string): Promise<ChatMessage[]> {
    this.clear()
    const isSame = this.#watch()
    const { conversationId } = await this.#friends.request('POST', '/v1/social/conversations', { publicId })
    if (!isSame()) throw new OnlineFailure('PROFILE_CHANGED')
    this.conversation = String(conversationId)
    return this.read()
  }

  /** Reads what is new, or with `older` the page before. */
  async read(older = false): Promise<ChatMessage[]> {
    if (!this.conversation) return []
    const isSame = this.#watch()
    while (this.reading) {
      await this.reading
      if (!isSame()) throw new OnlineFailure('PROFILE_CHANGED')
    }
    if (older && !this.before) return this.messages
    const reading = this.#readPages(older, isSame).finally(() => {
      if (this.reading === reading) this.reading = null
    })
    this.reading = reading
    return reading
  }

  async #readPages(isOlder: boolean, isSame: () => boolean): Promise<ChatMessage[]> {
    let older = isOlder
    let cursor = older ? this.before : (this.#readTo?.id ?? null)
    for (;;) {
      const epoch = this.#friends.connection
      if (!epoch) throw new OnlineFailure('CHAT_SESSION_ENDED')
      const query = new URLSearchParams({ connectionEpoch: epoch })
      if (cursor) query.set(older ? 'before' : 'after', cursor)
      let page: PlainMap
      try {
        page = await this.#friends.request('GET', `${this.#path}?${query}`)
      } catch (failure) {
        if ((failure as Error).message !== 'CURSOR_INVALID' || !cursor || !isSame()) throw failure
        // The server doesn't know where we were: from the newest page on
        this.messages = []
        this.before = null
        this.#readTo = undefined
        cursor = null
        older = false
        continue
      }
      if (!isSame() || this.#friends.connection !== epoch) throw new OnlineFailure('PROFILE_CHANGED')
      if (page.connectionEpoch !== epoch) throw new OnlineFailure('CHAT_SESSION_ENDED')
      const found = (Array.isArray(page.messages)
        ? page.messages.filter(isPlainMap)
        : []) as unknown as ChatMessage[]
      found.sort(byId)
      // More than this page may lie between it and what this player has written before; older pages bring that back
      if (!older && !cursor && page.nextBefore && found.length)
        this.messages = this.messages.filter(one => byId(one, found[0]) > 0)
      this.#merge(found, older, older || !cursor ? (page.nextBefore ?? null) : undefined)
      const last = this.messages.at(-1)
      if (!older) this.#readTo = found.at(-1) ?? this.#readTo
      else if (last && this.#readTo && byId(this.#readTo, last) > 0) this.#readTo = last
      const { lastCursor } = page
      if (older || !cursor || found.length < PAGE || !lastCursor || lastCursor === cursor)
        return this.messages
      cursor = String(lastCursor)
    }
  }

  #merge(found: ChatMessage[], older = false, nextBefore?: unknown): void {
    const held = new Map([...this.messages, ...found].map(message => [message.id, message]))
    const sorted = [...held.values()].sort(byId)
    for (const { own, client_id: clientId, body } of found)
      if (own && this.pending.get(clientId)?.text === body) this.pending.delete(clientId)
    this.messages = older ? sorted.slice(0, MOST_HELD) : sorted.slice(-MOST_HELD)
    if (nextBefore !== undefined) this.before = nextBefore === null ? null : String(nextBefore)
    else if (sorted.length > MOST_HELD) this.before = this.messages[0].id
  }

  /** Sends a text. Under the client id of a message that failed it is the same message once more. */
  async send(text: string, clientId = uuid()): Promise<PlainMap> {
    if (!this.conversation) throw new OnlineFailure('CONVERSATION_UNAVAILABLE')
    const written = text.trim()
    if (!written || [...written].length > LONGEST) throw new OnlineFailure('MESSAGE_INVALID')
    const entry: PendingMessage = this.pending.get(clientId) ?? { clientId, text: written, status: 'sending' }
    if (entry.text !== written) throw new OnlineFailure('MESSAGE_ID_REUSED')
    this.pending.set(clientId, entry)
    entry.status = 'sending'
    const isSame = this.#watch()
    try {
      return await this.#deliver(entry, isSame)
    } catch (failure) {
      if (isSame()) Object.assign(entry, { status: 'failed', code: (failure as Error).message })
      throw failure
    }
  }

  async #deliver(entry: PendingMessage, isSame: () => boolean): Promise<PlainMap> {
    const { clientId, text } = entry
    const epoch = this.#friends.connection
    if (!epoch) throw new OnlineFailure('CHAT_SESSION_ENDED')
    const body = { clientId, text, connectionEpoch: epoch }
    const answer = await this.#friends.request('POST', this.#path, body)
    if (!isSame() || this.#friends.connection !== epoch) throw new OnlineFailure('PROFILE_CHANGED')
    if (answer.accepted !== true || answer.connectionEpoch !== epoch)
      throw new OnlineFailure('MESSAGE_UNCONFIRMED')
    const id = String(answer.id)
    Object.assign(entry, { status: 'sent', id })
    const sent = { id, client_id: clientId, body: text, own: true, created_at: answer.createdAt }
    // The answer came so late that the message stands on an older page by now
    if (this.before && this.messages.length && byId(sent, this.messages[0]) < 0) this.pending.delete(clientId)
    else this.#merge([sent])
    return answer
  }
}

export const PetChat = new Chat(PetFriends)

export const published = { PetChat, PetChatClass: Chat }
