import { expect, test } from 'vitest'
import { testGame } from '../../surfaces/test-game'
import type { GameRun } from '../run'
import type { BombState } from './bomb-garden-rules'

const game = testGame()

interface Page {
  Games: { cur: GameRun<BombState> | null }
}
const run = () => (game.frame.contentWindow as unknown as Page).Games.cur!

test('one thumb walks, the other lays the bomb, and the last pet standing wins', async () => {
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
  Object.assign(players[1], { x: 1, y: 2, dir: -1 })

  // A key that is let go while another one is held still stops the pet
  const key = (type: string, ctrlKey = false) =>
    game.page().dispatchEvent(new KeyboardEvent(type, { code: 'ArrowRight', ctrlKey }))
  key('keydown')
  await game.until('two steps', () => players[0].x > 2)
  key('keyup', true)
  expect(players[0].dir).toBe(-1)
  players[0].x = 1

  await game.press('#bomb-lay')
  await game.until('the bomb', () => run().data.bombs.length === 1)
  // However slow this machine is: there is time to walk away
  run().data.bombs[0].at += 20
  while (players[0].x < 4) await game.press('.arrow-pad [data-dir="1"]', 250)
  // The thumb slides from one arrow to the next
  while (players[0].y === 1) {
    const down: [number, number] = [-60, 60]
    await game.drag('.arrow-pad [data-dir="1"]', [[0, 0], down, down, down], 80)
  }
  await game.until('the end of the way', () => players[0].dir === -1)
  run().data.bombs[0].at = 0
  await game.until('the end', () => run().state === 'over')
  expect(run()).toMatchObject({ win: true, data: { winner: 0 } })
  await game.press('.game-result #g-bk')
  await game.shown('#scr-games.on')
})
