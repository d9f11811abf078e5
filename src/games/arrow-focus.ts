import { own } from '../core/numbers'

const WAYS: Readonly<Record<string, readonly [number, number]>> = {
  ArrowLeft: [-1, 0],
  ArrowRight: [1, 0],
  ArrowUp: [0, -1],
  ArrowDown: [0, 1],
}

function middle(element: Element): [number, number] {
  const { x, y, width, height } = element.getBoundingClientRect()
  return [x + width / 2, y + height / 2]
}

/**
 * The arrows lead from one element to the next, as they lie on the screen; the first arrow finds the first one.
 * False when another key was pressed.
 */
export function arrowFocus(code: string, elements: readonly HTMLElement[]): boolean {
  const way = own(WAYS, code)
  if (!way) return false
  const from = elements.find(element => element === document.activeElement)
  let next = from ?? elements[0]
  let least = Infinity
  for (const element of from ? elements : []) {
    const [[x0, y0], [x, y]] = [middle(from!), middle(element)]
    const ahead = (x - x0) * way[0] + (y - y0) * way[1]
    const aside = Math.abs((x - x0) * way[1]) + Math.abs((y - y0) * way[0])
    const far = ahead + 2 * aside
    if (ahead > 4 && far < least) [next, least] = [element, far]
  }
  next?.focus()
  return true
}
