/*
 * Lists the saves that the phone keeps of the current profile, page by page, and hands a chosen
 * one to the restore preview. The owner's stamp is read when the list opens and checked again at a
 * tap, since another profile may have been entered while the dialog stood open. A failure on
 * opening is thrown to the caller; one behind a button ends in tryOnline as a message.
 */
import { esc } from '../../core/dom'
import { isCount, isPlainMap, numberOr } from '../../core/numbers'
import { dateAndTime, t, tx } from '../../core/texts'
import { type DialogButton, dlg } from '../../shell/dialog'
import { type SaveStamp, saveStore } from '../save-port'
import { tryOnline } from './online-toast'
import { previewRestore, summary } from './restore'

const TEXTS = {
  title: { de: 'Lokale Sicherungen', en: 'Local backups' },
  about: {
    de: 'Vor einer Umstellung oder Wiederherstellung bewahrt die App deinen bisherigen Stand auf diesem Gerät auf. Wähle eine Sicherung zur Vorschau. Diese Kopien gehen beim Löschen der App-Daten verloren.',
    en: 'Before a migration or restore, the app keeps your previous save on this device. Choose a backup to preview it. These copies are lost when app data is cleared.',
  },
  none: {
    de: 'Auf dieser Seite ist keine passende Sicherung vorhanden.',
    en: 'There is no matching backup on this page.',
  },
  damaged: {
    de: 'Eine beschädigte Sicherung konnte nicht gelesen werden.',
    en: 'A damaged backup could not be read.',
  },
  older: { de: 'Ältere Sicherungen', en: 'Older backups' },
}

interface Entry {
  id: string
  createdAt: number
  pets: number
  coins: number
}

/**
 * Only id and time are checked, as a copy can't be opened or labelled without them. Pets and coins
 * may be missing and are then shown as 0.
 */
const isEntry = (entry: unknown): entry is Entry =>
  isPlainMap(entry) && typeof entry.id === 'string' && isCount(entry.createdAt)

/**
 * The written-out type is needed: only with it does the compiler treat a call as the end of the
 * path, and take owner.ok and page.entries as given afterwards.
 */
const unavailable: () => never = () => {
  throw new Error('LOCAL_RECOVERY_UNAVAILABLE')
}

/** Whether the profile for which a list was opened still plays. */
export function ownedBy(owner: SaveStamp): () => boolean {
  // Reads the record at each call, so the answer holds for the moment of the tap and not for when
  // the list was opened.
  return () => {
    const record = saveStore.readRecord()
    return record.ok && saveStore.sameProfile(record, owner)
  }
}

/** The copies that the phone has kept of this profile's saves, from the newest on. */
export function showLocalBackups(offset = 0): void {
  const owner = saveStore.readRecord()
  if (!owner.ok) unavailable()
  const isCurrent = ownedBy(owner)
  const page = saveStore.listRecovery(owner, offset)
  if (!page.ok || !Array.isArray(page.entries)) unavailable()
  const entries = page.entries.filter(isEntry)

  const open = ({ id }: Entry) => {
    // This code yields an empty text in online-toast, so the tap simply has no effect for a
    // profile that has been left.
    if (!isCurrent()) throw new Error('PROFILE_CHANGED')
    const copy = saveStore.readRecovery(id, owner)
    if (!copy.ok || typeof copy.raw !== 'string') unavailable()
    previewRestore({ raw: copy.raw }, isCurrent)
  }
  const buttons: DialogButton[] = entries.map(entry => ({
    label: esc(
      `${dateAndTime(entry.createdAt)} · ${summary(numberOr(entry.pets, 0), numberOr(entry.coins, 0))}`,
    ),
    keep: true,
    cb: () => void tryOnline(() => open(entry)),
  }))
  if (isCount(page.nextOffset)) {
    // Kept in a constant because the check on page.nextOffset doesn't carry over into the
    // callback.
    const next = page.nextOffset
    buttons.push({
      label: tx(TEXTS.older),
      cls: 'lilac',
      keep: true,
      cb: () => void tryOnline(() => (isCurrent() ? showLocalBackups(next) : null)),
    })
  }
  // Both notes can appear together. An empty page can still have an older one behind it, which is
  // why the text speaks of this page only.
  const more = [!entries.length && tx(TEXTS.none), page.invalid && tx(TEXTS.damaged)].filter(Boolean)
  dlg({
    title: tx(TEXTS.title),
    text: [tx(TEXTS.about), ...more].join(' '),
    btns: [...buttons, { label: t('close'), cls: 'ghost' }],
  })
}

export const published = { PetShowLocalBackups04: showLocalBackups }
