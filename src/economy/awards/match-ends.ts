import { battleScar } from '../../care/rules/needs'
import { PetNutritionCore } from '../../care/rules/nutrition'
import { clamp, isFiniteNumber, numberOr } from '../../core/numbers'
import { GAMES, type GameId } from '../../games/catalogue'
import { gainKxp } from '../../games/combat/battle-level'
import { countFight, DUEL_KXP, freshLeagues, leagueOf, takeDuelToken } from '../../games/combat/league'
import { writeDown } from '../../garden/diary'
import { weekKey } from '../../garden/weekly-quests'
import { count, earnCoins } from '../../state/counters'
import { MODE } from '../../state/difficulty'
import type { GameState } from '../../state/game-state'
import type { PetRecord } from '../../state/records'
import { recordRound } from '../daily-budget'
import { type Award, active, award, gamePrize, keepBest, MOST_COINS, type Round } from './matches'

// Matches with a prize of their own: they pay first, and are settled against what was before.

/** Coins for a won match, and whether they are cut like those of a round alone. */
const PRIZES: Partial<Record<GameId, [coins: number, cut?: true]>> = {
  arena: [22],
  c4: [12],
  race: [14],
  cards: [16, true],
  pairs2: [15, true],
  wurfbude: [15],
  turmbau: [15, true],
}

const TEAM = 1.5

/** Whether a game has a prize of its own. */
export const hasPrize = (id: GameId): boolean => Object.hasOwn(PRIZES, id)

export interface Match extends Pick<Round, 'id' | 'outcome' | 'difficulty'> {
  /** Fought in a team, which pays more. */
  team?: boolean
}

function matchPrize(state: GameState, { id, difficulty, team }: Match, time: number): number {
  const [coins, cut] = PRIZES[id] ?? [0]
  const prize = Math.round(coins * MODE[difficulty].pay * (team ? TEAM : 1))
  return cut ? gamePrize(state, id, prize, time) : prize
}

/** Pays and counts a match; `limit` is all that may still be paid today. */
export function payPrize(state: GameState, match: Match, time: number, limit?: number): Award {
  const paid = award(state, match, matchPrize(state, match, time), time, limit)
  earnCoins(state, paid.coins)
  count(state, 'games')
  return paid
}

/** Gives one of the week's duel tokens; false when all were won. */
export function earnDuelToken(state: GameState, time: number): boolean {
  const won = takeDuelToken(state.duelMk, weekKey(time))
  if (won) state.marken++
  return won
}

/** What of a fight in the arena its reward depends on. */
export interface FightEnd {
  won: boolean
  boss: boolean
  /** Fought in the open league. */
  open: boolean
  /** The places in the family of all that have fought together for the player. */
  team?: readonly (number | null | undefined)[]
  winner: { name: string; hp: number }
}

/** The own pets that have fought; a random ally is nobody's. */
export function fighters(state: GameState, { team }: Pick<FightEnd, 'team'>): PetRecord[] {
  const places = team ?? [state.activeIdx ?? 0]
  return [...new Set(places.flatMap(place => state.pets[place ?? -1] ?? []))]
}

/** Counts a duel of the own pet, whatever it was played with. */
export function countDuel({ stats }: GameState, won: boolean): void {
  stats.duelWins = numberOr(stats.duelWins, 0) + Number(won)
  stats.duelStreak = won ? numberOr(stats.duelStreak, 0) + 1 : 0
  stats.duelStreakMax = Math.max(numberOr(stats.duelStreakMax, 0), stats.duelStreak)
}

/** Everything besides its prize that a fight changes for good. */
export function honourFight(state: GameState, end: FightEnd, time: number): void {
  const { won, boss, open, winner } = end
  if (!boss) {
    state.arenaLiga ??= freshLeagues()
    countFight(state.arenaLiga, leagueOf(open), won)
  }
  countDuel(state, won)
  const token = won && earnDuelToken(state, time)
  for (const pet of fighters(state, end)) {
    pet.joy = clamp(pet.joy + 14, 0, 100)
    PetNutritionCore.applyBond(pet, 3, state)
    if (token) gainKxp(pet, DUEL_KXP)
  }
  battleScar(active(state), won, time)
  writeDown(state, won ? 'duel' : 'duel_lose', { p: winner.name, a: winner.hp, b: 0 }, time)
}

const FIELDS = ['joy', 'weight', 'bond', 'klv', 'kxp'] as const
type Fields = Record<(typeof FIELDS)[number], number>

/** What the end of a match may change. */
export interface Before {
  coins: number
  games: number
  petId: string | null
  fields: Fields | null
}

export function beforeEnd(state: GameState): Before {
  const { coins, stats } = state
  const pet = active(state)
  return {
    coins,
    games: numberOr(stats.games, 0),
    petId: pet?.id ?? null,
    fields: pet ? (Object.fromEntries(FIELDS.map(name => [name, numberOr(pet[name], 0)])) as Fields) : null,
  }
}

/** The pet's values land where they were, and what the game does to it, however often an ending touched them. */
function settlePet(pet: PetRecord, before: Fields, id: GameId): void {
  const { joy, weight, bond, kxp } = GAMES[id].petEffects
  pet.joy = clamp(before.joy + joy, 0, 100)
  pet.weight = clamp(before.weight + weight, 600, 4000)
  pet.bond = Math.max(0, before.bond + bond)
  // Battle experience that the ending has given, and the levels that came of it, stay
  if (pet.klv === before.klv && pet.kxp === before.kxp) gainKxp(pet, kxp)
}

/** No round brings more than its share; an ending that gave more is corrected. */
function settleCoins(state: GameState, { coins }: Before): number {
  const gained = Math.max(0, state.coins - coins)
  const booked = Math.min(MOST_COINS, gained)
  state.coins -= gained - booked
  state.stats.coinsEarned = Math.max(0, numberOr(state.stats.coinsEarned, 0) - (gained - booked))
  return booked
}

/** Puts in order what the end of a match has left behind, and books its coins; answers them. */
export function bookMatchEnd(
  state: GameState,
  { id, score, coins }: { id: GameId; score: number; coins?: number },
  before: Before,
  time: number,
): number {
  keepBest(state, id, score)
  state.stats.games = before.games + 1
  const pet = state.pets.find(other => other?.id === before.petId)
  if (pet && before.fields) settlePet(pet, before.fields, id)
  const booked = isFiniteNumber(coins) ? coins : settleCoins(state, before)
  recordRound(state, id, booked, time)
  return booked
}
