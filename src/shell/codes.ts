import { sfx } from '../audio/sound'
import { $, esc } from '../core/dom'
import { LANG, t } from '../core/texts'
import { closeDlg, dialogIsOpen, dlg } from './dialog'
import { qrSVG } from './qr'
import { toast } from './toasts'
import './codes.css'

const LINKED = /^PET(VISIT|DUEL|KOOP|GIFT)\./

function copyByHand(text: string): boolean {
  const field = document.createElement('textarea')
  field.value = text
  field.readOnly = true
  field.className = 'copy-source'
  document.body.append(field)
  field.select()
  field.setSelectionRange(0, text.length)
  let copied = false
  try {
    copied = document.execCommand('copy')
  } catch {
    // Then the player copies by hand.
  }
  field.remove()
  toast(t(copied ? 'copied' : 'copy_manual'), copied ? 'gear' : 'help')
  return copied
}

/** Puts a text on the clipboard and says truthfully whether that worked. */
export function copyText(text: string): boolean {
  let written: Promise<void>
  try {
    written = navigator.clipboard.writeText(text)
  } catch {
    // An insecure page or an old phone has no clipboard, or one that can't write
    return copyByHand(text)
  }
  written.then(
    () => toast(t('copied'), 'gear'),
    () => copyByHand(text),
  )
  return true
}

interface CodeOptions {
  /** For other phones' cameras, as markup. */
  picture?: string
  /** There is no second one: no finger that still plays, or taps beside it, puts it away. */
  precious?: boolean
  /** The close button was pressed, not the back key. */
  closed?: () => void
}

/** Shows a code to copy, to scan or to send. The title is markup. */
export function codeDialog(title: string, intro: string, code: string, options: CodeOptions = {}): void {
  const { picture = (code && qrSVG(code)) ?? '', precious, closed } = options
  const link = LINKED.test(code) && `zibbo://import?c=${encodeURIComponent(code)}`
  const copy = () => {
    const field = $<HTMLTextAreaElement>('#codeta')
    field?.select()
    field?.setSelectionRange(0, code.length)
    copyText(code)
  }
  dlg({
    title,
    dismiss: !precious,
    html: `${intro && `<p class="dlg-text">${esc(intro)}</p>`}<div class="code-picture${picture && ' drawn'}">${picture}</div>
      <textarea id="codeta" class="code-field" rows="5" readonly aria-label="${esc(intro || t('copy'))}">${esc(code)}</textarea>
      <p class="code-hint">${t('code_hint')}</p>`,
    btns: [
      { label: `📋 ${t('copy')}`, cls: 'mint', keep: true, cb: copy },
      ...(link
        ? [
            {
              label: `🔗 ${LANG === 'en' ? 'App link' : 'App-Link'}`,
              cls: 'lilac' as const,
              keep: true,
              cb: () => copyText(link),
            },
          ]
        : []),
      { label: t('close'), cls: 'ghost', answer: precious ? 'final' : undefined, cb: closed },
    ],
    setup: dialog => {
      dialog.querySelector<HTMLElement>('#codeta')!.onclick = copy
    },
  })
}

export interface Detector {
  detect(picture: CanvasImageSource): Promise<{ rawValue: string }[]>
}

interface DetectorMaker {
  new (options: { formats: string[] }): Detector
  getSupportedFormats?(): Promise<string[]>
}

/** What reads codes in pictures; few browsers have one. */
export const detectorMaker = () => (window as { BarcodeDetector?: DetectorMaker }).BarcodeDetector

/** Reads one QR code with the camera at the back and hands its text on, or says that there will be none. */
function qrScan(onResult: (text: string) => void, givenUp = () => {}): void {
  let stream: MediaStream | null = null
  const stop = () => {
    for (const track of stream?.getTracks() ?? []) track.stop()
    stream = null
  }
  const cancel = () => {
    stop()
    givenUp()
  }
  dlg({
    title: t('qr_scan_title'),
    html: `<video id="qrvid" autoplay muted playsinline></video><p class="code-hint">${t('qr_scan_hint')}</p>`,
    btns: [{ label: t('conf_no'), cls: 'ghost', cb: cancel }],
    onDismiss: cancel,
  })
  const video = $<HTMLVideoElement>('#qrvid')
  const isShown = () => dialogIsOpen() && video?.isConnected

  const look = async (detector: Detector) => {
    while (isShown()) {
      const found = await detector.detect(video!).catch(() => [])
      if (found.length && isShown()) {
        stop()
        closeDlg()
        sfx('pop')
        onResult(found[0].rawValue)
        return
      }
      await new Promise(requestAnimationFrame)
    }
    stop()
  }

  const start = async () => {
    const Maker = detectorMaker()
    if (!Maker) throw new Error('no detector')
    const detector = new Maker({ formats: ['qr_code'] })
    stream = await navigator.mediaDevices.getUserMedia({ video: { facingMode: 'environment' } })
    if (!isShown()) return stop()
    video!.srcObject = stream
    await look(detector)
  }

  start().catch(() => {
    if (!isShown()) return stop()
    closeDlg()
    cancel()
    toast(t('qr_scan_unavail'), 'help')
  })
}

/** Asks for a friend's code. The title is markup; `begins` shows how such codes look. */
export function askForCode(title: string, begins: string, take: (code: string) => void, code = ''): void {
  dlg({
    title,
    html: codeEntry(begins, code),
    btns: [
      { label: t('conf_no'), cls: 'ghost' },
      { label: t('ok'), cls: 'mint', cb: () => take($<HTMLTextAreaElement>('#codein')?.value ?? '') },
    ],
    setup: dialog => bindCodeEntry(dialog, found => askForCode(title, begins, take, found)),
  })
}

/** The field and the scan button of every dialog that takes a code. */
export const codeEntry = (placeholder: string, code = '') =>
  `<textarea id="codein" class="code-field" rows="5" spellcheck="false" autocapitalize="off" autocomplete="off" aria-label="${esc(placeholder)}" placeholder="${esc(placeholder)}">${esc(code)}</textarea>
  <button type="button" id="codescan" class="btn lilac">${t('qr_scan_btn')}</button>`

/** Scanning closes the dialog that asked; it comes back with the code in its field, or with what was typed there. */
export function bindCodeEntry(dialog: HTMLElement, again: (code: string) => void): void {
  dialog.querySelector<HTMLElement>('#codescan')!.onclick = () => {
    sfx('click')
    const typed = dialog.querySelector<HTMLTextAreaElement>('#codein')!.value
    qrScan(again, () => again(typed))
  }
}
