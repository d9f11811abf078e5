import { $$ } from '../../core/dom'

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

const isSeen = (element: HTMLElement) =>
  element.offsetWidth > 0 &&
  !element.classList.contains('hidden') &&
  getComputedStyle(element).visibility !== 'hidden'

/** Where the elements are that can be seen. */
export const seenBoxes = (selector: string): Box[] =>
  $$(selector)
    .filter(isSeen)
    .map(element => element.getBoundingClientRect())
