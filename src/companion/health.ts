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

function healthOf(pet: PetRecord | null): Health {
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

/** A pet stays as it was read: every change comes with a new record of it. */
let known: { pet: PetRecord | null; health: Health } | null = null

/** How the pet is, as everything here shows it. */
export function persistentHealth(): Health {
  const pet = buddy()
  if (known?.pet !== pet || !known) known = { pet, health: healthOf(pet) }
  return known.health
}

export function isIll(): boolean {
  const pet = buddy()
  if (!pet || (pet as { dead?: unknown }).dead) return false
  const { sick, nauseaLevel } = persistentHealth()
  return sick || nauseaLevel > 0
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
