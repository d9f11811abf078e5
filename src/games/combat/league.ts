import { isPlainMap } from '../../core/numbers'
import { addFields, like } from '../../state/fields'

/** Fair fights, in which nobody is more than a few levels ahead, and open ones. */
type LeagueId = 'ged' | 'offen'

interface Tally {
  /** Fights won and lost. */
  w: number
  l: number
}

type LeagueRecord = Record<LeagueId, Tally>

declare module '../../state/game-state' {
  interface GameState {
    arenaLiga?: LeagueRecord
    /** The duel tokens earned in a week. */
    duelMk: { wk: string; n: number }
  }
}

/** So many duel tokens can be won in a week. */
const WEEKLY_TOKENS = 3

/** The battle experience that comes with a duel token. */
export const DUEL_KXP = 20

export const freshLeagues = (): LeagueRecord => ({ ged: { w: 0, l: 0 }, offen: { w: 0, l: 0 } })

export const leagueOf = (open: boolean): LeagueId => (open ? 'offen' : 'ged')

export function countFight(record: LeagueRecord, league: LeagueId, won: boolean): void {
  record[league][won ? 'w' : 'l']++
}

/** Takes one of the week's duel tokens; false when there is none left. */
export function takeDuelToken(taken: { wk: string; n: number }, week: string): boolean {
  if (taken.wk !== week) Object.assign(taken, { wk: week, n: 0 })
  if (taken.n >= WEEKLY_TOKENS) return false
  taken.n++
  return true
}

export function install(): void {
  addFields({
    duelMk: { fresh: () => ({ wk: '', n: 0 }), shared: 47 },
    arenaLiga: { repair: found => (isPlainMap(found) ? like(found, freshLeagues()) : undefined), shared: 81 },
  })
}
