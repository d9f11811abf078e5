import { SPECIES, SPECIES_IDS } from '../../art/species'
import type { RandomSource } from '../../core/random'
import { tx } from '../../core/texts'
import type { PetRecord, Stage } from '../../state/records'
import { oneOf } from './chance'
import type { Exchange } from './exchange'
import { type ArenaFighter, atStart, fightValues, KAMPFWELTEN, legacyStats } from './kernel'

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

export interface ArenaFight extends Exchange {
  stage: 'fight' | 'over'
  A: ArenaPet
  B: ArenaPet
  teamA?: ArenaPet[]
  teamB?: ArenaPet[]
  /** Fought for the open league. */
  ligaOffen: boolean
  /** The world that it takes place in. */
  bg: string
}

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

/** The own pet and the one it meets, with the values that both fight with. */
function facing(champion: Champion, opponent: Opponent, open: boolean): [ArenaPet, ArenaPet] {
  const { k = champion.pet.klv, tl, ...looks } = opponent
  const tal = tl && { atk: tl[0], def: tl[1], spd: tl[2] }
  const [mine, theirs] = legacyStats(champion.pet, { species: looks.species, klv: k, tal }, !open)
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

export const newDuel = (own: Champion, opponent: Opponent, open: boolean, random: RandomSource): ArenaFight =>
  opening(...facing(own, opponent, open), open, random)

/** Two against two: one of each side is in play, and each pair is matched on its own. */
export function newTeamFight(
  own: readonly [Champion, Champion],
  opponents: readonly [Opponent, Opponent],
  open: boolean,
  random: RandomSource,
): ArenaFight {
  const [[A, B], [benchA, benchB]] = own.map((champion, i) => facing(champion, opponents[i], open))
  const teams = { teamA: [A, benchA], teamB: [B, benchB], activeA: 0, activeB: 0 }
  return { ...opening(A, B, open, random), ...teams }
}
