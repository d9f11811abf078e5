import { op } from '../core/seams'

/** Sound and music. Until the synthesis is there, every call is silent. */
export const AU = {
  /** Plays a short effect; an unknown id plays nothing. */
  sfx: op((_id: string) => {}),
  /** A few tones in the species' voice; "happy" rises, "sad" falls. */
  voice: op((_species: string, _mood?: string) => {}),
  /** Creates the audio engine; false when that is impossible. */
  ensure: op(() => false),
  resume: op(() => {}),
  /** Takes over the state's sound levels. */
  applyVol: op(() => {}),
  /** What plays the music; `track` is null while none plays. */
  seq: { track: null as string | null },
  play: op((_track: string) => {}),
  stopMusic: op(() => {}),
  homeMusic: op(() => {}),
}
