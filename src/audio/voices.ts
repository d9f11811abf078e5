import { SPECIES } from '../art/species'
import { own } from '../core/numbers'
import { curW } from '../world/model/world-state'
import { engine, ensure, resume, soundGraph } from './engine'
import { BUS_NAMES, type BusName } from './levels'
import { frequency, type NoteSpec } from './notes'

/** The bus whose limits count for a note that goes its own way. */
function roleOf(dest: AudioNode): BusName | undefined {
  if (dest === engine.mus) return 'music'
  return BUS_NAMES.find(name => engine.graph?.buses[name] === dest)
}

/** Plays notes beside whatever sounds already, each for itself; `at` counts from now. */
export function playNotes(notes: readonly NoteSpec[], role: BusName = 'ui'): void {
  const graph = soundGraph()
  if (!graph) return
  resume()
  const now = graph.ctx.currentTime
  for (const { at = 0, ...note } of notes) {
    const bus = (note.dest && roleOf(note.dest)) ?? role
    graph.note(bus, `${note.noise ? 'foley' : 'tone'}:${graph.unique()}`, { t: now + at, ...note })
  }
}

export const tone = (note: NoteSpec) => playNotes([note])
export const noise = (note: NoteSpec) => playNotes([{ ...note, noise: true, dest: undefined }])

/** How the music box of each world sounds. */
const TIMBRES: Record<string, { type?: OscillatorType; cents?: number; transpose?: number }> = {
  bucht: { type: 'sine', cents: 14 },
  dorf: { type: 'triangle', transpose: 2 },
  insel: { type: 'sine' },
}

export const worldTone = (world: string) => own(TIMBRES, world) ?? {}

/** One note of the music box, in the voice of the world where the player lives. */
export function box(t: number, midi: number, level?: number, dest?: AudioNode): void {
  if (!ensure()) return
  const { type = 'triangle', cents = 0, transpose = 0 } = worldTone(curW())
  const f = frequency(midi + transpose + cents / 100)
  const v = level || 0.16
  const to = dest ?? engine.mus!
  playNotes([
    { t, type, f, a: 0.004, d: 0.9, v, dest: to },
    { t, f: 4 * f, a: 0.002, d: 0.25, v: v / 4, dest: to },
  ])
}

const musicNote = (note: NoteSpec) => ensure() && playNotes([{ ...note, dest: engine.mus! }])

export const pluck = (t: number, midi: number, level?: number) =>
  musicNote({ t, type: 'square', f: frequency(midi), a: 0.004, d: 0.16, v: level || 0.07 })

export const bassn = (t: number, midi: number, v = 0.12) =>
  musicNote({ t, f: frequency(midi), a: 0.01, d: 0.4, v })

/** A soft fifth. */
export const pad = (t: number, midi: number, duration: number) =>
  soundGraph()?.cue(
    'music',
    `pad:${t}`,
    [0, 7].map((step, i) => ({
      f: frequency(midi + step),
      a: 0.3 * duration,
      d: 0.7 * duration,
      v: i ? 0.028 : 0.035,
    })),
    t,
  )

/** Where chance plays in a sound, it never draws from the rules' source: a replay must not depend on who listens. */
export const anyOf = (from: number, to: number) => from + Math.random() * (to - from)

const MOODS: Record<string, number> = { sad: -0.09, happy: 0.07 }

/** A few tones in the voice of a species: they rise when it is happy and fall when it is sad. */
export function voice(species: string, mood = ''): void {
  const row = own(SPECIES, species)
  const count = Math.floor(anyOf(3, 6))
  const slope = own(MOODS, mood) ?? 0
  const notes = Array.from({ length: count }, (_, i): NoteSpec => {
    const f = (row?.voice ?? 600) * anyOf(0.9, 1.15) * (1 + slope * i)
    return row?.wild
      ? { at: 0.085 * i, type: 'sawtooth', f, f2: 0.85 * f, a: 0.008, d: 0.07, v: 0.09 }
      : { at: 0.085 * i, type: 'triangle', f, f2: 1.18 * f, a: 0.008, d: 0.07, v: 0.13 }
  })
  playNotes(notes, 'pet')
}
