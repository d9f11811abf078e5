import { sfx } from '../audio/sound'
import { DEBUG, h } from '../core/dom'
import { slot } from '../core/seams'
import { tx } from '../core/texts'
import type { GameId } from '../games/catalogue'
import { openGame } from '../games/games'
import { chooseGame, gamePostcard, tabDrawn } from '../games/hall'
import { nextMatchMode } from '../games/run'
import { canMeet, canReconnect, nearby } from './nearby'
import { beginRelay, doing, room } from './room'
import { renderPanel } from './room-panel'
import { isRoomGame } from './room-protocol'

const CARDS = { de: 'Knuddel-Karten · 2–4 Spieler', en: 'Cuddle Cards · 2–4 players' }

/** On a page opened with `debug=1&autogame=1` the tiles lead to the computer, as without the phone app. */
const AUTO_ROOM_AI = DEBUG && /[?&]autogame=1/.test(location.search)

/** Shows the room for a game that several phones play. */
export function openRoom(game: unknown): boolean {
  if (!isRoomGame(game)) return false
  nearby.game = game
  if (room.host && room.state === 'lobby' && room.game !== game) room.choose(game, room.variant)
  beginRelay()
  renderPanel()
  return true
}

/** Where the hall's tiles for several phones lead; null while this phone can meet nobody. Online play fills it. */
export const meetingPlace = slot((): ((game: string) => unknown) | null =>
  canMeet() && !AUTO_ROOM_AI ? openRoom : null,
)

/** Cards have a tile of their own for the room; theirs is played against the computer. */
const meetFor = (id: GameId) => isRoomGame(id) && id !== 'cards' && meetingPlace()

export function install(): void {
  chooseGame.layer(inner => id => {
    const meet = meetFor(id)
    return meet ? Boolean(meet(id)) : inner(id)
  })
  // Who opens such a game from outside, and doesn't say how it is to be played, meets the others as well
  openGame.layer(inner => id => {
    const meet = !nextMatchMode && !doing.launching && meetFor(id)
    return meet ? Boolean(meet(id)) : inner(id)
  })
  tabDrawn.on((tiles, tab) => {
    if (tab !== 'vs' || !meetingPlace()) return
    const tile = h(
      'button',
      { type: 'button', cls: 'tile postcard', 'data-room-cards007': '' },
      gamePostcard('cards', `<b>${tx(CARDS)}</b>`),
    )
    tile.onclick = () => {
      sfx('pop')
      meetingPlace()?.('cards')
    }
    tiles.append(tile)
  })
}

export function ready(): void {
  // The page has begun anew while the others play
  if (canMeet() && canReconnect()) openRoom(nearby.game)
}
