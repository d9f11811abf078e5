import { own } from '../core/numbers'
import type { GameState } from '../state/game-state'

/** The games that count as different ones. */
const CONTENT_GAMES042 =
  'fruit bubble memory simon boop lr duel arena c4 race cards starchain cloudtandem harvest2 boop2 lr2 fangduell pairs2 wurfbude turmbau pfotenlotse kuschelordnung gluehwuermchentakt pfotenaufstieg petpong bombengarten pfotenflitz pfotenschlange'.split(
    ' ',
  )

/** What one must reach in a game to be good at it: easy, standard, hard. */
const CONTENT_SCORES042: Readonly<Record<string, readonly [number, number, number]>> = {
  fruit: [40, 40, 40],
  bubble: [15, 15, 15],
  simon: [8, 8, 8],
  boop: [25, 25, 25],
  lr: [5, 5, 5],
  kuschelordnung: [12, 20, 28],
  gluehwuermchentakt: [18, 24, 30],
  pfotenschlange: [20, 20, 20],
}

export interface GamePerformance {
  rounds: number
  variety: number
  mastery: number
  targets: { game: string; target: number; best: number }[]
}

/** How much and how well somebody has played, at the difficulty of the state. */
export function performanceOf({ best, mode, stats }: GameState): GamePerformance {
  const bestOf = (game: string) => {
    const score = own((own(best, game) ?? {}) as Record<string, unknown>, mode)
    return Number.isSafeInteger(score) && (score as number) > 0 ? (score as number) : 0
  }
  const level = Math.max(0, ['easy', 'standard', 'hard'].indexOf(mode))
  const targets = Object.entries(CONTENT_SCORES042).map(([game, goals]) => ({
    game,
    target: goals[level],
    best: bestOf(game),
  }))
  return {
    rounds: Math.max(0, Math.floor(Number(stats?.games) || 0)),
    variety: CONTENT_GAMES042.filter(game => bestOf(game) > 0).length,
    mastery: targets.filter(({ target, best: reached }) => reached >= target).length,
    targets,
  }
}
