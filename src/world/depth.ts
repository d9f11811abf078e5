import type { Box } from '../care/home/boxes'
import { $, $$ } from '../core/dom'
import { own } from '../core/numbers'
import type { BuildingId } from './model/catalogue'
import { DEKO } from './model/decorations'
import type { Point } from './model/geometry'
import { type DekoBounds, dekoBounds, rectsTouch } from './model/placement'
import { spotFor } from './model/stands'
import { placedPieces } from './model/world-state'
import { petLeft, roam } from './roaming'
import { petPlaced } from './roaming-frame'
import { layerPainted, pressByKey } from './scene/layer-painting'

/** Who passes behind what: buildings step in front of the pet, tall decorations let it shine through. */

interface Standing {
  group: SVGGElement
  /** Its place among its neighbours in the back drawing. */
  mark: Element
  ground: number
  box: DOMRect
}

interface TallPiece {
  group: SVGGElement
  y: number
  visual: DekoBounds['visual']
}

// Measured once for each painting: both are asked for every picture of the living screen
let buildings: Standing[] | null = null
let tall: TallPiece[] | null = null

function measureBuildings(): Standing[] {
  const matrix = $<SVGSVGElement>('#bauwsvg')?.getScreenCTM()
  if (!matrix) return []
  return $$<SVGGElement>('#bauwsvg .w6geb').map(group => {
    return {
      group,
      mark: group.nextElementSibling!,
      ground: matrix.f + matrix.d * spotFor(group.dataset.geb as BuildingId).y,
      box: (group.querySelector('[data-art-bounds]') ?? group).getBoundingClientRect(),
    }
  })
}

/** The drawing in front of the pet. It stands beside the pet, for a layer can't reach out of another. */
function frontDrawing(): SVGSVGElement {
  const known = $<SVGSVGElement>('#bauwsvg-front')
  if (known) return known
  const layer = document.createElement('div')
  layer.id = 'baufront'
  layer.onkeydown = pressByKey
  const drawing = $('#bauwsvg')!.cloneNode(false) as SVGSVGElement
  drawing.id = 'bauwsvg-front'
  layer.append(drawing)
  $('#petwrap')!.after(layer)
  return drawing
}

/**
 * Brings every building in front of which the pet does not stand over it. Both are pixels of the page; nulls put
 * everything back. Answers whether a building stands in front of the pet now.
 */
export function buildingDepth(pet: Box | null, foot: Point | null): boolean {
  buildings ??= measureBuildings()
  let any = false
  for (const { group, mark, ground, box } of buildings) {
    const ahead =
      pet !== null &&
      foot !== null &&
      foot.y < ground - 1 &&
      pet.left < box.right &&
      pet.right > box.left &&
      pet.top < box.bottom &&
      pet.bottom > box.top
    any ||= ahead
    if (group.dataset.petBehind === String(ahead)) continue
    group.dataset.petBehind = String(ahead)
    const hadKeys = group === document.activeElement
    if (!ahead) mark.before(group)
    else {
      const drawing = frontDrawing()
      // They were measured from back to front
      const place = buildings.findIndex(one => one.group === group)
      const next = buildings.slice(place + 1).find(one => one.group.ownerSVGElement === drawing)
      drawing.insertBefore(group, next?.group ?? null)
    }
    if (hadKeys) group.focus({ preventScroll: true })
  }
  $('#bauwelt')?.classList.toggle('w6pet-behind', any)
  return any
}

function measureTall(): TallPiece[] {
  const groups = new Map($$<SVGGElement>('#bauwsvg .w6deko').map(group => [group.dataset.deko, group]))
  return placedPieces().flatMap(piece => {
    const group = groups.get(String(piece?.id))
    const bounds = group && own(DEKO, piece.t)?.high && dekoBounds(piece.t, piece.x, piece.y, piece.rot)
    return bounds ? [{ group, y: piece.y, visual: bounds.visual }] : []
  })
}

/** Lets tall decorations fade while the pet stands behind them. */
export function dekoDepth(): void {
  tall ??= measureTall()
  const { kx, ky, footprint } = roam
  const rx = Math.max(20, footprint.bodyRx)
  const h = Math.max(62, footprint.bodyH)
  const body = { x: kx - rx, y: ky - h, w: 2 * rx, h: h + 4 }
  for (const { group, y, visual } of tall) {
    const hides = ky < y + 8 && rectsTouch(visual, body) ? '1' : '0'
    if (group.dataset.petOccludes !== hides) group.dataset.petOccludes = hides
  }
}

export function install(): void {
  let last: Parameters<typeof buildingDepth> = [null, null]
  const sort = () => {
    buildingDepth(...last)
    dekoDepth()
  }
  layerPainted.on(() => {
    // All buildings stand in the back drawing again
    for (const group of $$<SVGGElement>('#bauwsvg .w6geb')) delete group.dataset.petBehind
    $('#baufront')?.remove()
    buildings = tall = null
    sort()
  })
  petPlaced.on((pet, foot) => {
    last = [pet, foot]
    sort()
  })
  petLeft.on(() => {
    last = [null, null]
    sort()
  })
}
