import { isPlainMap } from '../core/numbers'
import { releaseIdentityV1 } from '../shell/release'

const KEY = 'zibbo.privacyNotice'
const MOST = 20

/** One time that the player has gone on from the privacy information. */
interface Reading {
  /** The release that showed it. */
  v: string
  at: string
  /** The player says to have read it. */
  read: boolean
}

/** Names the installed release. */
export function versionKey(): string {
  const { verified, line, versionName } = releaseIdentityV1()
  return verified ? `${line}:${versionName}` : 'unverified'
}

const isReading = (entry: unknown): entry is Reading => isPlainMap(entry) && typeof entry.v === 'string'

/** The record belongs to the device: no profile, import or reset changes it. */
function stored(): { current?: unknown; log: Reading[] } {
  try {
    const found: unknown = JSON.parse(localStorage.getItem(KEY) ?? 'null')
    if (isPlainMap(found) && Array.isArray(found.log))
      return { current: found.current, log: found.log.filter(isReading).slice(-MOST) }
  } catch {
    // What can't be read was never written
  }
  return { log: [] }
}

/** A device that stores nothing must not keep anybody at the notice. */
let readNow = ''

export const noticeDue = (): boolean => {
  const key = versionKey()
  return stored().current !== key && readNow !== key
}

export const log = (): Reading[] => stored().log.map(({ v, at, read }) => ({ v, at, read }))

export function recordNotice(read: boolean): void {
  readNow = versionKey()
  const entry = { v: readNow, at: new Date().toISOString(), read }
  try {
    localStorage.setItem(
      KEY,
      JSON.stringify({ current: readNow, log: [...stored().log, entry].slice(-MOST) }),
    )
  } catch {
    // Then it is shown again at the next start
  }
}
