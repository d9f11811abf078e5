/*
 * Keeps up to three players in one stored record and changes them by rewriting it and reloading
 * the page. The active profile's state lies at the top level, the others' states are parked in
 * their slots. Each change hands `transact` a builder that turns the stored record into the next
 * one; `transact` raises revision and epoch, checks, writes, leaves a marker and reloads. On the
 * new page `deferBoot` takes the marker and chooses between play, picker and title screen.
 * Builders refuse by throwing, which `transact` turns into false and a report through
 * `profileFailed`.
 */
import { randomHex } from '../core/ids'
import { isCount, isPlainMap, type PlainMap } from '../core/numbers'
import { event, slot } from '../core/seams'
import { LANG, type Language } from '../core/texts'
import { S } from './game-state'
import { defaultState, load } from './load'
import { normalizeNickname } from './nickname'
import { entered, setEntered } from './playing'
import type { ProfileSlot, Profiles } from './records'
import { reloadPage, save } from './save'
import { SLOT_ID } from './save-check'
import { type SaveRecord, saveStore } from './save-port'

const MARKER = 'zibbo_profile_transition007'

/**
 * 'name' stands for a refused nickname or slot index, 'read' for a record or next state that can't
 * be loaded, 'changed' for stored content that doesn't fit the request, and 'write' for a refused
 * write or any unexpected error.
 */
export type ProfileFailure = 'name' | 'read' | 'changed' | 'write'
type Destination = 'play' | 'picker'

/** What the device has stored, as far as profiles are concerned. */
export type Stored =
  | { kind: 'unreadable' }
  | { kind: 'empty' | 'legacy' | 'profiles'; state: PlainMap; record: Extract<SaveRecord, { ok: true }> }

/** Tells the player why a change did not happen; the picker fills it. */
export const profileFailed = slot((_failure: ProfileFailure) => {})

/** Ends matches, games and music before another profile takes over. */
export const stopRuntime = event()

/** What the title screen lets the player choose before a profile is entered; null where nothing was chosen. */
export const titleChoices = slot((): { language: Language | null; music: boolean | null } => ({
  language: null,
  music: null,
}))

/**
 * Carries the reason through the throw, so that the catch in `transact` can tell a deliberate
 * refusal from an unexpected error.
 */
class Failed extends Error {
  readonly failure: ProfileFailure
  constructor(failure: ProfileFailure) {
    super(failure)
    this.failure = failure
  }
}

/**
 * The return type `never` lets the compiler narrow `stored.kind` after a guard that calls this.
 */
function fail(failure: ProfileFailure): never {
  throw new Failed(failure)
}

/**
 * A nickname has to be stored in its normal form already: ' Mia ' is refused because it normalizes
 * to 'Mia'.
 */
const soundSlot = (slot: unknown): slot is ProfileSlot =>
  isPlainMap(slot) &&
  typeof slot.id === 'string' &&
  SLOT_ID.test(slot.id) &&
  Boolean(slot.nickname) &&
  normalizeNickname(slot.nickname) === slot.nickname

/**
 * Checks the layout that every builder must deliver: exactly three places, distinct ids, the
 * active slot with a null save and the top level's nickname, and every other slot with a save that
 * holds no profiles of its own.
 */
function valid(state: unknown): boolean {
  const profiles = isPlainMap(state) ? state.profiles007 : null
  if (!isPlainMap(state) || !isPlainMap(profiles)) return false
  const { schema, activeId, epoch, slots } = profiles
  if (schema !== 1 || typeof activeId !== 'string' || !isCount(epoch)) return false
  if (!Array.isArray(slots) || slots.length !== 3) return false
  const taken = slots.filter(slot => slot !== null)
  if (!taken.every(soundSlot) || new Set(taken.map(slot => slot.id)).size !== taken.length) return false
  // Nobody is active only when all three places are null, as after the last profile was removed.
  if (!activeId) return taken.length === 0
  return (
    taken.some(slot => slot.id === activeId) &&
    taken.every(slot =>
      slot.id === activeId
        ? slot.save === null && slot.nickname === state.playerNickname
        : isPlainMap(slot.save) && !Object.hasOwn(slot.save, 'profiles007'),
    )
  )
}

export function readStored(): Stored {
  const record = saveStore.readRecord()
  if (!record.ok) return { kind: 'unreadable' }
  const state: unknown = record.raw === null ? {} : JSON.parse(record.raw)
  if (!isPlainMap(state)) return { kind: 'unreadable' }
  if (Object.hasOwn(state, 'profiles007')) {
    // Damaged profiles count as unreadable, not as empty, so `transact` refuses to write over
    // them.
    return valid(state) ? { kind: 'profiles', state, record } : { kind: 'unreadable' }
  }
  if (state.v) return { kind: 'legacy', state, record }
  // A record with no keys, or with just these two, counts as empty. Anything else without a
  // version may be somebody's data and is reported as unreadable.
  const empty = Object.keys(state).every(key => key === 'extSeq' || key === '_localSave04')
  return empty ? { kind: 'empty', state, record } : { kind: 'unreadable' }
}

/**
 * The id has to match SLOT_ID, or `valid` refuses the whole change.
 */
const newId = () => `p007_${randomHex(12)}`

const profilesOf = (state: PlainMap) => state.profiles007 as Profiles

/** Takes the active profile's state out of the top level and into its slot. */
function park(state: PlainMap, profiles: Profiles): void {
  // Relies on activeId still naming the old profile, so this must run before `enter`. With nobody
  // active no slot is found and nothing is parked.
  const active = profiles.slots.find(slot => slot?.id === profiles.activeId)
  if (active) active.save = saveStore.stripProfiles(state)
}

function enter(state: PlainMap, profiles: Profiles, slot: ProfileSlot | undefined): PlainMap {
  // The state moves to the top level, so its slot must not keep a second copy. Callers pass
  // `slot.save` as the `state` argument, which is read before this line clears it.
  if (slot) slot.save = null
  profiles.activeId = slot?.id ?? ''
  return { ...state, profiles007: profiles, playerNickname: slot?.nickname ?? '' }
}

/** Takes the title screen's choices over into the profile that is entered. */
function applyChoices(state: PlainMap): PlainMap {
  const { language, music } = titleChoices()
  // Music is compared with null because false is a choice too: it turns the music off, while null
  // leaves the profile's setting alone.
  const chosen = { ...(language && { lang: language }), ...(music !== null && { music }) }
  // A state with this key gets the choices as a separate wish; its own `lang` and `sound` stay
  // untouched here.
  if (Object.hasOwn(state, '_onlineSync0111')) {
    const before = state._onlineTitlePreferences0111
    if (before !== undefined) {
      const sound =
        isPlainMap(before) &&
        Object.keys(before).length > 0 &&
        Object.entries(before).every(([key, value]) =>
          key === 'lang' ? value === 'de' || value === 'en' : key === 'music' && typeof value === 'boolean',
        )
      if (!sound) fail('changed')
    }
    // The new choice wins over the earlier wish: { lang: 'de', music: true } with 'en' chosen
    // gives { lang: 'en', music: true }.
    const wish = { ...(before as PlainMap | undefined), ...chosen }
    // An empty wish is not stored, since the check above would refuse it the next time.
    if (Object.keys(wish).length) state._onlineTitlePreferences0111 = wish
    return state
  }
  if (language) state.lang = language
  if (music !== null) state.sound = { ...(isPlainMap(state.sound) ? state.sound : {}), music }
  return state
}

function freshState(nickname: string, lang: unknown, sound: unknown): PlainMap {
  const state = defaultState() as unknown as PlainMap
  // Without a sound setting to take over, the default state's own one stays.
  return { ...state, playerNickname: nickname, lang, ...(sound ? { sound: saveStore.clone(sound) } : {}) }
}

/** The stored state with valid profiles and a slot of that id, or the change fails. */
function storedSlot(stored: Stored, id: string): { state: PlainMap; profiles: Profiles; slot: ProfileSlot } {
  if (stored.kind !== 'profiles') fail('changed')
  const profiles = saveStore.clone(profilesOf(stored.state))
  // The slot is looked up in the clone, so changing it changes `profiles` as well, and `remove`
  // can find it by identity.
  const slot = profiles.slots.find(other => other?.id === id)
  return slot ? { state: stored.state, profiles, slot } : fail('changed')
}

/**
 * Stays true after a successful change until the reload replaces the module; only a failure resets
 * it. A second click meanwhile does nothing.
 */
let busy = false

/**
 * Tells the next page which change brought it there. If the session store throws, the window's
 * name carries the same text, because it outlives a reload.
 */
function leaveMarker(profiles: Profiles, destination: Destination): void {
  const marker = JSON.stringify({ id: profiles.activeId, epoch: profiles.epoch, destination })
  try {
    sessionStorage.setItem(MARKER, marker)
  } catch {
    window.name = `${MARKER}:${marker}`
  }
}

function takeMarker(): PlainMap | null {
  let text: string | null = null
  try {
    text = sessionStorage.getItem(MARKER)
    // Removed as it is read, so one change lets a profile in only once.
    sessionStorage.removeItem(MARKER)
  } catch {
    // Without a session store the window's name carries the marker.
  }
  // The prefix guards a window name that was set for another purpose: it is neither parsed nor
  // emptied.
  if (text === null && window.name.startsWith(`${MARKER}:`)) {
    text = window.name.slice(MARKER.length + 1)
    window.name = ''
  }
  try {
    const marker: unknown = JSON.parse(text ?? 'null')
    return isPlainMap(marker) ? marker : null
  } catch {
    return null
  }
}

/** Every change of profiles is one write and a reload: nothing of the old profile stays alive. */
function transact(destination: Destination, build: (stored: Stored) => PlainMap): boolean {
  if (busy) return false
  busy = true
  try {
    const stored = readStored()
    if (stored.kind === 'unreadable') fail('read')
    const next = build(stored)
    const profiles = profilesOf(next)
    // Both numbers come from the record just read, whatever the builder put in: revision 7 and
    // epoch 2 become 8 and 3. The raised epoch is how other open pages notice that their profile
    // is outdated.
    next.extSeq = stored.record.revision + 1
    profiles.epoch = stored.record.epoch + 1
    // A profile that can't be loaded must not be entered: the game would begin anew over it
    if (destination === 'play' && !load(JSON.stringify(next))) fail('read')
    // Up to here nothing is stored, so a failure leaves the record as it was.
    if (!valid(next) || !saveStore.manage(next, stored.record)) fail('write')
    // From here on the new record is in place. The old page gives up its profile before the
    // runtime stops, so it no longer counts as playing while it waits for the reload.
    setEntered(false)
    saveStore.invalidate()
    stopRuntime()
    leaveMarker(profiles, destination)
    reloadPage()
    return true
  } catch (error) {
    busy = false
    profileFailed(error instanceof Failed ? error.failure : 'write')
    return false
  }
}

/**
 * An unusable nickname is reported before `transact` starts, so the record isn't even read.
 */
function withName(nickname: string, change: (name: string) => boolean): boolean {
  const name = normalizeNickname(nickname)
  if (name) return change(name)
  profileFailed('name')
  return false
}

const create = (index: number, nickname: string): boolean =>
  withName(nickname, name => {
    if (!Number.isInteger(index) || index < 0 || index > 2) {
      profileFailed('name')
      return false
    }
    return transact('play', stored => {
      if (stored.kind === 'legacy' || stored.kind === 'unreadable') fail('changed')
      const profiles: Profiles =
        stored.kind === 'profiles'
          ? saveStore.clone(profilesOf(stored.state))
          : { schema: 1, activeId: '', epoch: stored.record.epoch, slots: [null, null, null] }
      // A taken place is refused, never replaced; another tab may have filled it since the picker
      // was drawn.
      if (profiles.slots[index]) fail('changed')
      // The previous player's state goes into its slot first; after `enter` has changed activeId,
      // `park` would no longer find it.
      park(stored.state, profiles)
      const slot = { id: newId(), nickname: name, save: null }
      profiles.slots[index] = slot
      return applyChoices(enter(freshState(name, LANG, S?.sound), profiles, slot))
    })
  })

/**
 * Turns a save from before profiles into the first slot. Its progress stays at the top level, and
 * only the name and the profiles are added.
 */
const migrate = (nickname: string): boolean =>
  withName(nickname, name =>
    transact('play', stored => {
      if (stored.kind !== 'legacy') fail('changed')
      const slot = { id: newId(), nickname: name, save: null }
      const profiles: Profiles = {
        schema: 1,
        activeId: slot.id,
        epoch: stored.record.epoch,
        slots: [slot, null, null],
      }
      return applyChoices(enter(stored.state, profiles, slot))
    }),
  )

const select = (id: string): boolean =>
  transact('play', stored => {
    const { state, profiles, slot } = storedSlot(stored, id)
    const own = saveStore.stripProfiles(state)
    // The active slot's save is null, so its state has to come from the top level. The epoch rises
    // here too, which makes other tabs leave the game.
    if (slot.id === profiles.activeId) return applyChoices(enter(own, profiles, slot))
    park(state, profiles)
    return applyChoices(enter(slot.save as PlainMap, profiles, slot))
  })

const rename = (id: string, nickname: string): boolean =>
  withName(nickname, name =>
    transact('picker', stored => {
      const { state, profiles, slot } = storedSlot(stored, id)
      slot.nickname = name
      // The slot's nickname is the one that counts, and `enter` writes it into the state, so the
      // old name in a parked save is dropped.
      if (slot.save) delete slot.save.playerNickname
      const active = slot.id === profiles.activeId
      // `valid` demands that the top level's nickname equals the active slot's, so both change
      // together.
      return { ...state, profiles007: profiles, playerNickname: active ? name : state.playerNickname }
    }),
  )

const remove = (id: string): boolean =>
  transact('picker', stored => {
    const { state, profiles, slot } = storedSlot(stored, id)
    profiles.slots[profiles.slots.indexOf(slot)] = null
    if (slot.id !== profiles.activeId) return { ...state, profiles007: profiles }
    // The first profile left in slot order moves up: removing the active one from [A, B, C] makes
    // B active. If none is left, a fresh state without a name takes the top level.
    const next = profiles.slots.find(other => other !== null) ?? undefined
    return enter(next ? (next.save as PlainMap) : freshState('', LANG, S?.sound), profiles, next)
  })

/** Starts the active profile anew; its name, language, sound and the other profiles stay. */
function resetCurrent(): boolean {
  if (!entered || !S?.profiles007?.activeId) return false
  const owner = saveStore.stamp(S)
  return transact('play', stored => {
    // Compares the stored profile with the one this page is playing, so a page left behind by
    // another tab can't reset somebody else's progress.
    if (stored.kind !== 'profiles' || !saveStore.sameProfile(stored.record, owner)) fail('changed')
    const { playerNickname, lang, sound, presentation007 } = stored.state
    const profiles = saveStore.clone(profilesOf(stored.state))
    const state = freshState(playerNickname as string, lang, sound)
    if (presentation007 !== undefined) state.presentation007 = saveStore.clone(presentation007)
    return { ...state, profiles007: profiles }
  })
}

/** Whether the start must stop and leave the page to the title screen: always, unless a profile was just entered. */
function deferBoot(): boolean {
  setEntered(false)
  Object.assign(profileStore, { skipWelcome: false, showPickerOnLoad: false })
  const stored = readStored()
  if (stored.kind !== 'unreadable') {
    const marker = takeMarker()
    const profiles = stored.kind === 'profiles' ? profilesOf(stored.state) : null
    // The marker counts only for the very change that left it. If another tab has written a
    // profile change since, the epoch differs and the title screen comes up.
    if (marker && profiles && marker.id === profiles.activeId && marker.epoch === profiles.epoch) {
      profileStore.skipWelcome = true
      if (marker.destination === 'play' && profiles.activeId) {
        setEntered(true)
        return false
      }
      profileStore.showPickerOnLoad = true
    }
  }
  return true
}

function openPicker(): boolean {
  // `entered` is still true while saving, so the last progress gets stored. Only false keeps the
  // player in the game; an undefined answer, as from an outdated page, lets the picker open.
  if (entered && save() === false) {
    profileFailed('write')
    return false
  }
  stopRuntime()
  setEntered(false)
  profileStore.showPicker()
  return true
}

/** The three saves of this device, each with its player's nickname. */
export const profileStore = {
  version: 1,
  // Passes through to the shared flag in `playing`, so there is no second copy that could
  // disagree.
  get ready() {
    return entered
  },
  set ready(value: boolean) {
    setEntered(value)
  },
  skipWelcome: false,
  showPickerOnLoad: false,
  showPicker: slot(() => {}),
  deferBoot,
  create,
  migrate,
  select,
  rename,
  remove,
  resetCurrent,
  openPicker,
  onWelcomeContinue(): void {
    setEntered(false)
    profileStore.showPicker()
  },
  isOpen: slot(() => false),
  valid,
  nickname: (state: unknown = S) => saveStore.nickname(state, LANG),
}
