import { sfx } from '../audio/sound'
import { h } from '../core/dom'

type Control = HTMLButtonElement | HTMLSelectElement

/** Runs what a control does; it can't be pressed again meanwhile. `tell` says what went wrong. */
export async function runOnce(
  action: () => unknown,
  control: Control | undefined,
  tell: (failure: unknown) => unknown,
): Promise<void> {
  const hadFocus = control && document.activeElement === control
  if (control) control.disabled = true
  try {
    await action()
  } catch (failure) {
    await tell(failure)
  }
  if (!control?.isConnected) return
  control.disabled = false
  if (hadFocus && document.activeElement === document.body) control.focus({ preventScroll: true })
}

/** Makes buttons of one look, whose actions run in one way. */
export const buttonMaker =
  (run: (action: () => unknown, control: Control) => Promise<void>, look = '') =>
  (label: string, action: () => unknown, cls = ''): HTMLButtonElement => {
    const element = h('button', { type: 'button', cls: `btn ${look} ${cls}` }) as HTMLButtonElement
    element.textContent = label
    element.onclick = () => {
      sfx('click')
      void run(action, element)
    }
    return element
  }

/** Words that may come from anybody. */
export function paragraph(text: string, cls = ''): HTMLElement {
  const element = h('p', { cls })
  element.textContent = text
  return element
}
