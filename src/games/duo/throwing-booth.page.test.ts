/*
 * Plays a whole match in the real page: three aimed throws by finger, then the rival's three, up
 * to the result and the stored coins. Target and wind are read from the running game, so the test
 * hits whatever the seed was. Between steps it waits for a state of the game instead of a fixed
 * time.
 */
import { expect, test } from 'vitest'
import { testGame } from '../../surfaces/test-game'
import type { GameRun } from '../run'
import type { Booth } from './throwing-booth-rules'

const game = testGame()

interface Page {
  Games: { cur: GameRun<Booth> | null }
}
/**
 * Read afresh at each call, as `cur` is null until a game is open and `r` is replaced when the
 * sides change.
 */
const run = () => (game.frame.contentWindow as unknown as Page).Games.cur!
const turn = () => run().data.r

test('three throws by finger, three by the computer, and the nearer ones win', async () => {
  await game.enter({ mode: 'easy' })
  await game.tap('#nav-games')
  await game.tap('[data-tab=vs]')
  await game.tap('[data-game=wurfbude]')
  await game.press('#g-start')
  await game.until('the match', () => run()?.state === 'play')
  await game.press('#gamecanvas')
  expect(turn()).toMatchObject({ left: 3, ball: null })
  const { clientWidth: W, clientHeight: H } = await game.shown('#gamecanvas')
  for (let left = 3; left > 0; left--) {
    const { tx, ty, wind } = turn()
    const seconds = 0.85
    const pull = (way: number, g: number) => (way - 0.5 * g * seconds ** 2) / seconds / 1.8
    // 0.13 and 0.84 are where throws begin (`LX`, `LY`). The drag is worked out in shares of the
    // canvas, and the finger moves in pixels, hence `W` and `H`.
    const [dx, dy] = [pull(tx - 0.13, wind) * W, pull(ty - 0.84, 1) * H]
    await game.drag('#gamecanvas', [
      [dx / 2, dy / 2],
      [dx, dy],
    ])
    // After the third throw the other side's new turn may already be in place with `left` back at
    // 3, so a change of player counts too.
    await game.until('the throw', () => turn().left === left - 1 || run().data.player === 1)
  }
  expect(run().data.res[0]!.sum).toBeLessThan(0.2)
  // While the other one throws, a finger does nothing
  await game.until('the other side', () => run().data.player === 1)
  await game.drag('#gamecanvas', [[60, -60]])
  expect(turn().aim).toBe(null)
  await game.until('the end', () => run().state === 'over')
  const [mine, other] = run().data.res.map(result => result!.sum)
  // The sums are distances, so the smaller one wins.
  expect(run().win).toBe(mine < other)
  await game.press('.game-result #g-bk')
  await game.shown('#scr-games.on')
  const { stats, coins, economy003 } = game.stored()
  expect(stats.games).toBe(1)
  expect(coins).toBe(economy003!.gamePaid)
})
