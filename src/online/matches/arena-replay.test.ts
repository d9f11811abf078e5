/*
 * Plays single arena moves while writing down each random draw, then checks that replaying the
 * record comes to the same state and that a bent record is refused. The helper told makes the
 * record: the state after the move, with the state before it and the tape inside lastEvent, as
 * replayMove takes it. The cases then compare which draws a move asks for, or change one thing and
 * expect the code that names it.
 */
import { expect, test } from 'vitest'
import { mulberry32 } from '../../core/seeded'
import { ArenaRules011 as rules } from '../../games/combat/online-rules'
import { replayMove, Tape, type TapeRow } from './arena-replay'

const pet = (species: string) => ({ species, klv: 9, bondLvl: 4, tal: { atk: 3, def: 3, spd: 3 } })

interface Fighter {
  fokus: number
  hp: number
  max: number
  cd: Record<string, number>
}

/** What the server tells after a move, as it comes over the line. */
function told(move: string, random: () => number, change: { A?: Partial<Fighter>; actions?: number } = {}) {
  // The last character of a move is its number, so "zahni3" is played by a "zahni". "sammeln"
  // carries no number and would lose a letter, so "mopsi" plays it.
  const before = rules.createMatch(pet(move === 'sammeln' ? 'mopsi' : move.slice(0, -1)), pet('mopsi'))
  Object.assign(before.A, change.A)
  before.actions = change.actions ?? 0
  const randomTape: TapeRow[] = []
  const result = rules.applyCommand(before, 'A', { revision: 0, move }, (site = '') => {
    // The row is written in the order of the draws, which is the order a Tape insists on.
    randomTape.push({ site, value: random() })
    return randomTape[randomTape.length - 1].value
  })
  if (!result.ok) throw new Error(result.code)
  const { state } = result
  // Going through JSON cuts all ties between the states, so bending the state after the move
  // leaves the one before it alone.
  return JSON.parse(JSON.stringify({ ...state, lastEvent: { revision: 1, move, before, randomTape } }))
}

const sites = (after: ReturnType<typeof told>) =>
  after.lastEvent.randomTape.map(({ site }: TapeRow) => site.replace('arena.', '')).join(' ')

test.each([
  ['sammeln', {}, ''],
  ['mopsi1', {}, 'heal'],
  ['zahni1', {}, 'accuracy critical variance'],
  ['zahni3', {}, 'accuracy critical variance critical variance'],
  ['zahni3', { fokus: 3 }, 'variance variance'],
  ['boo1', {}, 'accuracy critical variance charm'],
])('%s of a fighter %j draws "%s", and comes out the same again', (move, A, drawn) => {
  const after = told(move, () => 0.5, { A })
  expect(sites(after)).toBe(drawn)
  expect(() => replayMove(after)).not.toThrow()
})

test('a miss draws once, and equal fighters at the end of the time once more', () => {
  // With 0.99 the accuracy draw fails, and critical and variance aren't asked for at all.
  expect(sites(told('zahni1', () => 0.99))).toBe('accuracy')
  const after = told('mopsi1', () => 0.4, { actions: 29 })
  expect([sites(after), after.winner]).toEqual(['heal quota', 'A'])
  expect(() => replayMove(after)).not.toThrow()
})

// A popped row leaves a draw without a number, a reversed tape offers the wrong site, and 1 lies
// just outside the range from 0 up to but not including 1. The row pushed twice is left over at
// the end.
test.each<[code: string, bend: (after: ReturnType<typeof told>) => void]>([
  ['RANKED_RANDOM_TAPE', ({ lastEvent }) => lastEvent.randomTape.pop()],
  ['RANKED_RANDOM_TAPE', ({ lastEvent }) => lastEvent.randomTape.reverse()],
  ['RANKED_RANDOM_TAPE', ({ lastEvent }) => Object.assign(lastEvent.randomTape[0], { value: 1 })],
  ['RANKED_RANDOM_REMAINDER', ({ lastEvent }) => lastEvent.randomTape.push(lastEvent.randomTape[0])],
  ['RANKED_REPLAY_MISMATCH', ({ B }) => B.hp--],
  ['RANKED_REPLAY_MISMATCH', ({ A }) => Object.assign(A.cd, { zahni1: 1 })],
  ['RANKED_FINAL_STATE', after => Object.assign(after, { winner: 'A' })],
  ['RANKED_EVENT', ({ lastEvent }) => Object.assign(lastEvent, { move: 'boo1' })],
])('%s: a bent move is not shown', (code, bend) => {
  const after = told('zahni1', mulberry32(3))
  // The untouched record has to pass first, so that the later failure can only come from the bend.
  expect(() => replayMove(after)).not.toThrow()
  bend(after)
  expect(() => replayMove(after)).toThrow(code)
})

test('a tape gives its numbers only for what they were drawn for', () => {
  const tape = new Tape([{ site: 'a', value: 0.1 }])
  // A refused draw doesn't move the tape on, which is why "a" can still be drawn below.
  expect(() => tape.draw('b')).toThrow('RANKED_RANDOM_TAPE')
  expect([tape.isUsedUp, tape.draw('a'), tape.isUsedUp]).toEqual([false, 0.1, true])
})
