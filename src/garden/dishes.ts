/*
 * Describes the kitchen's dishes as item rows and adds them to the shared item table when install
 * is called. The keys equal the outputs of the catalogue's recipes, so a new recipe needs a row
 * here under the same id.
 */
import { ITEMS, type ItemRow } from '../economy/items'

/**
 * The numbers are price, satiety, joy and weight, in that order: the soup has 15, 27, 4 and 11.
 * Left out, healthy is undefined, as for the waffle.
 */
const dish = (
  de: string,
  en: string,
  pr: number,
  sat: number,
  joy: number,
  wt: number,
  healthy?: 1,
): ItemRow => ({ cat: 'food', name: { de, en }, pr, fixedPrice003: true, sat, joy, wt, healthy })

/** What comes out of the kitchen. Nobody sells it; its price says what it is worth. */
const DISHES: Readonly<Record<string, ItemRow>> = {
  c007_porridge: dish('Beerenporridge', 'Berry porridge', 12, 23, 5, 10, 1),
  c007_soup: dish('Kürbissuppe', 'Pumpkin soup', 15, 27, 4, 11, 1),
  c007_skewer: dish('Pilzspieß', 'Mushroom skewer', 16, 26, 5, 12, 1),
  c007_wrap: dish('Picknickwrap', 'Picnic wrap', 20, 32, 6, 14, 1),
  c007_shell: dish('Muschelgebäck', 'Seashell pastry', 18, 19, 11, 19),
  c007_rice: dish('Gemüse-Reisbällchen', 'Veggie rice balls', 22, 33, 5, 13, 1),
  c007_waffle: dish('Sternwaffel', 'Star waffle', 28, 28, 12, 22),
  c007_parfait: dish('Mondbeeren-Becher', 'Moonberry parfait', 30, 24, 13, 21),
  c007_roll: dish('Waldkräuter-Rolle', 'Woodland herb roll', 24, 34, 6, 15, 1),
  c007_comet: dish('Kometen-Keks', 'Comet cookie', 32, 22, 16, 24),
  c007_bread: dish('Sonnenblumenbrot', 'Sunflower bread', 35, 39, 7, 18, 1),
  c007_dumplings: dish('Sternen-Dämpflinge', 'Starlight dumplings', 40, 40, 9, 19, 1),
}

/**
 * Changes ITEMS in place and replaces rows that have the same id.
 */
export function install(): void {
  Object.assign(ITEMS, DISHES)
}
