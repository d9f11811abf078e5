import { ask, bridge } from '../../core/host'
import { randomHex } from '../../core/ids'
import type { PlainMap } from '../../core/numbers'
import { MIN, now } from '../../core/time'
import { liveSession as session } from '../live/session'
import { parseDetailed, writeLiveCode } from './live-codes'

/** The phone's radio and what helps to pair two phones. */
declare module '../../core/host' {
  interface Bridge {
    /** Waits for a second phone; answers how the radio is. */
    liveHost?(sessionId: string, nonce: string): string
    /** Exactly true when the way to the host has begun. */
    liveJoin?(target: string): unknown
    liveClipboardText?(): string
    /** False when that page of the phone's settings can't be opened. */
    openLiveSettings?(page: 'permissions' | 'wifi' | 'bluetooth' | 'location'): unknown
  }
}

const LIFE = 10 * MIN
const LOST: readonly string[] = ['denied', 'error', 'disconnected']
const NOT_READY: readonly unknown[] = ['cleaning', 'permission', 'denied', 'error']

/** The code of this phone's session; empty while nobody could come with it. */
function hostCode(native: PlainMap = session.native): string {
  const isOver = !session.sessionId || session.expires <= now()
  const isLost = session.status === 'error' || session.status === 'denied'
  if (isOver || isLost || native.codeReady === false || NOT_READY.includes(native.state)) return ''
  return writeLiveCode(session, native)
}

/** The code as it is now: the radio may just have got another address. */
export function refreshHostCode(): string {
  if (session.role !== 'host' || !session.sessionId) return ''
  session.pollStatus()
  return hostCode()
}

/** Waits for a second phone, in the session that runs or, with `force`, in a new one. */
export function host(force = false): string {
  const runs = session.role === 'host' && session.sessionId && session.expires > now()
  if (!force && runs && !LOST.includes(session.status)) return refreshHostCode()
  session.reset(false)
  const [sessionId, nonce] = [randomHex(12), randomHex(16)]
  Object.assign(session, { role: 'host', sessionId, nonce, expires: now() + LIFE })
  let native: PlainMap | null
  try {
    native = ask(bridge(), 'liveHost', sessionId, nonce) as PlainMap | null
  } catch {
    session.fail('native_host_unavailable')
    return ''
  }
  if (!native?.state) {
    session.fail('native_host_invalid')
    return ''
  }
  session.applyNativeStatus(native)
  return hostCode(native)
}

/** Goes to the phone that shows this code. */
export function join(text: string): boolean {
  const read = parseDetailed(text)
  if (!read.ok) {
    session.error = read.error
    session.emit({ type: 'status', status: 'error', error: read.error })
    return false
  }
  const { sid: sessionId, nonce, exp: expires } = read.value
  session.reset(false)
  Object.assign(session, { role: 'guest', sessionId, nonce, expires, lastJoinCode: text.trim() })
  let begun: unknown
  try {
    begun = bridge()?.liveJoin?.(JSON.stringify(read.value))
  } catch {
    // As if it had said no
  }
  if (begun !== true) return session.fail('native_join_rejected')
  Object.assign(session, { status: 'joining', nativeState: 'joining' })
  session.emit({ type: 'status', status: session.status })
  return true
}
