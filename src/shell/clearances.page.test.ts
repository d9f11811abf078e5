/*
 * Opens another screen in a small sideways page and checks that the home screen's bars don't move
 * meanwhile.
 */
import { expect, test } from 'vitest'
import { testGame } from '../surfaces/test-game'

const game = testGame()

test('the bars of the home screen stay where they are while it fades, though the next top bar is higher', async () => {
  Object.assign(game.frame.style, { width: '800px', height: '360px' })
  await game.enter({ coins: 123456, stars: 80, marken: 12 })
  const at = (selector: string) => game.page().querySelector(selector)!.getBoundingClientRect()
  const before = at('#stats').top
  const { bottom } = at('#topbar')
  await game.tap('#nestbtn')
  // Waits until the root's measure has grown by more than 9 pixels; before that, unmoved bars
  // would prove nothing.
  await game.until('room for a higher top bar', () => {
    const room = game.page().documentElement.style.getPropertyValue('--topbar-bottom')
    return Number.parseInt(room, 10) > bottom + 9
  })
  expect(at('#stats').top).toBe(before)
})
