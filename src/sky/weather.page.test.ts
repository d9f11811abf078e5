/*
 * Plays the game in a frame and checks what sky, land and ground show as weather, place and date
 * change. The tests enter with a save, set the weather or the clock through objects that the page
 * exposes, and then mostly poll the page, since layers and pictures come and go with time.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { testGame } from '../surfaces/test-game'

const game = testGame()

interface Page {
  EVT: { checkDaily(): void }
  WX: { kind: string; set(kind: string): void; shootStar(): void }
}

const page = () => game.frame.contentWindow as unknown as Page
const count = (selector: string) => game.page().querySelectorAll(selector).length

/** At home, under the sky: it comes a moment after the first picture. */
async function enter(save: object = {}): Promise<void> {
  // A listener of the one-second tick hangs in the layers, so a count taken before `#wx` exists
  // would find nothing.
  await game.enter(save, '/index.html?debug=1')
  await game.until('the sky', () => count('#wx'))
}

test('it rains in the yard, but neither in the house nor after a look into the shop', async () => {
  await enter()
  page().WX.set('rain')
  expect(count('#wx .wxsheet.falls')).toBe(1)
  await game.until('puddles', () => count('#wxground .wet'))
  await game.tap('#nav-shop')
  await game.tap('#nav-home')
  await game.until('the rain again', () => count('#wx .wxsheet.falls') === 1)
  await game.tap('.w6chip[data-a=innen]')
  await game.until('a roof', () => !count('#wx .wxsheet') && !count('#wxclouds > *'))
  const ground = game.page().querySelector('#wxground')!
  await game.until('a dry floor', () => getComputedStyle(ground).opacity === '0')
  expect(page().WX.kind).toBe('rain')
})

test('the land turns white under the old picture of it, and green again', async () => {
  // A saved end may lie up to an hour ahead, so this sun of thirty minutes is restored and not
  // rolled anew; a snowy start would make `green` the wrong picture.
  await enter({ wx: { k: 'sun', until: Date.now() + 1_800_000, at: Date.now() } })
  const land = () => game.page().querySelector('#bgart image')!.getAttribute('href')
  const green = land()
  page().WX.set('snow')
  await game.until('white land', () => land() !== green)
  // The new picture comes first within `#bgart`, so `land()` already reads white while the green
  // one still lies in `.old-land`.
  expect(game.page().querySelector('#bgart > .old-land image')!.getAttribute('href')).toBe(green)
  await game.until('nothing else', () => !count('.old-land'))
  page().WX.set('sun')
  await game.until('green land', () => land() === green && !count('.old-land'))
})

test('clouds and fog are painted', async () => {
  await enter()
  for (const [kind, layer] of [
    ['cloud', '.wxcloud i'],
    ['fog', '.wxfog i'],
  ]) {
    page().WX.set(kind)
    const { maskImage } = getComputedStyle(game.page().querySelector(layer)!)
    const picture = new Image()
    // The computed value is wrapped in `url("` and `")`, which the slice cuts off; `decode`
    // rejects if no picture can be loaded.
    picture.src = maskImage.slice(5, -2)
    await picture.decode()
    expect(picture.naturalWidth).toBeGreaterThan(100)
  }
})

test('the petals of May are gone at midnight, not only with the next weather', async () => {
  const { now } = Date
  const evening = new Date(2026, 4, 31, 23, 58).getTime() - now()
  const clock = vi.spyOn(Date, 'now').mockImplementation(() => now() + evening)
  onTestFinished(() => void clock.mockRestore())
  await enter()
  page().WX.set('sun')
  expect(count('#wx .wxsheet.sways')).toBe(1)
  // Two minutes from 23:58 reach June, yet a sun lasts at least seven, so the redraw has to come
  // from the changed month and not from a new weather.
  clock.mockImplementation(() => now() + evening + 120_000)
  await game.until('June', () => !count('#wx .wxsheet'))
})

test('a finger finds the egg that April has hidden, once a day', async () => {
  await enter({ coins: 0 })
  game.debug('month', 3)
  page().EVT.checkDaily()
  const egg = await game.shown('#hiddenegg')
  await game.until('the egg beside the pet, which may stand before it', () => {
    const { x, y, width, height } = egg.getBoundingClientRect()
    // Being on the page is not enough: whatever lies on top at the egg's middle would take the
    // finger.
    return egg.contains(game.page().elementFromPoint(x + width / 2, y + height / 2))
  })
  await game.press('#hiddenegg')
  await game.until('the coins', () => game.stored().coins >= 15)
  expect(count('#hiddenegg')).toBe(0)
  page().EVT.checkDaily()
  expect(count('#hiddenegg')).toBe(0)
})

test('a wish on a shooting star comes true, but only one a day', async () => {
  await enter({ coins: 0 })
  const { Date: clock } = game.frame.contentWindow as unknown as { Date: DateConstructor }
  const real = clock.now
  let ahead = 0
  clock.now = () => real() + ahead
  /** The next star, however long it would let one wait. */
  const star = async () => {
    page().WX.set('starsky')
    page().WX.shootStar()
    // The stars just set last at least seven minutes, so they outlive this jump of 131 seconds,
    // while a shorter wait begun by the first call runs out.
    ahead += 131_000
    page().WX.shootStar()
    // It falls past a finger that a busy machine holds up
    for (const fall of (await game.shown('.shootstar')).getAnimations()) fall.pause()
    await game.press('.shootstar')
    await game.until('its end', () => !count('.shootstar'))
  }
  await star()
  await game.until('the coins', () => game.stored().coins >= 25)
  const { coins } = game.stored()
  await star()
  expect(game.stored()).toMatchObject({ coins, stats: { wishes: 1 } })
})
