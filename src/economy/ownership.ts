import { own } from '../core/numbers'
import type { GameState } from '../state/game-state'
import { ITEMS } from './items'

/** Whether a state has an item that is only ever had once. Food, care, seeds and eggs are bought again and again. */
export function isOwned(state: GameState, id: string): boolean {
  const row = own(ITEMS, id)
  if (!row) return false
  if (row.gardenId) return Boolean(own(state.gardens?.owned ?? {}, row.gardenId))
  const has = Boolean(own(row.cap ? state.kost : state.owned, id))
  if (row.cat === 'bg') return has || row.pr === 0
  return has && ['acc', 'toys', 'deco'].includes(row.cat)
}
