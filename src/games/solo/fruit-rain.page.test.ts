/*
 * Plays the fruit game in the test frame and checks steering, catching and payment. The first two
 * tests work through the screen, with drags and pointer events, after play has led from the menu
 * into a running round. The third calls the engine's tick itself on items placed by hand, so that
 * catches and misses can be counted exactly. page and data look up the current run on every call.
 */
import { expect, test } from 'vitest'
import type { GameState } from '../../state/game-state'
import { testGame } from '../../surfaces/test-game'
import type { FallingItem } from '../falling'
import type { GameEngine, GameRun } from '../run'
import type { FruitRain } from './fruit-rain'

const game = testGame()

interface Page {
  S: GameState
  Games: { cur: GameRun<FruitRain> | null; end(win: boolean): boolean }
  GAMEIMPL: { fruit: Required<GameEngine<FruitRain>> }
}
const page = () => game.frame.contentWindow as unknown as Page
const data = () => page().Games.cur!.data

/**
 * From the default y of 0.85, one step of 0.05 seconds at 0.3 gives 0.865, just inside the
 * catching band that begins at 0.86.
 */
const falling = (kind: FallingItem['kind'], x: number, y = 0.85): FallingItem => ({
  kind,
  x,
  y,
  vy: 0.3,
  sub: 0,
  rot: 0,
})

async function play(save: object = {}): Promise<void> {
  await game.enter(save)
  await game.tap('#nav-games')
  await game.press('[data-game=fruit]')
  await game.press('#g-start')
  await game.until('the round', () => page().Games.cur?.state === 'play' && data().t > 0)
}

test('a finger leads the basket, and the round pays once', async () => {
  await play()
  data().items = []
  // A quick wipe, as at the end of a round: the next tap must count all the same
  await game.drag('#gamecanvas', [
    [-60, 0],
    [-120, 0],
  ])
  // 120 px to the left of the middle, on a width of 400, gives 0.2.
  expect(data().bx).toBeCloseTo(0.5 - 120 / 400, 1)
  data().items = [falling('fruit', data().bx), falling('gold', data().bx)]
  await game.until('both catches', () => page().Games.cur!.score >= 6)
  // The next tick runs out of time, which ends the round as won.
  data().timeLeft = 0.01
  await game.press('.game-result #g-bk')
  await game.shown('#scr-games.on')
  const { coins, best, stats, economy003, tx } = game.stored()
  expect({ best, games: stats.games }).toEqual({ best: { fruit: { standard: 6 } }, games: 1 })
  expect(coins).toBe(economy003!.gamePaid)
  expect(Object.keys(tx.matches)).toHaveLength(1)
})

test('a second finger leaves the basket to the first, and takes over once that is gone', async () => {
  await play()
  const canvas = game.page().querySelector('#gamecanvas')!
  const touch = (type: string, pointerId: number, clientX: number) =>
    canvas.dispatchEvent(
      new PointerEvent(type, { pointerId, clientX, buttons: type === 'pointerup' ? 0 : 1 }),
    )
  const place = () => data().bx
  touch('pointerdown', 2, 100)
  const first = place()
  touch('pointerdown', 3, 300)
  touch('pointermove', 3, 310)
  expect(place()).toBe(first)
  touch('pointermove', 2, 140)
  expect(place()).toBeGreaterThan(first)
  touch('pointerup', 2, 140)
  touch('pointermove', 3, 310)
  expect(place()).toBeCloseTo(310 / 400, 1)
})

test('what is caught counts, what is bad costs a heart, and what is missed ends the row', async () => {
  await play({ mode: 'easy' })
  const run = page().Games.cur!
  const { tick } = page().GAMEIMPL.fruit
  run.state = 'paused'
  const after = (...items: FallingItem[]) => {
    // With spawn at 9, a single tick drops nothing new, so only the given items count.
    Object.assign(run.data, { items, spawn: 9, bx: 0.5 })
    tick(run, 0.05)
    const { combo, lives } = run.data
    return { score: run.score, combo, lives }
  }
  Object.assign(run.data, { combo: 0 })
  run.score = 0
  for (let i = 0; i < 3; i++) after(falling('fruit', 0.5))
  // Three fruits bring 3 and the star 5. The star lies 0.09 from the basket, within the reach of
  // 0.62 × 0.16 = 0.0992; the sock further down, at 0.11, is outside.
  expect(after(falling('gold', 0.59))).toEqual({ score: 8, combo: 4, lives: 4 })
  expect(after(falling('fruit', 0.5))).toEqual({ score: 11, combo: 5, lives: 4 })
  expect(after(falling('sock', 0.61))).toEqual({ score: 11, combo: 5, lives: 4 })
  // 1.04 + 0.015 passes 1.05, so this fruit is missed.
  expect(after(falling('fruit', 0.5, 1.04))).toEqual({ score: 11, combo: 0, lives: 4 })
  expect(after(falling('sock', 0.5), falling('bomb', 0.5))).toEqual({ score: 11, combo: 0, lives: 2 })
  run.state = 'play'
  run.data.lives = 1
  // The first takes the last heart and the second still lands in the same step, yet the round may
  // be counted only once.
  after(falling('sock', 0.5), falling('bomb', 0.5))
  expect([run.state, run.win, page().S.stats.games]).toEqual(['over', false, 1])
  expect(page().Games.end(true)).toBe(false)
})
