/*
 * Settles the colours a pet wears and writes them as SVG gradients. A palette is built in layers
 * of which the later one wins: the species' own colours, gold for a golden pet, then the costume.
 * `paintServers` takes the finished palette from the figure and answers the definitions as one
 * string; the ids written here begin with `u`, which keeps pets with different uids on one page
 * apart.
 */
import { mixc } from '../../core/colour'
import { own } from '../../core/numbers'
import { SKINPAL } from '../accessories/catalogue'
import { paintedHead } from '../sources'
import type { Palette } from '../species'
import { coatedHead, coatPaint } from './coat'
import type { Figure } from './types'

/**
 * Names neither `base` nor `dark`: `gilded` mixes those, and `figureOf` calls it only for a golden
 * pet that has a painted coat.
 */
const GOLD = { light: '#FFF2C0', belly: '#FFF6D8', blush: '#FFC85C' }
const RAINBOW = ['#FF9AA2', '#FFD97D', '#A8E6CF', '#9AD0EC', '#C9A0E8']

/** The coat of a golden pet is gold all over, with a breath of its own colour. */
export const gilded = (pal: Palette): Palette => ({
  ...pal,
  base: mixc('#FBD25C', pal.base, 0.1),
  dark: mixc('#CC8F24', pal.dark, 0.1),
})

/** The first worn costume that recolours its wearer. */
export const wornSkin = (acc: readonly string[]) => acc.find(id => own(SKINPAL, id))

/**
 * The order of the spreads is the rule: a costume's entries replace the golden ones, and what
 * neither names stays as in `pal`. Without gold, `false` is spread, which adds nothing.
 */
export const wornPalette = (pal: Palette, gold: boolean, skin?: string): Palette => ({
  ...pal,
  ...(gold && GOLD),
  ...own(SKINPAL, skin),
})

const stop = (offset: string, colour: string, opacity = 1) =>
  `<stop offset="${offset}" stop-color="${colour}"${opacity === 1 ? '' : ` stop-opacity="${opacity}"`}/>`

/**
 * The id has to follow the tag name directly, since `litForMirror` finds gradients by that
 * beginning. It turns `-bg` about the shape's middle, so that its centre moves from 0.38 to 0.62.
 */
const radial = (id: string, cx: number, cy: number, r: number, stops: string, attributes = '') =>
  `<radialGradient id="${id}" cx="${cx}" cy="${cy}" r="${r}"${attributes}>${stops}</radialGradient>`

const linear = (id: string, from: [number, number], to: [number, number], stops: string) =>
  `<linearGradient id="${id}" x1="${from[0]}" y1="${from[1]}" x2="${to[0]}" y2="${to[1]}">${stops}</linearGradient>`

/**
 * The first non-empty answer wins: the coat, the painted head, then a plain gradient. With `hR` 50
 * and `hY` 90 the plain one is centred on (88, 69) with a radius of 85.
 */
function head(figure: Figure, fur: string): string {
  const { options, u, id, cards, hR, hY } = figure
  const skin = wornSkin(options.acc ?? [])
  const painted = cards
    ? ''
    : paintedHead(options.uid || 'p0', id || 'mopsi', skin, Boolean(options.gold), hR, hY)
  // In picture units, so that every shape of head gets the same soft rounding.
  return (
    coatedHead(figure, painted) ||
    painted ||
    radial(`${u}-headbg`, 100 - 0.24 * hR, hY - 0.42 * hR, 1.7 * hR, fur, ' gradientUnits="userSpaceOnUse"')
  )
}

/** The gradients that all parts of one picture fill and stroke with. */
export function paintServers(figure: Figure): string {
  // The iris takes its colours from `species.pal`, not from `pal`, so gold and costumes leave it
  // alone.
  const { u, species, pal, cards } = figure
  const fur = stop('0%', pal.light) + stop('48%', pal.base) + stop('100%', pal.dark)
  return (
    radial(`${u}-bg`, 0.38, 0.28, 0.95, fur) +
    head(figure, fur) +
    radial(`${u}-belly`, 0.5, 0.35, 0.8, stop('0%', pal.belly) + stop('100%', pal.belly, 0.25)) +
    radial(`${u}-hl`, 0.5, 0.5, 0.5, stop('0%', '#FFFFFF', cards ? 0.55 : 0.3) + stop('100%', '#FFFFFF', 0)) +
    radial(`${u}-blushg`, 0.5, 0.5, 0.5, stop('0%', pal.blush, 0.85) + stop('100%', pal.blush, 0)) +
    radial(
      `${u}-iris`,
      0.5,
      0.92,
      0.78,
      stop('0%', mixc(species.pal.light, '#FFE2B0', 0.35), 0.95) +
        stop('32%', species.pal.accent, 0.75) +
        stop('70%', species.pal.accent, 0.22) +
        stop('100%', species.pal.accent, 0),
    ) +
    radial(`${u}-glow`, 0.5, 0.5, 0.5, stop('0%', '#FFB35C', 0.95) + stop('100%', '#FF6B3C', 0)) +
    linear(`${u}-horng`, [0, 1], [0, 0], stop('0%', '#F0E2C8') + stop('100%', '#FFF8E8')) +
    linear(
      `${u}-donnihorn`,
      [0, 1],
      [0.3, 0],
      stop('0%', '#B9812F') + stop('55%', pal.accent) + stop('100%', '#FFF6D8'),
    ) +
    linear(`${u}-rbw`, [0, 0], [1, 0], RAINBOW.map((colour, i) => stop(`${25 * i}%`, colour)).join('')) +
    coatPaint(figure)
  )
}
