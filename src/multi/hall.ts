import { t, tx } from '../core/texts'
import type { GameId } from '../games/catalogue'
import { launchGame } from '../games/games'
import type { MatchMode } from '../games/run'
import { toast } from '../shell/toasts'
import { liveRuntime } from './live/live'
import { isLinked } from './live/match'

const HOST_BEGINS = { de: 'Der Host startet die Partie.', en: 'The host starts the match.' }

/** Opens a game to be played in this way; a match on two phones is offered to the one at the other end of the line. */
export function launch(game: GameId, mode: MatchMode): boolean {
  if (mode !== 'live') return launchGame(game, mode)
  const { match, offers } = liveRuntime
  if (!match.session.connected()) toast(t('multi_needs_peer'), 'help')
  else if (!match.isHost) toast(tx(HOST_BEGINS), 'help')
  else return isLinked(game) && Boolean(offers.offer(game))
  return false
}
