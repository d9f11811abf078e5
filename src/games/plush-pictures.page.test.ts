import { expect, test } from 'vitest'
import { type PlushPose, plushPicture } from './plush-pictures'

const paper = document.createElement('canvas').getContext('2d')!

/** How much is painted at the strongest place of a part of the picture, which is 100 × 100. */
const painted = (x: number, y: number, width: number, height: number) =>
  Math.max(...paper.getImageData(x, y, width, height).data.filter((_, i) => i % 4 === 3))

async function draw(species: string, pose: PlushPose): Promise<void> {
  const picture = new Image()
  picture.src = plushPicture(species, pose)
  await picture.decode()
  paper.clearRect(0, 0, 100, 100)
  paper.drawImage(picture, 0, 0, 100, 100)
  expect(painted(0, 0, 100, 100)).toBe(255)
}

test('no antler is cut, and no wing on a card', async () => {
  // The light around them may reach further
  const faint = 60
  for (const species of ['quarzi', 'schlupfi']) {
    await draw(species, 'happy')
    expect(painted(0, 0, 100, 1)).toBeLessThan(faint)
    await draw(species, 'card')
    expect(painted(0, 0, 100, 1)).toBeLessThan(faint)
    expect(painted(0, 0, 1, 100)).toBeLessThan(faint)
    expect(painted(99, 0, 1, 100)).toBeLessThan(faint)
  }
})
