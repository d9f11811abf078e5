import { SPECIES } from '../art/species'
import { type MealResult, Nutrition, PetNutritionCore } from '../care/rules/nutrition'
import { healPet } from '../care/rules/pet'
import { isPlainMap, numberOr, own } from '../core/numbers'
import { ITEMS } from '../economy/items'
import { countForQuests, weekKey } from '../garden/weekly-quests'
import { utcDay } from '../sky/idle/memory'
import type { GameState } from '../state/game-state'
import type { PetRecord } from '../state/records'
import { writeSave } from './shared-save'

// The three things that can be done to a pet outside the game. Each is one write, or nothing.

const COUNTERS = { feed: 'feeds', boop: 'boops' } as const

/** Counts a deed as the game counts it at home; the quests of a new week are drawn there. */
function count(state: GameState, deed: keyof typeof COUNTERS): void {
  const counter = COUNTERS[deed]
  if (!isPlainMap(state.stats)) state.stats = {}
  state.stats[counter] = numberOr(state.stats[counter], 0) + 1
  const { week } = state
  if (week?.key === weekKey() && Array.isArray(week.q)) countForQuests(week.q, deed)
}

const grow = (pet: PetRecord, bond: number) => {
  pet.bond = numberOr(pet.bond, 0) + bond
}

/** Gives one of a food out of the stock. `full`: the pet didn't want it; false: it could not be given. */
export function giveFood(petId: string, id: string): MealResult | 'full' | false {
  let full = false
  const meal = writeSave(
    (state, pet) => {
      if (!isPlainMap(state.inv) || !(Number(own(state.inv, id)) > 0)) return false
      healPet(pet)
      const speciesFavorite = own(SPECIES, pet.species)?.fav === id
      const plan = Nutrition.planMeal(pet, id, ITEMS[id], { beforeSat: pet.sat, speciesFavorite })
      full = !plan.accepted
      if (full) return false
      const eaten = Nutrition.applyMeal(pet, id, ITEMS[id], { plan })
      state.inv[id]--
      count(state, 'feed')
      PetNutritionCore.applyBond(pet, plan.bondDelta, state)
      return eaten
    },
    { action: 'buddy-feed', item: id, petId },
  )
  return full ? 'full' : meal
}

export const giveBoop = (petId: string): boolean =>
  writeSave(
    (state, pet) => {
      count(state, 'boop')
      grow(pet, 0.3)
      return true
    },
    { action: 'buddy-boop', petId },
  )

export const giveAnswer = (petId: string, question: string, answer: string): boolean =>
  writeSave(
    (state, pet) => {
      state.qa = { ...state.qa, last: { id: question, ans: answer, day: utcDay() } }
      grow(pet, 2)
      return true
    },
    { action: 'buddy-answer', petId, question, answer },
  )
