/*
 * Checks the world model through its real modules: screen measures, repair of bent states,
 * placement rules and the migrations. The tests share the global state `S` and the global measures
 * in `GEO`, so both are set anew before each one. Most tests begin the worlds by calling `wstate`
 * or a function that uses it, which runs the installed migration on the first call. Expected
 * numbers are therefore tied to the screen set beforehand, except where canonical measures are
 * asked for.
 */
import { beforeEach, expect, test } from 'vitest'
import { mixc } from '../../core/colour'
import { keepFields } from '../../state/fields'
import { type GameState, S, setState } from '../../state/game-state'
import { palVon, WELTEN } from './catalogue'
import { DEKO, DORDER } from './decorations'
import { GEO, outdoorSafeArea } from './geometry'
import { gardenLayout } from './layouts'
import { clearGardenBed, install, settleDecorations } from './migrations'
import { dekoBounds, dekoRotation, findDekoPlacement, validDekoPlacement } from './placement'
import { spotForWorld } from './stands'
import {
  buildingLevel,
  curA,
  decorationRoom,
  isBuilt,
  placedPieces,
  repairWorlds,
  shownGardenWorld,
  wstate,
} from './world-state'
import { yardLayout } from './yard-layout'

// Has to come before the first state is used; otherwise `settle` would only repair and no manifest
// would appear.
install()

const canonical = true
/**
 * The state starts without `w`, so each test sees the worlds being begun.
 */
const fresh = (more: object = {}) => setState({ bg: 'meadow', owned: {}, pets: [], ...more } as never)

beforeEach(() => {
  fresh()
  // Tests that turn the phone leave `GEO` changed, and this brings back the upright screen.
  GEO.mess(390, 844)
})

test('the scene keeps its scale when the phone turns', () => {
  // The height of 760 is kept and the width follows the screen: 760 * 390 / 844 = 351.18. The rest
  // of 400 is split between both sides, which gives the start of 24.41.
  expect([GEO.vb(), GEO.bodenPc()]).toEqual(['24.41 0 351.18 760', '31.05%'])
  GEO.mess(844, 390)
  expect([GEO.vb(), GEO.bodenPc(), GEO.quer]).toEqual(['-180 308.6 760 351.18', '38.66%', true])
  expect(GEO.skyDrop('hof')).toBe(0)
  GEO.mess(411, 580)
  expect([GEO.skyDrop('hof'), GEO.skyDrop('garten'), GEO.skyDrop('innen')].map(n => n.toFixed(2))).toEqual([
    '15.52',
    '48.61',
    '0.00',
  ])
})

test('stored places are measured the same on every screen', () => {
  const { x0, x1, y0, y1, cx } = outdoorSafeArea('garten', canonical)
  expect([x0, x1, y0, y1, cx].map(n => n.toFixed(2))).toEqual([
    '41.00',
    '320.09',
    '442.00',
    '647.00',
    '180.55',
  ])
  const { bed, plots, bounds, signature, facilities } = gardenLayout('meadow', canonical)
  expect([bed.y, bed.w, bounds.x, bounds.y].map(n => n.toFixed(2))).toEqual([
    '530.42',
    '215.09',
    '47.72',
    '570.33',
  ])
  expect(plots.map(({ x }) => x)).toEqual([98.83, 148.83, 200.36, 90.71, 148.13, 204.14])
  expect([signature.y, facilities.werk.y, facilities.lager.y].map(n => n.toFixed(2))).toEqual([
    '616.08',
    '430.00',
    '462.33',
  ])
  expect(yardLayout('meadow', canonical).mode).toBe('stacked')
  expect(spotForWorld('haus', 'bucht')).toEqual({ x: 122, y: 449, s: 1.08 })
})

test('a new state begins its worlds by itself, and a bent one is mended', () => {
  // This question alone settles the new state; the tick of 1 expected below comes from that single
  // migration.
  expect(curA()).toBe('hof')
  expect(S.w).toMatchObject({
    owned: { meadow: 1 },
    built: {},
    inv: {},
    edit: false,
    dirtyTick: 1,
    outdoorMigration004: { version: 4, entries: [], after: { placed: 0, inventory: 0 } },
  })
  // Asking again must change nothing, or each look at the worlds would alter the save.
  const before = JSON.stringify(S)
  curA()
  expect(JSON.stringify(S)).toBe(before)
  // Each field has a wrong kind here, and each is mended by itself without discarding the others.
  fresh({ w: { built: 7, place: { 'meadow|hof': 'x' }, inv: null, area: '"><b>', owned: [] } })
  expect(placedPieces()).toEqual([])
  expect([curA(), buildingLevel('lager'), isBuilt('shop'), isBuilt('haus')]).toEqual(['hof', 0, true, false])
})

test('a decoration is received also where the stock was a text', () => {
  const state = { ...S, w: { inv: { bank: '2', lampe: {} } } } as never
  // '2' becomes the number 2, while an object has no number and falls to 0.
  expect(repairWorlds(state).inv).toEqual({ bank: 2, lampe: 0 })
})

test('a world that was bought is known to belong to the player', () => {
  // The hat is no world, so only `lichtung` is carried over to the owned worlds.
  fresh({ owned: { lichtung: 1, hat: 1 } })
  expect(wstate()!.owned).toEqual({ meadow: 1, lichtung: 1 })
})

test('the storage makes room for decorations', () => {
  wstate()!.built.meadow = { lager: 3 }
  // 12 places without storage and 10 more per level: 12 + 10 * 3 = 42.
  expect([buildingLevel('lager'), decorationRoom()]).toEqual([3, 42])
})

test('the garden of another owned world can be shown', () => {
  Object.assign(S, { gardens: { active: 'bucht', owned: { bucht: 1 } } })
  // Being active and owned isn't enough: while the area is the yard, the asked world is still the
  // answer.
  expect(shownGardenWorld('meadow')).toBe('meadow')
  wstate()!.area = 'garten'
  expect(shownGardenWorld('meadow')).toBe('bucht')
})

test('older backgrounds get colours of their own', () => {
  expect(palVon('dorf')).toBe(WELTEN.dorf)
  expect(palVon('lava')).toBe(palVon('lava'))
  expect(palVon('cozy').gras).toBe(0)
  // The name is looked up among own keys only, so an inherited one falls back to the meadow.
  expect(palVon('__proto__')).toBe(WELTEN.meadow)
  expect(mixc('#000000', '#FFFFFF', 0.5)).toBe('#808080')
})

test('a decoration is measured at its depth and turn', () => {
  const { scale, visual, ground } = dekoBounds('zaun', 200, 594, 90)!
  expect(scale).toBeCloseTo(1.075)
  // The fence is turned by 90 degrees, so its ground of 54 by 12 becomes 12 wide and 54 deep. At
  // scale 1.075 it starts 6.45 to the left of 200 and 29.025 above 594.
  expect([visual.x, visual.y, ground.x, ground.y].map(n => n.toFixed(3))).toEqual([
    '184.950',
    '549.925',
    '193.550',
    '564.975',
  ])
  expect([45, -45, 135, -90, 360, 'x'].map(rot => dekoRotation(DEKO.zaun, rot))).toEqual([
    90, 0, 180, 270, 0, 0,
  ])
  expect(dekoRotation(DEKO.laterne, 90)).toBe(0)
})

const at = (x: number, y: number, id = 'a') => ({ id, t: 'topf', x, y, rot: 0, mirror: false })

// Each row is meant to fail at one rule. The two rows at x 122 differ only in depth and lie on
// either side of the limit of the house's ground; the two with a neighbour at 205 differ only in
// its id, which the call ignores when it is 'own'.
test.each([
  ['nothing', 'hof', 200, 600, [], 'unknown'],
  ['topf', 'innen', 200, 600, [], 'area'],
  ['topf', 'hof', '200', 600, [], 'number'],
  ['topf', 'hof', 45, 600, [], 'stage'],
  ['topf', 'garten', 150, 600, [], 'common-bed'],
  ['topf', 'hof', 250, 490, [], 'petroute'],
  ['topf', 'hof', 122, 492, [], 'ok'],
  ['topf', 'hof', 122, 476, [], 'facility'],
  ['topf', 'hof', 200, 600, [at(205, 600)], 'deco'],
  ['topf', 'hof', 200, 600, [at(205, 600, 'own')], 'ok'],
  ['topf', 'hof', 200, 600, null, 'ok'],
])('%s in %s at %s, %s', (type, area, x, y, placed, reason) => {
  // Only built houses block the yard, so without this line the row for 'facility' would not be
  // refused for that reason.
  wstate()!.built.meadow = { haus: 1 }
  const check = validDekoPlacement(type, area as never, x, y, placed, { canonical, ignoreId: 'own' })
  expect(check.reason).toBe(reason)
})

test('the search finds the nearest free place, and none in a full yard', () => {
  expect(findDekoPlacement('topf', 'hof', { x: 200.004, y: 600 }, [], { canonical })).toMatchObject({
    x: 200,
    y: 600,
  })
  const beside = findDekoPlacement('topf', 'hof', { x: 200, y: 600 }, [at(200, 600)], { canonical })!
  expect(Math.hypot(beside.x - 200, beside.y - 600)).toBeLessThan(45)
  // 20 columns, 14 apart, and 20 rows, 10 apart, cover the yard from 45 to 311 and from 450 to
  // 640, which leaves no gap for a pond.
  const full = Array.from({ length: 400 }, (_, i) => at(45 + (i % 20) * 14, 450 + Math.floor(i / 20) * 10))
  expect(findDekoPlacement('teich', 'hof', null, full, { canonical })).toBeNull()
})

test('decorations of every earlier kind find their place or go into storage', () => {
  // Covers the sources together: an unknown world, pieces without ids, an unknown kind, a
  // forbidden area, old slots and items that were only bought.
  fresh({
    bg: 'bucht',
    owned: { deco_gnome: 1, deco_lamp: 1 },
    deco: { 0: 'deco_lamp', 1: 'unknown' },
    w: {
      place: {
        'lava|hof': [{ t: 'topf', x: 150, y: 600, note: 'kept' }],
        'meadow|hof': [{ t: 'topf', x: 250, y: 610 }, { t: 'statue-of-old' }],
        'meadow|innen': [{ id: 'm', t: 'topf', x: 200, y: 560 }],
      },
    },
  } as unknown as GameState)
  const w = wstate()!
  // Both unnamed pieces had index 0 and end in the same yard, hence the `-2`. The piece from
  // `innen` follows because its kind isn't allowed there.
  expect(w.place['meadow|hof']).toMatchObject([
    { id: 'm004-meadow-hof-0', x: 150, note: 'kept' },
    { id: 'm004-meadow-hof-0-2', x: 250 },
    { t: 'statue-of-old' },
    { id: 'm' },
  ])
  expect(w.place['bucht|hof']).toMatchObject([
    { id: 'legacy004-0-laterne', t: 'laterne', legacy: 'deco_lamp' },
  ])
  // The lamp is missing here because it already came into the yard from slot 0.
  expect(w.inv).toEqual({ gnom: 1 })
  expect(settleDecorations(S).changed).toBe(false)
  // Five pieces stand in the lists, but the statue is of no known kind and isn't counted.
  expect(w.outdoorMigration004!.after).toEqual({ placed: 4, inventory: 1 })
  // Runs the upkeep of `w`, which adds the time of saving to a settled manifest.
  keepFields(S as never)
  expect(w.outdoorMigration004!.savedAt).toBeGreaterThan(0)
})

// An object whose `toString` isn't a function throws as soon as it is joined into a text, so these
// rows fail if a value is used before its kind is checked.
test.each<[string, object]>([
  ['nothing', {}],
  ['no worlds', { w: 7, owned: 'x', deco: [], bg: {} }],
  [
    'broken lists',
    { w: { place: { 'a|b|c': [null, 5, { t: {} }], '': 'x' }, inv: [], built: { meadow: 3 } } },
  ],
  [
    'odd pieces',
    { w: { place: { 'meadow|hof': [{ t: 'topf', id: { toString: 1 }, x: {}, rot: { valueOf: 1 } }] } } },
  ],
  ['odd slots', { deco: { 0: { toString: 1 }, x: 'deco_lamp' }, owned: { deco_lamp: {} } }],
  ['an odd manifest', { w: { outdoorMigration004: { version: { valueOf: 1 } } } }],
])('a state with %s is brought up too', (_what, state) => {
  expect(settleDecorations(state as GameState)).toMatchObject({ changed: true, manifest: { version: 4 } })
  // The second run must find the version written by the first, even where the state began with an
  // odd manifest.
  expect(settleDecorations(state as GameState).changed).toBe(false)
})

test('what stood on the new garden bed is moved once, after the first steps', () => {
  const w = wstate()!
  w.place['meadow|garten'] = [at(150, 600), at(300, 520, 'far')]
  // Nothing happens yet, and no mark is left either, so the call after `onboarded` is set still
  // does its work.
  expect(clearGardenBed(S).changed).toBe(false)
  Object.assign(S, { onboarded: true })
  // Just one entry is expected: the piece at 300, 520 is clear of the bed and isn't recorded.
  expect(clearGardenBed(S)).toMatchObject({ changed: true, entries: [{ id: 'a' }] })
  expect(w.place['meadow|garten'].map(({ id }) => id)).toContain('far')
  expect(clearGardenBed(S).changed).toBe(false)
})

test('the shop lists forty kinds and eight that playing opens', () => {
  expect(DORDER).toHaveLength(48)
})
