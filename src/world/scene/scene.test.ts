/*
 * Calls the scene painters for worlds, areas, window sizes and pets, and inspects the markup
 * strings they return, with no page involved. The installs run once as the module loads. Before
 * each test the window, the hour and the state go back to the meadow's yard at 13 o'clock with one
 * pet, so a test may change them freely. The tests about free ground and the storage also read
 * what painting leaves behind or what single drawers return.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { install as installAllPictures } from '../../art/painted/all-pictures'
import { install as installPictures } from '../../art/painted/pictures'
import { SUN } from '../../sky/sun'
import { S, setState } from '../../state/game-state'
import type { PetRecord } from '../../state/records'
import { type AreaId, GORDER, WORDER } from '../model/catalogue'
import { GEO } from '../model/geometry'
import { install as installMigrations } from '../model/migrations'
import { beginWorld, wstate } from '../model/world-state'
import { bgSVG } from './backdrops'
import { WELTBAU } from './drawers'
import { svgWelt } from './layer-painting'
import { plot } from './painted-layers'
import { roomLayout } from './room-layout'
import { isFreeGround, szene } from './scene'

installAllPictures()
installPictures()
installMigrations()

/**
 * The fields in `more` are spread last and so win over the defaults. The cast is needed because
 * only a part of a pet's record is filled in.
 */
const pet = (id: string, more: object = {}) =>
  ({
    id,
    name: id,
    species: 'mopsi',
    stage: 'adult',
    acc: [],
    narben: [],
    cle: 90,
    ...more,
  }) as unknown as PetRecord

const PLACES = WORDER.flatMap(world =>
  (['hof', 'garten', 'innen'] as const).map((area): [string, AreaId] => [world, area]),
)

/**
 * The state has to be set before `beginWorld`, and only then is `wstate()` taken to exist. Every
 * building gets level 1, so no picture lacks one for being unbuilt.
 */
function visit(world: string, area: AreaId, pets: PetRecord[] = [pet('a')]): void {
  setState({ bg: world, owned: {}, pets, activeIdx: 0 } as never)
  beginWorld(world)
  const w = wstate()!
  for (const building of GORDER) w.built[world][building] = 1
  w.area = area
}

// `GEO` and `SUN` are shared by the whole module, so a test that turns the screen would otherwise
// change the next one.
beforeEach(() => {
  GEO.mess(412, 915)
  SUN._fake = 13
  visit('meadow', 'hof')
})

test.each(PLACES)('%s, %s: one whole picture, with every painting there is', (world, area) => {
  // Odd places sleep: of the five, p1 and p3.
  const family = Array.from({ length: 5 }, (_, i) => pet(`p${i}`, { sleeping: i % 2 === 1 }))
  visit(world, area, family)
  const picture = bgSVG(world, false)
  expect(picture.slice(0, 200)).toContain(`viewBox="${GEO.vb()}"`)
  expect(picture.match(/<svg /g)).toHaveLength(picture.match(/<\/svg>/g)!.length)
  // The thirty characters before the bad word are matched too, so a failure shows where it stands.
  expect((picture + svgWelt()).match(/.{30}(?:undefined|NaN|null)/)).toBeNull()
  const paintings = new Set([...(picture + svgWelt()).matchAll(/data-art="([^"]+)"/g)].map(([, id]) => id))
  const expected = {
    hof: [`background-${world}`, `world-hero-${world}`, `building-${world}-haus`, `building-${world}-spiel`],
    garten: [`garden-background-${world}`, 'garden-bed-common044', `building-${world}-werk`],
    innen: [`interior-background-${world}`, `interior-${world}-sofa`, `interior-${world}-standardbett`],
  }[area]
  // Other paintings may be there as well; only a missing one fails.
  expect([...paintings]).toEqual(expect.arrayContaining(expected))
})

test('nothing that a save holds can put its own marks into the page', () => {
  // The quote and the bracket would end an attribute and its tag if the text went in unescaped.
  const evil = '"><script>x</script>'
  visit('meadow', 'innen', [
    pet(evil, { name: evil, sleeping: true, form: evil, bedSkin: evil, bedId: evil }),
  ])
  // A second, harmless pet becomes the active one, so the first is painted as a mere sleeper of
  // the house.
  S.pets.push(pet('b'))
  S.activeIdx = 1
  // `__proto__` and `constructor` are found on any plain object, so a careless lookup by world
  // would return something that is no world.
  for (const id of [evil, '__proto__', 'constructor', 'lava', '']) {
    S.bg = id
    for (const area of ['hof', 'garten', 'innen'] as const) {
      wstate()!.area = area
      expect(bgSVG(id, true).includes('<script'), `${id} ${area}`).toBe(false)
    }
  }
})

test('the ground is taken where something stands, and free everywhere else', () => {
  // The returned picture is not needed here: painting it is what fills the list of taken ground.
  szene('meadow', 'hof')
  // The foot of the house, a stone of the path, the open meadow
  expect([isFreeGround(122, 455), isFreeGround(200, 742), isFreeGround(220, 640)]).toEqual([
    false,
    false,
    true,
  ])
  wstate()!.area = 'garten'
  szene('meadow', 'garten')
  // The same two points are free in the garden, which shows that the yard's house and stones were
  // forgotten.
  expect([isFreeGround(122, 455), isFreeGround(200, 742)]).toEqual([true, true])
  wstate()!.area = 'innen'
  szene('meadow', 'innen')
  const { floor } = roomLayout(1)
  // The wall is taken down to the floor line but not on it, because the edges of an area do not
  // count.
  expect([isFreeGround(200, floor), isFreeGround(200, floor - 1)]).toEqual([true, false])
})

test('held sideways, the painted land keeps its place and goes on at both sides', () => {
  GEO.mess(844, 390)
  const picture = szene('bucht', 'hof')
  // One copy in the middle and one at each side; upright, a single copy is enough.
  expect(picture.match(/data-art="background-bucht"/g)).toHaveLength(3)
  expect(picture.includes('data-sky-drop="0"')).toBe(true)
  GEO.mess(390, 844)
  expect(szene('bucht', 'hof').match(/data-art="background-bucht"/g)).toHaveLength(1)
})

test('players who ask for less motion see a still room', () => {
  vi.stubGlobal('matchMedia', () => ({ matches: true }))
  visit('meadow', 'innen', [pet('a'), pet('b', { sleeping: true, gold: true })])
  const scene = szene('meadow', 'innen')
  // With the stub gone the same room is painted again and must move, so the first check cannot
  // pass merely because nothing there is animated.
  vi.unstubAllGlobals()
  expect(scene.includes('<animate')).toBe(false)
  expect(scene.includes('class="w6doorleaf" style="transition-duration:0s !important')).toBe(true)
  expect(szene('meadow', 'innen').includes('<animate')).toBe(true)
})

test('at most eight beds stand in the house, and a sleeper lies in its own', () => {
  const family = Array.from({ length: 9 }, (_, i) => pet(`p${i}`, { sleeping: i === 3 }))
  visit('insel', 'innen', family)
  const scene = szene('insel', 'innen')
  expect(scene.match(/class="w6bed"/g)).toHaveLength(8)
  // The pattern wants a name of at least one character, so only p3, the one sleeper among nine,
  // may turn up.
  expect(scene.match(/data-bed-occupant="[^"]+"/g)).toEqual(['data-bed-occupant="p3"'])
  expect(scene.match(/data-window-weather="\d"/g)).toHaveLength(2)
  // Unless it sleeps on a trip
  S.exp = { petId: 'p3', dest: 'forest', start: 0, dur: 1 }
  expect(szene('insel', 'innen')).not.toContain('data-bed-occupant')
})

test('each level of the storage has its own picture', () => {
  const pictureAt = (world: string, level: number) => {
    visit(world, 'garten')
    wstate()!.built[world].lager = level
    // A level counts as different by its painting or by its place: the same painting moved to
    // another x or y is enough. Four levels must give four distinct strings.
    const [, id] = /data-art="([^"]+)"/.exec(WELTBAU.ZEICHNE.lager())!
    const [, x, y] = /<image x="([^"]+)" y="([^"]+)"/.exec(WELTBAU.ZEICHNE.lager())!
    return `${id} ${x} ${y}`
  }
  for (const world of WORDER)
    expect(new Set([1, 2, 3, 4].map(level => pictureAt(world, level))).size, world).toBe(4)
})

test('only a closed plot shows a lock', () => {
  visit('meadow', 'garten')
  const [closed, open] = [plot('locked', '', 'basic'), plot('seed', '', 'basic')]
  expect(closed.length).toBeGreaterThan(open.length + 100)
  // With the nested lock drawing cut out, the closed plot must equal the open one character for
  // character, so the lock is the sole difference.
  expect(closed.replace(/<svg x="22" y="14".*?<\/svg><\/svg>/, '')).toBe(open)
})
