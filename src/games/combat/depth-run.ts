import type { RandomSource } from '../../core/random'
import { type Loot, type RareEgg, roomLoot } from '../../economy/awards/eggs-depths'
import type { PetRecord } from '../../state/records'
import { oneOf, whole } from './chance'
import { mend } from './damage'
import { type Dungeon, levelAt, MATS, type ModId } from './dungeons'
import {
  atStart,
  type BattleValues,
  duellDeckel,
  type ElementId,
  type Fighter,
  fightValues,
  KAMPFWELTEN,
} from './kernel'
import { type DepthMove, ELMOVES, REMPLER } from './moves'
import type { TurnOrder } from './turns'

export interface FightRoom {
  t: 'kampf' | 'boss'
  /** Who waits there, and its level. */
  sp: string
  lv: number
}

export type DepthRoom = FightRoom | { t: 'event' }

export interface DepthFighter extends Fighter {
  sp: string
  name: string
  mv: readonly DepthMove[]
  /** Of a foe: its level, whether it is the boss, has become angry, and what it will do next. */
  lv?: number
  boss?: boolean
  phase?: boolean
  next?: DepthMove | null
}

/** One way down, for as long as it lasts; only its loot is ever saved. */
export interface DepthRun extends TurnOrder {
  d: Dungeon
  tier: number
  elite: boolean
  mods: readonly ModId[]
  rooms: DepthRoom[]
  /** The room it is in. */
  at: number
  /** Turns of the fight in this room. */
  rd: number
  busy: boolean
  /** The world behind its fights. */
  bg: string
  me: DepthFighter
  foe: DepthFighter | null
  loot: Loot
  /** The element that the boss can't stand, and whether the player knows. */
  weak: ElementId | null
  weakFound: boolean
}

/** What a friend's visit code sends into the first room. */
export interface Rival {
  /** Species and battle level. */
  s: string
  k: number
}

export interface Descent {
  dungeon: Dungeon
  tier: number
  /** The rules of the week, on the way to the weekly boss. */
  mods?: readonly ModId[]
  rival?: Rival | null
}

/** The energy that a run costs. */
export const DEPTH_ENERGY = 15

const FINDS = Object.keys(MATS)

type Explorer = Pick<PetRecord, 'species' | 'name' | 'klv' | 'tal' | 'bondLvl'>

/** A fighter that remembers the values it came with. */
export function intoTheDepths(
  sp: string,
  name: string,
  values: BattleValues,
  mv: readonly DepthMove[],
): DepthFighter {
  const { atk, def, spd } = values
  return { ...atStart(values), sp, name, mv, atk0: atk, def0: def, spd0: spd, status: [] }
}

export function newRun(
  pet: Explorer,
  { dungeon, tier, mods, rival }: Descent,
  random: RandomSource,
): DepthRun {
  const level = levelAt(dungeon, tier) + (mods ? 6 : 0)
  const lair = (): DepthRoom => ({
    t: 'kampf',
    sp: oneOf(random, dungeon.pool),
    lv: level + whole(random, -2, 2),
  })
  const [first, second, third] = [lair(), lair(), lair()]
  const met: DepthRoom = rival
    ? { t: 'kampf', sp: rival.s, lv: Math.min(Math.max(1, rival.k), pet.klv + duellDeckel) }
    : first
  const values = fightValues(pet)
  return {
    d: dungeon,
    tier,
    elite: Boolean(mods),
    mods: mods ?? [],
    rooms: [met, second, { t: 'event' }, third, { t: 'boss', sp: dungeon.boss, lv: level + 4 }],
    at: 0,
    rd: 0,
    busy: false,
    bg: oneOf(random, KAMPFWELTEN),
    me: intoTheDepths(pet.species, pet.name, values, [...ELMOVES[values.el], REMPLER]),
    foe: null,
    loot: { coins: 0, kxp: 0, mats: [] },
    weak: null,
    weakFound: false,
    ctb: { a: 0, b: 0 },
  }
}

export type Crossroads =
  | { what: 'chest'; coins: number; find: string }
  /** The hit points that a warm corner gives or a rotten plank takes. */
  | { what: 'rest' | 'trap'; points: number }

/** What may wait where the ways part. Nobody is knocked out there. */
const CROSSROADS: readonly ((run: DepthRun, random: RandomSource) => Crossroads)[] = [
  ({ loot }, random) => {
    const coins = whole(random, 30, 60)
    const find = oneOf(random, FINDS)
    loot.coins += coins
    loot.mats.push(find)
    return { what: 'chest', coins, find }
  },
  ({ me }) => ({ what: 'rest', points: mend(me, Math.round(me.max * 0.4)) }),
  ({ me }) => {
    const points = Math.round(me.max * 0.15)
    me.hp = Math.max(1, me.hp - points)
    return { what: 'trap', points }
  },
]

/** Passes the room without a fight; null in any other room. */
export function passCrossroads(run: DepthRun, random: RandomSource): Crossroads | null {
  if (run.rooms[run.at]?.t !== 'event') return null
  const met = oneOf(random, CROSSROADS)(run, random)
  run.at++
  return met
}

type Range = readonly [from: number, to: number]

/** What a room holds: coins, battle experience, and the chance of a find. */
const REWARDS: Record<'kampf' | 'boss', { coins: Range; kxp: Range; find: number }> = {
  kampf: { coins: [22, 40], kxp: [45, 80], find: 0.4 },
  boss: { coins: [70, 110], kxp: [140, 220], find: 0.9 },
}

/** Books what the room of a won fight holds; `pay` is what the difficulty makes of coins. */
export function rewardRoom(run: DepthRun, pay: number, random: RandomSource): boolean {
  const room = run.rooms[run.at]
  if (!room || room.t === 'event') return false
  const { coins, kxp, find } = REWARDS[room.t]
  const held = roomLoot(run.tier, pay, whole(random, ...coins), whole(random, ...kxp))
  run.loot.coins += held.coins
  run.loot.kxp += held.kxp
  if (random() < find) run.loot.mats.push(oneOf(random, FINDS))
  run.at++
  return true
}

/** A victory may lead to an egg that nobody has laid. */
export function findEgg(random: RandomSource): RareEgg | null {
  const luck = random()
  return luck < 0.0005 ? 'm' : luck < 0.005 ? 'l' : null
}
