/*
 * Applies the time between `S.lastSeen` and now to all pets in one calculation instead of tick by
 * tick. `offlineSim` measures the gap, caps it by difficulty and passes each pet to `live`, which
 * lowers the needs first and then derives droppings, sickness and health from them. Records are
 * changed in place and marked for saving; the answer sums up the absence, or is undefined if it
 * was too short.
 */
import { clamp, numberOr } from '../../core/numbers'
import { draw } from '../../core/random'
import { DAY, HOUR, MIN, now } from '../../core/time'
import { SUN } from '../../sky/sun'
import { type Difficulty, md } from '../../state/difficulty'
import { S } from '../../state/game-state'
import type { PetRecord } from '../../state/records'
import { markDirty } from '../../state/save'
import { MOST_POOPS, makePoop } from './droppings'
import { AWAKE, ENERGY, sleepEnergy } from './energy'
import { healState, trustClock } from './pet'
import { PetIndex } from './pet-index'
import { careRate, giveGrace, sickLoss } from './simulation'
import { growUp } from './stages'

const SHORTEST = 45_000
const NIGHT_HOURS = 8
const HOURS_PER_POOP = 4

interface CatchUp {
  /**
   * `gap` is the real absence, `simMs` the part that counted after the cap, and `sleptH` the
   * longest sleep among the pets.
   */
  gap: number
  simMs: number
  sleptH: number
}

/** Whether the last `gap` milliseconds touched the night. */
function coveredNight(gap: number): boolean {
  if (gap >= DAY) return true
  const { sunrise, sunset } = SUN.upd()
  const end = now()
  // Samples every half hour from the start of the gap, against today's sunrise and sunset.
  for (let time = end - gap; time <= end; time += 30 * MIN) {
    const hour = new Date(time).getHours()
    if (hour >= sunset || hour < sunrise) return true
  }
  return false
}

function droppingsWhileAway(pet: PetRecord, careHours: number): void {
  pet.parkPoopCareH = numberOr(pet.parkPoopCareH, 0) + careHours
  const count = Math.min(MOST_POOPS - pet.poops.length, Math.floor(pet.parkPoopCareH / HOURS_PER_POOP))
  if (count <= 0) return
  // Takes off just the hours of droppings that found room, so the rest waits for a cleared yard.
  pet.parkPoopCareH -= HOURS_PER_POOP * count
  for (let i = 0; i < count; i++) pet.poops.push(makePoop(pet))
}

function sicknessWhileAway(pet: PetRecord, hours: number, gap: number, { sickRisk }: Difficulty): void {
  if (pet.sick || now() <= pet.vitaUntil || (pet.cle >= 25 && pet.sat >= 15)) return
  // Hours count up to 10, with an extra share beyond 5, so the risk levels off at 0.18 times
  // `sickRisk`.
  const risk = 0.012 * sickRisk * Math.min(hours, 10) + (hours > 5 ? 0.06 * sickRisk : 0)
  if (draw('care.index_html.499084') >= risk * careRate(pet)) return
  pet.sick = true
  pet.sickSince = now() - Math.min(0.3 * gap, 3 * HOUR)
}

/** Lives through an absence in one step and answers the hours the pet has slept. */
function live(pet: PetRecord, hours: number, gap: number, night: boolean, mode: Difficulty): number {
  const care = careRate(pet)
  const k = mode.decay * care
  const asleepBefore = pet.sleeping
  // A pet already asleep sleeps through; one left awake sleeps at most eight hours, and only if
  // the gap touched the night.
  const asleep = asleepBefore ? hours : night ? Math.min(hours, NIGHT_HOURS) : 0
  const awake = Math.max(0, hours - asleep)
  if (asleep) sleepEnergy(pet, asleep)
  pet.sat = clamp(pet.sat - (8 * awake + 3 * asleep) * k, 0, 100)
  pet.joy = clamp(pet.joy - (6 * awake + 1.5 * asleep) * k, 0, 100)
  pet.ene = clamp(pet.ene - ENERGY.AWAKE_PER_HOUR * k * awake, 0, 100)
  pet.cle = clamp(pet.cle - 4 * k * hours, 0, 100)
  if (asleep && pet.ene >= 100) Object.assign(pet, AWAKE)
  else if (asleepBefore) pet.sleepReason ||= 'manual'
  // Sickness reads the lowered `cle` and `sat`, and health reads the new `sick`, so these steps
  // must follow in this order.
  droppingsWhileAway(pet, hours * care)
  sicknessWhileAway(pet, hours, gap, mode)
  // Illness and hunger cost health in waking hours alone; a sleeping pet loses none.
  const losses = (pet.sick ? sickLoss() * awake : 0) + (pet.sat <= 0 ? 3 * awake : 0)
  const gain = !pet.sick && pet.sat > 30 ? 5 * hours : 0
  pet.hp = clamp(pet.hp + (gain - losses) * care, mode.death ? 1 : 5, 100)
  growUp(pet)
  return asleep
}

/** Catches up with the time away. It is kinder than the tick and never takes a pet. */
export function offlineSim(): CatchUp | undefined {
  if (!S) return
  healState()
  const time = now()
  // Without a `lastSeen` the gap is 0, and with a clock set back it is negative; both end at the
  // next check.
  const gap = time - (S.lastSeen || time)
  if (gap < SHORTEST) return
  for (const pet of S.pets) trustClock(pet, gap)
  const mode = md()
  const simMs = Math.min(gap, mode.offCap)
  const hours = simMs / HOUR
  // Uses the real gap, not the capped hours: after 30 hours away, the eight that count can all be
  // sleep.
  const night = coveredNight(gap)
  let sleptH = 0
  for (const pet of S.pets) {
    sleptH = Math.max(sleptH, live(pet, hours, gap, night, mode))
    // An open call starts anew, so the absence isn't held against the player.
    if (pet.call) pet.callSince = time
  }
  giveGrace()
  healState()
  markDirty()
  PetIndex.sync()
  return { gap, simMs, sleptH }
}
