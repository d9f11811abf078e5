import { numberOr } from '../../core/numbers'
import { event } from '../../core/seams'
import { count } from '../../state/counters'
import { S } from '../../state/game-state'
import type { PetRecord } from '../../state/records'
import { markDirty } from '../../state/save'
import { tell } from './events'
import { PetNutritionCore } from './nutrition'

const change = (balance: 'coins' | 'stars' | 'marken', amount: number) => {
  S[balance] = Math.max(0, numberOr(S[balance], 0) + amount)
  markDirty()
  tell({ what: 'balance' })
}

export function addCoins(amount: number): void {
  if (amount > 0) count(S, 'coinsEarned', amount)
  change('coins', amount)
}

export const addStars = (amount: number) => change('stars', amount)

export function addMarken(amount: number): void {
  change('marken', amount)
  if (amount > 0) tell({ what: 'tokens', count: amount })
}

export function addBond(pet: PetRecord | null, points: number): void {
  const { levelUp, level, reward } = PetNutritionCore.applyBond(pet, points, S)
  markDirty()
  if (levelUp && pet) tell({ what: 'bond-level', pet, level, reward })
  bondChanged()
}

/** A bond may complete a milestone; the pet index fills it. */
export const bondChanged = event()
