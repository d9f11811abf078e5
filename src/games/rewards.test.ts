/*
 * Checks what a finished round pays, from the day's ledger in `S` to the notes left on the run,
 * and what it does to the pet. Each test starts at a frozen noon with a default state; `earned`
 * then writes what was already paid and played today, and `run` builds a finished round. Settling
 * a round leaves `gamePaid` as it was.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { Outcome } from '../economy/awards/matches'
import { S, setState } from '../state/game-state'
import { defaultState, load } from '../state/load'
import { installFields } from '../state/test-fields'
import type { GameId } from './catalogue'
import { applyGamePetEffects, gameChanceKind, gameCoinReward, giveExtraCoins, giveGameCoins } from './rewards'
import type { GameRun } from './run'

installFields()

const TODAY = '2026-05-04'

beforeEach(() => {
  // Without a zone the string is read as local time, so noon lies on TODAY wherever the tests run.
  vi.useFakeTimers({ now: new Date(`${TODAY}T12:00:00`) })
  setState(defaultState())
})

const earned = (gamePaid: number, gameRuns: Record<string, number> = {}) => {
  S.economy003 = { gameDate: TODAY, gamePaid, gameRuns }
}
const run = (id: GameId, more: Partial<GameRun> = {}): GameRun => ({
  id,
  score: 0,
  state: 'over',
  data: {},
  ...more,
})

test.each([
  ['the first round of the day', 'fruit', 10, 0, 0, 5],
  ['the fourth', 'fruit', 10, 3, 0, 3],
  ['the eighth', 'fruit', 10, 7, 0, 2],
  ['without the pet', 'memory', 10, 0, 0, 4],
  ['never more than 40', 'fruit', 105, 0, 0, 40],
  ['the rest of the day', 'fruit', 60, 0, 430, 20],
  ['nothing any more', 'fruit', 60, 0, 450, 0],
])('%s pays what it should', (_, game, coins, runs, paid, expected) => {
  earned(paid, { [game]: runs })
  expect(gameCoinReward(game, coins)).toBe(expected)
})

test('yesterday counts for nothing today', () => {
  // The sum is used up, but under another date, so the round pays 5 like the first of a day.
  S.economy003 = { gameDate: '2026-05-03', gamePaid: 450, gameRuns: { fruit: 9 } }
  expect(gameCoinReward('fruit', 10)).toBe(5)
})

test.each(['many', -4])('a save in which a game was played %s times pays for it', runs => {
  const economy003 = { gameDate: TODAY, gamePaid: 0, gameRuns: { fruit: runs } }
  setState(load(JSON.stringify({ ...defaultState(), economy003 })))
  expect(gameCoinReward('fruit', 10)).toBe(5)
})

test.each<[string, number, Outcome, number]>([
  ['a win', 55, 'win', 40],
  ['a loss', 55, 'loss', 6],
  ['a small loss', 6, 'loss', 0],
  ['a loss just worth a coin', 7, 'loss', 1],
  ['a draw', 12.9, 'draw', 12],
  ['nonsense', Number.NaN, 'win', 0],
])('%s is paid by its outcome', (_, prize, outcome, expected) => {
  // The cap comes before the share for a loss: 55 is held to 40, and 15 percent of that is 6.
  expect(giveGameCoins(run('fruit'), prize, outcome)).toBe(expected)
})

test('a fixed prize ends with the sum of the day, an online match does not', () => {
  earned(430)
  expect(giveGameCoins(run('c4'), 22, 'win')).toBe(20)
  expect(giveGameCoins(run('c4', { matchMode: 'live' }), 22, 'win')).toBe(22)
})

test('gold coins lift no round above its share', async () => {
  ;(await import('./solo/snake')).install()
  const snake = run('pfotenschlange', { data: { goldCount: 3 } })
  expect([giveGameCoins(snake, 30, 'win'), snake._snakeGoldCoins004]).toEqual([40, 10])
  expect(giveGameCoins(snake, 30, 'loss')).toBe(19)
  expect(snake._gameWinCoins004).toBe(40)
})

test('a challenge adds to what the round has brought, within the day', () => {
  const won = run('fruit')
  giveGameCoins(won, 20, 'win')
  expect(giveExtraCoins(won, 25, 'win')).toBe(25)
  earned(420)
  const late = run('fruit')
  giveGameCoins(late, 20, 'win')
  // Of the 30 left today the run has already noted 20, so only 10 of the 25 still fit.
  expect(giveExtraCoins(late, 25, 'win')).toBe(10)
  earned(0)
  const lost = run('fruit')
  giveGameCoins(lost, 20, 'loss')
  // Rounded once over both prizes: 15 percent of 30 gives 4, less the 3 that the round itself
  // paid.
  expect(giveExtraCoins(lost, 10, 'loss')).toBe(Math.floor(30 * 0.15) - 3)
})

test.each([
  ['easy', 0.9, 'fruit'],
  ['standard', 0.25, 'bomb'],
  ['hard', 0.085, 'gold'],
  ['hard', 0.28, 'sock'],
  ['unheard of', 0.25, 'bomb'],
  ['standard', 1, 'fruit'],
])('on %s a draw of %f lets a %s fall', (difficulty, roll, kind) => {
  // Shares add up until the sum passes the draw: standard at 0.25 goes 9, 22, 29 and stops at the
  // bomb. A draw of 1 passes no sum and takes the last entry.
  expect(gameChanceKind(difficulty, roll)).toBe(kind)
})

test('a round does the pet good, and only that pet that played', () => {
  const pet = { joy: 90, weight: 610, bond: 0, bondLvl: 1 } as Parameters<typeof applyGamePetEffects>[1]
  applyGamePetEffects('boop', pet)
  expect(pet).toMatchObject({ joy: 90, weight: 610, bond: 0 })
  applyGamePetEffects('fruit', pet)
  expect(pet).toMatchObject({ joy: 100, weight: 600, bond: 3 })
})
