import { create, join, nearby, reconnect } from '../multi/nearby'
import { openRoom } from '../multi/nearby-entry'
import { beginRelay, closeRoom, room } from '../multi/room'

/** What the room of the phones around remembers, by the names that others know. */
const FIELDS = {
  _openGame: 'game',
  invitation: 'invitation',
  resumeToken: 'resumeToken',
  pending: 'pending',
  nativeStatus: 'status',
  lastError: 'error',
} as const

/** The room of this phone; what others put in place of its operations holds in the game as well. */
export const ZibboRoom007 = Object.assign(room, {
  ...{ beginRelay, closeRoom, open: openRoom, create, join, reconnect },
})

for (const [name, field] of Object.entries(FIELDS)) {
  Object.defineProperty(room, name, {
    get: () => nearby[field],
    set: value => Object.assign(nearby, { [field]: value }),
    configurable: true,
  })
}
