/*
 * Checks that both ways a link can stop the room, a paused snapshot and a lost line, also clear
 * the direction in which each player was walking.
 */
import { expect, test } from 'vitest'
import { bombengarten } from '../../games/rooms/bomb-garden-rules'
import { room } from '../../multi/room'
import type { Transport } from '../channel'
import type { LinkOptions, MatchSnapshot } from './links'
import { RoomLink } from './room-link'

test('nobody walks on after a pause that the server or a lost line has brought', () => {
  const link = new RoomLink({} as Transport, { valid: () => true } as LinkOptions)
  const snapshot = { matchId: 'm', paused: true, roster: [] as unknown } as MatchSnapshot
  link.binding = snapshot
  // Each round sets up a fresh game in state 'playing', because the hold before it has left the
  // room 'paused'.
  for (const hold of [() => link.control(snapshot), () => link.connectionLost()]) {
    const ruleState = bombengarten.create(2, 1, 0)
    Object.assign(room, { host: true, playerId: 'host', state: 'playing', game: 'bombengarten' })
    Object.assign(room, { seats: 2, ruleState })
    for (const seat of [0, 1]) bombengarten.input(ruleState, seat, { kind: 'move', dir: 2 })
    hold()
    expect([room.state, ...ruleState.players.map(({ dir }) => dir)]).toEqual(['paused', -1, -1])
  }
})
