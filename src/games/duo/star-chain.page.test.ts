/*
 * Plays a whole match on the real page, from the start button to the result. Pads are pressed like
 * a player would, and each press waits for its phase, since a star touched while the chain is
 * being shown is refused. The last move goes straight to the engine.
 */
import { expect, test } from 'vitest'
import { testGame } from '../../surfaces/test-game'
import type { GameRun } from '../run'
import type { StarChain } from './star-chain-rules'

const game = testGame()

interface Page {
  Games: { cur: GameRun<StarChain>; open(id: string): void; _nextMatchMode: string }
}

test('both add and repeat, until the wrong star ends the chain', async () => {
  await game.enter({})
  const { Games } = game.frame.contentWindow as unknown as Page
  await game.until('the games', () => Games)
  Games._nextMatchMode = 'test-harness'
  Games.open('starchain')
  Games.cur.matchMode = 'test-harness'
  Games._nextMatchMode = ''
  await game.tap('#g-start')
  const run = await game.until('the round', () => Games.cur.state === 'play' && Games.cur)
  const { data } = run
  const asked = (phase: string) => game.until(phase, () => data.phase === phase)
  await game.press('[data-p="3"]')
  await asked('input')
  await game.press('[data-p="3"]')
  await asked('add')
  await game.press('[data-p="1"]')
  await asked('input')
  // Two added stars have passed the turn from 0 to 1 and back to 0.
  expect([data.turn, data.seq, game.page().querySelector('#sc-rd')!.textContent]).toEqual([
    0,
    [3, 1],
    'Runde 2',
  ])
  // As the partner's phone tells it: no finger touches this one
  run.impl!.act!(run, data.turn, { kind: 'pad', index: 0 })
  const glows = game.page().querySelector('[data-p="0"]')!.getAnimations()
  // CSS transitions carry a transitionProperty, so only another kind of animation proves the glow.
  expect(glows.some(glow => !('transitionProperty' in glow))).toBe(true)
  await game.until('the end', () => run.state === 'over')
  expect([run.win, run.score]).toEqual([true, 2])
  await game.shown('.game-result')
})
