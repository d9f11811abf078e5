/*
 * Drives the phone page in a test frame and presses what a player would press, from the gate
 * before the game to the dialog in the menu. The `update` parameter of each address picks how the
 * app answers: with an offer, with nothing, with an error or with a broken download. Consent is
 * stored before each test, because updater.ts begins no check by itself without it.
 */
import { beforeEach, expect, test } from 'vitest'
import { testGame, wait } from '../surfaces/test-game'

const game = testGame()
const allow = () =>
  localStorage.setItem('zibbo.autoCheck063', JSON.stringify({ schema: 1, choice: 'yes', at: '' }))

/** The notes of the installed version were read: else they come first. */
const READ = { presentation007: { lastSeenRelease: 'velmo:0.6.3' } }

/**
 * Matches only while the gate is open, so null here means closed or never built.
 */
const gate = '#pet-update-gate[open]'
/**
 * Gives an empty text for a missing element, so that a condition polled during a redraw stays
 * false instead of throwing.
 */
const words = (selector: string) => game.page().querySelector(selector)?.textContent ?? ''

beforeEach(allow)

test('a newer version waits before the game, is loaded when asked, and never keeps anybody out', async () => {
  await game.open('/phone.html?edition=velmo&update=yes')
  await game.shown(gate)
  expect(words(`${gate} [data-part=version]`)).toBe('Version 0.7.0')
  await game.press(`${gate} [data-part=notes]`)
  await game.shown('#pet-update-notes[open]')
  expect(words('#pet-update-notes li')).toBe('Bienen besuchen deine Blumen.')
  await game.press('#pet-update-notes .btn')
  await game.press(`${gate} [data-part=act]`)
  // The page learns of the end by polling, every 750 ms while the app is busy, so the message is
  // waited for.
  await game.until('the end of the download', () => /bereit/.test(words(`${gate} [data-part=message]`)))
  await game.press(`${gate} [data-part=play]`)
  await game.press('#title-start')
  await game.shown('[data-profile-slot="0"]')
})

test('an offer waits for the end of a game, comes under no finger, and stays away once it was put off', async () => {
  const address = '/phone.html?edition=velmo&update=yes'
  await game.enter(READ, address)
  await game.press('#nav-games')
  await game.press('[data-game=fruit]')
  await game.press('#g-start')
  // Longer than the 600 ms before the first check and several polls, so a gate that ignored the
  // running round would have time to open.
  await wait(3000)
  expect(game.page().querySelector(gate)).toBeNull()
  await game.press('#g-quit')
  await game.press('#dlg .btn.danger')
  const download = await game.shown(`${gate} [data-part=act]`)
  // Looked at as soon as the button appears, when a finger from the dialog before could still land
  // on it.
  expect(download.classList).toContain('resting')
  await game.press(`${gate} [data-part=play]`)
  // The page is entered again with the same offer: pressing play above must have been remembered.
  await game.enter(READ, address)
  await wait(3500)
  expect(game.page().querySelector(gate)).toBeNull()
})

test.each(['full', 'cut'])('a download that ends halfway (%s) can be tried again or left', async answer => {
  await game.open(`/phone.html?edition=velmo&update=${answer}`)
  await game.press(`${gate} [data-part=act]`)
  // One button serves all steps and its label tells which is due: after a failure it checks again,
  // and only then offers the download anew.
  await game.until('the failure', () => words(`${gate} [data-part=act]`) === 'Erneut prüfen')
  await game.press(`${gate} [data-part=act]`)
  await game.until('the offer', () => words(`${gate} [data-part=act]`) === 'Download')
  await game.press(`${gate} [data-part=play]`)
  await game.press('#title-start')
})

test.each(['', 'error'])('without a newer version (%s) the player notices nothing', async answer => {
  await game.open(`/phone.html?edition=velmo&update=${answer}`)
  await game.until('the games', () => 'VelmoUpdater004' in game.frame.contentWindow!)
  // Leaves room for the check after 600 ms and the second look 250 ms later, 850 ms together,
  // before the absence counts.
  await new Promise(resolve => setTimeout(resolve, 1500))
  // Without `[open]`, so a gate that was built but kept closed fails too.
  expect(game.page().querySelector('#pet-update-gate')).toBeNull()
})

test('who loads an update by keyboard stays at the same button while it comes', async () => {
  await game.enter(READ, '/phone.html?edition=velmo&update=yes')
  await game.press(`${gate} [data-part=play]`)
  const { VelmoUpdater004 } = game.frame.contentWindow as unknown as { VelmoUpdater004: { open(): void } }
  VelmoUpdater004.open()
  const [body, first] = ['#velmo-update-dialog-body', '#velmo-update-dialog-body [data-act]']
  await game.tap(first)
  await game.until('the download', () => words(first) === 'Download abbrechen')
  game.page().querySelector<HTMLElement>(first)!.focus()
  // Matches 40 % to 90 % but not 100 %, so the dialog has shown progress while the download still
  // runs. Had a redraw replaced the button, the focus would have been lost by now.
  await game.until('some progress', () => /[4-9]0 %/.test(words(body)))
  expect(game.page().activeElement?.textContent).toBe('Download abbrechen')
})

test('the way to an update says where it leads', async () => {
  await game.enter(READ, '/phone.html?edition=velmo&update=yes')
  // Puts the gate off first: the hint in the menu has to outlast that.
  await game.press(`${gate} [data-part=play]`)
  expect(game.page().querySelector('#nav-more')?.ariaLabel).toBe('Mehr. Update verfügbar!')
})
