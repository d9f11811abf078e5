/*
 * Carries out the player's actions in the garden, from watering and cooking to planting,
 * harvesting and crossing two plants. `mutate` copies the state and hands the copy to `apply`,
 * which picks the rule for the action's type. The rule checks its input, changes plots, stock,
 * coins and journal, and returns what the player gets. A refusal is a thrown error, and only a
 * copy that passes `validate` is written back. A plant's age isn't stored: it follows from `at`,
 * the time it was planted, which water and rain push back.
 */
import { clamp, isFiniteNumber, isPlainMap, own, type PlainMap } from '../core/numbers'
import { MIN } from '../core/time'
import { breedingRecipes, catalog, recipes } from './catalogue'
import { acquisition, contentAccess, requirements, supplyEvery, supplyMetric } from './journal'
import {
  areNeighbours,
  type GardenJournal,
  type GardenPlot,
  type GardenState,
  gardenOf,
  isEventId,
  isTime,
  isWhole,
  stamp,
  validate,
} from './model'
import { raise } from './tallies'

export type GrowthStage = 'seed' | 'sprout' | 'young' | 'almost' | 'ready'

type Plot = GardenPlot | null

/** One change of the garden; `expected` is the plot as the player saw it. */
export type GardenAction =
  | { type: 'water'; day: string }
  | { type: 'rain'; day: string; ms: number; factor: number }
  | { type: 'claim'; seed: string }
  | { type: 'cook'; recipe: string; quantity: number }
  | { type: 'unlockPlot'; index: 4 }
  | { type: 'plant'; index: number; seed: string; expected?: Plot }
  | { type: 'harvest' | 'seed' | 'breedFinish'; index: number; expected?: Plot }
  | {
      type: 'breedStart'
      recipe: string
      index: number
      partner: number
      expected?: Plot
      expectedPartner?: Plot
      operationId: string
    }

export interface GardenResults {
  water: { already: boolean; plots: number; bonus: number }
  rain: { bonus: number }
  claim: { type: 'claim'; seed: string; quantity: 2; discovered: boolean }
  cook: { type: 'cook'; item: string; quantity: number }
  unlockPlot: { type: 'unlockPlot' }
  breedStart: { type: 'breedStart'; recipe: string }
  plant: { type: 'plant'; seed: string }
  breedFinish: { type: 'breedFinish'; seed: string; quantity: 2 }
  seed: { type: 'seed'; seed: string; quantity: 1 }
  harvest: { type: 'harvest'; seed: string; items: string[] }
}

/** The price of the fifth plot. */
export const PLOT_PRICE = 1500

function fail(word: string): never {
  // The word after the prefix names the reason, such as GARDEN044_STALE when the plot has changed
  // since the player saw it.
  throw new Error(`GARDEN044_${word}`)
}

/**
 * A cross carries its own `readyAt`, so its span is counted from there; other plants take theirs
 * from the catalogue, and an unknown seed gets 0.
 */
const duration = (plot: GardenPlot) =>
  plot.readyAt === undefined ? (own(catalog, plot.seed)?.grow ?? 0) : plot.readyAt - plot.at

/**
 * An empty plot or a span of 0 stays 'seed' and so can never be taken as ripe. With a span of 100,
 * age 37 is 'sprout', 38 'young', 72 'almost' and 100 'ready'.
 */
export function stage(plot: Plot | undefined, time: number): GrowthStage {
  const whole = plot ? duration(plot) : 0
  if (!plot || !whole) return 'seed'
  const grown = clamp((time - plot.at) / whole, 0, 1)
  if (grown >= 1) return 'ready'
  if (grown >= 0.72) return 'almost'
  if (grown >= 0.38) return 'young'
  return grown >= 0.12 ? 'sprout' : 'seed'
}

/**
 * Missing and null fields compare as equal. `watered` and the rain fields are left out, but water
 * and rain also move `at`, so a plot seen before them no longer matches.
 */
const identity = (plot: Plot) =>
  JSON.stringify(
    plot &&
      [plot.seed, plot.at, plot.breedId, plot.recipe, plot.partner, plot.readyAt].map(value => value ?? null),
  )

/** The plot at that place, if it is open and still as the player saw it. */
function checkPlot(state: GardenState, index: unknown, expected?: Plot): Plot {
  // Index 4 needs `plot5` to be true, and so on for the others.
  if (!isWhole(index, 5) || state[`plot${index + 1}`] !== true) fail('SLOT')
  const plot = state.plots[index]
  // Without `expected` nothing is compared, while null demands an empty plot.
  if (expected !== undefined && identity(plot) !== identity(expected)) fail('STALE')
  return plot
}

/**
 * `n` is negative when `cook` and `plant` take something out; both the old and the new amount must
 * pass `isWhole`.
 */
function addInv(state: GardenState, id: string, n: number): void {
  const held = state.inv[id] ?? 0
  if (!isWhole(held) || !isWhole(held + n)) fail('INVENTORY')
  state.inv[id] = held + n
}

const holds = (state: GardenState, id: string, n: number) => isWhole(state.inv[id]) && state.inv[id] >= n
const affords = (state: GardenState, price: number) =>
  isWhole(state.coins, Number.MAX_SAFE_INTEGER) && state.coins >= price
const isDay = (day: unknown): day is string => typeof day === 'string' && day.length <= 40

/** The plants that water can help, each with the time it has left. */
function growing(state: GardenState, time: number): [GardenPlot, left: number, grow: number][] {
  // Crosses are left out, for their end is fixed in `readyAt`. A ripe plant is listed with 0 left,
  // which the callers then skip.
  return state.plots.flatMap(plot => {
    const grow = plot && own(catalog, plot.seed)?.grow
    if (!plot || !grow || plot.breedId !== undefined) return []
    return [[plot, Math.max(0, grow - (time - plot.at)), grow] as [GardenPlot, number, number]]
  })
}

/**
 * An earlier planting time makes the plant older by `ms`; it stops at 0.
 */
function credit(plot: GardenPlot, ms: number): void {
  plot.at = Math.max(0, plot.at - ms)
}

/**
 * A rule may throw halfway through its changes, since it works on the copy that `mutate` made.
 */
type Rule<Type extends GardenAction['type']> = (
  state: GardenState,
  action: Extract<GardenAction, { type: Type }>,
  time: number,
  ledger: GardenJournal,
) => GardenResults[Type]

const water: Rule<'water'> = (state, { day }, time) => {
  if (!isDay(day)) fail('DAY')
  const result = { already: state.gardenWaterDay === day, plots: 0, bonus: 0 }
  // A second watering on the same day is no error: it reports `already` and changes nothing.
  if (result.already) return result
  state.gardenWaterDay = day
  for (const [plot, left, grow] of growing(state, time)) {
    // Never more than the plant still needs. One that takes 60 MIN gains 12 percent, 7.2 MIN; from
    // 125 MIN on, the limit of 15 MIN holds.
    const ms = Math.min(left, 15 * MIN, 0.12 * grow)
    if (ms <= 0) continue
    credit(plot, ms)
    plot.watered = true
    result.plots++
    result.bonus += ms
  }
  return result
}

const rain: Rule<'rain'> = (state, { day, ms, factor }, time) => {
  const within = (value: unknown, a: number, b: number) => isFiniteNumber(value) && value >= a && value <= b
  if (!isDay(day) || !within(ms, 0, MIN) || !within(factor, 1, 10)) fail('RAIN')
  let bonus = 0
  for (const [plot, left, grow] of growing(state, time)) {
    // A new day opens a new allowance; within the day `rainBonus` adds up what the plant has had.
    if (plot.rainDay !== day) Object.assign(plot, { rainDay: day, rainBonus: 0 })
    const room = Math.max(0, Math.min(20 * MIN, 0.1 * grow) - (plot.rainBonus ?? 0))
    // Only what goes beyond normal growth is credited: 10000 ms at factor 3 bring 20000 more, and
    // factor 1 brings none. A plant that takes 60 MIN gets at most 6 MIN a day this way.
    const drops = Math.floor(Math.min(left, room, ms * (factor - 1)))
    if (drops <= 0) continue
    credit(plot, drops)
    plot.rainBonus = (plot.rainBonus ?? 0) + drops
    bonus += drops
  }
  return { bonus }
}

const claim: Rule<'claim'> = (state, { seed }, _time, ledger) => {
  const { claimable, discovered } = acquisition(state, seed)
  if (!claimable) fail('LOCKED')
  ledger.discovered[seed] = true
  // The first claim sets the mark to the present measure. Later ones move it on by a single step,
  // however far the measure has come.
  ledger.supply[seed] = discovered
    ? (ledger.supply[seed] ?? 0) + supplyEvery(seed)
    : supplyMetric(ledger, seed)
  addInv(state, seed, 2)
  return { type: 'claim', seed, quantity: 2, discovered: !discovered }
}

const cook: Rule<'cook'> = (state, { recipe: id, quantity }) => {
  const recipe = own(recipes, id)
  if (!recipe || !isWhole(quantity, 99) || quantity < 1 || !contentAccess(state, id)) return fail('RECIPE')
  // A recipe that asks for 2 of an item needs 6 for a quantity of 3. Everything is checked before
  // the first item is taken.
  const needed = Object.entries(recipe.ingredients).map(([item, n]) => [item, n * quantity] as const)
  const price = recipe.fee * quantity
  if (!affords(state, price) || !needed.every(([item, n]) => holds(state, item, n))) fail('INGREDIENTS')
  for (const [item, n] of needed) addInv(state, item, -n)
  state.coins -= price
  addInv(state, recipe.output, quantity)
  return { type: 'cook', item: recipe.output, quantity }
}

const unlockPlot: Rule<'unlockPlot'> = (state, { index }) => {
  if (index !== 4 || state.plot5 || !affords(state, PLOT_PRICE)) fail('SLOT')
  state.coins -= PLOT_PRICE
  state.plot5 = true
  return { type: 'unlockPlot' }
}

const breedStart: Rule<'breedStart'> = (state, action, time) => {
  const { index, partner, operationId } = action
  const pair = [checkPlot(state, index, action.expected), checkPlot(state, partner, action.expectedPartner)]
  const recipe = own(breedingRecipes, action.recipe)
  // An empty plot passes the test for `breedId` but fails as 'seed' in `stage`. A running cross
  // can't be a parent.
  const ripe = pair.every(plot => plot?.breedId === undefined && stage(plot, time) === 'ready')
  const seeds = pair.map(plot => plot?.seed)
  if (
    !recipe ||
    !areNeighbours(index, partner) ||
    !ripe ||
    !recipe.parents.every(seed => seeds.includes(seed)) ||
    requirements(state, recipe.output).some(({ value, need }) => value < need)
  )
    return fail('BREED')
  const readyAt = time + recipe.duration
  if (!isEventId(operationId, 160) || !isTime(readyAt)) fail('EVENT')
  // Both parents give way to the same cross, with one id and one end. Each half names the other's
  // plot, so `breedFinish` can start from either.
  const common = { seed: recipe.output, at: time, breedId: operationId, recipe: recipe.id, readyAt }
  state.plots[index] = { ...common, partner }
  state.plots[partner] = { ...common, partner: index }
  return { type: 'breedStart', recipe: recipe.id }
}

const plant: Rule<'plant'> = (state, { index, expected, seed }, time) => {
  const plot = checkPlot(state, index, expected)
  // The plot must be empty, and the seed known, discovered and in stock.
  const fits = !plot && own(catalog, seed) && acquisition(state, seed).discovered && holds(state, seed, 1)
  if (!fits) fail('PLANT')
  addInv(state, seed, -1)
  state.plots[index] = { seed, at: time }
  return { type: 'plant', seed }
}

/** A plant that may be taken now. */
function ripePlot(state: GardenState, index: number, expected: Plot | undefined, time: number): GardenPlot {
  const plot = checkPlot(state, index, expected)
  return plot && stage(plot, time) === 'ready' ? plot : fail('NOT_READY')
}

const breedFinish: Rule<'breedFinish'> = (state, { index, expected }, time, ledger) => {
  const { breedId, partner, recipe, seed } = ripePlot(state, index, expected, time)
  if (breedId === undefined) fail('BREED')
  checkPlot(state, partner)
  state.plots[index] = null
  // Both halves go at once, so a cross pays out its two seeds a single time.
  state.plots[partner as number] = null
  ledger.discovered[seed] = true
  raise(ledger.breeds, recipe as string)
  addInv(state, seed, 2)
  return { type: 'breedFinish', seed, quantity: 2 }
}

/** Takes a ripe plant out of its plot. */
function pick(state: GardenState, index: number, expected: Plot | undefined, time: number): GardenPlot {
  const plot = ripePlot(state, index, expected, time)
  // A cross has to go through `breedFinish`; taken here, its other half would stay behind.
  if (plot.breedId !== undefined) fail('ACTION')
  state.plots[index] = null
  return plot
}

/**
 * Gives back one seed in place of the yield, and no harvest is counted.
 */
const seed: Rule<'seed'> = (state, { index, expected }, time) => {
  const plot = pick(state, index, expected, time)
  addInv(state, plot.seed, 1)
  return { type: 'seed', seed: plot.seed, quantity: 1 }
}

const harvest: Rule<'harvest'> = (state, { index, expected }, time, ledger) => {
  const plot = pick(state, index, expected, time)
  // A copy, so that whoever gets the result doesn't hold the catalogue's own list. An item listed
  // twice is added twice.
  const items = [...catalog[plot.seed].yield]
  for (const item of items) addInv(state, item, 1)
  raise(ledger.harvests, plot.seed)
  if (plot.watered) raise(ledger.wateredHarvests, plot.seed)
  return { type: 'harvest', seed: plot.seed, items }
}

const RULES: { [Type in GardenAction['type']]: Rule<Type> } = {
  water,
  rain,
  claim,
  cook,
  unlockPlot,
  breedStart,
  plant,
  breedFinish,
  seed,
  harvest,
}

function apply(state: GardenState, action: unknown, time: unknown): GardenResults[GardenAction['type']] {
  const ledger = gardenOf(state)
  stamp(ledger, time)
  if (!isPlainMap(action) || typeof action.type !== 'string') return fail('ACTION')
  const rule = own(RULES as unknown as Record<string, Rule<'harvest'>>, action.type)
  if (rule) return rule(state, action as never, time, ledger)
  // An unknown type fails in any case, but trouble with the plot is reported first: SLOT, STALE or
  // NOT_READY before ACTION.
  ripePlot(state, action.index as number, action.expected as Plot, time)
  return fail('ACTION')
}

/**
 * The parts of the state that are written back. A rule that changes another top-level key must
 * have it added here, or the change is lost with the copy.
 */
const CHANGED = ['unlocks', 'plots', 'inv', 'coins', 'plot5', 'gardenWaterDay']

/** Does one thing in the garden of a state, wholly or not at all. */
export function mutate<Action extends GardenAction>(
  state: object,
  action: Action,
  time: number,
): GardenResults[Action['type']] {
  // The other players' saves are large, and no garden looks into them
  const copy = JSON.parse(JSON.stringify({ ...state, profiles007: undefined })) as GardenState
  const result = apply(copy, action, time)
  validate(copy)
  // Nothing may throw between these writes and the checks above. Each value is replaced whole, so
  // a `plots` or `inv` fetched before the call is out of date afterwards.
  for (const key of CHANGED) if (Object.hasOwn(copy, key)) (state as PlainMap)[key] = copy[key]
  return result as GardenResults[Action['type']]
}
