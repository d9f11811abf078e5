/*
 * Holds the wording of the fault report in German and English, together with the address the
 * letters go to. The texts serve the player in the dialog and whoever receives the letter, since
 * `buildReport` in fault-report.ts takes its section headings and the frequency answer from the
 * same table. An entry is looked up by key first and language second, so `TEXT.steps.en` is 'Steps
 * to reproduce'. All of it is computed once when the module loads. Rewording a text can break the
 * tests, which compare several of them literally.
 */
import { ZIBBO_PROVIDER } from '../core/publisher'
import type { Pair } from '../core/texts'

/**
 * One constant feeds the `recipient` of a report, its 'To' line, the mailto link and the two texts
 * below that name the address, so they cannot disagree. It goes into the link unencoded and
 * therefore has to be a plain mail address. It must stand above `TEXT`: the template strings there
 * read it while the module loads, and a constant read before its declaration throws.
 */
export const RECIPIENT = ZIBBO_PROVIDER.reportEmail

/**
 * `satisfies` checks that each entry is a `Pair` but keeps the exact keys, so `keyof typeof TEXT`
 * rejects a misspelt key; a plain `Record<string, Pair>` annotation would accept any string. Some
 * keys are bound to other code: `area`, `steps`, `expected` and `actual` are also draft fields,
 * and `once`, `sometimes`, `always` and `unknown` are the values a draft may hold as frequency, so
 * 'sometimes' prints as 'Manchmal'. The draft field `title` has no such tie, since `title` here is
 * the heading 'Bug report'. `unverified` replaces app details that `cleanMeta` does not accept.
 */
export const TEXT = {
  title: { de: 'Fehlerbericht', en: 'Bug report' },
  intro: {
    de: 'Beschreibe, was passiert ist. Wir zeigen dir den vollständigen Bericht, bevor du dein E-Mail-Programm öffnest.',
    en: 'Describe what happened. You will see the complete report before opening your email app.',
  },
  area: { de: 'Betroffener Bereich', en: 'Affected area' },
  summary: { de: 'Kurzer Titel', en: 'Short title' },
  steps: { de: 'Schritte zum Nachstellen', en: 'Steps to reproduce' },
  expected: { de: 'Erwartetes Verhalten', en: 'Expected behaviour' },
  actual: { de: 'Tatsächliches Verhalten', en: 'Actual behaviour' },
  frequency: { de: 'Häufigkeit', en: 'Frequency' },
  once: { de: 'Einmal', en: 'Once' },
  sometimes: { de: 'Manchmal', en: 'Sometimes' },
  always: { de: 'Immer', en: 'Always' },
  unknown: { de: 'Unklar', en: 'Not sure' },
  choose: { de: 'Bitte auswählen', en: 'Please select' },
  device: {
    de: 'Gerät, Betriebssystem und WebView freiwillig hinzufügen',
    en: 'Optionally include device, operating system and WebView',
  },
  deviceNote: {
    de: 'Diese technischen Angaben werden nur mit dieser Auswahl gelesen und im Bericht angezeigt. Keine Gerätekennung.',
    en: 'These technical details are only read and shown in the report when selected. No device identifier.',
  },
  privacy: {
    de: 'Der Bericht entsteht nur lokal. Es werden keine Profile, Stammbäume, Spielstände, Tokens oder Logs automatisch angehängt. Bitte keine Passwörter oder privaten Inhalte eintragen. Erst dein E-Mail-Programm übermittelt die von dir gesendete Nachricht an Vortel Studio; dabei wird auch deine Absenderadresse übertragen. Für diesen freiwilligen Versand gilt zusätzlich der Datenschutz deines E-Mail-Anbieters.',
    en: 'The report is composed locally. Profiles, family trees, saves, tokens and logs are never attached automatically. Do not enter passwords or private content. Only your email app transmits the message you send to Vortel Studio, including your sender address. Your email provider’s privacy policy also applies to this optional delivery.',
  },
  screenshot: {
    de: 'Screenshots kannst du später bewusst im E-Mail-Programm hinzufügen. Prüfe vorher sichtbare persönliche Inhalte.',
    en: 'You can deliberately add screenshots later in your email app. Check any visible personal information first.',
  },
  preview: { de: 'Bericht vollständig ansehen', en: 'Review complete report' },
  previewTitle: { de: 'Vollständige Vorschau', en: 'Complete preview' },
  copy: { de: 'Gesamten Bericht kopieren', en: 'Copy entire report' },
  mail: { de: 'E-Mail-Programm öffnen', en: 'Open email app' },
  close: { de: 'Schließen', en: 'Close' },
  empty: { de: 'Bitte fülle alle Pflichtfelder aus.', en: 'Please complete all required fields.' },
  long: {
    de: 'Ein Feld ist zu lang. Dein Text bleibt erhalten; bitte prüfe die angegebene Zeichengrenze.',
    en: 'A field is too long. Your text is preserved; please check the displayed character limit.',
  },
  invalid: { de: 'Bitte prüfe die Eingaben.', en: 'Please check the entries.' },
  copied: {
    de: 'Der vollständige Bericht wurde kopiert. Füge ihn in deine E-Mail ein.',
    en: 'The complete report was copied. Paste it into your email.',
  },
  copyFailed: {
    de: 'Automatisches Kopieren ist nicht verfügbar. Der gesamte Bericht ist ausgewählt; kopiere ihn manuell.',
    en: 'Automatic copy is unavailable. The entire report is selected; copy it manually.',
  },
  longMail: {
    de: `Der vollständige Bericht ist zu lang für einen zuverlässigen Mail-Link. Es wurde nichts gekürzt. Kopiere ihn und füge ihn in eine E-Mail an ${RECIPIENT} ein.`,
    en: `The complete report is too long for a reliable mail link. Nothing was shortened. Copy it and paste it into an email to ${RECIPIENT}.`,
  },
  opening: {
    de: 'Das E-Mail-Programm wird angefragt. Der Bericht wurde noch nicht gesendet.',
    en: 'Requesting your email app. The report has not been sent.',
  },
  opened: {
    de: 'E-Mail-Übergabe geöffnet. Prüfe Empfänger und Inhalt und sende selbst. Falls kein E-Mail-Fenster erschien oder Inhalt fehlt, nutze die vollständige Kopie.',
    en: 'Email handoff opened. Check recipient and contents, then send it yourself. If no email window appeared or content is missing, use the complete copy.',
  },
  noClient: {
    de: `Kein E-Mail-Programm konnte geöffnet werden. Kopiere den vollständigen Bericht und sende ihn selbst an ${RECIPIENT}.`,
    en: `No email app could be opened. Copy the entire report and send it yourself to ${RECIPIENT}.`,
  },
  browser: {
    de: 'Der Browser kann nicht bestätigen, ob ein E-Mail-Programm vorhanden ist. Falls keines erscheint, nutze die vollständige Kopie.',
    en: 'The browser cannot confirm whether an email app is available. If none appears, use the complete copy.',
  },
  unverified: { de: 'nicht verifiziert', en: 'unverified' },
  metadata: { de: 'App-Metadaten', en: 'App metadata' },
  noDevice: {
    de: 'Keine zusätzlichen Geräteangaben ausgewählt.',
    en: 'No additional device information selected.',
  },
  to: { de: 'An', en: 'To' },
  subject: { de: 'Betreff', en: 'Subject' },
  characters: { de: 'Zeichen', en: 'characters' },
} satisfies Record<string, Pair>
