import { sfx } from '../audio/sound'
import { $, esc } from '../core/dom'
import { dateAndTime, LANG, type Pair, t, tx } from '../core/texts'
import { dialogIsOpen, dlg } from '../shell/dialog'
import { keepFocus } from '../shell/keep-focus'
import { type PageCard, rowPicture } from '../shell/pages/card-places'
import { addMenuRow } from '../shell/pages/more'
import { addSettingsCard } from '../shell/pages/settings'
import { releaseIdentityV1 } from '../shell/release'
import { autoCheckAllowed, autoCheckChosen } from './consent'
import { plain, renderNotes } from './notes-view'
import {
  askForUpdate,
  isBusy,
  isOffered,
  request,
  type UpdateState,
  unknownUpdate,
  updatesItself,
} from './update-state'
import './updates.css'

const EACH = 750
const SOON = 250
const FIRST_CHECK = 600

let update: UpdateState = unknownUpdate()
let hasChecked = false
let timer: ReturnType<typeof setTimeout> | undefined
let isShown = false

const TEXTS = {
  title: { de: 'Velmo-Updates', en: 'Velmo updates' },
  privacy: {
    de: 'Die Prüfung sendet keine Spielstände oder Gerätekennungen. Beim Vortel-Updateserver fallen technisch deine IP-Adresse und Verbindungsdaten an.',
    en: 'The check sends no save data or device identifiers. The Vortel update server processes your IP address and connection metadata.',
  },
  warning: {
    de: 'Das Update kommt von Vortel Studio. Android fragt dich vor der Installation nach deiner Bestätigung.',
    en: 'This update comes from Vortel Studio. Android asks you to confirm before installing it.',
  },
  size: { de: 'Downloadgröße: ', en: 'Download size: ' },
  badge: { de: 'Update verfügbar!', en: 'Update available!' },
  checked: { de: 'Zuletzt erfolgreich geprüft: ', en: 'Last successfully checked: ' },
  cancel: { de: 'Download abbrechen', en: 'Cancel download' },
  install: { de: 'Android-Installer öffnen', en: 'Open Android installer' },
  again: { de: 'Erneut prüfen', en: 'Check again' },
  back: { de: 'Zurück', en: 'Back' },
  close: { de: 'Schließen', en: 'Close' },
} satisfies Record<string, Pair>

const INVALID = /^(manifest_|apk_|signer_|identity_|bridge_contract)/
const OFFLINE = /^(network_|download_(failed|query|timeout))/

const FAULTS: [(code: string) => boolean, Pair][] = [
  [
    code => code === 'manifest_android',
    {
      de: 'Dieses Update benötigt eine neuere Android-Version. Deine installierte Version bleibt erhalten.',
      en: 'This update requires a newer Android version. Your installed version is kept.',
    },
  ],
  [
    code => OFFLINE.test(code),
    {
      de: 'Der Vortel-Updateserver ist gerade nicht erreichbar. Daraus wird nicht gefolgert, ob ein Update vorhanden ist.',
      en: 'The Vortel update server cannot be reached right now. This does not say whether an update exists.',
    },
  ],
  [
    code => INVALID.test(code),
    {
      de: 'Die veröffentlichten Update-Informationen waren ungültig. Es wird kein Update angeboten.',
      en: 'The published update information was invalid. No update is being offered.',
    },
  ],
  [
    () => true,
    {
      de: 'Die Updateprüfung konnte nicht sicher abgeschlossen werden. Es wird kein Update behauptet.',
      en: 'The update check could not be completed safely. No update is being claimed.',
    },
  ],
]

const MIB = 1_048_576

/** A size as people read it. */
function humanBytes(bytes: number): string {
  if (bytes >= 10 * MIB) return `${Math.round(bytes / MIB)} MiB`
  if (bytes >= MIB) return `${(bytes / MIB).toFixed(1)} MiB`
  return bytes >= 1024 ? `${Math.round(bytes / 1024)} KiB` : `${bytes} B`
}

function lastCheck(): Pair {
  const at = update.lastSuccessfulCheckAt
  const words = at > 0 ? ` ${tx(TEXTS.checked)}${dateAndTime(at)}` : ''
  return { de: words, en: words }
}

const none: Pair = { de: '', en: '' }

/** What each step says: its title and what stands below. */
const WORDS: Record<UpdateState['state'], () => [title: Pair, detail: Pair]> = {
  idle: () => [TEXTS.title, none],
  checking: () => [
    { de: 'Suche nach Velmo-Updates …', en: 'Checking for Velmo updates …' },
    {
      de: 'Die öffentlichen Update-Informationen werden beim eigenen Vortel-Updateserver abgerufen.',
      en: 'Public update information is requested from the Vortel update server.',
    },
  ],
  available: () => [
    {
      de: `Update verfügbar · ${update.availableVersionName}`,
      en: `Update available · ${update.availableVersionName}`,
    },
    {
      de: 'Neue Velmo-Version bereit. Tippe für Details und Download.',
      en: 'A new Velmo version is ready. Tap for details and download.',
    },
  ],
  current: () => [
    { de: 'Aktuell gibt es kein Update.', en: 'No update is currently available.' },
    {
      de: `Du nutzt bereits Velmo ${update.currentVersionName}.${lastCheck().de}`,
      en: `You are already using Velmo ${update.currentVersionName}.${lastCheck().en}`,
    },
  ],
  error: () => [
    { de: 'Updateprüfung derzeit nicht möglich', en: 'Update check is currently unavailable' },
    FAULTS.find(([fits]) => fits(update.errorCode))![1],
  ],
  downloading: () => {
    const loaded = `${humanBytes(update.downloadedBytes)} / ${humanBytes(update.totalBytes)}`
    const { availableVersionName: name, progress } = update
    return [
      {
        de: `Velmo ${name} wird geladen · ${progress} %`,
        en: `Velmo ${name} is downloading · ${progress} %`,
      },
      { de: loaded, en: loaded },
    ]
  },
  verifying: () => [{ de: 'Download wird geprüft …', en: 'Verifying download …' }, none],
  ready: () => [
    {
      de: `Update geprüft · ${update.availableVersionName}`,
      en: `Update verified · ${update.availableVersionName}`,
    },
    {
      de: 'Dateigröße, SHA-256, Paket, Version und Signatur stimmen.',
      en: 'File size, SHA-256, package, version and signer all match.',
    },
  ],
  permission_required: () => [
    { de: 'Installation durch Velmo erlauben', en: 'Allow installs from Velmo' },
    {
      de: 'Android benötigt einmal deine Freigabe für diese Quelle. Kehre danach zurück und tippe erneut auf Installieren.',
      en: 'Android needs your one-time approval for this source. Return afterwards and tap Install again.',
    },
  ],
  install_verifying: () => [
    {
      de: 'Vor der Installation wird die APK erneut vollständig geprüft …',
      en: 'The APK is being fully verified again before installation …',
    },
    none,
  ],
  installing: () => [
    { de: 'Android-Installer geöffnet', en: 'Android installer opened' },
    {
      de: 'Android zeigt die Version und fragt dich sichtbar nach der Installation.',
      en: 'Android displays the version and visibly asks you to confirm installation.',
    },
  ],
}

const words = () => WORDS[update.state]().map(pair => esc(tx(pair)))

const bar = () =>
  update.state === 'downloading'
    ? `<span class="progress" role="progressbar" aria-valuemin="0" aria-valuemax="100" aria-valuenow="${update.progress}" aria-label="${esc(tx(TEXTS.title))}"><i style="width:${update.progress}%"></i></span>`
    : ''

/** Only the lines in the player's language, where the notes say which is which. */
function localizedRemoteNotes(text: string): string {
  const TAG = /^\[(de|en)\] /
  const lines = text.split(/\r?\n/)
  if (!lines.some(line => TAG.test(line))) return text
  return lines
    .filter(line => (TAG.exec(line)?.[1] ?? LANG) === LANG)
    .map(line => line.replace(TAG, ''))
    .join('\n')
    .trim()
}

/** The notes worth showing now: those of the offered version, else of the installed one. */
export function notes(): { version: string; text: string } | null {
  const offered = isOffered(update)
  const version = offered ? update.availableVersionName : releaseIdentityV1().versionName
  const remote = offered
    ? localizedRemoteNotes(LANG === 'en' ? update.releaseNotesEn : update.releaseNotesDe)
    : ''
  const text = remote.trim() ? remote : plain(version, LANG)
  return text.trim() ? { version, text } : null
}

function openNotes(): void {
  const found = notes()
  if (!found) return
  isShown = false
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

/** Asks the app for its state, and goes on asking while it is busy. */
function poll(delay = 0): void {
  clearTimeout(timer)
  update = askForUpdate()
  decorate()
  drawDialog()
  if (isBusy(update)) timer = setTimeout(poll, EACH)
  else if (delay) timer = setTimeout(poll, delay)
}

/** Checks because the player wants it, or by itself: once, and only with the player's consent. */
export function check(byHand = true): boolean {
  if (!byHand && (hasChecked || !autoCheckAllowed())) return false
  if (!byHand) hasChecked = true
  const taken = request('requestVelmoUpdateCheckV1', byHand)
  poll(taken ? SOON : 0)
  return taken
}

/** The check of the start-up. */
export function checkOnStart(): boolean {
  if (!autoCheckAllowed()) return false
  const taken = request('requestVelmoStartupUpdateCheckV1')
  hasChecked ||= taken
  poll(taken ? SOON : 0)
  return taken
}

export const refresh = (): void => poll()
export const state = (): UpdateState => ({ ...update })

const act = (call: Parameters<typeof request>[0]) => () => poll(request(call) ? SOON : 0)

interface Action {
  label: string
  cls: string
  run: () => void
}

function actions(): Action[] {
  const install = { label: tx(TEXTS.install), cls: 'mint', run: act('requestVelmoUpdateInstallV1') }
  const again = { label: tx(TEXTS.again), cls: 'lilac', run: () => void check() }
  const byStep: Partial<Record<UpdateState['state'], Action>> = {
    available: { label: 'Download', cls: 'mint', run: act('startVelmoUpdateDownloadV1') },
    downloading: { label: tx(TEXTS.cancel), cls: 'ghost', run: act('cancelVelmoUpdateDownloadV1') },
    ready: install,
    permission_required: install,
    idle: again,
    current: again,
    error: again,
  }
  const found = byStep[update.state]
  const read = notes() && { label: 'Patchnotes', cls: 'ghost', run: openNotes }
  return [found, read].filter(action => action != null)
}

function drawDialog(): void {
  const body = $('#velmo-update-dialog-body')
  if (!isShown || !body || !dialogIsOpen()) {
    isShown = false
    return
  }
  const [title, detail] = words()
  const offer =
    update.state === 'available'
      ? `<span class="pill">${tx(TEXTS.size)}${humanBytes(update.totalBytes)}</span><p>${tx(TEXTS.warning)}</p>`
      : ''
  const all = actions()
  const draw = () => {
    body.innerHTML = `<b>${title}</b>${detail && `<p>${detail}</p>`}${offer}${bar()}<small>${tx(TEXTS.privacy)}</small>
      ${all.map(({ label, cls }, i) => `<button type="button" class="btn ${cls}" data-act="${i}">${label}</button>`).join('')}`
  }
  keepFocus(body, draw)
  for (const button of body.querySelectorAll<HTMLElement>('[data-act]')) {
    button.onclick = () => {
      sfx('click')
      all[Number(button.dataset.act)].run()
    }
  }
}

function openUpdates(): void {
  dlg({
    title: tx(TEXTS.title),
    html: '<div id="velmo-update-dialog-body" role="status" aria-live="polite"></div>',
    btns: [{ label: tx(TEXTS.close), cls: 'ghost' }],
  })
  isShown = true
  drawDialog()
}

const inside = () => {
  const [title, detail] = words()
  return `${rowPicture('update', 'fxsparkle')}<span>${title}<small>${detail || tx(TEXTS.privacy)}</small>${bar()}</span><i class="arr" aria-hidden="true">›</i>`
}

/** The same row stands in the menu and in the settings. */
const row: PageCard = {
  html: () =>
    `<button type="button" class="rowbtn velmo-update-surface" data-update="${update.state}">${inside()}</button>`,
  bind(root) {
    root.querySelector<HTMLElement>('.velmo-update-surface')!.onclick = () => {
      sfx('click')
      openUpdates()
    }
    decorate()
  },
}

/** Brings what is on the page up to date: the rows, and the sign at the way to them. */
function decorate(): void {
  for (const button of document.querySelectorAll<HTMLElement>('.velmo-update-surface')) {
    if (button.dataset.update === update.state && update.state !== 'downloading') continue
    button.dataset.update = update.state
    button.innerHTML = inside()
  }
  const way = $('#nav-more')
  const isOut = update.state === 'available'
  if (!way || Boolean($('#velmo-update-navbadge')) === isOut) return
  way.classList.toggle('velmo-update-attention', isOut)
  $('#velmo-update-navbadge')?.remove()
  if (!isOut) {
    way.removeAttribute('aria-label')
    way.removeAttribute('aria-describedby')
    return
  }
  way.insertAdjacentHTML(
    'beforeend',
    `<span id="velmo-update-navbadge" class="velmo-update-navbadge" role="status">${tx(TEXTS.badge)}</span>`,
  )
  way.ariaLabel = `${t('nav_more')}. ${tx(TEXTS.badge)}`
  way.setAttribute('aria-describedby', 'velmo-update-navbadge')
}

let updater: Readonly<{ enabled: boolean }> = Object.freeze({ enabled: false })

/** Whether this edition of the app updates itself. */
export const updatesAreOn = (): boolean => updater.enabled

export const published = {
  get VelmoUpdater004() {
    return updater
  },
}

export function install(): void {
  if (!updatesItself()) return
  const byHand = () => check()
  updater = Object.freeze({
    enabled: true,
    open: openUpdates,
    notes,
    check: byHand,
    checkOnStart,
    refresh,
    state,
  })
  addMenuRow('update', row)
  addSettingsCard('update', row)
  autoCheckChosen.on(choice => {
    if (choice !== 'yes') return
    hasChecked = false
    check(false)
  })
  setTimeout(() => check(false), FIRST_CHECK)
}
