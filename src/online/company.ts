import { petSVG } from '../art/pet/pet'
import { looksOf } from '../care/rules/looks'
import { $ } from '../core/dom'
import { fitPortrait } from '../shell/portrait-frame'
import { activePet } from '../state/game-state'

let drawn = 0

/** The player's own pet, as it feels about what goes on online. */
export const company = (emotion: string): string => {
  const pet = activePet()
  const looks = pet ? looksOf(pet) : { species: 'mopsi', stage: 'kid' }
  // Screens that are hidden keep theirs: under the same name, neither would have its colours
  const uid = `online-${++drawn}`
  // Antlers and wings can only be measured on the page
  requestAnimationFrame(() => {
    const drawing = $<SVGElement>(`#${uid}-rig`)?.ownerSVGElement
    if (drawing) fitPortrait(drawing)
  })
  return `<div class="company" aria-hidden="true">${petSVG({ ...looks, emotion, uid })}</div>`
}
