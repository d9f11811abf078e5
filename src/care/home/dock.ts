import { ic } from '../../art/icons/interface'
import { sfx } from '../../audio/sound'
import { $, h } from '../../core/dom'
import { slot } from '../../core/seams'
import { LANG, t, tx } from '../../core/texts'
import { closeOnBack } from '../../shell/back-key'
import { dockIsOpen, fitDock, spareDockChips } from '../../shell/clearances'
import { dialogIsOpen } from '../../shell/dialog'
import { isUnderFinger } from '../../shell/shy-answer'
import { vib } from '../../shell/vibration'
import { activePet } from '../../state/game-state'
import type { PetRecord } from '../../state/records'
import { needsMedicine } from '../rules/farewell'
import { type ActionName, act } from './actions'
import { careFit, grimFit, headZone } from './head-zone'

interface DockButton {
  action: ActionName
  icon: string
  label: string
  urgent: boolean
}

const CUDDLE = { de: 'Kuscheln', en: 'Cuddle' }
const NEEDED = { de: 'nötig', en: 'needed' }
const OPEN_FOR = 12_000

function buttonsFor(pet: PetRecord): DockButton[] {
  const asleep = pet.sleeping
  const buttons: DockButton[] = [
    { action: 'feed', icon: ic('food'), label: t('act_feed'), urgent: pet.sat < 35 },
    {
      action: 'clean',
      icon: ic('broom'),
      label: t('act_clean'),
      urgent: pet.poops.length > 0 || pet.cle < 35,
    },
    {
      action: asleep ? 'wake' : 'sleep',
      icon: ic('moon', 'icoSleep') + ic('sun', 'icoWake'),
      label: t(asleep ? 'act_wake' : 'act_sleep'),
      urgent: !asleep && pet.ene < 25,
    },
    { action: 'heal', icon: ic('med'), label: t('act_heal'), urgent: needsMedicine(pet) },
    { action: 'games', icon: ic('gamepad'), label: t('act_play'), urgent: pet.joy < 35 },
    { action: 'cuddle', icon: ic('heart'), label: CUDDLE[LANG], urgent: false },
  ]
  if (pet.stage === 'senior') {
    buttons.push({ action: 'verjuengen', icon: ic('verjuengung'), label: t('act_verjuengen'), urgent: true })
  }
  return buttons
}

/** The buttons that came up under a finger: the tap that woke the pet must not send it back to bed. */
const shy = new Set<Element>()
const SHY_FOR = 600

function restUnderFinger(buttons: Element[]): void {
  for (const button of buttons.filter(isUnderFinger)) {
    shy.add(button)
    setTimeout(() => shy.delete(button), SHY_FOR)
  }
}

let drawn = ''

/** The one button that stands here while nobody can be cared for. */
export const dockInstead = slot((): HTMLElement | null => null)

/** Buttons stay the same elements while their number does, so that a tap always reaches its button. */
export function drawDock(): void {
  const dock = $('#dock')
  const pet = activePet()
  if (!dock) return
  const instead = dockInstead()
  dock.classList.toggle('expedition-away', instead !== null)
  if (instead) {
    if (drawn === `instead|${LANG}`) return
    drawn = `instead|${LANG}`
    dock.replaceChildren(instead)
    dock.inert = false
    return
  }
  if (drawn.startsWith('instead')) closeDock()
  const buttons = pet ? buttonsFor(pet) : []
  const signature = `${buttons.map(({ action, urgent }) => action + (urgent ? '!' : '')).join('|')}|${LANG}`
  if (signature === drawn) return
  drawn = signature
  if (dock.children.length !== buttons.length) {
    dock.replaceChildren(
      ...buttons.map(({ icon }) => {
        const button = h('button', { type: 'button' }, `${icon}<span></span><i class="dot" role="img"></i>`)
        button.onclick = event => {
          if (event.detail && shy.has(button)) return
          sfx('pop')
          act(button.dataset.a as ActionName)
        }
        return button
      }),
    )
  }
  buttons.forEach(({ action, label, urgent }, i) => {
    const button = dock.children[i] as HTMLElement
    if (button.dataset.a !== action) restUnderFinger([button])
    button.dataset.a = action
    button.querySelector('span')!.textContent = label
    button.classList.toggle('urgent', urgent)
    const dot = button.querySelector('.dot')!
    dot.ariaLabel = tx(NEEDED)
    dot.ariaHidden = String(!urgent)
  })
}

/** Nothing reaches closed buttons; the one in their place can always be tapped. */
function rest(dock: HTMLElement): void {
  dock.inert = !dock.classList.contains('expedition-away')
}

let closeTimer = 0
let goingTimer = 0
/** When a press elsewhere has closed the dock: its click must not open it again. */
let pressedAway = 0
/** A finger on its way finds its button, even when the time runs out under it. */
const GOING = 450

/** The notices around the pet keep clear of the care buttons. */
function placeNotices(): void {
  grimFit()
  careFit()
  headZone()
}

/** So long the buttons take to come or go. */
const MOVING = 260

export function openDock(): boolean {
  const dock = $('#dock')
  if (!dock) return false
  clearTimeout(goingTimer)
  if (!dockIsOpen()) restUnderFinger([...dock.children])
  dock.classList.remove('going')
  dock.classList.add('show')
  dock.inert = false
  fitDock()
  placeNotices()
  setTimeout(placeNotices, MOVING)
  sfx('pop')
  vib(8)
  clearTimeout(closeTimer)
  closeTimer = window.setTimeout(closeByItself, OPEN_FOR)
  return true
}

export function closeDock(): boolean {
  const dock = $('#dock')
  if (!dock) return false
  // What closes under the finger of a key goes back to the pet
  if (dock.contains(document.activeElement)) $('#petwrap')?.focus({ preventScroll: true })
  dock.classList.remove('show', 'going')
  rest(dock)
  clearTimeout(closeTimer)
  clearTimeout(goingTimer)
  spareDockChips()
  setTimeout(placeNotices, MOVING)
  return true
}

/** Time is up: the buttons fade away, but take the tap that was meant for them. */
function closeByItself(): void {
  closeDock()
  const dock = $('#dock')!
  dock.inert = false
  dock.classList.add('going')
  goingTimer = window.setTimeout(() => {
    rest(dock)
    dock.classList.remove('going')
  }, GOING)
}

/** A finger that comes while they fade holds them until its tap has arrived. */
function holdForTap(): void {
  const dock = $('#dock')!
  if (!dock.classList.contains('going')) return
  clearTimeout(goingTimer)
  dock.classList.replace('going', 'show')
  closeTimer = window.setTimeout(closeByItself, GOING)
}

function closeOnPressElsewhere(event: PointerEvent): void {
  const inside = (event.target as Element).closest?.('#dock, #petwrap')
  if (inside || !dockIsOpen()) return
  closeDock()
  pressedAway = event.timeStamp
}

/** Whoever sees that something is missing taps there. */
function openFromNeeds(event: MouseEvent): void {
  if (activePet() && event.timeStamp - pressedAway > GOING) openDock()
}

function closeOnEscape(event: KeyboardEvent): void {
  if (event.key !== 'Escape' || event.defaultPrevented || dialogIsOpen() || !dockIsOpen()) return
  closeDock()
  event.preventDefault()
}

export function install(): void {
  $('#dock')!.inert = true
  $('#dock')!.addEventListener('pointerdown', holdForTap)
  $('#stats')!.onclick = openFromNeeds
  document.addEventListener('pointerdown', closeOnPressElsewhere, true)
  document.addEventListener('keydown', closeOnEscape)
  closeOnBack('care buttons', { isOpen: dockIsOpen, close: closeDock })
}
