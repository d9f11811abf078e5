import { clamp } from '../../core/numbers'
import {
  checkCount,
  copyOf,
  DIR,
  finish,
  isWholeWithin,
  type Kernel,
  playing,
  type RoomState,
  readAction,
  rng,
} from './kernel'

export const WIDTH = 13
export const HEIGHT = 11
export const FLOOR = 0
export const CUSHION = 1
export const WALL = 2

export type Place = readonly [x: number, y: number]

export interface BombPlayer {
  x: number
  y: number
  alive: boolean
  /** The way the pet keeps walking, -1 when it stands. */
  dir: number
  /** The time from which it may take its next step. */
  nextMove: number
  /** How many cells its bombs reach each way. */
  range: number
  /** How many of its bombs may lie at once. */
  capacity: number
}

export interface Bomb {
  id: number
  x: number
  y: number
  owner: number
  range: number
  /** The time it bursts. */
  at: number
}

export interface BombState extends RoomState {
  game: 'bombengarten'
  variant: number
  /** Cells row by row: floor, cushion or wall. */
  board: number[]
  players: BombPlayer[]
  bombs: Bomb[]
  flames: { x: number; y: number; until: number }[]
  powerups: { x: number; y: number; kind: 'range' | 'capacity' }[]
  nextId: number
  /** How many rings of cells the garden has shrunk by. */
  ring: number
  seed: number
}

export const FUSE = 2
/** From then on the garden shrinks. */
export const SHRINKS_FROM = 120
const FLAME_LIFE = 0.55
const STEP_TIME = 0.14
const MOST = { range: 5, capacity: 3 }
/** How much of the forest, the beach and the star garden is cushioned. */
const DENSITY = [0.62, 0.72, 0.54]
const CORNERS = [
  [1, 1],
  [11, 9],
  [11, 1],
  [1, 9],
]

export const cell = (x: number, y: number) => y * WIDTH + x

/** Whether a cell lies in the part of the garden that `ring` rings of walls have taken. */
export const isClosed = (x: number, y: number, ring: number) =>
  x <= ring || x >= 12 - ring || y <= ring || y >= 10 - ring

function grow(seed: number, density: number): number[] {
  const next = rng(seed)
  const isCorner = (x: number, y: number) =>
    CORNERS.some(([cx, cy]) => Math.abs(x - cx) + Math.abs(y - cy) <= 1)
  const board: number[] = []
  for (let y = 0; y < HEIGHT; y++) {
    for (let x = 0; x < WIDTH; x++) {
      if (isClosed(x, y, 0) || (x % 2 === 0 && y % 2 === 0)) board.push(WALL)
      else if (isCorner(x, y)) board.push(FLOOR)
      else board.push(next() < density ? CUSHION : FLOOR)
    }
  }
  return board
}

function create(n: number, seed: number, given = 0): BombState {
  checkCount(n)
  const variant = given % 3
  return {
    game: 'bombengarten',
    variant,
    board: grow(seed, DENSITY[variant]),
    players: CORNERS.slice(0, n).map(([x, y]) => ({
      x,
      y,
      alive: true,
      dir: -1,
      nextMove: 0,
      range: 2,
      capacity: 1,
    })),
    bombs: [],
    flames: [],
    powerups: [],
    time: 0,
    nextId: 0,
    ring: 0,
    over: false,
    winner: null,
    seed: seed >>> 0,
  }
}

function layBomb(s: BombState, owner: number): boolean {
  const { x, y, range, capacity } = s.players[owner]
  const full = s.bombs.filter(bomb => bomb.owner === owner).length >= capacity
  if (full || s.bombs.some(bomb => bomb.x === x && bomb.y === y)) return false
  s.nextId++
  s.bombs.push({ id: s.nextId, x, y, owner, range, at: s.time + FUSE })
  return true
}

function input(s: BombState, seat: number, action: unknown): boolean {
  const player = playing(s, seat)
  if (!player?.alive) return false
  if (readAction(action, 'bomb')) return layBomb(s, seat)
  const dir = readAction(action, 'move', 'dir')?.dir
  if (!isWholeWithin(dir, -1, 3)) return false
  player.dir = dir
  return true
}

function take(s: BombState, player: BombPlayer): void {
  const index = s.powerups.findIndex(({ x, y }) => x === player.x && y === player.y)
  if (index < 0) return
  const [{ kind }] = s.powerups.splice(index, 1)
  player[kind] = Math.min(MOST[kind], player[kind] + 1)
}

function walk(s: BombState, player: BombPlayer): void {
  if (!player.alive || player.dir === -1 || s.time < player.nextMove) return
  player.nextMove = s.time + STEP_TIME
  const x = player.x + DIR[player.dir][0]
  const y = player.y + DIR[player.dir][1]
  if (s.board[cell(x, y)] !== FLOOR || s.bombs.some(bomb => bomb.x === x && bomb.y === y)) return
  player.x = x
  player.y = y
  take(s, player)
}

/** What a broken cushion leaves behind hangs on the cell, the bomb and the seed alone. */
function dropPowerup(s: BombState, x: number, y: number, bomb: Bomb): void {
  const roll = ((x * 73 + y * 109 + bomb.id * 31 + s.seed) % 4294967296) % 6
  if (roll < 2) s.powerups.push({ x, y, kind: roll === 0 ? 'range' : 'capacity' })
}

/** The cells a bomb would reach, its own first. Walls stop it; the first cushion of each way is its last cell. */
export function blast(board: readonly number[], bomb: { x: number; y: number; range: number }): Place[] {
  const hit: Place[] = [[bomb.x, bomb.y]]
  for (const [dx, dy] of DIR) {
    for (let i = 1; i <= bomb.range; i++) {
      const x = bomb.x + dx * i
      const y = bomb.y + dy * i
      // The border is wall all round, so no blast leaves the board
      if (board[cell(x, y)] === WALL) break
      hit.push([x, y])
      if (board[cell(x, y)] === CUSHION) break
    }
  }
  return hit
}

function explode(s: BombState, bomb: Bomb): void {
  const index = s.bombs.indexOf(bomb)
  if (index < 0) return
  s.bombs.splice(index, 1)
  const hit = blast(s.board, bomb)
  for (const [x, y] of hit) {
    if (s.board[cell(x, y)] !== CUSHION) continue
    s.board[cell(x, y)] = FLOOR
    dropPowerup(s, x, y, bomb)
  }
  for (const [x, y] of hit) {
    s.flames.push({ x, y, until: s.time + FLAME_LIFE })
    for (const other of s.bombs.filter(other => other.x === x && other.y === y)) explode(s, other)
  }
}

/** From two minutes on, walls close in from the edge, one ring every six seconds. */
function shrink(s: BombState): void {
  const ring = s.time < SHRINKS_FROM ? 0 : Math.min(5, 1 + Math.floor((s.time - SHRINKS_FROM) / 6))
  if (ring <= s.ring) return
  s.ring = ring
  for (let y = 1; y < HEIGHT - 1; y++) {
    for (let x = 1; x < WIDTH - 1; x++) if (isClosed(x, y, ring)) s.board[cell(x, y)] = WALL
  }
}

function tick(s: BombState, dt: number): void {
  if (s.over) return
  s.time += clamp(dt, 0, 0.1)
  s.flames = s.flames.filter(flame => flame.until > s.time)
  for (const player of s.players) walk(s, player)
  for (const bomb of s.bombs.filter(bomb => bomb.at <= s.time)) explode(s, bomb)
  shrink(s)
  for (const player of s.players) {
    const { x, y } = player
    const caught = s.board[cell(x, y)] === WALL || s.flames.some(flame => flame.x === x && flame.y === y)
    if (caught) player.alive = false
  }
  const left = s.players.flatMap((player, seat) => (player.alive ? seat : []))
  if (left.length <= 1) finish(s, left[0] ?? null)
}

/** Pets lay plush bombs between cushions; the last one standing wins. */
export const bombengarten: Kernel<BombState> & { explode: typeof explode } = {
  create,
  input,
  tick,
  explode,
  project: copyOf,
  score: (s, seat) => Math.min(35, Math.floor(s.time / 6) + (s.winner === seat ? 10 : 2)),
}
