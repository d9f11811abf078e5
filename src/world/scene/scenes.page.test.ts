/*
 * Puts the painted scenes into a real document and asks the browser about them: which elements
 * arise, whether ids are unique, and where things lie on the screen. One state with five pets and
 * every building is made once and shared, so the tests set the window size, world and area they
 * need themselves. The last test also replaces the pets and the body of the page.
 */
import { beforeAll, expect, test } from 'vitest'
import { SPECIES } from '../../art/species'
import { SUN } from '../../sky/sun'
import { S, setState } from '../../state/game-state'
import { defaultState } from '../../state/load'
import type { PetRecord } from '../../state/records'
import { AREAS, GORDER, WORDER } from '../model/catalogue'
import { GEO } from '../model/geometry'
import { install } from '../model/migrations'
import { beginWorld, wstate } from '../model/world-state'
import { bgSVG, paintBg } from './backdrops'
import { svgWelt } from './layer-painting'
import { roomLayout } from './room-layout'

/**
 * If this went in unescaped, the parser would make an `img` element of it, which the tests can
 * then find.
 */
const EVIL = '"><img src=x onerror=alert(1)>'

/**
 * The index keeps the ids distinct although each carries the same bad text. Every second pet
 * sleeps, beginning with the second.
 */
const family = (count: number) =>
  Object.keys(SPECIES)
    .slice(0, count)
    .map((species, i) => ({
      id: `${EVIL}${i}`,
      name: EVIL,
      species,
      stage: 'adult',
      sleeping: i % 2 === 1,
      acc: [],
      narben: [],
      cle: 90,
    })) as unknown as PetRecord[]

// The default state has to be in place before pets and worlds are written into it.
beforeAll(() => {
  install()
  setState(defaultState())
  S.pets = family(5)
  for (const world of WORDER) {
    beginWorld(world)
    for (const building of GORDER) wstate()!.built[world][building] = 1
  }
})

function picture(world: string, area: string, hour: number): string {
  S.bg = world
  wstate()!.area = area as (typeof AREAS)[number]['id']
  // The hour must be faked before `SUN.upd` runs, since its result tells the painter whether it is
  // night.
  SUN._fake = hour
  return bgSVG(world, SUN.upd(true).night) + svgWelt()
}

const places = WORDER.flatMap(world => AREAS.map(({ id }) => [world, id] as const))

test.each([
  [412, 915],
  [800, 360],
  [1600, 900],
])('fifteen sound pictures on %i × %i', (width, height) => {
  GEO.mess(width, height)
  // Each place is painted by day and by night, as the two may differ in their markup.
  for (const [world, area] of places)
    for (const hour of [13, 23]) {
      const text = picture(world, area, hour)
      expect(text).not.toMatch(/NaN|undefined|Infinity/)
      const page = document.createElement('div')
      page.innerHTML = text
      expect(page.querySelector('img, script')).toBeNull()
      const ids = [...page.querySelectorAll('[id]')].map(({ id }) => id)
      // The difference is the number of repeated ids. A repeated one would make a `url(#…)`
      // reference pick the first element of that name, perhaps from another drawing.
      expect(ids.length - new Set(ids).size, `${world} ${area}: ${ids.join(' ')}`).toBe(0)
      expect(page.querySelector(`[data-area="${area}"]`), `${world} ${area}`).not.toBeNull()
    }
})

test('in every house the door is free, the picture hangs beside the windows and above the panel, beds keep their distance, and all of it is on the screen', () => {
  for (const [width, height] of [
    [320, 568],
    [412, 915],
    [800, 360],
  ]) {
    GEO.mess(width, height)
    for (const world of WORDER)
      for (const count of [1, 5, 8]) {
        S.bg = world
        const { anchors, door, box, floor, wall, windows } = roomLayout(count)
        const at = `${world} ${width}×${height} with ${count}`
        expect(door.y + door.h, at).toBeCloseTo(floor, 3)
        expect(door.x, at).toBeGreaterThanOrEqual(box.x)
        expect(door.x + door.w, at).toBeLessThanOrEqual(box.x + box.w)
        const { erinnerung: picture } = anchors
        // The hundredth of a unit allows for rounding in the sums.
        expect(picture.y + picture.h, at).toBeLessThanOrEqual(wall.ledge + 0.01)
        // Only the sides are compared: the picture must end before a window starts or begin after
        // it ends, whatever their heights.
        for (const { x, w } of windows)
          expect(picture.x + picture.w <= x || x + w <= picture.x, at).toBe(true)
        for (const [i, { footprint: a }] of anchors.beds.entries()) {
          expect(a.y, at).toBeGreaterThan(floor)
          expect(a.x >= box.x && a.x + a.w <= box.x + box.w, at).toBe(true)
          // Each pair is compared once, 28 pairs for eight beds. Two footprints are apart as soon
          // as one lies wholly left, right, above or below the other.
          for (const { footprint: b } of anchors.beds.slice(i + 1))
            expect(a.x + a.w <= b.x || b.x + b.w <= a.x || a.y + a.h <= b.y || b.y + b.h <= a.y, at).toBe(
              true,
            )
        }
      }
  }
})

test('the glow of a costume lies on the pet that sleeps in it', () => {
  GEO.mess(412, 915)
  S.bg = 'meadow'
  wstate()!.area = 'innen'
  S.pets = family(2)
  // Of two pets the second is the sleeper, so the costume goes to that one.
  S.pets[1].acc = ['skin_glut']
  document.documentElement.className = 'lamps-on'
  document.body.innerHTML = '<div id="bgart"></div><div id="glowfx"></div>'
  paintBg('meadow')
  const [glow, sleeper] = ['#glowfx g', '[data-bed-real-pet]'].map(selector =>
    document.querySelector(selector)!.getBoundingClientRect(),
  )
  // The upper left corners are compared; less than one sleeper's width apart counts as lying on
  // it.
  expect(Math.hypot(glow.x - sleeper.x, glow.y - sleeper.y)).toBeLessThan(sleeper.width)
})
