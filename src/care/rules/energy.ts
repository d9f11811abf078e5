import { clamp } from '../../core/numbers'
import { op, slot } from '../../core/seams'
import { now } from '../../core/time'
import { activePet, S } from '../../state/game-state'
import type { PetRecord } from '../../state/records'
import { markDirty } from '../../state/save'
import { tell } from './events'

export const ENERGY = {
  WARN: 25,
  /** At or below it a pet is too tired to play. */
  CRITICAL: 15,
  EMPTY: 0,
  /** Nobody wakes a pet below it that fell asleep from exhaustion. */
  FORCED_WAKE: 25,
  SLEEP_PER_HOUR: 33,
  AWAKE_PER_HOUR: 5,
}

export const hasBlanket = () => Boolean(S?.owned?.blanket || S?.inv?.blanket)

export function sleepEnergy(pet: PetRecord, hours: number, factor = 1): number {
  pet.ene = clamp(pet.ene + ENERGY.SLEEP_PER_HOUR * hours * (hasBlanket() ? 1.2 : 1) * factor, 0, 100)
  return pet.ene
}

/** Whether a minigame or a run through the depths is open; the games fill it. */
export const petActivityRunning = slot(() => false)

type SleepReason = 'manual' | 'night' | 'forced'

/** True when the pet fell asleep now. `auto` marks a sleep that the game decides. */
export const sleepPet = op((pet: PetRecord | null, auto?: boolean, reason?: SleepReason): boolean => {
  if (!pet) return false
  const why = reason ?? (auto ? 'night' : 'manual')
  const bed = pet.bedId || pet.houseBed || `bed-${pet.id}`
  Object.assign(pet, { bedId: bed, houseBed: bed, room: 'innen' })
  if (why === 'forced') pet.forcedSleep = true
  pet.pendingForcedSleep = false
  pet.sleepReason = why
  pet.autoSlept = Boolean(auto)
  pet.sleepSince ||= now()
  markDirty()
  if (pet.sleeping) return false
  pet.sleeping = true
  pet.call = null
  tell({ what: 'asleep', pet })
  return true
})

/** What a pet that is awake knows of sleep. */
export const AWAKE = {
  sleeping: false,
  autoSlept: false,
  pendingForcedSleep: false,
  forcedSleep: false,
  sleepReason: '',
  sleepSince: 0,
} satisfies Partial<PetRecord>

/** True when the pet woke. `natural` marks a pet that has slept its fill. */
export const wakePet = op((pet: PetRecord | null, natural?: boolean): boolean => {
  if (!pet?.sleeping) return false
  if (!natural && (pet.forcedSleep || pet.sleepReason === 'forced') && pet.ene < ENERGY.FORCED_WAKE) {
    tell({ what: 'too-tired-to-wake', pet })
    return false
  }
  const grumpy = !natural && pet.ene < 75
  Object.assign(pet, AWAKE)
  if (grumpy) pet.joy = Math.max(0, pet.joy - 5)
  markDirty()
  tell({ what: 'awake', pet, natural: Boolean(natural), grumpy })
  return true
})

export function forceSleepPet(pet: PetRecord | null): boolean {
  if (!pet) return false
  Object.assign(pet, { pendingForcedSleep: false, forcedSleep: true, sleepReason: 'forced' })
  if (!pet.sleeping) sleepPet(pet, true, 'forced')
  else {
    pet.autoSlept = true
    pet.sleepSince ||= now()
    markDirty()
  }
  return true
}

/** After a game: a pet that ran out of energy meanwhile falls asleep now. */
export const resolvePendingForcedSleep = (pet: PetRecord | null = activePet()): boolean =>
  pet?.pendingForcedSleep ? forceSleepPet(pet) : false

/** An exhausted pet falls asleep at once, or right after the game it is playing. */
export function enforceEnergyState(pet: PetRecord | null): boolean {
  if (!pet || pet.ene > ENERGY.EMPTY) return false
  pet.ene = 0
  if (!petActivityRunning()) return forceSleepPet(pet)
  if (!pet.sleeping && !pet.pendingForcedSleep) {
    pet.pendingForcedSleep = true
    pet.sleepReason = 'pending'
    markDirty()
  }
  return false
}
