/*
 * Plays the real game in a frame and checks the close look at the pet: redraws must neither
 * restart it nor shift what lies in the scene, and a touch elsewhere or a turned phone must end
 * it. Each test enters with a save of its own, opens the care buttons through `#stats` and picks
 * feeding or washing. `camera` then reads the stage's animation, which tells how far the look has
 * come.
 */
import { expect, test } from 'vitest'
import { testGame, wait } from '../../surfaces/test-game'

const game = testGame()

const lotta = { id: 'a', species: 'mopsi', name: 'Lotta', sat: 40, joy: 40, ene: 80, cle: 80, hp: 90 }

/**
 * Fetches the globals anew from the frame at each call, as a freshly loaded page has another
 * window.
 */
const page = () =>
  game.frame.contentWindow as unknown as {
    UI: { homeRefresh(force: boolean): void }
    WX: { set(kind: string): void }
    SCN: { active: { data: { lot: { box: DOMRect } } } }
    House: { finish(): void }
  }

/** The way of the scene, which has come near when it is finished. */
const camera = () => game.page().querySelector('#stage.near')?.getAnimations()[0]

/** The open food panel keeps the scene near. */
async function feed(save = {}): Promise<void> {
  // `save` is spread last, so a test can replace the pets or the apple as well as add to them.
  await game.enter({ pets: [lotta], inv: { apple: 1 }, ...save }, '/index.html?debug=1')
  await game.tap('#stats')
  await game.tap('#dock.show [data-a=feed]')
}

/**
 * The way there fills forwards, so the finished animation is still listed and can be asked for its
 * state.
 */
const comeNear = () => game.until('the scene close by', () => camera()?.playState === 'finished')

test('however long the home takes to be drawn, the scene comes near without a jerk', async () => {
  await feed()
  // A pending animation has a `startTime` of null, so this waits until it really runs. The forced
  // refresh measures through `atRest`, which cancels and replays it; an equal start time proves
  // that it was put back.
  const began = await game.until('the scene on its way', () => camera()?.startTime)
  page().UI.homeRefresh(true)
  expect(camera()?.startTime).toBe(began)
})

test('a dropping, rain and a butterfly that come while the scene is seen close by find their places in it', async () => {
  await feed({ wx: { k: 'rain', until: Date.now() + 600_000, at: Date.now() } })
  await comeNear()
  const stage = game.page().querySelector('#stage')!
  await game.until('the weather', () => stage.querySelector('.wxcloud'))
  const outside = (selector: string) => {
    const found = [...stage.querySelectorAll<HTMLElement>(selector)]
    // Without this, a selector that finds nothing would pass as nothing lying outside. Offsets
    // leave the zoom out of account, so only places worked out from enlarged measures stand out.
    expect(found).not.toEqual([])
    return found.filter(({ offsetTop: top, offsetHeight: high }) => top + high > stage.clientHeight)
  }
  game.debug('set', 'poopAt', 1)
  game.debug('tick')
  expect(outside('.poop')).toEqual([])
  page().WX.set('rain')
  expect(outside('.wxcloud, .wxlying, #wx-rain')).toEqual([])
  const ground = stage.querySelector('#wxground')!
  const puddles = ground.innerHTML
  await wait(1300)
  expect(ground.innerHTML).toBe(puddles)
  game.debug('scene', 'butterfly')
  // `clientWidth` ignores the zoom. Measured at a zoom of 2, a stage of 400 pixels would give the
  // butterfly a box 800 wide.
  expect(page().SCN.active.data.lot.box.width).toBe(stage.clientWidth)
})

test('while its room is seen close by, the pet keeps its floor and a finger finds the door', async () => {
  await feed({ w: { area: 'innen' } })
  await comeNear()
  const places = () => [
    game.page().documentElement.style.getPropertyValue('--bodenpc'),
    game.page().querySelector('#house-exit-hit')!.getAttribute('style'),
  ]
  const before = places()
  // Both the finished house and the resize make the room be laid out again while it is enlarged;
  // the styles are compared as strings, so even a small shift shows.
  page().House.finish()
  game.frame.contentWindow!.dispatchEvent(new Event('resize'))
  await wait(200)
  expect(places()).toEqual(before)
})

test('who touches the bed while the pet is washed sees the whole garden', async () => {
  await game.enter({ pets: [lotta], inv: { soap: 1 }, w: { area: 'garten' } })
  await game.tap('#stats')
  await game.tap('#dock.show [data-a=clean]')
  // Waits only until the animation exists, so the tap may come while the scene is still on its
  // way.
  await game.until('the pet close by', camera)
  await game.tap('#garden .plot')
  // The class `near` goes as soon as the way back begins, so there is no need to wait for its end.
  expect(camera()).toBeUndefined()
})

test('a phone that is turned during the bath shows the whole yard at once', async () => {
  await game.enter({ pets: [lotta], inv: { soap: 1 } })
  await game.tap('#stats')
  await game.tap('#dock.show [data-a=clean]')
  await game.until('the pet close by', () => camera()?.playState === 'finished')
  Object.assign(game.frame.style, { width: '800px', height: '360px' })
  await game.until('the lying page', () => game.page().body.matches('.quer'))
  // This rectangle does count the zoom: at 1.5 the stage would be 1200 wide. It is read as soon as
  // the page lies, so a slow way back would fail here.
  const { left, top, width } = game.page().querySelector('#stage')!.getBoundingClientRect()
  expect([left, top, width]).toEqual([0, 0, 800])
})
