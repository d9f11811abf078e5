import { hashUnits } from '../../core/hash'
import type { RandomSource } from '../../core/random'
import { mulberry32 } from '../../core/seeded'
import { harvest } from '../../economy/awards/eggs-depths'
import { type ArenaFight, newDuel, newTeamFight, randomOpponent } from './arena-fight'
import { type BossFight, endBossTurn, newBossFight } from './boss'
import { beginTurn, playStep, resolveTurn, startFight } from './depth-battle'
import { type DepthRun, findEgg, newRun, passCrossroads, rewardRoom } from './depth-run'
import { DGS, eliteMods } from './dungeons'
import {
  endTurn,
  GATHER,
  MAX_ACTIONS_TEAM,
  mayUse,
  prepareMove,
  primaryMove,
  secondaryMove,
} from './exchange'
import type { Fighter } from './kernel'
import { chooseArenaMove } from './moves'
import { type FightSide, other } from './turns'

/** Chooses what the side in turn does. */
export type ArenaPlayer = (fight: ArenaFight, random: RandomSource) => string
export type DepthPlayer = (run: DepthRun, random: RandomSource) => string

const isWhole = (value: number, from: number, to: number) =>
  Number.isInteger(value) && value >= from && value <= to

/** Throws when a value has left its bounds; in the depths, one's own blow can take more than all hit points. */
function check(fighter: Fighter, lowest = 0): void {
  const { atk, def, spd, hp, max, fokus, cd, status = [] } = fighter
  const sound =
    [atk, def, spd, max].every(value => isWhole(value, 1, Number.MAX_SAFE_INTEGER)) &&
    isWhole(hp, lowest, max) &&
    isWhole(fokus, 0, 3) &&
    Object.values(cd).every(turns => isWhole(turns, 0, 4)) &&
    new Set(status.map(({ id }) => id)).size === status.length &&
    status.every(({ dur = 1 }) => isWhole(dur, 1, 3))
  if (!sound) throw new Error(`Out of bounds: ${JSON.stringify(fighter)}`)
}

const isBossFight = (fight: ArenaFight): fight is BossFight => 'bossTandem' in fight

/** Plays one action, and what follows it; the answer is the winner, once there is one. */
export function playAction(fight: ArenaFight, move: string, random: RandomSource): FightSide | null {
  const [actor, defender] = [fight[fight.turn], fight[other(fight.turn)]]
  if (!mayUse(actor, move)) throw new Error(`${actor.species} can't do ${move}`)
  prepareMove(actor, move)
  if (primaryMove(actor, defender, move, random).kind === 'hit') secondaryMove(actor, defender, move, random)
  const { winner } = isBossFight(fight) ? endBossTurn(fight, random) : endTurn(fight, random)
  for (const fighter of [...(fight.teamA ?? [fight.A]), ...(fight.teamB ?? [fight.B])]) check(fighter)
  if (fight.actions > MAX_ACTIONS_TEAM) throw new Error('An endless fight')
  return winner
}

/** Plays a fight to its end. */
export function playArena(
  fight: ArenaFight,
  players: Record<FightSide, ArenaPlayer>,
  random: RandomSource,
): FightSide {
  for (;;) {
    const winner = playAction(fight, players[fight.turn](fight, random), random)
    if (winner) return winner
  }
}

/** Plays the fight of a room; the answer is whether it was won. */
function playRoom(run: DepthRun, player: DepthPlayer, random: RandomSource): boolean {
  for (let turns = 0; turns < 99; turns++) {
    const turn = beginTurn(run, player(run, random), random)
    if (!turn) throw new Error('A refused move')
    while (playStep(run, turn, random));
    const end = resolveTurn(run)
    for (const fighter of [run.me, run.foe]) if (fighter) check(fighter, -fighter.max * 99)
    if (end !== 'on') return end === 'won'
  }
  throw new Error('An endless fight')
}

/** Plays a run down to the boss, or as far as it gets. */
export function playRun(run: DepthRun, player: DepthPlayer, random: RandomSource): boolean {
  while (run.at < run.rooms.length) {
    const room = run.rooms[run.at]
    if (room.t === 'event') passCrossroads(run, random)
    else {
      startFight(run, room, random)
      if (!playRoom(run, player, random)) return false
      rewardRoom(run, 1.25, random)
    }
  }
  return true
}

/** What `replay` answers; another number means that the rules have changed. */
export const REPLAYED = 2886344359

const TALENTS = { atk: 1, def: 3, spd: 5 }

/** Plays many seeded fights and runs and makes one number of them all: it must be the same wherever they are played. */
export function replay(): number {
  const ends: unknown[] = []
  for (let seed = 0; seed < 100; seed++) {
    const random = mulberry32(seed)
    const player: ArenaPlayer = ({ turn, ...fight }) => chooseArenaMove(fight[turn], 0.5, random)
    const own = {
      petIdx: 0,
      pet: { ...randomOpponent(random), klv: seed + 1, tal: TALENTS, bondLvl: seed % 50 },
    }
    const fights = [
      newDuel(own, randomOpponent(random), false, random),
      newTeamFight([own, own], [randomOpponent(random), randomOpponent(random)], false, random),
      newBossFight(own, null, false, random),
    ]
    for (const fight of fights) {
      const winner = playArena(fight, { A: player, B: player }, random)
      ends.push(winner, fight.actions, fight.bg, fight.A.hp, fight.B.hp)
    }
    const run = newRun(own.pet, { dungeon: DGS[seed % 4], tier: 1, mods: eliteMods(`2026-W${seed}`) }, random)
    const shove = () => (seed % 2 ? 'rempler' : GATHER)
    ends.push(
      playRun(run, shove, random),
      run.at,
      run.me.hp,
      run.foe?.hp,
      harvest(run, true, findEgg(random)),
    )
  }
  return hashUnits(JSON.stringify(ends))
}
