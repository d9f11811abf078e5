/*
 * Puts outfits and garden decorations into the shared `ITEMS` table once `install` runs. Each
 * entry is first built as a pair of id and row, then all pairs are merged in one go, replacing
 * rows that have the same id. Outfits have their prices and names here and draw their description
 * from set and body region; decorations take price and name from `DEKO`.
 */
import { ACCREG, REGN } from '../art/accessories/catalogue'
import type { Pair } from '../core/texts'
import { decorIds, outfitGroups } from '../garden/catalogue'
import { DEKO } from '../world/model/decorations'
import { ITEMS, type ItemRow } from './items'

/**
 * Typed by the keys of `outfitGroups`, so a new group without a name here fails the type check.
 */
const SETS: Readonly<Record<keyof typeof outfitGroups, Pair>> = {
  wood: { de: 'Waldpost', en: 'Woodland post' },
  beach: { de: 'Strandpause', en: 'Beach break' },
  star: { de: 'Sternennacht', en: 'Starry night' },
}

/**
 * An id added here must also stand in one of the `outfitGroups` and in `ACCREG`; otherwise
 * `outfit` throws during install.
 */
const OUTFITS: Readonly<Record<string, [price: number, de: string, en: string]>> = {
  c007_postcap: [60, 'Waldpost-Kappe', 'Woodland post cap'],
  c007_tidehat: [70, 'Gezeitenhut', 'Tide hat'],
  c007_mooncap: [80, 'Mondzipfel', 'Moon nightcap'],
  c007_leafscarf: [100, 'Briefblatt-Tuch', 'Letterleaf scarf'],
  c007_shelltie: [110, 'Muschel-Halstuch', 'Seashell neckerchief'],
  c007_starcollar: [120, 'Sternenkragen', 'Starlight collar'],
  c007_postvest: [150, 'Waldpost-Weste', 'Woodland post vest'],
  c007_tidevest: [165, 'Picknickhemd', 'Picnic shirt'],
  c007_moonvest: [180, 'Nachtwolken-Pullover', 'Nightcloud sweater'],
  c007_letter: [220, 'Pfotenbrief', 'Paw letter'],
  c007_shellfan: [240, 'Muschelfächer', 'Seashell fan'],
  c007_starlantern: [280, 'Sternlaterne', 'Star lantern'],
}

const PASSIVE = {
  de: 'Passive Gartendeko · im Baumodus aufstellen',
  en: 'Passive garden decor · place in build mode',
}

const both = (join: (language: 'de' | 'en') => string): Pair => ({ de: join('de'), en: join('en') })

function outfit([id, [pr, de, en]]: [string, (typeof OUTFITS)[string]]): [string, ItemRow] {
  const set = SETS[(Object.keys(SETS) as (keyof typeof SETS)[]).find(key => outfitGroups[key].includes(id))!]
  // An outfit of the wood group reads "Waldpost · " and then the German name of its region.
  const d = both(language => `${set[language]} · ${REGN[ACCREG[id]][language]}`)
  return [id, { cat: 'acc', pr, fixedPrice003: true, name: { de, en }, d }]
}

const decoration = (id: string): [string, ItemRow] => [
  id,
  { cat: 'deco', pr: DEKO[id].cost, fixedPrice003: true, name: DEKO[id].n, d: PASSIVE },
]

/** Outfits and decorations that playing opens. */
export function install(): void {
  // The table is changed in place, because other modules hold the same object.
  Object.assign(
    ITEMS,
    Object.fromEntries([...Object.entries(OUTFITS).map(outfit), ...decorIds.map(decoration)]),
  )
}
