import { mulberry32 } from '../../core/seeded'
import type { Side } from '../sides'

/** The one who is thrown. Places are shares of the canvas, speeds are shares in a second. */
export interface Flyer {
  x: number
  y: number
  vx: number
  vy: number
  /** How near it has come to the target. */
  md: number
  t: number
}

/** Where a finger has come down, and where it is. */
export interface Aim {
  x0: number
  y0: number
  x: number
  y: number
}

/** Three throws of one player. */
export interface Turn {
  tx: number
  ty: number
  wind: number
  left: number
  sum: number
  dists: number[]
  ball: Flyer | null
  aim: Aim | null
}

export interface Booth {
  /** Target and wind are the same for both. */
  seed: number
  player: Side
  /** What each has reached; null before. */
  res: [Result | null, Result | null]
  /** `pass`: the other one is next. */
  phase: 'play' | 'pass'
  r: Turn
}

type Result = Pick<Turn, 'sum' | 'dists'>

/** Where throws begin, how things fall, what a drag is worth, and what counts as a hit. */
export const [LX, LY, G, SCALE, R] = [0.13, 0.84, 1, 1.8, 0.06]
export const THROWS = 3
/** Nobody throws so gently on purpose. */
const GENTLEST = 0.03
const LONGEST = 6

export function newTurn(seed: number): Turn {
  const next = mulberry32(seed)
  const tx = 0.5 + 0.38 * next()
  const ty = 0.16 + 0.34 * next()
  const wind = 0.3 * (2 * next() - 1)
  return { tx, ty, wind, left: THROWS, sum: 0, dists: [], ball: null, aim: null }
}

export const newBooth = (seed: number): Booth => ({
  seed,
  player: 0,
  res: [null, null],
  phase: 'play',
  r: newTurn(seed),
})

export const launch = ({ x0, y0, x, y }: Aim): Flyer => ({
  x: LX,
  y: LY,
  vx: (x - x0) * SCALE,
  vy: (y - y0) * SCALE,
  md: 9,
  t: 0,
})

/** The finger lets go: the throw begins, unless it was only a tap. */
export function release(r: Turn): boolean {
  const flyer = r.aim && launch(r.aim)
  r.aim = null
  if (!flyer || (Math.abs(flyer.vx) < GENTLEST && Math.abs(flyer.vy) < GENTLEST)) return false
  r.ball = flyer
  return true
}

export function fly(flyer: Flyer, { wind, tx, ty }: Turn, dt: number): void {
  flyer.t += dt
  flyer.vy += G * dt
  flyer.vx += wind * dt
  flyer.x += flyer.vx * dt
  flyer.y += flyer.vy * dt
  flyer.md = Math.min(flyer.md, Math.hypot(flyer.x - tx, flyer.y - ty))
}

/** Flies on, and answers how near the throw came once it is over. */
export function playTurn(r: Turn, dt: number): number | null {
  const { ball } = r
  if (!ball) return null
  fly(ball, r, dt)
  const { x, y, t, md } = ball
  if (y <= 1.03 && x >= -0.12 && x <= 1.12 && t <= LONGEST) return null
  r.dists.push(md)
  r.sum += md
  r.left--
  r.ball = null
  return md
}

/** The throws of a side that are over. */
export const throwsOf = ({ res, player, r }: Booth, side: Side): readonly number[] =>
  res[side]?.dists ?? (side === player ? r.dists : [])

/** The one whose throws came nearer; null when nobody's did, or somebody has not thrown. */
export function boothWinner({ res: [a, b] }: Booth): Side | null {
  return !a || !b || a.sum === b.sum ? null : a.sum < b.sum ? 0 : 1
}
