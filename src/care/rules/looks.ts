import type { PetRecord } from '../../state/records'
import { Nutrition } from './nutrition'

/** What a pet looks like today, as its drawing wants to know it. */
export function looksOf(pet: PetRecord) {
  const { species, stage, form, gold, acc, narben } = pet
  return {
    species,
    stage,
    form,
    gold,
    acc,
    narben,
    dirty: pet.cle < 30,
    weightState: Nutrition.weightState(pet),
  }
}
