/*
 * Plays the cloud run in a real page: once alone, where the start button leads back out, and once
 * as a full round with taps on both halves up to the result.
 */
import { expect, test } from 'vitest'
import { testGame } from '../../surfaces/test-game'
import type { GameRun } from '../run'
import type { TandemState } from './cloud-tandem-rules'

const game = testGame()

interface Page {
  Games: { cur: GameRun<TandemState>; open(id: string): void; _nextMatchMode: string }
}
const page = () => game.frame.contentWindow as unknown as Page

test('alone one is led to a partner', async () => {
  await game.enter({})
  await game.tap('#nav-games')
  await game.tap('#gamestabs [data-tab=koop]')
  await game.tap('[data-game=cloudtandem]')
  expect((await game.shown('.game-coop-need')).textContent).toContain('Internet-Partie')
  await game.press('#g-start')
  await game.until('the way out', () => !page().Games.cur)
})

test('above one jumps, below one ducks, and the distance counts', async () => {
  await game.enter({})
  await game.until('the games', () => page().Games)
  const { Games } = page()
  // The mode is set before opening and again on the run itself, then emptied so that it isn't left
  // for another game.
  Games._nextMatchMode = 'test-harness'
  Games.open('cloudtandem')
  Games.cur.matchMode = 'test-harness'
  Games._nextMatchMode = ''
  await game.press('#g-start')
  const run = await game.until('the round', () => Games.cur.state === 'play' && Games.cur)
  const { data } = run
  // At 900 widths the only obstacle is out of reach, and the course builds no more while its last
  // one is over 4 widths ahead.
  data.obs = [{ x: 900, kind: 'duck' }]
  await game.until('the signal', () => data.go)
  await game.drum('#gamecanvas', 1, 0, 0, 50)
  await game.until('the ducking', () => data.p.duckT > 0)
  expect(data.p.y).toBe(0)
  await game.drum('#gamecanvas', 1, 0, 0, -50)
  await game.until('the jump', () => data.p.y < 0)
  // The front is at 0.3, so this lies 0.2 ahead of it, and nobody ducks again.
  data.obs = [{ x: data.p.dist / 34 + 0.5, kind: 'duck' }]
  await game.until('the end', () => run.state === 'over')
  expect(run.score).toBe(Math.round(data.p.dist))
  await game.shown('.game-result')
})
