import { randomHex, uuid } from '../../src/core/ids'
import { normalizeNickname } from '../../src/state/nickname'
import { account, type Room, refuse, text } from './routes'
import type { GameServer } from './server'

/** Whom others meet. One account may have several, one for each profile on a phone. */
export interface Player {
  id: string
  accountId: string
  publicId: string
  nickname: string
  /** Which phone's which profile it was made for. */
  binding: string
}

const MOST_PLAYERS = 12

const shown = ({ id, publicId, nickname }: Player) => ({ id, public_id: publicId, nickname })

const playersOf = ({ world }: GameServer, accountId: string) =>
  [...world.players.values()].filter(one => one.accountId === accountId)

/** The player behind an ID that somebody typed. */
export function playerById({ world }: GameServer, publicId: unknown): Player {
  if (!/^P[0-9A-F]{24}$/.test(text(publicId, 25, 'PLAYER_ID_INVALID'))) refuse('PLAYER_ID_INVALID')
  return [...world.players.values()].find(one => one.publicId === publicId) ?? refuse('NOT_FOUND', 404)
}

export const players: Room = {
  'GET /v1/players': account(({ server, account: { id } }) => ({
    players: playersOf(server, id).map(shown),
  })),
  // Asked again after a lost answer, it gives the same player: nobody gets two by one press
  'POST /v1/players/bind': account(({ server, account: { id: accountId }, body }) => {
    const binding = text(body.profileBinding, 200) || refuse('BINDING_REQUIRED')
    const nickname = normalizeNickname(body.nickname) || refuse('NICKNAME_INVALID')
    const mine = playersOf(server, accountId)
    const before = mine.find(one => one.binding === binding)
    if (!before && mine.length >= MOST_PLAYERS) refuse('PLAYER_LIMIT', 409)
    const player = before ?? { id: uuid(), accountId, binding, publicId: '', nickname }
    player.publicId ||= `P${randomHex(12).toUpperCase()}`
    player.nickname = nickname
    server.world.players.set(player.id, player)
    return { player: shown(player) }
  }),
  'POST /v1/session/player': account(({ server, account: { id }, session, body }) => {
    const player = server.world.players.get(text(body.playerId, 36))
    if (player?.accountId !== id) return refuse('NOT_FOUND', 404)
    session.playerId = player.id
    return { player: shown(player) }
  }),
}
