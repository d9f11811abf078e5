import { addFields, ifLike } from './fields'

/**
 * Saved fields of rooms that are still to be built. A save from elsewhere may hold them already, and must keep them
 * whole. Whoever builds the room takes its rows and their types along into the file of its rules.
 */
declare module './game-state' {
  interface GameState {
    // Gifts
    festWk?: string

    // Visitors
    lastWildCheck?: number

    // Weather and calendar events
    evtSeen?: Record<string, unknown>
    wishDay?: string
    ritMorn?: string
    ritEve?: string
  }
}

export function install(): void {
  addFields({
    festWk: { repair: ifLike(''), shared: 72 },

    lastWildCheck: { repair: ifLike(0), shared: 17 },

    evtSeen: { repair: ifLike({}), shared: 67 },
    wishDay: { repair: ifLike(''), shared: 76 },
    ritMorn: { repair: ifLike(''), shared: 78 },
    ritEve: { repair: ifLike(''), shared: 77 },
  })
}
