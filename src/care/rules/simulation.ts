import { clamp } from '../../core/numbers'
import { draw } from '../../core/random'
import { slot } from '../../core/seams'
import { MIN, now, todayStr } from '../../core/time'
import { SUN } from '../../sky/sun'
import { weatherKind, wxMods } from '../../sky/weather'
import { count } from '../../state/counters'
import { type Difficulty, md, worldFull, worldOn } from '../../state/difficulty'
import { activePet, S } from '../../state/game-state'
import type { PetRecord } from '../../state/records'
import { dirty, markDirty, save } from '../../state/save'
import { chronoOf, inWorkWin, mealNow, petNight } from './daytime'
import { MOST_POOPS, makePoop } from './droppings'
import { ENERGY, enforceEnergyState, sleepEnergy, sleepPet, wakePet } from './energy'
import { tell } from './events'
import { grimTick, oldAge } from './farewell'
import { achCheck, computeCall, makeSick } from './needs'
import { isHeavy, Nutrition } from './nutrition'
import { healState } from './pet'
import { PetIndex } from './pet-index'
import { growUp } from './stages'

const TICK = 1 / 3600
const SAVE_EVERY = 4000

/** A parked pet needs a fifth of the care. */
export const careRate = (pet: PetRecord) => (pet.role === 'geparkt' ? 0.2 : 1)

const lower = (pet: PetRecord, need: 'sat' | 'joy' | 'ene' | 'cle', perHour: number, hours: number) => {
  pet[need] = clamp(pet[need] - perHour * hours, 0, 100)
}

const EARLY = ['dawn', 'morning']
const LATE = ['golden', 'dusk', 'night']

/** Early birds tire in the evening, owls in the morning. */
function chronoFactor(pet: PetRecord): number {
  const type = chronoOf(pet)
  const { phase } = SUN.upd()
  if (!worldOn() || type === 'norm') return 1
  const inEarly = EARLY.includes(phase)
  if (!inEarly && !LATE.includes(phase)) return 1
  return inEarly === (type === 'night') ? 1.3 : 0.72
}

function awakeNeeds(pet: PetRecord, k: number): void {
  const weather = wxMods()
  const meal = worldOn() && mealNow() ? 1.45 : 1
  lower(pet, 'sat', 8 * k * meal * weather.sat, TICK)
  lower(pet, 'joy', (pet.chubby ? 7.5 : 6) * k * weather.joy, TICK)
  lower(pet, 'ene', ENERGY.AWAKE_PER_HOUR * k * chronoFactor(pet) * weather.ene, TICK)
  lower(pet, 'cle', (4 + 2.5 * pet.poops.length) * k * weather.cle, TICK)
}

function sleepingNeeds(pet: PetRecord, k: number, active: boolean): void {
  sleepEnergy(pet, TICK, active ? 1 : 0.6)
  lower(pet, 'sat', 3 * k, TICK)
  lower(pet, 'joy', 1.5 * k, TICK)
  if (pet.ene >= 100 && !petNight(pet)) wakePet(pet, true)
}

const SICK_LOSS: Record<string, number> = { easy: 3, standard: 5 }
export const sickLoss = () => SICK_LOSS[S.mode] ?? 8

const WEIGHT_LOSS: Record<string, number> = { emaciated: 4, thin: 1.2, chubby: 0.8, obese: 3 }

const thrives = (pet: PetRecord) => !pet.sick && pet.sat > 30 && pet.cle > 20 && pet.joy > 20

function healthPerHour(pet: PetRecord): number {
  const losses =
    (pet.sick ? sickLoss() : 0) +
    (pet.sat <= 0 ? 6 : 0) +
    (pet.cle <= 0 ? 3 : 0) +
    (WEIGHT_LOSS[Nutrition.weightState(pet)] ?? 0)
  return (thrives(pet) ? 5 : 0) - losses
}

const WARM_HATS = ['beanie', 'santahat']

function weatherRisk(pet: PetRecord): number {
  if (!worldFull()) return 0
  const kind = weatherKind()
  if (kind === 'snow') return pet.acc.some(id => WARM_HATS.includes(id)) ? 0 : 0.03
  return kind === 'storm' || kind === 'rain' ? 0.015 : 0
}

/** One chance to fall ill, by how the pet lives. */
export function sicknessRoll(pet: PetRecord, factor?: number): void {
  if (pet.sick || now() < pet.vitaUntil) return
  const risk =
    (pet.cle < 20 ? 0.08 : 0) +
    (pet.poops.length >= 2 ? 0.05 : 0) +
    (pet.chubby ? 0.03 : 0) +
    (pet.sat < 10 ? 0.04 : 0) +
    weatherRisk(pet)
  if (draw('care.index_html.488035') < risk * md().sickRisk * (factor || 1)) makeSick(pet)
}

function dropping(pet: PetRecord): void {
  if (pet.sleeping || !pet.poopAt || now() < pet.poopAt) return
  pet.poopAt = 0
  markDirty()
  if (pet.poops.length >= MOST_POOPS) return
  pet.poops.push(makePoop(pet))
  tell({ what: 'dropping', pet })
}

function careCall(pet: PetRecord, { callMin, sickRisk }: Difficulty): void {
  const before = pet.call || null
  // At work or school nobody is called; who called before goes on
  pet.call = before || !inWorkWin() ? computeCall(pet) : null
  if (pet.call !== before) {
    if (!before) pet.callSince = now()
    tell({ what: before ? 'call-changed' : 'call-began', pet })
  }
  if (!pet.call) return
  if (inWorkWin()) pet.callSince = now()
  else if (now() - pet.callSince > callMin * MIN) {
    pet.mistakes++
    pet.callSince = now()
    tell({ what: 'care-mistake', pet })
    if (draw('care.index_html.492822') < 0.3 * sickRisk) makeSick(pet)
    markDirty()
  }
}

function petTick(pet: PetRecord, active: boolean, mode: Difficulty, grace: boolean): void {
  const care = careRate(pet)
  const k = mode.decay * care
  if (growUp(pet)) {
    markDirty()
    PetIndex.sync()
    if (active) tell({ what: 'stage', pet, stage: pet.stage })
  }
  if (pet.sleeping) sleepingNeeds(pet, k, active)
  else {
    awakeNeeds(pet, k)
    if (active && pet.ene < 30 && petNight(pet)) sleepPet(pet, true, 'night')
  }
  if (active) enforceEnergyState(pet)
  pet.chubby = isHeavy(pet)
  const least = mode.death ? (grace ? 1 : 0) : 5
  pet.hp = clamp(pet.hp + healthPerHour(pet) * TICK * care, least, 100)
  dropping(pet)
  if (!pet.sleeping && draw('care.index_html.492138') < 0.025 * care) {
    sicknessRoll(pet, worldOn() ? clamp(1 - 0.045 * pet.diet, 0.6, 1.35) : 1)
  }
  if (active) careCall(pet, mode)
}

/** The easy mode says once that nobody dies when a pet was at its weakest. */
function recoveryNote(mode: Difficulty): void {
  const pet = activePet()
  if (!pet) return
  if (pet.hp > 30) pet._easyWarn = false
  else if (!mode.death && pet.hp <= 6 && !pet._easyWarn) {
    pet._easyWarn = true
    tell({ what: 'recovered', pet })
  }
}

function countHardDay(): void {
  const today = todayStr()
  if (S.mode !== 'hard' || !S.pets.length || S.hardDayStamp === today) return
  S.hardDayStamp = today
  count(S, 'hardDays')
  markDirty()
}

/** Whether a minigame covers the page; the games fill it. */
export const gameIsOpen = slot(() => false)

/** Whether the page can't be seen; its pets are then cared for elsewhere, and caught up with later. */
const isHidden = () => typeof document !== 'undefined' && document.hidden

let grace = false
let savedAt = 0

/** The next tick after an absence is kind: it can't take the last health. */
export function giveGrace(): void {
  grace = true
}

/** One second of life for the whole family. */
export function simTick(): void {
  if (!S?.onboarded || isHidden()) return
  const mode = md()
  const kind = grace
  grace = false
  healState()
  // A stage scene or a death may change the family while we go through it.
  for (const pet of [...S.pets]) if (pet) petTick(pet, pet === activePet(), mode, kind)
  grimTick(gameIsOpen())
  recoveryNote(mode)
  oldAge(gameIsOpen())
  countHardDay()
  achCheck()
  // After the clock was set back, the last save seems to lie ahead
  if (dirty && Math.abs(now() - savedAt) >= SAVE_EVERY) {
    savedAt = now()
    save()
  }
}
