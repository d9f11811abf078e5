/*
 * Keeps one JSON save in two storage sides, next to a list of recovery copies. Reading takes the
 * side with an intact checksum and the highest revision. A writer quotes the revision, profile and
 * epoch it last saw, and its text goes to the side that does not hold the newest record. Binding a
 * save to the phone instead rewrites both sides under an unchanged revision. A small cache of the
 * sides is compared with storage on each read.
 */
import { hashUnits } from '../src/core/hash'
import { uuid } from '../src/core/ids'
import { sha256 } from './digest'

type Map = Record<string, unknown>

/**
 * These values are read out of the saved text itself, and a writer has to name all three of the
 * newest record to replace it.
 */
interface Stamp {
  revision: number
  profileId: string
  epoch: number
}

type Answer = ({ ok: true } & Map) | { ok: false; reason: string }

interface Copy {
  id: string
  createdAt: number
  profileId: string
  epoch: number
  text: string
}

/** Where the record lies; the page's own storage, or a plain map in tests. */
export type Store = Pick<Storage, 'getItem' | 'setItem'>

const SIDES = ['host.save.a', 'host.save.b'] as const
const COPIES = 'host.save.copies'
const MOST_COPIES = 12
/**
 * seal pads to this width and unseal cuts off the same width: a hash of 2748 becomes 00000abc.
 */
const DIGITS = 8
const PAGE = 6
const MOST_PARENTS = 8

/** Every text lies behind its own checksum: a half-written or damaged one is never taken for whole. */
const seal = (text: string) => hashUnits(text).toString(16).padStart(DIGITS, '0') + text

/**
 * sealed is the exact stored string, by which the cache knows whether it is still current. answer
 * is built once, so reading an unchanged record neither hashes nor parses.
 */
interface Whole {
  sealed: string
  text: string
  stamp: Stamp
  answer: Answer
}

const whole = (sealed: string, text: string, stamp: Stamp): Whole => ({
  sealed,
  text,
  stamp,
  answer: { ok: true, raw: text, ...stamp },
})

const isMap = (value: unknown): value is Map =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/**
 * Missing text, broken JSON and a stored null all give null, so callers have a single case to
 * check.
 */
const parse = (text: string | null): unknown => {
  try {
    return JSON.parse(text ?? 'null')
  } catch {
    return null
  }
}

/**
 * Absent fields have defaults: {"extSeq":5} gives revision 5, an empty profile and epoch 0. Null
 * comes back when the text is not a JSON object.
 */
function stampOf(text: string): Stamp | null {
  const state = parse(text)
  if (!isMap(state)) return null
  const profiles = isMap(state.profiles007) ? state.profiles007 : {}
  return {
    revision: Number(state.extSeq ?? 0),
    profileId: typeof profiles.activeId === 'string' ? profiles.activeId : '',
    epoch: Number(profiles.epoch ?? 0),
  }
}

/**
 * The phone's one save record: replaced only when the writer has seen the newest one. Two sides are written in turn,
 * so the last whole record survives a crash in the middle of a write. What gets replaced stays as a recovery copy.
 */
export function saveRecord(store: Store, installationId: string, time: () => number = Date.now) {
  const known: { [side: string]: Whole | undefined } = {}

  const unseal = (side: string): Whole | null => {
    const sealed = store.getItem(side) ?? ''
    const before = known[side]
    // Comparing the whole stored string notices a change that was made to the storage from
    // elsewhere.
    if (before?.sealed === sealed) return before
    const text = sealed.slice(DIGITS)
    const stamp = seal(text) === sealed ? stampOf(text) : null
    if (!stamp) return null
    known[side] = whole(sealed, text, stamp)
    return known[side]
  }

  /** The newer whole side. */
  const current = (): (Whole & { side: number }) | null => {
    const found = SIDES.map(unseal).flatMap((one, side) => (one ? [{ ...one, side }] : []))
    // At equal revisions the first side wins, since the sort is stable.
    return found.sort((a, b) => b.stamp.revision - a.stamp.revision)[0] ?? null
  }

  const copies = (): Copy[] => {
    const list = parse(store.getItem(COPIES))
    return Array.isArray(list) ? (list as Copy[]) : []
  }

  const keepCopy = ({ text: stored, stamp: { profileId, epoch } }: Whole) => {
    // profiles007 holds the slots of all players, so a copy for one profile leaves it out. The
    // cast holds because a Whole has already been parsed as an object.
    const { profiles007: _others, ...own } = parse(stored) as Map
    const text = JSON.stringify(own)
    const createdAt = time()
    // At time 1000 the id is "rrs" and six hex digits: the letter r, 1000 in base 36, and the
    // start of the digest.
    const id = `r${createdAt.toString(36)}${sha256(text).slice(0, 6)}`
    const kept = [{ id, createdAt, profileId, epoch, text }, ...copies()].slice(0, MOST_COPIES)
    // The list runs from newest to oldest, so pop takes the oldest. If not even the newest copy
    // fits alone, the loop ends without an error and the copy is not kept.
    for (; kept.length; kept.pop()) {
      try {
        store.setItem(COPIES, JSON.stringify(kept))
        return
      } catch {
        // Full: the oldest copy makes room.
      }
    }
  }

  // With the newest record on side 0 the text goes to side 1; with no whole side at all, the
  // fallback leads to side 0. So the newest record stays untouched while its successor is being
  // written.
  const put = (text: string, stamp: Stamp, sides = [SIDES[1 - (current()?.side ?? 1)]]) => {
    const sealed = seal(text)
    for (const side of sides) {
      store.setItem(side, sealed)
      // Cached only after setItem has returned, so a failed write is not remembered as stored.
      known[side] = whole(sealed, text, stamp)
    }
  }

  /** What belongs to this phone, and which saves it came from. */
  const bind = (state: Map, from: unknown) => {
    const parent = isMap(from) ? from : {}
    const parents = Array.isArray(parent.parents) ? parent.parents : []
    // The direct ancestor comes first, and beyond eight the most distant ones drop off.
    state._localSave04 = {
      lineId: uuid(),
      parents: typeof parent.lineId === 'string' ? [parent.lineId, ...parents].slice(0, MOST_PARENTS) : [],
      installationId,
    }
  }

  const refuse = (reason: string): Answer => ({ ok: false, reason })
  // Tells a store that was never filled from one whose sides are damaged: even an empty string
  // counts as something.
  const holdsAnything = () => SIDES.some(side => store.getItem(side) !== null)
  const answer = (): Answer => {
    const found = current()
    if (!found && holdsAnything()) return refuse('record_damaged')
    if (!found) return { ok: true, raw: null, revision: 0, profileId: '', epoch: 0 }
    return found.answer
  }

  const isSeen = ({ stamp }: Whole, revision: number, profileId: string, epoch: number) =>
    stamp.revision === revision && stamp.profileId === profileId && stamp.epoch === epoch

  const replace = (revision: number, profileId: string, epoch: number, text: string): Answer => {
    const found = current()
    if (!found) return refuse('not_initialized')
    if (!isSeen(found, revision, profileId, epoch)) return refuse('conflict')
    const next = stampOf(text)
    if (!next) return refuse('invalid_state')
    // An equal revision is not enough, because current finds the newest side by revision alone.
    if (next.revision <= revision) return refuse('revision_not_increased')
    try {
      put(text, next)
    } catch {
      return refuse('storage_full')
    }
    return answer()
  }

  return {
    read: answer,
    initialize(legacy: string): Answer {
      // Damaged sides block this too, so a legacy save cannot cover up a broken record.
      if (holdsAnything()) return refuse('already_initialized')
      const stamp = stampOf(legacy)
      if (!stamp) return refuse('legacy_invalid')
      put(legacy, stamp)
      return answer()
    },
    /** Marks the state and every profile as belonging to this phone. */
    migrateLocal(revision: number, profileId: string, epoch: number): Answer {
      const found = current()
      if (!found || !isSeen(found, revision, profileId, epoch)) return refuse('conflict')
      const state = parse(found.text) as Map
      // The copy is taken from the text as it was before binding, and only while the state has no
      // line yet.
      if (state.onboarded === true && !state._localSave04) keepCopy(found)
      const slots = isMap(state.profiles007) ? (state.profiles007.slots as unknown[]) : []
      const saves = slots.flatMap(slot => (isMap(slot) && isMap(slot.save) ? [slot.save] : []))
      // Saves that are bound already keep their line, so a second run hands out no new ids.
      for (const save of [state, ...saves]) if (!save._localSave04) bind(save, null)
      // The same revision: both sides get the bound text, or the older one could win
      try {
        put(JSON.stringify(state), found.stamp, [...SIDES])
      } catch {
        return refuse('storage_full')
      }
      return answer()
    },
    write: replace,
    manage: replace,
    /** Takes the progress out of a copy; the phone's profiles, and who plays, stay as they are. */
    restoreLocal(revision: number, profileId: string, epoch: number, text: string): Answer {
      const found = current()
      const restored = parse(text)
      if (!found || !isMap(restored)) return refuse('invalid_state')
      const { profiles007, playerNickname, _localSave04 } = parse(found.text) as Map
      // Fields the current record lacks are undefined here and vanish in the JSON, so a copy
      // cannot bring in its own profiles007.
      const next = { ...restored, profiles007, playerNickname, extSeq: revision + 1 }
      bind(next, _localSave04)
      const done = replace(revision, profileId, epoch, JSON.stringify(next))
      // Only a restore that went through leaves a copy of what it replaced.
      if (done.ok) keepCopy(found)
      return done
    },
    listRecovery(profileId: string, epoch: number, offset = 0): Answer {
      const mine = copies().filter(copy => copy.profileId === profileId && copy.epoch <= epoch)
      const whole = mine.filter(copy => stampOf(copy.text))
      const entries = whole.slice(offset, offset + PAGE).map(({ id, createdAt, text }) => {
        const state = parse(text) as Map
        return {
          id,
          createdAt,
          pets: (state.pets as unknown[] | undefined)?.length ?? 0,
          coins: state.coins ?? 0,
        }
      })
      // With 12 readable copies, offset 0 gives 6 as the next offset, and offset 6 gives null.
      const nextOffset = offset + PAGE < whole.length ? offset + PAGE : null
      return { ok: true, entries, nextOffset, invalid: whole.length < mine.length }
    },
    readRecovery(profileId: string, _epoch: number, id: string): Answer {
      const copy = copies().find(one => one.id === id && one.profileId === profileId)
      return copy ? { ok: true, raw: copy.text } : refuse('not_found')
    },
    stateHash: sha256,
  }
}
