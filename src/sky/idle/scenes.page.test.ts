/*
 * Plays the idle scenes in a running game and checks how they begin, give way and end. Each test
 * enters the game anew, then steers it through the objects that the game puts on its window, and
 * waits for what shows on the page or in the save. Scenes are mostly started by name, so that the
 * tests don't depend on the lot.
 */
import { expect, test } from 'vitest'
import { testGame } from '../../surfaces/test-game'

const game = testGame()

const lotta = { id: 'a', species: 'mopsi', name: 'Lotta', sat: 70, joy: 70, ene: 80, cle: 80, hp: 90 }

interface Scenes {
  defs: Record<string, object>
  active: { id: string; data: { q: { id: string; opts: { k: string }[] } } } | null
  nextAt: number
  start(id: string): void
  force(id: string): void
}
interface Pet {
  _roam: { st: string; kx: number }
  emotionFor(pet: object): string
}
const page = () => game.frame.contentWindow as unknown as { SCN: Scenes; UI: Pet }
const scenes = () => page().SCN
/** At home, with a head full of ideas: they come a moment after the first picture. Other weather would bring its own. */
async function enter(save: object = {}): Promise<void> {
  const wx = { k: 'sun', until: Date.now() + 3_600_000 }
  await game.enter({ wx, pets: [lotta], ...save }, '/index.html?debug=1')
  // The catalogue adds its scenes to `defs` on its own time; starting one before that would do
  // nothing.
  await game.until('ideas', () => scenes().defs.askYou)
}
const seen = (selector: string) => game.page().querySelector<HTMLElement>(selector)

test('the pet asks, is answered, and remembers it', async () => {
  await enter({ lang: 'en' })
  scenes().start('askYou')
  // The question is drawn by lot, so the test has to read which one came before the answer takes
  // it away.
  const { id, opts } = scenes().active!.data.q
  // Not even thunder takes the question away
  scenes().force('stormReact')
  await game.press('#qachips button:last-child')
  await game.until('the end of the question', () => !seen('#qachips'))
  await game.until('the memory', () => game.stored().qa.last?.id === id)
  expect(game.stored().qa.last!.ans).toBe(opts.at(-1)!.k)
  await game.until('the end', () => scenes().active?.id !== 'askYou')
  await game.until('the thanks', () => game.stored().pets[0].bond >= 2)
})

test('a finger on the pet ends what it was doing, and another screen does, too', async () => {
  await enter()
  scenes().start('butterfly')
  expect(seen('#scene-butterfly')).not.toBeNull()
  await game.press('#petwrap')
  await game.until('the end', () => !scenes().active)
  expect(seen('#scene-butterfly')).toBeNull()
  // A silent end sets the next scene 12 to 26 seconds ahead, an ordinary one 26 to 75. The limit
  // therefore shows that the finger cancelled the scene and that it didn't just run out.
  expect(scenes().nextAt - Date.now()).toBeLessThanOrEqual(26_000)
  scenes().start('dance')
  await game.tap('#nav-shop')
  expect(scenes().active).toBeNull()
})

test('a pet looks drowsy when it wakes from a nap', async () => {
  await enter()
  scenes().start('nap')
  expect(page().UI.emotionFor(lotta)).toBe('sleeping')
  await game.until('a drowsy look', () => page().UI.emotionFor(lotta) === 'sleepy')
})

test('a pet that walks answers the finger, and waits while it is cared for', async () => {
  await enter()
  await game.until('a walk', () => page().UI._roam.st === 'walk')
  await game.press('#petwrap')
  await game.shown('#dock.show [data-a=feed]')
  expect(page().UI._roam.st).toBe('pause')
})

test('left alone for a while, the pet walks to the flowers and smells at them', async () => {
  await enter()
  // Nothing else comes to its mind
  scenes().nextAt = Number.POSITIVE_INFINITY
  // The frame has a `Date` of its own; changing the one of the test would not reach the game.
  const { Date: clock } = game.frame.contentWindow as unknown as typeof globalThis
  const real = clock.now
  // The first outing is due 25 to 40 seconds after the start, so 45 seconds are enough for any
  // draw, and also for the 6 seconds without a touch.
  clock.now = () => real() + 45_000
  await game.until('the flowers', () => scenes().active?.id === 'sniff')
  // The flowers are at 336, and the pet stops beside them, on the side it came from.
  expect(page().UI._roam.kx).toBeGreaterThan(250)
  await game.until('the end', () => !scenes().active)
})

test('a pet on a trip asks nothing', async () => {
  await enter()
  scenes().start('askYou')
  await game.tap('#expbtn')
  await game.tap('#dlg [data-dest=forest]')
  expect(seen('#qachips')).toBeNull()
  // Unlike `start`, `force` asks `idleOK` first, and that refuses while the pet is away.
  scenes().force('askYou')
  expect(scenes().active).toBeNull()
})

test('a question ends when the pet falls asleep, also in its house', async () => {
  await enter()
  game.debug('area', 'innen')
  scenes().start('askYou')
  expect(seen('#qachips')).not.toBeNull()
  game.debug('set', 'ene', 0)
  await game.until('the end of the question', () => !seen('#qachips'))
  expect(seen('#bubble.on')).toBeNull()
})
