/*
 * Keeps the queue of those who look for a game and opens a match as soon as enough of them fit. A
 * new ticket is stored first and then tried at once against the whole queue; later ticks only
 * expire and forget tickets. The phone gets nothing but an id and asks with it how the search
 * stands.
 */
import { uuid } from '../../src/core/ids'
import type { Ground } from './ground'
import { keepsApart, matchOf } from './look-up'
import { readWish } from './match-options'
import { openMatch } from './matches'
import { isRoomGame, QUICK_PLAY } from './offer'
import type { Ticket, Wish } from './records'
import { refuse } from './refusal'
import { player, type Room } from './routes'

const LIVES = 120_000
const REMEMBERED = 600_000

/** Whether two look for the same; who wants anything only says whether against each other or together. */
const fits = (a: Wish, b: Wish) =>
  a.selection === b.selection &&
  a.players === b.players &&
  (a.selection !== 'chosen' || (a.mode === b.mode && a.ranked === b.ranked && a.variant === b.variant))

function gameFor({ selection, mode, players }: Wish): string {
  if (selection === 'chosen') return mode
  // With more than two players only room games are left to draw from. If none is, the draw finds
  // nothing and the search is refused.
  const games = QUICK_PLAY[selection as keyof typeof QUICK_PLAY].filter(
    one => players === 2 || isRoomGame(one),
  )
  return games[Math.floor(Math.random() * games.length)] ?? refuse('MATCH_MODE_UNAVAILABLE')
}

/** Brings those together who have waited longest and want the same. */
function bringTogether(server: Ground, { wish }: Ticket): void {
  const { tickets, players } = server.world
  const together: { ticket: Ticket; player: NonNullable<ReturnType<typeof players.get>>; wish: Wish }[] = []
  // A Map keeps the order of insertion, so the oldest tickets come first. The new one is in it as
  // well and is found by the same loop.
  for (const ticket of tickets.values()) {
    const who = players.get(ticket.playerId)
    if (ticket.status !== 'queued' || !who || !fits(ticket.wish, wish)) continue
    // The newcomer must get along with everyone gathered so far, not only with the first. Who
    // doesn't is passed over and stays queued.
    if (together.every(({ player }) => !keepsApart(server, player, who)))
      together.push({ ticket, player: who, wish: ticket.wish })
    if (together.length < wish.players) continue
    // The game is drawn before any ticket changes, so a refusal here leaves them all in the queue.
    const match = openMatch(server, gameFor(wish), together)
    for (const { ticket } of together) Object.assign(ticket, { status: 'matched', matchId: match.id })
    return
  }
}

export function tickTickets(server: Ground): void {
  const now = server.now()
  for (const ticket of server.world.tickets.values()) {
    if (ticket.status === 'queued' && now >= ticket.expiresAt) ticket.status = 'expired'
    // Tickets stay readable for ten minutes past their expiry, whatever became of them, so a phone
    // can still learn the outcome.
    if (now - ticket.expiresAt > REMEMBERED) server.world.tickets.delete(ticket.id)
  }
}

const own = (server: Ground, playerId: string, id: string): Ticket => {
  const ticket = server.world.tickets.get(id)
  // Somebody else's ticket is answered like one that doesn't exist.
  return ticket?.playerId === playerId ? ticket : refuse('TICKET_NOT_FOUND', 404)
}

export const matchmaking: Room = {
  'POST /v1/matchmaking/tickets': player(({ server, me, body }) => {
    server.pace(`tickets ${me.id}`, 20, 60_000)
    const wish = readWish(server, body)
    // Both this and the check of the wish come before the old search is ended, so a refused
    // request leaves it running.
    if (matchOf(server, me)) refuse('PLAYER_BUSY', 409)
    // Nobody waits in two queues: a search begun anew ends the one before
    for (const ticket of server.world.tickets.values())
      if (ticket.playerId === me.id && ticket.status === 'queued') ticket.status = 'cancelled'
    const expiresAt = server.now() + LIVES
    const ticket: Ticket = { id: uuid(), playerId: me.id, wish, status: 'queued', matchId: null, expiresAt }
    server.world.tickets.set(ticket.id, ticket)
    bringTogether(server, ticket)
    return { ticketId: ticket.id }
  }),
  'GET /v1/matchmaking/tickets/*': player(({ server, me, ids: [id] }) => {
    const { status, matchId, expiresAt } = own(server, me.id, id)
    return { ticket: { id, status, match_id: matchId, expires_at: new Date(expiresAt).toISOString() } }
  }),
  'DELETE /v1/matchmaking/tickets/*': player(({ server, me, ids: [id] }) => {
    // A ticket that is already matched stays so, and the answer tells the phone that it came too
    // late to cancel.
    const ticket = own(server, me.id, id)
    if (ticket.status === 'queued') ticket.status = 'cancelled'
    return { status: ticket.status }
  }),
}
