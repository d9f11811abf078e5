import { sha256 } from './digest'

type Map = Record<string, unknown>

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
const DIGEST = 64
const PAGE = 6

/** A text behind its own digest: a half-written one is never taken for whole. */
const seal = (text: string) => sha256(text) + text

const isMap = (value: unknown): value is Map =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

const parse = (text: string | null): unknown => {
  try {
    return JSON.parse(text ?? 'null')
  } catch {
    return null
  }
}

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
export function saveRecord(store: Store, line: string, time: () => number = Date.now) {
  const unseal = (side: string): string | null => {
    const sealed = store.getItem(side) ?? ''
    const text = sealed.slice(DIGEST)
    return text && sha256(text) === sealed.slice(0, DIGEST) ? text : null
  }

  /** The newer whole side. */
  const current = (): { text: string; side: number } | null => {
    const whole = SIDES.map(unseal).flatMap((text, side) => (text === null ? [] : [{ text, side }]))
    return whole.sort((a, b) => stampOf(b.text)!.revision - stampOf(a.text)!.revision)[0] ?? null
  }

  const copies = (): Copy[] => {
    const list = parse(store.getItem(COPIES))
    return Array.isArray(list) ? (list as Copy[]) : []
  }

  const keepCopy = (text: string) => {
    const { profileId, epoch } = stampOf(text)!
    const createdAt = time()
    const id = `r${createdAt.toString(36)}${sha256(text).slice(0, 6)}`
    const kept = [{ id, createdAt, profileId, epoch, text }, ...copies()].slice(0, MOST_COPIES)
    for (; kept.length; kept.pop()) {
      try {
        store.setItem(COPIES, JSON.stringify(kept))
        return
      } catch {
        // Full: the oldest copy makes room.
      }
    }
  }

  const put = (text: string) => {
    store.setItem(SIDES[1 - (current()?.side ?? 1)], seal(text))
  }

  const refuse = (reason: string): Answer => ({ ok: false, reason })
  const holdsAnything = () => SIDES.some(side => store.getItem(side) !== null)
  const answer = (): Answer => {
    const found = current()
    if (!found && holdsAnything()) return refuse('record_damaged')
    if (!found) return { ok: true, raw: null, revision: 0, profileId: '', epoch: 0 }
    return { ok: true, raw: found.text, ...stampOf(found.text)! }
  }

  const replace = (revision: number, profileId: string, epoch: number, text: string): Answer => {
    const found = current()
    const stored = found && stampOf(found.text)
    if (!stored) return refuse('not_initialized')
    if (stored.revision !== revision || stored.profileId !== profileId || stored.epoch !== epoch)
      return refuse('conflict')
    const next = stampOf(text)
    if (!next) return refuse('invalid_state')
    if (next.revision <= revision) return refuse('revision_not_increased')
    try {
      put(text)
    } catch {
      return refuse('storage_full')
    }
    return answer()
  }

  return {
    read: answer,
    initialize(legacy: string): Answer {
      if (holdsAnything()) return refuse('already_initialized')
      if (!stampOf(legacy)) return refuse('legacy_invalid')
      put(legacy)
      return answer()
    },
    /** Marks the state and every profile as belonging to this phone. */
    migrateLocal(revision: number, profileId: string, epoch: number): Answer {
      const found = current()
      const stored = found && stampOf(found.text)
      if (!stored || stored.revision !== revision || stored.profileId !== profileId || stored.epoch !== epoch)
        return refuse('conflict')
      const state = parse(found.text) as Map
      const slots = isMap(state.profiles007) ? (state.profiles007.slots as unknown[]) : []
      const saves = slots.flatMap(slot => (isMap(slot) && isMap(slot.save) ? [slot.save] : []))
      for (const save of [state, ...saves]) save._localSave04 ??= { line }
      // The same revision: both sides get the bound text, or the older one could win
      const sealed = seal(JSON.stringify(state))
      for (const side of SIDES) store.setItem(side, sealed)
      return answer()
    },
    write: replace,
    manage: replace,
    restoreLocal(revision: number, profileId: string, epoch: number, text: string): Answer {
      const before = current()
      const restored = replace(revision, profileId, epoch, text)
      if (restored.ok && before) keepCopy(before.text)
      return restored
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
