/*
 * Lists the decorations that can stand outdoors, with price, size, ground space and what may be
 * done with them. The entries run through one builder that turns a short row of numbers into a
 * full record and fills in the usual rules; a small wrapper around it switches turning off for the
 * pieces earned by playing. The order of the table is also the order of shop and storage, so
 * moving a row moves it there too. A second table leads from the ids of older shop items to the
 * entries that replaced them.
 */
import type { Pair } from '../../core/texts'
import type { AreaId } from './catalogue'

interface Size {
  w: number
  h: number
}

/** One kind of outdoor decoration. It stands on the middle of its lower edge. */
export interface Decoration extends Size {
  n: Pair
  cost: number
  /**
   * The builder sets yard and garden for every entry; nothing in this table may go inside.
   */
  allowedAreas: readonly AreaId[]
  /**
   * The full painted size, the same numbers as `w` and `h`.
   */
  footprint: Size
  /**
   * The part that touches the ground, often much smaller than the picture: `baum` is painted 68 by
   * 90 but covers 44 by 22.
   */
  groundFootprint: Size
  rotatable: boolean
  mirrorable: boolean
  /** Tall enough to hide the pet. */
  high?: 1
  /**
   * Set for `laterne` alone; `c007_lantern` goes without it.
   */
  leuchtet?: 1
  seasonal?: 1
  /** The shop item it used to be. */
  legacy?: string
}

/**
 * Limits what a row may add or replace, so that size, price and areas come from the builder's own
 * arguments. `legacy` is the way back from `LEGACY_OUTDOOR`, but not for all of its ids:
 * `deco_lamp`, `deco_plant` and `deco_bunting` lead to entries that don't name their old item.
 */
type Extra = Pick<Decoration, 'high' | 'leuchtet' | 'seasonal' | 'legacy'> & { rotatable?: boolean }

/**
 * Without ground sizes, a piece covers its full width and at most 22 units of depth: one painted
 * 40 by 60 would get 40 by 22, one of 40 by 15 would get 40 by 15. The rows below all pass their
 * own.
 */
function outdoorDef(
  de: string,
  en: string,
  cost: number,
  w: number,
  h: number,
  gw = w,
  gh = Math.min(h, 22),
  extra: Extra = {},
): Decoration {
  // Pieces up to 48 high can be turned, the limit included: `sonnenuhr` at 48 can, `vogeltraenke`
  // at 52 can't. `extra` must be spread last, because it overrules this: `c007_cushion` is only 22
  // high and would count as rotatable without the `false` from `milestone`.
  return {
    n: { de, en },
    cost,
    w,
    h,
    allowedAreas: ['hof', 'garten'],
    footprint: { w, h },
    groundFootprint: { w: gw, h: gh },
    rotatable: h <= 48,
    mirrorable: true,
    ...extra,
  }
}

/**
 * Given by hand and not worked out from the height: `fahne` has it at 32, `c007_lantern` at 52
 * does not. `as const` keeps the value a literal 1, which the field's type asks for.
 */
const HIGH = { high: 1 } as const

/** Earned by playing. They stand as they were made: mirrored at most. */
const milestone = (de: string, en: string, cost: number, w: number, h: number, gw: number, gh: number) =>
  outdoorDef(de, en, cost, w, h, gw, gh, { rotatable: false })

/** Every kind of decoration. */
export const DEKO: Readonly<Record<string, Decoration>> = {
  topf: outdoorDef('Blumentopf', 'Flower pot', 300, 26, 30, 24, 14),
  blume: outdoorDef('Blumenbeet', 'Flower bed', 450, 30, 32, 30, 14),
  zaun: outdoorDef('Zaunstück', 'Fence', 600, 54, 28, 54, 12),
  stein: outdoorDef('Findling', 'Boulder', 750, 40, 26, 38, 18),
  busch: outdoorDef('Busch', 'Bush', 1100, 42, 36, 38, 18),
  fahne: outdoorDef('Wimpelkette', 'Bunting', 1800, 64, 32, 62, 12, HIGH),
  bank: outdoorDef('Bank', 'Bench', 2600, 58, 36, 56, 18),
  baum: outdoorDef('Gartenbaum', 'Garden tree', 4200, 68, 90, 44, 22, HIGH),
  laterne: outdoorDef('Laterne', 'Lantern', 6000, 24, 58, 22, 14, { high: 1, leuchtet: 1 }),
  teich: outdoorDef('Miniteich', 'Small pond', 9000, 88, 46, 84, 38),
  statue: outdoorDef('Pfotenstatue', 'Paw statue', 15000, 44, 74, 38, 20, HIGH),
  bogen: outdoorDef('Rosenbogen', 'Rose arch', 25000, 80, 88, 70, 18, HIGH),
  weg_gerade: outdoorDef('Gerades Wegstück', 'Straight path', 360, 58, 18, 58, 18),
  weg_bogen: outdoorDef('Gebogenes Wegstück', 'Curved path', 420, 54, 26, 54, 24),
  trittsteine: outdoorDef('Trittsteine', 'Stepping stones', 480, 52, 22, 52, 22),
  hecke: outdoorDef('Niedrige Hecke', 'Low hedge', 780, 58, 30, 58, 16),
  heckenecke: outdoorDef('Heckenecke', 'Hedge corner', 860, 50, 34, 48, 26),
  zauntor: outdoorDef('Zauntor', 'Fence gate', 1150, 64, 52, 60, 16, HIGH),
  rankgitter: outdoorDef('Rankgitter', 'Trellis', 1450, 48, 72, 42, 16, HIGH),
  kraeuterkasten: outdoorDef('Kräuterkasten', 'Herb box', 620, 48, 30, 46, 18),
  hochbeet: outdoorDef('Hochbeet', 'Raised bed', 1250, 66, 40, 62, 24),
  kompost: outdoorDef('Kompost', 'Compost bin', 980, 46, 46, 42, 24),
  regenfass: outdoorDef('Regenfass', 'Rain barrel', 1350, 42, 56, 38, 24, HIGH),
  giesskanne: outdoorDef('Gießkanne', 'Watering can', 520, 38, 28, 36, 18),
  schubkarre: outdoorDef('Schubkarre', 'Wheelbarrow', 1650, 68, 40, 62, 22),
  vogeltraenke: outdoorDef('Vogeltränke', 'Bird bath', 1550, 42, 52, 38, 20, HIGH),
  brunnen_klein: outdoorDef('Kleiner Brunnen', 'Small fountain', 3200, 64, 58, 60, 34, HIGH),
  vogelhaus: outdoorDef('Vogelhaus', 'Bird house', 1750, 38, 72, 32, 16, HIGH),
  insektenhotel: outdoorDef('Insektenhotel', 'Insect hotel', 2100, 46, 68, 40, 18, HIGH),
  picknickdecke: outdoorDef('Picknickdecke', 'Picnic blanket', 1050, 76, 40, 72, 36),
  picknicktisch: outdoorDef('Picknicktisch', 'Picnic table', 2800, 78, 48, 72, 28),
  gartenschaukel: outdoorDef('Gartenschaukel', 'Garden swing', 5200, 88, 82, 78, 24, HIGH),
  haengematte: outdoorDef('Hängematte', 'Hammock', 4600, 92, 68, 82, 20, HIGH),
  windspiel: outdoorDef('Windspiel', 'Wind chime', 1850, 36, 70, 28, 14, HIGH),
  sonnenuhr: outdoorDef('Sonnenuhr', 'Sundial', 2300, 46, 48, 42, 22),
  pfotenschild: outdoorDef('Pfoten-Namensschild', 'Paw name sign', 1450, 52, 56, 46, 18, HIGH),
  bodendeko_saison: outdoorDef('Jahreszeitenkranz', 'Seasonal ground wreath', 900, 52, 24, 50, 22, {
    seasonal: 1,
  }),
  gartenrahmen: outdoorDef('Garten-Bilderrahmen', 'Garden picture frame', 900, 42, 58, 36, 16, {
    high: 1,
    legacy: 'deco_frame',
  }),
  ballon: outdoorDef('Gartenballon', 'Garden balloon', 700, 34, 70, 24, 14, {
    high: 1,
    legacy: 'deco_balloon',
  }),
  gnom: outdoorDef('Zwergen-Freund', 'Gnome friend', 1200, 38, 54, 34, 18, {
    high: 1,
    legacy: 'deco_gnome',
  }),
  c007_cushion: milestone('Wald-Lesekissen', 'Woodland reading cushion', 40, 38, 22, 36, 18),
  c007_lantern: milestone('Waldpost-Laterne', 'Woodland post lantern', 65, 26, 52, 23, 14),
  c007_basket: milestone('Strand-Picknickkorb', 'Seaside picnic basket', 90, 40, 32, 37, 18),
  c007_chimes: milestone('Muschel-Windspiel', 'Seashell wind chimes', 110, 36, 48, 29, 12),
  c007_planter: milestone('Sternblumen-Kasten', 'Starflower planter', 140, 46, 34, 43, 18),
  c007_tunnel: milestone('Kuscheltunnel-Skulptur', 'Cozy tunnel sculpture', 180, 56, 34, 52, 26),
  c007_hammock: milestone('Mond-Hängematte', 'Moon hammock', 240, 70, 44, 66, 18),
  c007_projector: milestone('Sternenlicht-Skulptur', 'Starlight sculpture', 300, 34, 46, 28, 16),
}

/** The order of shop and storage. */
export const DORDER: readonly string[] = Object.keys(DEKO)

/** What the decorations of the old three slots have become. */
export const LEGACY_OUTDOOR: Readonly<Record<string, string>> = {
  deco_lamp: 'laterne',
  deco_plant: 'topf',
  deco_frame: 'gartenrahmen',
  deco_balloon: 'ballon',
  deco_gnome: 'gnom',
  deco_bunting: 'fahne',
}
