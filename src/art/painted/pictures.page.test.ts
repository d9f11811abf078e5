/*
 * Runs the picture code in a page with a DOM, a canvas and image files to load. The image cache
 * and the lists of used and failed names last as long as the page, so the tests share them. A test
 * that expects a picture not to be loaded yet needs an id that no earlier test has loaded.
 */
import { beforeAll, expect, test } from 'vitest'
import { install } from './all-pictures'
import { PetArtData } from './catalogue'
import { PetArt } from './pictures'

beforeAll(install)

const draw = (markup: string) => {
  const box = document.createElement('div')
  box.innerHTML = `<svg viewBox="0 0 100 100" width="100" height="100">${markup}</svg>`
  document.body.append(box)
  return box
}

test('a picture fills its box as asked, and shows only the asked frame', () => {
  const growing = 'garden-apple-growth-atlas'
  const { width, height } = PetArt.record(growing)!
  const box = draw(PetArt.svg(growing, 10, 20, 40, 40, { frame: 2 }))
  const image = box.querySelector('image')!
  // The atlas has five columns, so one frame is a fifth of the width and is scaled to 40. Frame 2
  // then lies 80 to the left; the box's own x of 10 is carried by the pattern.
  const k = 40 / (width / 5)
  expect(Number(image.getAttribute('x'))).toBeCloseTo(-2 * 40, 3)
  expect(Number(image.getAttribute('width'))).toBeCloseTo(width * k, 3)
  expect(Number(image.getAttribute('height'))).toBeCloseTo(height * k, 3)
  const crop = box.querySelector('[data-art-crop]')!
  expect([crop.getAttribute('width'), crop.getAttribute('height')].map(Number)).toEqual([40, 40])
})

test.each([
  ['none', 40, 80],
  ['meet', 40, 60],
  ['slice', 53.33, 80],
])('%s keeps its promise about the shape', (fit, w, h) => {
  const { width, height } = PetArt.record('background-insel')!
  expect(width / height).toBeCloseTo(2 / 3, 2)
  const crop = draw(PetArt.svg('background-insel', 0, 0, 40, 80, { fit })).querySelector('[data-art-crop]')!
  expect(Number(crop.getAttribute('width'))).toBeCloseTo(w, 1)
  expect(Number(crop.getAttribute('height'))).toBeCloseTo(h, 1)
})

test('unknown and hostile names give nothing', () => {
  for (const name of ['nobody', '__proto__', 'constructor', '"><script>']) {
    expect(PetArt.record(name)).toBeNull()
    expect(PetArt.svg(name, 0, 0, 1, 1)).toBe('')
    expect(PetArt.item(name)).toBe('')
    expect(PetArt.url(name)).toBe('')
  }
  // Of the calls above, only `svg` records a failure.
  expect(PetArt.diagnostics().failed).toContain('nobody')
})

test('a canvas gets its picture once the file is there', async () => {
  const canvas = document.createElement('canvas')
  const ctx = canvas.getContext('2d')!
  // This refused call already starts the loading, and `load` below joins it.
  expect(PetArt.draw(ctx, 'deco-gnom', 0, 0, 60, 60)).toBe(false)
  expect(await PetArt.load('deco-gnom')).toBeTruthy()
  expect(PetArt.draw(ctx, 'deco-gnom', 0, 0, 60, 60)).toBe(true)
  expect(ctx.getImageData(30, 40, 1, 1).data[3]).toBeGreaterThan(0)
})

test('an exported picture carries its images itself', async () => {
  const text = await PetArt.inline(PetArt.svg('deco-gnom', 0, 0, 60, 60))
  expect(text).toContain('href="data:image/webp;base64,')
  expect(text).not.toContain('art_')
})

test('pictures that share a file load it once', async () => {
  const [house, shop] = ['building-dorf-haus', 'building-dorf-shop']
  // Earlier tests have loaded images too, so only the difference counts.
  const before = PetArt.diagnostics().images
  expect(PetArt.load(house)).toBe(PetArt.load(shop))
  await PetArt.load(shop)
  const { images, requested } = PetArt.diagnostics()
  expect(images).toBe(before + 1)
  expect(requested).toEqual(expect.arrayContaining([house, shop]))
  expect(PetArt.image(house)).toBe(PetArt.image(shop))
})

test('a file that is missing is asked for once, and leaves the drawing to the caller', async () => {
  // The name must match the pattern that `inline` searches for, or the export would skip it
  // instead of failing.
  const row = { ...PetArt.record('deco-gnom')!, id: 'deco-lost', file: `art_${'0'.repeat(24)}.webp` }
  Object.assign(PetArtData.assets, { 'deco-lost': row })
  const first = PetArt.load('deco-lost')
  expect(await first).toBeNull()
  // The failed promise stays cached under its file, so there is no second attempt.
  expect(PetArt.load('deco-lost')).toBe(first)
  expect(PetArt.diagnostics().failed).toContain('deco-lost')
  const ctx = document.createElement('canvas').getContext('2d')!
  expect(PetArt.cover(ctx, 'deco-lost', 0, 0, 9, 9)).toBe(false)
  await expect(PetArt.inline(PetArt.svg('deco-lost', 0, 0, 9, 9))).rejects.toThrow('ART_EXPORT_MISSING')
})

test.each([
  ['beyond the last', 99, 1],
  ['before the first', -3, 0],
  ['between two', 1.9, 1],
])('a frame %s is the nearest one', (_, frame, column) => {
  // The frame is rounded down, then limited to the two that exist: 1.9 becomes 1, and so does 99.
  expect(PetArt.frameRect('garden-signature-meadow', frame)).toEqual([column * 256, 0, 256, 256])
})
