import { numberOr } from '../core/numbers'
import type { GameState } from './game-state'

/** Counts what achievements and the player's numbers look at. */
export function count(state: GameState, what: string, more = 1): void {
  state.stats[what] = numberOr(state.stats[what], 0) + more
}

/** Pays coins that the player has earned: the numbers remember them when they are long spent. */
export function earnCoins(state: GameState, coins: number): void {
  state.coins += coins
  count(state, 'coinsEarned', coins)
}
