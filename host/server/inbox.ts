/*
 * Gathers conversations, message ids and open invitations into one answer for the player's open
 * connection.
 */
import { connection, readable } from './conversations'
import { openInvitations } from './invitations'
import { player, type Room } from './routes'

export const inbox: Room = {
  'GET /v1/social/inbox': player(ask => {
    const line = connection(ask)
    return { connectionEpoch: line.epoch, ...readable(ask, line), invitations: openInvitations(ask) }
  }),
}
