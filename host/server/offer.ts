import { COOP, LINKED } from '../../src/multi/live/types'
import { GAMES as ROOM_GAMES } from '../../src/multi/room-protocol'
import { account, type Room } from './routes'

/** What can be played online: the games for a whole room, and those for two phones. */
export const MODES: string[] = [...new Set([...ROOM_GAMES, ...LINKED])]

/** What whoever wants to play anything may get. */
export const QUICK_PLAY = {
  versus: ['c4', 'cards', 'petpong', 'race', 'fangduell'],
  coop: [...COOP] as string[],
}

/** The games for a whole room take more than two. */
export const isRoomGame = (mode: string): boolean => (ROOM_GAMES as readonly string[]).includes(mode)

export const offer: Room = {
  'GET /v1/online/config': account(({ server: { ruleVersion } }) => ({
    protocol: 1,
    ruleVersion,
    modes: MODES,
    quickPlay: QUICK_PLAY,
  })),
}
