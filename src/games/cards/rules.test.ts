/*
 * Tests the two-player card machine: deal, legality of cards, debts, wishes, refusals, turn clock,
 * reshuffling and snapshots, and also the computer player and the card motifs. Most tests set up a
 * running match with chosen cards, apply actions and compare both the returned result and the
 * changed state. An accepted action leaves the match locked with its clock stopped, so the local
 * helper completes it before the next one. Random numbers are passed in wherever the outcome
 * depends on them.
 */
import { describe, expect, test } from 'vitest'
import { mulberry32 } from '../../core/seeded'
import { chooseAction, hasThought } from './computer'
import { motifId, motifSpecies } from './motifs'
import * as rules from './rules'

const { applyAction, canPlay, completeAction, newData, tickState } = rules

const cards = (text: string) => text.split(' ').map(card)
const card = (text: string) => ({ c: text[0], v: text.slice(1) }) as rules.Card

/** A running match with the given cards, told as colour and value: `r5 w+4`. */
function match(top: string, mine: string, theirs = 'b1 b2 b3', more: Partial<rules.CardsState> = {}) {
  // A new match has its turn stopped, so it is started here. `more` is assigned last and can
  // therefore stop, lock or pause it again.
  const s = newData(mulberry32(1))
  completeAction(s, true)
  return Object.assign(s, { top: card(top), hands: [cards(mine), cards(theirs)], ...more })
}

/**
 * The cast lets a test pass a wish that is no colour.
 */
const play = (index: number, wish?: string) => ({ kind: 'play', index, wish }) as rules.CardsAction
const DRAW: rules.CardsAction = { kind: 'draw' }

/** Acts and lets the next turn run. */
function act(s: rules.CardsState, action: rules.CardsAction, rng?: () => number) {
  // The result is the one from before the unlocking; completing then starts the clock of the turn
  // that the action set up.
  const result = applyAction(s, action, { rng })
  completeAction(s, true)
  return result
}

describe('the deal', () => {
  test('55 draws deal two hands of seven, and the same draws deal the same cards', () => {
    // Shuffling 56 cards takes 55 draws, one fewer than the cards. Two hands of seven and the top
    // card leave 41 in the pile.
    const next = mulberry32(5)
    let draws = 0
    const s = newData(() => {
      draws++
      return next()
    })
    expect(draws).toBe(55)
    expect([s.deck.length, ...s.hands.map(hand => hand.length)]).toEqual([41, 7, 7])
    // Comparing the sorted keys shows that no card was lost or doubled in the deal.
    const all = [...s.deck, ...s.hands.flat(), s.top].map(rules.cardKey).sort()
    expect(all).toEqual(rules.baseDeck().map(rules.cardKey).sort())
    expect(newData(mulberry32(5)).hands).toEqual(s.hands)
    expect(s).toMatchObject({ cur: 0, turnId: 1, turnMs: 45000, turnRunning: false })
  })

  test('a wild card never starts; it goes under the pile', () => {
    // The fourteen r1 fill both hands. Then w★ and w+4 go to the bottom in turn until g⦸ may
    // start, which leaves b1 in front of them.
    const { top, deck } = rules.deal([...cards('r1 '.repeat(14).trim()), ...cards('w★ w+4 g⦸ b1')], 2, c => {
      return !rules.isWild(c)
    })
    expect(top).toEqual(card('g⦸'))
    expect(deck).toEqual(cards('b1 w★ w+4'))
  })
})

// Plus two and plus four never lie on each other, even when the wished colour fits, as with g+2 on
// a w+4 wished green. Other wild cards go on either unless cards are owed; then only the same
// counter is allowed. On a wild top the wish stands in for its colour.
test.each([
  ['r5', 'r+2', {}, true],
  ['r5', 'g5', {}, true],
  ['r5', 'g6', {}, false],
  ['r+2', 'w★', {}, true],
  ['r+2', 'w🌈', {}, true],
  ['r+2', 'w+4', {}, false],
  ['w+4', 'g+2', { wish: 'g' }, false],
  ['w+4', 'g1', { wish: 'g' }, true],
  ['w★', 'r1', { wish: 'g' }, false],
  ['r+2', 'b+2', { turnPhase: 'penalty', pendingDraw: 2 }, true],
  ['r+2', 'r3', { turnPhase: 'penalty', pendingDraw: 2 }, false],
  ['r+2', 'w★', { turnPhase: 'penalty', pendingDraw: 2 }, false],
  ['w+4', 'w+4', { turnPhase: 'penalty', pendingDraw: 4 }, true],
] as const)('on %s, %s in %j may be played: %s', (top, given, more, playable) => {
  expect(canPlay(match(top, given, 'b1', more as object), card(given))).toBe(playable)
})

// The debt grows 2, 4, 6 over three plus twos. Seat 1 then draws six onto its remaining two cards
// and keeps the turn; the top is still a plus two, which bars its plus fours although nothing is
// owed any more.
test('counters pass the debt to and fro; who draws it plays on, and plus four still never meets plus two', () => {
  const s = match('r5', 'r+2 y+2 g9', 'b+2 w+4 w+4')
  act(s, play(0))
  act(s, play(0))
  expect(act(s, play(0))).toMatchObject({ event: { pendingDraw: 6, phase: 'penalty' } })
  expect(act(s, DRAW)).toMatchObject({
    sameActor: true,
    event: { drawn: 6, pendingDraw: 0, phase: 'normal' },
  })
  expect(s.hands[1]).toHaveLength(8)
  expect(canPlay(s, card('w+4'))).toBe(false)
})

test('a skip gives another turn, and a tap meant for the turn before comes too late', () => {
  const s = match('r5', 'r⦸ r1 r2')
  // The seat stays the same after a skip but the turn number rises, and only that number tells a
  // late tap from a new one.
  const { turnId } = s
  expect(act(s, play(0))).toMatchObject({ sameActor: true })
  expect(s).toMatchObject({ cur: 0, turnId: turnId + 1 })
  expect(act(s, { ...play(0), turnId })).toEqual({ ok: false, error: 'stale_or_locked' })
})

// The roll times four, rounded down, indexes the colours: 0.3 gives 1.2 and so g, 0.999 gives
// 3.996 and so y. A roll that is no number counts as 0. The wish for b passed along has no effect.
test.each([
  [0, 'r'],
  [0.3, 'g'],
  [0.999, 'y'],
  [Number.NaN, 'r'],
])('a rainbow that rolls %f becomes %s', (roll, wish) => {
  const s = match('r5', 'w🌈 r1')
  expect(act(s, play(0, 'b'), () => roll)).toMatchObject({ event: { wish, rngCalls: 1 } })
  expect(s.wish).toBe(wish)
})

test('every refusal says why and leaves the match as it was', () => {
  // The checks run in a fixed order: lock and turn first, then the clock, then the kind, the
  // index, the card's legality and last the wish. Each case passes those before the one it names.
  const cases: [Partial<rules.CardsState>, rules.CardsAction, string][] = [
    [{ over: true }, DRAW, 'stale_or_locked'],
    [{ actionLock: true }, DRAW, 'stale_or_locked'],
    [{}, { ...DRAW, actor: 1 }, 'stale_or_locked'],
    [{ turnRunning: false }, DRAW, 'turn_not_running'],
    [{ turnMs: 0 }, DRAW, 'turn_not_running'],
    [{}, play(9), 'card_index'],
    [{}, play(0.5), 'card_index'],
    [{}, play(1), 'card_illegal'],
    [{}, play(0), 'wish_required'],
    [{}, play(0, 'w'), 'wish_required'],
    [{}, { kind: 'peek' as 'draw' }, 'action_kind'],
  ]
  for (const [more, action, error] of cases) {
    const s = match('r5', 'w★ g1', 'b1', more)
    const before = structuredClone(s)
    expect(applyAction(s, action)).toMatchObject({ ok: false, error })
    expect(s).toEqual(before)
  }
  // While a colour is being chosen for the current turn, an action must say that it comes from
  // that choice. The refused draw leaves the choice open, so the play after it is tested against
  // the same hold.
  const choosing = match('r5', 'w★ g1')
  choosing.colorChoiceTurnId = choosing.turnId
  expect(applyAction(choosing, DRAW)).toMatchObject({ error: 'color_choice_open' })
  expect(applyAction(choosing, { ...play(0, 'g'), fromColorChoice: true }).ok).toBe(true)
})

test('whoever plays the last card wins, even with a plus two', () => {
  const s = match('r5', 'r+2')
  // An empty hand is settled before a next turn would begin, so the other seat never gets to
  // answer the plus two. The match stays locked with its clock stopped.
  expect(applyAction(s, play(0))).toMatchObject({ ok: true, winner: 0, sameActor: false })
  expect(s).toMatchObject({ turnRunning: false, actionLock: true })
})

describe('the turn clock', () => {
  test('stands while anything holds the match', () => {
    const held: [Partial<rules.CardsState>, object?][] = [
      [{ actionLock: true }],
      [{ turnRunning: false }],
      [{ pauseReasons: { peer: true } }],
      [{}, { authoritative: false }],
    ]
    // 50 seconds would end the turn at once if the clock ran, so an untouched 45,000 shows that
    // the hold comes before any counting.
    for (const [more, options] of held) {
      const s = match('r5', 'r1', 'b1', more)
      expect(tickState(s, 50_000, options)).toBeNull()
      expect(s.turnMs).toBe(45_000)
    }
  })

  test.each([
    ['one card, and the turn passes', {}, 1, 1],
    ['all that is owed, and the turn stays', { turnPhase: 'penalty', pendingDraw: 4 } as const, 4, 0],
  ])('at its end it draws %s', (_name, more, drawn, next) => {
    const s = match('r+2', 'r1', 'b1', more)
    // One millisecond is left after this tick, and the next uses it up. The draw is then accepted
    // although the time is at zero, because its reason is the timeout.
    expect(tickState(s, 44_999)).toBeNull()
    expect(tickState(s, 1)).toMatchObject({ ok: true, event: { reason: 'timeout', drawn } })
    expect(s.cur).toBe(next)
  })
})

test('an empty pile is built anew from what nobody holds; when all is held, a draw only passes the turn', () => {
  const s = match('r5', 'r1 w★', 'b1', { deck: [] })
  act(s, DRAW, mulberry32(1))
  // Four of the 56 cards are in hands or on top, so 52 go into the new pile, and one of them is
  // drawn at once.
  expect(s.deck.length).toBe(56 - 4 - 1)
  expect([...s.deck, ...s.hands.flat(), s.top].map(rules.cardKey).sort()).toEqual(
    rules.baseDeck().map(rules.cardKey).sort(),
  )
  // Now one card lies on top and seat 1, whose turn it is, holds the other 55. Nothing is free for
  // a new pile, so the draw brings no card and the turn still passes.
  const [top, ...held] = rules.baseDeck()
  Object.assign(s, { deck: [], top, hands: [[card('r9')], held] })
  expect(act(s, DRAW)).toMatchObject({ ok: true, event: { drawn: 0 } })
  expect(s.cur).toBe(0)
})

test('a snapshot shares nothing with the match', () => {
  const s = match('r5', 'r1 r2')
  const sent = rules.snapshot(s)
  const before = structuredClone(sent)
  // Playing changes the hand and the top card in place, which would show in the snapshot if it
  // shared them.
  act(s, play(0))
  expect(sent).toEqual(before)
  expect(rules.snapshot(null)).toBeNull()
})

test('the computer plays special cards first, errs now and then, and wishes what it holds most of', () => {
  const s = match('b5', 'r1', 'b1 w★ g2 g3', { cur: 1, aiReactionAt: 1000 })
  const skill = { delay: 380, error: 0.14 }
  // Thinking may start at 1000 and takes 380, so 1380 is the first moment that counts.
  expect([1379, 1380].map(time => hasThought(s, skill, time))).toEqual([false, true])
  // On b5 both b1 and the wild fit. A roll of 0.5 is above the error rate of 0.14, so the special
  // card is played, with green wished for the two green cards; 0.1 is below it and yields the
  // plain b1.
  expect(chooseAction(s, skill, () => 0.5)).toEqual({ kind: 'play', index: 1, wish: 'g' })
  expect(chooseAction(s, skill, () => 0.1)).toEqual({ kind: 'play', index: 0 })
  s.hands[1] = cards('g2')
  expect(chooseAction(s, skill)).toEqual({ kind: 'draw' })
})

test('wild cards have pets of their own', () => {
  const motifs = cards('r1 g1 b1 y+2 y↺ w★ w🌈').map(motifSpecies)
  // The last two motifs are those of the wild cards, which must differ from each other; the first
  // five belong to coloured cards.
  expect(new Set(motifs.slice(-2)).size).toBe(2)
  expect(motifs.slice(0, 5)).not.toContain(motifs[5])
  expect(motifId('a b<c')).toBe('cardpet005-abc')
})
