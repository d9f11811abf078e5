/*
 * Turns the public status text into a StatusRecord, or into null as soon as one check fails.
 * parseStatus parses the JSON, and part, time and the two readers go through it piece by piece;
 * need throws at the first mismatch, and the one catch in parseStatus makes null of it. There is
 * no partial record: a single wrong stamp in the window discards the whole document.
 */
import { hasExactly, isPlainMap, type PlainMap } from '../../core/numbers'

export const REASONS = [
  'planned',
  'backup',
  'security',
  'deploy',
  'operator',
  'restart',
  'reboot',
  'unknown',
] as const
const PURPOSES = ['update', 'backup', 'server'] as const
const STATES = ['open', 'announced', 'maintenance', 'down'] as const

export type Reason = (typeof REASONS)[number]
export type Purpose = (typeof PURPOSES)[number]

/** Repairs that are planned; all times are in milliseconds. */
interface StatusWindow {
  /**
   * Tells one announcement from another: light.ts remembers by it which notice was put aside.
   */
  id: string
  announcedAt: number
  startsAt: number
  endsAt: number
  purpose: Purpose
}

interface LastMaintenance {
  startedAt: number
  endedAt: number
  reason: Reason
  overrun: boolean
}

/** What the makers tell everybody about the server. */
export interface StatusRecord {
  generatedAt: number
  state: (typeof STATES)[number]
  reason: Reason | null
  /**
   * Nothing here compares it with the present, so whoever shows it has to hold endsAt against the
   * server's time.
   */
  window: StatusWindow | null
  last: LastMaintenance | null
}

/**
 * Counted in string units, not bytes. Exactly 2048 still pass; a longer text is turned away before
 * any parsing.
 */
const LONGEST = 2048
const STAMP = /^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\dZ$/

class Unsound extends Error {}

/**
 * It tells TypeScript nothing about the value, which is why callers cast what they have just
 * checked.
 */
const need = (isSound: boolean): void => {
  if (!isSound) throw new Unsound()
}

const isOneOf = <T extends string>(words: readonly T[], value: unknown): value is T =>
  (words as readonly unknown[]).includes(value)

/**
 * Fractions of a second and offsets such as +01:00 fail the pattern, so the sender has to write
 * whole seconds in UTC.
 */
function time(value: unknown): number {
  need(typeof value === 'string' && STAMP.test(value))
  const found = Date.parse(value as string)
  // A thirteenth month has the right form too
  need(Number.isFinite(found))
  return found
}

function part(value: unknown, ...keys: string[]): PlainMap {
  need(isPlainMap(value) && hasExactly(value, ...keys))
  return value as PlainMap
}

function readWindow(value: unknown): StatusWindow | null {
  if (value === null) return null
  const { id, purpose, ...times } = part(value, 'id', 'announcedAt', 'startsAt', 'endsAt', 'purpose')
  need(typeof id === 'string' && /^[0-9a-f]{32}$/.test(id) && isOneOf(PURPOSES, purpose))
  // The order of the list has to match the names on the left. map also hands over an index, which
  // time ignores.
  const [announcedAt, startsAt, endsAt] = [times.announcedAt, times.startsAt, times.endsAt].map(time)
  // Start and end in the same second fail as well.
  need(endsAt > startsAt)
  return { id: id as string, purpose: purpose as Purpose, announcedAt, startsAt, endsAt }
}

function readLast(value: unknown): LastMaintenance | null {
  if (value === null) return null
  const { reason, overrun, ...times } = part(value, 'startedAt', 'endedAt', 'reason', 'overrun')
  need(isOneOf(REASONS, reason) && typeof overrun === 'boolean')
  return {
    startedAt: time(times.startedAt),
    endedAt: time(times.endedAt),
    reason: reason as Reason,
    overrun: overrun as boolean,
  }
}

/** The document in a text, or null when anything about it isn't as it should be. */
export function parseStatus(text: unknown): StatusRecord | null {
  if (typeof text !== 'string' || !text || text.length > LONGEST) return null
  try {
    const { schema, productId, generatedAt, state, reason, window, lastMaintenance } = part(
      JSON.parse(text),
      ...['schema', 'productId', 'generatedAt', 'state', 'reason', 'window', 'lastMaintenance'],
    )
    need(schema === 1 && productId === 'zibbo' && isOneOf(STATES, state))
    need(reason === null || isOneOf(REASONS, reason))
    return {
      generatedAt: time(generatedAt),
      state: state as StatusRecord['state'],
      reason: reason as Reason | null,
      window: readWindow(window),
      last: readLast(lastMaintenance),
    }
  } catch {
    // JSON.parse throws on broken text, and that lands here together with Unsound.
    return null
  }
}
