/*
 * Plays single rounds and two-phone matches against a prepared state and compares the coins paid
 * with fixed amounts. Cases start from begin, which prepares the shared S and sets the clock; only
 * the last match goes on from the state before it, to show that totals add up.
 */
import { expect, test, vi } from 'vitest'
import { family, NOON } from '../../care/rules/test-family'
import { S } from '../../state/game-state'
import { type MatchResult, payMatch, payRound, type Round } from './matches'

/**
 * Months count from 0, so 6 is July.
 */
const JULY = new Date(2026, 6, 4, 12).getTime()

/** A game in which rounds have been played today. */
function begin(time = NOON, gamePaid = 0, gameRuns = {}) {
  family('standard', { species: 'mopsi', joy: 50, bond: 0 })
  vi.setSystemTime(time)
  // The date must name the same day as the clock: the amount and the runs given here stand for
  // today.
  S.economy003 = { gameDate: time === NOON ? '2026-05-12' : '2026-07-04', gamePaid, gameRuns }
  return S
}

const round = (id: Round['id'], score: number, more: Partial<Round> = {}): Round => ({
  id,
  score,
  outcome: 'score',
  difficulty: 'standard',
  ...more,
})
const pong = (outcome: Round['outcome']) => round('petpong', 10, { difficulty: 'hard', outcome })
const gold = round('pfotenschlange', 30, { data: { goldCount: 4 } })

test.each<[string, Round, number, ...Parameters<typeof begin>]>([
  ['a win', pong('win'), 7],
  ['a loss', pong('loss'), 1],
  ['a draw', pong('draw'), 7],
  ['a game without the pet', round('cards', 20), 10],
  ['its fourth round', round('cards', 20), 6, NOON, 30, { cards: 3 }],
  ['its eighth round', round('cards', 20), 3, NOON, 60, { cards: 7 }],
  ['gold on the way', gold, 39],
  ['the rest of the day', gold, 10, NOON, 440],
  ['a perfect round in summer', round('fruit', 50), 26, JULY],
  ['a perfect round without points', round('memory', 0, { data: { perfect: true } }), 6],
  ['a round of which nothing is known', round('gluehwuermchentakt', 0), 0],
])('%s pays what it should', (_, facts, coins, ...day) => {
  const state = begin(...day)
  expect(payRound(state, facts, Date.now()).coins).toBe(coins)
  // Both totals equal the pay itself, so the prepared state has to start without coins.
  expect([state.coins, state.stats.coinsEarned]).toEqual([coins, coins])
})

test('a match on two phones pays its player, at the difficulty that was played', () => {
  const result: MatchResult = { game: 'c4', mode: 'standard', winner: 0, scores: [9, 8] }
  const pay = (more: Partial<MatchResult>, seat = 0) => payMatch(begin(), { ...result, ...more }, seat, NOON)
  expect([pay({}), pay({}, 1), pay({ winner: null }), pay({ coop: true })]).toEqual([8, 1, 6, 8])
  // No begin from here on: S still holds the coop match, so 8 + 1 make 9 paid in two runs. Seat 1
  // scored 8, and the best stays at 9 under standard although S.mode is now easy.
  S.mode = 'easy'
  payMatch(S, result, 1, NOON)
  expect(S).toMatchObject({
    best: { c4: { standard: 9 } },
    stats: { games: 2 },
    economy003: { gamePaid: 9, gameRuns: { c4: 2 } },
  })
  expect(S.pets[0].joy).toBe(70)
})
