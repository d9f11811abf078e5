import { clamp, own } from '../../core/numbers'
import { mulberry32 } from '../../core/seeded'
import type { Side } from '../sides'

/**
 * Two runners on one course. Along the course everything is measured in widths of the canvas, up and down in heights
 * of 1.6 lanes; what is above the ground is negative. Times are seconds.
 */
export interface RaceState {
  mode: string
  cfg: Course
  seed: number
  obs: RaceObstacle[]
  p: RaceRunner[]
  t: number
  /** What is left of the countdown, and whether the signal has sounded. */
  count: number
  go: boolean
  /** When it was decided; 0 before. */
  doneAt: number
  acc: number
  fx: RaceEffect[]
  finish: number
}

export interface RaceRunner {
  y: number
  vy: number
  /** Metres. */
  dist: number
  dead: boolean
  grounded: boolean
  /** How long it may still jump from where there was ground, and how long a tap in the air is kept. */
  coyote: number
  buffer: number
  aiPlan: { id: number; at: number; miss: boolean } | null
}

export interface RaceObstacle {
  id: number
  x: number
  h: 1 | 2
  /** How high a runner must be over it. */
  clear: number
  kind: 'stump' | 'arch'
}

export interface RaceEffect {
  lane: Side
  x: number
  y: number
  /** How long it is still seen. */
  t: number
  kind: RaceCue
}

type RaceCue = 'jump' | 'land' | 'hit'

interface Course {
  gap: readonly [number, number]
  /** The share of high obstacles. */
  high: number
  speed: number
  ramp: number
}

export const MODES: Readonly<Record<string, Course>> = {
  easy: { gap: [0.62, 0.84], high: 0.16, speed: 0.27, ramp: 0.0015 },
  standard: { gap: [0.54, 0.76], high: 0.24, speed: 0.29, ramp: 0.0018 },
  hard: { gap: [0.48, 0.69], high: 0.32, speed: 0.31, ramp: 0.0021 },
}

export const FIXED = 1 / 120
export const GRAVITY = 1.8
export const JUMP_V = -0.94
export const FINISH_METERS = 500
/** Metres in a width of the canvas, and where in it the runners are seen. */
export const METERS = 34
export const RUNNER_X = 0.3

const OBSTACLES = 260
const COYOTE = 0.09
const KEPT_TAP = 0.12
const TOP_SPEED = 0.5
/** Between the decision and the end. */
const RUN_OUT = 0.8
const SEEN: Readonly<Record<RaceCue, number>> = { jump: 0.28, land: 0.32, hit: 0.5 }
/** The computer thinks about an obstacle when it is so near. */
const PLANS_FROM = 0.78

function course(seed: number, { gap, high }: Course): RaceObstacle[] {
  const random = mulberry32(seed)
  let x = 1.16
  return Array.from({ length: OBSTACLES }, (_, id) => {
    x += gap[0] + random() * (gap[1] - gap[0])
    return random() < high
      ? { id, x, h: 2, clear: 0.16, kind: 'arch' }
      : { id, x, h: 1, clear: 0.09, kind: 'stump' }
  })
}

const runner = (): RaceRunner => ({
  y: 0,
  vy: 0,
  dist: 0,
  dead: false,
  grounded: true,
  coyote: COYOTE,
  buffer: 0,
  aiPlan: null,
})

export function newRace(difficulty: string, seed: number): RaceState {
  const mode = own(MODES, difficulty) ? difficulty : 'standard'
  const cfg = MODES[mode]
  return {
    mode,
    cfg,
    seed,
    obs: course(seed, cfg),
    p: [runner(), runner()],
    t: 0,
    count: 3.2,
    go: false,
    doneAt: 0,
    acc: 0,
    fx: [],
    finish: FINISH_METERS,
  }
}

export const coursePlace = ({ dist }: RaceRunner): number => dist / METERS

const speedOf = ({ cfg, t }: RaceState): number => Math.min(TOP_SPEED, cfg.speed + t * cfg.ramp)

function happen(state: RaceState, kind: RaceCue, lane: Side): void {
  state.fx.push({ lane, x: RUNNER_X, y: state.p[lane].y, t: SEEN[kind], kind })
}

/** False when it can't jump now; in the air the tap is kept for the landing. */
export function jumpRunner(state: RaceState, lane: Side): boolean {
  const one = state.p[lane]
  if (!one || one.dead || !state.go) return false
  if (!one.grounded && one.coyote <= 0) {
    one.buffer = KEPT_TAP
    return false
  }
  Object.assign(one, { vy: JUMP_V, grounded: false, coyote: 0, buffer: 0 })
  happen(state, 'jump', lane)
  return true
}

function fly(state: RaceState, lane: Side): void {
  const one = state.p[lane]
  one.vy += GRAVITY * FIXED
  one.y += one.vy * FIXED
  one.coyote = Math.max(0, one.coyote - FIXED)
  one.buffer = Math.max(0, one.buffer - FIXED)
  if (one.y < 0) {
    one.grounded = false
    return
  }
  const landed = !one.grounded && one.vy > 0
  Object.assign(one, { y: 0, vy: 0, grounded: true, coyote: COYOTE })
  if (!landed) return
  happen(state, 'land', lane)
  if (one.buffer > 0) jumpRunner(state, lane)
}

/** The runner's front passes an obstacle, above it or not. */
function collide(state: RaceState, lane: Side, before: number): void {
  const one = state.p[lane]
  const after = coursePlace(one)
  for (const { x, clear } of state.obs) {
    if (x > after + 0.34) return
    if (before >= x - RUNNER_X || after < x - RUNNER_X || one.y <= -clear) continue
    one.dead = true
    one.vy = 0
    happen(state, 'hit', lane)
    return
  }
}

/** Moves the race on by one `FIXED`; true when it is over. Without a judge nobody stumbles, and it never ends. */
export function stepRace(state: RaceState, judged = true): boolean {
  if (!state.go) {
    state.count -= FIXED
    if (state.count > 0) return false
    state.go = true
    return false
  }
  state.t += FIXED
  const way = speedOf(state) * FIXED * METERS
  for (const lane of [0, 1] as const) {
    const one = state.p[lane]
    if (one.dead) continue
    const before = coursePlace(one)
    one.dist += way
    fly(state, lane)
    if (judged) collide(state, lane, before)
  }
  for (const effect of state.fx) effect.t -= FIXED
  if (state.fx.some(({ t }) => t <= 0)) state.fx = state.fx.filter(({ t }) => t > 0)
  if (!judged) return false
  const decided = state.p.some(({ dist }) => dist >= state.finish) || state.p.every(({ dead }) => dead)
  if (decided && !state.doneAt) state.doneAt = state.t
  return Boolean(state.doneAt) && state.t - state.doneAt > RUN_OUT
}

/** Whether the computer fails an obstacle is settled with the course. */
const misses = (seed: number, id: number, error: number) =>
  mulberry32((seed ^ Math.imul(id + 1, 2654435761)) >>> 0)() < error

/** One look of the computer, which runs for side 1; true when it jumped. */
export function steerRival(state: RaceState, { delay, error }: { delay: number; error: number }): boolean {
  const one = state.p[1]
  if (!state.go || one.dead) return false
  const front = coursePlace(one) + RUNNER_X
  const next = state.obs.find(({ x }) => x > front)
  if (!next) return false
  if (one.aiPlan?.id !== next.id) {
    if ((next.x - front) / Math.max(0.01, speedOf(state)) > PLANS_FROM) return false
    const at = state.t + clamp(delay / 4000, 0.035, 0.18)
    one.aiPlan = { id: next.id, at, miss: misses(state.seed, next.id, error) }
  }
  const plan = one.aiPlan
  if (state.t < plan.at || !one.grounded) return false
  plan.at = Infinity
  return !plan.miss && jumpRunner(state, 1)
}
