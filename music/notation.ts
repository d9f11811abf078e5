const NAMES: Record<string, number> = { c: 0, d: 2, e: 4, f: 5, g: 7, a: 9, b: 11 }

/** "c4" is the middle c, "f#3" and "bb2" lie beside their neighbours. */
export function midi(name: string): number {
  const [, letter, sign, octave] = /^([a-g])([#b]?)(\d)$/.exec(name) ?? []
  if (!letter) throw new Error(`No note is called ${name}`)
  return 12 * (Number(octave) + 1) + NAMES[letter] + (sign === '#' ? 1 : sign === 'b' ? -1 : 0)
}

export interface Note {
  /** In beats from the start of the line. */
  at: number
  beats: number
  /** All that sound together. */
  midi: number[]
}

/**
 * Reads a line of music: "e5 - g5 . | c4+e4+g4 - - -". Every sign takes one step; "-" lets the note go on,
 * "." is a rest, and "|" checks that a bar of four beats is full.
 */
export function read(line: string, step: number): Note[] {
  const notes: Note[] = []
  let at = 0
  for (const sign of line.trim().split(/\s+/)) {
    if (sign === '|') {
      if (at % 4) throw new Error(`A bar ends after ${at % 4} beats in "${line}"`)
      continue
    }
    if (sign === '-') notes.at(-1)!.beats += step
    else if (sign !== '.') notes.push({ at, beats: step, midi: sign.split('+').map(midi) })
    at += step
  }
  if (at % 4) throw new Error(`The last bar is not full in "${line}"`)
  return notes
}

/** The same line a few beats later. */
export const later = (notes: Note[], beats: number): Note[] =>
  notes.map(note => ({ ...note, at: note.at + beats }))
