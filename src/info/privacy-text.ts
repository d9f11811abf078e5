/*
 * Holds the privacy information in German and English as plain data: the full text in blocks, a
 * short version for the page about the game, and a paragraph on permissions. The short version
 * takes two of its paragraphs straight from the blocks, by their position, so they can't drift
 * apart from the full text. Its third paragraph and the permissions are written out separately and
 * repeat facts from the blocks, so a changed fact has to be looked for in all of these places and
 * in both languages. Some blocks point to others by “above” or by title, so their order and
 * headings matter too.
 */
import type { Pair } from '../core/texts'

/**
 * One block: both headings first, then both texts, German before English each time. The first
 * block begins with “Deine Wahl und lokale Daten”, then “Your choice and local data”, then the
 * long German text and the long English one. All four are strings, so the compiler notices a
 * missing one but not two that are swapped. The labels only help the reader; code takes the parts
 * by position, as `textOf` does.
 */
type Row = readonly [titleDe: string, titleEn: string, de: string, en: string]

/** When the texts below were last changed. */
export const PRIVACY_DATE: Pair = { de: '24. Dezember 2026', en: '24 December 2026' }

/** What the game does with what it knows. Whoever changes that changes it here as well, and the date above. */
export const ZIBBO_PRIVACY_BLOCKS: readonly Row[] = [
  [
    'Deine Wahl und lokale Daten',
    'Your choice and local data',
    'Zibbo spielst du auf deinem Gerät, ohne Konto und ohne Server. Dein ganzer Spielstand liegt dort: deine Tiere, deine Welten und alles, was du gesammelt hast. Freunde, Chat und gemeinsame Partien im Internet sind freiwillig, und dafür brauchst du ein Konto. Die Sicherung in der Cloud schaltest du extra ein. Beim Anmelden verarbeiten wir deine E-Mail-Adresse und dein Passwort. Nach deinem Geburtstag fragen wir nicht. Andere Apps von Vortel Studio haben ihre eigenen Daten und Konten.',
    'You play Zibbo on your device, without an account and without a server. Your whole save is there: your pets, your worlds and everything you have collected. Friends, chat and matches over the Internet are optional, and they need an account. You switch on cloud backup separately. When you register, we process your email address and your password. We never ask for your birthday. Other apps by Vortel Studio have their own data and accounts.',
  ],
  [
    'Konto, E-Mail und geschützter Gerätespeicher',
    'Account, email and protected device storage',
    'Ein Konto braucht eine E-Mail-Adresse, die du über einen Link bestätigst, und ein Passwort. Das Passwort reist verschlüsselt. Der Server speichert nur einen Prüfwert davon, aus dem sich das Passwort nicht zurückrechnen lässt. Nach dem Anmelden bekommt dein Gerät einen Zugangsschlüssel. Er und deine Einstellungen zu den Online-Diensten liegen verschlüsselt im geschützten Speicher des Geräts, nie im Spielstand und nie in einem Speichercode. Eine Anmeldung gilt, bis du dich abmeldest, sie in der Liste deiner Geräte beendest oder sie abläuft; dann löscht der Server sie. Gegen Missbrauch zählt der Server, wie oft etwas versucht wird. Diese Zähler stehen unter Schlüsseln, die sich nicht zurückrechnen lassen, und leben höchstens einen Tag. Von der automatischen Cloud-Sicherung deines Handys sind Spielstand und Zugangsschlüssel ausgenommen. Ziehst du direkt von einem Gerät auf ein anderes um, kann der Spielstand mitkommen; anmelden musst du dich dort neu.',
    'An account needs an email address, which you confirm through a link, and a password. The password travels encrypted. The server stores only a check value from which the password cannot be worked out. After you sign in, your device gets an access key. The key and your settings for the online services are kept encrypted in the protected storage of the device, never in your save and never in a save code. A sign-in is valid until you sign out, end it in the list of your devices, or it expires; then the server deletes it. To prevent abuse, the server counts how often something is tried. These counters are kept under keys that cannot be traced back, and live for at most one day. Your save and your access key are left out of the automatic cloud backup of your phone. If you move directly from one device to another, your save may come along; you sign in again there.',
  ],
  [
    'Lokaler Spielstand und freiwillige Cloud-Sicherung',
    'Local save and optional cloud backup',
    'Schaltest du die Cloud-Sicherung ein, lädt dein Gerät den Spielstand deines Profils hoch, etwa alle zwei Minuten und nur, wenn sich etwas geändert hat. Dazu gehören dein Nickname, die Kennungen des Spielstands, die Nummer der Fassung, eine Prüfsumme und eine zufällige Kennung deines Geräts. Nicht dabei sind andere Profile, Fotos, Passwörter und Zugangsschlüssel. Der Server prüft, ob alles vollständig angekommen ist, und behält bis zu 16 Fassungen. Zurück auf dein Gerät kommt eine Fassung nur, wenn du es willst, und vorher legt das Gerät eine Kopie deines jetzigen Spielstands an. Haben zwei Geräte gesichert, wird nichts heimlich überschrieben: Das Spiel sagt es dir. Spielst du eine Partie im Internet, verarbeitet der Server dafür deinen Spieler, die Züge, das Ergebnis und die Belohnung.',
    'If you switch on cloud backup, your device uploads the save of your profile, about every two minutes and only if something has changed. This includes your nickname, the identifiers of the save, the number of the version, a checksum and a random identifier of your device. Other profiles, photos, passwords and access keys are not included. The server checks that everything has arrived in full, and keeps up to 16 versions. A version comes back to your device only if you want it to, and before that the device makes a copy of your present save. If two devices have made backups, nothing is overwritten in secret: the game tells you. When you play a match over the Internet, the server processes your player, the moves, the result and the reward for it.',
  ],
  [
    'Was andere Spieler sehen',
    'What other players see',
    'Andere finden dich über deinen Nickname und deine Spieler-ID. Nimm einen Nickname, der nicht dein echter Name ist. In Ranglisten stehen dein Nickname und deine Wertung. In einer Partie sieht dein Gegenüber außerdem, was sie braucht: Name, Art, Aussehen und Werte deines Tiers. Spielt ihr auf Handys nebeneinander, gehen diese Angaben direkt von Handy zu Handy. Deine E-Mail-Adresse sieht niemand. Andere Spieler können auch in anderen Ländern wohnen. Kein Computer entscheidet bei uns etwas über dich, das für dich rechtliche Folgen hat.',
    'Others find you by your nickname and your player ID. Choose a nickname that is not your real name. Rankings show your nickname and your rating. In a match the other player also sees what the match needs: the name, species, looks and values of your pet. If you play on phones beside each other, these details go directly from phone to phone. Nobody sees your email address. Other players may live in other countries. No computer of ours decides anything about you that has legal effects for you.',
  ],
  [
    'Freunde, Privatnachrichten und Einladungen',
    'Friends, private messages and invitations',
    'Schreiben und in Gruppen spielen kannst du nur mit Freunden, die ihr beide bestätigt habt. Dafür verarbeitet der Server, wer mit wem befreundet ist, wer wen einlädt, die Nachrichten und ob du gerade online bist. Das erkennt er daran, dass deine App verbunden ist und du dich Freunden zeigen willst. Nachrichten reisen verschlüsselt zum Server und von dort weiter. Sie sind nicht Ende-zu-Ende verschlüsselt: Der Server könnte sie technisch lesen. Er hält sie nur im Arbeitsspeicher, für die Verbindung, die gerade besteht. Ist jemand nicht da, kommt nichts später an. Einladungen laufen nach kurzer Zeit ab, erledigte werden gelöscht. Freundschaften und Wertungen bleiben, bis du sie beendest oder dein Konto gelöscht wird.',
    'You can write to friends and play in groups only if both of you have confirmed the friendship. For this the server processes who is friends with whom, who invites whom, the messages, and whether you are online. It can tell because your app is connected and you want friends to see you. Messages travel encrypted to the server and on from there. They are not end-to-end encrypted: technically the server could read them. It keeps them only in working memory, for the connection that is open now. If somebody is away, nothing arrives later. Invitations expire after a short time, and finished ones are deleted. Friendships and ratings stay until you end them or your account is deleted.',
  ],
  [
    'Speicherung auf deinem Gerät',
    'Storage on your device',
    'Auf deinem Gerät liegen: deine Spielstände und Profile, deine Einstellungen und die Sprache, deine Antwort, ob die App von selbst nachschauen darf, und für welche Version du diese Hinweise wann gesehen hast und ob das Häkchen gesetzt war. Nach dem Anmelden kommt der verschlüsselte Zugangsschlüssel dazu. Fotos speichert das Spiel nur, wenn du es sagst. Die Kamera läuft nur, solange du einen QR-Code scannst; kein Bild davon wird gespeichert oder gesendet. Alles zusammen löschst du, indem du die Daten der App löschst oder die App entfernst.',
    'On your device there are: your saves and profiles, your settings and the language, your answer whether the app may look by itself, and for which version you saw this information, when, and whether the box was ticked. After you sign in, the encrypted access key is added. The game saves photos only if you tell it to. The camera runs only while you scan a QR code; no picture of it is stored or sent. You delete all of this by clearing the data of the app or removing the app.',
  ],
  [
    'Zwecke und Rechtsgrundlagen',
    'Purposes and legal bases',
    'Konto, Freunde, Nachrichten, Partien und Cloud-Sicherung verarbeiten wir, damit du sie nutzen kannst (Art. 6 Abs. 1 Buchst. b DSGVO). Von selbst nach Updates und Wartungen schaut die App nur mit deiner Einwilligung (Art. 6 Abs. 1 Buchst. a DSGVO, § 25 Abs. 1 TDDDG). Du nimmst sie jederzeit mit dem Schalter unter Mehr → Einstellungen zurück; was vorher war, bleibt erlaubt. Was auf deinem Gerät gespeichert wird, ist für das Spiel unbedingt nötig (§ 25 Abs. 2 Nr. 2 TDDDG), ebenso Abfragen, die du selbst startest. Schutz vor Missbrauch, sichere Server und Antworten auf deine Fragen sind unser berechtigtes Interesse (Art. 6 Abs. 1 Buchst. f DSGVO).',
    'We process account, friends, messages, matches and cloud backup so that you can use them (Art. 6 (1) (b) GDPR). The app looks for updates and maintenance by itself only with your consent (Art. 6 (1) (a) GDPR, § 25 (1) TDDDG). You can withdraw it at any time with the switch under More → Settings; what happened before stays lawful. What is stored on your device is strictly necessary for the game (§ 25 (2) No. 2 TDDDG), and so are checks that you start yourself. Protection from abuse, secure servers and answers to your questions are our legitimate interest (Art. 6 (1) (f) GDPR).',
  ],
  [
    'Updates und Serverstatus bleiben unabhängig vom Konto',
    'Updates and server status remain independent of the account',
    'Ob es eine neue Version oder eine Wartung gibt, fragt die App beim Download-Server von Vortel Studio: wenn du es antippst, oder von selbst, wenn du einmal Ja gesagt hast. Dann schaut die Velmo-Ausgabe beim Start nach einer neuen Version. Nach dem Serverstatus schaut die App etwa alle zwei Minuten, ab 35 Minuten vor einer angekündigten Wartung jede Minute und während einer Wartung oder Störung alle 30 Sekunden. Ohne dein Ja tut sie das nur, solange du angemeldet und für Freunde online oder in einer Partie bist. Mitgeschickt wird eine feste Kennung der App, die bei allen gleich ist. Der Server sieht dabei deine IP-Adresse und technische Verbindungsangaben. Ein Zugriffsprotokoll führt er nicht; Einträge über Fehler bleiben höchstens sieben Tage.',
    'The app asks the download server of Vortel Studio whether there is a new version or maintenance: when you tap to check, or by itself if you have said Yes once. Then the Velmo edition looks for a new version at startup. The app looks at the server status about every two minutes, every minute from 35 minutes before announced maintenance, and every 30 seconds during maintenance or a disruption. Without your Yes it does so only while you are signed in and online for friends or in a match. It sends a fixed identifier of the app, which is the same for everybody. The server sees your IP address and technical connection details. It keeps no access log; entries about errors stay for at most seven days.',
  ],
  [
    'Freiwilliger Kontakt und Fehlerbericht',
    'Optional contact and error report',
    'Du kannst uns an die E-Mail-Adresse oben oder über das Kontaktformular schreiben. Das Formular sendet nur, was du hineinschreibst: deinen Namen, wenn du magst, deine E-Mail-Adresse, den Betreff und deine Nachricht. Damit ein Brief nicht zweimal ankommt und niemand uns mit Briefen überschüttet, merkt sich der Server für kurze Zeit eine zufällige Nummer und einen Zähler. Ein Fehlerbericht entsteht nur auf deinem Gerät. Du siehst ihn ganz, bevor du ihn kopierst oder selbst mit deinem E-Mail-Programm abschickst. Eingehende Post läuft durch einen Filter gegen Spam und Schadprogramme.',
    'You can write to us at the email address above or through the contact form. The form sends only what you write into it: your name if you like, your email address, the subject and your message. So that no letter arrives twice and nobody floods us with letters, the server remembers a random number and a counter for a short time. An error report is made on your device only. You see all of it before you copy it or send it yourself with your email app. Incoming mail passes through a filter against spam and harmful programs.',
  ],
  [
    'Empfänger und Betrieb',
    'Recipients and operation',
    'Server, Downloads und Postfächer betreibt für uns ein Dienstleister in Deutschland, der die Daten nur in unserem Auftrag verarbeitet. Eine Weitergabe in Länder außerhalb der EU und des EWR ist nicht geplant. Andere Spieler bekommen nur, was oben unter „Was andere Spieler sehen“ steht, und Freunde deine Nachrichten und Einladungen. Speicherst du ein Foto oder teilst du es, bekommt es die App, die du dafür auswählst. Zibbo hat keine Werbung, kein Tracking und keine Analyse.',
    'Servers, downloads and mailboxes are run for us by a provider in Germany, which processes the data only on our behalf. We do not plan to pass data on to countries outside the EU and the EEA. Other players receive only what is described above under “What other players see”, and friends receive your messages and invitations. If you save or share a photo, the app that you choose for it receives it. Zibbo has no advertising, no tracking and no analytics.',
  ],
  [
    'Aufbewahrung, Abmelden und Löschauftrag',
    'Retention, signing out and deletion requests',
    'Konto, Freundschaften, Wertungen und Cloud-Sicherungen bleiben auf dem Server, bis du sie entfernst oder dein Konto gelöscht wird. Abmelden beendet nur die Anmeldung auf diesem Gerät. Die Cloud-Sicherung auszuschalten löscht keine Fassung, die schon gesichert ist. Belege über Belohnungen bleiben, damit keine zweimal ankommt. In deinem Konto kannst du die Löschung anfordern: Der Zugang endet sofort, und ein eigener Lauf löscht danach die Daten. Deine Fragen an uns behalten wir, solange wir sie für die Antwort brauchen oder das Gesetz es verlangt. Protokolle der Dienste und der Post stehen in einem Systemprotokoll, das höchstens sieben Tage und 512 MiB umfasst. Aus den Sicherungen der Server verschwinden gelöschte Daten, sobald neuere an ihre Stelle treten.',
    'Account, friendships, ratings and cloud backups stay on the server until you remove them or your account is deleted. Signing out ends only the sign-in on this device. Switching off cloud backup does not delete versions that are already saved. Receipts for rewards are kept so that none arrives twice. You can request deletion in your account: access ends at once, and a separate run then deletes the data. We keep your questions as long as we need them for the answer or the law requires it. Logs of the services and of mail are in a system journal that covers at most seven days and 512 MiB. Deleted data leaves the backups of the servers as soon as newer ones take their place.',
  ],
  [
    'Deine Datenschutzrechte',
    'Your data protection rights',
    'Du darfst von dem Anbieter, der oben steht, wissen, was er über dich gespeichert hat. Du darfst es berichtigen, löschen oder einschränken lassen und es zum Mitnehmen bekommen. Deine Einwilligung nimmst du mit dem Schalter unter Mehr → Einstellungen zurück. Deine Online-Daten exportierst und löschst du in deinem Konto. Bist du nicht zufrieden, kannst du dich bei einer Aufsichtsbehörde für Datenschutz beschweren. Deine Eltern können dir bei alldem helfen.',
    'You may ask the provider named above what is stored about you. You may have it corrected, deleted or restricted, and receive it to take along. You withdraw your consent with the switch under More → Settings. You export and delete your online data in your account. If you are not satisfied, you can complain to a data protection authority. Your parents can help you with all of this.',
  ],
  [
    'Widerspruchsrecht',
    'Right to object',
    'Was wir aus berechtigtem Interesse verarbeiten, dem kannst du jederzeit widersprechen, aus Gründen, die mit deiner Lage zu tun haben. Schreib dafür an die Adresse oben. Dann verarbeiten wir diese Daten nicht weiter, außer es gibt zwingende Gründe, die das Gesetz anerkennt.',
    'You can object at any time to what we process on the basis of legitimate interests, for reasons that have to do with your situation. Just write to the address above. Then we no longer process these data, unless there are compelling reasons that the law recognizes.',
  ],
]

/**
 * Skips the two headings and keeps the texts, since the short version is made of paragraphs
 * without titles. It has to stand before `ABOUT_PRIVACY`, which calls it while the module loads.
 * The positions used there count from zero: 0 is “Your choice and local data” and 2 is “Local save
 * and optional cloud backup”. A block put in before or between them would move another text into
 * the short version without any error, so the numbers have to be changed along with the order.
 */
const textOf = ([, , de, en]: Row): Pair => ({ de, en })

/** The short version on the page about the game, in paragraphs. */
export const ABOUT_PRIVACY: readonly Pair[] = [
  textOf(ZIBBO_PRIVACY_BLOCKS[0]),
  textOf(ZIBBO_PRIVACY_BLOCKS[2]),
  {
    de: 'Zibbo hat keine Werbung, kein Tracking und keine Analyse. Die Velmo-Ausgabe schaut nach Updates, wenn du es antippst, und von selbst nur, wenn du einmal Ja gesagt hast (der Schalter steht in den Einstellungen). Sie fragt nur beim Download-Server von Vortel Studio und lädt ein Update erst, wenn du darauf tippst. Der Server bekommt dabei nur technische Adress- und Verbindungsdaten, keinen Spielstand und kein Gerätemodell. Für Updates brauchst du kein Konto. Das Statuslicht liest nur die öffentliche Statusdatei auf demselben Server: wenn du es antippst, wenn du Ja gesagt hast oder solange du angemeldet und für Freunde online oder in einer Partie bist, immer ohne Konto- oder Spielstandsdaten. Eine Datei auf Google Drive fragt diese Fassung nicht ab.',
    en: 'Zibbo has no advertising, no tracking and no analytics. The Velmo edition looks for updates when you tap to check, and by itself only if you have said Yes once (the switch is in the settings). It asks only the download server of Vortel Studio, and downloads an update only when you tap on it. The server receives only technical address and connection data, no save and no device model. You need no account for updates. The status light reads only the public status file on the same server: when you tap it, if you have said Yes, or while you are signed in and online for friends or in a match, always without account or save data. This version does not query a file on Google Drive.',
  },
]

/**
 * A single paragraph in both languages, kept apart from `ABOUT_PRIVACY` so that it can be placed
 * on its own. It says again in short what the blocks say about access keys, under “Account, email
 * and protected device storage”, and about the camera, under “Storage on your device”. Nothing
 * ties these passages together, so whoever changes one of them has to change the other by hand.
 * The remarks on the pet on the screen, on notifications and on the phone's question before an
 * installation stand only here.
 */
export const ABOUT_PERMISSIONS: Pair = {
  de: 'Das Internet braucht Zibbo für Freunde, Chat, gemeinsame Partien und die Cloud-Sicherung, alles freiwillig, und für Updates. Zugangsschlüssel liegen dabei verschlüsselt im geschützten Speicher des Geräts, nie in einem Speichercode. Die Kamera ist nur zum Scannen eines QR-Codes da, solange der Scanner offen ist; kein Bild wird gespeichert oder gesendet. Das Tier auf dem Bildschirm und Benachrichtigungen sind freiwillig. Bevor eine geladene App installiert wird, fragt dich dein Handy immer noch einmal.',
  en: 'Zibbo needs the Internet for friends, chat, shared matches and cloud backup, all of them optional, and for updates. Access keys are kept encrypted in the protected storage of the device, never in a save code. The camera is there only to scan a QR code while the scanner is open; no picture is stored or sent. The pet on your screen and notifications are optional. Before a downloaded app is installed, your phone always asks you once more.',
}
