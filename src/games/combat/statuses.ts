import { clamp } from '../../core/numbers'
import type { Pair } from '../../core/texts'
import type { ElementId, Fighter, StatusId, StatusMark } from './kernel'
import type { MoveType } from './moves'

interface StatusRow {
  kind: 'mult' | 'dot' | 'stun' | 'shield'
  /** What a multiplier changes. */
  stat?: 'atk' | 'spd'
  /** The multiplier, or the share of damage that a shield holds off. */
  fac?: number
  /** The share of all hit points lost at each tick. */
  pct?: number
  /** How many ticks it lasts. */
  dur?: number
  /** Only shown: what it stands for is in the fighter's values already. */
  read?: true
  icon: string
  name: Pair
}

export const STATUS_T: Readonly<Record<StatusId, StatusRow>> = {
  atkdown: { kind: 'mult', stat: 'atk', fac: 0.8, icon: 'fog', name: { de: 'ATK↓', en: 'ATK↓' } },
  spddown: { kind: 'mult', stat: 'spd', fac: 0.8, icon: 'fog', name: { de: 'SPD↓', en: 'SPD↓' } },
  phase: { kind: 'mult', stat: 'atk', fac: 1.25, icon: 'fxanger', name: { de: 'Wut', en: 'Rage' } },
  wut: { kind: 'mult', read: true, icon: 'fxanger', name: { de: 'Wut', en: 'Fury' } },
  gift: { kind: 'dot', pct: 0.08, dur: 3, icon: 'fxdrop', name: { de: 'Gift', en: 'Poison' } },
  stun: { kind: 'stun', dur: 1, icon: 'star', name: { de: 'Betäubt', en: 'Stunned' } },
  schild: { kind: 'shield', fac: 0.4, dur: 2, icon: 'shield', name: { de: 'Schild', en: 'Shield' } },
}

export interface ElementStatus {
  id: StatusId
  ziel: 'foe' | 'self'
}

/** What a move that carries a status sets, by its user's element, and on whom. */
export const ELEMENT_STATUS: Readonly<Record<ElementId, ElementStatus>> = {
  glut: { id: 'gift', ziel: 'foe' },
  schatten: { id: 'gift', ziel: 'foe' },
  welle: { id: 'stun', ziel: 'foe' },
  licht: { id: 'schild', ziel: 'self' },
  blatt: { id: 'atkdown', ziel: 'foe' },
}

/** Marks a fighter, in place of an older mark of the same kind. */
export function statusMark(fighter: Fighter, id: StatusId, dur?: number): void {
  clearStatus(fighter, id)
  fighter.status = [...(fighter.status ?? []), dur ? { id, dur } : { id }]
}

/** Takes a mark away; the answer is whether there was one. */
export function clearStatus(fighter: Fighter, id: StatusId): boolean {
  const had = hasStatus(fighter, id)
  if (had) fighter.status = fighter.status?.filter(mark => mark.id !== id)
  return had
}

export const hasStatus = (fighter: Fighter, id: StatusId): boolean =>
  Boolean(fighter.status?.some(mark => mark.id === id))

/** A fighter that knows what it went in with stays between half and one and a half times that. */
function multiply(fighter: Fighter, stat: 'atk' | 'spd', fac: number): void {
  const value = Math.round(fighter[stat] * fac)
  const first = fighter[`${stat}0`]
  fighter[stat] = first ? clamp(value, Math.round(first * 0.5), Math.round(first * 1.5)) : value
}

export function applyStatus(fighter: Fighter, id: StatusId, dur?: number): void {
  const row = STATUS_T[id]
  if (!row || row.read) return
  if (row.stat && row.fac) multiply(fighter, row.stat, row.fac)
  statusMark(fighter, id, row.dur && (dur ?? row.dur))
}

/** Lets a fighter's marks run on by one tick; the answer is what its poison costs. */
export function tickStatus(fighter: Fighter): number {
  let poison = 0
  const tick = (mark: StatusMark): StatusMark[] => {
    const row = STATUS_T[mark.id]
    if (!row || row.kind === 'mult') return [mark]
    if (row.pct) poison += Math.max(1, Math.round(fighter.max * row.pct))
    if (!mark.dur) return [mark]
    return mark.dur > 1 ? [{ ...mark, dur: mark.dur - 1 }] : []
  }
  if (fighter.status) fighter.status = fighter.status.flatMap(tick)
  return poison
}

/** What a shield lets through. */
export const shieldFac = (fighter: Fighter): number =>
  hasStatus(fighter, 'schild') ? 1 - (STATUS_T.schild.fac ?? 0) : 1

/** Gives the status of the attacker's element to whom it is meant for. */
export function applyElementStatus(attacker: Fighter, defender: Fighter): ElementStatus {
  const status = ELEMENT_STATUS[attacker.el]
  applyStatus(status.ziel === 'self' ? attacker : defender, status.id)
  return status
}

/** The third move of a species carries its element's status, unless it heals or charms. */
export function statusVonMove(
  attacker: Fighter,
  defender: Fighter,
  id: string,
  type?: MoveType,
): ElementStatus | null {
  const carries = id.endsWith('3') && type && !type.heal && !type.charm
  return carries ? applyElementStatus(attacker, defender) : null
}
