import { toHex } from '../../core/ids'
import { isCount, isPlainMap, type PlainMap } from '../../core/numbers'
import { now } from '../../core/time'
import { PROTOCOL } from '../room-protocol'
import { fromBase64url, toBase64url } from './base64url'
import { qrSVGAtLevel } from './host-qr'

/** What another phone needs to find a room in the same Wi-Fi. */
interface RoomInvitation extends PlainMap {
  protocol: typeof PROTOCOL
  roomId: string
  host: string
  port: number
  fingerprint: string
  token: string
  expiresAt: number
}

const LONGEST = 2048

/** An address that only phones nearby can have: nobody is sent out into the Internet. */
function isNearby(host: unknown): boolean {
  if (typeof host !== 'string' || !/^\d{1,3}(\.\d{1,3}){3}$/.test(host)) return false
  const [a, b, ...rest] = host.split('.').map(Number)
  if ([a, b, ...rest].some(part => part > 255)) return false
  return (
    a === 10 ||
    a === 127 ||
    (a === 192 && b === 168) ||
    (a === 172 && b >= 16 && b <= 31) ||
    (a === 169 && b === 254)
  )
}

const matches = (value: unknown, form: RegExp) => typeof value === 'string' && form.test(value)

const isSound = ({ protocol, roomId, host, port, fingerprint, token, expiresAt }: PlainMap) =>
  protocol === PROTOCOL &&
  isNearby(host) &&
  matches(roomId, /^[\w-]{22}$/) &&
  isCount(port) &&
  port >= 1024 &&
  port <= 65_535 &&
  matches(fingerprint, /^[0-9a-f]{64}$/) &&
  matches(token, /^[\w-]{43}$/) &&
  isCount(expiresAt) &&
  expiresAt > 0

/** The short form that fits into a picture; throws when it is none. */
function expanded(text: string): PlainMap {
  const fields = text.split('|')
  const [, roomId, host, port, print, token, expiry] = fields
  const isShort = fields.length === 7 && [port, expiry].every(field => /^[0-9a-z]+$/.test(field))
  if (!isShort || !/^[\w-]{43}$/.test(print)) throw new Error('invitation')
  const fingerprint = toHex(fromBase64url(print))
  const [portNumber, expiresAt] = [port, expiry].map(field => Number.parseInt(field, 36))
  return { protocol: PROTOCOL, roomId, host, port: portNumber, fingerprint, token, expiresAt }
}

/** Reads an invitation, in its long or its short form; nothing when it is none. */
export function readRoom(text: unknown): RoomInvitation | null {
  if (typeof text !== 'string' || text.length > LONGEST) return null
  try {
    const found: unknown = text.startsWith('P7|') ? expanded(text) : JSON.parse(text)
    if (!isPlainMap(found) || !isSound(found)) return null
    const { protocol, roomId, host, port, fingerprint, token, expiresAt } = found as RoomInvitation
    return { protocol, roomId, host, port, fingerprint, token, expiresAt }
  } catch {
    return null
  }
}

/** An invitation so short that a picture of it can be read from afar. */
export function shortRoom(text: unknown): string | null {
  const room = readRoom(text)
  if (!room) return null
  const print = Uint8Array.from(room.fingerprint.match(/../g)!, pair => Number.parseInt(pair, 16))
  const { roomId, host, port, token, expiresAt } = room
  return ['P7', roomId, host, port.toString(36), toBase64url(print), token, expiresAt.toString(36)].join('|')
}

type RoomScan =
  | { ok: true; room: RoomInvitation }
  | { ok: false; error: 'expired' | 'update_required' | 'invalid'; room?: RoomInvitation }

/** The protocol that a text was made for, as far as it says so. */
function versionOf(text: string): unknown {
  try {
    const found: unknown = JSON.parse(text)
    return found === null ? undefined : ((found as PlainMap).protocol ?? 'none')
  } catch {
    const version = /^P(\d+)\|/.exec(text)?.[1]
    return version && Number(version)
  }
}

/** What the camera has found: a room that is open, or why this one can't be entered. */
export function scannedRoom(text: string): RoomScan {
  const room = readRoom(text)
  if (room) return room.expiresAt > now() ? { ok: true, room } : { ok: false, error: 'expired', room }
  const version = versionOf(text)
  return { ok: false, error: version === undefined || version === PROTOCOL ? 'invalid' : 'update_required' }
}

/** The invitation in a text, as JSON. */
export function roomJSON(text: string): string | null {
  const room = readRoom(text.trim())
  return room && JSON.stringify(room)
}

/** The invitation as a picture. */
export function roomQR(invitation: string): string | null {
  const code = shortRoom(invitation)
  return code && qrSVGAtLevel(code, 'M')
}
