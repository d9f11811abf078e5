import { clamp } from '../../core/numbers'
import { draw, ri, rnd } from '../../core/random'
import type { FallingItem } from '../falling'
import { gameChanceKind } from '../rewards'
import type { Side } from '../sides'

/** x is a share of the canvas, y of the zone in which something falls. Times are seconds. */
export interface HarvestItem extends FallingItem {
  zone: Side
}

export interface HarvestState {
  /** The middles of the baskets, by side. */
  bx: [number, number]
  items: HarvestItem[]
  t: number
  timeLeft: number
  /** Shared, like everything else. */
  lives: number
  spawn: number
  speed: number
  /** Good catches in a row. */
  combo: number
}

const ROUND = 60
const [LEFT, RIGHT] = [0.08, 0.92]
export const BASKET = 0.16
const REACH = 0.62 * BASKET

/** In the easy game there is one heart more. */
export const newHarvest = (difficulty: string, speed: number): HarvestState => ({
  bx: [0.5, 0.5],
  items: [],
  t: 0,
  timeLeft: ROUND,
  spawn: 0,
  combo: 0,
  speed,
  lives: difficulty === 'easy' ? 4 : 3,
})

export function leadHarvester({ bx }: HarvestState, side: Side, x: number): void {
  bx[side] = clamp(x, LEFT, RIGHT)
}

/** The order of the draws is part of the game: the same seed brings the same harvest. */
function drop(state: HarvestState, difficulty: string): HarvestItem {
  const pace = state.speed * (1 + state.t / 45)
  state.spawn = rnd(0.55, 0.95) / (pace * 0.9)
  const kind = gameChanceKind(difficulty, draw())
  const sub = ri(0, 2)
  const x = rnd(LEFT, RIGHT)
  const vy = rnd(0.16, 0.24) * pace
  const rot = rnd(0, 6)
  return { kind, sub, x, y: -0.05, vy, rot, zone: ri(0, 1) as Side }
}

/** Hears of every catch: its points, or 0 for one that cost a heart. */
type HarvestEar = (item: HarvestItem, points: number) => void

const isBad = ({ kind }: HarvestItem) => kind === 'sock' || kind === 'bomb'

/** The points of a catch that has just been counted; 0 when it cost a heart. */
export function worthOf({ combo }: HarvestState, item: HarvestItem): number {
  if (isBad(item)) return 0
  if (item.kind === 'gold') return 5
  // What fell past in the same moment has ended the row
  return combo && combo % 5 === 0 ? 3 : 1
}

function caught(state: HarvestState, item: HarvestItem): number {
  if (isBad(item)) {
    state.combo = 0
    state.lives--
  } else state.combo++
  return worthOf(state, item)
}

/** Lets one thing fall on; false when it is gone. */
function fall(state: HarvestState, item: HarvestItem, dt: number, ear: HarvestEar): boolean {
  item.y += item.vy * dt
  item.rot += 2 * dt
  if (item.y > 0.86 && item.y < 0.95 && Math.abs(item.x - state.bx[item.zone]) < REACH) {
    ear(item, caught(state, item))
    return false
  }
  if (item.y < 1.05) return true
  if (item.kind === 'fruit' || item.kind === 'gold') state.combo = 0
  return false
}

/** What falls falls on, and may be caught. */
export function fallOn(state: HarvestState, dt: number, ear: HarvestEar = () => {}): void {
  state.items = state.items.filter(item => fall(state, item, dt, ear))
}

/** Moves the harvest on; true when the time is up, false when the last heart is lost, null while it goes on. */
export function stepHarvest(
  state: HarvestState,
  dt: number,
  difficulty: string,
  ear: HarvestEar,
): boolean | null {
  state.t += dt
  state.timeLeft -= dt
  if (state.timeLeft <= 0) return true
  state.spawn -= dt
  if (state.spawn <= 0) state.items.push(drop(state, difficulty))
  fallOn(state, dt, ear)
  return state.lives > 0 ? null : false
}
