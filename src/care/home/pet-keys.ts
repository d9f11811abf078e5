/*
 * Makes the drawn pet a focusable, labelled button while a pet with a name is there, and lets
 * Enter or the space bar open the care buttons. The label is checked again whenever the home
 * reports that it was drawn.
 */
import { $ } from '../../core/dom'
import { LANG } from '../../core/texts'
import { homeDrawn } from '../../shell/home-refresh'
import { activePet } from '../../state/game-state'
import { openDock } from './dock'

const label = (name: string) => (LANG === 'en' ? `Care for ${name}` : `Für ${name} sorgen`)

/** The pet is a button for those who play by keyboard or listen to the page. */
function introducePet(): void {
  const wrap = $('#petwrap')
  const name = activePet()?.name
  if (!wrap) return
  if (!name) {
    wrap.removeAttribute('role')
    wrap.removeAttribute('tabindex')
    return
  }
  // Leaves the attributes untouched when nothing changed, as after most redraws of the same pet.
  if (wrap.getAttribute('aria-label') === label(name) && wrap.role === 'button') return
  wrap.role = 'button'
  wrap.tabIndex = 0
  wrap.setAttribute('aria-label', label(name))
}

function openByKey(event: KeyboardEvent): void {
  if (event.key !== 'Enter' && event.key !== ' ') return
  // Otherwise the space bar would also scroll the page.
  event.preventDefault()
  if (activePet() && openDock()) $('#dock button')?.focus({ preventScroll: true })
}

export function install(): void {
  $('#petwrap')?.addEventListener('keydown', openByKey)
  homeDrawn.on(introducePet)
}
