import { clamp, own } from '../core/numbers'
import {
  type BombPlayer,
  type BombState,
  blast,
  bombengarten,
  CUSHION,
  cell,
  FLOOR,
  isClosed,
  type Place,
} from './rooms/bomb-garden-rules'
import { DIR, nextSeed, type RoomAction } from './rooms/kernel'
import { type FlitzState, obstacleAt, pfotenflitz, type Runner, TRACKS } from './rooms/paw-dash-rules'
import { type PongState, petpong } from './rooms/pong-rules'

interface Profile {
  /** Seconds of play between two decisions. */
  reaction: number
  /** How fast the paddle follows, in field heights a second. */
  paddle: number
  /** How often a ball is missed, an obstacle overlooked or a worse way taken. */
  error: number
  /** How far off the ball's place it aims at most. */
  aim: number
}

export const BOT_PROFILES: Readonly<Record<string, Profile>> = Object.freeze({
  easy: { reaction: 0.24, paddle: 0.65, error: 0.26, aim: 0.1 },
  standard: { reaction: 0.14, paddle: 1, error: 0.13, aim: 0.055 },
  hard: { reaction: 0.08, paddle: 1.4, error: 0.045, aim: 0.022 },
})

type BotState = PongState | FlitzState | BombState
export type BotGame = BotState['game']

export const AI_IDS043: readonly BotGame[] = ['petpong', 'pfotenflitz', 'bombengarten']

/** A paddle this far from the ball just fails to touch it. */
const NEAR_MISS = 0.17

export const isBotGame = (id: unknown): id is BotGame => (AI_IDS043 as readonly unknown[]).includes(id)

/** A cell the pet could walk to: how many steps away, and the first of them. */
interface Reached {
  at: Place
  depth: number
  dir: number
}

/** A cell burns from one moment to another. */
type Burning = [from: number, to: number]

/**
 * Plays seat 1 against the player of seat 0. It sees what a person would see and acts through the same rules, and
 * it repeats itself exactly for the same seed and the same moments.
 */
export class BotController {
  readonly id: BotGame
  readonly seat = 1
  readonly profile: Profile
  seed: number
  /** The time of its next decision. */
  nextAt = 0
  /** How far off the coming ball it aims. */
  offset: number | null = null
  /** What it means to do about the next obstacle. */
  plan: { obstacle: number; miss: boolean; early: number } | null = null
  /** The cell its pet is walking into. */
  moveCell: Place | null = null
  /** Until then it keeps away from its own bomb. */
  escapeUntil = 0

  constructor(id: string, difficulty: string, seed: number, seat = 1) {
    if (!isBotGame(id) || seat !== 1) throw new Error('AI043_OWNER')
    this.id = id
    this.profile = own(BOT_PROFILES, difficulty) ?? BOT_PROFILES.standard
    this.seed = seed >>> 0 || 1
  }

  random(): number {
    this.seed = nextSeed(this.seed)
    return this.seed / 4294967296
  }

  /** Acts before the rules move on, and answers what they accepted. */
  step(s: BotState | null | undefined): RoomAction[] {
    if (!s || s.game !== this.id || s.over) return []
    const done = s.game === 'bombengarten' ? this.stopWalking(s) : []
    if (s.time + 1e-9 < this.nextAt) return done
    this.nextAt = s.time + this.profile.reaction
    for (const action of this.decide(s)) {
      if (!this.submit(s, action)) continue
      done.push(action)
      if (s.game === 'bombengarten' && action.kind === 'move') {
        const { x, y } = s.players[this.seat]
        this.moveCell = action.dir < 0 ? null : [x + DIR[action.dir][0], y + DIR[action.dir][1]]
      }
    }
    return done
  }

  decide(s: BotState): RoomAction[] {
    if (s.game === 'petpong') return this.pong(s)
    return s.game === 'pfotenflitz' ? this.race(s) : this.bomb(s)
  }

  submit(s: BotState, action: RoomAction): boolean {
    if (s.game === 'petpong') return petpong.input(s, this.seat, action)
    return s.game === 'pfotenflitz'
      ? pfotenflitz.input(s, this.seat, action)
      : bombengarten.input(s, this.seat, action)
  }

  pong({ ball, players, serve }: PongState): RoomAction[] {
    const { aim, error, paddle, reaction } = this.profile
    let target = 0.5
    if (serve <= 0 && ball.vx > 0) {
      const height = heightAtPaddle(ball)
      if (this.offset === null) {
        this.offset = (this.random() * 2 - 1) * aim
        // It is quick enough for every ball: without slips nobody could ever score
        if (this.random() < error) this.offset = height > 0.5 ? -NEAR_MISS : NEAR_MISS
      }
      target = clamp(height + this.offset, 0.12, 0.88)
    } else if (serve <= 0) this.offset = null
    const { y } = players[this.seat]
    const most = paddle * reaction
    return [{ kind: 'paddle', y: clamp(y + clamp(target - y, -most, most), 0.12, 0.88) }]
  }

  race({ players, time, variant }: FlitzState): RoomAction[] {
    const runner = players[this.seat]
    if (runner.finished !== null || runner.penalty > 0) return standUp(runner)
    const { obstacles } = TRACKS[variant]
    const next = obstacles.findIndex(([x], index) => x + 60 >= runner.x && index !== runner.hitObstacle)
    if (next < 0) return standUp(runner)
    const distance = obstacleAt(obstacles[next], next, time).x - runner.x
    if (this.plan?.obstacle !== next) {
      if (distance > 170) return standUp(runner)
      const miss = this.random() < this.profile.error
      this.plan = { obstacle: next, miss, early: (this.random() - 0.5) * this.profile.reaction * 155 }
    }
    if (this.plan.miss) return standUp(runner)
    if (obstacles[next][1] === 'arch') return [{ kind: 'duck', down: distance > -55 && distance < 98 }]
    const jumps = distance > 10 && distance < 78 + this.plan.early && runner.y === 0
    return jumps ? [...standUp(runner), { kind: 'jump' }] : standUp(runner)
  }

  bomb(s: BombState): RoomAction[] {
    const pet = s.players[this.seat]
    if (!pet.alive) return []
    const garden = this.foresee(s)
    const reached = garden.search(pet)
    const go = (dir: number): RoomAction[] => [{ kind: 'move', dir }]

    if (this.escapeUntil > s.time) {
      const left = this.escapeUntil - s.time
      if (garden.isSafe(pet.x, pet.y, s.time, left)) return go(-1)
      const shelter = reached.find(to => garden.isSafeToStay(to, Math.max(0.3, left)))
      if (shelter) return go(shelter.dir)
    }
    if (garden.burns(pet.x, pet.y, s.time, 1.35)) {
      const shelter = reached.find(to => garden.isSafeToStay(to, 1.1)) ?? reached[0]
      return go(shelter?.dir ?? -1)
    }
    const exit = this.exitFromBomb(s)
    if (exit) {
      this.escapeUntil = s.time + 2.7
      return [{ kind: 'bomb' }, { kind: 'move', dir: exit.dir }]
    }
    return go(this.roam(s, garden, reached))
  }

  foresee = (s: BombState) => new Garden(s, Math.max(0.14, this.profile.reaction))

  /** Its pet walks one cell a decision. */
  stopWalking(s: BombState): RoomAction[] {
    const { x, y } = s.players[this.seat]
    if (this.moveCell?.[0] !== x || this.moveCell[1] !== y) return []
    this.moveCell = null
    const stop: RoomAction = { kind: 'move', dir: -1 }
    return this.submit(s, stop) ? [stop] : []
  }

  /** The way out, when a bomb here would be of use and there is one. */
  exitFromBomb(s: BombState): Reached | undefined {
    const pet = s.players[this.seat]
    const rival = s.players[0]
    const hit = blast(s.board, pet)
    const isHit = ([x, y]: Place) => hit.some(at => at[0] === x && at[1] === y)
    const useful =
      hit.some(([x, y]) => s.board[cell(x, y)] === CUSHION) || (rival.alive && isHit([rival.x, rival.y]))
    const laid = s.bombs.filter(({ owner }) => owner === this.seat).length
    if (!useful || laid >= pet.capacity) return
    const garden = this.foresee(s)
    if (garden.hasBomb(pet.x, pet.y)) return
    for (const [x, y] of hit) garden.ignite(x, y, [s.time + 1.9, s.time + 2.65])
    return garden.search(pet).find(to => !isHit(to.at) && garden.isSafeToStay(to, 2.1))
  }

  /** Towards cushions, power-ups and the rival, now and then a little astray. */
  roam(s: BombState, garden: Garden, reached: Reached[]): number {
    const rival = s.players[0]
    const worth = ({ at: [x, y], depth }: Reached) => {
      const cushioned = DIR.some(([dx, dy]) => s.board[cell(x + dx, y + dy)] === CUSHION)
      const distance = Math.abs(x - rival.x) + Math.abs(y - rival.y)
      const found = s.powerups.some(powerup => powerup.x === x && powerup.y === y)
      return depth + (cushioned ? 0 : 4) + 0.12 * distance - (found ? 10 : 0)
    }
    const ways = reached
      .filter(to => garden.isSafeToStay(to, 1))
      .map(to => ({ to, worth: worth(to) }))
      .sort((a, b) => a.worth - b.worth)
    let chosen = 0
    if (ways.length >= 2 && this.random() < this.profile.error) {
      chosen = Math.min(ways.length - 1, 1 + Math.floor(this.random() * 2))
    }
    return ways[chosen]?.to.dir ?? -1
  }
}

const standUp = ({ duck }: Runner): RoomAction[] => (duck ? [{ kind: 'duck', down: false }] : [])

/** Where the ball will meet the right paddle, after all its bounces off the walls. */
function heightAtPaddle({ x, y, vx, vy, r }: PongState['ball']): number {
  const span = 1 - 2 * r
  const way = y - r + vy * Math.max(0, (0.915 - x) / vx)
  const folded = ((way % (2 * span)) + 2 * span) % (2 * span)
  return (folded > span ? 2 * span - folded : folded) + r
}

/** The garden as far as it can be foreseen: what will burn when, and where a pet can still go. */
class Garden {
  readonly s: BombState
  readonly stepTime: number
  readonly burning = new Map<number, Burning[]>()

  constructor(s: BombState, stepTime: number) {
    this.s = s
    this.stepTime = stepTime
    for (const { hit, at } of this.bursts()) {
      for (const [x, y] of hit) this.ignite(x, y, [at - 0.08, at + 0.6])
    }
    for (const { x, y, until } of s.flames) this.ignite(x, y, [s.time - 0.1, until + 0.08])
  }

  /** A bomb within another's reach bursts with it. */
  bursts() {
    const bursts = this.s.bombs.map(bomb => ({ bomb, hit: blast(this.s.board, bomb), at: bomb.at }))
    for (const _round of bursts) {
      for (const first of bursts) {
        for (const other of bursts) {
          const reached = first.hit.some(([x, y]) => x === other.bomb.x && y === other.bomb.y)
          if (reached) other.at = Math.min(other.at, first.at)
        }
      }
    }
    return bursts
  }

  ignite(x: number, y: number, burning: Burning): void {
    const there = this.burning.get(cell(x, y))
    if (there) there.push(burning)
    else this.burning.set(cell(x, y), [burning])
  }

  hasBomb = (x: number, y: number) => this.s.bombs.some(bomb => bomb.x === x && bomb.y === y)

  burns(x: number, y: number, from: number, seconds: number): boolean {
    const there = this.burning.get(cell(x, y)) ?? []
    return there.some(([start, end]) => start <= from + seconds && end >= from)
  }

  isSafe(x: number, y: number, from: number, seconds: number): boolean {
    const free = this.s.board[cell(x, y)] === FLOOR && !isClosed(x, y, this.s.ring)
    return free && !this.burns(x, y, from, seconds)
  }

  isSafeToStay({ at: [x, y], depth }: Reached, seconds: number): boolean {
    return this.isSafe(x, y, this.s.time + depth * this.stepTime, seconds)
  }

  /** All cells within nine safe steps, the nearest first. */
  search(pet: BombPlayer): Reached[] {
    const found: Reached[] = [{ at: [pet.x, pet.y], depth: 0, dir: -1 }]
    const seen = new Set([cell(pet.x, pet.y)])
    for (const { at, depth, dir } of found) {
      if (depth === 9) break
      DIR.forEach(([dx, dy], way) => {
        const x = at[0] + dx
        const y = at[1] + dy
        const to = { at: [x, y] as const, depth: depth + 1, dir: depth ? dir : way }
        if (seen.has(cell(x, y)) || this.hasBomb(x, y) || !this.isSafeToStay(to, 0.3)) return
        seen.add(cell(x, y))
        found.push(to)
      })
    }
    return found.slice(1)
  }
}

const PLAYER_FACTS: Record<BotGame, readonly string[]> = {
  petpong: ['score'],
  pfotenflitz: ['x', 'hits', 'finished'],
  bombengarten: ['alive'],
}

/** How a match against the computer ended, in few words, for whoever books its reward. */
export function captureBotFacts(id: string, s: BotState | null | undefined) {
  if (!isBotGame(id) || s?.players?.length !== 2) throw new Error('AI043_RESULT_GAME')
  const { time, over, winner, players } = s
  const facts = players.map(player =>
    Object.fromEntries(Object.entries(player).filter(([key]) => PLAYER_FACTS[id].includes(key))),
  )
  return { variant: 'variant' in s ? s.variant : 0, time, over, winner, players: facts }
}
