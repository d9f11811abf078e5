/*
 * Plays whole stories of building in a page inside a frame: carrying, buying, wishing, enlarging
 * and stepping in front of the pet. Each test enters with a state of its own, mostly made by
 * worlds(), and then acts through taps, drags or WELTAPI. Results are read from the running state
 * `S`, from the stored game and from what the page shows. Within a test the steps build on each
 * other, so their order and numbers belong together.
 */
import { expect, test } from 'vitest'
import { testGame } from '../surfaces/test-game'
import type { BuildingId } from './model/catalogue'
import type { WELTAPI as WorldApi } from './world-api'

const game = testGame()

/**
 * An id that would turn into an element of its own if it reached the markup unescaped; the first
 * test looks for `[href=x]` and expects to find none.
 */
const EVIL = '"><image href=x onerror=alert(1)>'
const outdoorMigration004 = {
  version: 4,
  at: 1,
  sourceSlots: {},
  entries: [],
  after: { placed: 0, inventory: 0 },
}

const workshop: Partial<Record<BuildingId, number>> = { haus: 1, kueche: 1, werk: 1 }
/**
 * Later numbers start from here: the 3 flower pots become 2 when one is put up and 4 when one is
 * bought, and the bush begins at 270, 540.
 */
const worlds = (built = workshop) => ({
  built: { meadow: built },
  inv: { topf: 3 },
  area: 'hof',
  outdoorMigration004,
  place: { 'meadow|hof': [{ id: EVIL, t: 'busch', x: 270, y: 540, rot: 0, mirror: false }] },
})

type Page = Window & {
  S: {
    coins: number
    w: { inv: Record<string, number>; place: Record<string, { x: number; y: number }[]> }
    fest: { archiv: Record<string, { p: number[] }> }
  }
}
/**
 * Fetched anew on each call, because the game may put another state object in place of the old
 * one.
 */
const state = () => (game.frame.contentWindow as unknown as Page).S
/**
 * Returns bare numbers and not the piece, so a position kept in `placed` does not move along with
 * the bush.
 */
const bush = () => {
  const { x, y } = state().w.place['meadow|hof'][0]
  return [x, y]
}

const BUSH = '.w6deko[data-deko-type=busch] .w6hit'
/**
 * What the last button does depends on the dialog: it closes the menu of a decoration, but
 * confirms a purchase in the shops.
 */
const last = '#dlg .dlg-btns button:last-child'

test('a finger carries, taps and puts back decorations, and never loses one', async () => {
  await game.enter({ w: worlds() })
  await game.tap('#w6editbtn')
  await game.shown('#w6tray')
  expect(game.page().querySelector('[href=x]')).toBeNull()

  // A trembling finger taps
  await game.drag(BUSH, [
    [3, -2],
    [-4, 3],
    [2, 2],
  ])
  await game.shown('.w6menu')
  await game.tap(last)
  await game.dialogGone()
  expect(bush()).toEqual([270, 540])

  // Four evenly growing steps, the last being the full way: way(-10, 40) passes -2.5, 10 and -5,
  // 20 and -7.5, 30.
  const way = (dx: number, dy: number): [number, number][] =>
    [1, 2, 3, 4].map(i => [(dx * i) / 4, (dy * i) / 4])
  await game.drag(BUSH, way(-10, 40))
  await game.until('the bush at its new place', () => bush()[1] > 550)
  const placed = bush()
  // Wherever the finger lets go, the piece comes to rest on multiples of 10.
  expect(placed.map(value => value % 10)).toEqual([0, 0])

  // On the house it can't stand
  await game.drag(BUSH, way(-150, -120))
  await game.notice('Dieser Platz blockiert')
  expect(bush()).toEqual(placed)

  // A phone that turns takes nothing from the finger
  const carried = game.drag(BUSH, way(-30, 10), 120)
  // The drag is not awaited yet: the frame has to turn while the bush is in the air, which
  // `.carried` shows.
  await game.until('the bush in the air', () => game.page().querySelector('.carried'))
  Object.assign(game.frame.style, { width: '760px', height: '360px' })
  await carried
  await game.until('the bush on the ground', () => !game.page().querySelector('.carried, .w6lifted'))
  expect(bush()).toEqual(placed)

  // One undo leads back to the very start, so neither the refused drop nor the interrupted one has
  // left a step of its own.
  await game.tap('#w6undo')
  expect(bush()).toEqual([270, 540])

  // Out of the tray to its place; along the tray it only scrolls
  Object.assign(game.frame.style, { width: '400px', height: '860px' })
  await game.until('an upright page', () => !game.page().body.classList.contains('quer'))
  // This mostly sideways drag must take nothing out. Had it taken a pot, the stock after the next
  // drag would be 1 and not 2.
  await game.drag('#w6tray [data-t=topf]', way(-60, 5))
  await game.drag('#w6tray [data-t=topf]', way(80, -280))
  await game.until('the flower pot', () => state().w.place['meadow|hof'].length === 2)
  expect(state().w.inv.topf).toBe(2)
  await game.tap('#w6done')
  await game.until('the end of building', () => !game.page().querySelector('#w6tray'))
  await game.until('the save', () => game.stored().w?.place['meadow|hof'][0].x === 270)
})

test('from the first coin to the first flower pot and another world', async () => {
  // Enough for the whole way: the workshop takes 9000 and leaves 5400, the flower pot 300 and
  // leaves 5100, the other world 5000 and leaves 100.
  await game.enter({ w: worlds({ haus: 1, kueche: 1 }), coins: 14_400 })
  // Without a workshop this button opens the shop of the worlds instead of build mode.
  await game.tap('#w6editbtn')
  await game.tap('[data-shop=bauen]')
  await game.tap('[data-g=werk]')
  await game.tap(last)
  await game.notice('Steht!')
  expect(state().coins).toBe(5400)
  await game.shown('#bauwsvg [data-geb=werk]')

  await game.tap('#w6editbtn')
  await game.tap('#w6shop')
  await game.tap('[data-d=bogen]')
  await game.tap(last)
  await game.notice('Dafür reichen die Münzen noch nicht.')
  await game.tap('#w6shop')
  await game.tap('[data-d=topf]')
  await game.tap(last)
  await game.notice('Gekauft!')
  expect([state().coins, game.stored().w?.inv.topf, game.stored().coins]).toEqual([5100, 4, 5100])

  await game.tap('[data-shop=welten]')
  await game.tap('[data-w=lichtung]')
  await game.tap(last)
  await game.shown('#bgart .w6scene[data-world=lichtung]')
  expect([game.stored().coins, game.page().querySelectorAll('#bauwsvg .w6geb').length]).toEqual([100, 3])

  const { WELTAPI } = game.frame.contentWindow as unknown as { WELTAPI: typeof WorldApi }
  // The purchase has already brought the player there, so this second journey must leave the
  // number at 1.
  WELTAPI.reise('lichtung')
  expect(state().fest.archiv['2026-05'].p[2], 'who is there already travels nowhere').toBe(1)
})

test("the well remembers today's wish in both of its places, also when it waters the garden", async () => {
  // One planted plot gives the well something to water, so the wish has to be marked in the state
  // that holds after the watering.
  const plots = [{ seed: 'seed_apple', at: Date.now() }]
  await game.enter({ w: worlds({ ...workshop, brunnen: 1 }), plots, plot1: true })
  const { WELTAPI } = game.frame.contentWindow as unknown as { WELTAPI: typeof WorldApi }
  expect(WELTAPI.brunnen()).toMatchObject({ already: false, water: { plots: 1 } })
  await game.until('both marks', () => {
    const { wellWishDay, w } = game.stored()
    // The first half is needed because two marks that are both undefined would also be equal.
    return wellWishDay && wellWishDay === w?.wunsch
  })
})

test('a device that stores nothing sells nothing', async () => {
  await game.enter({ w: worlds(), coins: 1000 })
  // The frame has its own Storage class; changing the one of the test's window would not reach the
  // game.
  const { Storage } = game.frame.contentWindow as Window & typeof globalThis
  await game.tap('#w6editbtn')
  await game.tap('#w6shop')
  await game.tap('[data-d=topf]')
  // Broken only now, with the purchase dialog about to be confirmed, so that entering and opening
  // the shop still work and the failure hits the purchase itself.
  Storage.prototype.setItem = () => {
    throw new Error('QuotaExceededError')
  }
  await game.tap(last)
  await game.notice('Du hast nichts bezahlt.')
  expect(state().coins).toBe(1000)
})

test('a storage that grows is never gone: its next picture comes while the player decides', async () => {
  const w = { ...worlds({ ...workshop, lager: 1 }), area: 'garten' }
  await game.enter({ w, coins: 20_000, gardens: { active: 'bucht', owned: { bucht: 1 } } })
  const picture = () => game.page().querySelector('[data-geb=lager] image')!.getAttribute('href')!
  const small = picture()
  await game.press('[data-geb=lager] .w6hit')
  await game.shown(last)
  const { performance } = game.frame.contentWindow!
  // Taken from the frame's clock, the same one that times its downloads; the clock of the test's
  // window starts at another moment.
  const decided = performance.now()
  await game.tap('#dlg .dlg-btns button:first-child')
  await game.notice('Stufe 2 · 32 Plätze')
  expect(picture()).not.toBe(small)
  // Download entries are listed under full addresses, so the picture's href is resolved against
  // the page first.
  const { href } = new URL(picture(), game.page().baseURI)
  const fetched = await game.until('the picture', () => performance.getEntriesByName(href)[0])
  // A start before the decision shows that opening the dialog fetched the picture, and not the
  // purchase.
  expect(fetched.startTime).toBeLessThan(decided)
})

test('buildings step in front of a pet behind them, and back to where they were', async () => {
  await game.enter({ w: worlds() })
  const { WELTAPI } = game.frame.contentWindow as unknown as { WELTAPI: typeof WorldApi }
  const inBack = () => [...game.page().querySelectorAll('#bauwsvg > *')]
  // Without a pet no building is in front, which gives the order to compare with at the end.
  WELTAPI.buildingDepth(null, null)
  const before = inBack()
  const { left, right, top, bottom } = game.page().querySelector('#bauwelt')!.getBoundingClientRect()
  // Turns a building's own height into screen pixels: with f = 100, d = 0.5 and translate(30 400)
  // its ground lies at 300.
  const ground = (id: string) => {
    const { f, d } = game.page().querySelector<SVGSVGElement>('#bauwsvg')!.getScreenCTM()!
    const place = game.page().querySelector(`[data-geb=${id}]`)!.getAttribute('transform')!
    return f + d * Number(/translate\(\S+ (\S+)\)/.exec(place)![1])
  }
  // The pet's box spans the whole world, so it meets every building and only `y`, where the pet
  // stands, decides.
  const walkTo = (y: number) => WELTAPI.buildingDepth({ left, right, top, bottom }, { x: 200, y })
  const inFront = () =>
    [...game.page().querySelectorAll<SVGElement>('#bauwsvg-front > *')].map(({ dataset }) => dataset.geb)
  const shop = game.page().querySelector<SVGElement>('[data-geb=shop]')!
  shop.focus()
  expect(walkTo(ground('shop') - 2)).toBe(true)
  expect(inFront()).toEqual(['shop', 'kueche'])
  // Moving an element within the document normally takes the focus from it, so it has to be given
  // back.
  expect(game.page().activeElement, 'it keeps the keys').toBe(shop)
  // A single pixel decides: 2 above its ground the shop is in front, 1 above it is back while the
  // kitchen stays.
  expect(walkTo(ground('shop') - 1)).toBe(true)
  expect(inFront()).toEqual(['kueche'])
  expect(walkTo(bottom)).toBe(false)
  // Compares the same elements in the same order, so a building that merely returned to the end of
  // the layer would fail here.
  expect(inBack()).toEqual(before)

  // Brings the shop to the front once more, to show that it answers the Enter key from there too.
  walkTo(ground('shop') - 2)
  shop.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }))
  await game.shown('#scr-shop.on')
})
