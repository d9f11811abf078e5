import { clamp } from '../core/numbers'

/** A whole number from 1 to `most`, whatever the field holds. */
export const quantityOf = (field: HTMLInputElement | null, most: number) =>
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
