/*
 * Plays the colour duel against the computer in a framed copy of the game. The play function goes
 * through the menu and returns the running match, whose data the tests then watch and sometimes
 * change. Waiting on phase and points instead of fixed times matters, because the colour comes
 * after a random pause.
 */
import { expect, test } from 'vitest'
import { testGame } from '../../surfaces/test-game'
import type { GameRun } from '../run'

const game = testGame()

interface Duel {
  round: number
  s1: number
  s2: number
  phase: string
  target: number
}
interface Page {
  Games: { cur: GameRun<Duel> }
  GameAI003: { clear(): void }
}
const page = () => game.frame.contentWindow as unknown as Page

async function play(mode: string): Promise<GameRun<Duel>> {
  await game.enter({ mode })
  await game.tap('#nav-games')
  await game.tap('#gamestabs [data-tab=vs]')
  await game.tap('[data-game=duel]')
  await game.press('#g-start')
  await game.until('the round', () => page().Games.cur?.state === 'play')
  return page().Games.cur
}

test('the right colour scores, the wrong one and a press too early give the point away', async () => {
  const run = await play('standard')
  const { data } = run
  await game.until('the computer at its place', () =>
    game.page().querySelector('[data-side="2"]')!.textContent.includes('KI'),
  )
  // Silences the computer once it has taken its place, so only the presses below can score.
  page().GameAI003.clear()
  // No colour is shown yet, so this press counts as too early, and the point goes to player 2.
  await game.press('[data-du="1-0"]')
  await game.until('the first point', () => data.s2 === 1)
  const colour = () => game.until('the colour', () => data.phase === 'go')
  await colour()
  // A tap on the rival's button must change nothing: the phase stays at go and the points at 0 to
  // 1.
  await game.tap('[data-du="2-0"]')
  expect([data.phase, data.s1, data.s2]).toEqual(['go', 0, 1])
  await game.press(`[data-du="1-${data.target}"]`)
  await game.until('the second point', () => data.s1 === 1)
  await colour()
  // One further round the three colours is surely a wrong one: target 2 gives button 0.
  await game.press(`[data-du="1-${(data.target + 1) % 3}"]`)
  await game.until('the third point', () => data.s2 === 2)
  // The third round is decided and the next is already on its way. It raises round from 10 to 11,
  // which is past the last, so the match ends as a draw with win null.
  Object.assign(data, { round: 10, s1: 5, s2: 5 })
  await game.until('the end', () => run.state === 'over')
  // Also for who leaves before the card has come
  expect([run.win, game.stored().stats.games]).toEqual([null, 1])
  expect(game.page().querySelector('.game-result')!.checkVisibility({ visibilityProperty: true })).toBe(false)
  expect((await game.shown('.game-result')).textContent).toContain('Geschafft!')
})

test('on a small lying phone no button moves when a colour shows', async () => {
  Object.assign(game.frame.style, { width: '568px', height: '320px' })
  const { data } = await play('easy')
  const right = () => game.page().querySelector('[data-du="1-2"]')!.getBoundingClientRect().right
  const before = right()
  expect(before).toBeLessThan(568)
  await game.until('the colour', () => data.phase === 'go')
  expect(right()).toBe(before)
})

test('the computer answers, but not before a rival could', async () => {
  const { data } = await play('easy')
  await game.until('the colour', () => data.phase === 'go')
  // The clock starts when the test notices the colour, not exactly when it appears.
  const seen = performance.now()
  // The sum is watched because a wrong answer of the computer gives its point to player 1.
  await game.until('its answer', () => data.s1 + data.s2 === 1)
  expect(performance.now() - seen).toBeGreaterThan(500)
})
