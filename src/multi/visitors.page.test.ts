/*
 * Plays two visits in the running game: one that ends while the player watches at home, and one
 * that ends on another screen. Both tests give the guest ten minutes and then set its end to the
 * present, so nobody has to wait. What follows is awaited, as the page reacts in its own time.
 */
import { expect, test } from 'vitest'
import type { GameState } from '../state/game-state'
import { testGame } from '../surfaces/test-game'

const game = testGame()
const guest = { type: 'wild', sp: 'flauschi', st: 'kid', n: 'Flauschi', a: [], f: null, g: false }

test('a guest speaks for itself when it is touched, and hops away when its time is up', async () => {
  await game.enter({ visit: { ...guest, until: Date.now() + 600_000 } }, '/index.html?debug=1')
  const weather = await game.until('the weather', () => game.page().querySelector('#wx'))
  // On a busy machine the own pet may have been in the guest's place before
  const { PETROAM } = game.frame.contentWindow as unknown as {
    PETROAM: { place(at: object, owner: string, cut: boolean): void }
  }
  PETROAM.place({ x: 120, y: 560 }, '', true)
  // Its words are soon gone again
  const [words] = await Promise.all([game.shown('#visitorwrap > q'), game.press('#visitorwrap > svg')])
  expect(words.textContent).not.toBe('')
  // Fog lies behind them
  const fog = game.page().createElement('div')
  // The fog takes pointer events, so elementFromPoint would answer with it if it lay above the
  // words.
  fog.style.cssText = 'position: absolute; inset: 0; pointer-events: auto'
  weather.append(fog)
  await game.until('words that can be read', () => {
    const { left, top } = words.getBoundingClientRect()
    return game.page().elementFromPoint(left + 20, top + 20) === words
  })
  const { visit } = game.debug('S') as GameState
  visit!.until = Date.now()
  // With motion, the place is emptied only once the guest has hopped out.
  await game.until('an empty place', () => !game.page().querySelector('#visitorwrap')!.firstChild)
})

test('a guest whose time is up while the player is elsewhere has gone without a word', async () => {
  await game.enter({ visit: { ...guest, until: Date.now() + 600_000 } }, '/index.html?debug=1')
  await game.shown('#visitorwrap > svg')
  await game.press('#nav-games')
  const state = game.debug('S') as GameState
  state.visit!.until = Date.now()
  await game.until('nobody there', () => state.visit === null)
  await game.press('#nav-home')
  await game.shown('#petwrap')
  expect(game.page().querySelector('#visitorwrap')!.firstChild).toBe(null)
  // The word is from the German goodbye, which is shown at home alone.
  expect(game.page().querySelector('#toasts')!.textContent).not.toContain('gehoppelt')
})
