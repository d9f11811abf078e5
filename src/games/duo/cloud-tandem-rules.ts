import { mulberry32 } from '../../core/seeded'

/**
 * One runner, two pilots: one makes it jump, the other makes it duck. Along the course everything is measured in widths
 * of the canvas; what is above the ground is negative. Times are seconds.
 */
export interface TandemState {
  seed: number
  /** Obstacles made so far. */
  generated: number
  /** What lies ahead. */
  obs: TandemObstacle[]
  p: {
    y: number
    vy: number
    /** Metres. */
    dist: number
    dead: boolean
    /** How long it still ducks. */
    duckT: number
  }
  speed: number
  t: number
  /** What is left of the countdown, and whether the signal has sounded. */
  count: number
  go: boolean
  /** When it stumbled; 0 before. */
  doneAt: number
}

export interface TandemObstacle {
  x: number
  kind: 'jump' | 'duck'
}

/** Metres in a width of the canvas, and where in it the runner's front is. */
export const METERS = 34
export const FRONT = 0.3
const FASTER = 0.012
const GRAVITY = 3.4
const JUMP_V = -0.94
const CLEAR = 0.05
const DUCKS = 0.45
const HALF_WIDE = 0.018
const FIRST = 200
const [AHEAD, BEHIND] = [4, 1]
const RUN_OUT = 0.8

const after = (x: number, random: () => number): TandemObstacle => ({
  x: x + 0.34 + random() * 0.42,
  kind: random() < 0.5 ? 'jump' : 'duck',
})

export function newTandem(seed: number): TandemState {
  const random = mulberry32(seed)
  const obs: TandemObstacle[] = []
  for (let x = 1.1; obs.length < FIRST; x = obs[obs.length - 1].x) obs.push(after(x, random))
  return {
    seed,
    generated: FIRST,
    obs,
    p: { y: 0, vy: 0, dist: 0, dead: false, duckT: 0 },
    speed: 0.34,
    t: 0,
    count: 3.2,
    go: false,
    doneAt: 0,
  }
}

export const tandemPlace = ({ p }: TandemState): number => p.dist / METERS

/** Every later obstacle has a seed of its own, so that the course is the same on a slow phone. */
function extend(state: TandemState): void {
  const place = tandemPlace(state)
  let last = state.obs[state.obs.length - 1]
  while (last.x - place < AHEAD) {
    const seed = (state.seed + Math.imul(state.generated, 2654435769)) >>> 0
    state.generated++
    last = after(last.x, mulberry32(seed))
    state.obs.push(last)
  }
  if (place - state.obs[0].x > BEHIND) state.obs = state.obs.filter(({ x }) => place - x <= BEHIND)
}

const isHit = ({ y, duckT }: TandemState['p'], kind: TandemObstacle['kind']) =>
  kind === 'jump' ? y > -CLEAR : duckT <= 0

/** Runs, flies and ducks on. */
function move(state: TandemState, dt: number): void {
  const { p } = state
  p.dist += (state.speed + state.t * FASTER) * dt * METERS
  p.vy += GRAVITY * dt
  p.y += p.vy * dt
  if (p.y > 0) Object.assign(p, { y: 0, vy: 0 })
  p.duckT = Math.max(0, p.duckT - dt)
}

function stumbles(state: TandemState, before: number): boolean {
  const front = tandemPlace(state) + FRONT
  return state.obs.some(
    ({ x, kind }) => before <= x + HALF_WIDE && front >= x - HALF_WIDE && isHit(state.p, kind),
  )
}

/** Moves the run on; true when it is over. Without a judge nobody stumbles, and no more is built. */
export function stepTandem(state: TandemState, dt: number, judged = true): boolean {
  const { p } = state
  if (!state.go) {
    state.count -= dt
    state.go = state.count <= 0
    return false
  }
  state.t += dt
  if (state.doneAt) return state.t - state.doneAt > RUN_OUT
  const before = tandemPlace(state) + FRONT
  move(state, dt)
  p.dead = judged && stumbles(state, before)
  if (p.dead) state.doneAt = state.t
  else if (judged) extend(state)
  return false
}

const isRunning = ({ go, p }: TandemState) => go && !p.dead

/** False in the air: there it isn't kept for later. */
export function tandemJump(state: TandemState): boolean {
  if (!isRunning(state) || state.p.y <= -0.01) return false
  state.p.vy = JUMP_V
  return true
}

export function tandemDuck(state: TandemState): boolean {
  if (!isRunning(state)) return false
  state.p.duckT = DUCKS
  return true
}
