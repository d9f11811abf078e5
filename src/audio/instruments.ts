/*
 * Turns an instrument name, a MIDI pitch and a length in seconds into the note specs that together
 * make one sound. A preset layers one or two specs, and the lookup at the end picks it and fills
 * in a missing or zero length. Nothing is played here, and no spec carries a start time.
 */
import { frequency, type NoteSpec } from './notes'

/**
 * The factor multiplies hertz, not semitones: 2 is an octave up, 0.5 an octave down, so high(69,
 * 2) gives 880.
 */
const high = (midi: number, factor = 1) => frequency(midi) * factor

type Preset = (midi: number, duration: number) => NoteSpec[]

const pluck: Preset = midi => [{ type: 'square', f: high(midi), d: 0.13, v: 0.045 }]
/**
 * Attack and decay are shares that add up to the whole length, so both layers end together: a
 * length of 2 rises for 0.44 and falls for 1.56.
 */
const strings: Preset = (midi, long) => [
  { f: high(midi), a: 0.22 * long, d: 0.78 * long, v: 0.035 },
  { type: 'triangle', f: high(midi, 1.498), a: 0.2 * long, d: 0.8 * long, v: 0.015 },
]
const bell: Preset = midi => [
  { f: high(midi), d: 0.72, v: 0.075 },
  { f: high(midi, 2.76), d: 0.21, v: 0.016 },
]

/**
 * Checked with satisfies instead of annotated, so the exact keys survive for InstrumentId.
 */
const INSTRUMENTS = {
  hat: () => [{ noise: true, type: 'highpass', fq: 5400, d: 0.025, v: 0.025 }],
  bass: midi => [{ f: high(midi), d: 0.38, v: 0.11 }],
  pluck,
  pulse: pluck,
  strings,
  pad: strings,
  flute: (midi, long) => [
    { f: high(midi), a: 0.04, d: long, v: 0.085 },
    { f: high(midi, 2), a: 0.03, d: 0.6 * long, v: 0.012 },
  ],
  brass: (midi, long) => [
    { type: 'triangle', f: high(midi), a: 0.045, d: 0.7 * long, v: 0.075 },
    { f: high(midi, 0.5), a: 0.03, d: long, v: 0.035 },
  ],
  bell,
  box: bell,
  harp: midi => [
    { type: 'triangle', f: high(midi), d: 0.56, v: 0.085 },
    { f: high(midi, 2), d: 0.14, v: 0.024 },
  ],
  wood: midi => [
    { type: 'triangle', f: high(midi), d: 0.22, v: 0.075 },
    { f: high(midi, 4), d: 0.07, v: 0.014 },
  ],
} satisfies Record<string, Preset>

export type InstrumentId = keyof typeof INSTRUMENTS

/** The notes that make one sound of an instrument; what nobody knows is made of wood. */
export const instrument = (kind: string, midi: number, duration?: number): NoteSpec[] =>
  ((Object.hasOwn(INSTRUMENTS, kind) ? INSTRUMENTS[kind as InstrumentId] : INSTRUMENTS.wood) as Preset)(
    midi,
    duration || 0.3,
  )
