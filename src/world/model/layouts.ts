/*
 * Works out where everything in the garden lies: the bed and its plots, the garden buildings, the
 * signature plant and the areas kept free. It starts from the safe area, fits the bed's picture
 * into it and derives the plots from plant positions in that picture, so they move with the bed.
 * The canonical form uses fixed numbers in place of the current window and skips the shift for
 * small sideways phones.
 */
import type { Rect } from '../../art/painted/catalogue'
import { PetArt } from '../../art/painted/pictures'
import { d2, own } from '../../core/numbers'
import { GARTENPLAN, type GardenLook, type Stand, WELTDETAIL } from './catalogue'
import { type Box, GEO, gardenRow, outdoorSafeArea, type Point, type SafeArea } from './geometry'
import { shownGardenWorld } from './world-state'

export interface PetRoute {
  width: number
  points: Point[]
}

export interface GardenPlotPlace extends Point {
  index: number
  footprint: Box
  /** Where a finger finds it: 44 pixels wide. */
  hit: Box
}

export interface GardenLayout {
  version: 5
  welt: string
  skin: GardenLook
  material: string
  safeStage: SafeArea
  /** The one bed that holds all plots, and the part of its picture that is shown. */
  bed: Box & { source: Rect }
  plots: GardenPlotPlace[]
  bounds: Box
  center: Point
  facilities: Record<'beet' | 'werk' | 'lager', Stand>
  signature: Point & { footprint: Box; visualBounds: Box }
  petRoute: PetRoute
  freeAreas: Record<'pet' | 'approach' | 'deco', Box>
}

/**
 * One object shared by every layout, so it must not be changed in place.
 */
export const YARD_ROUTE: PetRoute = {
  width: GARTENPLAN.petRouteWidth,
  points: GARTENPLAN.petRoute.map(([x, y]) => ({ x, y })),
}

const BED = [1536, 1024] as const
/** Where plants stand in the bed's picture: three behind, three in front. */
const PLANTS: [number, number][] = [
  [413, 442],
  [770, 442],
  [1138, 442],
  [355, 626],
  [765, 626],
  [1165, 626],
]

/** The garden of a world on this screen, or with fixed numbers for what gets stored. */
export function gardenLayout(world: string, canonical = false): GardenLayout {
  const welt = shownGardenWorld(world)
  const { garten, material } = own(WELTDETAIL, welt) ?? WELTDETAIL.meadow
  // With canonical numbers this runs from x 41 to 320.1 and ends at y 647.
  const safe = outdoorSafeArea('garten', canonical)
  const k = canonical ? 1.1 : Math.max(0.1, GEO.k)
  // At least 64 units of width stay free beside the bed. In the canonical case 279.1 - 64 gives
  // 215.1, a scale of 0.14.
  const w = Math.min(300, safe.w - 64)
  const scale = w / BED[0]
  const h = BED[1] * scale
  // The lower 18.7 % of the picture hang below the safe area; `bounds` still ends inside it.
  const bed = { x: safe.x0, y: safe.y1 - 0.813 * h, w, h, source: [0, 0, ...BED] as Rect }
  const plants = PetArt.record('garden-bed-common044')?.plantAnchors ?? PLANTS
  const [back, front] = [plants.slice(0, 3), plants.slice(3)]
  let rowGap = 4
  const band = canonical ? null : gardenRow()
  const firstTop = bed.y + Math.min(...back.map(([, y]) => y)) * scale - 44 / k
  // The free band begins below the top of the back row's touch areas, so the bed moves down, but
  // no further than the front row has room. With 20 units needed and 10 left, it moves 10. This
  // must happen before the plots are worked out.
  if (band && firstTop < band.top) {
    rowGap = -1
    const lowest = bed.y + Math.max(...front.map(([, y]) => y)) * scale + (rowGap + 22) / k
    bed.y += Math.max(0, Math.min(band.top - firstTop, band.bottom - lowest))
  }
  const plots = plants.map(([px, py], index): GardenPlotPlace => {
    const [x, y] = [bed.x + px * scale, bed.y + py * scale]
    // Touch areas of the back row end at the plant's foot and those of the front row sit lower,
    // which keeps the rows apart.
    const middle = index < 3 ? y - 22 / k : y + rowGap / k
    return {
      index,
      x: d2(x),
      y: d2(y),
      footprint: { x: x - 150 * scale, y: y - 80 * scale, w: 300 * scale, h: 155 * scale },
      hit: { x: x - 22 / k, y: middle - 22 / k, w: 44 / k, h: 44 / k },
    }
  })
  const bounds = {
    x: bed.x + 48 * scale,
    y: bed.y + 285 * scale,
    w: 1440 * scale,
    h: 510 * scale,
  }
  // Plot 3 is the first of the front row, so the order of the anchors matters here too.
  const plant = { x: safe.x1 - 25, y: plots[3].y - 2 }
  const free = { x: 184, y: 420, w: 150, h: 88 }
  return {
    version: 5,
    welt,
    skin: garten,
    material,
    safeStage: safe,
    bed,
    plots,
    bounds,
    center: { x: bed.x + w / 2, y: (plots[0].y + plots[3].y) / 2 },
    facilities: {
      // Held sideways, bars and area buttons cover the left; the meadow on the right is free
      ...(GEO.quer && !canonical
        ? {
            beet: { x: safe.x1 + 92, y: 536, s: 0.8 },
            lager: { x: safe.x1 + 86, y: 462, s: 0.76 },
          }
        : {
            beet: { x: safe.x0 + 44, y: bounds.y - 45, s: 0.8 },
            lager: { x: safe.x0 + 45, y: bounds.y - 108, s: 0.76 },
          }),
      werk: { x: safe.x1 - 48, y: Math.min(bounds.y - 109, 430), s: 0.8 },
    },
    signature: {
      ...plant,
      footprint: { x: plant.x - 21, y: plant.y - 10, w: 42, h: 20 },
      visualBounds: { x: plant.x - 30, y: plant.y - 95, w: 60, h: 98 },
    },
    petRoute: YARD_ROUTE,
    freeAreas: {
      pet: free,
      approach: free,
      deco: { x: safe.x0, y: safe.y0, w: safe.w, h: safe.h },
    },
  }
}
