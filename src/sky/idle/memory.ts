import { isPlainMap } from '../../core/numbers'
import { todayStr } from '../../core/time'
import { addFields, ifLike } from '../../state/fields'
import { S } from '../../state/game-state'
import { markDirty } from '../../state/save'

export interface Answer {
  /** The question, and the key of the chosen answer. */
  id: string
  ans: string
  /** The date at Greenwich, 2026-03-07. */
  day: string
}

declare module '../../state/game-state' {
  interface GameState {
    /** What the pet dug up today. */
    dig?: { d: string; n: number }
    /** What the player has told the pet. */
    qa: { last?: Answer }
  }
}

/** So many treasures lie in the ground on one day. */
export const MOST_FINDS = 3

export const findsToday = (): number => (S?.dig?.d === todayStr() ? S.dig.n : 0)

export function countFind(): void {
  S.dig = { d: todayStr(), n: findsToday() + 1 }
  markDirty()
}

export const utcDay = () => new Date().toISOString().slice(0, 10)

export function rememberAnswer(id: string, ans: string): void {
  S.qa.last = { id, ans, day: utcDay() }
  markDirty()
}

const answer = ifLike<Answer>({ id: '', ans: '', day: '' })

export function install(): void {
  addFields({
    dig: { repair: ifLike({ d: '', n: 0 }), shared: 79 },
    qa: {
      fresh: () => ({}),
      repair(found) {
        const qa = isPlainMap(found) ? found : {}
        const last = answer(qa.last)
        if (!last) delete qa.last
        return qa
      },
      shared: 42,
    },
  })
}
