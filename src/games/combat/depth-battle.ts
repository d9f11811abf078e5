import { SPECIES } from '../../art/species'
import { clamp } from '../../core/numbers'
import type { RandomSource } from '../../core/random'
import { tx } from '../../core/texts'
import { whole } from './chance'
import { FULL_FOCUS, gather, type Impact, land, mend } from './damage'
import { type DepthFighter, type DepthRun, type FightRoom, intoTheDepths } from './depth-run'
import type { ModId } from './dungeons'
import { GATHER, restMoves } from './exchange'
import { ELEMENTS, ELSTARK, elMul, kstats, type StatusId } from './kernel'
import { BOSSMOVE, chooseMove, type DepthMove, ELMOVES, REMPLER } from './moves'
import {
  applyElementStatus,
  applyStatus,
  clearStatus,
  type ElementStatus,
  statusMark,
  tickStatus,
} from './statuses'
import { type FightSide, nextActor } from './turns'

/** A fight that lasts longer ends with a retreat. */
const MOST_TURNS = 18
const BOSS_STRENGTH = 1.34

/** A wild pet must not be taken for the own one. */
function wildName(species: string, ownName: string): string {
  const name = tx(SPECIES[species].name)
  const same = name.trim().toLowerCase() === ownName.trim().toLowerCase()
  return same ? `${tx({ de: 'Wilder', en: 'Wild' })} ${name}` : name
}

function wildPet({ t, sp, lv }: FightRoom, { me, mods }: DepthRun, random: RandomSource): DepthFighter {
  const [atk, def, spd] = [1, 2, 3].map(() => whole(random, 0, 6))
  const stats = kstats(sp, lv, { atk, def, spd })
  const boss = t === 'boss'
  const grown = (value: number, mod: ModId | null, fac: number) =>
    Math.round(value * (boss ? BOSS_STRENGTH : 1) * (mod && mods.includes(mod) ? fac : 1))
  const values = {
    el: stats.el,
    atk: grown(stats.atk, 'wut', 1.2),
    def: grown(stats.def, null, 1),
    spd: grown(stats.spd, 'sturm', 1.25),
    hp: grown(stats.hp, 'zaeh', 1.25),
  }
  const moves = ELMOVES[stats.el]
  return {
    ...intoTheDepths(sp, wildName(sp, me.name), values, boss ? [...moves, BOSSMOVE[stats.el]] : moves),
    lv,
    boss,
    phase: false,
    next: null,
  }
}

/** What the foe will do next: the player sees it coming. */
function plan({ me }: DepthRun, foe: DepthFighter, random: RandomSource): DepthMove {
  const ready = foe.mv.filter(({ id }) => !(foe.cd[id] > 0))
  return ready.length ? chooseMove(ready, foe.hp / foe.max, foe.el, me.el, random) : REMPLER
}

/** Somebody stands in the way. The own pet comes as the last room left it; only focus and cover start anew. */
export function startFight(run: DepthRun, room: FightRoom, random: RandomSource): DepthFighter {
  const foe = wildPet(room, run, random)
  if (foe.boss) run.weak = ELEMENTS.find(el => ELSTARK[el] === foe.el) ?? null
  if (run.mods.includes('wut')) {
    run.me.atkBoost = 1.2
    for (const fighter of [run.me, foe]) statusMark(fighter, 'wut')
  }
  Object.assign(run.me, { fokus: 0, block: 0 })
  Object.assign(run, { foe, busy: false, ctb: { a: 0, b: 0 }, rd: 0 })
  foe.next = plan(run, foe, random)
  return foe
}

export type DepthAction =
  | { kind: 'miss' }
  | { kind: 'heal'; amount: number; status: ElementStatus | null }
  | ({
      kind: 'hit'
      /** How well the elements match. */
      mul: number
      /** What the attacker did to itself. */
      recoil: number
      status: ElementStatus | null
      lowered: StatusId | null
    } & Impact)

const LOWERED = { atk: 'atkdown', spd: 'spddown' } as const

/** One action of either side. */
export function strike(
  attacker: DepthFighter,
  defender: DepthFighter,
  move: DepthMove,
  mods: readonly ModId[],
  random: RandomSource,
): DepthAction {
  const giveStatus = () => (move.st ? applyElementStatus(attacker, defender) : null)
  if (move.heal) {
    const amount = mend(attacker, Math.round(attacker.max * move.heal))
    return { kind: 'heal', amount, status: giveStatus() }
  }
  const dodge = clamp((defender.spd - attacker.spd) * 0.5, 0, 18) / 100 + (mods.includes('nebel') ? 0.08 : 0)
  if (attacker.fokus < FULL_FOCUS && random() < dodge) return { kind: 'miss' }
  const impact = land(attacker, defender, move, random)
  defender.hp -= impact.total
  const recoil = Math.round(impact.total * (move.rueck ?? (mods.includes('dornen') ? 0.1 : 0)))
  attacker.hp -= recoil
  const lowered = move.deb ? LOWERED[move.deb] : null
  if (lowered) applyStatus(defender, lowered)
  const mul = elMul(attacker.el, defender.el)
  return { kind: 'hit', ...impact, mul, recoil, status: giveStatus(), lowered }
}

/** Somebody has given up, or it has lasted too long. */
export const isOver = ({ me, foe, rd }: DepthRun) => me.hp <= 0 || !foe || foe.hp <= 0 || rd >= MOST_TURNS

/** One turn of the player, laid out: what it began with, and who acts in it. */
export interface DepthTurn {
  poison: { fighter: DepthFighter; amount: number }[]
  /** The hit points that gathering gave; null when the pet didn't gather. */
  gathered: number | null
  own: DepthMove | null
  foe: DepthMove
  /** Who still acts: side A is the own pet. */
  order: FightSide[]
}

/** Puts a move to rest. */
function use(fighter: DepthFighter, move: DepthMove): void {
  if (move.cd) fighter.cd[move.id] = move.cd + 1
}

/** Begins a turn with a move of the own pet, or with gathering; what it can't do now is refused. */
export function beginTurn(run: DepthRun, id: string, random: RandomSource): DepthTurn | null {
  const { me, foe } = run
  if (!foe || run.busy || isOver(run)) return null
  const own = me.mv.find(move => move.id === id && !(me.cd[id] > 0)) ?? null
  if (!own && id !== GATHER) return null
  me.block = 0
  const poison = [me, foe].map(fighter => ({ fighter, amount: tickStatus(fighter) }))
  for (const { fighter, amount } of poison) fighter.hp = Math.max(0, fighter.hp - amount)
  const gathered = own ? null : gather(me)
  const foeMove = foe.next ?? plan(run, foe, random)
  if (own) use(me, own)
  use(foe, foeMove)
  const next = (fallback: FightSide) => nextActor(run, me.spd, foe.spd, fallback)
  const order: FightSide[] = own ? [next('A'), next('B')] : ['B']
  run.busy = true
  foe.next = plan(run, foe, random)
  return { poison: poison.filter(({ amount }) => amount), gathered, own, foe: foeMove, order }
}

export interface DepthStep {
  side: FightSide
  /** Null when the actor was stunned. */
  action: DepthAction | null
  /** The player found out what the boss can't stand. */
  weakness: boolean
  /** The boss became angry. */
  rage: boolean
}

/** At half its health a boss becomes angry, once, and all its moves are ready again. */
function enrage(foe: DepthFighter): boolean {
  if (!foe.boss || foe.phase || foe.hp <= 0 || foe.hp > foe.max / 2) return false
  foe.phase = true
  foe.cd = {}
  applyStatus(foe, 'phase')
  return true
}

/** Plays the next action of a turn; null when the turn is over. */
export function playStep(run: DepthRun, turn: DepthTurn, random: RandomSource): DepthStep | null {
  const side = turn.order.shift()
  const { me, foe } = run
  if (!side || !foe || isOver(run)) return null
  const [actor, target, move] = side === 'A' ? [me, foe, turn.own ?? REMPLER] : [foe, me, turn.foe]
  if (clearStatus(actor, 'stun')) return { side, action: null, weakness: false, rage: false }
  const action = strike(actor, target, move, run.mods, random)
  const weakness = action.kind === 'hit' && action.mul > 1 && Boolean(target.boss) && !run.weakFound
  if (weakness) run.weakFound = true
  return { side, action, weakness, rage: enrage(target) }
}

/** Ends a turn: the room is won, the run is lost, or the fight goes on. */
export function resolveTurn(run: DepthRun): 'won' | 'lost' | 'on' {
  const { me, foe } = run
  if (!foe) return 'on'
  for (const fighter of [me, foe]) restMoves(fighter)
  run.busy = false
  if (me.hp <= 0) return 'lost'
  if (foe.hp <= 0) return 'won'
  run.rd++
  return isOver(run) ? 'lost' : 'on'
}
