import { op } from '../../core/seams'
import { now } from '../../core/time'
import type { Emotion } from '../../shell/speech-bubble'
import { UI } from '../../shell/ui'
import type { PetRecord } from '../../state/records'
import { grim } from '../rules/farewell'

/** What the pet's face shows: a passing emotion, else how it lives. */
export const emotionFor = op((pet?: PetRecord | null): Emotion => {
  if (!pet) return 'neutral'
  if (UI.transient && now() < UI.transientUntil) return UI.transient
  if (pet.sleeping) return 'sleeping'
  if (pet.sick) return 'sick'
  if (grim || pet.hp < 25) return 'cry'
  if (Math.min(pet.sat, pet.joy, pet.cle) < 20) return 'sad'
  if (pet.ene < 22) return 'sleepy'
  return pet.joy > 75 && pet.sat > 50 ? 'happy' : 'neutral'
})
