/*
 * Checks the order in which the pet visits its standing places, and how large it is drawn at a
 * given depth.
 */
import { expect, test } from 'vitest'
import { depthScale } from './perspective'
import { ANKER, nextAnchor } from './ways'

const [front, right, back] = ANKER.hof

test('the pet goes round its places and leaves out those that it can not reach', () => {
  const anywhere = () => true
  expect(nextAnchor(ANKER.hof, front, anywhere)).toBe(right)
  expect(nextAnchor(ANKER.hof, right, anywhere)).toBe(back)
  // The point lies about 11 from back, 40 from front and 115 from right, so back counts as the
  // present place and the round wraps to front.
  expect(nextAnchor(ANKER.hof, { x: 205, y: 510 }, anywhere)).toBe(front)
  expect(nextAnchor(ANKER.hof, front, (_, to) => to !== right)).toBe(back)
  expect(nextAnchor(ANKER.hof, front, () => false)).toBeUndefined()
  expect(nextAnchor([front], front, anywhere)).toBeUndefined()
})

test.each([
  ['a grown pet at the horizon', 428, 1, 0.6],
  ['on its line', 524, 1, 0.817],
  ['at the lower edge', 760, 1.25, 1.35],
  ['a tiny pet far back', 428, 0.4, 1],
  ['a tiny pet in front', 700, 0.4, 1.214],
])('%s is drawn as large as it is far away', (_, y, size, scale) => {
  expect(depthScale(y, size)).toBeCloseTo(scale, 3)
})

test('in a small room a pet stays large enough to be seen and touched', () => {
  // At size 0.55 the pet measures 160 * 0.55 = 88, so reaching the least of 90 takes a scale of
  // about 1.023.
  const room = { room: 0.2, base: 160, least: 90 }
  expect(depthScale(428, 0.55, room) * 160 * 0.55).toBeCloseTo(90, 5)
  expect(depthScale(500, 0.55, room)).toBeGreaterThan(depthScale(428, 0.55, room))
  expect(depthScale(760, 1, { ...room, room: 0.5 }) * 160).toBeCloseTo(1.35 * 180 * 0.5, 5)
})
