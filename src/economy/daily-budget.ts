import { clamp, isPlainMap, numberOr, type PlainMap } from '../core/numbers'
import { now, todayStr } from '../core/time'
import { Zibbo003 } from '../state/contract'
import { addFields, counts, like } from '../state/fields'
import { type GameState, S } from '../state/game-state'

/** What minigames have paid on one day. */
interface GameEarnings {
  gameDate: string
  gamePaid: number
  /** Rounds of each game. */
  gameRuns: Record<string, number>
}

declare module '../state/game-state' {
  interface GameState {
    economy003?: GameEarnings
  }
}

declare module '../state/contract' {
  interface Contract {
    recordGameReward: typeof recordGameReward
  }
}

/** All that minigames on this phone pay in a day. */
export const DAILY_GAME_COINS = 450

/** A game that is played again and again pays less: the share from this round of the day on. */
const REPEATS: [from: number, share: number][] = [
  [7, 0.3],
  [3, 0.6],
  [-Infinity, 1],
]

/** The book of a day; a new day begins a new one. */
function earningsOn(state: GameState, time: number): GameEarnings {
  const day = todayStr(time)
  if (state.economy003?.gameDate !== day) state.economy003 = { gameDate: day, gamePaid: 0, gameRuns: {} }
  return state.economy003
}

export const gameCoinsLeft = (state: GameState, time: number): number =>
  clamp(DAILY_GAME_COINS - earningsOn(state, time).gamePaid, 0, DAILY_GAME_COINS)

export function repeatShare(state: GameState, game: string, time: number): number {
  const runs = earningsOn(state, time).gameRuns[game] ?? 0
  return REPEATS.find(([from]) => runs >= from)![1]
}

/** Books a finished round. */
export function recordRound(state: GameState, game: string, coins: number, time: number): void {
  const book = earningsOn(state, time)
  book.gameRuns[game] = (book.gameRuns[game] ?? 0) + 1
  book.gamePaid = Math.min(DAILY_GAME_COINS, book.gamePaid + Math.max(0, Math.round(numberOr(coins, 0))))
}

const recordGameReward = (game: string, coins: number) => recordRound(S, game, coins, now())

function keepEarnings(found: unknown): GameEarnings {
  const book: PlainMap = isPlainMap(found) ? found : {}
  return {
    ...book,
    gameDate: like(book.gameDate, ''),
    gamePaid: Math.max(0, Math.floor(numberOr(Number(book.gamePaid), 0))),
    gameRuns: counts(book.gameRuns),
  }
}

export function install(): void {
  addFields({ economy003: { upkeep: keepEarnings, shared: 51 } })
  Object.assign(Zibbo003, { recordGameReward })
}
