import { pick } from '../core/random'
import { COLS, landing, ROWS, WAYS } from './duo/connect-four-rules'

/** Six rows from the top, seven columns: 0 free, 1 the player, 2 the computer. */
export type Board = readonly (readonly number[])[]
type Grid = number[][]

const [FREE, PLAYER, COMPUTER] = [0, 1, 2]
/** The middle is worth most. */
const ORDER = [3, 2, 4, 1, 5, 0, 6]

/** All places for four in a row. */
const LINES: [row: number, column: number][][] = []
for (let row = 0; row < ROWS; row++) {
  for (let column = 0; column < COLS; column++) {
    for (const [down, right] of WAYS) {
      const [endRow, endColumn] = [row + 3 * down, column + 3 * right]
      if (endRow >= ROWS || endColumn < 0 || endColumn >= COLS) continue
      LINES.push([0, 1, 2, 3].map(i => [row + i * down, column + i * right]))
    }
  }
}

const DEPTH = 3
const MOST_NODES = 1800
const WON = 100_000
/** What a line with so many discs of one side alone is worth. */
const MINE = [0, 1, 7, 55, 10_000]
const THEIRS = [0, 1, 8, 65, 10_000]

const isFree = (grid: Board, column: number) => grid[0][column] === FREE
const hasFour = (grid: Board, side: number) =>
  LINES.some(line => line.every(([row, column]) => grid[row][column] === side))

/** Drops a disc, looks, and takes it out again. */
function tried<T>(grid: Grid, column: number, side: number, look: () => T): T {
  const row = landing({ g: grid }, column)
  grid[row][column] = side
  const found = look()
  grid[row][column] = FREE
  return found
}

function worth(grid: Board): number {
  let sum = 0
  for (const cells of grid) sum += cells[3] === COMPUTER ? 3 : cells[3] === PLAYER ? -3 : 0
  for (const line of LINES) {
    let [mine, theirs] = [0, 0]
    for (const [row, column] of line) {
      if (grid[row][column] === COMPUTER) mine++
      else if (grid[row][column] === PLAYER) theirs++
    }
    if (!theirs) sum += MINE[mine]
    else if (!mine) sum -= THEIRS[theirs]
  }
  return sum
}

/** Looks ahead: what the position is worth to the computer when both play well. */
function search(grid: Grid): (depth: number, side: number, low: number, high: number) => number {
  let nodes = 0
  const value = (depth: number, side: number, low: number, high: number): number => {
    if (hasFour(grid, COMPUTER)) return WON + depth
    if (hasFour(grid, PLAYER)) return -WON - depth
    if (!depth || nodes > MOST_NODES) return worth(grid)
    nodes++
    const columns = ORDER.filter(column => isFree(grid, column))
    if (!columns.length) return 0
    const isMine = side === COMPUTER
    let best = isMine ? -Infinity : Infinity
    for (const column of columns) {
      const found = tried(grid, column, side, () => value(depth - 1, PLAYER + COMPUTER - side, low, high))
      best = isMine ? Math.max(best, found) : Math.min(best, found)
      if (isMine) low = Math.max(low, best)
      else high = Math.min(high, best)
      if (high <= low) break
    }
    return best
  }
  return value
}

/**
 * The column for the computer's disc; nothing when the board is full. `memory` says how far it thinks: 2 not at all,
 * below 8 it wins or prevents a win, else it looks ahead.
 */
export function c4Choice({ g }: { g: Board }, { memory }: { memory: number }): number | undefined {
  const grid = g.map(cells => [...cells])
  const columns = [0, 1, 2, 3, 4, 5, 6].filter(column => isFree(grid, column))
  if (!columns.length) return
  const any = pick(columns)
  if (memory <= 2) return any
  for (const side of [COMPUTER, PLAYER]) {
    const four = columns.find(column => tried(grid, column, side, () => hasFour(grid, side)))
    if (four !== undefined) return four
  }
  if (memory < 8) return any
  const value = search(grid)
  let [best, chosen] = [-Infinity, any]
  for (const column of ORDER.filter(free => isFree(grid, free))) {
    const found = tried(grid, column, COMPUTER, () => value(DEPTH, PLAYER, -Infinity, Infinity))
    if (found > best) [best, chosen] = [found, column]
  }
  return chosen
}
