import { expect, test } from 'vitest'
import type { PlainMap } from '../core/numbers'
import { mulberry32 } from '../core/seeded'
import { bend, EVIL } from './test-bend'
import { testGame } from './test-game'

const game = testGame()
const SAVES = 5

interface Page {
  console: Console
  UI: { show(screen: string): void; closeDlg(): void }
  More: PlainMap & { page: string | null; screen(): void }
}

const pet = (id: string, species: string) => ({ id, species, name: species, bondLvl: 4, stage: 'adult' })

type Kinds = string[]

/** The same save with markup as every value of these kinds, and in every map as a further key; species stay. */
const poison = (value: unknown, kinds: Kinds, key = ''): unknown => {
  if (Array.isArray(value)) return value.map(entry => poison(entry, kinds))
  if (typeof value !== 'object' || value === null)
    return key === 'species' || !kinds.includes(typeof value) ? value : EVIL
  const entries = Object.entries(value).map(([name, inner]) => [name, poison(inner, kinds, name)])
  return { ...Object.fromEntries(entries), [EVIL]: EVIL }
}

/** First everything is markup, then only what may be a text: with sound numbers more of the game shows itself. */
const POISONS: Kinds[] = [['string', 'number', 'boolean', 'object'], ['string']]

/** Opens a screen or page and taps whatever stands on it. */
function look(page: Page, open: () => void): void {
  open()
  const taps = [...game.page().querySelectorAll<HTMLElement>('.screen.on :is(button, [role=button])')]
  for (const button of taps.slice(0, 25)) {
    // These lead out of the page
    if (!button.isConnected || /reset|profile|reload/i.test(button.outerHTML)) continue
    button.dispatchEvent(new MouseEvent('click', { bubbles: true }))
    expect(game.page().querySelector('img[src=x]')?.parentElement?.outerHTML).toBeUndefined()
    page.UI.closeDlg()
    open()
  }
}

test('no bent save brings markup or a failure to any screen', async () => {
  const random = mulberry32(3)
  const egg = { id: 'e', type: 'glitter', placedAt: 5, warmed: 0 }
  await game.enter({
    ...{ pets: [pet('a', 'mopsi'), pet('b', 'boo')], album: { seen: ['boo'], hatched: ['nyx'] } },
    ...{ memorial: [{ name: 'Fe', species: 'nyx', days: 3, diedAt: 5 }], coins: 900, lat: 48 },
    ...{ inv: { apple: 3 }, eggs: [egg], buddyQuiet: true, stats: { feeds: 4 } },
  })
  const good = JSON.stringify(game.stored())
  for (let i = 0; i < SAVES; i++) {
    const save = JSON.parse(good) as PlainMap
    if (i >= POISONS.length) bend(save, random, 12)
    for (const key of ['profiles007', 'playerNickname', 'extSeq', 'onboarded', 'v']) delete save[key]
    const bent = (POISONS[i] ? poison(save, POISONS[i]) : save) as PlainMap
    bent.pets = [...(Array.isArray(bent.pets) ? bent.pets : []), pet('z', 'nyx')]
    await game.enter(bent)
    const page = game.frame.contentWindow as unknown as Page
    page.console.error = (error: unknown) => game.errors.push(String(error))
    for (const screen of ['home', 'games', 'shop', 'family', 'brutplatz', 'friends']) {
      look(page, () => page.UI.show(screen))
    }
    for (const drawer of Object.keys(page.More).filter(name => name.startsWith('pg_'))) {
      look(page, () => {
        page.UI.show('more')
        page.More.page = drawer.slice(3)
        page.More.screen()
      })
    }
    expect(game.errors, JSON.stringify(bent)).toEqual([])
  }
})
