import { ITEMICON } from '../../../src/art/icons/items'
import { n, Picture } from '../../kit'

const [SIDE, MARGIN] = [160, 16]

/** How much of the icon's 28 units the picture shows: nearly all, so that it looks as large in the shop as before. */
const SHOWN = 24.6

/** A food just as the shop draws it, for games that let it fall, roll or be eaten. */
export const food = (name: string) => (): Picture => {
  const p = new Picture(SIDE, SIDE)
  const scale = (SIDE - 2 * MARGIN) / SHOWN
  const start = SIDE / 2 - 14 * scale
  p.add(`<g transform="translate(${n(start)} ${n(start)}) scale(${scale})">${ITEMICON[name]}</g>`)
  return p
}
