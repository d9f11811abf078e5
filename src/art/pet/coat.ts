import { hx2rgb, mixc } from '../../core/colour'
import { ghostSize } from './outlines'
import type { Figure } from './types'

/** The colour in its own shadow. */
export const deep = (colour: string) => `rgb(${hx2rgb(colour).map(value => Math.round(value ** 2 / 255))})`

/** How much farther the picture reaches than the form that it was painted for. */
const REACH = 1.45

/** The picture, which stands in the drawing once, in a place of its own. */
const placed = (u: string, x: number, y: number, width: number, height: number) =>
  `<use href="#${u}-coat" transform="translate(${x} ${y}) scale(${width} ${height})"/>`

const around = (u: string, rx: number, ry: number) =>
  placed(u, -REACH * rx, -REACH * ry, 2 * REACH * rx, 2 * REACH * ry)

/** A paint about the middle line. Browsers paint the whole tile anew for each shape: it is no larger than needed. */
const tile = (id: string, y: number, rx: number, ry: number, inside: string) =>
  `<pattern id="${id}" patternUnits="userSpaceOnUse" x="${100 - rx}" y="${y - ry}" width="${2 * rx}" height="${2 * ry}"><g transform="translate(${rx} ${ry})">${inside}</g></pattern>`

/** The painted head with its coat, as one paint; the ghost's arms wear it, too. */
export function coatedHead({ u, coat, ghost, hR, hY }: Figure, painted: string): string {
  const head = /<image width="([^"]+)".*?>/.exec(painted)
  if (!coat || !head) return ''
  const r = ghost ? ghostSize(hR, hY).G : hR
  const corner = -Number(head[1]) / 2
  const skin = `<g transform="translate(${corner} ${corner})">${head[0]}</g>`
  return tile(`${u}-headbg`, hY, REACH * r, REACH * r, skin + around(u, r, r))
}

/**
 * The coat on something small that grows out of the pet, painted as one with what lies under it. `from` and `wide` say
 * which part of the picture it shows; the paint reaches a little farther than the shape, for strokes that are wide.
 */
const grown = (u: string, name: string, under: string, from: number, wide: number) =>
  `<pattern id="${u}-${name}" x="-0.5" y="-0.5" width="2" height="2" patternContentUnits="objectBoundingBox"><rect width="2" height="2" fill="${under}"/><g transform="translate(1 0)">${placed(u, (-from * 2) / wide - 1, -0.3, 2 / wide, 6)}</g></pattern>`

type Stop = [offset: number, colour: string, opacity?: number]

/** Tails with the fur of the body; the others are dark. */
const FURRY_TAILS = ['pom', 'puff', 'curl']

/**
 * The coat as paints: the picture on the body (`-bodycoat`) and on the limbs of each side (`-limbL`, `-limbR`), the sun
 * on the head's edge (`-rim`), what hides the hard rims of a limb (`-joint` and `-paw`), and the whole fur of ears and
 * tail (`-furL`, `-furR`, `-furtail`).
 */
export function coatPaint({ u, coat, species, pal, hR, hY, bW, bH, bY }: Figure): string {
  if (!coat) return ''
  const stop = ([offset, colour, opacity = 1]: Stop) =>
    `<stop offset="${offset}" stop-color="${colour}" stop-opacity="${opacity}"/>`
  const radial = (name: string, place: string, ...stops: Stop[]) =>
    `<radialGradient id="${u}-${name}" ${place}>${stops.map(stop).join('')}</radialGradient>`
  const sun = mixc(pal.light, '#FFF4D8', 0.4)
  const corner = `gradientUnits="userSpaceOnUse" cx="${100 - 0.62 * hR}" cy="${hY - 0.72 * hR}" r="${0.75 * hR}"`
  /** Fitted to a thin bend, which is painted wider than it is; shows the picture from this far to the right. */
  const limb = (side: string, from: number) =>
    `<pattern id="${u}-limb${side}" x="-1.2" y="-0.5" width="3.4" height="2" patternContentUnits="objectBoundingBox"><g transform="translate(1.7 0)">${placed(u, -11 * from - 1.7, -2.6, 11, 5)}</g></pattern>`
  return (
    `<image id="${u}-coat" width="1" height="1" preserveAspectRatio="none" href="${coat}"/>` +
    tile(`${u}-bodycoat`, bY - 0.29 * bH, 0.5 * bW, 0.71 * bH, around(u, 0.56 * bW, 0.8 * bH)) +
    limb('L', 0.08) +
    limb('R', 0.58) +
    grown(u, 'furL', `url(#${u}-bg)`, 0.52, 0.36) +
    grown(u, 'furR', `url(#${u}-bg)`, 0.6, 0.36) +
    grown(u, 'furtail', FURRY_TAILS.includes(species.parts.tail) ? `url(#${u}-bg)` : pal.dark, 0.6, 0.3) +
    radial('rim', corner, [0, sun, 0.85], [1, sun, 0]) +
    radial('joint', '', [0.4, pal.base], [1, pal.base, 0]) +
    radial('paw', 'fx="0.38" fy="0.3"', [0, pal.light], [0.72, pal.base], [1, pal.base, 0])
  )
}

/** What an ear or the tail is painted with; `plain` without a coat. */
export const fur = ({ u, coat }: Figure, part: 'L' | 'R' | 'tail', plain = `url(#${u}-bg)`) =>
  coat ? `url(#${u}-fur${part})` : plain

/** What lies over a drawn part, where there is a coat; `draw` gets its paints by name. */
export const coat = (figure: Figure, draw: (paint: (name: string) => string) => string): string =>
  figure.coat && draw(name => `url(#${figure.u}-${name})`)
