/*
 * Defines the shape of the pet index and brings whatever a state holds into it. repairIndex looks
 * for each fact in the nested form and then in the flat one, sends it through toMap with a
 * converter of its own, and puts the result back on the state. A WeakSet shared by all calls
 * remembers finished indexes, so later calls hand back the same object and callers may change it
 * in place.
 */
import { isPlainMap, numberOr, type PlainMap } from '../../core/numbers'
import type { GameState } from '../../state/game-state'
import type { Form, Stage } from '../../state/records'

/** A pet as it was last seen; it stays when the pet has gone. */
export interface PetPortrait {
  species: string
  name: string
  form: Form | null
  stage: Stage
  size: number
  bond: number
}

/**
 * bond and pets are both keyed by pet id. They can differ: after level 25 and then 3, bond still
 * holds 25 while the portrait says 3.
 */
export interface PetFacts {
  species: Record<string, { discovered: boolean; hatched: boolean }>
  forms: Record<string, boolean>
  stages: Record<string, boolean>
  bond: Record<string, number>
  pets: Record<string, PetPortrait>
}

interface PetIndexRecord {
  v: 1
  facts: PetFacts
  milestones: Record<string, 'ready' | 'done'>
}

declare module '../../state/game-state' {
  interface GameState {
    petIndex: PetIndexRecord
  }
}

export const blankIndex = (): PetIndexRecord => ({
  v: 1,
  facts: { species: {}, forms: {}, stages: {}, bond: {}, pets: {} },
  milestones: {},
})

/** A map from a map or from a list of keys; anything else is empty. */
export function toMap<T>(value: unknown, convert: (entry: unknown) => T): Record<string, T> {
  // In a list the entry is both key and value: ['mopsi'] with toSpecies gives mopsi as discovered
  // but not hatched. Null entries are dropped, and duplicates fall together.
  if (Array.isArray(value)) {
    return Object.fromEntries(
      value.filter(entry => entry != null).map(entry => [String(entry), convert(entry)]),
    )
  }
  if (!isPlainMap(value)) return {}
  return Object.fromEntries(Object.entries(value).map(([key, entry]) => [key, convert(entry)]))
}

const toSpecies = (entry: unknown) =>
  isPlainMap(entry)
    ? { discovered: Boolean(entry.discovered), hatched: Boolean(entry.hatched) }
    : { discovered: Boolean(entry), hatched: false }

/**
 * A wrapped flag such as { value: false } must be opened first, since the object itself would
 * count as true.
 */
const toFlag = (entry: unknown) =>
  isPlainMap(entry) && 'value' in entry ? Boolean(entry.value) : Boolean(entry)
/**
 * Text is read as a number: '7.4' becomes 7, while 'x' and negative values become 0.
 */
const toBond = (entry: unknown) => Math.max(0, Math.round(numberOr(Number(entry), 0)))
const toPortrait = (entry: unknown) => (isPlainMap(entry) ? { ...entry } : {}) as unknown as PetPortrait

function toMilestones(value: unknown): PetIndexRecord['milestones'] {
  const states = Object.entries(isPlainMap(value) ? value : {}).map(([id, entry]) => [
    id,
    isPlainMap(entry) ? entry.state : entry,
  ])
  // Locked is not stored; a missing entry stands for it.
  return Object.fromEntries(states.filter(([, state]) => state === 'ready' || state === 'done'))
}

/**
 * Membership goes by object identity, so a copied or freshly parsed index is repaired once more.
 */
const inShape = new WeakSet<object>()

/** Brings the index of a state into today's form; an older, flat one is taken over. */
export function repairIndex(state: GameState | null): PetIndexRecord | null {
  if (!state) return null
  if (isPlainMap(state.petIndex) && inShape.has(state.petIndex)) return state.petIndex
  const index: PlainMap = isPlainMap(state.petIndex) ? state.petIndex : {}
  const facts: PlainMap = isPlainMap(index.facts) ? index.facts : {}
  // The first value that is not null wins, with nested facts before flat fields. An empty map
  // under facts therefore still hides a filled flat one.
  const field = (...names: string[]) =>
    names.map(name => facts[name]).find(value => value != null) ??
    names.map(name => index[name]).find(value => value != null)
  const repaired: PetIndexRecord = {
    v: 1,
    facts: {
      species: toMap(field('species'), toSpecies),
      forms: toMap(field('forms'), toFlag),
      stages: toMap(field('stages'), toFlag),
      bond: toMap(field('bond', 'bonds'), toBond),
      pets: toMap(field('pets'), toPortrait),
    },
    milestones: toMilestones(index.milestones),
  }
  state.petIndex = repaired
  inShape.add(repaired)
  return repaired
}
