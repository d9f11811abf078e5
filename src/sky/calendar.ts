import { addFields, ifLike } from '../state/fields'

declare module '../state/game-state' {
  interface GameState {
    /** What the calendar has brought already, with the year, month or day of it. */
    evtSeen: Partial<Record<string, string | true>>
    /** The date of the last wish on a star, of the last good morning and of the last look back at the day. */
    wishDay?: string
    ritMorn?: string
    ritEve?: string
  }
}

declare module '../state/records' {
  interface PetRecord {
    /** So many months of its life were celebrated. */
    bdayCount?: number
  }
}

export function install(): void {
  addFields({
    evtSeen: { fresh: () => ({}), shared: 67 },
    wishDay: { repair: ifLike(''), shared: 76 },
    ritMorn: { repair: ifLike(''), shared: 78 },
    ritEve: { repair: ifLike(''), shared: 77 },
  })
}
