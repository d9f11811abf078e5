import { expPetAway, expRemain } from '../care/rules/trip'
import { esc } from '../core/dom'
import { own } from '../core/numbers'
import { tx } from '../core/texts'
import { toast } from '../shell/toasts'
import { activePet } from '../state/game-state'
import type { PetRecord } from '../state/records'
import { GAMES } from './catalogue'
import { openGame } from './games'

/**
 * Whether a trip keeps the pet from a game; the duel needs only fingers. Whoever is back can play, though its tale may
 * still wait for a quiet moment.
 */
export const isAwayFor = (pet: PetRecord | null, id: string): boolean =>
  expPetAway(pet) && expRemain() > 0 && id !== 'duel' && own(GAMES, id)?.petBound === true

export function install(): void {
  openGame.layer(inner => id => {
    const pet = activePet()
    if (!isAwayFor(pet, id)) return inner(id)
    const name = esc(pet!.name)
    toast(tx({ de: `${name} ist gerade auf Ausflug!`, en: `${name} is out on a trip!` }), 'paw')
    return false
  })
}
