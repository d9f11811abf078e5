import { isPlainMap, type PlainMap } from '../core/numbers'
import { freshFields, repairFields } from './fields'
import type { GameState } from './game-state'
import { saveStore } from './save-port'
import { migrationState } from './schema'

/** A fresh state. It continues the revision of the state it replaces. */
export const defaultState = (): GameState => migrationState(freshFields()) as unknown as GameState

/** A map with such a member can't be turned into text or a number, and throws wherever one tries. */
const UNSPEAKABLE = ['toString', 'valueOf', '__proto__']

/** The other profiles keep theirs until they are entered: a plain save must not change them. */
function dropUnspeakable(value: unknown): void {
  if (typeof value !== 'object' || value === null) return
  for (const key of UNSPEAKABLE) if (Object.hasOwn(value, key)) delete (value as PlainMap)[key]
  for (const [key, inner] of Object.entries(value)) if (key !== 'profiles007') dropUnspeakable(inner)
}

/** Turns a save text into a state that every rule can trust, or null when it is none. It never throws. */
export function load(candidate?: unknown): GameState | null {
  try {
    const raw = typeof candidate === 'string' ? candidate : saveStore.read()
    const state: unknown = raw && JSON.parse(raw)
    if (!isPlainMap(state) || !state.v) return null
    dropUnspeakable(state)
    repairFields(state)
    return migrationState(state) as unknown as GameState
  } catch {
    return null
  }
}
