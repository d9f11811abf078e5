/*
 * Keeps the chats between friends and answers the requests to open, read and write them. Reading
 * and writing both need the open line, a conversation the player belongs to and a friendship that
 * still stands. Reading marks the other one's messages with the epoch that fetched them; writing
 * creates a message or recognises one sent again, clears that mark and notifies both players. The
 * same visibility rule serves the pages here and the summary for the inbox.
 */
import { uuid } from '../../src/core/ids'
import type { Line } from './lines'
import { areFriends, playerById } from './look-up'
import type { Conversation, Message, Player } from './records'
import { refuse, text } from './refusal'
import { type Playing, player, type Room } from './routes'

const PAGE = 50
const MOST_KEPT = 1000
const LONGEST = 1000

/**
 * A chat lives as long as a connection: whoever comes back begins an empty one. Only what hasn't arrived yet still
 * waits there, so that no line that breaks can swallow a message.
 */
const isSeen = (message: Message, me: Player, { epoch, lastMessage }: Line): boolean =>
  message.id > lastMessage || (message.from !== me.id && (!message.fetched || message.fetched === epoch))

/** A conversation of this player with somebody who is still a friend. */
function mine({ server, me, ids: [id] }: Playing): Conversation & { other: Player } {
  const found = server.world.conversations.get(id)
  const other = server.world.players.get(found?.between.find(one => one !== me.id) ?? '')
  if (!found?.between.includes(me.id) || !other) return refuse('CONVERSATION_UNAVAILABLE', 404)
  if (!areFriends(server, me, other)) refuse('FRIEND_UNAVAILABLE', 403)
  // The copy is shallow: messages is still the stored array, so what the caller pushes or cuts
  // there changes the world.
  return { ...found, other }
}

/** Whoever reads or writes does it over the connection that is open now. */
export function connection({ server, me }: Playing, given?: unknown): Line {
  const line = server.lines.of(me)
  // Only undefined skips the comparison, as when the inbox passes no epoch. A query parameter that
  // is absent arrives as null and is refused.
  if (!line || (given !== undefined && given !== line.epoch)) return refuse('CHAT_SESSION_ENDED', 409)
  return line
}

const shown = (me: Player, { id, clientId, from, body, at }: Message) => ({
  id: String(id),
  client_id: clientId,
  body,
  own: from === me.id,
  created_at: new Date(at).toISOString(),
})

/**
 * Cursors are message ids, looked up among the messages this player can see now. With ids 1 to 120
 * and no cursor the rows are 71 to 120; before=71 gives 21 to 70; before=20 gives 1 to 19, and
 * older is false.
 */
function page(messages: Message[], query: URLSearchParams): { rows: Message[]; older: boolean } {
  const at = (cursor: string) => {
    const found = messages.findIndex(one => String(one.id) === cursor)
    return found < 0 ? refuse('CURSOR_INVALID', 409) : found
  }
  const after = query.get('after')
  // The cursor message itself lies before these rows, so there is always something older.
  if (after !== null) return { rows: messages.slice(at(after) + 1, at(after) + 1 + PAGE), older: true }
  const before = query.get('before')
  const end = before === null ? messages.length : at(before)
  return { rows: messages.slice(Math.max(0, end - PAGE), end), older: end > PAGE }
}

export const conversations: Room = {
  'POST /v1/social/conversations': player(({ server, me, body }) => {
    const other = playerById(server, body.publicId)
    if (!areFriends(server, me, other)) refuse('FRIEND_UNAVAILABLE', 403)
    const all = server.world.conversations
    const before = [...all.values()].find(one => [me, other].every(({ id }) => one.between.includes(id)))
    const found = before ?? { id: uuid(), between: [me.id, other.id], messages: [] }
    all.set(found.id, found)
    return { conversationId: found.id }
  }),

  'GET /v1/social/conversations/*/messages': player(ask => {
    const line = connection(ask, ask.query.get('connectionEpoch'))
    const connectionEpoch = line.epoch
    const seen = mine(ask).messages.filter(one => isSeen(one, ask.me, line))
    const { rows, older } = page(seen, ask.query)
    // The rows are the stored objects, so the mark lasts. The first epoch to fetch a message keeps
    // it, and a later connection no longer sees that message.
    for (const row of rows) if (row.from !== ask.me.id) row.fetched ||= connectionEpoch
    return {
      connectionEpoch,
      messages: rows.map(row => shown(ask.me, row)),
      nextBefore: older && rows.length ? String(rows[0].id) : null,
      lastCursor: rows.length ? String(rows[rows.length - 1].id) : null,
    }
  }),

  'POST /v1/social/conversations/*/messages': player(ask => {
    const { server, me, body } = ask
    const { messages, other } = mine(ask)
    const { epoch: connectionEpoch } = connection(ask, body.connectionEpoch)
    const clientId = text(body.clientId, 64) || refuse('REQUEST_INVALID')
    const written = text(body.text, 2 * LONGEST, 'MESSAGE_INVALID').trim()
    // This counts code points, not UTF-16 units: 1000 emoji of two units each are 2000 units long
    // and still pass, hence the doubled bound above.
    if (!written || [...written].length > LONGEST) refuse('MESSAGE_INVALID')
    const before = messages.find(one => one.clientId === clientId && one.from === me.id)
    if (before && before.body !== written) refuse('MESSAGE_ID_REUSED', 409)
    // A message sent again skips this check and the pace below, so a retry succeeds even if the
    // friend has left meanwhile, and uses up none of the 30 a minute.
    if (!before && !server.lines.of(other)) refuse('FRIEND_OFFLINE', 409)
    if (!before) server.pace(`chat ${me.id}`, 30, 60_000, 'MESSAGE_RATE_LIMIT')
    const message = before ?? {
      id: ++server.world.lastMessage,
      clientId,
      from: me.id,
      body: written,
      at: server.now(),
      fetched: '',
    }
    // Whoever sends it again has lost the line, and perhaps the other one as well: it arrives anew, and is the same one
    message.fetched = ''
    if (!before) messages.push(message)
    // Drops the oldest beyond the limit: with 1001 messages one goes. Below the limit the count is
    // negative, which splice treats as zero.
    messages.splice(0, messages.length - MOST_KEPT)
    server.lines.notice([me, other])
    const { id, created_at: createdAt } = shown(me, message)
    return { accepted: true, connectionEpoch, id, createdAt }
  }),
}

const MOST_IN_INBOX = 1000

/** All conversations with friends, and what this player can read in them. */
export function readable({ server, me }: Playing, line: Line) {
  const open = [...server.world.conversations.values()].flatMap(one => {
    const other = server.world.players.get(one.between.find(id => id !== me.id) ?? '')
    return one.between.includes(me.id) && other && areFriends(server, me, other) ? [{ ...one, other }] : []
  })
  // Messages appear here by id only and aren't marked as fetched, so looking into the inbox
  // doesn't make them count as arrived. The limit spans all conversations together and keeps the
  // end of the list.
  return {
    conversations: open.map(({ id, other }) => ({
      id,
      public_id: other.publicId,
      nickname: other.nickname,
    })),
    messages: open
      .flatMap(({ id: conversationId, messages }) =>
        messages
          .filter(one => isSeen(one, me, line))
          .map(one => ({ id: String(one.id), own: one.from === me.id, conversationId })),
      )
      .slice(-MOST_IN_INBOX),
  }
}
