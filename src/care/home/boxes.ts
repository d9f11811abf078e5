import { $, $$ } from '../../core/dom'

/** A place on the page, in pixels. */
export interface Box {
  left: number
  top: number
  right: number
  bottom: number
}

export const overlaps = (a: Box, b: Box, tolerance = 0) =>
  a.left < b.right - tolerance &&
  a.right > b.left + tolerance &&
  a.top < b.bottom - tolerance &&
  a.bottom > b.top + tolerance

/** Where the drawn pet is on the page. Older browsers measure within its drawing in pixels of their own. */
export function drawnPet(): DOMRect | null {
  const place = $('#petwrap')?.getBoundingClientRect()
  const figure = $<SVGGraphicsElement & HTMLElement>('#hm-rig')?.getBBox()
  if (!place?.width || !figure?.width) return null
  const unit = place.width / 200
  const { x, y, width, height } = figure
  return new DOMRect(place.left + unit * x, place.top + unit * y, unit * width, unit * height)
}

const isSeen = (element: HTMLElement) =>
  element.offsetWidth > 0 &&
  !element.classList.contains('hidden') &&
  getComputedStyle(element).visibility !== 'hidden'

/** Where the elements are that can be seen. */
export const seenBoxes = (selector: string): Box[] =>
  $$(selector)
    .filter(isSeen)
    .map(element => element.getBoundingClientRect())

/** Where the open care buttons lie, or the one in their place; also while they still grow there. */
export function careButtons(): Box[] {
  const dock = $('#dock:is(.show, .expedition-away)')
  if (!dock) return []
  const { left: x, top: y } = dock.getBoundingClientRect()
  return [...dock.querySelectorAll('button')].map(button => {
    const [left, top] = [x + button.offsetLeft, y + button.offsetTop]
    return { left, top, right: left + button.offsetWidth, bottom: top + button.offsetHeight }
  })
}
