/*
 * Loads damaged saves into the running game and presses its buttons, expecting neither an injected
 * image nor an error anywhere. For each screen and each page of the More menu, `look` opens the
 * place afresh, asks `places` which buttons to try and has `tap` press them, first on the screen
 * and then in the dialogs. The injected image is checked for at every tap, while errors gather in
 * `game.errors` and are compared once at the end. The second test goes through the profile picker
 * instead, with damaged saves in several slots.
 */
import { beforeAll, expect, test } from 'vitest'
import type { PlainMap } from '../core/numbers'
import { mulberry32 } from '../core/seeded'
import { installFields } from '../state/test-fields'
import { bend, poisoned } from './test-bend'
import { testGame } from './test-game'
import { fullSave } from './test-save'

const game = testGame()
beforeAll(installFields)

interface Page {
  console: Console
  UI: { show(screen: string): void; closeDlg(): void }
  More: PlainMap & { page: string | null; screen(): void }
  __handleBack(): boolean
}

const pageOf = () => game.frame.contentWindow as unknown as Page

/** These lead out of the page. */
const LEAVES = /reset|profil|reload/i
const ON_SCREEN = '.screen.on :is(button, [role=button])'
const IN_DIALOG = '#ovl.on #dlg :is(button, [role=button])'

/**
 * The place was counted earlier, so a button that is gone by now is passed over. LEAVES is tried
 * on the whole outer HTML, so a word in an attribute or a nested element rules a button out too.
 * Comparing the parent's HTML with undefined makes a failure print where the image got in.
 */
function tap(selector: string, place: number): void {
  const button = game.page().querySelectorAll<HTMLElement>(selector)[place]
  if (!button || LEAVES.test(button.outerHTML)) return
  button.dispatchEvent(new MouseEvent('click', { bubbles: true }))
  expect(game.page().querySelector('img[src=x]')?.parentElement?.outerHTML).toBeUndefined()
}

/** The places of the buttons that are shown; of many alike, as in the shop, the first three. */
function places(selector: string): number[] {
  // A kind is made of the attribute names and classes, not of attribute values or text. Of five
  // buttons that differ only in the value of `data-item`, the places 0, 1 and 2 are kept. They
  // count within the full list, so `tap` finds the same buttons with the same selector.
  const alike: Record<string, number> = {}
  return [...game.page().querySelectorAll(selector)].flatMap((button, i) => {
    const kind = [...button.attributes].map(({ name }) => name).join() + button.classList
    alike[kind] = (alike[kind] ?? 0) + 1
    return alike[kind] > 3 ? [] : [i]
  })
}

/** Taps whatever stands on a screen or page, and in the dialogs that this opens. */
function look(go: () => void): void {
  // Goes back until nothing is left to go back from, at most four times so that it can't loop for
  // ever, then closes a dialog and opens the place anew.
  const open = () => {
    for (let i = 0; i < 4 && pageOf().__handleBack(); i++);
    pageOf().UI.closeDlg()
    go()
  }
  open()
  for (const i of places(ON_SCREEN)) {
    open()
    tap(ON_SCREEN, i)
    // Without an open dialog this list is empty. Otherwise the screen's button is tapped again
    // after each dialog button, to bring the dialog back for the next: two dialog buttons make
    // three taps on the screen's button.
    for (const j of places(IN_DIALOG)) {
      tap(IN_DIALOG, j)
      open()
      tap(ON_SCREEN, i)
    }
  }
}

/** What else a screen would have nothing to show for. */
const SOUND = /^(species|dest|forceSp|sp|k|t|bg|id)$/

/**
 * The pet is picked before the bending, so that there is one to append even if the list gets lost.
 * It is the same object and not a copy, so damage inside it stays. The fixed seed gives the same
 * damage on each run.
 */
function bent(save: PlainMap): PlainMap {
  const [pet] = save.pets as PlainMap[]
  bend(save, mulberry32(3), 12)
  return { ...save, onboarded: true, pets: [...(Array.isArray(save.pets) ? save.pets : []), pet] }
}

test.each<[string, (save: PlainMap) => PlainMap]>([
  ['with markup wherever it is kept', save => poisoned(save)],
  ['with markup as names and keys', save => poisoned(save, SOUND)],
  ['with a few things of a wrong kind', bent],
])('a save %s brings neither markup nor a failure to any screen', async (_how, make) => {
  const save = make(fullSave())
  for (const key of ['profiles007', 'playerNickname', 'extSeq', 'v']) delete save[key]
  await game.enter(save)
  // What the game catches and only logs counts as a failure too.
  pageOf().console.error = (error: unknown) => game.errors.push(String(error))
  for (const screen of ['home', 'games', 'shop', 'family', 'brutplatz', 'friends'])
    look(() => pageOf().UI.show(screen))
  const { More } = pageOf()
  // The pages are found by their prefix, so a new `pg_` member is tried without a change here.
  for (const drawer of Object.keys(More).filter(name => name.startsWith('pg_'))) {
    look(() => {
      pageOf().UI.show('more')
      More.page = drawer.slice(3)
      More.screen()
    })
  }
  expect(game.errors, JSON.stringify(save)).toEqual([])
})

test('whatever a parked save holds, its profile can be chosen, and its pet looks out where there is one', async () => {
  const parked = (save: PlainMap) => {
    for (const key of ['profiles007', 'playerNickname']) delete save[key]
    return save
  }
  const [pet] = fullSave().pets as PlainMap[]
  // `String({ toString: 1 })` throws a TypeError, and `{ valueOf: 1 }` becomes NaN in arithmetic;
  // both survive JSON.
  const saves = [
    { ...parked(poisoned(fullSave(), SOUND)), activeIdx: 'q' },
    { v: 4, onboarded: true, pets: [null, { ...pet, weight: { valueOf: 1 }, acc: [{ toString: 1 }] }] },
    { v: 4, onboarded: true, pets: 'none' },
  ]
  // The active slot 0 holds null because its save is the top level of the stored object. The
  // others carry their own.
  const slots = saves.map((save, i) => ({ id: `p${i}`, nickname: `P${i}`, save: i ? save : null }))
  const profiles007 = { schema: 1, activeId: 'p0', epoch: 1, slots }
  localStorage.setItem(
    'zibbo_save',
    JSON.stringify({ ...saves[0], extSeq: 1, playerNickname: 'P0', profiles007 }),
  )
  const marker = { id: 'p0', epoch: 1, destination: 'picker' }
  sessionStorage.setItem('zibbo_profile_transition007', JSON.stringify(marker))
  await game.open()
  await game.shown('[data-profile-slot="2"]')
  const shown = [...game.page().querySelectorAll('[data-profile-slot]')]
  // The second slot shows a pet although its list starts with null; the third has a string for a
  // list and so no pet.
  expect(shown.map(slot => Boolean(slot.querySelector('[id$="-rig"]')))).toEqual([true, true, false])
  expect(game.page().querySelector('img[src=x]')).toBeNull()
})
