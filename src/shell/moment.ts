import { event } from '../core/seams'

/** Something happens to the shown pet that is over in a moment: nobody waits for the next picture that is due. */
export const petStirred = event()

export type Emotion =
  | 'neutral'
  | 'happy'
  | 'sad'
  | 'cry'
  | 'sleepy'
  | 'sleeping'
  | 'sick'
  | 'laugh'
  | 'excited'
  | 'eat'
  | 'angry'
  | 'surprised'

/** What the shown pet is going through right now. Nothing of it is saved; all times are of the clock. */
export const moment = {
  /** What the drawn pet was drawn from; empty forces a new drawing. */
  petKey: '',
  /** A passing emotion, and until when it shows. */
  transient: null as Emotion | null,
  transientUntil: 0,
  talkUntil: 0,
  /** Until then an emote holds the pet: nobody sends it anywhere. */
  emoteUntil: 0,
  squishT: 0,
  squishAmp: 0,
  lastTouch: { x: 0, y: 0, t: 0 },
  /** When the ears last twitched, and how far, in degrees. */
  earK: 0,
  earTurn: 0,
  /** The face drawn last, and when it changed: the eyes close for that moment. */
  lastEm: '',
  emFlash: 0,
}
