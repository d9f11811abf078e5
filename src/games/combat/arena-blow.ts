import { combatCue } from '../../audio/sound'
import { h } from '../../core/dom'
import { wantsLessMotion } from '../../core/motion'
import { vib } from '../../shell/vibration'
import { effectAnchor } from './anchors'
import type { ArenaFight } from './arena-fight'
import { moveFighter } from './arena-view'
import { flash, fxBurst } from './bursts'
import type { Impact } from './damage'
import { elMul } from './kernel'
import { hitStop, playMotion } from './motions'
import { MOVES } from './moves'
import { combatRigPose } from './poses'
import type { FightSide } from './turns'

const NUMBER: Keyframe[] = [
  { transform: 'translate(-50%, 8px) scale(.5)', opacity: 0 },
  { offset: 0.12, transform: 'translate(-50%, -12px) scale(1.16)', opacity: 1 },
  { offset: 0.24, transform: 'translate(-50%, -8px) scale(1)', opacity: 1 },
  { offset: 0.72, transform: 'translate(-50%, -16px) scale(1)', opacity: 1 },
  { transform: 'translate(-50%, -34px) scale(.9)', opacity: 0 },
]

/** A critical one shoots up, and falls back into its place. */
const BIG_NUMBER: Keyframe[] = [
  { transform: 'translate(-50%, 14px) scale(.3) rotate(-8deg)', opacity: 0 },
  { offset: 0.14, transform: 'translate(-50%, -30px) scale(1.5) rotate(4deg)', opacity: 1 },
  { offset: 0.26, transform: 'translate(-50%, -14px) scale(1) rotate(-2deg)', opacity: 1 },
  { offset: 0.76, transform: 'translate(-50%, -20px) scale(1)', opacity: 1 },
  { transform: 'translate(-50%, -40px) scale(.95)', opacity: 0 },
]

interface Place {
  left: string
  top: string
}

/** Where a number jumps when its fighter can't be measured. */
const elsewhere = (side: string): Place =>
  side === 'B' ? { left: '70%', top: '18%' } : { left: '30%', top: '40%' }

/** Lets a number jump at a place of the layer that effects are drawn into. */
export function jumpNumber(layer: Element, place: Place, text: string, cls = ''): void {
  const number = h('b', { cls: `fx-number ${cls}` }, text)
  Object.assign(number.style, place)
  layer.append(number)
  const frames = cls.includes('critical') ? BIG_NUMBER : NUMBER
  number.animate(frames, { duration: 1000, easing: 'ease-out' })
  setTimeout(() => number.remove(), 1000)
}

/** A number that jumps over a fighter, also over the one that waits beside a partner. */
export function showNumber(root: ParentNode, side: FightSide | 'Aoth', text: string, cls = ''): void {
  const layer = root.querySelector('#ar-fx')
  if (!layer) return
  const anchor = effectAnchor(root, side, 'number')
  const place = anchor ? { left: `${anchor.x}px`, top: `${Math.max(58, anchor.y)}px` } : elsewhere(side)
  jumpNumber(layer, place, text, cls)
}

/** Whether the elements helped, or stood in the way. */
function effectiveness(fight: ArenaFight, side: FightSide, target: FightSide): string {
  const match = elMul(fight[side].el, fight[target].el)
  return match > 1 ? ' more' : match < 1 ? ' less' : ''
}

/** A hit is seen, heard and felt: the stronger, the more. `lunge` is how the attacker moves. */
export function showBlow(
  root: HTMLElement,
  fight: ArenaFight,
  side: FightSide,
  target: FightSide,
  move: string,
  { total, crit, blocked }: Impact,
  lunge: Animation | null,
): void {
  const { el } = fight[side]
  const { t: type, fx } = MOVES[move]
  const heavy = crit || type === 'strong'
  moveFighter(root, target, crit ? 'hitshakecrit' : 'hitshake')
  combatRigPose(root, `ar${target}`, 'hit', { big: crit })
  hitStop(lunge, crit ? 120 : 70)
  fxBurst(root, target, fx, crit, undefined, el)
  flash(root, heavy, el)
  if (heavy && !wantsLessMotion()) playMotion(root.querySelector('.arena-fight-scene'), 'arshake')
  if (blocked) combatCue('block', fight[target].el)
  combatCue(crit ? 'critical' : type === 'strong' ? 'heavy' : 'light', el)
  vib(crit ? [15, 10, 30] : 20)
  const size = crit ? 'critical' : heavy ? 'heavy' : ''
  showNumber(root, target, `-${total}`, size + (blocked ? ' blocked' : effectiveness(fight, side, target)))
}
