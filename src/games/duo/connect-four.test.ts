/*
 * Checks the rules of the board without a page, and then the computer's choices played out on
 * them. Boards come from strings of column digits or are written by hand where a position matters
 * more than the way to it. The matches at the end run on seeded chance, so their counts can be
 * held to fixed bounds.
 */
import { expect, test } from 'vitest'
import { withRandom } from '../../core/random'
import { mulberry32 } from '../../core/seeded'
import { c4Choice } from '../computer-four'
import { COLS, check, dropChip, emptyBoard, type FourInARow, ROWS } from './connect-four-rules'

/**
 * Each digit is a column and the sides alternate from side 1. A drop that is refused fails the
 * test at once, so a mistyped string can't pass as a shorter game.
 */
function played(columns: string): FourInARow {
  const state = emptyBoard()
  for (const column of columns) expect(dropChip(state, Number(column))).toBe(true)
  return state
}

test.each([
  ['along a row', '0011223', 1, 4],
  ['up a column', '0101010', 1, 4],
  ['rising', '01122323363', 1, 4],
  ['falling', '65544343303', 1, 4],
  ['five at once', '00112244 3'.replace(' ', ''), 1, 5],
])('four %s win', (_way, columns, side, cells) => {
  // A winning drop leaves the turn where it is, so `turn` names the winner. Column 5 still has
  // room in these games, hence the next drop is refused because the game is over.
  const state = played(columns)
  expect([state.over, state.turn, state.winCells?.length]).toEqual([true, side, cells])
  const before = structuredClone(state)
  expect(dropChip(state, 5)).toBe(false)
  expect(state).toEqual(before)
})

test('a full column refuses, and a full board is a draw unless its last chip wins', () => {
  const state = played('000000')
  const before = structuredClone(state)
  for (const column of [0, -1, 7, 1.5, Number.NaN]) expect(dropChip(state, column)).toBe(false)
  expect(state).toEqual(before)
  const drawn = played('010101101010232323323232454545545454666666')
  expect([drawn.moves, drawn.over, drawn.winCells]).toEqual([42, true, undefined])
  // The top row becomes 2 1 1 2 2 2 with column 6 free. Side 2 fills it as chip 42 and closes
  // columns 3 to 6, so the board is full and won at once.
  const last = structuredClone(drawn)
  last.g[0][6] = 0
  last.g[0].splice(2, 4, 1, 2, 2, 2)
  Object.assign(last, { moves: 41, over: false, turn: 2 })
  dropChip(last, 6)
  expect([last.over, last.winCells?.length]).toEqual([true, 4])
})

test('of two rows made by one chip, the level one counts', () => {
  const state = emptyBoard()
  for (let i = 0; i < 4; i++) state.g[ROWS - 1][i] = state.g[ROWS - 1 - i][0] = 1
  const cells = check(state, ROWS - 1, 0)!
  expect(cells.every(([row]) => row === ROWS - 1)).toBe(true)
  expect(check(state, 0, COLS - 1)).toBe(null)
})

/** Shares of draws, of the player's and of the computer's wins; the player opens anywhere and then plays with `skill`. */
function shares(skill: number, memory: number, matches = 14): number[] {
  const random = mulberry32(7)
  // Counted by the winner's number: 0 draws, 1 the player, 2 the computer.
  const won = [0, 0, 0]
  withRandom(random, () => {
    for (let i = 0; i < matches; i++) {
      const state = emptyBoard()
      while (!state.over) {
        // The chooser gets its own chips as 2, so for side 1 the chips change places: 1 becomes 2,
        // 2 becomes 1, and 0 stays free.
        const swapped = { g: state.g.map(row => row.map(side => side && 3 - side)) }
        const mine = () => c4Choice(swapped, { memory: state.moves < 4 ? 2 : skill })
        dropChip(state, (state.turn === 2 ? c4Choice(state, { memory }) : mine())!)
      }
      // The turn doesn't pass on after a winning chip, so it is the winner's index.
      won[state.winCells ? state.turn : 0]++
    }
  })
  return won
}

test.each([
  ['easy', 2],
  ['standard', 4],
  ['hard', 8],
])('%s: who plays as well as the computer wins some and loses some', (_mode, memory) => {
  const [, player, computer] = shares(memory, memory)
  expect(player).toBeGreaterThan(1)
  expect(computer).toBeGreaterThan(1)
})
