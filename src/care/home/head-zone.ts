import { $, $$ } from '../../core/dom'
import { slot } from '../../core/seams'
import { type Box, careButtons, overlaps, seenBoxes } from './boxes'

const isShown = (element: HTMLElement | null): element is HTMLElement =>
  Boolean(element && !element.classList.contains('hidden') && element.offsetWidth)

/** The size an element is laid out with, around where it is drawn now: what grows or pulses counts in full. */
function layoutBox(element: HTMLElement, hanging = false): Box {
  const { left, right, top, bottom } = element.getBoundingClientRect()
  const [width, height] = [element.offsetWidth, element.offsetHeight]
  const x = (left + right) / 2 - width / 2
  const y = hanging ? bottom - height : (top + bottom) / 2 - height / 2
  return { left: x, top: y, right: x + width, bottom: y + height }
}

/** Gives the speech bubble its place at the pet, wherever that stands; whoever leads the pet fills it. */
export const anchorBubble = slot(() => {})

/** Around the pet's head a notice wins over the speech bubble, and both win over the care call. */
export function headZone(): void {
  const call = $('#carecall')
  const bubble = $('#bubble')
  const notices = $$('#toasts .toast:not(.fading)').map(notice => layoutBox(notice))
  if (bubble?.classList.contains('on')) anchorBubble()
  const speaking = bubble?.classList.contains('on') ? layoutBox(bubble, true) : null
  bubble?.classList.toggle('yield', Boolean(speaking) && notices.some(notice => overlaps(notice, speaking!)))
  if (!isShown(call)) return
  const place = call.getBoundingClientRect()
  const others = speaking ? [...notices, speaking] : notices
  call.classList.toggle(
    'yield',
    others.some(other => other.right > other.left && overlaps(other, place)),
  )
}

const CONTROLS = '#areachips > *, #stats, #photobtn, #expbtn, #nestbtn, #nav, #topbar'
const ON_THE_GROUND = '#garden .plot, #poops .poop'
const BUILDINGS = '#bauwsvg .w6art [data-art-bounds]'

/** What notices keep clear of, the most important first. */
export const obstacles = (more = '') => ({
  hard: [...seenBoxes(CONTROLS + more), ...careButtons()],
  soft: seenBoxes(ON_THE_GROUND),
  pet: seenBoxes('#petwrap'),
})

/** The free place for a box of that size that lies nearest to the height `y0` and to the middle. */
export function freeSpot(obstacles: Box[], home: DOMRect, width: number, height: number, y0: number) {
  const middle = home.left + home.width / 2
  const lefts = [
    middle - width / 2,
    ...obstacles.map(other => other.right + 6),
    ...obstacles.map(other => other.left - 6 - width),
  ]
    .filter(left => left >= home.left + 4 && left + width <= home.right - 4)
    .sort((a, b) => Math.abs(a + width / 2 - middle) - Math.abs(b + width / 2 - middle))
  const tops: number[] = []
  for (let top = home.top + 4; top <= home.bottom - height - 4; top += 2) tops.push(top)
  tops.sort((a, b) => Math.abs(a - y0) - Math.abs(b - y0) || a - b)
  for (const top of tops) {
    const left = lefts.find(
      x =>
        !obstacles.some(other =>
          overlaps({ left: x, top, right: x + width, bottom: top + height }, other, 1),
        ),
    )
    if (left !== undefined) return { left, top }
  }
}

type Form = '' | 'compact061' | 'tiny061'
type Avoid = 'houses' | 'everything' | 'things' | 'controls'

/** Moves a notice that covers a control to the nearest free spot, in ever smaller forms; without one it stays. */
function settle(element: HTMLElement | null, tries: [Form, Avoid][], gap: number, more = ''): void {
  const home = $('#scr-home.on')?.getBoundingClientRect()
  if (!element || element.classList.contains('hidden')) return
  element.classList.remove('compact061', 'tiny061')
  element.style.cssText = ''
  if (!home?.width || !isShown(element)) return
  const { hard, soft, pet } = obstacles(more)
  const things = [...hard, ...soft]
  const everything = [...things, ...pet]
  const usual = layoutBox(element)
  const roomy = { left: usual.left - 2, top: usual.top - 2, right: usual.right + 2, bottom: usual.bottom + 2 }
  if (!things.some(other => overlaps(roomy, other))) return
  const houses = [...everything, ...$$(BUILDINGS).map(house => house.getBoundingClientRect())]
  const lists: Record<Avoid, Box[]> = { controls: hard, things, everything, houses }
  for (const [form, avoid] of tries) {
    element.classList.remove('compact061', 'tiny061')
    if (form) element.classList.add(form)
    // Its true width may be a fraction more, and the last word must not wrap
    const [width, height] = [element.offsetWidth + 1, element.offsetHeight]
    const spot = freeSpot(lists[avoid], home, width + 2 * gap, height + 2 * gap, usual.top - gap)
    if (!spot) continue
    const left = spot.left + gap + width / 2 - home.left
    element.style.cssText = `width:${width}px;left:${left}px;top:${spot.top + gap - home.top}px;bottom:auto`
    return
  }
}

export function grimFit(): void {
  settle(
    $('#grimbox'),
    [
      ['', 'everything'],
      ['compact061', 'everything'],
      ['tiny061', 'everything'],
      ['compact061', 'things'],
      ['tiny061', 'things'],
      ['compact061', 'controls'],
      ['tiny061', 'controls'],
    ],
    3,
  )
}

export function careFit(): void {
  const banner = $('#carecall')
  settle(
    banner,
    [
      ['', 'houses'],
      ['', 'everything'],
      ['', 'things'],
      ['compact061', 'everything'],
      ['compact061', 'things'],
      ['', 'controls'],
      ['compact061', 'controls'],
    ],
    2,
    ', #qachips, #grimbox',
  )
  if (banner?.classList.contains('compact061')) banner.setAttribute('aria-label', banner.textContent.trim())
  else banner?.removeAttribute('aria-label')
}

let fitting = 0

/** Fits the care call right before the next picture, once, however often it was drawn anew. */
export function careFitSoon(): void {
  if (fitting) return
  fitting = requestAnimationFrame(() => {
    fitting = 0
    careFit()
  })
}

let late = 0

function headZoneSoon(): void {
  headZone()
  clearTimeout(late)
  late = window.setTimeout(headZone, 320)
}

export function ready(): void {
  const watch = new MutationObserver(() => {
    headZoneSoon()
    // What it has moved itself is no news: two places could call for each other without end
    watch.takeRecords()
  })
  const children = { childList: true }
  const looks = { ...children, attributes: true, attributeFilter: ['class'] }
  watch.observe($('#toasts')!, { ...looks, subtree: true })
  watch.observe($('#bubble')!, { ...looks, characterData: true })
  watch.observe($('#carecall')!, children)
  addEventListener('resize', headZoneSoon)
}
