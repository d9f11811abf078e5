import { expect, test } from 'vitest'
import { HOUR } from '../core/time'
import type { GameState } from '../state/game-state'
import { testGame, wait } from '../surfaces/test-game'

const game = testGame()

type Page = typeof globalThis & { S: GameState; markDirty(): void; save(): boolean }

const page = () => game.frame.contentWindow as unknown as Page

function hide(hidden: boolean): void {
  Object.defineProperty(game.page(), 'hidden', { value: hidden, configurable: true })
  game.page().dispatchEvent(new Event('visibilitychange'))
}

/** Something is done and stored after a night, before anybody has looked after the pets. */
function wakeUp(): void {
  page().Date.now = () => Date.now() + 9 * HOUR
  page().S.coins += 3
  page().markDirty()
  page().dispatchEvent(new Event('beforeunload'))
}

test.each(['behind another tab', 'under a closed lid'])('a night %s counts, and only once', async where => {
  await game.enter({ coins: 5, pets: [{ id: 'a', species: 'mopsi', stage: 'adult', sat: 90 }] })
  const isHidden = where === 'behind another tab'
  if (isHidden) hide(true)
  const evening = Date.now()
  wakeUp()
  // Whoever closes the page now finds a pet that has waited since the evening
  expect(game.stored().coins).toBe(8)
  expect(game.stored().lastSeen).toBeLessThanOrEqual(evening)
  if (isHidden) hide(false)
  const hunger = () => page().S.pets[0].sat
  await game.until('a hungry pet', () => hunger() < 80)
  const morning = hunger()
  await wait(2500)
  expect(hunger()).toBeGreaterThan(morning - 1)
})
