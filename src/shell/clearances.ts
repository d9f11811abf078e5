import { $, $$ } from '../core/dom'
import { sideways } from './layout'
import { scr } from './ui'

const up = (value: number) => `${Math.max(0, Math.ceil(value))}px`
const box = (selector: string) => $(selector)?.getBoundingClientRect()

const written = new Map<string, string>()

/** Writes a measure to the page only when it changed: every write costs a new layout. */
function measure(name: string, value: string): void {
  if (written.get(name) === value) return
  written.set(name, value)
  document.documentElement.style.setProperty(name, value)
}

/** A screen that fades stays where it is, whatever room the top bar takes on the next one. */
export function keepPlace(leaving: HTMLElement | null, coming: HTMLElement | null): void {
  leaving?.style.setProperty('--topbar-bottom', written.get('--topbar-bottom') ?? '')
  coming?.style.removeProperty('--topbar-bottom')
}

export const dockIsOpen = () => $('#dock')?.classList.contains('show') ?? false

const isSeen = (element: Element) => element.getClientRects().length > 0

/** How far notices must rise to clear the row of area buttons at the bottom of the home screen. */
function areaLift(): string {
  const rows = $$('#scr-home.on .w6chip[data-a]')
    .filter(isSeen)
    .map(chip => chip.getBoundingClientRect())
  if (!rows.length || Math.max(...rows.map(row => row.bottom)) < innerHeight - 80) return '0px'
  const lift = innerHeight - Math.min(...rows.map(row => row.top)) + 6
  const room = innerHeight - lift - 60 >= (box('#topbar')?.bottom ?? 0) + 4
  return room ? up(lift) : '0px'
}

/** Measures what notices must keep clear of, once a screen is shown. */
export function placeToasts(): void {
  if (!document.body.dataset.screen) return
  // Looks first, writes last: a look after a write waits for a new layout of the whole page
  const stats = box('#stats')
  const header = box('#scr-brutplatz.on .bp-header')
  const inventory = box('#scr-brutplatz.on #bp-inventory')
  const back = box('#scr-more.on #mback')
  const lift = areaLift()
  measure('--stats06-bottom', stats?.height ? up(stats.bottom + 6) : '0px')
  if (header) {
    measure('--bp06-bottom', up(header.bottom + 6))
  }
  if (inventory) measure('--bp06-free-right', up(innerWidth - inventory.left + 8))
  measure('--more06-bottom', back ? up(back.bottom + 6) : '0px')
  measure('--areachips06-lift', lift)
}

export function syncTopbarLayout(): void {
  const bar = $('#topbar')
  const name = $('#namechip')
  if (!bar || !name) return
  name.classList.remove('noname06')
  const coins = box('#chip-coins')
  if (sideways() && innerHeight <= 300 && coins && name.getBoundingClientRect().top > coins.bottom - 4) {
    name.classList.add('noname06')
  }
  measure('--topbar-bottom', up(bar.getBoundingClientRect().bottom + 2))
  placeToasts()
  if (dockIsOpen()) fitDock()
}

/** Sideways the dock is a column that wraps to the left; a third column must stay on the page. */
export function fitDock(): void {
  const dock = $('#dock')
  if (!dock) return
  dock.style.removeProperty('--dock06-shift')
  const open = sideways() && dockIsOpen()
  const buttons = open ? [...dock.querySelectorAll('button')].filter(isSeen) : []
  if (buttons.length) {
    const over = Math.max(...buttons.map(button => button.getBoundingClientRect().right)) - (innerWidth - 6)
    if (over > 0) dock.style.setProperty('--dock06-shift', up(over))
    const left = Math.min(...buttons.map(button => button.getBoundingClientRect().left))
    $('#toasts')?.style.setProperty('--dock06-free', up(innerWidth - left + 8))
  }
  spareDockChips()
}

/** Hides the buttons that lie under the open dock; beside a closed one there is room for everything. */
export function spareDockChips(): void {
  const dock = $('#dock')
  $('#corner')?.classList.toggle('beside-dock', dockIsOpen())
  if (!dockIsOpen()) $('#toasts')?.style.removeProperty('--dock06-free')
  const present =
    scr === 'home' && (dock?.classList.contains('show') || dock?.classList.contains('expedition-away'))
  const buttons = present
    ? [...dock!.querySelectorAll('button')].filter(isSeen).map(b => b.getBoundingClientRect())
    : []
  for (const chip of $$('#areachips > *')) {
    const area = chip.getBoundingClientRect()
    const covered = buttons.some(
      b =>
        b.left < area.right - 1 &&
        b.right > area.left + 1 &&
        b.top < area.bottom - 1 &&
        b.bottom > area.top + 1,
    )
    if (chip.classList.contains('dock061') !== covered) chip.classList.toggle('dock061', covered)
  }
}
