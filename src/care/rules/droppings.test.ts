/*
 * Checks how a pet's state picks the kind of its dropping, and how drawn numbers place and turn
 * it. Fixed numbers stand in for chance, so the place, the rotation and the order of the draws can
 * be compared exactly.
 */
import { expect, test } from 'vitest'
import { withRandom } from '../../core/random'
import type { PetRecord } from '../../state/records'
import { makePoop, poopCondition } from './droppings'
import { draws, family, NOON } from './test-family'

// The rows pin the order of the checks: sickness beats a diet of 9, and a diet of 3 beats cake.
test.each<[string, Partial<PetRecord>, string]>([
  ['sick-soft', { sick: true, diet: 9 }, 'apple'],
  ['fiber-leaf', { diet: 3 }, 'cake'],
  ['fiber-leaf', { diet: 1 }, 'Blueberry'],
  ['sugar-swirl', { diet: 0 }, 'meat'],
  ['sugar-swirl', { diet: 1 }, 'cake'],
  ['classic-stack', { diet: 1 }, 'meat'],
])('%s comes from %o and %s', (condition, pet, lastFood) => {
  expect(poopCondition(family('standard', { ...pet, nutrition: { lastFood } as never })[0])).toBe(condition)
})

test('it falls where most room is, and rather not under the pet', () => {
  const [pet] = family('standard', { species: 'boo', poops: [{ x: 0.1, y: 0.34 }] as never })
  // Eighteen places, x then y: the sixth lies farthest from the other one, the seventh under the pet.
  const places = Array.from({ length: 18 }, (_, i) => (i === 5 ? [1, 1] : i === 6 ? [0.5, 1] : [0.2, 0]))
  // Two numbers for each place, then one for the rotation: 0.25 * 24 - 12 = -6.
  const numbers = [...places.flat(), 0.25]
  const poop = withRandom(
    () => numbers.shift()!,
    () => makePoop(pet),
  )
  expect(poop).toMatchObject({ styleId: 'ghost-wisp', rotation: -6, ts: NOON, size: 1.08, sick: false })
  expect([poop.x, poop.y]).toEqual([expect.closeTo(0.9), expect.closeTo(0.89)])
  expect(numbers).toEqual([])
})

test('only its turn is drawn under a name', () => {
  const { sites, run } = draws(0.5)
  run(() => makePoop(family('standard', {})[0]))
  // The 36 draws for the places carry no name, so their sites are undefined.
  expect(sites).toEqual([...Array(36), 'care.index_html.474937'])
})
