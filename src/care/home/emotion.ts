import { slot } from '../../core/seams'
import { now } from '../../core/time'
import type { Emotion } from '../../shell/moment'
import { moment } from '../../shell/moment'
import type { PetRecord } from '../../state/records'
import { grim } from '../rules/farewell'
import { isIll } from '../rules/illness'

const isEating = () => moment.transient === 'eat' && now() < moment.transientUntil

/** Whether a pet that sleeps by the rules is still on its way to bed. */
export const goesToBed = slot((_pet: PetRecord) => false)

/** What the pet's face shows: a passing emotion, else how it lives. */
export function emotionFor(pet?: PetRecord | null): Emotion {
  if (!pet) return 'neutral'
  if (isIll(pet)) return pet.sleeping ? 'sleeping' : isEating() ? 'eat' : 'sick'
  if (goesToBed(pet)) return 'sleepy'
  if (moment.transient && now() < moment.transientUntil) return moment.transient
  if (pet.sleeping) return 'sleeping'
  if (grim || pet.hp < 25) return 'cry'
  if (Math.min(pet.sat, pet.joy, pet.cle) < 20) return 'sad'
  if (pet.ene < 22) return 'sleepy'
  return pet.joy > 75 && pet.sat > 50 ? 'happy' : 'neutral'
}
