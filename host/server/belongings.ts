/*
 * Exports what an account holds, or deletes it, in both cases only after the password was given
 * again. Both start from the account's players, since messages, relations, invitations and cloud
 * copies hang on player ids and not on the account.
 */
import { askPassword } from './accounts'
import { copiesOf } from './cloud'
import type { Player } from './records'
import { account, type Room, type SignedIn } from './routes'

/** What belongs to an account: it can be taken along, and it can be given up. */
const playersOf = ({ server: { world }, account: { id } }: SignedIn): Player[] =>
  [...world.players.values()].filter(one => one.accountId === id)

export const belongings: Room = {
  'POST /v1/account/export': account(ask => {
    askPassword(ask)
    const { server, account } = ask
    const players = playersOf(ask)
    // Of each conversation only messages sent by these players are included, not the replies.
    // Cloud copies appear as paths to fetch one by one, so the export does not carry their full
    // text.
    return {
      account: { email: account.email, createdAt: account.createdAt },
      players: players.map(({ publicId, nickname }) => ({ publicId, nickname })),
      messages: [...server.world.conversations.values()].flatMap(({ messages }) =>
        messages
          .filter(({ from }) => players.some(({ id }) => id === from))
          .map(({ body, at }) => ({ body, at })),
      ),
      cloud: players.flatMap(({ id }) =>
        copiesOf(server, id).map(({ lineId, revision, createdAt, hash }) => ({
          downloadPath: `/v1/account/cloud/${id}/${lineId}/${revision}`,
          createdAt,
          hash,
        })),
      ),
    }
  }),
  'POST /v1/account/deletion-request': account(ask => {
    askPassword(ask)
    const { world } = ask.server
    // The ids are collected before the players are deleted, because the steps below still need
    // them.
    const ids = playersOf(ask).map(({ id }) => id)
    ask.server.endSessions(one => one.accountId === ask.account.id)
    // Other players' relations point at these ids too, so they are cleared there before the
    // players' own entries go.
    for (const relations of world.relations.values()) for (const id of ids) relations.delete(id)
    for (const id of ids) {
      world.players.delete(id)
      world.relations.delete(id)
    }
    // Deleting from a map while looping over it is allowed in JavaScript. A conversation goes as a
    // whole, for the other side as well.
    for (const [id, { between }] of world.conversations)
      if (between.some(one => ids.includes(one))) world.conversations.delete(id)
    // One of these players as sender or as guest is enough to remove the whole invitation.
    for (const [id, { from, guests }] of world.invitations)
      if ([from, ...guests.map(({ playerId }) => playerId)].some(one => ids.includes(one)))
        world.invitations.delete(id)
    world.copies = world.copies.filter(({ playerId }) => !ids.includes(playerId))
    world.accounts.delete(ask.account.id)
    return { accepted: true }
  }),
}
