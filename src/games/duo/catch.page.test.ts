/*
 * Plays the catching match in a framed copy of the game, from the menu to the stored rewards. The
 * finger is real input to the page, but falling things, the rival's points and the remaining time
 * are written straight into the run, so that chance decides nothing.
 */
import { expect, test } from 'vitest'
import { testGame } from '../../surfaces/test-game'
import type { GameRun } from '../run'
import type { CatchItem, CatchState } from './catch-rules'

const game = testGame()

interface Page {
  Games: { cur: GameRun<CatchState> | null; end(win: boolean): boolean }
}
const run = () => (game.frame.contentWindow as unknown as Page).Games.cur!

/**
 * Starts just above the catching zone: at 0.3 per second it passes 0.86 after about 0.03 seconds
 * and stays catchable for a third of a second.
 */
const falling = (kind: CatchItem['kind'], x: number): CatchItem => ({
  kind,
  x,
  lane: 0,
  y: 0.85,
  vy: 0.3,
  sub: 0,
  rot: 0,
})

test('a finger leads only its own basket, and who has more wins', async () => {
  await game.enter({ mode: 'easy' })
  await game.tap('#nav-games')
  await game.tap('[data-tab=vs]')
  await game.tap('[data-game=fangduell]')
  await game.press('#g-start')
  await game.until('the match', () => run()?.state === 'play' && run().data.t > 0)
  Object.assign(run().data, { items: [], spawn: 99 })
  const width = game.page().querySelector('#gamecanvas')!.clientWidth
  await game.drag('#gamecanvas', [
    [-width / 4, 0],
    [-width * 0.4, 0],
  ])
  // From the middle of the canvas, 0.4 of the width to the left is 0.1.
  await game.until('the basket', () => Math.abs(run().data.bx[0] - 0.1) < 0.02)
  // On the other side the own basket waits at the border
  await game.drag('#gamecanvas', [[width * 0.3, 0]])
  // An exact comparison works because the rules clamp the basket to this very number.
  await game.until('the border', () => run().data.bx[0] === 0.46)
  expect(run().data.bx[1]).toBe(0.75)
  // Both lie right over the basket at the border, so fruit and gold together give 1 + 3 = 4.
  run().data.items = [falling('fruit', 0.46), falling('gold', 0.46)]
  await game.until('both catches', () => run().data.score[0] === 4)
  expect((await game.shown('#fd2-sc')).textContent).toBe('4 : 0')
  run().data.score[1] = 2
  // The score of the run is the sum of both sides, 4 + 2.
  await game.until('the sum', () => run().score === 6)
  run().data.timeLeft = 0.01
  await game.until('the end', () => run().state === 'over')
  expect(game.page().querySelector('.g-change.bad')).toBeNull()
  await game.press('.game-result.win #g-bk')
  await game.shown('#scr-games.on')
  const { best, stats, coins, economy003 } = game.stored()
  // The stored best is the player's own 4, not the sum of 6.
  expect({ best, games: stats.games }).toEqual({ best: { fangduell: { easy: 4 } }, games: 1 })
  expect(coins).toBe(economy003!.gamePaid)
})
