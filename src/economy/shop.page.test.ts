/*
 * Plays through the shop in a running game, by pressing what a player would press and then reading
 * the stored save, the toasts and the visible tiles. The tests share one game, and each enters it
 * anew with a save of its own. Together they cover buying, refusals, wearing, capsules, a storage
 * that fails and the play with a toy.
 */
import { expect, test } from 'vitest'
import { testGame } from '../surfaces/test-game'
import { festCode } from './festival-code'

const game = testGame()
const MAIN = '#dlg .btn.mint'

const answer = (button = MAIN) => game.press(button)

/** Into the shop, on one of its tabs. */
async function visit(tab: string, save: object): Promise<void> {
  await game.enter(save)
  await game.press('#nav-shop')
  await game.tap(`#scr-shop [data-tab=${tab}]`)
}

/**
 * Scrolls the tile to the middle before handing back its selector, so that the press that follows
 * lands on the tile itself.
 */
const at = async (item: string) => {
  const tile = await game.shown(`[data-item=${item}]`)
  tile.scrollIntoView({ block: 'center' })
  return `[data-item=${item}]`
}

test('three apples are paid once, also by a restless finger', async () => {
  await visit('food', { coins: 40 })
  await game.press(await at('apple'))
  // The quantity starts at 1, so two presses on the plus make three apples.
  await answer('#dlg [data-more="1"]')
  await game.press('#dlg [data-more="1"]')
  await game.shown(MAIN)
  // Several quick taps on the buy button must count as one purchase: 40 coins less one payment of
  // 30 leaves 10.
  await game.drum(MAIN, 3, 40)
  await game.until('the apples', () => game.stored().inv.apple === 3)
  expect(game.stored().coins).toBe(10)
  await game.dialogGone()
  // Now a fourth one is too dear, and the shop says so at once
  await game.press(await at('cake'))
  // With 10 coins left the refusal comes from the tap on the tile, before a purchase dialog opens.
  await game.until('the reason', () =>
    game.page().querySelector('#toasts')?.textContent?.includes('Nicht genug Münzen'),
  )
  expect(game.stored().coins).toBe(10)
})

test('the stars in the top bar lead to the eggs', async () => {
  await game.enter({})
  await game.press('#chip-stars')
  await game.shown('#scr-shop.on [data-tab=eggs].on')
})

test('nobody buys a number of apples that was not typed', async () => {
  await visit('food', { coins: 5000 })
  // paidShopPurchase would cut 250 down to 99 by itself, so this one is only refused if the typed
  // number is checked before it gets there.
  for (const number of ['0', '-3', '250']) {
    await game.press(await at('apple'))
    ;(await game.shown<HTMLInputElement>('#shop-quantity')).value = number
    await answer()
    await game.notice('Diese Menge ist nicht möglich.')
    // The old toast is cleared, or the next round would find its notice already there and pass
    // without a new one.
    game.page().querySelector('#toasts')!.replaceChildren()
    await game.dialogGone()
  }
  expect(game.stored().coins).toBe(5000)
})

test('a bought bow is worn, taken off, and still there tomorrow', async () => {
  await visit('acc', { coins: 5000 })
  await game.press(await at('bow'))
  await answer()
  await game.shown('.owned[data-item=bow]')
  await game.dialogGone()
  await game.press(await at('bow'))
  await game.shown('.equip[data-item=bow]')
  await game.press(await at('bow'))
  await game.shown('.owned[data-item=bow]')
  expect(game.stored().owned.bow).toBe(1)
})

test('a capsule is paid and kept before it opens', async () => {
  await visit('kapsel', { marken: 1, kost: {} })
  await game.press('[data-pull="1"]')
  await game.shown('#dlg .capsule-moment')
  // Checked while the capsule is still on show: the payment and the prize must be stored before
  // the player answers.
  expect([game.stored().marken, Object.keys(game.stored().kost).length]).toEqual([0, 1])
  await answer()
  await game.shown('[data-pull="1"]:disabled')
})

test('what a full device could not store is called neither too dear nor wrong', async () => {
  await visit('kapsel', { stars: 6, marken: 1 })
  // Replaced in the window of the game's frame, not in that of the test, so that the game's own
  // writes fail.
  game.frame.contentWindow!.localStorage.setItem = () => {
    throw new Error('full')
  }
  await game.tap('[data-pull="1"]')
  await game.notice('Noch nicht gespeichert.')
  game.page().querySelector('#toasts')!.replaceChildren()
  await game.tap('[data-move=gruss]')
  await answer()
  await game.notice('Noch nicht gespeichert.')
  game.page().querySelector('#toasts')!.replaceChildren()
  await game.tap('[data-partner=enter]')
  const code = await game.shown<HTMLTextAreaElement>('#codein')
  code.value = festCode()
  await answer()
  await game.notice('Noch nicht gespeichert.')
  // The code field must stay visible, so that what was typed is not lost when it could not be
  // stored.
  expect(code.checkVisibility({ visibilityProperty: true })).toBe(true)
})

test('the pet is seen playing with its ball, also a tall one on a lying phone, and no ball stays behind', async () => {
  Object.assign(game.frame.style, { width: '800px', height: '360px' })
  const tall = { id: 'a', species: 'quarzi', name: 'Rex', stage: 'adult', born: Date.now() - 144 * 3_600_000 }
  await visit('toys', {
    owned: { ball: 1 },
    pets: [{ ...tall, sat: 80, joy: 80, ene: 80, cle: 80, hp: 100 }],
  })
  await game.press(await at('ball'))
  const ball = await game.shown(
    '#scr-home.on #homefx [data-toy=ball] svg, #scr-home.on #homefx [data-toy=ball] img',
  )
  // Starts at the height of the frame, and drops to the smallest vertical centre the ball reaches
  // while it flies.
  let highest = 360
  await game.until('the end of the game', () => {
    const { top, height } = ball.getBoundingClientRect()
    if (height) highest = Math.min(highest, top + height / 2)
    // The game counts as over once the ball has left the page, which also proves that none stays
    // behind.
    return !ball.isConnected
  })
  expect(highest).toBeGreaterThan(0)
})
