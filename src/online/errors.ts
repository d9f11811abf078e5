/*
 * Turns a failure into a sentence for the player, in German or English. A code is first looked up
 * in ERRORS by its exact name, then matched against KINDS from top to bottom, and GENERAL catches
 * what is left. errorText() always yields a sentence and also tells serviceFailed; errorMessage()
 * makes the same search first and gives null where only GENERAL would remain. The two slots do
 * nothing, or give null, until somebody fills them.
 */
import { own } from '../core/numbers'
import { slot } from '../core/seams'
import { type Pair, tx } from '../core/texts'

/**
 * Stands for two cases: connection codes such as SOCKET_BACKPRESSURE, whose row in KINDS holds
 * null on purpose, and failures that carry no code at all, such as a browser's "Failed to fetch".
 */
const GENERAL: Pair = {
  de: 'Verbindung oder Anfrage fehlgeschlagen. Bitte prüfe die Verbindung und versuche es erneut.',
  en: 'Connection or request failed. Please check your connection and try again.',
}

/**
 * Shared by two entries of ERRORS and by the row for CAPACITY and SERVER_BUSY, so a new wording
 * changes all of them. That row must stay above the one for BUSY, or SERVER_BUSY would tell the
 * player that somebody is already in a match.
 */
const BUSY_SERVER: Pair = {
  de: 'Der Server ist gerade ausgelastet. Versuche es bitte später erneut.',
  en: 'The server is currently busy. Please try again later.',
}

/**
 * Also used by the row for UPDATE and rule versions. That row stands above the one ending in
 * REQUIRED: a code like CLIENT_UPDATE_REQUIRED fits both, and would otherwise ask the player to
 * check what they typed.
 */
const OTHER_RULES: Pair = {
  de: 'Die Spielregeln passen nicht. Bitte aktualisiere die App.',
  en: 'Game rules do not match. Please update the app.',
}

/**
 * An entry here beats every pattern, which is why codes that would fit a row still have one.
 * PET_ILL would otherwise fall to the row for PET_ and advise choosing another pet, where the
 * player can in fact nurse this one; FRIEND_LIMIT would only speak of some limit. Taking an entry
 * out raises no error, the code just slips to its kind. Keys must match the code exactly, and both
 * languages are needed.
 */
const ERRORS: Record<string, Pair> = {
  AUTH_INVALID: {
    de: 'Anmeldung nicht möglich. Prüfe, ob es die E-Mail-Adresse ist, mit der du dein Konto erstellt hast, und dein Passwort. Passwort vergessen? Tippe unten auf „Passwort vergessen“. Noch kein Konto mit dieser Adresse? Tippe auf „Konto erstellen“.',
    en: 'Could not sign in. Check that this is the email address you created your account with, and your password. Forgot your password? Tap “Forgot password” below. No account with this address yet? Tap “Create account”.',
  },
  UPDATE_REQUIRED: OTHER_RULES,
  IMPORT_ALREADY_USED: {
    de: 'Dieser Spieler hat seinen einmaligen Import bereits verwendet.',
    en: 'This player has already used the one-time import.',
  },
  PROFILE_REQUIRED: {
    de: 'Wähle zuerst ein lokales Profil.',
    en: 'Choose a local profile first.',
  },
  LOCAL_WRITE_FAILED: {
    de: 'Dein Spielstand konnte gerade nicht gespeichert werden. Versuche es bitte erneut.',
    en: 'Your game could not be saved just now. Please try again.',
  },
  ANDROID_REQUIRED: {
    de: 'Dieses Spiel benötigt die unterstützte Android-App und eine Internetverbindung.',
    en: 'This game requires the supported Android app and an internet connection.',
  },
  SERVER_PET_REQUIRED: {
    de: 'Importiere zunächst deine Pets und wähle ein Online-Pet.',
    en: 'Import your pets first and choose an online pet.',
  },
  PLAYER_BUSY: {
    de: 'Du bist bereits einer Partie zugeordnet.',
    en: 'You are already assigned to a match.',
  },
  IMPORT_PET_LIMIT: {
    de: 'Der Importbestand überschreitet die zulässige Anzahl. Prüfe die Importvorschau.',
    en: 'This import exceeds the supported number of pets. Check the import preview.',
  },
  PET_REQUIRED: {
    de: 'Für diesen Modus brauchst du ein Pet.',
    en: 'This mode requires a pet.',
  },
  PLAYER_UNAVAILABLE: {
    de: 'Diese Begegnung ist nicht verfügbar.',
    en: 'This encounter is unavailable.',
  },
  SESSION_REPLACED: {
    de: 'Diese Partie wurde in einer anderen Sitzung geöffnet. Öffne sie hier bei Bedarf erneut.',
    en: 'This match was opened in another session. Reopen it here if needed.',
  },
  PET_NEEDS_REST: {
    de: 'Dein ausgewähltes Pet ist zu müde. Lass es schlafen oder gib ihm passende Nahrung.',
    en: 'Your selected pet is too tired. Let it sleep or give it suitable food.',
  },
  PET_SLEEPING: {
    de: 'Dein ausgewähltes Pet schläft gerade. Wecke es im Hauptspiel, bevor du diese Partie suchst.',
    en: 'Your selected pet is sleeping. Wake it in the main game before searching for this match.',
  },
  PET_ILL: {
    de: 'Dein ausgewähltes Pet braucht Medizin und Ruhe. Versorge es im Hauptspiel, bevor du diese Partie suchst.',
    en: 'Your selected pet needs medicine and rest. Care for it in the main game before searching for this match.',
  },
  PET_AWAY: {
    de: 'Dein ausgewähltes Pet ist gerade auf Ausflug. Ruf es im Hauptspiel zurück oder warte, bis es wieder da ist.',
    en: 'Your selected pet is out on a trip. Call it back in the main game or wait until it is home.',
  },
  SERVER_LIMIT: BUSY_SERVER,
  MATCH_CAPACITY: BUSY_SERVER,
  PLAYER_REQUIRED: {
    de: 'Wähle im Konto zuerst die Spieler-ID für dieses Profil.',
    en: 'First select the player ID for this profile in your account.',
  },
  PLAYER_ID_INVALID: {
    de: 'Bitte die vollständige Spieler-ID eingeben: P und 24 weitere Zeichen.',
    en: 'Enter the complete player ID: P followed by 24 characters.',
  },
  NOT_FOUND: {
    de: 'Diese Spieler-ID oder Anfrage ist nicht verfügbar. Prüfe die aktuelle ID des gewünschten Profils.',
    en: 'This player ID or request is unavailable. Check the current ID of the intended profile.',
  },
  REQUEST_INVALID: {
    de: 'Die Angaben dieser Anfrage sind ungültig. Bitte prüfe sie und versuche es erneut.',
    en: 'This request contains invalid details. Check them and try again.',
  },
  FRIEND_LIMIT: {
    de: 'Deine Freundesliste ist voll. Entferne eine nicht mehr benötigte Anfrage oder Freundschaft.',
    en: 'Your friends list is full. Remove an unused request or friendship.',
  },
  NO_REQUEST: {
    de: 'Diese Freundschaftsanfrage ist nicht mehr offen. Aktualisiere die Freundesliste.',
    en: 'This friend request is no longer pending. Refresh your friends list.',
  },
  CLOUD_CONFLICT: {
    de: 'Auf zwei Geräten gibt es unterschiedliche Sicherungen. Beide bleiben erhalten. Wähle den gewünschten Stand bewusst aus.',
    en: 'Two devices have different backups. Both are kept. Choose the save you want to restore.',
  },
  CLOUD_INTEGRITY: {
    de: 'Diese Sicherung konnte nicht geprüft werden. Dein lokaler Stand bleibt erhalten.',
    en: 'This backup could not be verified. Your local save is kept.',
  },
  LEGACY_RESTORE_BUSY: {
    de: 'Der frühere Stand wird noch in einer alten Sitzung verwendet. Beende diese zuerst und versuche es erneut.',
    en: 'The previous save is still in use by an older session. Finish that session and try again.',
  },
  LEGACY_RESTORE_CHANGED: {
    de: 'Der frühere Stand hat sich geändert. Öffne seine Vorschau erneut.',
    en: 'The previous save has changed. Open its preview again.',
  },
  LEGACY_RESTORE_REVIEW: {
    de: 'Dieser frühere Stand enthält noch offene Spielabschlüsse. Bitte schließe sie in der bisherigen App ab oder verwende ihren lokalen Spielstandexport.',
    en: 'This previous save has unfinished game results. Complete them in the older app or use its local save export.',
  },
  LEGACY_RESTORE_PET: {
    de: 'Eine alte Belohnung lässt sich keinem Pet dieses Stands zuordnen. Dein lokaler Stand bleibt erhalten.',
    en: 'An old reward cannot be matched to a pet in this save. Your local save is kept.',
  },
}

/** What the player can do about codes without a text of their own; the first row that fits counts. */
const KINDS: [RegExp, Pair | null][] = [
  // Plainly the connection: the general text
  [/^(CONNECTION|SOCKET|NETWORK|FETCH)|^OFFLINE$|TIMEOUT/, null],
  [
    /RATE_LIMIT|TOO_MANY|^(CHALLENGE|INVITATION|PLAYER_READ)_LIMIT$/,
    {
      de: 'Das war gerade zu oft hintereinander. Warte etwa eine Minute und versuche es dann erneut.',
      en: 'That was too many times in a row. Wait about a minute, then try again.',
    },
  ],
  [/CAPACITY|^SERVER_BUSY$/, BUSY_SERVER],
  [
    /^MAINTENANCE$/,
    {
      de: 'Der Onlinedienst wird gerade gewartet. Versuche es in ein paar Minuten erneut; lokal kannst du weiterspielen.',
      en: 'The online service is under maintenance. Try again in a few minutes; you can keep playing locally.',
    },
  ],
  [/^(RULE_VERSION|MATCH_PROTOCOL|HANDSET_RELAY_REQUIRED)$|UPDATE|_RULE_VERSION$/, OTHER_RULES],
  [
    /_OFFLINE$|NOT_ONLINE/,
    {
      de: 'Dein Freund muss die App geöffnet haben und online sein.',
      en: 'Your friend must have the app open and be online.',
    },
  ],
  [
    /^FINISH_CURRENT_GAME$/,
    { de: 'Beende zuerst die laufende Partie.', en: 'Finish the current match first.' },
  ],
  [
    /BUSY|IN_MATCH/,
    {
      de: 'Ein Spieler ist bereits in einer Partie oder Einladung.',
      en: 'A player is already in a match or invitation.',
    },
  ],
  [
    /OPTIONS|COMPATIBLE|MODE_NOT_IMPLEMENTED|^(DIRECT_REQUIRES_TWO|PLAYER_COUNT|RANKED_MODE|TOURNAMENT_NOT_AVAILABLE|DIFFICULTY|SELF_MATCH)$/,
    {
      de: 'Diese Spielauswahl passt so nicht zusammen. Wähle ein anderes Spiel oder andere Einstellungen.',
      en: 'This game selection does not fit together. Choose another game or other settings.',
    },
  ],
  [
    /^RELAY_/,
    {
      de: 'Die Partie wurde wegen einer Übertragungsstörung angehalten. Startet sie bitte neu; dein Spielstand bleibt erhalten.',
      en: 'The match stopped because of a transfer problem. Please start it again; your progress is kept.',
    },
  ],
  [
    /EXPIRED|GONE|CLOSED|NOT_OPEN|ALREADY_(FINISHED|CLAIMED|USED)|(PENDING|NOT_FOUND|UNAVAILABLE)$|^(NOT_RECIPIENT|TICKET_NOT_QUEUED)$/,
    {
      de: 'Das ist nicht mehr verfügbar oder schon erledigt. Aktualisiere die Ansicht und versuche es erneut.',
      en: 'This is no longer available or already done. Refresh the view and try again.',
    },
  ],
  [
    /CONFLICT|REVISION|AMBIGUOUS|CHANGED$/,
    {
      de: 'Der Stand hat sich inzwischen geändert. Öffne die Ansicht neu und versuche es erneut.',
      en: 'Something changed in the meantime. Reopen the view and try again.',
    },
  ],
  [
    /^PET_|_PET$|PET_BINDING|_PET_(NOT_FOUND|LOST|ID)/,
    {
      de: 'Das gewählte Tier ist für diese Partie gerade nicht verfügbar. Wähle im Spiel ein anderes Tier.',
      en: 'The selected pet is not available for this match right now. Choose another pet in the game.',
    },
  ],
  [
    /_(LIMIT|SIZE)$/,
    {
      de: 'Hier ist gerade eine Grenze erreicht. Warte einen Moment oder schließe nicht benötigte Sitzungen und versuche es erneut.',
      en: 'A limit has been reached. Wait a moment or close unused sessions and try again.',
    },
  ],
  [
    /INVALID|MALFORMED|REUSED|MISSING|TOO_LONG|FORMAT|DENIED|REQUIRED$/,
    {
      de: 'Die Anfrage wurde nicht angenommen. Bitte prüfe deine Eingaben und versuche es erneut.',
      en: 'The request was not accepted. Please check your input and try again.',
    },
  ],
  [
    /./,
    {
      de: 'Der Server hat diese Aktion gerade nicht angenommen. Versuche es erneut; dein lokaler Spielstand bleibt erhalten.',
      en: 'The server did not accept this action right now. Try again; your local progress is kept.',
    },
  ],
]

/** Where nobody is just signing in, AUTH_INVALID says this. */
export const SIGN_IN_ENDED: Pair = {
  de: 'Deine Anmeldung ist abgelaufen. Melde dich im Konto neu an.',
  en: 'Your sign-in has expired. Please sign in again in your account.',
}

/** Something online went wrong, and the player reads of it; the status light listens. */
export const serviceFailed = slot((_code: string): void => {})

/** When maintenance is expected to end, in both languages; the status light knows. */
export const maintenanceEnds = slot((): Pair | null => null)

/**
 * Codes travel as the message of an Error or as a plain string. Whatever else was thrown, such as
 * null or a bare object, counts as having no code, and so ends at GENERAL instead of throwing
 * here.
 */
const codeOf = (failure: unknown): string => {
  const code = failure instanceof Error ? failure.message : failure
  return typeof code === 'string' ? code : ''
}

/** The text that a code has of its own. */
export const knownError = (code: string): Pair | null => own(ERRORS, code) ?? null

/** The text of the kind that a code belongs to; null for a mere connection problem and for what is no code. */
export function errorCategory(code: string): Pair | null {
  // A code has 3 to 64 characters: a capital first, then 2 to 63 capitals, digits or underscores.
  // This check has to come before the rows, because the last one fits any text: "Failed to fetch"
  // would then be reported as an action the server refused.
  if (!/^[A-Z][A-Z0-9_]{2,63}$/.test(code)) return null
  // The first row that fits decides, so narrow patterns must stay above wide ones. CHALLENGE_LIMIT
  // fits the row for "too often" and, further down, the one for any _LIMIT; only the order gives
  // it the advice to wait a minute. OFFLINE alone is the connection, while FRIEND_OFFLINE is about
  // the friend. Since the last row fits every code, null comes only from the connection row. The
  // patterns carry no g flag, which would make test() remember its position between calls.
  return KINDS.find(([pattern]) => pattern.test(code))?.[1] ?? null
}

/**
 * Hangs on the exact words "gewartet." and "maintenance." in the maintenance text: "gewartet."
 * becomes "gewartet (voraussichtlich bis 14:30)." If that text is reworded without them, replace()
 * finds nothing and the time silently drops out. The replacement is a function so that a dollar
 * sign in the given words is taken literally.
 */
const withEnd = ({ de, en }: Pair, end: Pair): Pair => ({
  de: de.replace('gewartet.', () => `gewartet (${end.de}).`),
  en: en.replace('maintenance.', () => `maintenance (${end.en}).`),
})

/** What the player reads about a failure. */
export function errorText(failure: unknown): string {
  const code = codeOf(failure)
  // ONLINE_DISABLED, for example, has no entry and fits only the last row, so it reads that the
  // server didn't accept the action. REQUEST_TIMEOUT gets null from both searches and ends at
  // GENERAL.
  const text = knownError(code) ?? errorCategory(code) ?? GENERAL
  try {
    // Gets the bare code, also when it is no proper code or has only the general text. If a
    // listener throws, the player must still get the sentence, so the error stops here.
    serviceFailed(code)
  } catch {
    // The light is only a light
  }
  // Asked only for this code, since no other text has the words that withEnd() looks for. While no
  // end is known the answer is null and the text stays as it is.
  const end = code === 'MAINTENANCE' ? maintenanceEnds() : null
  return tx(end ? withEnd(text, end) : text)
}

/** The same for whoever has a text of its own for connection problems: nothing for those. */
export function errorMessage(failure: unknown): string | null {
  const code = codeOf(failure)
  // The search here only decides whether there is anything to say; errorText() then repeats it and
  // tells serviceFailed. For null that slot isn't called, so a caller with its own words for
  // connection problems has to report them itself if the light should know. FRIEND_LIMIT gives its
  // text, SOCKET_TIMEOUT gives null.
  return knownError(code) || errorCategory(code) ? errorText(failure) : null
}
