/*
 * Tries `bedRoute` on small made-up rooms and compares the points it returns, or null. `room`
 * fills in just the fields the route needs, at scale 1, so that distances can be worked out by
 * hand.
 */
import { expect, test } from 'vitest'
import { bedRoute } from './bed-route'
import type { Box } from './model/geometry'
import type { RoomLayout } from './scene/room-layout'

/**
 * `x` and `y` are the middle of the bed: at 200, 270 its footprint spans 170 to 230 across and 250
 * to 290 down.
 */
const bed = (slot: number, x: number, y: number) => ({
  slot,
  id: `bed-slot-${slot + 1}`,
  x,
  y,
  w: 60,
  h: 40,
  footprint: { x: x - 30, y: y - 20, w: 60, h: 40 },
})

/** A room of 400 × 300 with its floor from 100 on, and nothing in it but beds. */
const room = (beds: [x: number, y: number][], more: Record<string, Box> = {}) =>
  ({
    box: { x: 0, y: 0, w: 400, h: 300, s: 1, pixelScale: 1 },
    floor: 100,
    bottom: 300,
    navigation: { pixelScale: 1 },
    anchors: { beds: beds.map(([x, y], slot) => bed(slot, x, y)), ...more },
  }) as unknown as RoomLayout

const body = { bodyRx: 10, cy: 6 }

test('the own bed is in nobody’s way, and a free way is straight', () => {
  expect(bedRoute(room([[200, 250]]), { x: 200, y: 130 }, { x: 200, y: 260 }, 0, body)).toEqual([
    { x: 200, y: 260 },
  ])
})

test('the shortest way leads around the bed of another, with room for the body', () => {
  const beds: [number, number][] = [
    [190, 180],
    [200, 270],
  ]
  // Grown by 10 and 6, the first bed blocks 150 to 230 across and 154 to 206 down. The turning
  // points lie 0.1 outside its corners, which the rounding hides.
  const route = bedRoute(room(beds), { x: 200, y: 120 }, { x: 200, y: 270 }, 1, body)!
  // The right edge is nearer: 220, and half a pet
  expect(route.map(({ x, y }) => [Math.round(x), Math.round(y)])).toEqual([
    [230, 154],
    [230, 206],
    [200, 270],
  ])
})

test('a wide pet fits between the beds of the others, and into the aisle', () => {
  // The bed at 254 begins at 224, only 24 from the start at 200. A half-width of 50 passes only
  // because `bedRoute` caps it at half the aisle.
  const beds: [number, number][] = [76, 146, 254, 324].map(x => [x, 270])
  const wide = { bodyRx: 50, cy: 6 }
  expect(bedRoute(room(beds), { x: 200, y: 270 }, { x: 146, y: 270 }, 1, wide)).toHaveLength(1)
  expect(bedRoute(room(beds), { x: 146, y: 130 }, { x: 146, y: 270 }, 1, wide)).toHaveLength(1)
})

test('furniture without a known foot line stands in the way, too', () => {
  // The foot line is derived: 0.28 × 50 = 14 deep, so 157 to 243 across and 186 to 200 down. Two
  // corners and the goal make three points.
  const sofa = { x: 200, y: 200, w: 100, h: 50 }
  const route = bedRoute(room([[200, 270]], { sofa }), { x: 200, y: 150 }, { x: 200, y: 270 }, 0, body)
  expect(route).toHaveLength(3)
})

test('who stands in the furniture, or has no way, stays', () => {
  // These beds leave no gap, and the outer ones leave no room for the body at the walls. The
  // goal's own bed comes eighth, hence slot 7.
  const wall: [number, number][] = [40, 100, 160, 220, 280, 340, 390].map(x => [x, 180])
  expect(bedRoute(room([...wall, [200, 270]]), { x: 200, y: 120 }, { x: 200, y: 270 }, 7, body)).toBeNull()
  expect(
    bedRoute(
      room([
        [190, 180],
        [200, 270],
      ]),
      { x: 190, y: 180 },
      { x: 200, y: 270 },
      1,
      body,
    ),
  ).toBeNull()
})
