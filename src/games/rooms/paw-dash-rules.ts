/*
 * Keeps the rules of the race: create sets the runners at the start, input takes jumps and
 * ducking, and tick moves time and runners on and names the winner. Obstacles have no state of
 * their own, since obstacleAt derives their place from index and time. Within a step the clock
 * moves first, then each runner moves, is tested against the obstacles and may cross the finish.
 */
import { clamp } from '../../core/numbers'
import { checkCount, copyOf, finish, type Kernel, playing, type RoomState, readAction } from './kernel'

export type ObstacleKind = 'log' | 'arch' | 'swing'

interface Track {
  name: { de: string; en: string }
  /** In metres, as players read it. */
  length: number
  color: string
  /**
   * Kept in rising order, because the hint for the buttons takes the first entry that is still
   * ahead. The index also serves as hitObstacle and shifts the rhythm of a swing.
   */
  obstacles: readonly (readonly [x: number, kind: ObstacleKind])[]
}

export const TRACKS: readonly Track[] = [
  {
    name: { de: 'Waldpostweg', en: 'Forest Post Trail' },
    length: 3000,
    color: '#91C6A2',
    obstacles: [
      [340, 'log'],
      [570, 'arch'],
      [830, 'swing'],
      [1110, 'log'],
      [1430, 'arch'],
      [1700, 'swing'],
      [2030, 'log'],
      [2360, 'arch'],
      [2670, 'swing'],
    ],
  },
  {
    name: { de: 'Muschelbucht', en: 'Seashell Bay' },
    length: 3200,
    color: '#91CDE0',
    obstacles: [
      [350, 'arch'],
      [650, 'swing'],
      [930, 'log'],
      [1220, 'arch'],
      [1500, 'log'],
      [1830, 'swing'],
      [2130, 'arch'],
      [2450, 'swing'],
      [2820, 'log'],
    ],
  },
  {
    name: { de: 'Sternensteg', en: 'Starlight Walk' },
    length: 3400,
    color: '#BBACD9',
    obstacles: [
      [360, 'swing'],
      [660, 'log'],
      [980, 'arch'],
      [1310, 'swing'],
      [1620, 'arch'],
      [1930, 'log'],
      [2290, 'swing'],
      [2620, 'log'],
      [2980, 'arch'],
    ],
  },
]

export interface Runner {
  x: number
  /** Height of the feet above the ground. */
  y: number
  vy: number
  /**
   * May be set in the air too, but makes the pet lower only while y is 0.
   */
  duck: boolean
  /** Seconds that it still stands after a hit. */
  penalty: number
  /**
   * A multiple of CHECKPOINT_EVERY that only grows; no blow throws the runner back behind it.
   */
  checkpoint: number
  hits: number
  /** When it crossed the finish. */
  finished: number | null
  /** The obstacle that caught it last and lets it pass now, or -1. */
  hitObstacle: number
}

export interface FlitzState extends RoomState {
  game: 'pfotenflitz'
  variant: number
  players: Runner[]
}

const SPEED = 155
const GRAVITY = 750
/**
 * With this gravity a jump lasts about 0.88 seconds, rises to nearly 73 metres and covers some
 * 136.
 */
const JUMP = 330
export const STANDSTILL = 1.2
const CHECKPOINT_EVERY = 700
export const TIME_LIMIT = 180
/**
 * At full speed a step covers at most 7.75 metres, far less than the 52 over which a pet and an
 * obstacle touch, so nobody skips through one.
 */
export const LONGEST_STEP = 0.05
/** Runners closer than this at the finish have run the same time. */
export const SAME_TIME = 0.035

function create(n: number, _seed: number, variant = 0): FlitzState {
  checkCount(n)
  const runner = (): Runner => ({
    x: 0,
    y: 0,
    vy: 0,
    duck: false,
    penalty: 0,
    checkpoint: 0,
    hits: 0,
    finished: null,
    hitObstacle: -1,
  })
  return {
    game: 'pfotenflitz',
    variant: variant % 3,
    players: Array.from({ length: n }, runner),
    time: 0,
    over: false,
    winner: null,
  }
}

function input(s: FlitzState, seat: number, action: unknown): boolean {
  const runner = playing(s, seat)
  if (!runner || runner.finished !== null) return false
  if (readAction(action, 'jump')) {
    // A ducking pet has to be let up before it can jump, so callers send the end of ducking first.
    if (runner.y > 0 || runner.penalty > 0 || runner.duck) return false
    runner.vy = JUMP
    return true
  }
  const down = readAction(action, 'duck', 'down')?.down
  if (typeof down !== 'boolean') return false
  runner.duck = down
  return true
}

/** Where an obstacle stands at this moment: its near end, its lower and its upper edge. */
export function obstacleAt([x, kind]: Track['obstacles'][number], index: number, time: number) {
  if (kind === 'log') return { x, bottom: 0, top: 30 }
  // Ducking is 22 high and fits below 29; a jump peaks under 92 and cannot clear it.
  if (kind === 'arch') return { x, bottom: 29, top: 92 }
  const bottom = 14 + 18 * Math.sin(2.8 * time + index)
  return { x: x + 32 * Math.sin(2 * time + index), bottom, top: bottom + 30 }
}

function collide(runner: Runner, track: Track, time: number): void {
  track.obstacles.forEach((obstacle, index) => {
    const { x, bottom, top } = obstacleAt(obstacle, index, time)
    if (runner.x + 14 < x || runner.x - 14 > x + 24 || index === runner.hitObstacle) return
    const height = runner.duck && runner.y === 0 ? 22 : 48
    if (runner.y >= top || runner.y + height <= bottom) return
    runner.hits++
    runner.penalty = STANDSTILL
    // The arch at 1430 would throw a runner back to 1365, but the checkpoint at 1400 holds it
    // there. That works because run raises the checkpoint before it calls collide.
    runner.x = Math.max(runner.checkpoint, x - 65)
    runner.y = 0
    runner.vy = 0
    runner.hitObstacle = index
  })
}

function run(runner: Runner, track: Track, time: number, dt: number): void {
  if (runner.finished !== null) return
  if (runner.penalty > 0) {
    runner.penalty = Math.max(0, runner.penalty - dt)
    return
  }
  const before = runner.x
  runner.x += SPEED * dt
  runner.vy -= GRAVITY * dt
  runner.y = Math.max(0, runner.y + runner.vy * dt)
  if (runner.y === 0) runner.vy = 0
  runner.checkpoint = Math.max(runner.checkpoint, Math.floor(runner.x / CHECKPOINT_EVERY) * CHECKPOINT_EVERY)
  collide(runner, track, time)
  // A swing reaches at most 32 + 24 + 14 = 70 metres past its base, so at 80 it can no longer
  // catch the same runner again.
  if (runner.hitObstacle >= 0 && runner.x > track.obstacles[runner.hitObstacle][0] + 80) {
    runner.hitObstacle = -1
  }
  if (runner.x >= track.length) {
    runner.x = track.length
    // Counts from the start of the step: with 4 metres left, 4 / 155 adds 0.026 seconds, so the
    // step's length does not blur close finishes.
    runner.finished = time - dt + (track.length - before) / SPEED
  }
}

function tick(s: FlitzState, dt: number): void {
  if (s.over) return
  const passed = clamp(dt, 0, LONGEST_STEP)
  s.time += passed
  for (const runner of s.players) run(runner, TRACKS[s.variant], s.time, passed)
  if (s.time < TIME_LIMIT && s.players.some(({ finished }) => finished === null)) return
  const times = s.players.map(({ finished }) => finished ?? Number.POSITIVE_INFINITY)
  const best = Math.min(...times)
  // If nobody finishes, Infinity minus Infinity is NaN, the list stays empty and the race has no
  // winner. Two runners within SAME_TIME also give null.
  const first = times.flatMap((time, seat) => (time - best < SAME_TIME ? seat : []))
  finish(s, first.length === 1 ? first[0] : null)
}

/** Pets run the same course side by side; the fastest at the finish wins. */
export const pfotenflitz: Kernel<FlitzState> = {
  create,
  input,
  tick,
  project: copyOf,
  score: (s, seat) => Math.max(1, Math.round(s.players[seat].x / 130) - s.players[seat].hits),
}
