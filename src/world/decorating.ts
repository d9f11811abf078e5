import { numberOr, own } from '../core/numbers'
import { draw } from '../core/random'
import { event } from '../core/seams'
import { now } from '../core/time'
import { S } from '../state/game-state'
import { markDirty } from '../state/save'
import { GEO, outdoorSafeArea, type Point } from './model/geometry'
import { dekoBounds, findDekoPlacement, validDekoPlacement } from './model/placement'
import { curA, type DekoPlacement, decorationRoom, pkey, placedPieces, wstate } from './model/world-state'
import { shownWorld } from './scene/backdrops'

/** Every way in which a decoration comes, changes and goes. Screens and fingers do it through these. */

export type Change = Partial<Pick<DekoPlacement, 'x' | 'y' | 'rot' | 'mirror'>>

/** A decoration was put up from the storage. */
export const decorationPlaced = event()

interface Before extends Required<Change> {
  key: string
  id: string
}

const REMEMBERED = 24
const undo: Before[] = []

export const pieceOf = (id: string): DekoPlacement | undefined =>
  placedPieces().find(piece => piece && String(piece.id) === id)

/** The newest change that is seen here: its piece still stands in this place. */
const newestHere = () => undo.findLast(({ key, id }) => key === pkey() && pieceOf(id))

export const canUndo = () => newestHere() !== undefined

/** How many of a kind wait in the storage. */
export const inStock = (type: string): number =>
  Math.max(0, Math.floor(numberOr(own(wstate()!.inv, type), 0)))

function changed(): void {
  const w = wstate()!
  w.dirtyTick = (w.dirtyTick ?? 0) + 1
  markDirty()
}

const options = (rot = 0, mirror = false) => ({ state: S, world: shownWorld(), rot, mirror })

/** A piece from the storage, before it stands anywhere. */
export const newPiece = (type: string, { x, y }: Point): DekoPlacement => ({
  id: '',
  t: type,
  x,
  y,
  rot: 0,
  mirror: false,
})

/** Puts up one piece from the storage: at a place that it may have, or where there is room near the player. */
export function placeNew(type: string, at?: Point): DekoPlacement | 'none' | 'full' | 'no-room' {
  const w = wstate()!
  const placed = placedPieces()
  if (inStock(type) < 1) return 'none'
  if (placed.length >= decorationRoom()) return 'full'
  const { cx, y1 } = outdoorSafeArea(curA())
  const n = placed.length
  const wish = { x: cx + ((n % 5) - 2) * 22, y: y1 - 18 - Math.floor(n / 5) * 18 }
  const spot = at ?? findDekoPlacement(type, curA(), wish, placed, options())
  if (!spot) return 'no-room'
  const id = `d${now().toString(36)}${Math.floor(draw('care.world.decoration') * 900).toString(36)}`
  const piece = { ...newPiece(type, spot), id }
  w.inv[type] = inStock(type) - 1
  placed.push(piece)
  changed()
  decorationPlaced()
  return piece
}

/** Whether a piece could stand like that. */
export function mayStand(piece: DekoPlacement, change: Change): boolean {
  const { t, id, x, y, rot, mirror } = { ...piece, ...change }
  return validDekoPlacement(t, curA(), x, y, placedPieces(), { ...options(rot, mirror), ignoreId: id }).ok
}

/** Moves, turns or mirrors a piece where that is possible, and remembers how it was. */
export function changePiece(piece: DekoPlacement, change: Change): boolean {
  if (!mayStand(piece, change)) return false
  const { id, x, y, rot, mirror } = piece
  undo.push({ key: pkey(), id, x, y, rot: rot || 0, mirror: Boolean(mirror) })
  if (undo.length > REMEMBERED) undo.shift()
  Object.assign(piece, change)
  changed()
  return true
}

/** Takes the newest change back that is seen here; false when there is none. */
export function undoChange(): boolean {
  const before = newestHere()
  if (!before) return false
  undo.splice(undo.indexOf(before), 1)
  const { id, x, y, rot, mirror } = before
  Object.assign(pieceOf(id)!, { x, y, rot, mirror })
  changed()
  return true
}

/** Takes a piece down; it waits in the storage. */
export function putAway(id: string): boolean {
  const placed = placedPieces()
  const piece = pieceOf(id)
  if (!piece) return false
  placed.splice(placed.indexOf(piece), 1)
  wstate()!.inv[piece.t] = inStock(piece.t) + 1
  changed()
  return true
}

/** The pieces that this screen hides under its bars: they were put up on another one. */
export function coveredPieces(): DekoPlacement[] {
  const { y1 } = outdoorSafeArea(curA())
  return placedPieces().filter(piece => {
    const visual = piece && dekoBounds(piece.t, piece.x, piece.y, piece.rot)?.visual
    return visual && (visual.y + visual.h / 2 > y1 || piece.x < GEO.x0 || piece.x > GEO.x1)
  })
}

/** Brings such a piece to the nearest place where a finger reaches it. */
export function fetchPiece(id: string): boolean {
  const piece = pieceOf(id)
  if (!piece) return false
  const { t, rot, mirror } = piece
  const spot = findDekoPlacement(t, curA(), piece, placedPieces(), {
    ...options(rot, mirror),
    ignoreId: piece.id,
  })
  return spot !== null && changePiece(piece, { x: spot.x, y: spot.y })
}
