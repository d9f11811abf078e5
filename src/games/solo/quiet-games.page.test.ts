/*
 * Plays the quiet games through their page, the way a player would, and checks the outcome in the
 * running round and in what is stored. play opens a game and waits until its round runs; after
 * that a press is followed by a wait for the state it should change, since the page reacts in its
 * own time. The helpers share one test game and read the round straight from its frame.
 */
import { expect, test } from 'vitest'
import type { GameState } from '../../state/game-state'
import { testGame } from '../../surfaces/test-game'
import type { GameRun } from '../run'
import type { FireflyBeat } from './firefly-beat'
import type { Patches } from './patches-rules'
import type { Route } from './route'

const game = testGame()

interface Page {
  S: GameState
  Games: { cur: GameRun<object> | null; pause(): boolean }
}
/**
 * Asks for the current run at each call, so that a later round is found as well. The type is the
 * caller's claim and isn't checked.
 */
const run = <D extends object>() => (game.frame.contentWindow as unknown as Page).Games.cur as GameRun<D>

async function play(id: string, mode = 'standard'): Promise<void> {
  await game.enter({ mode })
  await game.tap('#nav-games')
  await game.tap(`[data-game=${id}]`)
  await game.press('#g-start')
  await game.until('the round', () => run()?.state === 'play')
}

const walk = async (...cells: number[]) => {
  for (const cell of cells) {
    await game.press(`[data-cell="${cell}"]`)
    await game.until(`cell ${cell}`, () => run<Route>().data.pos === cell || run<Route>().data.ending006)
  }
}

test('the pet collects every marker on its way; a step taken back never was', async () => {
  await play('pfotenlotse')
  await walk(1, 6)
  expect([run().score, run<Route>().data.steps]).toEqual([4, 2])
  await game.press('.route-undo')
  await game.until('the marker', () => run<Route>().data.collects.has(6))
  expect([run().score, run<Route>().data.steps]).toEqual([1, 1])
  // On a board of five the way up from cell 1 leads to -4, which is refused, so the walk goes on
  // from 1.
  await game.press('[data-way=ArrowUp]')
  await walk(6, 7, 12, 17, 18, 23, 24)
  await game.shown('.game-result.win')
  // Three markers give 9, the other five cells 5, and the goal 10.
  expect(run().score).toBe(24)
  expect(game.stored().best).toEqual({ pfotenlotse: { standard: 24 } })
})

test('who reaches the goal too early, or walks too far, has lost', async () => {
  await play('pfotenlotse', 'easy')
  // On the board of four this way goes round the blocked cells 6 and 9, and misses the markers 5
  // and 10.
  await walk(1, 2, 3, 7, 11, 15)
  await game.shown('.game-result.lose')
  await play('pfotenlotse')
  // Fourteen steps use up the budget of 14.
  for (let i = 0; i < 7; i++) await walk(1, 0)
  await game.shown('.game-result.lose')
})

test('a piece finds its place when it lies as there', async () => {
  await play('kuschelordnung')
  const { pieces } = run<Patches>().data
  const turns = (id: number) => (pieces[id].targetRot - pieces[id].rot + 4) % 4
  expect(pieces.map(({ id }) => turns(id))).toEqual([3, 2, 1, 3, 2])
  await game.press('[data-piece="0"]')
  // Piece 0 still lacks three turns, so even its own slot 0 counts as a mistake.
  await game.press('[data-slot="1"]')
  await game.press('[data-slot="0"]')
  await game.until('two mistakes', () => run<Patches>().data.errors === 2)
  for (const { id } of pieces) {
    await game.press(`[data-piece="${id}"]`)
    // The turns are counted once at the start, because each press changes what turns would return.
    for (let i = turns(id); i > 0; i--) await game.press('[data-tool=rotate]')
    await game.press(`[data-slot="${id}"]:not(:disabled)`)
    await game.until(`piece ${id}`, () => pieces[id].placed)
  }
  await game.shown('.game-result.win')
  expect(run().score).toBe(20)
})

test('the light is met in the middle, and practice pays nothing', async () => {
  await play('gluehwuermchentakt', 'easy')
  const meet = async (phase: number) => {
    const { data, state } = run<FireflyBeat>()
    const before = data.attempts
    // Without speed the phase stays where the next line puts it until the press arrives.
    data.speed = 0
    data.phase = phase
    expect(state).toBe('play')
    await game.press(`[data-field="${data.target}"]`)
    await game.until('the attempt', () => data.attempts === before + 1)
  }
  await meet(0)
  await meet(0.5)
  expect([run().score, run<FireflyBeat>().data.hits]).toEqual([3, 1])
  await game.press('.firefly-switch')
  await game.until('practice', () => run<FireflyBeat>().data.practice)
  for (let i = 0; i < 6; i++) await meet(0.4)
  await game.shown('#g-practice-result')
  expect([game.stored().coins ?? 0, game.stored().stats?.games ?? 0]).toEqual([0, 0])
})
