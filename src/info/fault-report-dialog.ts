/*
 * Lets the player describe a fault, shows the finished report and offers to copy or mail it.
 * Submitting the form sends the draft and the metadata through buildReport(), and the result is
 * kept in report, which both buttons read and any input clears. The app's bridge is asked first
 * for metadata, copying and mail, and the browser's own means step in where it offers nothing.
 * Mailing through the app takes two stages: openEmail starts it, then handOver() polls emailStatus
 * for the outcome.
 */
import { esc } from '../core/dom'
import { tryAsk } from '../core/host'
import { isPlainMap, type PlainMap } from '../core/numbers'
import type { Language } from '../core/texts'
import {
  buildReport,
  cleanMeta,
  type Field,
  FREQUENCIES,
  LIMITS,
  NAME,
  PRODUCT,
  type Report,
  validDraft,
} from './fault-report'
import { RECIPIENT, TEXT } from './fault-report-texts'
import { showOnTop, topDialog } from './top-dialog'

interface Options {
  language?: unknown
  /** What the app offers for it: `getMetadata`, `copyReport`, `openEmail`, `emailStatus`. */
  bridge?: object
  metadata?: unknown
}

const ID = `${PRODUCT}-support-report`
const ASK_EVERY = 250
/**
 * With a pause of 250 ms before each question, the app has about 3 seconds to report that the mail
 * program opened.
 */
const MOST_ASKS = 12

/**
 * Lets callers take fields out of any answer: one that isn't a map gives undefined for each of
 * them.
 */
const mapOf = (answer: unknown): PlainMap => (isPlainMap(answer) ? answer : {})

/** Read only when the player wants it in the report. */
function deviceOf(bridge?: object): unknown {
  const { productId, device } = mapOf(tryAsk(bridge, 'getMetadata', true))
  // Device facts are accepted just from an app that names this product; otherwise the browser's
  // own details are used.
  if (productId === PRODUCT && isPlainMap(device)) return device
  return { android: navigator.platform || 'unavailable', webView: navigator.userAgent || 'unavailable' }
}

async function copied(text: string, field: HTMLTextAreaElement, bridge?: object): Promise<boolean> {
  // Tries the app, then the Clipboard API, then the old copy command. That last one copies what is
  // selected, which is why the field is focused and selected first.
  if (tryAsk(bridge, 'copyReport', text) === true) return true
  try {
    await navigator.clipboard.writeText(text)
    return true
  } catch {
    field.focus()
    field.select()
    return document.execCommand('copy')
  }
}

/** Lets the player write down a fault, see the whole report, and send it by hand. Nothing leaves the game by itself. */
function open({ language, bridge, metadata }: Options = {}): HTMLDialogElement | undefined {
  if (document.getElementById(ID)) return
  // German is used for everything except exactly 'en', also when no language is given.
  const lang: Language = language === 'en' ? 'en' : 'de'
  const say = (key: keyof typeof TEXT) => esc(TEXT[key][lang])
  const id = (key: string) => `${PRODUCT}-report-${key}`

  const fieldOf = (key: Field) => {
    const facts = `id="${id(key)}" name="${key}" required`
    // TEXT.title is the heading of the dialog, so the field named title takes its label from
    // 'summary'.
    const label = say(key === 'title' ? 'summary' : key)
    if (key === 'frequency') {
      const words = FREQUENCIES.map(word => `<option value="${word}">${say(word)}</option>`).join('')
      return `<label for="${id(key)}">${label} *<select ${facts}><option value="">${say('choose')}</option>${words}</select></label>`
    }
    const isShort = key === 'area' || key === 'title'
    const field = isShort ? `<input type="text" ${facts}>` : `<textarea ${facts}></textarea>`
    return `<label for="${id(key)}">${label} * <small>${LIMITS[key]} ${say('characters')}</small>${field}</label>`
  }

  const dialog = topDialog(
    ID,
    `<h2 id="${id('heading')}">${say('title')}</h2><p>${say('intro')}</p>
    <p class="small-print">${say('privacy')}</p><p class="small-print">${say('screenshot')}</p>
    <form novalidate>${(Object.keys(LIMITS) as Field[]).map(fieldOf).join('')}
      <div><label class="tick"><input type="checkbox">${say('device')}</label><p class="small-print">${say('deviceNote')}</p></div>
      <button type="submit" class="btn mint">${say('preview')}</button></form>
    <section hidden><h3 id="${id('preview')}">${say('previewTitle')}</h3><textarea readonly rows="12" aria-labelledby="${id('preview')}"></textarea>
      <div class="button-row"><button type="button" class="btn lilac" data-does="copy">${say('copy')}</button>
      <button type="button" class="btn lilac" data-does="mail">${say('mail')}</button></div></section>
    <p role="status"></p><button type="button" class="btn ghost" data-does="close">${say('close')}</button>`,
  )
  dialog.classList.add('vortel-report')
  const form = dialog.querySelector('form')!
  const preview = dialog.querySelector('section')!
  const letter = preview.querySelector('textarea')!
  const button = (does: string) => dialog.querySelector<HTMLButtonElement>(`[data-does=${does}]`)!
  let report: Report | null = null
  let timer: ReturnType<typeof setTimeout> | undefined

  const tell = (key?: keyof typeof TEXT) => {
    dialog.querySelector('[role=status]')!.textContent = key ? TEXT[key][lang] : ''
  }
  form.oninput = () => {
    // The preview no longer matches the form once something changes. Without a report, copy and
    // mail do nothing until the form is submitted again. Ticking the device box counts as input
    // too.
    report = null
    preview.hidden = true
    tell()
  }
  form.onsubmit = event => {
    event.preventDefault()
    const draft = Object.fromEntries(new FormData(form))
    // Metadata from the caller goes before the app's, and the bare product id and name serve if
    // neither gives any. The false asks for it without device facts.
    const known = metadata ?? tryAsk(bridge, 'getMetadata', false) ?? { productId: PRODUCT, app: NAME }
    const wantsDevice = form.querySelector<HTMLInputElement>('.tick input')!.checked
    // Without the tick this passes false, and deviceOf() isn't called at all.
    const made = buildReport(draft, known, wantsDevice && deviceOf(bridge), lang)
    // novalidate lets the form through even with required fields empty, so a refusal is shown
    // here: code chooses the message, and field, if named, gets the focus.
    if (!made.ok) {
      tell(made.code)
      if (made.field) dialog.querySelector<HTMLElement>(`#${id(made.field)}`)!.focus()
      return
    }
    report = made
    letter.value = made.text
    preview.hidden = false
    // A report too long for a mailto link is still shown and can be copied; the player is just
    // told about it.
    tell(made.mailtoFits ? undefined : 'longMail')
    letter.focus()
  }
  button('copy').onclick = async () => {
    if (report) tell((await copied(report.text, letter, bridge)) ? 'copied' : 'copyFailed')
  }

  const mail = button('mail')
  /** The app asks for a mail program, which may take a moment. */
  const handOver = (requestId: string, asks = 1) => {
    const { status } = mapOf(tryAsk(bridge, 'emailStatus', requestId))
    // No status yet is treated like 'opening'. If the twelfth question still brings neither
    // success nor failure, the player is told 'noClient' and can press the button again.
    if ((status === undefined || status === 'opening') && asks < MOST_ASKS) {
      timer = setTimeout(handOver, ASK_EVERY, requestId, asks + 1)
      return
    }
    mail.disabled = false
    tell(status === 'opened' ? 'opened' : 'noClient')
  }
  mail.onclick = () => {
    if (!report) return
    const { recipient, subject, body, uri, mailtoFits } = report
    if (!bridge || !('openEmail' in bridge)) {
      tell(mailtoFits ? 'browser' : 'longMail')
      // Without openEmail the report goes out as a mailto link, and just when it fits into one.
      if (mailtoFits) location.href = uri
      return
    }
    // Time and eight random characters, both in base 36. padEnd keeps the length fixed when the
    // random number is short: 0.5 is written 0.i and gives i0000000.
    const requestId = `r${Date.now().toString(36)}${Math.random().toString(36).slice(2, 10).padEnd(8, '0')}`
    const request = JSON.stringify({ requestId, recipient, subject, body })
    if (mapOf(tryAsk(bridge, 'openEmail', request)).status !== 'opening') {
      tell('noClient')
      return
    }
    tell('opening')
    // Stays off until handOver() is done, so one request at a time uses the timer.
    mail.disabled = true
    timer = setTimeout(handOver, ASK_EVERY, requestId)
  }
  button('close').onclick = () => dialog.close()
  // A dialog closed during the wait must not go on asking the app.
  dialog.addEventListener('close', () => clearTimeout(timer))
  showOnTop(dialog)
  // Has to follow showOnTop(), since a field in a dialog that isn't shown can't take the focus.
  dialog.querySelector<HTMLElement>(`#${id('area')}`)!.focus()
  return dialog
}

export const published = {
  PetSupportReport011: Object.freeze({
    PRODUCT,
    NAME,
    RECIPIENT,
    LIMITS,
    TEXT,
    validDraft,
    cleanMeta,
    buildReport,
    open,
  }),
}
