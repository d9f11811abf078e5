/*
 * Drives `HeldDirections` through a recording callback, so what counts is the exact list of
 * directions sent, silence included.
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
  // The new token becomes the latest, but the direction is 0 already, so nothing is sent.
  expect(after(() => held.down('kArrowUp', 0))).toEqual([])
  expect(after(() => held.up('p1'))).toEqual([])
  expect(after(() => held.up('p1'))).toEqual([])
  expect(after(() => held.down('p3', 4))).toEqual([])
  expect(after(() => held.up('kArrowUp'))).toEqual([-1])
  held.down('p1', 2)
  expect(after(() => held.reset())).toEqual([-1])
  expect(after(() => held.up('p1'))).toEqual([])
})

// Steps of 0.05 reach 0.1, past 0.09, and send -1; another 0.1 reaches 0.2 and sends 1 again. A
// single step of 0.2 skips the pause.
test.each([
  ['a tap is one step', [0.05, 0.05, 'up'], [1, -1, -1]],
  ['a held thumb walks on', [0.05, 0.05, 0.1, 0.1, 'up'], [1, -1, 1, -1]],
  ["on a slow phone it isn't stopped", [0.2, 0.2], [1, 1]],
])('%s', (_name, moments, sent) => {
  const heard: number[] = []
  const held = new HeldDirections(dir => heard.push(dir))
  held.down('p1', 1)
  for (const moment of moments) {
    if (typeof moment === 'number') held.tick(moment)
    else held.up('p1')
  }
  expect(heard).toEqual(sent)
})
