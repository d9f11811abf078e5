/*
 * Checks the rules of the weather without a page: which kinds a season and an hour allow, what
 * outlasts a restart, how seen kinds are counted, and how they change the factors of outdoor life.
 * The tests share one weather object and one game state, so both are reset before each, under a
 * fake clock, and a listener collects what is announced.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { withRandom } from '../core/random'
import { DAY, MIN } from '../core/time'
import { type ModeId, S, setState } from '../state/game-state'
import { defaultState, load } from '../state/load'
import { installFields } from '../state/test-fields'
import { calendar } from './season'
import { snowLies } from './snow-cover'
import { SUN } from './sun'
import {
  restoreWeather,
  rollWeather,
  setWeather,
  type WeatherKind,
  WXK,
  weather,
  weatherBegan,
  wxMods,
} from './weather'

installFields()

const heard: [string, boolean][] = []
weatherBegan.on((kind, announced) => void heard.push([kind, announced]))

const [WINTER, SUMMER] = [0, 6]

function day(month: number, hour: number): void {
  calendar.month = month
  SUN._fake = hour
  SUN.upd(true)
}

beforeEach(() => {
  vi.useFakeTimers()
  vi.setSystemTime(new Date(2026, 5, 12, 12))
  setState(defaultState())
  Object.assign(weather, { kind: 'sun', until: 0 })
  heard.length = 0
  day(SUMMER, 12)
})

/** What comes up in many rolls, each after `before`. */
function rolls(before: WeatherKind, first = false): Set<string> {
  const seen = new Set<string>()
  // The rarest kinds expected come about twice in 100 rolls, so 1500 practically never miss one.
  for (let i = 0; i < 1500; i++) {
    // A roll leaves its result here, and a rain among them would let a rainbow into the next.
    weather.kind = before
    rollWeather(first)
    seen.add(weather.kind)
  }
  return seen
}

test.each<[string, number, number, WeatherKind, boolean, string]>([
  ['a summer day', SUMMER, 12, 'sun', false, 'sun cloud rain storm fog wind heat'],
  ['a summer night', SUMMER, 0, 'rain', false, 'starsky cloud rain storm fog wind'],
  ['a winter day', WINTER, 12, 'sun', false, 'sun cloud rain storm snow fog wind'],
  ['a day after rain', WINTER, 12, 'rain', false, 'sun cloud rain storm snow fog wind rainbow'],
  ['the first look out', WINTER, 12, 'sun', true, 'sun cloud rain snow fog wind'],
])('%s brings what belongs to it', (_when, month, hour, before, first, kinds) => {
  day(month, hour)
  expect([...rolls(before, first)].sort()).toEqual(kinds.split(' ').sort())
})

test('a weather goes on over a restart, and only a new one is announced', () => {
  setWeather('fog')
  setWeather('fog')
  const { until } = weather
  expect(heard).toEqual([
    ['fog', true],
    ['fog', false],
  ])
  setState(load(JSON.stringify(S)))
  weather.kind = 'sun'
  // Six minutes stay below the seven that a fog lasts at least.
  vi.advanceTimersByTime(6 * MIN)
  restoreWeather()
  expect([weather.kind, weather.until, weather.isNew, heard[2][1]]).toEqual(['fog', until, false, false])

  // What has run out, what a wrong clock has left behind, and what nobody knows, gives way to another; no rainbow follows a rain of the last visit
  for (const wx of [
    { k: 'rain', until: Date.now(), at: 0 },
    { k: 'rain', until: Date.now() + 400 * DAY, at: 0 },
    { k: 'toString', until: Date.now() + MIN, at: 0 },
  ]) {
    // An inherited name such as `toString` must not pass for a kind. A lapsed rain never reaches
    // `weather.kind`, so the draw of 0 gives sun and not a rainbow.
    S.wx = wx
    weather.kind = 'sun'
    withRandom(() => 0, restoreWeather)
    expect([weather.kind, S.wx!.k]).toEqual(['sun', 'sun'])
  }
})

test('the first picture already shows the snow that the weather will bring', () => {
  day(WINTER, 12)
  S.onboarded = true
  S.wx = { k: 'sun', until: Date.now(), at: 0 }
  expect(withRandom(() => 0.6, snowLies)).toBe(true)
  // A draw of 0 would bring sun by itself, so snow shows that the kind drawn at 0.6 for the land
  // was kept for this roll.
  withRandom(() => 0, restoreWeather)
  expect(weather.kind).toBe('snow')
})

test('every kind is counted once, however the log was bent', () => {
  setState(load(JSON.stringify({ ...defaultState(), wxLog: ['snow', 'snow', 'frogs', 7] })))
  expect(S.wxLog).toEqual(['snow'])
  // Snow is in the log already, so the ten kinds add nine, and the second sun adds none.
  for (const kind of Object.keys(WXK) as WeatherKind[]) setWeather(kind)
  setWeather('sun')
  expect([S.stats.wxSeen, S.wxLog!.length]).toEqual([10, 10])
})

test.each<[WeatherKind, ModeId, object]>([
  ['rainbow', 'easy', {}],
  ['rainbow', 'standard', { loot: 1.6, joy: 0.6, bond: 1.3 }],
  ['heat', 'standard', { cle: 0.8 }],
  ['heat', 'hard', { cle: 0.8, sat: 1.4 }],
  ['snow', 'hard', { joy: 0.9, ene: 1.35 }],
])('%s in the %s mode', (kind, mode, factors) => {
  S.mode = mode
  weather.kind = kind
  // Heat in the hard mode takes 0.8 for `cle` from the mild table and 1.4 for `sat` from the harsh
  // one; what neither names stays 1.
  const neutral = { sat: 1, ene: 1, cle: 1, joy: 1, garden: 1, loot: 1, bond: 1 }
  expect(wxMods()).toEqual({ ...neutral, ...factors })
})

test('a warm hat or a blanket keeps the cold away', () => {
  S.mode = 'hard'
  weather.kind = 'snow'
  S.pets = [{ acc: ['crown'] } as never]
  expect(wxMods().ene).toBe(1)
  // A bow is not among the warm things, so the cold counts again until there is a blanket, which
  // helps whatever the pet wears.
  S.pets[0].acc = ['bow']
  expect(wxMods().ene).toBe(1.35)
  S.inv.blanket = 1
  expect(wxMods().ene).toBe(1)
})
