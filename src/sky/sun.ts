import { clamp, numberOr } from '../core/numbers'
import { DAY } from '../core/time'
import { type GameState, S } from '../state/game-state'

export type DayPhase = 'dawn' | 'morning' | 'noon' | 'afternoon' | 'golden' | 'dusk' | 'night' | 'deep'

const NEW_MOON = Date.UTC(2000, 0, 6, 18, 14)
const MONTH_DAYS = 29.530588

const ramp = (x: number, a: number, b: number) => clamp((x - a) / (b - a), 0, 1)

function dayOfYear(date: Date): number {
  const midnight = new Date(date.getFullYear(), 0, 0).getTime()
  return Math.floor((date.getTime() - midnight) / DAY)
}

/** 1 while the clock is set to summer time, else 0. */
function summerHour(date: Date): number {
  const offset = (month: number) => new Date(date.getFullYear(), month, 1).getTimezoneOffset()
  return date.getTimezoneOffset() < Math.max(offset(0), offset(6)) ? 1 : 0
}

/** The first phase whose time has come; the order matters on short days, when they overlap. */
function phaseAt(hr: number, rise: number, set: number): DayPhase {
  const phases: [DayPhase, number, number][] = [
    ['dawn', rise - 1.2, rise + 0.5],
    ['morning', rise + 0.5, rise + 3.5],
    ['noon', rise + 3.5, set - 3.5],
    ['afternoon', set - 3.5, set - 1.2],
    ['golden', set - 1.2, set + 0.35],
    ['dusk', set + 0.35, set + 1.5],
  ]
  const found = phases.find(([, from, to]) => hr >= from && hr < to)
  if (found) return found[0]
  return hr >= set + 1.5 || hr < 1.6 ? 'night' : 'deep'
}

interface SunModel {
  /** The time of day in hours. */
  hr: number
  noon: number
  sunrise: number
  sunset: number
  dayLen: number
  /** The sun's height: 0 at the horizon, 1 high up. */
  alt: number
  /** The place on the day's arc, 0 at sunrise, 1 at sunset. */
  az: number
  /** Daylight, from 0 at night to 1. */
  k: number
  /** Nearness to sunrise or sunset. */
  warm: number
  night: boolean
  /** The moon's phase: 0 new, 0.5 full. */
  moon: number
  phase: DayPhase
  /** The minute of the day that was computed last; -1 forces a new look. */
  _min: number
  /** A time of day for trying things out. */
  _fake: number | null
  upd(force?: boolean): SunModel
  /** The moon's place on the night's arc, 0 at sunset, 1 at sunrise. */
  moonAz(): number
}

/** The sun and the moon over the latitude of a player, by a clock. */
export function sunOver(place: () => Pick<GameState, 'lat' | 'tzAdj'> | null, clock: () => Date): SunModel {
  const sun: SunModel = {
    hr: 12,
    noon: 12,
    sunrise: 6,
    sunset: 20,
    dayLen: 14,
    alt: 1,
    az: 0.5,
    k: 1,
    warm: 0,
    night: false,
    moon: 0.5,
    phase: 'noon',
    _min: -1,
    _fake: null,

    upd(force = false) {
      const date = clock()
      const minute =
        sun._fake === null ? date.getHours() * 60 + date.getMinutes() : Math.round(sun._fake * 60)
      if (!force && minute === sun._min) return sun
      sun._min = minute
      const declination = 0.40928 * Math.sin((2 * Math.PI * (284 + dayOfYear(date))) / 365)
      const latitude = (numberOr(place()?.lat, 51) * Math.PI) / 180
      const halfDay = (Math.acos(clamp(-Math.tan(latitude) * Math.tan(declination), -1, 1)) * 12) / Math.PI
      const noon = 12 + summerHour(date) + numberOr(place()?.tzAdj, 0.33)
      const sunrise = noon - halfDay
      const sunset = noon + halfDay
      const dayLen = Math.max(0.5, 2 * halfDay)
      const hr = minute / 60
      const hourAngle = ((hr - noon) * Math.PI) / 12
      const elevation =
        Math.sin(latitude) * Math.sin(declination) +
        Math.cos(latitude) * Math.cos(declination) * Math.cos(hourAngle)
      const k = hr < noon ? ramp(hr, sunrise - 1.15, sunrise + 1) : 1 - ramp(hr, sunset - 1, sunset + 1.15)
      const toHorizon = Math.min(Math.abs(hr - sunrise), Math.abs(hr - sunset))
      const months = (date.getTime() - NEW_MOON) / DAY / MONTH_DAYS
      return Object.assign(sun, {
        hr,
        noon,
        sunrise,
        sunset,
        dayLen,
        alt: clamp(elevation / 0.85, -1, 1),
        az: clamp((hr - sunrise) / dayLen, 0, 1),
        k,
        warm: clamp(1 - toHorizon / 1.7, 0, 1),
        night: k < 0.12,
        moon: months - Math.floor(months),
        phase: phaseAt(hr, sunrise, sunset),
      })
    },

    moonAz() {
      const sinceSunset = sun.hr - sun.sunset
      return clamp((sinceSunset < 0 ? sinceSunset + 24 : sinceSunset) / Math.max(0.5, 24 - sun.dayLen), 0, 1)
    },
  }
  return sun
}

/** The real ones over the player. Call `upd` before reading; it computes once a minute. */
export const SUN = sunOver(
  () => S,
  () => new Date(),
)

export const isNight = () => SUN.upd().night
