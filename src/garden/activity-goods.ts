import { ITEMS, type ItemRow } from '../economy/items'
import { catalog } from './catalogue'

declare module '../economy/items' {
  interface ItemRow {
    /** The months, 0 for January, in which it is sold. */
    season?: readonly number[]
    /** How long a seed grows, in milliseconds, and what its harvest is. */
    grow?: number
    yield?: readonly string[]
    /** The place on the meadow on which a decoration once stood. */
    slot?: 0 | 1 | 2
    /** A present of a festival; never sold. */
    evt?: 1
  }
}

const seed = (id: string): ItemRow => {
  const { cat, name, pr, grow, yield: food } = catalog[id]
  return { cat, name, pr, grow, yield: food }
}
const deco = (pr: number, slot: 0 | 1 | 2, de: string, en: string): ItemRow => ({
  cat: 'deco',
  pr,
  slot,
  name: { de, en },
})

/** What came with the garden, the seasons and the festivals. */
const GOODS: Readonly<Record<string, ItemRow>> = {
  strawberry: {
    cat: 'food',
    pr: 7,
    sat: 12,
    joy: 6,
    wt: 7,
    healthy: 1,
    name: { de: 'Erdbeere', en: 'Strawberry' },
  },
  icecream: {
    cat: 'food',
    pr: 12,
    sat: 10,
    joy: 16,
    wt: 14,
    season: [5, 6, 7],
    name: { de: 'Eis am Stiel', en: 'Ice pop' },
    d: { de: 'Nur im Sommer!', en: 'Summer only!' },
  },
  seed_carrot: seed('seed_carrot'),
  seed_apple: seed('seed_apple'),
  seed_berry: seed('seed_berry'),
  seed_magic: {
    ...seed('seed_magic'),
    d: { de: 'Wächst zu Zauber-Bonbon', en: 'Grows a magic candy' },
  },
  brush: {
    cat: 'toys',
    pr: 70,
    joy: 8,
    name: { de: 'Kuschelbürste', en: 'Cuddle brush' },
    d: { de: 'Bürsten: Freude + etwas sauberer', en: 'Brushing: joy + a bit cleaner' },
  },
  deco_lamp: deco(80, 0, 'Laterne', 'Lantern'),
  deco_plant: deco(60, 1, 'Topfpflanze', 'Potted plant'),
  deco_frame: deco(90, 2, 'Bilderrahmen', 'Picture frame'),
  deco_balloon: deco(70, 0, 'Ballon', 'Balloon'),
  deco_gnome: deco(120, 1, 'Zwergen-Freund', 'Gnome friend'),
  deco_bunting: deco(100, 2, 'Wimpelkette', 'Bunting'),
  garden_bucht: {
    cat: 'deco',
    pr: 75_000,
    fixedPrice003: true,
    gardenId: 'bucht',
    name: { de: 'Sandbucht-Garten', en: 'Sandy cove garden' },
    d: { de: 'Kosmetischer Weltgarten mit Gischtblume', en: 'Cosmetic world garden with spray bloom' },
  },
  santahat: { cat: 'acc', pr: 0, evt: 1, name: { de: 'Wintermütze', en: 'Winter hat' } },
}

export function install(): void {
  Object.assign(ITEMS, GOODS)
}
