/*
 * Pins the combat rules to worked numbers: turn order, damage, gathering, statuses and the
 * computer's choice of moves. Luck comes from `tape`, a fixed list of draws, so a test settles
 * both the outcome and how many numbers a rule may draw. Fighters are made anew from one set of
 * stats, because gather, applyStatus and tickStatus change the fighter they are given.
 */
import { expect, test } from 'vitest'
import { SPECIES_IDS } from '../../art/species'
import type { RandomSource } from '../../core/random'
import { dmgFormel, gather } from './damage'
import { type Fighter, kstats, type StatusId } from './kernel'
import { chooseArenaMove, chooseMove, MOVES, movesFor } from './moves'
import { applyStatus, hasStatus, statusVonMove, tickStatus } from './statuses'
import { ctbEffPair, ctbQueue, nextActor, nextTurns, type TurnOrder } from './turns'

/**
 * The given values go in last and nothing is worked out from them: setting max leaves hp as it
 * was. Without atk0 a fighter has no known first value, which the test of weakened values uses.
 */
const fighter = (values: Partial<Fighter> = {}): Fighter => {
  const stats = kstats('glibbi', 5)
  return { ...stats, max: stats.hp, cd: {}, fokus: 0, block: 0, charm: false, ...values }
}

/** Answers these numbers in turn; one too many or too few fails the test. */
const tape = (...values: number[]) => {
  const random: RandomSource = () => {
    if (!values.length) throw new Error('drawn too often')
    return values.shift() as number
  }
  // `left` lets a test see that no number stayed undrawn.
  return { random, left: () => values.length }
}

// The last two numbers are what each side has left over. They fit a price of 100 a turn: in the
// second row twenty steps make 400 and 260, and four turns of A and two of B leave 0 and 60. The
// fourth row has seven turns although six are asked for, as both sides get there in the same step.
test.each<[speeds: [number, number], queue: string, a: number, b: number]>([
  [[10, 10], 'ABABAB', 0, 0],
  [[20, 13], 'ABAABA', 0, 60],
  [[30, 10], 'AAABAA', 10, 70],
  [[16, 12], 'ABABAAB', 0, 0],
  [[100, 300], 'ABABAB', 0, 600],
])('speeds %j give the order %s', (speeds, queue, a, b) => {
  expect(ctbQueue(0, 0, ...speeds, 6)).toEqual({ q: queue.split(''), a, b })
})

test('speeds are held together, and a tie can go the other way', () => {
  // The faster side is held to three times the slower: 40 against 10 becomes 30. A speed of 0
  // first counts as 1, so 12 falls to 3.
  expect([ctbEffPair(40, 10), ctbEffPair(0, 12)]).toEqual([
    [30, 10],
    [1, 3],
  ])
  expect(ctbQueue(0, 0, 50, 50, 2, 'B').q).toEqual(['B', 'A'])
})

test('the preview tells who acts, and takes nobody’s turn', () => {
  const order: TurnOrder = {}
  const told = nextTurns(order, 16, 12, 9)
  expect(order).toEqual({})
  // Here the order does change from call to call, and must still follow what the preview told.
  expect(Array.from({ length: 9 }, () => nextActor(order, 16, 12, 'B'))).toEqual(told)
  expect([nextActor({}, 0, 12, 'B'), nextTurns({}, 0, 12, 4)]).toEqual(['B', []])
})

test('damage grows with attack, elements and luck, and is never nothing', () => {
  const attacker = fighter({ atk: 16, spd: 13 })
  const defender = fighter({ def: 12 })
  const hit = (pw: number, sure: boolean, ...draws: number[]) => {
    const { random, left } = tape(...draws)
    const { v } = dmgFormel(attacker, defender, { pw }, null, sure, random)
    expect(left()).toBe(0)
    return v
  }
  // The first draw decides on a lucky hit, the second on the spread. A sure hit skips the first,
  // so one number is enough for the same 13.
  expect([hit(1, false, 0.5, 0.5), hit(1, false, 0.01, 0.5), hit(1, true, 0.5)]).toEqual([8, 13, 13])
  // No power means no damage and no draw; a tiny power with the lowest spread is still raised to
  // 1.
  expect([hit(0, false), hit(0.01, false, 0.9, 0)]).toEqual([0, 1])
})

test('a gathered fighter is covered, a little healthier and more focused', () => {
  const resting = fighter({ hp: 10, max: 50 })
  for (const fokus of [1, 2, 3, 3]) {
    expect(gather(resting)).toBe(3)
    expect(resting).toMatchObject({ fokus, block: 0.45 })
  }
  // Four rests of 3 on top of 10; focus stopped at 3, healing did not.
  expect(resting.hp).toBe(22)
})

test('weakened values add up, and stop at half where the first value is known', () => {
  const falling = (atk0?: number) => {
    const weak = fighter({ atk: 20, atk0 })
    return [1, 2, 3, 4].map(() => {
      applyStatus(weak, 'atkdown')
      return weak.atk
    })
  }
  // Each step rounds the value before it: 20, 16, 12.8 to 13, 10.4 to 10, then 8. With atk0 at 20
  // the floor is 10, so the fourth step changes nothing.
  expect([falling(), falling(20)]).toEqual([
    [16, 13, 10, 8],
    [16, 13, 10, 10],
  ])
})

test('marks run out, and a second one of a kind only starts anew', () => {
  const marked = fighter({ max: 50 })
  for (const id of ['gift', 'schild', 'stun', 'atkdown', 'wut', 'none' as StatusId] as const) {
    applyStatus(marked, id)
  }
  // 'wut' is only shown and 'none' has no row, so applyStatus leaves no mark for either.
  expect(marked.status?.map(({ id }) => id)).toEqual(['gift', 'schild', 'stun', 'atkdown'])
  expect(tickStatus(marked)).toBe(4)
  expect([hasStatus(marked, 'stun'), hasStatus(marked, 'schild')]).toEqual([false, true])
  applyStatus(marked, 'gift')
  // The first tick had left the poison 2 of its 3. Set anew it costs 8% of 50, that is 4, three
  // more times; without that the third tick would already give 0.
  expect([1, 2, 3, 4].map(() => tickStatus(marked))).toEqual([4, 4, 4, 0])
  expect(marked.status).toEqual([{ id: 'atkdown' }])
})

test('every species has three moves, and one of them is always ready', () => {
  for (const species of SPECIES_IDS) {
    const moves = movesFor(species)
    expect(moves).toHaveLength(3)
    expect(moves.some(id => MOVES[id].t === 'hit')).toBe(true)
  }
  // An unknown species gets an empty list and no error, so callers can search the answer straight
  // away.
  expect([movesFor('boop'), movesFor('')]).toEqual([[], []])
})

test('only third moves that strike carry a status', () => {
  // New fighters for each id keep the marks of one move from reaching the next.
  const carrying = Object.keys(MOVES).filter(id =>
    statusVonMove(fighter(), fighter(), id, { acc: 1, cd: 0, ...typeOf(id) }),
  )
  expect(carrying.sort()).toEqual(['boo3', 'flauschi3', 'kraxx3', 'vulki3', 'zahni3'])
})
/**
 * Healing moves are passed off as charming ones too, as statusVonMove turns both away alike.
 */
const typeOf = (id: string) => (['heal', 'charm'].includes(MOVES[id].t) ? { charm: 1 } : {})

const HIT = { id: 'hit', pw: 1 }
const STRONG = { id: 'strong', pw: 1.6 }
const HEAL = { id: 'heal', heal: true }

// A weak computer draws first for healing, where 0.69 heals and 0.7 does not, then for straying,
// where 0.2 stays on course. A healthy one skips the first draw; 0.1 makes it stray, and the 0
// after it picks the first move.
test.each<[what: string, health: number, draws: number[], choice: string]>([
  ['strikes hard when well', 0.45, [0.2], 'strong'],
  ['heals when weak', 0.3, [0.69, 0.2], 'heal'],
  ['dares it at times', 0.3, [0.7, 0.2], 'strong'],
  ['does something else now and then', 1, [0.1, 0], 'hit'],
])('the computer %s', (_what, health, draws, choice) => {
  const { random, left } = tape(...draws)
  expect(chooseMove([HIT, STRONG, HEAL], health, 'glut', 'glut', random).id).toBe(choice)
  expect(left()).toBe(0)
})

test('the arena’s computer keeps its healing for later, and never waits', () => {
  const luni = { ...fighter({ hp: 50, max: 50 }), species: 'luni', klv: 5 }
  // 0.14 is the chance to stray: a draw of 0.5 keeps to the best move, 0.1 does not and takes
  // another draw to pick one.
  const choose = (values: Partial<Fighter>, ...draws: number[]) =>
    chooseArenaMove({ ...luni, ...values }, 0.14, tape(...draws).random)
  expect(choose({}, 0.5)).toBe('luni2')
  expect(choose({}, 0.1, 0)).toBe('luni1')
  expect(choose({ hp: 20 }, 0.5)).toBe('luni3')
  expect(choose({ hp: 20, cd: { luni3: 2 } }, 0.5)).toBe('luni2')
  // With all three cooling down the answer is still a move of the species, not a rest.
  expect(choose({ cd: { luni1: 1, luni2: 1, luni3: 1 } }, 0.5)).toBe('luni2')
})
