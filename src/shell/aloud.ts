import { $ } from '../core/dom'

/** Tells whoever listens to the page what others see happen. */
export function sayAloud(words: string): void {
  // The same words set as text would be no change, and stay unsaid
  $('#aloud')!.replaceChildren(words)
}
