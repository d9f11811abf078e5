/*
 * Drives the real game in a frame and checks that it can be used without a mouse, without sight of
 * the screen and with enlarged letters. An axe run looks for barriers on one screen after another;
 * the other tests follow the keyboard focus, read labels and measure whether text fits. They share
 * one game object, so each test first opens the page or enters a game. Keys reach the game only
 * once its frame has the focus, which is why the keyboard tests call focus before the first press.
 */
import axe from 'axe-core'
import { expect, test } from 'vitest'
import { userEvent } from 'vitest/browser'
import { testGame, wait } from './test-game'

/** For the measuring eye: plain colours behind the words, and nothing that moves over them. */
const PLAIN =
  '*, ::before, ::after { background-image: none !important; transition: none !important; animation: none !important } #fxcanvas, .toast { display: none }'

const game = testGame()

type Checker = typeof axe

/** What would keep someone out of the page as it is shown now. */
async function barriers(where: string): Promise<string[]> {
  const view = game.frame.contentWindow as unknown as { axe?: Checker; eval(source: string): void }
  // A newly opened page has lost both the checker and the plain style, so a missing `axe` tells
  // that both must be put in again. The source is evaluated inside the frame so that it runs in
  // the window of the page it examines.
  if (!view.axe) {
    view.eval(axe.source)
    const style = game.page().createElement('style')
    style.textContent = PLAIN
    game.page().head.append(style)
  }
  const { violations } = await view.axe!.run(game.page(), { resultTypes: ['violations'] })
  // Lesser findings are dropped. Each remaining element becomes one line with screen, rule and
  // selector, so a failure says where to look.
  return violations
    .filter(({ impact }) => impact === 'serious' || impact === 'critical')
    .flatMap(({ id, nodes }) => nodes.map(({ target }) => `${where}: ${id} ${target.join(' ')}`))
}

test('no screen shuts anybody out', async () => {
  const found: string[] = []
  // Findings are collected instead of failing at once, so one run reports the barriers of all the
  // screens visited.
  const look = async (where: string, selector: string) => {
    await game.shown(selector)
    await wait(100)
    found.push(...(await barriers(where)))
  }
  await game.open('/index.html?debug=1')
  await look('title', '#title-start')
  await game.tap('#title-start')
  await look('profiles', '[data-profile-slot="0"]')
  await game.tap('[data-profile-slot="0"]')
  await look('nickname', '#profile007-name')
  await game.open('/index.html?debug=1')
  await game.begin()
  await look('nest', '#bp-hint')
  await game.hatch()
  await look('home', '#hm-rig')
  for (const screen of ['games', 'shop', 'family', 'friends', 'more']) {
    await game.tap(`#nav-${screen}`)
    await look(screen, `#scr-${screen}.on`)
  }
  // The entries are read from the page, so a new one is examined without a change here. Only their
  // names are kept; each tap looks its element up again.
  for (const { dataset } of [...game.page().querySelectorAll<HTMLElement>('#scr-more [data-p]')]) {
    await game.tap(`[data-p=${dataset.p}]`)
    await look(dataset.p!, '#mback')
    await game.tap('#mback')
  }
  // The gift choice lies behind several taps, and the state with a present picked is examined as
  // well.
  for (const way of ['#nav-family', '#v-gift', '#dlg .btn.mint', '[data-g=apple]']) await game.tap(way)
  await look('a chosen present', '#giftgrid .equip')
  expect(found).toEqual([])
})

/** Walks there with the tab key, as someone without a mouse does. */
async function reach(selector: string): Promise<void> {
  await game.shown(selector)
  // The focus is checked before each Tab, so an element that already has it needs no key. The
  // limit matters because focus can go round in circles: an element that is never reached ends in
  // an error with its selector.
  for (let steps = 0; steps < 90; steps++) {
    if (game.page().activeElement?.matches(selector)) return
    await userEvent.keyboard('{Tab}')
  }
  throw new Error(`no key leads to ${selector}`)
}

/**
 * Enter takes the place of a click, so a control passes only if Tab gets there and it also answers
 * to the key.
 */
async function press(selector: string): Promise<void> {
  await reach(selector)
  // Keys are quick: a dialog takes no answer at once, and the weighty ones rest still longer
  await game.reachable(selector)
  await userEvent.keyboard('{Enter}')
}

test('keys alone start a game, feed the pet, play and put it to bed', async () => {
  await game.open('/index.html?debug=1')
  game.frame.focus()
  await press('#title-start')
  await press('[data-profile-slot="0"]')
  // The field is only reached, not pressed: an Enter here would send the form before a name is
  // typed.
  await reach('#profile007-name')
  await userEvent.keyboard('Mia{Enter}')
  await press('[data-md=standard]')
  await press('#dlg .dlg-btns button:last-child')
  await press('[data-starter=mopsi]')
  await press('#dlg .dlg-btns button:last-child')
  await game.shown('[data-nursery-nest]')
  game.debug('warp', 22)
  // No Tab is pressed after the warp, so the name field has to take the focus by itself.
  await game.until('the name field', () => game.page().activeElement?.id === 'nameinp')
  await press('#dlg:has(.hatch-card) .dlg-btns button:last-child')
  await game.shown('#hm-rig')

  // A meal that turns its stomach would leave it in no mood to play
  ;(game.frame.contentWindow as unknown as typeof globalThis).Math.random = () => 0.5
  await press('#petwrap')
  await press('#dock [data-a=feed]')
  await press('#dlg [data-f=apple]')
  // Escape leaves the feeding dialog, so that the way back to the pet is open for the next deed.
  await userEvent.keyboard('{Escape}')
  await press('#petwrap')
  await press('#dock [data-a=cuddle]')
  await game.until('the answer', () => game.page().querySelector('#aloud')?.textContent.includes('schnurrt'))
  await press('#petwrap')
  await press('#dock [data-a=sleep]')
  // Sleep is read from the stored save, which proves that the deed was also written. After that
  // the focus must have moved to the bed without a further key.
  await game.until('sleep', () => game.stored().pets[0].sleeping)
  await game.until('the keys at its bed', () => game.page().activeElement?.id === 'house-sleep-hit')
})

test('keys follow a pet to its bed also out of the middle of something', async () => {
  await game.enter({}, '/index.html?debug=1')
  game.frame.focus()
  await press('#petwrap')
  await reach('#dock [data-a=sleep]')
  // The scene starts when the focus is already on the sleep button, so Enter falls into the middle
  // of it.
  game.debug('scene', 'monolog')
  await userEvent.keyboard('{Enter}')
  await game.until('the keys at its bed', () => game.page().activeElement?.id === 'house-sleep-hit')
})

test('in a game keys stay in the game, press the buttons they reach, and hear how it went', async () => {
  const at = (selector: string) =>
    game.until(`the focus at ${selector}`, () => game.page().activeElement?.matches(selector))
  await game.enter({})
  game.frame.focus()
  await game.tap('#nav-games')
  await game.tap('[data-game=fruit]')
  await press('#g-start')
  await press('#g-quit')
  await press('#dlg .ghost')
  await at('#g-resume')
  // The resume button keeps the focus although Tab was pressed: nothing behind the pause card may
  // be reached.
  await userEvent.keyboard('{Tab}')
  await at('#g-resume')
  await userEvent.keyboard('{Enter}')
  // The countdown and the pause card have to be gone before the Tab keys are tried on the running
  // game.
  await game.until('play', () => !game.page().querySelector('#g-countdown003, #g-pcard'))
  for (let i = 0; i < 4; i++) {
    await userEvent.keyboard('{Tab}')
    expect(game.page().activeElement?.closest('#game')).not.toBeNull()
  }
  // The round is ended from outside, so the test need not play it through. The focus must then
  // jump to the result, whose label tells the outcome.
  const { Games } = game.frame.contentWindow as unknown as { Games: { end(): void } }
  Games.end()
  await at('.game-result')
  expect(game.page().activeElement?.ariaLabel).toMatch(/Geschafft.*Freude \+16/)
})

test('letters twice as large leave every word of the bar readable', async () => {
  for (const [width, height] of [
    [320, 568],
    [400, 860],
    [800, 360],
  ]) {
    Object.assign(game.frame.style, { width: `${width}px`, height: `${height}px` })
    await game.enter({})
    game.page().documentElement.style.fontSize = '200%'
    const words = [...game.page().querySelectorAll('#nav button, #nav span:not(.dot)')]
    // The fixed count guards the loop below, which would pass without checking anything if the
    // selector found no elements.
    expect(words).toHaveLength(12)
    for (const word of words) {
      // scrollWidth exceeds clientWidth as soon as content is cut off, so equal values mean that
      // the whole word shows.
      expect(word.scrollWidth, `${word.textContent} on ${width} × ${height}`).toBe(word.clientWidth)
      expect(word.getBoundingClientRect().right).toBeLessThanOrEqual(width)
    }
  }
})

test('who walks by keys never falls out of the page', async () => {
  const pets = ['Lotta', 'Momo'].map((name, i) => ({ id: `p${i}`, species: 'mopsi', name, bondLvl: 1 }))
  const eggs = [0, 1].map(i => ({ id: `e${i}`, type: 'normal', placedAt: Date.now() }))
  const at = (selector: string) =>
    game.until(`the focus at ${selector}`, () => game.page().activeElement?.matches(selector))
  await game.enter({ pets, eggs, coins: 17 })
  game.frame.focus()
  expect(game.page().querySelector('#chip-coins')?.ariaLabel).toBe('Münzen: 17')

  await press('#areachips [data-a=garten]')
  // Choosing an area must leave the focus on the chip that was pressed, even if the screen is
  // drawn anew.
  await at('#areachips [data-a=garten]')
  await press('#nestbtn')
  // Opening moves the focus into what has opened, and closing gives it back to the button that led
  // there: first for the pause dialog, then for the whole nest screen.
  await at('#scr-brutplatz')
  await press('[data-bp-select]')
  await at('#bp-pause')
  await userEvent.keyboard('{Enter}')
  await at('[data-bp-select]')
  await press('#bp-x')
  await at('#nestbtn')

  await press('#nav-shop')
  await press('[data-item=apple]')
  await press('#dlg .dlg-btns button:last-child')
  await at('[data-item=apple]')

  await press('#nav-family')
  await press('[data-rename="1"]')
  await at('#nameinp')
  // Three Tabs lead from the name field over both buttons and back to the field, so the focus
  // circles inside the dialog.
  for (const stop of ['.ghost', '.mint', '#nameinp']) {
    await userEvent.keyboard('{Tab}')
    await at(stop)
  }
  // Selecting everything first makes the typed name replace the old one instead of being added to
  // it.
  await userEvent.keyboard('{Control>}a{/Control}Krümel{Enter}')
  await at('[data-rename="1"]')
  expect(game.page().querySelector('#scr-family')?.textContent).toContain('Krümel')
})

test('the chosen language reaches every sign of the home screen', async () => {
  // The one dropping is there so that its sign can be checked too.
  await game.enter({ pets: [{ id: 'a', species: 'mopsi', name: 'Lotta', bondLvl: 1, poops: [{}] }] })
  await game.shown('#poops .poop')
  await game.tap('#nav-more')
  await game.tap('[data-p=settings]')
  await game.tap('#lg-en')
  await game.tap('#nav-home')
  await game.shown('#areachips [aria-label=Yard]')
  const signs = [...game.page().querySelectorAll('#scr-home [aria-label], #topbar [aria-label]')]
    .map(({ ariaLabel }) => ariaLabel)
    .concat(game.page().querySelector('#bauwelt')!.textContent)
    .join()
  // This also proves that signs were gathered at all; the check for German words below would pass
  // on an empty text.
  expect(signs).toContain('Remove poop')
  expect(signs).not.toMatch(/Küche|Hof|Garten|Drinnen|Kot|Marken|Münzen/)
})

test('what others see is told: a ripe plant, its harvest, a need, the difficulty, whose profile', async () => {
  const pets = [{ id: 'a', species: 'mopsi', name: 'Lotta', bondLvl: 1, sat: 10 }]
  // The lock is given as open because a begun game without that entry would be locked to its
  // difficulty. The seed's planting time of 1 lies so far back that the plant is ripe at once.
  await game.enter({
    pets,
    mode: 'hard',
    modeLock: { locked: false },
    plots: [{ seed: 'seed_apple', at: 1 }],
    plot1: true,
  })
  const needs = () => game.page().querySelector('#dock [data-a=feed] .dot')
  // The dot has to carry a label and must not be hidden from screen readers while the pet is
  // hungry.
  expect([needs()?.ariaLabel, needs()?.ariaHidden]).toEqual(['nötig', 'false'])
  await game.tap('#areachips [data-a=garten]')
  expect((await game.shown('[data-plot="0"]')).ariaLabel).toMatch(/, reif$/)
  await game.tap('[data-plot="0"]')
  await game.tap('#dlg .btn.mint')
  await game.until('the harvest', () => game.page().querySelector('#aloud')?.textContent.includes('Geerntet'))
  await game.tap('#nav-more')
  await game.tap('[data-p=settings]')
  expect((await game.shown('[data-md=hard]')).ariaCurrent).toBe('true')
  await game.tap('#profiles007-settings')
  await game.shown('.profile-tools')
  const tools = [...game.page().querySelectorAll('.profile-tools button')].map(({ ariaLabel }) => ariaLabel)
  expect(tools).toEqual(['Umbenennen: Mia', 'Löschen: Mia'])
})

test('long names stay in their tiles, also in letters twice as large', async () => {
  Object.assign(game.frame.style, { width: '360px', height: '740px' })
  await game.enter({ pets: [{ id: 'a', species: 'mopsi', name: 'Lotta', bondLvl: 1 }] })
  // Gives the text of every tile or part of one that passes the right edge at 360 pixels or is
  // wider inside than its box. One pixel is allowed for rounding.
  const outside = (root: string, tile = '.tile') =>
    [...game.page().querySelectorAll<HTMLElement>(`${root} ${tile}, ${root} ${tile} *`)]
      .filter(part => part.getBoundingClientRect().right > 360 || part.scrollWidth > part.clientWidth + 1)
      .map(part => part.textContent)
  for (const size of ['100%', '200%']) {
    game.page().documentElement.style.fontSize = size
    await game.tap('#nav-shop')
    await game.shown('#shopgrid .tile')
    expect(outside('#shopgrid'), size).toEqual([])
  }
  await game.tap('#nav-home')
  await game.tap('#areachips [data-a=garten]')
  await game.tap('#areachips [data-garden-select]')
  await game.shown('#dlg .garden-tile')
  // The letters are still at 200% here, left so by the last turn of the loop.
  expect(outside('#dlg', '.garden-tile')).toEqual([])
})

test('a notice that is said again stands only once', async () => {
  await game.enter({ pets: [{ id: 'a', species: 'mopsi', name: 'Lotta', bondLvl: 1 }] })
  const { UI } = game.frame.contentWindow as unknown as { UI: { toast(message: string): void } }
  // Another message stands between the two equal ones, so comparing only with the latest notice
  // would not be enough.
  for (const message of ['Pssst!', 'Hallo!', 'Pssst!']) UI.toast(message)
  const shown = [...game.page().querySelectorAll('.toast')].map(({ textContent }) => textContent)
  expect(shown.filter(text => text === 'Pssst!')).toHaveLength(1)
})
