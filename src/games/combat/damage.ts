import { clamp } from '../../core/numbers'
import type { RandomSource } from '../../core/random'
import { elMul, type Fighter } from './kernel'
import { shieldFac } from './statuses'

export const FULL_FOCUS = 3
const BLOCK = 0.45

interface Blow {
  /** The damage. */
  v: number
  crit?: boolean
  /** How well the elements match. */
  mul?: number
}

export const effStat = (fighter: Fighter, stat: 'atk' | 'def' | 'spd'): number =>
  fighter[stat] * (stat === 'atk' ? (fighter.atkBoost ?? 1) : 1)

/** One hit. A sure one is critical without a draw. */
export function dmgFormel(
  attacker: Fighter,
  defender: Fighter,
  { pw }: { pw?: number },
  _mods: unknown,
  sure: boolean,
  random: RandomSource,
): Blow {
  if (!pw) return { v: 0 }
  const atk = effStat(attacker, 'atk')
  const mul = elMul(attacker.el, defender.el)
  const base = atk * pw * mul
  const weight = Math.max(1, (base * atk) / (atk + defender.def * 1.35))
  const crit = sure || random('arena.critical') < clamp(0.04 + attacker.spd * 0.003, 0, 0.28)
  const swing = 0.9 + random('arena.variance') * 0.2
  return { v: Math.max(1, Math.round(weight * (crit ? 1.6 : 1) * swing)), crit, mul }
}

/** What a move's hits did together, once block and shield have held off their part. */
export interface Impact {
  total: number
  crit: boolean
  blocked: boolean
}

/** Adds up all hits of a move. With full focus they are sure, and the focus is spent. */
export function land(
  attacker: Fighter,
  defender: Fighter,
  move: { pw?: number; hits?: number },
  random: RandomSource,
): Impact {
  const sure = attacker.fokus >= FULL_FOCUS
  if (sure) attacker.fokus = 0
  const blows = Array.from({ length: move.hits ?? 1 }, () =>
    dmgFormel(attacker, defender, move, null, sure, random),
  )
  const sum = blows.reduce((damage, { v }) => damage + v, 0)
  const total = Math.round(Math.round(sum * (1 - defender.block)) * shieldFac(defender))
  return { total, crit: blows.some(({ crit }) => crit), blocked: defender.block !== 0 }
}

/** Gives hit points back, up to the maximum. */
export function mend(fighter: Fighter, amount: number): number {
  fighter.hp = Math.min(fighter.max, fighter.hp + amount)
  return amount
}

/** How much a fighter gets back when it gathers itself. */
export const gatherHeal = (fighter: Fighter): number => Math.round(fighter.max * 0.06)

/** The fighter covers itself until its next action, rests a little and gains focus. */
export function gather(fighter: Fighter): number {
  fighter.block = BLOCK
  fighter.fokus = Math.min(FULL_FOCUS, fighter.fokus + 1)
  return mend(fighter, gatherHeal(fighter))
}
