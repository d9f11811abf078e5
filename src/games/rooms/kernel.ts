import { hasExactly, isPlainMap, type PlainMap } from '../../core/numbers'
import { seeded } from '../../core/seeded'

/** What every room game knows of itself, whatever else its state holds. */
export interface RoomState {
  game: string
  /** Seconds of play. */
  time: number
  over: boolean
  /** The seat that won; null while nobody has, and after a draw or a crash. */
  winner: number | null
}

/** What a player can do in the games of skill. */
export type RoomAction =
  | { kind: 'paddle'; y: number }
  | { kind: 'move'; dir: number }
  | { kind: 'bomb' }
  | { kind: 'jump' }
  | { kind: 'duck'; down: boolean }

/**
 * The rules of one room game. They know no clock and no chance but what they are handed, so that the same seed
 * and the same inputs between the same ticks give the same state on every phone. States are plain data.
 */
export interface Kernel<State extends RoomState, View = State> {
  /** Throws when the game can't be played by `n`. */
  create(n: number, seed: number, variant?: number, mode?: string): State
  /** Applies one action in place; false means that it was refused and nothing has changed. */
  input(s: State, seat: number, action: unknown): boolean
  tick(s: State, dt: number): void
  /** What this seat may see, sharing nothing with the state. */
  project(s: State, seat: number): View
  score(s: State, seat: number): number
}

/** The steps on a board by number: up, right, down, left; y grows downwards. */
export const DIR: readonly (readonly [dx: number, dy: number])[] = [
  [0, -1],
  [1, 0],
  [0, 1],
  [-1, 0],
]

/** Numbers from 0 to 1 that repeat themselves exactly for the same seed. */
export const rng = seeded

/** The next state of the generator that some games keep in their own state. */
export const nextSeed = (seed: number) => (seed * 1664525 + 1013904223) % 4294967296

/** The first end of a game holds. */
export function finish(s: RoomState, winner: number | null): void {
  if (s.over) return
  s.over = true
  s.winner = winner
}

/** The action when it has exactly these keys besides `kind`; actions come from other phones. */
export const readAction = (action: unknown, kind: string, ...keys: string[]): PlainMap | null =>
  isPlainMap(action) && action.kind === kind && hasExactly(action, 'kind', ...keys) ? action : null

export const isWholeWithin = (value: unknown, from: number, to: number): value is number =>
  Number.isInteger(value) && (value as number) >= from && (value as number) <= to

/** The player at this seat while the game is on. */
export const playing = <P>(s: RoomState & { players: P[] }, seat: number): P | undefined =>
  !s.over && isWholeWithin(seat, 0, s.players.length - 1) ? s.players[seat] : undefined

export function checkCount(n: number): void {
  if (!isWholeWithin(n, 2, 4)) throw new Error('player_count')
}

/** A full copy by way of the text that travels to other phones. */
export const copyOf = <T>(s: T): T => JSON.parse(JSON.stringify(s))
