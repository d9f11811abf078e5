/*
 * Plays a round of the tower game in the page against the computer: two touches must add two
 * floors to lane 0, and the round must then be won, paid and stored. It reads and changes the live
 * state of the round through the page's window.
 */
import { expect, test } from 'vitest'
import { testGame } from '../../surfaces/test-game'
import type { GameRun } from '../run'
import type { TowerState } from './towers-rules'

const game = testGame()
const page = () =>
  game.frame.contentWindow as unknown as { Games: { cur: GameRun<TowerState> }; GameAI003: { clear(): void } }

test('a finger anywhere drops the own block, and the higher tower is paid', async () => {
  await game.enter({ mode: 'easy' })
  await game.tap('#nav-games')
  await game.tap('#gamestabs [data-tab=vs]')
  await game.tap('[data-game=turmbau]')
  await game.press('#g-start')
  const run = await game.until('the round', () => page().Games.cur?.state === 'play' && page().Games.cur)
  const { lanes } = run.data
  await game.until('the computer at its place', () => run.data.t > 0.3)
  page().GameAI003.clear()
  const theirs = lanes[1].h
  // On the right half as well: the whole picture is one's own button
  await game.drum('#gamecanvas', 1, 0, 80)
  await game.until('the first floor', () => lanes[0].h === 1)
  const { t } = run.data
  // A touch within 0.12 seconds of the last is ignored, so more round time than that must pass.
  await game.until('the block at rest', () => run.data.t > t + 0.2)
  await game.drum('#gamecanvas', 1, 0, -80)
  await game.until('the second floor', () => lanes[0].h === 2)
  expect(lanes[1].h).toBe(theirs)
  // The floors now stand 2 : 0, and the next ticks use up the time that is left.
  lanes[1].h = 0
  run.data.timeLeft = 0.01
  await game.press('.game-result #g-bk')
  await game.shown('#scr-games.on')
  const { coins, best, stats } = game.stored()
  expect([run.win, coins, best, stats.games]).toEqual([true, 6, { turmbau: { easy: 2 } }, 1])
})
