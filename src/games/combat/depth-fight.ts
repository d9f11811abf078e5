import { combatCue } from '../../audio/graph'
import { draw as chance } from '../../core/random'
import { event, op } from '../../core/seams'
import { tx } from '../../core/texts'
import { S } from '../../state/game-state'
import { markDirty } from '../../state/save'
import { fxBurst } from './bursts'
import { beginTurn, type DepthStep, type DepthTurn, playStep, resolveTurn, startFight } from './depth-battle'
import { fightPage, refreshFight } from './depth-fight-view'
import { depths, draw, layer, mayGoOn, wait } from './depth-layer'
import { FOE, ME } from './depth-pieces'
import { GIVES_UP } from './depth-rooms'
import type { DepthRun, FightRoom } from './depth-run'
import { openingWords, stepWords } from './depth-words'
import { playMotion } from './motions'
import { type DepthMove, REMPLER } from './moves'
import { combatRigPose } from './poses'
import { hasStatus } from './statuses'
import type { Side } from './turns'

/** The foe has given up, or the own pet has. */
export const fightDecided = event<(won: boolean) => void>()

interface Pace {
  /** From the start of an action to its contact. */
  windup: number
  /** From one action to the next. */
  gap: number
  /** How long a lost fight is looked at. */
  end: number
}

const PACES: readonly Pace[] = [
  { windup: 420, gap: 480, end: 1100 },
  { windup: 60, gap: 70, end: 60 },
]
const pace = () => PACES[Number(depths.fast)]

const HEAVY = 1.5

/** Where each side is met, in the field. */
const SIDES = {
  A: { box: '#tf-me', rig: ME, faces: 1, at: { box: '#tf-fx', x: '31%', y: '80%' } },
  B: { box: '#tf-foe', rig: FOE, faces: -1, at: { box: '#tf-fx', x: '67%', y: '20%' } },
} as const

const other = (side: Side): Side => (side === 'A' ? 'B' : 'A')

/** Somebody stands in the way. */
export const depthFight = op((room: FightRoom): boolean => {
  const { run } = depths
  if (!run || !mayGoOn()) return false
  startFight(run, room, chance)
  draw(fightPage(run), 'fight', run.d.id)
  refreshFight()
  return true
})

/** The player has chosen a move, or to gather. */
export const playTurn = op((id: string): boolean => {
  const { run } = depths
  if (!run || !mayGoOn()) return false
  const turn = beginTurn(run, id, chance)
  if (!turn) return false
  const log = openingWords(run, turn)
  if (turn.gathered !== null) {
    combatRigPose(layer(), ME, 'heal')
    fxBurst(layer(), 'A', 'sparkle', false, SIDES.A.at, run.me.el)
    combatCue('heal', run.me.el)
  }
  say(log)
  nextStep(run, turn, log)
  return true
})

const say = (log: readonly string[]) => refreshFight(log.join('<br>'))

const isOver = ({ me, foe }: DepthRun) => me.hp <= 0 || !foe || foe.hp <= 0

/** Lets whoever is next act; after the last one the turn ends. */
function nextStep(run: DepthRun, turn: DepthTurn, log: string[]): void {
  const [side] = turn.order
  if (!side || isOver(run)) {
    endTurn(run, log)
    return
  }
  const actor = side === 'A' ? run.me : run.foe!
  const act = () => {
    const step = playStep(run, turn, chance)
    if (!step) return
    log.push(...stepWords(run, step))
    showStep(run, step, side === 'A' ? (turn.own ?? REMPLER) : turn.foe)
    say(log)
    if (isOver(run)) endTurn(run, log)
    else wait(() => nextStep(run, turn, log), pace().gap)
  }
  if (hasStatus(actor, 'stun')) {
    combatCue('status', actor.el)
    act()
    return
  }
  const { box, rig, faces } = SIDES[side]
  playMotion(layer()!.querySelector(box), 'lunge', faces)
  combatRigPose(layer(), rig, 'atk')
  combatCue('windup', actor.el)
  wait(act, pace().windup)
}

/** What a step looks and sounds like. */
function showStep(run: DepthRun, { side, action, rage }: DepthStep, move: DepthMove): void {
  if (!action || action.kind === 'miss') return
  const page = layer()!
  const [actor, target] = side === 'A' ? [run.me, run.foe!] : [run.foe!, run.me]
  if (action.status) combatCue('status', actor.el)
  if (action.kind === 'heal') {
    fxBurst(page, side, 'sparkle', false, SIDES[side].at, actor.el)
    combatCue('heal', actor.el)
    return
  }
  const { crit, blocked } = action
  const met = SIDES[other(side)]
  const box = page.querySelector(met.box)
  fxBurst(page, other(side), 'impact', crit, met.at, actor.el)
  if (target.hp <= 0) playMotion(box, 'faintfall', met.faces)
  else playMotion(box, crit ? 'hitshakecrit' : 'hitshake', met.faces)
  combatRigPose(page, met.rig, 'hit', { big: crit })
  if (blocked) combatCue('block', actor.el)
  combatCue(crit ? 'critical' : move.pw >= HEAVY ? 'heavy' : 'light', actor.el)
  navigator.vibrate?.(rage ? 40 : 12)
}

function endTurn(run: DepthRun, log: string[]): void {
  if (!mayGoOn()) return
  const outcome = resolveTurn(run)
  if (outcome === 'won') log.push(`<b>${tx(GIVES_UP)}</b>`)
  say(log)
  if (outcome === 'won') fightDecided(true)
  else if (outcome === 'lost') wait(() => fightDecided(false), pace().end)
}

/** Fights go fast, or no longer. */
export function switchSpeed(): void {
  depths.fast = !depths.fast
  S.tfFast = depths.fast
  markDirty()
  refreshFight(layer()?.querySelector('.tf-log')?.innerHTML)
}
