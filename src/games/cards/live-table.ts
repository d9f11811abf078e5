import { sfx } from '../../audio/sound'
import { $ } from '../../core/dom'
import { vib } from '../../shell/vibration'
import type { GameActions } from '../actions'
import { livePets } from '../duo/match'
import { ownSide, playMove, type Side, sideName } from '../sides'
import { type CardsRun, finish } from './match'
import { type Seating, showMatch } from './room-view'
import {
  activateTurn,
  applyAction,
  type CardsResult,
  type CardsState,
  completeAction,
  isRainbow,
  newData,
  tickState,
} from './rules'

// A match on two phones: both show the same table, each from its own seat, and the first one plays by the rules.

type Deed = GameActions['cards']

declare module '../run' {
  interface GameRun {
    /** The partner looks away; nobody's time runs. */
    _peerPaused?: boolean
  }
}

function seatingOf(run: CardsRun): Seating {
  const seat = ownSide(run)
  return {
    seat,
    names: [sideName(0), sideName(1)],
    looks: livePets() ?? undefined,
    active: () => run.state === 'play' && !run._peerPaused,
    input: ({ kind, index, wish }) => {
      const { turnId, turnPhase: phase } = run.data
      const deed = kind === 'play' ? { kind, index: index!, ...(wish && { wish }) } : { kind }
      return playMove(run, seat, { ...deed, turnId, phase } as Deed)
    },
  }
}

/** Shows what is new, every action once and in its order, and then the table. */
export function show(run: CardsRun): void {
  const root = $('#gamedom')
  if (root) showMatch(run, root, seatingOf(run))
}

export function begin(run: CardsRun): void {
  run.data = newData()
  activateTurn(run.data)
  sfx('shuffle')
  show(run)
}

const deed = (side: Side, action: Deed) => ({ ...action, actor: side })

export function act(run: CardsRun, side: Side, action: Deed): boolean {
  const result = applyAction(run.data, deed(side, action))
  if (result.ok) settle(run, result)
  return result.ok
}

/** An accepted action is seen first; then the match ends, or the next turn runs. */
function settle(run: CardsRun, { winner }: CardsResult & { ok: true }): void {
  run._originalCompletion = () => {
    completeAction(run.data, winner === undefined)
    if (winner !== undefined) finish(run, winner)
  }
  show(run)
}

/** The own card flies at once. What is drawn, and what a rainbow rolls, only the first phone knows. */
export function foresee(data: CardsState, side: Side, action: Deed): void {
  const card = action.kind === 'play' && data.hands[side][action.index]
  if (!card || isRainbow(card)) return
  if (applyAction(data, deed(side, action)).ok) vib(8)
}

export function tick(run: CardsRun, dt: number): void {
  if (run._peerPaused || document.hidden) return
  const result = tickState(run.data, 1000 * dt)
  if (result?.ok) settle(run, result)
}

/** On a second phone. */
export function coast(data: CardsState, dt: number): void {
  if (data.turnRunning) data.turnMs = Math.max(0, data.turnMs - 1000 * dt)
}
