/*
 * Checks the throwing booth's rules and score without a page or canvas. `toss` turns a drag into a
 * release, then steps the flight by sixtieths of a second until a distance comes back. The later
 * tests fly nothing: they put made-up sums into a fresh booth, because winner and totals read only
 * `res`.
 */
import { expect, test } from 'vitest'
import { boothWinner, LX, LY, newBooth, newTurn, playTurn, release } from './throwing-booth-rules'
import { totals, wholes } from './throwing-booth-score'

const drag = (dx: number, dy: number) => ({ x0: 0.4, y0: 0.8, x: 0.4 + dx, y: 0.8 + dy })

/** Throws once, and answers how near it came. */
function toss(turn: ReturnType<typeof newTurn>, dx: number, dy: number): number | null {
  turn.aim = drag(dx, dy)
  if (!release(turn)) return null
  // 1000 steps are over 16 seconds, well past the 6 after which `playTurn` ends a flight by
  // itself.
  for (let i = 0; i < 1000; i++) {
    const distance = playTurn(turn, 1 / 60)
    if (distance !== null) return distance
  }
  throw new Error('it never came down')
}

test('both turns have the same target and wind, and the same throw ends the same', () => {
  const [a, b] = [newTurn(77), newTurn(77)]
  expect(a).toEqual(b)
  for (const dx of [0.2, 0.3, 0.4]) expect(toss(a, dx, -0.6)).toBe(toss(b, dx, -0.6))
  expect([a.left, a.dists.length]).toEqual([0, 3])
  expect(a.sum).toBe(a.dists[0] + a.dists[1] + a.dists[2])
})

test('a tap costs no throw, and one straight up comes down again', () => {
  const turn = newTurn(3)
  // 0.016 * 1.8 is 0.0288, just under the 0.03 that a throw needs in at least one direction.
  expect(toss(turn, 0.016, -0.016)).toBe(null)
  expect(turn).toMatchObject({ left: 3, ball: null, aim: null })
  expect(toss(turn, 0, -0.5)).toBeGreaterThan(0)
  expect(turn.left).toBe(2)
})

test('a throw right through the target comes nearest', () => {
  const turn = newTurn(5)
  const seconds = 0.85
  // Solves way = v * s + g * s² / 2 for v, then divides by the 1.8 that a drag is multiplied with.
  // Flying in steps lands about 0.007 lower than this formula, hence the 0.02 allowed below.
  const pull = (from: number, to: number, g: number) => (to - from - 0.5 * g * seconds ** 2) / seconds / 1.8
  expect(toss(turn, pull(LX, turn.tx, turn.wind), pull(LY, turn.ty, 1))).toBeLessThan(0.02)
})

test.each([
  [0.2, 0.3, 0],
  [0.4, 0.3, 1],
  [0.3, 0.3, null],
])('with distances of %d and %d side %s wins', (a, b, winner) => {
  const result = (sum: number) => ({ sum, dists: [] })
  expect(boothWinner({ ...newBooth(1), res: [result(a), result(b)] })).toBe(winner)
})

test.each([
  ['plainly', 0.87, 0.88, ['87', '88']],
  ['by less than a whole', 0.8799, 0.882, ['88,0', '88,2']],
  ['by next to nothing', 0.88, 0.8803, ['88,00', '88,03']],
  ['not at all', 0.88, 0.88, ['88', '88']],
])('whoever was nearer %s is seen to be', (_how, a, b, told) => {
  const result = (sum: number) => ({ sum, dists: [] })
  expect(totals({ ...newBooth(1), res: [result(a), result(b)] })).toEqual(told)
})

test('what a player reads of each throw adds up', () => {
  // The running sums 29.4, 58.8 and 88.2 round to 29, 59 and 88, and their differences are what is
  // shown.
  expect(wholes([0.294, 0.294, 0.294])).toEqual([29, 30, 29])
})
