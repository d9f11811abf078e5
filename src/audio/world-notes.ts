/*
 * Describes the sounds of the outdoors as lists of notes, without playing them. worldNotes joins
 * the bed of a world with the notes of its weather, gardenAir gives the extra layer for the
 * garden, and visibleWorldNotes gives short cues for animals. No state is kept and no chance is
 * involved: the same environment and index give the same notes, so the variety comes from the
 * index the caller hands in.
 */
import { own } from '../core/numbers'
import type { NoteSpec } from './notes'
import type { SoundEnvironment } from './surroundings'

/**
 * `rest` is spread last, so a field given there wins over the filter values. Without a second
 * frequency, fq2 stays undefined.
 */
const noise = (type: BiquadFilterType, [fq, fq2]: [number, number?], rest: NoteSpec): NoteSpec => ({
  noise: true,
  type,
  fq,
  fq2,
  ...rest,
})

/** Crickets by night, a bee by day; an odd `index` comes from the other side than an even one. */
export function insectNotes(night: boolean, index: number, near: boolean): NoteSpec[] {
  const side = index % 2 ? 1 : -1
  if (night) {
    // Three chirps of one pitch; the index picks among 2700, 2810 and 2920 as the starting
    // frequency.
    const k = index % 3
    return [0.4, 0.62, 0.84].map(at => ({
      at,
      f: 2700 + 110 * k,
      f2: 2480 + 100 * k,
      a: 0.008,
      h: 0.025,
      d: 0.065,
      v: 0.009,
      am: { rate: 42, depth: 0.42 },
      pan: 0.38 * side,
    }))
  }
  // Five pitches in turn, from 173 to 201. The other tone below is tuned from this one, so the two
  // move together.
  const wing = 173 + 7 * (index % 5)
  // The levels of all three layers hang on this one, so a near bee is louder as a whole.
  const level = near ? 0.022 : 0.013
  return [
    {
      at: 0.35,
      type: 'sawtooth',
      f: wing,
      f2: 1.12 * wing,
      filter: 'lowpass',
      fq: 1550,
      fq2: 870,
      a: 0.28,
      h: 1.1,
      d: 0.72,
      v: level,
      pan: -0.55 * side,
      pan2: 0.5 * side,
      am: { rate: 26, depth: 0.27 },
      vibrato: { rate: 5.3, depth: 7 },
    },
    {
      at: 0.38,
      f: 2.01 * wing,
      f2: 2.22 * wing,
      a: 0.32,
      h: 0.96,
      d: 0.7,
      v: 0.32 * level,
      pan: -0.4 * side,
      pan2: 0.35 * side,
      am: { rate: 19, depth: 0.22 },
      vibrato: { rate: 4.2, depth: 11 },
    },
    noise('bandpass', [1500, 950], {
      at: 0.4,
      q: 1.1,
      a: 0.3,
      h: 0.7,
      d: 0.8,
      v: 0.25 * level,
      pan: -0.45 * side,
      pan2: 0.4 * side,
    }),
  ]
}

/**
 * Decides whether insects are heard in the beds and the garden: rain, storm and wind silence them,
 * while snow and fog do not.
 */
const isCalm = ({ weather }: SoundEnvironment) => !['rain', 'storm', 'wind'].includes(weather)

/** The air of each world: leaves, surf, machines, height. */
const BEDS: Record<string, (env: SoundEnvironment, index: number, night: boolean) => NoteSpec[]> = {
  // Insects come on every third index, but not while the garden is shown: gardenAir adds its own
  // on the same indexes, and both would sound at once.
  meadow: (env, index, night) => [
    noise('bandpass', night ? [470, 340] : [760, 520], {
      q: 0.5,
      a: 0.65,
      h: 0.7,
      d: 1.5,
      v: night ? 0.011 : 0.018,
      pan: -0.22,
      pan2: 0.18,
    }),
    ...(!env.garden && isCalm(env) && index % 3 === 0 ? insectNotes(night, index, false) : []),
  ],
  // Insects come on every second index here, and this bed keeps them even while the garden is
  // shown.
  lichtung: (env, index, night) => [
    noise('lowpass', night ? [390, 280] : [920, 640], {
      a: 0.7,
      h: 0.5,
      d: 2.1,
      v: night ? 0.018 : 0.026,
      pan: 0.15,
      pan2: -0.25,
    }),
    ...(isCalm(env) && index % 2 === 0 ? insectNotes(night, index, false) : []),
  ],
  // Two layers: a long low wash, and from 1.4 seconds on a short bright hiss over its end.
  bucht: (_env, _index, night) => [
    noise('bandpass', [night ? 520 : 880, 380], {
      q: 0.45,
      a: 0.8,
      h: 0.65,
      d: 1.9,
      v: night ? 0.036 : 0.049,
      pan: -0.25,
      pan2: 0.35,
    }),
    noise('highpass', [3000, 1600], { at: 1.4, a: 0.15, d: 0.65, v: 0.012, pan: 0.4 }),
  ],
  dorf: (_env, _index, night) => [
    noise('bandpass', [night ? 320 : 570, 240], { q: 0.7, a: 0.6, h: 0.45, d: 1.4, v: 0.015 }),
    {
      at: 1.2,
      type: 'triangle',
      f: night ? 74 : 102,
      f2: night ? 67 : 83,
      filter: 'lowpass',
      fq: 560,
      a: 0.07,
      d: 0.3,
      v: night ? 0.009 : 0.016,
      am: { rate: 38, depth: 0.24 },
      pan: -0.3,
    },
  ],
  // Also the bed for a world that has none of its own.
  insel: (_env, _index, night) => [
    noise('bandpass', night ? [680, 390] : [1250, 850], {
      q: 0.45,
      a: 0.8,
      h: 0.6,
      d: 1.8,
      v: night ? 0.014 : 0.022,
      pan: -0.45,
      pan2: 0.4,
    }),
  ],
}

/**
 * Five drops 0.47 seconds apart, from 0.12 to 2 seconds, each brighter than the one before: 2300
 * up to 3540. They are panned -0.55, 0, 0.55, -0.55 and 0.
 */
const rain = (storm: boolean): NoteSpec[] =>
  [0, 1, 2, 3, 4].map(i =>
    noise('highpass', [2300 + 310 * i], {
      at: 0.12 + 0.47 * i,
      a: 0.009,
      d: i % 2 ? 0.21 : 0.12,
      v: storm ? 0.031 : 0.019,
      pan: ((i % 3) - 1) * 0.55,
    }),
  )

const air = (fq: number, v: number) => [
  noise('lowpass', [fq, 300], { at: 0.1, a: 0.5, h: 0.3, d: 1.6, v, pan: 0.35, pan2: -0.3 }),
]

const glitter = (fq: number) => [noise('bandpass', [fq, 550], { at: 0.7, q: 0.6, a: 0.4, d: 0.8, v: 0.009 })]

/**
 * Keyed by the weather type, so a new kind of weather does not compile until it has an entry here,
 * if only an empty one.
 */
const WEATHER: Record<SoundEnvironment['weather'], (index: number) => NoteSpec[]> = {
  sun: () => [],
  rain: () => rain(false),
  // Rain at a higher level, with one deep rumble from 0.8 seconds on.
  storm: () => [...rain(true), noise('lowpass', [170, 65], { at: 0.8, a: 0.12, h: 0.18, d: 1.25, v: 0.075 })],
  wind: () => air(1600, 0.045),
  cloud: () => air(750, 0.019),
  fog: () => air(330, 0.019),
  snow: () => glitter(2600),
  starsky: () => glitter(1100),
  rainbow: () => glitter(1800),
  // The bee of the day, even at night. It skips the multiples of three, on which the meadow and
  // the garden bring their own insects.
  heat: index => (index % 3 ? insectNotes(false, index, false) : []),
}

/** One breath of a world with its weather; they come one after another, and no two in a row are alike. */
export const worldNotes = (env: SoundEnvironment, index: number): NoteSpec[] => [
  ...(own(BEDS, env.world) ?? BEDS.insel)(env, index, env.phase === 'night'),
  ...(own(WEATHER, env.weather)?.(index) ?? []),
]

/** What is added where the garden is shown. */
export const gardenAir = (env: SoundEnvironment, index: number): NoteSpec[] => [
  noise('bandpass', [1250, 720], { at: 0.2, q: 0.6, a: 0.18, d: 0.65, v: 0.014, pan: 0.2 }),
  ...(isCalm(env) && index % 3 === 0 ? insectNotes(env.phase === 'night', index, true) : []),
]

/** A bird that lands, an animal that drinks. */
export function visibleWorldNotes(kind: string, world: string): NoteSpec[] {
  if (kind === 'bird') {
    // The whole call is scaled from this pitch. In 'dorf' the first note rises from 1800 to 2412
    // and the second falls from 2124 to 1638.
    const f = own({ dorf: 1800, bucht: 2100 }, world) ?? 2400
    return [
      { f, f2: 1.34 * f, a: 0.018, h: 0.035, d: 0.085, v: 0.013, pan: -0.45 },
      { at: 0.17, f: 1.18 * f, f2: 0.91 * f, a: 0.014, h: 0.025, d: 0.1, v: 0.009, pan: -0.45 },
    ]
  }
  // An unknown kind gives an empty list, not an error.
  if (kind !== 'sip') return []
  return [
    { f: 780, f2: 360, a: 0.004, d: 0.055, v: 0.013, pan: -0.4 },
    { at: 0.13, f: 630, f2: 310, a: 0.004, d: 0.045, v: 0.009, pan: -0.4 },
  ]
}
