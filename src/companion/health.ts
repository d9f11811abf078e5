import { PetNutritionCore } from '../care/rules/nutrition'
import { clamp, isPlainMap, numberOr } from '../core/numbers'
import type { PetRecord, WeightState } from '../state/records'
import { buddy } from './shared-save'

const WEIGHT_STATES = PetNutritionCore.states

const WEIGHT_WIDTH: Readonly<Record<WeightState, number>> = {
  emaciated: 0.92,
  thin: 0.96,
  normal: 1,
  chubby: 1.05,
  obese: 1.1,
}

export interface Health {
  weightState: WeightState
  /** How much wider than usual the whole pet is. */
  weightScale: number
  /** Where the weight state comes from. */
  weightSource: 'nutrition' | 'core'
  nauseaLevel: number
  nauseaState: 'queasy' | 'clear'
  sick: boolean
}

function weightOf(pet: PetRecord | null): Pick<Health, 'weightState' | 'weightSource'> {
  const noted = isPlainMap(pet?.nutrition) ? pet.nutrition.weightState : undefined
  if (WEIGHT_STATES.includes(noted!)) return { weightState: noted!, weightSource: 'nutrition' }
  return { weightState: pet ? PetNutritionCore.weightState(pet, false) : 'normal', weightSource: 'core' }
}

/** How the pet is, as everything here shows it. */
export function persistentHealth(pet = buddy()): Health {
  const weight = weightOf(pet)
  const noted = isPlainMap(pet?.nutrition) ? pet.nutrition.nauseaLevel : 0
  const nauseaLevel = clamp(Math.round(numberOr(noted, 0)), 0, 12)
  return {
    ...weight,
    weightScale: WEIGHT_WIDTH[weight.weightState],
    nauseaLevel,
    nauseaState: nauseaLevel > 0 ? 'queasy' : 'clear',
    sick: Boolean(pet?.sick),
  }
}

export function isIll(pet = buddy()): boolean {
  if (!pet || (pet as { dead?: unknown }).dead) return false
  return pet.sick || persistentHealth(pet).nauseaLevel > 0
}

const MARKS = ['weightState', 'weightScale', 'weightSource', 'nauseaLevel', 'nauseaState'] as const

/** Says on an element how the pet in it is. */
export function mirrorHealthData(element: HTMLElement | SVGElement, health: Health): void {
  for (const mark of MARKS) element.dataset[mark] = String(health[mark])
  element.dataset.sickState = health.sick ? 'sick' : 'healthy'
}

export function clearHealthData(element: HTMLElement): void {
  for (const mark of [...MARKS, 'sickState']) delete element.dataset[mark]
}
