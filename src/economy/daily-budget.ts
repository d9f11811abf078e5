import { clamp, isPlainMap, numberOr, type PlainMap } from '../core/numbers'
import { todayStr } from '../core/time'
import { Zibbo003 } from '../state/contract'
import { addFields, like } from '../state/fields'
import { S } from '../state/game-state'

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
const DAILY_GAME_COINS = 450

/** A game that is played again and again pays less: the share from this round of the day on. */
const REPEATS: [from: number, share: number][] = [
  [7, 0.3],
  [3, 0.6],
  [0, 1],
]

/** Today's book; a new day begins a new one. */
function earningsToday(): GameEarnings {
  const today = todayStr()
  if (S.economy003?.gameDate !== today) S.economy003 = { gameDate: today, gamePaid: 0, gameRuns: {} }
  return S.economy003
}

export const gameCoinsLeft = (): number =>
  clamp(DAILY_GAME_COINS - earningsToday().gamePaid, 0, DAILY_GAME_COINS)

export function repeatShare(game: string): number {
  const runs = earningsToday().gameRuns[game] ?? 0
  return REPEATS.find(([from]) => runs >= from)![1]
}

/** Books a finished round. */
export function recordGameReward(game: string, coins: number): void {
  const book = earningsToday()
  book.gameRuns[game] = (book.gameRuns[game] ?? 0) + 1
  book.gamePaid = Math.min(DAILY_GAME_COINS, book.gamePaid + Math.max(0, Math.round(numberOr(coins, 0))))
}

function keepEarnings(found: unknown): GameEarnings {
  const book: PlainMap = isPlainMap(found) ? found : {}
  return {
    ...book,
    gameDate: like(book.gameDate, ''),
    gamePaid: Math.max(0, Math.floor(numberOr(Number(book.gamePaid), 0))),
    gameRuns: like(book.gameRuns, {}),
  }
}

export function install(): void {
  addFields({ economy003: { upkeep: keepEarnings, shared: 51 } })
  Object.assign(Zibbo003, { recordGameReward })
}
