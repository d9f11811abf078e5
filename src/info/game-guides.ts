import type { GameId } from '../games/catalogue'
import type { GameHelp } from './guide-entry'
import { SOLO_HELP } from './guide-texts/solo-games'
import { TOGETHER_HELP } from './guide-texts/together-games'
import { VERSUS_HELP } from './guide-texts/versus-games'

/** How each game is played. A new game may come before its help is written. */
export const gameHelp: Readonly<Partial<Record<GameId, GameHelp>>> = {
  ...SOLO_HELP,
  ...VERSUS_HELP,
  ...TOGETHER_HELP,
}
