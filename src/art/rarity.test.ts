/*
 * Pins the egg rolls, the species order and the star paths, with fixed draws in place of chance,
 * so results follow from weights and table order alone.
 */
import { expect, test } from 'vitest'
import { withRandom } from '../core/random'
import { rollSpecies, rollSpeciesByRarity } from './rarity'
import { SPECIES, SPECIES_IDS } from './species'
import { starPath } from './star'

const roll = (at: number, egg: string, bias?: string) =>
  withRandom(
    () => at,
    () => rollSpecies(egg, bias),
  )

// Normal weights sum to 396 (4 × 70 + 4 × 26 + 3 × 4). A draw landing on exactly 70 still gives
// mopsi, because the walk stops at zero.
test.each([
  [0, 'normal', 'mopsi'],
  [0, 'rainbow', 'glibbi'],
  [0.999999, 'normal', 'vulki'],
  [0.999999, 'glitter', 'nyx'],
  [0.999999, 'legendary', 'donni'],
  [0.999999, 'mythic', 'traumi'],
  [70 / 396, 'normal', 'mopsi'],
  [71 / 396, 'normal', 'flauschi'],
  [0.5, 'sparkly', 'mopsi'],
])('a draw of %f hatches from a %s egg: %s', (at, egg, species) => {
  expect(roll(at, egg)).toBe(species)
})

test('a leaning egg makes its kind more likely', () => {
  // Wild weights count 2.2 times: 2 × 70 + 2 × 154 + 2 × 26 + 2 × 57.2 + 2 × 4 + 8.8 = 631.2.
  expect(roll(139 / 631.2, 'normal', 'wild')).toBe('flauschi')
  expect(roll(290 / 631.2, 'normal', 'wild')).toBe('grummel')
  // Schlupfi is wild and keeps 100, while traumi rises to 220, so the border lies at 100 of 320.
  expect(roll(99 / 320, 'mythic', 'plush')).toBe('schlupfi')
  expect(roll(101 / 320, 'mythic', 'plush')).toBe('traumi')
})

test('a forced class gives one of its species or none', () => {
  // Two species share the class, and floor(0.6 × 2) = 1 picks the second.
  expect(
    withRandom(
      () => 0.6,
      () => rollSpeciesByRarity('e'),
    ),
  ).toBe('nyx')
  expect(rollSpeciesByRarity('x')).toBeNull()
})

test('the order of the species holds, and each has its own lines in both languages', () => {
  expect([SPECIES_IDS.length, SPECIES_IDS[0], SPECIES_IDS[13], SPECIES_IDS[16]]).toEqual([
    17,
    'mopsi',
    'quarzi',
    'traumi',
  ])
  const lines = SPECIES_IDS.flatMap(id => [SPECIES[id].lines.de, SPECIES[id].lines.en])
  expect(lines.map(list => list.length)).toEqual(Array(34).fill(5))
})

test('a star begins straight above its centre', () => {
  expect(starPath(100, 50, 10, 4)).toBe(
    'M100.0 40.0L103.2 46.8L110.0 50.0L103.2 53.2L100.0 60.0L96.8 53.2L90.0 50.0L96.8 46.8Z',
  )
  expect(starPath(12, 9.5, 3.4)).toMatch(/^M12\.0 6\.1L12\.9 8\.3/)
})
