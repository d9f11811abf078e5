/*
 * Runs the studio in the real page and judges it by the pixels of its preview and by what it tells
 * the player. Drawing is asynchronous, so the tests wait for a result instead of a fixed time.
 */
import { expect, test } from 'vitest'
import { testGame } from '../surfaces/test-game'

const game = testGame()

test('the studio photographs the pet, and says honestly what became of the picture', async () => {
  await game.enter({})
  await game.press('#photobtn')
  const canvas = await game.shown<HTMLCanvasElement>('#photo-preview')
  const colours = () => {
    const { data } = canvas.getContext('2d')!.getImageData(0, 0, canvas.width, canvas.height)
    // Counts the different red values among 400 evenly spread pixels; an empty canvas has just
    // one.
    return new Set(Array.from({ length: 400 }, (_, i) => data[4 * Math.floor((i * data.length) / 1600)])).size
  }
  await game.until('a picture', () => canvas.width > 200 && colours() > 20)
  const saved: string[] = []
  const page = game.frame.contentWindow as unknown as { HTMLAnchorElement: typeof HTMLAnchorElement }
  // The frame has its own HTMLAnchorElement, so the click is replaced there; it notes the file
  // name instead of downloading.
  page.HTMLAnchorElement.prototype.click = function () {
    saved.push(this.download)
  }
  await game.press('#dlg .btn.mint')
  await game.until('the notice', () =>
    game.page().querySelector('#toasts')?.textContent?.includes('Foto heruntergeladen!'),
  )
  expect(saved).toHaveLength(1)
  expect(saved[0]).toMatch(/\.png$/)
})

test('in snow, the land on the picture is white', async () => {
  await game.enter({ wx: { k: 'snow', until: Date.now() + 1_800_000, at: Date.now() } })
  await game.press('#photobtn')
  const canvas = await game.shown<HTMLCanvasElement>('#photo-preview')
  await game.until('white ground', () => {
    const [r, g, b] = canvas.getContext('2d')!.getImageData(60, canvas.height - 400, 1, 1).data
    // The darkest channel must be bright as well, which an empty canvas, all zeros, can't meet.
    return Math.min(r, g, b) > 200
  })
})
