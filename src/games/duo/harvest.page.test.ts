/*
 * Plays a harvest for two in a page, with drumming fingers on the canvas and fruit laid right
 * above the baskets. The run's live data are changed in between, so that neither chance nor the
 * full minute decides how the test goes.
 */
import { expect, test } from 'vitest'
import { testGame } from '../../surfaces/test-game'
import type { GameRun } from '../run'
import type { HarvestState } from './harvest-rules'

const game = testGame()

interface Page {
  Games: { cur: GameRun<HarvestState>; open(id: string): void; _nextMatchMode: string }
}

test('a finger leads the basket of its zone, and both score together', async () => {
  await game.enter({})
  const { Games } = game.frame.contentWindow as unknown as Page
  await game.until('the games', () => Games)
  Games._nextMatchMode = 'test-harness'
  Games.open('harvest2')
  Games.cur.matchMode = 'test-harness'
  Games._nextMatchMode = ''
  await game.press('#g-start')
  const run = await game.until('the round', () => Games.cur.state === 'play' && Games.cur)
  const { data } = run
  // The next thing would fall after 99 seconds, longer than a round lasts, so only the fruit set
  // below can score.
  Object.assign(data, { spawn: 99, items: [] })
  await game.drum('#gamecanvas', 1, 0, -100, 150)
  await game.until('the lower basket', () => data.bx[1] < 0.3)
  expect(data.bx[0]).toBe(0.5)
  await game.drum('#gamecanvas', 1, 0, 100, -150)
  await game.until('the upper basket', () => data.bx[0] > 0.7)
  // Just above the catching band, which begins at 0.86: at speed 0.3 it gets there in about 0.03
  // seconds.
  const fruit = { kind: 'fruit' as const, sub: 0, rot: 0, y: 0.85, vy: 0.3 }
  data.items = [
    { ...fruit, zone: 0, x: data.bx[0] },
    { ...fruit, zone: 1, x: data.bx[1] },
  ]
  await game.until('both catches', () => run.score === 2)
  // The next step uses up the clock, and with hearts left that is a win.
  data.timeLeft = 0.01
  await game.until('the end', () => run.state === 'over')
  expect(run.win).toBe(true)
  await game.shown('.game-result')
})
