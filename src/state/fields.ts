import { isPlainMap, numberOr, type PlainMap } from '../core/numbers'
import type { GameState } from './game-state'

/**
 * All there is to say about one saved field. The room that owns it adds this row when the game starts; a new game,
 * loading, saving and the copy for other devices do the rest.
 */
export interface Field<T> {
  /** The value in a new game. A field without one is absent until its room first writes it. */
  fresh?: () => T
  /**
   * Answers the nearest sound value to what a loaded state holds; nothing removes the field. Without a repair of its
   * own, a field is held against its fresh value: what is of another kind is replaced, also inside a map.
   */
  repair?: (found: unknown, state: GameState) => T | undefined
  /** Keeps in order what time and play bend. It runs after loading and before every save, so it must be quick. */
  upkeep?: (found: unknown, state: GameState) => T | undefined
  /** Throws, with a word as its message, when a state must neither be stored nor taken over as it is. */
  check?: (state: object) => void
  /** Its place in the copy that backups and the server take; a field without one is no part of it. */
  shared?: number
}

type Row = Field<unknown> & Required<Pick<Field<unknown>, 'repair'>> & { name: string }

/** In the order in which they were added: a repair can rely on those before it. */
const rows: Row[] = []

/** Rooms that share a field, as they do `unlocks`, each add a row for their part of it. */
export function addFields(fields: { [K in keyof GameState]?: Field<GameState[K]> }): void {
  for (const [name, field] of Object.entries(fields) as [string, Field<unknown>][]) {
    const { fresh, repair = (found: unknown) => (fresh ? like(found, fresh()) : found) } = field
    rows.push({ ...field, name, repair })
  }
}

const kindOf = (value: unknown) => {
  if (value === null || (typeof value === 'number' && !Number.isFinite(value))) return 'nothing'
  return Array.isArray(value) ? 'list' : typeof value
}

/** `found`, as far as it is of the same kind as the example; where it isn't, the example stands in. */
export function like<T>(found: unknown, example: T): T {
  if (kindOf(found) !== kindOf(example)) return structuredClone(example)
  if (isPlainMap(found))
    for (const [key, value] of Object.entries(example as PlainMap)) found[key] = like(found[key], value)
  return found as T
}

/** The repair of a field that a new game doesn't have: what is of another kind than the example is removed. */
export const ifLike =
  <T>(example: T) =>
  (found: unknown): T | undefined =>
    kindOf(found) === kindOf(example) ? like(found, example) : undefined

/** A map of counts, whatever it counts. */
export const counts = (found: unknown): Record<string, number> =>
  Object.fromEntries(
    Object.entries(isPlainMap(found) ? found : {}).map(([key, count]) => [key, numberOr(Number(count), 0)]),
  )

function apply(name: string, work: NonNullable<Field<unknown>['repair']>, state: PlainMap): void {
  const value = work(state[name], state as unknown as GameState)
  if (value === undefined) delete state[name]
  else state[name] = value
}

/** What a new game begins with. */
export function freshFields(): PlainMap {
  const state: PlainMap = {}
  for (const { name, fresh } of rows) if (fresh) state[name] = fresh()
  return state
}

/** Mends every field of a state that comes from storage, a save code or another phone. */
export function repairFields(state: PlainMap): void {
  for (const { name, repair } of rows) apply(name, repair, state)
}

/** Does the upkeep of every field that has one. */
export function keepFields(state: PlainMap): void {
  for (const { name, upkeep } of rows) if (upkeep) apply(name, upkeep, state)
}

/** Throws when a state from outside is not sound. */
export function checkFields(state: object): void {
  for (const { check } of rows) check?.(state)
}

/** Mends what the check of a field refuses; what can't be mended throws. */
export function mendFields(state: PlainMap): void {
  for (const { name, repair, check } of rows) {
    try {
      check?.(state)
    } catch {
      apply(name, repair, state)
      check?.(state)
    }
  }
}

/** The fields that backups and the server take, in their order. */
export const sharedFields = (): string[] =>
  rows
    .filter(row => row.shared !== undefined)
    .sort((a, b) => a.shared! - b.shared!)
    .map(row => row.name)
