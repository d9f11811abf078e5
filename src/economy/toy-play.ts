import type { Box } from '../care/home/boxes'
import { $, h } from '../core/dom'
import { squish } from '../shell/speech-bubble'
import { isAccompanied, petPlaced } from '../world/roaming-frame'
import { itemIcon } from './item-icon'
import './toy-play.css'

/** How long each toy is seen, and when the pet feels it, in milliseconds. */
const GAMES: Readonly<Record<string, { lasts: number; touches: readonly number[] }>> = {
  ball: { lasts: 2600, touches: [560, 1160, 1760] },
  wand: { lasts: 2400, touches: [900, 1700] },
  brush: { lasts: 2400, touches: [700, 1300, 1900] },
}

let toy: HTMLElement | null = null
let pet: Box | null = null

/** Beside the pet, wherever that is. */
function place(): void {
  const stage = toy && $('#stage')?.getBoundingClientRect()
  if (!stage || !toy || !pet) return
  const { left, right, top, bottom } = pet
  toy.style.translate = `${((left + right) / 2 - stage.left).toFixed(1)}px ${(top - stage.top).toFixed(1)}px`
  toy.style.setProperty('--above', `${(top - stage.top).toFixed(0)}px`)
  toy.style.setProperty('--high', `${(bottom - top).toFixed(0)}px`)
}

/** Shows the toy at the pet, which plays with it wherever it goes. */
export function playWithToy(id: string): void {
  const game = GAMES[id]
  toy?.remove()
  toy = null
  if (!game) return
  const shown = h('div', { cls: 'toy', 'data-toy': id }, `<i>${itemIcon(id, 64)}</i>`)
  toy = shown
  $('#homefx')?.append(shown)
  place()
  for (const after of game.touches) setTimeout(() => toy === shown && squish(0.8), after)
  setTimeout(() => {
    shown.remove()
    if (toy === shown) toy = null
  }, game.lasts)
}

export function install(): void {
  isAccompanied.layer(inner => () => toy !== null || inner())
  petPlaced.on(box => {
    pet = box
    place()
  })
}
