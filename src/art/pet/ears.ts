import { d1 } from '../drawing'
import type { Figure } from './types'

/** The groups `-earL` and `-earR`, each with the point it turns about; they stand behind the head. */
export function ears({ u, species, shape, pal, hR, hY }: Figure): string {
  if (species.parts.ears === 'none') return ''
  const y = hY - 0.62 * hR
  const ear = (side: string, x: number) =>
    `<g id="${u}-ear${side}" data-px="${d1(x)}" data-py="${d1(y + 14)}">` +
    `<circle cx="${x}" cy="${y}" r="${16 * shape.earS}" fill="url(#${u}-bg)" stroke="${pal.dark}" stroke-width="1.4"/></g>`
  return ear('L', 100 - 0.65 * hR) + ear('R', 100 + 0.65 * hR)
}

/** The wool along the top of the head. */
export function fluff({ u, has, shape, hR, hY }: Figure): string {
  if (!has('cloudfluff')) return ''
  const balls = Array.from({ length: 7 }, (_, i) => {
    const angle = Math.PI * (0.12 + (0.76 * i) / 6)
    const [x, y] = [100 - Math.cos(angle) * 0.95 * hR, hY - Math.sin(angle) * 0.95 * hR]
    return `<circle cx="${x}" cy="${y}" r="${13 * shape.earS}"/>`
  })
  return `<g fill="url(#${u}-bg)">${balls.join('')}</g>`
}

/** The group `-gillsg`. */
export function gills({ u, has, pal, hR, hY }: Figure): string {
  if (!has('gills')) return ''
  const beads = [-1, 1].flatMap(s =>
    [0, 1, 2].map(i => `<circle cx="${100 + s * (0.92 * hR + 8)}" cy="${hY - 0.35 * hR + 13 * i}" r="6"/>`),
  )
  return `<g id="${u}-gillsg" fill="${pal.accent}">${beads.join('')}</g>`
}
