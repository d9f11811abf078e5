/*
 * Plays the pairs duel in a real page inside a frame, with presses and key events, and reads the
 * running game's own state beside what the page shows. The first test solves the grid as player 1,
 * lets the computer begin the same grid and tips the result by changing its move count. The second
 * one resizes the frame and measures whether the cards lie apart and within the height.
 */
import { expect, test } from 'vitest'
import { cdp } from 'vitest/browser'
import { testGame, wait } from '../../surfaces/test-game'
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
  // Kept as a plain list, because the board in data.r is replaced when the computer's round
  // starts.
  const species = data.r.cards.map(({ sp }) => sp)
  for (const sp of new Set(species)) {
    // Each species lies on two cards, so its first and last index are the pair.
    for (const i of [species.indexOf(sp), species.lastIndexOf(sp)]) {
      await game.press(`[data-c="${i}"]`)
      await game.until('the card', () => data.r.cards[i].open || data.r.cards[i].done)
    }
    // While two open cards wait to be settled no third one turns, so the next press has to come
    // after the lock.
    await game.until('the pair', () => !data.r.lock)
  }
  // Six moves without a miss: 2 * (18 - 6) + 2 * 6 = 36.
  expect(data.res[0]).toMatchObject({ moves: 6, score: 36 })
  await game.until('the other round', () => data.r.found === 0 && game.page().querySelector('[data-c]'))
  expect(data.r.cards.map(({ sp }) => sp)).toEqual(species)
  await game.until('its first pair of cards', () => data.r.moves === 1)
  // A card still hidden in the computer's round: pressing it must not open it, as the turn isn't
  // the player's.
  const mine = data.r.cards.findIndex(({ open, done }) => !open && !done)
  await game.press(`[data-c="${mine}"]`)
  expect(data.r.open).not.toContain(mine)
  // With one move made already, the computer now ends above the player's 6, however well it plays.
  data.r.moves += 6
  const card = await game.shown('.game-result')
  expect([run().win, card.querySelector('h2')!.textContent]).toEqual([true, 'Du gewinnst!'])
  expect(card.textContent).toMatch(/Spieler.1:.6.Züge/)
  expect(game.stored().stats.games).toBe(1)
})

const lessMotion = (value: 'reduce' | '') =>
  cdp().send('Emulation.setEmulatedMedia', { features: [{ name: 'prefers-reduced-motion', value }] })

test('however the phone is turned, all cards are seen whole, also with less motion', async () => {
  await lessMotion('reduce')
  try {
    await game.enter({})
    await game.tap('#nav-games')
    await game.tap('#gamestabs [data-tab=vs]')
    await game.tap('[data-game=pairs2]')
    await game.press('#g-start')
    await game.press('#pm-go')
    await game.shown('.memory-cards')
    for (const [width, height] of [
      [653, 717],
      [717, 653],
      [360, 640],
    ]) {
      Object.assign(game.frame.style, { width: `${width}px`, height: `${height}px` })
      await game.until('the turn', () => game.page().body.matches('.quer') === width > height)
      await wait(100)
      const cards = [...game.page().querySelectorAll<HTMLElement>('.memory-cards button')]
      // Cards of one row share their offsetTop, so the distinct values are the rows from top to
      // bottom.
      const rows = [...new Set(cards.map(({ offsetTop }) => offsetTop))]
      expect(rows[1] - rows[0]).toBeGreaterThan(cards[0].offsetHeight)
      expect(cards.at(-1)!.getBoundingClientRect().bottom).toBeLessThan(height)
    }
  } finally {
    // Lifted even when a check fails, so that the setting doesn't reach later tests.
    await lessMotion('')
  }
})
