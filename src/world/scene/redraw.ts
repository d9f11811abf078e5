import { withoutSerials } from '../../art/painted/pictures'

function elementsOf(markup: string): Element[] {
  const holder = document.createElement('div')
  holder.innerHTML = `<svg>${markup}</svg>`
  return [...holder.firstElementChild!.children]
}

/** What a drawing consists of, by the markup of each part. */
const drawings = new WeakMap<Element, Map<string, Element[]>>()

/** Brings a drawing to these parts, in their order. What is as before stays untouched, and costs nothing. */
export function redraw(drawing: Element, parts: readonly string[]): void {
  const before = drawings.get(drawing) ?? new Map<string, Element[]>()
  const now = new Map<string, Element[]>()
  for (const part of parts) {
    const key = withoutSerials(part)
    now.set(key, before.get(key) ?? elementsOf(part))
    before.delete(key)
  }
  for (const gone of [...before.values()].flat()) gone.remove()
  let next = drawing.firstElementChild
  for (const element of [...now.values()].flat()) {
    if (element === next) next = element.nextElementSibling
    else drawing.insertBefore(element, next)
  }
  drawings.set(drawing, now)
}
