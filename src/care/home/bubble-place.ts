import { $ } from '../../core/dom'
import { clamp } from '../../core/numbers'
import { type Box, boxesOf, overlaps } from './boxes'
import { sideways } from './elements'
import { walk } from './wander'

const EDGE = 8
const NARROWEST = 130
const BARS = '#stats, #topbar > *'

/** How far the bubble goes along with the pet: from where it began, and between which ends. */
const way = { from: 0, low: 0, high: 0 }

/** The pet walks on while it speaks; its bubble comes along. */
export function carryBubble(): void {
  const bubble = $('#bubble.on')
  if (bubble) bubble.style.translate = `${Math.round(clamp(walk.x, way.low, way.high) - way.from)}px`
}

const measure = (bubble: HTMLElement, name: string, value: number) =>
  bubble.style.setProperty(name, `${Math.round(value)}px`)

/** Over the pet's head, as far as the page reaches. False when something there would cover the words. */
function hangAbove(bubble: HTMLElement, stage: Box): boolean {
  const half = bubble.offsetWidth / 2
  const middle = (stage.left + stage.right) / 2
  const top = stage.top + bubble.offsetTop
  const bottom = top + bubble.offsetHeight
  const room = Math.max(0, middle - stage.left - half - EDGE)
  const buttons = boxesOf('#corner .round').filter(button => button.bottom > top && button.top < bottom)
  const free = Math.min(room, ...buttons.map(button => button.left - EDGE - half - middle))
  Object.assign(way, { from: 0, low: -room, high: Math.max(-room, free) })
  const shift = clamp(walk.x, way.low, way.high)
  measure(bubble, '--tail-x', clamp(walk.x - shift, 26 - half, half - 26))
  const place = { left: middle + shift - half, right: middle + shift + half, top, bottom }
  return bubble.offsetTop >= EDGE && !boxesOf(BARS).some(bar => overlaps(place, bar))
}

/** On the side of the pet that has more room, and below the bars. */
function hangBeside(bubble: HTMLElement, stage: Box, pet: DOMRect): void {
  const [left, right] = [pet.left + 0.12 * pet.width, pet.right - 0.12 * pet.width]
  const from = Math.max(stage.left, ...(sideways() ? boxesOf('#nav').map(nav => nav.right) : [])) + EDGE
  const buttons = boxesOf('#dock.show button, #corner .round')
  const to = Math.min(stage.right, ...buttons.map(button => button.left)) - EDGE
  const onRight = to - right > left - from
  const room = onRight ? to - right : left - from
  if (room < NARROWEST) return
  bubble.dataset.beside = onRight ? 'right' : 'left'
  measure(bubble, '--beside', onRight ? right - stage.left : stage.right - left)
  measure(bubble, '--beside-room', room)
  const width = bubble.offsetWidth
  const place = onRight ? { left: right, right: right + width } : { left: left - width, right: left }
  const above = boxesOf(`${BARS}, #areachips > *`).filter(
    bar => bar.left < place.right && bar.right > place.left,
  )
  const wished = pet.top + 0.45 * pet.height - bubble.offsetHeight / 2
  measure(bubble, '--beside-top', Math.max(wished, ...above.map(bar => bar.bottom + EDGE)) - stage.top)
  Object.assign(way, { from: walk.x, low: -Infinity, high: Infinity })
}

/** Gives the speech bubble its place at the pet, wherever that stands. */
export function anchorBubble(bubble: HTMLElement): void {
  const stage = $('#stage')?.getBoundingClientRect()
  const pet = $('#petwrap')?.getBoundingClientRect()
  if (!stage?.width || !pet) return
  delete bubble.dataset.beside
  if (!hangAbove(bubble, stage) && pet.width) hangBeside(bubble, stage, pet)
  carryBubble()
}
