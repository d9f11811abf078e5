/*
 * Plays scenes of the home in a real page inside a frame and checks what a player would see: which
 * dialog stands, what covers what, and what falls silent after a farewell. The tests share one
 * game; each enters it with its own pets, mostly variants of one healthy pet, and several drive it
 * on through debug commands. Many checks compare rectangles, so they need real layout.
 */
import { expect, test } from 'vitest'
import { testGame, wait } from '../../surfaces/test-game'

const game = testGame()

const HOUR = 3_600_000
const lotta = {
  id: 'a',
  species: 'mopsi',
  name: 'Lotta',
  sat: 60,
  joy: 60,
  ene: 80,
  cle: 80,
  hp: 90,
  weight: 900,
}
/**
 * Opens the care buttons through the key handler of the pet, which answers only while there is an
 * active pet.
 */
const openDock = async () =>
  (await game.shown('#petwrap')).dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }))
const see = (selector: string) => game.page().querySelector<HTMLElement>(selector)

test('a new stage waits for an open dialog and comes when it closes', async () => {
  await game.enter({ pets: [lotta], inv: { apple: 2 } }, '/index.html?debug=1')
  await openDock()
  await game.tap('#dock.show [data-a=feed]')
  await game.shown('#dlg [data-f=apple]')
  // Makes the pet an hour and a second old while the food dialog is open, so that its stage
  // changes behind the dialog.
  game.debug('set', 'born', Date.now() - HOUR - 1000)
  await game.until(
    'the new stage',
    () => (game.debug('S') as { pets: { stage: string }[] }).pets[0].stage === 'kid',
  )
  // The stage has already changed in the state here, so a missing scene means that it waits, not
  // that nothing happened.
  expect(see('#dlg .life-scene')).toBeNull()
  await game.tap('#dlg .dlg-btns button')
  await game.shown('#dlg .life-scene')
})

test('after the last farewell the way to the nest is open and nothing calls any more', async () => {
  const ill = {
    ...lotta,
    species: 'quarzi',
    sick: true,
    sickSince: Date.now() - 1000,
    call: 'sick',
    poops: [{}, {}],
  }
  await game.enter({ pets: [ill] }, '/index.html?debug=1')
  await game.shown('#carecall')
  game.debug('die')
  const { viewBox } = await game.shown<SVGSVGElement & HTMLElement>('#dlg .farewell svg')
  // A negative y means that the drawing's view begins above its origin.
  expect(viewBox.baseVal.y, 'room for its antlers').toBeLessThan(0)
  await game.tap('#dlg:has(.farewell) .dlg-btns button')
  await game.until('the empty home', () => !see('#petwrap')?.firstChild)
  expect(see('#carecall')?.classList).toContain('hidden')
  expect(see('#poops')?.children).toHaveLength(0)
  const nest = (await game.shown('#nestbtn')).getBoundingClientRect()
  // Asks what lies topmost at the middle of the nest button. Being shown isn't enough: an
  // invisible layer left over the page would still catch the tap.
  await game.until('the way to the nest', () => {
    const there = game.page().elementFromPoint(nest.x + nest.width / 2, nest.y + nest.height / 2)
    return there?.closest('#nestbtn')
  })
})

test('the back key closes the farewell, too, and the next pet calls for itself', async () => {
  const ill = { ...lotta, sick: true, sickSince: Date.now() - 1000, call: 'sick' }
  // The second pet is healthy, so a care call still showing after the farewell could only be left
  // over from the first.
  await game.enter({ pets: [ill, { ...lotta, id: 'b', name: 'Ben' }] }, '/index.html?debug=1')
  await game.shown('#carecall')
  game.debug('die')
  await game.press('#dlg .farewell')
  const page = game.frame.contentWindow as unknown as {
    AU: { seq: { track: string | null } }
    __handleBack(): void
  }
  expect(page.AU.seq.track, 'quiet, also under a finger').toBeNull()
  page.__handleBack()
  await game.dialogGone()
  expect(see('#carecall')?.classList).toContain('hidden')
})

test('the last farewell ends the game that the pet played', async () => {
  await game.enter({ pets: [{ ...lotta, hp: 10 }] }, '/index.html?debug=1')
  const { Games } = game.frame.contentWindow as unknown as {
    Games: { open(id: string): boolean; cur: unknown }
  }
  // Without this check the null at the end would prove nothing, as it would also hold if no game
  // had ever started.
  expect(Games.open('fruit')).toBe(true)
  game.debug('die')
  await game.shown('#dlg .farewell')
  expect(Games.cur).toBeNull()
})

test('what a tall pet says on a low page stays on the page', async () => {
  // The frame gets its size before the game is entered, so the page is laid out low from the
  // start.
  Object.assign(game.frame.style, { width: '800px', height: '360px' })
  await game.enter({
    pets: [{ ...lotta, name: 'Wumme Wummewumm', stage: 'adult', born: Date.now() - 144 * HOUR }],
  })
  await openDock()
  await game.tap('#dock.show [data-a=cuddle]')
  const bubble = await game.shown('#bubble.on')
  // Lets the bubble settle before it is measured.
  await wait(500)
  const { top, left, right } = bubble.getBoundingClientRect()
  // One check for both edges: the smaller of top and left must not be negative.
  expect(Math.min(top, left)).toBeGreaterThanOrEqual(0)
  expect(right).toBeLessThanOrEqual(800)
})

test('on a lying phone the notice about the shadow cloud leaves the pet in sight', async () => {
  Object.assign(game.frame.style, { width: '800px', height: '360px' })
  await game.enter({ pets: [{ ...lotta, sick: true, sickSince: Date.now() - HOUR }] }, '/index.html?debug=1')
  game.debug('grimNow')
  const notice = (await game.shown('#grimbox')).getBoundingClientRect()
  // The notice has to fit into the gap above the pet, right of the stats and left of the corner.
  expect(notice.bottom).toBeLessThanOrEqual(see('#hm-rig')!.getBoundingClientRect().top)
  expect(notice.left).toBeGreaterThanOrEqual(see('#stats')!.getBoundingClientRect().right)
  expect(notice.right).toBeLessThanOrEqual(see('#corner')!.getBoundingClientRect().left)
})

test('under a closed laptop lid time goes on, and the pet is greeted with it', async () => {
  await game.enter({ pets: [lotta] })
  await wait(1200)
  // The frame has a Date of its own; changing the one of the test would not reach the game.
  const { Date: clock } = game.frame.contentWindow as unknown as typeof globalThis
  const awake = clock.now
  // The clock jumps ahead by three hours and then runs on, as after a sleep of the device in which
  // no timer fired.
  clock.now = () => awake() + 3 * HOUR
  // Fullness starts at 60, so it has to fall below 52, which the few real seconds of the test
  // would hardly explain.
  await game.until('the hours in between', () => game.stored().pets[0].sat < lotta.sat - 8)
  expect(game.stored().pets[0].hp).toBeGreaterThan(50)
})

test('no dropping lies over the care buttons', async () => {
  await game.enter({
    pets: [
      {
        ...lotta,
        poops: [
          { x: 0.1, y: 0.9 },
          { x: 0.9, y: 0.9 },
          { x: 0.5, y: 1 },
        ],
      },
    ],
  })
  await openDock()
  await wait(500)
  // Probes each button at 20, 50 and 80 percent of its width, at half its height, and keeps those
  // where something else lies on top. The list of them makes a failure show which buttons are
  // covered.
  const covered = [...game.page().querySelectorAll('#dock button')].filter(button => {
    const { left, top, width, height } = button.getBoundingClientRect()
    return [0.2, 0.5, 0.8].some(at => {
      const there = game.page().elementFromPoint(left + at * width, top + height / 2)
      // The topmost element may be an icon within the button, hence the search upwards.
      return there?.closest('button') !== button
    })
  })
  expect(covered).toEqual([])
})

test('the care call makes room as soon as the care buttons come', async () => {
  await game.enter({ pets: [{ ...lotta, sat: 5 }] })
  await game.shown('#carecall')
  await wait(1200)
  const place = (selector: string) => see(selector)!.getBoundingClientRect()
  // Page coordinates grow downwards: at first the call reaches below the upper edge of the dock's
  // place. This shows that it really has to move, or the last check could pass without any change.
  expect(place('#carecall').bottom).toBeGreaterThan(place('#dock').top)
  await openDock()
  expect(place('#carecall').bottom).toBeLessThan(place('#dock').top)
})

test('words whose width wavers, as while they grow, come to rest', async () => {
  await game.enter({ pets: [lotta] })
  const view = game.frame.contentWindow as unknown as {
    Range: typeof Range
    UI: { say(text: string, mood: string, ms: number): void }
  }
  const { prototype } = view.Range
  const measure = prototype.getClientRects
  let looks = 0
  // Replaces the measuring of text in the frame: successive calls add -0.6 and +0.6 pixels in
  // turn, so a width never agrees with the one measured just before. A layout that repeats until
  // the width stays the same would never end.
  prototype.getClientRects = function () {
    const by = looks++ % 2 ? 0.6 : -0.6
    return [...measure.call(this)].map(({ width }) => ({ width: width + by })) as never
  }
  view.UI.say('Heute ist ein schöner Tag, um im Garten nach Glühwürmchen zu suchen.', 'happy', 9000)
  // The class changes of the bubble's appearance should be over before counting starts.
  await wait(600)
  let news = 0
  new MutationObserver(changes => {
    news += changes.length
  }).observe(see('#bubble')!, { attributeFilter: ['class'] })
  await wait(2000)
  // Proves that the game really measured through the replaced method; otherwise the calm checked
  // next would mean nothing.
  expect(looks).toBeGreaterThan(1)
  // Up to two late class changes within the two seconds are tolerated; endless refitting would
  // bring far more.
  expect(news).toBeLessThan(3)
})
