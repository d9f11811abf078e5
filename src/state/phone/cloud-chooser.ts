/*
 * Lets a signed-in player pick one of the server's copies and hands it to the restore preview. The
 * player and the save's owner are noted before the list is requested, and isCurrent compares both
 * with the present ones, after the list arrives and again wherever the preview asks. install()
 * connects this to the online panel.
 */
import { esc } from '../../core/dom'
import { dateAndTime, t, tx } from '../../core/texts'
import { showCloudCopies } from '../../online/panel/entry'
import { closePanel, openCloud } from '../../online/panel/panel'
import { type DialogButton, dlg } from '../../shell/dialog'
import { toast } from '../../shell/toasts'
import { saveStore } from '../save-port'
import { type CloudRow, optionalServices as services } from './cloud-backup'
import { tryOnline } from './online-toast'
import { ownedBy } from './recovery-copies'
import { previewRestore } from './restore'

const TEXTS = {
  title: { de: 'Cloudstand auswählen', en: 'Choose a cloud save' },
  choose: {
    de: 'Wähle eine Sicherung zur Vorschau. Es wird noch nichts ersetzt.',
    en: 'Choose a backup to preview it. Nothing is replaced yet.',
  },
  none: {
    de: 'Noch keine neue Cloud-Sicherung. Du kannst auch nach deinem früher bestätigten Serverstand suchen.',
    en: 'No new cloud backup yet. You can also look for your previously confirmed server save.',
  },
  device: { de: 'Gerät', en: 'Device' },
  earlier: { de: 'Früheren Serverstand suchen', en: 'Find previous server save' },
  noEarlier: { de: 'Kein früherer Serverstand vorhanden.', en: 'No previous server save is available.' },
}

/** The copies of this player's saves on the server. */
export async function showCloudBackups(): Promise<void> {
  const { player } = services
  const owner = saveStore.readRecord()
  // Without a player or a readable save there is nobody to list copies for, so the cloud page
  // opens instead.
  if (!player || !owner.ok) {
    // The sign-in comes back here
    await openCloud()
    return
  }
  const isOwned = ownedBy(owner)
  const isCurrent = () => player === services.player && isOwned()
  const rows = await services.listBackups()
  // The player or profile may have changed during the request; these rows would then belong to
  // someone else.
  if (!isCurrent()) throw new Error('PROFILE_CHANGED')

  const earlier = async () => {
    const backup = await services.legacyBackup()
    if (backup) previewRestore(backup, isCurrent, true)
    else toast(tx(TEXTS.noEarlier), 'help')
  }
  // listBackups() checks only that a row is a plain map, so its values are converted and the label
  // is escaped.
  const copy = (row: CloudRow): DialogButton => ({
    label: esc(
      `${dateAndTime(Number(row.createdAt))} · ${tx(TEXTS.device)} ${String(row.deviceId).slice(0, 6)}`,
    ),
    keep: true,
    // The row holds no save. readBackup() fetches it and compares length and hash before there is
    // anything to preview.
    cb: () => void tryOnline(async () => previewRestore(await services.readBackup(row), isCurrent)),
  })
  // With no rows the dialog still opens, since an earlier server save can be looked for all the
  // same.
  dlg({
    title: tx(TEXTS.title),
    text: tx(rows.length ? TEXTS.choose : TEXTS.none),
    btns: [
      ...rows.map(copy),
      { label: tx(TEXTS.earlier), cls: 'lilac', keep: true, cb: () => void tryOnline(earlier) },
      { label: t('close'), cls: 'ghost' },
    ],
  })
}

export const published = { PetShowCloudBackups04: showCloudBackups }

export function install(): void {
  showCloudCopies.fill(async () => {
    // The panel is closed before the dialog comes up, with its session kept.
    await closePanel({ keepSession: true })
    await showCloudBackups()
  })
}
