import { isFiniteNumber, isPlainMap, type PlainMap } from '../../core/numbers'
import type { RandomSource } from '../../core/random'
import { ArenaRules011, type OnlineArenaMatch } from '../../games/combat/online-rules'
import type { FightSide } from '../../games/combat/turns'

/** One number that was drawn, and what for. */
export interface TapeRow {
  site: string
  value: number
}

const isRow = (row: unknown): row is TapeRow =>
  isPlainMap(row) && isFiniteNumber(row.value) && row.value >= 0 && row.value < 1

/** Chance that has been drawn already: it gives the same again, in its order, and only for the same purpose. */
export class Tape {
  private readonly rows: readonly unknown[]
  private next = 0

  constructor(rows: readonly unknown[]) {
    this.rows = rows
  }

  readonly draw: RandomSource = site => {
    const row = this.rows[this.next]
    if (!isRow(row) || row.site !== site) throw new Error('RANKED_RANDOM_TAPE')
    this.next++
    return row.value
  }

  get isUsedUp(): boolean {
    return this.next === this.rows.length
  }
}

/** What a move of a ranked fight can change of a fighter. */
const COMPARED = ['hp', 'max', 'atk', 'def', 'spd', 'fokus', 'block', 'charm', 'cd', 'status'] as const

const sum = (state: PlainMap, side: FightSide) =>
  COMPARED.map(member => JSON.stringify((state[side] as PlainMap)[member]) ?? '').join()

/**
 * Plays a move of the server again, by the same rules and with the numbers that the server drew. Throws when something
 * else comes out of it than the server says.
 */
export function replayMove(after: PlainMap): void {
  const { lastEvent, winner } = after
  const { move, before, randomTape } = lastEvent as PlainMap
  const tape = new Tape(randomTape as unknown[])
  const match = before as unknown as OnlineArenaMatch
  const command = { revision: match.revision, move: String(move) }
  const result = ArenaRules011.applyCommand(match, match.turn, command, tape.draw)
  if (!result.ok) throw new Error('RANKED_EVENT')
  if (!tape.isUsedUp) throw new Error('RANKED_RANDOM_REMAINDER')
  if (result.state.winner !== winner) throw new Error('RANKED_FINAL_STATE')
  const state = result.state as unknown as PlainMap
  if ((['A', 'B'] as const).some(side => sum(state, side) !== sum(after, side))) {
    throw new Error('RANKED_REPLAY_MISMATCH')
  }
}
