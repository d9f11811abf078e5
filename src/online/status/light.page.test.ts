/*
 * Opens the game in a frame, feeds it made-up status documents through inject and reads what the
 * light, the banner and the sheet then show. inject accepts, refreshes and draws before it
 * returns, so expectations right after tell need no waiting; opening and closing a sheet does. The
 * tests follow a notice through its life, close the sheet over the title in two ways and measure
 * the layout on a small screen.
 */
import { expect, test } from 'vitest'
import { testGame } from '../../surfaces/test-game'
import type { published } from './server-status'

const game = testGame()

const light = () => (game.frame.contentWindow as unknown as typeof published).PetServerStatus06
const text = (selector: string) => game.page().querySelector(selector)?.textContent ?? ''
/**
 * The milliseconds are cut off because parseStatus takes whole seconds only.
 */
const stamp = (minutes: number) => new Date(Date.now() + minutes * 60_000).toISOString().replace(/\.\d+/, '')

function tell(more: object): void {
  const body = {
    schema: 1,
    productId: 'zibbo',
    generatedAt: stamp(0),
    state: 'open',
    reason: null,
    window: null,
    lastMaintenance: null,
    ...more,
  }
  light().inject({ ok: true, status: 200, body: JSON.stringify(body) })
}

/**
 * One character 32 times passes as an id if it is a digit or a letter from a to f. The same id in
 * several calls means the same announcement.
 */
const repairs = (from: number, to: number, id = 'a') => {
  const times = { announcedAt: stamp(-60), startsAt: stamp(from), endsAt: stamp(to) }
  return { window: { id: id.repeat(32), purpose: 'update', ...times } }
}

test('repairs are announced, can be put aside, and come to mind once more', async () => {
  await game.enter({}, '/index.html')
  await game.shown('#srvchip06')
  tell(repairs(20, 40))
  // The stamp lies up to a second short of 20 minutes, and rounding up makes 20 of it again.
  expect(text('#srvbanner06')).toContain('Noch 20 Min.')
  await game.press('#srvbanner06 button')
  expect(text('#srvbanner06')).toBe('')
  // The same id, now within the last five minutes: the notice that was put aside has to return.
  tell(repairs(4, 24))
  expect(text('#srvbanner06')).toContain('Noch 4 Min.')
  await game.press('#srvbanner06 button')
  tell(repairs(3, 23))
  // It has returned once already, so at 3 minutes it stays away. The empty dialog shows that the
  // close button didn't open the sheet as well.
  expect([text('#srvbanner06'), text('#dlg')]).toEqual(['', ''])
  tell({ ...repairs(-5, 25), state: 'maintenance' })
  expect(text('#srvbanner06')).toContain('Wartung läuft')
  expect(game.page().querySelector('#srvbanner06 button')).toBe(null)

  await game.press('#srvbanner06')
  expect(text('#dlg')).toContain('nichts geht verloren')
  await game.press('.srv-close')
  await game.dialogGone()

  // One follows the other while nobody looks
  for (const endedAt of [stamp(-5), stamp(-1)])
    tell({ lastMaintenance: { startedAt: stamp(-9), endedAt, reason: 'deploy', overrun: false } })
  // Both notices have the same words but different keys. A button left over from the first would
  // hide the wrong key, and the banner would stay.
  await game.press('#srvbanner06 button')
  expect(text('#srvbanner06')).toBe('')

  await game.press('#srvchip06')
  // The sheet is open at this moment, and its text has to change with the new document.
  tell({})
  expect([text('.srv-state b'), text('#srvbanner06')]).toEqual(['Online', ''])
  await game.press('.srv-close')
  await game.dialogGone()
})

test('on the title the light says how the server is, too', async () => {
  await game.open('/index.html')
  await game.press('#srvtitle06')
  await game.shown('.srv-sheet')
  expect(text('.srv-sheet')).toContain('Serverstatus')
  await game.press('.srv-sheet .srv-close')
  const gone = () => game.until('the title', () => !game.page().querySelector('.srv-sheet'))
  await gone()
  await game.press('#srvtitle06')
  await game.shown('.srv-sheet')
  ;(game.frame.contentWindow as unknown as { __handleBack(): boolean }).__handleBack()
  await gone()
  // Back may take away the sheet only, not the title under it.
  await game.shown('#welcome007')
})

test('on the smallest lying phone the light breaks no row, so that nothing moves under a finger', async () => {
  Object.assign(game.frame.style, { width: '568px', height: '320px' })
  await game.enter({ coins: 12_345, stars: 123, marken: 45 }, '/index.html')
  const light = await game.shown('#srvchip06')
  const coins = await game.shown('#chip-coins')
  expect(light.getBoundingClientRect().top).toBe(coins.getBoundingClientRect().top)
})
