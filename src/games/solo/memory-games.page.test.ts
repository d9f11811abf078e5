/*
 * Plays the memory, tune and look games on the real page and checks their rules from outside. Each
 * test starts a game through play, which hands back the live run, so that the page is worked by
 * taps while the test reads, and once even sets, the data behind it. As the games run on timers,
 * the tests wait with game.until for a state instead of a fixed time.
 */
import { expect, test } from 'vitest'
import { testGame } from '../../surfaces/test-game'
import type { MemoryCard } from '../memory-rules'
import type { GameRun } from '../run'
import type { Look } from './look-rules'

const game = testGame()

interface Memory {
  cards: MemoryCard[]
  moves: number
  maxMoves: number
  lock: boolean
  open: number[]
}
interface Melody {
  seq: number[]
  phase: string
}
interface Page {
  Games: { cur: GameRun | null; pauseCard(): void }
  GAMEIMPL: { memory: { deck(seed: number): { cards: MemoryCard[]; pairs: number } } }
}
/**
 * Looked up afresh at each call, through the frame's own window: the run and the games under test
 * live there, not in the test's globals.
 */
const page = () => game.frame.contentWindow as unknown as Page

async function play<Data extends object>(id: string, save: object = {}): Promise<GameRun<Data>> {
  await game.enter(save)
  await game.tap('#nav-games')
  await game.tap(`[data-game=${id}]`)
  await game.press('#g-start')
  await game.until('the round', () => page().Games.cur?.state === 'play')
  return page().Games.cur as GameRun<Data>
}

/**
 * Gives the positions of each species' cards, in order of first appearance: species a, b, b, a
 * become [[0, 3], [1, 2]].
 */
const pairsOf = (cards: MemoryCard[]) =>
  [...new Set(cards.map(({ sp }) => sp))].map(sp => cards.flatMap((card, i) => (card.sp === sp ? [i] : [])))

test('pairs stay, other cards turn back, and few moves are perfect', async () => {
  const run = await play<Memory>('memory')
  const { deck } = page().GAMEIMPL.memory
  expect(deck(7)).toEqual(deck(7))
  expect(deck(7)).not.toEqual(deck(8))
  const [first, second, ...others] = pairsOf(run.data.cards)
  await game.press(`[data-c="${first[0]}"]`)
  await game.press(`[data-c="${second[0]}"]`)
  await game.until('the comparison', () => run.data.lock)
  // A third card while two are being compared must be refused, so two stay open.
  await game.tap(`[data-c="${second[1]}"]`)
  expect(run.data.open).toHaveLength(2)
  await game.until('the cards turned back', () => !run.data.lock)
  expect([run.data.moves, run.score, run.data.cards.some(({ open }) => open)]).toEqual([1, 0, false])
  for (const pair of [first, second, ...others]) {
    for (const i of pair) await game.tap(`[data-c="${i}"]`)
    await game.until('the pair', () => run.data.cards[pair[0]].done)
  }
  // One miss and six pairs make 7 moves. Of the 18 allowed, 11 are left, so the score is 2 * 11
  // plus 2 for each of the six pairs, 34.
  expect([run.state, run.win, run.data.moves, run.score]).toEqual(['over', true, 7, 2 * (18 - 7) + 12])
  await game.shown('.game-result .star')
})

test('the last allowed move can still win, or lose', async () => {
  const run = await play<Memory>('memory', { mode: 'hard' })
  expect([run.data.cards.length, run.data.maxMoves]).toEqual([16, 22])
  // The next two cards make move 22, the last one. They are a pair, but one of eight, so the run
  // is lost with 2 * 0 + 2 * 1 points.
  run.data.moves = 21
  for (const i of pairsOf(run.data.cards)[0]) await game.tap(`[data-c="${i}"]`)
  await game.until('the end', () => run.state === 'over')
  expect([run.win, run.score]).toEqual([false, 2])
})

test('a tune grows with every round; on easy one wrong tone is forgiven', async () => {
  const run = await play<Melody>('simon', { mode: 'easy' })
  const turn = (length: number) =>
    game.until(`round ${length}`, () => run.data.phase === 'input' && run.data.seq.length === length)
  await turn(1)
  const [first] = run.data.seq
  // Never the first tone, since it is one pad further: 3 becomes 0. It therefore also fails at the
  // start of round two, whatever tone was added there.
  const wrong = (first + 1) % 4
  await game.press(`[data-p="${wrong}"]`)
  await game.until('the second try', () => run.data.phase === 'show')
  await turn(1)
  await game.press(`[data-p="${first}"]`)
  await turn(2)
  expect([run.score, run.data.seq[0]]).toEqual([1, first])
  await game.press(`[data-p="${wrong}"]`)
  await game.until('the end', () => run.state === 'over')
  // Lost in round two, but the tune of round one was repeated, and a score above zero counts as
  // won.
  expect(run.win).toBe(true)
})

test('where the pet will look is settled before the guess, and a pause changes nothing', async () => {
  const run = await play<Look>('lr', { mode: 'easy' })
  expect((await game.shown('.lr-required')).textContent).toContain('2 von 5')
  const guess = async (isRight: boolean) => {
    // Read before the press, because the next round draws a new target.
    const { target, round } = run.data
    await game.press(`[data-d="${isRight ? target : 1 - target!}"]`)
    await game.until('the thought', () => run.data.busy)
    return { target, round }
  }
  const { target } = await guess(true)
  page().Games.pauseCard()
  await game.press('#g-resume')
  await game.until('the look', () => run.data.wins === 1)
  expect(run.data.target).toBe(target)
  expect((await game.shown('#lr-pet')).dataset.reveal).toBe(target ? 'right' : 'left')
  await game.shown('.paws .right:first-child')
  // With the first guess that makes two right ones, just what easy asks for. The round ends at 6,
  // as it is counted up before the game sees that five are over.
  for (const isRight of [false, false, true, false]) {
    await game.until('the next question', () => !run.data.busy)
    await guess(isRight)
  }
  await game.until('the end', () => run.state === 'over')
  expect([run.win, run.score, run.data.round]).toEqual([true, 2, 6])
})
