/*
 * Lets two baskets catch falling things, one in each half of the canvas, until the time runs out.
 * Touches and held arrows both go through lead as a share of a column from 0 to 1, and act turns
 * that share into a place for the basket. The rules live in run.data, which tick advances and
 * judges; move compares it with look, the picture's own memory, to find which catches and scores
 * still have to be shown. So init has to fill both before the first picture.
 */
import { sfx } from '../../audio/sound'
import { $, esc } from '../../core/dom'
import { clamp } from '../../core/numbers'
import { type Pair, tx } from '../../core/texts'
import { confetti } from '../../shell/particles'
import { toast } from '../../shell/toasts'
import { vib } from '../../shell/vibration'
import { gmode } from '../../state/difficulty'
import { S } from '../../state/game-state'
import type { GameActions } from '../actions'
import { gameCanvas } from '../canvas'
import { caughtSince, FALLING_ART, JUICE, SOOT, swingCarrier } from '../falling'
import { endRun, setScore } from '../result'
import { GAMEIMPL, type GameEngine, type GameRun } from '../run'
import { mayMove, ownSide, playMove, type Side, sideName } from '../sides'
import { drawCatch, look, newLook } from './catch-drawing'
import {
  type CatchItem,
  type CatchState,
  catchWinner,
  fallOn,
  leadBasket,
  newCatch,
  placeInColumn,
  playCatch,
  shareOfColumn,
} from './catch-rules'
import { prepareRival } from './match'
import { mayCheer } from './match-drawing'
import './catch.css'

type Run = GameRun<CatchState>

const WINNER = { de: 'Sieger: {n}', en: 'Winner: {n}' } satisfies Pair
const DRAW = { de: 'Unentschieden', en: 'Draw' } satisfies Pair
/**
 * Canvas widths a second: a held arrow moves the basket 0.0125 in a picture of 1/60 s.
 */
const KEY_SPEED = 0.75

function init(run: Run): void {
  run.data = newCatch(gmode().speed)
  newLook()
  prepareRival(run)
  // This markup brings in the element that move later fills by its id.
  setScore(0, '<b id="fd2-sc">0 : 0</b>')
}

/** Where in its column a basket is led to, from 0 to 1. */
type Basket = GameActions['fangduell']

function act({ data }: Run, side: Side, { x }: Basket): boolean {
  leadBasket(data, side, placeInColumn(side, x))
  return true
}

function lead(run: Run, side: Side, x: number): void {
  playMove(run, side, { kind: 'basket', x })
  look.hint = 0
}

/** The half that is touched moves its basket; who has a phone of their own has its whole width. */
function pointer(_kind: string, x: number, _y: number, run: Run): void {
  // A missing canvas or a width of 0 divides by 1 instead, and the clamp keeps a finger beyond the
  // edge within 0 to 1.
  const share = clamp(x / (gameCanvas()?.clientWidth || 1), 0, 1)
  // A touch on the right half still leads basket 0 when side 1 may not be moved from here.
  const side: Side = share < 0.5 || !mayMove(run, 1) ? 0 : 1
  if (run.matchMode === 'live') lead(run, ownSide(run), share)
  else lead(run, side, shareOfColumn(side, share))
}

const ARROWS: Record<string, number> = { ArrowLeft: -1, KeyA: -1, ArrowRight: 1, KeyD: 1 }

function key(code: string, down: boolean): boolean {
  const way = ARROWS[code]
  if (!way) return false
  // Letting go counts only for the direction in force: hold left, press right, let go of left, and
  // the basket still runs right.
  if (down) look.steer = way
  else if (look.steer === way) look.steer = 0
  look.hint = 0
  return true
}

/**
 * Only shows a catch; the points were already counted by the rules. The bomb leaves early, so
 * neither joy nor a fruit's burst follows it.
 */
function show({ kind, lane, sub, x, y }: CatchItem): void {
  const { sparks, carriers } = look
  const carrier = carriers[lane]
  if (kind === 'bomb') {
    carrier.fright = 0.8
    carrier.squash[1] -= 7
    look.quake = 0.3
    sparks.burst(x, y, SOOT, 14, 0.7)
    sparks.say(x, y - 0.14, '−2', '#FF9D8F', 0.1)
    sfx('bad')
    vib(30)
    return
  }
  carrier.joy = 0.5
  carrier.squash[1] += 5
  if (kind === 'gold') {
    sparks.burst(x, y, ['#FFD766', '#FFF6D8'], 16, 0.7)
    sparks.say(x, y - 0.14, '+3', look.gpal.gold, 0.12)
    sfx('coin')
    return
  }
  sparks.burst(x, y, JUICE[sub], 8)
  sparks.say(x, y - 0.14, '+1', '#FFF8E6', 0.085)
  sfx('catch')
}

function tick(run: Run, dt: number): void {
  playCatch(run.data, dt, S.mode !== 'easy')
  if (run.data.timeLeft <= 0) engine.finish(run)
}

/** On a second phone. */
function coast(data: CatchState, dt: number): void {
  // Time stops at 0 without ending the run, since this path never calls finish.
  data.t += dt
  data.timeLeft = Math.max(0, data.timeLeft - dt)
  fallOn(data, dt)
}

/** The held arrow leads the own basket. */
function steer(run: Run, dt: number): void {
  const side = ownSide(run)
  if (look.steer) lead(run, side, shareOfColumn(side, run.data.bx[side] + look.steer * KEY_SPEED * dt))
}

function move(run: Run, dt: number): void {
  const { data, state } = run
  if (state === 'play') steer(run, dt)
  // Compares with the items of the picture before, so look.items may only be replaced afterwards;
  // otherwise no catch would be found.
  for (const item of caughtSince(look.items, data.items)) show(item)
  look.items = data.items
  const [a, b] = data.score
  if (state === 'play' && a + b !== run.score) setScore(a + b)
  const score = `${a} : ${b}`
  // The pair is compared as text because 3 : 2 and 2 : 3 have the same sum, and the page is
  // touched only when it differs.
  if (look.score !== score) $('#fd2-sc')?.replaceChildren(score)
  look.score = score
  swing(run, dt)
}

/** The other basket glides to where it already is for the rules. */
const GLIDE = 20

function swing(run: Run, dt: number): void {
  const { bx } = run.data
  const mine = ownSide(run)
  const other = 1 - mine
  look.shown[mine] = bx[mine]
  // The share of the gap that closes depends on dt: about 28% in 1/60 s and 49% in 1/30 s, the
  // same as two short steps. It never overshoots, however long a picture takes.
  look.shown[other] += (bx[other] - look.shown[other]) * (1 - Math.exp(-GLIDE * dt))
  look.carriers.forEach((carrier, side) => {
    swingCarrier(carrier, look.shown[side], dt)
  })
  look.quake = Math.max(0, look.quake - dt)
  look.hint = Math.max(0, look.hint - dt)
  look.sparks.tick(dt)
}

function finish(run: Run): boolean {
  if (run.state === 'over') return false
  const winner = catchWinner(run.data)
  // Not as a change: nobody loses the other side's points
  if (run.matchMode !== 'live') run.score = Math.max(...run.data.score)
  // Side 0 winning is passed as true, side 1 as false and a draw as null. When endRun refuses,
  // nothing is celebrated.
  if (!endRun(winner === null ? null : winner === 0)) return false
  setScore(run.score)
  const name = winner === null ? tx(DRAW) : sideName(winner)
  sfx(winner === null ? 'pop' : 'win')
  // The confetti bursts over the winner's half: at a quarter of the width for side 0, at three
  // quarters for side 1.
  if (winner !== null) confetti(60, innerWidth * (winner ? 0.75 : 0.25))
  toast(esc(tx(WINNER).replace('{n}', name)), 'trophy')
  return true
}

/** Who has won hops in a shower of sparks, and the other one cries. */
function epilogue(run: Run, dt: number, passed: number): void {
  look.carriers.forEach((carrier, side) => {
    const hasWon = mayCheer(run, side as Side)
    // True for about one picture in every 0.45 s, so the hops keep their beat at any frame rate.
    if (hasWon && passed % 0.45 < dt) carrier.squash[1] += 4
    carrier.joy = hasWon ? 1 : 0
    carrier.fright = 0
  })
  for (const item of run.data.items) item.rot += 2 * dt
}

const engine = {
  art: FALLING_ART,
  prepare: () => prepareRival(),
  init,
  act,
  pointer,
  key,
  tick,
  coast,
  move,
  finish,
  epilogue,
  // Has to lead the basket exactly as act does, or the foreseen place would differ from the played
  // one.
  foresee: (data: CatchState, side: Side, { x }: Basket) => leadBasket(data, side, placeInColumn(side, x)),
  draw: drawCatch,
  release() {
    // key clears the direction only on a matching release, so it is dropped here as well.
    look.steer = 0
  },
} satisfies GameEngine<CatchState, Basket> & { finish: typeof finish }

export function install(): void {
  GAMEIMPL.fangduell = engine
}
