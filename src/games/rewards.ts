import { SPECIES } from '../art/species'
import { addBond } from '../care/rules/purse'
import { clamp, numberOr, own } from '../core/numbers'
import { event } from '../core/seams'
import { t, tx } from '../core/texts'
import { gameCoinsLeft, repeatShare } from '../economy/daily-budget'
import type { PetRecord } from '../state/records'
import { GAMES } from './catalogue'
import type { GameRun } from './run'

/** `coop`: a team reached its goal. Only a loss pays less. */
export type Outcome = 'win' | 'loss' | 'draw' | 'score' | 'coop'

declare module './run' {
  interface GameRun {
    /** What the round itself pays, what it would have paid if won, and how it ended. */
    _gameCoins004?: number
    _gameWinCoins004?: number
    _gameOutcome004?: Outcome
    /** The part of it that the gold coins on the way brought. */
    _snakeGoldCoins004?: number
    /** What challenges from other phones have added so far. */
    _extraGameCoins004?: number
    _extraGameWinCoins004?: number
  }
}

/** The most that one round pays. */
const MOST_COINS = 40
const CONSOLATION = 0.15
const WITHOUT_PET = 0.75
const HALF = 0.5

const whole = (coins: unknown) => Math.max(0, Math.floor(numberOr(coins, 0)))

/** What a round pays for a result worth `coins`: less without the pet, less each time, and nothing beyond the day's sum. */
export function gameCoinReward(id: string, coins: number): number {
  const share = own(GAMES, id)?.petBound === false ? WITHOUT_PET : 1
  const prize = Math.max(0, Math.round(numberOr(coins, 0) * share))
  return Math.min(clamp(Math.round(prize * HALF * repeatShare(id)), 0, MOST_COINS), gameCoinsLeft())
}

/** A lost round pays a consolation. */
export const gameOutcomeCoins = (winCoins: number, outcome: Outcome): number =>
  Math.floor(whole(winCoins) * (outcome === 'loss' ? CONSOLATION : 1))

const isOnline = ({ matchMode }: GameRun) => matchMode === 'live' || matchMode === 'room007'

/** Settles what the round pays, and notes it on the run. The coins themselves are the caller's to give. */
export function gameAwardCoins004(run: GameRun, winCoins: number, outcome: Outcome): number {
  const regular = Math.min(MOST_COINS, whole(winCoins), isOnline(run) ? Infinity : gameCoinsLeft())
  const paid = gameOutcomeCoins(regular, outcome)
  const found = whole((run.data as { goldCount?: number }).goldCount) * (GAMES[run.id].goldBonus ?? 0)
  const gold = (besides: number) =>
    Math.min(found, Math.max(0, Math.min(MOST_COINS, gameCoinsLeft()) - besides))
  run._snakeGoldCoins004 = gold(paid)
  run._gameOutcome004 = outcome
  run._gameWinCoins004 = regular + gold(regular)
  run._gameCoins004 = paid + run._snakeGoldCoins004
  return run._gameCoins004
}

/** A finished round brings more than its result card says. */
export const rewardRaised = event<(run: GameRun, coins: number) => void>()

/**
 * What a challenge from another phone adds to a finished round. A lost one is rounded down once, over everything the
 * round brings, and all of it shares the day's sum.
 */
export function gameAdditionalAwardCoins004(run: GameRun | null, bonus: number, outcome: Outcome): number {
  const regular = whole(bonus)
  if (!run) return gameOutcomeCoins(regular, outcome)
  run._extraGameWinCoins004 = whole(run._extraGameWinCoins004) + regular
  const total = gameOutcomeCoins(whole(run._gameWinCoins004) + run._extraGameWinCoins004, outcome)
  const already = whole(run._gameCoins004) + whole(run._extraGameCoins004)
  const extra = Math.min(Math.max(0, gameCoinsLeft() - already), Math.max(0, total - already))
  run._extraGameCoins004 = whole(run._extraGameCoins004) + extra
  rewardRaised(run, already + extra)
  return extra
}

/** What a finished round does to the pet that played. */
export function applyGamePetEffects(id: string, pet: PetRecord | null): void {
  const game = own(GAMES, id)
  if (!pet || !game?.petBound) return
  const { joy, weight, bond } = game.petEffects
  pet.joy = clamp(pet.joy + joy, 0, 100)
  pet.weight = clamp(pet.weight + weight, 600, 4000)
  if (bond) addBond(pet, bond)
}

export function gameOutcomeTitle004(outcome: Outcome, otherwise: string): string {
  if (outcome === 'loss') return t('g_fail')
  return outcome === 'win' ? t('g_win004') : otherwise
}

export type Falling = 'gold' | 'sock' | 'bomb' | 'fruit'

/** How often what falls from the sky, in percent. */
export const GAME_CHANCE_TABLE: Readonly<Record<string, readonly (readonly [Falling, number])[]>> = {
  easy: [
    ['gold', 9],
    ['sock', 13],
    ['bomb', 0],
    ['fruit', 78],
  ],
  standard: [
    ['gold', 9],
    ['sock', 13],
    ['bomb', 7],
    ['fruit', 71],
  ],
  hard: [
    ['gold', 9],
    ['sock', 20],
    ['bomb', 10],
    ['fruit', 61],
  ],
}

const chancesOf = (difficulty: string) =>
  (own(GAME_CHANCE_TABLE, difficulty) ?? GAME_CHANCE_TABLE.standard).filter(([, share]) => share > 0)

/** What falls for a draw from 0 to 1. */
export function gameChanceKind(difficulty: string, roll: number): Falling {
  const chances = chancesOf(difficulty)
  let sum = 0
  for (const [kind, share] of chances) {
    sum += share
    if (sum > clamp(roll, 0, 1) * 100) return kind
  }
  return chances[chances.length - 1][0]
}

export const gameChanceText = (difficulty: string): string =>
  `${t('chance_title')}: ${chancesOf(difficulty)
    .map(([kind, share]) => `${t(`chance_${kind}`)} ${share} %`)
    .join(' · ')}`

const CARD = { de: 'Karte', en: 'Card' }
const FACE_DOWN = { de: 'verdeckt', en: 'face down' }

/** What a memory card is called for those who listen to the page. */
export function gameMemoryLabel006(
  index: number,
  { sp, open, done }: { sp: string; open: boolean; done: boolean },
): string {
  return `${tx(CARD)} ${index + 1}: ${open || done ? tx(own(SPECIES, sp)?.name) : tx(FACE_DOWN)}`
}
