import { SPECIES } from '../../art/species'
import { clamp, isPlainMap, numberOr, own } from '../../core/numbers'
import { ri } from '../../core/random'
import { tx } from '../../core/texts'
import { MIN, now } from '../../core/time'
import { addFields, ifLike, like } from '../../state/fields'
import type { GameState } from '../../state/game-state'
import { FORMS, type PetRecord } from '../../state/records'
import { healPet } from './pet'

export const PET_SWITCH_MS = 5 * MIN

/** What else stands in a pet's record, as far as rules and screens count on its kind. */
const KINDS = {
  sick: false,
  sickSince: 0,
  vitaUntil: 0,
  poopAt: 0,
  callSince: 0,
  diet: 0,
  lastLine: 0,
  tal: { atk: 0, def: 0, spd: 0 },
}

const isKnown = (pet: unknown): pet is PetRecord => isPlainMap(pet) && own(SPECIES, pet.species) !== undefined

/** Pets of unknown species leave a loaded state; the others come out whole, with a name and an id of their own. */
export function repairPets(found: unknown): PetRecord[] {
  const time = now()
  const pets = Array.isArray(found) ? found.filter(isKnown) : []
  const taken = new Set(['__proto__'])
  for (const pet of pets) {
    healPet(pet)
    like(pet, KINDS)
    if (!FORMS.includes(pet.form!)) pet.form = null
    pet.acc = pet.acc.filter(id => typeof id === 'string')
    if (typeof pet.name !== 'string' || !pet.name) pet.name = tx(SPECIES[pet.species].name)
    if (typeof pet.id !== 'string' || !pet.id) pet.id = `p${time}${ri(0, 999)}`
    while (taken.has(pet.id)) pet.id += '-'
    taken.add(pet.id)
  }
  return pets
}

const petsOf = ({ pets }: GameState): PetRecord[] =>
  (Array.isArray(pets) ? pets.filter(isPlainMap) : []) as never

/** Where the active pet stands among so many. */
const activeOf = (found: unknown, pets: readonly unknown[]) =>
  clamp(Math.floor(numberOr(found, 0)), 0, Math.max(0, pets.length - 1))

/** The pet that leads a save which isn't played now. Nothing else of it is looked at, however long or bent it is. */
export function leaderOf({
  pets,
  activeIdx,
}: {
  pets?: unknown
  activeIdx?: unknown
}): PetRecord | undefined {
  const known = Array.isArray(pets) ? pets.filter(isKnown) : []
  return repairPets([known[activeOf(activeIdx, known)]])[0]
}

/** The pet at the active place leads, all others are parked. */
function keepActive(found: unknown, state: GameState): number {
  const pets = Array.isArray(state.pets) ? state.pets : []
  const active = activeOf(found, pets)
  pets.forEach((pet, i) => {
    if (isPlainMap(pet)) pet.role = i === active ? 'haupt' : 'geparkt'
  })
  return active
}

/** A place never closes again: a family that has filled it keeps it. */
const placeOf = (pets: number) => (found: unknown, state: GameState) =>
  petsOf(state).length >= pets || (found as boolean | undefined)

/** The lock after a switch lasts five minutes from its start; longer ones of older saves are cut. */
function switchLock({ activeSwitchAt, activeSwitchUntil }: GameState): { at: number; until: number } {
  const time = now()
  const [from, to] = [activeSwitchAt, activeSwitchUntil].map(value => numberOr(Number(value), 0))
  const at = from > 0 && from <= time && from < to ? from : time
  const until = Math.min(to, at + PET_SWITCH_MS)
  return until > time ? { at, until } : { at: 0, until: 0 }
}

export function install(): void {
  addFields({
    pets: { fresh: () => [], repair: repairPets, shared: 25 },
    activeIdx: { fresh: () => 0, upkeep: keepActive, shared: 26 },
    activeSwitchAt: { upkeep: (_found, state) => switchLock(state).at, shared: 14 },
    activeSwitchUntil: { upkeep: (_found, state) => switchLock(state).until, shared: 15 },
    platz2: { upkeep: placeOf(3), shared: 59 },
    platz3: { upkeep: placeOf(4), shared: 60 },
    platz4: { upkeep: placeOf(5), shared: 61 },
    gen: { fresh: () => 1, repair: found => Math.max(1, Math.round(numberOr(found, 1))), shared: 3 },
    memorial: { fresh: () => [], repair: found => like(found, []).filter(isPlainMap) as never, shared: 33 },
    hardDayStamp: { fresh: () => '', shared: 41 },
    mealDone: { repair: ifLike(''), shared: 74 },
  })
}
