import { addCoins, addMarken } from '../care/rules/purse'
import { isPlainMap, type PlainMap } from '../core/numbers'
import { event } from '../core/seams'
import { tx } from '../core/texts'
import { now } from '../core/time'
import { ITEMS } from '../economy/items'
import { isOwned } from '../economy/ownership'
import { nebenKxp } from '../economy/side-experience'
import { addFields, like } from '../state/fields'
import { type GameState, S } from '../state/game-state'
import { markDirty } from '../state/save'
import { questEvent } from './deeds'
import { FAUF, type FestivalDeed, FTHEMA, type Theme } from './festival-tables'

interface Entry {
  /** How far the three tasks are. */
  p: number[]
  lohn: 0 | 1
}

interface Festivals {
  archiv: Record<string, Entry>
  aktiv: string
  punkte: number
  /** How many festivals were claimed. */
  abzeichen: number
  /** The month of the first festival; the archive begins there. */
  start: string
}

declare module '../state/game-state' {
  interface GameState {
    fest?: Festivals
    /** Which yearly presents were given. */
    events003?: { claims: Record<string, unknown>; archive: Record<string, unknown> }
  }
}

/** All sets of three different tasks, in order. */
const FTRIPEL = FAUF.flatMap((_, a) =>
  FAUF.slice(a + 1).flatMap((_, i) => FAUF.slice(a + i + 2).map((_, k) => [a, a + i + 1, a + i + k + 2])),
)

const BADGES_FOR_STEP = [4, 10]
const TOKENS = 3
const BATTLE_EXPERIENCE = 120
const LONGEST_ARCHIVE = 400
const MAY = 4

const keyOf = (year: number, month: number) => `${year}-${String(month + 1).padStart(2, '0')}`

/** For trying things out: a time in place of the clock's. */
export const festivalTime = { fake: null as number | null }

/** A festival lasts as long as its month, by the clock of the player. */
export function festivalNow(time = now()): string {
  const date = new Date(festivalTime.fake ?? time)
  return keyOf(date.getFullYear(), date.getMonth())
}

const blank = (start: string): Festivals => ({ archiv: {}, aktiv: '', punkte: 0, abzeichen: 0, start })

export const festivals = (state = S) => (state.fest ??= blank(festivalNow()))

/** The tasks grow with the festivals a player has claimed. */
const fstufe = (state?: GameState) =>
  BADGES_FOR_STEP.filter(badges => festivals(state).abzeichen >= badges).length

export interface Task {
  id: FestivalDeed
  ziel: number
  name: string
}

export interface Festival {
  key: string
  thema: Theme
  jahr: number
  mon: number
  stufe: number
  aufg: Task[]
}

/** The festival of a month follows from the month alone: it is the same for everybody. */
export function festVon(key: string, stufe = fstufe()): Festival {
  const [jahr, month] = key.split('-').map(Number)
  const mon = month - 1
  const count = FTRIPEL.length
  const triple = FTRIPEL[((((jahr - 2000) * 7 + mon * 29) % count) + count) % count]
  const aufg = triple.map(index => {
    const { id, z, name } = FAUF[index]
    return { id, ziel: z[stufe], name: tx(name).replace('{z}', String(z[stufe])) }
  })
  return { key, thema: FTHEMA[mon], jahr, mon, stufe, aufg }
}

export const eintrag = (key: string, state?: GameState): Entry =>
  (festivals(state).archiv[key] ??= { p: [0, 0, 0], lohn: 0 })

export function isFestivalDone(key: string, state?: GameState): boolean {
  const { p, lohn } = eintrag(key, state)
  return lohn === 1 || festVon(key, fstufe(state)).aufg.every(({ ziel }, i) => p[i] >= ziel)
}

/** All months since the first festival, the newest first. */
export function festivalMonths(): string[] {
  const { start } = festivals()
  const last = festivalNow()
  const keys = [start]
  let [year, month] = start.split('-').map(Number)
  while (keys[0] < last && keys.length < LONGEST_ARCHIVE) {
    if (month === 12) [year, month] = [year + 1, 0]
    keys.unshift(keyOf(year, month++))
  }
  return keys
}

/** The festival of this month has been completed. */
export const festivalReady = event<(theme: Theme) => void>()

/** Counts a deed for the festival of the month; true when that has completed it. */
export function countForFestival(state: GameState, deed: string, time: number, amount = 1): boolean {
  const key = festivalNow(time)
  state.fest ??= blank(key)
  const { p } = eintrag(key, state)
  const { aufg } = festVon(key, fstufe(state))
  const at = aufg.findIndex(({ id, ziel }, i) => id === deed && p[i] < ziel)
  if (at < 0) return false
  const before = isFestivalDone(key, state)
  p[at] = Math.min(aufg[at].ziel, p[at] + (amount || 1))
  return !before && isFestivalDone(key, state)
}

export function festEvent(deed: string, amount?: number): void {
  if (!S?.onboarded) return
  const completed = countForFestival(S, deed, now(), amount)
  markDirty()
  if (completed) festivalReady(festVon(festivalNow()).thema)
}

export interface Prize {
  coins: number
  tokens: number
  /** What there is besides: the piece of the theme, if it is new, and what only some festivals bring. */
  item?: string
  potion: boolean
  bed: boolean
}

/** The May festival was claimed for the first time this year. */
export const secondBloom = event()

function giveItem(id: string): boolean {
  if (!ITEMS[id] || isOwned(S, id)) return false
  const into = ITEMS[id].cap ? S.kost : S.owned
  into[id] = 1
  return true
}

function bloom(year: number): boolean {
  const { claims } = S.events003!
  const mark = `second-bloom:${year}`
  if (claims[mark]) return false
  claims[mark] = 1
  S.inv.verjuengung = (S.inv.verjuengung ?? 0) + 1
  return true
}

/** Pays the festival of this month once; nothing when it isn't this month's, not complete or was paid. */
export function claimFestival(key: string): Prize | null {
  const entry = eintrag(key)
  if (key !== festivalNow() || entry.lohn || !isFestivalDone(key)) return null
  const { thema, mon, jahr } = festVon(key)
  entry.lohn = 1
  festivals().abzeichen++
  const coins = 60 + 5 * mon
  addCoins(coins)
  addMarken(TOKENS)
  const item = giveItem(thema.lohn) ? thema.lohn : undefined
  const potion = mon === MAY && bloom(jahr)
  const bed = !S.plot6
  S.plot6 = true
  nebenKxp(BATTLE_EXPERIENCE)
  markDirty()
  if (potion) secondBloom()
  return { coins, tokens: TOKENS, item, potion, bed }
}

const isMonth = (value: unknown): value is string =>
  typeof value === 'string' && /^\d{4}-(0[1-9]|1[0-2])$/.test(value)

const count = (value: unknown) => Math.max(0, Math.floor(Number(value) || 0))

function repairEntry({ p, lohn }: PlainMap): Entry {
  const steps = Array.isArray(p) ? p : []
  return { p: [0, 1, 2].map(i => count(steps[i])), lohn: lohn ? 1 : 0 }
}

/** Every part that is missing or bent begins anew; the rest stays. */
function repairFestivals(found: unknown): Festivals | undefined {
  if (!isPlainMap(found)) return
  const months = Object.entries(isPlainMap(found.archiv) ? found.archiv : {})
  const archiv = Object.fromEntries(
    months.flatMap(([key, entry]) => (isMonth(key) && isPlainMap(entry) ? [[key, repairEntry(entry)]] : [])),
  )
  return {
    archiv,
    aktiv: '',
    punkte: count(found.punkte),
    abzeichen: count(found.abzeichen),
    start: isMonth(found.start) ? found.start : festivalNow(),
  }
}

export function install(): void {
  addFields({
    events003: { upkeep: found => like(found, { claims: {}, archive: {} }), shared: 50 },
    fest: { repair: repairFestivals, shared: 71 },
  })
  questEvent.on(festEvent)
}
