/*
 * Plays through the menu and its pages in a running game, by taps and field events, and judges
 * them by what the page shows and what the save holds. All tests share one game, so each begins
 * with game.enter and the save that it needs; what an earlier test left open or stored is not to
 * be relied on. Most then go through openPage, and read the page with text, which waits, or with
 * all, which does not.
 */
import { expect, test } from 'vitest'
import { testGame } from './test-game'

/**
 * Shown as text, this stays a row of characters; read as markup, it becomes an img element whose
 * src is x. That is why the tests below look for img[src=x] and expect none.
 */
const EVIL = '<img src=x onerror=alert(1)>'

/**
 * One game for the whole file: the helpers below ask it for its page at each call, so that they
 * still find the right document after another game.enter.
 */
const game = testGame()

/**
 * Waits until the element is shown, so it can follow a tap directly.
 */
const text = async (selector: string) => (await game.shown(selector)).textContent
/**
 * Takes what is there at this moment and gives an empty list if nothing matches. An expectation of
 * an empty list therefore means something only after a wait for the page in question.
 */
const all = (selector: string) => [...game.page().querySelectorAll<HTMLElement>(selector)]

/**
 * Waits for the back button at the end, because the menu itself has none: once it is shown, the
 * page has taken the menu's place.
 */
async function openPage(page: string): Promise<void> {
  await game.tap('#nav-more')
  await game.tap(`#scr-more [data-p=${page}]`)
  await game.shown('#mback')
}

/**
 * Setting value from a script fires no event, so both are sent by hand: input as during a drag,
 * change as on letting go. They bubble, so that a listener further up hears them too.
 */
function move(selector: string, value: string): void {
  const field = game.page().querySelector<HTMLInputElement>(selector)!
  field.value = value
  field.dispatchEvent(new Event('input', { bubbles: true }))
  field.dispatchEvent(new Event('change', { bubbles: true }))
}

// The save carries the same markup in every place where a name, a species or a count could reach a
// page, even where a number belongs, as in feeds.
test('every page opens from the menu, shows outside text as text, and leads back', async () => {
  const pets = [{ id: 'a', species: 'mopsi', name: EVIL, bondLvl: 5, stage: 'kid' }]
  const facts = {
    pets: { b: { species: 'boo', name: EVIL, stage: EVIL, form: EVIL, size: EVIL, bond: EVIL } },
  }
  await game.enter({
    pets,
    album: { seen: ['boo'], hatched: ['nyx'] },
    petIndex: { v: 1, facts, milestones: {} },
    memorial: [{ name: EVIL, species: EVIL, days: 1 }, null],
    stats: { petDist: 35, feeds: EVIL },
  })
  await game.tap('#nav-more')
  await game.shown('[data-p=about]')
  // The ids are copied as strings before the first tap, so the loop does not depend on the rows of
  // the menu staying in the document. Pages beyond the seven expected ones are visited as well.
  const pages = all('#scr-more [data-p]').map(row => row.dataset.p!)
  expect(pages).toEqual(
    expect.arrayContaining(['album', 'milestones', 'memorial', 'ach', 'stats', 'help', 'about']),
  )
  for (const page of pages) {
    await game.tap(`[data-p=${page}]`)
    expect((await game.shown('#scr-more h1')).textContent?.trim(), page).not.toBe('')
    expect(all('#scr-more img[src=x]'), page).toEqual([])
    // The facts about a species appear only in the dialog, so it is opened too. It has to be
    // closed again before the back button is tapped.
    if (page === 'album') {
      await game.tap('[data-index-species=boo]')
      expect(all('#dlg img[src=x]')).toEqual([])
      await game.tap('#dlg .dlg-btns button')
    }
    // The memorial in the save also holds a null, which the page has to pass over. One day checks
    // the singular: Tag, not Tage.
    if (page === 'memorial') expect(await text('.memory')).toContain('1 Tag geliebt')
    // The save counts petDist in a unit of its own: the stored 35 has to appear as 2.2 m.
    if (page === 'stats') expect(await text('.facts-list')).toContain('2.2 m')
    await game.tap('#mback')
  }
})

test('the album keeps unknown species secret', async () => {
  await game.enter({ album: { seen: [], hatched: [] } })
  await openPage('album')
  // With both lists empty one species still counts as discovered, which leaves 17 - 1 = 16 locked
  // cards.
  expect(await text('h1 small')).toBe('1 von 17 Arten entdeckt')
  const secret = all('[data-index-state=locked]')
  expect(secret).toHaveLength(16)
  // A tap on a locked card must neither reveal its name nor open the dialog.
  secret[0].click()
  expect(secret[0].textContent).toContain('???')
  expect(game.page().querySelector('#ovl.on')).toBeNull()
})

test('antlers and wings are whole in the album and on the meadow of those who have gone', async () => {
  await game.enter({
    album: { seen: ['quarzi'], hatched: [] },
    memorial: [{ name: 'Tor', species: 'schlupfi', days: 9 }],
  })
  // Compares the box around what is drawn with the viewBox: if the drawing began further left or
  // higher up than the viewBox, its edge would be cut off. The right and lower edges are not
  // compared.
  const isWhole = async (place: string) => {
    const pet = await game.shown<SVGSVGElement & HTMLElement>(place)
    const { x, y } = pet.getBBox()
    return pet.viewBox.baseVal.x <= x && pet.viewBox.baseVal.y <= y
  }
  await openPage('memorial')
  expect(await isWhole('.memory span svg')).toBe(true)
  await game.tap('#mback')
  await openPage('album')
  await game.tap('[data-index-species=quarzi]')
  expect(await isWhole('#dlg .album-portrait svg')).toBe(true)
})

test('a reward is paid once, and what can be claimed stands first', async () => {
  await game.enter({ coins: 10, ach: { game1: 'ready', feed1: 'ready', boop50: 'done' } })
  await openPage('ach')
  // The state is the last class name of a card, so a class added behind it would break this
  // reading.
  const states = all('.goal').map(card => card.className.split(' ').at(-1))
  expect([states.slice(0, 3), states.at(-1)]).toEqual([['ready', 'ready', 'locked'], 'done'])
  const claim = await game.shown('[data-claim=feed1]')
  // The same button is clicked twice without a wait between, as a quick double tap would do. The
  // reward is 20: 10 coins become 30, while a second payment would make 50. The other ready goal
  // must stay unclaimed.
  claim.click()
  claim.click()
  expect(game.stored()).toMatchObject({ coins: 30, ach: { feed1: 'done', game1: 'ready' } })
})

test('a page waits for the player, and the back key leads home', async () => {
  await game.enter({})
  await openPage('stats')
  // Leaving by the navigation does not close the page: the next tap on the menu finds it still
  // open, with its back button. Only the back key closes it, so that the menu's rows are there
  // afterwards.
  await game.tap('#nav-home')
  await game.tap('#nav-more')
  await game.shown('#mback')
  ;(game.frame.contentWindow as unknown as { __handleBack(): void }).__handleBack()
  await game.shown('#scr-home.on')
  await game.tap('#nav-more')
  await game.shown('[data-p=stats]')
})

test('every setting acts at once and is still there after a reload', async () => {
  await game.enter({ modeLock: { locked: true, value: 'standard', at: 1 } })
  await openPage('settings')
  // While the save's difficulty is locked, the page offers no choice of it at all.
  expect(all('[data-md]')).toEqual([])
  for (const id of ['sw-sound', 'sw-music', 'sw-haptic', 'sw-quiet']) await game.tap(`#${id}`)
  move('#rg-vol', '25')
  move('#rg-lat', '65')
  // The times are read between two moves of the same slider, so the difference can come only from
  // the latitude going from 65 to 40.
  const times = await text('#sun-times')
  move('#rg-lat', '40')
  expect(await text('#sun-times')).not.toBe(times)
  await game.tap('#wk-on')
  move('#wk-von', '44')
  move('#wk-bis', '12')
  await game.tap('#lg-en')
  expect(await text('#scr-more h1')).toContain('Settings')
  // The slider counts in hundredths and the save in parts of one: 25 is stored as 0.25. The
  // latitude is that of the last move.
  expect(game.stored()).toMatchObject({
    lang: 'en',
    lat: 40,
    buddyQuiet: false,
    work: { on: true, von: 44, bis: 12 },
    sound: { on: false, music: false, haptics: false, vol: 0.25 },
  })
})

test('a save without a lock may still change its difficulty', async () => {
  await game.enter({ mode: 'easy', modeLock: { locked: false, value: '', at: 0 } })
  await openPage('settings')
  await game.tap('[data-md=hard]')
  expect(game.stored().mode).toBe('hard')
  expect((await game.shown('[data-md=hard]')).className).toContain('on')
})

test('a copied save code brings everything back, and a broken one changes nothing', async () => {
  await game.enter({ coins: 500 })
  await openPage('settings')
  await game.tap('#bt-export')
  const code = (await game.shown<HTMLTextAreaElement>('#codeta')).value
  await game.tap('#dlg .dlg-btns button:last-child')
  await game.enter({ coins: 1 })

  // Cuts off the last 20 characters and adds one of its own, so the code still begins like a real
  // one but is no longer complete.
  const broken = `${code.slice(0, -20)}!`
  // Expects in before what the field already holds on opening: the dialog keeps what was last
  // entered, even if the import failed. So the three calls expect nothing, then the broken code,
  // then the good one.
  const paste = async (given: string, before: string) => {
    await openPage('settings')
    await game.tap('#bt-import')
    const field = await game.shown<HTMLTextAreaElement>('#codein')
    expect([field.value, await text('#dlg .dlg-text')]).toEqual([before, expect.stringContaining('Lotta')])
    field.value = given
    field.dispatchEvent(new Event('input'))
    await game.tap('#dlg .dlg-btns button:last-child')
  }
  await paste(broken, '')
  expect(await text('.toast')).toContain('kaputt')
  expect(game.stored().coins).toBe(1)
  await game.tap('#mback')

  // The frame has a Storage of its own; changing the prototype of the test's window would not
  // reach the game.
  const storage = (game.frame.contentWindow as unknown as typeof globalThis).Storage.prototype
  const { setItem } = storage
  storage.setItem = () => {
    throw new Error('full')
  }
  // The code is good this time but writing fails, so the game has to say that nothing is saved
  // yet. Once setItem is back, the same code must go through.
  await paste(code, broken)
  await game.notice('Noch nicht gespeichert')
  storage.setItem = setItem
  await game.tap('#mback')
  await paste(code, code)
  await game.shown('#scr-home.on')
  expect(await text('#coinsval')).toBe('500')
  expect(game.stored().coins).toBe(500)
})

test('a short tap on the reset button only explains it', async () => {
  await game.enter({ coins: 77 })
  await openPage('settings')
  await game.tap('#bt-reset')
  expect(await text('#dlg .dlg-text')).toContain('2 Sekunden')
  // A single button means that the dialog can only be closed and offers no way to confirm a reset.
  expect(all('#dlg .dlg-btns button')).toHaveLength(1)
})

test('a dialog takes the focus and gives it back', async () => {
  await game.enter({})
  await openPage('about')
  const button = await game.shown('#bt-credits')
  button.focus()
  button.click()
  // The focus goes to the dialog itself and not to one of its buttons. On closing it has to return
  // to the very element that had it before.
  expect(game.page().activeElement?.id).toBe('dlg')
  await game.tap('#dlg .dlg-btns button:last-child')
  expect(game.page().activeElement).toBe(button)
})

test('the menu has a painting behind its heading, its pages have none', async () => {
  await game.enter({})
  await game.tap('#nav-more')
  const painted = () =>
    all('#scr-more [data-art-header043] .art-screen-caption043').map(words => words.textContent)
  // The painting comes some time after the menu, hence the wait.
  await game.until('the painting', () => painted().length)
  await game.tap('[data-p=stats]')
  await game.shown('#mback')
  expect(painted()).toEqual([])
  await game.tap('#mback')
  await game.until('the painting', () => painted().length)
  await game.tap('#nav-more')
  // Tapping the menu while it is open must leave exactly one painting, not add a second.
  expect(painted()).toEqual(['Mehr'])
})
