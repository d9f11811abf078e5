import { DEBUG } from '../core/dom'
import { clamp, isPlainMap, numberOr, type PlainMap } from '../core/numbers'
import { now } from '../core/time'
import { isMode } from './difficulty'
import { addFields, counts, ifLike, keepFields, like } from './fields'
import { type GameState, S } from './game-state'
import { saveStore } from './save-port'

const SAVE_VERSION = 4
const TX_LIMIT = 192
const MATCH_LIMIT = 128

export const AUTO_BOARD = DEBUG && new URLSearchParams(location.search).get('autoboard') === '1'

/**
 * Brings any state to the shape that every rule relies on. It runs on every load, save and transaction, so a state
 * already in shape comes out unchanged.
 */
export function migrationState<T>(value: T): T {
  if (isPlainMap(value)) keepFields(value)
  return value
}

/** Keeps the newest entries of a ledger; an entry is a time, or a record with the time in `at`. */
export function trimLedger(ledger: PlainMap, limit = TX_LIMIT): void {
  const keys = Object.keys(ledger)
  if (keys.length <= limit) return
  const time = (key: string) => {
    const entry = ledger[key]
    return numberOr(Number(isPlainMap(entry) ? entry.at : entry), 0)
  }
  for (const key of keys.sort((a, b) => time(b) - time(a)).slice(limit)) delete ledger[key]
}

function trimLedgers(found: unknown): GameState['tx'] {
  const tx = like(found, { recent: {}, matches: {} })
  trimLedger(tx.recent, TX_LIMIT)
  trimLedger(tx.matches, MATCH_LIMIT)
  return tx
}

/** A save that was played before difficulties could be locked is locked to the one it has. */
function lockDifficulty(found: unknown, state: GameState): GameState['modeLock'] {
  const old: PlainMap = isPlainMap(found) ? found : {}
  const locked = typeof old.locked === 'boolean' ? old.locked : Boolean(state.modeLocked ?? state.onboarded)
  const times = [old.at, state.modeLockedAt, state.created, now()].map(Number)
  const at = locked ? (times.find(time => time > 0 && Number.isFinite(time)) ?? 0) : 0
  return { locked, value: locked ? state.mode : '', at }
}

const COUNTERS =
  'feeds games boops cleans coinsEarned hatches adults shinies streakMax petDist hardDays perfects heals wxSeen wishes meals'

const noCounts = () => ({ ...Object.fromEntries(COUNTERS.split(' ').map(name => [name, 0])), bondMax: 1 })

const freshSound = () => ({ on: true, vol: 0.6, music: true, haptics: true })

function repairSound(found: unknown): GameState['sound'] {
  const sound = like(found, freshSound())
  sound.vol = clamp(sound.vol, 0, 1)
  return sound
}

const freshWork = () => ({ on: false, von: 16, bis: 35 })

function repairWork(found: unknown): GameState['work'] {
  const work = like(found, freshWork())
  for (const end of ['von', 'bis'] as const) work[end] = clamp(Math.round(work[end]), 0, 47)
  return work
}

/** The fields that belong to no room: the state's own, the settings, and the counters that everyone raises. */
export function install(): void {
  addFields({
    v: { upkeep: () => SAVE_VERSION, shared: 1 },
    created: { fresh: now, shared: 2 },
    // A revision that is none could never be raised, and nothing would be saved any more
    extSeq: {
      fresh: () => numberOr(S?.extSeq, 0),
      repair: (_found, state) => saveStore.stamp(state).revision,
      shared: 9,
    },
    lastSeen: {
      fresh: now,
      repair: found => (Number(found) > 0 ? numberOr(found, now()) : now()),
      shared: 10,
    },
    onboarded: { fresh: () => false, repair: Boolean, shared: 21 },
    tx: { upkeep: trimLedgers },

    lang: { fresh: () => 'de', repair: found => (found === 'en' ? 'en' : 'de'), shared: 19 },
    sound: { fresh: freshSound, repair: repairSound, shared: 24 },
    work: { fresh: freshWork, repair: repairWork, shared: 46 },
    buddyQuiet: { repair: ifLike(true), shared: 83 },
    presentation007: { repair: ifLike({}), shared: 85 },
    lat: { repair: ifLike(51), shared: 88 },
    tzAdj: { repair: ifLike(0.33), shared: 89 },

    mode: { upkeep: found => (isMode(found) ? found : 'standard'), shared: 20 },
    modeLock: { upkeep: lockDifficulty, shared: 23 },
    modeLocked: { upkeep: (_found, { modeLock }) => modeLock?.locked, shared: 22 },
    modeLockedAt: { upkeep: (_found, { modeLock }) => modeLock?.at, shared: 16 },

    stats: { fresh: noCounts, repair: found => like(counts(found), noCounts()), shared: 40 },
  })
}
