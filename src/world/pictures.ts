import { type BuildingId, GEB } from './model/catalogue'
import { DEKO } from './model/decorations'
import { WELTBAU } from './scene/drawers'
import { buildingBox } from './scene/painted-layers'

/** A painted decoration as a picture of its own. */
export function miniIcon(type: string): string {
  const { w, h } = DEKO[type]
  return `<svg class="deko-icon" viewBox="${-(w / 2 + 4)} ${-(h + 4)} ${w + 8} ${h + 8}" aria-hidden="true">${WELTBAU.ZDEKO[type]()}</svg>`
}

/** The painted building as it stands, or will stand, in this world. */
export function buildingPicture(id: BuildingId): string {
  const box = buildingBox(id)
  if (!box) return GEB[id].i
  const { width, height } = box
  return `<svg class="building-picture" viewBox="${-width / 2} ${-height} ${width} ${height}" aria-hidden="true">${WELTBAU.ZEICHNE[id]()}</svg>`
}
