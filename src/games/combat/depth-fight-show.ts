/*
 * Plays what the rules have settled as poses, motions, bursts, numbers, sounds and vibration, and
 * changes no fighter's values. An action usually takes three calls: `showWindup`, `showLeap`
 * shortly before the contact, and `showStep` once the step has been played and health is already
 * up to date. Side 'A' is the own pet and 'B' the foe; `SIDES` leads from there to box, drawing
 * and direction. Figures are looked up in the layer at each call, so the fight page has to be
 * drawn before.
 */
import { combatCue } from '../../audio/sound'
import { vib } from '../../shell/vibration'
import { jumpNumber } from './arena-blow'
import { type BurstPlace, fxBurst } from './bursts'
import type { DepthAction, DepthStep } from './depth-battle'
import { layer } from './depth-layer'
import { FOE, ME } from './depth-pieces'
import type { DepthFighter, DepthRun } from './depth-run'
import { combatPresentation as effects } from './effects'
import { playMotion } from './motions'
import { type DepthMove, REMPLER } from './moves'
import { combatRigPose } from './poses'
import { hasStatus } from './statuses'
import { type FightSide, other } from './turns'

// What an action looks and sounds like. All of it has been decided before.

/** A move this strong is felt. */
export const STRONG = 1.5

/** The box of each side's figure, the uid of its drawing, and where it looks. */
const SIDES = {
  A: { box: '#tf-me', rig: ME, faces: 1 },
  B: { box: '#tf-foe', rig: FOE, faces: -1 },
} as const

type Hit = Extract<DepthAction, { kind: 'hit' }>

const figure = (side: FightSide) => layer()?.querySelector<HTMLElement>(SIDES[side].box) ?? null

interface Spot {
  chest: BurstPlace
  head: { left: string; top: string }
}

/** Where a fighter stands in the field. Ask before anything moves: later the page has to be measured anew. */
function spotOf(side: FightSide): Spot {
  // With an offset top of 100 and a height of 60 the chest is at 133px and the head at 94px. A
  // head is kept at 40px or lower on the page: a top of 30 gives 40, not 24.
  const { offsetLeft, offsetTop, offsetHeight } = figure(side)!
  const left = `${offsetLeft}px`
  return {
    chest: { box: '#tf-fx', x: left, y: `${offsetTop + 0.55 * offsetHeight}px` },
    head: { left, top: `${Math.max(40, offsetTop - 6)}px` },
  }
}

function number({ head }: Spot, text: string, look = ''): void {
  const field = layer()?.querySelector('#tf-fx')
  if (field) jumpNumber(field, head, text, look)
}

export function showPoison(side: FightSide, amount: number): void {
  number(spotOf(side), `-${amount}`, 'poison')
}

function showHealing(side: FightSide, { el }: DepthFighter, amount: number): void {
  const spot = spotOf(side)
  combatRigPose(layer(), SIDES[side].rig, 'heal')
  fxBurst(layer(), side, 'sparkle', false, spot.chest, el)
  number(spot, `+${amount}`, 'healing')
  combatCue('heal', el)
}

/**
 * Only the own pet gathers, so the side is fixed.
 */
export function showGathering(run: DepthRun, healed: number): void {
  const { me } = run
  showHealing('A', me, healed)
  effects.cue({ owner: run, dom: layer()!, actor: ME, element: me.el, kind: 'heal' })
}

/** Somebody gathers its strength; in `impactMs` it arrives. */
export function showWindup(run: DepthRun, side: FightSide, move: DepthMove, impactMs: number): void {
  const { el } = side === 'A' ? run.me : run.foe!
  const [actor, target] = [SIDES[side].rig, SIDES[other(side)].rig]
  combatCue('windup', el)
  effects.begin({ owner: run, dom: layer()!, actor, target, moveId: move.id, move, element: el, impactMs })
}

/** From the leap to the contact, in milliseconds. */
export const LEAP = 175

/**
 * Starts `LEAP` before the contact, or with the windup itself if that is shorter: a windup of 420
 * waits 245 ms and leaps for 175, one of 60 leaps at once.
 */
export function showLeap(side: FightSide, { pw }: DepthMove): void {
  const { rig, faces } = SIDES[side]
  playMotion(figure(side), pw >= STRONG ? 'lungeStrong' : 'lunge', faces)
  combatRigPose(layer(), rig, 'atk')
}

/**
 * `side` and `target` are the one struck, but `el` comes from the attacker: burst and hit sound
 * take the attacker's element, the block sound the target's.
 */
function showHit(
  side: FightSide,
  { el }: DepthFighter,
  target: DepthFighter,
  hit: Hit,
  isHeavy: boolean,
): void {
  const { crit, blocked, total } = hit
  const spot = spotOf(side)
  const page = layer()!
  const { rig, faces } = SIDES[side]
  fxBurst(page, side, 'impact', crit, spot.chest, el)
  number(spot, `-${total}`, crit ? 'critical' : isHeavy ? 'heavy' : '')
  // Health is already reduced here, so a last blow shows as a fall even if it was critical; number
  // and sound still tell of the critical hit.
  playMotion(figure(side), target.hp <= 0 ? 'faintfall' : crit ? 'hitshakecrit' : 'hitshake', faces)
  combatRigPose(page, rig, 'hit', { big: crit })
  if (blocked) combatCue('block', target.el)
  combatCue(crit ? 'critical' : isHeavy ? 'heavy' : 'light', el)
}

/** What came of it. */
export function showStep(run: DepthRun, { side, action, rage }: DepthStep, move = REMPLER): void {
  const met = other(side)
  const [actor, target] = side === 'A' ? [run.me, run.foe!] : [run.foe!, run.me]
  // Nobody acted, so there is one sound and no effect to resolve.
  if (!action) {
    combatCue('status', actor.el)
    return
  }
  const status = action.kind === 'miss' ? null : action.status
  const hit = action.kind === 'hit' ? action : null
  // A hit also counts as blocked while the target has the status `schild`. A hit without a status
  // of its own passes on what it lowered, and that is shown on the struck side.
  effects.resolve({
    owner: run,
    kind: action.kind,
    hits: move.hits,
    critical: hit?.crit,
    blocked: hit !== null && (hit.blocked || hasStatus(target, 'schild')),
    status: status?.id ?? hit?.lowered,
    statusTarget: SIDES[status?.ziel === 'self' ? side : met].rig,
    knockout: target.hp <= 0,
  })
  if (status || hit?.lowered) combatCue('status', actor.el)
  if (rage) combatCue('status', target.el)
  if (action.kind === 'heal') showHealing(side, actor, action.amount)
  if (hit) showHit(met, actor, target, hit, move.pw >= STRONG)
  // At most one buzz for a step: rage outdoes a hit, 40 against 12, and a miss or a healing
  // without rage gives none.
  if (rage || hit) vib(rage ? 40 : 12)
}
