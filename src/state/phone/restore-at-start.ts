/*
 * Puts a button on the page where the difficulty is chosen, so that an existing save can be loaded
 * before a new game begins. It opens a choice between local copies, the cloud and a pasted code.
 * The button comes with the difficultyShown event, or through late() if that page was already up.
 */
import { difficultyShown } from '../../care/onboarding'
import { $, h } from '../../core/dom'
import { t, tx } from '../../core/texts'
import { dlg } from '../../shell/dialog'
import { toast } from '../../shell/toasts'
import { importCode } from '../save-code'
import { showCloudBackups } from './cloud-chooser'
import { tryOnline } from './online-toast'
import { showLocalBackups } from './recovery-copies'

const TEXTS = {
  load: { de: 'Vorhandenen Spielstand laden', en: 'Load an existing save' },
  about: {
    de: 'Stelle deinen bisherigen Stand wieder her, bevor du ein neues Spiel beginnst.',
    en: 'Restore your previous save before starting a new game.',
  },
  local: { de: 'Lokale Sicherung', en: 'Local backup' },
  cloud: { de: 'Aus der Cloud', en: 'From the cloud' },
  code: { de: 'Spielstandcode einfügen', en: 'Paste a save code' },
  take: { de: 'Laden', en: 'Load' },
  cancel: { de: 'Abbrechen', en: 'Cancel' },
  bad: {
    de: 'Dieser Spielstandcode konnte nicht geladen werden.',
    en: 'This save code could not be loaded.',
  },
}

function askForSave(): void {
  const take = () => {
    // Read at the tap, so the dialog's field must still be in the document when the callback runs.
    const code = document.querySelector<HTMLTextAreaElement>('#restore-code04')!.value
    // Only a refusal is told here; after a successful import this function does nothing more.
    if (!importCode(code)) toast(tx(TEXTS.bad), 'help')
  }
  dlg({
    title: t('set_import'),
    html: `<textarea id="restore-code04" class="code-field" rows="6" spellcheck="false" aria-label="${t('set_import')}" placeholder="ZIBBO1.…"></textarea>`,
    btns: [
      { label: tx(TEXTS.cancel), cls: 'ghost' },
      { label: tx(TEXTS.take), cls: 'mint', cb: take },
    ],
  })
}

/** Whoever has played before needn't begin anew. */
function offer(): void {
  // The first two ways run inside tryOnline, which also catches what showLocalBackups throws at
  // once, for instance when the record can't be read. The pasted code has its own message for
  // failure.
  dlg({
    title: tx(TEXTS.load),
    text: tx(TEXTS.about),
    btns: [
      { label: tx(TEXTS.local), cb: () => void tryOnline(() => showLocalBackups()) },
      { label: tx(TEXTS.cloud), cb: () => void tryOnline(showCloudBackups) },
      { label: tx(TEXTS.code), cb: askForSave },
      { label: tx(TEXTS.cancel), cls: 'ghost' },
    ],
  })
}

function addOffer(page: HTMLElement): void {
  const button = h(
    'button',
    { type: 'button', cls: 'btn ghost', 'data-restore-existing04': '' },
    tx(TEXTS.load),
  )
  button.onclick = offer
  page.append(button)
}

export function install(): void {
  difficultyShown.on(addOffer)
}

/** The player may have been quicker than this file. */
export function late(): void {
  // Finds the difficulty page by its content: boarding is visible and has choices, but no starter
  // to pick yet. On a later step, or once boarding is hidden, nothing matches and no button is
  // added.
  const page = $('#boarding:not(.hidden) .boarding-page:has(.choice):not(:has(.starter))')
  if (page) addOffer(page)
}
