import { DEKO } from './model/decorations'
import { WELTBAU } from './scene/drawers'

/** A painted decoration as a picture of its own. */
export function miniIcon(type: string): string {
  const { w, h } = DEKO[type]
  return `<svg class="deko-icon" viewBox="${-(w / 2 + 4)} ${-(h + 4)} ${w + 8} ${h + 8}" aria-hidden="true">${WELTBAU.ZDEKO[type]()}</svg>`
}
