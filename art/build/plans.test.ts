/*
 * Runs plans from drawing to encoded image with plain boxes on a 200 × 200 canvas, then checks
 * catalogue rows and, in some tests, pixels decoded from the file. The boxes have known edges, so
 * the expected numbers follow from scale, margins and cell size. The last test feeds a land
 * drawing straight to skylineOf.
 */
import sharp from 'sharp'
import { expect, test } from 'vitest'
import { Picture, rounded } from '../kit'
import { exact, film, frames, prop, sheet } from './plans'
import { painted, rasterise, skylineOf } from './raster'

const box = (x: number, y: number, w: number, h: number) => () => {
  const p = new Picture(200, 200)
  p.fill(rounded([x, y, w, h], 0), '#884422')
  return p
}

const make = (plan: ReturnType<typeof prop>, id = 'deco-box') =>
  plan.make(
    id,
    plan.draws.map(draw => draw()),
  )

async function decoded(bytes: Buffer) {
  const { data, info } = await sharp(bytes).ensureAlpha().raw().toBuffer({ resolveWithObject: true })
  return { data, width: info.width, height: info.height }
}

test('a prop fills its margins and stands on the foot line, wherever it was drawn', async () => {
  const { rows, files } = await make(prop(box(30, 10, 100, 40), 50, 40))
  // 50 × 6 + 2 × 16 = 332 and 40 × 6 + 32 = 272. The box is scaled by min(299 / 100, 239 / 40) =
  // 2.99, so its width is the limit, and its foot lands on 272 − 16 = 256.
  expect(rows[0]).toMatchObject({ width: 332, height: 272, paintRect: [16, 16, 300, 240] })
  const [x0, y0, x1, y1] = painted(await decoded(files[0].bytes))
  expect(y1).toBe(256)
  expect(x1 - x0).toBeGreaterThan(296)
  expect((x1 - x0) / (y1 - y0)).toBeCloseTo(2.5, 1)
})

test('all frames of an atlas keep one scale and one foot line', async () => {
  const { rows } = await make(frames([box(80, 150, 40, 20), box(50, 20, 100, 150)]))
  const { cells, columns } = rows[0].atlas!
  expect(columns).toBe(2)
  expect(cells.map(cell => cell.readyRect)).toEqual([
    [0, 0, 256, 256],
    [256, 0, 256, 256],
  ])
  expect(cells.map(cell => cell.readyAnchor[1])).toEqual([240, 240])
  // The taller second box sets the scale for both, 223 / 150 ≈ 1.49; rounding to whole pixels
  // needs the tolerance.
  const [small, large] = cells.map(({ paintedBounds: [x0, , x1] }) => x1 - x0)
  expect(Math.abs(large / small - 2.5)).toBeLessThan(0.1)
})

test('in a film nothing moves but what was drawn elsewhere', async () => {
  const { rows, files } = await make(film([box(0, 100, 100, 100), box(50, 0, 100, 100)], 64))
  expect(rows[0]).toMatchObject({ width: 128, height: 64, atlas: { columns: 2, rows: 1 } })
  // Scaled by 64 / 200, the second box spans 16 to 48 in a frame that starts at 64, hence the
  // right edge at 112.
  expect(painted(await decoded(files[0].bytes))).toEqual([0, 0, 112, 64])
})

test('pictures of a sheet know their cell, their painted part and their foot', async () => {
  const draw = box(0, 50, 200, 100)
  const { rows } = await make(
    sheet({
      'building-x-shop': { draw, at: [1, 0], exact: true },
      'building-x-lager': { draw, at: [1, 2], exact: true, open: true },
      'garden-bed-x': { draw, at: [2, 3], exact: true, lies: true },
    }),
  )
  // At 256 / 200 the box covers y 64 to 192 of its cell; row 3 begins at 768, hence 832.
  expect(rows.map(row => row.paintRect)).toEqual([[256, 64, 256, 128], undefined, [512, 832, 256, 128]])
  expect(rows.map(row => row.readyAnchor)).toEqual([
    [128, 192],
    [128, 192],
    [128, 128],
  ])
  expect(new Set(rows.map(row => row.file)).size).toBe(1)
})

test('the same drawing gives the same file', async () => {
  const [first, second] = await Promise.all([1, 2].map(() => make(exact(box(20, 20, 160, 160)))))
  expect(first.files[0].name).toBe(second.files[0].name)
})

test('the skyline is where the land begins, not where a cloud or the grain lies', async () => {
  const p = new Picture(330, 100)
  p.wash('#88bbdd')
  p.endSky()
  p.fill('M0 40H165V60H330V100H0Z', '#447755')
  p.endLand()
  p.wash('#ffffff')
  const line = skylineOf(await rasterise(p.toString('land')))
  // Column 12 samples x = 123 and column 20 x = 206, on either side of the step at 165. A wash
  // counted as land would give 0 instead.
  expect([line[0], line[12], line[20], line[32]]).toEqual([0.4, 0.4, 0.6, 0.6])
})
