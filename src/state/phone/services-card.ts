/*
 * Adds a settings card with two switches, for being online to friends and for cloud backup, three
 * buttons for backing up and restoring, and a line with the backup's status. The markup carries
 * only names in data-service; bind finds the controls by them and looks up their actions in
 * SWITCHES and BUTTONS. A control is disabled while its action runs, and a switch then shows what
 * the services report, not what was clicked. The status line also follows the pet-services-changed
 * event.
 */
import { $ } from '../../core/dom'
import { dateAndTime, type Pair, tx } from '../../core/texts'
import { openMultiplayer } from '../../games/duo/partner'
import { card } from '../../shell/pages/setting-rows'
import { addSettingsCard } from '../../shell/pages/settings'
import { type CloudStatus, optionalServices as services } from './cloud-backup'
import { showCloudBackups } from './cloud-chooser'
import { tellOnlineFailure, tryOnline } from './online-toast'
import { setSocial } from './presence'
import { showLocalBackups } from './recovery-copies'

const TEXTS = {
  title: { de: 'Dein Spiel bleibt auf diesem Gerät', en: 'Your game stays on this device' },
  about: {
    de: 'Pflege und Solospiele funktionieren ohne Internet. Freunde, Chat und gemeinsame Partien benötigen ein Konto und eine Verbindung. Eine Cloud-Sicherung kannst du unabhängig davon einschalten. Updates bleiben verfügbar.',
    en: 'Care and solo games work without internet. Friends, chat and shared matches need an account and a connection. You can enable cloud backup independently. Updates remain available.',
  },
  social: { de: 'Für Freunde online', en: 'Online for friends' },
  cloud: { de: 'Cloud-Sicherung', en: 'Cloud backup' },
  hint: {
    de: 'Online für Freunde gilt, solange die App geöffnet ist. Dein Spielstand wird dadurch nicht hochgeladen.',
    en: 'Online for friends applies while the app is in the foreground. It does not upload your save.',
  },
  now: { de: 'Jetzt sichern', en: 'Back up now' },
  choose: { de: 'Cloudstand auswählen', en: 'Choose a cloud save' },
  local: { de: 'Lokale Sicherung wiederherstellen', en: 'Restore a local backup' },
} satisfies Record<string, Pair>

/**
 * Typed over CloudStatus, so a status added there doesn't compile until it has a text here.
 */
const STATUS: Record<CloudStatus, Pair> = {
  off: { de: 'Cloud-Sicherung aus', en: 'Cloud backup off' },
  pending: { de: 'Lokal gespeichert · Sicherung ausstehend', en: 'Saved locally · Backup pending' },
  saved: { de: 'Cloud zuletzt gesichert', en: 'Last cloud backup' },
  failed: {
    de: 'Lokal gespeichert · Cloud-Sicherung fehlgeschlagen',
    en: 'Saved locally · Cloud backup failed',
  },
  conflict: {
    de: 'Lokal gespeichert · Zwei unterschiedliche Cloudstände',
    en: 'Saved locally · Conflicting cloud saves',
  },
  'signed-out': {
    de: 'Lokal gespeichert · Für die Sicherung anmelden',
    en: 'Saved locally · Sign in to back up',
  },
}

/**
 * Each key is also the data-service value in the markup and the key of the label in TEXTS, so a
 * rename has to reach all three. isOn reads the preferences on every call and may throw, which
 * bind catches.
 */
const SWITCHES = {
  social: { isOn: () => services.preferences().social, turn: setSocial },
  cloud: {
    isOn: () => services.preferences().cloud.enabled,
    turn: (on: boolean) => services.setCloud(on),
  },
}

const BUTTONS: Record<'now' | 'choose' | 'local', () => unknown> = {
  now: () => services.backup(),
  choose: showCloudBackups,
  local: () => showLocalBackups(),
}

const choice = (name: keyof typeof SWITCHES) =>
  `<label class="tick"><input type="checkbox" data-service="${name}">${tx(TEXTS[name])}</label>`

const html = () =>
  card(
    'services',
    `<h2>${tx(TEXTS.title)}</h2><p>${tx(TEXTS.about)}</p>${choice('social')}${choice('cloud')}<p>${tx(TEXTS.hint)}</p>
    <p role="status" data-cloud-status></p>
    ${(['now', 'choose', 'local'] as const).map(name => `<button type="button" class="btn ghost" data-service="${name}">${tx(TEXTS[name])}</button>`).join('')}`,
  )

function showStatus(): void {
  const line = $('[data-cloud-status]')
  // The event can arrive while the settings page isn't shown; then there is no line to fill.
  if (!line) return
  try {
    const { lastSavedAt } = services.preferences().cloud
    // With a saved backup the line reads "Last cloud backup", a dot and the time. Without a time
    // the empty entry is filtered out, so no dot is left hanging.
    line.textContent = [tx(STATUS[services.status]), lastSavedAt && dateAndTime(lastSavedAt)]
      .filter(Boolean)
      .join(' · ')
  } catch {
    // The phone can't tell at the moment: what stood there stays
  }
}

function bind(page: HTMLElement): void {
  const root = page.querySelector<HTMLElement>('[data-settings=services]')!
  const isOn = (name: keyof typeof SWITCHES) => {
    try {
      return SWITCHES[name].isOn()
    } catch {
      // A preference that can't be read shows as off, so the rest of the card still gets its
      // handlers.
      return false
    }
  }
  for (const box of root.querySelectorAll<HTMLInputElement>('input[data-service]')) {
    const name = box.dataset.service as keyof typeof SWITCHES
    // Setting checked from code fires no change event, so filling in the box doesn't turn the
    // service on or off.
    box.checked = isOn(name)
    box.onchange = async () => {
      // While the box is disabled the player can't start a second change before the first has
      // settled.
      box.disabled = true
      try {
        await SWITCHES[name].turn(box.checked)
      } catch (failure) {
        // A missing login isn't reported as a failure: the player is taken to multiplayer instead.
        // Other errors are told as online failures.
        if ((failure as Error).message === 'LOGIN_REQUIRED') openMultiplayer()
        else tellOnlineFailure(failure)
      }
      // The state is read again after success and failure alike, so a switch whose change didn't
      // go through jumps back.
      Object.assign(box, { checked: isOn(name), disabled: false })
      showStatus()
    }
  }
  for (const button of root.querySelectorAll<HTMLButtonElement>('button[data-service]')) {
    button.onclick = async () => {
      button.disabled = true
      await tryOnline(BUTTONS[button.dataset.service as keyof typeof BUTTONS])
      button.disabled = false
      showStatus()
    }
  }
  // The markup leaves the status paragraph empty, so it has to be filled once here, without
  // waiting for an event.
  showStatus()
}

export function install(): void {
  addSettingsCard('play mode', { html, bind })
  // Listening starts here and not in bind, so opening the settings again adds no further listener.
  // showStatus looks up the line on each call and so finds the one of the page now shown.
  addEventListener('pet-services-changed', showStatus)
}
