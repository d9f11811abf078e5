import { isPlainMap, numberOr } from '../core/numbers'
import { countForQuests, weekKey } from '../garden/weekly-quests'
import type { GameState } from '../state/game-state'

const COUNTERS = { feed: 'feeds', boop: 'boops' } as const

/** Counts what was done here as the game counts it at home; a new week's quests are drawn there. */
export function countDeed(state: GameState, deed: keyof typeof COUNTERS): void {
  const counter = COUNTERS[deed]
  if (!isPlainMap(state.stats)) state.stats = {}
  state.stats[counter] = numberOr(state.stats[counter], 0) + 1
  const { week } = state
  if (week?.key === weekKey() && Array.isArray(week.q)) countForQuests(week.q, deed)
}
