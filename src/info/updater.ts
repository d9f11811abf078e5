import { event } from '../core/seams'
import { LANG } from '../core/texts'
import { releaseIdentityV1 } from '../shell/release'
import { autoCheckAllowed } from './consent'
import { plain } from './notes-view'
import { askForUpdate, request, unknownUpdate } from './update-state'
import { stepOf, type UpdateAct, type UpdateState } from './update-steps'

const EACH = 750
const SOON = 250

/** What the phone app last told of an update. */
export let update: UpdateState = unknownUpdate()

/** The app was asked for its state. */
export const updateRead = event()

let hasChecked = false
let timer: ReturnType<typeof setTimeout> | undefined

/** Asks the app for its state, and goes on asking while it is busy. */
function poll(delay = 0): void {
  clearTimeout(timer)
  update = askForUpdate()
  updateRead()
  if (stepOf(update).busy) timer = setTimeout(poll, EACH)
  else if (delay) timer = setTimeout(poll, delay)
}

export const refresh = (): void => poll()

/** Looks at once whether the app has begun what it was asked for. */
function follow(taken: boolean): boolean {
  poll(taken ? SOON : 0)
  return taken
}

/** Checks because the player wants it. */
export const check = (): boolean => follow(request('requestVelmoUpdateCheckV1', true))

/** Checks by itself: once, and only with the player's consent. */
export function checkAlone(): boolean {
  if (hasChecked || !autoCheckAllowed()) return false
  hasChecked = true
  return follow(request('requestVelmoUpdateCheckV1', false))
}

/** The player has just agreed to checks. */
export function checkAnew(): void {
  hasChecked = false
  checkAlone()
}

/** The check of the start-up. */
export function checkOnStart(): boolean {
  if (!autoCheckAllowed()) return false
  const taken = request('requestVelmoStartupUpdateCheckV1')
  hasChecked ||= taken
  return follow(taken)
}

/** Does what the player has asked for. */
export const act: Record<UpdateAct, () => void> = {
  check,
  download: () => follow(request('startVelmoUpdateDownloadV1')),
  cancel: () => follow(request('cancelVelmoUpdateDownloadV1')),
  install: () => follow(request('requestVelmoUpdateInstallV1')),
}

/** Only the lines in the player's language, where the notes say which is which. */
function localizedRemoteNotes(text: string): string {
  const TAG = /^\[(de|en)\] /
  const lines = text.split(/\r?\n/)
  if (!lines.some(line => TAG.test(line))) return text
  return lines
    .filter(line => (TAG.exec(line)?.[1] ?? LANG) === LANG)
    .map(line => line.replace(TAG, ''))
    .join('\n')
    .trim()
}

/** The notes worth showing now: those of the offered version, else of the installed one. */
export function notes(): { version: string; text: string } | null {
  const { offer } = stepOf(update)
  const version = offer ? update.availableVersionName : releaseIdentityV1().versionName
  const remote = offer
    ? localizedRemoteNotes(LANG === 'en' ? update.releaseNotesEn : update.releaseNotesDe)
    : ''
  const text = remote.trim() ? remote : plain(version, LANG)
  return text.trim() ? { version, text } : null
}
