/*
 * Runs the built game in one or two frames that share a device, and checks that what is stored
 * stays right when pages compete, end halfway or lose the focus. The tests act through the names
 * that the game puts on its window and then compare the page's state with the stored save.
 */
import { expect, test } from 'vitest'
import type { GameState } from '../state/game-state'
import type { saveStore } from '../state/save-port'
import type { atomic } from '../state/transactions'
import { testGame } from './test-game'

const game = testGame()

interface Page {
  S: GameState
  markDirty(): void
  save(): boolean | undefined
  ZibboStore007: typeof saveStore
  Zibbo003: { atomic: typeof atomic }
}

/**
 * Asks the frame for its window on each call, since a frame that was removed and attached again
 * has a new one.
 */
const page = (frame = game.frame) => frame.contentWindow as unknown as Page
/**
 * The name is the same each time, so a second gift on the same save counts as a repetition.
 */
const gift = (frame?: HTMLIFrameElement) => page(frame).Zibbo003.atomic('gift', state => void state.coins++)

test('two pages of one player take turns, and no coin gets lost', async () => {
  await game.enter({ coins: 5 })
  const other = document.createElement('iframe')
  document.body.append(other)
  try {
    // Leads the second page straight into the running profile instead of the title.
    sessionStorage.setItem('zibbo_profile_transition007', '{"id":"p1","epoch":1,"destination":"play"}')
    other.src = '/index.html'
    await game.until('the second page', () => other.contentDocument?.querySelector('#hm-rig'))
    // Even rounds pay on the first page, odd ones on the second: 5 coins and 20 rounds make 25. A
    // page that went on from its own old state would overwrite a coin of the other.
    for (let i = 0; i < 20; i++) {
      const { Zibbo003, save } = page(i % 2 ? other : game.frame)
      expect(Zibbo003.atomic(`coin${i}`, state => void state.coins++).ok).toBe(true)
      if (i % 3 === 0) save()
    }
    expect(game.stored().coins).toBe(25)

    // The second page enters a profile anew: the first one may write no more
    const { ZibboStore007 } = page(other)
    const next = game.stored()
    next.profiles007!.epoch++
    next.extSeq++
    expect(ZibboStore007.manage(next, ZibboStore007.stamp(game.stored()))).toBe(true)
    // A wrong value on purpose: if this save got through, the device would hold 0 instead of 25.
    page().S.coins = 0
    page().save()
    await game.shown('#title-start')
    expect(game.stored().coins).toBe(25)
  } finally {
    other.remove()
  }
})

test('a page that ends in the middle of a transaction pays once', async () => {
  await game.enter({ coins: 5 })
  const { atomic } = page().Zibbo003
  // The page goes after the coin was counted but before anything is stored, so the device keeps 5.
  const cut = atomic('gift', state => {
    state.coins++
    game.frame.remove()
  })
  expect([cut.ok, game.stored().coins]).toEqual([false, 5])

  document.body.append(game.frame)
  await game.enter({ ...game.stored(), coins: 5 })
  // Here the write does happen and only the answer is lost: the page reports a failure, yet 6 is
  // stored. Trying again must find the gift already paid.
  page().ZibboStore007.write.layer(inner => (...given) => {
    inner(...given)
    throw new Error('the page ended before it heard that all was stored')
  })
  expect([gift().ok, game.stored().coins]).toEqual([false, 6])

  await game.enter(game.stored())
  expect(gift()).toMatchObject({ ok: false, reason: 'duplicate' })
  expect([page().S.coins, game.stored().coins]).toEqual([6, 6])
})

test('what was done in a window is stored before anybody can do something in another one', async () => {
  await game.enter({ coins: 5 })
  page().S.coins++
  page().markDirty()
  // Nobody calls save() here, and the next line reads at once, so leaving the window has to store
  // without delay.
  game.frame.contentWindow!.dispatchEvent(new Event('blur'))
  expect(game.stored().coins).toBe(6)
})

test('whoever chooses a profile that is gone in another window sees which ones are left', async () => {
  const profile = (id: string, nickname: string) => ({ id, nickname, save: id === 'p1' ? null : { v: 4 } })
  const profiles007 = {
    schema: 1,
    activeId: 'p1',
    epoch: 1,
    slots: [profile('p1', 'Mia'), profile('p2', 'Tom'), null],
  }
  await game.enter({ profiles007 })
  await game.tap('#nav-more')
  await game.tap('#profiles007-settings')
  await game.shown('[data-profile-slot="1"]')
  // Empties the second place behind the back of the page, which still shows Tom.
  const left = game.stored()
  left.profiles007!.slots[1] = null
  localStorage.setItem('zibbo_save', JSON.stringify(left))
  await game.tap('[data-profile-slot="1"]')
  await game.until('an empty place', () => game.page().querySelector('.free [data-profile-slot="1"]'))
  expect(game.page().querySelector('#profile007-error')!.textContent).not.toBe('')
})
