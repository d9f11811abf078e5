/*
 * Starts the game in a page with prepared saves and checks which dialog the player meets and what
 * comes after it. The tests share one `game`, and each enters it with its own state before it taps
 * through the dialogs by their selectors.
 */
import { expect, test } from 'vitest'
import { HOUR, MIN } from '../core/time'
import { testGame, wait } from '../surfaces/test-game'

const game = testGame()

test('who comes home from a trip at the start hides no gift of the day', async () => {
  // The trip began an hour ago and takes 15 minutes, so it has been over for 45 minutes when the
  // game opens.
  await game.enter({
    login120: { day: 1, lastClaim: '' },
    exp: { petId: 'a', dest: 'forest', start: Date.now() - HOUR, dur: 15 * MIN },
  })
  await game.shown('#dlg .trip-view')
  // Read at leisure
  await wait(1500)
  await game.tap('#dlg .btn.mint')
  await game.tap('#dlg:has(.calendar-gift) .btn.mint')
  // The day moves from 1 to 2 in the stored save, so this waits for the claim itself and not just
  // for its dialog.
  await game.until('the gift', () => game.stored().login120!.day === 2)
})

test('the gift of the day comes after the choice of an earned egg', async () => {
  await game.enter({ login120: { day: 1, lastClaim: '', pendingEgg: { kind: 'legendary', day: 'a' } } })
  await game.tap('#dlg [data-egg]')
  await game.shown('#dlg .calendar-gift')
})

test('among the mystical pets no horn is cut off', async () => {
  await game.enter({ login120: { day: 1, lastClaim: '', pendingEgg: { kind: 'mystic', day: 'a' } } })
  const pet = await game.shown<SVGSVGElement & HTMLElement>('#dlg [data-egg=schlupfi] > svg')
  // The visible area has to begin at or above the top of the drawing; a larger y would cut off
  // whatever sticks out there.
  expect(pet.viewBox.baseVal.y).toBeLessThanOrEqual(pet.getBBox().y)
})

test('the gift of the day comes again after a look at the goals', async () => {
  await game.enter({ login120: { day: 1, lastClaim: '' } })
  await game.tap('#dlg:has(.calendar-gift) .btn.lilac')
  await game.tap('#dlg:has(.task-banner) .dlg-btns button')
  await game.shown('#dlg .calendar-gift')
})
