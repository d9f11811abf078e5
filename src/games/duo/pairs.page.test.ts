import { expect, test } from 'vitest'
import { testGame } from '../../surfaces/test-game'
import type { MemoryBoard } from '../memory-rules'
import type { GameRun } from '../run'
import type { RoundResult } from './pairs-rules'

const game = testGame()

interface PairsDuel {
  player: number
  res: RoundResult[]
  r: MemoryBoard
}
interface Page {
  Games: { cur: GameRun<PairsDuel> }
}
const run = () => (game.frame.contentWindow as unknown as Page).Games.cur

test('the player solves the grid, then the computer the same one, and fewer moves win', async () => {
  await game.enter({ mode: 'hard' })
  await game.tap('#nav-games')
  await game.tap('#gamestabs [data-tab=vs]')
  await game.tap('[data-game=pairs2]')
  await game.press('#g-start')
  expect((await game.shown('.pass-card h2')).textContent).toBe('Spieler 1 ist dran')
  await game.press('#pm-go')
  const { data } = await game.until('the cards', () => run().data.r && run())
  // The arrows lead from card to card, as they lie
  for (const code of ['ArrowRight', 'ArrowRight', 'ArrowDown', 'ArrowLeft']) {
    game.page().dispatchEvent(new KeyboardEvent('keydown', { code }))
  }
  expect((game.page().activeElement as HTMLElement).dataset.c).toBe('3')
  const species = data.r.cards.map(({ sp }) => sp)
  for (const sp of new Set(species)) {
    for (const i of [species.indexOf(sp), species.lastIndexOf(sp)]) {
      await game.press(`[data-c="${i}"]`)
      await game.until('the card', () => data.r.cards[i].open || data.r.cards[i].done)
    }
    await game.until('the pair', () => !data.r.lock)
  }
  expect(data.res[0]).toMatchObject({ moves: 6, score: 36 })
  await game.until('the other round', () => data.r.found === 0 && game.page().querySelector('[data-c]'))
  expect(data.r.cards.map(({ sp }) => sp)).toEqual(species)
  await game.until('its first pair of cards', () => data.r.moves === 1)
  const mine = data.r.cards.findIndex(({ open, done }) => !open && !done)
  await game.press(`[data-c="${mine}"]`)
  expect(data.r.open).not.toContain(mine)
  data.r.moves += 6
  const card = await game.shown('.game-result')
  expect([run().win, card.querySelector('h2')!.textContent]).toEqual([true, 'Du gewinnst!'])
  expect(card.textContent).toMatch(/Spieler.1:.6.Züge/)
  expect(game.stored().stats.games).toBe(1)
})
