import { PetNutritionCore } from '../../care/rules/nutrition'
import { clamp, isCount, numberOr, own } from '../../core/numbers'
import { todayStr } from '../../core/time'
import { GAMES, type GameId, prizeOf } from '../../games/catalogue'
import type { RoundFacts } from '../../games/run'
import { isSummer } from '../../sky/season'
import { count, earnCoins } from '../../state/counters'
import { isMode, MODE } from '../../state/difficulty'
import type { GameState, ModeId } from '../../state/game-state'
import type { PetRecord } from '../../state/records'
import { gameCoinsLeft, recordRound, repeatShare } from '../daily-budget'

// What a finished round is worth. The game that has just ended and a reward that arrives late ask the same rules.

/** `coop`: a team reached its goal. Only a loss pays less. */
export type Outcome = 'win' | 'loss' | 'draw' | 'score' | 'coop'

export interface Round {
  id: GameId
  score: number
  outcome: Outcome
  /** The one that was played, which may be a partner's. */
  difficulty: ModeId
  data?: RoundFacts
}

/** The most that one round pays. */
export const MOST_COINS = 40
const CONSOLATION = 0.15
const WITHOUT_PET = 0.75
const HALF = 0.5
/** Coins for points are held between these; a perfect round brings some more. */
const [LEAST, MOST, PERFECT] = [2, 90, 15]
const SUMMER = 0.1

export const wholeCoins = (coins: unknown) => Math.max(0, Math.floor(numberOr(coins, 0)))

/** What a result worth `coins` pays: less without the pet, less each time, and nothing beyond the day's sum. */
export function gamePrize(state: GameState, id: string, coins: number, time: number): number {
  const share = own(GAMES, id)?.petBound === false ? WITHOUT_PET : 1
  const prize = Math.max(0, Math.round(numberOr(coins, 0) * share))
  const paid = clamp(Math.round(prize * HALF * repeatShare(state, id, time)), 0, MOST_COINS)
  return Math.min(paid, gameCoinsLeft(state, time))
}

/** A lost round pays a consolation. */
export const outcomeCoins = (winCoins: number, outcome: Outcome): number =>
  Math.floor(wholeCoins(winCoins) * (outcome === 'loss' ? CONSOLATION : 1))

export interface Award {
  coins: number
  /** What it would have been if won. */
  winCoins: number
  /** The part that the gold coins on the way have brought. */
  gold: number
}

/** What is paid in the end; `limit` is all that may still be paid. */
export function award(
  state: GameState,
  { id, outcome, data }: Pick<Round, 'id' | 'outcome' | 'data'>,
  prize: number,
  time: number,
  limit = gameCoinsLeft(state, time),
): Award {
  const regular = Math.min(MOST_COINS, wholeCoins(prize), limit)
  const paid = outcomeCoins(regular, outcome)
  const found = wholeCoins(data?.goldCount) * (GAMES[id].goldBonus ?? 0)
  const goldBesides = (coins: number) =>
    clamp(Math.min(MOST_COINS, gameCoinsLeft(state, time)) - coins, 0, found)
  const gold = goldBesides(paid)
  return { coins: paid + gold, winCoins: regular + goldBesides(regular), gold }
}

/** Where the score alone doesn't say whether a round was perfect. */
const PERFECT_BY: Partial<Record<GameId, (data: RoundFacts) => boolean>> = {
  memory: ({ perfect }) => Boolean(perfect),
  pfotenlotse: ({ collectsRemaining }) => collectsRemaining === 0,
  kuschelordnung: ({ errors }) => errors === 0,
  gluehwuermchentakt: ({ hits, total }) => isCount(hits) && hits === total,
  pfotenaufstieg: ({ landings = 0 }) => landings >= 25,
}

const isPerfect = ({ id, score, data = {} }: Round) =>
  PERFECT_BY[id]?.(data) ?? score >= prizeOf(id).perfectFrom

/** What the score is worth in coins, before everything that limits them. */
export const rawPrize = ({ id, score, difficulty }: Pick<Round, 'id' | 'score' | 'difficulty'>): number =>
  score > 0 ? Math.round(clamp(score * prizeOf(id).factor * MODE[difficulty].pay, LEAST, MOST)) : 0

export interface Stars {
  star?: boolean
  /** The first half of a star. */
  starProgress?: boolean
}

/** Every second game that is played perfectly for the first time on its day brings a star. */
function countPerfect(state: GameState, id: GameId, time: number): Stars {
  count(state, 'perfects')
  const date = todayStr(time)
  if (state.perfDay?.date !== date) state.perfDay = { date, g: {} }
  if (state.perfDay.g[id]) return {}
  state.perfDay.g[id] = 1
  if (!state.perfectStarCarry0032) {
    state.perfectStarCarry0032 = 1
    return { starProgress: true }
  }
  state.perfectStarCarry0032 = 0
  state.stars++
  return { star: true }
}

/** The best score of a game, at the player's own difficulty. */
export const bestOf = ({ best, mode }: GameState, id: string): number =>
  numberOr(own(own(best, id) ?? {}, mode), 0)

/** Keeps a score that is better than all before. */
export function keepBest(state: GameState, id: GameId, score: number): boolean {
  if (!(score > bestOf(state, id))) return false
  state.best[id] = { ...state.best[id], [state.mode]: score }
  return true
}

export interface RoundPay extends Award, Stars {
  /** What the round was worth, before everything that limits coins, and what of it a perfect round and summer add. */
  raw: number
  perfect: number
  summer: number
  /** A new best score. */
  nb: boolean
}

/** Pays a round that has ended by its score. */
export function payRound(state: GameState, round: Round, time: number): RoundPay {
  const wasPerfect = isPerfect(round)
  const stars = wasPerfect ? countPerfect(state, round.id, time) : {}
  const perfect = wasPerfect ? PERFECT : 0
  const raw = rawPrize(round) + perfect
  const summer = isSummer(time) ? Math.round(raw * SUMMER) : 0
  const paid = award(state, round, gamePrize(state, round.id, raw + summer, time), time)
  const nb = keepBest(state, round.id, round.score)
  earnCoins(state, paid.coins)
  return { ...paid, ...stars, raw, perfect, summer, nb }
}

/** The active pet of any state: the first, where a save from outside names none. */
export const active = ({ pets, activeIdx }: GameState): PetRecord | null => pets[activeIdx ?? 0] ?? null

/** What a finished round does to the pet that played. */
export function treatPet(state: GameState, pet: PetRecord | null, id: string): void {
  const game = own(GAMES, id)
  if (!pet || !game?.petBound) return
  const { joy, weight, bond } = game.petEffects
  pet.joy = clamp(pet.joy + joy, 0, 100)
  pet.weight = clamp(pet.weight + weight, 600, 4000)
  PetNutritionCore.applyBond(pet, bond, state)
}

/** How a match on two phones has ended, as both have agreed. */
export interface MatchResult {
  game: GameId
  /** The seat that has won; null for a draw. */
  winner?: number | null
  /** Both have played together, and whether they have made it. */
  coop?: boolean
  success?: boolean | null
  score?: number
  scores?: readonly number[]
  /** The difficulty at which it was played. */
  mode?: string
}

export function matchOutcome({ coop, success, winner = null }: MatchResult, seat: number): Outcome {
  if (coop) return success === false ? 'loss' : 'coop'
  return winner === null ? 'draw' : winner === seat ? 'win' : 'loss'
}

/** A match as the ledger knows it: on two phones by its own id, in a room by its receipt. */
interface Booked {
  /** To servers and saves 'legacy' is a match on two phones, as they are played today, and 'room007' one in a room. */
  family: 'legacy' | 'room007'
  seat: number
  original: { matchId?: string; receipt?: string }
}

/** The name under which the ledger keeps that a seat was paid for a match. */
export const matchKey = ({ family, seat, original: { matchId, receipt } }: Booked): string =>
  family === 'legacy' ? `live:${matchId}:${seat}` : `room007:${receipt}:${seat ? `seat-${seat}` : 'host'}`

const MATCH_PRIZE = 12
const DRAW = 0.75

/** Pays, counts and books a match on two phones for the player of one seat; answers the coins. */
export function payMatch(state: GameState, result: MatchResult, seat: number, time: number): number {
  const { game, mode, scores, score } = result
  const difficulty = isMode(mode) ? mode : 'standard'
  const prize = gamePrize(state, game, Math.round(MATCH_PRIZE * MODE[difficulty].pay), time)
  const outcome = matchOutcome(result, seat)
  const coins = outcome === 'draw' ? Math.round(prize * DRAW) : outcomeCoins(prize, outcome)
  earnCoins(state, coins)
  count(state, 'games')
  recordRound(state, game, coins, time)
  const points = numberOr(scores?.[seat] || score, 0)
  const best = own(state.best, game)
  state.best[game] = { ...best, [difficulty]: Math.max(best?.[difficulty] ?? 0, points) }
  const pet = active(state)
  if (pet) {
    const { joy, weight, bond, kxp } = GAMES[game].petEffects
    pet.joy = clamp(pet.joy + joy, 0, 100)
    pet.weight = clamp(pet.weight + weight, 600, 4000)
    pet.bond = Math.max(0, pet.bond + bond)
    pet.kxp = Math.max(0, pet.kxp + kxp)
  }
  return coins
}
