/*
 * Tries the guide in a real browser, inside the running game: its texts, its search, the ways into
 * it and the ways back. Each test enters the game with a family of its own, then taps, types or
 * calls the guide's functions, and looks at the page in the frame for the result. What may settle
 * a little later, such as focus and scrolling, is waited for and not checked at once. The German
 * words and the numbers of chapters and games are written out here, so they change together with
 * the guide.
 */
import { expect, test } from 'vitest'
import { userEvent } from 'vitest/browser'
import { testGame } from '../surfaces/test-game'

/**
 * Typed by hand, since the game's window offers these functions as a global that TypeScript
 * doesn't know. A change to the real ones isn't noticed here until a test runs.
 */
interface Guide {
  open(target?: string): true
  close(): boolean
  search(text?: string): string[]
  chapters(): string[]
  gameCount(): number
  explainedGames(): string[]
  decorate(): void
}

const game = testGame()
/**
 * Looked up on each call and not kept, so that a test talks to the window the frame has now.
 */
const guide = () => (game.frame.contentWindow as unknown as { ZibboGuide004: Guide }).ZibboGuide004
const back = () => (game.frame.contentWindow as unknown as { __handleBack(): boolean }).__handleBack()
const one = <E extends HTMLElement>(selector: string) => game.page().querySelector<E>(selector)
const isOpen = (id: string) => one<HTMLDetailsElement>(`#guide004-${id}`)!.open
const shownChapters = () =>
  [...game.page().querySelectorAll<HTMLElement>('[data-guide-chapter]:not([hidden])')].map(
    chapter => chapter.dataset.guideChapter,
  )
const pets = [{ id: 'a', species: 'mopsi', name: 'Lotta', stage: 'kid' }]

test.each(['de', 'en'])('the guide tells everything in whole words (%s)', async lang => {
  await game.enter({ pets, lang })
  await game.tap('#nav-more')
  await game.tap('#guide004-open')
  await game.shown('#guide004.on')
  expect([isOpen('start'), isOpen('eggs')]).toEqual([true, false])
  await game.until('the focus', () => game.page().activeElement?.closest('#guide004-start'))
  // textContent also holds the words of closed chapters, so the whole guide is read without
  // opening each one.
  const text = one('#guide004-list')!.textContent!
  // A number that is missing, or a name that nobody knows
  expect(text).not.toMatch(/[{}]|undefined|NaN|Infinity|\b[a-z]\w*_\w+/)
  // Guards the check above, which an empty or half-built guide would pass as well.
  expect(text.length).toBeGreaterThan(30_000)
  // Chapters, games in the guide and games with an explanation. The last two have to agree, or a
  // game stands there without help.
  expect([guide().chapters().length, guide().gameCount(), guide().explainedGames().length]).toEqual([
    22, 28, 28,
  ])
})

test('the search leaves what was asked for, and opens it', async () => {
  await game.enter({ pets })
  expect(guide().search('x')).toEqual([])
  guide().open('eggs')
  const query = one<HTMLInputElement>('#guide004-query')!
  // Types without keys: sets the value and sends the input event. dispatchEvent runs its listeners
  // before it returns, so the status read right after is already the new one.
  const ask = (text: string) => {
    query.value = text
    query.dispatchEvent(new Event('input'))
    return one('#guide004-status')!.textContent
  }
  // A blank counts as no question and leaves all chapters. The next one shows that capitals and a
  // space at the end don't matter.
  expect(ask(' ')).toBe('22 Kapitel gefunden')
  expect(ask('bauchWEH ')).toBe('1 Kapitel gefunden')
  expect([shownChapters(), isOpen('feeding')]).toEqual([['feeding'], true])
  expect(ask('pendel')).toBe('1 Kapitel gefunden')
  // A row can be in the page and still be out of sight, within a closed or hidden chapter, so
  // visibility is asked of the browser and not read from an attribute.
  const games = [...game.page().querySelectorAll<HTMLElement>('[data-guide-game]')].filter(row =>
    row.checkVisibility(),
  )
  expect(games.map(({ dataset }) => dataset.guideGame)).toEqual(['pfotenflitz'])
  expect([shownChapters(), isOpen('game-pfotenflitz')]).toEqual([['games'], true])
  const top = (selector: string) => one(selector)!.getBoundingClientRect().top
  // What was found is in sight, however much its chapter says before
  expect(top('#guide004-game-pfotenflitz') - top('#guide004-list')).toBeLessThan(9)
  expect(ask('gibt es hier nicht')).toBe('Dazu wurde kein Kapitel gefunden.')
  // Opening without a target clears the question, brings back the 22 chapters and closes what the
  // search had opened.
  guide().open()
  expect([query.value, shownChapters().length, isOpen('feeding')]).toEqual(['', 22, false])
})

test('a pet with antlers is whole beside what the guide tells', async () => {
  await game.enter({ pets: [{ ...pets[0], species: 'quarzi' }] })
  guide().open('game-arena')
  const pet = await game.shown<SVGSVGElement & HTMLElement>('#guide004-game-arena .place svg')
  // In SVG, y grows downward. A view box that begins above the drawing leaves room for the
  // antlers; one that begins lower would cut them off.
  expect(pet.viewBox.baseVal.y).toBeLessThan(pet.getBBox().y)
})

test('a "?" leads to just what stands beside it, and the back key to where one was', async () => {
  await game.enter({ pets, w: { area: 'garten' }, plot1: true })
  const button = await game.shown('[data-guide-garden]')
  expect(button.getAttribute('aria-label')).toBe('Wie geht das? – Der Garten')
  await game.press('[data-guide-garden]')
  await game.until('the garden', () => isOpen('garden'))
  // The list is worked out from left to right: back closes the guide and says so, and close then
  // finds nothing left to close and returns false.
  expect([back(), guide().close(), one('#ovl.on')]).toEqual([true, false, null])

  for (const screen of ['family', 'games']) {
    await game.tap(`#nav-${screen}`)
    const help = await game.shown(`#scr-${screen} .h1 + [data-guide-${screen}]`)
    // Decorating a second time must not add a second button beside the heading.
    guide().decorate()
    expect(game.page().querySelectorAll(`[data-guide-${screen}]`)).toHaveLength(1)
    // Focus is put on the button first, so that there is a known place for the back key to return
    // to.
    help.focus()
    await game.tap(`[data-guide-${screen}]`)
    expect(isOpen(screen)).toBe(true)
    back()
    await game.until('the focus', () => game.page().activeElement === help)
  }

  await game.tap('[data-game=memory]')
  await game.tap('[data-guide-game-intro=memory]')
  expect([isOpen('games'), isOpen('game-memory'), isOpen('game-fruit')]).toEqual([true, true, false])
  const top = (selector: string) => one(selector)!.getBoundingClientRect().top
  await game.until('the answer in sight', () => top('#guide004-game-memory') - top('#guide004-list') < 9)
  back()
  await game.shown('#g-start')

  back()
  await game.tap('#nav-more')
  await game.tap('[data-p=help]')
  await game.tap('[data-guide-help]')
  expect(isOpen('start')).toBe(true)
})

test('keys alone open the guide, read a chapter and lead back', async () => {
  await game.enter({ pets })
  await game.tap('#nav-more')
  const row = await game.shown('#guide004-open')
  // Keys go to the frame that has the focus, so the frame comes first and then the row within it.
  game.frame.focus()
  row.focus()
  const at = () => game.page().activeElement!
  await userEvent.keyboard('{Enter}')
  await game.until('the first chapter', () => at().matches('#guide004-start > summary'))
  await userEvent.keyboard('{Tab}{Enter}')
  await game.until('the second chapter', () => isOpen('profiles'))
  // From the second chapter, three steps back: to the first chapter, to one stop more, and to the
  // close button.
  await userEvent.keyboard('{Shift>}{Tab}{Tab}{Tab}{/Shift}')
  expect(at().id).toBe('guide004-close')
  // Whoever goes on comes to the last chapter, never to the page below
  await userEvent.keyboard('{Shift>}{Tab}{/Shift}')
  expect(at().closest('[data-guide-chapter]')?.id).toBe('guide004-cloud04')
  await userEvent.keyboard('{Escape}')
  await game.until('the row', () => at() === row)
})

test('Escape closes the guide also after a tap on its words', async () => {
  await game.enter({ pets })
  for (const words of ['#guide004-start .intro', '#guide004-subtitle']) {
    guide().open('start')
    await game.until('the chapter', () => game.page().activeElement?.matches('#guide004-start > summary'))
    await game.press(words)
    // Waits until the tap has taken the focus off the summary. Otherwise Escape would be tried
    // from the chapter's heading, which the test before already covers.
    await game.until('the tap', () => !game.page().activeElement?.matches('summary'))
    await userEvent.keyboard('{Escape}')
    expect(one('#guide004.on')).toBeNull()
  }
})
