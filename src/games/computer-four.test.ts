/*
 * Tests c4Choice on small drawn positions, with the random numbers pinned so that each answer is
 * repeatable.
 */
import { expect, test } from 'vitest'
import { withRandom } from '../core/random'
import { c4Choice } from './computer-four'

/**
 * Rows are drawn from the top but rest on the floor: a single row lands in row 5, and the missing
 * ones above it are filled as free. 'o' becomes 1, the player, and 'x' 2, the computer.
 */
const board = (...rows: string[]) => ({
  g: Array.from({ length: 6 }, (_, i) =>
    [...(rows[i - 6 + rows.length] ?? '.......')].map(c => '.ox'.indexOf(c)),
  ),
})
/**
 * The high default roll makes the random pick take the last free column, hence the 6 expected at
 * memory 2.
 */
const choose = (position: ReturnType<typeof board>, memory: number, roll = 0.999) =>
  withRandom(
    () => roll,
    () => c4Choice(position, { memory }),
  )

test.each([
  ['wins when it can', board('xxx.ooo'), 4, 3],
  ['prevents a win', board('x.....x', 'ooo...x'), 4, 3],
  ['wins rather than prevents one', board('xxx....', 'ooo.x..'), 4, 3],
  ['wins upwards', board('x......', 'x...o..', 'x.o.o..'), 4, 0],
  ['wins on a slope', board('..xx...', '.xoo...', 'xoxo...'), 4, 3],
  ['begins in the middle', board(), 8, 3],
  ['leaves an easy win to chance', board('xxx.ooo'), 2, 6],
])('%s', (_, position, memory, column) => {
  expect(choose(position, memory)).toBe(column)
})

test('sees a trap that opens in two moves', () => {
  // Two of the player's discs with free ends on both sides would become a double threat
  const column = choose(board('..oo...'), 8)
  expect([1, 4]).toContain(column)
})

test('chooses no full column, and nothing on a full board', () => {
  const full = board('oxoxoxo', 'oxoxoxo', 'xoxoxox', 'xoxoxox', 'oxoxoxo', 'oxoxoxo')
  expect(choose(full, 8)).toBeUndefined()
  // Column 5 is now the only free one, so every strength must name it.
  full.g[0][5] = 0
  for (const memory of [2, 4, 8]) expect(choose(full, memory)).toBe(5)
})

test('leaves the board alone', () => {
  const position = board('..xo...', '..ox...', '.xoxo..')
  const before = structuredClone(position)
  choose(position, 8)
  expect(position).toEqual(before)
})
