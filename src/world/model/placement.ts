/*
 * Measures decorations and decides where they may stand. A kind, a point and a turn become two
 * boxes: the painted one must lie within the stage, and the ground one must keep clear of beds,
 * the pet's route, buildings and other pieces. One point can be tested alone, or a search runs the
 * same test over the wished point and then a grid around it. The search gathers the surroundings
 * once, as they stay the same for all its points.
 */
import { clamp, d2, isFiniteNumber, numberOr, own } from '../../core/numbers'
import { type GameState, S } from '../../state/game-state'
import { type AreaId, CORE, GEB, GORDER, type Stand } from './catalogue'
import { DEKO, type Decoration } from './decorations'
import { type Box, outdoorSafeArea, type Point, type SafeArea } from './geometry'
import { gardenLayout, type PetRoute, YARD_ROUTE } from './layouts'
import { spotForWorld } from './stands'
import { builtIn, curW, type DekoPlacement, shownGardenWorld } from './world-state'

/**
 * The point `x`, `y` is the middle of the ground box, not a corner. Both boxes already include the
 * scale and the turn.
 */
export interface DekoBounds {
  type: string
  x: number
  y: number
  scale: number
  rotation: 0 | 90 | 180 | 270
  /** What is painted, and the ground below it. */
  visual: Box
  ground: Box
}

/**
 * Without `state` the current game is used, and without `world` the one whose garden is shown.
 */
interface PlacementOptions {
  state?: GameState | null
  world?: string
  canonical?: boolean
  rot?: number
  mirror?: boolean
  /** The placed decoration that is being moved. */
  ignoreId?: string
}

/** The words stand in saves: what an older decoration was moved for. */
type PlacementReason =
  | 'ok'
  | 'unknown'
  | 'area'
  | 'number'
  | 'stage'
  | 'common-bed'
  | 'plot'
  | 'signature'
  | 'petroute'
  | 'facility'
  | 'deco'

/**
 * `bounds` is missing for 'unknown', 'area' and 'number', which are decided before anything is
 * measured. `with` holds the index of a plot or the id of a building or piece that is in the way.
 */
interface PlacementCheck {
  ok: boolean
  reason: PlacementReason
  bounds?: DekoBounds
  safe?: SafeArea
  with?: string | number
  world?: string
  area?: AreaId
}

interface PlacementSpot extends Point {
  rot: DekoBounds['rotation']
  mirror: boolean
  check: PlacementCheck
}

/** Things further back are smaller. */
export const dekoScale = (y: number) => 0.8 + 0.55 * clamp((y - CORE.HOR) / (CORE.H - CORE.HOR), 0, 1)

export function dekoRotation(kind: Decoration | undefined, rot: unknown): DekoBounds['rotation'] {
  if (!kind?.rotatable) return 0
  // Rounds to the nearest quarter turn and brings negative turns into range: 45 gives one turn and
  // 90 degrees, while -90 gives -1, then 3, and so 270. What isn't a number counts as 0.
  const turns = Math.round(numberOr(rot, 0) / 90)
  return ((((turns % 4) + 4) % 4) * 90) as DekoBounds['rotation']
}

export function dekoBounds(type: string, x: unknown, y: unknown, rot?: unknown): DekoBounds | null {
  const kind = own(DEKO, type)
  // Coordinates given as text are refused, not converted, so '200' has no bounds.
  if (!kind || !isFiniteNumber(x) || !isFiniteNumber(y)) return null
  const scale = dekoScale(y)
  const rotation = dekoRotation(kind, rot)
  const sideways = rotation === 90 || rotation === 270
  const turned = (w: number, h: number) => (sideways ? [h * scale, w * scale] : [w * scale, h * scale])
  const [w, h] = turned(kind.w, kind.h)
  const [gw, gh] = turned(kind.groundFootprint.w, kind.groundFootprint.h)
  // Upright, the picture ends at `y`. Sideways, it turns about its own middle, which lies half its
  // height above `y`, and then reaches up by half its width: 54 by 28 at scale 1.075 starts (28 +
  // 54) * 1.075 / 2 = 44.075 above `y`.
  const top = sideways ? y - ((kind.h + kind.w) * scale) / 2 : y - h
  return {
    type,
    x,
    y,
    scale,
    rotation,
    visual: { x: x - w / 2, y: top, w, h },
    ground: { x: x - gw / 2, y: y - gh / 2, w: gw, h: gh },
  }
}

/** Whether two rectangles come closer than `pad`. */
export const rectsTouch = (a: Box, b: Box, pad = 0): boolean =>
  a.w > 0 &&
  b.w > 0 &&
  Math.max(a.x - (b.x + b.w), b.x - (a.x + a.w)) < pad &&
  Math.max(a.y - (b.y + b.h), b.y - (a.y + a.h)) < pad

/**
 * The distance from a point to the nearest edge of the box, and 0 for a point inside it.
 */
const distance = ({ x, y, w, h }: Box, px: number, py: number) =>
  Math.hypot(Math.max(x - px, 0, px - x - w), Math.max(y - py, 0, py - y - h))

/**
 * Each stretch is tested at points at most 8 apart, and at least 9 of them. A stretch of 100 has
 * 13 steps of about 7.7. A route of a single point touches nothing.
 */
function routeTouches(rect: Box, { points, width }: PetRoute, pad: number): boolean {
  return points.slice(1).some((to, i) => {
    const from = points[i]
    const steps = Math.max(8, Math.ceil(Math.hypot(to.x - from.x, to.y - from.y) / 8))
    return Array.from({ length: steps + 1 }, (_, step) => step / steps).some(
      t => distance(rect, from.x + (to.x - from.x) * t, from.y + (to.y - from.y) * t) <= pad + width,
    )
  })
}

/** The ground under a building. */
export function footOf(id: keyof typeof GEB, { x, y, s }: Stand): Box {
  const { rx, ry } = GEB[id].ground
  return { x: x - rx * s, y: y - ry * s, w: 2 * rx * s, h: 2 * ry * s }
}

interface Surroundings {
  world: string
  area: AreaId
  safe: SafeArea
  garden: ReturnType<typeof gardenLayout> | null
  buildings: { id: string; foot: Box }[]
}

/** Everything a place is tested against, worked out once for a whole search. */
function surroundings(area: AreaId, options: PlacementOptions): Surroundings {
  const { state = S, canonical = false } = options
  const world = options.world ?? shownGardenWorld(curW())
  const garden = area === 'garten' ? gardenLayout(world, canonical) : null
  // In the garden the facilities keep their ground free even before they are built; in the yard
  // only built ones count.
  const buildings = GORDER.filter(
    id => GEB[id].area === area && (area === 'garten' || builtIn(state, world, id)),
  ).map(id => {
    const facility = garden?.facilities[id as 'beet' | 'werk' | 'lager']
    return { id, foot: footOf(id, facility ?? spotForWorld(id, world)) }
  })
  return { world, area, safe: outdoorSafeArea(area, canonical), garden, buildings }
}

/**
 * The first obstacle found decides the reason, so the order of the tests matters: that word is
 * written into the migration records.
 */
function check(
  type: string,
  x: unknown,
  y: unknown,
  placed: readonly DekoPlacement[],
  options: PlacementOptions,
  { world, area, safe, garden, buildings }: Surroundings,
): PlacementCheck {
  const kind = own(DEKO, type)
  if (!kind) return { ok: false, reason: 'unknown' }
  if (!kind.allowedAreas.includes(area)) return { ok: false, reason: 'area' }
  const bounds = dekoBounds(type, x, y, options.rot)
  if (!bounds) return { ok: false, reason: 'number' }
  const { visual, ground } = bounds
  const refuse = (reason: PlacementReason, more = {}) => ({ ok: false, reason, bounds, ...more })
  // The slack of 0.01 lets a piece at the very edge pass after its place was rounded to two
  // decimals.
  const inside =
    visual.x >= safe.x0 - 0.01 &&
    visual.y >= safe.y0 - 0.01 &&
    visual.x + visual.w <= safe.x1 + 0.01 &&
    visual.y + visual.h <= safe.y1 + 0.01
  if (!inside) return refuse('stage', { safe })
  if (garden) {
    if (rectsTouch(ground, garden.bounds, 4)) return refuse('common-bed')
    const plot = garden.plots.find(({ footprint }) => rectsTouch(ground, footprint, 4))
    if (plot) return refuse('plot', { with: plot.index })
    if (rectsTouch(ground, garden.signature.footprint, 4)) return refuse('signature')
  }
  if (routeTouches(ground, garden?.petRoute ?? YARD_ROUTE, 4)) return refuse('petroute')
  const building = buildings.find(({ foot }) => rectsTouch(ground, foot, 5))
  if (building) return refuse('facility', { with: building.id })
  // Empty entries and pieces of unknown kinds are passed over, and so is the piece being moved,
  // which would otherwise block its own surroundings.
  const neighbour = placed.find(other => {
    if (!other || other.id === options.ignoreId) return false
    const taken = dekoBounds(other.t, other.x, other.y, other.rot)
    return taken !== null && rectsTouch(ground, taken.ground, 4)
  })
  if (neighbour) return refuse('deco', { with: neighbour.id })
  return { ok: true, reason: 'ok', bounds, safe, world, area }
}

/**
 * Anything but a list counts as an empty one, so a broken save doesn't stop the check.
 */
const listOf = (placed: unknown) => (Array.isArray(placed) ? (placed as DekoPlacement[]) : [])

/** Whether a decoration may stand there, and if not, why. */
export const validDekoPlacement = (
  type: string,
  area: AreaId = 'hof',
  x: unknown,
  y: unknown,
  placed: unknown,
  options: PlacementOptions = {},
): PlacementCheck => check(type, x, y, listOf(placed), options, surroundings(area, options))

/** The free place nearest to the wished one; null when there is none. */
export function findDekoPlacement(
  type: string,
  area: AreaId = 'hof',
  desired: { x?: unknown; y?: unknown } | null,
  placed: unknown,
  options: PlacementOptions = {},
): PlacementSpot | null {
  const around = surroundings(area, options)
  const { x0, x1, y0, y1, cx } = around.safe
  const wish = {
    x: isFiniteNumber(desired?.x) ? desired.x : cx,
    y: isFiniteNumber(desired?.y) ? desired.y : y1 - 22,
  }
  // With a stage from 41 to 320.09 and from 442 to 647, this gives 19 columns and 13 rows, 247
  // points in all.
  const grid: (Point & { away: number })[] = []
  for (let y = y0 + 16; y <= y1 - 8; y += 14)
    for (let x = x0 + 12; x <= x1 - 12; x += 14)
      grid.push({ x: d2(x), y: d2(y), away: Math.hypot(x - wish.x, y - wish.y) })
  // Points equally far away are ordered by `y` and then by `x`, so the same input leads to the
  // same spot.
  grid.sort((a, b) => a.away - b.away || a.y - b.y || a.x - b.x)
  const list = listOf(placed)
  // The wish comes before the grid, so a piece whose place is free stays there, apart from
  // rounding.
  for (const { x, y } of [wish, ...grid]) {
    const found = check(type, x, y, list, options, around)
    if (!found.ok) continue
    const rot = dekoRotation(own(DEKO, type), options.rot)
    return { x: d2(x), y: d2(y), rot, mirror: Boolean(options.mirror), check: found }
  }
  // Also reached for an unknown kind or a forbidden area, since the check then refuses every
  // point.
  return null
}
