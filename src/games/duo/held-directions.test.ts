/*
 * Checks on one HeldDirections which directions it sends as fingers and keys go down and up in
 * turn.
 */
import { expect, test } from 'vitest'
import { HeldDirections } from './held-directions'

test('the latest direction that is still held wins', () => {
  const sent: number[] = []
  const held = new HeldDirections(dir => sent.push(dir))
  const after = (act: () => void) => {
    sent.length = 0
    act()
    return [...sent]
  }
  expect(after(() => held.down('p1', 0))).toEqual([0])
  expect(after(() => held.down('p2', 1))).toEqual([1])
  expect(after(() => held.up('p2'))).toEqual([0])
  // The key holds the same direction as p1, so nothing is sent, and p1 can then go up without a
  // change.
  expect(after(() => held.down('kArrowUp', 0))).toEqual([])
  expect(after(() => held.up('p1'))).toEqual([])
  expect(after(() => held.up('p1'))).toEqual([])
  // Direction 4 is out of range and never held, so the next release leaves nothing and sends -1.
  expect(after(() => held.down('p3', 4))).toEqual([])
  expect(after(() => held.up('kArrowUp'))).toEqual([-1])
  held.down('p1', 2)
  expect(after(() => held.reset())).toEqual([-1])
  expect(after(() => held.up('p1'))).toEqual([])
})
