import type { Kept, Match, Player, Relation } from './records'
import { refuse, text } from './refusal'

// What many rooms ask of the world.

export const relationsOf = ({ world }: Kept, { id }: Player): Map<string, Relation> => {
  if (!world.relations.has(id)) world.relations.set(id, new Map())
  return world.relations.get(id)!
}

export const relation = (server: Kept, me: Player, other: Player) => relationsOf(server, me).get(other.id)

export const areFriends = (server: Kept, me: Player, other: Player) =>
  relation(server, me, other)?.state === 'accepted'

/** Whether one of both wants nothing to do with the other. */
export const keepsApart = (server: Kept, me: Player, other: Player) =>
  [relation(server, me, other), relation(server, other, me)].some(one => one?.state === 'blocked')

/** Everybody who is told when this player comes, goes or plays. */
export const friendsOf = (server: Kept, me: Player): Player[] =>
  [...relationsOf(server, me)]
    .filter(([, { state }]) => state === 'accepted')
    .flatMap(([id]) => server.world.players.get(id) ?? [])

export const isOver = ({ status }: Match) => status === 'ended' || status === 'aborted'

/** The match that a player is in. */
export const matchOf = ({ world }: Kept, { id }: Player): Match | undefined =>
  [...world.matches.values()].find(match => !isOver(match) && match.seats.some(one => one.playerId === id))

export function isMaintained(server: Kept): boolean {
  const { startsAt = 0, endsAt = 0 } = server.world.maintenance ?? {}
  return server.now() >= startsAt && server.now() < endsAt
}

/** The player behind an ID that somebody typed. */
export function playerById({ world }: Kept, publicId: unknown): Player {
  if (!/^P[0-9A-F]{24}$/.test(text(publicId, 25, 'PLAYER_ID_INVALID'))) refuse('PLAYER_ID_INVALID')
  return [...world.players.values()].find(one => one.publicId === publicId) ?? refuse('NOT_FOUND', 404)
}
