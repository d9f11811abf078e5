/*
 * Tries the rules of the towers without a page, on plain states. Blocks are put at an exact place
 * before each drop, so what remains of them can be reckoned, and the swing is run in fixed steps.
 */
import { expect, test } from 'vitest'
import type { Side } from '../sides'
import { bothEnded, dropBlock, higherTower, newTowers, swingBlocks, type TowerState } from './towers-rules'

/** Drops the block of a side so far beside the top of its tower. */
function dropAt(state: TowerState, side: Side, beside: number) {
  const { blocks, cur } = state.lanes[side]
  cur.x = blocks[blocks.length - 1].x + beside
  return dropBlock(state, side)
}

test('only what lies on the tower stays, and too little ends it', () => {
  const state = newTowers()
  const [mine] = state.lanes
  expect(dropAt(state, 0, 0.05)).toBe('placed')
  // The ground lies from 0.09 to 0.41, so a block at 0.14 keeps 0.41 - 0.14 = 0.27.
  expect(mine.blocks[1].x).toBeCloseTo(0.14)
  expect(mine.blocks[1].w).toBeCloseTo(0.27)
  expect(mine.cur).toMatchObject({ x: 0.03, dir: 1, w: mine.blocks[1].w })
  // What is nearly right counts as perfect, but isn't mended
  expect(dropAt(state, 0, -0.009)).toBe('perfect')
  expect(mine.blocks[2].w).toBeCloseTo(0.261)
  // This leaves 0.0071, just over the 0.006 that holds; the next drop cuts it to 0.0059 and
  // misses.
  expect(dropAt(state, 0, 0.261 - 0.0071)).toBe('placed')
  expect([mine.h, mine.dead]).toEqual([3, false])
  expect(dropAt(state, 0, 0.0012)).toBe('missed')
  expect([mine.h, mine.dead, dropBlock(state, 0)]).toEqual([3, true, null])
})

test('a block swings within its half, and the higher tower wins', () => {
  const state = newTowers()
  const [, theirs] = state.lanes
  let [left, right] = [1, 0]
  for (let i = 0; i < 200; i++) {
    expect(swingBlocks(state, 0.01)).toBe(false)
    left = Math.min(left, theirs.cur.x)
    right = Math.max(right, theirs.cur.x)
  }
  // Two seconds at 0.6 are a way of 1.2, enough to reach both edges, where the block is set
  // exactly on the limit.
  expect([left, right]).toEqual([0.53, 0.5 + 0.5 - 0.03 - 0.32])
  expect(higherTower(state)).toBeNull()
  dropAt(state, 1, 0)
  expect(higherTower(state)).toBe(1)
  dropAt(state, 0, 0.4)
  expect(bothEnded(state)).toBe(false)
  dropAt(state, 1, 0.4)
  expect(bothEnded(state)).toBe(true)
  // Two of the 60 seconds are gone, so 58.1 more use up the rest.
  expect(swingBlocks(state, 58.1)).toBe(true)
})
