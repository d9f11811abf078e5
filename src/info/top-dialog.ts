import { h } from '../core/dom'
import './top-dialog.css'

/**
 * A dialog of its own above everything else: the title lies over the game's shared one. Its first heading names it.
 * Once closed it is gone.
 */
export function topDialog(id: string, content: string): HTMLDialogElement {
  const dialog = h('dialog', { id, cls: 'top-dialog' }, content) as HTMLDialogElement
  const heading = dialog.querySelector('h2')!
  heading.id ||= `${id}-title`
  heading.tabIndex = -1
  dialog.setAttribute('aria-labelledby', heading.id)
  dialog.addEventListener('close', () => dialog.remove())
  return dialog
}

export function showOnTop(dialog: HTMLDialogElement): void {
  document.body.append(dialog)
  dialog.showModal()
  dialog.querySelector('h2')!.focus({ preventScroll: true })
  dialog.scrollTop = 0
}
