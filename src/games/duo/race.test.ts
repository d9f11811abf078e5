/*
 * Runs the rules without a page or a clock: each test calls stepRace itself, 120 steps to a
 * second, and taps or lets the computer look between the steps. Since the course comes from a
 * seed, the results are exact and repeatable.
 */
import { describe, expect, test } from 'vitest'
import {
  coursePlace,
  jumpRunner,
  newRace,
  type RaceState,
  RUNNER_X,
  steerRival,
  stepRace,
} from './race-rules'

const RIVAL = { delay: 180, error: 0.05 }

/** Both jump in time over everything, until one is told not to. */
function run(state: RaceState, stumbles: [number, number] = [Infinity, Infinity]) {
  // A jump lasts about 1.04 s, so starting 0.16 widths ahead puts the runner near its highest
  // point over the obstacle.
  while (!stepRace(state)) {
    for (const lane of [0, 1] as const) {
      const one = state.p[lane]
      const front = coursePlace(one) + RUNNER_X
      const next = state.obs.find(({ x }) => x > front)!
      if (one.grounded && next.x - front < 0.16 && one.dist < stumbles[lane]) jumpRunner(state, lane)
    }
  }
  return state.p.map(({ dist, dead }) => [Math.min(500, Math.round(dist)), dead])
}

describe('the race', () => {
  test('two who never stumble arrive together, and who stumbles stays behind', () => {
    expect(run(newRace('standard', 5))).toEqual([
      [500, false],
      [500, false],
    ])
    // Obstacles here are at most 0.76 widths apart, about 26 m, so who stops jumping at 300 soon
    // meets one.
    const [[mine, fell], [theirs]] = run(newRace('standard', 5), [300, Infinity])
    expect([fell, theirs]).toEqual([true, 500])
    expect(mine).toBeGreaterThanOrEqual(300)
    expect(mine).toBeLessThan(330)
    const both = newRace('easy', 9)
    run(both, [60, 120])
    // With both down the race is decided at the second fall, and still runs out for 0.8 s.
    expect(both.t - both.doneAt).toBeGreaterThan(0.8)
  })

  test('a tap just before the landing counts, an earlier one is lost', () => {
    for (const [early, jumps] of [
      [0.1, true],
      [0.2, false],
    ] as const) {
      const state = newRace('easy', 1)
      expect(jumpRunner(state, 0)).toBe(false)
      while (!state.go) stepRace(state)
      expect(jumpRunner(state, 0)).toBe(true)
      // Up and down again takes twice the speed over gravity. A tap is kept for 0.12 s, so 0.1 s
      // early still counts and 0.2 s does not.
      const lands = state.t + 2 * (0.94 / 1.8)
      while (state.t < lands - early) stepRace(state)
      expect(jumpRunner(state, 0)).toBe(false)
      while (state.t < lands + 0.05) stepRace(state)
      // The first jump's effect has faded by now, so a jump in the list is the second one.
      expect(state.fx.map(({ kind }) => kind)).toEqual(jumps ? ['land', 'jump'] : ['land'])
    }
  })

  test('the course, and what the computer fails, come from the seed', () => {
    const alone = () => {
      const state = newRace('hard', 77)
      let steps = 0
      while (!state.p[1].dead && state.p[1].dist < 500) {
        stepRace(state)
        // A look about every 0.09 s. A miss depends on the seed and the obstacle's id, not on the
        // moment of the look.
        if (++steps % 11 === 0) steerRival(state, RIVAL)
      }
      return state.p[1].dist
    }
    expect(alone()).toBe(alone())
    expect(newRace('hard', 77).obs).toEqual(newRace('hard', 77).obs)
    expect(newRace('nonsense', 1).mode).toBe('standard')
  })
})
