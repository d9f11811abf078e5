import { tell } from '../../care/rules/events'
import type { PetRecord } from '../../state/records'
import { markDirty } from '../../state/save'
import { climb } from './kernel'

/** It may have died between the fight and its reward. */
export function gainKxp(pet: PetRecord | null | undefined, amount: number): void {
  if (pet) Object.assign(pet, climb(pet.klv || 1, (pet.kxp || 0) + amount))
}

/** Gives a pet battle experience, and tells the page of a new level. */
export function grantKxp(pet: PetRecord | null | undefined, amount: number): void {
  if (!pet) return
  const before = pet.klv || 1
  gainKxp(pet, amount)
  if (pet.klv > before) tell({ what: 'battle-level', pet })
  markDirty()
}
