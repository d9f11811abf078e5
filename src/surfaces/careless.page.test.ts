/*
 * Taps fast and repeatedly on one spot, as an impatient child might, and checks that nothing is
 * lost, bought or settled by it. A dialog that opens under the finger must not take the next tap
 * for a yes. Losses are looked for in the stored save, purchases in the live state. The last two
 * tests leave a question with Escape and check that the game stands still behind the profiles.
 */
import { expect, test } from 'vitest'
import type { GameState } from '../state/game-state'
import { testGame, wait } from './test-game'

const game = testGame()

const pets = ['Lotta', 'Momo'].map((name, i) => ({ id: `p${i}`, species: 'mopsi', name, bondLvl: 1 }))

test.each([150, 350, 700])(
  'quick taps on one spot take nothing away for good: one every %i ms',
  async gap => {
    await game.enter({ pets })
    await game.tap('#nav-family')
    await game.drum('[data-sell="0"]', 6, gap)
    expect(game.stored().pets).toHaveLength(2)

    await game.enter({ pets })
    await game.tap('#nav-more')
    await game.tap('#profiles007-settings')
    await game.drum('.profile-tools button:last-child', 4, gap)
    expect(game.stored().profiles007?.slots[0]?.nickname).toBe('Mia')
  },
)

test('quick taps on one spot buy nothing', async () => {
  await game.enter({ pets, coins: 5000, marken: 60, stars: 3000 }, '/index.html?debug=1')
  // The live state is reached through the debug tools, hence `debug=1` in the address. The fourth
  // number counts the kinds in `kost`, so food bought for the first time would show even if the
  // price were missed.
  const purse = () => {
    const { coins, marken, stars, kost } = game.debug('S') as GameState
    return [coins, marken, stars, Object.keys(kost).length]
  }
  await game.tap('#nav-shop')
  await game.drum('[data-item=apple]', 4, 300)
  expect(purse()).toEqual([5000, 60, 3000, 0])
  // The drumming leaves its dialog open, and it has to be declined before the next tab can be
  // tapped.
  await game.tap('#dlg .dlg-btns .ghost')

  await game.tap('[data-tab=kapsel]')
  game.page().querySelector('[data-star]')!.scrollIntoView({ block: 'center' })
  await game.drum('[data-star]', 4, 300)
  expect(purse()).toEqual([5000, 60, 3000, 0])
})

test('quick taps on one spot do not fix the difficulty', async () => {
  await game.open('/index.html')
  await game.newProfile()
  // The dialog may or may not be open after three taps, so the no is optional. Had any round
  // settled the difficulty, the choice of a starter would be on the page at the end.
  for (const difficulty of ['easy', 'standard', 'hard']) {
    await game.drum(`[data-md=${difficulty}]`, 3, 300, 60)
    game.page().querySelector<HTMLElement>('#ovl.on .ghost')?.click()
  }
  expect(game.page().querySelector('[data-starter]')).toBeNull()
})

test('Escape is a no to the question whether a profile shall go', async () => {
  await game.enter({ pets })
  await game.tap('#nav-more')
  await game.tap('#profiles007-settings')
  await game.tap('.profile-tools button:last-child')
  const key = new KeyboardEvent('keydown', { key: 'Escape', bubbles: true })
  // The key is sent from inside the profile page and bubbles up to whoever listens further out.
  game.page().querySelector('.profile-pets')!.dispatchEvent(key)
  await game.shown('[data-profile-slot="0"]')
  expect(game.stored().profiles007?.slots[0]?.nickname).toBe('Mia')
})

test('behind the profiles no pet lives on', async () => {
  await game.enter({ pets: [{ ...pets[0], sat: 50 }] }, '/index.html?debug=1')
  await game.tap('#nav-more')
  await game.tap('#profiles007-settings')
  await game.shown('[data-profile-slot="0"]')
  // This is the live object and not a copy, so a tick that moves `lastSeen` within the wait would
  // show in the second reading.
  const state = game.debug('S') as { lastSeen: number }
  const before = state.lastSeen
  await wait(2500)
  expect(state.lastSeen).toBe(before)
})
