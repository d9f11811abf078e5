import { SPECIES } from '../../art/species'
import { STAGEP } from '../../art/stages'
import { clamp, isFiniteNumber, isPlainMap, numberOr, own } from '../../core/numbers'
import { ri } from '../../core/random'
import { tx } from '../../core/texts'
import { DAY, now } from '../../core/time'
import { trustPlots } from '../../garden/model'
import { S } from '../../state/game-state'
import { CARE_CALLS, type PetRecord } from '../../state/records'
import { MOST_POOPS, normalizePoop } from './droppings'
import { isHeavy, Nutrition } from './nutrition'
import { stageFor } from './stages'

/** So many letters has a pet's name at most, also on its way to another phone. */
export const PET_NAME_LENGTH = 14

/** A baby of that species. It joins the family when it hatches. */
export function newPet(species: string, name = ''): PetRecord {
  const born = now()
  return {
    id: `p${born}${ri(0, 999, 'care.index_html.466366')}`,
    species,
    name: name || tx(own(SPECIES, species)?.name),
    born,
    sat: 82,
    joy: 85,
    ene: 90,
    cle: 95,
    hp: 100,
    weight: 820,
    bond: 0,
    bondLvl: 1,
    sick: false,
    sickSince: 0,
    vitaUntil: 0,
    poops: [],
    poopAt: 0,
    sleeping: false,
    autoSlept: false,
    sleepSince: 0,
    sleepReason: '',
    forcedSleep: false,
    pendingForcedSleep: false,
    mistakes: 0,
    call: null,
    callSince: 0,
    stage: 'baby',
    form: null,
    acc: [],
    chubby: false,
    lastLine: 0,
    diet: 0,
    narben: [],
    lossStreak: 0,
    klv: 1,
    kxp: 0,
    tal: {
      atk: ri(0, 6, 'care.index_html.466812'),
      def: ri(0, 6, 'care.index_html.466824'),
      spd: ri(0, 6, 'care.index_html.466836'),
    },
    role: S?.pets?.length ? 'geparkt' : 'haupt',
  }
}

type NumberField =
  'sat' | 'joy' | 'ene' | 'cle' | 'hp' | 'weight' | 'bond' | 'bondLvl' | 'mistakes' | 'klv' | 'kxp'

/** What a broken number becomes, and the range of a sound one. */
const RANGES: [NumberField, number, number, number][] = [
  ['sat', 60, 0, 100],
  ['joy', 60, 0, 100],
  ['ene', 60, 0, 100],
  ['cle', 60, 0, 100],
  ['hp', 60, 0, 100],
  ['weight', 900, 300, 4000],
  ['bond', 0, 0, 1e9],
  ['bondLvl', 1, 1, 50],
  ['mistakes', 0, 0, 1e6],
  ['klv', 1, 1, 10_000],
  ['kxp', 0, 0, 1e9],
]

/**
 * What began at a date that has not come yet began today. Either the clock was wrong then, or it is now, as after an
 * empty battery: then the old date counts again as soon as the clock is right.
 */
const STARTS = ['callSince', 'sleepSince'] as const
const LASTING = ['born', 'sickSince'] as const

/** Nobody comes back after so long: the clock has jumped, and the pet is no older than before. */
const NEVER_AWAY = 5 * 365 * DAY

/** After an absence of `gap` milliseconds by the clock of the device. */
export function trustClock(pet: PetRecord, gap: number): void {
  for (const start of LASTING) {
    const date = pet.ahead?.[start]
    if (isFiniteNumber(date) && date <= now()) {
      if (gap >= (date - pet[start]) / 2) pet[start] = date
      delete pet.ahead![start]
    } else if (gap > NEVER_AWAY && pet[start]) pet[start] += gap
  }
}

const FLAGS = ['sleeping', 'autoSlept', 'pendingForcedSleep', 'forcedSleep'] as const

/** Repairs a record in place, so that no damage stays for ever. */
export function healPet<P extends PetRecord | null | undefined>(pet: P): P {
  if (!pet) return pet
  for (const [field, fresh, low, high] of RANGES) {
    const value: unknown = pet[field]
    pet[field] = isFiniteNumber(value) ? clamp(value, low, high) : fresh
  }
  if (!isPlainMap(pet.tal)) pet.tal = { atk: ri(0, 6), def: ri(0, 6), spd: ri(0, 6) }
  const time = now()
  if (!isFiniteNumber(pet.born)) pet.born = time
  for (const start of STARTS) if (pet[start] > time) pet[start] = time
  if (!isPlainMap(pet.ahead)) delete pet.ahead
  for (const start of LASTING) {
    if (!(pet[start] > time)) continue
    pet.ahead = { [start]: pet[start], ...pet.ahead }
    pet[start] = time
  }
  if (pet.poopAt > time + DAY) pet.poopAt = time
  // A vitamin helps for a day, whatever the clock said when it was given
  pet.vitaUntil = Math.min(numberOr(pet.vitaUntil, 0), time + DAY)
  if (!own(STAGEP, pet.stage)) pet.stage = stageFor(pet)
  if (!CARE_CALLS.includes(pet.call!)) pet.call = null
  const poops = Array.isArray(pet.poops) ? pet.poops : []
  pet.poops = poops.slice(0, MOST_POOPS).map((poop, i) => normalizePoop(pet, poop, i))
  if (!Array.isArray(pet.acc)) pet.acc = []
  if (!Array.isArray(pet.narben)) pet.narben = []
  pet.lossStreak = numberOr(pet.lossStreak, 0)
  for (const flag of FLAGS) pet[flag] = Boolean(pet[flag])
  if (typeof pet.sleepReason !== 'string')
    pet.sleepReason = pet.forcedSleep ? 'forced' : pet.sleeping ? 'manual' : ''
  if (!isFiniteNumber(pet.sleepSince)) pet.sleepSince = pet.sleeping ? time : 0
  Nutrition.ensure(pet)
  pet.chubby = isHeavy(pet)
  return pet
}

function soundBalance(value: unknown): number {
  if (isFiniteNumber(value) && value >= 0) return value
  const read = Number(value)
  return Number.isFinite(read) ? Math.max(0, Math.round(read)) : 0
}

/** Repairs what the rules of life read from the state; it runs every second. */
export function healState(): void {
  if (!S) return
  S.coins = soundBalance(S.coins)
  S.stars = soundBalance(S.stars)
  if (Array.isArray(S.pets)) {
    S.pets.forEach((pet, i) => {
      if (healPet(pet) && !pet.role) pet.role = i === S.activeIdx ? 'haupt' : 'geparkt'
    })
  }
  if (!isPlainMap(S.inv)) S.inv = {}
  if (!isPlainMap(S.owned)) S.owned = {}
  if (S.owned.blanket || S.inv.blanket) {
    S.owned.blanket = 1
    S.inv.blanket = Math.max(1, numberOr(S.inv.blanket, 0))
  }
  trustPlots(S.plots)
}
