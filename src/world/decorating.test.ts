/*
 * Runs the storage, change, undo and fetch functions against a small game state and checks what
 * they return and leave behind. Each test begins with a new state and a known storage, but the
 * list of remembered changes lives in the module and outlasts a test. Writing S.w.area switches
 * the place that those functions look at.
 */
import { beforeEach, expect, test } from 'vitest'
import { S, setState } from '../state/game-state'
import {
  canUndo,
  changePiece,
  coveredPieces,
  fetchPiece,
  inStock,
  pieceOf,
  placeNew,
  putAway,
  undoChange,
} from './decorating'
import { GEO, outdoorSafeArea } from './model/geometry'
import { install } from './model/migrations'
import { type DekoPlacement, placedPieces, wstate } from './model/world-state'

install()

beforeEach(() => {
  setState({ bg: 'lichtung', owned: {}, pets: [] } as never)
  GEO.mess(390, 844)
  // Thirty pots exceed the room for twelve, so the limit ends the filling and not the storage; the
  // single bush makes a second one answer 'none'.
  wstate()!.inv = { topf: 30, busch: 1 }
  while (undoChange());
})

const put = (type: string) => placeNew(type) as DekoPlacement

test('pieces come from the storage, each to a free place, until the area is full', () => {
  const first = put('topf')
  const { cx, y1 } = outdoorSafeArea('hof')
  // With nothing placed yet the wish is cx + (0 - 2) * 22 = cx - 44 and y1 - 18; the search may
  // settle nearby, hence a distance.
  expect(Math.hypot(first.x - (cx - 44), first.y - (y1 - 18))).toBeLessThan(60)
  for (let i = 1; i < 12; i++) put('topf')
  expect(placeNew('topf')).toBe('full')
  expect([placedPieces().length, inStock('topf')]).toEqual([12, 18])
  const places = new Set(placedPieces().map(({ x, y }) => `${x} ${y}`))
  expect(places.size).toBe(12)
  S.w!.area = 'garten'
  expect(placeNew('busch')).toMatchObject({ t: 'busch' })
  expect(placeNew('busch')).toBe('none')
  S.w!.area = 'innen'
  expect(placeNew('topf')).toBe('no-room')
  // Stock falls only after a spot is found, so the refusals cost nothing: 30 - 12 = 18.
  expect(inStock('topf')).toBe(18)
})

test('a change can be taken back, a refused one leaves everything as it was', () => {
  const { id, x, y } = put('busch')
  const piece = () => pieceOf(id)!
  expect(changePiece(piece(), { y: 300 })).toBe(false)
  expect(changePiece(piece(), { x: Number.NaN })).toBe(false)
  expect(piece()).toMatchObject({ x, y, rot: 0 })
  for (let i = 1; i <= 4; i++) expect(changePiece(piece(), { rot: 90 * i })).toBe(true)
  expect(changePiece(piece(), { mirror: true })).toBe(true)
  expect(undoChange()).toBe(true)
  expect(piece()).toMatchObject({ rot: 360, mirror: false })
  expect(putAway(id)).toBe(true)
  expect([inStock('busch'), placedPieces().length, putAway(id)]).toEqual([1, 0, false])
  // The turns are still remembered, but their piece no longer stands here, so none of them counts.
  expect(undoChange()).toBe(false)
})

test('only what is seen here is taken back, the newest change first', () => {
  const [kept, gone] = [put('topf'), put('topf')]
  for (const { id } of [kept, gone]) changePiece(pieceOf(id)!, { rot: 90 })
  S.w!.area = 'garten'
  expect([canUndo(), undoChange()]).toEqual([false, false])
  S.w!.area = 'hof'
  putAway(gone.id)
  // The newest entry belongs to the piece put away and is passed over; the older one turns the
  // kept piece from 90 back to 0.
  expect([canUndo(), undoChange(), pieceOf(kept.id)!.rot, canUndo()]).toEqual([true, true, 0, false])
})

test('the last 24 changes can be taken back', () => {
  const { id } = put('topf')
  for (let i = 1; i <= 25; i++) changePiece(pieceOf(id)!, { rot: 90 * i })
  let back = 0
  while (undoChange()) back++
  // The 25th change pushes out the oldest entry, the one with rotation 0, so undoing ends at 90.
  expect([back, pieceOf(id)!.rot]).toEqual([24, 90])
})

test('what was put up on another screen and is covered on this one comes forward', () => {
  const { y1 } = outdoorSafeArea('hof')
  const far = { id: 'far', t: 'gnom', x: 300, y: 745, rot: 0, mirror: true }
  // Pushed straight into the list, since placeNew and changePiece would check the spot first.
  placedPieces().push(far, { ...far, id: 'near', x: 150, y: y1 })
  expect(coveredPieces().map(({ id }) => id)).toEqual(['far'])
  expect(fetchPiece('far')).toBe(true)
  expect(coveredPieces()).toEqual([])
  expect(pieceOf('far')!.mirror).toBe(true)
  undoChange()
  // Undo writes the old values back without asking mayStand, so even a covered place returns.
  expect(pieceOf('far')!.y).toBe(745)
})
