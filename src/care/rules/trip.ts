import { isPlainMap } from '../../core/numbers'
import { MIN, now } from '../../core/time'
import { addFields } from '../../state/fields'
import { S } from '../../state/game-state'
import type { PetRecord } from '../../state/records'
import { isIll } from './illness'

/** A pet on its way through the world; one of the whole family at a time. */
export interface Trip {
  petId: string
  dest: string
  start: number
  dur: number
}

declare module '../../state/game-state' {
  interface GameState {
    exp?: Trip | null
  }
}

const LONGEST = 90 * MIN

/** Whether this pet is on a trip. */
export const expPetAway = (pet?: { id: string } | null): boolean => Boolean(pet && S?.exp?.petId === pet.id)

/** How long the trip still takes, in milliseconds. */
export const expRemain = (): number => (S.exp ? Math.max(0, S.exp.start + S.exp.dur - now()) : 0)

/** Whoever falls ill on a trip finds nothing. An illness that came later takes nothing away. */
export const fellIllOn = (trip: Trip, pet: PetRecord): boolean =>
  isIll(pet) && !(pet.sickSince >= trip.start + trip.dur)

function repair(found: unknown): Trip | null {
  if (!isPlainMap(found)) return null
  const { petId, dest, start, dur } = found
  const sound =
    typeof petId === 'string' && typeof dest === 'string' && Number.isFinite(start) && Number.isFinite(dur)
  // A start in the future was written by a wrong clock: the pet sets off now, and comes back
  return sound
    ? { petId, dest, start: Math.min(start as number, now()), dur: Math.min(dur as number, LONGEST) }
    : null
}

export function install(): void {
  addFields({ exp: { repair, upkeep: repair, shared: 66 } })
}
