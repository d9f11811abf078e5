/*
 * Plays one bomb match from the menu to the result card in a framed copy of the game. Taps,
 * presses and drags steer it, while run() reads the current run straight from the frame's window.
 * Each wait hangs on that state, so no step starts before the one before it has taken effect.
 */
import { expect, test } from 'vitest'
import { testGame } from '../../surfaces/test-game'
import type { GameRun } from '../run'
import type { BombState } from './bomb-garden-rules'

const game = testGame()

interface Page {
  Games: { cur: GameRun<BombState> | null }
}
const run = () => (game.frame.contentWindow as unknown as Page).Games.cur!

test('a tap is one step, a held thumb walks on, and the last pet standing wins', async () => {
  await game.enter({})
  await game.tap('#nav-games')
  await game.tap('[data-tab=vs]')
  await game.tap('[data-game=bombengarten]')
  await game.press('#g-start')
  await game.until('the garden', () => run().state === 'play' && run().data.time > 0)
  // An empty garden, and a rival that waits beside the bomb
  run()._bot043 = undefined
  const { board, players } = run().data
  board.forEach((kind, i) => {
    if (kind === 1) board[i] = 0
  })
  // These are the live objects of the run, so writing here moves the rival in the game itself, and
  // players[0] can be watched further on.
  Object.assign(players[1], { x: 1, y: 2, dir: -1 })

  await game.press('#bomb-lay')
  await game.until('the bomb', () => run().data.bombs.length === 1)
  await game.press('.arrow-pad [data-dir="1"]', 120)
  await game.until('the end of the step', () => players[0].dir === -1)
  expect([players[0].x, players[0].y]).toEqual([2, 1])

  // The thumb slides from one arrow to the next
  const slide = Array.from({ length: 30 }, (): [number, number] => [0, 0])
  // The zero offsets come first, so the thumb rests on the first arrow before the last three
  // entries take it away. The wait then asks for dir -1 too, since x alone doesn't tell whether
  // the pet has come to rest.
  await game.drag('.arrow-pad [data-dir="1"]', [...slide, [-60, 60], [-60, 60], [-60, 60]], 30)
  await game.until('the way into cover', () => players[0].x > 4 && players[0].dir === -1)

  await game.until('the end', () => run().state === 'over')
  expect(run()).toMatchObject({ win: true, data: { winner: 0 } })
  await game.press('.game-result #g-bk')
  await game.shown('#scr-games.on')
})
