import type { Side } from '../sides'

/** Across, everything is a share of the canvas; each side builds in its half. Times are seconds. */
export interface TowerState {
  t: number
  timeLeft: number
  lanes: [TowerLane, TowerLane]
}

export interface TowerLane {
  /** From the bottom; the first one is the ground that both get. */
  blocks: TowerBlock[]
  cur: SwingingBlock
  dead: boolean
  /** Floors. */
  h: number
}

/** Its left edge and its width. */
export interface TowerBlock {
  x: number
  w: number
}

export interface SwingingBlock extends TowerBlock {
  dir: 1 | -1
}

/** The height of a floor, as a share of the canvas. */
export const BH = 0.05
export const SPD = 0.6
export const W0 = 0.32
export const MARGIN = 0.03
export const CAP = 60
/** What is left of a block must be wider, and a drop nearer, to hold and to be perfect. */
const HOLDS = 0.006
const PERFECT = 0.01

const HALF = 0.5

function newLane(side: Side): TowerLane {
  const x = side * HALF + (HALF - W0) / 2
  return { blocks: [{ x, w: W0 }], cur: { x, w: W0, dir: 1 }, dead: false, h: 0 }
}

export const newTowers = (): TowerState => ({ t: 0, timeLeft: CAP, lanes: [newLane(0), newLane(1)] })

/** Lets the blocks swing on; true when the time is up. */
export function swingBlocks(state: TowerState, dt: number): boolean {
  state.t += dt
  state.timeLeft -= dt
  if (state.timeLeft <= 0) return true
  state.lanes.forEach(({ cur, dead }, side) => {
    if (dead) return
    const left = side * HALF + MARGIN
    const right = (side + 1) * HALF - MARGIN - cur.w
    cur.x += cur.dir * SPD * dt
    if (cur.x < left) Object.assign(cur, { x: left, dir: 1 })
    else if (cur.x > right) Object.assign(cur, { x: right, dir: -1 })
  })
  return false
}

/** What came of a drop. */
export type Drop = 'missed' | 'placed' | 'perfect'

/** Drops the swinging block of a side; null when there is nothing to drop. */
export function dropBlock({ lanes }: TowerState, side: Side): Drop | null {
  const lane = lanes[side]
  if (lane.dead) return null
  const { cur } = lane
  const top = lane.blocks[lane.blocks.length - 1]
  const x = Math.max(top.x, cur.x)
  const w = Math.min(top.x + top.w, cur.x + cur.w) - x
  if (w <= HOLDS) {
    lane.dead = true
    return 'missed'
  }
  lane.blocks.push({ x, w })
  lane.h++
  lane.cur = { x: side * HALF + MARGIN, w, dir: 1 }
  return Math.abs(cur.x - top.x) < PERFECT ? 'perfect' : 'placed'
}

/** What the uppermost floor has lost: it hung over the one below. */
export function cutOff({ blocks }: TowerLane): TowerBlock {
  const [below, top] = blocks.slice(-2)
  const w = below.w - top.w
  return { x: top.x > below.x ? top.x + top.w : top.x - w, w }
}

export const isPerfect = (lane: TowerLane) => cutOff(lane).w < PERFECT

export const bothEnded = ({ lanes }: TowerState) => lanes.every(({ dead }) => dead)

export function higherTower({ lanes: [{ h: a }, { h: b }] }: TowerState): Side | null {
  if (a === b) return null
  return a > b ? 0 : 1
}
