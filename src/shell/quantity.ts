import { clamp } from '../core/numbers'
import './quantity.css'

/** The row in which a dialog asks how many. */
export const quantityRow = (id: string, words: string, most: number) =>
  `<label class="quantity" for="${id}"><span>${words}</span><button type="button" class="btn ghost" data-more="-1" aria-label="−1">−</button><input id="${id}" type="number" inputmode="numeric" min="1" max="${most}" value="1"><button type="button" class="btn ghost" data-more="1" aria-label="+1">+</button></label>`

/** What was typed, as a whole number; 0 when nobody can buy so many. */
export function typedQuantity(field: HTMLInputElement | null, most: number): number {
  const typed = field ? Math.floor(Number(field.value)) : 1
  return typed >= 1 && typed <= most ? typed : 0
}

/** A whole number from 1 to `most`, whatever the field holds. */
const quantityOf = (field: HTMLInputElement | null, most: number) =>
  clamp(Math.floor(Number(field?.value) || 1), 1, most)

/** Binds the number field of a purchase, and its buttons for one less and one more; `changed` shows what it costs. */
export function bindQuantity(dialog: HTMLElement, most: number, changed: (quantity: number) => void): void {
  const field = dialog.querySelector('input')
  if (!field) return
  field.oninput = () => changed(quantityOf(field, most))
  for (const button of dialog.querySelectorAll<HTMLElement>('[data-more]')) {
    button.onclick = event => {
      // In a label it would also touch the field
      event.preventDefault()
      field.value = String(clamp(quantityOf(field, most) + Number(button.dataset.more), 1, most))
      changed(quantityOf(field, most))
    }
  }
}
