import { combatCue, sfx } from '../../audio/graph'
import { plain } from '../../core/dom'
import { draw } from '../../core/random'
import { type Pair, t, tx } from '../../core/texts'
import { skill } from '../computer-player'
import { cur, gameWait006 } from '../run'
import { showBlow, showNumber } from './arena-blow'
import { type ArenaRun, engineOf, fightOf, isBossFight } from './arena-engine'
import type { ArenaFight, ArenaPet } from './arena-fight'
import { boxOf, isWaiting } from './arena-view'
import { type BossFight, endBossTurn } from './boss'
import { fxBurst } from './bursts'
import { FULL_FOCUS } from './damage'
import { begin, clear, cue, resolve } from './effects'
import {
  type Action,
  endTurn,
  GATHER,
  mayUse,
  prepareMove,
  primaryMove,
  secondaryMove,
  swapIn,
  type TurnEvent,
} from './exchange'
import { KAMPFKERN } from './kampfkern'
import { playMotion } from './motions'
import { chooseArenaMove, MOVE_T, MOVES } from './moves'
import { combatRigPose } from './poses'
import { hasStatus, STATUS_T } from './statuses'
import { other, type Side } from './turns'

/** Milliseconds of play, from the press of a move to the next one. */
const CONTACT = 175
const TURN_END = 900
const READ = 700
const THINKS = 900

const CRITICAL = { de: 'VOLLTREFFER!', en: 'CRITICAL HIT!' }
const MISSED = { de: '…daneben!!', en: '…missed!!' }
const TIME_UP = {
  de: '⏳ Die Zeit ist um, wer fitter ist, gewinnt!',
  en: '⏳ Time is up, whoever is fitter wins!',
}
const SAYS = {
  uses: (a: string, m: string): Pair => ({ de: `${a} setzt ${m} ein!`, en: `${a} uses ${m}!` }),
  heals: (n: string, x: number): Pair => ({ de: `${n} heilt sich um ${x}!`, en: `${n} heals ${x}!` }),
  next: (n: string): Pair => ({ de: `${n} ist dran!`, en: `${n}'s turn!` }),
  boss: (n: string): Pair => ({ de: `${n} holt aus …`, en: `${n} winds up …` }),
  joins: (n: string): Pair => ({ de: `${n} kommt ins Team!`, en: `${n} joins the fight!` }),
  held: (n: string): Pair => ({
    de: `${n} ist verknuddelt und verpasst den Zug!`,
    en: `${n} is cuddled and skips the turn!`,
  }),
}

const say = (run: ArenaRun, root: HTMLElement, text: string) => engineOf(run).banner(run, root, text)

/** Says who acts now. */
export function announce(run: ArenaRun, root: HTMLElement): void {
  const fight = fightOf(run)
  if (!fight) return
  const { name } = fight[fight.turn]
  say(run, root, tx(isBossFight(fight) && fight.turn === 'B' ? SAYS.boss(name) : SAYS.next(name)))
}

/** The side whose turn it is does something: it winds up, lands it, and the turn passes on. */
export function doMove(run: ArenaRun, root: HTMLElement, move: string): boolean {
  const fight = fightOf(run)
  if (run !== cur || run.state !== 'play' || fight?.stage !== 'fight' || fight.busy) return false
  const side = fight.turn
  const actor = fight[side]
  if (!mayUse(actor, move)) return false
  fight.busy = true
  prepareMove(actor, move)
  const row = move === GATHER ? null : MOVES[move]
  const heals = row?.t === 'heal'
  say(run, root, row ? tx(SAYS.uses(actor.name, tx(row.n))) : t('tf_sammeln'))
  root.querySelector('#ar-moves')?.setAttribute('inert', '')
  const places = { actor: `ar${side}`, target: `ar${other(side)}` }
  begin({ owner: run, dom: root, ...places, moveId: move, element: actor.el, impactMs: CONTACT })
  const strong = row?.t === 'strong' ? 'lungeStrong' : 'lunge'
  const lunge = heals ? null : playMotion(boxOf(root, side), strong, side === 'A' ? 1 : -1)
  if (row) combatRigPose(root, places.actor, heals ? 'heal' : 'atk', { big: row.t === 'strong' })
  combatCue('windup', actor.el)
  gameWait006(run, () => land(run, root, fight, move, lunge), CONTACT)
  return true
}

/** The moment of contact. */
function land(
  run: ArenaRun,
  root: HTMLElement,
  fight: ArenaFight,
  move: string,
  lunge: Animation | null,
): void {
  const side = fight.turn
  const target = other(side)
  const [actor, defender] = [fight[side], fight[target]]
  const shielded = hasStatus(defender, 'schild')
  const action = primaryMove(actor, defender, move, draw, KAMPFKERN.dmgFormel)
  if (action.kind === 'miss') {
    say(run, root, tx(MISSED))
    resolve({ owner: run, kind: 'miss' })
    sfx('whoosh')
  } else if (action.kind === 'hit') {
    const blocked = action.blocked || shielded
    showBlow(root, fight, side, target, move, { ...action, blocked }, lunge)
    const status = secondaryMove(actor, defender, move, draw)
    sayHit(run, root, action, defender)
    const bearer = status?.ziel === 'self' ? side : target
    if (status) {
      say(run, root, `${fight[bearer].name}: ${tx(STATUS_T[status.id].name)}!`)
      combatCue('status', actor.el)
    }
    resolve({
      ...{ owner: run, kind: 'hit', hits: MOVE_T[MOVES[move].t].hits, critical: action.crit, blocked },
      ...{ status: status?.id, statusTarget: `ar${bearer}`, knockout: defender.hp <= 0 },
    })
  } else showHealing(run, root, action, side, move)
  engineOf(run).refreshBars(run, root)
  gameWait006(
    run,
    () => (isBossFight(fight) ? endOfBossTurn(run, root, fight) : endOfTurn(run, root, fight)),
    TURN_END,
  )
}

function sayHit(
  run: ArenaRun,
  root: HTMLElement,
  { crit, blocked }: { crit: boolean; blocked: boolean },
  { name }: ArenaPet,
): void {
  if (blocked) say(run, root, plain(t('tf_blocked', { n: name })))
  if (crit) gameWait006(run, () => say(run, root, tx(CRITICAL)), 450)
}

function showHealing(
  run: ArenaRun,
  root: HTMLElement,
  { kind, amount }: Extract<Action, { kind: 'gather' | 'heal' }>,
  side: Side,
  move: string,
): void {
  const actor = fightOf(run)![side]
  const full = kind === 'gather' && actor.fokus >= FULL_FOCUS
  resolve({ owner: run, kind: 'heal' })
  fxBurst(root, side, kind === 'gather' ? 'sparkle' : MOVES[move].fx)
  showNumber(root, side, `+${amount}`, 'healing')
  sfx('sparkle')
  combatCue('heal', actor.el)
  say(run, root, full ? t('tf_fokus_voll') : tx(SAYS.heals(actor.name, amount)))
}

/** A fighter that has had enough flops over. */
export function fall(run: ArenaRun, root: HTMLElement, side: Side, { name, el }: ArenaPet): void {
  playMotion(boxOf(root, side), 'faintfall', side === 'A' ? -1 : 1)
  combatCue('lose', el)
  say(run, root, tx({ de: `${name} kippt flauschig um…`, en: `${name} flops over fluffily…` }))
}

/** What happens between two turns, in words. */
interface Note {
  kind: 'charm' | 'stun' | 'poison' | 'falls' | 'swap'
  fighter: ArenaPet
  side: Side
  amount?: number
}

function tell(run: ArenaRun, root: HTMLElement, { kind, fighter, side, amount }: Note): void {
  const { name } = fighter
  if (kind === 'swap') {
    comeIn(run, root, side)
    return
  }
  if (kind === 'falls') {
    fall(run, root, side, fighter)
    return
  }
  if (kind === 'poison') {
    say(run, root, `${name} -${amount} (${tx(STATUS_T.gift.name)})`)
    showNumber(root, isWaiting(fightOf(run)!, fighter) ? 'Aoth' : side, `-${amount}`, 'poison')
  } else {
    say(run, root, kind === 'charm' ? tx(SAYS.held(name)) : `${name}: ${tx(STATUS_T.stun.name)}!`)
    sfx('giggle')
  }
  engineOf(run).refreshBars(run, root)
}

/** Tells one thing after another; what comes next has to wait. */
function tellAll(
  run: ArenaRun,
  root: HTMLElement,
  notes: readonly Note[],
  then: () => void,
  wait = READ,
): void {
  const [first, ...rest] = notes
  if (first) tell(run, root, first)
  if (rest.length) gameWait006(run, () => tellAll(run, root, rest, then, wait), READ)
  else gameWait006(run, then, wait)
}

const FALLS = 600
const TIME_IS_UP = 800

/** The events of a turn with those whom they met: a fighter that falls gives its place to the next. */
function notesOf(fight: ArenaFight, events: readonly TurnEvent[], before: Record<Side, ArenaPet>): Note[] {
  return events.flatMap((event): Note[] => {
    const { side } = event
    const note = { ...event, fighter: before[side] }
    if (event.kind !== 'swap') return [note]
    before[side] = fight[side]
    return [{ ...note, kind: 'falls' }, note]
  })
}

function endOfTurn(run: ArenaRun, root: HTMLElement, fight: ArenaFight): void {
  const before = { A: fight.A, B: fight.B }
  const { transition, winner, timeUp } = endTurn(fight, draw)
  const engine = engineOf(run)
  engine.refreshBars(run, root)
  if (winner && !transition) {
    engine.finish(run, root, winner)
    return
  }
  passOn(run, root, fight, { notes: notesOf(fight, transition?.events ?? [], before), winner, timeUp })
}

function endOfBossTurn(run: ArenaRun, root: HTMLElement, fight: BossFight): void {
  const before = fight.A
  const { events, winner, timeUp } = endBossTurn(fight, draw)
  const notes = events.map((event): Note => ({ ...event, side: event.fighter === fight.B ? 'B' : 'A' }))
  const engine = engineOf(run)
  if (fight.A === before) engine.refreshBars(run, root)
  else engine.render(run, root)
  passOn(run, root, fight, { notes, winner, timeUp })
}

interface Between {
  notes: readonly Note[]
  winner: Side | null
  timeUp: boolean
}

/** Tells what happened, then ends the fight or gives the turn to the next. */
function passOn(
  run: ArenaRun,
  root: HTMLElement,
  fight: ArenaFight,
  { notes, winner, timeUp }: Between,
): void {
  // Nobody acts before it was said whose turn it is
  fight.busy = true
  if (!winner) {
    tellAll(run, root, notes, () => nextTurn(run, root, fight))
    return
  }
  const end = () => engineOf(run).finish(run, root, winner)
  if (!timeUp) {
    tellAll(run, root, notes, end, FALLS)
    return
  }
  const callTime = () => {
    say(run, root, tx(TIME_UP))
    gameWait006(run, end, TIME_IS_UP)
  }
  if (notes.length) tellAll(run, root, notes, callTime)
  else callTime()
}

function nextTurn(run: ArenaRun, root: HTMLElement, fight: ArenaFight): void {
  const engine = engineOf(run)
  fight.busy = false
  announce(run, root)
  engine.renderMoves(run, root)
  if (fight.turn === 'B' && fight.B.ai) gameWait006(run, () => engine.aiMove(run, root), THINKS)
}

/** The computer plays as well as the player's difficulty wants. */
export function aiMove(run: ArenaRun, root: HTMLElement): boolean {
  const fight = fightOf(run)
  if (run !== cur || run.state !== 'play' || fight?.stage !== 'fight') return false
  fight.busy = false
  return engineOf(run).doMove(run, root, chooseArenaMove(fight.B, skill().error, draw))
}

/** Shows who has come in. */
function comeIn(run: ArenaRun, root: HTMLElement, side: Side): void {
  const fighter = fightOf(run)![side]
  clear(run, 'team')
  engineOf(run).render(run, root)
  say(run, root, tx(SAYS.joins(fighter.name)))
  cue({ owner: run, dom: root, actor: `ar${side}`, element: fighter.el, kind: 'switch' })
}

export function teamSwap(run: ArenaRun, root: HTMLElement, side: Side): boolean {
  const fight = fightOf(run)
  if (!fight || !swapIn(fight, side)) return false
  comeIn(run, root, side)
  return true
}
