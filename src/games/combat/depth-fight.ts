import { draw as chance } from '../../core/random'
import { event } from '../../core/seams'
import { tx } from '../../core/texts'
import { S } from '../../state/game-state'
import { markDirty } from '../../state/save'
import { beginTurn, type DepthTurn, isOver, playStep, resolveTurn, startFight } from './depth-battle'
import { LEAP, showGathering, showLeap, showPoison, showStep, showWindup } from './depth-fight-show'
import { drawSpeed, fightPage, refreshFight } from './depth-fight-view'
import { carryHome, depths, draw, isTooIll, wait } from './depth-layer'
import { GIVES_UP } from './depth-rooms'
import type { DepthRun, FightRoom } from './depth-run'
import { openingWords, stepWords } from './depth-words'
import { depthContactShadows } from './fight-layout'
import { REMPLER } from './moves'
import { hasStatus } from './statuses'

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

const USUAL: Pace = { windup: 420, gap: 480, end: 1100 }
const FAST: Pace = { windup: 60, gap: 70, end: 60 }

const pace = () => (depths.fast ? FAST : USUAL)

/** Somebody stands in the way. */
export function depthFight(room: FightRoom): boolean {
  const { run } = depths
  if (!run) return false
  if (isTooIll()) return carryHome()
  startFight(run, room, chance)
  draw(fightPage(run), 'fight', run.d.id)
  drawSpeed()
  refreshFight()
  depthContactShadows()
  return true
}

/** The player has chosen a move, or to gather. */
export function playTurn(id: string): boolean {
  const { run } = depths
  if (!run) return false
  if (isTooIll()) return carryHome()
  const turn = beginTurn(run, id, chance)
  if (!turn) return false
  for (const { fighter, amount } of turn.poison) showPoison(fighter === run.me ? 'A' : 'B', amount)
  if (turn.gathered !== null) showGathering(run, turn.gathered)
  const log = openingWords(run, turn)
  refreshFight(log)
  nextStep(run, turn, log)
  return true
}

/** Lets whoever is next act; after the last one the turn ends. */
function nextStep(run: DepthRun, turn: DepthTurn, log: string[]): void {
  const [side] = turn.order
  if (!side || isOver(run)) {
    endTurn(run, log)
    return
  }
  const [actor, move] = side === 'A' ? [run.me, turn.own ?? REMPLER] : [run.foe!, turn.foe]
  const act = () => {
    const step = playStep(run, turn, chance)
    if (!step) {
      endTurn(run, log)
      return
    }
    log.push(...stepWords(run, step))
    showStep(run, step, move)
    refreshFight(log)
    if (isOver(run)) endTurn(run, log)
    else wait(() => nextStep(run, turn, log), pace().gap)
  }
  if (hasStatus(actor, 'stun')) {
    act()
    return
  }
  const { windup } = pace()
  const leap = Math.min(LEAP, windup)
  showWindup(run, side, move, windup)
  wait(() => {
    showLeap(side, move)
    wait(act, leap)
  }, windup - leap)
}

function endTurn(run: DepthRun, log: string[]): void {
  if (isTooIll()) {
    carryHome()
    return
  }
  const outcome = resolveTurn(run)
  if (outcome === 'won') log.push(`<b>${tx(GIVES_UP)}</b>`)
  refreshFight(log)
  if (outcome === 'won') fightDecided(true)
  else if (outcome === 'lost') wait(() => fightDecided(false), pace().end)
}

/** Fights go fast, or no longer. */
export function switchSpeed(): void {
  depths.fast = !depths.fast
  S.tfFast = depths.fast
  markDirty()
  drawSpeed()
}
