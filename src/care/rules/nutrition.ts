/*
 * Decides what a meal does to a pet: whether it is accepted, how well it is liked, what it changes
 * and whether it makes the pet sick. planMeal judges a meal without feeding it, applyMeal changes
 * the pet's values and then calls consume, which draws the nausea and writes the history. All of
 * them go through ensure, which creates or repairs pet.nutrition in place, so even asking for a
 * preference can change the pet. PetNutritionCore takes foods and older profiles as arguments;
 * Nutrition fills them in from the game's item table.
 */
import { SPECIES } from '../../art/species'
import { hashText } from '../../core/hash'
import { clamp, isFiniteNumber, isPlainMap, numberOr, own, type PlainMap } from '../../core/numbers'
import { draw } from '../../core/random'
import { LANG, type Pair } from '../../core/texts'
import { MIN, now } from '../../core/time'
import { ITEMS, type ItemRow } from '../../economy/items'
import { count } from '../../state/counters'
import type { GameState } from '../../state/game-state'
import type { FoodPreference, FoodProfile, PetNutrition, PetRecord, WeightState } from '../../state/records'

/**
 * From this satiety on a pet refuses ordinary food.
 */
const FULL = 98
/**
 * A meal that starts at this satiety or above carries more risk and counts as overfeeding.
 */
const OVERFED = 85
const HISTORY = 120
const SICK_FROM = 3
/**
 * Reached at 12 * 49 * 49 = 28812 bond points.
 */
const TOP_BOND = 50

/**
 * The needs all live between 0 and 100.
 */
const need = (value: number) => clamp(value, 0, 100)

/**
 * Drops duplicates, empty names and whatever isn't a string; a value that is no list gives an
 * empty one. The result is a new array, so sorting it leaves the caller's list alone.
 */
const texts = (list: unknown): string[] =>
  Array.isArray(list)
    ? [...new Set(list.filter((id): id is string => typeof id === 'string' && id !== ''))]
    : []

/**
 * Remembers finished lists by identity, which spares sorting them again. They are frozen, since a
 * later change would break the order this set vouches for.
 */
const inOrder = new WeakSet<readonly string[]>()

/** The foods of a list, each once and in order. What it has answered comes back as it is. */
function foodIds(ids: readonly string[]): readonly string[] {
  if (inOrder.has(ids)) return ids
  const foods = Object.freeze(texts(ids).sort())
  inOrder.add(foods)
  return foods
}

interface MealOptions {
  foods?: readonly string[]
  legacyProfiles?: readonly unknown[]
  /**
   * Satiety before the meal. consume needs it because applyMeal has already raised pet.sat by
   * then.
   */
  beforeSat?: number
  /**
   * Replaces the computed risk, so that a meal runs with the risk its plan named.
   */
  risk?: number
  speciesFavorite?: boolean
  /**
   * A plan made earlier is used as it is; without one applyMeal makes its own.
   */
  plan?: MealPlan
  random?: () => number
  clock?: () => number
}

interface MealPlan {
  accepted: boolean
  /** A full pet still takes a magic candy, for its energy. */
  energyOnly: boolean
  preference: FoodPreference
  risk: number
  beforeSat: number
  speciesFavorite: boolean
  /**
   * Points this meal is worth for the bond. applyMeal hands them back without adding them; that
   * takes a call of applyBond.
   */
  bondDelta: number
}

interface Reaction {
  preference: FoodPreference
  risk: number
  /** This meal made the pet feel sick. */
  triggered: boolean
  nauseaLevel: number
  /**
   * The pet's state after the meal, so also true when it was ill before.
   */
  sick: boolean
}

/**
 * A refused meal returns just the plan, which is why the reaction is optional.
 */
export type MealResult = MealPlan & Partial<Reaction>

/** One favourite and one disliked food, for life, from the pet's id. */
function makeProfile(pet: PetRecord, ids: readonly string[]): FoodProfile {
  const foods = foodIds(ids)
  // The picks follow from the id and the sorted list alone, so the same two give the same profile
  // each time.
  const seed = hashText(pet.id || 'pet')
  const profile: FoodProfile = { id: `food-${seed.toString(36)}`, seed, favorite: [], dislike: [] }
  if (!foods.length) return profile
  const liked = seed % foods.length
  const other = (7 * seed + 3) % foods.length
  profile.favorite = [foods[liked]]
  // When both picks meet, the dislike moves on one place: with three foods and seed 5 both are 2,
  // and it wraps round to 0. With a single food they stay the same; ensureProfile then removes the
  // dislike.
  profile.dislike = [foods[other === liked ? (other + 1) % foods.length : other]]
  return profile
}

/**
 * The first key that holds a list wins, even if that list is empty.
 */
const firstList = (record: PlainMap, keys: string[]) =>
  texts(keys.map(key => record[key]).find(Array.isArray))

/**
 * Works on the given object, so fields it doesn't know are kept. Afterwards no food is in both
 * lists.
 */
function ensureProfile(pet: PetRecord, given: PlainMap, foods: readonly string[]): FoodProfile {
  const profile = given as PlainMap & FoodProfile
  let favorite = firstList(profile, ['favorite', 'favourite', 'fav', 'likes'])
  let dislike = firstList(profile, ['dislike', 'dislikes', 'avoid', 'hates']).filter(
    id => !favorite.includes(id),
  )
  if (!favorite.length) {
    favorite = makeProfile(pet, foods).favorite
    // The new favourite may have been among the dislikes and has to leave them.
    dislike = dislike.filter(id => !favorite.includes(id))
  }
  if (!dislike.length) {
    // The pick from the id comes first, then the first food that isn't a favourite. If there is
    // none, nothing is disliked.
    const other = [...makeProfile(pet, foods).dislike, ...foods].find(id => !favorite.includes(id))
    dislike = other ? [other] : []
  }
  // Opinions on every food would leave no neutral one, so each side keeps its first. With fewer
  // than three foods that can't be avoided.
  if (foods.length >= 3 && foods.every(id => favorite.includes(id) || dislike.includes(id))) {
    favorite = favorite.slice(0, 1)
    dislike = dislike.slice(0, 1)
  }
  return Object.assign(profile, {
    favorite,
    dislike,
    id: profile.id || `food-${hashText(pet.id).toString(36)}`,
  })
}

/**
 * Must run before anything reads pet.nutrition. It may run as often as wanted: what is in order
 * stays, and what is missing or out of range is repaired.
 */
function ensure(pet: PetRecord, ids: readonly string[], legacy: readonly unknown[] = []): PetNutrition {
  const foods = foodIds(ids)
  if (!isPlainMap(pet.nutrition)) pet.nutrition = {} as PetNutrition
  const record = pet.nutrition
  if (!isPlainMap(record.profile)) {
    const old = legacy.find(isPlainMap)
    // An older profile is copied, so that ensureProfile doesn't write into the old record.
    record.profile = old ? JSON.parse(JSON.stringify(old)) : makeProfile(pet, foods)
  }
  ensureProfile(pet, record.profile as PlainMap & FoodProfile, foods)
  if (!Array.isArray(record.history)) {
    const old = (pet as { foodHistory?: unknown }).foodHistory
    record.history = Array.isArray(old) ? [...old] : []
  }
  record.nauseaLevel = clamp(numberOr(record.nauseaLevel, 0), 0, 12)
  record.overfeedCount = clamp(numberOr(record.overfeedCount, 0), 0, 99)
  record.weightState = weightState(pet, false)
  return record
}

const BASE_WEIGHT: Record<string, number> = {
  baby: 820,
  kid: 880,
  teen: 940,
  adult: 1000,
  mature: 1060,
  senior: 1000,
}

function targetWeight(pet: PetRecord): number {
  const species = pet.species || 'mopsi'
  // The name's hash gives one of seven steps from -54 to +54 g: a remainder of 6 makes (6 - 3) *
  // 18 = 54.
  const offset = species === 'mopsi' ? 0 : ((hashText(species) % 7) - 3) * 18
  return clamp((own(BASE_WEIGHT, pet.stage) ?? 1000) + offset, 700, 1250)
}

function weightState(pet: PetRecord, store = true): WeightState {
  const target = targetWeight(pet)
  // A weight that is missing or 0 counts as the target and so as normal.
  const ratio = (pet.weight || target) / target
  const state =
    ratio < 0.62
      ? 'emaciated'
      : ratio < 0.84
        ? 'thin'
        : ratio <= 1.18
          ? 'normal'
          : ratio <= 1.52
            ? 'chubby'
            : 'obese'
  // Reading the state also refreshes the stored one, unless the caller turns this off and stores
  // it itself.
  if (store && pet.nutrition) pet.nutrition.weightState = state
  return state
}

/** Heavy pets lose joy faster and fall ill more easily. */
export function isHeavy(pet: PetRecord): boolean {
  const state = weightState(pet)
  return state === 'chubby' || state === 'obese'
}

function preference(
  pet: PetRecord,
  id: string,
  ids: readonly string[],
  legacy?: readonly unknown[],
): FoodPreference {
  const { profile } = ensure(pet, ids, legacy)
  // The favourite is asked first and would win if a food stood in both lists.
  if (profile.favorite.includes(id)) return 'favorite'
  return profile.dislike.includes(id) ? 'dislike' : 'neutral'
}

const RISK: Record<FoodPreference, number> = { favorite: 0.025, neutral: 0.06, dislike: 0.16 }
const WEIGHT_RISK: Partial<Record<WeightState, number>> = { chubby: 0.03, obese: 0.08 }

function nauseaRisk(pet: PetRecord, id: string, ids: readonly string[], legacy?: readonly unknown[]): number {
  // Comes first because it makes sure of the record that the next line reads.
  const liked = preference(pet, id, ids, legacy)
  const { overfeedCount, nauseaLevel } = pet.nutrition!
  // The parts add up. Overfeeding stops counting at 14 meals and nausea at level 3, so a neutral
  // food for a hungry pet of normal weight with both at 0 stays at 0.06.
  const risk =
    RISK[liked] +
    (pet.sat >= OVERFED ? 0.12 : 0) +
    Math.min(0.35, 0.025 * overfeedCount) +
    Math.min(0.24, 0.08 * nauseaLevel) +
    (WEIGHT_RISK[weightState(pet)] ?? 0)
  return clamp(risk, 0.01, 0.85)
}

const BOND: Record<FoodPreference, number> = { favorite: 6, neutral: 3, dislike: 0 }

function planMeal(
  pet: PetRecord,
  id: string,
  item: ItemRow | undefined,
  options: MealOptions = {},
): MealPlan {
  const { foods = [], legacyProfiles, speciesFavorite = false } = options
  const liked = preference(pet, id, foods, legacyProfiles)
  const beforeSat = numberOr(options.beforeSat, numberOr(pet.sat, 0))
  // Needs all three: a magic item, energy below 100 and a full stomach. Below 98 satiety the same
  // candy is an ordinary meal that also feeds.
  const energyOnly = Boolean(item?.magic) && pet.ene < 100 && beforeSat >= FULL
  return {
    accepted: Boolean(item) && (beforeSat < FULL || energyOnly),
    energyOnly,
    preference: liked,
    risk: numberOr(options.risk, nauseaRisk(pet, id, foods, legacyProfiles)),
    beforeSat,
    speciesFavorite,
    bondDelta: BOND[liked],
  }
}

/**
 * Comes on top of the item's own joy; a disliked food with less than 12 joy makes the pet sadder.
 */
const JOY: Record<FoodPreference, number> = { favorite: 20, neutral: 5, dislike: -12 }

/** How the pet takes a food: it may feel sick, and after the third time falls ill. */
function consume(pet: PetRecord, id: string, options: MealOptions = {}): Reaction {
  const {
    foods = [],
    legacyProfiles,
    beforeSat,
    random = () => draw('care.nutrition'),
    clock = now,
  } = options
  const liked = preference(pet, id, foods, legacyProfiles)
  const risk = numberOr(options.risk, nauseaRisk(pet, id, foods, legacyProfiles))
  const record = pet.nutrition!
  // The draw must lie below the risk: at 0.06 a 0.05 brings nausea, while 0.06 itself does not.
  const triggered = random() < risk
  const overfed = isFiniteNumber(beforeSat) && beforeSat >= OVERFED
  // Each meal on an emptier stomach takes one overfeeding back, down to 0.
  record.overfeedCount = clamp(record.overfeedCount + (overfed ? 1 : -1), 0, 99)
  record.lastReaction = triggered ? 'nausea' : liked
  if (triggered) {
    record.nauseaLevel = Math.min(12, record.nauseaLevel + 1)
    // A pet that is already ill is skipped, or each further nausea would restart its illness and
    // put off what hangs on its length.
    if (record.nauseaLevel >= SICK_FROM && !pet.sick) {
      pet.sick = true
      pet.sickSince = clock()
      record.lastReaction = 'sick'
    }
  }
  // Read after the illness time, so a clock that hands out a list of times is asked in this order.
  const at = clock()
  const { nauseaLevel } = record
  record.weightState = weightState(pet, false)
  record.lastFood = id
  record.lastFoodAt = at
  // Weight and satiety are the values after the meal when applyMeal calls this; on its own consume
  // changes neither.
  record.history.push({
    at,
    food: id,
    reaction: liked,
    risk,
    nausea: triggered,
    nauseaLevel,
    weight: pet.weight,
    sat: pet.sat,
  })
  // The oldest entries go first.
  if (record.history.length > HISTORY) record.history.splice(0, record.history.length - HISTORY)
  return { preference: liked, risk, triggered, nauseaLevel, sick: pet.sick }
}

function applyMeal(
  pet: PetRecord,
  id: string,
  item: ItemRow | undefined,
  options: MealOptions = {},
): MealResult {
  const { random = () => draw('care.nutrition'), clock = now } = options
  // Must be made before the values below change, since the risk depends on the satiety before the
  // meal.
  const plan = options.plan ?? planMeal(pet, id, item, options)
  if (!plan.accepted || !item) return plan
  if (!plan.energyOnly) pet.sat = need(pet.sat + (item.sat ?? 0))
  pet.joy = need(pet.joy + (item.joy ?? 0) + JOY[plan.preference] + (plan.speciesFavorite ? 4 : 0))
  // A pet without a weight starts from 900 g, and an item without one adds 10.
  pet.weight = clamp((pet.weight || 900) + (item.wt || 10), 300, 4000)
  if (item.magic) {
    pet.ene = need(pet.ene + 20)
    pet.cle = need(pet.cle + 10)
    pet.hp = need(pet.hp + 10)
  }
  // Between 8 and 25 minutes from now. This draw comes before the one for nausea; swapping them
  // would change the outcome of a fixed series of numbers.
  pet.poopAt = clock() + (8 + Math.floor(random() * 18)) * MIN
  // Healthy food counts for the diet, and food with 10 joy or more counts against it unless it is
  // healthy.
  const diet = item.healthy ? 1 : (item.joy ?? 0) >= 10 ? -0.8 : 0
  pet.diet = clamp(numberOr(pet.diet, 0) + diet, -8, 10)
  // The satiety and risk of the plan go along. Otherwise a pet that went from 80 to 94 would be
  // taken for overfed by this very meal.
  const reaction = consume(pet, id, { ...options, random, clock, beforeSat: plan.beforeSat, risk: plan.risk })
  // Stands after the weight gain, so the flag fits the new weight.
  pet.chubby = isHeavy(pet)
  return { ...plan, ...reaction }
}

/** What a new level of the bond pays. */
export const bondCoins = (level: number) => level * 10

interface BondChange {
  levelUp: boolean
  reward: number
  level: number
}

/** Adds bond points; a new level pays coins into `state`, when one is given. */
function applyBond(pet: PetRecord | null, delta: number, state?: GameState): BondChange {
  if (!pet) return { levelUp: false, reward: 0, level: 0 }
  pet.bond = numberOr(pet.bond, 0) + numberOr(delta, 0)
  const old = pet.bondLvl || 1
  // Each level needs more points than the last: level 2 starts at 12, level 3 at 48 and level 4 at
  // 108.
  const level = Math.min(TOP_BOND, Math.floor(Math.sqrt(pet.bond / 12) + 1))
  // Losing points never costs a level already reached.
  pet.bondLvl = Math.max(old, level)
  if (level <= old) return { levelUp: false, reward: 0, level: pet.bondLvl }
  // Several levels at once pay for the highest alone: from 1 to 3 that is 30 coins.
  const reward = bondCoins(level)
  if (state) {
    state.stats.bondMax = Math.max(numberOr(state.stats.bondMax, 1), level)
    state.coins = Math.max(0, numberOr(state.coins, 0) + reward)
    count(state, 'coinsEarned', reward)
  }
  return { levelUp: true, reward, level }
}

/** How pets eat, as pure rules: everything they need is given. */
export const PetNutritionCore = {
  states: ['emaciated', 'thin', 'normal', 'chubby', 'obese'] satisfies WeightState[],
  foods: foodIds,
  hash: hashText,
  makeProfile,
  ensure,
  preference,
  targetWeight,
  weightState,
  nauseaRisk,
  planMeal,
  consume,
  applyMeal,
  applyBond,
}

let known: readonly string[] = []
let rows = 0

/** The foods of this game. Later rooms may add some, so the table is looked at again when it has grown. */
function foods(): readonly string[] {
  const ids = Object.keys(ITEMS)
  // Compares the number of rows, which is enough to notice added items and spares filtering the
  // table on every call.
  if (ids.length !== rows) {
    rows = ids.length
    known = foodIds(ids.filter(id => ITEMS[id].cat === 'food'))
  }
  return known
}

/** Food profiles of older saves. */
function legacy(pet: PetRecord | null): unknown[] {
  if (!pet) return []
  const old = pet as unknown as PlainMap
  // The order matters: ensure takes the first of these that is a plain object, and only when the
  // pet has no profile yet.
  return [old.foodProfile, old.dietProfile, old.preferenceProfile]
}

/**
 * The caller's options come last, so they can replace the game's foods or the older profiles.
 */
const bound = (pet: PetRecord, options: MealOptions = {}): MealOptions => ({
  foods: foods(),
  legacyProfiles: legacy(pet),
  ...options,
})

const LABELS: Record<FoodPreference, Pair> = {
  favorite: { de: 'Dein Liebling', en: 'Your favorite' },
  neutral: { de: 'Passt gut', en: 'Good match' },
  dislike: { de: 'Mag ich nicht', en: 'Not my taste' },
}

/** The same rules with this game's foods. */
export const Nutrition = {
  foods,
  legacy,
  hash: hashText,
  // foods() is asked on each call instead of once, so items added later are included.
  makeProfile: (pet: PetRecord) => makeProfile(pet, foods()),
  ensure: (pet: PetRecord) => ensure(pet, foods(), legacy(pet)),
  profile: (pet: PetRecord) => Nutrition.ensure(pet).profile,
  preference: (pet: PetRecord, id: string) => preference(pet, id, foods(), legacy(pet)),
  targetWeight,
  weightState,
  nauseaRisk: (pet: PetRecord, id: string) => nauseaRisk(pet, id, foods(), legacy(pet)),
  planMeal: (pet: PetRecord, id: string, item: ItemRow | undefined, options?: MealOptions) =>
    planMeal(pet, id, item, bound(pet, options)),
  // Gives the reaction alone; satiety, joy and weight are the business of applyMeal.
  consume: (pet: PetRecord, id: string, options?: MealOptions) => consume(pet, id, bound(pet, options)),
  applyMeal: (pet: PetRecord, id: string, item: ItemRow | undefined, options?: MealOptions) =>
    applyMeal(pet, id, item, bound(pet, options)),
  reactionLabel(pet: PetRecord, id: string): string {
    const species = LANG === 'de' ? ' · Artfavorit' : ' · species favorite'
    // The pet's own taste and the favourite of its species are separate, so a disliked food can
    // carry the suffix too.
    return LABELS[Nutrition.preference(pet, id)][LANG] + (SPECIES[pet.species]?.fav === id ? species : '')
  },
  effectLabel(id: string): string {
    const item = ITEMS[id]
    const de = LANG === 'de'
    // Effects that are missing or 0 drop out. An unknown id has none and ends up as a small meal.
    const parts = [
      item?.sat && `+${item.sat} ${de ? 'Sättigung' : 'satiety'}`,
      item?.joy && `+${item.joy} ${de ? 'Freude' : 'joy'}`,
      item?.magic && `+20 ${de ? 'Energie' : 'energy'}`,
    ].filter(Boolean)
    return parts.join(' · ') || (de ? 'kleine Mahlzeit' : 'small meal')
  },
}
