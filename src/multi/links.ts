import { petActivityRunning } from '../care/rules/energy'
import { bridge } from '../core/host'
import { type Pair, tx } from '../core/texts'
import { redeemGift } from '../economy/gift-dialog'
import { openMultiplayer } from '../games/duo/partner'
import { confirmDlg, dialogIsOpen } from '../shell/dialog'
import { eachSecond } from '../shell/start'
import { toast } from '../shell/toasts'
import { activePet } from '../state/game-state'
import { LIVE_PREFIX, parseDetailed } from './pairing/live-codes'
import { acceptRound } from './relays'
import { parseVisit } from './visit-codes'
import { welcome } from './visits'

declare module '../core/host' {
  interface Bridge {
    /** The link with which the app was started, or the empty text. */
    getDeepLink?(): string
  }
}

const UNKNOWN = { de: 'Unbekannter Code', en: 'Unknown code' }
const MEET = {
  title: { de: 'QR-Code scannen/eingeben', en: 'Scan/enter QR code' },
  text: { de: 'Jetzt auf zwei Handys', en: 'Now on two phones' },
}
const NO_VISIT = { de: 'Besuchs-Code ungültig', en: 'Invalid visit code' }

const refuse = (text: Pair) => toast(tx(text), 'help')

function visit(code: string): void {
  const found = parseVisit(code)
  if (found) welcome(found)
  else refuse(NO_VISIT)
}

/** Who takes a code, by how it begins. Each answers itself when it is a wrong one. */
const RECEIVERS: readonly (readonly [begins: string, take: (code: string) => void])[] = [
  ['PETDUEL.', code => acceptRound('duel', code)],
  ['PETKOOP.', code => acceptRound('relay', code)],
  ['PETGIFT.', redeemGift],
  ['PETVISIT.', visit],
]

function decoded(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

/** The code in a link: its `c`, or what stands behind the app's name and the word for its kind. */
export function codeOf(url: string, kind = /^import\/?/i): string {
  const parameter = /[?&]c=([^&#]*)/.exec(url)
  const path = url
    .replace(/^zibbo:\/\//i, '')
    .replace(kind, '')
    .replace(/^\/+/, '')
  return decoded(parameter ? parameter[1] : path).trim()
}

/** Somebody waits for a match between two phones. Those meet on the Internet now. */
function meet(code: string): void {
  if (!parseDetailed(code).ok) openMultiplayer()
  else confirmDlg(tx(MEET.title), tx(MEET.text), () => openMultiplayer())
}

export function followLink(url: unknown): void {
  if (typeof url !== 'string') return
  const live = codeOf(url, /^live\/?/i)
  if (live.startsWith(LIVE_PREFIX)) {
    meet(live)
    return
  }
  const code = codeOf(url)
  if (!code) return
  const receiver = RECEIVERS.find(([begins]) => code.startsWith(begins))
  if (receiver) receiver[1](code)
  else refuse(UNKNOWN)
}

export const published = { __deeplink: followLink }

/** A link can be fetched only once: it waits for the profile and the pet that it is meant for, and its turn. */
export function install(): void {
  let isFetched = false
  let quiet = 0
  eachSecond.on(() => {
    const app = bridge()
    if (isFetched || !app?.getDeepLink) return
    // The day's gift comes up in the second second
    quiet = activePet() && !dialogIsOpen() && !petActivityRunning() ? quiet + 1 : 0
    if (quiet < 2) return
    isFetched = true
    followLink(app.getDeepLink())
  })
}
