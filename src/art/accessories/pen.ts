import { d2 } from '../../core/numbers'
import { path } from '../drawing'

/** Strokes shared by the accessories; x = 100 is the middle line, y grows downward. */

export const fill = (d: string, colour: string, more = ''): string =>
  `<path d="${d}" fill="${colour}"${more && ` ${more}`}/>`

export const stroke = (d: string, colour: string, width: number, more = ''): string =>
  `<path d="${d}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round"${more && ` ${more}`}/>`

export const circle = (x: number, y: number, r: number, colour: string, more = ''): string =>
  `<circle cx="${d2(x)}" cy="${d2(y)}" r="${r}" fill="${colour}"${more && ` ${more}`}/>`

export const ellipse = (x: number, y: number, rx: number, ry: number, colour: string, more = ''): string =>
  `<ellipse cx="${d2(x)}" cy="${d2(y)}" rx="${d2(rx)}" ry="${d2(ry)}" fill="${colour}"${more && ` ${more}`}/>`

export const rect = (x: number, y: number, w: number, h: number, r: number, colour: string): string =>
  `<rect x="${d2(x)}" y="${d2(y)}" width="${d2(w)}" height="${d2(h)}" rx="${r}" fill="${colour}"/>`

export const group = (paint: string, ...shapes: string[]): string =>
  `<g${paint && ` ${paint}`}>${shapes.join('')}</g>`

export const turned = (degrees: number, x: number, y: number, ...shapes: string[]): string =>
  group(`transform="rotate(${degrees} ${d2(x)} ${d2(y)})"`, ...shapes)

/** Left, then right: `s` is the side. */
export const both = (draw: (s: -1 | 1) => string): string => draw(-1) + draw(1)

/** On from (x1, y1) to (x2, y2), sagging; a negative sag rises. */
export const bend = (x1: number, y1: number, x2: number, y2: number, sag: number): string =>
  path`Q${(x1 + x2) / 2} ${(y1 + y2) / 2 + sag} ${x2} ${y2}`

export const arc = (x1: number, y1: number, x2: number, y2: number, sag: number): string =>
  path`M${x1} ${y1}` + bend(x1, y1, x2, y2, sag)

/** Lies across the middle: half its width, its upper edge's height and sag, how high it is, its lower edge's sag. */
export const band = (half: number, y: number, sag: number, high: number, lowSag: number): string => {
  const [left, right, low] = [100 - half, 100 + half, y + high]
  return `${arc(left, y, right, y, sag)}V${d2(low)}${bend(right, low, left, low, lowSag)}Z`
}

/** Open below; `low` sags the edge that closes it. `narrow` draws its sides in a little. */
export const dome = (half: number, y: number, high: number, low = 0, narrow = 0): string => {
  const [left, right, top] = [100 - half, 100 + half, y - high]
  return `${path`M${left} ${y}Q${left + narrow} ${top} 100 ${top}Q${right - narrow / 2} ${top} ${right} ${y}`}${bend(right, y, left, y, low)}Z`
}

/** Runs through the values over and over. */
export const pulse = (attribute: string, values: (number | string)[], seconds: number): string =>
  `<animate attributeName="${attribute}" values="${values.join(';')}" dur="${seconds}s" repeatCount="indefinite"/>`

/** A spark that twinkles. */
export const spark = (x: number, y: number, r: number, colour: string, values: number[], seconds: number) =>
  `<circle cx="${d2(x)}" cy="${d2(y)}" r="${r}" fill="${colour}">${pulse('opacity', values, seconds)}</circle>`
