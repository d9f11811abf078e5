/*
 * Plays a whole race through the real page: it picks the second track, holds and releases the duck
 * button, jumps, and finishes before the other runner. Between the steps it moves the runners by
 * writing into the live state, which spares running the full course.
 */
import { expect, test } from 'vitest'
import { testGame } from '../../surfaces/test-game'
import type { GameRun } from '../run'
import type { FlitzState } from './paw-dash-rules'

const game = testGame()

interface Page {
  Games: { cur: GameRun<FlitzState> | null }
}
const run = () => (game.frame.contentWindow as unknown as Page).Games.cur!

test('one thumb ducks as long as it holds, the other jumps, and the first at the finish wins', async () => {
  await game.enter({})
  await game.tap('#nav-games')
  await game.tap('[data-tab=vs]')
  await game.tap('[data-game=pfotenflitz]')
  game.page()!.querySelector<HTMLSelectElement>('#g-card select')!.value = '1'
  // Setting value from code fires no event, so the change has to be sent by hand.
  game.page()!.querySelector('#g-card select')!.dispatchEvent(new Event('change'))
  await game.press('#g-start')
  await game.until('the race', () => run().state === 'play' && run().data.time > 0)
  expect(run().data.variant).toBe(1)
  const [own, other] = run().data.players

  let low = false
  // Ducking lasts only as long as the drag, so a fast poll remembers that it happened.
  const watch = setInterval(() => {
    low ||= own.duck
  }, 5)
  // The finger lets go far from its button
  await game.drag(
    '.hold.low',
    [
      [0, 0],
      [0, 0],
      [60, -200],
    ],
    60,
  )
  await game.until('the end of ducking', () => low && !own.duck)
  clearInterval(watch)
  // Back to where nothing stands in the way
  Object.assign(own, { x: 0, penalty: 0 })
  await game.press('.hold.high')
  await game.until('the jump', () => own.y > 0)

  Object.assign(own, { x: 3195, y: 0, vy: 0 })
  await game.until('the finish', () => own.finished !== null)
  expect(run().state).toBe('play')
  // Eighty metres remain, about half a second, with the last obstacle already behind.
  Object.assign(other, { x: 3120, y: 0, vy: 0, penalty: 0 })
  await game.until('the end', () => run().state === 'over')
  expect(run()).toMatchObject({ win: true, score: 25 - own.hits })
  await game.press('.game-result #g-bk')
  await game.shown('#scr-games.on')
})
