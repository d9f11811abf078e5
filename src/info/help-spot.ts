import { $ } from '../core/dom'

const GAP = 8
const AROUND = 4
const SIZE = 48
const MOVES = 8

/** What the garden's "?" must leave free, in the order in which it gives way. */
const IN_THE_WAY = '#topbar > .chip, #stats, #areachips, #photobtn, #expbtn, #nestbtn, #garden button'

const seen = (element: Element | null): DOMRect | null => {
  if (!element?.checkVisibility({ visibilityProperty: true })) return null
  const box = element.getBoundingClientRect()
  return box.width > 0 && box.height > 0 ? box : null
}

type Spot = { left: number; top: number }
type Size = { width: number; height: number }

/** Moves a box out of the way of others, to the right or down, whichever is nearer and fits. */
export function giveWay(spot: Spot, size: Size, layer: DOMRect, others: readonly DOMRect[]): Spot {
  let { left, top } = spot
  for (let i = 0; i < MOVES; i++) {
    const [x, y] = [layer.left + left, layer.top + top]
    const hit = others.find(
      box =>
        box.left < x + size.width + AROUND &&
        box.right > x - AROUND &&
        box.top < y + size.height + AROUND &&
        box.bottom > y - AROUND,
    )
    if (!hit) break
    const toRight = hit.right - layer.left + GAP
    const toBelow = hit.bottom - layer.top + GAP
    const fitsRight = toRight + size.width <= layer.width - GAP
    const fitsBelow = toBelow + size.height <= layer.height - GAP
    if (fitsRight && (!fitsBelow || toRight - left < toBelow - top)) left = toRight
    else top = toBelow
  }
  const lowest = Math.max(GAP, layer.height - size.height - GAP)
  return { left: Math.round(left), top: Math.round(Math.min(top, lowest)) }
}

/** Where a button finds room in the upper left corner of the garden; null while the garden isn't shown. */
export function freeSpot(button: HTMLElement, garden: HTMLElement): Spot | null {
  const layer = garden.getBoundingClientRect()
  if (!layer.width || garden.classList.contains('hidden')) return null
  const size = { width: button.offsetWidth || SIZE, height: button.offsetHeight || SIZE }
  const rail = seen($('#nav'))
  const isRail = rail && rail.height > rail.width && rail.right > layer.left
  const left = isRail ? Math.max(GAP, rail.right - layer.left + GAP) : GAP
  const others = [...document.querySelectorAll(IN_THE_WAY)].filter(other => other !== button)
  return giveWay(
    { left, top: GAP },
    size,
    layer,
    others.map(seen).filter(box => box !== null),
  )
}
