/*
 * Lets the device's storage fail at one call after another and checks that a trade happens whole
 * or not at all, both in memory and in the stored save. Goods and prices are set up once for the
 * file, while `begin` lays out a new device and a rich save before a try. `KINDS` holds the trades
 * to run, and `wealth` turns a state into a text that can be compared before and after. The last
 * test buys the goods one by one and checks what they cost.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { install as addGoods } from '../garden/activity-goods'
import { type GameState, S, setState } from '../state/game-state'
import { defaultState, load } from '../state/load'
import { setEntered } from '../state/playing'
import { setWiping } from '../state/save'
import { SAVE_KEY } from '../state/save-port'
import { testDevice } from '../state/test-device'
import { installFields } from '../state/test-fields'
import { atomic } from '../state/transactions'
import { openCapsules } from './capsules'
import { giftCode, packGift, readGift, unpackGift } from './gifts'
import { ITEMS } from './items'
import { claimDay, eggChoiceOptions, takeEgg } from './login-calendar'
import { install as addMilestoneGoods } from './milestone-goods'
import { isForSale, paidShopPurchase, priceScale } from './purchases'

let device: ReturnType<typeof testDevice>

installFields()
addGoods()
addMilestoneGoods()
// Comes after both installs, when their rows are in the table.
priceScale()

/** Rich, and with everything that is needed to buy. */
function begin(): void {
  // Called again inside the tests too, so that one try leaves nothing behind for the next.
  device = testDevice()
  setWiping(false)
  setEntered(true)
  const slots = [{ id: 'a', nickname: 'Mia', save: null }, null, null]
  const rich = {
    coins: 1e7,
    stars: 1e3,
    marken: 100,
    inv: { apple: 3 },
    album: { seen: [], hatched: ['nyx'] },
  }
  const profiles007 = { schema: 1, activeId: 'a', epoch: 1, slots }
  const state = { ...defaultState(), ...rich, onboarded: true, playerNickname: 'Mia', profiles007 }
  // The state goes through storage and `load`, so memory and device start out with the same save.
  device.cells.set(SAVE_KEY, JSON.stringify(state))
  setState(load())
}
beforeEach(() => {
  // Clock and chance stand still, since repeated tries must end in the same wealth; an egg, for
  // one, is laid with the current time.
  vi.useFakeTimers({ now: new Date('2026-03-02T12:00:00') })
  vi.spyOn(Math, 'random').mockReturnValue(0.4)
  begin()
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

/** All that has a value. */
const wealth = ({ coins, stars, marken, inv, owned, kost, eggs, gardens, login120, w }: GameState) =>
  JSON.stringify([coins, stars, marken, inv, owned, kost, eggs, gardens?.owned, login120, w?.inv])

const once = (change: (state: GameState) => unknown) => () => atomic('once', change)
const gift = readGift(giftCode(['cake'], 'Ben'))!

const KINDS: Record<string, () => { ok: boolean }> = {
  capsule: once(state => openCapsules(state, 1)),
  'ten capsules': once(state => openCapsules(state, 10)),
  calendar: once(state => claimDay(state, 1)),
  egg: once(state => {
    // The choice is opened inside the transaction, so a failed try has to take that back as well:
    // `login120` is part of the wealth.
    Object.assign(state.login120!, { pendingEgg: { kind: 'legendary', day: 't' } })
    return takeEgg(state, eggChoiceOptions('legendary')[0])
  }),
  'packed gift': once(state => packGift(state, ['apple'])),
  'opened gift': once(state => unpackGift(state, gift)),
  ...Object.fromEntries(
    ['apple', 'soap', 'seed_carrot', 'ball', 'crown', 'deco_lamp', 'garden_bucht', 'lava', 'egg_l'].map(
      id => [id, () => paidShopPurchase(id, 2)],
    ),
  ),
}

/** The n-th time the device is asked for something, it fails. */
function breakAt(n: number): () => boolean {
  // Reads and writes share one counter, so `n` walks through both in the order the trade makes
  // them.
  const { getItem, setItem } = localStorage
  let calls = 0
  const broken =
    <A extends unknown[], R>(work: (...given: A) => R) =>
    (...given: A): R => {
      // Just the n-th call fails; later ones work again, so code that recovers from the failure
      // can reach the device.
      if (++calls === n) throw new Error('broken')
      return work(...given)
    }
  vi.stubGlobal('localStorage', { ...localStorage, getItem: broken(getItem), setItem: broken(setItem) })
  // Mends the device and tells whether the n-th call was reached at all.
  return () => {
    vi.stubGlobal('localStorage', { ...localStorage, getItem, setItem })
    return calls >= n
  }
}

test.each(Object.keys(KINDS))('%s: paid and received, or neither, wherever the device fails', kind => {
  const before = wealth(S)
  expect(KINDS[kind]().ok).toBe(true)
  const after = wealth(S)
  expect(after).not.toBe(before)
  // A trade that makes four calls runs five times here: steps 1 to 4 break, step 5 meets no
  // failure and ends the loop.
  for (let step = 1, failed = true; failed; step++) {
    begin()
    const mend = breakAt(step)
    const { ok } = KINDS[kind]()
    // Mending must come before `load`, which reads the same device.
    failed = mend()
    // What was written but couldn't be read again counts from the next look on
    const kept = wealth(load()!)
    // The stored save may be the old or the new one, but no mixture of the two.
    expect([before, after]).toContain(kept)
    expect(wealth(S)).toBe(ok ? after : before)
    if (ok) expect(kept).toBe(after)
  }
})

test('everything with a price can be had, once paid for', () => {
  for (const id of Object.keys(ITEMS).filter(isForSale)) {
    // A new start for each item, so earlier purchases neither use up money nor count as owned.
    begin()
    S.unlocks = {}
    const { coins, stars } = S
    const done = paidShopPurchase(id)
    const { pr = 0, prStars = 0 } = ITEMS[id]
    // Both currencies are compared, so a price in stars must leave the coins alone; the one
    // refusal accepted is "locked", and it costs no coins.
    if (done.ok) expect([id, coins - S.coins, stars - S.stars]).toEqual([id, pr, prStars])
    else expect([id, done.reason, S.coins]).toEqual([id, 'locked', coins])
  }
})
