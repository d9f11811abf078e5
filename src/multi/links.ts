import { bridge } from '../core/host'
import { type Pair, tx } from '../core/texts'
import { redeemGift } from '../economy/gift-dialog'
import { openMultiplayer } from '../games/duo/partner'
import { confirmDlg } from '../shell/dialog'
import { whenQuiet } from '../shell/quiet'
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

function follow(url: string): void {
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

/** Links that wait for their moment. They are kept for the next page as well: it begins anew when a profile is entered. */
let waiting: string[] = []
const KEPT = 'zibbo_links'

function keptLinks(): string[] {
  try {
    const links: unknown = JSON.parse(sessionStorage.getItem(KEPT) ?? '[]')
    return Array.isArray(links) ? links.filter(link => typeof link === 'string') : []
  } catch {
    return []
  }
}

function keep(links: string[]): void {
  waiting = links
  try {
    sessionStorage.setItem(KEPT, JSON.stringify(links))
  } catch {
    // Then they are lost with this page
  }
}

/** A link is meant for a pet, and disturbs nobody. */
const inTurn = (act: () => void): void => whenQuiet(() => (activePet() ? act() : inTurn(act)))

function followNext(): void {
  const [next, ...others] = waiting
  keep(others)
  follow(next)
}

/** A link has reached the game, whatever is going on there. */
function receiveLink(url: unknown): void {
  if (typeof url !== 'string' || !url) return
  keep([...waiting, url])
  inTurn(followNext)
}

export const published = { __deeplink: receiveLink }

export function install(): void {
  waiting = keptLinks()
  for (const _link of waiting) inTurn(followNext)
  // The one that has started the app can be fetched only once
  const app = bridge()
  if (app?.getDeepLink) inTurn(() => follow(app.getDeepLink!()))
}
