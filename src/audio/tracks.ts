/*
 * Holds the music as data and turns it into tracks the sequencer can repeat. A world profile or a
 * game's row gives a root, a tempo and a short motif; worldTrack and gameTrack spread that over 16
 * beats as a flat list of events, and commonGameTrack does the same from two fixed lines of notes.
 * Nothing is played or remembered here: each call builds a new track from the tables.
 */
import { own } from '../core/numbers'
import type { InstrumentId } from './instruments'

/** Where in beats, what plays, which note (0 for none), and how many seconds it lasts. */
export type TrackEvent = [beat: number, instrument: InstrumentId, midi: number, seconds?: number]

/** Music that repeats after `len` beats. */
export interface MusicTrack {
  /**
   * May be a fraction. The sequencer derives its half beat from it: at 120 that is 0.25 seconds.
   */
  bpm: number
  /**
   * The sequencer wraps its beat count at this length, so with 16 the last half beat starts at
   * 15.5 and an event at 16 or later would not sound.
   */
  len: number
  /**
   * Needs no sorting, since the whole list is searched for every half beat.
   */
  ev: TrackEvent[]
  /** The kind of game that a game's track belongs to. */
  group?: GameGroup
}

interface WorldProfile {
  root: number
  bpm: number
  /** The scale, in semitones above the root. */
  mode: number[]
  instrument: InstrumentId
  /** Steps of the scale. */
  phrase: number[]
  /** Its German name. */
  de: string
}

export const WORLD_PROFILES: Record<string, WorldProfile> = {
  meadow: {
    root: 60,
    bpm: 82,
    mode: [0, 2, 4, 7, 9],
    instrument: 'wood',
    phrase: [0, 2, 4, 2, 1, 3, 2, 0],
    de: 'Wiesenholz',
  },
  lichtung: {
    root: 55,
    bpm: 68,
    mode: [0, 3, 5, 7, 10],
    instrument: 'flute',
    phrase: [0, 3, 1, 4, 2, 1, 3, 0],
    de: 'Waldnebel',
  },
  bucht: {
    root: 62,
    bpm: 76,
    mode: [0, 2, 5, 7, 9],
    instrument: 'harp',
    phrase: [0, 1, 3, 4, 3, 1, 2, 0],
    de: 'Wellenharfe',
  },
  dorf: {
    root: 57,
    bpm: 88,
    mode: [0, 2, 4, 7, 11],
    instrument: 'brass',
    phrase: [0, 2, 1, 4, 2, 3, 1, 0],
    de: 'Messingstube',
  },
  insel: {
    root: 65,
    bpm: 72,
    mode: [0, 4, 5, 7, 9],
    instrument: 'bell',
    phrase: [0, 4, 3, 1, 2, 4, 1, 0],
    de: 'Wolkenchor',
  },
}

/**
 * The group shapes a game's track: 'listen' thins it out, others choose the lead or add hats. A
 * group without a rule of its own gets a wooden lead over a bass.
 */
export type GameGroup =
  | 'aim'
  | 'answer'
  | 'catch'
  | 'combat'
  | 'duel'
  | 'float'
  | 'listen'
  | 'pair'
  | 'path'
  | 'rise'
  | 'run'
  | 'shuffle'
  | 'stack'
  | 'tap'

interface GameScore {
  group: GameGroup
  root: number
  bpm: number
  /** Four notes in semitones above the root, and where they stand in a bar of four beats. */
  melody: number[]
  /**
   * Pairs with `melody` by index, so both need the same length. Offsets off the half-beat grid are
   * fine: 0.75 is found in the half beat from 0.5 and sounds a quarter beat into it.
   */
  at: number[]
}

type ScoreRow = [id: string, group: GameGroup, root: number, bpm: number, melody: number[], at: number[]]

const GAMES: ScoreRow[] = [
  ['petpong', 'duel', 60, 108, [0, 7, 4, 7], [0, 0.5, 2, 2.5]],
  ['bombengarten', 'combat', 57, 114, [0, 4, 7, 2], [0, 0.75, 1.5, 3]],
  ['pfotenflitz', 'run', 62, 128, [0, 4, 7, 9], [0, 0.5, 2, 2.5]],
  ['pfotenschlange', 'path', 65, 102, [0, 2, 4, 7], [0, 1, 2, 3]],
  ['fruit', 'catch', 60, 112, [7, 4, 2, 0], [0, 0.5, 1.5, 3]],
  ['bubble', 'float', 67, 94, [0, 7, 4, 12], [0, 1.5, 2.5, 3.5]],
  ['memory', 'pair', 62, 84, [0, 4, 0, 7], [0, 0.5, 2, 2.5]],
  ['simon', 'listen', 60, 76, [0, 4, 7, 4], [0, 1, 2, 3]],
  ['boop', 'tap', 57, 116, [0, 12, 7, 12], [0, 0.75, 2, 2.75]],
  ['lr', 'answer', 59, 92, [0, 5, 7, 2], [0, 1, 2, 3.5]],
  ['duel', 'duel', 50, 110, [0, 7, 3, 10], [0, 0.75, 2, 2.75]],
  ['arena', 'combat', 45, 104, [0, 0, 7, 3], [0, 0.5, 2, 3]],
  ['c4', 'stack', 60, 88, [0, 4, 7, 12], [0, 1, 2, 3]],
  ['race', 'run', 48, 138, [0, 7, 0, 10], [0, 0.5, 2, 2.5]],
  ['cards', 'shuffle', 64, 102, [0, 3, 7, 2], [0, 0.75, 1.5, 3]],
  ['starchain', 'listen', 69, 72, [0, 2, 7, 9], [0, 1, 2, 3]],
  ['cloudtandem', 'run', 55, 124, [0, 7, 5, 12], [0, 1, 2, 2.5]],
  ['harvest2', 'catch', 62, 108, [7, 2, 9, 0], [0, 1, 2, 3]],
  ['fangduell', 'catch', 65, 120, [12, 7, 4, 0], [0, 0.5, 2, 3.5]],
  ['pairs2', 'pair', 57, 90, [0, 3, 0, 8], [0, 0.5, 2, 2.5]],
  ['wurfbude', 'aim', 60, 96, [0, 2, 4, 7], [0, 1.5, 2.5, 3]],
  ['turmbau', 'stack', 55, 118, [0, 5, 9, 12], [0, 0.75, 2, 3]],
  ['boop2', 'tap', 62, 122, [0, 7, 12, 7], [0, 1, 2, 2.75]],
  ['lr2', 'answer', 64, 94, [0, 7, 5, 2], [0, 0.75, 2, 3]],
  ['pfotenlotse', 'path', 60, 90, [0, 2, 4, 5], [0, 1, 2.5, 3]],
  ['kuschelordnung', 'pair', 65, 80, [0, 7, 0, 4], [0, 0.75, 2, 2.75]],
  ['gluehwuermchentakt', 'listen', 72, 84, [0, 7, 4, 9], [0, 1, 2, 3]],
  ['pfotenaufstieg', 'rise', 57, 128, [0, 4, 7, 12], [0, 0.5, 2, 3]],
]

/**
 * Keyed by id, so a second row with the same id would replace the first.
 */
export const GAME_SCORES: Record<string, GameScore> = Object.fromEntries(
  GAMES.map(([id, group, root, bpm, melody, at]) => [id, { group, root, bpm, melody, at }]),
)

/** A short phrase over held strings: what each world sounded like before it had a score of its own. */
export function worldTrack(world: string, phase: 'day' | 'night'): MusicTrack {
  // A world without a profile sounds like the meadow.
  const { root, bpm, mode, instrument, phrase } = own(WORLD_PROFILES, world) ?? WORLD_PROFILES.meadow
  const night = phase === 'night'
  // Eight steps, two beats apart, fill the 16 beats; a phrase of another length would need another
  // `len`.
  const ev = phrase.flatMap((step, i): TrackEvent[] => {
    // The remainder keeps a step inside the scale, without adding an octave. Meadow by day, i = 4:
    // step 1 is 2 semitones, so 60 + 2 = 62 at beat 8. By night it is 50.
    const note = root + mode[step % mode.length] - (night ? 12 : 0)
    const melody: TrackEvent = [2 * i, instrument, note, night ? 0.72 : 0.5]
    // Even steps also start a string note, one every four beats and an octave below the root; the
    // third lies five semitones higher, 53 in the meadow. Night does not lower the strings.
    return i % 2 ? [melody] : [melody, [2 * i, 'strings', root - 12 + (i === 4 ? 5 : 0), 3.4]]
  })
  return { bpm: bpm * (night ? 0.76 : 1), len: 16, ev }
}

/**
 * These groups get a hat on each beat. 'duel' shares their pulse lead but not the hats.
 */
const DRIVING: readonly GameGroup[] = ['run', 'rise', 'combat']

/** Whether a game's melody pushes forward instead of strolling. */
export const isElectric = (group: GameGroup) => DRIVING.includes(group) || group === 'duel'

/** Four bars on a game's own motif. Games of listening stay quiet. */
export function gameTrack(id: string): MusicTrack {
  // The id must be in the table: an unknown one throws here, as there is no fallback.
  const { group, root, bpm, melody, at } = GAME_SCORES[id]
  const quiet = group === 'listen'
  const lead = isElectric(group) ? 'pulse' : group === 'float' ? 'bell' : 'wood'
  // `bar` is the beat on which a bar starts. A game of listening has its melody only at 0 and 8,
  // with neither bass nor hats. For 'race' the bar at 4 gives pulses 48, 55, 48 and 58 at 4, 4.5,
  // 6 and 6.5, a bass 36 at 4, and hats at 4, 5, 6 and 7.
  const ev = [0, 4, 8, 12].flatMap((bar): TrackEvent[] => [
    ...(quiet && bar % 8 ? [] : melody.map((step, i): TrackEvent => [bar + at[i], lead, root + step, 0.2])),
    ...(quiet ? [] : [[bar, 'bass', root - 12, 0.38] as TrackEvent]),
    ...(DRIVING.includes(group) ? [0, 1, 2, 3].map((beat): TrackEvent => [bar + beat, 'hat', 0, 0.03]) : []),
  ])
  return { bpm, len: 16, ev, group }
}

/**
 * One note for two beats, so eight of them fill the track; the tune below has one for each beat,
 * sixteen in all. A change in either count has to keep to the 16 beats.
 */
const BASS = [48, 48, 43, 48, 50, 50, 43, 47]
const TUNE = [72, 76, 79, 76, 74, 77, 74, 71, 72, 76, 79, 83, 81, 79, 76, 74]

/** What any game can be played to. */
export const commonGameTrack = (): MusicTrack => ({
  bpm: 126,
  len: 16,
  ev: [
    ...BASS.map((midi, i): TrackEvent => [2 * i, 'bass', midi]),
    ...TUNE.map((midi, beat): TrackEvent => [beat, 'pluck', midi]),
    ...TUNE.map((_, beat): TrackEvent => [beat, 'hat', 0]),
  ],
})
