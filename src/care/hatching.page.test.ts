import { expect, test } from 'vitest'
import { testGame, wait } from '../surfaces/test-game'

const game = testGame()

test('a new pet is introduced until it has its name', async () => {
  const dialog = '#dlg:has(.hatch-card) #nameinp'
  await game.open('/index.html?debug=1')
  await game.begin()
  game.debug('warp', 22)
  await game.shown(dialog)
  ;(game.frame.contentWindow as unknown as { __handleBack(): void }).__handleBack()
  await game.tap('#nav-home')
  await game.shown(dialog)

  // The page ends before there was an answer
  await game.enter({ pets: game.stored().pets })
  const field = await game.shown<HTMLInputElement>(dialog)
  field.value = 'Krümel'
  await game.tap('#dlg .dlg-btns button:last-child')
  await game.until('the name', () => game.stored().pets[0].name === 'Krümel')
  await game.tap('#nav-family')
  await game.tap('#nav-home')
  await wait(900)
  expect(game.page().querySelector('#ovl.on')).toBeNull()
})

test('the nest lies still while a tapped egg answers', async () => {
  await game.open('/index.html?debug=1')
  await game.begin()
  const high = () => game.page().querySelector('[data-nursery-nest]')!.getBoundingClientRect().top
  const overlay = game.page().querySelector('#ovl')!
  await game.until('a free page', () => !overlay.checkVisibility({ visibilityProperty: true }))
  await game.page().fonts.ready
  await wait(300)
  const before = high()
  await game.press('#bp-egg')
  await game.until('the answer', () => /Geduld/.test(game.page().querySelector('#bp-hint')!.textContent))
  expect(high()).toBe(before)
})
