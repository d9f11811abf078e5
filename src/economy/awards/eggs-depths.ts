import { makeInventoryEgg } from '../../care/rules/eggs'
import { PetNutritionCore } from '../../care/rules/nutrition'
import { clamp, own } from '../../core/numbers'
import { gainKxp } from '../../games/combat/battle-level'
import type { DepthProgress } from '../../games/combat/dungeons'
import { weekKey } from '../../garden/weekly-quests'
import { earnCoins } from '../../state/counters'
import type { GameState } from '../../state/game-state'
import { active } from './matches'

// What the depths hold, and what of it comes home.

export interface Loot {
  coins: number
  kxp: number
  /** Finds in their order. */
  mats: string[]
}

/** What of a way down its end needs to know. */
export interface Descent {
  dungeon: string
  tier: number
  elite: boolean
  loot: Loot
}

export type RareEgg = 'l' | 'm'

export interface Harvest extends Loot {
  tokens: number
  /** A rare egg lies in the nest: legendary or mythic. */
  egg: RareEgg | null
}

/** What a room holds, from what was drawn for it; `pay` is what the difficulty makes of coins. */
export const roomLoot = (tier: number, pay: number, coins: number, kxp: number) => ({
  coins: Math.round(coins * (0.5 + Math.min(tier, 20) * 0.5) * pay),
  kxp: Math.round(kxp * Math.min(1 + tier * 0.15, 4)),
})

/** What is brought home: everything and more after a victory, else half. */
export function harvest(
  { loot, elite }: Pick<Descent, 'loot' | 'elite'>,
  won: boolean,
  egg: RareEgg | null = null,
): Harvest {
  if (won) return { ...loot, tokens: elite ? 2 : 1, egg }
  const mats = loot.mats.slice(0, Math.ceil(loot.mats.length / 2))
  return { coins: Math.round(loot.coins / 2), kxp: Math.round(loot.kxp / 2), mats, tokens: 0, egg: null }
}

/** Remembers a won run. */
export function countRun(
  progress: DepthProgress,
  { dungeon, tier, elite }: Omit<Descent, 'loot'>,
  week: string,
): void {
  progress.runs++
  if (elite) Object.assign(progress, { wk: week, wkDone: true })
  else progress.best[dungeon] = Math.max(tier, own(progress.best, dungeon) ?? 0)
}

export function layEgg(state: GameState, forceRar: RareEgg, time: number): void {
  const wish = { type: 'legendary', forceRar, placedAt: time, warmed: 0, bias: null } as const
  state.eggs.push(makeInventoryEgg(wish, state, time))
}

/** Books what a way down brings home. */
export function bookDescent(
  state: GameState,
  run: Descent,
  won: boolean,
  egg: RareEgg | null,
  time: number,
): Harvest {
  const pet = active(state)
  const brought = harvest(run, won, egg)
  earnCoins(state, brought.coins)
  gainKxp(pet, brought.kxp)
  for (const id of brought.mats) state.mats[id] = (state.mats[id] ?? 0) + 1
  if (!won) return brought
  countRun(state.tiefen, run, weekKey(time))
  state.marken += brought.tokens
  if (egg) {
    layEgg(state, egg, time)
    state.tiefen.lmFound++
  }
  if (pet) pet.joy = clamp(pet.joy + 10, 0, 100)
  PetNutritionCore.applyBond(pet, 4, state)
  return brought
}
