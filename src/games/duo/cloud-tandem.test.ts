/*
 * Checks the rules of the cloud run without a page, stepping the state by hand. A simulated pair
 * of pilots shows that both are needed, and a run that cannot stumble shows that the course
 * depends on its seed and not on the step length.
 */
import { expect, test } from 'vitest'
import {
  newTandem,
  stepTandem,
  type TandemState,
  tandemDuck,
  tandemJump,
  tandemPlace,
} from './cloud-tandem-rules'

/** Runs with pilots who answer every obstacle in time, until it stumbles or has come so far. */
function fly(state: TandemState, dt: number, metres: number, answers = ['jump', 'duck']) {
  const met: number[] = []
  while (!state.doneAt && state.p.dist < metres) {
    stepTandem(state, dt)
    const front = tandemPlace(state) + 0.3
    const next = state.obs.find(({ x }) => x > front)!
    // Seconds until the front is there. A jump clears the needed height from about 0.06 to 0.49 s
    // after take-off, so 0.22 s ahead is in time.
    const left = (next.x - front) / (state.speed + 0.012 * state.t)
    if (left > 0.22 || !answers.includes(next.kind)) continue
    if (!met.includes(next.x)) met.push(next.x)
    if (next.kind === 'duck') tandemDuck(state)
    else if (tandemJump(state)) expect(tandemJump({ ...state, p: { ...state.p, y: -0.05 } })).toBe(false)
  }
  return met
}

test('each kind of obstacle asks one pilot', () => {
  const state = newTandem(4)
  // Both are refused during the countdown.
  expect([tandemJump(state), tandemDuck(state)]).toEqual([false, false])
  fly(state, 1 / 60, 300)
  expect([state.doneAt, state.p.dist > 300]).toEqual([0, true])
  for (const only of ['jump', 'duck']) {
    const half = newTandem(4)
    fly(half, 1 / 60, 300, [only])
    const other = half.obs.find(({ kind }) => kind !== only)!
    expect(tandemPlace(half) + 0.3).toBeCloseTo(other.x - 0.018, 1)
    expect(tandemJump(half)).toBe(false)
  }
})

test('the course goes on for ever, the same on every phone, and is forgotten behind', () => {
  const far = (dt: number) => {
    const state = newTandem(9)
    // Nobody could steer as fast as this
    while (state.p.dist < 6000) {
      // Set before each step, so both kinds of obstacle are always passed.
      Object.assign(state.p, { duckT: 1, y: -0.2, vy: 0 })
      stepTandem(state, dt)
    }
    return state
  }
  const [smooth, slow] = [far(1 / 120), far(1 / 25)]
  // The first 200 obstacles end by 153.1 at the latest (1.1 + 200 × 0.76), so this stretch comes
  // from the later seeds. 6000 m is place 176.5, and building 4 ahead covers it.
  const seen = ({ obs }: TandemState) => obs.filter(({ x }) => x > 178 && x < 180)
  expect(seen(smooth).length).toBeGreaterThan(1)
  expect(seen(smooth)).toEqual(seen(slow))
  expect(smooth.obs.length).toBeLessThan(20)
})
