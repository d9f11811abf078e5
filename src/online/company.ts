import { petSVG } from '../art/pet/pet'
import { looksOf } from '../care/rules/looks'
import { framed } from '../games/pet-pictures'
import { activePet } from '../state/game-state'

let drawn = 0

/** The player's own pet, as it feels about what goes on online. */
export const company = (emotion: string): string => {
  const pet = activePet()
  const looks = pet ? looksOf(pet) : { species: 'mopsi', stage: 'kid' }
  // Screens that are hidden keep theirs: under the same name, neither would have its colours
  const drawing = petSVG({ ...looks, emotion, uid: `online-${++drawn}` })
  return `<div class="company" aria-hidden="true">${framed(drawing)}</div>`
}
