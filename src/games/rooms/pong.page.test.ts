/*
 * Plays one match against the computer in the running page: it steers by touch, then sets up a
 * paddle hit and a last goal by writing into the live state. The waits let the game's own ticks
 * carry out each step.
 */
import { expect, test } from 'vitest'
import { testGame } from '../../surfaces/test-game'
import type { GameRun } from '../run'
import type { PongState } from './pong-rules'

const game = testGame()

interface Page {
  Games: { cur: GameRun<PongState> | null }
}
const run = () => (game.frame.contentWindow as unknown as Page).Games.cur!

test('a finger leads the paw, the egg bounces off it, and the seventh goal ends the match', async () => {
  await game.enter({})
  await game.tap('#nav-games')
  await game.tap('[data-tab=vs]')
  await game.tap('[data-game=petpong]')
  await game.press('#g-start')
  await game.until('the round', () => run().state === 'play' && run().data.time > 0)
  expect(run()._bot043?.seed).toBeGreaterThan(0)
  await game.drag('#gamecanvas', [
    [0, 40],
    [0, 400],
  ])
  // The drag ends below the reachable range, so the target stops at 1 - 0.12, half a paddle from
  // the edge.
  expect(run().data.players[0].target).toBe(0.88)
  await game.until('the paw', () => run().data.players[0].y === 0.88)

  Object.assign(run().data, { serve: 0 })
  Object.assign(run().data.ball, { x: 0.12, y: 0.88, vx: -0.5, vy: 0.01 })
  await game.until('the blow', () => run().data.ball.vx > 0)

  const { players, ball } = run().data
  // Already past the right paddle's face at 0.897, the ball can't be returned; beyond 1.04 it
  // makes six goals seven, worth 7 * 4 = 28.
  players[0].score = 6
  Object.assign(ball, { x: 0.95, vx: 0.9 })
  await game.until('the end', () => run().state === 'over')
  expect(run()).toMatchObject({ win: true, score: 28 })
  await game.press('.game-result #g-bk')
  await game.shown('#scr-games.on')
  expect(game.stored().best).toEqual({ petpong: { standard: 28 } })
})
