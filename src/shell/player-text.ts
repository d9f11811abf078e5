/*
 * Puts the player's name into certain spoken lines. `playerText` looks up the whole line in the
 * table, takes the variant with the placeholder and asks the save store for the nickname at each
 * call, so a new name shows at once.
 */
import { LANG } from '../core/texts'
import { S } from '../state/game-state'
import { saveStore } from '../state/save-port'

/** Lines that the pet may say to its player by name. */
const ADDRESSED: Record<string, string> = {
  'Ich hab dich lieb!': 'Ich hab dich lieb, {player}!',
  'I love you!': 'I love you, {player}!',
  'Guten Morgen, du!': 'Guten Morgen, {player}!',
  'Good morning, you!': 'Good morning, {player}!',
  'Guten Morgen! Zeit für Abenteuer!': 'Guten Morgen, {player}! Zeit für Abenteuer!',
  'Good morning! Adventure time!': 'Good morning, {player}! Adventure time!',
  'Ich mag dich. Einfach so.': 'Ich mag dich, {player}. Einfach so.',
  'I like you. Just because.': 'I like you, {player}. Just because.',
  'Du und ich. Bestes Team!': 'Du und ich, {player}. Bestes Team!',
  'You and me. Best team!': 'You and me, {player}. Best team!',
  'Na, alles gut bei dir?': 'Na, {player}, alles gut bei dir?',
  'Hey, you doing okay?': 'Hey, {player}, you doing okay?',
  'Wie geht es dir heute?': 'Wie geht es dir heute, {player}?',
  'How are you today?': 'How are you today, {player}?',
  'Hast du heute schon was Leckeres gegessen?': 'Hast du heute schon was Leckeres gegessen, {player}?',
  'Did you eat something tasty today?': 'Did you eat something tasty today, {player}?',
  'Heute war schön mit dir.': 'Heute war schön mit dir, {player}.',
  'Today was nice with you.': 'Today was nice with you, {player}.',
  'Bleibst du kurz bei mir?': 'Bleibst du kurz bei mir, {player}?',
  'Will you stay a moment?': 'Will you stay a moment, {player}?',
}

/** Speaks a line to the player by name, as it is known at this moment. Other texts stay as they are. */
export function playerText(value: string, state: unknown = S, language: string = LANG): string {
  if (typeof value !== 'string') return value
  const line = Object.hasOwn(ADDRESSED, value) ? ADDRESSED[value] : value
  // A text that brings its own `{player}` is filled in as well, though it is not in the table.
  return line.includes('{player}') ? line.replaceAll('{player}', saveStore.nickname(state, language)) : value
}
