/*
 * Plays the game in a frame the way a finger would: a test enters with a crafted save, presses
 * elements found by their data attributes, waits for a notice or a dialog, and then compares the
 * save. All tests share the one `game`, so a test starts by entering anew. Time is moved by the
 * debug warp or by timestamps set in the past, and real waiting is kept for trips that end while
 * something else is open. Where a step can't be reached by hand, the test writes to the live state
 * `S` or calls an object of the page's window.
 */
import { expect, test } from 'vitest'
import { HOUR, MIN } from '../core/time'
import type { GameState } from '../state/game-state'
import { testGame, wait } from '../surfaces/test-game'
import type { GardenPlot } from './model'

const game = testGame()

/**
 * The age lies in the timestamp, so nothing has to be waited for: with 9 hours the plant stands
 * there as if sown nine hours ago.
 */
const grown = (seed: string, hours: number): GardenPlot => ({ seed, at: Date.now() - hours * HOUR })
const elder = { id: 'a', species: 'mopsi', name: 'Lotta', bondLvl: 1, stage: 'senior', joy: 50 }

/** Straight into the garden, with a pet that is old enough for four plots. */
const enter = (save: object) =>
  game.enter({ w: { area: 'garten' }, pets: [elder], ...save }, '/index.html?debug=1')

const MAIN = '#dlg .btn.mint'

const answer = (button = MAIN) => game.press(button)

test('from the seed to the basket, with a restless finger', async () => {
  // On a busy machine the notice is gone before the whole game has arrived
  await Promise.all([enter({ inv: { seed_carrot: 1 } }), game.notice('Das 4. Beet ist frei!')])
  await game.press('[data-plot="0"]', 400)
  // The seed is drummed three times though the bag holds only one. The stock must end at 0 and the
  // plot must hold one carrot, whatever the later taps meet.
  await game.drum('[data-plant044=seed_carrot]', 3, 40)
  await game.shown('[data-plot="0"][data-growth-stage=seed][data-empty="0"]')
  expect(game.stored().inv.seed_carrot).toBe(0)
  expect(game.stored().plots![0]?.seed).toBe('seed_carrot')
  await game.dialogGone()
  await game.press('[data-plot="0"]')
  await game.notice('Wächst noch: 30min')

  // The warp counts in minutes. A carrot takes 30, so it is still young after 12, and ripe after
  // 12 + 20 = 32.
  game.debug('warp', 12)
  await game.shown('[data-plot="0"][data-growth-stage=young]')
  game.debug('warp', 20)
  await game.shown('[data-plot="0"][data-growth-stage=ready]')
  await game.press('[data-plot="0"]')
  await game.shown(MAIN)
  // Drummed again, now on the harvest. Two carrots and a single diary entry prove that the
  // repeated taps did not harvest twice.
  await game.drum(MAIN, 3, 40)
  await game.shown('[data-plot="0"][data-empty="1"]')
  expect(game.stored()).toMatchObject({ inv: { carrot: 2 }, diary: [{ k: 'harvest' }] })
  expect(game.stored().plots![0]).toBeNull()
})

const MAPS =
  'harvests discovered supply wateredHarvests expeditions depths depthBest feedFoods sleepNeeds coop breeds'

/** A whole ledger: after a repair the game would have something to tell. */
const ledger = (more: object) => ({
  ...Object.fromEntries(`${MAPS} care journal`.split(' ').map(name => [name, {}])),
  schema: 1,
  feedDays: [],
  clock: 0,
  ...more,
})

test('two ripe neighbours become a new crop, also on a lying phone', async () => {
  const harvests = { seed044_honigklee: 8, seed044_regenbohne: 8 }
  const plots = [grown('seed044_honigklee', 9), grown('seed044_regenbohne', 9)]
  await enter({ plots, unlocks: { garden044: ledger({ harvests }) } })
  // However long the finger stays, it doesn't answer the question that it has opened
  await game.press('[data-plot="1"]', 450)
  // The crop is chosen in landscape and confirmed in portrait, so the button to the breeding must
  // be within reach on a screen only 320 pixels high.
  Object.assign(game.frame.style, { width: '568px', height: '320px' })
  await answer('[data-breed044="0"]')
  Object.assign(game.frame.style, { width: '400px', height: '860px' })
  await game.until('both parents', () =>
    game.page().querySelector('#dlg')?.textContent?.includes('Zucht starten'),
  )
  await answer()
  await game.dialogGone()
  // Breeding takes 48 hours, which the warp wants in minutes: 2880.
  game.debug('warp', (48 * HOUR) / MIN)
  await game.press('[data-plot="0"][data-growth-stage=ready]')
  await answer()
  // Harvesting through plot 0 must clear the partner's plot as well, because both parents are used
  // up for the new crop.
  await game.shown('[data-plot="1"][data-empty="1"]')
  expect(game.stored().inv.seed044_tautomate).toBe(2)
})

test('a claimed seed stays where the finger has met it', async () => {
  // Exactly the goals of this seed: 16 forest trips and 6 wins in `scheune`. One less of either
  // and there would be no button to claim it.
  await enter({ unlocks: { garden044: ledger({ expeditions: { forest: 16 }, depths: { scheune: 6 } }) } })
  await game.press('[data-plot="0"]')
  const card = '[data-seed044=seed044_moospilz]'
  const claim = await game.reachable(`${card} [data-seedclaim044]`)
  claim.scrollIntoView({ block: 'center' })
  await wait(100)
  // Looks the card up anew at every call, so that the measurement still holds if claiming draws
  // the list again. The pause before it lets the scrolling settle, or the first position would be
  // wrong.
  const top = () => game.page().querySelector(card)!.getBoundingClientRect().top
  const before = top()
  await game.press(`${card} [data-seedclaim044]`)
  await game.until('the seeds', () => game.stored().inv.seed044_moospilz === 2)
  await game.until('the card in its place', () => Math.abs(top() - before) < 2)
})

test('a device that stores nothing takes no seed and gives no harvest', async () => {
  await enter({ inv: { seed_apple: 2 }, plots: [grown('seed_apple', 9)] })
  const { localStorage } = game.frame.contentWindow!
  localStorage.setItem = () => {
    throw new Error('full')
  }
  await game.press('[data-plot="0"]')
  await answer()
  await game.notice('Noch nicht gespeichert.')
  await game.tap('#dlg .btn')
  await game.dialogGone()
  await game.press('[data-plot="1"]')
  await answer('[data-plant044=seed_apple]')
  // Reads the live state and not the stored save. A save that can't be written looks unchanged
  // anyway; what counts is that the seeds and the tree in memory are as before too.
  const { S } = game.frame.contentWindow as unknown as { S: ReturnType<typeof game.stored> }
  expect(S.inv).toMatchObject({ seed_apple: 2 })
  expect(S.inv.apple).toBeUndefined()
  expect(S.plots![0]?.seed).toBe('seed_apple')
})

test('the fifth plot says how many coins are missing', async () => {
  await enter({ coins: 700 })
  await game.press('[data-plot=lock5]')
  // The plot costs 1500 coins, and 1500 - 700 leaves 800.
  expect((await game.shown('#dlg')).textContent).toContain('noch 800')
  await answer()
  await game.notice('Dafür reichen die Münzen noch nicht.')
  expect(game.stored().plot5).toBeFalsy()
})

test('the plant of the garden does the pet good, and the garden of another world has its own', async () => {
  // An hour is enough for this plant to be ripe. The harvest sets it back, which is why it is
  // expected as not ready right afterwards.
  const plant = { at: Date.now() - HOUR, harvests: 0 }
  await enter({ gardens: { owned: { insel: 1 }, signature: { meadow: plant } } })
  await game.press('#garden-signature-hit.ripe')
  await game.notice('Kleine Signaturernte: +3 Freude')
  await game.shown('[data-signature-plant=meadow][data-signature-ready=false]')
  expect(game.stored().gardens!.signature.meadow.harvests).toBe(1)
  await game.press('[data-garden-select]')
  await answer('[data-garden-world=insel]')
  await game.shown('[data-signature-plant=insel]')
})

test('a pet comes home from its trip also when the device can read nothing more', async () => {
  await game.enter({ pets: [{ id: 'a', species: 'mopsi', name: 'Lotta', bondLvl: 1 }] })
  // Reading is broken only after the game has loaded, since entering needs the stored save. The
  // trip is then put straight into the live state, with a start as far back as it lasts, so it is
  // over at once.
  const { Storage: storage, S } = game.frame.contentWindow as unknown as typeof globalThis & { S: GameState }
  storage.prototype.getItem = () => {
    throw new Error('unreadable')
  }
  S.exp = { petId: 'a', dest: 'forest', start: Date.now() - 9 * MIN, dur: 9 * MIN }
  expect((await game.shown('#dlg:has(.trip-view)')).textContent).toContain('Lotta ist zurück')
})

test('a pet on a trip says where it is and can be called back, also when it falls asleep there', async () => {
  await game.enter({}, '/index.html?debug=1')
  const { S, More } = game.frame.contentWindow as unknown as {
    S: GameState
    More: { setLang(language: string): void }
  }
  S.exp = { petId: 'a', dest: 'forest', start: Date.now(), dur: 15 * MIN }
  await game.shown('#recallbtn')
  // The points jump between -24 and 24 sideways, the rubbing that counts as stroking when a pet is
  // at home.
  const there = Array.from({ length: 24 }, (_, i): [number, number] => [(i % 2 ? 1 : -1) * 24, 0])
  await game.drag('.trip-card svg:last-child', there, 30)
  expect(S.stats.petDist, 'nobody is there to be stroked').toBeFalsy()
  // The care buttons that would come up elsewhere go again
  await game.press('#stats')
  await game.press('#stats')
  await game.shown('#recallbtn')
  // Without energy the pet falls asleep. The button to call it back must outlast this and the
  // change of language that follows.
  game.debug('set', 'ene', 0)
  await game.notice('schläft')
  await game.shown('#bubble.on')
  More.setLang('en')
  await game.until('its English name', () =>
    game.page().querySelector('#recallbtn')?.textContent?.includes('Recall'),
  )
  await game.tap('#recallbtn')
  await game.shown('#dlg .trip-view')
})

test('who comes home from a trip waits until the game of another pet is over', async () => {
  // The trip has 7 seconds left when it is written down, enough to get into a game of the first
  // pet while the second is still away.
  const trip = { petId: 'b', dest: 'forest', start: Date.now() - 15 * MIN + 7000, dur: 15 * MIN }
  await game.enter({ pets: [elder, { ...elder, id: 'b' }], exp: trip })
  await game.tap('#nav-games')
  await game.tap('#gamesgrid [data-game=simon]')
  await game.tap('#g-start')
  // Waits until 2.5 seconds after the end of the trip. Only then does a missing dialog prove that
  // the tale was held back and not merely still to come.
  await wait(trip.start + trip.dur + 2500 - Date.now())
  expect(game.page().querySelector('#dlg .trip-view')).toBeNull()
  await game.tap('#g-quit')
  await game.tap('#dlg .btn.danger')
  await game.shown('#dlg .trip-view')
})

test('who is back from a trip can play at once, though nobody has heard its tale yet', async () => {
  await game.enter({})
  const view = game.frame.contentWindow as unknown as {
    S: GameState
    Games: { open(id: string): boolean; close(): void }
    ZibboGuide004: { open(): void; close(): void }
  }
  view.ZibboGuide004.open()
  view.S.exp = { petId: 'a', dest: 'forest', start: Date.now() - MIN, dur: MIN }
  // Gives the game time to notice that the trip is over while the open guide keeps the tale
  // waiting. The minigame must open in just this state.
  await wait(1500)
  expect(view.Games.open('fruit')).toBe(true)
  view.Games.close()
  view.ZibboGuide004.close()
  await game.shown('#dlg .trip-view')
})

test.each([
  ['a browser', '/index.html'],
  ['the phone', '/phone.html'],
])(
  'who comes back to %s after the end of a week gets what was finished in it, once',
  async (_where, address) => {
    // The week is long past and its quest is fulfilled but unclaimed, so entering has to settle
    // it: one star and 30 coins on top of 2 and 5, with one diary entry.
    const q = [{ id: 'feed10', prog: 10, claimed: false }]
    await game.enter({ stars: 2, coins: 5, week: { key: '2020-W1', q } }, address)
    await game.notice('gutgeschrieben: 1')
    const purse = () => {
      const { S } = game.frame.contentWindow as unknown as { S: GameState }
      return [S.stars, S.coins, S.diary.length]
    }
    expect(purse()).toEqual([3, 35, 1])
    await game.tap('#nav-more')
    await game.tap('[data-p=quests]')
    await game.shown('#scr-more .goal')
    // Opening the quests is a second occasion to settle the week. The same three numbers show that
    // it pays nothing again.
    expect(purse()).toEqual([3, 35, 1])
  },
)

test('nobody feeds a pet that is on a trip, not even from the kitchen', async () => {
  await game.enter({ inv: { apple: 1 } })
  const view = game.frame.contentWindow as unknown as {
    S: GameState
    PetGarden044UI: { openKitchen(): void }
  }
  view.S.exp = { petId: 'a', dest: 'forest', start: Date.now(), dur: 15 * MIN }
  // Opens the kitchen directly, past the buttons of the home screen, so the refusal has to come
  // from feeding itself.
  view.PetGarden044UI.openKitchen()
  await game.tap('#garden044-feed')
  await game.notice('Lotta ist gerade auf Ausflug')
})

test('a recipe keeps within its dialog on the narrowest phone', async () => {
  // The frame is narrowed before entering, so the page is laid out for this width from the start.
  Object.assign(game.frame.style, { width: '320px', height: '568px' })
  await game.enter({})
  const view = game.frame.contentWindow as unknown as { PetGarden044UI: { openKitchen(dish: string): void } }
  view.PetGarden044UI.openKitchen('c007_porridge')
  const servings = await game.shown('#dlg .quantity')
  // A row that is too wide for the dialog would stick out of its parent, and the two widths would
  // differ.
  expect(servings.offsetWidth).toBe(servings.parentElement!.offsetWidth)
})
