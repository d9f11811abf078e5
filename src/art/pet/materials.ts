import type { Figure } from './types'

/** Behind the body's outline, over the body, or over the ghost, which has no body. */
export type MaterialPlace = 'back' | 'front' | 'ghost'

/** The glow, sparks and strokes that belong to one species, when they are drawn at this place. */
export function material({ u, id, pal, bW, bH, bY }: Figure, place: MaterialPlace): string {
  if (id !== 'mopsi' || place !== 'front') return ''
  return (
    `<defs><radialGradient id="${u}-mopsiBlush" cx="50%" cy="58%" r="48%"><stop offset="0%" stop-color="#FFEDF0" stop-opacity="0.95"/>` +
    `<stop offset="50%" stop-color="${pal.blush}" stop-opacity="0.6"/><stop offset="100%" stop-color="${pal.blush}" stop-opacity="0"/></radialGradient></defs>` +
    `<ellipse cx="100" cy="${bY + 0.06 * bH}" rx="${0.44 * bW}" ry="${0.34 * bH}" fill="url(#${u}-mopsiBlush)"/>`
  )
}
