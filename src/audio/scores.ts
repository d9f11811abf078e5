import type { InstrumentId } from './instruments'
import {
  commonGameTrack,
  GAME_SCORES,
  gameTrack,
  type MusicTrack,
  type TrackEvent,
  WORLD_PROFILES,
  worldTrack,
} from './tracks'

/** A score as it is written: the fourth field of its events counts beats. */
export interface Score extends MusicTrack {
  durationUnit: 'beats'
  origin: string
}

const ORIGIN = 'Composed for Zibbo'

interface Piece {
  bpm: number
  /** The order of its two sentences. */
  form: string
  /** The keynote of the accompaniment; the tune lies an octave above. */
  tonic: number
  lead: InstrumentId
  /** Whether a quiet beat keeps time. */
  tick?: boolean
  /** The first sentence: three steps of the scale a bar, one for the keynote. */
  tune: string
}

const PIECES: Record<string, Piece> = {
  welcome007: {
    bpm: 72,
    form: 'ABA',
    tonic: 48,
    lead: 'box',
    tune: '321 123 354 433 231 213 534 343',
  },
  world007_meadow: {
    bpm: 82,
    form: 'ABAB',
    tonic: 48,
    lead: 'flute',
    tune: '123 354 432 211 213 534 342 121',
  },
  // Falls like light through leaves, and looks up again at the end of each line
  world007_lichtung: {
    bpm: 74,
    form: 'ABAB',
    tonic: 50,
    lead: 'harp',
    tune: '531 365 652 216 465 421 254 325',
  },
  // A boat on long waves
  world007_bucht: {
    bpm: 78,
    form: 'ABAB',
    tonic: 53,
    lead: 'wood',
    tune: '135 315 156 516 146 416 245 425',
  },
  // The village band comes round the corner
  world007_dorf: {
    bpm: 88,
    form: 'ABAB',
    tonic: 45,
    lead: 'brass',
    tune: '115 335 665 651 661 216 552 235',
  },
  // Bells from far above, with wide steps
  world007_insel: {
    bpm: 68,
    form: 'ABAB',
    tonic: 48,
    lead: 'bell',
    tune: '565 351 165 121 614 541 525 432',
  },
  // There and back, as the ball flies
  mg004_petpong: {
    bpm: 108,
    form: 'AB',
    tonic: 48,
    lead: 'wood',
    tick: true,
    tune: '151 353 616 161 464 646 252 545',
  },
  // Drops and knocks twice
  mg004_bombengarten: {
    bpm: 114,
    form: 'AB',
    tonic: 45,
    lead: 'pluck',
    tick: true,
    tune: '511 533 622 611 644 541 522 425',
  },
  // Up the stairs, three at a time
  mg004_pfotenflitz: {
    bpm: 128,
    form: 'AB',
    tonic: 50,
    lead: 'pulse',
    tick: true,
    tune: '123 235 356 561 651 126 532 235',
  },
  // Winds around every note
  mg004_pfotenschlange: {
    bpm: 102,
    form: 'AB',
    tonic: 53,
    lead: 'wood',
    tick: true,
    tune: '323 545 656 121 434 656 545 232',
  },
  // An evening at the table
  mg004_cards: {
    bpm: 92,
    form: 'AB',
    tonic: 48,
    lead: 'harp',
    tune: '353 215 126 561 654 346 532 125',
  },
}

const BAR = 4
const SENTENCE = 8

/** The scale above the tonic, an octave up. */
const STEPS = [12, 14, 16, 17, 19, 21]

/** A chord for every two bars: its root above the tonic, and whether its third is a minor one. */
const CHORDS: Record<string, [root: number, minor?: true][]> = {
  A: [[0], [9, true], [5], [7]],
  B: [[0], [5], [9, true], [7]],
}

/** Where the tune's three notes stand in odd and in even bars, and how long they are. */
const RHYTHM: [beat: number, beats: number][][] = [
  [
    [0, 0.65],
    [1.5, 0.65],
    [2.5, 0.65],
  ],
  [
    [0.5, 0.65],
    [1.5, 0.65],
    [3, 0.85],
  ],
]

/** The tune of both sentences: the second lifts the first, returns to it, and comes home. */
function tunes(tune: string): Record<string, number[][]> {
  const a = tune.split(' ').map(bar => [...bar].map(step => STEPS[Number(step) - 1]))
  const lifted = a.slice(0, 4).map(bar => bar.map(step => (step <= 16 ? step + 12 : step)))
  return { A: a, B: [...lifted, ...a.slice(0, 3), [16, 14, 12]] }
}

function compose({ bpm, form, tonic, lead, tick, tune }: Piece): Score {
  const melody = tunes(tune)
  const ev = [...form].flatMap((sentence, s) =>
    melody[sentence].flatMap((steps, bar) => {
      const start = (s * SENTENCE + bar) * BAR
      const [root, minor] = CHORDS[sentence][bar >> 1]
      const chord = tonic + root
      const events: TrackEvent[] = [[0, 'strings', chord, 3.7]]
      if (bar % 4 < 2) events.push([0, 'bass', chord - 12, 2.8])
      steps.forEach((step, i) => {
        const [beat, beats] = RHYTHM[bar % 2][i]
        events.push([beat, lead, tonic + step, beats])
      })
      if (bar % 4 < 3) events.push([1, 'harp', chord + 7, 0.55], [2.5, 'harp', chord + (minor ? 3 : 4), 0.55])
      if (tick) events.push([0, 'wood', tonic, 0.15], [2, 'wood', tonic, 0.15])
      return events
        .sort((one, other) => one[0] - other[0])
        .map(([beat, ...note]): TrackEvent => [start + beat, ...note])
    }),
  )
  return { bpm, len: form.length * SENTENCE * BAR, durationUnit: 'beats', ev, origin: ORIGIN }
}

/** What plays a score counts in seconds. */
const seconds = (score: Score) => ({
  ...score,
  durationUnit: 'seconds',
  ev: score.ev.map(([beat, kind, midi, beats]): TrackEvent => [beat, kind, midi, (beats! * 60) / score.bpm]),
})

/** The same song by night: slower, an octave lower, without bass, and nobody blows a trumpet. */
const byNight = (score: Score): Score => ({
  ...score,
  bpm: score.bpm * 0.82,
  ev: score.ev
    .filter(([, kind]) => kind !== 'bass')
    .map(([beat, kind, midi, beats]) => [beat, kind === 'brass' ? 'flute' : kind, midi - 12, beats! * 1.2]),
})

/** A short track gets an answer a fourth higher. */
const answered = (track: MusicTrack): MusicTrack => ({
  ...track,
  len: 32,
  ev: [
    ...track.ev,
    ...track.ev
      .filter(([, kind]) => kind !== 'hat')
      .map(
        ([beat, kind, midi, long]): TrackEvent => [
          beat + 16,
          kind === 'pulse' ? 'wood' : kind,
          midi + (kind === 'bass' ? 0 : 5),
          long,
        ],
      ),
  ],
})

let scores: Record<string, Score> | null = null

export function composedScores(): Record<string, Score> {
  scores ??= Object.fromEntries(Object.entries(PIECES).map(([id, piece]) => [id, compose(piece)]))
  return scores
}

function collect(): Record<string, MusicTrack> {
  const tracks: Record<string, MusicTrack> = { game: commonGameTrack() }
  for (const world of Object.keys(WORLD_PROFILES)) {
    tracks[`world004_${world}`] = worldTrack(world, 'day')
    tracks[`world004_${world}_night`] = worldTrack(world, 'night')
  }
  for (const id of Object.keys(GAME_SCORES)) tracks[`mg004_${id}`] = answered(gameTrack(id))
  for (const [id, score] of Object.entries(composedScores())) {
    tracks[id] = seconds(score)
    if (id.startsWith('world007_')) tracks[`${id}_night`] = seconds(byNight(score))
  }
  return tracks
}

let tracks: Record<string, MusicTrack> | null = null

/** All music that is played from notes, by name; written out when the first of it is asked for. */
export function allTracks(): Record<string, MusicTrack> {
  tracks ??= collect()
  return tracks
}
