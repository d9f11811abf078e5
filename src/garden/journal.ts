/*
 * Works out from the tallies of the garden ledger which seeds, dishes, outfits and decorations a
 * player has reached and what is still missing. Goals are tables of functions that are evaluated
 * afresh at each question, so progress is not stored here. `acquisition` answers for seeds;
 * `contentAccess` and `contentLabel` answer for the rest, where players of old may have things
 * open regardless of goals. `noteOpen` writes what is open back into the save, and `install`
 * connects all this to the item table, the upkeep of the save and the watching of writes.
 */
import { GARDEN_SPROUT } from '../art/icons/garden-items'
import { ITEMICON } from '../art/icons/items'
import { isPlainMap, own, type PlainMap } from '../core/numbers'
import { slot } from '../core/seams'
import type { Pair } from '../core/texts'
import { ITEMS } from '../economy/items'
import { addFields } from '../state/fields'
import type { GameState } from '../state/game-state'
import {
  breedingRecipes,
  catalog,
  contentIds,
  decorIds,
  foodOf,
  foods,
  newIds,
  outfitGroups,
  recipes,
  seedIds,
  seedOf,
  shopSeedIds,
} from './catalogue'
import { type GardenJournal, type GardenState, gardenOf, isLegacy, migrate } from './model'
import { watchWrites } from './observer'
import { count, positive, sum, total } from './tallies'

/**
 * Met when `value` has reached `need`. The value isn't capped here and may be larger, and a need
 * of 0 is met from the start.
 */
export interface GardenGoal {
  value: number
  need: number
  name: Pair
}

/** How a seed is come by, and how far the player is. */
export interface SeedAcquisition {
  id: string
  /**
   * For a shop seed this follows from its goals alone; other seeds need the mark in the ledger.
   */
  discovered: boolean
  /**
   * Whether the goals are met now, which says nothing about whether the seed has been claimed.
   */
  ready: boolean
  goals: GardenGoal[]
  /**
   * The id of the recipe that yields this seed, or null if it isn't bred.
   */
  breed: string | null
  /**
   * False for bred crops and for shop seeds. Others can be claimed when their goals are first met,
   * and later whenever a supply waits.
   */
  claimable: boolean
  /** Repeat supplies that wait to be claimed. */
  available: number
  /**
   * Everything gathered since the last claim, not just the remainder: with 9 gathered at 4 each it
   * says 9, while `available` says 2.
   */
  supplyProgress: number
  /**
   * 0 for a seed that has no repeat supplies.
   */
  supplyEvery: number
  source: 'breed' | 'coop' | 'shop' | 'activity'
}

/**
 * Tier 0 is the first step of a kind of challenge, the only one that `taskCount` looks at.
 */
export interface TaskRow {
  tier: number
  ready?: boolean
  claimed?: boolean
}

/** The challenge journal's rows of a state, or null while nobody keeps one. */
export const currentTasks = slot((_state: object): TaskRow[] | null => null)

/**
 * Gives an empty map when there is no usable ledger, so callers can take fields from it and only
 * have to check those.
 */
function taskLedger(state: object): PlainMap {
  const { unlocks } = state as GardenState
  return isPlainMap(unlocks.tasks042) ? unlocks.tasks042 : {}
}

/** The kinds of challenge in which a first step has been done. */
function taskCount(state: object): number {
  // Rows from the journal take precedence and count a step that is ready but unclaimed. Without
  // them only the saved claims are left, where a first step is known by an id that ends in `-0`.
  const rows = currentTasks(state)
  if (rows) return rows.filter(row => row.tier === 0 && (row.ready || row.claimed)).length
  const { claims } = taskLedger(state)
  if (!isPlainMap(claims)) return 0
  return Object.entries(claims).filter(([id, done]) => id.endsWith('-0') && done === true).length
}

function hasCareBadge(state: object): boolean {
  const { claims, care, questions } = taskLedger(state)
  // A claimed badge is enough. Otherwise feeding, cleaning and rest must all have been done and at
  // least one question answered correctly.
  if (isPlainMap(claims) && claims['care-1'] === true) return true
  return (
    isPlainMap(care) &&
    Boolean(care.feed && care.clean && care.rest) &&
    isPlainMap(questions) &&
    Object.values(questions).some(answer => answer === true)
  )
}

/**
 * An empty list counts as met. Seeds and content without goals are therefore open, so a forgotten
 * entry in the tables unlocks instead of locking.
 */
const allMet = (goals: GardenGoal[]) => goals.every(({ value, need }) => value >= need)

const goal = (value: number, need: number, de: string, en: string): GardenGoal => ({
  value,
  need,
  name: { de, en },
})

type Goals = (ledger: GardenJournal, state: object) => GardenGoal[]

/**
 * A seed that is missing here gets the goals of its breeding recipe, or none if it has no recipe
 * either.
 */
const SEED_GOALS: Readonly<Record<string, Goals>> = {
  seed_magic: ({ harvests, expeditions }) => [
    goal(sum(harvests), 12, 'Ernten', 'Harvests'),
    goal(positive(harvests), 3, 'Pflanzensorten', 'Crop types'),
    goal(sum(expeditions), 3, 'Ausflüge', 'Trips'),
  ],
  seed044_honigklee: ({ care, feedFoods, feedDays }, state) => [
    goal(Number(hasCareBadge(state)), 1, 'Herzensfreund', 'Dear companion'),
    goal(count(care, 'feed'), 6, 'Mahlzeiten bei Hunger', 'Meals when hungry'),
    goal(Object.keys(feedFoods).length, 3, 'Grundnahrungen', 'Basic foods'),
    goal(feedDays.length, 2, 'Aktive Pflegetage', 'Active care days'),
  ],
  seed044_samtbeere: ({ expeditions, harvests }) => [
    goal(count(expeditions, 'forest'), 5, 'Waldausflüge', 'Forest trips'),
    goal(count(harvests, 'seed_berry'), 3, 'Beerenernten', 'Berry harvests'),
  ],
  seed044_regenbohne: ({ harvests, wateredHarvests }) => [
    goal(total(harvests, shopSeedIds), 8, 'Basisernten', 'Basic harvests'),
    goal(shopSeedIds.filter(id => count(harvests, id) > 0).length, 2, 'Basissorten', 'Basic crops'),
    goal(sum(wateredHarvests), 4, 'Gegossene Ernten', 'Watered harvests'),
  ],
  seed044_laternenkuerbis: ({ harvests, discovered }) => [
    goal(sum(harvests), 16, 'Ernten', 'Harvests'),
    goal(positive(harvests), 3, 'Sorten', 'Crops'),
    goal(Number(discovered.seed044_honigklee === true), 1, 'Honigklee entdeckt', 'Honey clover discovered'),
  ],
  seed044_moospilz: ({ expeditions, depths }) => [
    goal(count(expeditions, 'forest'), 16, 'Waldausflüge', 'Forest trips'),
    goal(count(depths, 'scheune'), 6, 'Scheunensiege', 'Barn wins'),
  ],
  // The first goal compares the best depth reached and the second the number of wins. Many shallow
  // wins don't meet the first.
  seed044_kristallruebe: ({ depths, depthBest }) => [
    goal(count(depthBest, 'grotte'), 2, 'Grottentiefe', 'Grotto depth'),
    goal(count(depths, 'grotte'), 8, 'Grottensiege', 'Grotto wins'),
  ],
  seed044_glutpaprika: ({ expeditions, depths }) => [
    goal(count(expeditions, 'lava'), 3, 'Lavaausflüge', 'Lava trips'),
    goal(count(depths, 'glutkam'), 3, 'Glutkammer-Siege', 'Ember chamber wins'),
  ],
  seed044_sternlinse: ({ expeditions }, state) => [
    goal(positive(expeditions), 3, 'Ausflugsziele', 'Trip destinations'),
    goal(count(expeditions, 'space'), 5, 'Weltraumausflüge', 'Space trips'),
    goal(taskCount(state), 6, 'Aufgabenfamilien', 'Challenge families'),
  ],
  seed044_freundschaftserbse: ({ coop }) => [
    goal(sum(coop), 6, 'Bestätigte gemeinsame Erfolge', 'Confirmed co-op wins'),
    goal(positive(coop), 2, 'Koop-Spiele', 'Co-op games'),
  ],
}

const breedingOf = (seedId: string) =>
  Object.values(breedingRecipes).find(recipe => recipe.output === seedId) ?? null

/**
 * Each parent must have been harvested `need` times by itself; a surplus of one doesn't make up
 * for the other. Some recipes also ask for a number of discovered new crops.
 */
function breedingGoals(seedId: string, { harvests, discovered }: GardenJournal): GardenGoal[] {
  const recipe = breedingOf(seedId)
  if (!recipe) return []
  const goals = recipe.parents.map(id => {
    const { de, en } = catalog[id].name
    return goal(count(harvests, id), recipe.need, `${de} ernten`, `Harvest ${en}`)
  })
  if (recipe.discoveries) {
    const found = newIds.filter(id => discovered[id]).length
    goals.push(goal(found, recipe.discoveries, 'Neue Sorten entdeckt', 'New crops discovered'))
  }
  return goals
}

/**
 * `own` keeps inherited names such as `constructor` from being taken for a seed. The ledger is
 * passed in, so `acquisition` needn't fetch it a second time.
 */
const seedGoals = (ledger: GardenJournal, state: object, seedId: string) =>
  own(SEED_GOALS, seedId)?.(ledger, state) ?? breedingGoals(seedId, ledger)

export const requirements = (state: object, seedId: string): GardenGoal[] =>
  seedGoals(gardenOf(state), state, seedId)

/** What brings more of a discovered crop's seeds, and how much of it for one supply. */
const SUPPLY: Readonly<Record<string, [every: number, measure: (ledger: GardenJournal) => number]>> = {
  honigklee: [8, ({ care }) => sum(care)],
  samtbeere: [4, ({ expeditions }) => count(expeditions, 'forest')],
  regenbohne: [6, ({ wateredHarvests }) => sum(wateredHarvests)],
  laternenkuerbis: [8, ({ harvests }) => sum(harvests)],
  moospilz: [3, ({ depths }) => total(depths, ['scheune', 'wurzel'])],
  kristallruebe: [3, ({ depths }) => count(depths, 'grotte')],
  glutpaprika: [3, ({ depths }) => count(depths, 'glutkam')],
  sternlinse: [3, ({ expeditions }) => count(expeditions, 'space')],
  freundschaftserbse: [4, ({ coop }) => sum(coop)],
}

/**
 * Cuts off as many characters as the prefix has, without checking that they are the prefix.
 * `seed044_moospilz` becomes `moospilz`, and a shop seed such as `seed_carrot` becomes `rot`,
 * which finds nothing.
 */
const supplyOf = (seedId: string) => own(SUPPLY, seedId.slice(seedOf('').length))
export const supplyMetric = (ledger: GardenJournal, seedId: string) => supplyOf(seedId)?.[1](ledger) ?? 0
export const supplyEvery = (seedId: string) => supplyOf(seedId)?.[0] ?? 0

/**
 * Unknown seeds throw. For a known one it only reads the tallies; claiming has to move the mark in
 * `ledger.supply` forward.
 */
export function acquisition(state: object, seedId: string): SeedAcquisition {
  const seed = own(catalog, seedId)
  if (!seed) throw new Error('GARDEN044_SEED')
  const ledger = gardenOf(state)
  const goals = seedGoals(ledger, state, seedId)
  const breed = breedingOf(seedId)
  const ready = allMet(goals)
  const discovered = ledger.discovered[seedId] === true || (Boolean(seed.legacy) && ready)
  const every = supplyEvery(seedId)
  // The measure only grows, so what earlier claims have used is subtracted. With 10 barn wins, a
  // mark of 3 and 3 wins for each supply, 7 are left and two supplies wait. A mark above the
  // measure gives 0, not a negative number.
  const progress = Math.max(0, supplyMetric(ledger, seedId) - count(ledger.supply, seedId))
  // Seeds without repeat supplies have `every` at 0, and the check spares them the division by it.
  const available = discovered && every > 0 ? Math.floor(progress / every) : 0
  return {
    id: seedId,
    discovered,
    ready,
    goals,
    breed: breed?.id ?? null,
    claimable: !breed && !seed.legacy && ((!discovered && ready) || available > 0),
    available,
    supplyProgress: progress,
    supplyEvery: every,
    source: breed
      ? 'breed'
      : seedId === 'seed044_freundschaftserbse'
        ? 'coop'
        : seed.legacy
          ? 'shop'
          : 'activity',
  }
}

const HARVESTS = ['Ernten', 'Harvests'] as const
const PLACES = ['Ausflugsziele', 'Destinations'] as const
const BEACH = ['Strandausflüge', 'Seaside trips'] as const

/** What must be reached for the content at each place of its group. */
const OUTFIT_GOALS: Readonly<Record<keyof typeof outfitGroups, (i: number) => Goals>> = {
  // `i` is the place within the group, and the lists hold four needs. A fifth id would read
  // `undefined`, which no value reaches, so it would stay closed except to players of old.
  wood:
    i =>
    ({ harvests, care }) => [
      goal(sum(harvests), [4, 12, 30, 60][i], ...HARVESTS),
      goal(sum(care), [3, 10, 24, 48][i], 'Wirksame Pflege', 'Meaningful care'),
    ],
  // The third thing of the group, for example, needs 10 trips to the beach and 3 different
  // destinations.
  beach:
    i =>
    ({ expeditions }) => [
      goal(count(expeditions, 'beach'), [2, 5, 10, 18][i], ...BEACH),
      goal(positive(expeditions), [1, 2, 3, 3][i], ...PLACES),
    ],
  // The only group that also counts challenges, which is why its goals need the whole state and
  // not just the ledger.
  star:
    i =>
    ({ depths, expeditions }, state) => [
      goal(sum(depths), [2, 6, 12, 24][i], 'Tiefensiege', 'Depths wins'),
      goal(count(expeditions, 'space'), [1, 3, 6, 12][i], 'Weltraumausflüge', 'Space trips'),
      goal(taskCount(state), [2, 3, 4, 5][i], 'Aufgabenfamilien', 'Challenge families'),
    ],
}

/**
 * Destinations rise by one with every second decoration and stop at 3. The first needs 3 harvests
 * and no destination, the sixth 30 harvests and 2 destinations.
 */
const decorGoals =
  (i: number): Goals =>
  ({ harvests, expeditions }) => [
    goal(sum(harvests), [3, 6, 10, 14, 22, 30, 45, 60][i], ...HARVESTS),
    goal(positive(expeditions), Math.min(3, Math.floor(i / 2)), ...PLACES),
  ]

const dishGoals =
  (id: string): Goals =>
  ({ expeditions, discovered, harvests }) => {
    // This dish is tied to trips, so it gets its goal before the required crops are looked at.
    if (id === 'c007_shell') return [goal(count(expeditions, 'beach'), 5, ...BEACH)]
    return recipes[id].requires.map(crop => {
      const { de, en } = foods[foodOf(crop)].name
      // Harvests count only once the crop is marked as discovered; until then the goal stays at 0,
      // whatever has been harvested.
      const done = discovered[seedOf(crop)] ? count(harvests, seedOf(crop)) : 0
      return goal(done, 1, `${de} entdecken und ernten`, `Discover and harvest ${en}`)
    })
  }

/**
 * Built once at loading. The order within `decorIds` and the outfit groups decides the needs, so
 * moving an id there changes what players must reach for it.
 */
const CONTENT_GOALS: Readonly<Record<string, Goals>> = Object.fromEntries([
  ...Object.keys(recipes).map(id => [id, dishGoals(id)]),
  ...Object.entries(OUTFIT_GOALS).flatMap(([group, goals]) =>
    outfitGroups[group as keyof typeof outfitGroups].map((id, i) => [id, goals(i)]),
  ),
  ...decorIds.map((id, i) => [id, decorGoals(i)]),
])

/**
 * An id without goals gives an empty list, which reads as nothing left to do.
 */
export function contentRequirements(state: object, id: string): GardenGoal[] {
  const ledger = gardenOf(state)
  return own(CONTENT_GOALS, id)?.(ledger, state) ?? []
}

/** Players of old keep what they had, whatever the goals say. */
const isOpen = (state: object, id: string, goals: GardenGoal[]) =>
  (state as GardenState).unlocks.content044.legacy[id] === true || allMet(goals)

/** Whether a dish, an outfit or a decoration is open to the player. */
export const contentAccess = (state: object, id: string): boolean =>
  !contentIds.includes(id) || isOpen(state, id, contentRequirements(state, id))

/** Notes for good what is open, in the ledger that older versions of the game go by. */
export function noteOpen(_found: unknown, state: object): GameState['unlocks'] {
  // Must come first, because `isOpen` reads the list of kept content, and a save that hasn't been
  // migrated may not have it.
  migrate(state, { legacy: isLegacy(state) })
  const ledger = gardenOf(state)
  const { unlocks } = state as GardenState
  const noted = isPlainMap(unlocks.content007) ? unlocks.content007 : {}
  // Puts the map into the save before it is filled, also when it has just replaced something that
  // wasn't a map.
  unlocks.content007 = noted
  // Marks are only added. What was noted once stays noted, even if its goals are raised later.
  for (const id of contentIds)
    if (!noted[id] && isOpen(state, id, CONTENT_GOALS[id](ledger, state))) noted[id] = true
  return unlocks
}

export function contentLabel(state: object, id: string, language = 'de'): string {
  const english = language === 'en'
  const goals = contentRequirements(state, id)
  // Content kept by a player of old says that it is unlocked, although its goals may be far from
  // met.
  if (isOpen(state, id, goals)) return english ? 'Unlocked' : 'Freigeschaltet'
  return goals
    .filter(({ need }) => need > 0)
    .map(({ name, value, need }) => `${english ? name.en : name.de} ${Math.min(value, need)}/${need}`)
    .join(' · ')
}

/**
 * Totals over all kinds, except `discovered`, which counts crops from `newIds` only and leaves out
 * the seeds of the shop.
 */
export function progress(state: object) {
  const { discovered, harvests, care, expeditions, depths, coop, breeds } = gardenOf(state)
  return {
    discovered: newIds.filter(id => discovered[id]).length,
    harvests: sum(harvests),
    care: sum(care),
    expeditions: sum(expeditions),
    depths: sum(depths),
    coop: sum(coop),
    breeds: sum(breeds),
  }
}

/** Puts seeds and harvests into the item table; rows that the shop has sold before keep what they are. */
export function registerCatalog<T extends Record<string, object>>(
  items: T,
  icons?: Record<string, string>,
): T {
  // The given table itself is changed and handed back, so whoever already holds it sees the new
  // rows.
  const table = items as Record<string, object>
  for (const id of seedIds) {
    const seed = catalog[id]
    // An existing shop row gets only the price of the catalogue and the mark that fixes it. Other
    // seeds are entered as copies, so setting a field of the item leaves the catalogue as it is.
    if (seed.legacy && Object.hasOwn(table, id))
      Object.assign(table[id], { pr: seed.pr, fixedPrice003: true })
    else table[id] = { ...seed }
  }
  // Unlike the seeds, the foods are not copied: the table then holds the very objects of the
  // catalogue, and a change to one shows in both.
  Object.assign(table, foods)
  if (icons) for (const id of [...newIds, ...Object.keys(foods)]) icons[id] = GARDEN_SPROUT
  return items
}

export { applyConfirmedCoop, observe } from './observer'

export function install(): void {
  registerCatalog(ITEMS, ITEMICON)
  // `noteOpen` hands back the same `unlocks` object that it has marked, not a new one.
  addFields({ unlocks: { upkeep: noteOpen } })
  watchWrites()
}
