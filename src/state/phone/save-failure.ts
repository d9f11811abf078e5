import { event } from '../../core/seams'
import { tx } from '../../core/texts'
import { closeOnBack } from '../../shell/back-key'
import { dialogClosed, dialogIsOpen, dlg } from '../../shell/dialog'
import { S } from '../game-state'
import { failureShows, gameReleased } from '../playing'
import { save } from '../save'
import { saveStore } from '../save-port'
import { adoptStored } from './adoption'
import { hold, isHolding } from './hold'
import { LocalSession } from './save-session'

const TEXTS = {
  changed: {
    de: 'Spielstand wurde inzwischen geändert',
    en: 'Your save changed in the meantime',
  },
  changedMore: {
    de: 'Der neuere gespeicherte Stand bleibt erhalten. Die letzte Aktion wurde nicht übernommen. Bitte führe sie erneut aus.',
    en: 'The newer saved version is kept. The last action was not applied. Please try that action again.',
  },
  back: { de: 'Zurück zum Spiel', en: 'Back to the game' },
  unsaved: { de: 'Noch nicht gespeichert', en: 'Not saved yet' },
  unsavedMore: {
    de: 'Die letzte Änderung konnte nicht dauerhaft auf dem Gerät gespeichert werden. Bitte die App geöffnet lassen und erneut speichern.',
    en: 'The last change could not be saved permanently on this device. Keep the app open and try saving again.',
  },
  again: { de: 'Speichern wiederholen', en: 'Retry save' },
}

interface Failure extends Error {
  /** How to go on from here, where writing again isn't enough. */
  retry?: () => void
}

/** The last failure, until it is mended. */
let failure: Failure | null = null

/** A deed was taken back: the round in which it happened can't go on. */
export const deedLost = event()

const isConflict = ({ message }: Error) => message === 'LOCAL_WRITE_CONFLICT'

function backToTheGame(): void {
  hold(false)
  deedLost()
}

/** Writes what is in memory, on top of whatever the store has now. */
function storeAgain(): boolean {
  const waiting = LocalSession.installed?.retryPending() ?? null
  if (waiting !== null) return waiting
  const record = saveStore.readRecord()
  if (!record.ok) return false
  if (record.revision > S.extSeq) adoptStored()
  // A store that has gone back to an older state gets the newer one again
  else S.extSeq = record.revision
  return save() !== false
}

function tryAgain(): void {
  if (!failure) return
  try {
    if (failure.retry) failure.retry()
    else if (storeAgain()) hold(false)
  } catch (error) {
    saveFailed(error as Error)
  }
}

const stands = () => isHolding() && failure !== null

/** Whatever dialog came after the failure, or closed it: nobody is left before a game that stands still without a word. */
function sayAgain(): void {
  queueMicrotask(() => {
    if (stands() && !dialogIsOpen()) saveFailed(failure!)
  })
}

/** A write failed: the game stands still until it is mended, and the player reads why. */
export function saveFailed(error: Failure): void {
  if (error.message === 'PROFILE_CHANGED') return
  failure = error
  hold(true)
  const [title, text, label, cb] = isConflict(error)
    ? ([TEXTS.changed, TEXTS.changedMore, TEXTS.back, backToTheGame] as const)
    : ([TEXTS.unsaved, TEXTS.unsavedMore, TEXTS.again, tryAgain] as const)
  failureShows()
  dlg({
    title: tx(title),
    text: tx(text),
    dismiss: false,
    btns: [{ label: tx(label), cls: 'mint', cb }],
  })
}

export const published = {
  PetSingleSaveFailure: saveFailed,
  PetHandleSaveBack042(): boolean {
    if (!stands()) return false
    saveFailed(failure!)
    return true
  },
}

export function install(): void {
  gameReleased.on(() => {
    failure = null
  })
  dialogClosed.on(sayAgain)
  closeOnBack('save failure', { isOpen: stands, close: () => saveFailed(failure!) })
}
