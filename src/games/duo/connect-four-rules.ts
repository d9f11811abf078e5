export type Cell = [row: number, column: number]

/** Side 1 is the player at this phone, or the host of a match; 0 is a free place. */
export interface FourInARow {
  /** Six rows from the top, seven columns. */
  g: number[][]
  turn: number
  moves: number
  over: boolean
  /** Where the last chip lies. */
  lastR?: number
  lastC?: number
  /** The row that has won, from its last chip outwards. */
  winCells?: Cell[]
}

export const [ROWS, COLS] = [6, 7]

/** The ways in which four can lie in a row: so far down, and so far to the right. */
export const WAYS = [
  [0, 1],
  [1, 0],
  [1, 1],
  [1, -1],
]

export const emptyBoard = (): FourInARow => ({
  g: Array.from({ length: ROWS }, () => Array<number>(COLS).fill(0)),
  turn: 1,
  moves: 0,
  over: false,
})

/** The row in which a chip would come to lie; -1 when the column is full, or none. */
export const landing = ({ g }: Pick<FourInARow, 'g'>, column: number): number =>
  g.findLastIndex(row => row[column] === 0)

/** The row of four or more through a chip, if there is one. */
export function check({ g }: FourInARow, row: number, column: number): Cell[] | null {
  const side = g[row][column]
  if (!side) return null
  for (const [down, right] of WAYS) {
    const cells: Cell[] = [[row, column]]
    for (const way of [1, -1]) {
      for (let i = way; g[row + i * down]?.[column + i * right] === side; i += way) {
        cells.push([row + i * down, column + i * right])
      }
    }
    if (cells.length >= 4) return cells
  }
  return null
}

/** Drops a chip of the side whose turn it is; false, and nothing changes, where it can't fall. */
export function dropChip(state: FourInARow, column: number): boolean {
  const row = landing(state, column)
  if (state.over || row < 0) return false
  state.g[row][column] = state.turn
  state.moves++
  Object.assign(state, { lastR: row, lastC: column })
  const line = check(state, row, column)
  if (line) state.winCells = line
  state.over = Boolean(line) || state.moves === ROWS * COLS
  if (!state.over) state.turn = 3 - state.turn
  return true
}
