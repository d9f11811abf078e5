/*
 * Checks the written scores and the tracks derived from them as plain data, without any sound.
 * Composed scores count note lengths in beats, the collected tracks in seconds, and the tests
 * choose between the two accordingly. Key, size and tune are checked on the scores; the night
 * version and the answering half on the tracks.
 */
import { expect, test } from 'vitest'
import { allTracks, composedScores } from './scores'
import type { MusicTrack, TrackEvent } from './tracks'

/**
 * Semitones above the keynote.
 */
const MAJOR = [0, 2, 4, 5, 7, 9, 11]

const pitchesOf = ({ ev }: MusicTrack, kind: string) =>
  ev.filter(([, k]) => k === kind).map(([, , midi]) => midi)

// The columns are tonic, number of events and length in beats. A sentence is 8 bars of 4 beats, so
// ABAB gives 128. It holds 48 events, or 64 with the ticking beat.
test.each([
  ['welcome007', 48, 144, 96],
  ['world007_meadow', 48, 192, 128],
  ['world007_lichtung', 50, 192, 128],
  ['world007_bucht', 53, 192, 128],
  ['world007_dorf', 45, 192, 128],
  ['world007_insel', 48, 192, 128],
  ['mg004_petpong', 48, 128, 64],
  ['mg004_bombengarten', 45, 128, 64],
  ['mg004_pfotenflitz', 50, 128, 64],
  ['mg004_pfotenschlange', 53, 128, 64],
  ['mg004_cards', 48, 96, 64],
])('%s stays in its key', (id, tonic, events, beats) => {
  const score = composedScores()[id]
  // The bass lies up to an octave below the tonic, and `%` keeps a minus sign; adding 24 prevents
  // that. A bass at 36 over tonic 48 gives 12, hence 0, the keynote.
  expect(score.ev.filter(([, , midi]) => !MAJOR.includes((midi - tonic + 24) % 12))).toEqual([])
  expect([score.ev.length, score.len]).toEqual([events, beats])
})

test('the meadow begins as it always did', () => {
  const { ev } = composedScores().world007_meadow
  // Events are sorted by beat, and those on the same beat keep the order in which they were added:
  // strings, bass, tune, harp.
  expect(ev.slice(0, 7)).toEqual([
    [0, 'strings', 48, 3.7],
    [0, 'bass', 36, 2.8],
    [0, 'flute', 60, 0.65],
    [1, 'harp', 55, 0.55],
    [1.5, 'flute', 62, 0.65],
    [2.5, 'flute', 64, 0.65],
    [2.5, 'harp', 52, 0.55],
  ])
})

test('no two pieces share a tune', () => {
  const LEADS = ['box', 'flute', 'harp', 'wood', 'brass', 'bell', 'pluck', 'pulse']
  const steps = Object.values(composedScores()).map(({ ev }) => {
    // The first sentence without its accompaniment: the harp's chord notes last 0.55 beats and the
    // ticking wood 0.15, so both fall below 0.65.
    const tune = ev.filter(([beat, kind, , beats]) => beat < 32 && LEADS.includes(kind) && beats! >= 0.65)
    // Compares steps between notes, not pitches, so the same tune in another key would be caught.
    // The first note is measured against itself and gives 0.
    return tune.map(([, , midi], i) => midi - tune[Math.max(0, i - 1)][2]).join()
  })
  expect(new Set(steps).size).toBe(steps.length)
})

test('the village goes to bed without drum and trumpet', () => {
  const night = allTracks().world007_dorf_night
  expect(new Set(night.ev.map(([, kind]) => kind))).toEqual(new Set(['strings', 'flute', 'harp']))
  // 88 bpm times 0.82.
  expect(night.bpm).toBeCloseTo(72.16)
  expect(pitchesOf(night, 'flute')).toEqual(
    pitchesOf(composedScores().world007_dorf, 'brass').map(midi => midi - 12),
  )
  // In seconds: 0.65 beats, a fifth longer, at the tempo of the night
  expect(night.ev.find(([, kind]) => kind === 'flute')![3]).toBeCloseTo((0.65 * 1.2 * 60) / 72.16)
})

test('a short track is answered a fourth higher, over the same bass and without hats', () => {
  const { len, ev } = allTracks().mg004_race
  // Takes 16 beats from `from` on, the end excluded, so that beat 16 belongs to the answer alone.
  const half = (from: number, kind: string) =>
    ev
      .filter(([beat, k]: TrackEvent) => beat >= from && beat < from + 16 && k === kind)
      .map(([, , midi]) => midi)
  expect(len).toBe(32)
  // In the answer `pulse` turns into `wood`, five semitones higher.
  expect(half(16, 'wood')).toEqual(half(0, 'pulse').map(midi => midi + 5))
  expect(half(16, 'bass')).toEqual(half(0, 'bass'))
  expect([half(0, 'hat').length, half(16, 'hat').length]).toEqual([16, 0])
})
