/*
 * Turns a moment of a fight and an element into notes and plays them on the combat channel. A cue
 * counts how often its pair of kind and element was asked for and derives a small variant from
 * that. Variant and element together give one tuning, from which the recipe for the kind builds
 * its noises and tones. The music is lowered once the cue has really played. The counts live as
 * long as the page and are shared by all fights.
 */
import { own } from '../core/numbers'
import type { ElementId } from '../games/combat/kernel'
import { duckMusic, soundGraph } from './engine'
import { foley, rustle } from './foley'
import { frequency, type NoteSpec } from './notes'

/** How each element is tuned, and its waveform. */
const ELEMENTS: Record<ElementId, { shift: number; wave: OscillatorType }> = {
  blatt: { shift: 0, wave: 'triangle' },
  welle: { shift: 3, wave: 'sine' },
  glut: { shift: -3, wave: 'sawtooth' },
  licht: { shift: 7, wave: 'triangle' },
  schatten: { shift: -7, wave: 'square' },
}

/**
 * `s` and `shift` carry the same offset in two forms: recipes that work in hertz multiply by `s`,
 * while `win` adds `shift` to note numbers.
 */
interface Tuning {
  /** Makes the noises. */
  n: ReturnType<typeof rustle>
  /** Tunes the tones. */
  s: number
  type: OscillatorType
  /** In semitones. */
  shift: number
}

/**
 * Shared by `heavy` and `critical`, which differ in the first noise and in the pitch, length and
 * level of the body. `n` scales its centre frequency itself but passes `fq2` on as given, so a
 * sweep that should follow the tuning has to multiply its end by `s` here.
 */
const heavy = ({ n, s }: Tuning, [fq, v]: [number, number], f: number, d: number, loud: number) => [
  n(fq, 0.065, v, 0, { fq2: 550 * s }),
  { f: f * s, f2: 39 * s, a: 0.003, d, v: loud },
  n(340, 0.24, 0.045, 0.035, { type: 'lowpass' }),
  n(4100, 0.035, 0.037, 0.012),
]

const COMBAT = {
  windup: ({ n, s, type }) => [
    n(450, 0.25, 0.075, 0, { a: 0.025, fq2: 2500 * s, q: 0.65 }),
    { at: 0.012, type, f: 92 * s, f2: 285 * s, filter: 'lowpass', fq: 750, a: 0.015, d: 0.19, v: 0.035 },
    n(3700, 0.06, 0.025, 0.075),
  ],
  light: ({ n, s }) => [
    n(1900, 0.045, 0.075, 0, { fq2: 650 * s }),
    { f: 170 * s, f2: 69 * s, a: 0.003, d: 0.125, v: 0.09 },
  ],
  heavy: tuning => heavy(tuning, [1500, 0.095], 94, 0.25, 0.135),
  critical: tuning => heavy(tuning, [2300, 0.12], 115, 0.32, 0.16),
  block: ({ n, s }) => [
    n(2800, 0.032, 0.075),
    { type: 'triangle', f: 530 * s, f2: 475 * s, a: 0.002, d: 0.14, v: 0.048 },
    { at: 0.018, f: 1141 * s, f2: 1037 * s, d: 0.08, v: 0.023 },
  ],
  heal: ({ n, s }) => [
    n(2500, 0.4, 0.019, 0, { a: 0.12, fq2: 4700 * s }),
    {
      f: 440 * s,
      f2: 610 * s,
      a: 0.065,
      h: 0.09,
      d: 0.38,
      v: 0.043,
      am: { rate: 7, depth: 0.22 },
      vibrato: { rate: 5, depth: 5 },
    },
    { at: 0.09, f: 1173 * s, f2: 1451 * s, a: 0.04, d: 0.37, v: 0.024 },
    { at: 0.17, f: 2017 * s, f2: 2239 * s, a: 0.025, d: 0.31, v: 0.013 },
  ],
  status: ({ n, s, type }) => [
    {
      type,
      f: 275 * s,
      f2: 221 * s,
      filter: 'bandpass',
      fq: 950 * s,
      q: 1.1,
      a: 0.03,
      h: 0.04,
      d: 0.27,
      v: 0.052,
      am: { rate: 18, depth: 0.38 },
      vibrato: { rate: 11, depth: 17 },
    },
    n(1400, 0.29, 0.027, 0.04, { a: 0.04, fq2: 500 * s }),
    { at: 0.16, f: 1517 * s, f2: 697 * s, a: 0.008, d: 0.16, v: 0.02 },
  ],
  lose: ({ n, s }) => [
    n(450, 0.3, 0.036, 0, { type: 'lowpass', fq2: 120 }),
    { f: 180 * s, f2: 55 * s, a: 0.014, d: 0.42, v: 0.055 },
  ],
  // Three rising notes at 0, 0.075 and 0.15 seconds, of which the last rings for 0.4.
  win: ({ type, shift }) =>
    [0, 4, 7].map((step, i) => ({
      at: 0.075 * i,
      type,
      f: frequency(72 + shift + step),
      d: i === 2 ? 0.4 : 0.13,
      v: 0.1,
    })),
} satisfies Record<string, (tuning: Tuning) => NoteSpec[]>

export type CombatCueId = keyof typeof COMBAT
export const COMBAT_CUES = Object.keys(COMBAT) as CombatCueId[]

export function combatNotes(kind: string, element: string, variant = 0): NoteSpec[] {
  // An own-key check, so that an inherited name such as `toString` also ends in the dull `invalid`
  // sound and is not called as a recipe.
  if (!Object.hasOwn(COMBAT, kind)) return foley('invalid')
  const { shift, wave: type } = own(ELEMENTS, element) ?? ELEMENTS.blatt
  // Twenty-four steps make an octave, so `s` moves half as far as `shift` says: `licht` with
  // variant 0 has shift 7 and s of about 1.22, which is 3.5 semitones.
  const s = 2 ** ((shift + variant) / 24)
  const make: (tuning: Tuning) => NoteSpec[] = COMBAT[kind as CombatCueId]
  return make({ n: rustle(s, variant + shift), s, type, shift: shift + variant })
}

/** How often each cue was heard: no two blows in a row sound the same. */
const heard = new Map<string, number>()

/** A moment of a fight, in the voice of an element; the music makes room. */
export function combatCue(kind: CombatCueId, element: ElementId): number | false {
  const graph = soundGraph()
  if (!graph) return false
  const key = `${kind}:${element}`
  const before = heard.get(key) ?? 0
  heard.set(key, before + 1)
  // The variant runs -1, 0, 1 and then starts over: the fourth time, `before` is 3 and gives -1
  // again.
  const played = graph.cue('combat', `c:${key}`, combatNotes(kind, element, (before % 3) - 1))
  if (played) duckMusic(0.45, 0, 0.28)
  return played
}

/** Drawing back for a blow, the blow itself, and a fighter that falls. */
export const swoosh2 = (element: ElementId) => combatCue('windup', element)
export const thud = (element: ElementId, kind: 'light' | 'heavy' | 'critical' = 'heavy') =>
  combatCue(kind, element)
export const faint = (element: ElementId) => combatCue('lose', element)
