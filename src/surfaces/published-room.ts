import { create, join, nearby, reconnect } from '../multi/nearby'
import { openRoom } from '../multi/nearby-entry'
import { beginRelay, closeRoom, doing, room } from '../multi/room'

/** What the room does and remembers, by the names that others know. */
const FIELDS: [name: string, owner: object, field: keyof typeof doing | keyof typeof nearby][] = [
  ['_launching', doing, 'launching'],
  ['_applying', doing, 'applying'],
  ['_timer', doing, 'timer'],
  ['_openGame', nearby, 'game'],
  ['invitation', nearby, 'invitation'],
  ['resumeToken', nearby, 'resumeToken'],
  ['pending', nearby, 'pending'],
  ['nativeStatus', nearby, 'status'],
  ['lastError', nearby, 'error'],
]

/** The room of this phone; what others put in place of its operations holds in the game as well. */
export const ZibboRoom007 = Object.assign(room, {
  beginRelay,
  closeRoom,
  open: openRoom,
  create,
  join,
  reconnect,
})

for (const [name, owner, field] of FIELDS) {
  Object.defineProperty(room, name, {
    get: () => Reflect.get(owner, field),
    set: value => Reflect.set(owner, field, value),
    configurable: true,
  })
}
