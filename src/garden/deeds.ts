import { event } from '../core/seams'

/** What players do that quests, festivals and others count. After `game:` stands the game's name. */
export type Deed =
  'feed' | 'clean' | 'boop' | 'petdist' | 'exp' | 'harvest' | 'buy' | 'game' | `game:${string}`

/** The player has done something; `amount` is how much, where that counts. */
export const questEvent = event<(deed: Deed, amount?: number) => void>()
