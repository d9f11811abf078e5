import { h } from '../core/dom'

/** A button that answers as soon as a finger is on it; the pet around it feels nothing. */
export function touchButton(html: string, act: () => void, marks: Record<string, string> = {}): HTMLElement {
  const button = h('button', { type: 'button', ...marks }, html)
  button.onpointerdown = event => {
    event.stopPropagation()
    act()
  }
  // A key clicks without a finger
  button.onclick = event => event.detail || act()
  return button
}
