/*
 * Checks which number of columns makes the cells largest, for a wide place, a narrow one and a
 * gapless one.
 */
import { expect, test } from 'vitest'
import { bestColumns } from './fit-grid'

test.each([
  ['sixteen cards on a lying phone', 16, 700, 300, 1, 9, 6],
  ['a high, narrow place', 6, 100, 700, 1, 9, 1],
  ['four and five columns equally good', 9, 210, 100, 1, 0, 5],
])('%s', (_, cells, width, height, ratio, gap, columns) => {
  expect(bestColumns(cells, width, height, ratio, gap)).toBe(columns)
})
