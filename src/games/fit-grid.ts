import { $ } from '../core/dom'
import { sideways } from '../shell/layout'
import { cur } from './run'

const GAP = 9
const SETTLED = 60

/** `a / b`, or a single number, as style sheets write it. */
function ratioOf(text: string): number {
  const [width, height = 1] = text.split('/').map(Number)
  return width > 0 && height > 0 ? width / height : 1
}

/** With how many columns the cells come out largest; of equally good ones the fewest. */
export function bestColumns(
  cells: number,
  width: number,
  height: number,
  ratio: number,
  gap: number,
): number {
  const cellWidth = (columns: number) => {
    const rows = Math.ceil(cells / columns)
    return Math.min((width - (columns - 1) * gap) / columns, ((height - (rows - 1) * gap) / rows) * ratio)
  }
  let best = 1
  for (let columns = 2; columns <= cells; columns++) {
    if (cellWidth(columns) > cellWidth(best)) best = columns
  }
  return best
}

/**
 * Fits the marked grid of a game into the page. `data-fg="fest"` keeps its columns, as any does upright; on a lying page
 * others get as many as make their cells largest. True when there was a grid.
 */
export function fitGrid(): boolean {
  const root = $('#gamedom')
  const grid = root?.querySelector<HTMLElement>('[data-fg]')
  if (!cur || !root || !grid) return false
  const cells = ([...grid.children] as HTMLElement[]).filter(
    cell => getComputedStyle(cell).position !== 'absolute',
  )
  if (!cells.length) return false
  // It is measured at once, and with less motion every change would only show in the next picture
  grid.style.transitionProperty = 'none'
  const own = grid.dataset
  own.gc0 ??= grid.style.gridTemplateColumns
  own.mw0 ??= grid.style.maxWidth
  grid.style.gridTemplateColumns = own.gc0
  grid.style.maxWidth = own.mw0
  const { clientWidth, clientHeight } = root
  if (!clientWidth || !clientHeight) return false

  const gap = Number.parseFloat(getComputedStyle(grid).columnGap) || GAP
  const keepsColumns = own.fg === 'fest' || !sideways()
  const given = Math.max(1, Number(/repeat\(\s*(\d+)/.exec(own.gc0)?.[1] ?? 3))
  const ratio = ratioOf(getComputedStyle(cells[0]).aspectRatio)
  const columns = keepsColumns ? given : bestColumns(cells.length, clientWidth, clientHeight, ratio, gap)
  grid.style.gridTemplateColumns = `repeat(${columns}, 1fr)`
  if (!keepsColumns) grid.style.maxWidth = ''

  const rows = Math.ceil(cells.length / columns)
  const { offsetWidth, offsetHeight } = cells[0]
  const room = grid.clientHeight - (rows - 1) * gap
  if (offsetHeight > 0 && rows * offsetHeight > room) {
    const scale = room / (rows * offsetHeight)
    grid.style.maxWidth = `${Math.floor(columns * offsetWidth * scale + (columns - 1) * gap)}px`
  }
  return true
}

let observer: MutationObserver | undefined
let timer = 0

/** Fits a grid that the game builds only later, as after a hand-over. */
export function gridWache(): boolean {
  observer?.disconnect()
  const root = $('#gamedom')
  if (!root) return false
  observer = new MutationObserver(() => {
    clearTimeout(timer)
    timer = window.setTimeout(fitGrid, SETTLED)
  })
  observer.observe(root, { childList: true, subtree: true })
  return true
}
