import { engine } from '../../audio/engine'
import type { BusName } from '../../audio/levels'
import type { NoteSpec } from '../../audio/notes'
import { box, ensure, playNotes } from '../../audio/sound'

const hiss = (at: number, d: number, v: number, fq: number): NoteSpec => ({
  noise: true,
  type: 'lowpass',
  at,
  d,
  v,
  fq,
})

const sound = (role: BusName, notes: readonly NoteSpec[]) => (): void => playNotes(notes, role)

/** It rumbles on for more than two seconds. */
export const thunder = sound('ambience', [
  hiss(0, 1.6, 0.35, 220),
  hiss(0.15, 2.2, 0.22, 120),
  { type: 'sine', f: 70, f2: 34, a: 0.02, d: 1.8, v: 0.3 },
])

export const yawn = sound('pet', [{ type: 'triangle', f: 520, f2: 180, a: 0.08, d: 0.9, v: 0.14 }])

export const sneezeS = sound('pet', [
  { type: 'triangle', f: 700, f2: 1200, a: 0.02, d: 0.18, v: 0.12 },
  hiss(0.22, 0.18, 0.3, 1400),
  { at: 0.24, type: 'triangle', f: 900, f2: 300, d: 0.25, v: 0.18 },
])

/** Four scrapes in the earth. */
export const digS = sound(
  'pet',
  [0, 0.16, 0.32, 0.48].flatMap(at => [
    hiss(at, 0.09, 0.16, 500),
    { at, type: 'sine', f: 140, f2: 90, d: 0.08, v: 0.1 },
  ]),
)

/** What the pet sings and dances to, on the music box of its world. */
export function melody(): void {
  if (!ensure()) return
  for (const [i, midi] of [72, 76, 79, 76, 81, 79].entries())
    box(engine.ctx!.currentTime + 0.22 * i, midi, 0.14, engine.fx!)
}
