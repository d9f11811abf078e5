import { material } from './materials'
import { bodyOutline } from './outlines'
import type { Figure } from './types'

/** What the group `-bodyg` holds: torso, belly, marks and material. Never asked for a ghost. */
export function body(figure: Figure): string {
  const { u, pal, bW, bH, bY } = figure
  return (
    material(figure, 'back') +
    `<path d="${bodyOutline(bW, bH, bY)}" fill="url(#${u}-bg)" stroke="${pal.dark}" stroke-width="1.4"/>` +
    `<ellipse cx="100" cy="${bY + 4}" rx="${0.3 * bW}" ry="${0.42 * bH}" fill="url(#${u}-belly)"/>` +
    material(figure, 'front')
  )
}
