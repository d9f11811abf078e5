import { byteLength, isCount, isPlainMap, type PlainMap } from '../core/numbers'
import { slot } from '../core/seams'
import { checkFields, sharedFields } from './fields'

const PRIVATE = 'profiles007 playerNickname tx photos files photoData auth identity account credentials'

const LARGEST_COPY = 2_097_152
const MOST_CHANGES = 4096
const DEEPEST_PATH = 24
const NEVER_A_KEY = ['__proto__', 'prototype', 'constructor']

const fail = (code: string): never => {
  throw new Error(code)
}

/** Whether remembered game controls are in order; the games fill it. */
export const checkControls = slot((_controls: unknown) => true)

const excluded: readonly string[] = Object.freeze(PRIVATE.split(' '))

/** A copy of what the player has achieved, without names, ledgers, photos or accounts. */
function project(state: unknown): PlainMap {
  if (!isPlainMap(state)) return fail('ORIGINAL_STATE_REQUIRED')
  const { fields } = PetOriginalStateImport
  const unknown = Object.keys(state).filter(
    key => !fields.includes(key) && !excluded.includes(key) && !key.startsWith('_online'),
  )
  if (unknown.length) fail(`ORIGINAL_IMPORT_UNKNOWN_FIELD:${unknown.join(',')}`)
  checkFields(state)
  if (state.controls043 !== undefined && !checkControls(state.controls043)) fail('ORIGINAL_CONTROLS043')
  const present = fields.filter(key => Object.hasOwn(state, key))
  const text = JSON.stringify(Object.fromEntries(present.map(key => [key, state[key]])))
  if (byteLength(text) > LARGEST_COPY) fail('ORIGINAL_STATE_LIMIT')
  return JSON.parse(text)
}

/** Which parts of the game state may leave the device. */
export const PetOriginalStateImport = Object.freeze({
  /** Complete as soon as every room has added its fields. */
  get fields(): readonly string[] {
    return Object.freeze(sharedFields())
  },
  excluded,
  project,
})

/** The one text of a value: whoever has the same content has the same text, whatever order its keys came in. */
function encode(value: unknown): string {
  if (typeof value === 'number' && !Number.isFinite(value)) fail('SYNC_NUMBER')
  if (Array.isArray(value)) return `[${value.map(entry => encode(entry) ?? 'null').join()}]`
  if (!isPlainMap(value)) return JSON.stringify(value)
  const keys = Object.keys(value).sort()
  if (keys.some(key => NEVER_A_KEY.includes(key))) fail('SYNC_FIELD')
  const present = keys.filter(key => value[key] !== undefined)
  return `{${present.map(key => `${JSON.stringify(key)}:${encode(value[key])}`).join()}}`
}

type Path = (string | number)[]

/** One step from an old value to a new one. */
export interface Change {
  op: 'set' | 'remove'
  path: Path
  value?: unknown
}

function compare(before: unknown, after: unknown, path: Path, changes: Change[]): void {
  if (encode(before) === encode(after)) return
  if (isPlainMap(before) && isPlainMap(after)) {
    for (const key of Object.keys(before)) {
      if (!Object.hasOwn(after, key)) changes.push({ op: 'remove', path: [...path, key] })
    }
    for (const key of Object.keys(after)) {
      if (Object.hasOwn(before, key)) compare(before[key], after[key], [...path, key], changes)
      else changes.push({ op: 'set', path: [...path, key], value: structuredClone(after[key]) })
    }
  } else if (Array.isArray(before) && Array.isArray(after) && before.length === after.length) {
    before.forEach((entry, i) => {
      compare(entry, after[i], [...path, i], changes)
    })
  } else changes.push({ op: 'set', path, value: structuredClone(after) })
  if (changes.length > MOST_CHANGES) fail('SYNC_CHANGE_LIMIT')
}

/** What turns `before` into `after`. A list that grew or shrank is replaced as a whole. */
function difference(before: unknown, after: unknown): Change[] {
  const changes: Change[] = []
  compare(before, after, [], changes)
  return changes
}

const isStep = (step: unknown) => (typeof step === 'string' ? !NEVER_A_KEY.includes(step) : isCount(step))

const isChange = (change: unknown): change is Change =>
  isPlainMap(change) &&
  (change.op === 'remove' || (change.op === 'set' && change.value !== undefined)) &&
  Array.isArray(change.path) &&
  change.path.length > 0 &&
  change.path.length <= DEEPEST_PATH &&
  change.path.every(isStep)

/** Whether `step` names something that is there. */
const holds = (place: unknown, step: string | number): place is PlainMap =>
  Array.isArray(place)
    ? typeof step === 'number' && step < place.length
    : isPlainMap(place) && typeof step === 'string' && Object.hasOwn(place, step)

function apply(root: unknown, { op, path, value }: Change): void {
  let place = root
  for (const step of path.slice(0, -1)) place = holds(place, step) ? place[step] : fail('SYNC_JOURNAL')
  const last = path[path.length - 1]
  const isNew = op === 'set' && isPlainMap(place) && typeof last === 'string'
  if (!isNew && !holds(place, last)) fail('SYNC_JOURNAL')
  if (op === 'set') (place as PlainMap)[last] = structuredClone(value)
  else if (Array.isArray(place)) fail('SYNC_JOURNAL')
  else delete (place as PlainMap)[last]
}

/** A new value with the changes made in their order; one that doesn't fit refuses them all. */
function applyPatch<T>(value: T, patch: unknown): T {
  const fits = Array.isArray(patch) && patch.length <= MOST_CHANGES && patch.every(isChange)
  if (!fits) return fail('SYNC_JOURNAL')
  const next = structuredClone(value)
  for (const change of patch as Change[]) apply(next, change)
  return next
}

/** The language in which two devices compare and retell what happened to a value. */
export const PetSingleSaveCodec = Object.freeze({ encode, difference, applyPatch })
