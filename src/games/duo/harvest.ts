import { sfx } from '../../audio/graph'
import { burst } from '../../shell/particles'
import { vib } from '../../shell/vibration'
import { gmode, gmodeName } from '../../state/difficulty'
import { S } from '../../state/game-state'
import { gameCanvas } from '../canvas'
import { FALLING_ART } from '../falling'
import { livesPill, showLives } from '../hud'
import { ensureRivalImg } from '../pet-pictures'
import { endRun, setScore } from '../result'
import { GAMEIMPL, type GameEngine, type GameRun, type PointerKind } from '../run'
import type { Side } from '../sides'
import { drawHarvest, harvested, look, newLook, swingHarvest } from './harvest-drawing'
import { type HarvestItem, type HarvestState, leadHarvester, newHarvest, stepHarvest } from './harvest-rules'
import { movedSide, ownSide } from './pack'

type Run = GameRun<HarvestState>

const KEY_SPEED = 1.15

function init(run: Run): void {
  run.data = newHarvest(gmodeName(), gmode().speed)
  newLook()
  setScore(0, livesPill(run.data.lives))
}

/** The basket is where the finger is, at once. */
function pointer(_kind: PointerKind, x: number, y: number, run: Run): void {
  const { clientWidth: width = 1, clientHeight: height = 1 } = gameCanvas() ?? {}
  const side = movedSide(run, y < height / 2 ? 0 : 1)
  if (side !== null) leadHarvester(run.data, side, x / width)
}

/** The arrows lead the own basket; a friend at the same keyboard has letters. */
const KEYS: Readonly<Record<string, [way: number, second?: true]>> = {
  ...{ ArrowLeft: [-1], ArrowRight: [1], KeyA: [-1, true], KeyD: [1, true] },
}

function key(code: string, down: boolean, run: Run): boolean {
  const [way, second] = KEYS[code] ?? []
  if (!way) return false
  const side = movedSide(run, (second ? 1 - ownSide(run) : ownSide(run)) as Side)
  if (side === null) return false
  if (down) look.steer[side] = way
  else if (look.steer[side] === way) look.steer[side] = 0
  return true
}

function hear(run: Run, item: HarvestItem, points: number): void {
  harvested(run.data, item, points)
  if (points) {
    setScore(run.score + points)
    sfx(item.kind === 'gold' ? 'coin' : 'catch')
    if (points === 3) sfx('sparkle')
    const box = gameCanvas()?.getBoundingClientRect()
    if (item.kind !== 'gold' || !box) return
    burst(
      box.left + item.x * box.width,
      box.top + ((item.zone + item.y) / 2) * box.height,
      look.gpal.butter,
      10,
    )
    return
  }
  sfx('bad')
  vib(40)
  showLives(run.data.lives)
}

function tick(run: Run, dt: number): void {
  const { data } = run
  for (const side of [0, 1] as const) {
    const way = look.steer[side]
    if (way) leadHarvester(data, side, data.bx[side] + way * KEY_SPEED * dt)
  }
  const won = stepHarvest(data, dt, S.mode, (item, points) => hear(run, item, points))
  swingHarvest(data, dt)
  if (won !== null) endRun(won)
}

const engine: GameEngine<HarvestState> = {
  art: FALLING_ART,
  prepare: () => void ensureRivalImg(),
  ...{ init, pointer, key, tick },
  epilogue: ({ data, win }, dt, passed) => swingHarvest(data, dt, win ? passed : undefined),
  draw: drawHarvest,
  release() {
    look.steer = [0, 0]
  },
}

export function install(): void {
  GAMEIMPL.harvest2 = engine
}
