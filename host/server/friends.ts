/*
 * Lists a player's relations and changes them by request, acceptance, removal or block. A relation
 * is stored once on each side, and join and part keep the two entries in step, except that a block
 * stands on the blocker's side alone. After each action that isn't refused, both players are
 * notified.
 */
import { own } from '../../src/core/numbers'
import type { Ground } from './ground'
import { keepsApart, playerById, relation, relationsOf } from './look-up'
import type { Player, Relation } from './records'
import { refuse } from './refusal'
import { type Playing, player, type Room } from './routes'

const MOST_RELATIONS = 100

/**
 * A pending relation is outgoing for the asker and incoming for the other; an accepted one is
 * outgoing for neither.
 */
function join(server: Ground, me: Player, other: Player, state: Relation['state']): void {
  relationsOf(server, me).set(other.id, { state, outgoing: state === 'pending' })
  relationsOf(server, other).set(me.id, { state, outgoing: false })
}

function part(server: Ground, me: Player, other: Player): void {
  relationsOf(server, me).delete(other.id)
  // The other one's block outlasts whatever this player does.
  if (relation(server, other, me)?.state !== 'blocked') relationsOf(server, other).delete(me.id)
}

/** Each can be asked for again without harm, since an answer may have been lost. */
const ACTIONS: Record<string, (server: Ground, me: Player, other: Player) => void> = {
  request(server, me, other) {
    const before = relation(server, me, other)
    // Whoever is blocked can't tell that from an ID that doesn't exist
    if (keepsApart(server, me, other)) refuse('NOT_FOUND', 404)
    if (before?.state === 'accepted' || before?.outgoing) return
    // What is left here is a pending request from the other side, so asking back accepts it.
    if (before) return join(server, me, other, 'accepted')
    const full = [me, other].some(one => relationsOf(server, one).size >= MOST_RELATIONS)
    if (full) refuse('FRIEND_LIMIT', 409)
    join(server, me, other, 'pending')
  },
  accept(server, me, other) {
    const before = relation(server, me, other)
    if (before?.state === 'accepted') return
    // Nobody can accept their own request: for the asker the pending entry is outgoing.
    if (before?.state !== 'pending' || before.outgoing) refuse('NO_REQUEST', 409)
    join(server, me, other, 'accepted')
  },
  remove(server, me, other) {
    if (relation(server, me, other)?.state !== 'blocked') part(server, me, other)
  },
  block(server, me, other) {
    // This must come before the block is set, since part deletes this player's own entry.
    part(server, me, other)
    relationsOf(server, me).set(other.id, { state: 'blocked', outgoing: false })
  },
  unblock(server, me, other) {
    if (relation(server, me, other)?.state === 'blocked') relationsOf(server, me).delete(other.id)
  },
}

const list = ({ server, me }: Playing) => ({
  relations: [...relationsOf(server, me)].flatMap(([id, { state, outgoing }]) => {
    const other = server.world.players.get(id)
    if (!other) return []
    const presence = state === 'accepted' ? server.lines.presence(other) : 'offline'
    return [{ public_id: other.publicId, nickname: other.nickname, state, outgoing, presence }]
  }),
})

export const friends: Room = {
  'GET /v1/social/friends': player(list),
  'GET /v1/online/friends': player(list),
  'POST /v1/online/friends': player(({ server, me, body }) => {
    // Counted before the action is checked, so refused attempts use up the 30 a minute too.
    server.pace(`friends ${me.id}`, 30, 60_000)
    const act = own(ACTIONS, body.action) ?? refuse('REQUEST_INVALID')
    const other = playerById(server, body.publicId)
    if (other === me) refuse('REQUEST_INVALID')
    act(server, me, other)
    server.lines.notice([me, other])
    return { updated: true }
  }),
}
