/*
 * Works out how a match looks from each seat and sends it there. tellMatch finds the pause reason
 * and the difficulty once for all, then builds a snapshot for every seat whose phone has joined;
 * the roster differs from phone to phone. Nothing here changes the match.
 */
import type { PlainMap } from '../../src/core/numbers'
import { MODES as DIFFICULTIES } from '../../src/multi/room-protocol'
import type { Ground } from './ground'
import type { Line } from './lines'
import type { Match, Seat } from './records'

/** The line of a seat, when it is the one that has joined. */
export function lineOf(server: Ground, { playerId, epoch }: Seat): Line | undefined {
  // A phone that has reconnected but not yet joined again has a line with another epoch, so its
  // seat still counts as absent.
  const who = server.world.players.get(playerId)
  const line = who && server.lines.of(who)
  return line && line.epoch === epoch ? line : undefined
}

/** Why the match waits, if it does. */
export function pauseOf({ status, family, seats }: Match): string {
  // The order ranks the reasons: a lost connection hides a pause by a player, and both hide a
  // missing view. A seat that never joined has no epoch and doesn't hold the match here.
  if (seats.some(({ epoch, lostAt }) => epoch && lostAt)) return 'connection'
  if (seats.some(({ paused }) => paused)) return 'player'
  return status === 'active' && family === 'ranked04' && seats.some(({ hasView }) => !hasView) ? 'view' : ''
}

/** Only its own phone learns which save a pet came from. */
function rosterRow(server: Ground, seat: Seat, isOwn: boolean): PlainMap {
  const { profileId, lineId, petId, pet, difficulty } = seat.entry
  return {
    nickname: server.world.players.get(seat.playerId)?.nickname ?? '?',
    petId,
    connected: Boolean(lineOf(server, seat)),
    hidden: seat.paused === 'background',
    pet: {
      ...pet,
      profilePetId: petId,
      ...(isOwn && { _local04: { profileId, lineId, difficulty } }),
    },
  }
}

/** Tells every phone how the match stands. */
export function tellMatch(server: Ground, match: Match): void {
  const { id: matchId, mode, variant, family, status, seats, state } = match
  const pauseReason = pauseOf(match)
  // The highest place in the list counts for all: seats at places 0 and 2 play at place 2.
  const hardest = Math.max(...seats.map(({ entry }) => (DIFFICULTIES as string[]).indexOf(entry.difficulty)))
  for (const [seat, own] of seats.entries()) {
    const line = lineOf(server, own)
    line?.tell({
      type: 'snapshot',
      matchId,
      connectionEpoch: line.epoch,
      ruleVersion: server.ruleVersion,
      execution: family === 'ranked04' ? 'ranked-arena-04-v1' : 'handset-relay-v1',
      status,
      ready: own.ready,
      seat,
      mode,
      variant,
      difficulty: DIFFICULTIES[hardest],
      paused: pauseReason !== '',
      pauseReason,
      awaitingView: pauseReason === 'view',
      roster: seats.map(one => rosterRow(server, one, one === own)),
      state: structuredClone(state),
    })
  }
}
