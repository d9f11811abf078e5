/*
 * Shows the present update step in the shared dialog, with the one action that fits it.
 * openUpdates opens the dialog with an empty body and draw fills it from the shared `update`
 * record. install ties draw to updateRead, so later news lands in the same body while it is open.
 * A press goes to `act`, and its outcome shows when updateRead fires again.
 */
import { sfx } from '../audio/sound'
import { $, esc } from '../core/dom'
import { LANG, type Pair, tx } from '../core/texts'
import { dialogIsOpen, dlg } from '../shell/dialog'
import { keepFocus } from '../shell/keep-focus'
import { clearOfFinger, restAtFirst } from '../shell/shy-answer'
import { renderNotes } from './notes-view'
import { humanBytes, STEPS, stepOf, type UpdateAct, wordsOf } from './update-steps'
import { act, notes, update, updateRead } from './updater'
import './updates.css'

const TEXTS = {
  warning: {
    de: 'Das Update kommt von Vortel Studio. Android fragt dich vor der Installation nach deiner Bestätigung.',
    en: 'This update comes from Vortel Studio. Android asks you to confirm before installing it.',
  },
  size: { de: 'Downloadgröße: ', en: 'Download size: ' },
  back: { de: 'Zurück', en: 'Back' },
  close: { de: 'Schließen', en: 'Close' },
} satisfies Record<string, Pair>

export const PRIVACY = {
  de: 'Die Prüfung sendet keine Spielstände oder Gerätekennungen. Beim Vortel-Updateserver fallen technisch deine IP-Adresse und Verbindungsdaten an.',
  en: 'The check sends no save data or device identifiers. The Vortel update server processes your IP address and connection metadata.',
}

/**
 * The idle title is a plain Pair, and `satisfies` on STEPS keeps that exact type, so tx takes it
 * without wordsOf.
 */
const NAME = STEPS.idle.title

/** The buttons; the mint ones begin something. */
const ACTIONS: Record<UpdateAct, { label: Pair; cls: string }> = {
  check: { label: { de: 'Erneut prüfen', en: 'Check again' }, cls: 'lilac' },
  download: { label: { de: 'Download', en: 'Download' }, cls: 'mint' },
  cancel: { label: { de: 'Download abbrechen', en: 'Cancel download' }, cls: 'ghost' },
  install: { label: { de: 'Android-Installer öffnen', en: 'Open Android installer' }, cls: 'mint' },
}

/** How far a download has come; nothing else has a bar. */
export const progressBar = () =>
  update.state === 'downloading'
    ? `<span class="progress" role="progressbar" aria-valuemin="0" aria-valuemax="100" aria-valuenow="${update.progress}" aria-label="${tx(NAME)}"><i style="width:${update.progress}%"></i></span>`
    : ''

/** The title of the present step, and what stands below it. */
export function stepWords(): [title: string, detail: string] {
  const { title, detail } = stepOf(update)
  // Escaped here because the words can hold a version name from the app; callers insert both as
  // HTML and must not escape again. A step without a detail, such as idle, gives ''.
  return [esc(tx(wordsOf(title, update))), detail ? esc(tx(wordsOf(detail, update))) : '']
}

function openNotes(): void {
  const found = notes()
  if (!found) return
  dlg({
    title: esc(`Patchnotes · ${found.version}`),
    html: '<div id="velmo-patchnotes-body"></div>',
    btns: [
      { label: tx(TEXTS.back), cls: 'ghost', cb: openUpdates },
      { label: tx(TEXTS.close), cls: 'mint' },
    ],
    setup: dialog =>
      void renderNotes(dialog.querySelector('#velmo-patchnotes-body')!, { ...found, language: LANG }),
  })
}

function content(): string {
  const [title, detail] = stepWords()
  const offer =
    update.state === 'available'
      ? `<span class="pill">${tx(TEXTS.size)}${humanBytes(update.totalBytes)}</span><p>${tx(TEXTS.warning)}</p>`
      : ''
  // Steps in which the player can just wait, such as verifying, have no act and so get no button.
  const action = stepOf(update).act
  const button = action
    ? `<button type="button" class="btn ${ACTIONS[action].cls}" data-act="${action}">${tx(ACTIONS[action].label)}</button>`
    : ''
  const read = notes() ? '<button type="button" class="btn ghost" data-notes>Patchnotes</button>' : ''
  return `<b>${title}</b>${detail && `<p>${detail}</p>`}${offer}${progressBar()}<small>${tx(PRIVACY)}</small>${button}${read}`
}

const dialogBody = () => (dialogIsOpen() ? $('#velmo-update-dialog-body') : null)

/**
 * The HTML last put into the body, compared as a string because the browser may write innerHTML
 * back differently.
 */
let drawn = ''

function draw(): void {
  const body = dialogBody()
  const wanted = body && content()
  if (!wanted || drawn === wanted) return
  drawn = wanted
  // Must be read before the swap, which throws the old button away.
  const begun = body.querySelector<HTMLElement>('[data-act]')?.dataset.act
  keepFocus(
    body,
    () => {
      body.innerHTML = wanted
    },
    '[data-act]',
  )
  // The swap makes new elements without handlers, so each redraw has to bind them again.
  const press = (selector: string, does: (button: HTMLElement) => void) => {
    const button = body.querySelector<HTMLElement>(selector)
    if (!button) return
    button.onclick = () => {
      sfx('click')
      does(button)
    }
  }
  press('[data-act]', button => act[button.dataset.act as UpdateAct]())
  press('[data-notes]', openNotes)
  const yes = body.querySelector<HTMLElement>('.btn.mint')
  // A mint button rests when its act is new: from check to download it does, while a redraw that
  // keeps download leaves it alone.
  if (yes && yes.dataset.act !== begun) restAtFirst(yes)
}

export function openUpdates(): true {
  // The new body is empty; without this reset, unchanged content would be skipped and the body
  // would stay blank.
  drawn = ''
  dlg({
    title: tx(NAME),
    html: '<div id="velmo-update-dialog-body" role="status" aria-live="polite"></div>',
    btns: [{ label: tx(TEXTS.close), cls: 'ghost' }],
  })
  draw()
  const yes = dialogBody()?.querySelector<HTMLElement>('.btn.mint')
  if (yes) clearOfFinger(yes, $('#dlg')!)
  return true
}

export function install(): void {
  // Stays subscribed for good: with the dialog closed, dialogBody gives null and draw returns.
  updateRead.on(draw)
}
