import { $ } from '../core/dom'
import { tryAsk } from '../core/host'
import { clamp, isFiniteNumber, isPlainMap, numberOr, own } from '../core/numbers'
import { event } from '../core/seams'
import type { Stage } from '../state/records'
import { isIll } from './health'
import { buddy } from './shared-save'

/** The surface's way to the phone. */
export interface BuddyBridge {
  setPos(x: number, y: number): void
  setSize(w: number, h: number): void
  openApp(): void
  stop(): void
  vibrate?(ms: number): void
  metrics?(): string
}

/** Where the pet may be: in a window of its own in pixels of the device, on a whole page in those of the layout. */
interface BuddyMetrics {
  w: number
  h: number
  /** Pixels of the device to one of the layout. */
  density: number
  /** What the phone keeps free at the bottom. */
  bottom: number
}

export interface BuddyOptions {
  /** A small window that floats over other apps, or a page of its own. */
  mode: 'window' | 'full'
  bridge: BuddyBridge
  metrics: BuddyMetrics
}

/** The surface that the pet lives on; there is one for each page. */
export let surface: BuddyOptions

export const inWindow = () => surface.mode === 'window'

/** The pet's box: its upper left corner, its size, and how wide the pet in it is in pixels of the layout. */
export const box = { x: 0, y: 0, w: 0, h: 0, pet: 0 }

/** Where the box was when the food menu opened; the pet's feet stay there. */
let beforeMenu: typeof box | null = null

export const menuIsOpen = () => beforeMenu !== null

/** The screen has turned, or another one has come: what hangs on the old measures closes. */
export const measuresChanged = event()

const SIZES: Readonly<Record<Stage, number>> = {
  baby: 88,
  kid: 100,
  teen: 112,
  adult: 124,
  mature: 129,
  senior: 118,
}
/** How much larger the box is than the pet: it jumps, speaks and flies in it. */
const [WIDER, HIGHER] = [2.1, 2.3]
/** What the food menu needs, in pixels of the layout. */
const MENU = { w: 304, h: 194 }
/** And an ill pet's words below the menu. */
const WORDS = 62

export const density = () => (inWindow() ? surface.metrics.density || 1 : 1)

/** The top of the box of a pet that stands on the ground. */
export const groundY = () => Math.max(0, surface.metrics.h - box.h - surface.metrics.bottom)

export const farRight = () => Math.max(0, surface.metrics.w - box.w)

let sent = { x: Number.NaN, y: Number.NaN }
let sentSize = { w: 0, h: 0 }

/** Shows the box where it is; a window that hasn't moved by a whole pixel stays. */
export function place(): void {
  const host = $('#host')
  if (!inWindow()) {
    if (host && (sent.x !== box.x || sent.y !== box.y))
      Object.assign(host.style, { left: `${box.x}px`, top: `${box.y}px` })
    sent = { x: box.x, y: box.y }
    return
  }
  const [x, y] = [Math.round(box.x), Math.round(box.y)]
  if (x === sent.x && y === sent.y) return
  sent = { x, y }
  surface.bridge.setPos(x, y)
}

/** Asks the phone for its screen again; true when it is another one than before. */
function lookAgain(): boolean {
  const found = surface.bridge.metrics && tryAsk(surface.bridge, 'metrics')
  if (!isPlainMap(found)) return false
  const { w, h, density, bottom } = found
  if (![w, h, density].every(value => isFiniteNumber(value) && value > 0)) return false
  const before = surface.metrics
  surface.metrics = { w, h, density, bottom: Math.max(0, numberOr(bottom, 0)) } as BuddyMetrics
  return before.w !== w || before.h !== h || before.density !== density
}

/** True when the screen has changed, which has closed everything that was open. */
export function screenTurned(): boolean {
  if (!inWindow() || !lookAgain()) return false
  measuresChanged()
  return true
}

function windowSize(): [w: number, h: number] {
  const { w, h, bottom, density } = surface.metrics
  let [wide, high] = [WIDER * box.pet * density, HIGHER * box.pet * density].map(Math.round)
  if (menuIsOpen()) {
    wide = Math.max(wide, Math.round(MENU.w * density))
    const menu = MENU.h + (isIll() ? WORDS : 0)
    high = Math.max(high, Math.round((menu + 1.075 * box.pet) * density))
  }
  return [Math.min(wide, w), Math.min(high, Math.max(1, h - bottom))]
}

/** Gives the box the size that the pet and an open menu need, and keeps it on the screen. */
export function applySize(): void {
  // Closing the menu gives the box its size, too
  const open = menuIsOpen()
  if (screenTurned() && open) return
  const pet = buddy()
  const size = own(SIZES, pet ? pet.stage : 'baby') ?? 100
  box.pet = inWindow() ? size : size * 1.15
  const buddyArt = $('#buddy')
  if (buddyArt) buddyArt.style.width = `${box.pet}px`
  const before = (inWindow() && beforeMenu) || { ...box }
  if (inWindow()) {
    ;[box.w, box.h] = windowSize()
    if (box.w !== sentSize.w || box.h !== sentSize.h) surface.bridge.setSize(box.w, box.h)
    sentSize = { w: box.w, h: box.h }
    sent.x = Number.NaN
  } else {
    // On a lying phone the pet stands lower than its box is high
    const { h, bottom } = surface.metrics
    box.w = WIDER * box.pet
    box.h = Math.min(HIGHER * box.pet, Math.max(1, h - bottom))
    const host = $('#host')
    if (host) Object.assign(host.style, { width: `${box.w}px`, height: `${box.h}px` })
  }
  // The feet stay where they are
  box.x = clamp(before.x + (before.w - box.w) / 2, 0, farRight())
  box.y = clamp(before.y + before.h - box.h, 0, groundY())
  place()
}

/** The food menu opens: the window grows around the pet's feet. */
export function growForMenu(): void {
  applySize()
  beforeMenu = { ...box }
  applySize()
}

/** And becomes as small as it was. */
export function shrinkAfterMenu(): void {
  if (!beforeMenu) return
  Object.assign(box, beforeMenu)
  beforeMenu = null
  applySize()
}

/** The page has another size. */
export function resizePage(w: number, h: number): void {
  Object.assign(surface.metrics, { w, h })
  applySize()
}

export function settle(options: BuddyOptions): void {
  surface = options
  applySize()
  Object.assign(box, { x: Math.min(surface.metrics.w / 2, farRight()), y: groundY() })
  place()
}

/** A short tremble of the phone, where it can. */
export const vibrate = (ms: number): void => surface.bridge.vibrate?.(ms)
