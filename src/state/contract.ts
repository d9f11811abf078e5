import { now } from '../core/time'
import { type GameState, S } from './game-state'
import { AUTO_BOARD, migrationState } from './schema'
import { atomic } from './transactions'

/** Rules that later rooms ask for instead of repeating them; they merge in members of their own. */
export interface Contract {
  migrate: typeof migrationState
  atomic: typeof atomic
  petCapacity(state?: Partial<GameState> | null): number
  switchRemaining(state?: GameState): number
  testAutoBoard: boolean
}

/** How many pets the family has room for. */
export const petCapacity = (state?: Partial<GameState> | null): number =>
  2 + Number(Boolean(state?.platz2)) + Number(Boolean(state?.platz3)) + Number(Boolean(state?.platz4))

/** How long the active pet can't be changed again. */
export const switchRemaining = (state = S): number => Math.max(0, (state?.activeSwitchUntil ?? 0) - now())

export const Zibbo003 = {
  migrate: migrationState,
  atomic,
  petCapacity,
  switchRemaining,
  testAutoBoard: AUTO_BOARD,
} as Contract
