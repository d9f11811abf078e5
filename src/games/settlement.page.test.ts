/*
 * Checks in a real page how the ending of an engine is settled. Each test gives the page a race of
 * its own, whose `finish` pays in the way the test passes in, and wraps it before the round is
 * opened and started. What the player owns, the pet and the stored game then show what was booked.
 */
import { expect, test } from 'vitest'
import type { GameState } from '../state/game-state'
import { testGame } from '../surfaces/test-game'
import type { GameRun } from './run'

const game = testGame()

interface Page {
  S: GameState
  Games: { cur: GameRun | null; open(id: string): boolean; start(): boolean }
  GAMEIMPL: Record<string, Record<string, (run: GameRun, ...rest: unknown[]) => unknown>>
  GameSettlement003: { wrap(id: string, name: string): void }
  addCoins(coins: number): void
}
const page = () => game.frame.contentWindow as unknown as Page

/** A game whose engine ends by itself, as some do: it pays, counts and changes the pet in its own way. */
async function play(pay: (run: GameRun) => void) {
  await game.enter({ pets: [{ id: 'a', species: 'mopsi', name: 'Lotta', joy: 50, bondLvl: 1 }] })
  await game.until('the games', () => page().GAMEIMPL)
  const { GAMEIMPL, Games, GameSettlement003, S, addCoins } = page()
  let calls = 0
  GAMEIMPL.race = {
    init() {},
    finish(run, distance) {
      // Leaves the count of games as it is, by which the settlement knows that nothing has ended
      // and lets a later call pay.
      if (distance === 0) return false
      calls++
      run.score = Number(distance)
      pay(run)
      S.stats.games++
      S.pets[0].joy = 3
      return 'shown'
    },
  }
  GameSettlement003.wrap('race', 'finish')
  // Wrapping twice must change nothing: an inner wrapper would find the run already taken by the
  // outer one, return false, and the ending would never run.
  GameSettlement003.wrap('race', 'finish')
  Games.open('race')
  Games.start()
  const run = Games.cur!
  const finish = (distance: number) => GAMEIMPL.race.finish(run, distance)
  return { run, finish, addCoins, S, calls: () => calls }
}

test('an ending of an engine pays once, and does the pet what it should', async () => {
  const { run, finish, addCoins, S, calls } = await play(ended => {
    Object.assign(ended, { _gameCoins004: 7 })
    addCoins(7)
  })
  expect(finish(0)).toBe(false)
  expect([finish(321), finish(400)]).toEqual(['shown', false])
  expect(calls()).toBe(1)
  // The 12 points are added to the 50 from before the ending; the 3 that the engine wrote is
  // dropped.
  expect(S.pets[0].joy).toBeCloseTo(62, 0)
  // Five points of battle experience lead from the first level to the third
  expect(S.pets[0]).toMatchObject({ klv: 3, kxp: 0 })
  expect(game.stored()).toMatchObject({
    coins: 7,
    best: { race: { standard: 321 } },
    stats: { games: 1 },
    economy003: { gamePaid: 7, gameRuns: { race: 1 } },
  })
  expect(Object.keys(game.stored().tx.matches)).toEqual([run.runId])
})

test('an ending that gives too much is corrected', async () => {
  const { finish, addCoins, S } = await play(() => addCoins(55))
  finish(9)
  // Of the 55 coins 15 are taken back, in the purse and in both sums alike.
  expect([S.coins, S.stats.coinsEarned, S.economy003!.gamePaid]).toEqual([40, 40, 40])
})
