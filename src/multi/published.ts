import { aliases } from '../core/module'
import { CODEC } from './codec'
import { create, join, nearby, reconnect } from './nearby'
import { openRoom } from './nearby-entry'
import { beginRelay, closeRoom, doing, room } from './room'
import { RoomEngine } from './room-engine'
import { parseVisit } from './visit-codes'

/** What the room does besides its own operations, by the names that others know. */
const operations = { beginRelay, closeRoom, open: openRoom, create, join, reconnect }

/** The room of this phone, as others call it. */
export type ZibboRoom007 = typeof room & typeof operations & Pick<typeof nearby, 'invitation'>

/** What others put in place of the room's operations holds in the game as well: it is the same object. */
export function install(): void {
  Object.assign(room, operations)
  Object.defineProperties(room, {
    ...aliases(doing, { _launching: 'launching', _applying: 'applying', _timer: 'timer' }),
    ...aliases(nearby, {
      _openGame: 'game',
      invitation: 'invitation',
      resumeToken: 'resumeToken',
      pending: 'pending',
      nativeStatus: 'status',
      lastError: 'error',
    }),
  })
}

export const published = { CODEC, ZibboRoom007: room, ZibboRoomEngine007: RoomEngine, parseVisit }
