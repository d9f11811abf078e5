/*
 * Checks that poopSVG puts the given condition id first and its word second, with an inherited
 * name such as toString ending as "normal".
 */
import { expect, test } from 'vitest'
import { poopSVG } from './droppings'

test.each([
  ['fiber-leaf', 'fiber'],
  ['sugar-swirl', 'sugar'],
  ['sick-soft', 'sick'],
  ['classic-stack', 'normal'],
  ['toString', 'normal'],
])('a dropping of the condition %s carries the sign "%s"', (conditionId, word) => {
  const signs = poopSVG({ conditionId }).match(/data-poop-condition="[^"]+"/g)
  expect(signs).toEqual([`data-poop-condition="${conditionId}"`, `data-poop-condition="${word}"`])
})
