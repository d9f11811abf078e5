import { SPECIES, SPECIES_IDS } from '../../art/species'
import type { RandomSource } from '../../core/random'
import { tx } from '../../core/texts'
import type { PetRecord, Stage } from '../../state/records'
import { oneOf } from './chance'
import type { Action, Exchange } from './exchange'
import {
  type ArenaFighter,
  atStart,
  type Duellist,
  type DuelValues,
  fightValues,
  KAMPFWELTEN,
  legacyStats,
} from './kernel'
import type { ElementStatus } from './statuses'
import type { FightSide } from './turns'

/** What is seen of a pet in the arena, and who plays it. */
interface Appearance {
  species: string
  stage: Stage
  name: string
  acc: string[]
  gold: boolean
  form?: string | null
  /** The computer plays it. */
  ai: boolean
}

/** Whoever comes to fight: by chance, chosen by a second player, or out of a visit code. */
export interface Opponent extends Appearance {
  /** Its battle level; without one it fights at the own pet's. */
  k?: number
  /** Its talents in attack, defence and speed. */
  tl?: readonly number[]
}

export interface ArenaPet extends ArenaFighter, Appearance {
  /** Its place in the family, when it has one. */
  petIdx?: number
}

/** A fighter by its side and its place there; whoever fights alone is the first. */
export interface Who {
  side: FightSide
  at: number
}

/** What is seen of a fight, one thing after another. */
interface Beats {
  windup: { who: Who; move: string }
  lands: { who: Who; move: string; action: Action; status: ElementStatus | null }
  charm: { who: Who }
  stun: { who: Who }
  poison: { who: Who; amount: number }
  falls: { who: Who }
  swap: { who: Who }
  turn: object
  time: object
  ends: { winner: FightSide }
}
export type Beat<K extends keyof Beats = keyof Beats> = { [Kind in K]: { kind: Kind } & Beats[Kind] }[K]

export interface ArenaFight extends Exchange {
  stage: 'fight' | 'over'
  /** What was seen last, counted: a phone that is only told of the fight sees by it what is new. */
  beat?: Beat & { n: number }
  A: ArenaPet
  B: ArenaPet
  teamA?: ArenaPet[]
  teamB?: ArenaPet[]
  /** Fought for the open league. */
  ligaOffen: boolean
  /** The world that it takes place in. */
  bg: string
}

export const inPlay = (fight: ArenaFight, side: FightSide): Who => ({ side, at: fight[`active${side}`] ?? 0 })

export const fighterAt = (fight: ArenaFight, { side, at }: Who): ArenaPet =>
  fight[`team${side}`]?.[at] ?? fight[side]

/** An own pet on its way into the arena. */
export interface Champion {
  pet: Pick<PetRecord, 'species' | 'stage' | 'name' | 'acc' | 'gold' | 'klv' | 'tal' | 'bondLvl'> & {
    form?: string | null
  }
  petIdx: number
}

const COMPUTER_STAGES: readonly Stage[] = ['kid', 'teen', 'adult']

export const stranger = (species: string, stage: Stage): Opponent => ({
  species,
  stage,
  name: tx(SPECIES[species].name),
  acc: [],
  gold: false,
  ai: true,
})

export const randomOpponent = (random: RandomSource): Opponent =>
  stranger(oneOf(random, SPECIES_IDS), oneOf(random, COMPUTER_STAGES))

/** The pet that a second player on the same phone has picked. */
export const secondPlayer = (species: string): Opponent => ({
  ...stranger(species, 'teen'),
  name: tx({ de: 'Spieler 2', en: 'Player 2' }),
  ai: false,
})

export function ownFighter({ pet, petIdx }: Champion, values = fightValues(pet)): ArenaPet {
  const { species, stage, name, acc, gold, form } = pet
  return { species, stage, name, acc, gold: Boolean(gold), form, ai: false, petIdx, ...atStart(values) }
}

/** What two fight with, the own pet first; `capped` holds the stronger one near the other's level. */
export type ValuesOf = (mine: Duellist, theirs: Duellist, capped: boolean) => [DuelValues, DuelValues]

/** The own pet and the one it meets, with the values that both fight with. */
function facing(
  champion: Champion,
  opponent: Opponent,
  open: boolean,
  values: ValuesOf,
): [ArenaPet, ArenaPet] {
  const { k = champion.pet.klv, tl, ...looks } = opponent
  const tal = tl && { atk: tl[0], def: tl[1], spd: tl[2] }
  const [mine, theirs] = values(champion.pet, { species: looks.species, klv: k, tal }, !open)
  return [ownFighter(champion, mine), { ...looks, ...atStart(theirs) }]
}

/** The start of every fight; the own side has the first move. */
export const opening = (A: ArenaPet, B: ArenaPet, open: boolean, random: RandomSource): ArenaFight => ({
  stage: 'fight',
  A,
  B,
  turn: 'A',
  busy: false,
  actions: 0,
  ligaOffen: open,
  bg: oneOf(random, KAMPFWELTEN),
})

export const newDuel = (
  own: Champion,
  opponent: Opponent,
  open: boolean,
  random: RandomSource,
  values: ValuesOf = legacyStats,
): ArenaFight => opening(...facing(own, opponent, open, values), open, random)

/** Two against two: one of each side is in play, and each pair is matched on its own. */
export function newTeamFight(
  own: readonly [Champion, Champion],
  opponents: readonly [Opponent, Opponent],
  open: boolean,
  random: RandomSource,
  values: ValuesOf = legacyStats,
): ArenaFight {
  const [[A, B], [benchA, benchB]] = own.map((champion, i) => facing(champion, opponents[i], open, values))
  const teams = { teamA: [A, benchA], teamB: [B, benchB], activeA: 0, activeB: 0 }
  return { ...opening(A, B, open, random), ...teams }
}
