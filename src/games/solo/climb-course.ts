import { clamp } from '../../core/numbers'

type Range = readonly [from: number, to: number]

export interface CourseParams {
  /** How far it is from one platform up to the next. */
  gap: Range
  width: Range
  /** How far the middle of the next one may lie aside. */
  maxDx: number
  moveAmp: Range
  moveSpeed: Range
  /** On every so many platforms somebody stands in the way. */
  enemyEvery: number
}

export const CLIMB_GENERATOR004: Readonly<Record<'easy' | 'standard' | 'hard', CourseParams>> = {
  easy: {
    gap: [48, 61],
    width: [104, 138],
    maxDx: 50,
    moveAmp: [8, 13],
    moveSpeed: [0.5, 0.75],
    enemyEvery: 10,
  },
  standard: {
    gap: [50, 66],
    width: [82, 122],
    maxDx: 64,
    moveAmp: [10, 17],
    moveSpeed: [0.65, 1],
    enemyEvery: 8,
  },
  hard: {
    gap: [52, 70],
    width: [68, 106],
    maxDx: 74,
    moveAmp: [12, 20],
    moveSpeed: [0.8, 1.2],
    enemyEvery: 7,
  },
}

/** The order also numbers the frames of the painted platforms. */
export const CLIMB_ROLES004 = [
  'wide',
  'stable',
  'moving',
  'crumble',
  'phase',
  'spring',
  'conveyor',
  'trap',
] as const
export type Role = (typeof CLIMB_ROLES004)[number]

const CLIMB_ENEMIES004 = ['patrol', 'blocker', 'thrower', 'flyer'] as const

/** A platform; `y` is the height of its top, heights grow upwards. */
export interface Platform {
  id: number
  x: number
  /** Where it rests, and where it was a step ago. */
  baseX: number
  prevX: number
  y: number
  w: number
  type: Role
  amp: number
  /** It carries now. */
  active: boolean
  phase: number
  speed?: number
  dir?: number
  /** -1: spikes on the left, 1: on the right. */
  trapSide?: number
  breakAt?: number
  broken?: boolean
  warning?: boolean
}

export interface Enemy {
  id: number
  kind: (typeof CLIMB_ENEMIES004)[number]
  platformId: number
  x: number
  y: number
  dir: number
  t: number
  cooldown: number
}

export interface Light {
  id: number
  x: number
  y: number
  taken: boolean
}

interface Gust {
  id: number
  kind: 'gust'
  x: number
  y: number
  w: number
  t: number
}

interface FallingBlock {
  id: number
  kind: 'falling'
  x: number
  y: number
  baseY: number
  vy: number
  t: number
}

export interface Course {
  W: number
  params: CourseParams
  rng: () => number
  nextId: number
  platforms: Platform[]
  pickups: Light[]
  enemies: Enemy[]
  traps: (Gust | FallingBlock)[]
}

const climbInt004 = (rng: () => number, [from, to]: Range) => from + Math.floor(rng() * (to - from + 1))

/** By one throw of the dice, how likely each role is from the fifteenth platform on. */
const CHANCES: [Role, number][] = [
  ['stable', 0.25],
  ['wide', 0.38],
  ['moving', 0.52],
  ['crumble', 0.64],
  ['phase', 0.74],
  ['spring', 0.84],
  ['conveyor', 0.93],
  ['trap', 1],
]

/** First calm ground, then each kind once, then all of them mixed. */
function climbRole004(id: number, rng: () => number): Role {
  if (id <= 6) return id % 2 ? 'wide' : 'stable'
  if (id <= 14) return CLIMB_ROLES004[id - 7]
  const r = rng()
  return CHANCES.find(([, below]) => r < below)![0]
}

const start = (W: number): Platform => ({
  id: 0,
  type: 'wide',
  y: 0,
  w: 120,
  amp: 0,
  phase: 0,
  active: true,
  x: W / 2 - 60,
  baseX: W / 2 - 60,
  prevX: W / 2 - 60,
})

export const newCourse = (W: number, params: CourseParams, rng: () => number): Course => ({
  W,
  params,
  rng,
  nextId: 1,
  platforms: [start(W)],
  pickups: [],
  enemies: [],
  traps: [],
})

const side = (rng: () => number) => (rng() < 0.5 ? -1 : 1)

/** Adds the next platform and what belongs to it. The order of the draws makes the course. */
function addPlatform(course: Course): void {
  const { W, params, rng, platforms } = course
  const before = platforms[platforms.length - 1]
  const id = course.nextId++
  const type = climbRole004(id, rng)
  const dy = climbInt004(rng, params.gap)
  const w = climbInt004(rng, params.width) + (type === 'wide' ? 22 : 0)
  const amp = type === 'moving' ? climbInt004(rng, params.moveAmp) : 0
  const reach = Math.max(0, Math.min(params.maxDx, 0.92 * dy, 76 - before.amp - amp))
  const aside = before.baseX + before.w / 2 + (2 * rng() - 1) * reach
  const middle = clamp(aside, w / 2 + 10 + amp, W - w / 2 - 10 - amp)
  const y = before.y + dy
  const x = middle - w / 2
  const platform: Platform = {
    id,
    type,
    x,
    baseX: x,
    prevX: x,
    y,
    w,
    amp,
    active: true,
    phase: rng() * 2 * Math.PI,
  }
  if (type === 'moving') {
    const [slow, fast] = params.moveSpeed
    platform.speed = slow + rng() * (fast - slow)
  }
  if (type === 'conveyor') platform.dir = side(rng)
  if (type === 'trap') platform.trapSide = side(rng)
  platforms.push(platform)
  if (id % 3 === 0) course.pickups.push({ id, x: middle, y: y + 25, taken: false })
  if (id > 8 && id % params.enemyEvery === 0) {
    const kind = CLIMB_ENEMIES004[Math.floor(id / params.enemyEvery) % 4]
    const [dir, cooldown] = [side(rng), 1 + rng()]
    course.enemies.push({ id, kind, platformId: id, x: middle, y: y + 18, dir, t: 0, cooldown })
  }
  if (id > 8 && id % 11 === 0) {
    const at = clamp(middle + (rng() - 0.5) * 70, 20, W - 20)
    course.traps.push({ id, kind: 'gust', x: at, y: y + 34, w: 52, t: 0 })
  }
  if (id > 10 && id % 13 === 0) {
    const at = clamp(middle + (rng() - 0.5) * 80, 15, W - 15)
    const high = y + 180
    course.traps.push({ id, kind: 'falling', x: at, y: high, baseY: high, vy: 75 + rng() * 35, t: 0 })
  }
}

/** Builds on until the highest platform is at or above `height`. */
export function generate(course: Course, height: number): void {
  while (course.platforms[course.platforms.length - 1].y < height) addPlatform(course)
}
