import { $ } from '../core/dom'

/** Tells whoever listens to the page what others see happen. */
export function sayAloud(words: string): void {
  $('#aloud')!.textContent = words
}
