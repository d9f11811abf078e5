/*
 * Plays hatching on the whole page inside a frame: the naming of the newborn, the single run of
 * the animation, what has to wait for it, and the stillness of the nest. All tests share one game,
 * and each begins by opening or entering it with its own state.
 */
import { expect, test } from 'vitest'
import { HOUR, MIN } from '../core/time'
import type { GameState } from '../state/game-state'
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
  // Longer than the 500 ms after which a change of screen introduces an unnamed pet again, so a
  // dialog still to come would be open by now.
  await wait(900)
  expect(game.page().querySelector('#ovl.on')).toBeNull()
})

test('an egg hatches once, also when the game is saved meanwhile', async () => {
  await game.open('/index.html?debug=1')
  await game.begin()
  const egg = () => game.page().querySelector<HTMLElement>('[data-brut-egg]')
  const phases: (string | undefined)[] = []
  // Every change of an attribute on the page ends up here, so a phase is kept only when it differs
  // from the last. A hatch that started over would leave a second crack.
  const watch = new MutationObserver(() => {
    const now = egg()?.dataset.hatchPhase
    if (now !== phases.at(-1)) phases.push(now)
  })
  watch.observe(game.page(), { subtree: true, attributes: true })
  game.debug('warp', 22)
  await game.moment('[data-hatch-phase=crack]')
  const { Zibbo003 } = game.frame.contentWindow as unknown as {
    Zibbo003: { atomic(id: string, change: () => void): { ok: boolean } }
  }
  // A change of state in the middle of the hatch, which must not stop it or start it again.
  expect(Zibbo003.atomic('something-else', () => {}).ok).toBe(true)
  await game.shown('#dlg:has(.hatch-card)')
  watch.disconnect()
  expect(phases.filter(phase => phase === 'crack')).toHaveLength(1)
})

test('what comes up by itself waits until an egg has hatched', async () => {
  const incubation = { v: 1, active: true, elapsed: 9e9, at: 0 }
  await game.enter({ eggs: [{ id: 'e', type: 'normal', placedAt: 0, incubation }], platz2: true })
  await game.tap('#nestbtn')
  await game.tap('#dlg [data-bp-front]')
  await game.until('the first crack', () => game.page().querySelector('.hatching'))
  const { S } = game.frame.contentWindow as unknown as { S: GameState }
  // A trip of one minute that began an hour ago is over, so its dialog is due while the egg still
  // hatches.
  S.exp = { petId: 'a', dest: 'forest', start: Date.now() - HOUR, dur: MIN }
  // Waits for either dialog, so the check below tells which one came first.
  const dialog = await game.shown('#dlg :is(.hatch-card, .trip-view)')
  expect(dialog.className).toContain('hatch-card')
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
