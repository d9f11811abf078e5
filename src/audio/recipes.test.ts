/*
 * Pins down the notes that instruments, games, fights, the garden and the worlds produce, without
 * playing any of them. Most cases look at the first note of a recipe and compare a few of its
 * fields. The last group counts how many notes a world gives at successive steps, which shows when
 * insects join in.
 */
import { expect, test } from 'vitest'
import { combatNotes } from './combat-cues'
import { gameNotes } from './game-cues'
import { gardenNotes } from './garden-cues'
import { instrument } from './instruments'
import { frequency, type NoteSpec } from './notes'
import type { SoundEnvironment } from './surroundings'
import { worldNotes } from './world-notes'

/**
 * Takes the first note alone; an empty list would throw here.
 */
const first = ([{ f, fq, a, d, type }]: NoteSpec[]) => ({ f, fq, a, d, type })

// Only the fields named in a row are checked. The blow with variant -1 lies a 24th of an octave
// lower: 1500 becomes about 1457.3.
test.each([
  ['a bell', instrument('bell', 72), { f: 523.25, d: 0.72 }],
  ['long strings', instrument('strings', 48, 4), { f: 130.81, a: 0.88, d: 3.12 }],
  ['something that nobody built', instrument('kazoo', 69), { f: 440, type: 'triangle', d: 0.22 }],
  ['a coin in the orchard', gameNotes('fruit', 'action', 'coin'), { f: 530 * 0.965, d: 0.09 }],
  ['a card game', gameNotes('cards', 'action', 'coin'), { type: 'bandpass' }],
  ['a race that begins', gameNotes('race', 'start'), { f: frequency(60), type: 'square' }],
  ['a blow, a little lower than the next', combatNotes('heavy', 'blatt', -1), { fq: 1500 * 2 ** (-1 / 24) }],
  ['a victory of light', combatNotes('win', 'licht'), { f: frequency(79), type: 'triangle' }],
  ['a blow that nobody knows', combatNotes('tickle', 'blatt'), { fq: 530 }],
  ['a hand at an unknown thing', gardenNotes('tickle'), { f: 178 }],
])('%s', (_, notes, expected) => {
  const found = first(notes)
  for (const [name, value] of Object.entries(expected)) {
    // Two decimals: 523.25 accepts what differs by less than 0.005.
    if (typeof value === 'number') expect(found[name as 'f']).toBeCloseTo(value, 2)
    else expect(found[name as 'type']).toBe(value)
  }
})

test('a game without a score has no sounds of its own', () => {
  // Every plain object inherits `toString`, so a careless lookup by this name would find a
  // function instead of no score.
  expect(gameNotes('toString', 'result')).toEqual([])
})

const sky: SoundEnvironment = { world: 'meadow', phase: 'day', weather: 'sun', garden: false }

// The numbers are the notes expected at index 0, 1, 2 and 3. In the sun the count rises from 1 to
// 4 at indexes 0 and 3; in the rain it stays level.
test.each([
  ['a bee flies past at every third breath', sky, [4, 1, 1, 4]],
  ['no insect flies in the rain', { ...sky, weather: 'rain' }, [6, 6, 6, 6]],
  ['the surf has no bees, but heat brings them', { ...sky, world: 'bucht', weather: 'heat' }, [2, 5, 5, 2]],
] as [string, SoundEnvironment, number[]][])('%s', (_, env, counts) => {
  // The expected list also sets how many indexes are tried.
  expect(counts.map((_, index) => worldNotes(env, index).length)).toEqual(counts)
})
