/*
 * Describes in one table what each update step means: whether the app is busy, whether a newer
 * version exists, what the player can do and which words appear. stepOf picks the entry for a
 * state and wordsOf turns its words into a pair, filling in facts such as the version or the
 * percentage. The menu row and the dialog use title and detail, the card over the game message and
 * button. The UpdateStep type comes from the table's keys, so a new entry also becomes a state
 * that readUpdate accepts.
 */
import { dateAndTime, type Pair } from '../core/texts'

/** What the phone app tells of an update, whatever it is doing about it. */
interface UpdateFacts {
  schema: 1
  enabled: true
  /**
   * Empty without a fault; fault chooses its words by how the code begins.
   */
  errorCode: string
  currentVersionName: string
  currentVersionCode: number
  availableVersionName: string
  /**
   * 0 while no other version is known, which keeps it below any valid current code.
   */
  availableVersionCode: number
  publishedDate: string
  mandatory: boolean
  /**
   * Milliseconds, compared with Date.now() by the gate; 0 means that no success is known.
   */
  lastSuccessfulCheckAt: number
  releaseNotesDe: string
  releaseNotesEn: string
  downloadedBytes: number
  totalBytes: number
  /**
   * A whole percentage from 0 to 100; readUpdate sees to the range, so it can go straight into a
   * style width.
   */
  progress: number
}

/** What the player can do about an update. */
export type UpdateAct = 'check' | 'download' | 'cancel' | 'install'

/**
 * A function is needed where the words hold facts; it runs at each drawing, so the numbers are
 * current.
 */
type Words = Pair | ((facts: UpdateFacts) => Pair)

interface Step {
  /** The app is at work: its state is watched. */
  busy?: true
  /** There is a newer version. */
  offer?: true
  /**
   * Left out where the player can just wait; the dialog then has no button and the card disables
   * its large one.
   */
  act?: UpdateAct
  /** In the menu and in the dialog. */
  title: Words
  detail?: Words
  /** On the card over the game, with what its large button says. */
  message: Words
  /**
   * No function allowed: the gate hands it to tx without any facts.
   */
  button: Pair
}

const both = (de: string, en: string): Pair => ({ de, en })

const INVALID = /^(manifest_|apk_|signer_|identity_|bridge_contract)/
/**
 * Of the download codes, just these three beginnings count as a connection problem; others fall
 * through to the general words.
 */
const OFFLINE = /^(network_|download_(failed|query|timeout))/

/** Why a check failed, by the beginning of its code. */
function fault({ errorCode }: UpdateFacts): Pair {
  // Has to come before INVALID, which also matches this code by its beginning manifest_ and would
  // hide the advice about Android.
  if (errorCode === 'manifest_android')
    return both(
      'Dieses Update benötigt eine neuere Android-Version. Deine installierte Version bleibt erhalten.',
      'This update requires a newer Android version. Your installed version is kept.',
    )
  if (OFFLINE.test(errorCode))
    return both(
      'Der Vortel-Updateserver ist gerade nicht erreichbar. Daraus wird nicht gefolgert, ob ein Update vorhanden ist.',
      'The Vortel update server cannot be reached right now. This does not say whether an update exists.',
    )
  if (INVALID.test(errorCode))
    return both(
      'Die veröffentlichten Update-Informationen waren ungültig. Es wird kein Update angeboten.',
      'The published update information was invalid. No update is being offered.',
    )
  // Also the answer to an empty or unknown code, so a new code in the app still gets words.
  return both(
    'Die Updateprüfung konnte nicht sicher abgeschlossen werden. Es wird kein Update behauptet.',
    'The update check could not be completed safely. No update is being claimed.',
  )
}

const MIB = 1_048_576

/** A size as people read it. */
export function humanBytes(bytes: number): string {
  // From 10 MiB on without a decimal: 15,728,640 bytes give "15 MiB", while 1,572,864 give "1.5
  // MiB".
  if (bytes >= 10 * MIB) return `${Math.round(bytes / MIB)} MiB`
  if (bytes >= MIB) return `${(bytes / MIB).toFixed(1)} MiB`
  // 1536 bytes are 1.5 KiB and round to "2 KiB"; below 1024 the bytes stand as they are, so
  // nothing loaded yet reads "0 B".
  return bytes >= 1024 ? `${Math.round(bytes / 1024)} KiB` : `${bytes} B`
}

function newest({ currentVersionName: name, lastSuccessfulCheckAt: at }: UpdateFacts): Pair {
  // Without a known success this is false, and the sentence about the last check is left out.
  const time = at > 0 && dateAndTime(at)
  return both(
    `Du nutzt bereits Velmo ${name}.${time ? ` Zuletzt erfolgreich geprüft: ${time}` : ''}`,
    `You are already using Velmo ${name}.${time ? ` Last successfully checked: ${time}` : ''}`,
  )
}

function loaded({ downloadedBytes, totalBytes }: UpdateFacts): Pair {
  const sizes = `${humanBytes(downloadedBytes)} / ${humanBytes(totalBytes)}`
  // Numbers and units read the same in both languages.
  return both(sizes, sizes)
}

/**
 * Words alone, without the offer mark: they also go into idle and checking, and with the mark
 * isSound would refuse those states whenever no newer version is known.
 */
const OFFER = {
  message: both(
    'Eine neue Version ist verfügbar. Du kannst sie laden oder mit deinem lokalen Spielstand weiterspielen.',
    'A new version is available. You can download it or keep playing your local save.',
  ),
}
/**
 * Has no act: idle adds one, while checking leaves the player nothing to press.
 */
const CHECKS = { ...OFFER, button: both('Update wird geprüft …', 'Checking for updates …') }
/**
 * `as const` keeps the act from widening to string, which would not fit UpdateAct in the table
 * below.
 */
const AGAIN = {
  act: 'check' as const,
  message: both(
    'Die Aktualisierung konnte nicht sicher abgeschlossen werden. Prüfe deine Internetverbindung und versuche es erneut.',
    'The update could not be completed safely. Check your internet connection and try again.',
  ),
  button: both('Erneut prüfen', 'Try again'),
}
/**
 * Shared by ready and permission_required, so after giving permission the player presses the same
 * action again.
 */
const INSTALL = {
  offer: true as const,
  act: 'install' as const,
  message: both(
    'Dein Update ist geprüft und bereit. Android führt dich durch die Installation.',
    'Your update is verified and ready. Android will guide you through installation.',
  ),
  button: both('Update installieren', 'Install update'),
}
/**
 * Busy and without an act, so nothing can be started twice while the app verifies or Android's
 * installer is open.
 */
const VERIFIES = {
  busy: true as const,
  offer: true as const,
  message: both(
    'Dein Spielstand bleibt erhalten. Bestätige die Installation, sobald Android dich darum bittet.',
    'Your save is preserved. Confirm installation when Android asks you to.',
  ),
  button: both('Update wird geprüft …', 'Verifying update …'),
}

/** What the phone app can be doing about an update, and what the player reads and can do meanwhile. */
export const STEPS = {
  idle: {
    ...CHECKS,
    act: 'check',
    title: both('Velmo-Updates', 'Velmo updates'),
  },
  checking: {
    ...CHECKS,
    busy: true,
    title: both('Suche nach Velmo-Updates …', 'Checking for Velmo updates …'),
    detail: both(
      'Die öffentlichen Update-Informationen werden beim eigenen Vortel-Updateserver abgerufen.',
      'Public update information is requested from the Vortel update server.',
    ),
  },
  available: {
    ...OFFER,
    offer: true,
    act: 'download',
    title: ({ availableVersionName: name }) =>
      both(`Update verfügbar · ${name}`, `Update available · ${name}`),
    detail: both(
      'Neue Velmo-Version bereit. Tippe für Details und Download.',
      'A new Velmo version is ready. Tap for details and download.',
    ),
    button: both('Download', 'Download'),
  },
  current: {
    ...AGAIN,
    title: both('Aktuell gibt es kein Update.', 'No update is currently available.'),
    detail: newest,
  },
  error: {
    ...AGAIN,
    title: both('Updateprüfung derzeit nicht möglich', 'Update check is currently unavailable'),
    detail: fault,
  },
  downloading: {
    busy: true,
    offer: true,
    act: 'cancel',
    // The title carries the percentage, so each step forward changes the dialog's HTML and makes
    // it draw again.
    title: ({ availableVersionName: name, progress }) =>
      both(`Velmo ${name} wird geladen · ${progress} %`, `Velmo ${name} is downloading · ${progress} %`),
    detail: loaded,
    message: ({ progress }) =>
      both(`Dein Update wird geladen. ${progress} %`, `Your update is downloading. ${progress} %`),
    button: both('Wird geladen …', 'Downloading …'),
  },
  verifying: {
    ...VERIFIES,
    title: both('Download wird geprüft …', 'Verifying download …'),
  },
  ready: {
    ...INSTALL,
    title: ({ availableVersionName: name }) => both(`Update geprüft · ${name}`, `Update verified · ${name}`),
    detail: both(
      'Dateigröße, SHA-256, Paket, Version und Signatur stimmen.',
      'File size, SHA-256, package, version and signer all match.',
    ),
  },
  permission_required: {
    ...INSTALL,
    title: both('Installation durch Velmo erlauben', 'Allow installs from Velmo'),
    detail: both(
      'Android benötigt einmal deine Freigabe für diese Quelle. Kehre danach zurück und tippe erneut auf Installieren.',
      'Android needs your one-time approval for this source. Return afterwards and tap Install again.',
    ),
  },
  install_verifying: {
    ...VERIFIES,
    title: both(
      'Vor der Installation wird die APK erneut vollständig geprüft …',
      'The APK is being fully verified again before installation …',
    ),
  },
  installing: {
    ...VERIFIES,
    title: both('Android-Installer geöffnet', 'Android installer opened'),
    detail: both(
      'Android zeigt die Version und fragt dich sichtbar nach der Installation.',
      'Android displays the version and visibly asks you to confirm installation.',
    ),
    button: both('Android-Installation geöffnet', 'Android installation opened'),
  },
} satisfies Record<string, Step>

/**
 * `satisfies` checks the entries but keeps their names; annotated as a Record, the table would
 * make this plain string.
 */
export type UpdateStep = keyof typeof STEPS

export interface UpdateState extends UpdateFacts {
  state: UpdateStep
}

/**
 * Finds an entry for every state, as isStep lets no other name into an UpdateState. The wider Step
 * type lets callers ask for act or detail where an entry has none.
 */
export const stepOf = ({ state }: UpdateState): Step => STEPS[state]

/** What a step says of these facts. */
export const wordsOf = (words: Words, facts: UpdateFacts): Pair =>
  typeof words === 'function' ? words(facts) : words
