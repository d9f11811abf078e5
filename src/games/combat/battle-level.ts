import { tell } from '../../care/rules/events'
import type { PetRecord } from '../../state/records'
import { markDirty } from '../../state/save'
import { climb } from './kernel'

/** Gives a pet battle experience; it may have died between the fight and its reward. */
export function grantKxp(pet: PetRecord | null | undefined, amount: number): void {
  if (!pet) return
  const before = pet.klv || 1
  Object.assign(pet, climb(before, (pet.kxp || 0) + amount))
  if (pet.klv > before) tell({ what: 'battle-level', pet })
  markDirty()
}
