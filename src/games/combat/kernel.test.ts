/*
 * Pins the numbers that fights are built from: elements, class values, the bond bonus and the cost
 * of levels. The expected values are worked out by hand from the formulas in the kernel, so a
 * changed factor or rounding shows up here first.
 */
import { expect, test } from 'vitest'
import { SPECIES } from '../../art/species'
import { tell } from '../../care/rules/events'
import { family } from '../../care/rules/test-family'
import { grantKxp } from './battle-level'
import { bondBonus, ELMAP, type ElementId, elMul, kstats, kxpFor, petEl } from './kernel'

test('every species has its element, and one that nobody knows gets one by its name', () => {
  expect(Object.keys(ELMAP).sort()).toEqual(Object.keys(SPECIES).sort())
  // Unknown names go by length modulo five: "abc" has 3 letters and "toString" 8, and both land on
  // index 3, `licht`. "toString" also proves that inherited object keys don't count as species.
  expect(['mopsi', 'abc', 'toString', '', undefined].map(petEl)).toEqual([
    'blatt',
    'licht',
    'licht',
    'blatt',
    'blatt',
  ])
})

test.each<[attacker: ElementId | undefined, defender: ElementId, mul: number]>([
  ['licht', 'schatten', 1.3],
  ['schatten', 'licht', 1.3],
  ['blatt', 'welle', 1.3],
  ['blatt', 'glut', 0.78],
  ['welle', 'welle', 1],
  ['licht', 'glut', 1],
  [undefined, 'glut', 1],
])('%s against %s counts %d', (attacker, defender, mul) => {
  expect(elMul(attacker, defender)).toBe(mul)
})

// Zahni at level 1 has a base of 8.85: attack is 8.85 × 1.25 + 3 × 1.5 = 15.56, so 16. Left-out
// talents count as 3 each, while a given 0 stays 0, as in the last row.
test.each([
  ['zahni', 1, undefined, [16, 12, 13, 50]],
  ['mopsi', 1, undefined, [12, 16, 12, 50]],
  ['funki', 1, undefined, [12, 12, 16, 50]],
  ['boo', 1, undefined, [15, 12, 14, 50]],
  ['glibbi', 10, undefined, [21, 21, 21, 64]],
  ['zahni', 50, { atk: 0, def: 6, spd: 6 }, [63, 52, 60, 134]],
])('%s at level %d fights with its class and talents', (species, level, talents, values) => {
  const { atk, def, spd, hp } = kstats(species, level, talents)
  expect([atk, def, spd, hp]).toEqual(values)
})

test('a loved pet fights up to a fifth stronger', () => {
  expect([undefined, 0, 1, 50, 80].map(bondBonus)).toEqual([1, 1, 1, 1.2, 1.2])
  expect(bondBonus(25)).toBeCloseTo(1.098, 3)
})

test('experience lifts a pet as many levels as it reaches, up to the last', () => {
  expect([1, 2, 3, 4, 5, 10, 100, 9999].map(kxpFor)).toEqual([2, 3, 3, 4, 5, 8, 47, 1500])
  const told: string[] = []
  tell.on(({ what }) => told.push(what))
  const [pet] = family('standard', { klv: 1, kxp: 0 })
  grantKxp(pet, 20)
  // Levels 1 to 5 cost 2 + 3 + 3 + 4 + 5 = 17, so 20 points lead to level 6 with 3 left over.
  expect([pet.klv, pet.kxp]).toEqual([6, 3])
  Object.assign(pet, { klv: 10_000, kxp: 7 })
  grantKxp(pet, 5000)
  expect([pet.klv, pet.kxp]).toEqual([10_000, 5007])
  // Five levels at once make a single event, and the grant at the highest level makes none.
  expect(told).toEqual(['battle-level'])
  expect(() => grantKxp(null, 5)).not.toThrow()
})
