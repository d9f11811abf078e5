import { own } from '../core/numbers'
import { GAMES, type GameId } from '../games/catalogue'
import { grantKxp } from '../games/combat/battle-level'
import { cur } from '../games/run'
import { questEvent } from '../garden/deeds'
import { activePet } from '../state/game-state'

/** Whoever doesn't fight grows strong all the same: by games, care and harvests. */
const EXPERIENCE: Readonly<Record<string, number>> = { game: 5, harvest: 4, clean: 1, feed: 1 }

/** Whether a game makes the pet stronger: those without the pet don't, and in the arena only victories do. */
export const strengthens = (game: GameId): boolean => GAMES[game].petEffects.kxp > 0

export const sideExperience = (deed: string, byGame: boolean): number =>
  deed === 'game' && !byGame ? 0 : (own(EXPERIENCE, deed) ?? 0)

export function nebenKxp(amount: number): void {
  const pet = activePet()
  if (pet) grantKxp(pet, amount)
}

export function install(): void {
  questEvent.on(deed => {
    const amount = sideExperience(deed, !cur || strengthens(cur.id))
    if (amount) nebenKxp(amount)
  })
}
