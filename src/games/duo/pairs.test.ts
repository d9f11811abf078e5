/*
 * Checks the rules of the pairs duel without a page: the seeded grid, which cards may be turned,
 * and how moves and time become a score and a winner.
 */
import { expect, test } from 'vitest'
import { settleCards, turnCard } from '../memory-rules'
import { deck, newRound, resultOf, winnerOf } from './pairs-rules'

test('a seed lays the same six pairs for both, and every third card waits', () => {
  expect(deck(7)).toEqual(deck(7))
  expect(deck(7)).not.toEqual(deck(8))
  const round = newRound(7)
  const partner = (i: number) => round.cards.findIndex(({ sp }, j) => j !== i && sp === round.cards[i].sp)
  expect(new Set(round.cards.map(({ sp }) => sp)).size).toBe(6)
  const other = round.cards.findIndex(({ sp }) => sp !== round.cards[0].sp)
  for (const i of [0, other]) expect(turnCard(round, i)).toBe(true)
  const before = structuredClone(round)
  // With two cards open all are refused: an open one, a hidden one, and three indexes that name no
  // card.
  for (const i of [0, partner(0), 12, -1, 0.5]) expect(turnCard(round, i)).toBe(false)
  expect(round).toEqual(before)
  settleCards(round)
  expect([round.moves, round.found, round.cards.some(({ open }) => open)]).toEqual([1, 0, false])
  while (round.found < round.pairs) {
    const i = round.cards.findIndex(({ done }) => !done)
    for (const card of [i, partner(i)]) turnCard(round, card)
    settleCards(round)
  }
  // The miss at the start costs one move more than the six pairs: 2 * (18 - 7) + 2 * 6 = 34.
  expect(resultOf(round, 12)).toEqual({ score: 34, moves: 7, time: 12 })
})

// Fewer moves beat a shorter time, time decides equal moves, and 24 moves give 2 * (18 - 24) + 12
// = 0.
test.each([
  [6, 30, 7, 10, 0, 36],
  [9, 10, 9, 9.99, 1, 30],
  [24, 10, 24, 10, null, 0],
])('%d moves in %d s against %d in %d s', (moves, time, others, theirTime, winner, score) => {
  const round = (of: number, took: number) => resultOf({ ...newRound(1), moves: of, found: 6 }, took)
  expect(winnerOf([round(moves, time), round(others, theirTime)])).toBe(winner)
  expect(round(moves, time).score).toBe(score)
})
