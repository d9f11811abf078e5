import { combatCue } from '../../audio/graph'
import { vib } from '../../shell/vibration'
import { jumpNumber } from './arena-blow'
import { type BurstPlace, fxBurst } from './bursts'
import type { DepthStep } from './depth-battle'
import { layer } from './depth-layer'
import { FOE, ME } from './depth-pieces'
import type { DepthFighter, DepthRun } from './depth-run'
import { PetCombatPresentation044 as effects } from './effects'
import { playMotion } from './motions'
import { type DepthMove, REMPLER } from './moves'
import { combatRigPose } from './poses'
import { other, type Side } from './turns'

// What an action looks and sounds like. All of it has been decided before.

/** A move this strong is felt. */
export const STRONG = 1.5

/** The box of each side's figure, the uid of its drawing, and where it looks. */
const SIDES = {
  A: { box: '#tf-me', rig: ME, faces: 1 },
  B: { box: '#tf-foe', rig: FOE, faces: -1 },
} as const

const figure = (side: Side) => layer()?.querySelector<HTMLElement>(SIDES[side].box) ?? null

/** The chest of a fighter, in the field. */
function chest(side: Side): BurstPlace {
  const box = figure(side)
  const [x, y] = box ? [box.offsetLeft, box.offsetTop + 0.55 * box.offsetHeight] : [0, 0]
  return { box: '#tf-fx', x: `${x}px`, y: `${y}px` }
}

const burst = (side: Side, kind: string, { el }: DepthFighter, big = false) =>
  fxBurst(layer(), side, kind, big, chest(side), el)

function number(side: Side, text: string, look = ''): void {
  const box = figure(side)
  const field = layer()?.querySelector('#tf-fx')
  if (!box || !field) return
  const top = Math.max(40, box.offsetTop - 6)
  jumpNumber(field, { left: `${box.offsetLeft}px`, top: `${top}px` }, text, look)
}

export function showPoison(side: Side, amount: number): void {
  number(side, `-${amount}`, 'poison')
}

export function showGathering(run: DepthRun, healed: number): void {
  const { me } = run
  combatRigPose(layer(), ME, 'heal')
  burst('A', 'sparkle', me)
  effects.cue({ owner: run, dom: layer()!, actor: ME, element: me.el, kind: 'heal' })
  combatCue('heal', me.el)
  number('A', `+${healed}`, 'healing')
}

/** Somebody draws back; in `impactMs` it arrives. */
export function showWindup(run: DepthRun, side: Side, move: DepthMove, impactMs: number): void {
  const { box, rig, faces } = SIDES[side]
  const actor = side === 'A' ? run.me : run.foe!
  const page = layer()!
  playMotion(page.querySelector(box), move.pw >= STRONG ? 'lungeStrong' : 'lunge', faces)
  combatRigPose(page, rig, 'atk')
  combatCue('windup', actor.el)
  const target = SIDES[other(side)].rig
  effects.begin({
    owner: run,
    dom: page,
    actor: rig,
    target,
    moveId: move.id,
    move,
    element: actor.el,
    impactMs,
  })
}

/** What came of it. */
export function showStep(run: DepthRun, { side, action, rage }: DepthStep, move = REMPLER): void {
  const page = layer()!
  const foeSide = other(side)
  const [actor, target] = side === 'A' ? [run.me, run.foe!] : [run.foe!, run.me]
  const { rig } = SIDES[side]
  const met = SIDES[foeSide]
  if (!action) {
    combatCue('status', actor.el)
    return
  }
  const marked = 'status' in action ? action.status : null
  const lowered = action.kind === 'hit' ? action.lowered : null
  effects.resolve({
    owner: run,
    kind: action.kind,
    hits: move.hits,
    critical: action.kind === 'hit' && action.crit,
    blocked: action.kind === 'hit' && action.blocked,
    status: marked?.id ?? lowered,
    statusTarget: marked?.ziel === 'self' ? rig : met.rig,
    knockout: target.hp <= 0,
  })
  if (action.kind === 'miss') return
  if (marked) combatCue('status', actor.el)
  if (action.kind === 'heal') {
    burst(side, 'sparkle', actor)
    combatCue('heal', actor.el)
    number(side, `+${action.amount}`, 'healing')
    return
  }
  const { crit, blocked, total } = action
  const heavy = move.pw >= STRONG
  const down = target.hp <= 0
  burst(foeSide, 'impact', actor, crit)
  number(foeSide, `-${total}`, crit ? 'critical' : heavy ? 'heavy' : '')
  playMotion(figure(foeSide), down ? 'faintfall' : crit ? 'hitshakecrit' : 'hitshake', met.faces)
  combatRigPose(page, met.rig, 'hit', { big: crit })
  if (blocked) combatCue('block', target.el)
  combatCue(crit ? 'critical' : heavy ? 'heavy' : 'light', actor.el)
  vib(rage ? 40 : 12)
}
