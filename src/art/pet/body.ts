/*
 * Draws a pet's torso as one string of SVG, stacked from back to front, since later elements cover
 * earlier ones. The outline is computed once and reused for the fill, the mythic rim, the coat and
 * the chin's shadow, so that their edges coincide. Each mark is a small function that gets the
 * figure's measures and runs only if the figure has that mark. Gradients are referred to by ids
 * that begin with the figure's `u` and, but for the chin's, have to be defined elsewhere in the
 * same drawing.
 */
import { path } from '../drawing'
import { coat, deep } from './coat'
import { chinOf } from './heads'
import { material } from './materials'
import { bodyOutline } from './outlines'
import type { Figure } from './types'

const group = (paint: string, inside: string) => `<g ${paint}>${inside}</g>`
const line = (d: string) => `<path d="${d}"/>`

/**
 * Three arcs that grow narrower downwards. `sag` is the height of the control point, and the curve
 * gets only half way there: the first has its ends at -2 and its control point at 4, so its lowest
 * point is bY + 1.
 */
function plates({ pal, bW, bY }: Figure): string {
  const arc = (half: number, high: number, sag: number) =>
    line(path`M${100 - half * bW} ${bY + high}Q100 ${bY + sag} ${100 + half * bW} ${bY + high}`)
  return group(
    `stroke="${pal.accent}" stroke-width="1.6" fill="none" opacity="0.5"`,
    arc(0.2, -2, 4) + arc(0.17, 10, 15) + arc(0.13, 21, 25),
  )
}

/**
 * The glow grows with the body, while the zigzags keep their size and merely move with bY.
 */
function cracks({ u, bW, bH, bY }: Figure): string {
  const zigzag = (points: [number, number][]) =>
    line(`M${points.map(([x, y]) => `${x} ${bY + y}`).join('L')}`)
  return (
    `<ellipse cx="100" cy="${bY + 2}" rx="${0.26 * bW}" ry="${0.36 * bH}" fill="url(#${u}-glow)"/>` +
    group(
      'stroke="#FFB35C" stroke-width="1.6" fill="none" opacity="0.9"',
      zigzag([
        [90, -6],
        [96, 1],
        [91, 9],
        [98, 16],
      ]) +
        zigzag([
          [109, -2],
          [104, 6],
          [110, 13],
        ]),
    )
  )
}

function sunFreckles({ pal, bW, bY }: Figure): string {
  const spot = (x: number, y: number, r: number) =>
    `<circle cx="${100 + x * bW}" cy="${bY + y}" r="${r * bW}"/>`
  return group(
    `fill="${pal.accent}" opacity="0.8"`,
    spot(0.3, 6, 0.028) + spot(0.24, 14, 0.02) + spot(0.34, 16, 0.016),
  )
}

/**
 * Both arcs join the same two points and bulge to the left; the shape between the wider and the
 * tighter one is the crescent. SVG enlarges a radius that is less than half the distance between
 * the points, here 0.08 * bH.
 */
function crescent({ bW, bH, bY }: Figure): string {
  const [x, y, low] = [100 - 0.3 * bW, bY - 0.02 * bH, 0.16 * bH]
  const [outer, inner] = [0.09 * bW, 0.06 * bW]
  const d = path`M${x} ${y}A${outer} ${outer} 0 1 0 ${x} ${y + low}A${inner} ${inner} 0 1 1 ${x} ${y}Z`
  return `<path d="${d}" fill="#FFE9B8" opacity="0.9"/>`
}

function stitches({ pal, bW, bY }: Figure): string {
  const cross = (x: number, y: number, side: number) =>
    line(path`M${x} ${y}L${x + side} ${y + side}M${x + side} ${y}L${x} ${y + side}`)
  return group(
    `stroke="${pal.accent}" stroke-width="1.8" stroke-linecap="round"`,
    cross(100 + 0.22 * bW, bY + 8, 6) + cross(100 - 0.3 * bW, bY + 16, 5),
  )
}

/** The belly's light patch; its lower half ends where the body does. */
function belly({ u, bW, bH, bY }: Figure): string {
  // Two half ellipses meet at bY + 4, the lower one flatter by 4.7. With bH = 50 they are 21 and
  // 16.3 high, so the patch ends at bY + 20.3.
  const [rx, high, low] = [0.3 * bW, 0.42 * bH, 0.42 * bH - 4.7]
  const d = path`M${100 - rx} ${bY + 4}A${rx} ${high} 0 0 1 ${100 + rx} ${bY + 4}A${rx} ${low} 0 0 1 ${100 - rx} ${bY + 4}Z`
  return `<path d="${d}" fill="url(#${u}-belly)"/>`
}

/** The soft shadow of the head. */
function chinShade({ u, id, pal, hR, hY }: Figure, outline: string): string {
  // The shade stays even out to the chin and fades over the next 14 units. With hR = 40 and the
  // cap of 0.9 the chin is at 36, the radius is 50 and the fade starts at offset 0.72.
  const chin = Math.min(chinOf(id), 0.9) * hR
  const shade = deep(pal.dark)
  return (
    `<defs><radialGradient id="${u}-chin" gradientUnits="userSpaceOnUse" cx="102" cy="${hY}" r="${chin + 14}"><stop offset="${chin / (chin + 14)}" stop-color="${shade}" stop-opacity="0.5"/><stop offset="1" stop-color="${shade}" stop-opacity="0"/></radialGradient></defs>` +
    `<path d="${outline}" fill="url(#${u}-chin)"/>`
  )
}

/**
 * The order is the order of painting, so a later mark covers an earlier one where they overlap.
 */
const MARKS = [
  ['bellyplates', plates],
  ['glowcracks', cracks],
  ['sunfreckles', sunFreckles],
  ['crescentmark', crescent],
  ['stitch', stitches],
] as const

/** What the group `-bodyg` holds: torso, belly, marks and material. Never asked for a ghost. */
export function body(figure: Figure): string {
  const { u, species, pal, has, bW, bH, bY } = figure
  const outline = bodyOutline(bW, bH, bY)
  const mythic = species.rar === 'm'
  return (
    material(figure, 'back') +
    `<path d="${outline}" fill="url(#${u}-bg)" stroke="${pal.dark}" stroke-width="1.4"/>` +
    (mythic ? `<path d="${outline}" fill="none" stroke="#E63950" stroke-width="2.2" opacity="0.9"/>` : '') +
    belly(figure) +
    coat(figure, paint => `<path d="${outline}" fill="${paint('bodycoat')}"/>${chinShade(figure, outline)}`) +
    MARKS.map(([mark, draw]) => (has(mark) ? draw(figure) : '')).join('') +
    `<ellipse cx="${100 - 0.18 * bW}" cy="${bY - 0.55 * bH}" rx="${0.3 * bW}" ry="${0.22 * bH}" fill="url(#${u}-hl)"/>` +
    material(figure, 'front')
  )
}
