/*
 * Renders pets in a real browser and checks the painted colours, because light and gold come about
 * only when gradients, patterns and pictures are composed. Each check draws a pet, averages small
 * rectangles of it and compares the channels or the sums.
 */
import { beforeAll, expect, test } from 'vitest'
import * as allPictures from '../painted/all-pictures'
import * as pictures from '../painted/pictures'
import { SPECIES_IDS } from '../species'
import { litForMirror } from './mirror'
import { petSVG } from './pet'

beforeAll(() => {
  allPictures.install()
  pictures.install()
})

/** The mean colour of a part of the drawing: x, y, width and height in its units. */
async function colour(drawing: string, ...part: [number, number, number, number]): Promise<number[]> {
  const image = new Image()
  // The canvas has the same 200 x 215 size, so a drawing unit is one pixel and `part` can be given
  // in either.
  const whole = drawing.replace('<svg ', '<svg width="200" height="215" ')
  image.src = `data:image/svg+xml,${encodeURIComponent(await pictures.PetArt.inline(whole))}`
  await image.decode()
  const ctx = new OffscreenCanvas(200, 215).getContext('2d')!
  ctx.drawImage(image, 0, 0)
  const { data } = ctx.getImageData(...part)
  // Alpha is skipped, but transparent pixels still count, as black.
  return [0, 1, 2].map(
    i => data.filter((_, at) => at % 4 === i).reduce((sum, value) => sum + value, 0) / (data.length / 4),
  )
}

const light = (rgb: number[]) => rgb[0] + rgb[1] + rgb[2]

test.each(['mopsi', 'zahni', 'boo', 'vulki'])(
  '%s is lit from the left, and in a mirror from the right',
  async species => {
    const drawing = petSVG({ species, stage: 'adult', uid: 'lit' })
    const sides = async (pet: string) => {
      // The two patches mirror each other about x = 100: 60 to 72 and 128 to 140.
      const [left, right] = [await colour(pet, 60, 100, 12, 16), await colour(pet, 128, 100, 12, 16)]
      return light(left) - light(right)
    }
    expect(await sides(drawing)).toBeGreaterThan(12)
    expect(await sides(litForMirror(drawing))).toBeLessThan(-12)
  },
)

test('every golden pet is golden', async () => {
  for (const species of SPECIES_IDS) {
    const [r, g, b] = await colour(
      petSVG({ species, stage: 'adult', gold: true, uid: 'gold' }),
      70,
      138,
      60,
      14,
    )
    expect(r, species).toBeGreaterThan(g + 15)
    expect(g, species).toBeGreaterThan(b + 15)
  }
})
