import { bridge } from '../core/host'
import { tx } from '../core/texts'
import { redeemGift } from '../economy/gift-dialog'
import { toast } from '../shell/toasts'
import { activePet, S } from '../state/game-state'

declare module '../core/host' {
  interface Bridge {
    /** The link with which the app was started, or the empty text. */
    getDeepLink?(): string
  }
}

const UNKNOWN = { de: 'Unbekannter Code', en: 'Unknown code' }

/** Who takes a code, by how it begins. Each answers itself when it is a wrong one. */
const receivers: Record<string, (code: string) => void> = { 'PETGIFT.': redeemGift }

export function receiveCodes(beginning: string, take: (code: string) => void): void {
  receivers[beginning] = take
}

function decoded(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

/** The code in a link: its `c`, or what stands behind the app's name. */
export function codeOf(url: string): string {
  const parameter = /[?&]c=([^&#]*)/.exec(url)
  const path = url
    .replace(/^zibbo:\/\//i, '')
    .replace(/^import\/?/i, '')
    .replace(/^\/+/, '')
  return decoded(parameter ? parameter[1] : path).trim()
}

export function followLink(url: string): void {
  const code = url ? codeOf(url) : ''
  if (!code) return
  const beginning = Object.keys(receivers).find(start => code.startsWith(start))
  if (beginning) receivers[beginning](code)
  else toast(tx(UNKNOWN), 'help')
}

const EVERY = 500
const MOST_LOOKS = 61

/** The link waits until there is a pet that it can be meant for. */
export function late(): void {
  const app = bridge()
  if (!app?.getDeepLink) return
  let looks = 0
  const timer = setInterval(() => {
    const isHere = Boolean(S && activePet())
    if (!isHere && ++looks < MOST_LOOKS) return
    clearInterval(timer)
    if (isHere) followLink(app.getDeepLink!())
  }, EVERY)
}
