/*
 * Builds the sounds of things such as wood, cloth or paper as lists of notes, without playing
 * them. A name picks a recipe, and the variant becomes both a pitch factor and the seed of the
 * noises. The recipe then mixes noises from `rustle` with tones it scales itself. Other cues use
 * these lists as they are or add notes of their own.
 */
import type { NoteSpec } from './notes'

/** A short noise in a narrow band. */
export const rustle =
  (scale: number, seed: number) =>
  (fq: number, d: number, v: number, at = 0, more: NoteSpec = {}): NoteSpec => ({
    noise: true,
    type: 'bandpass',
    fq: fq * scale,
    d,
    v,
    at,
    seed,
    ...more,
  })

type Rustle = ReturnType<typeof rustle>

/** The sounds of things: `n` makes the noises, `s` tunes the tones. */
const FOLEY = {
  // `n` scales the centre frequency but not what stands in the last argument: the sweep ends at
  // 2600 in every variant, while the tone moves at both ends.
  jump: (n, s) => [
    n(650, 0.19, 0.075, 0, { a: 0.025, fq2: 2600 }),
    n(3400, 0.08, 0.026, 0.04, { a: 0.012 }),
    { f: 125 * s, f2: 245 * s, a: 0.014, d: 0.17, v: 0.04 },
  ],
  // The last argument is spread over the defaults, so `type` here turns the narrow band into a
  // lowpass.
  land: (n, s) => [
    { f: 118 * s, f2: 54 * s, a: 0.004, d: 0.13, v: 0.1 },
    n(780, 0.075, 0.055, 0, { type: 'lowpass' }),
    n(1900, 0.045, 0.023, 0.055),
  ],
  paper: n => [
    n(2900, 0.042, 0.042, 0, { a: 0.007, fq2: 4100, q: 0.6 }),
    n(3700, 0.072, 0.052, 0.045, { a: 0.013, fq2: 1700, q: 0.45 }),
    n(2000, 0.034, 0.027, 0.12, { a: 0.005 }),
  ],
  wood: (n, s) => [
    { type: 'triangle', f: 178 * s, f2: 91 * s, a: 0.002, d: 0.115, v: 0.075 },
    n(1900, 0.026, 0.085),
    { at: 0.022, f: 331 * s, f2: 260 * s, d: 0.055, v: 0.018 },
  ],
  cloth: n => [n(1100, 0.16, 0.05, 0, { a: 0.024, fq2: 600, q: 0.5 }), n(2800, 0.045, 0.018, 0.09)],
  step: (n, s) => [
    n(1000, 0.055, 0.049, 0, { type: 'lowpass' }),
    { f: 138 * s, f2: 85 * s, d: 0.055, v: 0.035 },
  ],
  catch: (n, s) => [
    { f: 530 * s, f2: 150 * s, a: 0.003, d: 0.09, v: 0.06 },
    n(1550, 0.046, 0.033, 0.014),
    n(3300, 0.025, 0.012, 0.06),
  ],
  squeak: (n, s) => [
    { type: 'triangle', f: 690 * s, f2: 1040 * s, filter: 'lowpass', fq: 1800, a: 0.012, d: 0.07, v: 0.052 },
    { at: 0.058, f: 900 * s, f2: 560 * s, a: 0.006, d: 0.085, v: 0.044 },
    n(2500, 0.022, 0.015),
  ],
  // The position moves from -0.15 to 0.15 while the band rises, so the noise passes by.
  throw: n => [
    n(800, 0.23, 0.074, 0, { a: 0.035, fq2: 3400, pan: -0.15, pan2: 0.15 }),
    n(4600, 0.07, 0.022, 0.055),
  ],
  invalid: (n, s) => [
    n(530, 0.085, 0.045, 0, { type: 'lowpass' }),
    n(1600, 0.045, 0.025, 0.075),
    { type: 'triangle', f: 105 * s, f2: 65 * s, d: 0.085, v: 0.032 },
  ],
  sparkle: (n, s) => [
    { f: 1327 * s, f2: 1769 * s, a: 0.005, d: 0.11, v: 0.032 },
    { at: 0.045, f: 2351 * s, f2: 2033 * s, a: 0.003, d: 0.16, v: 0.018 },
    n(5200, 0.065, 0.013, 0.02),
  ],
  tick: n => [n(1250, 0.065, 0.038, 0, { a: 0.006 })],
} satisfies Record<string, (n: Rustle, s: number) => NoteSpec[]>

export type FoleyId = keyof typeof FOLEY

/** The sound of a thing; variants lie a little higher or lower. */
export function foley(name: string, variant = 0): NoteSpec[] {
  // Each variant shifts by 3.5 percent: -2 gives 0.93 and 2 gives 1.07. Far below zero the factor
  // would reach zero, so variants should stay small.
  const scale = 1 + 0.035 * variant
  // An unknown name sounds as `tick`; the own-key check keeps inherited names from being called as
  // recipes.
  const make: (n: Rustle, s: number) => NoteSpec[] = Object.hasOwn(FOLEY, name)
    ? FOLEY[name as FoleyId]
    : FOLEY.tick
  return make(rustle(scale, variant), scale)
}
