/*
 * Turns the kind of a round played by code, plus the short name of a text, into German or English
 * words to show. RELAY_SIGNS gives the kind its key prefix, relayText joins prefix and name and
 * looks the result up, and headed sets the kind's icon in front. The rows are handed to the text
 * table when install is called, not on import.
 */
import { ic } from '../art/icons/interface'
import { addTextRows, t } from '../core/texts'
import type { RoundKind } from '../games/code-offer'

/** How the texts of each kind begin, its icon, and the icon of its notices. */
export const RELAY_SIGNS: Record<RoundKind, { key: string; icon: string; notice: string }> = {
  duel: { key: 'fd', icon: 'swords', notice: 'trophy' },
  relay: { key: 'kr', icon: 'handshake', notice: 'bag' },
}

/**
 * The names that have a row under both prefixes. Rows of one kind alone, such as fd_draw or
 * kr_got, stay out, because with the other kind relayText would build a key that has no row.
 */
type RelayText = 'title' | 'hint' | 'new' | 'enter' | 'yourcode' | 'win' | 'bad'

/**
 * For 'relay' and 'bad' this looks up kr_bad. The values must fit the row: for 'win' a duel uses
 * a, b and n, a relay uses team, and the types don't check that.
 */
export const relayText = (kind: RoundKind, text: RelayText, values?: Record<string, string | number>) =>
  t(`${RELAY_SIGNS[kind].key}_${text}`, values)

/** The heading of a dialog, with the sign of its kind. */
export const headed = (kind: RoundKind, text: RelayText = 'title') =>
  `${ic(RELAY_SIGNS[kind].icon, 'icx')} ${relayText(kind, text)}`

export function install(): void {
  // A row is key, German, English, and both languages carry the same placeholders. The prefixes
  // repeat those in RELAY_SIGNS, so the two change together.
  addTextRows([
    ['fd_title', 'Fern-Duell', 'Remote duel'],
    [
      'fd_hint',
      'Spiele eine Herausforderung, schick den Code deiner Liebsten, sie spielt exakt dieselbe Runde. Wer mehr fängt, gewinnt!',
      'Play a challenge, send the code to your love, they play the exact same round. Higher catch wins!',
    ],
    ['fd_new', 'Neue Herausforderung', 'New challenge'],
    ['fd_enter', 'Code eingeben', 'Enter code'],
    ['fd_yourcode', 'Dein Herausforderungs-Code ({s} Punkte):', 'Your challenge code ({s} points):'],
    [
      'fd_beat',
      'Fordere {n} heraus: {s} Punkte in derselben Runde schlagen!',
      'Challenge from {n}: beat {s} points in the same round!',
    ],
    ['fd_win', 'DU gewinnst! {a} : {b} gegen {n}!', 'YOU win! {a} : {b} vs {n}!'],
    ['fd_draw', 'Unentschieden {a}:{b}. Kuschel-Verlängerung!', 'Draw {a}:{b}, cuddle overtime!'],
    ['fd_bad', 'Diesen Duell-Code kenne ich nicht…', 'I do not know this duel code…'],
    ['kr_title', 'Fracht-Staffel', 'Cargo Relay'],
    [
      'kr_hint',
      'Zu zweit über Distanz: du spielst eine Paar-Runde, schickst deinem Freund den Code, er spielt dasselbe Brett — eure Punkte zählen zusammen.',
      'Team up across distance: you play a pair round, send your friend the code, they play the same board — your points add up.',
    ],
    ['kr_new', 'Neue Staffel', 'New relay'],
    ['kr_enter', 'Code eingeben', 'Enter code'],
    [
      'kr_yourcode',
      'Deine Etappe: {s} Punkte. Schick den Code an deinen Freund — zusammen knackt ihr das Ziel!',
      'Your leg: {s} points. Send the code to your friend — together you crack the goal!',
    ],
    ['kr_got', '{n} hat vorgelegt: {s} Punkte. Leg nach!', '{n} scored first: {s} points. Add yours!'],
    [
      'kr_win',
      'Team-Ziel geschafft! Ihr zwei zusammen: {team} Punkte 🎉',
      'Team goal reached! The two of you: {team} points 🎉',
    ],
    ['kr_bad', 'Kein gültiger Staffel-Code.', 'Not a valid relay code.'],
    ['gift_used', 'Dieses Geschenk wurde schon ausgepackt!', 'This gift was already unpacked!'],
  ])
}
