/*
 * Trades the password for the account data, shows them as text to be copied and adds a button for
 * each cloud save with an acceptable path. The saves themselves are fetched only when their button
 * is pressed, and checked against the hash that came with the export.
 */
import { isPlainMap } from '../../core/numbers'
import { type Pair, tx } from '../../core/texts'
import { codeDialog } from '../../shell/codes'
import { dialogIsOpen } from '../../shell/dialog'
import { codeOf } from '../../state/save-code'
import { saveStore } from '../../state/save-port'
import { paragraph } from '../controls'
import { OnlineFailure, PetOnlineIdentity } from '../identity'
import { button } from './frame'
import { questionAnswered } from './pet-choice'

const TEXTS = {
  note: {
    de: 'Dein Export enthält persönliche Kontodaten. Kopiere ihn nur an einen privaten Ort.',
    en: 'This export contains personal account data. Copy it only to a private location.',
  },
  save: { de: 'Spielstand exportieren · ', en: 'Export save · ' },
  code: { de: 'Spielstand-Code', en: 'Save code' },
  private: { de: 'Nur an einem privaten Ort aufbewahren.', en: 'Keep this in a private place.' },
} satisfies Record<string, Pair>

/**
 * Only paths of this shape are requested, from start to end: two ids of 36 characters and a number
 * of up to 16 digits without a leading zero. An ending of `/12` passes, `/0` and `/012` don't.
 */
const PATH = /^\/v1\/account\/cloud\/[0-9a-f-]{36}\/[0-9a-f-]{36}\/[1-9]\d{0,15}$/

/** Fetches a save from the cloud and shows it as a code, once it is sure that it is whole. */
async function showSave(path: string, hash: unknown): Promise<void> {
  // The hash in the reply and the one computed from the text must both equal the hash from the
  // export. Only then is the text parsed.
  const { hash: told, raw } = await PetOnlineIdentity.request('GET', path)
  const isWhole = typeof raw === 'string' && told === hash && saveStore.stateHash(raw) === hash
  if (!isWhole) throw new OnlineFailure('CLOUD_INTEGRITY')
  await questionAnswered(() => {
    codeDialog(tx(TEXTS.code), tx(TEXTS.private), codeOf(JSON.parse(raw)), { picture: '' })
    return dialogIsOpen()
  })
}

/** Everything that the server has of this account, to be copied. */
export async function exportData(card: HTMLElement, password: string, done: () => void): Promise<void> {
  // If the request fails, it throws here: `done` isn't called and the card stays as it was.
  const answer = await PetOnlineIdentity.request('POST', '/v1/account/export', { password })
  done()
  const area = document.createElement('textarea')
  Object.assign(area, { readOnly: true, rows: 12, value: JSON.stringify(answer, null, 2) })
  area.setAttribute('aria-label', tx(TEXTS.note))
  card.append(paragraph(tx(TEXTS.note)), area)
  const copies = Array.isArray(answer.cloud) ? answer.cloud.filter(isPlainMap) : []
  for (const { downloadPath: path, createdAt, hash } of copies) {
    if (typeof path !== 'string' || !PATH.test(path)) continue
    const when = new Date(createdAt as number).toLocaleString()
    card.append(button(tx(TEXTS.save) + when, () => showSave(path, hash), 'ghost'))
  }
  area.focus()
  area.select()
}
