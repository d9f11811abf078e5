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

/** Longer than a finger stays where it has touched. */
const TOUCH = 1000

/** Takes away what lies under a finger. Were it gone at once, the browser would lose the finger, and the next one too. */
export function takeAway(element: HTMLElement | null): void {
  if (!element) return
  element.removeAttribute('id')
  element.style.display = 'none'
  setTimeout(() => element.remove(), TOUCH)
}
