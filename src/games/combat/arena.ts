import { setScore } from '../result'
import { GAMEIMPL, type GameEngine } from '../run'
import { finish } from './arena-end'
import type { ArenaEngine } from './arena-engine'
import { renderMoves } from './arena-moves'
import { choice, setup } from './arena-setup'
import { beginDuel } from './arena-start'
import { aiMove, doMove, teamSwap } from './arena-turns'
import { banner, refreshBars, render } from './arena-view'
import { flash, fxBurst } from './bursts'
import { combatRigPose } from './poses'
import { queueDots } from './turn-dots'

/** Pets meet in the arena and take turns. */
const arena: ArenaEngine = {
  art: ['game-arena-scene', 'background-lichtung', 'background-bucht'],
  init(run, root) {
    run.data = { stage: 'setup' }
    setScore(0)
    setup(run, root)
  },
  begin: (run, root, opponent) => beginDuel(run, root, opponent, choice.open),
  ...{ render, renderMoves, banner, refreshBars, doMove, aiMove, teamSwap, finish },
}

export function install(): void {
  GAMEIMPL.arena = Object.assign(arena, { combatRigPose, fxBurst, flash, queueDots }) as GameEngine
}
