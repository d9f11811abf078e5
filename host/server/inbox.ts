import { connection, unread } from './conversations'
import { openInvitations } from './invitations'
import { player, type Room } from './routes'

export const inbox: Room = {
  'GET /v1/social/inbox': player(ask => {
    const connectionEpoch = connection(ask)
    return { connectionEpoch, ...unread(ask, connectionEpoch), invitations: openInvitations(ask) }
  }),
}
