/*
 * Plays one round of the snake game in the page, by touch and arrow buttons, and reads the live
 * run from the frame's `Games.cur`. The steps build on each other: the round must run before a
 * wipe can steer, and the snake must head left before the border can end it.
 */
import { expect, test } from 'vitest'
import { testGame } from '../../surfaces/test-game'
import type { GameRun } from '../run'
import type { SnakeState } from './snake-rules'

const game = testGame()

interface Page {
  Games: { cur: GameRun<SnakeState> | null }
}
const run = () => (game.frame.contentWindow as unknown as Page).Games.cur!

test('a wipe steers once, the arrows too, two quick turns both count, and the border ends the round', async () => {
  await game.enter({})
  await game.tap('#nav-games')
  await game.tap('[data-game=pfotenschlange]')
  await game.press('#g-start')
  await game.until('the round', () => run().state === 'play')
  // 17 pixels stay just under the 18 from which a wipe counts, so time must not start.
  await game.drag('#gamecanvas', [[0, -17]])
  expect(run().data).toMatchObject({ started: false, time: 0 })

  // Slowly, so that what happens between two touches can be told apart
  Object.assign(run().data, { rate: 1 })
  await game.drag('#gamecanvas', [
    [0, -90],
    [-70, -90],
  ])
  // A step may already have taken the turn, so it shows either in `pending` or in `dir`.
  await game.until('the first turn', () => {
    const { started, pending, dir } = run().data
    return started && (pending === 0 || dir === 0)
  })
  await game.press('.arrow-pad [data-dir="3"]')
  await game.until('both turns', () => run().data.dir === 3)

  await game.press('#snake-toggle')
  expect(game.page()!.querySelector('.arrow-pad')).toBeNull()
  expect(game.stored().controls043).toMatchObject({ snakePad: false })

  const { food } = run().data
  // The fruit goes to a far corner so that none is eaten on the way: 4 fruits at 3 points each
  // give the 12 below, and coins add nothing.
  Object.assign(run().data, { rate: 13, score: 4, goldCount: 2, food: food && [19, 19] })
  await game.until('the border', () => run().state === 'over')
  expect(run()).toMatchObject({ win: false, score: 12 })
  await game.press('.game-result #g-bk')
  await game.shown('#scr-games.on')
  expect(game.stored().best).toEqual({ pfotenschlange: { standard: 12 } })
})
