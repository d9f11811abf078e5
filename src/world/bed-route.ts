import { PetArt } from '../art/painted/pictures'
import type { Box, Point } from './model/geometry'
import type { Furniture, RoomLayout } from './scene/room-layout'

/** How much room the pet's body takes on its way. */
export interface Body {
  bodyRx?: number
  cy?: number
}

const EPS = 0.1
const FURNITURE = ['sofa', 'tisch', 'pouf', 'spielzeugkorb', 'lampe'] as const

interface Obstacle {
  x0: number
  x1: number
  y0: number
  y1: number
}

const footprint = ({ footprint: known, x, y, w, h }: Furniture): Box => {
  const deep = 0.28 * (h || 0.6 * w)
  return known ?? { x: x - 0.43 * w, y: y - deep, w: 0.86 * w, h: deep }
}

/** Whether the way from a to b leads through the inside of an obstacle; along its edge is free. */
function crosses(a: Point, b: Point, { x0, x1, y0, y1 }: Obstacle): boolean {
  let [from, to] = [0, 1]
  for (const [start, way, low, high] of [
    [a.x, b.x - a.x, x0 + EPS, x1 - EPS],
    [a.y, b.y - a.y, y0 + EPS, y1 - EPS],
  ]) {
    if (!way) {
      if (start <= low || start >= high) return false
      continue
    }
    const [one, other] = [(low - start) / way, (high - start) / way]
    from = Math.max(from, Math.min(one, other))
    to = Math.min(to, Math.max(one, other))
  }
  return from < to
}

/**
 * The shortest way through a room, around its furniture and all beds but the one in that slot: the points where the
 * pet turns, and the last. Null when there is none.
 */
export function bedRoute(
  { box, floor, bottom, anchors, navigation }: RoomLayout,
  from: Point,
  to: Point,
  slot: number,
  body: Body = {},
): Point[] | null {
  const k = navigation.pixelScale || box.pixelScale || 1
  // Whoever is wider than the aisle between the beds squeezes through
  const widest = PetArt.layouts.room044.aisleCss / 2 / k
  const rx = Math.max(6 * box.s, Math.min(body.bodyRx ?? 10 / k, widest))
  const ry = Math.max(6 * box.s, body.cy ?? 6 / k)
  const taken = [
    ...anchors.beds.filter(bed => bed.slot !== slot).map(bed => bed.footprint),
    ...FURNITURE.flatMap(name => (anchors[name] ? [footprint(anchors[name])] : [])),
  ]
  const obstacles = taken.map(
    ({ x, y, w, h }): Obstacle => ({ x0: x - rx, x1: x + w + rx, y0: y - ry, y1: y + h + ry }),
  )
  const isFree = ({ x, y }: Point) =>
    x >= box.x + rx &&
    x <= box.x + box.w - rx &&
    y >= floor &&
    y <= bottom - ry &&
    !obstacles.some(({ x0, x1, y0, y1 }) => x > x0 + EPS && x < x1 - EPS && y > y0 + EPS && y < y1 - EPS)
  const isClear = (a: Point, b: Point) => !obstacles.some(obstacle => crosses(a, b, obstacle))
  if (!isFree(from) || !isFree(to)) return null
  if (isClear(from, to)) return [{ ...to }]

  const corners = obstacles.flatMap(({ x0, x1, y0, y1 }) =>
    [x0 - EPS, x1 + EPS].flatMap(x => [y0 - EPS, y1 + EPS].map(y => ({ x, y }))),
  )
  const nodes = [from, to, ...corners.filter(isFree)].map((at, i) => ({
    at,
    far: i ? Number.POSITIVE_INFINITY : 0,
    before: -1,
    settled: false,
  }))
  for (;;) {
    const open = nodes.filter(node => !node.settled)
    const next = open.reduce((least, node) => (node.far < least.far ? node : least), open[0])
    if (!next || next.far === Number.POSITIVE_INFINITY) return null
    const index = nodes.indexOf(next)
    if (index === 1) break
    next.settled = true
    for (const node of nodes) {
      const far = next.far + Math.hypot(node.at.x - next.at.x, node.at.y - next.at.y)
      if (!node.settled && far < node.far && isClear(next.at, node.at))
        Object.assign(node, { far, before: index })
    }
  }
  const route: Point[] = []
  for (let i = 1; i > 0; i = nodes[i].before) route.unshift({ ...nodes[i].at })
  return route
}
