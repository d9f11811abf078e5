import type { GameId } from '../../games/catalogue'
import { gainKxp } from '../../games/combat/battle-level'
import { countForFestival } from '../../garden/festivals'
import { countForQuests, drawQuests, isComplete, weekKey } from '../../garden/weekly-quests'
import type { BadgeSource, GameState } from '../../state/game-state'
import { sideExperience, strengthens } from '../side-experience'
import { active } from './matches'

// What a player has done counts for the quests of the week, the festival of the month, and as battle experience, in
// this order. A reward that was cut off goes on at the step that is missing.

const raise = (state: GameState, source: BadgeSource) => {
  state.moreBadges = { ...state.moreBadges, [source]: true }
}

type Step = (state: GameState, deed: string, time: number, byGame: boolean) => void

const STEPS: readonly Step[] = [
  (state, deed, time) => {
    const key = weekKey(time)
    if (state.week?.key !== key) state.week = { key, q: drawQuests(key) }
    if (countForQuests(state.week.q, deed).some(isComplete)) raise(state, 'weekly')
  },
  (state, deed, time) => {
    if (countForFestival(state, deed, time)) raise(state, 'festival')
  },
  (state, deed, _time, byGame) => gainKxp(active(state), sideExperience(deed, byGame)),
]

/** Takes one step of counting a deed, for a state that nobody looks at. */
export function countDeed(state: GameState, deed: string, step: number, time: number, byGame = true): void {
  if (!STEPS[step]) throw new Error('EVENT_PHASE')
  STEPS[step](state, deed, time, byGame)
}

/** One step of a reward. */
export type RewardStep = (state: GameState) => void

/** All steps of counting a round of a game. */
export const roundSteps = (deed: 'game' | `game:${string}`, game: GameId, time: number): RewardStep[] =>
  STEPS.map((_, step) => state => countDeed(state, deed, step, time, strengthens(game)))
