import { setScore } from '../result'
import { GAMEIMPL, type GameEngine } from '../run'
import { finish } from './arena-end'
import type { ArenaEngine } from './arena-engine'
import type { ArenaFight } from './arena-fight'
import { preview, renderMoves } from './arena-moves'
import { choice, setup } from './arena-setup'
import { beginDuel } from './arena-start'
import { aiMove, doMove, teamSwap } from './arena-turns'
import { banner, refreshBars, render } from './arena-view'
import { bossPreview } from './boss'
import { flash, fxBurst } from './bursts'
import { healthQuote, MAX_ACTIONS, MAX_ACTIONS_TEAM } from './exchange'
import { duellDeckel, KAMPFWELTEN } from './kernel'
import { combatRigPose } from './poses'
import { queueDots } from './turn-dots'
import { nextActor, type Side } from './turns'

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

/** What others call by name: how fights look, and the rules that a match which is only shown asks. */
const published = {
  ...{ setup, combatRigPose, fxBurst, flash, queueDots },
  ...{ KAMPFWELTEN, duellDeckel, ATB_MAX_ACTIONS: MAX_ACTIONS, ATB_MAX_ACTIONS_TEAM: MAX_ACTIONS_TEAM },
  teamQuote: healthQuote,
  vorschau: preview,
  vorschauTandem: bossPreview,
  naechster: (fight: ArenaFight, fallback: Side) => nextActor(fight, fight.A.spd, fight.B.spd, fallback),
}

export function install(): void {
  GAMEIMPL.arena = Object.assign(arena, published) as GameEngine
}
