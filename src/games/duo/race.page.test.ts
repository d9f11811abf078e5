/*
 * Plays one easy race through the real page, from the games tab to the stored reward. It reads the
 * running state out of the frame to know when to touch, and later changes that state to reach the
 * end quickly.
 */
import { expect, test } from 'vitest'
import { testGame } from '../../surfaces/test-game'
import type { GameRun } from '../run'
import type { RaceState } from './race-rules'

const game = testGame()
const page = () => game.frame.contentWindow as unknown as { Games: { cur: GameRun<RaceState> } }

test('a finger on the own lane jumps, on the other it only calls, and the race pays once', async () => {
  await game.enter({ mode: 'easy' })
  await game.tap('#nav-games')
  await game.tap('#gamestabs [data-tab=vs]')
  await game.tap('[data-game=race]')
  await game.press('#g-start')
  const run = await game.until('the round', () => page().Games.cur?.state === 'play' && page().Games.cur)
  // Nobody stumbles while a busy machine thinks about the touches
  run.data.obs = run.data.obs.slice(-1)
  await game.until('the signal', () => run.data.go)
  const [mine, theirs] = run.data.p
  // The offset of 50 lands in the other lane, -50 in the own one.
  await game.drum('#gamecanvas', 1, 0, 0, 50)
  await game.until('the call', () => (run.look as { call: number }).call > 0)
  expect([mine.y, theirs.y]).toEqual([0, 0])
  await game.drum('#gamecanvas', 1, 0, 0, -50)
  await game.until('the jump', () => mine.y < 0)
  await game.until('the landing', () => mine.grounded)
  // One metre takes about a tenth of a second here, and the only obstacle left lies far beyond the
  // finish.
  Object.assign(mine, { dist: 499 })
  theirs.dead = true
  await game.press('.game-result #g-bk')
  await game.shown('#scr-games.on')
  expect(run.win).toBe(true)
  const { coins, best, stats } = game.stored()
  expect([coins, best, stats.games]).toEqual([14, { race: { easy: 500 } }, 1])
})
