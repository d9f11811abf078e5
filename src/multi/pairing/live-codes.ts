/*
 * Writes and reads the text a host shows and a guest enters: a prefix followed by base64url of
 * JSON with short keys and a check value. Both directions use the same hash over the fields, so a
 * changed field is noticed on reading. The reader answers with a result instead of throwing.
 */
import { isFiniteNumber, isPlainMap, type PlainMap } from '../../core/numbers'
import { now } from '../../core/time'
import { envelopeHash, LIVE_CAPABILITY, LIVE_PROTOCOL } from '../live/session'
import { fromBase64url, toBase64url } from './base64url'

export const LIVE_PREFIX = 'PETLIVE1.'

/** What a guest's phone needs to find the host. */
interface LiveJoinTarget {
  v: number
  sid: string
  nonce: string
  exp: number
  bluetoothAlias: string
  l2capPsm: number
  capability: string
}

type LiveCodeError = 'invalid_code' | 'update_required' | 'expired'
type LiveCodeRead = { ok: true; value: LiveJoinTarget } | { ok: false; error: LiveCodeError }

/**
 * Lower case only, and the length must be exact.
 */
const isHex = (value: unknown, length: number) =>
  typeof value === 'string' && value.length === length && /^[0-9a-f]*$/.test(value)

/** The channel on which the host listens, as Bluetooth numbers them. */
const isPsm = (value: unknown): value is number =>
  Number.isInteger(value) && (value as number) >= 128 && (value as number) <= 255

interface HostSession {
  sessionId: string
  nonce: string
  expires: number
}

/** The code with which a second phone finds this one; `native` is what the app tells of its radio. */
export function writeLiveCode({ sessionId, nonce, expires }: HostSession, native: PlainMap): string {
  // Values from the app are fitted rather than refused: the alias is cut to 12 characters, and a
  // channel outside 128 to 255, such as 300, is left out.
  const { bluetoothAlias: alias, bluetoothPsm: psm } = native
  const payload = {
    v: LIVE_PROTOCOL,
    s: sessionId,
    n: nonce,
    e: expires,
    a: typeof alias === 'string' ? alias.slice(0, 12) : '',
    c: LIVE_CAPABILITY,
    ...(isPsm(psm) && { p: psm }),
  }
  // The hash covers the fields without itself, so the reader has to take h out before comparing.
  const text = JSON.stringify({ ...payload, h: envelopeHash(payload) })
  return LIVE_PREFIX + toBase64url(new TextEncoder().encode(text))
}

function decoded(code: string): unknown {
  try {
    // With fatal, broken UTF-8 throws and ends as null instead of being quietly replaced.
    const bytes = fromBase64url(code.slice(LIVE_PREFIX.length))
    return JSON.parse(new TextDecoder('utf-8', { fatal: true }).decode(bytes))
  } catch {
    return null
  }
}

/** Reads a live code, or says what is wrong with it. */
export function parseDetailed(text: string, time = now()): LiveCodeRead {
  const no = (error: LiveCodeError): LiveCodeRead => ({ ok: false, error })
  const code = text.trim()
  const found = code.startsWith(LIVE_PREFIX) ? decoded(code) : null
  if (found === null) return no('invalid_code')
  // Comes before the check value, since another version may compute or name it differently.
  if (!isPlainMap(found) || found.v !== LIVE_PROTOCOL || found.c !== LIVE_CAPABILITY)
    return no('update_required')
  const { h, ...payload } = found
  const { s, n, e, a, p } = payload
  if (!isHex(s, 24) || !isHex(n, 32) || !isFiniteNumber(e) || h !== envelopeHash(payload))
    return no('invalid_code')
  // A code still counts in the very millisecond it expires.
  if (e < time) return no('expired')
  // Alias and channel may be missing; the result then holds an empty string and 0.
  if ((a && !isHex(a, 12)) || (p !== undefined && !isPsm(p))) return no('invalid_code')
  return {
    ok: true,
    value: {
      v: LIVE_PROTOCOL,
      sid: s as string,
      nonce: n as string,
      exp: e,
      bluetoothAlias: (a as string) || '',
      l2capPsm: (p as number) ?? 0,
      capability: LIVE_CAPABILITY,
    },
  }
}
