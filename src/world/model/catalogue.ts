/*
 * Holds the fixed data of the home worlds, their buildings and areas, and hands out the colours of
 * a world by its id. Each world palette is joined from two tables, a row with price and look and
 * an icon under the same id. For an id that may not be a world, the lookup at the end tries the
 * worlds first, then works a palette out of an older background and keeps it in a module-level
 * cache, and otherwise falls back to the meadow. Building places are given in units of the core
 * scene, so they don't depend on the size of a screen.
 */
import { ic } from '../../art/icons/interface'
import { mixc } from '../../core/colour'
import { own } from '../../core/numbers'
import type { Pair } from '../../core/texts'
import { pair } from '../../core/texts'
import { BGS } from '../../economy/backgrounds'

/**
 * Buildings can stand in the first two only, because `Building.area` leaves `innen` out. A new id
 * also needs an entry in `AREAS`, which is kept by hand.
 */
export type AreaId = 'hof' | 'garten' | 'innen'

/** The core scene: every place in a world is stored in these units. */
export const CORE = { W: 400, H: 760, HOR: 428, CX: 200, PETY: 524 } as const

/**
 * The full look of one world. The fixed worlds get theirs from `ROWS` plus `WORLD_ICONS`; `derive`
 * fills the same shape for older backgrounds, so a new required field has to be supplied in both
 * places.
 */
export interface WorldPalette {
  name: Pair
  icon: string
  /**
   * 0 for the meadow and for every derived palette; the other four worlds rise from 5000 to
   * 180000.
   */
  cost: number
  sky: readonly [string, string, string, string]
  far: string
  mid: string
  ground: readonly [string, string, string]
  wall: string
  wall2: string
  roof: readonly [string, string]
  wood: string
  wood2: string
  stone: string
  accent: string
  /**
   * A closed set, unlike `boden`, which is free text: a new kind of scenery has to be added here
   * before a row can use it.
   */
  kulisse: '' | 'huegel' | 'baeume' | 'meer' | 'schnee' | 'himmel'
  boden: string
  /**
   * A number used as a flag. Meadow and clearing have 1; sand, snow and cloud have 0. A derived
   * palette gets 0 when its background is marked as indoor.
   */
  gras: 0 | 1
  desc: Pair
  /** Worked out from an older background. */
  abgeleitet?: 1
}

/**
 * Wraps shapes drawn on a 24 by 24 grid. The size of 1em makes the icon follow the font size
 * around it, and `aria-hidden` keeps it from screen readers, so the meaning has to come from text
 * beside it.
 */
const icon = (inside: string) =>
  `<svg viewBox="0 0 24 24" style="width:1em;height:1em" aria-hidden="true">${inside}</svg>`

/**
 * One ellipse turned about the centre (12, 12) in quarter steps. Its middle lies 5.4 above the
 * centre, so the turn of 90 puts it at (17.4, 12). The ellipses carry no fill of their own and
 * take it from the group around them.
 */
const petals = [0, 90, 180, 270]
  .map(turn => `<ellipse cx="12" cy="6.6" rx="4" ry="4.6" transform="rotate(${turn} 12 12)"/>`)
  .join('')

/**
 * Keyed by the same ids as `ROWS`. `WELTEN` looks up an icon for each row, so a world without one
 * here fails the type check there.
 */
const WORLD_ICONS = {
  meadow: icon(`<g fill="#F2A0B4">${petals}</g><circle cx="12" cy="12" r="3.6" fill="#FFD97D"/>`),
  lichtung: icon(
    '<path d="M9.5 12h5l1 8.5q-3.5 1.5-7 0z" fill="#F6E8D0"/><path d="M2.5 13Q3 4 12 4t9.5 9q-9.5 3-19 0z" fill="#D9614F"/><g fill="#FFF3E2"><circle cx="8" cy="9" r="1.7"/><circle cx="14" cy="7.5" r="1.4"/><circle cx="17" cy="11" r="1.3"/></g>',
  ),
  bucht: icon(
    '<path d="M12 20.5L3 12Q3 4 12 4t9 8z" fill="#F4C6A4"/><path d="M12 20V5M12 20L7 6M12 20l5-14M12 20L4 10.5M12 20l8-9.5" stroke="#DB9E7C" stroke-width="1.2" stroke-linecap="round"/>',
  ),
  dorf: icon(
    '<path d="M12 2.5v19M3.8 7.2l16.4 9.6M20.2 7.2L3.8 16.8M9.5 4l2.5 2.3L14.5 4M9.5 20l2.5-2.3 2.5 2.3" stroke="#8FB6DA" stroke-width="2" stroke-linecap="round" fill="none"/>',
  ),
  insel: icon(
    '<path d="M6.5 18.5a4.3 4.3 0 0 1-.6-8.5 6 6 0 0 1 11.5-.8 4.7 4.7 0 0 1 .4 9.3z" fill="#C9B8E4"/><path d="M7 16.5h10" stroke="#fff" stroke-width="1.6" stroke-linecap="round" opacity=".8"/>',
  ),
}

/**
 * The icon is left out because `WELTEN` adds it later from `WORLD_ICONS`.
 */
type Row = Omit<WorldPalette, 'icon'>
/**
 * Pulls name and price to the front so that they are easy to compare between rows. The type of
 * `look` excludes both, so the spread can't replace them.
 */
const row = (name: Pair, cost: number, look: Omit<Row, 'name' | 'cost'>): Row => ({ name, cost, ...look })

/**
 * The source of the world ids: `WorldId` and `WORDER` are both taken from these keys. The order in
 * which the rows are written is therefore the order of the worlds, at present also from cheapest
 * to dearest.
 */
const ROWS = {
  meadow: row(pair('Blumenwiese', 'Flower meadow'), 0, {
    sky: ['#86B7CC', '#AED2D9', '#D6E2D5', '#F1DEC2'],
    far: '#A8BBA1',
    mid: '#658D72',
    ground: ['#A9C18B', '#82A272', '#4F745B'],
    wall: '#F2E3C9',
    wall2: '#D6BC99',
    roof: ['#CF8B76', '#9D6057'],
    wood: '#8B6C55',
    wood2: '#BA9573',
    stone: '#BEB5A1',
    accent: '#D99383',
    kulisse: 'huegel',
    boden: 'Wiese',
    gras: 1,
    desc: pair(
      'Sanfte Hügel, Fachwerk und Obstbäume. Hier fängt alles an.',
      'Rolling hills, timber frames and fruit trees. Where it all starts.',
    ),
  }),
  lichtung: row(pair('Waldlichtung', 'Forest clearing'), 5000, {
    sky: ['#7DABAA', '#A9C8B7', '#CCDBC0', '#E4DCC0'],
    far: '#91AF9B',
    mid: '#527C65',
    ground: ['#98B17D', '#739667', '#42664F'],
    wall: '#DEC9A6',
    wall2: '#B7A183',
    roof: ['#91A66F', '#627C55'],
    wood: '#78674E',
    wood2: '#A58F6B',
    stone: '#A5AD8D',
    accent: '#D8A18D',
    kulisse: 'baeume',
    boden: 'Waldboden',
    gras: 1,
    desc: pair(
      'Moos, Riesenpilze und Baumhäuser zwischen alten Stämmen.',
      'Moss, giant mushrooms and treehouses among old trunks.',
    ),
  }),
  bucht: row(pair('Sandbucht', 'Sandy cove'), 18000, {
    sky: ['#83BFCC', '#AEDBDA', '#D8E8DB', '#F3DFBD'],
    far: '#76B2B5',
    mid: '#AFB79A',
    ground: ['#EDD8AF', '#D9BC91', '#B19276'],
    wall: '#F2E7CF',
    wall2: '#D6C8AC',
    roof: ['#D6B27B', '#AE865F'],
    wood: '#95836B',
    wood2: '#C0A888',
    stone: '#CEBCA0',
    accent: '#72AFB1',
    kulisse: 'meer',
    boden: 'Sand',
    gras: 0,
    desc: pair(
      'Treibholz-Hütten, Muscheln, Palmen und Wellen am Horizont.',
      'Driftwood huts, shells, palms and waves on the horizon.',
    ),
  }),
  dorf: row(pair('Winterdorf', 'Winter village'), 60000, {
    sky: ['#93ADC9', '#BFCDDF', '#DCDDE8', '#F0DFDA'],
    far: '#B3C1D1',
    mid: '#819BB0',
    ground: ['#EEF0F1', '#D4DFE6', '#ACBED1'],
    wall: '#EEE0CC',
    wall2: '#CAB69F',
    roof: ['#AD8681', '#856568'],
    wood: '#8A7166',
    wood2: '#B99C86',
    stone: '#BEC8D1',
    accent: '#C79AA9',
    kulisse: 'schnee',
    boden: 'Schnee',
    gras: 0,
    desc: pair(
      'Blockhütten, warme Fenster, Rauch über verschneiten Dächern.',
      'Log cabins, warm windows, smoke over snowy roofs.',
    ),
  }),
  insel: row(pair('Wolkeninsel', 'Cloud island'), 180000, {
    sky: ['#A99EC9', '#C7B5D5', '#E5C9D6', '#F4DBC7'],
    far: '#B8ACCE',
    mid: '#9F93BD',
    ground: ['#DED5EB', '#C3B6D7', '#9688B2'],
    wall: '#F4E9E6',
    wall2: '#D8C6D6',
    roof: ['#9DBBCD', '#748FAE'],
    wood: '#A28CAD',
    wood2: '#C5ADC8',
    stone: '#C7BED4',
    accent: '#D4B77E',
    kulisse: 'himmel',
    boden: 'Wolkenboden',
    gras: 0,
    desc: pair(
      'Schwebende Inseln, Regenbogenbrücken, alles ein bisschen leichter.',
      'Floating islands, rainbow bridges, everything a little lighter.',
    ),
  }),
}

/**
 * Follows the keys of `ROWS`, so adding or removing a row changes this type without a second list
 * to keep in step.
 */
export type WorldId = keyof typeof ROWS
/**
 * `Object.keys` is typed as plain strings, hence the cast. It returns names like these in the
 * order they were written.
 */
export const WORDER = Object.keys(ROWS) as WorldId[]

/** The five home worlds. */
export const WELTEN: Readonly<Record<string, WorldPalette>> = Object.fromEntries(
  WORDER.map(id => [id, { ...ROWS[id], icon: WORLD_ICONS[id] }]),
)

/**
 * True for the ids in `WELTEN` only. An older background for which `palVon` works out a palette is
 * still no world here. Taking `unknown` lets callers test a raw value and use it as a `WorldId`
 * afterwards.
 */
export const isWorld = (id: unknown): id is WorldId => own(WELTEN, id) !== undefined

/**
 * The garden part of a `WorldDetail`; `gardenLayout` hands it on unchanged as the skin of its
 * layout.
 */
export interface GardenLook {
  skin: string
  rahmen: string
  fuge: string
  erde: string
  signatur: string
}

interface WorldDetail {
  hero: string
  material: string
  ambient: string
  /**
   * Exactly three names; the tuple type rejects a world that lists fewer or more.
   */
  vegetation: readonly [string, string, string]
  garten: GardenLook
}

/**
 * The last argument is matched purely by position: skin, rahmen, fuge, erde, signatur. All five
 * are strings in a plain array, so their order has to be kept by hand.
 */
const detail = (
  hero: string,
  material: string,
  ambient: string,
  vegetation: WorldDetail['vegetation'],
  [skin, rahmen, fuge, erde, signatur]: string[],
): WorldDetail => ({ hero, material, ambient, vegetation, garten: { skin, rahmen, fuge, erde, signatur } })

/**
 * Uses the same ids as `ROWS`, but is typed by plain string, so the compiler doesn't ask for an
 * entry when a world is added. `gardenLayout` falls back to `meadow` for an id it doesn't find, so
 * that entry has to stay.
 */
export const WELTDETAIL: Readonly<Record<string, WorldDetail>> = {
  meadow: detail(
    'obstbaumtor',
    'leinen-obstholz',
    'windband',
    ['obstbaum-breit', 'feldgehoelz', 'bluetensaum'],
    ['holz_blume', 'obstholz', 'leinen', 'warm', 'sonnenapfel'],
  ),
  lichtung: detail(
    'wasserfall',
    'wurzelholz-moosfilz',
    'gluehpunkte',
    ['alteiche', 'waldkiefer', 'wurzelbaum'],
    ['moos_wurzel', 'wurzel', 'moos', 'dunkel', 'mondfarn'],
  ),
  bucht: detail(
    'gezeitenmulde',
    'treibholz-segeltuch',
    'lichtreflex',
    ['kokospalme', 'faecherpalme', 'kuestenstrauch'],
    ['muschel_treibholz', 'treibholz', 'muschellinie', 'windschutz', 'gischtblume'],
  ),
  dorf: detail(
    'laternenweg',
    'blockholz-strick-messing',
    'rauchband',
    ['schneetanne', 'frostbirke', 'krummfichte'],
    ['frost_haube', 'blockholz', 'frostkante', 'tau', 'frostbeere'],
  ),
  insel: detail(
    'windharfe',
    'hellholz-wolkenpolster-messing',
    'windwirbel',
    ['himmelsbaum', 'wolkenkrone', 'schweberanke'],
    ['wolken_inseln', 'messing', 'wolkenband', 'schwebeerde', 'sternenranke'],
  ),
}

/**
 * What is the same for a building in every world. Where it stands and how large it is drawn is
 * kept apart in `SPOT`.
 */
interface Building {
  n: Pair
  d: Pair
  i: string
  cost: number
  area: 'hof' | 'garten'
  /** Radii of the ground it covers, and what is painted, at scale 1. */
  ground: { rx: number; ry: number }
  /**
   * Measured from the foot, with y growing downwards, so `top` is negative. For `haus`, standing
   * at y 464 with scale 1.08, the painting reaches from 464 - 176 × 1.08 = 273.9 down to 464 + 8 ×
   * 1.08 = 472.6.
   */
  visual: { rx: number; top: number; bottom: number }
  /** Seconds between its gifts. */
  timer?: number
  /** How often it can be enlarged. */
  stufen?: number
  /** A tap opens a screen. */
  navigationOnly?: 1
}

/**
 * Used twice, for the building `haus` and for the yard in `AREAS`; a change shows in both.
 */
const HOUSE = icon(
  '<path d="M4.5 11v9h15v-9z" fill="#F2E3C9"/><path d="M12 3L2.5 11.5h19z" fill="#CF7F6C" stroke="#CF7F6C" stroke-width="1.6" stroke-linejoin="round"/><path d="M10 20v-5.5a2 2 0 0 1 4 0V20z" fill="#8B6C55"/>',
)
/**
 * Shared in the same way by the building `beet` and the garden in `AREAS`.
 */
const SPROUT = icon(
  '<path d="M12 20.5v-10" stroke="#5E8F54" stroke-width="2.2" stroke-linecap="round"/><path d="M12 11Q4 11 4 4.5 12 4 12 11z" fill="#86BE74"/><path d="M12 14q7.5 0 7.5-6Q12 7.5 12 14z" fill="#A6D48C"/><path d="M5 21h14" stroke="#8B6C55" stroke-width="2.4" stroke-linecap="round"/>',
)

/**
 * `satisfies` checks each entry against `Building` while the keys stay literal, which `BuildingId`
 * depends on. Some numbers are repeated in the texts and must change together with them: the 120
 * seconds of `kueche` are its "2 minutes". By its text, `lager` with 4 enlargements of 10 slots
 * adds up to 40.
 */
export const GEB = {
  haus: {
    n: pair('Zuhause', 'Home'),
    d: pair('Antippen und reingehen.', 'Tap to go inside.'),
    i: HOUSE,
    cost: 0,
    area: 'hof',
    ground: { rx: 62, ry: 9 },
    visual: { rx: 70, top: -176, bottom: 8 },
  },
  shop: {
    n: pair('Shop', 'Shop'),
    d: pair('Futter, Pflege und schöne Dinge.', 'Food, care and lovely things.'),
    i: ic('bag'),
    cost: 0,
    area: 'hof',
    ground: { rx: 62, ry: 10 },
    visual: { rx: 72, top: -140, bottom: 3 },
    navigationOnly: 1,
  },
  kueche: {
    n: pair('Küche', 'Kitchen'),
    d: pair('Kocht Futter. Alle 2 Minuten eine Portion.', 'Cooks food. One portion every 2 minutes.'),
    i: icon(
      '<path d="M4 11h16l-1.5 8.5a2 2 0 0 1-2 1.5h-9a2 2 0 0 1-2-1.5z" fill="#CF7F6C"/><path d="M3 11h18" stroke="#9D6057" stroke-width="2.4" stroke-linecap="round"/><path d="M9 8q-1.8-2 0-4M14.5 8q-1.8-2 0-4" stroke="#BEB5A1" stroke-width="1.8" stroke-linecap="round" fill="none"/>',
    ),
    cost: 0,
    area: 'hof',
    ground: { rx: 35, ry: 8 },
    visual: { rx: 40, top: -90, bottom: 7 },
    timer: 120,
  },
  spiel: {
    n: pair('Spielhaus', 'Play house'),
    d: pair('Alle Minispiele an einem Ort.', 'All minigames in one place.'),
    i: icon(
      '<g fill="none" stroke-width="2.6"><circle cx="12" cy="12" r="9" stroke="#72AFB1"/><circle cx="12" cy="12" r="5" stroke="#F2B45E"/></g><circle cx="12" cy="12" r="2" fill="#D9614F"/>',
    ),
    cost: 1500,
    area: 'hof',
    ground: { rx: 34, ry: 8 },
    visual: { rx: 41, top: -96, bottom: 7 },
  },
  brunnen: {
    n: pair('Brunnen', 'Well'),
    d: pair('Wasser fürs Beet - und ab und zu ein Wunsch.', 'Water for the patch - and sometimes a wish.'),
    i: icon(
      '<path d="M6 9v6M18 9v6" stroke="#8B6C55" stroke-width="2"/><path d="M12 2.5L3.5 9h17z" fill="#CF7F6C"/><path d="M4.5 14.5h15L18 21H6z" fill="#BEB5A1"/><path d="M4.5 14.5h15" stroke="#7FB4CE" stroke-width="2.4" stroke-linecap="round"/>',
    ),
    cost: 3500,
    area: 'hof',
    ground: { rx: 29, ry: 11 },
    visual: { rx: 34, top: -104, bottom: 12 },
    timer: 90,
  },
  werk: {
    n: pair('Werkstatt', 'Workshop'),
    d: pair(
      'Schaltet den Bau-Modus frei. Hier stellst du Deko auf.',
      'Unlocks build mode. Place your decorations here.',
    ),
    i: icon(
      '<path d="M11 11L4.5 19.5" stroke="#BA9573" stroke-width="3.4" stroke-linecap="round"/><path d="M8.5 6.5L13 3l7 6.5-3.5 4z" fill="#8C98A4" stroke="#8C98A4" stroke-width="1.4" stroke-linejoin="round"/>',
    ),
    cost: 9000,
    area: 'garten',
    ground: { rx: 38, ry: 9 },
    visual: { rx: 43, top: -96, bottom: 7 },
  },
  beet: {
    n: pair('Beet', 'Patch'),
    d: pair('Anpflanzen und ernten.', 'Plant and harvest.'),
    i: SPROUT,
    cost: 3000,
    area: 'garten',
    ground: { rx: 50, ry: 9 },
    visual: { rx: 62, top: -48, bottom: 7 },
    timer: 150,
  },
  lager: {
    n: pair('Lager', 'Storage'),
    d: pair(
      'Mehr Platz für Deko (+10 Plätze pro Stufe).',
      'More room for decorations (+10 slots per level).',
    ),
    i: icon(
      '<rect x="3.5" y="5" width="17" height="15.5" rx="2.5" fill="#BA9573"/><path d="M4 10h16M4 15.5h16M6 18.5L18 7" stroke="#8B6C55" stroke-width="1.8"/>',
    ),
    cost: 6000,
    area: 'garten',
    ground: { rx: 43, ry: 9 },
    visual: { rx: 47, top: -78, bottom: 7 },
    stufen: 4,
  },
} as const satisfies Record<string, Building>

/**
 * `SPOT` must hold a place for each of these ids, so a new building without one fails the type
 * check.
 */
export type BuildingId = keyof typeof GEB
/**
 * The order in which `GEB` is written, which is not the order of price: `werk` at 9000 comes
 * before `beet` at 3000.
 */
export const GORDER = Object.keys(GEB) as BuildingId[]

/** Where a building stands: its foot, and how large it is drawn. */
export interface Stand {
  /**
   * In units of the core scene, which is 400 wide and 760 high.
   */
  x: number
  y: number
  /**
   * Multiplies the radii and extents that `Building` gives for scale 1: the ground of `shop`, 62
   * wide to each side, becomes 62 × 0.82 = 50.8.
   */
  s: number
}

/** The middle of the yard stays free for the pet. */
export const SPOT: Readonly<Record<BuildingId, Stand>> = {
  haus: { x: 122, y: 464, s: 1.08 },
  shop: { x: 322, y: 478, s: 0.82 },
  kueche: { x: 71, y: 590, s: 0.7 },
  spiel: { x: 322, y: 590, s: 0.74 },
  brunnen: { x: 68, y: 556, s: 0.6 },
  werk: { x: 300, y: 480, s: 0.86 },
  beet: { x: 110, y: 512, s: 0.9 },
  lager: { x: 312, y: 590, s: 0.76 },
}

/**
 * Offsets against an entry of `SPOT`; the change of scale may be left out. For `haus` in
 * `lichtung`, [-15, 15, 0.05] against (122, 464) at 1.08 means (107, 479) at 1.13. Worlds and
 * buildings without an entry in the table below have no shift, the meadow among them.
 */
type Shift = [dx: number, dy: number, ds?: number]

/** How the land of a world moves its buildings. */
export const WELT_VERSATZ: Readonly<Record<string, Partial<Record<BuildingId, Shift>>>> = {
  bucht: { brunnen: [0, -50], haus: [0, -15], kueche: [-15, -10], spiel: [15, -10] },
  lichtung: { haus: [-15, 15, 0.05], kueche: [15, -15], spiel: [-15, 8] },
  dorf: { haus: [12, -12], kueche: [-15, -18], spiel: [-12, 10] },
  insel: { haus: [0, -25, 0.04], kueche: [18, -15], spiel: [-18, 8] },
}

export const AREAS: readonly { id: AreaId; n: Pair; i: string }[] = [
  { id: 'hof', n: pair('Hof', 'Yard'), i: HOUSE },
  { id: 'garten', n: pair('Garten', 'Garden'), i: SPROUT },
  {
    id: 'innen',
    n: pair('Drinnen', 'Inside'),
    i: icon(
      '<path d="M6 11V8a3 3 0 0 1 3-3h6a3 3 0 0 1 3 3v3z" fill="#E8A9A0"/><path d="M2.5 12.5a2.2 2.2 0 0 1 4.4 0V14h10.2v-1.5a2.2 2.2 0 0 1 4.4 0V18h-19z" fill="#D98A80"/><path d="M6 18v2.5M18 18v2.5" stroke="#8B6C55" stroke-width="2" stroke-linecap="round"/>',
    ),
  },
]

/**
 * `INNENPLAN` passes this list on and names an unlock for each skin in a table of its own, so a
 * new skin needs an entry there too.
 */
export const BED_SKINS = ['standard', 'cozy', 'festival', 'bond', 'senior', 'login'] as const
export const DOOR_STATES = ['closed', 'opening', 'open'] as const
/**
 * Equals the largest `maxPets` among the bed layouts of `INNENPLAN`. Raising it calls for a layout
 * that holds as many.
 */
export const BED_CAPACITY = 8

/**
 * `outdoorSafeArea` reads the inset and the rail width from here, and `YARD_ROUTE` the route and
 * its width. The plots themselves are placed by `gardenLayout` from plant positions in the bed's
 * picture, three behind and three in front, so changing the counts here does not move them.
 */
export const GARTENPLAN = {
  version: 4,
  area: 'garten',
  plotCount: 6,
  columns: 3,
  rows: 2,
  plotFootprint: { w: 46, h: 30 },
  allowedAreas: ['garten'],
  forbiddenAreas: ['hof', 'innen'],
  /** How far the safe area lies inside the window, in scene units. */
  safeInset: 12,
  /** The controls at the right edge, in pixels of the screen. */
  railCss: 56,
  petRouteWidth: 18,
  petRoute: [
    [210, 472],
    [320, 470],
    [200, 440],
  ],
} as const

export const lighter = (colour: string, t: number) => mixc(colour, '#FFFFFF', t)
/**
 * Mixes towards a very dark blue instead of pure black, so derived shadows keep a cool tint.
 */
export const darker = (colour: string, t: number) => mixc(colour, '#101820', t)

/**
 * Builds a whole palette from the few colours of an older background. The id must be a key of
 * `BGS`, as the destructuring throws otherwise; `palVon` checks that before it calls.
 */
function derive(id: string): WorldPalette {
  const { sky, ground, indoor } = BGS[id]
  // Two ground colours are enough: the third of the palette is worked out from the second, as are
  // roof and wood, while walls, distance and stone come from the first.
  const [g0, g1] = ground
  // The id serves as the name in both languages, and `abgeleitet` marks the result so that it can
  // be told from a real world.
  return {
    name: pair(id, id),
    icon: icon(
      '<path d="M3 6.5L9 4l6 2.5L21 4v13.5L15 20l-6-2.5L3 20z" fill="#D9CDB4"/><path d="M9 4v13.5M15 6.5V20" stroke="#B8A98C" stroke-width="1.6"/>',
    ),
    cost: 0,
    sky: [sky[0], lighter(sky[0], 0.18), lighter(sky[0], 0.4), lighter(sky[1], 0.1)],
    far: mixc(g0, sky[0], 0.45),
    mid: darker(g0, 0.12),
    ground: [g0, g1, darker(g1, 0.28)],
    wall: lighter(g0, 0.72),
    wall2: lighter(g0, 0.5),
    roof: [darker(g1, 0.3), darker(g1, 0.52)],
    wood: darker(g1, 0.42),
    wood2: darker(g1, 0.24),
    stone: mixc(g0, '#B8B0A0', 0.6),
    accent: '#E8734F',
    kulisse: '',
    boden: 'Boden',
    gras: indoor ? 0 : 1,
    desc: pair('', ''),
    abgeleitet: 1,
  }
}

/**
 * Filled by `palVon` on first use and kept as long as the module lives, so repeated calls for one
 * id return the same object. A caller that changed it would change it for everyone.
 */
const derived: Record<string, WorldPalette> = {}

/** The colours of a world; an older background that is still somebody's home gets its own. */
export function palVon(id: string): WorldPalette {
  // The fixed worlds come first, so an id found in both tables gets the palette made by hand.
  const world = own(WELTEN, id)
  if (world) return world
  // Has to come before `derive`, which can't handle an id without a background. Unknown ids end
  // here with the meadow's colours and leave no entry in the cache.
  if (!own(BGS, id)) return WELTEN.meadow
  // Works the palette out only when the cache has none for this id yet.
  derived[id] ??= derive(id)
  return derived[id]
}
