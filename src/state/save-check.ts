import { hasExactly, isCount, isPlainMap, type PlainMap } from '../core/numbers'
import { mendFields } from './fields'
import { normalizeNickname } from './nickname'
import type { Profiles } from './records'

const MOST_BYTES = 6_815_744
const MOST_SNAPSHOT_BYTES = 2_097_152
const MOST_SYNC_BYTES = 131_072
const DEEPEST = 48
/** What the id of a profile looks like. */
export const SLOT_ID = /^[\w-]{1,48}$/

const utf8 = new TextEncoder()
let room: Uint8Array | undefined

/** Whether a text takes more bytes than that. Only one that comes near is counted, always in the same place. */
function isLonger(text: string, most: number): boolean {
  if (text.length > most) return true
  if (text.length * 3 <= most) return false
  room ??= new Uint8Array(MOST_BYTES)
  return utf8.encodeInto(text, room.subarray(0, most)).read < text.length
}

/** Refuses with the word that says why. */
export function refuse(word: string): never {
  throw new Error(word)
}

/** Walks a whole state: nothing may lie too deep, and profiles stand only at the top. */
function checkNesting(root: PlainMap): void {
  const walk = (value: unknown, level: number) => {
    if (level > DEEPEST) refuse('json_too_deep')
    if (typeof value !== 'object' || value === null) return
    if (Array.isArray(value)) {
      for (const entry of value) walk(entry, level + 1)
      return
    }
    if (Object.hasOwn(value, 'profiles007')) refuse('recursive_profiles')
    for (const key in value) walk((value as PlainMap)[key], level + 1)
  }
  walk(root, 0)
}

/** Checks the state of one profile; `text` is what it reads as. */
function checkState(state: PlainMap, text = JSON.stringify(state)): void {
  checkNesting(state)
  const { _onlineSync0111: sync, ...rest } = state
  if (sync === undefined) {
    if (isLonger(text, MOST_SNAPSHOT_BYTES)) refuse('snapshot_too_large')
    return
  }
  const sound = isPlainMap(sync) && sync.schema === 1 && !isLonger(JSON.stringify(sync), MOST_SYNC_BYTES)
  if (!sound) refuse('sync_metadata')
  if (isLonger(JSON.stringify(rest), MOST_SNAPSHOT_BYTES)) refuse('snapshot_too_large')
}

/** The profiles that were found sound last. Parked ones may be large, and stay as they are while somebody plays. */
let soundProfiles = ''

/** Checks the profiles beside a state, and that the state is that of the one who plays. */
function checkProfiles(state: PlainMap, known: boolean): void {
  const profiles = state.profiles007
  const shaped =
    isPlainMap(profiles) &&
    hasExactly(profiles, 'activeId', 'epoch', 'schema', 'slots') &&
    profiles.schema === 1 &&
    isCount(profiles.epoch) &&
    typeof profiles.activeId === 'string' &&
    Array.isArray(profiles.slots) &&
    profiles.slots.length === 3
  if (!shaped) refuse('invalid_profiles')
  const { activeId, slots } = profiles as unknown as Profiles
  const ids = new Set<string>()
  for (const slot of slots as unknown[]) {
    if (slot === null) continue
    if (!isPlainMap(slot) || !hasExactly(slot, 'id', 'nickname', 'save')) refuse('invalid_slot')
    const { id, nickname, save } = slot
    if (typeof id !== 'string' || !SLOT_ID.test(id) || ids.has(id)) refuse('invalid_slot')
    if (!nickname || normalizeNickname(nickname) !== nickname) refuse('invalid_slot')
    ids.add(id)
    if (id === activeId) {
      if (save !== null) refuse('active_snapshot_must_be_null')
    } else if (!isPlainMap(save)) refuse('inactive_snapshot_required')
    else if (!known) checkState(save)
  }
  const active = slots.find(slot => slot?.id === activeId)
  const named = activeId
    ? active?.nickname === state.playerNickname && active !== undefined
    : ids.size === 0 && state.playerNickname === ''
  if (!named) refuse('nickname_mismatch')
}

/** One parked profile that can't be stored would keep all of them from being stored. */
export function mendParked(profiles: unknown): void {
  const slots: unknown[] = isPlainMap(profiles) && Array.isArray(profiles.slots) ? profiles.slots : []
  for (const slot of slots) if (isPlainMap(slot) && isPlainMap(slot.save)) mendFields(slot.save)
}

/** The text of the profiles, after what can't be stored of them has been mended. */
function textOfProfiles(profiles: unknown): string {
  const text = JSON.stringify(profiles) ?? ''
  if (text === soundProfiles) return text
  mendParked(profiles)
  return JSON.stringify(profiles) ?? ''
}

/** Checks a state as a whole before it may leave the page, and answers its text and that of its profiles. */
export function validate(state: unknown): { text: string; profiles: string } {
  if (!isPlainMap(state)) refuse('invalid_revision')
  if (state.extSeq !== undefined && state.extSeq !== null && !isCount(state.extSeq))
    refuse('invalid_revision')
  mendFields(state)
  const { profiles007, ...played } = state
  const own = JSON.stringify(played)
  const profiles = textOfProfiles(profiles007)
  const text = profiles ? `${own.slice(0, -1)}${own === '{}' ? '' : ','}"profiles007":${profiles}}` : own
  if (isLonger(text, MOST_BYTES)) refuse('save_too_large')
  checkState(played, own)
  if (profiles) checkProfiles(state, profiles === soundProfiles)
  soundProfiles = profiles
  return { text, profiles }
}
