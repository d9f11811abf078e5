import { isPlainMap, type PlainMap } from '../core/numbers'
import { op, slot } from '../core/seams'
import { now } from '../core/time'
import { Zibbo003 } from './contract'
import { checkFields } from './fields'
import { type GameState, S, setState } from './game-state'
import { load } from './load'
import { dirty, inStep, setDirty, setWiping, wiping } from './save'
import { type SaveRecord, saveStore } from './save-port'

const PREFIX = 'ZIBBO1.'
const LONGEST = 2_796_212

declare module './contract' {
  interface Contract {
    prepareImport: typeof prepareImport
  }
}

interface ImportOptions {
  /** Keep this profile's difficulty when it is locked. */
  preserveMode?: boolean
  /** The time since the code was made costs the pets nothing. */
  resetLastSeen?: boolean
}

interface PreparedImport {
  state: GameState
  /** The stored record that the state may replace. */
  expected: Extract<SaveRecord, { ok: true }>
}

/** Whether a pet could live here; the rules of life fill it. */
export const isPet = slot((_pet: unknown) => true)

/** Lets the rules of life run once over the state that is being tried out as `S`; they fill it. */
export const settleIncoming = slot(() => {})

/** Whether a depth run that waits inside a save can go on; the depths fill it. */
export const acceptsDepthRun = slot((_run: unknown) => false)

function encode(text: string): string {
  let bytes = ''
  for (const byte of new TextEncoder().encode(text)) bytes += String.fromCharCode(byte)
  return btoa(bytes)
}

function decode(code: unknown): PlainMap {
  const text = String(code ?? '').trim()
  if (text.length > LONGEST || !text.startsWith(PREFIX)) throw new Error('no_code')
  const bytes = Uint8Array.from(atob(text.slice(PREFIX.length)), sign => sign.charCodeAt(0))
  const state: unknown = JSON.parse(new TextDecoder('utf-8', { fatal: true }).decode(bytes))
  if (!isPlainMap(state)) throw new Error('no_save')
  return state
}

const isPlayed = ({ v, onboarded, pets }: PlainMap) =>
  Boolean(v) && onboarded === true && Array.isArray(pets) && pets.every(pet => isPet(pet))

/** The language and the music that the code's player had chosen on the title screen. */
function takeTitleChoices(clean: GameState, choices: unknown): void {
  if (!isPlainMap(choices)) return
  if (choices.lang === 'de' || choices.lang === 'en') clean.lang = choices.lang
  if (typeof choices.music === 'boolean') clean.sound.music = choices.music
}

/** What belongs to this device's profile and not to the progress. */
function keepOwn(clean: GameState, preserveMode: boolean): void {
  if (S.profiles007) {
    clean.profiles007 = saveStore.clone(S.profiles007)
    clean.playerNickname = S.playerNickname
  }
  if (!preserveMode || !S.modeLock?.locked) return
  clean.mode = S.mode
  clean.modeLock = { ...S.modeLock }
  clean.modeLocked = true
  clean.modeLockedAt = S.modeLock.at
}

/** Lets the rules run over the new state under write protection, and puts everything back as it was. */
function tryOut(state: GameState): void {
  const before = { state: S, dirty, wiping }
  setState(state)
  setWiping(true)
  try {
    settleIncoming()
  } finally {
    setState(before.state)
    setDirty(before.dirty)
    setWiping(before.wiping)
  }
}

/** Turns a save code into a state that is ready to be written, or false. Nothing that runs or is stored changes. */
export function prepareImport(code: unknown, options: ImportOptions = {}): PreparedImport | false {
  const { preserveMode = true, resetLastSeen = true } = options
  try {
    if (wiping || !S || !saveStore.ready()) return false
    const expected = saveStore.readRecord()
    if (!expected.ok || !saveStore.sameProfile(expected, S)) return false
    const incoming = decode(code)
    checkFields(incoming)
    if (!isPlayed(incoming)) return false
    const state = load(JSON.stringify(saveStore.stripProfiles(incoming)))
    if (!state) return false
    takeTitleChoices(state, incoming._onlineTitlePreferences0111)
    keepOwn(state, preserveMode)
    tryOut(state)
    state.extSeq = expected.revision + 1
    const run = (state as unknown as PlainMap)._localDepth04
    if (run && !acceptsDepthRun(run)) return false
    if (resetLastSeen) state.lastSeen = now()
    checkFields(state)
    return { state, expected }
  } catch {
    return false
  }
}

/** Puts a prepared state in the place of the running one. The phone's store does it in its own way. */
export const commitImport = op(({ state, expected }: PreparedImport): boolean => {
  if (!saveStore.write(state, expected)) return false
  inStep(state)
  return true
})

/** Replaces the active profile's progress by the one in the code; false leaves everything as it was. */
export function importCode(code: unknown): boolean {
  const prepared = prepareImport(code)
  return prepared && commitImport(prepared)
}

/** A state as a save code; empty when it can't be one. */
export function codeOf(state: object): string {
  try {
    return PREFIX + encode(JSON.stringify(state))
  } catch {
    return ''
  }
}

/** The running progress as a text to keep or to take to another device; empty when that fails. */
export const exportCode = op((): string => codeOf(saveStore.stripProfiles(S)))

export function install(): void {
  Zibbo003.prepareImport = prepareImport
}
