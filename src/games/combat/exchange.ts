import type { RandomSource } from '../../core/random'
import { whole } from './chance'
import { FULL_FOCUS, gather, type Impact, land, mend } from './damage'
import type { ArenaFighter, Fighter } from './kernel'
import { MOVE_T, MOVES, movesFor } from './moves'
import { clearStatus, type ElementStatus, statusVonMove, tickStatus } from './statuses'
import { type FightSide, nextActor, other, type TurnOrder } from './turns'

/** The action that every player's fighter has besides its moves. */
export const GATHER = 'sammeln'

/** Actions of both sides together, after which the fitter side wins. */
export const MAX_ACTIONS = 30
export const MAX_ACTIONS_TEAM = 50

/** An arena fight as far as its rules go: screens and servers keep more in it. */
export interface Exchange extends TurnOrder {
  A: ArenaFighter
  B: ArenaFighter
  turn: FightSide
  busy: boolean
  actions: number
  /** Those who fight for a side in turns; whoever is in play stands in `A` or `B` as well. */
  teamA?: ArenaFighter[]
  teamB?: ArenaFighter[]
  activeA?: number
  activeB?: number
}

export type Action =
  { kind: 'gather' | 'heal'; amount: number } | { kind: 'miss' } | ({ kind: 'hit' } & Impact)

/** What happens between two actions. */
export type TurnEvent =
  { kind: 'charm' | 'stun' | 'swap'; side: FightSide } | { kind: 'poison'; side: FightSide; amount: number }

export interface Transition {
  next: FightSide
  poison: number
  events: TurnEvent[]
}

const typeOf = (move: string) => MOVE_T[MOVES[move].t]

/** Whether a fighter may do this now, whoever asks for it. */
export const mayUse = (fighter: ArenaFighter, move: string): boolean =>
  move === GATHER || (movesFor(fighter.species).includes(move) && !(fighter.cd[move] > 0))

/** An action begins: its move will rest, and the fighter gives up its cover. */
export function prepareMove(fighter: ArenaFighter, move: string): void {
  const rest = move === GATHER ? 0 : typeOf(move).cd
  if (rest) fighter.cd[move] = rest + 1
  fighter.block = 0
}

/** What the action does at once. */
export function primaryMove(
  actor: ArenaFighter,
  defender: ArenaFighter,
  move: string,
  random: RandomSource,
): Action {
  if (move === GATHER) return { kind: 'gather', amount: gather(actor) }
  const type = typeOf(move)
  if (type.heal) return { kind: 'heal', amount: mend(actor, whole(random, ...type.heal, 'arena.heal')) }
  if (actor.fokus < FULL_FOCUS && random('arena.accuracy') > type.acc) return { kind: 'miss' }
  const impact = land(actor, defender, type, random)
  defender.hp = Math.max(0, defender.hp - impact.total)
  return { kind: 'hit', ...impact }
}

/** What a hit brings besides its damage: charm, or the status of the attacker's element. */
export function secondaryMove(
  actor: ArenaFighter,
  defender: ArenaFighter,
  move: string,
  random: RandomSource,
): ElementStatus | null {
  const type = typeOf(move)
  if (type.charm && random('arena.charm') < type.charm) defender.charm = true
  return statusVonMove(actor, defender, move, type)
}

/** The next one of a side that can still fight comes in. */
export function swapIn(fight: Exchange, side: FightSide): boolean {
  const team = fight[`team${side}`] ?? []
  const place = team.findIndex(({ hp }, i) => i !== fight[`active${side}`] && hp > 0)
  if (place < 0) return false
  fight[`active${side}`] = place
  fight[side] = team[place]
  return true
}

/** What can cost a fighter its turn; it lets go at that. */
export const HOLDS = {
  charm: (fighter: Fighter) => {
    const held = fighter.charm
    fighter.charm = false
    return held
  },
  stun: (fighter: Fighter) => clearStatus(fighter, 'stun'),
}

/** Poison works when its bearer's turn begins. */
export function suffer(fighter: ArenaFighter): number {
  const poison = tickStatus(fighter)
  fighter.hp = Math.max(0, fighter.hp - poison)
  return poison
}

/** Gives the turn to whoever is next and can move. */
export function advanceTurn(fight: Exchange, fallback: FightSide): Transition {
  const events: TurnEvent[] = []
  let side = nextActor(fight, fight.A.spd, fight.B.spd, fallback)
  for (const kind of ['charm', 'stun'] as const) {
    if (!HOLDS[kind](fight[side])) continue
    events.push({ kind, side })
    side = other(side)
  }
  fight.turn = side
  const poison = suffer(fight[side])
  if (poison) events.push({ kind: 'poison', side, amount: poison })
  return { next: side, poison, events }
}

/** The side now to move is ready: its moves have rested one turn more. */
export function completeTurn(fight: Exchange): void {
  restMoves(fight[fight.turn])
  fight.busy = false
  fight.actions++
}

export function restMoves({ cd }: { cd: Record<string, number> }): void {
  for (const move of Object.keys(cd)) if (cd[move] > 0) cd[move]--
}

/** The share of its health that a side has left. */
export function healthQuote(fight: Exchange, side: FightSide): number {
  const team = fight[`team${side}`] ?? [fight[side]]
  const max = team.reduce((sum, fighter) => sum + fighter.max, 0)
  return max ? team.reduce((sum, fighter) => sum + Math.max(0, fighter.hp), 0) / max : 0
}

/** The side that is better off; nobody when both are equally well. */
export function fitterSide(fight: Exchange): FightSide | null {
  const [a, b] = [healthQuote(fight, 'A'), healthQuote(fight, 'B')]
  if (a === b) return null
  return a > b ? 'A' : 'B'
}

/** Who wins when the time is up. */
export const quotaWinner = (fight: Exchange, random: RandomSource): FightSide =>
  fitterSide(fight) ?? (random('arena.quota') < 0.5 ? 'A' : 'B')

interface TurnEnd {
  /** Nothing when the action itself ended the fight. */
  transition: Transition | null
  winner: FightSide | null
  /** The fight was decided by health, because nobody fell in time. */
  timeUp: boolean
}

/** What follows an action: somebody fell, the time is up, or the next turn begins. */
export function endTurn(fight: Exchange, random: RandomSource): TurnEnd {
  const swaps: TurnEvent[] = []
  const falls = (side: FightSide) => {
    if (fight[side].hp > 0) return false
    if (!swapIn(fight, side)) return true
    swaps.push({ kind: 'swap', side })
    return false
  }
  const actor = fight.turn
  const defender = other(actor)
  if (falls(defender)) return { transition: null, winner: actor, timeUp: false }
  const transition = advanceTurn(fight, defender)
  transition.events.unshift(...swaps.splice(0))
  if (falls(transition.next)) return { transition, winner: other(transition.next), timeUp: false }
  transition.events.push(...swaps)
  completeTurn(fight)
  const timeUp = fight.actions >= (fight.teamA ? MAX_ACTIONS_TEAM : MAX_ACTIONS)
  return { transition, winner: timeUp ? quotaWinner(fight, random) : null, timeUp }
}
