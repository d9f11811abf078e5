import { sfx } from '../../audio/sound'
import { springStep } from '../../core/motion'
import { rnd } from '../../core/random'
import { vib } from '../../shell/vibration'
import { gmode } from '../../state/difficulty'
import { S } from '../../state/game-state'
import { type GamePalette, gamePalette } from '../hud'
import { endRun, setScore } from '../result'
import { GAMEIMPL, type GameEngine, type GameRun } from '../run'
import { Sparks } from '../sparks'
import { drawBubbleHopper, PET_X } from './bubble-hopper-drawing'

/** A column of bubbles with an opening around `gy`. */
export interface Pillar {
  x: number
  gy: number
  passed: boolean
}

/** Places are shares of the canvas, times are seconds. */
export interface BubbleHopper {
  /** Where the pet is, 0 at the top, and how fast it sinks. */
  y: number
  vy: number
  pillars: Pillar[]
  t: number
  dist: number
  speed: number
  /** How high the openings are. */
  gap: number
  started: boolean
  gpal: GamePalette
  look: Look
}

/** How the round looks and feels. No rule reads it. */
interface Look {
  sparks: Sparks
  /** How far the pet's bubble is pressed flat, and how fast it gives way. */
  squash: [number, number]
  /** Seconds that the pet is still glad about an opening. */
  joy: number
  /** Its bubble has burst; the pet sinks on by itself. */
  burst: boolean
}

type Run = GameRun<BubbleHopper>

const GAPS: Record<string, number> = { easy: 0.34, hard: 0.26 }
const FLAP = -0.52
const GRAVITY = 1.35
/** A column is met within this distance, and forgives this much at its edges. */
const WIDE = 0.075
const SOFT = 0.02
const SAND = 0.93
const FOAM = ['#DFF4FF', '#BFE6F5', '#E6DBFA']

function init(run: Run): void {
  run.data = {
    y: 0.45,
    vy: 0,
    pillars: [],
    t: 0,
    dist: 0,
    started: false,
    speed: 0.16 * gmode().speed,
    gap: GAPS[S.mode] ?? 0.3,
    gpal: gamePalette(),
    look: { sparks: new Sparks(), squash: [0, 0], joy: 0, burst: false },
  }
  setScore(0)
}

/** One beat of the fins: it always lifts the same, however fast the pet was sinking. */
function flap({ data }: Run): void {
  data.started = true
  data.vy = FLAP
  data.look.squash[1] += 4.5
  data.look.sparks.burst(PET_X - 0.04, data.y + 0.04, FOAM, 5, 0.3, -0.5)
  sfx('jump')
}

function pointer(kind: string, _x: number, _y: number, run: Run): void {
  if (kind === 'down') flap(run)
}

const KEYS = ['Space', 'ArrowUp', 'KeyW', 'Enter']

function key(code: string, down: boolean, run: Run): boolean {
  if (!KEYS.includes(code)) return false
  if (down) flap(run)
  return true
}

function meets({ y, gap }: BubbleHopper, { x, gy }: Pillar): boolean {
  const [top, bottom] = [gy - gap / 2 + SOFT, gy + gap / 2 - SOFT]
  return Math.abs(x - PET_X) < WIDE && (y < top || y > bottom)
}

function die(run: Run): void {
  if (run.state === 'over') return
  const { look, y } = run.data
  look.burst = true
  look.sparks.burst(PET_X, y, FOAM, 22, 0.8, 0.4)
  sfx('bad')
  vib(50)
  endRun(run.score > 0)
}

function scroll(run: Run, dt: number): void {
  const { data } = run
  const last = data.pillars.at(-1)
  if (!last || last.x < 1) data.pillars.push({ x: 1.3, gy: rnd(0.22, 0.72), passed: false })
  for (const pillar of data.pillars) {
    pillar.x -= data.speed * dt
    if (pillar.passed || pillar.x + 0.06 >= PET_X) continue
    pillar.passed = true
    data.speed += 0.004
    data.look.joy = 0.5
    setScore(run.score + 1)
    data.look.sparks.say(PET_X, data.y - 0.09, '+1', data.gpal.ink)
    sfx('catch')
  }
  data.pillars = data.pillars.filter(({ x }) => x > -0.3)
}

function tick(run: Run, dt: number): void {
  const { data } = run
  animate(data.look, dt)
  if (!data.started) {
    data.t += 2 * dt
    data.y = 0.45 + 0.02 * Math.sin(data.t)
    return
  }
  data.vy += GRAVITY * dt
  data.y += data.vy * dt
  data.t += dt
  data.dist += data.speed * dt
  scroll(run, dt)
  if (data.y > 0.97 || data.y < -0.05 || data.pillars.some(pillar => meets(data, pillar))) die(run)
}

function animate(look: Look, dt: number): void {
  look.squash = springStep(...look.squash, 0, dt, 300, 12, 0.3)
  look.joy = Math.max(0, look.joy - dt)
  look.sparks.tick(dt)
}

/** Without its bubble the pet sinks to the sand, and sits there. */
function epilogue({ data }: Run, dt: number): void {
  data.vy = data.y < SAND ? Math.min(0.55, data.vy + 0.9 * dt) : 0
  data.y = data.y < SAND ? Math.min(SAND, data.y + data.vy * dt) : Math.max(SAND, data.y - 0.4 * dt)
  animate(data.look, dt)
}

const engine: GameEngine<BubbleHopper> & { die(run: Run): void } = {
  art: ['game-prop-bubble'],
  taps: true,
  init,
  pointer,
  key,
  tick,
  die,
  epilogue,
  draw: drawBubbleHopper,
  terminal: ({ y, gap, pillars }) => ({ y, gap, columns: pillars.map(({ x, gy }) => ({ x, gy })) }),
}

export function install(): void {
  GAMEIMPL.bubble = engine
}
