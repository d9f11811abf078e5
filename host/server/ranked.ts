import { isPlainMap, type PlainMap } from '../../src/core/numbers'
import { ArenaRules011, type OnlineArenaMatch } from '../../src/games/combat/online-rules'
import { envelopeHash } from '../../src/multi/live/session'
import type { Match, Proposal } from './records'
import { refuse } from './refusal'

/** The server runs the very rules that phones run, and writes down every number that it draws. */
type Fight = OnlineArenaMatch & { relay: { family: 'ranked04' }; lastEvent?: PlainMap }

const plain = <T>(value: T): T => JSON.parse(JSON.stringify(value))

const draw = () => crypto.getRandomValues(new Uint32Array(1))[0] / 2 ** 32

export function newFight([a, b]: PlainMap[]): PlainMap {
  const state = ArenaRules011.createMatch(a, b)
  const looks = (pet: PlainMap) => {
    const { name, stage, acc, gold } = pet.appearance as PlainMap
    return { name, stage, acc, gold }
  }
  Object.assign(state.A, looks(a))
  Object.assign(state.B, looks(b))
  return plain({ ...state, relay: { family: 'ranked04' } }) as unknown as PlainMap
}

/** One move of a seat: the next state, with everything that a phone needs to play it again. */
export function playMove(given: PlainMap, seat: number, action: unknown): PlainMap {
  const { lastEvent: _before, ...before } = given as unknown as Fight
  const { revision, move } = isPlainMap(action) ? action : refuse('INPUT_INVALID')
  const randomTape: { site: string; value: number }[] = []
  const command = { revision, move } as { revision: number; move: string }
  const played = ArenaRules011.applyCommand(before, seat === 0 ? 'A' : 'B', command, (site = '') => {
    const value = draw()
    randomTape.push({ site, value })
    return value
  })
  if (!played.ok) return refuse(played.code)
  return plain({
    ...played.state,
    lastEvent: { revision: played.state.revision, move, before, randomTape },
  }) as unknown as PlainMap
}

/** How the fight ended, in the form of all matches between two phones. */
export function endOfFight({ id, seats, state }: Match): Proposal | null {
  const { stage, winner, actions } = state as unknown as Fight
  if (stage !== 'over') return null
  const result = {
    protocol: 1,
    game: 'arena',
    matchId: id,
    mode: seats[0].entry.difficulty,
    winner: winner ? (winner === 'A' ? 0 : 1) : null,
    coop: false,
    success: null,
    score: actions,
    scores: seats.map(() => actions),
  }
  return { ...result, resultHash: envelopeHash(result) }
}
