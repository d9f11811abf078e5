import { SPECIES } from '../art/species'
import { rewarded } from '../care/rules/purse'
import { clamp, own } from '../core/numbers'
import { event } from '../core/seams'
import { t, tx } from '../core/texts'
import { now } from '../core/time'
import {
  type Award,
  award,
  gamePrize,
  type Outcome,
  outcomeCoins,
  treatPet,
  wholeCoins,
} from '../economy/awards/matches'
import { roundFacts } from '../economy/awards/solo-results'
import { gameCoinsLeft } from '../economy/daily-budget'
import { S } from '../state/game-state'
import type { PetRecord } from '../state/records'
import type { GameRun } from './run'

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

/** What a round pays for a result worth `coins`: less without the pet, less each time, and nothing beyond the day's sum. */
export const gameCoinReward = (id: string, coins: number): number => gamePrize(S, id, coins, now())

const isOnline = ({ matchMode }: GameRun) => matchMode === 'live' || matchMode === 'room007'

/** Notes on the run what it pays. */
export function noteAward(run: GameRun, { coins, winCoins, gold }: Award, outcome: Outcome): void {
  run._snakeGoldCoins004 = gold
  run._gameOutcome004 = outcome
  run._gameWinCoins004 = winCoins
  run._gameCoins004 = coins
}

/** Settles what the round pays, and notes it on the run. The coins themselves are the caller's to give. */
export function giveGameCoins(run: GameRun, winCoins: number, outcome: Outcome): number {
  const round = { id: run.id, outcome, data: roundFacts(run) }
  const paid = award(S, round, winCoins, now(), isOnline(run) ? Infinity : undefined)
  noteAward(run, paid, outcome)
  return paid.coins
}

/** A finished round brings more than its result card says. */
export const rewardRaised = event<(run: GameRun, coins: number) => void>()

/**
 * What a challenge from another phone adds to a finished round. A lost one is rounded down once, over everything the
 * round brings, and all of it shares the day's sum.
 */
export function giveExtraCoins(run: GameRun | null, bonus: number, outcome: Outcome): number {
  const regular = wholeCoins(bonus)
  if (!run) return outcomeCoins(regular, outcome)
  run._extraGameWinCoins004 = wholeCoins(run._extraGameWinCoins004) + regular
  const total = outcomeCoins(wholeCoins(run._gameWinCoins004) + run._extraGameWinCoins004, outcome)
  const already = wholeCoins(run._gameCoins004) + wholeCoins(run._extraGameCoins004)
  const extra = Math.min(Math.max(0, gameCoinsLeft(S, now()) - already), Math.max(0, total - already))
  run._extraGameCoins004 = wholeCoins(run._extraGameCoins004) + extra
  rewardRaised(run, already + extra)
  return extra
}

/** What a finished round does to the pet that played. */
export const applyGamePetEffects = (id: string, pet: PetRecord | null): void =>
  rewarded([pet], () => treatPet(S, pet, id))

export function outcomeTitle(outcome: Outcome, otherwise: string): string {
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
export function memoryLabel(
  index: number,
  { sp, open, done }: { sp: string; open: boolean; done: boolean },
): string {
  return `${tx(CARD)} ${index + 1}: ${open || done ? tx(own(SPECIES, sp)?.name) : tx(FACE_DOWN)}`
}
