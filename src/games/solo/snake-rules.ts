import { clamp, own } from '../../core/numbers'
import {
  copyOf,
  DIR,
  finish,
  isWholeWithin,
  type Kernel,
  nextSeed,
  type RoomState,
  readAction,
} from '../rooms/kernel'

export type Cell = [x: number, y: number]

const FRUITS = ['apple', 'strawberry', 'melon'] as const
export type Fruit = (typeof FRUITS)[number]

/** The first coin comes after two fruits, each further one after four more; it lies there for eight seconds. */
export const GOLD = { first: 2, every: 4, duration: 8, coins: 5 } as const

export interface SnakeState extends RoomState {
  game: 'pfotenschlange'
  /** Time stands still until the player steers. */
  started: boolean
  /** The snake's cells, head first. */
  body: Cell[]
  dir: number
  /** The turn to take at the next step. */
  pending: number | null
  food: Cell | null
  foodKind: Fruit | null
  score: number
  goldCount: number
  bonus: { cell: Cell; until: number } | null
  /** The score at which the next gold coin may appear. */
  nextGold: number
  pickupSerial: number
  lastPickup: { id: number; kind: Fruit | 'gold'; cell: Cell; at: number } | null
  /** Seconds gathered towards the next step. */
  acc: number
  /** Steps a second, before fruits make it faster. */
  rate: number
  seed: number
}

/** Hears of the body as it was before each step. */
type OnStep = (before: Cell[]) => void

const SIDE = 20
const RATES: Record<string, number> = { easy: 5, standard: 7, hard: 9 }
const TOP_RATE = 13

const same = (a: Cell | null | undefined, b: Cell) => a?.[0] === b[0] && a[1] === b[1]

function freeCells(s: SnakeState): Cell[] {
  const taken = new Set(s.body.map(([x, y]) => y * SIDE + x))
  const free: Cell[] = []
  for (let i = 0; i < SIDE * SIDE; i++) if (!taken.has(i)) free.push([i % SIDE, Math.floor(i / SIDE)])
  return free
}

function pickCell(s: SnakeState, cells: Cell[]): Cell {
  s.seed = nextSeed(s.seed)
  return cells[Math.floor((s.seed / 4294967296) * cells.length)]
}

function placeFruit(s: SnakeState): void {
  let free = freeCells(s)
  if (!free.length) {
    s.food = null
    s.bonus = null
    finish(s, 0)
    return
  }
  if (free.length === 1) s.bonus = null
  free = free.filter(cell => !same(s.bonus?.cell, cell))
  s.food = pickCell(s, free)
  const kind = FRUITS[(s.seed >>> 16) % 3]
  // Never the same fruit twice in a row
  s.foodKind = kind === s.foodKind ? FRUITS[(FRUITS.indexOf(kind) + 1) % 3] : kind
}

function offerGold(s: SnakeState): void {
  if (s.over || s.bonus || s.score < s.nextGold) return
  const free = freeCells(s).filter(cell => !same(s.food, cell))
  if (!free.length) return
  const [headX, headY] = s.body[0]
  const near = free.filter(([x, y]) => {
    const distance = Math.abs(x - headX) + Math.abs(y - headY)
    return distance >= 5 && distance <= 14
  })
  s.bonus = { cell: pickCell(s, near.length ? near : free), until: s.time + GOLD.duration }
  s.nextGold = s.score + GOLD.every
}

function pickUp(s: SnakeState, kind: Fruit | 'gold', [x, y]: Cell): void {
  s.pickupSerial++
  s.lastPickup = { id: s.pickupSerial, kind, cell: [x, y], at: s.time }
}

function step(s: SnakeState): void {
  s.dir = s.pending ?? s.dir
  s.pending = null
  const head: Cell = [s.body[0][0] + DIR[s.dir][0], s.body[0][1] + DIR[s.dir][1]]
  const eats = same(s.food, head)
  const takesGold = s.bonus !== null && s.time < s.bonus.until && same(s.bonus.cell, head)
  // The tail leaves its cell in this very step, unless the snake grows
  const solid = eats ? s.body : s.body.slice(0, -1)
  const inside = head.every(at => at >= 0 && at < SIDE)
  if (!inside || solid.some(cell => same(cell, head))) {
    finish(s, null)
    return
  }
  s.body.unshift(head)
  if (eats) {
    pickUp(s, s.foodKind!, head)
    s.score++
    placeFruit(s)
  } else s.body.pop()
  if (takesGold) {
    s.goldCount++
    pickUp(s, 'gold', head)
    s.bonus = null
  }
  offerGold(s)
}

function create(_n: number, seed: number, _variant?: number, mode = 'standard'): SnakeState {
  const s: SnakeState = {
    game: 'pfotenschlange',
    started: false,
    body: [
      [9, 10],
      [8, 10],
      [7, 10],
    ],
    dir: 1,
    pending: null,
    food: null,
    foodKind: null,
    score: 0,
    goldCount: 0,
    bonus: null,
    nextGold: GOLD.first,
    pickupSerial: 0,
    lastPickup: null,
    time: 0,
    acc: 0,
    rate: own(RATES, mode) ?? RATES.standard,
    seed: seed >>> 0,
    over: false,
    winner: null,
  }
  placeFruit(s)
  return s
}

function input(s: SnakeState, _seat: number, action: unknown): boolean {
  const dir = readAction(action, 'move', 'dir')?.dir
  if (s.over || s.pending !== null || !isWholeWithin(dir, 0, 3) || dir === (s.dir + 2) % 4) return false
  s.pending = dir
  s.started = true
  return true
}

function tick(s: SnakeState, dt: number, onStep?: OnStep): void {
  if (s.over || !s.started) return
  s.time += dt
  if (s.bonus && s.time >= s.bonus.until) s.bonus = null
  offerGold(s)
  s.acc += clamp(dt, 0, 0.2)
  const stepTime = 1 / Math.min(TOP_RATE, s.rate + s.score * 0.1)
  while (s.acc >= stepTime && !s.over) {
    s.acc -= stepTime
    onStep?.(copyOf(s.body))
    step(s)
  }
}

/** One snake, one garden: it grows with every fruit until it bites the border or itself. */
export const pfotenschlange = {
  FRUITS,
  GOLD,
  create,
  input,
  tick,
  project: copyOf<SnakeState>,
  score: (s: SnakeState) => s.score * 3,
} satisfies Kernel<SnakeState> & Record<string, unknown>
