/*
 * Replays recorded duels against the rule modules and compares the final state with the recorded
 * one. `DUELS` gives games with different functions one shape, so a single loop can drive them
 * all. Each line of the recording holds a seed, a mode, the step length and the touches by tick;
 * the seed also feeds the random numbers during the replay. In every tick the touches come first,
 * then one step.
 */
import { expect, test } from 'vitest'
import { withRandom } from '../core/random'
import { mulberry32 } from '../core/seeded'
import { MODE, MODE_RANK } from '../state/difficulty'
import type { ModeId } from '../state/game-state'
import * as garden from './duo/catch-rules'
import * as tandem from './duo/cloud-tandem-rules'
import * as four from './duo/connect-four-rules'
import * as harvest from './duo/harvest-rules'
import { newRound } from './duo/pairs-rules'
import * as race from './duo/race-rules'
import * as chain from './duo/star-chain-rules'
import * as booth from './duo/throwing-booth-rules'
import * as towers from './duo/towers-rules'
import { settleCards, turnCard } from './memory-rules'
import recorded from './recorded-duels.jsonl?raw'
import type { Side } from './sides'
import * as parade from './solo/boop-rules'
import * as look from './solo/look-rules'

/** The rules of a duel as its game plays them: `act` is a touch, `step` one picture; true when it is over. */
interface Duel<State> {
  make(seed: number, mode: ModeId): State
  act?(state: State, side: Side, value: number, second: number): unknown
  /**
   * The replay wants exactly false before each further step and exactly true after the last; null
   * fails both checks.
   */
  step(state: State, dt: number, mode: ModeId): boolean | null
}
/**
 * Each game is checked against its own state type, which is then hidden so that all fit one table.
 * That holds as long as a state only goes back to the entry that made it.
 */
const duel = <State>(rules: Duel<State>) => rules as Duel<unknown>
const quiet = () => {}

const DUELS = {
  race: duel({
    make: (seed, mode) => race.newRace(mode, seed),
    act: (state, side) => race.jumpRunner(state, side),
    step: state => race.stepRace(state),
  }),
  cloudtandem: duel({
    make: seed => tandem.newTandem(seed),
    // Here the side picks the action: 0 jumps, the other ducks.
    act: (state, side) => (side ? tandem.tandemDuck : tandem.tandemJump)(state),
    step: (state, dt) => tandem.stepTandem(state, dt),
  }),
  harvest2: duel({
    make: (_seed, mode) => harvest.newHarvest(mode, 1),
    act: harvest.leadHarvester,
    step: (state, dt, mode) => harvest.stepHarvest(state, dt, mode, quiet) !== null,
  }),
  fangduell: duel({
    make: () => garden.newCatch(1),
    act: garden.leadBasket,
    // `playCatch` runs in every step, before the time is read. If its list isn't empty the match
    // goes on, even with no time left.
    step: (state, dt, mode) => !garden.playCatch(state, dt, mode !== 'easy').length && state.timeLeft <= 0,
  }),
  turmbau: duel({
    make: () => towers.newTowers(),
    act: towers.dropBlock,
    step: (state, dt) => towers.swingBlocks(state, dt) || towers.bothEnded(state),
  }),
  wurfbude: duel({
    make: seed => booth.newTurn(seed),
    act: (turn, _side, x, y) => {
      // A throw is recorded by its end point alone; the starting point is fixed, and `release`
      // follows once the aim is set.
      turn.aim = { x0: 0.1, y0: 0.9, x, y }
      return booth.release(turn)
    },
    // Over only in a step where `playTurn` gives a result and nothing is left; either alone isn't
    // enough.
    step: (turn, dt) => booth.playTurn(turn, dt) !== null && turn.left === 0,
  }),
  c4: duel({
    make: () => four.emptyBoard(),
    act: (state, _side, column) => four.dropChip(state, column),
    step: state => state.over,
  }),
  pairs2: duel({
    make: seed => newRound(seed),
    act: (board, _side, card) => turnCard(board, card),
    // Two open cards are settled in the step of the same tick, without the pause that players see.
    // A third card touched before that step is refused by the lock.
    step: board => {
      if (board.lock) settleCards(board)
      return board.found === board.pairs
    },
  }),
  starchain: duel({
    make: () => chain.newChain(),
    act: (state, _side, star) => chain.pressStar(state, star) === 'added' && chain.beginShow(state),
    step: (state, dt) => {
      // The show counts in thousandths of `dt`: a step of 0.05 moves it by 50.
      chain.moveShow(state, 1000 * dt)
      return state.phase === 'over'
    },
  }),
  boop2: duel({
    // Score and clock are put into the parade's state, so the comparison at the end covers them
    // too.
    make: (_seed, mode) => ({ ...parade.newParade(MODE[mode].speed), score: 0, clock: 0 }),
    act: (state, _side, hole) => {
      state.score = parade.scoreAfter(state.score, parade.boopPoints(state, hole))
    },
    step: (state, dt) => {
      // The clock moves first: with a `dt` of 0.05 the first step plays at 50, not 0.
      state.clock += 1000 * dt
      return !parade.playParade(state, dt, state.clock)
    },
  }),
  lr2: duel({
    make: (_seed, mode) => {
      const state = look.newLook()
      look.beginLook(state, MODE_RANK[mode], 0)
      return state
    },
    act: (state, _side, way) => look.takeGuess(state) && look.revealLook(state, way),
    step: state => state.busy && !look.nextLook(state, true, 0),
  }),
}

interface Recorded {
  id: keyof typeof DUELS
  seed: number
  mode: ModeId
  dt: number
  ticks: number
  /**
   * Must be sorted by tick, because the replay moves through it once and waits at the first entry
   * whose tick hasn't come.
   */
  acts: [tick: number, side: Side, value: number, second: number][]
  end: unknown
}

const matches = recorded
  .trim()
  .split('\n')
  .map((line): Recorded => JSON.parse(line))

test.each(matches)('a recorded match of $id ends as it did', ({ id, seed, mode, dt, ticks, acts, end }) => {
  const { make, act, step } = DUELS[id]
  let state: unknown
  let over: boolean | null = false
  // Making the state belongs inside as well, so that anything drawn at the start comes from the
  // seeded numbers.
  withRandom(mulberry32(seed), () => {
    state = make(seed, mode)
    // `next` outlives the ticks: with touches at 3, 3 and 7 it goes from 0 to 2 in tick 3, and to
    // 3 in tick 7.
    for (let tick = 0, next = 0; tick < ticks; tick++) {
      expect(over).toBe(false)
      for (; acts[next]?.[0] === tick; next++)
        act?.(state, ...(acts[next].slice(1) as [Side, number, number]))
      over = step(state, dt, mode)
    }
  })
  expect(over).toBe(true)
  // The recorded end has been through JSON, so the state goes the same way; undefined fields, for
  // one, vanish.
  expect(JSON.parse(JSON.stringify(state))).toEqual(end)
})
