import { clamp, lerp } from '../../core/numbers'
import { draw, ri, rnd } from '../../core/random'
import type { FallingItem } from '../falling'
import type { Side } from '../sides'

/** Places are shares of the canvas, times are seconds. */
export interface CatchItem extends FallingItem {
  kind: 'fruit' | 'gold' | 'bomb'
  /** In whose column it falls. */
  lane: Side
}

export interface CatchState {
  /** The middles of the baskets, and the points, by side. */
  bx: [number, number]
  score: [number, number]
  items: CatchItem[]
  t: number
  timeLeft: number
  /** Seconds until the next thing falls. */
  spawn: number
  speed: number
}

const ROUND = 45
/** How far the baskets reach in their columns, and what falls beside them. */
const COLUMNS = [
  [0.04, 0.46],
  [0.54, 0.96],
] as const
export const BASKET = 0.14
const REACH = 0.13 * 0.62

const GOLD = 0.09
const BOMB = 0.2
export const POINTS = { fruit: 1, gold: 3, bomb: -2 }

export const newCatch = (speed: number): CatchState => ({
  bx: [0.25, 0.75],
  score: [0, 0],
  items: [],
  t: 0,
  timeLeft: ROUND,
  spawn: 0,
  speed,
})

export function leadBasket({ bx }: CatchState, side: Side, x: number): void {
  const [left, right] = COLUMNS[side]
  bx[side] = clamp(x, left, right)
}

/** Who has a phone of their own leads the basket through its column with the whole width: `share` of it. */
export function placeInColumn(side: Side, share: number): number {
  const [left, right] = COLUMNS[side]
  return lerp(left, right, share)
}

/** The same the other way round: where in its column a place is. */
export function shareOfColumn(side: Side, place: number): number {
  const [left, right] = COLUMNS[side]
  return clamp((place - left) / (right - left), 0, 1)
}

/** The order of the draws is part of the game: the same seed brings the same harvest. */
function drop(s: CatchState, withBombs: boolean): CatchItem {
  const pace = s.speed * (1 + s.t / 40)
  s.spawn = rnd(0.5, 0.85) / pace
  const lane = ri(0, 1) as Side
  const roll = draw()
  const kind = roll < GOLD ? 'gold' : withBombs && roll < BOMB ? 'bomb' : 'fruit'
  const sub = ri(0, 2)
  const x = lane / 2 + rnd(0.05, 0.45)
  const vy = rnd(0.16, 0.24) * pace
  return { lane, kind, sub, x, y: -0.05, vy, rot: rnd(0, 6) }
}

const isCaught = ({ x, y, lane }: CatchItem, { bx }: CatchState) =>
  y > 0.86 && y < 0.96 && Math.abs(x - bx[lane]) < REACH

/** What falls falls on, and may be caught; answers what was. */
export function fallOn(s: CatchState, dt: number): CatchItem[] {
  for (const item of s.items) {
    item.y += item.vy * dt
    item.rot += 2 * dt
  }
  const caught = s.items.filter(item => isCaught(item, s))
  for (const { lane, kind } of caught) s.score[lane] = Math.max(0, s.score[lane] + POINTS[kind])
  s.items = s.items.filter(item => item.y < 1.05 && !caught.includes(item))
  return caught
}

/** Plays on by `dt` seconds and answers what was caught; the match is over when no time is left. */
export function playCatch(s: CatchState, dt: number, withBombs: boolean): CatchItem[] {
  s.t += dt
  s.timeLeft -= dt
  if (s.timeLeft <= 0) return []
  s.spawn -= dt
  if (s.spawn <= 0) s.items.push(drop(s, withBombs))
  return fallOn(s, dt)
}

/** Who has more; null when nobody has. */
export const catchWinner = ({ score: [a, b] }: CatchState): Side | null => (a === b ? null : a > b ? 0 : 1)
