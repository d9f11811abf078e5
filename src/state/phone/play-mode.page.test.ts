/*
 * Plays the phone page in a frame against a phone whose calls can be made to fail, and checks that
 * a deed is neither lost nor counted twice. Three things are compared: the state in the page's
 * memory (S), the newest save in localStorage, and whether the game is held. The usual path is to
 * enter with a prepared state, call phone.fail, do a deed, call phone.sound, and tap the dialog
 * until the game is free. A fault without "times" lasts until sound() ends it, so a retry before
 * that must fail again.
 */
import { expect, test } from 'vitest'
import type { phone } from '../../../host/phone'
import { testGame } from '../../surfaces/test-game'
import type { GameState } from '../game-state'

const game = testGame()

/**
 * Globals that the page puts on its window, typed by hand. The cast below goes through unknown, so
 * the compiler doesn't notice when a published name changes; the tests fail at run time instead.
 */
interface Page {
  PetSaveBridge007: { read(): string; write(...given: unknown[]): string }
  S: GameState
  phone: typeof phone
  markDirty(): void
  PetHandsetHeld(): boolean
  UI: { dlg(options: object): void; closeDlg(): void }
  ZibboGuide004: { open(): void }
  SCN: { defs: Record<string, unknown>; start(id: string): void }
}

const page = () => game.frame.contentWindow as unknown as Page & Window
/**
 * Reads the save as the phone has it, not as the page remembers it. Two slots are kept, and the
 * higher extSeq is the newer: with 4 in one and 5 in the other, the second is returned. The first
 * eight characters stand before the JSON and are cut off. Both slots must exist, or slice fails on
 * null.
 */
const stored = () => {
  const sides = ['a', 'b'].map(
    side => JSON.parse(localStorage.getItem(`host.save.${side}`)!.slice(8)) as GameState,
  )
  return sides.sort((one, other) => other.extSeq - one.extSeq)[0]
}

/** The lock screen stores something. */
function storeElsewhere(change: Partial<GameState>): void {
  // Writes past the page's memory, so S knows nothing of it until the page reads again. The stamp
  // comes from the record just read, and the new extSeq follows it: revision 7 gives extSeq 8.
  const { PetSaveBridge007: bridge } = page()
  const { raw, revision, profileId, epoch } = JSON.parse(bridge.read())
  const next = { ...JSON.parse(raw), ...change, extSeq: revision + 1 }
  bridge.write(revision, profileId, epoch, JSON.stringify(next))
}

/** On a busy machine the games are there before all that the phone adds to them. */
const phonesOwn = () => game.until('the phone’s own rooms', () => 'PetOptionalServices04' in page())

/** A deed of the player's: three coins more. */
async function earn(): Promise<void> {
  // Changing S alone stores nothing; markDirty asks for it. The save runs in a microtask, so
  // waiting for null is enough for a test to look at stored() right afterwards.
  page().S.coins += 3
  page().markDirty()
  await null
}

/** Hours by the clock of the phone. */
function later(hours: number): void {
  // The frame has a Date of its own, so only the page's clock moves; the Date.now called inside is
  // the test's, which keeps this from calling itself. Nine hours add 32,400,000 ms. A plain new
  // Date() in the page isn't moved.
  const clock = (page() as unknown as typeof globalThis).Date
  clock.now = () => Date.now() + hours * 3_600_000
}

const retry = () => game.tap('#dlg .dlg-btns button')
/**
 * Both signs of a held game, which must agree: what the page publishes, and the home screen that
 * takes no input.
 */
const isHeld = () => [page().PetHandsetHeld(), game.page().querySelector<HTMLElement>('#scr-home')!.inert]

// Coins go 5, 8, 11. While the fault lasts, memory is at 11 but the save stays at 8. The first
// retry meets the same fault and must bring the dialog back; the second stores 11. A result of 14
// would mean that the deed was done again instead of only stored again.
test.each(['storage_full', 'throw', 'garbage', 'silent'])(
  'a deed that the phone does not store (%s) holds the game until it is stored, once',
  async fault => {
    await game.enter({ coins: 5 }, '/phone.html')
    await earn()
    expect([stored().coins, isHeld()]).toEqual([8, [false, false]])

    page().phone.fail('write', fault)
    await earn()
    await game.until('the reason', () =>
      /Noch nicht gespeichert/.test(game.page().querySelector('#dlg')!.textContent!),
    )
    expect([stored().coins, isHeld()]).toEqual([8, [true, true]])
    await retry()
    await game.until('the reason again', () => game.page().querySelector('#ovl.on'))

    page().phone.sound()
    await retry()
    await game.dialogGone()
    expect([stored().coins, page().S.coins, isHeld()]).toEqual([11, 11, [false, false]])
  },
)

test('an egg whose hatching could not be stored hatches as soon as it can, once', async () => {
  const incubation = { v: 1, active: true, elapsed: 9e9, at: 0 }
  const egg = { id: 'egg-1', type: 'normal', forceSp: 'mopsi', placedAt: 0, incubation }
  await game.enter({ eggs: [egg], platz2: true }, '/phone.html')
  await game.press('#nestbtn')
  await game.press('#dlg [data-bp-front]')
  await game.until('the first crack', () => game.page().querySelector('.hatching'))
  // The fault begins only after the first crack, so it hits the save that turns the egg into a
  // pet. One pet and one egg must stay in the save: neither half of the change may get there
  // alone.
  page().phone.fail('write')
  await game.until('the reason', () => isHeld()[0])
  const family = () => [stored().pets.length, stored().eggs.length]
  expect(family()).toEqual([1, 1])
  page().phone.sound()
  await retry()
  await game.shown('#dlg:has(.hatch-card)')
  expect(family()).toEqual([2, 0])
})

test('a pet replies to what it was told as soon as that is stored', async () => {
  await game.enter({}, '/phone.html')
  await game.until('ideas', () => page().SCN.defs.askYou)
  page().SCN.start('askYou')
  // Writing fails from before the answer is tapped until well after the pet's pause for thought.
  // The reply therefore falls due while the game is held, and has to wait for the retry.
  page().phone.fail('write')
  await game.tap('.qachip')
  await game.until('the reason', () => isHeld()[0])
  // The pet thinks for a moment
  await new Promise(resolve => setTimeout(resolve, 300))
  page().phone.sound()
  await retry()
  await game.until('the reply', () => stored().pets[0].bond >= 2)
})

test('a deed whose answer got lost is stored once, and nobody hears of it', async () => {
  await game.enter({ coins: 5 }, '/phone.html')
  // A single write is hit, and no dialog may appear. 5 + 3 + 3 makes 11; 14 would mean that the
  // deed with the lost answer was counted twice.
  page().phone.fail('write', 'lost', { times: 1 })
  await earn()
  await earn()
  expect([stored().coins, isHeld()]).toEqual([11, [false, false]])
})

test('a way down that was cut off with the phone ends once, and in nobody’s way', async () => {
  const fight = { t: 'kampf', sp: 'boo', lv: 3 }
  const _localDepth04 = {
    schema: 1,
    runId: '0a1b2c3d-0000-4000-8000-00000000000f',
    petId: 'a',
    mode: 'standard',
    phase: 'room',
    dungeon: 'scheune',
    tier: 1,
    elite: false,
    rooms: [fight, fight, { t: 'event' }, fight, fight],
    at: 2,
    loot: { coins: 45, kxp: 9, mats: [] },
    startedAt: 5000,
    checkpointAt: Date.now(),
  }
  // The notice is awaited alongside entering, so one that appears on the way in isn't missed. Of
  // the 45 coins in the loot 23 come home, which makes 28, and the run is gone from the save, so
  // it can't pay again.
  await Promise.all([game.enter({ coins: 5, _localDepth04 }, '/phone.html'), game.notice('Beute')])
  expect([page().S.coins, stored().coins, '_localDepth04' in stored()]).toEqual([28, 28, false])
  // Its last save comes as it ends
  await game.open('about:blank')
  localStorage.clear()
  // A run without rooms can't be made sense of. It brings nothing, is dropped from the save, and
  // doesn't keep the player from entering.
  await game.enter({ coins: 5, _localDepth04: { ..._localDepth04, rooms: null } }, '/phone.html')
  expect([stored().coins, isHeld(), '_localDepth04' in stored()]).toEqual([5, [false, false], false])
})

test('whoever comes back from another app finds what the pet was given there, and the same pet', async () => {
  await game.enter({ coins: 5 }, '/phone.html')
  const pet = page().S.pets[0]
  page().phone.pause()
  expect(isHeld()).toEqual([true, true])
  // stored() parses the save anew, so renaming this pet doesn't touch the one in the page. The new
  // name can reach the page only by way of the record.
  const { pets } = stored()
  pets[0].name = 'Lotte'
  storeElsewhere({ coins: 15, pets })
  page().phone.resume()
  // Nothing is awaited after resume(): the stored state must be taken over before it returns. The
  // pet has to stay the same object, with its contents replaced, as code holding a reference to it
  // would otherwise keep an outdated pet.
  expect([isHeld(), page().S.coins, page().S.pets[0] === pet, pet.name]).toEqual([
    [false, false],
    15,
    true,
    'Lotte',
  ])
})

test('whoever looked at another app for a night during the first steps finds them, and no guest', async () => {
  await game.open('/phone.html')
  await game.newProfile()
  await game.shown('[data-md=standard]')
  await phonesOwn()
  const { phone, Math: dice } = page() as unknown as Page & typeof globalThis
  // Chance is fixed, so that the missing guest after nine hours doesn't depend on luck.
  dice.random = () => 0
  phone.pause()
  later(9)
  phone.resume()
  expect([page().S.visit, page().S.coins]).toEqual([null, 0])
  await game.shown('[data-md=standard]')
})

// The mint button is the one for playing alone, which leads to the ordinary start button. The game
// for two skips that question and goes straight to the online room; the start button may then be
// absent or merely hidden.
test('who taps a game is asked against whom, and friends are met on the Internet', async () => {
  await game.enter({}, '/phone.html')
  await game.press('#nav-games')
  await game.press('[data-tab=vs]')
  await game.press('[data-game=c4]')
  await game.press('#dlg .dlg-btns .mint')
  await game.shown('#game #g-start')
  await game.tap('#g-quit')
  await game.tap('[data-tab=koop]')
  await game.tap('[data-game=cloudtandem]')
  await game.shown('#pet-online011')
  expect(game.page().querySelector('#g-start')?.checkVisibility()).toBeFalsy()
})

interface Player {
  Actions: { doFeed(food: string): void }
  Zibbo003: { atomic(id: string, change: (state: GameState) => unknown): { ok: boolean } }
  Games: { open(id: string): boolean; end(win?: boolean): boolean; close(): void }
}

const player = () => game.frame.contentWindow as unknown as Player & Page

/** Until the phone has stored what waits, the player taps what the dialog offers. */
async function untilStored(): Promise<void> {
  // A save still waiting in a microtask gets its turn first. Without this the loop could find the
  // game free just before the write fails, and leave too early.
  await null
  while (page().PetHandsetHeld()) {
    await retry()
    await new Promise(resolve => setTimeout(resolve, 20))
  }
}

/**
 * The id makes repeated calls one purchase, so it can be tried again when it wasn't stored. It
 * costs 10 coins and adds one apple.
 */
const buyOnce = () =>
  player().Zibbo003.atomic('apple', state => {
    state.coins -= 10
    state.inv.apple++
  }).ok

// Two kinds of fault, each put off by 0 to 5 calls, make twelve evenings. They share one profile,
// so every expectation compares with the save from before that evening, not with fixed numbers.
test('whichever write of an evening fails, nothing is lost and nothing comes twice', async () => {
  await game.enter({ coins: 100, inv: { apple: 9 } }, '/phone.html')
  const { phone } = page()
  for (const fault of ['refused', 'lost']) {
    for (let after = 0; after < 6; after++) {
      const before = stored()
      // The purchase of the evening before is still remembered under the same id. Unless it is
      // forgotten, this evening's would count as already done.
      delete page().S.tx.recent.apple
      phone.fail('write', fault, { after, times: 1 })

      await earn()
      await untilStored()
      page().S.pets[0].sat = 30
      player().Actions.doFeed('apple')
      await untilStored()
      // Buys up to three times, and waits after the first two failures until the game is free
      // again.
      for (let tries = 0; !buyOnce() && tries < 2; tries++) await untilStored()
      player().Games.open('fruit')
      game.page().querySelector<HTMLElement>('#g-start')?.click()
      await untilStored()
      player().Games.end()
      await untilStored()
      player().Games.close()

      const { coins, inv, stats, extSeq } = stored()
      const where = `${fault} after ${after}`
      // Feeding takes an apple and buying brings one, so their number is unchanged while feeds
      // rise by one. A lost or doubled step would show in one of the two.
      expect([inv.apple, stats.feeds], where).toEqual([before.inv.apple, before.stats.feeds + 1])
      expect([page().S.coins, page().S.extSeq], where).toEqual([coins, extSeq])
      expect(stats.games - before.stats.games, where).toBeLessThanOrEqual(1)
      // Three coins earned and ten spent make -7; what the round pays comes on top. The round
      // itself may be missing, but it may not count twice.
      expect(coins - before.coins, where).toBeGreaterThanOrEqual(-7)
    }
  }
})

/** Beginning of a round of the fruit game, as tapped. */
async function playFruit(): Promise<void> {
  player().Games.open('fruit')
  game.page().querySelector<HTMLElement>('#g-start')!.click()
  await untilStored()
}

const inert = (selector: string) => game.page().querySelector<HTMLElement>(selector)!.inert

test('a round that ends while the phone can’t read or write is paid once, with its card', async () => {
  await game.enter({ coins: 100 }, '/phone.html')
  for (const call of ['read', 'write'])
    for (let after = 0; after < 5; after++) {
      await playFruit()
      const { stats } = stored()
      // Armed only once the round is running, so that "after" counts the calls made by its end and
      // not those of its beginning.
      page().phone.fail(call, 'garbage', { after, times: 1 })
      player().Games.end(true)
      await untilStored()
      // With a high "after" the fault may not have struck yet. Ending it here keeps it out of the
      // next round.
      page().phone.sound()
      await game.shown('.game-result')
      expect([stored().stats.games, stored().coins], `${call} after ${after}`).toEqual([
        stats.games + 1,
        page().S.coins,
      ])
      expect(game.page().querySelector('#g-pcard')).toBeNull()
      player().Games.close()
    }
})

test('a round that waits to be stored gives way to what the lock screen has stored', async () => {
  await game.enter({ coins: 5 }, '/phone.html')
  await phonesOwn()
  await playFruit()
  page().phone.fail('write')
  player().Games.end(true)
  await game.shown('#ovl.on')
  // The phone must work again first, since storeElsewhere writes through the same bridge. Its save
  // moves the record on, so the retry finds the waiting round based on an older one: the 70 coins
  // stay, and the round is given up and its game closed.
  page().phone.sound()
  storeElsewhere({ coins: 70 })
  await retry()
  await game.until('the reason', () =>
    /inzwischen geändert/.test(game.page().querySelector('#dlg')!.textContent!),
  )
  await retry()
  await game.dialogGone()
  expect([stored().coins, page().S.coins, isHeld()]).toEqual([70, 70, [false, false]])
  expect(game.page().querySelector('#game.on')).toBeNull()
})

test.each([false, true])(
  'whoever comes back to a game (seen leaving before: %s) can go on with it, and reaches nothing below',
  async before => {
    await game.enter({}, '/phone.html')
    await phonesOwn()
    await playFruit()
    // Losing the focus may have paused the game before the phone reports the absence. The offer to
    // go on must come in both cases.
    if (before) page().dispatchEvent(new Event('blur'))
    page().phone.pause()
    page().phone.resume()
    await game.shown('#g-resume')
    // Only the game takes input while it waits; what lies below is free again once the game is
    // closed.
    expect(['#nav', '#topbar', '#game'].map(inert)).toEqual([true, true, false])
    player().Games.close()
    expect(['#nav', '#topbar', '#game'].map(inert)).toEqual([false, false, false])
  },
)

test('a game that stands still says why, whatever was read or came in between', async () => {
  await game.enter({}, '/phone.html')
  page().ZibboGuide004.open()
  page().phone.fail('write')
  await earn()
  await game.shown('#ovl.on')
  const { UI } = page()
  // Another dialog takes the place of the reason. When it closes, the reason must return, or the
  // player would face a held game without a button to store it.
  UI.dlg({ title: 'Code', btns: [{ label: 'OK' }] })
  UI.closeDlg()
  await game.until('the reason', () =>
    /Noch nicht gespeichert/.test(game.page().querySelector('#ovl.on')?.textContent ?? ''),
  )
  page().phone.sound()
  await game.press('#dlg .dlg-btns button')
  await game.dialogGone()
})

test('a game that stands still can be stored again, also from where friends are met', async () => {
  await game.enter({}, '/phone.html')
  await game.press('#nav-games')
  await game.press('[data-tab=koop]')
  await game.press('[data-game=cloudtandem]')
  await game.shown('#pet-online011')
  page().phone.fail('write')
  await earn()
  page().phone.sound()
  // The dialog must be within reach above the online room, and the room must still be there
  // afterwards.
  await game.press('#dlg .dlg-btns button')
  await game.dialogGone()
  await game.shown('#pet-online011')
  expect(page().PetHandsetHeld()).toBe(false)
})

test('a night counts, also when what the evening left is stored only in the morning', async () => {
  await game.enter({ pets: [{ id: 'a', species: 'mopsi', stage: 'adult', sat: 90 }] }, '/phone.html')
  const { phone } = page()
  // Reads how full the pet is, so a smaller number means hungrier.
  const hunger = () => page().S.pets[0].sat
  await playFruit()
  const evening = hunger()
  phone.fail('write')
  player().Games.end(true)
  await game.until('the reason', () => isHeld()[0])
  phone.pause()
  // The clock moves while the round is still unstored and the page is paused. Storing it in the
  // morning must not pass for a fresh visit: the night still has to cost the pet more than 10.
  later(9)
  phone.sound()
  phone.resume()
  await untilStored()
  await game.until('a hungry pet', () => hunger() < evening - 10)
})
