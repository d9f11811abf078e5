/*
 * Composes a fight tune of six parts, 192 beats or 90 seconds at 128 beats a minute, and puts it
 * on a Tape. Chord names and tunes become notes through read, later moves them to the start of
 * their part, and FORM decides which layers sound there. The order in record matters: chords and
 * bass go on first, pump makes them dip with the beat, and whatever follows keeps its full level.
 * Echo and the wrap into a loop come only with Tape.loop.
 */
import { carpet, hat, kick, lead, pulseBass, snare, spark } from './instruments'
import { later, read } from './notation'
import { Tape } from './studio'

export const title = 'Paws up!'
export const BPM = 128

/**
 * Beats in one row of FORM: eight bars of four. read checks that bars are full but not how many
 * there are, so a tune of nine bars would run into the next part.
 */
const PART = 32

/** The theme: a call, its echo, the call again, and an answer that wants to go on. */
const THEME = `
  e5 - g5 - b5 - a5 g5 | a5 - - g5 e5 - - - | e5 - g5 - a5 - g5 e5 | f#5 - - - - - . . |
  e5 - g5 - b5 - a5 g5 | d6 - - b5 g5 - - - | c6 - b5 a5 g5 - e5 - | f#5 - - - d#5 - - . |`

/** Out into the open. */
const LIFT = `
  b5 - - - d6 - b5 - | a5 - - f#5 a5 - - - | g5 - - - b5 - g5 - | e5 - - g5 - - . . |
  b5 - - - d6 - b5 - | a5 - - b5 c6 - b5 a5 | e5 - a5 - c6 - b5 a5 | b5 - - - f#5 - a5 - |`

/** A breath before the last round. */
const BREATH = `
  g5 - - - - - e5 - | d5 - - - - - . . | c5 - e5 - a5 - - - | g5 - - - - - . . |
  e5 - g5 - c6 - - - | b5 - - - g5 - - - | a5 - - - - - f#5 - | a5 - - - b5 - - - |`

/** A second voice that moves where the theme rests. */
const REPLY = `
  . . . . . . . . | . . . . . . b4 d5 | e5 - - - . . . . | . . a4 - d5 - f#5 - |
  . . . . . . . . | . . . . . . b4 d5 | e5 - - - c5 - - - | b4 - - - - - - . |`

/**
 * Lowest note first: bass takes that one and counts on its octave being 3, while sparks needs four
 * notes in each chord.
 */
const CHORDS: Record<string, string> = {
  Em: 'e3 b3 e4 g4',
  G: 'g3 b3 d4 g4',
  C: 'c3 g3 c4 e4',
  D: 'd3 a3 d4 f#4',
  Am: 'a3 c4 e4 a4',
  B: 'b3 d#4 f#4 b4',
}

const HARMONY = {
  theme: 'Em Em C D Em G C B',
  lift: 'G D Em C G D Am B',
  breath: 'C G Am Em C G D D',
}

type Part = keyof typeof HARMONY

const chords = (part: Part) => HARMONY[part].split(' ').map(name => CHORDS[name].split(' '))

/** The root in quick steps, with a leap at the end of each bar. */
const bass = (part: Part) =>
  read(
    chords(part)
      .map(([root]) => {
        // Drops the root by one octave, but g, a and b by two, which keeps the bass between g1 and
        // e2: e3 gives e2, while g3 becomes g2 and then g1.
        const low = root.replace('3', '2').replace('b2', 'b1').replace('a2', 'a1').replace('g2', 'g1')
        // One octave above low. The 2 has to go before the 1; the other way round, g1 would turn
        // into g2 and then g3.
        const high = low.replace('2', '3').replace('1', '2')
        return `${low} . ${low} ${low} . ${low} ${high} ${low} |`
      })
      .join(' '),
    0.5,
  )

const held = (part: Part) =>
  read(
    chords(part)
      .map(chord => `${chord.join('+')} |`)
      .join(' '),
    4,
  )

/** The chord up and down in sixteenths. */
const sparks = (part: Part) =>
  read(
    chords(part)
      .map(chord => {
        const [a, b, c, d] = chord.map(name => name.replace(/\d/, octave => String(Number(octave) + 1)))
        return `${a} ${b} ${c} ${d} ${c} ${b} ${c} ${d} ${a} ${b} ${c} ${d} ${c} ${d} ${c} ${b} |`
      })
      .join(' '),
    0.25,
  )

/** One row a part: the chords, the tune, and what plays along. */
const FORM: { part: Part; tune?: string; reply?: true; drums: 'full' | 'light' | 'none'; sparks?: true }[] = [
  { part: 'theme', drums: 'light', sparks: true },
  { part: 'theme', tune: THEME, drums: 'full' },
  { part: 'lift', tune: LIFT, drums: 'full', sparks: true },
  { part: 'breath', tune: BREATH, drums: 'none', sparks: true },
  { part: 'theme', tune: THEME, reply: true, drums: 'full', sparks: true },
  { part: 'lift', tune: LIFT, drums: 'full', sparks: true },
]

export function record(): Tape {
  const beats = FORM.length * PART
  const band = new Tape(BPM, beats)
  FORM.forEach(({ part, drums }, i) => {
    const start = i * PART
    band.play(later(held(part), start), carpet, { level: 0.1, room: 0.3 })
    if (drums !== 'none') band.play(later(bass(part), start), pulseBass, { level: 0.56, room: 0.02 })
  })
  band.pump(0.5)

  const drum = { kick: kick(), snare: snare(), hat: hat(), open: hat(0.11) }
  FORM.forEach(({ part, tune, reply, drums, ...row }, i) => {
    const start = i * PART
    if (row.sparks)
      band.play(later(sparks(part), start), spark, { level: tune ? 0.15 : 0.2, pan: 0.35, room: 0.4 })
    if (tune) band.play(later(read(tune, 0.5), start), lead, { level: 0.25, pan: -0.08, room: 0.3 })
    if (reply) band.play(later(read(REPLY, 0.5), start), lead, { level: 0.13, pan: 0.5, room: 0.5 })
    for (let beat = 0; beat < PART; beat++) {
      const at = start + beat
      if (drums !== 'none') band.put(drum.kick, at, { level: 0.75, room: 0.02 })
      // Beats count from zero, so the odd ones are the second and fourth of a bar.
      if (drums === 'full' && beat % 2) band.put(drum.snare, at, { level: 0.3, room: 0.2 })
      band.put(drum.hat, at + 0.5, { level: drums === 'none' ? 0.05 : 0.13, pan: 0.2, room: 0.05 })
      if (drums === 'full') band.put(drum.hat, at + 0.75, { level: 0.05, pan: -0.3, room: 0.05 })
    }
    // The last beats lead over into what follows
    for (const beat of [30.5, 31, 31.25, 31.5, 31.75]) {
      // Swells from 0.155 at beat 30.5 to 0.2425 at 31.75. On beat 31 of a full part the regular
      // snare sounds too, and the two add up.
      band.put(drum.snare, start + beat, { level: 0.12 + (beat - 30) * 0.07, pan: 0.1, room: 0.2 })
    }
  })
  return band
}
