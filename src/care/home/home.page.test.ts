/*
 * Plays the home scene inside a frame as a player would, with taps, drags and keys, and checks
 * what then shows on the page or stands in the stored state. Each test gives its own starting
 * state to game.enter and then mostly polls with game.until instead of trusting a fixed delay.
 * Where gestures do not reach, a test uses the frame's own window: it replaces Math.random or
 * setTimeout there, or calls globals such as PETROAM, UI and Games. Tests for a sideways screen
 * size the frame before they enter.
 */
import { expect, test } from 'vitest'
import { cdp } from 'vitest/browser'
import type { GameState } from '../../state/game-state'
import { realNow, testGame, wait } from '../../surfaces/test-game'
import type { published } from '../published'

const game = testGame()

/**
 * Asks for the stored state at each call, so a condition polled by game.until sees later writes
 * and not the pet as it was at first.
 */
const pet = () => game.stored().pets[0]
/**
 * Food and joy begin at 40, which leaves room to rise, so that `> 40` proves a meal or a stroke
 * has counted. Tests that need a hungry pet spread this one and set sat to 5.
 */
const lotta = {
  id: 'a',
  species: 'mopsi',
  name: 'Lotta',
  sat: 40,
  joy: 40,
  ene: 80,
  cle: 80,
  hp: 90,
  weight: 600,
}
/**
 * A missing emote element reads as an empty string, so a check that no em_ class is there also
 * holds while nothing is drawn.
 */
const classes = () => game.page().querySelector('#hm-emote')?.getAttribute('class') ?? ''

test('a tap opens the dock, and a meal fills the pet and makes it hop', async () => {
  await game.enter({ pets: [lotta], inv: { apple: 2 }, anim: { sprung: 1 } })
  // No meal may turn the pet's stomach
  ;(game.frame.contentWindow as unknown as typeof globalThis).Math.random = () => 0.5
  await game.press('#petwrap')
  await game.tap('#dock.show [data-a=feed]')
  await game.tap('#dlg [data-f=apple]')
  await game.until('the hop', () => classes().includes('em_sprung'))
  // Both halves must hold at once: one of two apples is gone and sat has risen above 40. A meal
  // without effect, or one that costs nothing, keeps the test waiting.
  await game.until('the meal', () => game.stored().inv.apple === 1 && pet().sat > 40)
  // The tile is looked up at every poll, so that the tile of a redrawn panel is read and not one
  // already taken out.
  const left = () => game.page().querySelector('#dlg [data-f=apple]')?.textContent
  await game.until('the tile of the last apple', () => left()?.startsWith('×1'))
})

test.each([
  ['sideways', 800, 360],
  ['upright', 360, 740],
])(
  '%s, the needs and the call lead to food, and the pet stays in sight while it eats',
  async (_, width, height) => {
    Object.assign(game.frame.style, { width: `${width}px`, height: `${height}px` })
    // With sat at 5 the pet calls for food, so the way leads over the button in the banner and not
    // over the dock.
    await game.enter({ pets: [{ ...lotta, sat: 5 }], inv: { apple: 2 } })
    await game.press('#carecall button')
    const panel = await game.shown('#dlg:has([data-f=apple])')
    const isClear = () => {
      const [free, pet] = [panel, game.page().querySelector('#hm-rig')!].map(it => it.getBoundingClientRect())
      // The panel may lie below the pet or on either side of it, and touching edges still count as
      // clear: a panel top of 400 passes with a pet bottom of 400 or less. A panel wholly above
      // the pet is not accepted.
      return free.top >= pet.bottom || free.left >= pet.right || free.right <= pet.left
    }
    await game.until('a free sight', isClear)
    await game.tap('#dlg [data-f=apple]')
    await game.until('a notice', () => game.page().querySelector('#toasts .toast'))
    await game.tap('#dlg .dlg-btns button')
    // Without this option checkVisibility ignores the visibility property, and a dialog that is
    // merely hidden by it would still count as seen.
    await game.until('the end of the dialog', () => !panel.checkVisibility({ visibilityProperty: true }))
    await game.until('the buttons back beside the bars', () => {
      const [bars, button] = ['#stats', '#photobtn'].map(it =>
        game.page().querySelector(it)!.getBoundingClientRect(),
      )
      return button.top >= bars.bottom || button.left >= bars.right
    })
    // The bars are a second way to the dock, besides a press on the pet.
    await game.press('#stats')
    await game.shown('#dock.show [data-a=feed]')
  },
)

test('a pet chews also what turns its stomach', async () => {
  await game.enter({ pets: [lotta], inv: { apple: 2 } })
  const view = game.frame.contentWindow as unknown as typeof globalThis & { UI: typeof published.UI }
  // Set before the meal is given, so that this meal does turn the stomach; the first test pins the
  // draw at 0.5 for the opposite.
  view.Math.random = () => 0
  await game.press('#petwrap')
  await game.tap('#dock.show [data-a=feed]')
  await game.tap('#dlg [data-f=apple]')
  // The wait ends on a truthy level, so a missing nutrition record or a level of 0 keeps it going.
  // Only then is the emotion asked for, which shows that chewing outranks the nausea.
  await game.until('the nausea', () => pet().nutrition?.nauseaLevel)
  expect(view.UI.emotionFor(pet())).toBe('eat')
})

test('pet and food stay where they are when a food runs out', async () => {
  await game.enter({ pets: [lotta], inv: { apple: 1, carrot: 1, cookie: 1, cake: 1 } })
  await game.press('#petwrap')
  await game.tap('#dock.show [data-a=feed]')
  // The height is taken while the apple's tile is still there and compared once it has gone.
  // offsetHeight leaves transforms out, so a moving or scaled panel does not disturb the
  // comparison.
  const { offsetHeight } = await game.shown('#dlg:has([data-f=apple])')
  await game.tap('#dlg [data-f=apple]')
  expect((await game.shown('#dlg:not(:has([data-f=apple]))')).offsetHeight).toBe(offsetHeight)
})

/**
 * Each key is put into the test's title by %s, and each function repeats the feeding three times
 * in its own way.
 */
const again = {
  tapping: () => game.drum('#dlg [data-f=apple]', 3, 200),
  async 'pressing Enter'() {
    const apple = await game.reachable('#dlg [data-f=apple]')
    apple.focus()
    const key = { key: 'Enter', code: 'Enter', windowsVirtualKeyCode: 13, text: '\r' }
    // The protocol wants seconds, so the milliseconds are divided by 1000: a start of 5000 gives
    // 5, 5.2 and 5.4. Down and up of one press share a stamp.
    const start = realNow()
    // The answers are collected and awaited together at the end. Awaiting each one in the loop
    // would let a slow answer hold up the next press.
    const sent = []
    for (let i = 0; i < 3; i++) {
      // However busy the machine, the key is pressed as quickly as it was meant
      const timestamp = (start + 200 * i) / 1000
      for (const type of ['keyDown', 'keyUp'] as const)
        sent.push(cdp().send('Input.dispatchKeyEvent', { type, timestamp, ...key }))
      await wait(200)
    }
    await Promise.all(sent)
  },
}

test.for(Object.entries(again))(
  'who goes on %s gives nothing else when a food runs out',
  async ([, feed]) => {
    await game.enter({ pets: [lotta], inv: { apple: 1, carrot: 1 } })
    await game.press('#petwrap')
    await game.tap('#dock.show [data-a=feed]')
    await feed()
    await game.reachable('#dlg:not(:has([data-f=apple])) .tile')
    // Reads the live state of the frame. The carrot must still count 1, for the second and third
    // press may land where the apple was and must not feed what has moved there.
    const { S } = game.frame.contentWindow as unknown as { S: GameState }
    expect(S.inv).toMatchObject({ apple: 0, carrot: 1 })
  },
)

test('the last food of all is eaten before the panel sinks', async () => {
  await game.enter({ pets: [lotta], inv: { carrot: 1 } })
  await game.press('#petwrap')
  await game.tap('#dock.show [data-a=feed]')
  const carrot = await game.shown('#dlg [data-f=carrot]')
  await game.tap('#dlg [data-f=carrot]')
  // Shortly after the tap the very same element must still be in the document; a tile drawn anew
  // in its place would not pass.
  await wait(100)
  expect(carrot.isConnected).toBe(true)
  await game.until('the empty panel', () => !carrot.isConnected)
})

test('sideways the notice of the newest meal stands on top', async () => {
  Object.assign(game.frame.style, { width: '800px', height: '360px' })
  await game.enter({ pets: [{ ...lotta, sat: 5 }], inv: { apple: 2, carrot: 2 } })
  await game.press('#carecall button')
  await game.tap('#dlg [data-f=apple]')
  // The second meal waits until the panel shows the first one, two apples having become ×1, so
  // that the tap does not meet a panel about to be replaced.
  await game.until(
    'the panel anew',
    () => game.page().querySelector('[data-f=apple] i')?.textContent === '×1',
  )
  await game.tap('#dlg [data-f=carrot]')
  const notices = [...game.page().querySelectorAll('#toasts .toast')].map(
    it => it.getBoundingClientRect().top,
  )
  // With a single notice the next check would hold by itself, as its top is also the smallest.
  // With tops of 60 and 10, the last in the document has to be the 10.
  expect(notices.length).toBeGreaterThan(1)
  expect(notices.at(-1)).toBe(Math.min(...notices))
})

test('sideways, no name of food is broken within a word', async () => {
  Object.assign(game.frame.style, { width: '800px', height: '360px' })
  await game.enter({ pets: [lotta], inv: { c007_porridge: 1, c007_wrap: 1, harvest044_regenbogenmais: 1 } })
  await game.press('#stats')
  await game.tap('#dock.show [data-a=feed]')
  await game.shown('#dlg [data-f=c007_wrap]')
  const names = [...game.page().querySelectorAll<HTMLElement>('#dlg .tile b')]
  // With normal wrapping a word that is too long sticks out instead of being broken, which makes
  // scrollWidth larger than clientWidth and so measurable.
  for (const name of names) name.style.overflowWrap = 'normal'
  // An empty list would pass the next check without testing anything. That check compares texts,
  // so a failure names the foods concerned.
  expect(names).toHaveLength(3)
  expect(names.filter(name => name.scrollWidth > name.clientWidth).map(name => name.textContent)).toEqual([])
})

test('what the pet says gives way to a notice that would cover it', async () => {
  Object.assign(game.frame.style, { width: '800px', height: '360px' })
  await game.enter({ pets: [lotta] })
  const { UI, PETROAM } = game.frame.contentWindow as unknown as {
    UI: Record<'bubble' | 'toast', (text: string, ms?: number) => void>
    PETROAM: { place(at: object, owner: string, cut: boolean): void }
  }
  PETROAM.place({ x: 300, y: 520 }, '', true)
  // The words get 30 seconds, so that it is the notice that drives them away and not their own
  // end.
  UI.bubble('Ich mag jetzt gern etwas Leckeres essen.', 30_000)
  // Only a long one reaches up to the words
  UI.toast('Sommer-Bonus: +10% Münzen in allen Spielen! '.repeat(4))
  const words = game.page().querySelector('#bubble')!
  await game.until(
    'the words to go',
    () => words.matches('.on.yield') && !words.checkVisibility({ visibilityProperty: true }),
  )
})

test('while the scene is seen close by, pet and stall keep their places, whatever is drawn anew, and words wait', async () => {
  await game.enter({ pets: [lotta], inv: { apple: 1 } })
  const page = game.frame.contentWindow as unknown as {
    PETROAM: { place(at: object, owner: string, cut: boolean): void }
    UI: { homeRefresh(force: boolean): void; bubble(text: string): void }
  }
  const stage = game.page().querySelector('#stage')!
  const shop = () => game.page().querySelector<HTMLElement>('[data-geb=shop]')!.dataset.petBehind
  const seen = () => game.page().querySelector('#petwrap')!.getBoundingClientRect()
  await game.press('#petwrap')
  await game.shown('#dock.show [data-a=feed]')
  page.PETROAM.place({ x: 300, y: 466 }, '', true)
  await game.until('the stall before the pet', () => shop() === 'true')
  await game.tap('#dock.show [data-a=feed]')
  // Positions are measured only after an animation of the stage has finished; earlier the picture
  // would still be growing and no two measurements would agree.
  await game.until('the scene close by', () =>
    stage.getAnimations().some(({ playState }) => playState === 'finished'),
  )
  const before = seen()
  // A forced refresh redraws the pet even when its key is unchanged, which is the hardest case for
  // keeping it in place.
  page.UI.homeRefresh(true)
  page.UI.bubble('Hallo!')
  await wait(300)
  const words = game.page().querySelector('#bubble')!
  expect(words.checkVisibility({ visibilityProperty: true })).toBe(false)
  // A precision of 0 lets the width differ by less than half a pixel, while the lower edge may
  // shift by less than 3.
  expect(seen().width).toBeCloseTo(before.width, 0)
  expect(Math.abs(seen().bottom - before.bottom)).toBeLessThan(3)
  expect(shop()).toBe('true')
})

test('the back key and Escape close the care buttons before anything else', async () => {
  await game.enter({ pets: [lotta] })
  const page = game.frame.contentWindow as unknown as { __handleBack(): boolean }
  const isOpen = () => game.page().querySelector('#dock')!.classList.contains('show')
  // Both ways of closing run through the same steps, each with the dock opened afresh.
  for (const close of [
    () => page.__handleBack(),
    () => game.page().dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' })),
  ]) {
    await game.press('#petwrap')
    await game.until('the care buttons', isOpen)
    close()
    // Nothing is awaited here: the class must be gone as soon as the close call returns.
    expect(isOpen()).toBe(false)
  }
  // With the buttons closed there is nothing left to go back from, and the handler says so with
  // false.
  expect(page.__handleBack()).toBe(false)
})

test('a finger on its way finds its care button, even when the time runs out under it', async () => {
  await game.enter({ pets: [lotta], inv: { apple: 1 } })
  const page = game.frame.contentWindow as unknown as typeof globalThis
  const later = page.setTimeout
  let timeIsUp = () => {}
  // The buttons take long to fade: a busy machine's finger is slow
  const slowly = (act: (...given: unknown[]) => void, ms = 0, ...given: unknown[]) => {
    if (ms === 12000) timeIsUp = act
    return later(act, ms === 450 ? 5000 : ms, ...given)
  }
  page.setTimeout = slowly as typeof setTimeout
  await game.press('#petwrap')
  const button = await game.shown('#dock.show [data-a=feed]')
  const rests = () => !button.getAnimations().length
  await game.until('the button at rest', rests)
  const { top } = button.getBoundingClientRect()
  timeIsUp()
  await game.until('the faded button', rests)
  expect(button.getBoundingClientRect().top).toBeCloseTo(top, 0)
  // The selector leaves out .show, so it also finds the button in a dock whose time has run out.
  await game.press('#dock [data-a=feed]')
  await game.shown('#dlg [data-f=apple]')
})

test('strokes make the pet happy; a sleeping pet is left in peace', async () => {
  // Builds 24 points that swing from side to side: -24 for even i, +24 for odd i.
  const there = Array.from({ length: 24 }, (_, i): [number, number] => [(i % 2 ? 1 : -1) * 24, 0])
  await game.enter({ pets: [lotta] })
  await game.drag('#petwrap', there, 30)
  await game.until('a counted stroke', () => game.stored().stats?.petDist > 0)
  expect(pet().joy).toBeGreaterThan(40)

  await game.press('#petwrap')
  await game.tap('#dock.show [data-a=sleep]')
  await game.until('sleep', () => pet().sleeping)
  await game.until('the pet in its bed', () => game.page().querySelector('#stage:not([data-rest-phase])'))
  // The count is taken only once the pet lies in its bed, so strokes from before cannot blur the
  // comparison after the drag.
  const strokes = game.stored().stats.petDist
  await game.drag('#house-sleep-hit', there)
  await game.press('#house-sleep-hit')
  await game.shown('#dock.show [data-a=wake]')
  expect(game.stored().stats.petDist).toBe(strokes)
})

test('the second of two quick taps hits none of the buttons that the first has called', async () => {
  // Over the bed of a sleeping pet lies the broom
  await game.enter({ pets: [{ ...lotta, sleeping: true, sleepSince: Date.now() }] })
  await game.drum('#house-sleep-hit', 2, 330, 18)
  await game.shown('#dock.show [data-a=clean]')
  // Gives a wrongly hit button time to answer; only after that does a missing notice mean
  // something.
  await wait(700)
  const refused = () => game.page().querySelector('#toasts')!.textContent.includes('schläft')
  expect(refused()).toBe(false)
  // The same button pressed on purpose does bring the notice, which proves that the check above
  // would have noticed a stray hit.
  await game.press('#dock [data-a=clean]')
  await game.until('the answer', refused)
})

test('a bought wave greets once; an ill pet keeps still', async () => {
  await game.enter({ pets: [lotta], anim: { gruss: 1 } })
  await game.until('the wave', () => classes().includes('em_gruss'))
  await game.until('its end', () => !classes().includes('em_'))
  await game.enter({ pets: [{ ...lotta, sick: true, sickSince: Date.now() }], anim: { gruss: 1 } })
  // That something does not happen cannot be polled for, so this waits a fixed time, and the bare
  // prefix then rules out an emote of any name.
  await wait(2600)
  expect(classes()).not.toContain('em_')
})

test('the dance for a won game is for the player who comes home', async () => {
  await game.enter({ pets: [lotta], anim: { tanz: 1 } })
  const { Games } = game.frame.contentWindow as unknown as {
    Games: { open(id: string): void; start(): void; end(won: boolean): void }
  }
  Games.open('memory')
  Games.start()
  Games.end(true)
  // The win comes while the game still covers the home, so a dance shown now would be wasted; it
  // has to appear after the way back.
  await game.until('the end of what nobody sees', () => !classes().includes('em_'))
  await game.press('#g-bk')
  await game.until('the dance', () => classes().includes('em_tanz'))
})

test('the browser walks an undisturbed pet, which answers a finger at once', async () => {
  await game.enter({ pets: [lotta] })
  const page = game.frame.contentWindow as unknown as {
    PETROAM: {
      place(at: object, owner: string, cut: boolean): void
      moveTo(to: object, ms: number): void
      state(): { st: string; kx: number }
    }
    SCN: { cancel(): void; nextAt: number }
  }
  page.SCN.cancel()
  // No scene may start by itself and move the pet during the test.
  page.SCN.nextAt = Number.POSITIVE_INFINITY
  const wrap = game.page().querySelector<HTMLElement>('#petwrap')!
  // This is the left edge, which serves as well, since only the difference between two readings is
  // used.
  const middle = () => wrap.getBoundingClientRect().x
  page.PETROAM.place({ x: 120, y: 600 }, '', true)
  await game.until('the film', () => wrap.getAnimations().length)
  page.PETROAM.moveTo({ x: 300, y: 600 }, 4000)
  const before = middle()
  await game.until('its walk', () => middle() > before + 10)
  await game.press('#petwrap')
  await game.until('the end of the film', () => !wrap.getAnimations().length)
  await game.until('the pet standing', () => page.PETROAM.state().st === 'pause')
  // The walk was bound for 300, so a place below 290 shows that the finger stopped it on the way
  // and did not let it arrive.
  expect(page.PETROAM.state().kx).toBeLessThan(290)
})

test('the sun stands in its place from the first picture on', async () => {
  await game.enter({ pets: [lotta] })
  const high = () => game.page().querySelector('.w6skybody-slot svg')?.getAttribute('y')
  const before = high()
  ;(game.frame.contentWindow as unknown as { SKY: { apply(force: boolean): void } }).SKY.apply(true)
  // Without this, two missing values would count as equal below.
  expect(before).toBeTruthy()
  expect(high()).toBe(before)
})
