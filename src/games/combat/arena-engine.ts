import type { RandomSource } from '../../core/random'
import type { GameEngine, GameRun } from '../run'
import type { ArenaFight, Champion, Opponent, ValuesOf } from './arena-fight'
import type { BossFight } from './boss'
import { type FightSide, other } from './turns'

/** Before a fight the player chooses what it will be. */
interface ArenaSetup {
  stage: 'setup'
}

export type ArenaRun = GameRun<ArenaSetup | ArenaFight | BossFight>

/** Who plays a side: at this phone its owner or a second player, else the computer or a partner's phone. */
export type Player = 'own' | 'second' | 'computer' | 'partner'

/**
 * The arena's operations. They call each other through the engine of the run, so that a match on two phones, or one that
 * is only shown, can put its own in place of some.
 */
export interface ArenaEngine extends GameEngine<ArenaSetup | ArenaFight | BossFight> {
  /** All chance of a fight, by the name of what is drawn. */
  random: RandomSource
  /** The own pet that fights. */
  champion(): Champion
  /** What two pets fight with. */
  values: ValuesOf
  playerOf(run: ArenaRun, side: FightSide): Player
  /** Shows what a partner's phone has told of the fight. */
  follow(run: ArenaRun): void
  /** Begins a fight, one against one. */
  begin(run: ArenaRun, root: HTMLElement, opponent: Opponent): void
  /** Draws the whole fight. */
  render(run: ArenaRun, root: HTMLElement): void
  /** Draws whose turn it is, and what can be done. */
  renderMoves(run: ArenaRun, root: HTMLElement): void
  banner(run: ArenaRun, root: HTMLElement, text: string): void
  /** Shows how everybody is now. */
  refreshBars(run: ArenaRun, root: HTMLElement): void
  /** One action of whose turn it is; false when it isn't allowed. */
  doMove(run: ArenaRun, root: HTMLElement, move: string): boolean
  /** The computer's turn. */
  aiMove(run: ArenaRun, root: HTMLElement): boolean
  /** Lets the next one of a side come in. */
  teamSwap(run: ArenaRun, root: HTMLElement, side: FightSide): boolean
  /** Ends the fight, once. */
  finish(run: ArenaRun, root: HTMLElement, winner: FightSide): boolean
}

export const engineOf = (run: ArenaRun) => run.impl as ArenaEngine

/** The fight of a run, once there is one. */
export const fightOf = ({ data }: ArenaRun): ArenaFight | BossFight | null =>
  data.stage === 'setup' ? null : data

/** Where a side stands on this phone: whoever plays here is seen in front and in mint, as A is on a phone of its own. */
export const seenAs = (run: ArenaRun, side: FightSide): FightSide =>
  engineOf(run).playerOf(run, 'B') === 'own' ? other(side) : side

export const isBossFight = (fight: ArenaFight | BossFight): fight is BossFight => 'bossTandem' in fight
