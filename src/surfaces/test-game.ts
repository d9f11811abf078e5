import { afterEach, beforeEach, expect } from 'vitest'
import { cdp } from 'vitest/browser'
import { todayStr } from '../core/time'
import type { GameState } from '../state/game-state'

type Point = [x: number, y: number]

interface Roaming {
  state(): { owner: string; kx: number; ky: number; until: number }
  place(at: { x: number; y: number }, owner: string, cut: boolean): void
}

const NOTICE = 'zibbo.privacyNotice'

export const wait = (ms: number) => new Promise(resolve => setTimeout(resolve, ms))

/** The middle of an element as the browser's window sees it, through all frames around it, which may be scaled. */
function middle(element: Element): Point {
  const box = element.getBoundingClientRect()
  let [x, y] = [box.x + box.width / 2, box.y + box.height / 2]
  for (let view = element.ownerDocument.defaultView!; view.frameElement; view = view.parent as typeof view) {
    const around = view.frameElement.getBoundingClientRect()
    x = around.x + (x * around.width) / view.innerWidth
    y = around.y + (y * around.height) / view.innerHeight
  }
  return [x, y]
}

/** The machine's own time, by which the browser tells when a finger or a key was there. */
export const realNow = () => performance.timeOrigin + performance.now()

/** A finger at a place and a time: however busy the machine, a tap stays as short as it was meant. */
function touch(type: 'touchStart' | 'touchMove' | 'touchEnd' | 'touchCancel', time: number, at?: Point) {
  const sent = cdp().send('Input.dispatchTouchEvent', {
    type,
    timestamp: time / 1000,
    touchPoints: at ? [{ x: at[0], y: at[1] }] : [],
  })
  // Who waits for it later hears of a failure then
  sent.catch(() => {})
  return sent
}

/** Milliseconds between the taps of a finger that goes on tapping. */
const TAPS = 150

async function taps(at: Point, times: number, gap: number, start = realNow()): Promise<void> {
  const sent = []
  for (let i = 0; i < times; i++) {
    sent.push(touch('touchStart', start + i * gap, at), touch('touchEnd', start + i * gap + 10))
    await wait(gap)
  }
  await Promise.all(sent)
}

/**
 * The whole game in a frame of the test page, played as a player does. Every test of the file gets an empty device
 * and a new frame, and fails when the game reported an error.
 */
export function testGame() {
  const frame = document.createElement('iframe')
  // Where a page in a frame forbids wipes to the side, the browser swallows the tap after one; on a page of its own not
  frame.addEventListener('load', () => {
    const style = frame.contentDocument!.createElement('style')
    style.textContent = ':is(#app, #dlg, #gamedom, .gcard) { touch-action: auto !important }'
    frame.contentDocument!.head.append(style)
  })
  const errors: string[] = []

  beforeEach(async () => {
    // A finger that a failed test has left on the glass would spoil the next one
    await touch('touchCancel', realNow()).catch(() => {})
    Object.assign(frame.style, { width: '400px', height: '860px', border: '0' })
    localStorage.clear()
    sessionStorage.clear()
    errors.length = 0
    document.body.append(frame)
  })
  afterEach(() => {
    const loaded = frame.contentWindow!.performance.getEntriesByType(
      'resource',
    ) as PerformanceResourceTiming[]
    errors.push(...loaded.filter(file => file.responseStatus >= 400).map(({ name }) => `no ${name}`))
    frame.remove()
    // Else the next test would begin with this one's page
    frame.removeAttribute('src')
    expect(errors).toEqual([])
  })

  const page = () => frame.contentDocument!

  const until = async <T>(
    what: string,
    look: () => T | null | undefined | false,
    next = () => wait(25),
  ): Promise<T> => {
    const end = performance.now() + 30_000
    while (performance.now() < end) {
      const found = look()
      if (found) return found
      await next()
    }
    throw new Error(`${what} never came; errors: ${errors.join('; ') || 'none'}`)
  }

  /** The next change of an attribute anywhere on the page. */
  const change = () =>
    new Promise(resolve => {
      const watch = new MutationObserver(() => {
        watch.disconnect()
        resolve(null)
      })
      watch.observe(page(), { subtree: true, attributes: true })
    })

  const game = {
    frame,
    errors,
    page,
    until,

    async open(address = '/index.html'): Promise<void> {
      // The phone shows its privacy notice once; whoever looks at that writes a record of their own
      const edition = /edition=(\w+)/.exec(address)?.[1] ?? 'live'
      const notice = JSON.stringify({ current: `${edition}:0.6.3`, log: [] })
      localStorage.setItem(NOTICE, localStorage.getItem(NOTICE) ?? notice)
      frame.src = address
      await new Promise(resolve => frame.addEventListener('load', resolve, { once: true }))
      frame.contentWindow!.addEventListener('error', event =>
        errors.push(event.error?.stack ?? event.message),
      )
    },

    /** The element as soon as a player can see and reach it. */
    shown: <E extends HTMLElement = HTMLElement>(selector: string): Promise<E> =>
      until(selector, () => {
        const found = page()?.querySelector<E>(selector)
        return found?.checkVisibility({ visibilityProperty: true }) && !found.closest('[inert]') && found
      }),

    /** The very moment a phase begins that is soon over: on a busy machine a look now and then would miss it. */
    moment: (selector: string) => until(selector, () => page().querySelector(selector), change),

    /** A notice with these words. */
    notice: (words: string) =>
      until(`the notice "${words}"`, () => page().querySelector('#toasts')?.textContent?.includes(words)),

    dialogGone: () =>
      until('no dialog', () => !page().querySelector('#ovl')!.checkVisibility({ visibilityProperty: true })),

    /** The element, for a finger: as a player who has read the question, since a dialog takes no tap at once. */
    async reachable(selector: string): Promise<HTMLElement> {
      const element = await game.shown(selector)
      if (element.closest('#dlg, dialog')) await wait(300)
      return until(`${selector} awake`, () => page().querySelector<HTMLElement>(`${selector}:not(.resting)`))
    },

    async tap(selector: string): Promise<void> {
      const element = await game.shown(selector)
      element.click()
    },

    /** The button with these words. */
    async tapWords(words: string, around = 'body'): Promise<void> {
      const button = await until(words, () =>
        [...page().querySelectorAll<HTMLButtonElement>(`${around} button`)].find(
          found => found.textContent === words && found.checkVisibility() && !found.disabled,
        ),
      )
      button.click()
    },

    /** A real finger on the middle of an element: the browser may scroll, take a drag over or send clicks of its own. */
    press: (selector: string, ms = 90): Promise<void> => game.drag(selector, [[0, 0]], ms),

    /** Quick taps of a real finger on one spot beside an element's middle, whatever comes up there. */
    async drum(selector: string, times: number, gap: number, right = 0, below = 0): Promise<void> {
      const [x, y] = middle(await game.reachable(selector))
      await taps([x + right, y + below], times, gap)
    },

    /**
     * A finger that taps where an element is while something goes on, and twice more, whatever comes up there. What it
     * answers is one tap more, of which a busy page hears only now.
     */
    async tapOn(element: HTMLElement, goesOn: () => unknown): Promise<() => Promise<void>> {
      const at = middle(element)
      let last = 0
      while (goesOn()) {
        last = realNow()
        await taps(at, 1, TAPS, last)
      }
      await taps(at, 2, TAPS, last + TAPS)
      return () => taps(at, 1, TAPS, last + 3 * TAPS)
    },

    /** Down in the middle of an element, along the way from there, up; a step lasts as long as a picture. */
    async drag(selector: string, way: Point[], ms = 16): Promise<void> {
      const [x, y] = middle(await game.reachable(selector))
      // A finger doesn't wait until a busy page has seen it
      let time = realNow()
      const sent = [touch('touchStart', time, [x, y])]
      for (const [dx, dy] of way) {
        await wait(ms)
        time += ms
        if (dx || dy) sent.push(touch('touchMove', time, [x + dx, y + dy]))
      }
      await Promise.all([...sent, touch('touchEnd', time)])
    },

    /** A tool of the page opened with `debug=1`. */
    debug: (name: string, ...args: unknown[]): unknown =>
      (frame.contentWindow as unknown as { PETDBG: Record<string, (...given: unknown[]) => unknown> }).PETDBG[
        name
      ](...args),

    /** Straight into a played profile; what the save leaves out is repaired as in any other. */
    async enter(save: object, address?: string, playerNickname = 'Mia'): Promise<void> {
      // A game that still runs would store its own save over this one on its way out
      if (frame.src) await game.open('about:blank')
      const profiles007 = {
        schema: 1,
        activeId: 'p1',
        epoch: 1,
        slots: [{ id: 'p1', nickname: playerNickname, save: null }, null, null],
      }
      const pets = [{ id: 'a', species: 'mopsi', name: 'Lotta', bondLvl: 1 }]
      // Today's gift was taken already: no offer covers what a test looks at, and no present changes what it counts
      const login120 = { day: 1, lastClaim: todayStr() }
      const year = todayStr().slice(0, 4)
      const evtSeen = { xmas: year, jan: year }
      const presentation007 = { lastSeenRelease: 'live:0.6.3' }
      const played = {
        v: 4,
        onboarded: true,
        extSeq: 1,
        pets,
        profiles007,
        playerNickname,
        login120,
        evtSeen,
        presentation007,
        ...save,
      }
      localStorage.setItem('zibbo_save', JSON.stringify(played))
      const marker = { id: 'p1', epoch: 1, destination: 'play' }
      sessionStorage.setItem('zibbo_profile_transition007', JSON.stringify(marker))
      await game.open(address)
      // It may sleep in its house, and else comes running first
      await until('the pet', () => page().querySelector('#petwrap > svg')?.getAnimations().length === 0)
      // On a busy machine it is there before the games are
      await until('the games', () => 'Games' in frame.contentWindow!)
      // A busy machine's finger comes late and would miss a pet that strolls, so that stays where it is for a while
      const { PETROAM } = frame.contentWindow as unknown as { PETROAM: Roaming }
      const roam = PETROAM.state()
      if (!roam.owner) PETROAM.place({ x: roam.kx, y: roam.ky }, '', true)
      roam.until = Date.now() + 5000
    },

    /** The same on a phone of the player's own. */
    enterPhone: (nickname: string, save = {}): Promise<void> =>
      game.enter(save, `/phone.html?phone=${nickname.slice(0, 3)}`, nickname),

    /** The state as the device has it. */
    stored: () => JSON.parse(localStorage.getItem('zibbo_save')!) as GameState,

    /** From the title to the first question that a new profile is asked. */
    async newProfile(name = 'Mia'): Promise<void> {
      await game.tap('#title-start')
      await game.tap('[data-profile-slot="0"]')
      const field = await game.shown<HTMLInputElement>('#profile007-name')
      field.value = name
      field.dispatchEvent(new Event('input', { bubbles: true }))
      await game.tap('#profile007-save')
    },

    /** From the title to the nest with the first egg in it. */
    async begin(name = 'Mia', species = 'mopsi', language = 'de'): Promise<void> {
      await game.tap(`[data-lang=${language}]`)
      await game.newProfile(name)
      await game.tap('[data-md=standard]')
      await game.tap('#dlg .dlg-btns button:last-child')
      await game.tap(`[data-starter=${species}]`)
      await game.tap('#dlg .dlg-btns button:last-child')
      await game.shown('[data-nursery-nest]')
    },

    /** On to the home screen with a hatched pet. */
    async hatch(): Promise<void> {
      game.debug('warp', 22)
      await game.tap('#dlg:has(.hatch-card) .dlg-btns button:last-child')
      await game.shown('#hm-rig')
    },
  }
  return game
}

export type Phone = ReturnType<typeof testGame>

/** Several phones side by side, each small enough for the window. */
export function testPhones(count: number): Phone[] {
  const phones = Array.from({ length: count }, testGame)
  beforeEach(() => {
    phones.forEach(({ frame }, i) => {
      const place = { position: 'fixed', left: `${(i % 2) * 205}px`, top: `${i > 1 ? 450 : 0}px` }
      Object.assign(frame.style, { ...place, transform: 'scale(0.5)', transformOrigin: '0 0' })
    })
  })
  return phones
}
