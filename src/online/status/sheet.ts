/*
 * Builds the long account of the server's state and shows it in one of two frames: the game's
 * shared dialog, or a native modal dialog while the title is there. Both hold a body of the class
 * srvsheet06-body, which is filled anew from sheetHtml at each statusChanged. So openSheet can
 * show at once what is known, and the result of a fresh look appears in the sheet while it is
 * open. No state is kept here; the text comes from status each time.
 */
import { sfx } from '../../audio/sound'
import { $, esc, h } from '../../core/dom'
import { type Pair, pair, tx } from '../../core/texts'
import { closeOnBack } from '../../shell/back-key'
import { closeDlg, dialogIsOpen, dialogOpened, dlg } from '../../shell/dialog'
import { dayWord, filled, hm } from './clock'
import { status, statusChanged } from './server-status'
import { PURPOSES, REASONS, VIEWS } from './texts'

const TEXTS = {
  title: { de: 'Serverstatus', en: 'Server status' },
  close: { de: 'Schließen', en: 'Close' },
  plan: { de: 'Geplante Wartung', en: 'Planned maintenance' },
  planLine: {
    de: '{day} {a} – spätestens {b} (höchstens {m} Min.)',
    en: '{day} {a} – at the latest {b} (at most {m} min)',
  },
  announcedAt: { de: 'Angekündigt um {t} · Grund: {r}', en: 'Announced at {t} · Reason: {r}' },
  explain: {
    de: 'Während einer Wartung sind Freunde, Chat, Internetpartien und die Cloud-Sicherung kurz pausiert. Dein Spiel auf dem Handy läuft normal weiter, nichts geht verloren. Danach verbindet sich die App von selbst wieder.',
    en: 'During maintenance, friends, chat, internet matches and cloud backup are briefly paused. Your game on the phone keeps running normally and nothing is lost. Afterwards the app reconnects on its own.',
  },
  last: { de: 'Letzte Wartung: {day} {a} – {b} ({s})', en: 'Last maintenance: {day} {a} – {b} ({s})' },
  ended: { de: 'beendet', en: 'finished' },
  overrun: { de: 'länger als geplant', en: 'longer than planned' },
  checked: { de: 'Zuletzt geprüft vor {n}', en: 'Last checked {n} ago' },
  never: { de: 'Noch nicht geprüft', en: 'Not checked yet' },
} satisfies Record<string, Pair>

const MINUTE = 60_000
const CHECK_AGAIN = 10_000

/**
 * A failed reading counts as a look too, because accept sets checkedMono whatever the outcome.
 */
function lastLook(): string {
  if (!status.checkedMono) return tx(TEXTS.never)
  const seconds = Math.max(0, Math.round((performance.now() - status.checkedMono) / 1000))
  // Up to 89 seconds are given in seconds. From 90 on minutes are rounded, so 90 s read as 2 and
  // 150 s as 3.
  const n = seconds < 90 ? `${seconds} s` : `${Math.round(seconds / 60)} ${tx(pair('Min.', 'min'))}`
  return filled(TEXTS.checked, { n })
}

/**
 * Texts are escaped after their values have been filled in, because the result is written as
 * markup.
 */
function sheetHtml(): string {
  const { doc, view, serverNow: now } = status
  const { tone, title, about } = VIEWS[view]
  const parts = [
    `<div class="srv-state" data-tone="${tone}"><b>${esc(tx(title))}</b><p>${esc(`${tx(about)} ${lastLook()}.`)}</p></div>`,
  ]
  // A window that is over can still be in the document and is left out; while the repairs run it
  // is still shown.
  if (doc?.window && doc.window.endsAt > now) {
    const { startsAt, endsAt, announcedAt, purpose } = doc.window
    const times = { day: dayWord(startsAt, now), a: hm(startsAt), b: hm(endsAt) }
    // Taken from the two stamps, not from the time left: 14:00 to 14:20 says 20 even at 14:15.
    const line = filled(TEXTS.planLine, { ...times, m: Math.round((endsAt - startsAt) / MINUTE) })
    const why = filled(TEXTS.announcedAt, { t: hm(announcedAt), r: tx(PURPOSES[purpose]) })
    parts.push(
      `<div class="srv-plan"><b>${esc(tx(TEXTS.plan))}</b><p>${esc(line)}</p><p>${esc(why)}</p></div>`,
    )
  }
  parts.push(`<p>${esc(tx(TEXTS.explain))}</p>`)
  if (doc?.last) {
    const { startedAt, endedAt, overrun, reason } = doc.last
    const s = `${tx(overrun ? TEXTS.overrun : TEXTS.ended)} · ${tx(REASONS[reason])}`
    const times = { day: dayWord(startedAt, now), a: hm(startedAt), b: hm(endedAt) }
    parts.push(`<p>${esc(filled(TEXTS.last, { ...times, s }))}</p>`)
  }
  return parts.join('')
}

/**
 * The way to close is handed in, because the two frames are closed differently.
 */
function closeButton(close: () => void): HTMLElement {
  const button = h('button', { type: 'button', cls: 'srv-close', 'aria-label': tx(TEXTS.close) }, '×')
  button.onclick = () => {
    sfx('click')
    close()
  }
  return button
}

/** The title lies over every dialog of the game: there the sheet comes as one of the browser's own. */
function openOverTitle(): void {
  const sheet = h('dialog', { cls: 'srv-sheet' }, `<h2>${esc(tx(TEXTS.title))}</h2>`) as HTMLDialogElement
  sheet.append(
    closeButton(() => sheet.close()),
    h('div', { cls: 'srvsheet06-body' }, sheetHtml()),
  )
  // Button, backdrop and back key all end in the close event, so removing happens here alone. An
  // element left behind would still be found by overTitle, and the back key would take the sheet
  // for open.
  sheet.onclose = () => sheet.remove()
  sheet.onclick = event => {
    // A press on the backdrop has the dialog itself as its target, a press on the contents one of
    // its children.
    if (event.target === sheet) sheet.close()
  }
  document.body.append(sheet)
  // showModal throws for an element that isn't in the document, so it has to be appended first.
  sheet.showModal()
}

/** Says at length how the server is; it looks once more when the last look is a while ago. */
export function openSheet(): void {
  // The 0 needs its own test: in the first ten seconds of the page, the difference alone would
  // pass for a recent look.
  const isOld = !status.checkedMono || performance.now() - status.checkedMono > CHECK_AGAIN
  // The answer takes at least one round of asking, 250 ms, so the sheet is first drawn with the
  // state known so far.
  if (isOld) status.poll(true)
  if ($('#welcome007')) {
    openOverTitle()
    return
  }
  dlg({
    title: esc(tx(TEXTS.title)),
    html: `<div class="srvsheet06-body">${sheetHtml()}</div>`,
    // The button goes into the heading, outside the body, and so survives each rewriting of the
    // body.
    setup(dialog) {
      dialog.classList.add('srvsheet06')
      dialog.querySelector('h2')?.append(closeButton(closeDlg))
    },
  })
}

export function install(): void {
  // Looked up each time, because every opening makes a new element.
  const overTitle = () => $<HTMLDialogElement>('.srv-sheet')
  closeOnBack('server status', { isOpen: () => overTitle() !== null, close: () => overTitle()?.close() })
  dialogOpened.on(() => {
    // Another question has taken its place
    const dialog = $('#dlg')
    if (!dialog?.querySelector('.srvsheet06-body')) dialog?.classList.remove('srvsheet06')
  })
  statusChanged.on(() => {
    // A body in a native dialog is refilled as long as it is in the page, any other only while the
    // shared dialog is open.
    for (const body of document.querySelectorAll('.srvsheet06-body'))
      if (body.closest('dialog') || dialogIsOpen()) body.innerHTML = sheetHtml()
  })
}
