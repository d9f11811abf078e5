import { ghostOutline, ghostSize } from './outlines'
import type { Figure } from './types'

/** The head's outline; the ghost's is its whole figure. */
export function headShape({ u, pal, ghost, hR, hY }: Figure): string {
  const paint = `fill="url(#${u}-headbg)" stroke="${pal.dark}" stroke-width="1.4"`
  if (!ghost) return `<ellipse cx="100" cy="${hY}" rx="${hR}" ry="${0.94 * hR}" ${paint}/>`
  const { G, gy } = ghostSize(hR, hY)
  return `<path d="${ghostOutline(G, gy)}" ${paint} opacity="0.96"/>`
}

/** The gem on the storm guardian's forehead. */
export function crownGem({ id, pal, hR, hY }: Figure): string {
  if (id !== 'donni') return ''
  const [x, y, wide, high] = [100, hY - 0.84 * hR, 0.19 * hR, 0.3 * hR]
  return `<path d="M${x} ${y - high}L${x + wide} ${y}L${x} ${y + high}L${x - wide} ${y}Z" fill="${pal.accent}" stroke="${pal.dark}" stroke-width="0.8"/>`
}
