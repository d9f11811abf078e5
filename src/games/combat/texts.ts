/*
 * Supplies what battles say, as rows of a key with its German and English text. Importing it
 * registers nothing: the rows reach the shared texts only through install, so that has to run
 * before a key is looked up. Both texts of a row carry the same placeholders in braces, such as
 * {n} and {l}.
 */
import { addTextRows } from '../../core/texts'

/** What fights are spoken of in: key, German, English. */
const TEXTS: readonly [key: string, de: string, en: string][] = [
  ['el_blatt', 'Blatt', 'Leaf'],
  ['el_welle', 'Welle', 'Wave'],
  ['el_glut', 'Glut', 'Ember'],
  ['el_licht', 'Licht', 'Light'],
  ['el_schatten', 'Schatten', 'Shadow'],
  ['klasse_glut', 'Berserker', 'Berserker'],
  ['klasse_blatt', 'Wächter', 'Guardian'],
  ['klasse_licht', 'Heiler', 'Healer'],
  ['klasse_welle', 'Allrounder', 'Allrounder'],
  ['klasse_schatten', 'Saboteur', 'Saboteur'],
  ['tf_klv', 'Kampfstufe {l}', 'Battle level {l}'],
  ['tf_kxp_up', '{n} steigt auf Kampfstufe {l}!', '{n} reaches battle level {l}!'],
  ['tf_sammeln', 'Sammeln', 'Gather'],
  ['tf_sammeln_d', 'Deckt {p}% ab · heilt {h} · +1 Fokus', 'Blocks {p}% · heals {h} · +1 focus'],
  ['tf_fokus', 'Fokus {f}/3', 'Focus {f}/3'],
  [
    'tf_fokus_voll',
    'Fokus voll, der nächste Treffer sitzt garantiert!',
    'Focus full, the next hit lands for sure!',
  ],
  ['tf_blocked', '{n} fängt den Schlag ab.', '{n} catches the blow.'],
]

export function install(): void {
  addTextRows(TEXTS)
}
