import { $ } from '../core/dom'
import { PetLayoutLandscape } from '../shell/layout'
import { GEO, gardenRow, isSideways, type LayerPlace, layerPlace } from './model/geometry'

const find = (id: string) => document.getElementById(id)

/**
 * The screen is as large as the stage at rest, however near that is seen. Upright, the place shines through below the
 * navigation; nothing of use may stand there.
 */
function freeStage(): DOMRect | undefined {
  const stage = $('#scr-home')?.getBoundingClientRect()
  const nav = $('#nav')?.getBoundingClientRect()
  if (!stage || GEO.quer || !nav?.height) return stage
  return new DOMRect(stage.x, stage.y, stage.width, Math.min(stage.height, nav.top - stage.top))
}

function placeOf(...layers: string[]): LayerPlace | null {
  const stage = freeStage()
  const layer = layers.map(find).find(element => element?.offsetWidth && element.offsetHeight)
  if (!stage?.width || !stage.height || !layer) return null
  const { offsetWidth: width, offsetHeight: height, offsetLeft, offsetTop } = layer
  const k = Math.max(width / GEO.w, height / GEO.h)
  return {
    k,
    ox: stage.left + offsetLeft + (width - GEO.w * k) / 2 - GEO.x0 * k,
    oy: stage.top + offsetTop + (height - GEO.h * k) / 2 - GEO.y0 * k,
    stage,
    nav: $('#nav')?.getBoundingClientRect(),
    row: $('#areachips')?.getBoundingClientRect(),
    firstButton: $('#areachips')?.firstElementChild?.getBoundingClientRect(),
  }
}

/** From scene units to pixels of the page, as the scene lies at rest: a tilted phone moves only its picture. */
export function sceneToPage(): DOMMatrix | null {
  const place = layerPlace('bgart')
  return place && new DOMMatrix([place.k, 0, 0, place.k, place.ox, place.oy])
}

function bandBelowButtons(): { top: number; bottom: number } | null {
  if (!GEO.quer || !matchMedia('(orientation:landscape) and (max-width:700px)').matches) return null
  const place = layerPlace('bgart')
  if (!place) return null
  const { k, oy, stage, row } = place
  // At the foot of the place they leave it free
  if (row && row.top > stage.top + stage.height / 2) return null
  const inset = Number.parseFloat(getComputedStyle(document.documentElement).getPropertyValue('--sat')) || 0
  const top = row?.top ?? stage.top + inset + 56
  return { top: (top + 44 + 4 - oy) / k, bottom: (stage.bottom - 2 - oy) / k }
}

/** Tells the scene how large the page is now. */
export function measureStage(): void {
  const sideways = isSideways(innerWidth, innerHeight)
  const stage = $('#stage')
  if (!sideways && stage?.clientWidth && stage.clientHeight)
    GEO.mess(stage.clientWidth, stage.clientHeight, false)
  else GEO.mess(innerWidth, innerHeight, sideways)
}

export function install(): void {
  isSideways.fill(PetLayoutLandscape)
  layerPlace.fill(placeOf)
  gardenRow.fill(bandBelowButtons)
}
