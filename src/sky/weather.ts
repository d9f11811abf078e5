import { ic } from '../art/icons/interface'
import { own } from '../core/numbers'
import { draw, ri, wpick } from '../core/random'
import { event } from '../core/seams'
import { t } from '../core/texts'
import { HOUR, MIN, now } from '../core/time'
import { worldFx } from '../state/difficulty'
import { addFields, ifLike } from '../state/fields'
import { activePet, S } from '../state/game-state'
import type { PetRecord } from '../state/records'
import { markDirty } from '../state/save'
import { season } from './season'
import { isNight } from './sun'

export type WeatherKind =
  'sun' | 'cloud' | 'rain' | 'storm' | 'snow' | 'fog' | 'wind' | 'heat' | 'rainbow' | 'starsky'

interface Row {
  icon: string
  /** The key of its name. */
  name: string
  /** How likely it is in winter, spring, summer and autumn; the last two kinds come by rules of their own. */
  chance: readonly [number, number, number, number]
}

const row = (icon: string, name: string, ...chance: [number, number, number, number]): Row => ({
  icon,
  name,
  chance,
})

export const WXK: Readonly<Record<WeatherKind, Row>> = {
  sun: row('sun', 'wx_sun', 10, 26, 42, 20),
  cloud: row('cloud', 'wx_cloud', 26, 26, 20, 26),
  rain: row('rain', 'wx_rain', 14, 20, 12, 24),
  storm: row('storm', 'wx_storm', 2, 8, 12, 6),
  snow: row('fxsnow', 'wx_snow', 26, 3, 0, 3),
  fog: row('fog', 'wx_fog', 14, 7, 2, 13),
  wind: row('fxleaf2', 'wx_wind', 8, 10, 6, 14),
  heat: row('fxflame', 'wx_heat', 0, 0, 8, 0),
  rainbow: row('fxrainbow', 'wx_rainbow', 0, 0, 0, 0),
  starsky: row('fxsparkle', 'wx_stars', 0, 0, 0, 0),
}

const KINDS = Object.keys(WXK) as WeatherKind[]

declare module '../state/game-state' {
  interface GameState {
    /** The weather, when it ends, and when this was noted; other surfaces read it. */
    wx?: { k: string; until: number; at: number }
    /** Every kind that the player has seen, in that order. */
    wxLog?: WeatherKind[]
  }
}

/** The weather outside. */
export const weather = {
  kind: 'sun' as WeatherKind,
  until: 0,
  /** No lightning before it. */
  thAt: 0,
  /** It has just changed and still fades in. */
  isNew: false,
}

export const weatherKind = (): WeatherKind => weather.kind
export const weatherName = (): string => t(WXK[weather.kind].name)
export const weatherIcon = (): string => ic(WXK[weather.kind].icon)

/** A weather begins or goes on: `announced` when the player may hear of it. */
export const weatherBegan = event<(kind: WeatherKind, announced: boolean) => void>()

/** A moment in so many seconds, somewhere between the two. */
export const seconds = (from: number, to: number) => now() + 1000 * ri(from, to)

/** Minutes that a kind lasts, where it is not an ordinary one. */
const LASTS: Partial<Record<WeatherKind, [number, number]>> = { rainbow: [5, 8], storm: [5, 10] }

/** Notes the weather in the state, and that it was seen. */
export function noteWeather(): void {
  if (!S) return
  const { kind, until } = weather
  S.wx = { k: kind, until, at: now() }
  S.wxLog ??= []
  if (!S.wxLog.includes(kind)) {
    S.wxLog.push(kind)
    S.stats.wxSeen = S.wxLog.length
  }
  markDirty()
}

export function setWeather(kind: WeatherKind, quiet = false): void {
  const isNew = kind !== weather.kind
  const until = now() + MIN * ri(...(LASTS[kind] ?? [7, 16]))
  Object.assign(weather, { kind, until, thAt: seconds(6, 14), isNew })
  noteWeather()
  weatherBegan(kind, isNew && !quiet)
}

let ahead: WeatherKind | null = null

/** What the season brings next, drawn ahead for the land that a visit begins with. */
function seasonBrings(): WeatherKind {
  ahead ??= wpick(KINDS.map(kind => [kind, WXK[kind].chance[season()]])) ?? 'sun'
  return ahead
}

/** The next weather: no storm to begin with, a rainbow after the rain, stars instead of the sun. */
export function rollWeather(first = false): void {
  const night = isNight()
  const before = weather.kind
  let kind = seasonBrings()
  ahead = null
  if (first && kind === 'storm') kind = 'cloud'
  const afterRain = before === 'rain' || before === 'storm'
  if (afterRain && kind === 'sun' && !night && draw() < 0.6) kind = 'rainbow'
  if (night && kind === 'sun') kind = 'starsky'
  if (night && kind === 'heat') kind = 'cloud'
  setWeather(kind)
}

/** None lasts an hour: an end that lies further ahead was written while the clock was wrong. */
export const isOver = (until: number) => until <= now() || until > now() + HOUR

/** The weather of the last visit while it lasts. */
function lastWeather() {
  const { k = '', until = 0 } = S?.wx ?? {}
  return own(WXK, k) && !isOver(until) ? { kind: k as WeatherKind, until } : null
}

/** What this visit begins with. */
export const firstWeather = (): WeatherKind => lastWeather()?.kind ?? seasonBrings()

/** Goes on with the weather of the last visit, else begins with another. */
export function restoreWeather(): void {
  const last = lastWeather()
  if (!last) {
    rollWeather(true)
    return
  }
  Object.assign(weather, last, { thAt: seconds(6, 14), isNew: false })
  noteWeather()
  weatherBegan(weather.kind, false)
}

/** By what life outdoors is multiplied: the fall of the needs, growth, finds and bond. */
interface WeatherFactors {
  sat: number
  ene: number
  cle: number
  joy: number
  garden: number
  loot: number
  bond: number
}

const NEUTRAL: WeatherFactors = { sat: 1, ene: 1, cle: 1, joy: 1, garden: 1, loot: 1, bond: 1 }

export const MILD: Partial<Record<WeatherKind, Partial<WeatherFactors>>> = {
  sun: { cle: 0.8 },
  heat: { cle: 0.8 },
  rain: { garden: 1.35 },
  storm: { garden: 1.35 },
  fog: { loot: 1.15 },
  snow: { joy: 0.9 },
  rainbow: { loot: 1.6, joy: 0.6, bond: 1.3 },
  starsky: { bond: 1.15 },
}

/** What only the hard mode adds. */
const HARSH: Partial<Record<WeatherKind, Partial<WeatherFactors>>> = {
  heat: { sat: 1.4 },
  storm: { joy: 1.25 },
  wind: { cle: 1.15 },
  snow: { ene: 1.35 },
}

const WARM = ['beanie', 'santahat', 'crown']

const isWarm = (pet: PetRecord | null | undefined) =>
  Boolean(pet && (pet.acc.some(id => WARM.includes(id)) || S.inv.blanket > 0))

export function wxMods(): WeatherFactors {
  const effects = worldFx()
  if (effects === 'off') return { ...NEUTRAL }
  const factors = { ...NEUTRAL, ...MILD[weather.kind], ...(effects === 'full' && HARSH[weather.kind]) }
  if (weather.kind === 'snow' && isWarm(activePet())) factors.ene = 1
  return factors
}

export function install(): void {
  addFields({
    wx: { repair: ifLike({ k: '', until: 0, at: 0 }), shared: 86 },
    wxLog: {
      repair: found =>
        Array.isArray(found) ? [...new Set(found)].filter(kind => KINDS.includes(kind)) : undefined,
      shared: 87,
    },
  })
}
