import { callHost } from '../core/host'
import { isCount, isPlainMap, isSame, type PlainMap } from '../core/numbers'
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

/** The app's last answer: it gives the same long text again until somebody writes. */
let heard: { text: string; answer: unknown } = { text: '', answer: null }

function readAnswer(given: unknown): unknown {
  if (typeof given !== 'string') return given
  if (given !== heard.text) heard = { text: given, answer: JSON.parse(given) }
  return heard.answer
}

function hostCall(method: HostMethod, ...args: unknown[]): HostAnswer {
  const host = bridge()
  if (typeof host?.[method] !== 'function') return { ok: false, reason: 'bridge_unavailable' }
  try {
    const value = readAnswer(callHost(host, method, ...args))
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

function parseMap(raw: string): PlainMap | null {
  try {
    const value: unknown = JSON.parse(raw)
    return isPlainMap(value) ? value : null
  } catch {
    // What is no JSON is no state either.
    return null
  }
}

/** What is asked of a stored text again and again. */
interface Facts {
  stamp: SaveStamp
  /** The profiles as a text; empty when there are none. */
  profiles: string
  playerNickname: unknown
  /** Whether every profile belongs to this installation's save line. */
  bound: boolean | 'invalid'
}

function factsOf(state: PlainMap, profiles = JSON.stringify(state.profiles007) ?? ''): Facts {
  return { stamp: stamp(state), profiles, playerNickname: state.playerNickname, bound: isBound(state) }
}

function isBound(state: PlainMap): boolean | 'invalid' {
  const profiles = state.profiles007
  if (profiles !== undefined && !(isPlainMap(profiles) && Array.isArray(profiles.slots))) return 'invalid'
  const snapshots = isPlainMap(profiles)
    ? (profiles.slots as unknown[]).map(slot => (isPlainMap(slot) ? slot.save : null)).filter(isPlainMap)
    : []
  return [state, ...snapshots].every(save => save._localSave04)
}

/** The text looked through last. One commit asks for the same text several times; any other text is read anew. */
let known: { raw: string; facts: Facts | null } = { raw: '', facts: null }

function lookThrough(raw: string): Facts | null {
  if (raw !== known.raw) {
    const state = parseMap(raw)
    known = { raw, facts: state && factsOf(state) }
  }
  return known.facts
}

/** Lets a record through only when its text is a state with exactly the record's own stamp. */
function checkRecord(answer: PlainMap): SaveRecord {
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
    const facts = lookThrough(raw)
    if (!facts || !sameStamp(facts.stamp, { revision, profileId, epoch })) return fail('stored_save_invalid')
  }
  saveStore.lastError = ''
  newest = raw
  return { ok: true, raw, revision, profileId, epoch }
}

function readBrowser(): SaveRecord {
  try {
    const raw = localStorage.getItem(SAVE_KEY)
    if (raw === null) return checkRecord({ ok: true, raw, revision: 0, profileId: '', epoch: 0 })
    const facts = lookThrough(raw)
    if (facts) return checkRecord({ ok: true, raw, ...facts.stamp })
  } catch {
    // Storage that can't be read is reported like a text that can't.
  }
  saveStore.lastError = 'storage_read_failed'
  return failure('storage_read_failed')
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
    const bound = lookThrough(answer.raw)?.bound ?? 'invalid'
    if (bound === 'invalid') {
      saveStore.lastError = 'stored_save_invalid'
      return failure('stored_save_invalid')
    }
    if (!bound || answer.localBindingRequired === true)
      answer = hostCall('migrateLocal', answer.revision, answer.profileId, answer.epoch)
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

/** What a call ends with that the phone has not refused. */
const LOST = ['bridge_exception', 'bridge_contract']

function commitToHost(method: 'write' | 'manage', text: string, facts: Facts, expected: SaveStamp): boolean {
  attempted = text
  let answer = hostCall(method, expected.revision, expected.profileId, expected.epoch, text)
  // The phone may have done it all the same, and only its answer got lost
  if (!answer.ok && LOST.includes(answer.reason as string)) {
    const found = hostCall('read')
    if (found.raw === text) answer = found
  }
  if (answer.raw === text) known = { raw: text, facts }
  const record = checkRecord(answer)
  if (!record.ok) return false
  if (record.raw !== text || !sameStamp(record, facts.stamp)) refuse('write_readback_mismatch')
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
function keepsProfiles(before: string, next: string): boolean {
  if (before === next) return true
  const [found, wanted] = [before, next].map(text => JSON.parse(text || 'null'))
  if (isSame(found, wanted)) return true
  mendParked(found)
  return isSame(found, wanted)
}

function commitToBrowser(
  method: 'write' | 'manage',
  text: string,
  facts: Facts,
  expected: SaveStamp,
): boolean {
  const stored = readRecord()
  if (!stored.ok) return false
  if (!sameStamp(stored, expected)) refuse('conflict')
  const before = stored.raw === null ? null : lookThrough(stored.raw)
  if (method === 'manage') {
    if (facts.stamp.epoch !== expected.epoch + 1) refuse('epoch_not_increased')
  } else if (before?.profiles || facts.profiles) {
    const kept =
      before?.playerNickname === facts.playerNickname && keepsProfiles(before?.profiles ?? '', facts.profiles)
    if (!stored.profileId || !kept) refuse('profile_change_requires_manage')
  }
  try {
    localStorage.setItem(SAVE_KEY, text)
    if (localStorage.getItem(SAVE_KEY) !== text) refuse('storage_write_failed')
  } catch {
    refuse('storage_write_failed')
  }
  known = { raw: text, facts }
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
    const { text, profiles } = validate(state)
    const facts = factsOf(state as PlainMap, profiles)
    if (facts.stamp.revision <= expected.revision) refuse('revision_not_increased')
    return (bridge() ? commitToHost : commitToBrowser)(method, text, facts, expected)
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
  const text = guarded(() => validate(parseMap(raw)).text)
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
