/*
 * Plays the pet's house in a running game page: the walk through the front door and what breaks it
 * off, going to bed and getting up, and what is drawn in the room. Each test enters a game with a
 * state of its own, then acts by taps or through the objects on the page's window. The walk runs
 * on timers and shows its phase as a data attribute of the stage, so tests can step in at a given
 * phase. What a call sets at once is read right after it; what a timer brings is awaited.
 */
import { expect, test } from 'vitest'
import { testGame } from '../surfaces/test-game'

const game = testGame()

/**
 * With energy above 0 and no illness this pet passes the check at the door, so `enter` really
 * walks. Tests that need another case spread it and override single fields.
 */
const lotta = { id: 'a', species: 'mopsi', name: 'Lotta', sat: 70, joy: 70, ene: 80, cle: 80, hp: 90 }

interface House {
  enter(): boolean
  exit(): boolean
  phase: string
  mode: string
  doorState: string
}
/**
 * The cast checks nothing at run time: a name that is missing on the window shows up only when a
 * test uses it.
 */
const page = () =>
  game.frame.contentWindow as unknown as {
    HouseFlow: House
    PETROAM: {
      state(): { st: string; x0: number; y0: number }
      place(at: object, owner: string, cut: boolean): void
    }
    SCN: { nextAt: number }
    Games: { open(id: string): boolean }
    __handleBack(): boolean
  }
const house = () => page().HouseFlow
const inside = () => game.page().querySelector('#bgart .w6room')
/**
 * The house hides the pet by `style.visibility`, which `checkVisibility` takes into account only
 * with this option.
 */
const seen = (selector: string) =>
  game.page().querySelector(selector)!.checkVisibility({ visibilityProperty: true })

test('the pet goes in through its door and comes out again; the back key breaks a way off', async () => {
  await game.enter({ pets: [lotta] })
  expect(house().enter()).toBe(true)
  // The first call locks the walk before it returns, so the second is refused without waiting for
  // any timer.
  expect(house().enter()).toBe(false)
  // This is the fourth phase, three steps in: 660 ms at the usual pace, 108 ms with less motion.
  // The door is open by then, which makes its closing below worth asking for.
  await game.moment('[data-house-phase=threshold]')
  expect(page().__handleBack()).toBe(true)
  // Cancelling sets both at once, but about 45 ms later the walk finishes and puts the mode back
  // to `normal`. Waiting before this line would lose the `back`.
  expect([house().mode, house().doorState]).toEqual(['back', 'closed'])
  await game.until('the end of the way', () => house().phase === 'idle')
  expect(inside()).toBeNull()

  house().enter()
  await game.until('the room', inside)
  // While the walk is locked the back key cancels it; only after the lock is gone does the same
  // key lead out of the house.
  await game.until('the end of the way', () => house().phase === 'idle')
  // From inside the back key leads out
  page().__handleBack()
  await game.until('the yard', () => !inside())
})

test('a pet that turns back in its doorway goes on strolling', async () => {
  await game.enter({ pets: [lotta] })
  house().enter()
  // From here the pet heads for the full way to the threshold, where the ground may not be clear.
  // The cancelled walk then sets it back before the door, and after a pause of 500 ms it can
  // stroll again.
  await game.moment('[data-house-phase=insideSwitch]')
  page().__handleBack()
  await game.until('the end of the way', () => house().phase === 'idle')
  await game.until('the next way', () => page().PETROAM.state().st === 'walk')
})

test('who goes elsewhere while the pet is on its way is not led back', async () => {
  await game.enter({ pets: [lotta] })
  house().enter()
  await game.moment('[data-house-phase=opening]')
  // The next step of the walk finds another area than the one it began in and merely finishes.
  // Cancelling instead would bring the first area back and undo this tap.
  await game.tap('.w6chip[data-a=garten]')
  await game.until('the end of the way', () => house().phase === 'idle')
  expect(game.page().querySelector('#bgart [data-area=garten]')).not.toBeNull()
})

test('who begins to build while the pet is on its way goes on building, with the pet before its door', async () => {
  await game.enter({ pets: [lotta], w: { built: { meadow: { haus: 1, werk: 1 } } } })
  house().enter()
  await game.moment('[data-house-phase=insideSwitch]')
  // The walk began without building, so its next step cancels it rather than switching the picture
  // to the room, and building goes on.
  await game.tap('#w6editbtn')
  await game.until('the end of the way', () => house().phase === 'idle')
  await game.shown('#w6tray')
  await game.tap('#w6done')
  await game.until('the next way', () => page().PETROAM.state().st === 'walk')
})

test('a pet that is fed on its way in stands before its door, and not at the foot of the room', async () => {
  await game.enter({ pets: [lotta], inv: { apple: 1 } })
  await game.press('#petwrap')
  await game.tap('#dock.show [data-a=feed]')
  await game.shown('#dlg [data-f=apple]')
  house().enter()
  await game.until('the room', inside)
  await game.until('the end of the way', () => house().phase === 'idle')
  // Page coordinates grow downwards, so a smaller `bottom` than the bed's `top` means that the pet
  // stands wholly above the bed.
  const [pet, bed] = ['#petwrap', '.w6bed'].map(it => game.page().querySelector(it)!.getBoundingClientRect())
  expect(pet.bottom).toBeLessThan(bed.top)
})

test('who feeds a pet that is on its way in sees it eat where it has arrived', async () => {
  await game.enter({ pets: [lotta], inv: { apple: 1 } })
  page().PETROAM.place({ x: 330, y: 560 }, '', true)
  house().enter()
  await game.tap('#stats')
  await game.tap('#dock.show [data-a=feed]')
  const panel = await game.shown('#dlg:has([data-f=apple])')
  await game.until('the room', inside)
  await game.until('the pet above the panel, close by', () => {
    // The second selector matches only while the stage is seen from near, so the condition stays
    // false until the view has moved in as well.
    const [pet, scene] = ['#hm-rig', '#stage.near'].map(it =>
      game.page().querySelector(it)?.getBoundingClientRect(),
    )
    return scene && pet && pet.left > 0 && pet.right < 400 && pet.bottom < panel.getBoundingClientRect().top
  })
})

test('a pet that is put to bed out of its bath is seen from afar', async () => {
  await game.enter({ pets: [lotta], inv: { soap: 1 } })
  const stage = game.page().querySelector('#stage')!
  const view = game.frame.contentWindow as unknown as typeof globalThis
  const later = view.setTimeout
  // The bath has no end
  const endless = (act: (...given: unknown[]) => void, ms = 0, ...given: unknown[]) =>
    ms === 2100 ? 0 : later(act, ms, ...given)
  // Only a delay of exactly 2100 ms is dropped, with 0 as its handle. Every other timer goes on to
  // the real one, so the rest of the game keeps running.
  view.setTimeout = endless as typeof setTimeout
  await game.tap('#stats')
  await game.tap('#dock.show [data-a=clean]')
  await game.until('the pet close by', () => stage.matches('.near'))
  await game.tap('#dock.show [data-a=sleep]')
  await game.until('the whole place', () => !stage.matches('.near'))
})

test('a pet that is put to bed on its way out is found in its bed', async () => {
  await game.enter({ pets: [lotta], w: { area: 'innen' } })
  house().exit()
  await game.press('#petwrap')
  await game.tap('#dock.show [data-a=sleep]')
  // A sleeper is not fetched to its bed while the walk is locked. It first arrives in the yard,
  // and a later drawing of the home screen sends it in again, without walking.
  await game.until('the yard', () => !inside())
  await game.shown('#house-sleep-hit')
})

test('while a pet sleeps its room is darker, by day too', async () => {
  await game.enter({ pets: [{ ...lotta, sleeping: true, sleepSince: 5 }] })
  const stage = await game.shown('[data-room044=true] #stage')
  await game.until('the darker room', () => getComputedStyle(stage, '::after').opacity === '0.26')
})

test('an ill pet sleeps without a word, and sideways a tap on its bed asks whether to wake it', async () => {
  const ill = { ...lotta, sick: true, sickSince: Date.now() }
  await game.enter({ pets: [{ ...ill, sleeping: true, sleepSince: 5 }] })
  await game.shown('#house-sleep-hit')
  expect(game.page().querySelector('#bubble.on')).toBeNull()
  Object.assign(game.frame.style, { width: '860px', height: '400px' })
  await game.until('the lying phone', () => game.page().querySelector('body.quer'))
  await game.press('#house-sleep-hit')
  await game.tap('#dlg .dlg-btns button:last-child')
  await game.until('its words', () => game.page().querySelector('#bubble.on')?.textContent?.includes('krank'))
})

test('on a turned phone the pet stands on the floor of its room', async () => {
  await game.enter({ pets: [lotta], w: { area: 'innen' } })
  Object.assign(game.frame.style, { width: '860px', height: '400px' })
  await game.until('the lying phone', () => game.page().querySelector('body.quer'))
  const foot = (selector: string) => game.page().querySelector(selector)!.getBoundingClientRect().bottom
  expect(foot('#hm-rig')).toBeGreaterThan(foot('[data-house-action=sofa]'))
})

test('in a game that began at home, the back key leaves the pet in its house', async () => {
  await game.enter({ pets: [lotta], w: { area: 'innen' } })
  expect(page().Games.open('memory')).toBe(true)
  page().__handleBack()
  // A walk shows its first phase within the call that starts it, so `idle` right after the back
  // key proves that none was begun.
  expect([house().phase, game.page().querySelector('#game.on')]).toEqual(['idle', null])
})

test('a weak pet stays where help is', async () => {
  // Illness alone does not block the way: a sick pet is held back at 10 `hp` or less, so 8 blocks
  // and 11 would walk.
  await game.enter({ pets: [{ ...lotta, sick: true, sickSince: Date.now(), hp: 8 }] })
  house().enter()
  // Read at once, since the blocked walk ends after 90 ms at most and resets its mode.
  expect(house().mode).toBe('blocked')
  await game.until('the end', () => house().phase === 'idle')
  expect(inside()).toBeNull()
})

test('put to bed in the yard, the pet walks to its bed, and gets up out of it again', async () => {
  await game.enter({ pets: [lotta] })
  const phase = () => game.page().querySelector<HTMLElement>('#stage')!.dataset.restPhase
  await game.press('#petwrap')
  await game.tap('#dock.show [data-a=sleep]')
  for (const step of ['walk', 'settle', undefined]) await game.until(`${step}`, () => phase() === step)
  expect(seen('#petwrap')).toBe(false)
  expect(seen('#bgart [data-bed-occupant]')).toBe(true)
  // It has slept for long: the next scene is due
  page().SCN.nextAt = 0
  await game.press('#house-sleep-hit')
  await game.tap('#dock.show [data-a=wake]')
  const start = () => {
    const { x0, y0 } = page().PETROAM.state()
    return [x0, y0]
  }
  await game.until('rise', () => phase() === 'rise')
  const bed = start()
  await game.until('wakeWalk', () => phase() === 'wakeWalk')
  // Rising and walking off must share one starting point; a different pair would mean that the pet
  // was moved between the two phases.
  expect(start()).toEqual(bed)
  await game.until('the end of its way', () => !phase())
  expect(seen('#petwrap')).toBe(true)
  expect(game.page().querySelector('[data-rest-echo], #house-sleep-hit')).toBeNull()
})

test('who looks elsewhere while the pet goes to bed finds it lying there', async () => {
  await game.enter({ pets: [lotta], w: { area: 'innen' } })
  await game.press('#petwrap')
  await game.tap('#dock.show [data-a=sleep]')
  await game.moment('[data-rest-phase=walk]')
  await game.tap('#nav-shop')
  await game.tap('#nav-home')
  // Asked without waiting: the pet must already be hidden when the home screen is back, not only
  // once its broken-off walk would have ended.
  expect(seen('#petwrap')).toBe(false)
})

test('antlers that reach beyond the bed are whole', async () => {
  const rex = { ...lotta, species: 'quarzi', stage: 'adult', born: Date.now() - 144 * 3_600_000 }
  await game.enter({ pets: [{ ...rex, sleeping: true, sleepSince: 5 }] })
  await game.shown('#house-sleep-hit')
  const head = game.page().querySelector<SVGElement>('.w6bedpet [id$=-headg]')!
  // No finger reaches what is drawn in the bed; here one looks whether it is there
  head.style.pointerEvents = 'all'
  const { left, width, top, height } = head.getBoundingClientRect()
  // One probe for each pixel of height, all a tenth of the width in from the left edge: for a head
  // from 100 to 180 that is x = 108. If the bed cut the antlers off there, no probe would meet the
  // head.
  const along = Array.from({ length: Math.ceil(height) }, (_, y) => top + y)
  const tips = along.flatMap(y => game.page().elementsFromPoint(left + 0.1 * width, y))
  expect(tips.some(part => head.contains(part))).toBe(true)
})

test('a sleeper wears in its bed what it was given meanwhile', async () => {
  const wx = { k: 'sun', until: Date.now() + 3_600_000 }
  await game.enter({ wx, owned: { beanie: 1 }, pets: [{ ...lotta, sleeping: true, sleepSince: 5 }] })
  await game.shown('.w6bedpet[data-render-acc=""]')
  await game.press('#nav-shop')
  await game.tap('#scr-shop [data-tab=acc]')
  await game.press('[data-item=beanie]')
  await game.press('#nav-home')
  await game.shown('.w6bedpet[data-render-acc=beanie]')
})

test('a pet that fell asleep while nobody looked is found in its bed; its third visit makes a favourite', async () => {
  await game.enter({ pets: [{ ...lotta, sleeping: true, sleepSince: 5, ene: 40 }] })
  await game.shown('#house-sleep-hit')
  expect(seen('#petwrap')).toBe(false)
  // The listener sits on `#bgart`, so the clicks must bubble. A sleeper is not moved, yet each
  // click counts: 1, 2, then 3, which reaches the favourite's threshold and gives the reward.
  for (let i = 0; i < 3; i++) {
    game
      .page()
      .querySelector('[data-house-action=sofa] [data-house-action-hit]')!
      .dispatchEvent(new MouseEvent('click', { bubbles: true }))
  }
  await game.until('the favourite', () => game.stored().pets[0].favoriteSpot === 'sofa')
  expect(game.stored().pets[0]).toMatchObject({ houseUses: { sofa: 3 }, houseFavoriteRewarded: true })
})
