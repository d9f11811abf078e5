import { expPetAway } from '../care/rules/trip'
import { now } from '../core/time'
import type { PetRecord } from '../state/records'
import { curW } from './model/world-state'

declare module '../state/records' {
  interface PetRecord {
    /** How older saves say that a pet is not at home. */
    awayUntil?: number
    expUntil?: number
    expedition?: unknown
    world?: string
    homeWorld?: string
  }
}

/** Whether the pet is somewhere else than the place that is shown. */
export function isAway(pet: PetRecord | null | undefined): boolean {
  if (!pet) return true
  const { awayUntil = 0, expUntil = 0, expedition, world, homeWorld } = pet
  const elsewhere = [world, homeWorld].some(place => place && place !== curW())
  return expPetAway(pet) || Math.max(awayUntil, expUntil) > now() || Boolean(expedition) || elsewhere
}
