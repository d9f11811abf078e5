import { SPECIES_IDS } from '../../art/species'
import type { RandomSource } from '../../core/random'
import { tx } from '../../core/texts'
import {
  type ArenaFight,
  type ArenaPet,
  type Beat,
  type Champion,
  opening,
  ownFighter,
  stranger,
  type Who,
} from './arena-fight'
import { oneOf } from './chance'
import { completeTurn, fitterSide, HOLDS, MAX_ACTIONS_TEAM, suffer } from './exchange'
import { atStart, fightValues, kstats } from './kernel'
import { hasStatus } from './statuses'
import type { FightSide } from './turns'

/** Two own pets and a boss take turns: the first, the second, the boss. */
export interface BossFight extends ArenaFight {
  bossTandem: true
  teamA: [ArenaPet, ArenaPet]
  /** Whose turn it is in that row. */
  seqIdx: number
}

type BossEvent = Beat<'charm' | 'stun' | 'poison'>

interface BossTurnEnd {
  events: BossEvent[]
  winner: FightSide | null
  timeUp: boolean
}

const BOSS_PLACE = 2
const BOSS_TALENTS = { atk: 4, def: 4, spd: 3 }
const BOSS_NAME = { de: 'Schatten-Boss', en: 'Shadow Boss' }

/** A pet that nobody knows helps out, as strong as the own one, but without its bond. */
function randomAlly({ pet }: Champion, random: RandomSource): ArenaPet {
  const ally = stranger(oneOf(random, SPECIES_IDS), pet.stage)
  const { klv, tal } = pet
  return { ...ally, ai: false, petIdx: -1, ...atStart(fightValues({ species: ally.species, klv, tal })) }
}

/** As strong in attack as a boss should be, and nearly as tough as both who face it. */
function boss(team: readonly ArenaPet[], random: RandomSource): ArenaPet {
  const looks = { ...stranger(oneOf(random, SPECIES_IDS), 'adult'), name: tx(BOSS_NAME) }
  const klv = Math.max(...team.map(fighter => fighter.klv)) + 1
  const values = kstats(looks.species, klv, BOSS_TALENTS)
  const hp = Math.round(team.reduce((sum, { max }) => sum + max, 0) * 0.9)
  return { ...looks, ...atStart({ ...values, atk: Math.round(values.atk * 1.1), hp, klv }) }
}

/** Nobody's level is cut here. Without a partner a random ally comes along. */
export function newBossFight(
  own: Champion,
  partner: Champion | null,
  open: boolean,
  random: RandomSource,
): BossFight {
  const first = ownFighter(own)
  const second = partner ? ownFighter(partner) : randomAlly(own, random)
  const teamA: [ArenaPet, ArenaPet] = [first, second]
  return {
    ...opening(first, boss(teamA, random), open, random),
    bossTandem: true,
    teamA,
    activeA: 0,
    seqIdx: 0,
  }
}

const row = ({ teamA, B }: BossFight) => [...teamA, B]
const standing = ({ teamA }: BossFight) => teamA.filter(({ hp }) => hp > 0)

function victor(fight: BossFight): FightSide | null {
  if (fight.B.hp <= 0) return 'A'
  return standing(fight).length ? null : 'B'
}

/** Whoever is next in the row and can move takes the turn; a boss looks for somebody to attack. */
function takeTurn(fight: BossFight, random: RandomSource): BossEvent[] {
  const events: BossEvent[] = []
  while (!victor(fight)) {
    fight.seqIdx = (fight.seqIdx + 1) % (BOSS_PLACE + 1)
    const fighter = row(fight)[fight.seqIdx]
    if (fighter.hp <= 0) continue
    const bossTurn = fight.seqIdx === BOSS_PLACE
    const who: Who = bossTurn ? { side: 'B', at: 0 } : { side: 'A', at: fight.seqIdx }
    const held = (['charm', 'stun'] as const).find(kind => HOLDS[kind](fighter))
    if (held) {
      events.push({ kind: held, who })
      continue
    }
    const poison = suffer(fighter)
    if (poison) events.push({ kind: 'poison', who, amount: poison })
    if (fighter.hp <= 0) continue
    fight.turn = who.side
    fight.A = bossTurn ? oneOf(random, standing(fight)) : (fighter as ArenaPet)
    fight.activeA = fight.teamA.indexOf(fight.A)
    break
  }
  return events
}

/** What follows an action of a boss fight. When the time is up, equally fit means that the own side wins. */
export function endBossTurn(fight: BossFight, random: RandomSource): BossTurnEnd {
  const events = takeTurn(fight, random)
  const winner = victor(fight)
  if (winner) return { events, winner, timeUp: false }
  completeTurn(fight)
  const timeUp = fight.actions >= MAX_ACTIONS_TEAM
  return { events, winner: timeUp ? (fitterSide(fight) ?? 'A') : null, timeUp }
}

/** The sides of the next `n` turns; whoever is held now is passed over. */
export function bossPreview(fight: BossFight, n: number): FightSide[] {
  const fighters = row(fight)
  const skips = fighters.map(fighter => Number(fighter.charm) + Number(hasStatus(fighter, 'stun')))
  const sides: FightSide[] = []
  for (let step = 1; step <= 3 * n + 6 && sides.length < n; step++) {
    const place = (fight.seqIdx + step) % fighters.length
    if (fighters[place].hp <= 0) continue
    if (skips[place]) skips[place]--
    else sides.push(place === BOSS_PLACE ? 'B' : 'A')
  }
  return sides
}
