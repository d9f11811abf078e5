import { own } from '../../core/numbers'
import { SUN } from '../../sky/sun'
import { S } from '../../state/game-state'
import type { PetRecord } from '../../state/records'

export type Chronotype = 'early' | 'night' | 'norm'

/** The inner clock of each species. */
const CHRONO: Record<string, Chronotype> = {
  flauschi: 'early',
  wuschel: 'early',
  funki: 'early',
  prisma: 'early',
  grummel: 'night',
  boo: 'night',
  kraxx: 'night',
  luni: 'night',
  nyx: 'night',
  quarzi: 'night',
  schlupfi: 'night',
  traumi: 'night',
  mopsi: 'norm',
  zahni: 'norm',
  glibbi: 'norm',
  vulki: 'norm',
  donni: 'norm',
}

const SHIFT: Record<Chronotype, number> = { early: -1.5, night: 2, norm: 0 }

export const chronoOf = (pet: Pick<PetRecord, 'species'>): Chronotype => own(CHRONO, pet.species) ?? 'norm'
const chronoShift = (pet: Pick<PetRecord, 'species'>): number => SHIFT[chronoOf(pet)]

/** Whether it is night for this pet: owls stay up two hours longer, early birds go to bed sooner. */
export function petNight(pet: Pick<PetRecord, 'species'>): boolean {
  const { hr, sunrise, sunset } = SUN.upd()
  const hour = (hr - chronoShift(pet) + 24) % 24
  return hour < sunrise - 0.4 || hour > sunset + 0.9
}

type Meal = 'breakfast' | 'lunch' | 'dinner'

export function mealNow(): Meal | null {
  const { hr, sunrise } = SUN.upd()
  const breakfast = Math.min(9, Math.max(7, sunrise + 1.3))
  if (hr >= breakfast && hr < breakfast + 1.5) return 'breakfast'
  if (hr >= 12 && hr < 13.2) return 'lunch'
  if (hr >= 18 && hr < 19.4) return 'dinner'
  return null
}

/** Whether the player is at work or school now, and care calls must not age. */
export function inWorkWin(date = new Date()): boolean {
  if (!S?.work?.on) return false
  const { von, bis } = S.work
  const slot = date.getHours() * 2 + (date.getMinutes() >= 30 ? 1 : 0)
  return von <= bis ? slot >= von && slot < bis : slot >= von || slot < bis
}
