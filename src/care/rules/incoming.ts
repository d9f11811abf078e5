import { SPECIES } from '../../art/species'
import { STAGEP } from '../../art/stages'
import { isPlainMap, own } from '../../core/numbers'
import { checkIncoming, settleIncoming } from '../../state/save-code'
import { healState } from './pet'
import { PetIndex } from './pet-index'

const isPet = (pet: unknown) =>
  isPlainMap(pet) &&
  own(SPECIES, pet.species) !== undefined &&
  (pet.stage == null || own(STAGEP, pet.stage) !== undefined)

/** A save that comes from outside may only bring pets that live here, and they come in whole. */
export function install(): void {
  checkIncoming.layer(inner => state => {
    inner(state)
    if (!(state.pets as unknown[]).every(isPet)) throw new Error('unknown_pet')
  })
  settleIncoming.layer(inner => () => {
    inner()
    healState()
    PetIndex.sync()
  })
}
