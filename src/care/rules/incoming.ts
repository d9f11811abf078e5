import { SPECIES } from '../../art/species'
import { STAGEP } from '../../art/stages'
import { isPlainMap, own } from '../../core/numbers'
import { isPet, settleIncoming } from '../../state/save-code'
import { healState } from './pet'
import { PetIndex } from './pet-index'

/** A save that comes from outside may only bring pets that live here, and they come in whole. */
export function install(): void {
  isPet.fill(
    pet =>
      isPlainMap(pet) &&
      own(SPECIES, pet.species) !== undefined &&
      (pet.stage == null || own(STAGEP, pet.stage) !== undefined),
  )
  settleIncoming.fill(() => {
    healState()
    PetIndex.sync()
  })
}
