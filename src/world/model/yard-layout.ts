import { PetArt } from '../../art/painted/pictures'
import { type BuildingId, isWorld, SPOT, type Stand, WELT_VERSATZ } from './catalogue'
import { type Box, GEO, layerPlace } from './geometry'

/** The two buildings that move so that both fit on the screen. */
export type Mover = 'brunnen' | 'kueche'

interface YardView {
  k: number
  /** Where the row of area buttons begins, if it lies over the yard. */
  buttons: number
  ox: number
  oy: number
  x0: number
  x1: number
  y0: number
  y1: number
}

interface PictureSize {
  w: number
  h: number
  /** The name plate below the picture. */
  label: number
}

interface YardLayout {
  world: string
  mode: 'stacked' | 'compact' | 'wide'
  safe: YardView
  spots: Record<Mover, Stand>
  sizes: Record<Mover, PictureSize>
}

/** Where a building stands before the screen has its say. */
export function yardBase(id: BuildingId, world: string): Stand {
  const { x, y, s } = SPOT[id]
  const [dx, dy, ds = 0] = (isWorld(world) && WELT_VERSATZ[world]?.[id]) || [0, 0]
  return { x: x + dx, y: y + dy, s: s + ds }
}

function yardSize044(id: BuildingId, world: string): PictureSize {
  const art = PetArt.record(`building-${world}-${id}`)
  const [, , width, height] = art?.paintRect ?? art?.sourceRect ?? [0, 0, art?.width ?? 0, art?.height ?? 0]
  const w = id === 'brunnen' ? 100 : 130
  return { w, h: art ? (w * height) / width : id === 'brunnen' ? 117 : 104, label: id === 'kueche' ? 22 : 0 }
}

/** The part of the yard that no bar covers, in scene units. */
function yardViewport044(canonical: boolean): YardView {
  const view = { x0: 12, x1: 388, y0: 320, y1: 690 }
  const buttons = Number.POSITIVE_INFINITY
  if (canonical) return { k: 1, ox: 0, oy: 0, buttons, ...view }
  const place = layerPlace('bauwelt', 'stage')
  if (!place) {
    const k = Math.max(0.1, GEO.k)
    return { k, ox: 0, oy: 0, buttons, x0: view.x0 / k, x1: view.x1 / k, y0: view.y0 / k, y1: view.y1 / k }
  }
  const { k, ox, oy, stage, nav, row, firstButton } = place
  let [left, bottom] = [stage.left + 12, stage.bottom - 12]
  if (GEO.quer && nav && nav.height > 2 * nav.width) left = Math.max(left, nav.right + 12)
  if (!GEO.quer && row?.width && row.top > stage.top) bottom = Math.min(bottom, row.top - 8)
  return {
    k,
    buttons: firstButton?.width ? (firstButton.left - ox) / k : buttons,
    ox,
    oy,
    x0: (left - ox) / k,
    x1: (stage.right - 12 - ox) / k,
    y0: (stage.top + 8 - oy) / k,
    y1: (bottom - oy) / k,
  }
}

/** So far the well may step back to make room for the kitchen. */
const LIFT = 36

/** The kitchen stands below the well; where that is too low, they stand side by side. */
export function yardLayout(asked: string, canonical = false): YardLayout {
  const world = isWorld(asked) ? asked : 'meadow'
  const safe = yardViewport044(canonical)
  const spots = { brunnen: yardBase('brunnen', world), kueche: yardBase('kueche', world) }
  const sizes = { brunnen: yardSize044('brunnen', world), kueche: yardSize044('kueche', world) }
  const { brunnen: well, kueche: kitchen } = spots
  const gap = 8 / safe.k
  const label = sizes.kueche.label * kitchen.s
  const wide = !canonical && GEO.quer
  const stacked = Math.max(kitchen.y, well.y + sizes.kueche.h * kitchen.s + gap)
  // Beside the area buttons there is room for the name plate
  const beside = kitchen.x + 43 * kitchen.s <= safe.buttons + 4 / safe.k
  const low = Math.max(0, stacked + (beside ? -gap : label) - safe.y1)
  if (!wide && low <= LIFT) {
    well.y -= low
    kitchen.y = stacked - low
    for (const id of ['brunnen', 'kueche'] as const)
      spots[id].x = Math.max(spots[id].x, safe.x0 + (sizes[id].w * spots[id].s) / 2)
    return { world, mode: 'stacked', safe, spots, sizes }
  }
  const wellHalf = (sizes.brunnen.w * well.s) / 2
  well.x = safe.x0 + wellHalf
  kitchen.x = well.x + wellHalf + gap + (sizes.kueche.w * kitchen.s) / 2
  kitchen.y = wide ? Math.min(kitchen.y, safe.y1 - label) : safe.y1 - label
  well.y = Math.min(well.y, safe.y1)
  return { world, mode: wide ? 'wide' : 'compact', safe, spots, sizes }
}

export const isMover = (id: string): id is Mover => id === 'brunnen' || id === 'kueche'

/** Where a finger finds a yard building, about its foot and before its scale. */
export function yardHit(id: BuildingId, world: string, { s }: Stand): Box {
  if (!isMover(id)) return { x: -70, y: -112, w: 140, h: 120 }
  const { safe, sizes } = yardLayout(world)
  const { w, h, label } = sizes[id]
  const least = 44 / (safe.k * s)
  const [width, height] = [Math.max(w, least), Math.max(h + label, least)]
  return { x: -width / 2, y: -h - (height - h - label) / 2, w: width, h: height }
}
