/*
 * Changes the balances and bonds in the shared state S and announces the outcome. The three
 * balance adders go through change(), which marks the state dirty before it tells. rewarded()
 * instead lets a callback alter the state, then finds by comparison what to announce.
 */
import { numberOr } from '../../core/numbers'
import { event } from '../../core/seams'
import { count } from '../../state/counters'
import { S } from '../../state/game-state'
import type { PetRecord } from '../../state/records'
import { markDirty } from '../../state/save'
import { tell } from './events'
import { bondCoins, PetNutritionCore } from './nutrition'

const change = (balance: 'coins' | 'stars' | 'marken', amount: number) => {
  // A balance stops at zero: 30 coins and an amount of -50 leave 0, and the caller isn't told of
  // the shortfall.
  S[balance] = Math.max(0, numberOr(S[balance], 0) + amount)
  markDirty()
  tell({ what: 'balance' })
}

export function addCoins(amount: number): void {
  // Spending passes a negative amount, which must not lower the total earned.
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

/** Lets rules that know no page reward the state that is played, and tells the page what has come of it. */
export function rewarded<T>(pets: readonly (PetRecord | null)[], reward: () => T): T {
  // The levels are copied as numbers because reward() may change these same pet objects. A missing
  // level counts as 1, so reaching 1 announces nothing.
  const before = pets.flatMap(pet => (pet ? [{ pet, bondLvl: pet.bondLvl || 1, klv: pet.klv || 1 }] : []))
  const tokens = S.marken
  const result = reward()
  markDirty()
  tell({ what: 'balance' })
  if (S.marken > tokens) tell({ what: 'tokens', count: S.marken - tokens })
  for (const { pet, bondLvl, klv } of before) {
    const level = pet.bondLvl
    if (pet.klv > klv) tell({ what: 'battle-level', pet })
    if (level > bondLvl) tell({ what: 'bond-level', pet, level, reward: bondCoins(level) })
  }
  bondChanged()
  return result
}
