import { tryAsk } from '../core/host'
import { isPlainMap, type PlainMap } from '../core/numbers'
import { event } from '../core/seams'
import { setLanguage } from '../core/texts'
import type { SaveCause } from '../state/causes'
import { type GameState, S, setState } from '../state/game-state'
import { load } from '../state/load'
import { LocalSession } from '../state/phone/save-session'
import type { PetRecord } from '../state/records'
import { commit, leaveToOtherProfile } from '../state/save'
import { SAVE_KEY, saveStore } from '../state/save-port'

type BuddyCause = Extract<SaveCause, { action: `buddy-${string}` }>

declare global {
  interface Window {
    /** Says whether the pet may live outside the game now, and for which profile. */
    PetCompanionNative?: object
  }
}

/** A deed could not be stored. */
export const saveFailed = event()

/** The record belongs to another profile now: this page begins anew with it. */
export const profileLeft = event()

let writer: LocalSession | null = null
let closed = false

function context(): PlainMap {
  const answer = tryAsk(window.PetCompanionNative, 'context')
  return isPlainMap(answer) ? answer : {}
}

function unbind(): void {
  writer?.close()
  writer = null
}

/** Binds a writer to the stored profile while the phone lets the pet live outside the game. */
function refresh(): void {
  if (closed) return
  if (context().active !== true) {
    unbind()
    return
  }
  const record = saveStore.readRecord()
  if (!record.ok || !record.profileId) return
  if (writer?.active && saveStore.sameProfile(writer.binding, record)) return
  unbind()
  try {
    writer = new LocalSession().install({ failed: () => saveFailed() })
  } catch {
    // A record without a state: the next visit tries again
    return
  }
  dispatchEvent(new StorageEvent('storage', { key: SAVE_KEY }))
}

/** The gate between the phone and this page; a plain browser has none, and everything is open. */
const gate = {
  get ready(): boolean {
    if (closed || !writer?.active) return false
    const { active, profileId, epoch } = context()
    return active === true && profileId === writer.binding.profileId && epoch === writer.binding.epoch
  },
  get sync() {
    return writer
  },
  refresh,
  close(): void {
    closed = true
    unbind()
  },
}

const hasGate = () => Boolean(window.PetCompanionNative)

/** Whether the pet may live and be cared for here now. */
export const isReady = (): boolean => !hasGate() || gate.ready

/** The pet that lives outside the game: the active one, which the state as it was stored may not name. */
const leading = ({ pets, activeIdx }: GameState): PetRecord | null => pets?.[activeIdx] ?? pets?.[0] ?? null

export const buddy = (): PetRecord | null => (S ? leading(S) : null)

let left = false

function leaveProfile(): void {
  if (left) return
  left = true
  setState(null)
  profileLeft()
  leaveToOtherProfile()
}

/** The stored text that the state in memory came from. */
let known: string | null = null

function adopt(raw: string): void {
  if (raw === known) return
  const state = load(raw)
  if (!state) return
  if (S && !saveStore.sameProfile(state, S)) {
    leaveProfile()
    return
  }
  known = raw
  setState(state)
  setLanguage(state.lang)
}

/** Looks at what the game, or the other page, has stored meanwhile. */
export function readSave(): void {
  if (left) return
  const record = saveStore.readRecord()
  if (!record.ok) return
  if (record.raw !== null) adopt(record.raw)
  else if (S) leaveProfile()
}

function store<T>(change: (state: GameState, pet: PetRecord) => T | false, cause: BuddyCause): T | false {
  const record = saveStore.readRecord()
  if (!record.ok || record.raw === null) return false
  // As it was stored, unmended: fields whose owners live in the game alone stay as they are
  const fresh: GameState = JSON.parse(record.raw)
  if (!S || !saveStore.sameProfile(fresh, S)) {
    leaveProfile()
    return false
  }
  const pet = leading(fresh)
  if (!pet || pet.id !== cause.petId) return false
  const result = change(fresh, pet)
  if (result === false) return false
  // Its time away isn't over: `lastSeen` stays until the game itself has caught up with it
  fresh.extSeq = record.revision + 1
  const stored = commit(fresh, record, cause)
  readSave()
  return stored && result
}

/**
 * Does one deed to the newest stored state, in one compared write. False: nothing was stored, because the deed refused,
 * another pet leads now, or the phone did not let it.
 */
export function writeSave<T>(
  change: (state: GameState, pet: PetRecord) => T | false,
  cause: BuddyCause,
): T | false {
  if (left || !isReady() || !saveStore.ready()) return false
  try {
    return store(change, cause)
  } catch {
    return false
  }
}

export const published = {
  get PetCompanion() {
    return hasGate() ? gate : undefined
  },
}

export function install(): void {
  if (!hasGate()) return
  refresh()
  addEventListener('pet-companion-visibility', refresh)
}
