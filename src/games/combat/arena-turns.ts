import { skill } from '../computer-player'
import { cur, waitInPlay } from '../run'
import { type ArenaRun, engineOf, fightOf, isBossFight } from './arena-engine'
import { type ArenaFight, type Beat, inPlay } from './arena-fight'
import { CONTACT, tell } from './arena-show'
import { endBossTurn } from './boss'
import { endTurn, mayUse, prepareMove, primaryMove, secondaryMove, swapIn, type TurnEvent } from './exchange'
import { chooseArenaMove } from './moves'
import { type FightSide, other } from './turns'

/** Milliseconds of play between what happens. */
const TURN_END = 900
const READ = 700
const THINKS = 900
const FALLS = 600
const TIME_IS_UP = 800

/** The side whose turn it is does something: it winds up, lands it, and the turn passes on. */
export function doMove(run: ArenaRun, root: HTMLElement, move: string): boolean {
  const fight = fightOf(run)
  if (run !== cur || run.state !== 'play' || fight?.stage !== 'fight' || fight.busy) return false
  const actor = fight[fight.turn]
  if (!mayUse(actor, move)) return false
  fight.busy = true
  prepareMove(actor, move)
  tell(run, root, { kind: 'windup', who: inPlay(fight, fight.turn), move })
  waitInPlay(run, () => land(run, root, fight, move), CONTACT)
  return true
}

/** The moment of contact. */
function land(run: ArenaRun, root: HTMLElement, fight: ArenaFight, move: string): void {
  const { random, refreshBars } = engineOf(run)
  const [actor, defender] = [fight[fight.turn], fight[other(fight.turn)]]
  const action = primaryMove(actor, defender, move, random)
  const status = action.kind === 'hit' ? secondaryMove(actor, defender, move, random) : null
  tell(run, root, { kind: 'lands', who: inPlay(fight, fight.turn), move, action, status })
  refreshBars(run, root)
  waitInPlay(run, () => endOfTurn(run, root, fight), TURN_END)
}

/** Tells one thing after another; what comes next has to wait. */
function tellAll(
  run: ArenaRun,
  root: HTMLElement,
  beats: readonly Beat[],
  then: () => void,
  wait = READ,
): void {
  const [first, ...rest] = beats
  if (first) tell(run, root, first)
  if (rest.length) waitInPlay(run, () => tellAll(run, root, rest, then, wait), READ)
  else waitInPlay(run, then, wait)
}

/** The events of a turn with those whom they met: a fighter that falls gives its place to the next. */
function beatsOf(fight: ArenaFight, events: readonly TurnEvent[], before: Record<FightSide, number>): Beat[] {
  return events.flatMap((event): Beat[] => {
    const { side } = event
    const who = { side, at: before[side] }
    if (event.kind === 'poison') return [{ kind: 'poison', who, amount: event.amount }]
    if (event.kind !== 'swap') return [{ kind: event.kind, who }]
    const next = inPlay(fight, side)
    before[side] = next.at
    return [
      { kind: 'falls', who },
      { kind: 'swap', who: next },
    ]
  })
}

interface Between {
  beats: readonly Beat[]
  winner: FightSide | null
  timeUp: boolean
  /** The action itself has ended the fight. */
  atOnce?: boolean
}

function turnEnd(run: ArenaRun, fight: ArenaFight): Between {
  const { random } = engineOf(run)
  if (isBossFight(fight)) {
    const { events: beats, winner, timeUp } = endBossTurn(fight, random)
    return { beats, winner, timeUp }
  }
  const before = { A: inPlay(fight, 'A').at, B: inPlay(fight, 'B').at }
  const { transition, winner, timeUp } = endTurn(fight, random)
  return { beats: beatsOf(fight, transition?.events ?? [], before), winner, timeUp, atOnce: !transition }
}

/** Tells what happened, then ends the fight or gives the turn to the next. */
function endOfTurn(run: ArenaRun, root: HTMLElement, fight: ArenaFight): void {
  const engine = engineOf(run)
  const own = fight.A
  const { beats, winner, timeUp, atOnce } = turnEnd(run, fight)
  if (isBossFight(fight) && (fight.A !== own || beats.length)) engine.render(run, root)
  else engine.refreshBars(run, root)
  // Nobody acts before it was said whose turn it is
  fight.busy = true
  if (!winner) {
    tellAll(run, root, beats, () => nextTurn(run, root, fight))
    return
  }
  const end = () => void engine.finish(run, root, winner)
  if (atOnce) end()
  else if (!timeUp) tellAll(run, root, beats, end, FALLS)
  else {
    const callTime = () => tellAll(run, root, [{ kind: 'time' }], end, TIME_IS_UP)
    if (beats.length) tellAll(run, root, beats, callTime)
    else callTime()
  }
}

function nextTurn(run: ArenaRun, root: HTMLElement, fight: ArenaFight): void {
  const engine = engineOf(run)
  fight.busy = false
  tell(run, root, { kind: 'turn' })
  engine.renderMoves(run, root)
  if (fight.turn === 'B' && fight.B.ai) waitInPlay(run, () => engine.aiMove(run, root), THINKS)
}

/** The computer plays as well as the player's difficulty wants. */
export function aiMove(run: ArenaRun, root: HTMLElement): boolean {
  const fight = fightOf(run)
  if (run !== cur || run.state !== 'play' || fight?.stage !== 'fight') return false
  const { random, doMove: play } = engineOf(run)
  fight.busy = false
  return play(run, root, chooseArenaMove(fight.B, skill().error, random))
}

export function teamSwap(run: ArenaRun, root: HTMLElement, side: FightSide): boolean {
  const fight = fightOf(run)
  if (!fight || !swapIn(fight, side)) return false
  tell(run, root, { kind: 'swap', who: inPlay(fight, side) })
  return true
}
