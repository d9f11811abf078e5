/**
 * Writes down one match of each game, for the test that replays them. Run it with `npx tsx scripts/record-matches.ts`
 * only after a wanted change of the rules: phones with the old rules get other matches from then on.
 */
import { writeFileSync } from 'node:fs'
import type { Kernel, RoomState } from '../src/games/rooms/kernel'
import { ZibboRules007 as rules } from '../src/games/rooms/room-rules'
import { computer, PLAYERS, playCards, playSkill, playSnake } from './match-players'

type GameId = 'petpong' | 'bombengarten' | 'pfotenflitz' | 'pfotenschlange' | 'cards'

/** One line of JSON: how the match was made, what was done before which tick, and how it ended for every seat. */
function record(id: GameId, play: () => void): string {
  const kernel = rules[id] as unknown as Kernel<RoomState>
  const { create, input, tick } = kernel
  const actions: unknown[] = []
  let made: Parameters<typeof create> = [0, 0]
  let state!: RoomState
  let ticks = 0
  let dt = 0
  Object.assign(kernel, {
    create: (...given: typeof made) => {
      made = given
      state = create(...given)
      return state
    },
    input: (s: RoomState, seat: number, action: unknown) => {
      const accepted = input(s, seat, action)
      if (accepted) actions.push([ticks, seat, action])
      return accepted
    },
    tick: (s: RoomState, seconds: number) => {
      ticks++
      dt = seconds
      tick(s, seconds)
    },
  })
  play()
  Object.assign(kernel, { create, input, tick })
  const end = Array.from({ length: made[0] }, (_, seat) => kernel.project(state, seat))
  return JSON.stringify({ id, made, dt, ticks, actions, end })
}

const skill = (id: 'petpong' | 'bombengarten' | 'pfotenflitz', seed: number) =>
  record(id, () => playSkill(id, seed, 'easy', PLAYERS.itself(id, seed, 'easy')))

const matches = [
  skill('petpong', 4),
  skill('bombengarten', 1),
  skill('pfotenflitz', 2),
  record('pfotenschlange', () => playSnake(1)),
  ...[2, 3, 4].map(seats => record('cards', () => playCards(seats, Array(seats).fill(computer('standard'))))),
]
writeFileSync('src/games/recorded-matches.jsonl', `${matches.join('\n')}\n`)
