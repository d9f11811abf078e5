import { sfx } from '../../audio/sound'
import { clamp } from '../../core/numbers'
import { draw as dice, ri, rnd } from '../../core/random'
import { burst } from '../../shell/particles'
import { vib } from '../../shell/vibration'
import { gmode, gmodeName } from '../../state/difficulty'
import { gameCanvas } from '../canvas'
import {
  type Carrier,
  FALLING_ART,
  type FallingItem,
  JUICE,
  newCarrier,
  SOOT,
  swingCarrier,
} from '../falling'
import { type GamePalette, gamePalette, livesPill, showLives } from '../hud'
import { endRun, setScore } from '../result'
import { gameChanceKind } from '../rewards'
import { byChance, GAMEIMPL, type GameEngine, type GameRun } from '../run'
import { Sparks } from '../sparks'
import { BASKET, drawFruitRain } from './fruit-rain-drawing'

/** Places are shares of the canvas, times are seconds. */
export interface FruitRain {
  /** The middle of the basket. */
  bx: number
  items: FallingItem[]
  t: number
  timeLeft: number
  lives: number
  spawn: number
  speed: number
  /** Good catches in a row. */
  combo: number
  gpal: GamePalette
  look: Look
}

/** How the round looks and feels. No rule reads it. */
interface Look extends Carrier {
  sparks: Sparks
  /** The held arrow key: -1, 0 or 1. */
  steer: number
  /** Seconds that a quake still lasts. */
  quake: number
  /** The player has found out how the basket is moved. */
  moved: boolean
}

type Run = GameRun<FruitRain>

const [LEFT, RIGHT] = [0.08, 0.92]
const REACH = 0.62 * BASKET
export const ROUND = 60
/** What a fruit, every fifth good catch in a row and a gold star bring. */
export const POINTS = { fruit: 1, fifth: 3, gold: 5 }
/** In the easy game there is one heart more. */
export const heartsFor = (difficulty: string) => (difficulty === 'easy' ? 4 : 3)
const KEY_SPEED = 1.15

const WOOL = ['#C9D6C0', '#8FA98F']
const CONFETTI = ['#FF9AA2', '#FFD97D', '#A8E6CF', '#9AD0EC']

function init(run: Run): void {
  run.data = {
    bx: 0.5,
    items: [],
    t: 0,
    timeLeft: ROUND,
    spawn: 0,
    combo: 0,
    lives: heartsFor(gmodeName()),
    speed: gmode().speed,
    gpal: gamePalette(),
    look: { ...newCarrier(0.5), steer: 0, quake: 0, moved: false, sparks: new Sparks() },
  }
  setScore(0, livesPill(run.data.lives))
}

/** The basket is where the finger is, at once. */
function pointer(_kind: string, x: number, _y: number, { data }: Run): void {
  data.bx = clamp(x / (gameCanvas()?.clientWidth || 1), LEFT, RIGHT)
  data.look.moved = true
}

const ARROWS: Record<string, number> = { ArrowLeft: -1, KeyA: -1, ArrowRight: 1, KeyD: 1 }

function key(code: string, down: boolean, { data: { look } }: Run): boolean {
  const way = ARROWS[code]
  if (!way) return false
  if (down) Object.assign(look, { steer: way, moved: true })
  else if (look.steer === way) look.steer = 0
  return true
}

/** The order of the draws is part of the game: phones with the same seed see the same rain. */
function drop(data: FruitRain, ramp: number): FallingItem {
  data.spawn = rnd(0.55, 0.95) / (data.speed * ramp * 0.9)
  const kind = gameChanceKind(gmodeName(), dice())
  const sub = ri(0, 2)
  const x = rnd(LEFT, RIGHT)
  const vy = rnd(0.16, 0.24) * data.speed * ramp
  return { kind, sub, x, y: -0.05, vy, rot: rnd(0, 6) }
}

const isGood = ({ kind }: FallingItem) => kind === 'fruit' || kind === 'gold'

function catchGood(run: Run, { kind, sub, x, y }: FallingItem): void {
  const { look, gpal } = run.data
  const combo = ++run.data.combo
  look.squash[1] += 5
  look.joy = 0.5
  if (kind === 'gold') {
    setScore(run.score + POINTS.gold)
    sfx('coin')
    const box = gameCanvas()?.getBoundingClientRect()
    if (box) burst(box.left + x * box.width, box.top + y * box.height, gpal.butter, 10)
    look.sparks.say(x, y - 0.06, `+${POINTS.gold}`, gpal.gold, 0.085)
    return
  }
  const points = combo % 5 ? POINTS.fruit : POINTS.fifth
  setScore(run.score + points)
  sfx(points === POINTS.fifth ? 'sparkle' : 'catch')
  look.sparks.burst(x, y, JUICE[sub], 4 + 4 * points)
  look.sparks.say(
    x,
    y - 0.06,
    `+${points}`,
    points === POINTS.fifth ? gpal.gold : gpal.ink,
    0.04 + 0.015 * points,
  )
}

function catchBad(run: Run, { kind, x, y }: FallingItem): void {
  const { data } = run
  const { look } = data
  data.combo = 0
  data.lives--
  Object.assign(look, { fright: 0.8, quake: 0.35 })
  look.squash[1] -= 7
  look.sparks.burst(x, y, kind === 'bomb' ? SOOT : WOOL, 14, 0.7)
  sfx('bad')
  vib(40)
  showLives(data.lives)
  if (data.lives <= 0) endRun(false)
}

/** Lets one thing fall on; false when it is gone. */
function fall(run: Run, item: FallingItem, dt: number): boolean {
  item.y += item.vy * dt
  item.rot += 2 * dt
  if (item.y > 0.86 && item.y < 0.95 && Math.abs(item.x - run.data.bx) < REACH) {
    if (isGood(item)) catchGood(run, item)
    else catchBad(run, item)
    return false
  }
  if (item.y < 1.05) return true
  if (isGood(item)) run.data.combo = 0
  return false
}

function tick(run: Run, dt: number): void {
  const { data } = run
  data.t += dt
  data.timeLeft -= dt
  if (data.timeLeft <= 0) {
    endRun(true)
    return
  }
  data.bx = clamp(data.bx + data.look.steer * KEY_SPEED * dt, LEFT, RIGHT)
  data.spawn -= dt
  if (data.spawn <= 0) data.items.push(byChance(run, () => drop(data, 1 + data.t / 45)))
  data.items = data.items.filter(item => fall(run, item, dt))
  swing(data, dt)
}

function swing({ bx, look }: FruitRain, dt: number): void {
  swingCarrier(look, bx, dt)
  look.quake = Math.max(0, look.quake - dt)
  look.sparks.tick(dt)
}

/** The round is over: the pet jumps for joy in a shower of confetti, or cries. */
function epilogue({ data, win }: Run, dt: number, passed: number): void {
  const { look } = data
  if (win && passed === 0) look.sparks.burst(data.bx, 0.8, CONFETTI, 26, 1)
  if (win && passed % 0.45 < dt) look.squash[1] += 4
  look.joy = win ? 1 : 0
  for (const item of data.items) item.rot += 2 * dt
  swing(data, dt)
}

const engine: GameEngine<FruitRain> = {
  art: FALLING_ART,
  init,
  pointer,
  key,
  tick,
  epilogue,
  draw: drawFruitRain,
  terminal: ({ timeLeft, lives, t }) => ({ timeLeft, lives, elapsed: t }),
  release({ data }) {
    data.look.steer = 0
  },
}

export function install(): void {
  GAMEIMPL.fruit = engine
}
