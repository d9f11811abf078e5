import { sfx } from '../../audio/graph'
import { $ } from '../../core/dom'
import { clamp } from '../../core/numbers'
import { type Pair, t, tx } from '../../core/texts'
import { confetti } from '../../shell/particles'
import { toast } from '../../shell/toasts'
import { vib } from '../../shell/vibration'
import { gmode } from '../../state/difficulty'
import { S } from '../../state/game-state'
import { gameCanvas } from '../canvas'
import { FALLING_ART, JUICE, SOOT, swingCarrier } from '../falling'
import { ensureRivalImg } from '../pet-pictures'
import { endRun, setScore } from '../result'
import { GAMEIMPL, type GameEngine, type GameRun } from '../run'
import { hands, mayMove, type Side } from '../sides'
import { drawCatch, look, newLook } from './catch-drawing'
import {
  type CatchItem,
  type CatchState,
  catchWinner,
  leadBasket,
  newCatch,
  placeInColumn,
  playCatch,
} from './catch-rules'
import { endLive, ownSide } from './pack'
import './catch.css'

type Run = GameRun<CatchState>

const WINNER = { de: 'Sieger: {n}', en: 'Winner: {n}' } satisfies Pair
const DRAW = { de: 'Unentschieden', en: 'Draw' } satisfies Pair
const KEY_SPEED = 0.75

function init(run: Run): void {
  run.data = newCatch(gmode().speed)
  newLook()
  setScore(0, '<b id="fd2-sc">0 : 0</b>')
}

/** Where a touch leads: beyond its column, the basket of a match against the computer waits at the border. */
function placeOf(run: Run, share: number): number {
  if (run.matchMode === 'live' && !hands.acting) return placeInColumn(ownSide(run), share)
  return mayMove(run, 1) ? share : clamp(share, 0, 0.46)
}

/** The half that is touched moves its basket. */
function pointer(_kind: string, x: number, _y: number, run: Run): void {
  const place = placeOf(run, x / (gameCanvas()?.clientWidth || 1))
  const side: Side = place < 0.5 ? 0 : 1
  if (!mayMove(run, side)) return
  leadBasket(run.data, side, place)
  look.hint = 0
}

const ARROWS: Record<string, number> = { ArrowLeft: -1, KeyA: -1, ArrowRight: 1, KeyD: 1 }

function key(code: string, down: boolean): boolean {
  const way = ARROWS[code]
  if (!way) return false
  if (down) look.steer = way
  else if (look.steer === way) look.steer = 0
  look.hint = 0
  return true
}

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
  const { data } = run
  if (look.steer) leadBasket(data, 0, data.bx[0] + look.steer * KEY_SPEED * dt)
  const caught = playCatch(data, dt, S.mode !== 'easy')
  if (data.timeLeft <= 0) {
    engine.finish(run)
    return
  }
  for (const item of caught) show(item)
  if (caught.length) {
    const [a, b] = data.score
    setScore(a + b)
    $('#fd2-sc')?.replaceChildren(`${a} : ${b}`)
  }
  swing(data, dt)
}

/** The other basket glides to where it already is for the rules. */
const GLIDE = 20

function swing({ bx }: CatchState, dt: number): void {
  look.shown[0] = bx[0]
  look.shown[1] += (bx[1] - look.shown[1]) * (1 - Math.exp(-GLIDE * dt))
  look.carriers.forEach((carrier, side) => {
    swingCarrier(carrier, look.shown[side], dt)
  })
  look.quake = Math.max(0, look.quake - dt)
  look.hint = Math.max(0, look.hint - dt)
  look.sparks.tick(dt)
}

function finish(run: Run): boolean {
  if (run.state === 'over') return false
  const { score } = run.data
  const winner = catchWinner(run.data)
  if (run.matchMode === 'live') return endLive(run, { winner, scores: score })
  const name = winner === null ? tx(DRAW) : t(winner ? 'p2' : 'p1')
  sfx(winner === null ? 'pop' : 'win')
  if (winner !== null) confetti(60, innerWidth * (winner ? 0.75 : 0.25))
  toast(tx(WINNER).replace('{n}', name), 'trophy')
  setScore(Math.max(...score))
  return endRun(winner === null ? null : winner === 0)
}

/** Who has won hops in a shower of sparks, and the other one cries. */
function epilogue({ data, win }: Run, dt: number, passed: number): void {
  look.carriers.forEach((carrier, side) => {
    const hasWon = win === null || win === (side === 0)
    if (hasWon && passed % 0.45 < dt) carrier.squash[1] += 4
    carrier.joy = hasWon ? 1 : 0
    carrier.fright = 0
  })
  for (const item of data.items) item.rot += 2 * dt
  swing(data, dt)
}

const engine: GameEngine<CatchState> & { finish: typeof finish } = {
  art: FALLING_ART,
  prepare: () => void ensureRivalImg(),
  ...{ init, pointer, key, tick, finish, epilogue },
  draw: drawCatch,
  release() {
    look.steer = 0
  },
}

export function install(): void {
  GAMEIMPL.fangduell = engine
}
