/*
 * Joins the rules of a catching game for two baskets to its input, sounds and drawing, and
 * registers it as harvest2. Finger and keys both become basket actions through playMove, and act
 * applies such an action to the harvest. tick advances the rules, scores and ends the run, while
 * move steers by held keys and compares the harvest with what look remembers, so that a catch or a
 * lost life is shown when it is new.
 */
import { sfx } from '../../audio/sound'
import { clamp } from '../../core/numbers'
import { burst } from '../../shell/particles'
import { vib } from '../../shell/vibration'
import { gmode, gmodeName } from '../../state/difficulty'
import { S } from '../../state/game-state'
import type { GameActions } from '../actions'
import { gameCanvas } from '../canvas'
import { caughtSince, FALLING_ART } from '../falling'
import { livesPill, showLives } from '../hud'
import { endRun, setScore } from '../result'
import { GAMEIMPL, type GameEngine, type GameRun, type PointerKind } from '../run'
import { ownSide, playMove, type Side } from '../sides'
import { cheer, drawHarvest, harvested, look, newLook, swingHarvest } from './harvest-drawing'
import {
  fallOn,
  type HarvestItem,
  type HarvestState,
  leadHarvester,
  newHarvest,
  stepHarvest,
  worthOf,
} from './harvest-rules'
import { movedSide, prepareRival } from './match'

type Run = GameRun<HarvestState>

/**
 * Canvas widths per unit of dt: with a dt of 0.02 a held key leads the basket 0.023 further.
 */
const KEY_SPEED = 1.15

function init(run: Run): void {
  run.data = newHarvest(gmodeName(), gmode().speed)
  newLook(run.data)
  prepareRival(run)
  setScore(0, livesPill(run.data.lives))
}

/** Where a basket is led to, as a share of the canvas. */
type Basket = GameActions['harvest2']

function act({ data }: Run, side: Side, { x }: Basket): boolean {
  leadHarvester(data, side, x)
  return true
}

const lead = (run: Run, side: Side, x: number) => playMove(run, side, { kind: 'basket', x })

/** The basket is where the finger is, at once. */
function pointer(_kind: PointerKind, x: number, y: number, run: Run): void {
  // Without a canvas both sizes count as 1, so the divisions below still have a divisor.
  const { clientWidth: width = 1, clientHeight: height = 1 } = gameCanvas() ?? {}
  const side = movedSide(run, y < height / 2 ? 0 : 1)
  if (side !== null) lead(run, side, clamp(x / width, 0, 1))
}

/** The arrows lead the own basket; a friend at the same keyboard has letters. */
const KEYS: Readonly<Record<string, [way: number, second?: true]>> = {
  ArrowLeft: [-1],
  ArrowRight: [1],
  KeyA: [-1, true],
  KeyD: [1, true],
}

function key(code: string, down: boolean, run: Run): boolean {
  const [way, second] = KEYS[code] ?? []
  if (!way) return false
  // The letters ask for the other side, but in a match on two phones movedSide answers with the
  // own side for both sets of keys.
  const side = movedSide(run, (second ? 1 - ownSide(run) : ownSide(run)) as Side)
  if (side === null) return false
  // Letting go stops the basket only if its key still steers: left held, then right pressed, then
  // left let go keeps going right.
  if (down) look.steer[side] = way
  else if (look.steer[side] === way) look.steer[side] = 0
  return true
}

function show(run: Run, item: HarvestItem): void {
  const points = worthOf(run.data, item)
  harvested(run.data, item, points)
  if (!points) {
    sfx('bad')
    vib(40)
    return
  }
  sfx(item.kind === 'gold' ? 'coin' : 'catch')
  if (points === 3) sfx('sparkle')
  const box = gameCanvas()?.getBoundingClientRect()
  if (item.kind !== 'gold' || !box) return
  // Both zones share the height, so y is halved: zone 1 with y 0.5 lies at 0.75 of the canvas.
  burst(
    box.left + item.x * box.width,
    box.top + ((item.zone + item.y) / 2) * box.height,
    look.gpal.butter,
    10,
  )
}

function tick(run: Run, dt: number): void {
  const won = stepHarvest(run.data, dt, S.mode, (_item, points) => {
    if (points) setScore(run.score + points)
  })
  if (won !== null) endRun(won)
}

/** On a second phone. */
function coast(data: HarvestState, dt: number): void {
  // Only clock and falling go on here; points, lives and the end are left to stepHarvest in tick.
  data.t += dt
  data.timeLeft = Math.max(0, data.timeLeft - dt)
  fallOn(data, dt)
}

function move(run: Run, dt: number): void {
  const { data } = run
  for (const side of [0, 1] as const) {
    const way = look.steer[side]
    if (way && run.state === 'play') lead(run, side, clamp(data.bx[side] + way * KEY_SPEED * dt, 0, 1))
  }
  // The comparison needs the list of the last call, so look.items may be replaced only afterwards.
  for (const item of caughtSince(look.items, data.items)) show(run, item)
  look.items = data.items
  if (data.lives !== look.lives) showLives(data.lives)
  look.lives = data.lives
  swingHarvest(data, dt)
}

const engine: GameEngine<HarvestState, Basket> = {
  art: FALLING_ART,
  prepare: () => prepareRival(),
  init,
  act,
  pointer,
  key,
  tick,
  coast,
  move,
  foresee: (data, side, { x }) => leadHarvester(data, side, x),
  epilogue({ data, win }, dt, passed) {
    if (win) cheer(data, dt, passed)
  },
  draw: drawHarvest,
  // move reads steer on each call, so a direction left in it would go on leading the basket.
  release() {
    look.steer = [0, 0]
  },
}

export function install(): void {
  GAMEIMPL.harvest2 = engine
}
