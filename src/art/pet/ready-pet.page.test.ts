import { beforeAll, expect, test } from 'vitest'
import * as allPictures from '../painted/all-pictures'
import * as pictures from '../painted/pictures'
import { petSVG } from './pet'
import { readyPet, wearReady } from './ready-pet'

beforeAll(() => {
  allPictures.install()
  pictures.install()
})

test.each([
  ['mopsi', 'ballon'],
  ['mopsi', 'angel'],
  ['boo', 'ballon'],
])('what %s holds stands whole in its ready image: %s', async (species, held) => {
  document.body.innerHTML = `<div style="width:200px">${petSVG({ species, stage: 'adult', acc: [held], uid: 'whole' })}</div>`
  const drawing = document.querySelector('svg')!
  await readyPet(drawing)
  expect(wearReady(drawing)).toBe(true)
  const image = document.querySelector('#whole-handacc > .ready')!.getBoundingClientRect()
  const drawn = document.querySelector('#whole-handacc > g')!.getBoundingClientRect()
  for (const side of ['left', 'top', 'right', 'bottom'] as const)
    expect(Math.abs(image[side] - drawn[side]), side).toBeLessThan(5)
})
