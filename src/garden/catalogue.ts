/*
 * Builds the garden's fixed tables when the module loads: seeds, the foods they yield, breeding
 * recipes and kitchen dishes. They are joined by id: seedOf and foodOf turn a crop key into the
 * ids under which a seed's yield, a recipe's parents and a dish's ingredients refer to each other.
 * The id lists below are derived from the same tables or written out by hand, and sourceOf answers
 * from them where a thing comes from. Constants are evaluated from top to bottom, so CROPS and the
 * two id functions must stand above the tables built from them.
 */
import type { Pair } from '../core/texts'
import { pair } from '../core/texts'
import { HOUR, MIN } from '../core/time'

export interface Seed {
  id: string
  cat: 'seeds'
  name: Pair
  pr: number
  fixedPrice003: true
  /** Milliseconds until it is ripe. */
  grow: number
  /** One item id for each item harvested. */
  yield: readonly string[]
  growthAsset: string
  /** Sold in the shop since the beginning. */
  legacy?: true
  /** Won by playing, never sold. */
  sourceOnly044?: true
  harvestAsset?: string
}

export interface Harvest {
  cat: 'food'
  pr: 0
  fixedPrice003: true
  sourceOnly044: true
  sat: number
  joy: number
  wt: number
  healthy: 1
  name: Pair
  harvestAsset: string
}

export interface Breeding {
  id: string
  parents: readonly [string, string]
  /** Harvests of each parent that it takes. */
  need: number
  duration: number
  output: string
  /** New crops that must be discovered. */
  discoveries?: number
}

export interface Dish {
  id: string
  output: string
  quantity: 1
  /** Coins for one serving. */
  fee: number
  ingredients: Readonly<Record<string, number>>
  /** Crops that must be discovered and harvested first. */
  requires: readonly string[]
}

/**
 * Carrot, with 30 minutes and n = 2, becomes id seed_carrot, grow 30 * MIN and yield ['carrot',
 * 'carrot']. The yield repeats the food id instead of keeping a count, so whoever reads it can
 * simply walk the list.
 */
const shopSeed = (word: string, name: Pair, pr: number, minutes: number, food: string, n: number): Seed => ({
  id: `seed_${word}`,
  cat: 'seeds',
  name,
  pr,
  fixedPrice003: true,
  grow: minutes * MIN,
  yield: Array<string>(n).fill(food),
  legacy: true,
  growthAsset: `garden-${word}-growth-atlas`,
})

/**
 * The word names the seed and its picture, and need not be the food: berry gives seed_berry but
 * yields strawberry. That is why the food is passed separately.
 */
const SHOP_SEEDS = [
  shopSeed('carrot', pair('Möhren-Samen', 'Carrot seeds'), 20, 30, 'carrot', 2),
  shopSeed('apple', pair('Apfel-Samen', 'Apple seeds'), 20, 45, 'apple', 3),
  shopSeed('berry', pair('Beeren-Samen', 'Berry seeds'), 30, 60, 'strawberry', 3),
  shopSeed('magic', pair('Zauber-Samen', 'Magic seeds'), 90, 120, 'magic', 1),
]

/** Crops that are won: name, hours to grow, and what their food gives in satiety, joy and weight. */
const CROPS: readonly [
  key: string,
  de: string,
  en: string,
  hours: number,
  sat: number,
  joy: number,
  wt: number,
][] = [
  ['honigklee', 'Honigklee', 'Honey clover', 4, 10, 2, 5],
  ['samtbeere', 'Samtbeere', 'Velvet berry', 6, 13, 4, 6],
  ['regenbohne', 'Regenbohne', 'Rain bean', 8, 16, 2, 7],
  ['laternenkuerbis', 'Laternenkürbis', 'Lantern pumpkin', 12, 19, 3, 8],
  ['moospilz', 'Moospilz', 'Moss mushroom', 12, 15, 3, 6],
  ['kristallruebe', 'Kristallrübe', 'Crystal turnip', 16, 18, 3, 7],
  ['glutpaprika', 'Glutpaprika', 'Ember pepper', 18, 17, 4, 7],
  ['sternlinse', 'Sternlinse', 'Star lentil', 24, 20, 3, 8],
  ['tautomate', 'Tautomate', 'Dew tomato', 20, 17, 3, 7],
  ['freundschaftserbse', 'Freundschaftserbse', 'Friendship pea', 24, 19, 4, 8],
  ['mondbeere', 'Mondbeere', 'Moon berry', 36, 16, 5, 7],
  ['regenbogenmais', 'Regenbogenmais', 'Rainbow corn', 48, 21, 4, 9],
]

/**
 * Seed and food of one crop share the key and differ only in the prefix. Inventories count seeds
 * under these ids, so a changed prefix would no longer find what is already stored.
 */
export const seedOf = (crop: string) => `seed044_${crop}`
export const foodOf = (crop: string) => `harvest044_${crop}`

/**
 * Each won crop yields two of its own food, whatever its growing time. Honigklee, with 4 hours,
 * gets grow 4 * HOUR and harvest044_honigklee twice.
 */
const wonSeeds: Seed[] = CROPS.map(([key, de, en, hours]) => ({
  id: seedOf(key),
  cat: 'seeds',
  name: pair(`${de}-Samen`, `${en} seeds`),
  pr: 0,
  fixedPrice003: true,
  grow: hours * HOUR,
  yield: [foodOf(key), foodOf(key)],
  sourceOnly044: true,
  growthAsset: `garden-${key}-growth-atlas`,
  harvestAsset: `harvest044-${key}`,
}))

/**
 * Shop seeds come first and won seeds after them, and seedIds takes over that order. Ids must be
 * unique, because a later entry would replace an earlier one without notice. An unknown id gives
 * undefined, although the type promises a Seed.
 */
export const catalog: Readonly<Record<string, Seed>> = Object.fromEntries(
  [...SHOP_SEEDS, ...wonSeeds].map(seed => [seed.id, seed]),
)

/**
 * The empty place in the destructuring skips the hours, which concern only the seed. The keys come
 * from foodOf, the same function that fills the seeds' yield, so each won seed finds its food
 * here.
 */
export const foods: Readonly<Record<string, Harvest>> = Object.fromEntries(
  CROPS.map(([key, de, en, , sat, joy, wt]) => [
    foodOf(key),
    {
      cat: 'food',
      pr: 0,
      fixedPrice003: true,
      sourceOnly044: true,
      sat,
      joy,
      wt,
      healthy: 1,
      name: pair(de, en),
      harvestAsset: `harvest044-${key}`,
    },
  ]),
)

export const seedIds: readonly string[] = Object.keys(catalog)
export const shopSeedIds: readonly string[] = SHOP_SEEDS.map(seed => seed.id)
export const newIds: readonly string[] = wonSeeds.map(seed => seed.id)

export const baseFoods: readonly string[] =
  'apple carrot salad melon sushi meat pizza burger cookie cake candy magic strawberry icecream'.split(' ')
export const destinations = ['forest', 'beach', 'mount', 'lava', 'space'] as const
export const dungeons = ['scheune', 'wurzel', 'grotte', 'glutkam'] as const
export const coopModes: readonly string[] = ['starchain', 'cloudtandem', 'harvest2', 'boop2', 'lr2']

/** Neighbours among the six plots, which lie in two rows of three. */
export const adjacentPairs: readonly (readonly [number, number])[] = [
  [0, 1],
  [1, 2],
  [3, 4],
  [4, 5],
  [0, 3],
  [1, 4],
  [2, 5],
]

/**
 * Takes bare crop keys and returns seed ids for parents and output, while id stays the bare key.
 * For tautomate the id is 'tautomate', the output 'seed044_tautomate' and the duration 48 * HOUR.
 */
const breeding = (output: string, parents: [string, string], need: number, hours: number): Breeding => ({
  id: output,
  parents: [seedOf(parents[0]), seedOf(parents[1])],
  need,
  duration: hours * HOUR,
  output: seedOf(output),
})

/**
 * Each key repeats the recipe's id, and the breeding dialog passes that id on as the task's
 * recipe, so the two must stay equal. The discoveries of the last recipe are added by hand, since
 * the helper has no parameter for them.
 */
export const breedingRecipes: Readonly<Record<string, Breeding>> = {
  tautomate: breeding('tautomate', ['honigklee', 'regenbohne'], 8, 48),
  mondbeere: breeding('mondbeere', ['samtbeere', 'kristallruebe'], 6, 48),
  regenbogenmais: {
    ...breeding('regenbogenmais', ['sternlinse', 'freundschaftserbse'], 5, 72),
    discoveries: 8,
  },
}

/**
 * Each ingredient is needed once; an item listed twice would still count as 1, because equal keys
 * fall together. Crops get their food id, others are taken as they are: the soup's ingredients
 * become { harvest044_laternenkuerbis: 1, carrot: 1 }. In requires the crops stay bare keys, and
 * without a fifth argument they are all required.
 */
const dish = (
  id: string,
  fee: number,
  crops: string[],
  others: string[],
  requires = crops,
): [string, Dish] => [
  id,
  {
    id,
    output: id,
    quantity: 1,
    fee,
    ingredients: Object.fromEntries([...crops.map(foodOf), ...others].map(item => [item, 1])),
    requires,
  },
]

/**
 * The shell uses no won crop, so its requires is empty. The bread needs honigklee as an ingredient
 * but names only regenbogenmais as a requirement, hence its fifth argument.
 */
export const recipes: Readonly<Record<string, Dish>> = Object.fromEntries([
  dish('c007_porridge', 3, ['samtbeere'], ['apple']),
  dish('c007_soup', 4, ['laternenkuerbis'], ['carrot']),
  dish('c007_skewer', 4, ['moospilz'], ['carrot']),
  dish('c007_wrap', 5, ['regenbohne', 'tautomate'], []),
  dish('c007_shell', 4, [], ['strawberry', 'apple']),
  dish('c007_rice', 5, ['regenbohne', 'freundschaftserbse'], []),
  dish('c007_waffle', 6, ['regenbogenmais'], ['apple']),
  dish('c007_parfait', 6, ['mondbeere'], ['strawberry']),
  dish('c007_roll', 5, ['moospilz', 'honigklee'], []),
  dish('c007_comet', 7, ['mondbeere', 'sternlinse'], []),
  dish('c007_bread', 7, ['regenbogenmais', 'honigklee'], [], ['regenbogenmais']),
  dish('c007_dumplings', 8, ['sternlinse', 'freundschaftserbse'], []),
])

/** Where the player gets something that no shop sells; nothing for ordinary goods. */
export function sourceOf(id: string): 'kitchen' | 'bank' | undefined {
  // Object.hasOwn looks only at the table's own keys, so an id such as 'toString' does not pass
  // for a dish.
  if (Object.hasOwn(recipes, id)) return 'kitchen'
  // Covers won seeds and their harvests alike: seed044_mondbeere and harvest044_mondbeere both
  // give 'bank', while seed_carrot falls through to undefined.
  const isWon = Object.hasOwn(foods, id) || newIds.includes(id)
  return isWon ? 'bank' : undefined
}

/**
 * Adds the common prefix to each word: 'mooncap starcollar' becomes c007_mooncap and
 * c007_starcollar. Words must be parted by exactly one space, or an id with nothing after the
 * prefix appears.
 */
const named = (words: string) => words.split(' ').map(word => `c007_${word}`)

export const outfitGroups: Readonly<Record<'wood' | 'beach' | 'star', readonly string[]>> = {
  wood: named('postcap leafscarf postvest letter'),
  beach: named('tidehat shelltie tidevest shellfan'),
  star: named('mooncap starcollar moonvest starlantern'),
}
export const decorIds: readonly string[] = named(
  'cushion lantern basket chimes planter tunnel hammock projector',
)

/** What the garden's progress opens: dishes, outfits and decorations. */
export const contentIds: readonly string[] = [
  ...Object.keys(recipes),
  ...Object.values(outfitGroups).flat(),
  ...decorIds,
]
