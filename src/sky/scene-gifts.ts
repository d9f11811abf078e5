import { op } from '../core/seams'

/** When a gift appeared, and what was in it. */
export interface GiftFacts {
  /** The date of its day. */
  day: string
  createdAt: number
  coins?: number
  seedDrop?: boolean
}

/** The player took a gift that lay in the scene. Who holds play back, or stores each gift at once, puts a layer on. */
export const takeGift = op((_kind: 'wish' | 'easter', _facts: GiftFacts, take: () => void): void => take())
