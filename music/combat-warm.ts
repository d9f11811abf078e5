/*
 * Composes a calm piece of four parts, 128 beats or about 87 seconds at 88 beats a minute, and
 * puts it on a Tape. Plucked guitar chords and a tapped rhythm run through every part; the flags
 * in FORM add flute, cello or kalimba on top. Melodies are strings that read turns into notes and
 * later moves to the start of their part.
 */
import { cello, flute, guitar, kalimba, tap } from './instruments'
import { later, read } from './notation'
import { Tape } from './studio'

export const title = 'Lantern light'
export const BPM = 88

const PART = 32

/** Asks twice, and the second time reaches higher. */
const SONG = `
  a4 - - c5 f5 - - e5 | d5 - - - - - . . | d5 - - f5 d5 - c5 - | g4 - - - - - . . |
  a4 - - c5 f5 - - g5 | a5 - - - g5 - e5 - | f5 - - d5 c5 - a4 - | c5 - - - - - . . |`

/** Down into the dark, and a step of light at the end. */
const DEEPER = `
  f3 - - - e3 - d3 - | e3 - - - c3 - - - | d3 - - f3 - - e3 d3 | c3 - - - - - . . |
  bb2 - - d3 g3 - - - | a3 - - - f3 - - - | g3 - f3 - d3 - f3 - | e3 - - - g3 - - - |`

/** Answers in the rests of the song. */
const COMPANION = `
  f3 - - - - - - - | a3 - - - f3 - e3 - | d3 - - - - - - - | e3 - g3 - bb3 - - - |
  a3 - - - - - - - | e3 - - - - - c4 - | bb3 - - - - - d3 - | e3 - - - c3 - - - |`

/** Drops that fall far away. */
const DROPS = `
  . . . . . . c6 . | . . . f5 . . . . | . . . . . . f5 . | . . e5 . . . . . |
  . . . . . . c6 . | . . . . . . . e6 | . . . . . d6 . . | . . . . g5 . . . |`

/** Bass, and the three notes that the fingers play over it. */
const CHORDS: Record<string, string[]> = {
  F: ['f2', 'c4', 'f4', 'a4'],
  Dm: ['d2', 'a3', 'd4', 'f4'],
  Bb: ['bb1', 'bb3', 'd4', 'f4'],
  C: ['c2', 'g3', 'c4', 'e4'],
  Am: ['a1', 'a3', 'c4', 'e4'],
  Gm: ['g1', 'bb3', 'd4', 'g4'],
}

/**
 * One chord a bar, eight in all, to fill the 32 beats of PART. Each name has to be a key of
 * CHORDS, or fingers throws when it takes the chord apart.
 */
const SONG_CHORDS = 'F Dm Bb C F Am Bb C'
const DEEP_CHORDS = 'Dm Am Bb F Gm Dm Bb C'

const fingers = (chords: string) =>
  read(
    chords
      .split(' ')
      .map(name => {
        const [low, a, b, c] = CHORDS[name]
        // The bass sounds an octave above what the table says: f2 is played as f3, bb1 as bb2.
        const deep = low.replace(/\d/, octave => String(Number(octave) + 1))
        // Eight signs of half a beat fill the bar that read checks. F gives f3 c4 f4 a4 f3+f4 c4
        // a4 f4, with bass and middle finger together on the third beat.
        return `${deep} ${a} ${b} ${c} ${deep}+${b} ${a} ${c} ${b} |`
      })
      .join(' '),
    0.5,
  )

/**
 * A flag left out is undefined, so record skips that voice.
 */
const FORM = [
  { chords: SONG_CHORDS, drops: true },
  { chords: SONG_CHORDS, song: true },
  { chords: DEEP_CHORDS, deeper: true },
  { chords: SONG_CHORDS, song: true, companion: true, drops: true },
]

export function record(): Tape {
  const band = new Tape(BPM, FORM.length * PART)
  const drum = { low: tap(), high: tap(false) }
  FORM.forEach(({ chords, song, deeper, companion, drops }, i) => {
    const start = i * PART
    const line = (music: string) => later(read(music, 0.5), start)
    band.play(later(fingers(chords), start), guitar, { level: 0.62, pan: -0.25, room: 0.3 })
    if (song) band.play(line(SONG), flute, { level: 0.13, pan: 0.15, room: 0.5 })
    if (deeper) band.play(line(DEEPER), cello, { level: 0.38, pan: 0.2, room: 0.4 })
    if (companion) band.play(line(COMPANION), cello, { level: 0.18, pan: 0.3, room: 0.4 })
    if (drops) band.play(line(DROPS), kalimba, { level: 0.07, pan: 0.5, room: 0.8 })
    for (let bar = 0; bar < PART; bar += 4) {
      for (const beat of [0, 2.5]) band.put(drum.low, start + bar + beat, { level: 0.5, room: 0.3 })
      for (const beat of [1, 3, 3.5]) {
        // The tap at 3.5 is a soft pickup into the next bar, at about half the level of the
        // others.
        band.put(drum.high, start + bar + beat, { level: beat === 3.5 ? 0.13 : 0.24, pan: 0.3, room: 0.3 })
      }
    }
  })
  return band
}
