import { expPetAway } from '../care/rules/trip'
import { esc } from '../core/dom'
import { tx } from '../core/texts'
import { toast } from '../shell/toasts'
import { activePet } from '../state/game-state'
import { GAMES } from './catalogue'
import { openGame } from './games'

/** A pet on a trip can't play; the duel needs only fingers. */
export function install(): void {
  openGame.layer(inner => id => {
    const pet = activePet()
    if (!expPetAway(pet) || id === 'duel' || !GAMES[id].petBound) return inner(id)
    const name = esc(pet!.name)
    toast(tx({ de: `${name} ist gerade auf Ausflug!`, en: `${name} is out on a trip!` }), 'paw')
    return false
  })
}
