import { $, $$ } from '../core/dom'
import { sceneToPage } from '../world/measures'
import { type Box, outdoorSafeArea, type Point } from '../world/model/geometry'
import { curA } from '../world/model/world-state'
import { isFreeGround } from '../world/scene/scene'

/** Where something may lie on the ground and be seen: in pixels of the stage. */
export interface FreeGround {
  box: Box
  /** Changes with everything that takes ground or covers it. */
  key: string
  free(x: number, y: number, rx?: number, ry?: number): boolean
  /** Free points in even rows over the whole ground. */
  points: Point[]
}

/** What nothing may lie on or under. A building is in another drawing while the pet walks behind it. */
const TAKEN = [
  ...['#nav', '#areachips', '#stats', '#stage .w6geb', '#stage .w6deko', '.plotplant'],
  ...[
    '[data-ambient-part=water]',
    '[data-world-detail044]',
    '[data-garden-common-bed044]',
    '#seasondeco > *',
  ],
].join(',')

const [COLUMNS, ROWS] = [13, 9]
const GAP = 3

const insideOf = (limit: DOMRect, a: DOMPoint, b: DOMPoint) => ({
  left: Math.max(limit.left, 0, a.x) + 10,
  top: Math.max(limit.top, a.y) + 8,
  right: Math.min(limit.right, innerWidth, b.x) - 10,
  bottom: Math.min(limit.bottom, innerHeight, b.y) - 10,
})

/** Where those elements are on the page, as far as they can be seen; of a painting only what belongs to it. */
export const paintedBoxes = (selector: string): DOMRect[] =>
  $$(selector)
    .map(element => (element.querySelector('[data-art-bounds]') ?? element).getBoundingClientRect())
    .filter(({ width, height }) => width && height)

/** Looks at the whole place; null where there is no ground to be seen. */
export function measureGround(): FreeGround | null {
  const matrix = sceneToPage()
  const stage = $('#stage')?.getBoundingClientRect()
  if (!matrix || !stage?.width || !stage.height) return null
  const safe = outdoorSafeArea(curA())
  const edges = insideOf(
    stage,
    new DOMPoint(safe.x0, safe.y0).matrixTransform(matrix),
    new DOMPoint(safe.x1, safe.y1).matrixTransform(matrix),
  )
  const box = {
    x: edges.left - stage.left,
    y: edges.top - stage.top,
    w: edges.right - edges.left,
    h: edges.bottom - edges.top,
  }
  if (box.w < 32 || box.h < 24) return null
  const taken = paintedBoxes(TAKEN).map(({ x, y, width, height }) => ({
    x: x - stage.left,
    y: y - stage.top,
    w: width,
    h: height,
  }))
  const toScene = matrix.inverse()
  const free = (x: number, y: number, rx = 0, ry = 0) => {
    if (x - rx < box.x || x + rx > box.x + box.w || y - ry < box.y || y + ry > box.y + box.h) return false
    const covered = taken.some(
      one =>
        x + rx > one.x - GAP &&
        x - rx < one.x + one.w + GAP &&
        y + ry > one.y - GAP &&
        y - ry < one.y + one.h + GAP,
    )
    if (covered) return false
    const point = new DOMPoint(x + stage.left, y + stage.top).matrixTransform(toScene)
    return isFreeGround(point.x, point.y)
  }
  const points = Array.from({ length: COLUMNS * ROWS }, (_, i) => ({
    x: box.x + (((i % COLUMNS) + 0.5) * box.w) / COLUMNS,
    y: box.y + ((Math.floor(i / COLUMNS) + 0.5) * box.h) / ROWS,
  })).filter(({ x, y }) => free(x, y))
  const key = [box, ...taken]
    .map(one => Object.values(one).map(Math.round).join())
    .sort()
    .join('|')
  return { box, key, free, points }
}

/** A free place for something of that size, or none. */
export function findPlace(
  { box, points, free }: FreeGround,
  random: () => number,
  rx = 0,
  ry = 0,
): Point | null {
  if (!points.length) return null
  for (let i = 0; i < 100; i++) {
    const near = points[Math.floor(random() * points.length)]
    const x = near.x + ((random() - 0.5) * box.w) / 18
    const y = near.y + ((random() - 0.5) * box.h) / 14
    if (free(x, y, rx, ry)) return { x, y }
  }
  return points.find(({ x, y }) => free(x, y, rx, ry)) ?? null
}
