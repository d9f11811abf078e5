import { type AreaId, GEB, GORDER } from './model/catalogue'
import type { Box, Point } from './model/geometry'
import { gardenLayout } from './model/layouts'
import { spotFor } from './model/stands'
import { curA, curW, isBuilt } from './model/world-state'

/** Where it strolls, in turn: in front, on the right, further back. */
export const ANKER: Readonly<Record<AreaId, readonly Point[]>> = {
  hof: [
    { x: 210, y: 550 },
    { x: 320, y: 510 },
    { x: 200, y: 500 },
  ],
  garten: [
    { x: 210, y: 472 },
    { x: 320, y: 470 },
    { x: 200, y: 440 },
  ],
  innen: [
    { x: 200, y: 600 },
    { x: 215, y: 620 },
    { x: 190, y: 620 },
  ],
}

/** The next place on the round to which the way is free. */
export function nextAnchor(
  points: readonly Point[],
  from: Point,
  free: (from: Point, to: Point) => boolean,
): Point | undefined {
  const far = points.map(({ x, y }) => Math.hypot(x - from.x, y - from.y))
  const here = far.indexOf(Math.min(...far))
  return points.map((_, i) => points[(here + i) % points.length]).find((to, i) => i > 0 && free(from, to))
}

/** How much ground the pet needs: half of it across and in depth, and how large it is drawn there. */
export interface Footprint {
  cx: number
  cy: number
  bodyRx: number
  bodyH: number
}

/** So many points of a way are looked at, its beginning included. */
const SAMPLES = 13

const touches = ({ x, y }: Point, { cx, cy }: Footprint, { x: left, y: top, w, h }: Box) =>
  x + cx >= left && x - cx <= left + w && y + cy >= top && y - cy <= top + h

/** The ground that is taken in the shown place: may the pet stand on a point? */
function ground(area: AreaId, body: Footprint): (at: Point) => boolean {
  const feet = GORDER.filter(id => GEB[id].area === area && isBuilt(id)).map(id => {
    const { x, y, s } = spotFor(id)
    const { rx, ry } = GEB[id].ground
    return { x, y, rx: Math.max(1, rx * s + body.cx), ry: Math.max(1, ry * s + body.cy) }
  })
  const garden = area === 'garten' ? gardenLayout(curW()) : null
  const beds = garden ? [garden.bounds, ...garden.plots.map(plot => plot.footprint)] : []
  return at =>
    !feet.some(({ x, y, rx, ry }) => ((at.x - x) / rx) ** 2 + ((at.y - y) / ry) ** 2 <= 1) &&
    !beds.some(bed => touches(at, body, bed))
}

/** Whether the straight way leads past all buildings and beds. */
export function isClear(from: Point, to: Point, body: Footprint): boolean {
  const free = ground(curA(), body)
  return Array.from({ length: SAMPLES }, (_, i) => i / (SAMPLES - 1)).every(k =>
    free({ x: from.x + (to.x - from.x) * k, y: from.y + (to.y - from.y) * k }),
  )
}
