/*
 * Supplies the German and English wording for building, decorating and travelling. Each row holds
 * its key, then the German, then the English text, and the tuple type turns a row with a missing
 * language into a compile error. Importing the module registers nothing: the table is private, and
 * install is what hands it to the shared texts, so it has to run before one of these rows can be
 * looked up.
 */
import { addTextRows } from '../core/texts'

/** What building, decorating and travelling have in common: key, German, English. */
const TEXTS: readonly [key: string, de: string, en: string][] = [
  ['w_bauen', 'Bauen', 'Build'],
  ['w_welten', 'Welten', 'Worlds'],
  ['w_deko', 'Deko', 'Decor'],
  ['w_fertig', 'Fertig', 'Done'],
  ['w_baumodus', 'Bau-Modus', 'Build mode'],
  ['w_platz', 'Plätze', 'slots'],
  ['w_kaufen', 'Kaufen', 'Buy'],
  ['w_zuwenig', 'Dafür reichen die Münzen noch nicht.', 'Not enough coins for that yet.'],
  ['w_gekauft', 'Gekauft!', 'Bought!'],
  ['w_gebautok', 'Steht!', 'It stands!'],
  [
    'w_welt_hin',
    'In einer neuen Welt fängst du beim Bauen wieder von vorn an. Deine alte Welt bleibt dir erhalten.',
    'In a new world you start building from scratch. Your old world stays yours.',
  ],
  ['w_wechseln', 'Hinreisen', 'Travel there'],
  ['w_hier', 'Du bist hier', 'You are here'],
  ['w_werk_noetig', 'Dafür brauchst du die Werkstatt.', 'You need the workshop for that.'],
  [
    'w_voll',
    'Dein Lager ist voll. Bau das Lager aus oder räum etwas weg.',
    'Storage is full. Upgrade it or clear something away.',
  ],
  ['w_zurueck', 'Zurück ins Lager', 'Back to storage'],
  [
    'w_leer',
    'Noch keine Deko im Lager. Kauf welche in der Werkstatt.',
    'No decor in storage yet. Buy some at the workshop.',
  ],
  [
    'w_tipp_bau',
    'Zieh die Deko an ihren Platz. Zum Aufheben antippen.',
    'Drag decor into place. Tap it to pick it up.',
  ],
  [
    'w_keinsicher',
    'Hier ist kein sicherer freier Platz. Räume erst etwas um.',
    'There is no safe free space here. Move something first.',
  ],
  [
    'w_ungueltig',
    'Dieser Platz blockiert Garten, Gebäude oder den Tierweg.',
    'This spot blocks the garden, a building or the pet route.',
  ],
  ['w_drehen', 'Drehen', 'Rotate'],
  ['w_spiegeln', 'Spiegeln', 'Mirror'],
  ['w_undo', 'Rückgängig', 'Undo'],
  ['w_nudge', 'Verschieben', 'Nudge'],
  ['w_abbrechen', 'Abbrechen', 'Cancel'],
  ['w_stufe', 'Stufe', 'Level'],
  ['w_ausbau', 'Ausbauen', 'Upgrade'],
  ['w_max', 'Voll ausgebaut', 'Fully upgraded'],
  ['w_besitzt', 'Gehört dir', 'Yours'],
]

export function install(): void {
  // The rows go over as they stand, and the languages are told apart by position alone. Both are
  // plain strings, so the compiler can't notice a row whose German and English have changed
  // places.
  addTextRows(TEXTS)
}
