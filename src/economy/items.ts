/*
 * Holds the table of items that the rest of the economy looks things up in, keyed by id. The
 * pantry, gift codes and ownership records store only these ids, and names, prices and effects are
 * read from the row when they are needed. The category of a row decides how it is drawn and where
 * owning it is recorded; the optional fields matter for some categories only. The table is an
 * ordinary mutable object, so rows and prices can change while the program runs, and readers
 * should look a row up afresh instead of keeping a copy.
 */
import type { Pair } from '../core/texts'
import type { EggType } from '../state/records'

/**
 * The category also settles where a possession is kept. Toys and bought accessories count under
 * owned, capsule costumes under kost, and a garden under gardens.owned by its gardenId: an entry
 * garden_cove in owned means nothing, while cove in gardens.owned does. Food and care are counted
 * in inv and can be packed as gifts. A new category needs an answer in isOwned and in itemIcon.
 */
export type ItemCategory = 'food' | 'care' | 'toys' | 'acc' | 'bg' | 'eggs' | 'seeds' | 'deco'

/** Something to buy, own, wear, place or eat. Later rooms add rows and fields, and never remove one. */
export interface ItemRow {
  /**
   * When no painted picture exists, itemIcon chooses by this: eggs get an egg, accessories are
   * drawn on a wearer, backgrounds become a small landscape. Every other category takes its
   * drawing from ITEMICON and shows the apple if there is none.
   */
  cat: ItemCategory
  /**
   * Required in both languages, because gift tiles and itemNames read it without a check.
   */
  name: Pair
  /**
   * Says in words what the numbers do not. The care and egg rows below all have one; the food rows
   * have none, as their effect lies in sat, joy and wt.
   */
  d?: Pair
  /** Coins; 0 is free, capsule costumes have none. */
  pr?: number
  /**
   * A price in stars. With it, a pr of 0 does not mean free: the rainbow egg has pr 0 and prStars
   * 5. Selling an egg returns half of both prices, rounded up, so the legendary egg with 5000
   * coins and 25 stars gives back 2500 coins and 13 stars.
   */
  prStars?: number
  /** What a meal adds: fullness, joy, grams. A toy's joy counts per use. */
  sat?: number
  /**
   * Of the toys below only the wand has it, with 24; code that reads it for a toy has to cope with
   * undefined.
   */
  joy?: number
  /**
   * Not in proportion to sat: salad fills by 16 for 5 grams, cake by 24 for 30.
   */
  wt?: number
  /**
   * The flags of a row are either 1 or left out, so a plain truth test is enough and there is no 0
   * to tell apart.
   */
  healthy?: 1
  /**
   * Carried by a single food below. It is a flag of its own, so other rows can have it whatever
   * their id.
   */
  magic?: 1
  /** Only from the capsule machine; worn from the teen stage on. */
  cap?: 1
  /**
   * Here 0 is a real value, the lowest step, and not the same as a missing one: a plain truth test
   * would take the straw hat for an item without rarity. All capsule rows below have a value, the
   * bought accessories none, and 3 is found exactly on the rows that also have skin.
   */
  rar?: 0 | 1 | 2 | 3
  /**
   * The group of a capsule costume. It is a free string, so the compiler does not notice a
   * misspelt name, which would simply make a group of its own. Members need not stand together in
   * the table: 'hof' begins with the straw hat and goes on much further down with the plaster.
   */
  set?: string
  /** Covers the whole figure. */
  skin?: 1
  /**
   * The type, not the id, is what eggSellValue and eggTime take: the row egg_n has the type
   * 'normal'. An egg row without it is drawn as a normal egg. Not every type needs a row, as
   * mythic eggs have none below and still sell at the legendary rate.
   */
  egg?: EggType
  /** A world to live in. */
  heimat?: 1
  /** The world garden that it opens. */
  gardenId?: string
}

/**
 * An id must stay as it is once in use, since saved states and gift codes refer to it. The type
 * claims a row for any string, so an id from outside has to be looked up with own, or
 * 'constructor' would find something inherited. The order of the rows is the order in the gallery.
 * A new accessory also needs an entry in ACCREG, or its icon falls back to the view for the head;
 * a background without one in BGS is drawn as the meadow. Seeds that GIFT_OK lists need a row here
 * before their names can be shown.
 */
export const ITEMS: Record<string, ItemRow> = {
  apple: { cat: 'food', pr: 5, name: { de: 'Apfel', en: 'Apple' }, sat: 14, joy: 2, wt: 8, healthy: 1 },
  carrot: { cat: 'food', pr: 6, name: { de: 'Möhre', en: 'Carrot' }, sat: 15, joy: 2, wt: 8, healthy: 1 },
  salad: { cat: 'food', pr: 7, name: { de: 'Salat', en: 'Salad' }, sat: 16, joy: 1, wt: 5, healthy: 1 },
  melon: { cat: 'food', pr: 9, name: { de: 'Melone', en: 'Melon' }, sat: 20, joy: 4, wt: 10, healthy: 1 },
  sushi: { cat: 'food', pr: 16, name: { de: 'Sushi', en: 'Sushi' }, sat: 26, joy: 6, wt: 12, healthy: 1 },
  meat: { cat: 'food', pr: 14, name: { de: 'Keule', en: 'Drumstick' }, sat: 30, joy: 5, wt: 18 },
  pizza: { cat: 'food', pr: 15, name: { de: 'Pizza', en: 'Pizza' }, sat: 34, joy: 7, wt: 22 },
  burger: { cat: 'food', pr: 18, name: { de: 'Burger', en: 'Burger' }, sat: 38, joy: 8, wt: 26 },
  cookie: { cat: 'food', pr: 8, name: { de: 'Keks', en: 'Cookie' }, sat: 10, joy: 10, wt: 14 },
  cake: { cat: 'food', pr: 22, name: { de: 'Törtchen', en: 'Cake' }, sat: 24, joy: 16, wt: 30 },
  candy: { cat: 'food', pr: 10, name: { de: 'Bonbon', en: 'Candy' }, sat: 6, joy: 14, wt: 12 },
  magic: {
    cat: 'food',
    pr: 60,
    name: { de: 'Zauber-Bonbon', en: 'Magic candy' },
    sat: 35,
    joy: 25,
    wt: 6,
    magic: 1,
  },
  soap: {
    cat: 'care',
    pr: 10,
    name: { de: 'Seife', en: 'Soap' },
    d: { de: 'Macht sauber', en: 'Cleans up' },
  },
  bath: {
    cat: 'care',
    pr: 18,
    name: { de: 'Schaumbad', en: 'Bubble bath' },
    d: { de: 'Sauber + Freude', en: 'Clean + joy' },
  },
  med: {
    cat: 'care',
    pr: 30,
    name: { de: 'Medizin', en: 'Medicine' },
    d: { de: 'Heilt Krankheit', en: 'Cures sickness' },
  },
  vita: {
    cat: 'care',
    pr: 45,
    name: { de: 'Vitamin', en: 'Vitamin' },
    d: { de: '24h Schutz', en: '24h protection' },
  },
  verjuengung: {
    cat: 'care',
    pr: 200,
    name: { de: 'Verjüngungs-Trank', en: 'Rejuvenation potion' },
    d: { de: 'Macht ein weises Tier wieder erwachsen', en: 'Turns an elder back into a grown-up' },
  },
  ball: { cat: 'toys', pr: 40, name: { de: 'Ball', en: 'Ball' } },
  blanket: {
    cat: 'toys',
    pr: 60,
    name: { de: 'Kuscheldecke', en: 'Cozy blanket' },
    d: {
      de: 'Gemütlich für dein Pet. Verkürzt keine Brutzeit.',
      en: 'Cosy for your pet. Does not shorten incubation.',
    },
  },
  wand: { cat: 'toys', pr: 80, name: { de: 'Glitzerstab', en: 'Sparkle wand' }, joy: 24 },
  bow: { cat: 'acc', pr: 50, name: { de: 'Schleife', en: 'Bow' } },
  flower: { cat: 'acc', pr: 60, name: { de: 'Blume', en: 'Flower' } },
  glasses: { cat: 'acc', pr: 80, name: { de: 'Brille', en: 'Glasses' } },
  beanie: { cat: 'acc', pr: 100, name: { de: 'Mütze', en: 'Beanie' } },
  chain: { cat: 'acc', pr: 120, name: { de: 'Goldkette', en: 'Gold chain' } },
  pirate: { cat: 'acc', pr: 150, name: { de: 'Piratentuch', en: 'Pirate bandana' } },
  halo: { cat: 'acc', pr: 180, name: { de: 'Heiligenschein', en: 'Halo' } },
  devil: { cat: 'acc', pr: 180, name: { de: 'Teufelshörnchen', en: 'Devil horns' } },
  crown: { cat: 'acc', pr: 300, name: { de: 'Krone', en: 'Crown' } },
  strohhut: { cat: 'acc', cap: 1, rar: 0, set: 'hof', name: { de: 'Strohhut', en: 'Straw hat' } },
  halstuch: { cat: 'acc', cap: 1, rar: 0, set: 'hof', name: { de: 'Halstuch', en: 'Neckerchief' } },
  latzhose: { cat: 'acc', cap: 1, rar: 0, set: 'hof', name: { de: 'Latzhose', en: 'Overalls' } },
  imkerhut: { cat: 'acc', cap: 1, rar: 1, set: 'hof', name: { de: 'Imkerhut', en: 'Beekeeper hat' } },
  mistgabel: { cat: 'acc', cap: 1, rar: 1, set: 'hof', name: { de: 'Mistgabel', en: 'Pitchfork' } },
  pilzhut: { cat: 'acc', cap: 1, rar: 0, set: 'wald', name: { de: 'Pilzhut', en: 'Mushroom cap' } },
  moosschal: { cat: 'acc', cap: 1, rar: 0, set: 'wald', name: { de: 'Moosschal', en: 'Moss scarf' } },
  blattumhang: { cat: 'acc', cap: 1, rar: 0, set: 'wald', name: { de: 'Blattumhang', en: 'Leaf cloak' } },
  geweih: { cat: 'acc', cap: 1, rar: 1, set: 'wald', name: { de: 'Geweih', en: 'Antlers' } },
  rankenstab: { cat: 'acc', cap: 1, rar: 1, set: 'wald', name: { de: 'Rankenstab', en: 'Vine staff' } },
  muschelkrone: {
    cat: 'acc',
    cap: 1,
    rar: 0,
    set: 'strand',
    name: { de: 'Muschelkrone', en: 'Shell crown' },
  },
  taucherbrille: {
    cat: 'acc',
    cap: 1,
    rar: 0,
    set: 'strand',
    name: { de: 'Taucherbrille', en: 'Dive goggles' },
  },
  schwimmring: { cat: 'acc', cap: 1, rar: 0, set: 'strand', name: { de: 'Schwimmring', en: 'Swim ring' } },
  seestern: { cat: 'acc', cap: 1, rar: 1, set: 'strand', name: { de: 'Seesternhut', en: 'Starfish hat' } },
  dreizack: { cat: 'acc', cap: 1, rar: 1, set: 'strand', name: { de: 'Dreizack', en: 'Trident' } },
  zipfel: { cat: 'acc', cap: 1, rar: 0, set: 'winter', name: { de: 'Zipfelmütze', en: 'Pointed cap' } },
  winterschal: { cat: 'acc', cap: 1, rar: 0, set: 'winter', name: { de: 'Winterschal', en: 'Winter scarf' } },
  eiskrone: { cat: 'acc', cap: 1, rar: 1, set: 'winter', name: { de: 'Eiskrone', en: 'Ice crown' } },
  fellkragen: { cat: 'acc', cap: 1, rar: 1, set: 'winter', name: { de: 'Fellkragen', en: 'Fur collar' } },
  sternreif: { cat: 'acc', cap: 1, rar: 0, set: 'himmel', name: { de: 'Sternenreif', en: 'Star circlet' } },
  federfl: { cat: 'acc', cap: 1, rar: 1, set: 'himmel', name: { de: 'Federflügel', en: 'Feather wings' } },
  wolkenkr: { cat: 'acc', cap: 1, rar: 0, set: 'himmel', name: { de: 'Wolkenkragen', en: 'Cloud collar' } },
  regenband: {
    cat: 'acc',
    cap: 1,
    rar: 1,
    set: 'himmel',
    name: { de: 'Regenbogenband', en: 'Rainbow band' },
  },
  kometen: { cat: 'acc', cap: 1, rar: 2, set: 'himmel', name: { de: 'Kometenschweif', en: 'Comet tail' } },
  festmaske: { cat: 'acc', cap: 1, rar: 2, set: 'fest', name: { de: 'Festmaske', en: 'Festival mask' } },
  laterne_h: { cat: 'acc', cap: 1, rar: 2, set: 'fest', name: { de: 'Handlaterne', en: 'Hand lantern' } },
  ritterhelm: { cat: 'acc', cap: 1, rar: 2, set: 'tiefen', name: { de: 'Ritterhelm', en: 'Knight helm' } },
  schattenkap: {
    cat: 'acc',
    cap: 1,
    rar: 2,
    set: 'tiefen',
    name: { de: 'Schattenkapuze', en: 'Shadow hood' },
  },
  skin_vogel: {
    cat: 'acc',
    cap: 1,
    rar: 3,
    set: 'hof',
    name: { de: 'Vogelscheuche', en: 'Scarecrow' },
    skin: 1,
  },
  skin_wald: {
    cat: 'acc',
    cap: 1,
    rar: 3,
    set: 'wald',
    name: { de: 'Waldgeist', en: 'Forest spirit' },
    skin: 1,
  },
  skin_welle: {
    cat: 'acc',
    cap: 1,
    rar: 3,
    set: 'strand',
    name: { de: 'Wellenreiter', en: 'Wave rider' },
    skin: 1,
  },
  skin_frost: {
    cat: 'acc',
    cap: 1,
    rar: 3,
    set: 'winter',
    name: { de: 'Frostwächter', en: 'Frost warden' },
    skin: 1,
  },
  skin_stern: {
    cat: 'acc',
    cap: 1,
    rar: 3,
    set: 'himmel',
    name: { de: 'Sternenhirte', en: 'Star shepherd' },
    skin: 1,
  },
  monokel: { cat: 'acc', cap: 1, rar: 1, set: 'salon', name: { de: 'Monokel', en: 'Monocle' } },
  sonnenbrille: { cat: 'acc', cap: 1, rar: 0, set: 'strand', name: { de: 'Sonnenbrille', en: 'Sunglasses' } },
  pflaster: { cat: 'acc', cap: 1, rar: 0, set: 'hof', name: { de: 'Pflaster', en: 'Plaster' } },
  schnauzer: { cat: 'acc', cap: 1, rar: 1, set: 'salon', name: { de: 'Schnauzer', en: 'Moustache' } },
  perlenkette: {
    cat: 'acc',
    cap: 1,
    rar: 1,
    set: 'salon',
    name: { de: 'Perlenkette', en: 'Pearl necklace' },
  },
  gloeckchen: { cat: 'acc', cap: 1, rar: 0, set: 'hof', name: { de: 'Glöckchen', en: 'Little bell' } },
  kescher: { cat: 'acc', cap: 1, rar: 0, set: 'hof', name: { de: 'Kescher', en: 'Butterfly net' } },
  zauberstab: { cat: 'acc', cap: 1, rar: 2, set: 'himmel', name: { de: 'Zauberstab', en: 'Magic wand' } },
  angel: { cat: 'acc', cap: 1, rar: 1, set: 'strand', name: { de: 'Angel', en: 'Fishing rod' } },
  ballon: { cat: 'acc', cap: 1, rar: 0, set: 'fest', name: { de: 'Luftballon', en: 'Balloon' } },
  rucksack: { cat: 'acc', cap: 1, rar: 0, set: 'hof', name: { de: 'Rucksack', en: 'Backpack' } },
  kaeferfl: { cat: 'acc', cap: 1, rar: 1, set: 'wald', name: { de: 'Käferflügel', en: 'Beetle wings' } },
  sternumhang: { cat: 'acc', cap: 1, rar: 2, set: 'himmel', name: { de: 'Sternenumhang', en: 'Star cloak' } },
  panzer: { cat: 'acc', cap: 1, rar: 1, set: 'strand', name: { de: 'Panzer', en: 'Shell' } },
  weste: { cat: 'acc', cap: 1, rar: 0, set: 'hof', name: { de: 'Weste', en: 'Vest' } },
  kimono: { cat: 'acc', cap: 1, rar: 2, set: 'salon', name: { de: 'Kimono', en: 'Kimono' } },
  taucheranzug: { cat: 'acc', cap: 1, rar: 1, set: 'strand', name: { de: 'Taucheranzug', en: 'Wetsuit' } },
  ritterbrust: { cat: 'acc', cap: 1, rar: 2, set: 'tiefen', name: { de: 'Brustpanzer', en: 'Breastplate' } },
  kochmuetze: { cat: 'acc', cap: 1, rar: 0, set: 'hof', name: { de: 'Kochmütze', en: 'Chef hat' } },
  zylinder: { cat: 'acc', cap: 1, rar: 1, set: 'salon', name: { de: 'Zylinder', en: 'Top hat' } },
  bandana: { cat: 'acc', cap: 1, rar: 0, set: 'hof', name: { de: 'Bandana', en: 'Bandana' } },
  blumenkranz: { cat: 'acc', cap: 1, rar: 1, set: 'wald', name: { de: 'Blumenkranz', en: 'Flower crown' } },
  skin_glut: {
    cat: 'acc',
    cap: 1,
    rar: 3,
    set: 'tiefen',
    name: { de: 'Glutgeist', en: 'Ember spirit' },
    skin: 1,
  },
  skin_kaktus: {
    cat: 'acc',
    cap: 1,
    rar: 3,
    set: 'hof',
    name: { de: 'Kaktuskumpel', en: 'Cactus pal' },
    skin: 1,
  },
  skin_geist: {
    cat: 'acc',
    cap: 1,
    rar: 3,
    set: 'wald',
    name: { de: 'Nebelgeist', en: 'Mist spirit' },
    skin: 1,
  },
  meadow: { cat: 'bg', pr: 0, name: { de: 'Blumenwiese', en: 'Flower meadow' } },
  beach: { cat: 'bg', pr: 150, name: { de: 'Strand', en: 'Beach' } },
  forest: { cat: 'bg', pr: 150, name: { de: 'Zauberwald', en: 'Magic forest' } },
  nightsky: { cat: 'bg', pr: 200, name: { de: 'Sternennacht', en: 'Starry night' } },
  candyland: { cat: 'bg', pr: 250, name: { de: 'Candy-Land', en: 'Candy land' } },
  lava: { cat: 'bg', pr: 250, name: { de: 'Vulkanhöhle', en: 'Volcano cave' } },
  space: { cat: 'bg', pr: 300, name: { de: 'Weltraum', en: 'Outer space' } },
  mushroom: {
    cat: 'bg',
    pr: 300,
    name: { de: 'Pilzwald', en: 'Mushroom grove' },
    d: { de: 'Leuchtet nachts!', en: 'Glows at night!' },
  },
  cozy: {
    cat: 'bg',
    pr: 350,
    name: { de: 'Wohnzimmer', en: 'Living room' },
    d: { de: 'Drinnen ist es warm', en: 'Warm and cosy inside' },
  },
  clouds9: {
    cat: 'bg',
    pr: 400,
    name: { de: 'Wolkeninsel', en: 'Cloud island' },
    d: { de: 'Für Flieger gemacht', en: 'Made for flyers' },
  },
  winter: {
    cat: 'bg',
    pr: 350,
    name: { de: 'Winterdorf', en: 'Winter village' },
    d: { de: 'Warme Fenster im Schnee', en: 'Warm windows in the snow' },
  },
  oasis: {
    cat: 'bg',
    pr: 400,
    name: { de: 'Wüsten-Oase', en: 'Desert oasis' },
    d: { de: 'Heißer Tag, kalte Nacht', en: 'Hot day, cold night' },
  },
  brutplatz: {
    cat: 'bg',
    pr: 450,
    name: { de: 'Brutplatz', en: 'Hatching grounds' },
    d: { de: 'Wo Eier warm und sicher liegen', en: 'Where eggs lie warm and safe' },
  },
  egg_n: {
    cat: 'eggs',
    pr: 150,
    egg: 'normal',
    name: { de: 'Kuschel-Ei', en: 'Cuddle egg' },
    d: { de: 'Meist gewöhnliche Freunde', en: 'Mostly common friends' },
  },
  egg_g: {
    cat: 'eggs',
    pr: 500,
    egg: 'glitter',
    name: { de: 'Glitzer-Ei', en: 'Glitter egg' },
    d: { de: 'Chance auf Seltenes!', en: 'Chance for rares!' },
  },
  egg_r: {
    cat: 'eggs',
    pr: 0,
    prStars: 5,
    egg: 'rainbow',
    name: { de: 'Regenbogen-Ei', en: 'Rainbow egg' },
    d: { de: 'Selten oder EPISCH!', en: 'Rare or EPIC!' },
  },
  egg_l: {
    cat: 'eggs',
    pr: 5000,
    prStars: 25,
    egg: 'legendary',
    name: { de: 'Legendäres Ei', en: 'Legendary egg' },
    d: { de: 'Ausschließlich legendäre Freunde', en: 'Legendary friends only' },
  },
}
