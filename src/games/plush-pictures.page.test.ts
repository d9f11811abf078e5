import { expect, test } from 'vitest'
import { plushPicture } from './plush-pictures'

test('no antler is cut', async () => {
  const paper = document.createElement('canvas').getContext('2d')!
  for (const species of ['quarzi', 'schlupfi']) {
    const picture = new Image()
    picture.src = plushPicture(species, 'happy')
    await picture.decode()
    paper.clearRect(0, 0, 300, 150)
    paper.drawImage(picture, 0, 0, 100, 127)
    const [top, middle] = [0, 80].map(y =>
      Math.max(...paper.getImageData(0, y, 100, 1).data.filter((_, i) => i % 4 === 3)),
    )
    // The light around them may reach further
    expect([top < 60, middle]).toEqual([true, 255])
  }
})
