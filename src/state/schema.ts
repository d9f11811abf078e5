import { DEBUG } from '../core/dom'
import { clamp, isPlainMap, numberOr, type PlainMap } from '../core/numbers'
import { op } from '../core/seams'
import { MIN, now, todayStr } from '../core/time'
import { isMode } from './difficulty'
import { type GameState, S } from './game-state'
import { defaultState, load } from './load'
import { save } from './save'

export const SAVE_VERSION = 4
export const TX_LIMIT = 192
export const MATCH_LIMIT = 128
export const PET_SWITCH_MS = 5 * MIN
const CALENDAR_DAYS = 120

export const AUTO_BOARD = DEBUG && new URLSearchParams(location.search).get('autoboard') === '1'

function mapAt(parent: PlainMap, key: string): PlainMap {
  if (!isPlainMap(parent[key])) parent[key] = {}
  return parent[key] as PlainMap
}

const text = (value: unknown) => (typeof value === 'string' ? value : '')
const whole = (value: unknown) => Math.floor(numberOr(value, 0))
const asNumber = (value: unknown) => numberOr(Number(value), 0)

/** Keeps the newest entries of a ledger; an entry is a time, or a record with the time in `at`. */
export function trimLedger(ledger: PlainMap, limit = TX_LIMIT): void {
  const keys = Object.keys(ledger)
  if (keys.length <= limit) return
  const time = (key: string) => {
    const entry = ledger[key]
    return asNumber(typeof entry === 'object' && entry !== null ? (entry as PlainMap).at : entry)
  }
  for (const key of keys.sort((a, b) => time(b) - time(a)).slice(limit)) delete ledger[key]
}

/** A save that was played before difficulties could be locked is locked to the one it has. */
function lockDifficulty(state: GameState): void {
  const old: PlainMap = isPlainMap(state.modeLock) ? state.modeLock : {}
  const locked = typeof old.locked === 'boolean' ? old.locked : Boolean(state.modeLocked ?? state.onboarded)
  const times = [old.at, state.modeLockedAt, state.created, now()].map(asNumber)
  const at = locked ? (times.find(time => time > 0) ?? 0) : 0
  state.modeLock = { locked, value: locked ? state.mode : '', at }
  state.modeLocked = locked
  state.modeLockedAt = at
}

function repairCalendar(state: PlainMap): void {
  const known = isPlainMap(state.login120)
  const calendar = mapAt(state, 'login120')
  if (!known) {
    const [old, daily] = [state.cal, state.daily].map(value => (isPlainMap(value) ? value : {}))
    calendar.day = Math.max(asNumber(old.day), asNumber(daily.streak))
    calendar.lastClaim = text(old.last) || text(daily.claimed)
  }
  calendar.day = clamp(Math.floor(asNumber(calendar.day)), 0, CALENDAR_DAYS)
  calendar.lastClaim = text(calendar.lastClaim)
  mapAt(calendar, 'claims')
  mapAt(calendar, 'lifetime')
  if (typeof calendar.pendingEgg !== 'object') calendar.pendingEgg = null
  calendar.complete = (calendar.day as number) >= CALENDAR_DAYS || calendar.complete === true
}

/** Slots never close again: a family of five has all of them. */
function repairFamily(state: GameState): void {
  const pets = Array.isArray(state.pets) ? state.pets : []
  if (pets.length >= 3) state.platz2 = true
  if (pets.length >= 4) state.platz3 = true
  if (pets.length >= 5) state.platz4 = true
  state.activeIdx = clamp(whole(state.activeIdx), 0, Math.max(0, pets.length - 1))
  pets.forEach((pet, i) => {
    if (isPlainMap(pet)) pet.role = i === state.activeIdx ? 'haupt' : 'geparkt'
  })
}

/** The lock after a switch lasts five minutes from its start; longer ones of older saves are cut. */
function repairSwitchLock(state: GameState): void {
  const time = now()
  const until = asNumber(state.activeSwitchUntil)
  const at = asNumber(state.activeSwitchAt)
  const start = at > 0 && at <= time && at < until ? at : time
  const end = Math.min(until, start + PET_SWITCH_MS)
  state.activeSwitchAt = end > time ? start : 0
  state.activeSwitchUntil = end > time ? end : 0
}

/**
 * Brings any state to the shape that every rule relies on. It runs on every load, save and transaction, so a state
 * already in shape comes out unchanged. Rooms that own further fields put layers around it.
 */
export const migrationState = op(<T>(value: T): T => {
  if (!isPlainMap(value)) return value
  const state = value as unknown as GameState
  if (!isMode(state.mode)) state.mode = 'standard'
  lockDifficulty(state)
  const ledgers = mapAt(value, 'tx')
  trimLedger(mapAt(ledgers, 'recent'), TX_LIMIT)
  trimLedger(mapAt(ledgers, 'matches'), MATCH_LIMIT)
  const gardens = mapAt(value, 'gardens')
  for (const key of ['owned', 'unlocks', 'signature']) mapAt(gardens, key)
  if (!Object.hasOwn(gardens.owned as PlainMap, 'meadow')) {
    Object.assign(gardens.owned as PlainMap, { meadow: 1 })
    Object.assign(gardens.unlocks as PlainMap, { meadow: 'starter' })
  }
  repairCalendar(value)
  const events = mapAt(value, 'events003')
  mapAt(events, 'claims')
  mapAt(events, 'archive')
  const earnings = mapAt(value, 'economy003')
  earnings.gameDate = text(earnings.gameDate)
  earnings.gamePaid = Math.max(0, Math.floor(asNumber(earnings.gamePaid)))
  mapAt(earnings, 'gameRuns')
  repairFamily(state)
  repairSwitchLock(state)
  state.perfectStarCarry0032 = state.perfectStarCarry0032 === 1 ? 1 : 0
  state.v = SAVE_VERSION
  return value
})

/** Whether today's gift of the calendar may be offered. It only asks. */
export const dailyCheck = op((): boolean => {
  if (!S) return false
  migrationState(S)
  return !AUTO_BOARD && !S.login120!.complete && S.login120!.lastClaim !== todayStr()
})

export function install(): void {
  defaultState.layer(inner => () => migrationState(inner()))
  load.layer(inner => candidate => migrationState(inner(candidate)))
  save.layer(inner => () => {
    if (S) migrationState(S)
    return inner()
  })
}
