import { numberOr, own } from '../core/numbers'
import { draw, pick } from '../core/random'
import { mulberry32 } from '../core/seeded'
import { addFields } from '../state/fields'
import type { GameState } from '../state/game-state'
import { ITEMS } from './items'

declare module '../state/game-state' {
  interface GameState {
    /** Capsules since the last legendary costume, and since the last that was at least epic. */
    pity: number
    pity10: number
  }
}

type RarityRank = 0 | 1 | 2 | 3

export const KOSTIDS: readonly string[] = Object.keys(ITEMS).filter(id => ITEMS[id].cap)
/** Stars for a costume that one has already, and what one costs in the star shop. */
export const RARST = [1, 2, 5, 15] as const
export const RARP = [60, 120, 240, 520] as const
export const SURE_LEGENDARY = 60
const SURE_EPIC = 10

export const rankOf = (id: string): RarityRank => ITEMS[id].rar ?? 0

/** How rare the next costume is; long bad luck ends by itself. */
export function drawCapsule(state: Pick<GameState, 'pity' | 'pity10'>): RarityRank {
  state.pity++
  state.pity10++
  const chance = draw() * 100
  let rank: RarityRank = chance < 2 ? 3 : chance < 10 ? 2 : chance < 38 ? 1 : 0
  if (state.pity10 >= SURE_EPIC && rank < 2) rank = 2
  if (state.pity >= SURE_LEGENDARY) rank = 3
  if (rank === 3) state.pity = 0
  if (rank >= 2) state.pity10 = 0
  return rank
}

export interface Pull {
  id: string
  rank: RarityRank
  duplicate: boolean
}

/** Ten cost as much as nine. */
export const priceOfPulls = (count: number) => (count === 10 ? 9 : count)

/** Opens capsules for tokens; a costume that is there already turns into stars. */
export function openCapsules(state: GameState, count: 1 | 10): Pull[] | false {
  const price = priceOfPulls(count)
  if (state.marken < price) return false
  state.marken -= price
  return Array.from({ length: count }, () => {
    const rank = drawCapsule(state)
    const id = pick(KOSTIDS.filter(costume => rankOf(costume) === rank))
    const duplicate = Boolean(own(state.kost, id))
    if (duplicate) state.stars += RARST[rank]
    else state.kost[id] = 1
    return { id, rank, duplicate }
  })
}

/** Six costumes that the player lacks; the same for everybody who lacks the same ones. */
export function starOffer({ kost }: Pick<GameState, 'kost'>, week: string): string[] {
  const next = mulberry32((Number(week.replace(/\D/g, '')) || 1) + 7)
  const pool = KOSTIDS.filter(id => !own(kost, id))
  return Array.from(
    { length: Math.min(6, pool.length) },
    () => pool.splice(Math.floor(next() * pool.length), 1)[0],
  )
}

const count = (value: unknown) => Math.max(0, Math.round(numberOr(value, 0)))

export function install(): void {
  addFields({
    pity: { fresh: () => 0, repair: count, shared: 12 },
    pity10: { fresh: () => 0, repair: count, shared: 13 },
  })
}
