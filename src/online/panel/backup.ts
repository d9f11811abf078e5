/*
 * Fills the backup slot with a card that says where saves are kept and leads out of the panel to
 * the game's own settings; nothing is saved or restored here.
 */
import { type Pair, tx } from '../../core/texts'
import { openPage } from '../../shell/pages/more'
import { show } from '../../shell/screens'
import { button, markTab, reset, section, views } from './frame'
import { closePanel } from './panel'
import { requireLogin } from './sign-in-first'

const TEXTS = {
  title: { de: 'Lokal spielen, freiwillig sichern', en: 'Play locally, back up if you choose' },
  about: {
    de: 'Dein ganzer Spielstand bleibt auf diesem Gerät. Ein Konto für Freunde und Partien schaltet keine Sicherung in der Cloud ein. Sichern und zurückholen kannst du in den Einstellungen.',
    en: 'Your whole save stays on this device. An account for friends and matches does not switch on cloud backups. You can back up and restore in the settings.',
  },
  open: { de: 'Zu den Sicherungen', en: 'Open backup settings' },
} satisfies Record<string, Pair>

async function drawBackup(): Promise<void> {
  if (!requireLogin()) return
  reset()
  markTab('backup')
  // The panel lies over the game, so it is closed and awaited first; the settings page then opens
  // after the screen has changed to `more`. If closing fails, neither of the two happens.
  const open = async () => {
    await closePanel()
    show('more')
    openPage('settings')
  }
  section(tx(TEXTS.title), tx(TEXTS.about)).append(button(tx(TEXTS.open), open, 'mint'))
}

export function install(): void {
  views.backup.fill(drawBackup)
}
