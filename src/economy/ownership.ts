import { numberOr, own } from '../core/numbers'
import { addFields, counts, ifLike, like } from '../state/fields'
import type { GameState } from '../state/game-state'
import { ITEMS } from './items'

declare module '../state/game-state' {
  interface GameState {
    /** The week in which a festival partner's code was last taken. */
    festWk?: string
  }
}

/** Whether a state has an item that is only ever had once. Food, care, seeds and eggs are bought again and again. */
export function isOwned(state: GameState, id: string): boolean {
  const row = own(ITEMS, id)
  if (!row) return false
  if (row.gardenId) return Boolean(own(state.gardens?.owned ?? {}, row.gardenId))
  const has = Boolean(own(row.cap ? state.kost : state.owned, id))
  if (row.cat === 'bg') return has || row.pr === 0
  return has && ['acc', 'toys', 'deco'].includes(row.cat)
}

/** The blanket is owned once and can always be used; the nesting ground stands in every save. */
const repairOwned = (found: unknown, { inv }: GameState): GameState['owned'] => ({
  ...like(found, {}),
  ...(own(like(inv, {}), 'blanket') ? { blanket: 1 } : {}),
  brutplatz: 1,
})

function repairInventory(found: unknown, { owned }: GameState): GameState['inv'] {
  const inv = counts(found)
  if (owned.blanket) inv.blanket = Math.max(1, inv.blanket ?? 0)
  return inv
}

/** A goal in a state that nobody knows is open again. */
const repairAchievements = (found: unknown): GameState['ach'] =>
  Object.fromEntries(
    Object.entries(like(found, {} as GameState['ach'])).filter(
      ([, state]) => state === 'ready' || state === 'done',
    ),
  )

const balance = (found: unknown) => Math.max(0, Math.round(numberOr(found, 0)))

export function install(): void {
  addFields({
    coins: { fresh: () => 0, repair: balance, shared: 4 },
    stars: { fresh: () => 0, repair: balance, shared: 5 },
    marken: { fresh: () => 0, repair: balance, shared: 11 },
    owned: { fresh: () => ({ brutplatz: 1 }), repair: repairOwned, shared: 30 },
    inv: { fresh: () => ({}), repair: repairInventory, shared: 29 },
    kost: { fresh: () => ({}), shared: 32 },
    anim: { fresh: () => ({}), shared: 43 },
    mats: { fresh: () => ({}), repair: counts, shared: 44 },
    festWk: { repair: ifLike(''), shared: 72 },
    ach: { fresh: () => ({}), repair: repairAchievements, shared: 35 },
  })
}
