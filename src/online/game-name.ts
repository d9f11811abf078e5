import { own } from '../core/numbers'
import { t } from '../core/texts'
import { GAMES } from '../games/catalogue'

/** A game's name, or the word that the server has for one that this app doesn't know. */
export const gameName = (id: unknown): string => {
  const game = own(GAMES, id)
  return game ? t(game.n) : String(id)
}
