/*
 * Defines what the garden stores in a save, judges whether it is sound, and mends or creates it.
 * The ledger and the content record sit in the state's unlocks, beside plots and inventory. A
 * shared set of small checks serves both sides: validate only reads and throws, while repair
 * replaces what fails them with the nearest sound value. The migrate function repairs first and
 * then adds what is absent, and gardenOf runs migrate and validate before it hands out the ledger.
 * At the end, install ties these steps to the fields of the save.
 */
import { hasExactly, isCount, isFiniteNumber, isPlainMap, own, type PlainMap } from '../core/numbers'
import { now } from '../core/time'
import { addFields, ifLike, like } from '../state/fields'
import type { GameState } from '../state/game-state'
import {
  adjacentPairs,
  baseFoods,
  breedingRecipes,
  catalog,
  contentIds,
  coopModes,
  destinations,
  dungeons,
  foods,
  newIds,
  seedIds,
} from './catalogue'
import { legacyContent } from './legacy-content'
import { MOST, positive, sum, type Tally } from './tallies'

/**
 * A set written as a plain map: an id is either there with true or absent, and false is not a
 * valid value.
 */
export type Marks = Record<string, true>

/** What grows in a plot; the last four fields stand only on the two plots of a breeding pair. */
export interface GardenPlot {
  /**
   * Has to be a key of the catalog, or plotIsSound rejects the plot.
   */
  seed: string
  /** When it began to grow; water and rain move it back. */
  at: number
  watered?: boolean | string
  rainDay?: string
  rainBonus?: number
  breedId?: string
  recipe?: string
  /**
   * Index of the other plot of the pair, from 0 to 5.
   */
  partner?: number
  readyAt?: number
}

export interface GardenJournal {
  schema: 1
  discovered: Marks
  /** How far each crop's repeat supply has been paid out. */
  supply: Tally
  harvests: Tally
  wateredHarvests: Tally
  expeditions: Tally
  depths: Tally
  depthBest: Tally
  care: Tally
  feedFoods: Tally
  /**
   * At most two different day numbers.
   */
  feedDays: number[]
  sleepNeeds: Marks
  coop: Tally
  breeds: Tally
  /** Events that may count only once, with their times. */
  journal: Tally
  clock: number
}

interface ContentRecord {
  schema: 1
  legacy: Marks
}

/**
 * Adds the garden's fields to the shared state type. This exists for the type checker only and
 * creates nothing at run time.
 */
declare module '../state/game-state' {
  interface GameState {
    plots?: (GardenPlot | null)[]
    plot1?: boolean
    plot2?: boolean
    plot3?: boolean
    plot4?: boolean
    plot5?: boolean
    plot6?: boolean
    gardenWaterDay?: string
  }
}

/** The least that a state must be for the garden to work on it. */
export type GardenState = Pick<GameState, 'inv' | 'coins'> & {
  plots: (GardenPlot | null)[]
  unlocks: PlainMap & { garden044: GardenJournal; content044: ContentRecord }
  gardenWaterDay?: string
} & PlainMap

/**
 * The latest moment a JavaScript Date can hold, in milliseconds.
 */
const LAST_TIME = 8_640_000_000_000_000
/**
 * The same limit in days: 8,640,000,000,000,000 divided by the 86,400,000 milliseconds of a day.
 */
const MOST_DAYS = 100_000_000
export const MOST_EVENTS = 192
export const MOST_SLEEPERS = 16
const PLOTS = 6

/**
 * Mind the second parameter: handed straight to every or filter, it would receive the index as its
 * limit. Callers therefore wrap it in a function of one argument.
 */
export const isWhole = (value: unknown, most = MOST): value is number => isCount(value) && value <= most
export const isTime = (value: unknown): value is number => isWhole(value, LAST_TIME)
/**
 * Wider than isTime, since a fraction passes here too. Used for a plot's start and its rain bonus.
 */
const isMoment = (value: unknown) => isFiniteNumber(value) && value >= 0 && value <= LAST_TIME
const isShortText = (value: unknown) => typeof value === 'string' && value.length <= 40
export const isEventId = (value: unknown, most = 180): value is string =>
  typeof value === 'string' && value.length >= 1 && value.length <= most && /^[\w\-:|.]+$/.test(value)
/**
 * Narrower than an event id: no dot, colon or bar, so "a.b" is refused.
 */
export const isPetId = (value: string) => /^[\w-]{1,128}$/.test(value)
const isTrue = (value: unknown) => value === true

/** The ledger's maps: the ids each may hold, and what their values must be. */
const MAPS = {
  discovered: [seedIds, isTrue],
  supply: [newIds, isWhole],
  harvests: [seedIds, isWhole],
  wateredHarvests: [seedIds, isWhole],
  expeditions: [destinations, isWhole],
  depths: [dungeons, isWhole],
  depthBest: [dungeons, isWhole],
  care: [['feed', 'clean', 'rest'], isWhole],
  feedFoods: [baseFoods, isWhole],
  coop: [coopModes, isWhole],
  breeds: [Object.keys(breedingRecipes), isWhole],
} as const satisfies Record<string, readonly [readonly string[], (value: unknown) => boolean]>

const MAP_NAMES = Object.keys(MAPS) as (keyof typeof MAPS)[]
/**
 * A ledger must have just these keys. A new field therefore belongs here and in blankLedger as
 * well, or fresh ledgers would fail their own check.
 */
const LEDGER_KEYS = [...MAP_NAMES, 'schema', 'feedDays', 'sleepNeeds', 'journal', 'clock']
const PLOT_KEYS = 'seed at watered rainDay rainBonus breedId recipe partner readyAt'.split(' ')

const FRIENDSHIP_PEA = 'seed044_freundschaftserbse'
const RAINBOW_CORN = 'seed044_regenbogenmais'
const BASIC = ['seed_carrot', 'seed_apple', 'seed_berry']

/**
 * Both conditions count: the coop wins must add up to 6, and they must not all come from one mode.
 */
const mayKnowPea = (ledger: GardenJournal) => sum(ledger.coop) >= 6 && positive(ledger.coop) >= 2
/**
 * Builds on the pea, so taking the pea away closes the corn too. A missing breed count compares as
 * false.
 */
const mayKnowCorn = (ledger: GardenJournal) =>
  ledger.discovered[FRIENDSHIP_PEA] && ledger.breeds.regenbogenmais > 0

/**
 * Builds new maps at each call, so two states never share one.
 */
const blankLedger = (): GardenJournal => ({
  schema: 1,
  discovered: {},
  supply: {},
  harvests: {},
  wateredHarvests: {},
  expeditions: {},
  depths: {},
  depthBest: {},
  care: { feed: 0, clean: 0, rest: 0 },
  feedFoods: {},
  feedDays: [],
  sleepNeeds: {},
  coop: {},
  breeds: {},
  journal: {},
  clock: 0,
})

const noPlots = (): null[] => Array<null>(PLOTS).fill(null)

/**
 * An empty map passes, as there is no entry that could fail.
 */
const isMapOf = (value: unknown, fits: (key: string, entry: unknown) => boolean): value is PlainMap =>
  isPlainMap(value) && Object.entries(value).every(([key, entry]) => fits(key, entry))

function ledgerIsSound(ledger: unknown): ledger is GardenJournal {
  if (!isPlainMap(ledger) || !hasExactly(ledger, ...LEDGER_KEYS)) return false
  if (ledger.schema !== 1 || !isTime(ledger.clock)) return false
  for (const name of MAP_NAMES) {
    // The entries of MAPS have differing tuple types; the cast gives them one, so that the loop
    // can call the check.
    const [ids, fits] = MAPS[name] as readonly [readonly string[], (value: unknown) => boolean]
    if (!isMapOf(ledger[name], (id, value) => ids.includes(id) && fits(value))) return false
  }
  // Only now may the maps be read as marks and tallies, because the loop above has tested their
  // ids and values.
  const sound = ledger as unknown as GardenJournal
  if (sound.discovered[FRIENDSHIP_PEA] && !mayKnowPea(sound)) return false
  if (sound.discovered[RAINBOW_CORN] && !mayKnowCorn(sound)) return false
  const { feedDays, sleepNeeds, journal } = ledger
  return (
    Array.isArray(feedDays) &&
    feedDays.length <= 2 &&
    new Set(feedDays).size === feedDays.length &&
    feedDays.every(day => isWhole(day, MOST_DAYS)) &&
    isMapOf(sleepNeeds, (id, value) => isPetId(id) && value === true) &&
    Object.keys(sleepNeeds).length <= MOST_SLEEPERS &&
    isMapOf(journal, (id, time) => isEventId(id) && isTime(time)) &&
    Object.keys(journal).length <= MOST_EVENTS
  )
}

const contentIsSound = (content: unknown) =>
  isPlainMap(content) &&
  hasExactly(content, 'schema', 'legacy') &&
  content.schema === 1 &&
  isMapOf(content.legacy, (id, value) => contentIds.includes(id) && value === true)

/**
 * The order of the two plots does not matter, whichever way the pair is listed.
 */
export const areNeighbours = (a: number, b: number) =>
  adjacentPairs.some(([first, second]) => (first === a && second === b) || (first === b && second === a))

/**
 * Judges one side of a breeding pair against the other. Both plots must name each other, lie next
 * to each other and agree on breed id, recipe, start and finish. Relies on plotIsSound having
 * checked the seed and the start time already.
 */
function pairIsSound(plot: PlainMap, index: number, plots: unknown[]): boolean {
  const recipe = own(breedingRecipes, plot.recipe)
  // The limit of 5 keeps the index inside the six plots; anything else leaves no partner, and the
  // pair fails.
  const partner = isWhole(plot.partner, PLOTS - 1) ? plots[plot.partner] : null
  return (
    isEventId(plot.breedId, 160) &&
    recipe?.output === plot.seed &&
    isPlainMap(partner) &&
    areNeighbours(index, plot.partner as number) &&
    isTime(plot.readyAt) &&
    plot.readyAt >= (plot.at as number) &&
    partner.partner === index &&
    ['breedId', 'recipe', 'readyAt', 'at'].every(key => partner[key] === plot[key])
  )
}

function plotIsSound(plot: unknown, index: number, plots: unknown[]): boolean {
  if (plot === null) return true
  if (!isPlainMap(plot) || !own(catalog, plot.seed) || !isMoment(plot.at)) return false
  // A key not in the list makes the whole plot unsound, so a new plot field must be added to
  // PLOT_KEYS.
  if (Object.keys(plot).some(key => !PLOT_KEYS.includes(key))) return false
  const { watered, rainDay, rainBonus } = plot
  if (watered !== undefined && typeof watered !== 'boolean' && !isShortText(watered)) return false
  if (rainDay !== undefined && !isShortText(rainDay)) return false
  if (rainBonus !== undefined && !isMoment(rainBonus)) return false
  // The breed id decides which rules apply. With it the pair rules hold; without it none of the
  // other three pair fields may be present.
  if (plot.breedId !== undefined) return pairIsSound(plot, index, plots)
  return plot.recipe === undefined && plot.partner === undefined && plot.readyAt === undefined
}

const plotsAreSound = (plots: unknown) =>
  Array.isArray(plots) && plots.length === PLOTS && plots.every((plot, i) => plotIsSound(plot, i, plots))

const COUNTED = [...seedIds, ...Object.keys(foods)]
/**
 * Looks at seeds and foods only, and other items are ignored. An inventory that is no plain map
 * passes here, as migrate replaces it with an empty one.
 */
const inventoryIsSound = (inv: unknown) =>
  !isPlainMap(inv) || COUNTED.every(id => inv[id] === undefined || isWhole(inv[id]))

/** Throws when a state's garden is not sound. A state that never had a garden passes. */
export function validate(state: unknown): true {
  const fail = () => {
    throw new Error('GARDEN044_SCHEMA')
  }
  if (!isPlainMap(state)) return fail()
  const unlocks = isPlainMap(state.unlocks) ? state.unlocks : {}
  // Only when both halves are absent does the state count as having no garden. One half alone goes
  // on to the checks and throws.
  if (unlocks.garden044 === undefined && unlocks.content044 === undefined) return true
  const sound =
    ledgerIsSound(unlocks.garden044) &&
    contentIsSound(unlocks.content044) &&
    plotsAreSound(state.plots) &&
    inventoryIsSound(state.inv)
  return sound || fail()
}

/** The nearest sound ledger to whatever stood there. */
function cleanGarden(from: unknown): GardenJournal {
  // Starts from a blank ledger and copies over the entries that pass the tests ledgerIsSound uses.
  // The two functions must stay in step, or a mended ledger could be refused again.
  const old = isPlainMap(from) ? from : {}
  const ledger = blankLedger()
  const kept = (value: unknown, fits: (key: string, entry: unknown) => boolean) =>
    Object.entries(isPlainMap(value) ? value : {}).filter(([key, entry]) => fits(key, entry))
  for (const name of MAP_NAMES) {
    const [ids, fits] = MAPS[name] as readonly [readonly string[], (value: unknown) => boolean]
    const entries = kept(old[name], (id, value) => ids.includes(id) && fits(value))
    // Written over the blank map, so the three care counters keep their 0 where nothing usable was
    // found.
    Object.assign(ledger[name], Object.fromEntries(entries))
  }
  // Drops bad and repeated days and keeps the last two: 5, 5, 7, 9 becomes 7, 9.
  if (Array.isArray(old.feedDays))
    ledger.feedDays = [...new Set(old.feedDays.filter(day => isWhole(day, MOST_DAYS)))].slice(-2)
  ledger.sleepNeeds = Object.fromEntries(
    kept(old.sleepNeeds, (id, value) => isPetId(id) && value === true).slice(0, MOST_SLEEPERS),
  ) as Marks
  ledger.journal = newestEvents(
    Object.fromEntries(kept(old.journal, (id, time) => isEventId(id) && isTime(time))) as Tally,
  )
  if (isTime(old.clock)) ledger.clock = old.clock
  for (const id of BASIC) ledger.discovered[id] = true
  // The pea goes first, because the corn's condition looks at the pea's mark.
  if (!mayKnowPea(ledger)) delete ledger.discovered[FRIENDSHIP_PEA]
  if (!mayKnowCorn(ledger)) delete ledger.discovered[RAINBOW_CORN]
  return ledger
}

/**
 * Sorts by time, latest first, and cuts after 192 entries. A 193rd event pushes out the one with
 * the lowest time, whose id is then no longer remembered.
 */
export const newestEvents = (events: Tally): Tally =>
  Object.fromEntries(
    Object.entries(events)
      .sort(([, a], [, b]) => b - a)
      .slice(0, MOST_EVENTS),
  )

/** Clears what is broken; a breeding pair with one broken side loses both. */
function mendPlots(old: unknown[]): unknown[] {
  // Brings the list to six places, filling gaps with null and dropping anything beyond.
  const plots: unknown[] = Array.from({ length: PLOTS }, (_, i) => old[i] ?? null)
  plots.forEach((plot, i) => {
    // Each plot is tried in an otherwise empty garden, with its partner if it names one, so a
    // fault elsewhere cannot count against it. Once one side is cleared, the other finds null in
    // its place and falls as well.
    const probe: unknown[] = noPlots()
    probe[i] = plot
    if (isPlainMap(plot) && isWhole(plot.partner, PLOTS - 1) && plot.partner !== i)
      probe[plot.partner] = plots[plot.partner]
    if (!plotsAreSound(probe)) plots[i] = null
  })
  // A last look at all six together; if they still do not fit, the garden starts empty.
  return plotsAreSound(plots) ? plots : noPlots()
}

function mendInventory(inv: PlainMap): void {
  for (const id of COUNTED) {
    if (inv[id] === undefined || isWhole(inv[id])) continue
    // Objects and null become 0 and are removed below. The text "3.7" turns into 3, numbers above
    // MOST are capped, and whatever is below 1 or not finite is deleted.
    const value = typeof inv[id] === 'object' ? 0 : Number(inv[id])
    if (Number.isFinite(value) && value >= 1) inv[id] = Math.min(MOST, Math.floor(value))
    else delete inv[id]
  }
}

/** Mends the garden's parts of a state and leaves a note for the player; null when nothing was wrong. */
export function repair(state: unknown): { parts: string[] } | null {
  if (!isPlainMap(state) || !isPlainMap(state.unlocks)) return null
  const { unlocks } = state
  const [hasLedger, hasContent] = ['garden044', 'content044'].map(key => unlocks[key] !== undefined)
  if (!hasLedger && !hasContent) return null
  const parts: string[] = []
  // Mends only a half that is there; creating an absent one is the task of migrate.
  if (hasLedger && !ledgerIsSound(unlocks.garden044)) {
    unlocks.garden044 = cleanGarden(unlocks.garden044)
    parts.push('garden')
  }
  if (hasContent && !contentIsSound(unlocks.content044)) {
    const old = isPlainMap(unlocks.content044) ? unlocks.content044.legacy : {}
    // Of the old marks only known ids with the value true survive.
    const marks = isPlainMap(old) ? contentIds.filter(id => old[id] === true) : []
    unlocks.content044 = { schema: 1, legacy: Object.fromEntries(marks.map(id => [id, true])) }
    parts.push('content')
  }
  if (Array.isArray(state.plots) && !plotsAreSound(state.plots)) {
    state.plots = mendPlots(state.plots)
    parts.push('plots')
  }
  if (isPlainMap(state.inv) && !inventoryIsSound(state.inv)) {
    mendInventory(state.inv)
    parts.push('inventory')
  }
  if (!parts.length) return null
  state.redeemed ??= []
  if (Array.isArray(state.redeemed)) {
    // Leaves one mark naming the parts, such as repair063:garden044:garden+plots, and one general
    // notice. A mark already in the list is not added twice.
    for (const mark of [`repair063:garden044:${parts.join('+')}`, 'repair063:garden044:notice'])
      if (!state.redeemed.includes(mark)) state.redeemed.push(mark)
  }
  return { parts }
}

/** Gives a state its garden, or mends the one it has. `legacy` keeps open what an older save had. */
export function migrate<T>(state: T, options?: { legacy?: boolean }): T {
  // Changes the given state in place and returns that same object. Running it again on a sound
  // state alters nothing.
  if (!isPlainMap(state)) throw new Error('GARDEN044_STATE')
  const map: PlainMap = state
  if (!isPlainMap(map.unlocks)) map.unlocks = {}
  const unlocks = map.unlocks as GardenState['unlocks']
  repair(map)
  if (!Object.hasOwn(unlocks, 'garden044')) unlocks.garden044 = blankLedger()
  const { discovered } = unlocks.garden044
  // The legacy option matters only while the content record is being created; with a record in
  // place it has no effect.
  if (!Object.hasOwn(unlocks, 'content044')) {
    const legacy = options?.legacy === true
    unlocks.content044 = { schema: 1, legacy: legacy ? legacyContent(map) : {} }
    if (legacy && map.onboarded === true) discovered.seed_magic = true
  }
  for (const id of BASIC) discovered[id] = true
  if (!Array.isArray(map.plots)) map.plots = noPlots()
  if (!isPlainMap(map.inv)) map.inv = {}
  return state
}

/** Every rule that reads the garden comes through here, so it always finds a sound one. */
export function gardenOf(state: object): GardenJournal {
  // Even a mere reader may thus change the state. The ledger returned is the live one, so what a
  // caller writes to it lands in the state.
  migrate(state)
  validate(state)
  return (state as GardenState).unlocks.garden044
}

/** The garden's clock only ever moves forward. */
export function stamp(ledger: GardenJournal, time: unknown): asserts time is number {
  if (!isTime(time)) throw new Error('GARDEN044_TIME')
  // With the clock at 100, a time of 90 leaves it at 100. An unusable time has thrown before this
  // line.
  ledger.clock = Math.max(ledger.clock, time)
}

/** Whether a state played before there were gardens and now gets its first. */
export const isLegacy = (state: unknown) =>
  isPlainMap(state) &&
  state.onboarded === true &&
  !(isPlainMap(state.unlocks) && Object.hasOwn(state.unlocks, 'garden044'))

/** Half a garden in one profile would keep every profile of the device from being stored. */
function repairGarden(found: unknown, state: GameState): GameState['unlocks'] {
  const { garden044, content044 } = like(found, {} as PlainMap)
  // With neither half present the state is left alone here, so that keepGarden can still recognise
  // an older save.
  if (garden044 !== undefined || content044 !== undefined) migrate(state)
  return state.unlocks
}

/** A garden that is there was looked at when it was loaded, and is again before it is stored. */
function keepGarden(found: unknown, state: GameState): GameState['unlocks'] {
  const { garden044, content044 } = like(found, {} as PlainMap)
  // The legacy question is answered before migrate runs, as an argument. Afterwards the ledger
  // would exist and the answer would be no.
  return garden044 && content044 ? state.unlocks : migrate(state, { legacy: isLegacy(state) }).unlocks
}

const sixPlots = (found: unknown) => {
  const old = like(found, [] as (GardenPlot | null)[])
  return Array.from({ length: PLOTS }, (_, i) => old[i] || null)
}

/**
 * A wrong clock holds no plant up: what was planted at a date that has not come yet grows from today on, and a new crop
 * takes no longer than its recipe says.
 */
export function trustPlots(plots: unknown): GameState['plots'] {
  // Read once for all plots, so both sides of a pair receive the same start and stay equal, as
  // pairIsSound demands.
  const time = now()
  for (const plot of Array.isArray(plots) ? plots : []) {
    if (!isPlainMap(plot)) continue
    // Written as a negation so that a missing or non-numeric start is also set to now.
    if (!(isFiniteNumber(plot.at) && plot.at <= time)) plot.at = time
    const recipe = own(breedingRecipes, plot.recipe)
    if (!recipe || !isFiniteNumber(plot.readyAt)) continue
    // With a start of 1000 and a duration of 500, a finish of 2000 comes down to 1500, while one
    // of 1200 stays.
    plot.readyAt = Math.min(plot.readyAt, (plot.at as number) + recipe.duration)
  }
  return plots as GameState['plots']
}

export function install(): void {
  // A single check on unlocks is enough, since validate looks at ledger, content, plots and
  // inventory together.
  addFields({
    plots: { repair: sixPlots, upkeep: trustPlots, shared: 52 },
    plot1: { repair: ifLike(true), shared: 53 },
    plot2: { repair: ifLike(true), shared: 54 },
    plot3: { repair: ifLike(true), shared: 55 },
    plot4: { repair: ifLike(true), shared: 56 },
    plot5: { repair: ifLike(true), shared: 57 },
    plot6: { repair: ifLike(true), shared: 58 },
    gardenWaterDay: { repair: ifLike(''), shared: 73 },
    unlocks: { repair: repairGarden, upkeep: keepGarden, check: validate, shared: 70 },
  })
}
