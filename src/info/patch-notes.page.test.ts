/*
 * Plays the patch notes through in a test game: the dialog that opens by itself, the way to an
 * older release, the stored mark, and the row without its badge. A second test enters without the
 * phone page and expects no row.
 */
import { expect, test } from 'vitest'
import type { GameState } from '../state/game-state'
import { testGame } from '../surfaces/test-game'

const game = testGame()
const words = (selector: string) => game.page().querySelector(selector)?.textContent ?? ''

test('a new release tells of itself once, after everything else, and stays to be read again', async () => {
  // An empty `presentation007` holds no seen release, so the notes count as unread.
  await game.enter({ presentation007: {} }, '/phone.html')
  const page = game.frame.contentWindow as unknown as { S: GameState }
  await game.shown('#dlg .notes007')
  expect(words('#dlg h2')).toBe('Patchnotes · 0.6.3')
  // The first button leads to the release before, the last one closes.
  await game.press('#dlg .dlg-btns :first-child')
  await game.until('the release before', () => words('#dlg h2') === 'Patchnotes · 0.6.2')
  await game.press('#dlg .dlg-btns :last-child')
  await game.until('the mark', () => page.S.presentation007?.lastSeenRelease === 'live:0.6.3')
  await game.tap('#nav-more')
  expect(words('#patchnotes007')).toMatch(/^Patchnotes/)
  expect(words('#patchnotes007')).not.toContain('Neu')
  // Longer than the 400 ms wait of the dialog, so a second opening would show up here.
  await new Promise(resolve => setTimeout(resolve, 1000))
  await game.dialogGone()
})

test('a browser knows no release and shows no notes', async () => {
  await game.enter({ presentation007: {} })
  await game.tap('#nav-more')
  // Waits for the settings, so that the row is missed where it could stand.
  await game.shown('[data-p=settings]')
  expect(game.page().querySelector('#patchnotes007')).toBeNull()
})
