/*
 * Checks the life of a round in the page, with the fruit game as the example: pausing and
 * resuming, leaving, a failing start, the result card and the payment. Most steps go through taps
 * as a player makes them, while the page's own objects are used to read the state or to force an
 * ending. A round that is left must leave no trace in the save, and one that ends must be paid
 * exactly once.
 */
import { expect, test } from 'vitest'
import type { GameState } from '../state/game-state'
import { testGame } from '../surfaces/test-game'
import type { GameRun } from './run'

const game = testGame()

interface Page {
  S: GameState
  Games: {
    cur: GameRun | null
    start(): boolean
    end(win?: boolean | null): boolean
    setScore(score: number): void
    open(id: string): boolean
    close(): void
  }
  GAMEIMPL: Record<string, { init(): void }>
  UI: { show(screen: string): void }
  __handleBack(): boolean
}
const page = () => game.frame.contentWindow as unknown as Page
const state = () => page().Games.cur?.state
const count = (selector: string) => game.page().querySelectorAll(selector).length

/**
 * Enters with the given save and returns only when the round is in play, past the start card.
 */
async function begin(save: object = {}): Promise<void> {
  await game.enter(save)
  await game.tap('#nav-games')
  await game.press('[data-game=fruit]')
  await game.press('#g-start')
  await game.until('the round', () => state() === 'play')
}

/** The phone app is left, or comes back; both events arrive, as on a phone. */
function leave(away: boolean): void {
  // An own property covers the one that the document inherits. It must be configurable, or setting
  // the other value on the way back would throw.
  Object.defineProperty(game.page(), 'hidden', { value: away, configurable: true })
  game.page().dispatchEvent(new Event('visibilitychange'))
  game.frame.contentWindow!.dispatchEvent(new Event(away ? 'blur' : 'focus'))
}

test('an interrupted round waits, and goes on after a countdown', async () => {
  await begin()
  leave(true)
  expect([state(), page().Games.cur!._pauseReason003]).toEqual(['paused', 'background'])
  leave(false)
  // Coming back doesn't resume by itself: the round stays paused behind its card until the button
  // is pressed.
  expect([state(), count('#g-pcard')]).toEqual(['paused', 1])
  await game.press('#g-resume')
  await game.shown('#g-countdown003')
  leave(true)
  leave(false)
  // Leaving during the countdown cancels it. There must be one card again, not a second one on top
  // and not a countdown that runs on.
  expect([count('#g-countdown003'), count('#g-pcard')]).toEqual([0, 1])
  await game.press('#g-resume')
  await game.until('play', () => state() === 'play')
  expect(count('#g-countdown003')).toBe(0)

  await game.press('#g-quit')
  // The first answer in the dialog keeps the round and shows the pause card again; the other one,
  // below, gives it up.
  await game.press('#dlg .btn.ghost', 300)
  await game.shown('#g-pcard')
  await game.tap('#g-quit')
  await game.press('#dlg .btn.danger', 300)
  await game.shown('#scr-games.on [data-game=fruit]')
  // A round that was given up counts as no game and pays nothing.
  expect([state(), page().S.stats.games, page().S.coins]).toEqual([undefined, 0, 0])
})

test('the back key pauses a round, then leaves it; another screen leaves it at once', async () => {
  await begin()
  page().__handleBack()
  await game.shown('#g-pcard')
  // The same key means something else now: with the round already paused, it closes the game.
  page().__handleBack()
  expect([state(), count('#game.on')]).toEqual([undefined, 0])
  await game.press('[data-game=fruit]')
  await game.press('#g-start')
  page().UI.show('home')
  expect([state(), page().S.stats.games]).toEqual([undefined, 0])
})

test('a game that breaks as it begins leaves nobody before a dead screen', async () => {
  await game.enter({})
  page().Games.open('fruit')
  page().GAMEIMPL.fruit.init = () => {
    throw new Error('broken')
  }
  // The error still reaches the caller, but by then the round is gone and the game's screen is
  // closed.
  expect(() => page().Games.start()).toThrow('broken')
  expect([page().Games.cur, count('#game.on')]).toEqual([null, 0])
})

test('a round pays once, whoever ends it how often, and is on the device at once', async () => {
  // The save brings a carry of 1; this round, won with 45 points, turns it into a star and sets it
  // back to 0.
  await begin({ perfectStarCarry0032: 1 })
  page().Games.setScore(45)
  // Only the first call ends the round. The later ones give false and add nothing, even with
  // another outcome, so the stored sums below are those of one round.
  expect([page().Games.end(true), page().Games.end(true), page().Games.end(false)]).toEqual([
    true,
    false,
    false,
  ])
  expect(game.stored()).toMatchObject({
    coins: 22,
    stars: 1,
    perfectStarCarry0032: 0,
    best: { fruit: { standard: 45 } },
    stats: { games: 1, perfects: 1, coinsEarned: 22 },
    economy003: { gamePaid: 22, gameRuns: { fruit: 1 } },
  })
  await game.press('.game-result #g-ag')
  await game.until('another round', () => state() === 'play' && page().Games.cur!.score === 0)
  expect(page().S.pets[0].ene).toBeLessThan(100 - 5)
})

test('a finger that goes on tapping still sees how the round went', async () => {
  await begin()
  page().Games.end(true)
  const card = game.page().querySelector<HTMLElement>('.game-result')!
  // The rest of this tap is held back in tapLate until the buttons have stopped resting. Even then
  // it must not close the card; only the new tap at the end does.
  const tapLate = await game.tapOn(card.querySelector('#g-bk')!, () => card.inert)
  expect(count('.game-result')).toBe(1)
  await game.until('a button that takes taps', () => !count('.game-result .resting'))
  await tapLate()
  expect(count('.game-result')).toBe(1)
  await game.tap('.game-result #g-bk')
  expect(state()).toBeUndefined()
})

// The first pet is both tired and asleep and gets the words for tiredness, so that is checked
// before sleep. With 16 energy only the sleep stands in the way.
test.each([
  ['a tired pet', { ene: 10, sleeping: true }, 'zu müde'],
  ['a sleeping pet', { ene: 16, sleeping: true }, 'Pssst'],
])('%s does not play, but looks on when it is not needed', async (_, pet, words) => {
  await game.enter({ pets: [{ id: 'a', species: 'mopsi', name: '<i>Lotta</i>', ...pet }] })
  await game.tap('#nav-games')
  await game.press('[data-game=fruit]')
  expect((await game.shown('.toast')).textContent).toContain(words)
  // The list is worked out from left to right: no round after the refusal, then another game
  // opens, then its start card is there.
  expect([state(), page().Games.open('boop'), state()]).toEqual([undefined, true, 'intro'])
})
