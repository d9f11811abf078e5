/*
 * Assembles the arena's engine from the modules for setup, moves, display and ending, and
 * registers it under `GAMEIMPL.arena`. A run starts in the setup stage, `begin` turns the chosen
 * opponent into a duel, and moves then arrive through `act`, which lets only the seat whose turn
 * it is through to `doMove`.
 */
import { $ } from '../../core/dom'
import { draw } from '../../core/random'
import type { GameActions } from '../actions'
import { setScore } from '../result'
import { GAMEIMPL, type GameEngine } from '../run'
import { ownsSide, type Side as Seat } from '../sides'
import { finish } from './arena-end'
import { type ArenaEngine, type ArenaRun, engineOf, fightOf, type Player } from './arena-engine'
import type { ArenaFight } from './arena-fight'
import { preview, renderMoves } from './arena-moves'
import { choice, setup } from './arena-setup'
import { follow } from './arena-show'
import { beginDuel, champion } from './arena-start'
import { aiMove, doMove, teamSwap } from './arena-turns'
import { banner, refreshBars, render } from './arena-view'
import { bossPreview } from './boss'
import { flash, fxBurst } from './bursts'
import { healthQuote, MAX_ACTIONS, MAX_ACTIONS_TEAM } from './exchange'
import { duellDeckel, KAMPFWELTEN, legacyStats } from './kernel'
import { combatRigPose } from './poses'
import { queueDots } from './turn-dots'
import { type FightSide, nextActor } from './turns'

const SIDES = ['A', 'B'] as const

/**
 * In a live match either side can be the local player's, so ownership decides. Otherwise A is the
 * own side, and B counts as a second player unless its fighter is marked `ai`.
 */
function playerOf(run: ArenaRun, side: FightSide): Player {
  if (run.matchMode === 'live') return ownsSide(run, side === 'A' ? 0 : 1) ? 'own' : 'partner'
  if (side === 'A') return 'own'
  return fightOf(run)?.B.ai ? 'computer' : 'second'
}

function act(run: ArenaRun, seat: Seat, { move }: GameActions['arena']): boolean {
  // Before a fight exists there is no `turn` to match, so the move is refused with false.
  return fightOf(run)?.turn === SIDES[seat] && engineOf(run).doMove(run, $('#gamedom')!, move)
}

/** Pets meet in the arena and take turns. */
const arena: ArenaEngine = {
  art: ['game-arena-scene', 'background-lichtung', 'background-bucht'],
  init(run, root) {
    run.data = { stage: 'setup' }
    setScore(0)
    setup(run, root)
  },
  random: draw,
  values: legacyStats,
  champion,
  playerOf,
  // A second player may sit at the same phone
  isComputers: (run, seat) => run.matchMode === 'ai' && seat === 1 && fightOf(run)?.B.ai === true,
  act,
  // `choice.open` is read when the duel begins, so the league picked last in the setup counts.
  begin: (run, root, opponent) => beginDuel(run, root, opponent, choice.open),
  follow: run => follow(run, $('#gamedom')!),
  render,
  renderMoves,
  banner,
  refreshBars,
  doMove,
  aiMove,
  teamSwap,
  finish,
}

/** What others call by name: how fights look, and the rules that a match which is only shown asks. */
const published = {
  setup,
  combatRigPose,
  fxBurst,
  flash,
  queueDots,
  KAMPFWELTEN,
  duellDeckel,
  ATB_MAX_ACTIONS: MAX_ACTIONS,
  ATB_MAX_ACTIONS_TEAM: MAX_ACTIONS_TEAM,
  teamQuote: healthQuote,
  vorschau: preview,
  vorschauTandem: bossPreview,
  // Speeds are read at each call, so after a swap those of the fighters now in front count.
  naechster: (fight: ArenaFight, fallback: FightSide) => nextActor(fight, fight.A.spd, fight.B.spd, fallback),
}

export function install(): void {
  // The published names are copied onto the engine object itself, so a name used in both would
  // replace the engine's member.
  GAMEIMPL.arena = Object.assign(arena, published) as GameEngine
}
