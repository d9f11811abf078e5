import { ic } from '../../art/icons/interface'
import { h } from '../../core/dom'
import { wantsLessMotion } from '../../core/motion'
import { own } from '../../core/numbers'
import { effectAnchor } from './anchors'
import type { ElementId } from './kernel'
import type { BurstId } from './moves'
import type { FightSide } from './turns'
import './bursts.css'

/** The light of each element. */
const EL_FX: Readonly<Record<ElementId, string>> = {
  glut: '#FF6B3C',
  welle: '#7EC3E8',
  blatt: '#D88A4C',
  licht: '#FFF3B0',
  schatten: '#B8A4F4',
}

const ICONS: Readonly<Record<BurstId, string>> = {
  hearts: 'heart',
  stars: 'star',
  flame: 'fxflame',
  notes: 'fxnote',
  sparkle: 'fxsparkle',
  splash: 'fxsplash',
  impact: 'fximpact',
  boop: 'fxheartbang',
}

type Range = readonly [from: number, to: number]

/** How the dots of an element fly: across, up, turning, for so many seconds. */
interface Flight {
  out?: Range
  across?: Range
  up?: Range
  turn?: number
  s: number
}

const SLOW_RISE: Flight = { across: [-14, 14], up: [8, 20], s: 1.1 }

const FLIGHTS: Readonly<Partial<Record<ElementId, Flight>>> = {
  welle: { out: [22, 44], s: 0.55 },
  licht: { out: [16, 30], s: 0.45 },
  glut: { across: [-6, 6], up: [30, 44], s: 0.72 },
  blatt: { across: [-18, 18], up: [20, 34], turn: 120, s: 0.85 },
}

/** How a burst looks draws from the platform alone: a fight that is repeated must not notice it. */
const within = ([from, to]: Range) => from + Math.random() * (to - from)
const whole = (range: Range) => Math.round(within(range))

const px = (value: number) => `${value.toFixed(1)}px`

export interface BurstPlace {
  /** Which element the burst is put into. */
  box: string
  /** From its upper left corner, as lengths of any kind. */
  x: string
  y: string
}

/** Where a burst goes when the fighter can't be measured. */
const FALLBACK: Readonly<Record<FightSide, readonly [x: string, y: string]>> = {
  A: ['28%', '48%'],
  B: ['72%', '26%'],
}

interface Bit {
  left: string
  top: string
  size: number
  colour?: string
  html?: string
}

/** Puts a bit into the box, which lives as long as it moves. */
function fly(
  box: Element,
  cls: string,
  { left, top, size, colour, html }: Bit,
  frames: Keyframe[],
  timing: KeyframeAnimationOptions,
): void {
  const bit = h('i', { cls, 'aria-hidden': 'true' }, html)
  Object.assign(bit.style, { left, top, width: px(size), height: px(size), margin: px(-size / 2) })
  if (colour) bit.style.setProperty('--colour', colour)
  box.append(bit)
  bit.animate(frames, { easing: 'ease-out', ...timing })
  setTimeout(() => bit.remove(), Number(timing.duration) + 150)
}

const GLOW: Keyframe[] = [
  { transform: 'scale(.3)', opacity: 0 },
  { offset: 0.4, opacity: 1 },
  { transform: 'scale(1.5)', opacity: 0 },
]

const FLOAT: Keyframe[] = [
  { transform: 'translateY(0) scale(.6)', opacity: 0 },
  { offset: 0.2, transform: 'translateY(-6px) scale(1.1)', opacity: 1 },
  { offset: 0.7, opacity: 1 },
  { transform: 'translateY(-30px) scale(.9)', opacity: 0 },
]

const sparkTo = ({ x, y, turn }: { x: number; y: number; turn: number }): Keyframe[] => [
  { transform: 'none', opacity: 0 },
  { offset: 0.18, opacity: 1 },
  { transform: `translate(${px(x)}, ${px(y)}) rotate(${turn.toFixed(0)}deg) scale(.35)`, opacity: 0 },
]

function flightOf(element: ElementId): { x: number; y: number; turn: number; s: number } {
  const { out, across, up, turn = 0, s } = FLIGHTS[element] ?? SLOW_RISE
  if (!out) return { x: within(across!), y: -within(up!), turn: within([-turn, turn]), s }
  const [angle, way] = [within([0, 2 * Math.PI]), within(out)]
  return { x: Math.cos(angle) * way, y: Math.sin(angle) * way, turn: 0, s }
}

/**
 * Throws icons and sparks of an element where a fighter was met. Without a place it is the fighter of `side` in the
 * arena; a big burst is that of a strong hit.
 */
export function fxBurst(
  root: ParentNode | null,
  side: FightSide,
  kind: string,
  big = false,
  place?: BurstPlace,
  element?: ElementId,
): void {
  const box = root?.querySelector(place?.box ?? '#ar-fx')
  if (!root || !box) return
  const anchor = place ? null : effectAnchor(root, side, 'effect')
  const [x, y] = place ? [place.x, place.y] : anchor ? [px(anchor.x), px(anchor.y)] : FALLBACK[side]
  const at = (dx: number, dy: number) => ({ left: `calc(${x} + ${px(dx)})`, top: `calc(${y} + ${px(dy)})` })
  if (big) fly(box, 'fx-glow', { ...at(0, 0), size: 92 }, GLOW, { duration: 350 })
  const html = ic(own(ICONS, kind) ?? 'star')
  for (let i = 0; i < (big ? 13 : 7); i++) {
    const size = whole(big ? [18, 30] : [15, 24])
    const bit = { ...at(whole([-34, 34]), whole([-24, 24])), size, html }
    fly(box, 'fx-icon', bit, FLOAT, { duration: 900, delay: whole([0, 80]) })
  }
  const colour = own(EL_FX, element)
  if (!colour || !element) return
  for (let i = 0; i < (big ? 7 : 4); i++) {
    const way = flightOf(element)
    const size = whole(big ? [9, 15] : [7, 12])
    const bit = { ...at(whole([-14, 14]), whole([-12, 12])), size, colour }
    fly(box, 'fx-dot', bit, sparkTo(way), { duration: 1000 * way.s, delay: whole([0, 70]) })
  }
}

let flashing: Animation | null = null

/** Lights the scene in the colour of an element for a moment; a new flash takes the place of the last one. */
export function flash(root: ParentNode | null, big = false, element?: ElementId | null): void {
  const light = root?.querySelector<HTMLElement>('#ar-flash')
  if (!light || wantsLessMotion()) return
  light.style.setProperty('--light', own(EL_FX, element) ?? '#fff')
  flashing?.cancel()
  const opacity = big ? 0.55 : 0.4
  flashing = light.animate(
    [{ opacity: 0 }, { offset: 0.38, opacity }, { offset: 0.62, opacity }, { opacity: 0 }],
    320,
  )
}
