import { STAGEP } from '../../art/stages'
import { clamp, own } from '../../core/numbers'
import { DAY, now } from '../../core/time'
import { ACH, type Achievement } from '../../economy/achievements'
import { S } from '../../state/game-state'
import type { CareCall, PetRecord, Stage } from '../../state/records'
import { markDirty } from '../../state/save'
import { tell } from './events'

/** What the pet asks for; the first need that presses. */
export function computeCall(pet: PetRecord): CareCall | null {
  if (pet.sleeping) return null
  if (pet.sick) return 'sick'
  if (pet.sat < 15) return 'hungry'
  if (pet.poops.length >= 2) return 'poop'
  if (pet.cle < 15) return 'dirty'
  if (pet.joy < 15) return 'bored'
  return pet.ene < 12 ? 'tired' : null
}

export function makeSick(pet: PetRecord): void {
  if (pet.sick) return
  pet.sick = true
  pet.sickSince = now()
  markDirty()
  tell({ what: 'sick', pet })
}

export const ageDays = (pet: Pick<PetRecord, 'born'>) => Math.max(0, Math.floor((now() - pet.born) / DAY))

/** How large a pet stands in the scene. */
export const petScale = (pet?: Pick<PetRecord, 'stage'> | null) =>
  pet ? clamp((own(STAGEP, pet.stage) ?? STAGEP.adult).size, 0.4, 1.25) : 1

const NARBE_STREAK = 3
const NARBE_MAX_STUFE: Record<Stage, number> = {
  baby: 0,
  kid: 1,
  teen: 2,
  adult: 3,
  mature: 4,
  senior: 5,
}

/** Three lost fights in a row leave a scar, as many as the pet's stage allows. */
export function battleScar(pet: PetRecord | null | undefined, win: boolean, time = now()): void {
  if (!pet) return
  if (!Array.isArray(pet.narben)) pet.narben = []
  pet.lossStreak = win ? 0 : (pet.lossStreak || 0) + 1
  if (pet.lossStreak < NARBE_STREAK || pet.narben.length >= (own(NARBE_MAX_STUFE, pet.stage) ?? 0)) return
  pet.narben.push({ id: `n${pet.narben.length}`, ts: time })
  pet.lossStreak = 0
}

export function achVal({ stat }: Achievement): number {
  if (stat === 'coinsNow') return S.coins
  if (stat === 'albumCount') return S.album.seen.length
  return S.stats[stat] ?? 0
}

/** Marks achievements that have just been reached; they are claimed on their page. */
export function achCheck(): void {
  const reached = ACH.filter(row => !S.ach[row.id] && achVal(row) >= row.c)
  if (!reached.length) return
  for (const { id } of reached) S.ach[id] = 'ready'
  markDirty()
  tell({ what: 'achievements' })
}
