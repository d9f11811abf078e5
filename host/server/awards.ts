/*
 * Turns an agreed match result into one stored proof per seat and lets phones fetch and
 * acknowledge them. A proof stays in world.proofs until its player acknowledges it; then it is
 * removed and its key goes to world.paid, so that a repeated acknowledgement still succeeds.
 */
import { uuid } from '../../src/core/ids'
import type { Agreed } from './agreement'
import type { Ground } from './ground'
import type { Match } from './records'
import { refuse } from './refusal'
import { player, type Room } from './routes'

const MOST_LISTED = 64
const MOST_REMEMBERED = 1000
const NOBODY = '__petless__'

/** Makes out a proof for every seat; which coins it is worth, the phone's own rules say. */
export function award({ world }: Ground, match: Match, agreed: Agreed): void {
  for (const [seat, { playerId, entry }] of match.seats.entries()) {
    const { lineId, petId, difficulty } = entry
    // In the legacy family each seat's proof carries the same proposal; otherwise a seat gets the
    // result filed under its own number.
    world.proofs.push({
      schema: 1,
      rewardId: uuid(),
      matchId: match.id,
      playerId,
      lineId,
      family: agreed.family,
      mode: match.mode,
      petId: petId === NOBODY ? null : petId,
      seat,
      difficulty,
      original: agreed.family === 'legacy' ? agreed.proposal : agreed.results[seat],
    })
  }
}

/**
 * The list shows the first 64 proofs of this player and line, in the order they were made; later
 * ones move up as earlier ones are acknowledged.
 */
export const awards: Room = {
  'GET /v1/local04/awards/*': player(({ server: { world }, me, ids: [line] }) => ({
    awards: world.proofs
      .filter(({ playerId, lineId }) => playerId === me.id && lineId === line)
      .slice(0, MOST_LISTED),
  })),
  // Asked again after a lost answer, it confirms the same reward again
  'POST /v1/local04/awards/*/ack': player(({ server: { world }, me, ids: [rewardId], body }) => {
    const at = world.proofs.findIndex(
      one => one.rewardId === rewardId && one.playerId === me.id && one.lineId === body.lineId,
    )
    const key = `${me.id} ${rewardId}`
    // Refused only if the reward is neither open nor remembered as paid for this player.
    if (at < 0 && !world.paid.includes(key)) refuse('AWARD_NOT_FOUND', 404)
    if (at >= 0) {
      world.proofs.splice(at, 1)
      world.paid.push(key)
      // At 1001 keys the oldest is forgotten, and repeating that acknowledgement then ends in a
      // 404.
      world.paid.splice(0, world.paid.length - MOST_REMEMBERED)
    }
    return { acknowledged: true, rewardId }
  }),
}
