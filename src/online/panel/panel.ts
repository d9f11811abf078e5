import { esc } from '../../core/dom'
import { onPhone } from '../../core/host'
import { slot } from '../../core/seams'
import { type Pair, tx } from '../../core/texts'
import { openMultiplayer } from '../../games/duo/partner'
import { closeOnBack } from '../../shell/back-key'
import { show } from '../../shell/screens'
import { toast } from '../../shell/toasts'
import { type ScreenName, scr } from '../../shell/ui'
import { LocalSession } from '../../state/phone/save-session'
import { failureShows, isHeld, onceReleased } from '../../state/playing'
import { save } from '../../state/save'
import { PetOnlineTransport } from '../channel'
import { errorCategory, errorMessage, errorText, knownError } from '../errors'
import { OnlineFailure, PetOnlineIdentity, type PlayerRow } from '../identity'
import { PetOnlineProgress } from '../match-options'
import { continueEntry, isExpired, setExpired, setPurpose, wishFor } from './entry'
import {
  buildPanel,
  drawIdentity,
  message,
  panel,
  removePanel,
  reset,
  section,
  standStill,
  stepAside,
  tellNotice,
  viewLeft,
  views,
} from './frame'
import { matchIsShown } from './match'
import { pollPlay } from './play'
import { stopSearch } from './search'

const TEXTS = {
  again: { de: 'Bitte erneut anmelden.', en: 'Please sign in again.' },
  unloaded: {
    de: 'Der aktuelle Serverstand konnte nicht geladen werden. Bitte erneut öffnen.',
    en: 'The current server state could not be loaded. Please open online again.',
  },
  reconnecting: {
    de: 'Verbindung unterbrochen; Wiederverbindung läuft.',
    en: 'Connection interrupted; reconnecting.',
  },
  switched: { de: 'Profil gewechselt', en: 'Profile changed' },
  closedFor: {
    de: 'Die vorherige Onlineansicht und Verbindung wurden geschlossen.',
    en: 'The previous online view and connection were closed.',
  },
  leaving: { de: 'Du verlässt die Partie …', en: 'Leaving the match …' },
  cantLeave: {
    de: 'Die Partie kann gerade nicht beendet werden, weil die Verbindung fehlt. Sobald sie zurück ist, schließt sich das hier von selbst.',
    en: "The match can't be ended right now because the connection is gone. As soon as it is back, this closes by itself.",
  },
} satisfies Record<string, Pair>

const POLL_AFTER = 2500
const POLL_SPREAD = 1000

/** Fetches rewards that wait on the server. */
export const recoverAwards = slot(async (): Promise<unknown> => 0)

let entry = 0
let timer: ReturnType<typeof setTimeout> | undefined
let screenBefore: ScreenName | null = null
/** The panel was to be closed, and goes as soon as this match can be left. */
let closesWith = ''
/** Asks once more, when no answer has come. */
let retry: (() => Promise<void>) | null = null

const nobody = () => Object.assign(PetOnlineIdentity.identity, { playerId: null, publicId: null })

async function enter(keepsView: boolean, isCurrent: () => boolean): Promise<void> {
  const identity = PetOnlineIdentity
  identity.start()
  const wasPlayer = identity.identity.playerId
  // The app alone knows whether the sign-in still holds
  identity.identity = identity.readRecord()
  if (!identity.isIn) {
    if (identity.identity.enabled && (wasPlayer || identity.identity.playerId)) setExpired(true)
    nobody()
    await views.account()
    return
  }
  const account = await identity.request('GET', '/v1/account')
  if (!isCurrent()) return
  const { players } = await identity.request('GET', '/v1/players')
  if (!isCurrent()) return
  const player = (Array.isArray(players) ? (players as PlayerRow[]) : []).find(
    one => one?.id === account.playerId,
  )
  if (!player) {
    nobody()
    await views.players()
    return
  }
  Object.assign(identity.identity, { playerId: player.id, publicId: player.public_id })
  drawIdentity()
  const known = await PetOnlineProgress.read()
  if (!isCurrent() || (keepsView && matchIsShown())) return
  await continueEntry(known)
}

const isSignedOut = (failure: unknown) =>
  failure instanceof OnlineFailure && (failure.status === 401 || failure.message === 'AUTH_INVALID')

/** Asks anew who is signed in and who plays, and leads to where that leaves off. */
async function refreshEntry(keepsView: boolean): Promise<void> {
  const current = ++entry
  let context = PetOnlineIdentity.context
  const isCurrent = () => {
    context ??= PetOnlineIdentity.context
    return Boolean(panel) && entry === current && PetOnlineIdentity.isCurrent(context)
  }
  retry = null
  standStill(null, true)
  try {
    await enter(keepsView, isCurrent)
  } catch (failure) {
    if (!panel || entry !== current) return
    if (isSignedOut(failure)) {
      setExpired(true)
      PetOnlineIdentity.identity.signedIn = false
      nobody()
      PetOnlineTransport.close(false)
      await views.account()
      message(tx(TEXTS.again))
      return
    }
    const { message: code } = failure as Error
    errorText(failure)
    message(tx(knownError(code) ?? TEXTS.unloaded))
    retry = code === 'ANDROID_REQUIRED' ? null : () => refreshEntry(keepsView)
    standStill(retry)
  }
}

function pollLater(): void {
  clearTimeout(timer)
  timer = setTimeout(
    async () => {
      if (!panel) return
      if (PetOnlineIdentity.identity.signedIn) await pollPlay().catch(() => {})
      // Without a line nobody else says that the sign-in has ended
      if (panel && PetOnlineIdentity.hasLostSignIn && !isExpired) await refreshEntry(true)
      if (panel) pollLater()
    },
    POLL_AFTER + Math.random() * POLL_SPREAD,
  )
}

function layOver(): void {
  screenBefore = scr
  // Nobody looks after the pet from in here
  if (scr === 'home' || scr === 'brutplatz') show('games')
  closesWith = ''
  buildPanel(() => closePanel())
  panel!.root.onkeydown = event => {
    if (event.key === 'Escape') void closePanel()
  }
  pollLater()
}

/** Opens the panel over whatever is shown; open already, it asks the server anew. */
export async function openPanel(game?: string): Promise<void> {
  const wasOpen = panel !== null
  if (!wasOpen) layOver()
  if (game) wishFor(game)
  panel!.root.focus({ preventScroll: true })
  await refreshEntry(wasOpen)
  if (PetOnlineIdentity.player) recoverAwards().catch(() => {})
}

interface Closing {
  /** The line stays open. */
  keepSession?: boolean
  /** The match goes on outside. */
  keepMatch?: boolean
}

const savesAtOnce = () => LocalSession.installed !== null

async function goOffline({ keepSession, keepMatch }: Closing): Promise<void> {
  const { matchId } = PetOnlineTransport
  const keeps = keepSession || savesAtOnce()
  if (matchId && !(keeps && keepMatch)) {
    closesWith = matchId
    message(tx(TEXTS.leaving))
    await PetOnlineTransport.leave()
  }
  if (!keeps) PetOnlineIdentity.stop()
}

let closing: Promise<void> | null = null

/**
 * Closes the panel. A match is left first; while that can't be done the panel stays, says why, and closes as soon as
 * the line is back.
 */
export function closePanel(how: Closing = {}): Promise<void> {
  closing ??= shut(how).finally(() => {
    closing = null
  })
  return closing
}

async function shut(how: Closing): Promise<void> {
  setPurpose(null)
  viewLeft()
  entry++
  stopSearch()
  try {
    await goOffline(how)
  } catch (failure) {
    if (!panel) return
    errorText(failure)
    message(tx(TEXTS.cantLeave))
    return
  }
  clearTimeout(timer)
  if (!panel) return
  removePanel()
  const before = screenBefore
  screenBefore = null
  if (before && before !== scr) show(before)
}

/** Leads to a match, through the door when the panel is closed. */
export async function openMatch(matchId: string): Promise<void> {
  if (!panel) await openPanel()
  if (!matchIsShown(matchId)) await views.match(matchId)
}

/** The way from the game: what isn't stored yet is stored first, and whoever comes wants to be online. */
async function openOnline(game?: string): Promise<void> {
  try {
    if (save() === false) throw new OnlineFailure('LOCAL_WRITE_FAILED')
    if (PetOnlineIdentity.native) {
      PetOnlineIdentity.start()
      if (!PetOnlineIdentity.identity.enabled) PetOnlineIdentity.chooseMode(true)
    }
  } catch (failure) {
    // A game that can't be stored says so itself
    if (!isHeld()) toast(esc(errorText(failure)), 'help')
    return
  }
  await openPanel(game)
}

/** Opens the panel to bring a save back from the cloud: that goes on once it is clear who plays. */
export async function openCloud(): Promise<void> {
  PetOnlineIdentity.start()
  if (!PetOnlineIdentity.identity.enabled) PetOnlineIdentity.chooseMode(true)
  setPurpose('restore')
  await openPanel()
}

export const published = {
  PetOnlineUI: {
    open: openPanel,
    openCloud,
    close: closePanel,
    openMatch,
    notice: tellNotice,
    errorMessage,
    errorCategory,
    account: () => views.account(),
    play: () => views.play(),
    showProgress: () => views.backup(),
    friends: () => views.friends(),
  },
  PetOpenMultiplayer: openOnline,
}

export function install(): void {
  // In a browser the game says itself that this needs the app
  if (onPhone()) openMultiplayer.fill(game => void openOnline(game))
  views.entry.fill(() => openPanel())
  closeOnBack('online panel', { isOpen: () => panel !== null, close: () => void closePanel() })
  failureShows.on(() => {
    if (panel) onceReleased(stepAside())
  })

  PetOnlineIdentity.on(({ type }) => {
    if (type === 'identity') drawIdentity()
    if (type !== 'invalidated' || !panel) return
    reset()
    section(tx(TEXTS.switched), tx(TEXTS.closedFor))
  })
  PetOnlineTransport.on(event => {
    if (!panel) return
    // Ended elsewhere: the server says the same to every question
    if (event.code === 'AUTH_INVALID') void refreshEntry(true)
    else if (event.type === 'channel-ready' && !panel.body.childElementCount) void retry?.()
    else if (event.type === 'error')
      message(tx(closesWith ? TEXTS.cantLeave : (knownError(String(event.code)) ?? TEXTS.reconnecting)))
    // The line is back, or the match is over without us. Leaving comes first: nobody may take the match over any more
    const { matchId } = PetOnlineTransport
    // Another match has come since then
    if (matchId && matchId !== closesWith) closesWith = ''
    if (closesWith && (event.type === 'snapshot' || event.type === 'match-ended')) void closePanel()
  })
}
