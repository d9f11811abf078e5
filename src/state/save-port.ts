import { ask } from '../core/host'
import { isCount, isPlainMap, type PlainMap } from '../core/numbers'
import { op } from '../core/seams'
import { normalizeNickname } from './nickname'
import { entered } from './playing'
import { mendParked, refuse, validate } from './save-check'

/** What every committed write is compared with: the writer must have seen the newest record of its own profile. */
export interface SaveStamp {
  revision: number
  profileId: string
  epoch: number
}

export type SaveRecord = ({ ok: true; raw: string | null } & SaveStamp) | { ok: false; reason: string }

type HostMethod =
  | 'read'
  | 'initialize'
  | 'migrateLocal'
  | 'write'
  | 'manage'
  | 'restoreLocal'
  | 'listRecovery'
  | 'readRecovery'

type HostAnswer = PlainMap & { ok: boolean }

/** The phone app's own store: one record, replaced only by compare-and-swap. */
type SaveBridge = Record<HostMethod, (...args: never[]) => unknown> & {
  stateHash(text: string): string
}

declare global {
  interface Window {
    PetSaveBridge007?: SaveBridge
  }
}

export const SAVE_KEY = 'zibbo_save'

const failure = (reason: string): SaveRecord => ({ ok: false, reason })

const bridge = (): SaveBridge | undefined =>
  typeof window === 'undefined' ? undefined : window.PetSaveBridge007

/** The lock screen and the overlay window read and write the same record, but never manage profiles. */
const isMainPage = () => typeof location === 'undefined' || !/(lock|overlay)\.html$/.test(location.pathname)

let invalidated = false
let initializing = false
let initializationError = ''

function stamp(state: unknown): SaveStamp {
  const { extSeq, profiles007 } = isPlainMap(state) ? state : ({} as PlainMap)
  const profiles = isPlainMap(profiles007) ? profiles007 : {}
  return {
    revision: isCount(extSeq) ? extSeq : 0,
    profileId: typeof profiles.activeId === 'string' ? profiles.activeId : '',
    epoch: isCount(profiles.epoch) ? profiles.epoch : 0,
  }
}

/** The stamp of a state, of a record, or of a stamp itself. */
function toStamp(value: unknown): SaveStamp {
  if (!isPlainMap(value)) return stamp(null)
  if (Object.hasOwn(value, 'v') || Object.hasOwn(value, 'profiles007')) return stamp(value)
  return Object.hasOwn(value, 'profileId') ? (value as unknown as SaveStamp) : stamp(null)
}

const sameStamp = (a: SaveStamp, b: SaveStamp) =>
  a.revision === b.revision && a.profileId === b.profileId && a.epoch === b.epoch

const sameProfile = (a: unknown, b: unknown) => {
  const [first, second] = [toStamp(a), toStamp(b)]
  return first.profileId === second.profileId && first.epoch === second.epoch
}

function hostCall(method: HostMethod, ...args: unknown[]): HostAnswer {
  const host = bridge()
  if (typeof host?.[method] !== 'function') return { ok: false, reason: 'bridge_unavailable' }
  try {
    const value = ask(host, method, ...args)
    return isPlainMap(value) && typeof value.ok === 'boolean'
      ? (value as HostAnswer)
      : { ok: false, reason: 'bridge_contract' }
  } catch {
    return { ok: false, reason: 'bridge_exception' }
  }
}

/** The text of the newest record that this page has read or written. */
export let newest: string | null = null

/** The text that this page tried to store last. */
export let attempted: string | null = null

let lastRead: { raw: string; state: PlainMap | null } = { raw: '', state: null }

/** The state of a stored text. One commit asks several times for the same text, so never change the answer. */
function parseMap(raw: string): Readonly<PlainMap> | null {
  if (raw === lastRead.raw) return lastRead.state
  let value: unknown
  try {
    value = JSON.parse(raw)
  } catch {
    // What is no JSON is no state either.
  }
  lastRead = { raw, state: isPlainMap(value) ? value : null }
  return lastRead.state
}

/** Lets a record through only when its text is a state with exactly the record's own stamp. */
function checkRecord(answer: PlainMap, parsed?: PlainMap | null): SaveRecord {
  const fail = (reason: string) => {
    saveStore.lastError = reason
    return failure(reason)
  }
  if (answer.ok !== true)
    return fail(typeof answer.reason === 'string' && answer.reason ? answer.reason : 'read_failed')
  const { raw, revision, profileId, epoch } = answer
  if (!isCount(revision) || !isCount(epoch) || typeof profileId !== 'string') return fail('bridge_contract')
  if (raw !== null && typeof raw !== 'string') return fail('bridge_contract')
  if (raw !== null) {
    const state = parsed ?? parseMap(raw)
    if (!state || !sameStamp(stamp(state), { revision, profileId, epoch })) return fail('stored_save_invalid')
  }
  saveStore.lastError = ''
  newest = raw
  return { ok: true, raw, revision, profileId, epoch }
}

function readBrowser(): SaveRecord {
  try {
    const raw = localStorage.getItem(SAVE_KEY)
    if (raw === null) return checkRecord({ ok: true, raw, revision: 0, profileId: '', epoch: 0 })
    const state = parseMap(raw)
    if (state) return checkRecord({ ok: true, raw, ...stamp(state) }, state)
  } catch {
    // Storage that can't be read is reported like a text that can't.
  }
  saveStore.lastError = 'storage_read_failed'
  return failure('storage_read_failed')
}

/** Every profile of a stored state must belong to this installation's save line. */
function needsBinding(answer: HostAnswer): boolean | 'invalid' {
  const state = parseMap(answer.raw as string)
  if (!state) return 'invalid'
  const profiles = state.profiles007
  if (profiles !== undefined && !(isPlainMap(profiles) && Array.isArray(profiles.slots))) return 'invalid'
  const snapshots = isPlainMap(profiles)
    ? (profiles.slots as unknown[]).map(slot => (isPlainMap(slot) ? slot.save : null)).filter(isPlainMap)
    : []
  return answer.localBindingRequired === true || [state, ...snapshots].some(save => !save._localSave04)
}

function readHost(): SaveRecord {
  let answer = hostCall('read')
  if (isMainPage() && answer.ok && answer.raw === null) {
    if (!initializing) {
      initialize()
      answer = hostCall('read')
    }
    if (answer.ok && answer.raw === null) {
      saveStore.lastError = initializationError || 'initialization_pending'
      return failure(saveStore.lastError)
    }
  }
  if (answer.ok && typeof answer.raw === 'string' && typeof bridge()?.migrateLocal === 'function') {
    const binding = needsBinding(answer)
    if (binding === 'invalid') {
      saveStore.lastError = 'stored_save_invalid'
      return failure('stored_save_invalid')
    }
    if (binding) answer = hostCall('migrateLocal', answer.revision, answer.profileId, answer.epoch)
  }
  return checkRecord(answer)
}

/** The newest stored record; the phone's save session answers for it while a batch is open. */
const readRecord = op((): SaveRecord => (bridge() ? readHost() : readBrowser()))

/** Brings the phone app's store to life, with the save of an earlier browser start when there is one. */
function initialize(): boolean {
  if (!bridge() || !isMainPage() || initializing) return false
  initializing = true
  try {
    initializationError = ''
    const found = checkRecord(hostCall('read'))
    if (!found.ok) {
      initializationError = found.reason
      return false
    }
    if (found.raw !== null) return true
    let legacy: string | null
    try {
      legacy = localStorage.getItem(SAVE_KEY)
    } catch {
      initializationError = 'legacy_read_failed'
      saveStore.lastError = initializationError
      return false
    }
    let answer = hostCall('initialize', legacy ?? '{}')
    if (!answer.ok && answer.reason === 'already_initialized') answer = hostCall('read')
    const made = checkRecord(answer)
    if (made.ok && made.raw !== null) return true
    initializationError = made.ok ? 'initialize_failed' : made.reason
    return false
  } finally {
    initializing = false
  }
}

/** Runs a step that refuses by throwing a word; the word goes to `lastError`, any other failure as `invalid_state`. */
function guarded<T>(step: () => T): T | false {
  try {
    return step()
  } catch (error) {
    const message = error instanceof Error ? error.message : ''
    saveStore.lastError = /^\w+$/.test(message) ? message : 'invalid_state'
    return false
  }
}

const sameJson = (a: unknown, b: unknown): boolean => {
  if (a === b) return true
  if (Array.isArray(a) || Array.isArray(b)) {
    return (
      Array.isArray(a) &&
      Array.isArray(b) &&
      a.length === b.length &&
      a.every((value, i) => sameJson(value, b[i]))
    )
  }
  if (!isPlainMap(a) || !isPlainMap(b)) return false
  const keys = Object.keys(a)
  return (
    keys.length === Object.keys(b).length &&
    keys.every(key => Object.hasOwn(b, key) && sameJson(a[key], b[key]))
  )
}

/** What a call ends with that the phone has not refused. */
const LOST = ['bridge_exception', 'bridge_contract']

function commitToHost(
  method: 'write' | 'manage',
  state: PlainMap,
  expected: SaveStamp,
  text: string,
): boolean {
  attempted = text
  let answer = hostCall(method, expected.revision, expected.profileId, expected.epoch, text)
  // The phone may have done it all the same, and only its answer got lost
  if (!answer.ok && LOST.includes(answer.reason as string)) {
    const found = hostCall('read')
    if (found.raw === text) answer = found
  }
  const record = checkRecord(answer, answer.raw === text ? state : undefined)
  if (!record.ok) return false
  if (record.raw !== text || !sameStamp(record, stamp(state))) refuse('write_readback_mismatch')
  if (method === 'manage' && record.profileId) {
    try {
      localStorage.removeItem(SAVE_KEY)
    } catch {
      // The old browser record is only a leftover.
    }
  }
  return true
}

/** Whether all profiles stay as they are; what had to be mended in a parked one is no change of the player's. */
function keepsProfiles(before: unknown, next: unknown): boolean {
  if (sameJson(before, next)) return true
  const mended = clone(before ?? null)
  mendParked(mended)
  return sameJson(mended, next)
}

function commitToBrowser(
  method: 'write' | 'manage',
  state: PlainMap,
  expected: SaveStamp,
  text: string,
): boolean {
  const stored = readRecord()
  if (!stored.ok) return false
  if (!sameStamp(stored, expected)) refuse('conflict')
  const before = stored.raw === null ? {} : parseMap(stored.raw)
  if (!before) refuse('stored_save_invalid')
  const next = state.profiles007
  if (method === 'manage') {
    if (!isPlainMap(next) || next.epoch !== expected.epoch + 1) refuse('epoch_not_increased')
  } else if (before.profiles007 !== undefined || next !== undefined) {
    const kept = keepsProfiles(before.profiles007, next) && before.playerNickname === state.playerNickname
    if (!stored.profileId || !kept) refuse('profile_change_requires_manage')
  }
  try {
    localStorage.setItem(SAVE_KEY, text)
    if (localStorage.getItem(SAVE_KEY) !== text) refuse('storage_write_failed')
  } catch {
    refuse('storage_write_failed')
  }
  saveStore.lastError = ''
  newest = text
  return true
}

function commit(method: 'write' | 'manage', state: unknown, given: unknown): boolean {
  return guarded(() => {
    if (invalidated || (method === 'manage' && !isMainPage()) || (method === 'write' && !ready()))
      refuse('profile_not_ready')
    const expected = toStamp(given)
    if (!isCount(expected.revision) || !isCount(expected.epoch) || typeof expected.profileId !== 'string') {
      refuse('invalid_expected')
    }
    const text = validate(state)
    const map = state as PlainMap
    if (!isCount(map.extSeq) || map.extSeq <= expected.revision) refuse('revision_not_increased')
    return bridge() ? commitToHost(method, map, expected, text) : commitToBrowser(method, map, expected, text)
  })
}

const ready = () => !invalidated && (!isMainPage() || entered)

const clone = <T>(value: T): T => JSON.parse(JSON.stringify(value))

function stripProfiles(state: object): PlainMap {
  const { profiles007: _profiles, playerNickname: _name, ...rest } = state as PlainMap
  return clone(rest)
}

const nickname = (state: unknown, language: string): string =>
  normalizeNickname(isPlainMap(state) ? state.playerNickname : '') ||
  (language === 'en' ? 'Player' : 'Spieler')

function stateHash(text: string): string {
  try {
    const digest = bridge()?.stateHash(text)
    return typeof digest === 'string' && /^[\da-f]{64}$/.test(digest) ? digest : ''
  } catch {
    return ''
  }
}

function restoreLocal(raw: string, expected: SaveStamp): SaveRecord {
  const text = guarded(() => validate(clone(parseMap(raw))))
  if (text === false) return failure(saveStore.lastError)
  return checkRecord(hostCall('restoreLocal', expected.revision, expected.profileId, expected.epoch, text))
}

/**
 * The one gate to the stored save. Every reader and writer of every page goes through it; a refused write leaves
 * the stored record as it was, answers false and says why in `lastError`.
 */
export const saveStore = {
  lastError: '',
  get native() {
    return bridge() !== undefined
  },
  get main() {
    return isMainPage()
  },
  readRecord,
  read(): string | null {
    const record = readRecord()
    return record.ok ? record.raw : null
  },
  write: op((state: object, expected: unknown): boolean => commit('write', state, expected)),
  manage: (state: object, expected: unknown): boolean => commit('manage', state, expected),
  stamp,
  sameProfile,
  ready,
  invalidate(): void {
    invalidated = true
  },
  initialize,
  clone,
  stripProfiles,
  normalizeNickname,
  nickname,
  stateHash,
  restoreLocal,
  listRecovery: (expected: SaveStamp, offset = 0) =>
    hostCall('listRecovery', expected.profileId, expected.epoch, offset),
  readRecovery: (id: string, expected: SaveStamp) =>
    hostCall('readRecovery', expected.profileId, expected.epoch, id),
}

export function install(): void {
  initialize()
}
