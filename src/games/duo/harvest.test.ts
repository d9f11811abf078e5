/*
 * Steps the harvest's rules by hand, without canvas or page. One test carries a single state
 * through catches, misses and the end, so its checks build on each other and can't change places.
 * The other lets whole seeded rounds run to compare what falls.
 */
import { expect, test } from 'vitest'
import { withRandom } from '../../core/random'
import { mulberry32 } from '../../core/seeded'
import type { Side } from '../sides'
import {
  type HarvestItem,
  type HarvestState,
  leadHarvester,
  newHarvest,
  stepHarvest,
  worthOf,
} from './harvest-rules'

/**
 * The default lies within the catching band of 0.86 to 0.95 and above a basket that hasn't moved,
 * so it is caught in the next step.
 */
const item = (kind: HarvestItem['kind'], zone: Side = 0, x = 0.5, y = 0.88): HarvestItem => ({
  kind,
  zone,
  x,
  y,
  vy: 0.2,
  sub: 0,
  rot: 0,
})

/** One picture in which only these things fall: what they brought, and how it goes on. */
function after(state: HarvestState, ...items: HarvestItem[]) {
  // With `spawn` at 9 this short step drops nothing of its own.
  Object.assign(state, { items, spawn: 9 })
  const points: number[] = []
  const end = stepHarvest(state, 0.02, 'standard', (_item, brought) => points.push(brought))
  return { points, end, combo: state.combo, lives: state.lives }
}

test('both share the row, the hearts and the clock', () => {
  const state = newHarvest('standard', 1)
  leadHarvester(state, 1, 2)
  expect(state.bx).toEqual([0.5, 0.92])
  expect(after(state, item('fruit'), item('fruit', 1, 0.9), item('gold'), item('fruit'))).toMatchObject({
    points: [1, 1, 5, 1],
    combo: 4,
  })
  // In the other zone, or too far beside, it falls on
  expect(after(state, item('fruit', 1), item('bomb', 0, 0.6), item('fruit'))).toMatchObject({
    points: [3],
    combo: 5,
    lives: 3,
  })
  // One step takes it from 1.049 to 1.053, past the limit of 1.05. A missed fruit ends the row but
  // costs no heart.
  expect(after(state, item('fruit', 0, 0.1, 1.049))).toMatchObject({ combo: 0, lives: 3 })
  // A row of 0 also divides by five, yet it must not earn the 3 points.
  expect(worthOf(state, item('fruit'))).toBe(1)
  expect(after(state, item('sock'), item('bomb', 1, 0.9))).toMatchObject({
    points: [0, 0],
    lives: 1,
    end: null,
  })
  expect(after(state, item('sock')).end).toBe(false)
  state.timeLeft = 0.01
  // The clock is looked at before anything falls, so the fruit isn't caught, and the round counts
  // as won although the hearts are gone.
  expect(after(state, item('fruit'))).toMatchObject({ points: [], end: true })
})

test('the easy harvest has no bombs and one heart more, and a seed brings the same things', () => {
  const things = (difficulty: string) =>
    withRandom(mulberry32(3), () => {
      const state = newHarvest(difficulty, 1)
      const seen = new Set<HarvestItem>()
      // Hearts are filled up before each step, so only the clock can end the round. The set keeps
      // a thing once, however many steps it is in the air, and in the order of falling.
      while (stepHarvest(Object.assign(state, { lives: 9 }), 0.05, difficulty, () => {}) === null) {
        for (const one of state.items) seen.add(one)
      }
      return [...seen].map(({ kind, zone }) => `${kind} ${zone}`)
    })
  expect(things('hard')).toEqual(things('hard'))
  expect(things('hard').join()).toContain('bomb')
  expect(things('easy').join()).not.toContain('bomb')
  expect([newHarvest('easy', 1).lives, newHarvest('hard', 1).lives]).toEqual([4, 3])
})
