import { sfx } from '../audio/sound'
import { $, $$, h } from '../core/dom'
import { event } from '../core/seams'
import { t } from '../core/texts'
import { closePortrait } from './portrait-frame'
import { clearOfFinger, restAtFirst } from './shy-answer'
import './dialog.css'

export interface DialogButton {
  label: string
  cls?: '' | 'ghost' | 'mint' | 'lilac' | 'danger'
  cb?: () => void
  /** The dialog stays open. */
  keep?: boolean
  /** The yes to a question: it never comes up under the finger that has just tapped. */
  answer?: 'yes' | 'final'
  /** Enter in a field of the dialog presses this button; without one, the last. */
  enter?: boolean
}

/** Titles, texts and labels are markup: escape what comes from outside. */
interface DialogOptions {
  title?: string
  html?: string
  text?: string
  btns?: DialogButton[]
  /** False: a tap beside the dialog does not close it. */
  dismiss?: boolean
  onDismiss?: () => void
  setup?: (dialog: HTMLElement) => void
}

/** A touch sends a click after its release; it must not hit the dialog that the touch has opened, however long the finger stays. */
const GUARD = 220
let blockedUntil = 0
let openedAt = 0
let fingerIsDown = false

const block = () => {
  blockedUntil = fingerIsDown ? Number.POSITIVE_INFINITY : performance.now() + GUARD
}

export const dialogIsOpen = () => $('#ovl')?.classList.contains('on') ?? false

/** The dialog shows something new; what had the focus before is told. */
export const dialogOpened = event<(before: Element | null) => void>()
export const dialogClosed = event()
/** What the open dialog does when it is put away without an answer. */
let dismissed: (() => void) | undefined

export function closeDlg(): void {
  $('#ovl')?.classList.remove('on')
  document.body.classList.remove('dialog-open')
  // They would go on moving, unseen, until the next dialog
  for (const picture of $$<SVGSVGElement>('#dlg svg')) picture.pauseAnimations()
  dialogClosed()
}

/** Puts the dialog away without an answer. */
export function dismissDlg(): void {
  // Closing may bring the next dialog
  const then = dismissed
  closeDlg()
  then?.()
}

function button({ label, cls = '', cb, keep }: DialogButton): HTMLElement {
  const element = h('button', { type: 'button', cls: `btn ${cls}` }, label)
  element.onclick = () => {
    sfx('click')
    if (!keep) closeDlg()
    cb?.()
  }
  return element
}

/** The one modal dialog. Opening it again replaces its content. */
export function dlg(options: DialogOptions): void {
  const overlay = $('#ovl')
  const dialog = $('#dlg')
  if (!overlay || !dialog) return
  const before = document.activeElement
  const { title, html = '', text, btns = [], dismiss, onDismiss, setup } = options
  dialog.innerHTML =
    (title ? `<h2>${title}</h2>` : '') + html + (text ? `<div class="dlg-text">${text}</div>` : '')
  const row = h('div', { cls: 'dlg-btns' })
  const buttons = btns.map(button)
  row.append(...buttons)
  dialog.append(row)
  dialog.style.translate = ''
  dialog.scrollTop = 0
  openedAt = performance.now()
  block()
  overlay.classList.add('on')
  for (const pet of dialog.querySelectorAll<SVGSVGElement>('.dlg-picture > svg:has([id$="-rig"])'))
    closePortrait(pet)
  document.body.classList.add('dialog-open')
  overlay.onclick = event => {
    if (event.target === overlay && dismiss !== false && dialogIsOpen()) dismissDlg()
  }
  dismissed = onDismiss
  dialog.onkeydown = event => {
    if (event.key !== 'Enter' || event.repeat || event.isComposing) return
    if (!(event.target as Element).matches('input:not([type])')) return
    event.preventDefault()
    ;(buttons[btns.findIndex(({ enter }) => enter)] ?? buttons.at(-1))?.click()
  }
  setup?.(dialog)
  btns.forEach(({ answer }, i) => {
    if (answer) clearOfFinger(buttons[i], dialog)
    if (answer === 'final') restAtFirst(buttons[i])
  })
  dialogOpened(before)
}

/** A question; `cb` runs on yes. With `danger` that can't be taken back. A picture shows what it is about. */
export function confirmDlg(title: string, text: string, cb: () => void, danger = false, picture = ''): void {
  dlg({
    title,
    html: picture,
    text,
    btns: [
      { label: t('conf_no'), cls: 'ghost' },
      { label: t('conf_yes'), cls: danger ? '' : 'mint', answer: danger ? 'final' : 'yes', cb },
    ],
  })
}

export function install(): void {
  const pressed = ({ isPrimary }: PointerEvent) => {
    fingerIsDown = true
    // Who presses anew has lifted the finger before; over a button that was just switched off nobody is told of it
    if (isPrimary && blockedUntil === Number.POSITIVE_INFINITY) blockedUntil = openedAt + GUARD
  }
  const lifted = () => {
    fingerIsDown = false
    if (blockedUntil === Number.POSITIVE_INFINITY) block()
  }
  addEventListener('pointerdown', pressed, true)
  for (const end of ['pointerup', 'pointercancel'] as const) addEventListener(end, lifted, true)
  $('#ovl')?.addEventListener(
    'click',
    event => {
      // A key asks for no finger, not even for one that was lifted outside the window and never seen again
      const until = event.detail ? blockedUntil : openedAt + GUARD
      if (!event.isTrusted || performance.now() > until) return
      event.preventDefault()
      event.stopImmediatePropagation()
    },
    true,
  )
}
