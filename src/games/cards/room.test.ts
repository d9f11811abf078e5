/*
 * Drives the room's card game through its kernel: each match is created, fed actions and moved on
 * by ticks, and the state or a player's view is then compared. Two seats run on the card machine's
 * own turns, three or four on the room's, so several tests cover both. An accepted action locks
 * the match until its showing time has been ticked away, so a test has to tick between two moves.
 */
import { describe, expect, test } from 'vitest'
import { rng } from '../rooms/kernel'
import { ZibboRules007 } from '../rooms/room-rules'
import type { RoomCardsState } from './room'
import { type Card, newData } from './rules'

const { cards } = ZibboRules007
const c = (text: string) => ({ c: text[0], v: text.slice(1) }) as Card

/** A match whose seats hold the given cards; the others are as dealt. */
function match(top: string, ...hands: string[]): RoomCardsState {
  // The number of hands picks the rules: two seats get the pair state, three or four the one with
  // places. Only top and hands are replaced, so the pile may hold the same cards again.
  const s = cards.create(hands.length, 1)
  return Object.assign(s, { top: c(top), hands: hands.map(hand => hand.split(' ').map(c)) })
}

/**
 * An action must name the current turn and phase, so the stamp is taken afresh from the state for
 * each one.
 */
const stamp = ({ turnId, turnPhase }: RoomCardsState) => ({ turnId, phase: turnPhase })

/** Plays the first card of whose turn it is, or draws, and waits until everybody has seen it. */
function act(s: RoomCardsState, kind: 'play' | 'draw' = 'play', wish?: string): void {
  const action = { kind, ...stamp(s), ...(kind === 'play' && { index: 0 }), ...(wish && { wish }) }
  expect(cards.input(s, s.cur, action)).toBe(true)
  // This draw carries the new turn's stamp, so it is the lock that refuses it, not a stale turn.
  expect(cards.input(s, s.cur, { kind: 'draw', ...stamp(s) })).toBe(false)
  // 76 ticks make about 1.27 seconds, just over the 1.25 an action is shown; 75 could leave a
  // rounding remainder and the lock with it.
  for (let i = 0; i < 76; i++) cards.tick(s, 1 / 60)
}

test('two play with the hands of the card machine, three and four with reverse cards that never start', () => {
  expect(cards.create(2, 9).hands).toEqual(newData(rng(9)).hands)
  for (const n of [1, 5]) expect(() => cards.create(n, 1)).toThrow('player_count')
  for (let seed = 1; seed < 200; seed++) {
    const { deck, hands, top } = cards.create(4, seed)
    // The 56 base cards and one reverse card per colour make 60: 28 in hands, one on top, 31 in
    // the pile.
    expect(deck.length + hands.flat().length + 1).toBe(60)
    expect(top.c === 'w' || top.v === '↺').toBe(false)
  }
})

test('actions of others, of another turn, or with more or less than they need are refused', () => {
  for (const hands of [
    ['r1 w★ g7', 'r2'],
    ['r1 w★ g7', 'r2', 'r3'],
  ]) {
    const s = match('r5', ...hands)
    const before = structuredClone(s)
    const ok = { kind: 'play', index: 0, ...stamp(s) }
    // On r5 the wild at index 1 needs a real colour, g7 at index 2 doesn't match, and index 3 is
    // past the hand's end.
    const refused = [
      null,
      { ...ok, extra: 1 },
      { ...ok, phase: 'penalty' },
      { ...ok, turnId: 0 },
      { ...ok, wish: 'r' },
      { ...ok, index: 1 },
      { ...ok, index: 1, wish: 'w' },
      { ...ok, index: 2 },
      { ...ok, index: 3 },
      { ...ok, kind: 'draw' },
      { ...ok, kind: 'peek' },
    ]
    for (const action of refused) expect(cards.input(s, 0, action), JSON.stringify(action)).toBe(false)
    expect(cards.input(s, 1, ok)).toBe(false)
    expect(s).toEqual(before)
    expect(cards.input(s, 0, ok)).toBe(true)
  }
})

describe('three and four', () => {
  test('a reverse turns the order, a skip passes one seat over', () => {
    const s = match('r5', 'r1 r⦸ r2', 'r↺ r3 r4', 'r6 r7 r8', 'r9 r1 r2')
    act(s)
    act(s)
    expect(s).toMatchObject({ cur: 0, direction: -1 })
    // The reverse made the order 0, 3, 2, 1, so the skip from seat 0 passes seat 3 and lands on 2.
    act(s)
    expect(s.cur).toBe(2)
  })

  test('who draws the debt plays on, by hand or when the time is up', () => {
    const s = match('r5', 'r+2 r1 r2', 'g+2 g1', 'b1 b2')
    act(s)
    act(s)
    expect(s).toMatchObject({ cur: 2, turnPhase: 'penalty', pendingDraw: 4 })
    // One tick more than 45 seconds absorbs rounding. The forced draw adds the four owed cards to
    // two, and the new turn's clock stands while the draw is shown.
    for (let i = 0; i < 45 * 60 + 1; i++) cards.tick(s, 1 / 60)
    expect(s.hands[2]).toHaveLength(6)
    expect(s).toMatchObject({ cur: 2, turnPhase: 'normal', turnMs: 45000, pendingDraw: 0 })
  })

  test('play goes on for the places until one hand is left', () => {
    const s = match('r5', 'r1 r2 r3', 'r4 r5', 'r6', 'r7 r8 r9')
    act(s)
    act(s)
    act(s)
    expect(s).toMatchObject({ placed: [2], cur: 3, over: false })
    act(s)
    act(s)
    act(s)
    // Seat 1 has just finished; seat 2 already has its place, so the turn goes on to seat 3.
    expect(s).toMatchObject({ placed: [2, 1], cur: 3 })
    act(s)
    act(s)
    expect(s).toMatchObject({ placed: [2, 1, 0, 3], over: true, winner: 2 })
    // Places pay 30, 30, 20 and 10 in the order of `placed`, here listed by seat.
    expect([0, 1, 2, 3].map(seat => cards.score(s, seat))).toEqual([20, 30, 30, 10])
  })
})

test('two play until one hand is empty; the result waits until the last card has been seen', () => {
  const s = match('r5', 'r1', 'b1 b2 b3')
  cards.input(s, 0, { kind: 'play', index: 0, ...stamp(s) })
  // 1.2 seconds is still short of 1.25, so the win is only pending; the next 0.1 completes it.
  cards.tick(s, 1.2)
  expect(s.over).toBe(false)
  cards.tick(s, 0.1)
  expect(s).toMatchObject({ over: true, winner: 0 })
  // With two players the score is 30 less the cards still held, so three cards leave 27.
  expect([0, 1].map(seat => cards.score(s, seat))).toEqual([30, 27])
})

test('nobody learns what the others hold or what comes next', () => {
  for (const n of [2, 3, 4]) {
    const s = cards.create(n, 3)
    const view = cards.project(s, 1)
    expect(view).toMatchObject({ hand: s.hands[1], counts: s.hands.map(() => 7), deckCount: s.deck.length })
    // The seed decides the later draws, so a view that held it would give them away.
    expect(Object.keys(view)).not.toContain('seed')
    // Each card is written with one `c` key, so eight of them are the own seven and the top card.
    const shown = JSON.stringify(view).match(/"c":/g)
    expect(shown).toHaveLength(7 + 1)
  }
})
