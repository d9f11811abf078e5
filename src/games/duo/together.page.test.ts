/*
 * Plays two games for two at one phone in the real page, one of boops with a shared score and one
 * of guesses in turns. `play` opens a game in the wanted match mode and waits for the round. The
 * tests then set or read the game's own data, so that nothing depends on chance, and press the
 * buttons as players would.
 */
import { expect, test } from 'vitest'
import { testGame } from '../../surfaces/test-game'
import type { GameId } from '../catalogue'
import type { GameRun, MatchMode } from '../run'
import type { BoopParade, BoopSlot } from '../solo/boop-rules'
import type { Look } from '../solo/look-rules'

const game = testGame()

interface Page {
  Games: { cur: GameRun | null; open(id: GameId): boolean; _nextMatchMode: MatchMode | '' }
}
const page = () => game.frame.contentWindow as unknown as Page
const run = <Data extends object>() => page().Games.cur as GameRun<Data>

/** Both players at one phone. */
async function play(id: GameId): Promise<void> {
  await game.enter({ mode: 'easy' })
  const { Games } = page()
  // Set before `open` and emptied afterwards, so that the mode doesn't carry over to the next game
  // opened.
  Games._nextMatchMode = 'test-harness'
  Games.open(id)
  Games.cur!.matchMode = 'test-harness'
  Games._nextMatchMode = ''
  await game.press('#g-start')
  await game.until('the round', () => run().state === 'play')
}

/**
 * Stays up for a minute, so it won't vanish before the press.
 */
const up = (more: Partial<BoopSlot>): BoopSlot => ({
  st: 'up',
  until: Date.now() + 60_000,
  sp: 'mopsi',
  sleep: false,
  gold: false,
  ...more,
})

test('two boop for one score, and a sleeper costs some of it', async () => {
  await play('boop2')
  const { data } = run<BoopParade>()
  data.spawn = 99
  data.slots[0] = up({})
  data.slots[8] = up({ gold: true })
  await game.press('[data-h="0"][data-side="0"]')
  await game.press('[data-h="8"][data-side="1"]')
  // The plain one and the golden one make 4 together; the sleeper below takes 2 away again.
  await game.until('both boops', () => run().score === 4)
  data.slots[4] = up({ sleep: true })
  await game.press('[data-h="4"]')
  await game.until('the sleeper', () => run().score === 2)
  expect(data.slots.every(({ st }) => st === 'empty')).toBe(true)
  // Lets the round run out almost at once instead of waiting for its full time.
  data.timeLeft = 0.01
  await game.shown('.game-result.win')
})

test('two guess in turns until five were made', async () => {
  await play('lr2')
  const { data } = run<Look>()
  for (let round = 1; round <= 5; round++) {
    await game.until('the question', () => !data.busy && data.round === round)
    // Odd rounds belong to side 0, even ones to side 1.
    expect(data.turn).toBe((round + 1) % 2)
    // The first three are right
    const way = round <= 3 ? data.target! : 1 - data.target!
    await game.press(`[data-d="${way}"]`)
    // The fifth guess ends the game, so there is no next round to press for.
    if (round < 5) await game.press('#pm-go')
  }
  await game.shown('.game-result.win')
  // Three right out of five are enough to win together.
  expect([data.wins, run().score, run().win]).toEqual([3, 3, true])
})
