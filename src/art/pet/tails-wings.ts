import { bodyOutline, ghostOutline, ghostSize } from './outlines'
import type { Figure } from './types'

const MARGIN = 3.4

/** A dark shadow of the whole pet behind everything; only the playing cards show it. */
export function silhouette({ ghost, cards, hR, hY, bW, bH, bY }: Figure): string {
  const { G, gy } = ghostSize(hR, hY)
  const shapes = ghost
    ? `<path d="${ghostOutline(G + MARGIN, gy)}"/>`
    : `<ellipse cx="100" cy="${hY}" rx="${hR + MARGIN}" ry="${0.94 * hR + MARGIN}"/>` +
      `<path d="${bodyOutline(bW + 2 * MARGIN, bH + MARGIN, bY)}"/>`
  return `<g class="silo" pointer-events="none" opacity="${cards ? 0.45 : 0}" fill="#42322C">${shapes}</g>`
}

/** The tail, and the x of the point it turns about (its y is the body line). */
export function tail({ u, species, ghost, cards, shape, weightScale, bW, bY }: Figure): {
  drawing: string
  pivotX: number
} {
  const kind = species.parts.tail
  const ball = kind === 'pom' || kind === 'puff'
  const shift = cards ? 0 : (bW / 2) * (weightScale - 1) + (ball ? 5 * shape.partS - 10 : 0)
  const drawing =
    ghost || kind === 'none'
      ? ''
      : `<circle cx="${100 + bW / 2 + 10 + shift}" cy="${bY + 8}" r="${13 * shape.partS}" fill="url(#${u}-bg)"/>`
  return { drawing, pivotX: 100 + bW / 2 + shift }
}

/**
 * Both wings, each drawn about its own root at (0, 0); the left one reaches to negative x.
 * A wing must be one single element: that element flaps.
 */
export function wings({ u, species, pal }: Figure): { left: string; right: string } {
  if (species.parts.wings === 'none') return { left: '', right: '' }
  const wing = (s: number) =>
    `<path d="M0 0Q${-24 * s} -8 ${-26 * s} 12Q${-12 * s} 22 ${2 * s} 10Z" fill="url(#${u}-bg)" stroke="${pal.dark}" stroke-width="1.4"/>`
  return { left: wing(1), right: wing(-1) }
}
