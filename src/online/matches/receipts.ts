import { isUuid } from '../../core/ids'
import { isCount, isPlainMap, own, type PlainMap } from '../../core/numbers'
import { addFields } from '../../state/fields'
import type { GameState } from '../../state/game-state'

/** What a save keeps of a reward that the server has made out: it is credited once, whatever gets lost on the way. */
export interface AwardReceipt extends PlainMap {
  /** The digest of the whole proof. */
  hash: string
  playerId: string
  matchId: string
  /** The save that the proof was made out for. */
  lineId: string
  at: number
  /** What it has brought, and whether a best score rose. */
  coins: number
  newBest: boolean
  /** The server knows that it has arrived. */
  acknowledged: boolean
}

declare module '../../state/game-state' {
  interface GameState {
    _localAwards04?: Record<string, AwardReceipt>
  }
}

const MOST_KEPT = 128

const isReceipt = (found: unknown): found is AwardReceipt =>
  isPlainMap(found) &&
  [found.hash, found.playerId, found.matchId, found.lineId].every(text => typeof text === 'string') &&
  isCount(found.at) &&
  typeof found.acknowledged === 'boolean'

/** A save code may bring anything: what could never be a reward of the server is dropped. */
const repair = (found: unknown): GameState['_localAwards04'] =>
  isPlainMap(found)
    ? (Object.fromEntries(
        Object.entries(found).filter(([id, receipt]) => isUuid(id) && isReceipt(receipt)),
      ) as Record<string, AwardReceipt>)
    : undefined

export const receiptOf = ({ _localAwards04 }: GameState, rewardId: string): AwardReceipt | undefined =>
  own(_localAwards04 ?? {}, rewardId)

export function keepReceipt(state: GameState, rewardId: string, receipt: AwardReceipt): void {
  state._localAwards04 = { ...state._localAwards04, [rewardId]: receipt }
}

/** Forgets the oldest rewards that the server will never offer again. */
export function trimReceipts({ _localAwards04: receipts = {} }: GameState): void {
  const done = Object.keys(receipts).filter(id => receipts[id].acknowledged)
  for (const id of done.sort((a, b) => receipts[b].at - receipts[a].at).slice(MOST_KEPT)) delete receipts[id]
}

export function install(): void {
  addFields({ _localAwards04: { repair } })
}
