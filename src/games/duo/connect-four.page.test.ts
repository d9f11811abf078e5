/*
 * Plays whole rounds of the game in a page, with a finger in place of calls to the rules. A round
 * is entered through the menus, and from then on the tests read the run's live data and write rows
 * straight into its board. So a win or a loss is only one chip away, and the result card can be
 * awaited.
 */
import { expect, test } from 'vitest'
import { testGame } from '../../surfaces/test-game'
import type { GameRun } from '../run'
import type { FourInARow } from './connect-four-rules'

const game = testGame()

interface Page {
  Games: { cur: GameRun<FourInARow> }
  GameAI003: { clear(): void }
}
const page = () => game.frame.contentWindow as unknown as Page

async function play(): Promise<GameRun<FourInARow>> {
  await game.enter({ mode: 'standard' })
  await game.tap('#nav-games')
  await game.tap('#gamestabs [data-tab=vs]')
  await game.tap('[data-game=c4]')
  await game.press('#g-start')
  await game.until('the round', () => page().Games.cur?.state === 'play')
  return page().Games.cur
}

const chips = ({ data }: GameRun<FourInARow>, row: number) => data.g[row].join('')

test('a chip falls where the finger leaves the board, and only in its own turn', async () => {
  const run = await play()
  const width = game.page().querySelector('[data-col]')!.getBoundingClientRect().width
  await game.drag('#c4-board [data-col="1"]', [
    [width, 0],
    [3 * width, 40],
  ])
  // The finger comes down on column 1 and leaves three widths further right, so the chip belongs
  // in column 4. Row 5 is the lowest, and its text shows a 1 at place 4.
  await game.until('the chip', () => run.data.moves === 1)
  expect(chips(run, 5)).toBe('0000100')
  await game.press('#c4-board [data-col="0"]')
  expect(run.data.moves).toBe(1)
  await game.until('the answer', () => run.data.moves === 2)
  await game.drag('#c4-board [data-col="1"]', [
    [0, 100],
    [0, 500],
  ])
  // The turn is back at side 1 here; what refuses the chip is the distance. More than 1.6 rows
  // below the board the column is -1, and nothing is dropped.
  expect(run.data.moves).toBe(2)
  page().GameAI003.clear()
  run.data.g[5] = [1, 1, 1, 0, 2, 2, 2]
  await game.press('#c4-board [data-col="3"]')
  const card = await game.shown('.game-result')
  expect([run.win, card.querySelector('h2')!.textContent]).toEqual([true, 'Du gewinnst!'])
  const { coins, stats } = game.stored()
  expect([coins, stats.games]).toEqual([15, 1])
})

test('the computer closes its row, and the player has lost', async () => {
  const run = await play()
  // Columns 1 to 3 hold three chips of side 2, shut in by a 1 at column 4, so column 0 alone
  // completes them. The player's chip at 6 makes just three.
  run.data.g[5] = [0, 2, 2, 2, 1, 1, 0]
  run.data.g[4] = [0, 0, 0, 0, 1, 0, 0]
  await game.press('#c4-board [data-col="6"]')
  const card = await game.shown('.game-result')
  expect([run.win, card.querySelector('h2')!.textContent]).toEqual([false, 'Du hast verloren.'])
})
