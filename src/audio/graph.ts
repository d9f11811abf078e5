import { slot } from '../core/seams'

// Until the synthesis is there, every call is silent.

/** Plays a short effect; an unknown id plays nothing. */
export const sfx = slot((_id: string) => {})

/** A few tones in the species' voice; "happy" rises, "sad" falls. */
export const voice = slot((_species: string, _mood?: string) => {})

/** Creates the audio engine; false when that is impossible. */
export const ensure = slot(() => false)
export const resume = slot(() => {})

/** Takes over the state's sound levels. */
export const applyVol = slot(() => {})

/** What plays the music; `track` is null while none plays. */
export const seq = { track: null as string | null }

export const play = slot((_track: string) => {})
export const stopMusic = slot(() => {})
export const homeMusic = slot(() => {})
