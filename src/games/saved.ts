import { hasExactly, isPlainMap, type PlainMap } from '../core/numbers'
import { addFields, ifLike } from '../state/fields'
import { checkControls } from '../state/projection'
import { trimLedger } from '../state/schema'

/** How the player likes to steer. */
export interface ControlPreferences {
  schema: 1
  /** Whether the snake shows its arrows. */
  snakePad: boolean
  climbInput: 'touch' | 'tilt'
}

declare module '../state/game-state' {
  interface GameState {
    /** The best score of each game in each difficulty. */
    best: Record<string, Record<string, number>>
    /** The games that had a perfect round on that day. */
    perfDay?: { date: string; g: Record<string, number> }
    /** Half a star, kept until the next perfect game. */
    perfectStarCarry0032?: number
    controls043?: ControlPreferences
    /** The matches with others that have begun here, and the pet that has given its energy for it. */
    _localMatches04?: Record<string, { petId: string; at: number }>
  }
}

const ONLINE_MATCHES = 128

export function repairControls(found: unknown): ControlPreferences {
  const { snakePad, climbInput }: PlainMap = isPlainMap(found) ? found : {}
  return {
    schema: 1,
    snakePad: typeof snakePad === 'boolean' ? snakePad : true,
    climbInput: climbInput === 'tilt' ? 'tilt' : 'touch',
  }
}

export const isControls = (found: unknown): found is ControlPreferences =>
  isPlainMap(found) &&
  hasExactly(found, 'schema', 'snakePad', 'climbInput') &&
  found.schema === 1 &&
  typeof found.snakePad === 'boolean' &&
  (found.climbInput === 'touch' || found.climbInput === 'tilt')

function keepOnlineMatches(found: Record<string, { petId: string; at: number }> | undefined) {
  if (found) trimLedger(found, ONLINE_MATCHES)
  return found
}

export function install(): void {
  addFields({
    best: { fresh: () => ({}), shared: 36 },
    perfDay: { repair: ifLike({ date: '', g: {} }), shared: 64 },
    perfectStarCarry0032: { upkeep: found => (found === 1 ? 1 : 0), shared: 6 },
    controls043: { repair: found => (found === undefined ? found : repairControls(found)), shared: 90 },
    _localMatches04: {
      repair: ifLike({}),
      upkeep: found => keepOnlineMatches(found as Parameters<typeof keepOnlineMatches>[0]),
    },
  })
  checkControls.fill(isControls)
}
