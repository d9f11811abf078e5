/*
 * Gathers the icons of games, items and the menu into sheets. Drawn icons are first wrapped so
 * that they come out overpainted, while the menu's vignettes are pictures already; then each set
 * is numbered, laid out in cells and cut into sheets.
 */
import { ACCREG } from '../../src/art/accessories/catalogue'
import { GAMEICON } from '../../src/art/icons/games'
import { ITEMICON } from '../../src/art/icons/items'
import { itemPictures } from '../../src/art/painted/item-pictures'
import { type Draw, type Family, sheet } from '../build/plans'
import { gouache } from './icons/gouache'
import { vignettes } from './icons/vignettes'

/**
 * Must stay a multiple of three, because the column is counted over the whole set and the row
 * within a sheet. Icon 13 lands on the second sheet, column 1, row 0.
 */
const PER_SHEET = 12

/**
 * The seed follows the position, so an icon put in between changes the strokes of those after it.
 */
const overpainted = (icons: Readonly<Record<string, string>>, size: readonly [number, number]) =>
  Object.fromEntries(Object.entries(icons).map(([name, icon], i) => [name, gouache(icon, size, i + 4)]))

/** The larger icons, twelve to an image. */
function sheets(prefix: string, icons: Readonly<Record<string, Draw>>): Family {
  const cells = Object.entries(icons).map(
    ([name, draw], i) =>
      [
        `${prefix}-${name}`,
        {
          draw,
          at: [i % 3, Math.floor((i % PER_SHEET) / 3)],
          exact: true,
          open: true,
        },
      ] as const,
  )
  // The last sheet may be partly filled, and an empty set gives none.
  return Object.fromEntries(
    Array.from({ length: Math.ceil(cells.length / PER_SHEET) }, (_, i) => [
      `${prefix}-sheet-${i + 1}`,
      sheet(Object.fromEntries(cells.slice(i * PER_SHEET, (i + 1) * PER_SHEET))),
    ]),
  )
}

/** Decorations and clothes are shown as they stand and are worn. */
const goods = Object.entries(ITEMICON).filter(
  ([id]) => !Object.hasOwn(itemPictures, id) && !Object.hasOwn(ACCREG, id),
)

export default {
  ...sheets('icon-game', overpainted(GAMEICON, [24, 24])),
  ...sheets('item', overpainted(Object.fromEntries(goods), [28, 25.4])),
  ...sheets('icon-menu', vignettes),
} satisfies Family
