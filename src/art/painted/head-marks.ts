import type { Palette } from '../species'
import { starPath } from '../star'
import type { Brush } from './head-brush'

/** Calls `draw` for every place in a list such as '0 -64 8, 12 30 4': x, y and a radius. */
const each = (places: string, draw: (x: number, y: number, r: number) => string) =>
  places
    .split(', ')
    .map(place => draw(...(place.split(' ').map(Number) as [number, number, number])))
    .join('')

const disc = (x: number, y: number, r: number) =>
  `M${x - r} ${y}a${r} ${r} 0 1 0 ${2 * r} 0a${r} ${r} 0 1 0 ${-2 * r} 0Z`

export const spots = (b: Brush, colour: string, opacity: number, places: string) =>
  b.fill(each(places, disc), colour, opacity)

export const stars = (b: Brush, colour: string, opacity: number, places: string) =>
  b.fill(
    each(places, (x, y, r) => starPath(x, y, r, 4)),
    colour,
    opacity,
  )

/** Bubbles inside a jelly: darker than it, and lit from the upper left. */
export function bubbles(b: Brush, rim: string, places: string): void {
  spots(b, rim, 0.4, places)
  b.fill(
    each(places, (x, y, r) => disc(x - 0.15 * r, y - 0.18 * r, 0.74 * r)),
    '#FFF',
    0.6,
  )
}

/** Pointed scales, hanging. */
export const scales = (b: Brush, colour: string, places: string) =>
  b.fill(
    each(
      places,
      (x, y, r) =>
        `M${x} ${y - r}Q${x + r} ${y - 0.2 * r} ${x} ${y + r}Q${x - r} ${y - 0.2 * r} ${x} ${y - r}Z`,
    ),
    colour,
    0.6,
  )

/** A small nose with a light on it, between the eyes and the mouth. */
export function nose(b: Brush, colour: string, half = 8): void {
  const low = 13 + 0.8 * half
  b.fill(
    `M${-half} 13Q${-half} 10 0 10Q${half} 10 ${half} 13Q${0.7 * half} ${low - 1} 0 ${low}Q${-0.7 * half} ${low - 1} ${-half} 13Z`,
    colour,
  )
  b.soft(-0.3 * half, 12.6, 0.45 * half, 2.2, '#FFF', 0.75)
}

/** Light fur around the eyes and the mouth, and a nose: what every face can wear. */
export function muzzle(b: Brush, { light, dark, belly }: Palette): void {
  for (const x of [-40, 40]) b.soft(x, -8, 38, 36, light, 0.8, 0.3)
  b.soft(0, 32, 46, 28, belly, 1, 0.45)
  nose(b, dark)
}

/** A mask around both eyes that ends in the chin. */
export const heart = (b: Brush, colour: string, opacity: number) =>
  b.fill(
    'M0 -28C-10 -46 -40 -52 -62 -40C-86 -26 -84 10 -66 30C-50 46 -30 52 0 74C30 52 50 46 66 30C84 10 86 -26 62 -40C40 -52 10 -46 0 -28Z',
    colour,
    opacity,
  )

/** Rows of soft feathers over the forehead. */
export function feathers(b: Brush, { light, dark }: Palette): void {
  const row = (x: number, y: number, count: number) => `M${x} ${y}${'q8 11 16 0'.repeat(count)}`
  b.line(row(-32, -58, 4) + row(-24, -49, 3) + row(-16, -40, 2), dark, 2.2, 0.7)
  b.line(row(-32, -56.5, 4), light, 1.4, 0.6)
}

/** Locks that fall from the crown to one side, one in each colour. */
export const forelock = (b: Brush, colours: string[]) =>
  colours.forEach((colour, i) => {
    const k = 11 * i
    b.fill(
      `M${26 - k} -112C${10 - k} -98 ${-18 - 0.8 * k} -84 ${-34 - k} ${-54 + 0.3 * k}C${-14 - 0.8 * k} ${-64 + 0.3 * k} ${18 - k} -76 ${34 - k} -112Z`,
      colour,
      0.96,
    )
  })
