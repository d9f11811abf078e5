/*
 * Plays the main paths through the whole game as a player would: making a profile and finding it
 * again, hatching an egg, walking through the areas. Two tests make storage fail, and expect the
 * player to be told and what was stored before to stay whole. Since the game reacts in its own
 * time, most steps wait for an element or a condition.
 */
import { expect, test } from 'vitest'
import type { GameState } from '../state/game-state'
import { testGame } from './test-game'

const game = testGame()

// The name is markup on purpose. It must show as typed, and an `i` element inside the slot's text
// would mean that it was parsed.
test.each(['/index.html', '/phone.html'])('a new player finds the profile again on %s', async address => {
  await game.open(address)
  await game.begin('<i>Mia</i>', 'mopsi', 'en')
  expect(game.page().documentElement.lang).toBe('en')
  await game.open(address)
  await game.tap('#title-start')
  const slot = await game.shown('[data-profile-slot="0"]')
  expect(slot.textContent).toContain('<i>Mia</i>')
  expect(slot.querySelector('i i, b i, span i')).toBeNull()
  slot.click()
  await game.shown('[data-nursery-nest], #nestbtn')
})

test('a phone that refuses to store says so and loses nothing', async () => {
  await game.open('/phone.html')
  await game.begin()
  // The failure is switched on only at the second opening, so that a good save exists that could
  // be lost. Both sides are compared as whole strings.
  await game.open('/phone.html?fail=manage&with=storage_full')
  const sides = () => ['a', 'b'].map(side => localStorage.getItem(`host.save.${side}`))
  const before = sides()
  await game.tap('#title-start')
  await game.tap('[data-profile-slot="1"]')
  const field = await game.shown<HTMLInputElement>('#profile007-name')
  field.value = 'Ben'
  await game.tap('#profile007-save')
  await game.until('a message', () => /gespeichert|nicht/i.test(game.page().body.textContent ?? ''))
  expect(sides()).toEqual(before)
})

test('an egg hatches, and its pet lives in yard, garden and house', async () => {
  await game.open('/index.html?debug=1')
  await game.begin()
  await game.hatch()
  for (const area of ['garten', 'innen', 'hof']) {
    await game.tap(`.w6chip[data-a=${area}]`)
    await game.shown(`.w6scene[data-area=${area}]`)
  }
  const house = await game.shown('.w6haus')
  house.dispatchEvent(new MouseEvent('click', { bubbles: true }))
  await game.shown('.w6room')
})

test('a device that stores nothing more says so all the time, and saves again when it can', async () => {
  await game.enter({ coins: 5 })
  const page = game.frame.contentWindow as unknown as {
    Storage: typeof Storage
    S: GameState
    markDirty(): void
    FX: { canvas: HTMLCanvasElement }
  }
  // The canvas is measured in device pixels: 400 wide at a ratio of 2 makes 800.
  expect(page.FX.canvas.width).toBe(game.frame.clientWidth * devicePixelRatio)
  const { setItem } = page.Storage.prototype
  // Replaced on the frame's own prototype, so the test's own `localStorage` is untouched.
  page.Storage.prototype.setItem = () => {
    throw new Error('full')
  }
  page.S.coins = 90
  // The pet comes home from its trip all the same
  page.S.exp = { petId: 'a', dest: 'forest', start: Date.now() - 60_000, dur: 1000 }
  // The trip began a minute ago and lasts a second, so it is already over.
  page.markDirty()
  await game.shown('#unsaved')
  await game.until('the pet', () => page.S.exp === null)
  expect(game.stored().coins).toBe(5)
  // Read again instead of expecting 90, as the homecoming may have changed the coins.
  const { coins } = page.S
  // Nothing is marked as changed after this, so the game has to try again by itself.
  page.Storage.prototype.setItem = setItem
  await game.until('the next save', () => game.stored().coins === coins)
  await game.until('the end of the sign', () => !game.page().querySelector('#unsaved'))
})
