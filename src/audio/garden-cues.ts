/*
 * Gives work in the garden its sounds: a kind picks a recipe, the recipe returns fresh notes, and
 * the cue plays them on the garden channel. Some recipes are borrowed from the general sounds of
 * things or extend them. When a cue has played, the music is lowered for a moment, except for
 * wind.
 */
import { duckMusic, soundGraph } from './engine'
import { foley } from './foley'
import type { NoteSpec } from './notes'

const noise = (type: BiquadFilterType, fq: number, rest: NoteSpec): NoteSpec => ({
  noise: true,
  type,
  fq,
  ...rest,
})

const GARDEN = {
  // A dull thump, then four grains 0.037 seconds apart that get higher and quieter: from 650 Hz at
  // 0.028 to 1640 Hz at 0.016.
  plant: () => [
    noise('lowpass', 460, { d: 0.085, v: 0.058 }),
    ...[0, 1, 2, 3].map(i =>
      noise('bandpass', 650 + 330 * i, {
        at: 0.045 + 0.037 * i,
        q: 0.65,
        d: 0.042,
        v: 0.028 - 0.004 * i,
        seed: i,
      }),
    ),
  ],
  // Two long noises make the stream; three falling blips follow at 0.16, 0.26 and 0.36 seconds,
  // starting at 610, 525 and 440 Hz.
  water: () => [
    noise('bandpass', 1800, {
      fq2: 900,
      q: 0.5,
      a: 0.065,
      h: 0.16,
      d: 0.35,
      v: 0.075,
      am: { rate: 31, depth: 0.25 },
    }),
    noise('highpass', 3500, { at: 0.08, a: 0.025, h: 0.12, d: 0.23, v: 0.018 }),
    ...[0, 1, 2].map(i => ({
      at: 0.16 + 0.1 * i,
      f: 610 - 85 * i,
      f2: 220 - 18 * i,
      a: 0.004,
      d: 0.045,
      v: 0.017,
    })),
  ],
  moist: () => [
    { f: 760, f2: 260, a: 0.002, d: 0.07, v: 0.037 },
    noise('bandpass', 2500, { at: 0.018, d: 0.043, v: 0.028 }),
  ],
  // The borrowed sparkle comes 0.03 seconds later and at 65 percent, behind the short noise. Its
  // first note has no `at`, hence the fallback to 0; `v!` relies on every sparkle note having a
  // level.
  ripe: () => [
    noise('highpass', 2200, { d: 0.023, v: 0.04 }),
    ...foley('sparkle').map(note => ({ ...note, v: note.v! * 0.65, at: (note.at ?? 0) + 0.03 })),
  ],
  harvest: () => [
    noise('bandpass', 2200, { fq2: 760, q: 0.65, a: 0.015, d: 0.14, v: 0.065 }),
    noise('highpass', 3200, { at: 0.11, d: 0.028, v: 0.05 }),
    { at: 0.14, type: 'triangle', f: 154, f2: 80, a: 0.003, d: 0.13, v: 0.06 },
  ],
  place: () => foley('wood'),
  invalid: () => foley('invalid'),
  undo: () => [
    noise('bandpass', 600, { fq2: 2400, a: 0.09, d: 0.06, v: 0.055 }),
    noise('lowpass', 700, { at: 0.13, d: 0.045, v: 0.033 }),
  ],
  pickup: () => [...foley('cloth'), noise('lowpass', 500, { at: 0.12, d: 0.05, v: 0.032 })],
  wind: () => [
    noise('lowpass', 1500, { fq2: 430, a: 0.25, h: 0.15, d: 0.65, v: 0.036, pan: -0.3, pan2: 0.4 }),
  ],
} satisfies Record<string, () => NoteSpec[]>

export type GardenCueId = keyof typeof GARDEN
export const GARDEN_CUES = Object.keys(GARDEN) as GardenCueId[]

/**
 * An unknown kind sounds like wood, the same as `place`.
 */
export const gardenNotes = (kind: string): NoteSpec[] =>
  Object.hasOwn(GARDEN, kind) ? GARDEN[kind as GardenCueId]() : foley('wood')

/** What a hand in the garden or at a decoration sounds like; the music makes room for it. */
export function gardenCue(kind: GardenCueId): number | false {
  const played = soundGraph()?.cue('garden', `g:${kind}`, gardenNotes(kind)) ?? false
  // The music drops to 30 percent of its level, is held until 0.335 seconds and is back at 0.685.
  if (played && kind !== 'wind') duckMusic(0.3, 0.335, 0.685)
  return played
}
