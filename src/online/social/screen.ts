import { $, esc, h } from '../../core/dom'
import { event, slot } from '../../core/seams'
import { type Pair, tx } from '../../core/texts'
import { toast } from '../../shell/toasts'
import { scr } from '../../shell/ui'
import { buttonMaker, runOnce } from '../controls'
import { errorMessage, SIGN_IN_ENDED } from '../errors'
import { OnlineFailure, PetOnlineIdentity } from '../identity'
import type { FriendRelation } from './friends-client'
import './social.css'

/** What friends say of a failure in words of their own. */
const ERRORS: Record<string, Pair> = {
  CHAT_SESSION_ENDED: {
    de: 'Diese Chatsitzung ist beendet. Öffne den Chat erneut.',
    en: 'This chat session has ended. Open the chat again.',
  },
  FRIEND_OFFLINE: {
    de: 'Dein Freund muss die App geöffnet haben und online sein.',
    en: 'Your friend must have the app open and be online.',
  },
  CHAT_SESSION_LIMIT: {
    de: 'Diese Chatsitzung ist voll. Öffne die App erneut für einen leeren Chat.',
    en: 'This chat session is full. Reopen the app to start an empty chat.',
  },
  LOGIN_REQUIRED: { de: 'Melde dich für Freunde an.', en: 'Sign in to use friends.' },
  AUTH_INVALID: SIGN_IN_ENDED,
  ANDROID_REQUIRED: {
    de: 'Freunde sind in der Android-App verfügbar.',
    en: 'Friends are available in the Android app.',
  },
  FRIEND_UNAVAILABLE: {
    de: 'Diese Freundschaft ist nicht verfügbar.',
    en: 'This friendship is unavailable.',
  },
  MESSAGE_RATE_LIMIT: {
    de: 'Zu viele Nachrichten. Warte kurz und versuche es erneut.',
    en: 'Too many messages. Wait briefly and try again.',
  },
  MESSAGE_INVALID: { de: 'Bitte 1 bis 1000 Zeichen eingeben.', en: 'Please enter 1 to 1000 characters.' },
  PLAYER_BUSY: {
    de: 'Ein Spieler ist bereits in einer Partie oder Einladung.',
    en: 'A player is already in a match or invitation.',
  },
  UPDATE_REQUIRED: {
    de: 'Bitte aktualisiere die App für gemeinsames Spielen.',
    en: 'Please update the app to play together.',
  },
  CHALLENGE_EXPIRED: { de: 'Diese Einladung ist abgelaufen.', en: 'This invitation has expired.' },
  PROFILE_CHANGED: { de: 'Das Profil hat gewechselt.', en: 'The profile has changed.' },
}

const FAILED: Pair = {
  de: 'Verbindung fehlgeschlagen. Bitte erneut versuchen.',
  en: 'Connection failed. Please try again.',
}

export type SocialView = 'list' | 'chat' | 'invite' | 'invite-group'

/** Where the views lead to each other; each is filled by the file that draws it. */
export const views = {
  list: slot(async (): Promise<void> => {}),
  chat: slot(async (_friend: Pick<FriendRelation, 'public_id' | 'nickname'>): Promise<void> => {}),
  invite: slot(async (_friend: FriendRelation): Promise<void> => {}),
  inviteGroup: slot(async (): Promise<void> => {}),
}

export let view: SocialView = 'list'

/** Counts the views. */
export let generation = 0

/** Whoever waits for an answer asks afterwards whether the player still looks at the same view. */
export function watchView(): () => boolean {
  const shown = generation
  return () => generation === shown
}

/** Counts what was written into the status line. */
export let statusRevision = 0

export const friendsAreShown = (): boolean => scr === 'friends'

/** Something of the chat may look otherwise after a failure. */
export const failureShown = event()

export function errorText(failure: unknown): string {
  const code = failure instanceof Error ? failure.message : ''
  return tx((Object.hasOwn(ERRORS, code) && ERRORS[code]) || null) || errorMessage(failure) || tx(FAILED)
}

export const page = (): HTMLElement | null => $('#scr-friends > .page')

export function status(text: string): void {
  const line = $('#scr-friends [data-social-status]')
  if (line) line.textContent = text
  statusRevision++
}

/** Another view takes the place of the one before. */
export const viewBegun = event()

/** The next view begins. */
export function begin(name: SocialView): () => boolean {
  view = name
  generation++
  viewBegun()
  return watchView()
}

/** An empty screen with its heading, for the view that has just begun. */
export function shell(title: string): HTMLElement {
  const screen = $('#scr-friends')
  const hadFocus = screen?.contains(document.activeElement)
  const heading = h('h1', { cls: 'h1', tabindex: -1 })
  heading.textContent = title
  const line = h('p', { cls: 'social-status', 'data-social-status': '', role: 'status' })
  const found = h('div', { cls: 'page' })
  found.append(heading, line)
  screen?.replaceChildren(found)
  screen?.scrollTo(0, 0)
  if (hadFocus) heading.focus({ preventScroll: true })
  return found
}

const isSignedOut = (failure: unknown): boolean => {
  const { signedIn, playerId } = PetOnlineIdentity.identity
  const isRefused =
    failure instanceof OnlineFailure && (failure.status === 401 || failure.message === 'AUTH_INVALID')
  // What belongs to friends is gone by then, and only that is said
  return !signedIn && (isRefused || Boolean(playerId))
}

/** Runs what a control does; a failure is put into words, here or over whatever is shown instead. */
export function run(action: () => unknown, control?: HTMLButtonElement | HTMLSelectElement): Promise<void> {
  const isShown = watchView()
  return runOnce(action, control, failure => {
    if (isSignedOut(failure) && view === 'list' && friendsAreShown()) {
      void views.list()
      return
    }
    // It was under way for a view that the player has left since
    if (!isShown() && (failure as Error).message === 'PROFILE_CHANGED') return
    status(errorText(failure))
    if (!friendsAreShown()) toast(esc(errorText(failure)), 'help')
    failureShown()
  })
}

export const button = buttonMaker(run, 'small')

/** A round sign with the first letter of a name, in a colour of its own. */
export function portrait(name: string): HTMLElement {
  const sign = h('i', { cls: 'social-portrait', 'aria-hidden': 'true' })
  sign.textContent = [...name][0]?.toUpperCase() ?? '?'
  const sum = [...name].reduce((all, letter) => all + letter.charCodeAt(0), 0)
  sign.style.setProperty('--hue', String((sum * 47) % 360))
  return sign
}
