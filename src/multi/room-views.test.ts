/*
 * Tries canShow on views that the rules themselves make. A view is first accepted as it stands,
 * then one value in it is replaced and the same view has to be refused. A last test compares views
 * with each other, since a match may change neither its game, its place nor its number of seats.
 */
import { expect, test } from 'vitest'
import { ZibboRules007 } from '../games/rooms/room-rules'
import type { RoomGame } from './room-protocol'
import { canShow } from './room-views'

/** What seat 1 is told of a match that has just begun, as it comes from the other phone. */
function told(game: RoomGame, seats: number) {
  const state = ZibboRules007[game].create(seats, 1)
  // The way through JSON leaves a copy with only what a text can carry, so a test may change it
  // without touching the state of the rules.
  return JSON.parse(JSON.stringify(ZibboRules007[game].project(state as never, 1)))
}

/**
 * The lies count on these numbers: winner 2 is wrong only because petpong has seats 0 and 1, and
 * cur 3 only because three play cards.
 */
const MATCHES: Record<RoomGame, number> = { petpong: 2, bombengarten: 3, pfotenflitz: 3, cards: 3 }
const EVIL = '"><img src=x onerror=alert(1)>'
/**
 * JSON.stringify never writes Infinity, but JSON.parse makes it from a number such as 1e999.
 */
const HUGE = Number.POSITIVE_INFINITY

/** Each puts one value into the match that its rules never have. */
const LIES: [game: RoomGame, path: string, value: unknown][] = [
  ['petpong', 'players', null],
  ['petpong', 'players.2', { y: 0.5, target: 0.5, score: 0 }],
  ['petpong', 'players.1.score', EVIL],
  ['petpong', 'ball.motif', 5],
  ['petpong', 'ball.motif', 'constructor'],
  ['petpong', 'ball.x', HUGE],
  ['petpong', 'ball.r', 1e6],
  ['petpong', 'winner', 2],
  ['bombengarten', 'variant', 3],
  ['bombengarten', 'board', []],
  ['bombengarten', 'board.20', 7],
  ['bombengarten', 'players.0.x', null],
  ['bombengarten', 'bombs', [{ id: 1, x: 1, y: 1, owner: 0, range: 1e9, at: 2 }]],
  ['bombengarten', 'flames', [{ x: 1e9, y: 1, until: 2 }]],
  ['bombengarten', 'powerups', [{ x: 1, y: 1, kind: '__proto__' }]],
  ['pfotenflitz', 'variant', '__proto__'],
  ['pfotenflitz', 'players.1.x', HUGE],
  ['pfotenflitz', 'players.0.y', '5'],
  ['pfotenflitz', 'time', null],
  ['cards', 'top', { c: 'r', v: EVIL }],
  ['cards', 'hand', [{ c: EVIL, v: '1' }]],
  ['cards', 'hand', null],
  ['cards', 'counts', [7, EVIL, 7]],
  ['cards', 'cur', 3],
  ['cards', 'placed', { length: EVIL }],
  ['cards', 'pendingDraw', EVIL],
  ['cards', 'wish', 'constructor'],
  [
    'cards',
    'lastAction',
    { id: 'a', actor: 0, kind: 'play', card: { c: 'w', v: EVIL }, wish: null, drawn: 0 },
  ],
]

test.each(LIES)('%s is not shown with another %s: %j', (game, path, value) => {
  const view = told(game, MATCHES[game])
  expect(canShow(view)).toBe(true)
  const steps = path.split('.')
  const last = steps.pop()!
  // For 'players.1.score' this walks to view.players[1] and sets score there; with a single step
  // left by pop, the view itself is changed.
  steps.reduce((part, step) => part[step], view)[last] = value
  expect(canShow(view)).toBe(false)
})

test('a match stays the same game in the same place with the same seats', () => {
  const garden = told('bombengarten', 3)
  expect(canShow(garden, told('bombengarten', 3))).toBe(true)
  expect(canShow(garden, { ...garden, variant: 1 })).toBe(false)
  expect(canShow(garden, told('bombengarten', 4))).toBe(false)
  expect(canShow(garden, told('pfotenflitz', 3))).toBe(false)
  expect(canShow({ game: 'constructor' })).toBe(false)
})
