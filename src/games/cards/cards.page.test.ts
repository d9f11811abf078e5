/*
 * Drives the card game in a real page, through the same buttons and touches a player uses, and
 * reads the outcome from the run's data and the DOM. sitDown leads from the menu to a dealt match
 * against the computer; lay then swaps in known cards, because the deal is not known beforehand,
 * and pressCard plays from them. The last test feeds a match made with a fixed seed into the
 * room's painting. One game frame serves all tests, so each of them enters the game anew first.
 */
import { expect, test } from 'vitest'
import { testGame } from '../../surfaces/test-game'
import type { GameRun } from '../run'
import type { RoomCardsView } from './room'
import type { Card, CardsState } from './rules'

const game = testGame()

interface Page {
  Games: { cur: GameRun | null; _nextMatchMode: string; open(id: string): boolean }
  GAMEIMPL: { cards: { render(run: GameRun, root: Element | null): void } }
  S: { coins: number; stats: { games: number } }
  ZibboRules007: {
    cards: {
      create(seats: number, seed: number): RoomCardsView & { hands: Card[][] }
      project(state: object, seat: number): RoomCardsView
      input(state: object, seat: number, action: object): boolean
    }
  }
  PetOriginalCardsPresentation: {
    paint(run: GameRun, root: Element | null, seating: object): void
  }
}
const page = () => game.frame.contentWindow as unknown as Page
/**
 * The transform shrinks only what is seen: the frame covers 400 by 180 pixels, but the page inside
 * still lays itself out for 800 by 360.
 */
const lying = { width: '800px', height: '360px', transform: 'scale(0.5)', transformOrigin: '0 0' }
const root = () => game.page()!.querySelector('#gamedom')

async function sitDown(save: object = {}): Promise<GameRun<CardsState>> {
  // The given save is spread last, so it can replace the 100 coins.
  await game.enter({ coins: 100, ...save })
  await game.tap('#nav-games')
  await game.tap('[data-tab=vs]')
  await game.tap('[data-game=cards]')
  await game.press('#g-start')
  await game.until('the deal', () => page().Games.cur?.state === 'play')
  return page().Games.cur as GameRun<CardsState>
}

/** Puts these cards on the table, in the player's turn. */
function lay(run: GameRun<CardsState>, given: Partial<CardsState>): void {
  // Fields that are not given keep their values, so whose turn it is and whether its time runs
  // must already be right when this is called.
  Object.assign(run.data, given)
  page().GAMEIMPL.cards.render(run, root())
}

/**
 * The seat alone is not enough: while an action is still being shown the lock is set, and a press
 * would be refused.
 */
const myTurn = ({ data }: GameRun<CardsState>) => data.cur === 0 && !data.actionLock && data.turnRunning

/** The left rim of a card is free, whatever covers the rest. */
async function pressCard(index: number, below = 0): Promise<void> {
  const hand = root()!.querySelector('.card-own-hand')!
  // Only CSS transitions have a transitionProperty. Other animations in the hand are left out, so
  // one that never ends can't block the wait.
  const slide = () => hand.getAnimations({ subtree: true }).some(motion => 'transitionProperty' in motion)
  await game.until('the cards at rest', () => !root()!.querySelector('.flying-card') && !slide())
  const { width } = hand.querySelector(`[data-ci="${index}"]`)!.getBoundingClientRect()
  // Rectangles inside the frame know nothing of its transform, so distances are scaled here. For a
  // card 60 wide in a frame at half size, 12 - 30 = -18 becomes -9.
  const scale = game.frame.getBoundingClientRect().width / game.frame.offsetWidth
  await game.drum(`[data-ci="${index}"]`, 1, 50, scale * (12 - width / 2), scale * below)
}

test('a whole match by touch: refused, wished, answered, won and paid', async () => {
  const run = await sitDown()
  const others: Card[] = [
    { c: 'b', v: '1' },
    { c: 'b', v: '2' },
    { c: 'b', v: '3' },
  ]
  const mine: Card[] = [
    { c: 'g', v: '8' },
    { c: 'w', v: '★' },
    { c: 'y', v: '4' },
  ]
  // Green 8 fits neither red nor 5, the star may be played on it, and yellow 4 fits only once
  // yellow has been wished.
  lay(run, { top: { c: 'r', v: '5' }, hands: [mine, others] })
  await pressCard(0)
  expect([run.data.moves, root()!.querySelector('.card-hint')!.textContent]).toEqual([
    0,
    'Hier passt nur Rot oder 5.',
  ])
  await pressCard(1)
  await game.press('.passcard [data-wc=y]')
  await game.until('the wish', () => run.data.wish === 'y')
  // The wild card was move 1. The computer holds only blue, so against a wish for yellow it has to
  // draw: move 2, and four cards in its hand.
  await game.until('the answer of the computer', () => run.data.moves === 2 && myTurn(run))
  expect(run.data.hands[1]).toHaveLength(4)
  // The star has left the hand, so index 1 is now the yellow 4.
  await pressCard(1)
  // What the computer drew is not known, so its answer may be more than one move; the count is
  // only a lower bound.
  await game.until('another answer', () => run.data.moves >= 4 && myTurn(run))
  // The answer may have left a penalty, under which the green 8 would not fit, so phase and debt
  // are reset too. With a single card left, the next play wins.
  lay(run, { top: { c: 'g', v: '1' }, turnPhase: 'normal', pendingDraw: 0, hands: [[mine[0]], others] })
  await pressCard(0)
  await game.shown('.game-result #g-ag')
  expect([run.win, page().S.coins, page().S.stats.games]).toEqual([true, 108, 1])
})

test('on a lying phone the finger that plays a card chooses no colour with it', async () => {
  const run = await sitDown()
  Object.assign(game.frame.style, lying)
  await game.shown('.card-table.wide')
  const star: Card = { c: 'w', v: '★' }
  // Only the first card is replaced. The rest of the dealt hand stays, so playing the star does
  // not end the match.
  lay(run, { hands: [[star, ...run.data.hands[0].slice(1)], run.data.hands[1]] })
  // Where the colours come up
  await pressCard(0, -30)
  await game.press('.passcard [data-wc=y]')
  await game.until('the wish', () => run.data.moves === 1)
  expect(run.data.wish).toBe('y')
})

test('the number of the own cards stands beside no deed of the computer', async () => {
  const run = await sitDown()
  const seen = () =>
    root()!.querySelector('[data-card-hand-label]')!.checkVisibility({ visibilityProperty: true })
  // The label must be seen once before the press, or its absence afterwards would prove nothing.
  await game.until('the own turn', () => myTurn(run) && seen())
  await game.press('#uno-drawpile')
  await game.until('the deed of the computer', () => root()!.textContent!.includes('KI · '))
  expect(seen()).toBe(false)
})

test('who leaves while the cards are dealt leaves none of them in the air', async () => {
  await sitDown()
  // Taken before leaving, since the table can't be asked once it is gone. The animation objects
  // still tell their state: a cancelled one is idle, a held one would stay paused.
  const flights = root()!.getAnimations({ subtree: true })
  await game.press('#g-quit')
  await game.press('#dlg .danger')
  expect(flights.filter(({ playState }) => playState === 'paused')).toEqual([])
})

test('in a room of four the host decides, and everybody sees who has finished', async () => {
  await game.enter({})
  const { Games, ZibboRules007, PetOriginalCardsPresentation } = page()
  Games._nextMatchMode = 'room007'
  Games.open('cards')
  await game.press('#g-start')
  await game.until('the round', () => Games.cur?.state === 'play')
  const run = Games.cur!
  const { create, project, input } = ZibboRules007.cards
  const match = create(4, 77)
  const seating = {
    seat: 0,
    names: ['Mia', 'Tim', '<i>Bo', 'Ayla'],
    active: () => true,
    input: (action: object) => input(match, 0, action),
  }
  const show = (more: object = {}) => {
    // The view is made anew from the match each time; extra fields such as placed are laid over it
    // without touching the match.
    run.data = { ...project(match, 0), ...more }
    PetOriginalCardsPresentation.paint(run, root(), seating)
  }
  show()
  expect(root()!.querySelectorAll('[data-ci]')).toHaveLength(7)
  // The name looks like markup and must appear letter by letter, not as an element.
  expect(root()!.querySelector('[data-seat="2"] > b')!.textContent).toBe('<i>Bo: 7')
  await game.press('#uno-drawpile')
  expect([match.moves, match.cur]).toEqual([1, 1])
  // It is seat 1's turn now, so a second press by seat 0 must not count as a move.
  await game.press('#uno-drawpile')
  expect(match.moves).toBe(1)
  show({ placed: [2] })
  expect(root()!.querySelector('.card-banner')!.textContent).toBe(
    '1 <i>Bo ist fertig – Platz 1! Es geht um Platz 2 weiter.',
  )
  Object.assign(game.frame.style, lying)
  await game.shown('.card-table.wide')
  const [tim, bo, ayla, mia] = [...root()!.querySelectorAll('.rival, .me')].map(seat =>
    seat.getBoundingClientRect(),
  )
  expect([tim.bottom <= bo.top, bo.bottom <= ayla.top, mia.right <= 800]).toEqual([true, true, true])
  // Once all four seats are placed there is no place left to play for, and the banner is empty.
  show({ placed: [2, 1, 0, 3] })
  expect(root()!.querySelector('.card-banner')!.textContent).toBe('')
})
