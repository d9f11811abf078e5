/*
 * Keeps the players of an account: lists them, binds one to a profile on a phone, and chooses
 * which one a session plays as. The binding tells whether a player exists already, so binding has
 * to come before choosing.
 */
import { randomHex, uuid } from '../../src/core/ids'
import { normalizeNickname } from '../../src/state/nickname'
import type { Ground } from './ground'
import type { Player } from './records'
import { refuse, text } from './refusal'
import { account, type Room } from './routes'

const MOST_PLAYERS = 12

const shown = ({ id, publicId, nickname }: Player) => ({ id, public_id: publicId, nickname })

const playersOf = ({ world }: Ground, accountId: string) =>
  [...world.players.values()].filter(one => one.accountId === accountId)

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
    // The limit holds only for new players; an account with twelve can still bind the ones it has.
    if (!before && mine.length >= MOST_PLAYERS) refuse('PLAYER_LIMIT', 409)
    const player = before ?? { id: uuid(), accountId, binding, publicId: '', nickname }
    // Given once and then kept, while the nickname is overwritten each time, so binding again also
    // renames.
    player.publicId ||= `P${randomHex(12).toUpperCase()}`
    player.nickname = nickname
    server.world.players.set(player.id, player)
    return { player: shown(player) }
  }),
  'POST /v1/session/player': account(({ server, account: { id }, session, body }) => {
    const player = server.world.players.get(text(body.playerId, 36))
    // A player of another account is answered like one that doesn't exist.
    if (player?.accountId !== id) return refuse('NOT_FOUND', 404)
    session.playerId = player.id
    return { player: shown(player) }
  }),
}
