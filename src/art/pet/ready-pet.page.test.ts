/*
 * Draws pets into a real page, has `readyPet` paint their still parts as images, lets `wearReady`
 * put these on, and then looks at what stands in the page. The two calls need this order, since
 * `wearReady` only lays on images that are painted already. Every pet stands in a box 200px wide,
 * because both functions give up on a drawing without a width.
 */
import { beforeAll, expect, test, vi } from 'vitest'
import { combatRigPose } from '../../games/combat/poses'
import * as allPictures from '../painted/all-pictures'
import * as pictures from '../painted/pictures'
import { petSVG } from './pet'
import { readyPet, wearReady } from './ready-pet'
import '../../companion/pet.css'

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
  // True only if not a single picture of the drawing lacks its images.
  expect(wearReady(drawing)).toBe(true)
  const image = document.querySelector('#whole-handacc > .ready')!.getBoundingClientRect()
  const drawn = document.querySelector('#whole-handacc > g')!.getBoundingClientRect()
  for (const side of ['left', 'top', 'right', 'bottom'] as const)
    expect(Math.abs(image[side] - drawn[side]), side).toBeLessThan(5)
})

test('images are whole when the pet outside the game changes its mood or turns around meanwhile', async () => {
  const draw = (emotion: string) => {
    document.body.innerHTML = `<div id="buddy" style="width:200px">${petSVG({ species: 'schlupfi', stage: 'adult', emotion, uid: 'bud' })}</div>`
    return document.querySelector('svg')!
  }
  const wing = () => document.querySelector('#bud-wingLg .ready')!.getBoundingClientRect().width
  const painted = readyPet(draw('neutral'))
  // Replaces the first drawing while its images are still being painted. That works because
  // `paint` measures all boxes before its first `await`.
  const drawing = draw('happy')
  await painted
  wearReady(drawing)
  expect(wing()).toBeGreaterThan(30)
  await readyPet(drawing, true)
  wearReady(drawing, true)
  expect(wing()).toBeGreaterThan(30)
})

test('a pose dresses a fighter, and leaves the pet at home as the hour lights it', async () => {
  const drawing = (uid: string) =>
    `<div style="width:200px">${petSVG({ species: 'mopsi', stage: 'adult', emotion: 'neutral', uid })}</div>`
  document.body.innerHTML = drawing('hm') + drawing('ar0')
  for (const uid of ['hm', 'ar0']) combatRigPose(document.body, uid, 'heal')
  // Nothing here hands back a promise to wait for, so the page is asked until the fighter wears an
  // image. Only then does it mean something that the other pet wears none.
  await vi.waitFor(() => expect(document.querySelector('#ar0-rig .ready')).not.toBeNull(), 5000)
  expect(document.querySelector('#hm-rig .ready')).toBeNull()
})

test('two pets of a kind that take turns are both seen', async () => {
  const places = [[], ['bow']].map(acc => {
    const place = document.createElement('div')
    place.style.width = '200px'
    // With the same `uid`, equal parts have equal markup, so both pets can ask for the same image
    // elements. An element has one place only: what the second pet puts on leaves the first, whose
    // own paths must then show again.
    place.innerHTML = petSVG({ species: 'mopsi', stage: 'adult', emotion: 'happy', acc, uid: 'ar1' })
    return place
  })
  for (const place of places) {
    document.body.replaceChildren(place)
    const drawing = place.querySelector('svg')!
    await readyPet(drawing)
    wearReady(drawing)
  }
  for (const place of places)
    expect(place.querySelector('[id$="-bodyg"] > :is(.ready, path:not([visibility]))')).not.toBeNull()
})
