import { eggInventoryEnsure, MOST_EGGS, makeInventoryEgg } from '../care/rules/eggs'
import { own } from '../core/numbers'
import { event } from '../core/seams'
import { now } from '../core/time'
import { catalog, sourceOf } from '../garden/catalogue'
import { acquisition, contentAccess } from '../garden/journal'
import { giveGarden } from '../garden/owned-gardens'
import { type GameState, S } from '../state/game-state'
import { type AtomicResult, atomic } from '../state/transactions'
import { DEKO, LEGACY_OUTDOOR } from '../world/model/decorations'
import { repairWorlds, type WorldState } from '../world/model/world-state'
import { ITEMS, type ItemCategory, type ItemRow } from './items'
import { isOwned } from './ownership'
import { isCaveClosed, isHidden, TRIP_BG } from './retired-backgrounds'

/** How much dearer than its declared price a thing is sold, by its kind. */
const DEARER: Partial<Record<ItemCategory, number>> = {
  food: 2,
  care: 2.5,
  seeds: 3,
  toys: 4,
  acc: 6,
  deco: 5,
  bg: 3,
  eggs: 4,
}
const ESSENTIALS: Readonly<Record<string, number>> = { soap: 20, bath: 40, med: 75, vita: 150 }
const ONE_MORE_YOUTH = 1_000_000

declare module './items' {
  interface ItemRow {
    /** The declared price, before it was adjusted to what games pay. */
    basePr003?: number
    fixedPrice003?: true
  }
}

function scaled(id: string, { cat, pr = 0, fixedPrice003 }: ItemRow): number {
  if (fixedPrice003) return pr
  if (id === 'verjuengung') return ONE_MORE_YOUTH
  return ESSENTIALS[id] ?? Math.max(5, Math.ceil((pr * (DEARER[cat] ?? 2)) / 5) * 5)
}

/** Sets the prices at which everything is sold; a second call changes nothing. */
export function priceScale(): void {
  for (const [id, item] of Object.entries(ITEMS)) {
    if (!item.pr || item.basePr003 || item.heimat) continue
    item.basePr003 = item.pr
    item.pr = scaled(id, item)
  }
}

const STACKED: readonly ItemCategory[] = ['food', 'care', 'seeds']
const MOST_AT_ONCE = 99

/** Food, care and seeds are bought by the dozen, all else one at a time. */
export const mostOf = (id: string) => (STACKED.includes(ITEMS[id].cat) ? MOST_AT_ONCE : 1)

export type Refusal = 'locked' | 'owned' | 'nest' | 'coins' | 'stars'

/** Why a state can't have this now; nothing when it can. */
export function refusal(state: GameState, id: string, quantity = 1): Refusal | undefined {
  const { cat, pr = 0, prStars = 0 } = ITEMS[id]
  if (!contentAccess(state, id) || (id === TRIP_BG && isCaveClosed(state))) return 'locked'
  if (own(catalog, id) && !acquisition(state, id).discovered) return 'locked'
  if (isOwned(state, id)) return 'owned'
  if (cat === 'eggs' && eggInventoryEnsure(state).eggs.length >= MOST_EGGS) return 'nest'
  if (state.coins < pr * quantity) return 'coins'
  if (state.stars < prStars * quantity) return 'stars'
}

function store(w: WorldState, decoration: string): void {
  w.inv[decoration] = (own(w.inv, decoration) ?? 0) + 1
  w.dirtyTick = (w.dirtyTick ?? 0) + 1
}

function grant(state: GameState, id: string, quantity: number): void {
  const { cat, egg, gardenId } = ITEMS[id]
  if (gardenId) giveGarden(state, gardenId, 'shop')
  if (cat === 'eggs') state.eggs.push(makeInventoryEgg({ type: egg }, state))
  else if (STACKED.includes(cat)) state.inv[id] = (own(state.inv, id) ?? 0) + quantity
  else state.owned[id] = 1
  const decoration = own(LEGACY_OUTDOOR, id) ?? (own(DEKO, id) && id)
  if (decoration) store(repairWorlds(state), decoration)
}

/** Something was bought: so many of it. */
export const bought = event<(id: string, quantity: number) => void>()

/** What has no price is not for sale, nor what grows: costumes come out of capsules, presents from festivals. */
export const isForSale = (id: string) =>
  !sourceOf(id) && !isHidden(id) && Boolean(own(ITEMS, id)?.pr || own(ITEMS, id)?.prStars)

/** Paid and received, or neither. */
export function paidShopPurchase(
  id: string,
  asked = 1,
): AtomicResult | { ok: false; reason: Refusal | 'quantity' } {
  const wanted = Math.floor(Number(asked))
  if (!isForSale(id) || !(wanted >= 1)) return { ok: false, reason: 'quantity' }
  const qty = Math.min(mostOf(id), wanted)
  const { pr: coins = 0, prStars: stars = 0 } = ITEMS[id]
  let why: Refusal | undefined
  const done = atomic(
    `purchase:${id}:${now()}:${Math.floor(Math.random() * 1e9)}`,
    state => {
      why = refusal(state, id, qty)
      if (why) return false
      state.coins -= coins * qty
      state.stars -= stars * qty
      grant(state, id, qty)
      return { qty, coins: coins * qty, stars: stars * qty }
    },
    { action: 'purchase', item: id, quantity: qty },
  )
  if (!done.ok) return why ? { ok: false, reason: why } : done
  bought(id, qty)
  return done
}

/** Why the game as it stands can't have this. */
export const refusedNow = (id: string, quantity?: number) => refusal(S, id, quantity)
