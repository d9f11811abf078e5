import { $ } from '../core/dom'
import { LANG } from '../core/texts'
import { dialogClosed, dialogOpened } from './dialog'
import { markOf } from './keep-focus'
import './accessibility.css'

const COMFORTABLE = 44

function setAttribute(element: Element, name: string, value: string): void {
  if (element.getAttribute(name) !== value) element.setAttribute(name, value)
}

/** The words of a settings row that name its control, without the small print and the icon. */
function rowName(control: Element): string {
  const label = control.closest('.setrow')?.querySelector('.lab')?.cloneNode(true) as HTMLElement | undefined
  if (!label) return ''
  for (const extra of label.querySelectorAll('small, svg')) extra.remove()
  return label.textContent.replace(/\s+/g, ' ').trim()
}

function nameControl(control: Element): void {
  if (control.hasAttribute('aria-label')) return
  const name = rowName(control)
  if (name) control.setAttribute('aria-label', name)
}

function nameSettings(): void {
  const more = $('#scr-more')
  if (!more) return
  for (const knob of more.querySelectorAll('button.switch')) {
    setAttribute(knob, 'role', 'switch')
    nameControl(knob)
    setAttribute(knob, 'aria-checked', String(knob.classList.contains('on')))
  }
  for (const field of more.querySelectorAll('input[type=range], input[type=time]')) nameControl(field)
  for (const language of ['de', 'en']) {
    const choice = more.querySelector(`#lg-${language}`)
    if (choice) setAttribute(choice, 'aria-pressed', String(language === LANG))
  }
  for (const small of more.querySelectorAll<HTMLElement>('button:not(.a11y061-hit)')) {
    const height = small.offsetHeight
    if (height === 0 || height >= COMFORTABLE || getComputedStyle(small).position !== 'static') continue
    small.classList.add('a11y061-hit')
  }
}

let settingsFrame = 0

function nameSettingsSoon(): void {
  if (settingsFrame) return
  settingsFrame = requestAnimationFrame(() => {
    settingsFrame = 0
    nameSettings()
  })
}

/** What lies outermost and takes the keys. */
const FRONT = [
  '#guide004.on',
  '#ovl.on #dlg',
  '#pet-online011:not([hidden])',
  '#tiefen.on',
  '#game.on',
  '.screen.on',
]

/** Doors and furniture are drawings, and can be walked to as well. */
type Stop = HTMLElement | SVGElement

let place: Stop | null = null

const isGone = (stop: Element) =>
  !stop.checkVisibility({ visibilityProperty: true }) ||
  stop.closest('[inert], #ovl:not(.on), .screen:not(.on)')

/** A screen that draws itself anew may take away the button that was just pressed: the keys go on where it stood. */
function findPlaceAgain(): void {
  const at = document.activeElement ?? document.body
  if (!place || !isGone(place) || (at !== document.body && !isGone(at))) return
  const front = FRONT.map(selector => $(selector)).find(Boolean)
  const mark = markOf(place)
  for (const next of [mark && front?.querySelector<HTMLElement>(mark), front]) {
    if (!next) continue
    next.focus({ preventScroll: true })
    if (document.activeElement === next) return
  }
}

/** What a key sets off may take a moment. */
function afterKey({ key }: KeyboardEvent): void {
  if (key !== 'Enter' && key !== ' ') return
  for (const moment of [0, 450, 1500]) setTimeout(findPlaceAgain, moment)
}

let focusedBefore: Stop | null = null

function introduceDialog(before: Element | null): void {
  const dialog = $('#dlg')
  if (!dialog) return
  dialog.setAttribute('role', 'dialog')
  dialog.setAttribute('aria-modal', 'true')
  dialog.tabIndex = -1
  const heading = dialog.querySelector('h2')
  if (heading) {
    heading.id ||= 'dlg061-title'
    dialog.setAttribute('aria-labelledby', heading.id)
  } else dialog.removeAttribute('aria-labelledby')
  // A dialog that takes another one's place gives the focus back to where that one had it from
  const wasInDialog = before && !before.isConnected
  if (before && before !== document.body && !wasInDialog && !dialog.contains(before))
    focusedBefore = before as Stop
  if (dialog.contains(document.activeElement)) return
  const same = wasInDialog && markOf(before)
  ;((same && dialog.querySelector<HTMLElement>(same)) || dialog).focus({ preventScroll: true })
}

function giveFocusBack(): void {
  const element = focusedBefore
  focusedBefore = null
  if (!element) return
  place = element
  element.focus({ preventScroll: true })
  findPlaceAgain()
}

const WALKABLE = 'a[href], button, input, select, textarea, summary, [tabindex="0"]'

/** What lies over all else and leads nowhere: a dialog, a card over a game, the game itself, the depths. */
const CLOSED = [
  '#guide004.on',
  '#ovl.on #dlg',
  '#g-pcard',
  '.game-result:not([inert])',
  '#game.on',
  '#tiefen.on',
]

/** Whoever walks by keyboard stays there. */
function stayInside(event: KeyboardEvent): void {
  if (event.key !== 'Tab') return
  const inside = CLOSED.map(selector => $(selector)).find(Boolean)
  if (!inside) return
  const stops = [...inside.querySelectorAll<HTMLElement>(WALKABLE)].filter(
    stop => stop.checkVisibility({ visibilityProperty: true }) && !stop.matches(':disabled, [inert] *'),
  )
  const [first, last] = [stops[0], stops.at(-1)]
  const at = document.activeElement
  const isOut = !inside.contains(at) || at === inside
  if (!isOut && at !== (event.shiftKey ? first : last)) return
  event.preventDefault()
  const next = event.shiftKey ? last : first
  next?.focus()
}

function closeOnEscape(event: KeyboardEvent): void {
  const overlay = $('#ovl')
  if (event.key !== 'Escape' || !overlay?.classList.contains('on')) return
  overlay.dispatchEvent(new MouseEvent('click'))
  event.preventDefault()
}

/** Names, states, focus and touch targets over the finished interface. */
export function install(): void {
  dialogOpened.on(introduceDialog)
  dialogClosed.on(giveFocusBack)
  document.addEventListener('focusin', event => {
    place = event.target as Stop
  })
  document.addEventListener('keyup', afterKey)
  document.addEventListener('keydown', findPlaceAgain)
  document.addEventListener('keydown', closeOnEscape)
  document.addEventListener('keydown', stayInside)
}

export function ready(): void {
  const more = $('#scr-more')
  if (more) {
    const changes = { childList: true, subtree: true, attributes: true, attributeFilter: ['class'] }
    new MutationObserver(nameSettingsSoon).observe(more, changes)
  }
  for (const region of ['#toasts', '#carecall']) {
    $(region)?.setAttribute('role', 'status')
    $(region)?.setAttribute('aria-live', 'polite')
  }
}
