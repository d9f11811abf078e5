import { ACCREG, type Slot } from '../art/accessories/catalogue'
import { own } from '../core/numbers'
import type { PetRecord } from '../state/records'
import { ITEMS } from './items'

export const regionOf = (id: string): Slot => own(ACCREG, id) ?? 'kopf'

/** Costumes are too large for the little ones. */
export const isTooSmallFor = (id: string, { stage }: PetRecord) =>
  Boolean(ITEMS[id].cap) && (stage === 'baby' || stage === 'kid')

/**
 * Puts something on, or takes it off again. One thing fits each place, and a costume of the whole figure leaves room
 * for nothing else. Answers what had to make way.
 */
export function wear(pet: PetRecord, id: string): string[] {
  if (pet.acc.includes(id)) {
    pet.acc = pet.acc.filter(worn => worn !== id)
    return []
  }
  const place = regionOf(id)
  const makesWay = (worn: string) => place === 'voll' || [place, 'voll'].includes(regionOf(worn))
  const gone = pet.acc.filter(makesWay)
  pet.acc = [...pet.acc.filter(worn => !makesWay(worn)), id]
  return gone
}
