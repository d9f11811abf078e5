/*
 * Carries invitations to a match from sending to answer, expiry and removal, for pairs and groups
 * alike. invite checks everybody and stores a pending invitation; answers change a guest's wish or
 * declined flag, and begin then decides whether the match opens. tickInvitations does the same for
 * invitations that have waited too long, and later deletes them. Everyone involved is notified of
 * changes made by inviting, answering or expiry.
 */
import { uuid } from '../../src/core/ids'
import { own } from '../../src/core/numbers'
import type { Ground } from './ground'
import { areFriends, keepsApart, matchOf, playerById } from './look-up'
import { readWish, shownWish } from './match-options'
import { openMatch } from './matches'
import type { Invitation, Player } from './records'
import { refuse } from './refusal'
import { type Playing, player, type Room } from './routes'

const LIVES = 60_000
/**
 * Counted from creation like LIVES, whatever the state, so an invitation leaves the lists about
 * ten minutes after it was sent.
 */
const LISTED = 600_000

const playerOf = ({ world }: Ground, id: string): Player =>
  world.players.get(id) ?? refuse('PLAYER_UNAVAILABLE', 404)

const involved = (server: Ground, { from, guests }: Invitation): Player[] =>
  [from, ...guests.map(({ playerId }) => playerId)].flatMap(id => server.world.players.get(id) ?? [])

/** Who can be asked now; a stranger's comings and goings stay their own. */
function refuseAway(server: Ground, me: Player, other: Player): void {
  if (me === other) refuse('SELF_MATCH')
  // Comes before the checks on presence and matches, so a blocked player gets the same answer as
  // for an unknown ID.
  if (keepsApart(server, me, other)) refuse('NOT_FOUND', 404)
  const isFriend = areFriends(server, me, other)
  // A friend may learn that the other one is offline; a stranger only hears that the player is
  // unavailable.
  if (!server.lines.of(other)) refuse(isFriend ? 'FRIEND_OFFLINE' : 'PLAYER_UNAVAILABLE', 409)
  if (matchOf(server, other)) refuse('PLAYER_BUSY', 409)
}

function invite(ask: Playing, kind: Invitation['kind'], publicIds: unknown[]): Invitation {
  const { server, me, body } = ask
  server.pace(`invitations ${me.id}`, 10, 60_000, 'INVITATION_LIMIT')
  if (matchOf(server, me)) refuse('PLAYER_BUSY', 409)
  const wish = readWish(server, body.options)
  const guests = [...new Set(publicIds)].map(id => playerById(server, id))
  // The inviter counts as a player: two guests need a wish for three.
  if (wish.players !== guests.length + 1) refuse('PLAYER_COUNT')
  // All guests are checked before anything is stored, so one refusal leaves no invitation behind.
  for (const other of guests) {
    refuseAway(server, me, other)
    if (kind === 'group' && !areFriends(server, me, other)) refuse('FRIEND_UNAVAILABLE', 403)
  }
  const invitation: Invitation = {
    id: uuid(),
    kind,
    from: me.id,
    wish,
    guests: guests.map(({ id }) => ({ playerId: id, wish: null, declined: false })),
    state: 'pending',
    createdAt: server.now(),
    matchId: null,
  }
  server.world.invitations.set(invitation.id, invitation)
  server.lines.notice(involved(server, invitation))
  return invitation
}

/** Begins as soon as nobody is missing who may still come. */
function begin(server: Ground, invitation: Invitation, isLate = false): void {
  const { from, wish, guests } = invitation
  // A wish marks a guest who has accepted. It counts even if the guest had declined before, as the
  // declined flag isn't reset.
  const coming = guests.flatMap(({ playerId, wish }) => (wish ? [{ playerId, wish }] : []))
  const isOpen = guests.some(one => !one.wish && !one.declined)
  // With one guest accepted, one declined and one silent, this waits; once the time is up, isLate
  // lets the match open with the inviter and the one who accepted.
  if (invitation.state !== 'pending' || (isOpen && !isLate)) return
  if (!coming.length) {
    invitation.state = isLate ? 'expired' : 'declined'
    return
  }
  const who = [{ playerId: from, wish }, ...coming].map(({ playerId, wish }) => ({
    player: playerOf(server, playerId),
    wish,
  }))
  invitation.state = 'accepted'
  invitation.matchId = openMatch(server, wish.mode, who).id
}

const ANSWERS: Record<string, (ask: Playing, invitation: Invitation) => void> = {
  accept({ server, me, body }, invitation) {
    const guest = invitation.guests.find(({ playerId }) => playerId === me.id) ?? refuse('NOT_RECIPIENT', 403)
    // A repeated accept gets the current state and matchId again; without this, a retry after the
    // match has opened would be refused as expired.
    if (guest.wish && invitation.state !== 'expired') return
    if (invitation.state !== 'pending') refuse('CHALLENGE_EXPIRED', 409)
    if ([me, playerOf(server, invitation.from)].some(one => matchOf(server, one))) refuse('PLAYER_BUSY', 409)
    const wish = readWish(server, body.options)
    // A guest brings options of their own, but mode and ranked must equal the inviter's.
    if (wish.mode !== invitation.wish.mode || wish.ranked !== invitation.wish.ranked)
      refuse('OPTIONS_INVALID')
    // Must be set before begin, which reads the wishes to see who is coming.
    guest.wish = wish
    begin(server, invitation)
  },
  decline({ server, me }, invitation) {
    const guest = invitation.guests.find(({ playerId }) => playerId === me.id) ?? refuse('NOT_RECIPIENT', 403)
    if (invitation.state !== 'pending') return
    guest.declined = true
    // Takes back an earlier acceptance, possible while the invitation is still pending.
    guest.wish = null
    begin(server, invitation)
  },
  cancel({ me }, invitation) {
    if (invitation.from !== me.id) refuse('NOT_RECIPIENT', 403)
    if (invitation.state === 'pending') invitation.state = 'cancelled'
  },
}

const answer = (kind: Invitation['kind']) => (ask: Playing) => {
  const { server, me, ids, body } = ask
  const invitation = server.world.invitations.get(ids[0])
  // An invitation of the other kind, or one between other people, is answered like one that
  // doesn't exist.
  if (invitation?.kind !== kind || !involved(server, invitation).includes(me)) return refuse('NOT_FOUND', 404)
  const act = own(ANSWERS, body.action) ?? refuse('REQUEST_INVALID')
  act(ask, invitation)
  server.lines.notice(involved(server, invitation))
  // Read after the action, which changes this same object, so the last guest to accept learns the
  // matchId right away.
  return { state: invitation.state, matchId: invitation.matchId }
}

export function tickInvitations(server: Ground): void {
  for (const invitation of server.world.invitations.values()) {
    const age = server.now() - invitation.createdAt
    if (invitation.state === 'pending' && age >= LIVES) {
      // At 60 seconds silent guests stop counting: the match opens with those who accepted, or the
      // invitation expires if there are none.
      begin(server, invitation, true)
      server.lines.notice(involved(server, invitation))
    }
    if (age > LISTED) server.world.invitations.delete(invitation.id)
  }
}

const mine = ({ server, me }: Playing) =>
  [...server.world.invitations.values()].filter(one => involved(server, one).includes(me)).reverse()

const list = (kind: Invitation['kind']) => (ask: Playing) =>
  mine(ask)
    .filter(one => one.kind === kind)
    .map(({ id, from, wish, guests, state, matchId }) => {
      const { server, me } = ask
      const outgoing = from === me.id
      // For an outgoing group this is just the first guest, and the nickname is left out below;
      // the participants list names them all.
      const other = playerOf(server, outgoing ? guests[0].playerId : from)
      return {
        id,
        options: shownWish(server, wish),
        state,
        outgoing,
        ...((kind === 'pair' || !outgoing) && { nickname: other.nickname }),
        ...(kind === 'group' && {
          participants: guests.map(({ playerId, wish }) => {
            const { publicId, nickname } = playerOf(server, playerId)
            return { publicId, nickname, accepted: wish !== null }
          }),
        }),
        match_id: matchId,
        match_status: server.world.matches.get(matchId ?? '')?.status ?? null,
      }
    })

/** What the phone keeps in sight without looking into a list. */
export const openInvitations = (ask: Playing) =>
  mine(ask)
    .filter(({ state }) => state === 'pending' || state === 'accepted')
    .map(({ id, kind, from, wish, guests, state, matchId }) => {
      const { server, me } = ask
      // The inviter isn't among the guests, so accepted is false on their side, even once the
      // match has opened.
      const outgoing = from === me.id
      return {
        id,
        kind,
        state,
        outgoing,
        nickname: playerOf(server, outgoing ? guests[0].playerId : from).nickname,
        options: shownWish(server, wish),
        matchId,
        accepted: guests.some(one => one.playerId === me.id && one.wish !== null),
      }
    })

export const invitations: Room = {
  'GET /v1/online/challenges': player(ask => ({ challenges: list('pair')(ask) })),
  'POST /v1/online/challenges': player(ask => ({ id: invite(ask, 'pair', [ask.body.publicId]).id })),
  'POST /v1/online/challenges/*': player(answer('pair')),
  'GET /v1/social/invitations': player(ask => ({ invitations: list('group')(ask) })),
  'POST /v1/social/invitations': player(ask => {
    const { publicIds } = ask.body
    // The refusal is raised while the arguments are worked out, so a malformed list never reaches
    // the pace in invite.
    const isGroup = Array.isArray(publicIds) && publicIds.length >= 2 && publicIds.length <= 3
    return { id: invite(ask, 'group', isGroup ? publicIds : refuse('PLAYER_COUNT')).id }
  }),
  'POST /v1/social/invitations/*': player(answer('group')),
}
