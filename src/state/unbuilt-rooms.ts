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
  }
}

export function install(): void {
  addFields({
    festWk: { repair: ifLike(''), shared: 72 },

    lastWildCheck: { repair: ifLike(0), shared: 17 },
  })
}
