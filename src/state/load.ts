import { clamp, isFiniteNumber, isPlainMap, numberOr, type PlainMap } from '../core/numbers'
import { op } from '../core/seams'
import { now } from '../core/time'
import { isMode } from './difficulty'
import { type GameState, S } from './game-state'
import { ZibboStore007 } from './save-port'

const freshSound = () => ({ on: true, vol: 0.6, music: true, haptics: true })
const freshWork = () => ({ on: false, von: 16, bis: 35 })
const freshDaily = () => ({ last: '', streak: 0, claimed: '' })
const freshDuels = () => ({ wk: '', n: 0 })
const freshDepths = () => ({ runs: 0, best: {}, wk: '', wkDone: false, lmFound: 0 })

const COUNTERS =
  'feeds games boops cleans coinsEarned hatches adults shinies streakMax petDist hardDays perfects heals wxSeen wishes meals'

/** A fresh state. It continues the revision of the state it replaces. */
export const defaultState = op((): GameState => {
  const time = now()
  return {
    v: 1,
    created: time,
    extSeq: numberOr(S?.extSeq, 0),
    lastSeen: time,
    onboarded: false,
    gen: 1,
    lang: 'de',
    mode: 'standard',
    sound: freshSound(),
    work: freshWork(),
    coins: 0,
    stars: 0,
    marken: 0,
    inv: {},
    owned: { brutplatz: 1 },
    kost: {},
    anim: {},
    mats: {},
    pity: 0,
    pity10: 0,
    daily: freshDaily(),
    ach: {},
    best: {},
    duelMk: freshDuels(),
    tiefen: freshDepths(),
    pets: [],
    activeIdx: 0,
    activeSwitchAt: 0,
    activeSwitchUntil: 0,
    eggs: [],
    eggInventoryVersion: 1,
    eggSerial: 0,
    activeEggId: '',
    memorial: [],
    album: { seen: [], hatched: [] },
    petIndex: { v: 1, facts: {}, milestones: {} },
    stats: { ...Object.fromEntries(COUNTERS.split(' ').map(name => [name, 0])), bondMax: 1 },
    hardDayStamp: '',
    qa: {},
    bg: 'meadow',
    moreBadges: { achievement: false, weekly: false, festival: false, album: false, milestone: false },
    tx: { recent: {}, matches: {} },
  }
})

const isObject = (value: unknown): value is PlainMap => typeof value === 'object' && value !== null
const count = (value: unknown) => Math.max(0, Math.round(numberOr(value, 0)))

/** Makes sure that `state[key]` is of the right kind; what is not gets replaced. */
function need(state: PlainMap, key: string, kind: (value: unknown) => boolean, fresh: () => unknown): void {
  if (!kind(state[key])) state[key] = fresh()
}

/** Makes sure that `state[key]` is a map whose known members are of their kind. */
function needLike(state: PlainMap, key: string, fresh: PlainMap): PlainMap {
  need(state, key, isPlainMap, () => ({}))
  const map = state[key] as PlainMap
  for (const member in fresh) if (typeof map[member] !== typeof fresh[member]) map[member] = fresh[member]
  return map
}

/** A map with such a member can't be turned into text or a number, and throws wherever one tries. */
const UNSPEAKABLE = ['toString', 'valueOf', '__proto__']

/** The other profiles keep theirs until they are entered: a plain save must not change them. */
function dropUnspeakable(value: unknown): void {
  if (!isObject(value)) return
  for (const key of UNSPEAKABLE) if (Object.hasOwn(value, key)) delete value[key]
  for (const key in value) if (key !== 'profiles007') dropUnspeakable(value[key])
}

const LISTS = ['pets', 'eggs', 'memorial', 'diary']
const MAPS = ['inv', 'owned', 'kost', 'anim', 'mats', 'ach', 'best', 'qa', 'stats']
/** Where the sun is computed for; absent until the player sets it. */
const PLACE = ['lat', 'tzAdj']
const BALANCES = ['coins', 'stars', 'marken', 'pity', 'pity10']

/** The blanket is owned once and can always be used; the nesting ground stands in every save. */
function repairBelongings(owned: PlainMap, inv: PlainMap): void {
  if (owned.blanket || inv.blanket) {
    owned.blanket = 1
    inv.blanket = Math.max(1, numberOr(inv.blanket, 0))
  }
  owned.brutplatz ||= 1
}

function repairBase(state: PlainMap): void {
  // A revision that is none could never be raised, and nothing would be saved any more
  state.extSeq = ZibboStore007.stamp(state).revision
  for (const key of LISTS) need(state, key, Array.isArray, () => [])
  for (const key of MAPS) need(state, key, isPlainMap, () => ({}))
  for (const key of BALANCES) state[key] = count(state[key])
  const plots = Array.isArray(state.plots) ? state.plots : []
  state.plots = Array.from({ length: 6 }, (_, i) => plots[i] || null)
  need(state, 'album', isObject, () => ({}))
  for (const key of ['seen', 'hatched']) need(state.album as PlainMap, key, Array.isArray, () => [])
  repairBelongings(state.owned as PlainMap, state.inv as PlainMap)
  const sound = needLike(state, 'sound', freshSound())
  sound.vol = clamp(sound.vol as number, 0, 1)
  needLike(state, 'daily', freshDaily())
  needLike(state, 'duelMk', freshDuels())
  for (const key of PLACE) if (!isFiniteNumber(state[key])) delete state[key]
  const stats = state.stats as PlainMap
  for (const name in stats) stats[name] = numberOr(stats[name], 0)
  if (!isMode(state.mode)) state.mode = 'standard'
  if (state.lang !== 'en') state.lang = 'de'
  if (typeof state.bg !== 'string' || !state.bg) state.bg = 'meadow'
  need(needLike(state, 'tiefen', freshDepths()), 'best', isPlainMap, () => ({}))
  const work = needLike(state, 'work', freshWork())
  work.von = clamp(Math.round(numberOr(work.von, 16)), 0, 47)
  work.bis = clamp(Math.round(numberOr(work.bis, 35)), 0, 47)
  state.gen = Math.max(1, Math.round(numberOr(state.gen, 1)))
  const pets = state.pets as unknown[]
  state.activeIdx = clamp(Math.round(numberOr(state.activeIdx, 0)), 0, Math.max(0, pets.length - 1))
}

/** What the rooms of the game mend in their own parts of a loaded state; each puts a layer here. */
export const repairLoaded = op((_state: GameState) => {})

/** Turns a save text into a state that every rule can trust, or null when it is none. It never throws. */
export const load = op((candidate?: unknown): GameState | null => {
  try {
    const raw = typeof candidate === 'string' ? candidate : ZibboStore007.read()
    const state: unknown = raw && JSON.parse(raw)
    if (!isPlainMap(state) || !state.v) return null
    dropUnspeakable(state)
    repairBase(state)
    repairLoaded(state as unknown as GameState)
    return state as unknown as GameState
  } catch {
    return null
  }
})
