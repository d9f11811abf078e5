/*
 * Holds the short effects as a table and decides at the moment of playing which voice each one
 * gets. The same name may sound soft at home, become a minigame cue in a game or a combat cue in a
 * fight; where none of these applies, its own notes are played. The open run, the depths and the
 * active pet are read afresh on each call, so callers just name the effect and need not know where
 * the player is.
 */
import { own } from '../core/numbers'
import { op } from '../core/seams'
import { petEl } from '../games/combat/kernel'
import { activePet } from '../state/game-state'
import { type CombatCueId, combatCue } from './combat-cues'
import { resume, soundGraph } from './engine'
import { type CueOptions, type GameCueKind, minigameCue } from './game-cues'
import { audioState } from './levels'
import type { NoteSpec } from './notes'
import { inTheDepths, openRun } from './surroundings'
import { GAME_SCORES } from './tracks'
import { anyOf } from './voices'

/**
 * The optional fields are alternatives to `notes`, and `sfx` tries them in the order `soft`,
 * `fight`, `game`. An entry without a fitting one falls back to `notes`.
 */
interface Effect {
  /**
   * A function and not a list, so that `eat` and `rainstart` draw new pitches each time they are
   * heard.
   */
  notes: () => NoteSpec[]
  /** Whether the pet makes this sound. */
  pet?: true
  /** What it becomes in a minigame, where every game has sounds of its own. */
  game?: GameCueKind
  /** What it becomes in a fight. */
  fight?: CombatCueId
  /** How it sounds outside of games, where it is heard all day: pitch, decay and level of each note. */
  soft?: [f: number, d: number, v: number][]
}

/** Notes one after another, `step` seconds apart; the last may ring on. */
const run = (pitches: number[], step: number, note: NoteSpec, last = note.d): NoteSpec[] =>
  pitches.map((f, i) => ({ ...note, at: step * i, f, d: i === pitches.length - 1 ? last : note.d }))

/**
 * With `noise` set, `type` names the filter; in a tone the same field names the waveform.
 */
const hiss = (type: BiquadFilterType, fq: number, d: number, v: number, at = 0): NoteSpec => ({
  noise: true,
  type,
  fq,
  d,
  v,
  at,
})

/**
 * Evenly spaced numbers, used for pitches as well as for start times: `steps(400, 140, 8)` runs
 * from 400 to 1380.
 */
const steps = (first: number, step: number, count: number) =>
  Array.from({ length: count }, (_, i) => first + step * i)

const EFFECTS = {
  pop: {
    notes: () => [{ f: 520, f2: 760, d: 0.09, v: 0.18 }],
    game: 'action',
    soft: [
      [523, 0.1, 0.04],
      [784, 0.13, 0.025],
    ],
  },
  click: {
    notes: () => [{ type: 'triangle', f: 340, f2: 300, d: 0.05, v: 0.12 }],
    game: 'action',
    soft: [[784, 0.06, 0.028]],
  },
  coin: {
    // The second note starts at 0.08, just before the first ends at 0.09, and rings for 0.22
    // instead.
    notes: () => run([1046, 1568], 0.08, { type: 'triangle', d: 0.09, v: 0.16 }, 0.22),
    game: 'action',
  },
  buy: {
    notes: () => run([660, 830, 1046], 0.07, { type: 'triangle', d: 0.12, v: 0.15 }),
    soft: [
      [523, 0.13, 0.035],
      [659, 0.16, 0.03],
      [784, 0.2, 0.026],
    ],
  },
  eat: {
    // Three bites, each a dull noise with a falling tone at the same moment; the pitch is drawn
    // anew for every bite.
    notes: () =>
      [0, 0.14, 0.28].flatMap(at => [
        hiss('lowpass', 900, 0.07, 0.12, at),
        { at, type: 'triangle', f: anyOf(300, 420), f2: 200, d: 0.08, v: 0.1 },
      ]),
    pet: true,
  },
  purr: {
    // Nine pulses of 0.05 seconds start 0.055 apart, so a tiny gap stays between them and they
    // flutter instead of blending into one tone.
    notes: () => run([95, 109, 95, 109, 95, 109, 95, 109, 95], 0.055, { d: 0.05, v: 0.12 }),
    pet: true,
  },
  squeak: {
    notes: () => [{ type: 'triangle', f: 880, f2: 1400, a: 0.01, d: 0.12, v: 0.2 }],
    pet: true,
    game: 'action',
  },
  giggle: {
    // `run` copies the same note for each pitch, so a glide that depends on the pitch has to be
    // added afterwards: 900 rises to 1080, 1200 to 1440.
    notes: () =>
      run([900, 1100, 950, 1200], 0.09, { type: 'triangle', d: 0.07, v: 0.14 }).map(note => ({
        ...note,
        f2: 1.2 * note.f!,
      })),
    pet: true,
  },
  sad: {
    notes: () => [{ f: 520, f2: 260, a: 0.02, d: 0.5, v: 0.16 }],
    pet: true,
    game: 'error',
    fight: 'lose',
  },
  cough: {
    notes: () => [hiss('lowpass', 700, 0.12, 0.2), hiss('lowpass', 600, 0.12, 0.18, 0.18)],
    pet: true,
  },
  snore: { notes: () => [{ f: 110, f2: 70, a: 0.15, d: 0.5, v: 0.1 }], pet: true },
  crack: {
    notes: () => [hiss('highpass', 2600, 0.05, 0.25), { type: 'square', f: 200, f2: 120, d: 0.05, v: 0.08 }],
    pet: true,
  },
  // From inside a shell: short and dull, with a little of the shell's own ring
  knock: {
    notes: () => [
      { f: 430, f2: 250, a: 0.002, d: 0.075, v: 0.075 },
      { type: 'triangle', f: 980, f2: 760, a: 0.001, d: 0.028, v: 0.018 },
      hiss('bandpass', 1500, 0.018, 0.05),
    ],
    pet: true,
  },
  fanfare: {
    notes: () => run([523, 659, 784, 1046], 0.11, { type: 'triangle', d: 0.14, v: 0.18 }, 0.5),
    game: 'result',
    fight: 'win',
  },
  evo: {
    // The eighth step of the climb starts at 0.49 seconds, and the long closing note follows at
    // 0.6, above the 1380 Hz reached so far.
    notes: () => [
      ...run(steps(400, 140, 8), 0.07, { d: 0.15, v: 0.12 }),
      { at: 0.6, type: 'triangle', f: 1568, d: 0.6, v: 0.2 },
    ],
    pet: true,
  },
  win: {
    notes: () => run([784, 988, 1175, 1568], 0.1, { type: 'triangle', d: 0.13, v: 0.17 }, 0.45),
    game: 'result',
    fight: 'win',
  },
  lose: {
    notes: () => run([400, 350, 300, 250], 0.14, { d: 0.16, v: 0.13 }),
    game: 'error',
    fight: 'lose',
  },
  catch: { notes: () => [{ type: 'triangle', f: 700, f2: 1000, d: 0.07, v: 0.14 }], game: 'action' },
  bad: {
    notes: () => [{ type: 'square', f: 220, f2: 140, d: 0.18, v: 0.1 }, hiss('lowpass', 400, 0.1, 0.1)],
    game: 'error',
    soft: [
      [294, 0.13, 0.032],
      [262, 0.17, 0.024],
    ],
  },
  jump: {
    notes: () => [{ f: 380, f2: 700, d: 0.12, v: 0.14 }],
    game: 'action',
    soft: [
      [392, 0.09, 0.035],
      [523, 0.12, 0.027],
    ],
  },
  // A game's own sound outside of games, and only there
  land: { notes: () => [], game: 'action', soft: [[196, 0.09, 0.035]] },
  shuffle: { notes: () => [], game: 'action' },
  pad0: { notes: () => [{ type: 'triangle', f: 392, d: 0.32, v: 0.2 }] },
  pad1: { notes: () => [{ type: 'triangle', f: 523, d: 0.32, v: 0.2 }] },
  pad2: { notes: () => [{ type: 'triangle', f: 659, d: 0.32, v: 0.2 }] },
  pad3: { notes: () => [{ type: 'triangle', f: 784, d: 0.32, v: 0.2 }] },
  plop: { notes: () => [{ f: 260, f2: 120, d: 0.14, v: 0.2 }], game: 'action' },
  clean: {
    notes: () => [
      ...run(steps(1200, 250, 4), 0.06, { d: 0.09, v: 0.09 }),
      hiss('highpass', 3000, 0.25, 0.05),
    ],
    pet: true,
  },
  sparkle: { notes: () => run(steps(1400, 300, 3), 0.05, { d: 0.12, v: 0.1 }), game: 'action' },
  levelup: { notes: () => run([523, 659, 784, 880, 1046], 0.08, { type: 'triangle', d: 0.14, v: 0.16 }) },
  star: {
    notes: () => [
      { f: 1318, d: 0.4, v: 0.15 },
      { at: 0.1, f: 1975, d: 0.5, v: 0.12 },
    ],
    game: 'action',
  },
  whoosh: { notes: () => [hiss('lowpass', 900, 0.25, 0.1)], game: 'action' },
  tick: { notes: () => [{ f: 900, d: 0.03, v: 0.08 }] },
  grim: {
    notes: () => [
      { type: 'sawtooth', f: 180, f2: 120, a: 0.05, d: 0.7, v: 0.07 },
      { at: 0.2, f: 150, f2: 100, a: 0.05, d: 0.8, v: 0.08 },
    ],
    pet: true,
  },
  critpop: {
    notes: () => [
      { type: 'square', f: 1200, f2: 1900, a: 0.004, d: 0.09, v: 0.2 },
      { at: 0.05, type: 'triangle', f: 1600, f2: 2200, d: 0.14, v: 0.16 },
    ],
  },
  thunder: {
    notes: () => [
      hiss('lowpass', 220, 0.35, 0.22),
      { type: 'sawtooth', f: 90, f2: 45, d: 0.4, v: 0.16 },
      { at: 0.05, f: 65, f2: 35, a: 0.01, d: 0.5, v: 0.12 },
    ],
  },
  rainstart: {
    // Here `steps` gives times: six drops from 0 to 0.3 seconds, each with its own pitch around
    // 3200 Hz.
    notes: () =>
      steps(0, 0.06, 6).map(at => hiss('bandpass', 3200 + Math.round(anyOf(-400, 400)), 0.05, 0.06, at)),
  },
  windgust: {
    notes: () => [{ f: 600, f2: 200, a: 0.02, d: 0.4, v: 0.12 }, hiss('lowpass', 1400, 0.3, 0.07, 0.05)],
  },
  snowchime: {
    notes: () => run([1568, 1760, 1976, 2349, 2637], 0.065, { type: 'triangle', a: 0.004, d: 0.2, v: 0.09 }),
  },
} satisfies Record<string, Effect>

/**
 * `satisfies` checks every entry but keeps the exact keys, so this is a union of the names and not
 * just `string`. The optional fields are missing from some entries' types, which is why
 * `softNotes` and `sfx` widen an entry to `Effect`.
 */
export type EffectId = keyof typeof EFFECTS

/**
 * The plain notes, whatever place the player is in; the routing of `sfx` is not applied.
 */
export const effectNotes = (id: EffectId): NoteSpec[] => EFFECTS[id].notes()

/** How some effects sound at home, where they are heard all day. */
export const softNotes = (id: EffectId): NoteSpec[] =>
  ((EFFECTS[id] as Effect).soft ?? []).map(([f, d, v], i) => ({
    at: 0.03 * i,
    type: 'triangle',
    f,
    a: 0.006,
    d,
    v,
  }))

export const EFFECT_IDS = Object.keys(EFFECTS) as EffectId[]

const elementOfPet = () => petEl(activePet()?.species)

/**
 * Plays a short effect: softly at home, in the voice of the game during a game, in that of the pet's element
 * during a fight. An unknown name plays nothing.
 */
export const sfx = op((id: EffectId, options?: CueOptions): number | false | undefined => {
  const effect: Effect | undefined = own(EFFECTS, id)
  // The graph is asked for after the name and the setting are checked, so an unknown effect or
  // switched-off sound does not create an audio context.
  const graph = effect && audioState().on ? soundGraph() : null
  if (!effect || !graph || graph.isPaused()) return
  resume()
  const game = openRun()?.id
  // Without a game the soft form wins. No entry has both `soft` and `fight`; one that had both
  // would sound soft in the depths whenever no run is open there.
  if (!game && effect.soft) return graph.cue('ui', `p007-${id}`, softNotes(id))
  const isFight = game === 'arena' || inTheDepths()
  // In a fight the `game` field is passed over: `win` becomes the combat cue, while `coin`, which
  // has no `fight`, keeps its own two notes.
  if (isFight && effect.fight) return combatCue(effect.fight, elementOfPet())
  // The effect's name goes along as the action, so `jump` or `whoosh` can pick a fitting sound. A
  // game without a score falls through to the plain notes, since `minigameCue` would have none for
  // it.
  if (!isFight && effect.game && own(GAME_SCORES, game)) return minigameCue(game!, effect.game, id, options)
  // One seed per playing, shared by all notes of the effect.
  const seed = graph.unique()
  const notes = effect.notes().map(note => ({ ...note, seed }))
  graph.cue(effect.pet ? 'pet' : 'ui', id, notes)
})

/** How a game ends: `win` is absent where one plays alone. */
export function gameEnd(id: string, win?: boolean): void {
  // Compared with `false` on purpose: an absent `win` counts as a result and not as an error.
  minigameCue(id, win === false ? 'error' : 'result')
  // The arena gets its combat cue on top of the minigame cue.
  if (id === 'arena') combatCue(win === false ? 'lose' : 'win', elementOfPet())
}
