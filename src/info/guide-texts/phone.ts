/*
 * Holds four guide chapters about the device and the player's data: the pet outside the app, the
 * local save, the cloud copy and new versions. They are plain objects in German and English, with
 * pictures built once at import. As the bodies are split by line breaks and paired with `signs` by
 * position, a paragraph added in one language needs its partner in the other and a sign at the
 * same place. The continuation lines of a body start at the left margin because indentation inside
 * a template literal would become part of the text. The texts describe promises and the order of
 * steps, so they have to change together with the behaviour they describe.
 */
import type { GuideChapter } from '../guide-entry'
import { pet, scene } from '../guide-pictures'

/**
 * Two separate features share this chapter, the buddy over other apps and the pet on the lock
 * screen, and the permission paragraphs come after both. Order matters to the wording: "then asks"
 * refers back to switching something on, so moving that paragraph up would leave it without a
 * cause. `words` carries terms such as overlay, permission and bluetooth that the body avoids in
 * favour of simpler phrases. A new permission or a new use of the camera would make the "only" in
 * the sixth paragraph wrong.
 */
export const BUDDY: GuideChapter = {
  id: 'buddy',
  icon: 'gear',
  scene: scene('background-dorf', pet('mopsi', 'excited')),
  signs: ['paw', 'lock', 'gear', 'help', 'moon', 'camera', 'close'],
  de: [
    'Dein Tier auf dem Handy',
    'Dein Tier kann dich auch besuchen, wenn Zibbo nicht offen ist.',
    `Der Bildschirm-Buddy läuft über andere Apps. Du schaltest ihn in den Einstellungen ein.
Das Sperrbildschirm-Pet erscheint, wenn du das Handy aufweckst. Du kannst es streicheln und füttern. Das Handy bleibt dabei gesperrt.
Das Handy fragt dann, ob Zibbo über anderen Apps erscheinen darf. Lass dir von deinen Eltern helfen.
Kommt Zibbo nicht aus dem Store, braucht es noch einen Schritt mehr. Zibbo zeigt ihn dir genau.
In der Nachtruhe döst dein Tier und ist still.
Die Kamera braucht Zibbo nur, um QR-Codes zu lesen. Geräte in der Nähe braucht es nur, um zwei Handys zu verbinden. Du kannst immer Nein sagen.
Magst du das nicht mehr? Schalte es einfach wieder aus.`,
  ],
  en: [
    'Your pet on the phone',
    "Your pet can visit you even when Zibbo isn't open.",
    `The screen buddy walks over other apps. You turn it on in the settings.
The lock screen pet appears when you wake the phone. You can pet and feed it. The phone stays locked.
The phone then asks whether Zibbo may appear over other apps. Let your parents help you.
If Zibbo didn't come from the store, one more step is needed. Zibbo shows it to you exactly.
During quiet hours, your pet dozes and is quiet.
Zibbo needs the camera only to read QR codes. It needs nearby devices only to connect two phones. You can always say no.
Don't like it anymore? Just turn it off again.`,
  ],
  words: {
    de: 'buddy sperrbildschirm overlay berechtigung erlaubnis kamera nähe bluetooth app-info',
    en: 'buddy lock screen overlay permission camera nearby bluetooth app info',
  },
}

/**
 * The scope differs between the two ways of losing data described here. Importing a code replaces
 * one save, after the code is checked and the old save is kept, and leaves other profiles alone.
 * Resetting takes a long press and then two questions, and spares the nickname and the other
 * profiles. The three button labels are placeholders, `{set_export}`, `{set_import}` and
 * `{set_reset}`, so a renamed button needs no edit here as long as its key stays the same.
 */
export const SAVE: GuideChapter = {
  id: 'save',
  icon: 'lock',
  scene: scene('background-cozy', pet('traumi', 'sleeping')),
  signs: ['check', 'download', 'mailcode', 'help', 'lock', 'close', 'social-friends'],
  de: [
    'Dein Spielstand',
    'Zibbo merkt sich alles von allein, auch ohne Internet.',
    `Dein Spielstand liegt auf diesem Gerät. Du musst nichts speichern.
Bekommst du ein neues Handy? Tippe in den Einstellungen auf „{set_export}“. Du bekommst einen Code für dein Profil. Heb ihn gut auf und zeig ihn niemandem.
Auf dem neuen Gerät tippst du auf „{set_import}“ und fügst den Code ein.
Zibbo prüft den Code zuerst. Ist er kaputt, passiert nichts.
Der neue Spielstand nimmt den Platz des alten ein. Die App hebt den alten vorher auf. Andere Profile bleiben, wie sie sind.
Ganz neu anfangen: Halte „{set_reset}“ gedrückt. Zibbo fragt dich danach zweimal. Erst dann sind Tiere, Münzen und alles andere weg.
Dein Nickname und die anderen Profile bleiben dabei.`,
  ],
  en: [
    'Your save',
    'Zibbo remembers everything by itself, even without the Internet.',
    `Your save is on this device. You don't have to save anything.
Getting a new phone? Tap “{set_export}” in the settings. You get a code for your profile. Keep it safe and don't show it to anybody.
On the new device, tap “{set_import}” and paste the code.
Zibbo checks the code first. If it's broken, nothing happens.
The new save takes the place of the old one. Before that, the app keeps a copy of the old one. Other profiles stay as they are.
Starting all over: hold “{set_reset}”. After that, Zibbo asks you twice. Only then are pets, coins and everything else gone.
Your nickname and the other profiles stay.`,
  ],
  words: {
    de: 'speichern sichern neues handy umzug code export import zurücksetzen löschen neu anfangen',
    en: 'save backup new phone move code export import reset delete start over',
  },
}

/**
 * Restoring is told as a fixed order: the player picks a copy, sees what is in it, the present
 * save is kept on the device, and only then does the copy come in. With two different saves the
 * player chooses, so a sync that settles such a conflict by itself would contradict the text.
 * Unlike the chapter on the local save, this one has its button names typed out, such as “Cloud
 * backup” and “Choose a cloud save”. A changed label therefore has to be corrected here by hand,
 * in both languages.
 */
export const CLOUD: GuideChapter = {
  id: 'cloud04',
  icon: 'lock',
  scene: scene('background-insel', pet('donni', 'happy')),
  signs: ['cloud', 'globe', 'check', 'download', 'target', 'help', 'twopeople', 'close'],
  de: [
    'Sicherung in der Cloud',
    'Wer möchte, hebt eine Kopie seines Spielstands im Internet auf.',
    `Du schaltest „Cloud-Sicherung“ in den Einstellungen ein. Dafür brauchst du ein Konto.
Das hat nichts mit „Für Freunde online“ zu tun. Du kannst das eine ohne das andere benutzen.
Danach schickt Zibbo fertige Spielstände von allein los. In den Einstellungen siehst du, wann das zuletzt geklappt hat.
Willst du eine Kopie zurückholen, tippe auf „Cloudstand auswählen“. Du siehst erst, was darin ist. Von allein wird nie etwas ersetzt.
Die Schwierigkeit kommt mit der Kopie zurück.
Bevor die Kopie kommt, hebt Zibbo deinen jetzigen Spielstand auf diesem Gerät auf.
Hast du auf zwei Geräten gespielt, gibt es vielleicht zwei verschiedene Stände. Zibbo sagt es dir, und du suchst aus.
Du kannst die Sicherung jederzeit ausschalten. Dein Spiel auf diesem Gerät bleibt.`,
  ],
  en: [
    'Backup in the cloud',
    'If you like, you can keep a copy of your save on the Internet.',
    `You turn on “Cloud backup” in the settings. You need an account for it.
It has nothing to do with “Online for friends”. You can use one without the other.
After that, Zibbo sends finished saves by itself. The settings show when that last worked.
To get a copy back, tap “Choose a cloud save”. You first see what's in it. Nothing is ever replaced by itself.
The difficulty comes back with the copy.
Before the copy comes, Zibbo keeps your present save on this device.
If you've played on two devices, there may be two different saves. Zibbo tells you, and you choose.
You can turn the backup off at any time. Your game on this device stays.`,
  ],
  words: {
    de: 'cloud backup sicherung wiederherstellen zurückholen server kopie verloren',
    en: 'cloud backup restore get back server copy lost',
  },
}

/**
 * The text speaks of an edition that can renew itself, but the object carries no condition for
 * that, so whether to show it has to be decided where chapters are gathered. Consent comes in
 * stages: one "Yes" allows looking on opening and about hourly, a tap starts the download, the
 * file is checked, and the phone asks again before installing. Having no connection is described
 * as not knowing, which differs from being up to date. `{nav_more}` occurs twice in each body, so
 * a replacement has to cover repeated names.
 */
export const UPDATES: GuideChapter = {
  id: 'updates',
  icon: 'download',
  scene: scene('background-candyland', pet('funki', 'excited')),
  signs: ['fxhourglass', 'globe', 'dots', 'download', 'lock', 'check'],
  de: [
    'Neue Versionen',
    'Diese Ausgabe von Zibbo kann sich selbst erneuern. Du entscheidest, wann.',
    `Zibbo fragt dich einmal, ob es von allein nach Neuem schauen darf. Nur bei „Ja“ macht es das beim Öffnen und ungefähr jede Stunde. Unter „{nav_more}“ siehst du jederzeit selbst nach.
Ist keine Verbindung da, weiß Zibbo es einfach nicht. Es kann dann trotzdem etwas Neues geben.
Gibt es eine neue Version, leuchtet „{nav_more}“. Das Handy sagt es dir außerdem einmal.
Geladen wird erst, wenn du darauf tippst. Frag vorher deine Eltern.
Vor dem Einbauen prüft Zibbo genau, ob die Datei echt und heil ist.
Dann fragt dich das Handy noch einmal. Dein Spielstand bleibt.`,
  ],
  en: [
    'New versions',
    'This edition of Zibbo can renew itself. You decide when.',
    `Zibbo asks you once whether it may look for something new by itself. Only after a “Yes” does it look when you open it, and about every hour. Under “{nav_more}” you can look yourself at any time.
Without a connection, Zibbo simply doesn't know. There may be something new all the same.
When there's a new version, “{nav_more}” lights up. The phone also tells you once.
It's only downloaded when you tap it. Ask your parents first.
Before installing, Zibbo checks carefully that the file is real and whole.
Then the phone asks you once more. Your save stays.`,
  ],
  words: {
    de: 'update aktualisieren version herunterladen installieren neu',
    en: 'update version download install new',
  },
}
