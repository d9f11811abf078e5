/*
 * Drives the whole game in a real browser frame and checks what it keeps through a long absence
 * and through a failing store. The helpers reach into the frame's own globals and imitate what a
 * browser does by itself: hiding a tab, letting hours pass, closing the page.
 */
import { expect, test } from 'vitest'
import { cdp } from 'vitest/browser'
import { HOUR } from '../core/time'
import type { GameState } from '../state/game-state'
import { testGame, wait } from '../surfaces/test-game'

const game = testGame()

type Page = typeof globalThis & { S: GameState; markDirty(): void; save(): boolean }

const page = () => game.frame.contentWindow as unknown as Page

function hide(hidden: boolean): void {
  // An own property covers the document's built-in `hidden`. It must be configurable, or the
  // second call couldn't define it again.
  Object.defineProperty(game.page(), 'hidden', { value: hidden, configurable: true })
  game.page().dispatchEvent(new Event('visibilitychange'))
}

/** Something is done and stored after a night, before anybody has looked after the pets. */
function wakeUp(): void {
  // Only the frame's clock jumps ahead. The inner `Date.now()` is the test's own, so time in the
  // frame still runs on from there.
  page().Date.now = () => Date.now() + 9 * HOUR
  page().S.coins += 3
  page().markDirty()
  page().dispatchEvent(new Event('beforeunload'))
}

test.each(['behind another tab', 'under a closed lid'])('a night %s counts, and only once', async where => {
  await game.enter({ coins: 5, pets: [{ id: 'a', species: 'mopsi', stage: 'adult', sat: 90 }] })
  const isHidden = where === 'behind another tab'
  if (isHidden) hide(true)
  // Taken before the clock jumps: a stored `lastSeen` no later than this shows that saving didn't
  // pass the night off as already lived.
  const evening = Date.now()
  wakeUp()
  // Whoever closes the page now finds a pet that has waited since the evening
  expect(game.stored().coins).toBe(8)
  expect(game.stored().lastSeen).toBeLessThanOrEqual(evening)
  if (isHidden) hide(false)
  const hunger = () => page().S.pets[0].sat
  // Behind a tab, becoming visible starts the catching up; under a lid no event comes, and the
  // tick each second has to notice the gap.
  await game.until('a hungry pet', () => hunger() < 80)
  const morning = hunger()
  // Long enough for further ticks. Were the night counted again, hunger would fall by far more
  // than one.
  await wait(2500)
  expect(hunger()).toBeGreaterThan(morning - 1)
})

test('a store that fails once at the start leads to the title, and from there into the same game', async () => {
  await game.enter({ coins: 77 })
  // The first, second and third read of the save fail in turn, since starting reads it more than
  // once.
  for (const look of [1, 2, 3]) {
    const source = `let look = 0
      const { getItem } = Storage.prototype
      Storage.prototype.getItem = function (key) {
        if (key === 'zibbo_save' && ++look === ${look}) throw new Error('refused')
        return getItem.call(this, key)
      }`
    const { identifier } = await cdp().send('Page.addScriptToEvaluateOnNewDocument', { source })
    sessionStorage.setItem('zibbo_profile_transition007', '{"id":"p1","epoch":1,"destination":"play"}')
    await game.open()
    await game.shown('#title-start')
    // Otherwise the scripts would pile up over the rounds, and the store would go on failing in
    // pages opened later.
    await cdp().send('Page.removeScriptToEvaluateOnNewDocument', { identifier })
  }
  await game.tap('#title-start')
  await game.tap('[data-profile-slot="0"]')
  await game.shown('#hm-rig')
  expect(page().S.coins).toBe(77)
})
