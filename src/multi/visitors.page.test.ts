import { expect, test } from 'vitest'
import type { GameState } from '../state/game-state'
import { testGame } from '../surfaces/test-game'

const game = testGame()

test('a guest speaks for itself when it is touched, and hops away when its time is up', async () => {
  const guest = { type: 'wild', sp: 'flauschi', st: 'kid', n: 'Flauschi', a: [], f: null, g: false }
  await game.enter({ visit: { ...guest, until: Date.now() + 600_000 } }, '/index.html?debug=1')
  await game.press('#visitorwrap > svg')
  const words = await game.shown('#visitorwrap > q')
  expect(words.textContent).not.toBe('')
  const { visit } = game.debug('S') as GameState
  visit!.until = Date.now()
  await game.until('an empty place', () => !game.page().querySelector('#visitorwrap')!.firstChild)
})
