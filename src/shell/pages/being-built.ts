/*
 * Gives every screen without an owner a placeholder page that shows the active pet. The check
 * happens once, when late runs, so the real screens must be registered before it. The drawing
 * itself waits until such a screen is opened, and is made anew each time.
 */
import { ic } from '../../art/icons/interface'
import { petSVG } from '../../art/pet/pet'
import { $ } from '../../core/dom'
import { type Pair, t, tx } from '../../core/texts'
import { activePet } from '../../state/game-state'
import { closePortrait } from '../portrait-frame'
import { registerScreen, screenIsThere } from '../screens'
import { SCREENS, type ScreenName } from '../ui'
import './being-built.css'

const TITLE = { de: 'Hier wird noch gebaut', en: 'Still being built' } satisfies Pair
const ABOUT = {
  de: 'Dieser Ort öffnet mit einem der nächsten Updates.',
  en: 'This place opens with one of the next updates.',
} satisfies Pair

function draw(name: ScreenName): void {
  // With no active pet, or with fields left undefined, a mopsi at stage 'kid' stands in.
  const { species = 'mopsi', stage = 'kid', form, gold, acc = [] } = activePet() ?? {}
  // The uid carries the screen's name, so two placeholders on the page at once don't share one.
  const drawing = petSVG({ species, stage, form, gold, acc, emotion: 'happy', uid: `site-${name}` })
  $(`#scr-${name}`)!.innerHTML = `<div class="page"><h1 class="h1">${t(`nav_${name}`)}</h1>
    <div class="card being-built">${drawing}<b>${ic('construction', 'icx')} ${tx(TITLE)}</b><p>${tx(ABOUT)}</p></div></div>`
  // Looks the picture up in the page, so the markup has to be in place first, with the svg
  // directly inside the card.
  closePortrait($<SVGSVGElement>(`#scr-${name} .being-built > svg`)!)
}

/** A place that no room of the game has opened yet says so, instead of lying empty. */
export function late(): void {
  for (const name of SCREENS.filter(screen => !screenIsThere(screen))) {
    registerScreen(name, { open: () => draw(name) })
  }
}
