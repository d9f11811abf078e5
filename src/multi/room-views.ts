/*
 * Decides whether a match described by another phone can be drawn here. Small checks are put
 * together into one check for each game, and canShow picks among them by the game that the view
 * names. Only when the form is sound does it compare values with each other: seats with the number
 * of players, then the view with the one shown before.
 */
import { type Check, isYesNo, listOf, mapOf, oneOf, orNull, text, whole, within } from '../core/checks'
import { isFiniteNumber, isPlainMap, own, type PlainMap } from '../core/numbers'
import type { RoomCardsEvent, RoomCardsView } from '../games/cards/room'
import { baseDeck, type Card, COLOURS, cardKey, isColour } from '../games/cards/rules'
import {
  type Bomb,
  type BombPlayer,
  type BombState,
  CUSHION,
  FLOOR,
  HEIGHT,
  WALL,
  WIDTH,
} from '../games/rooms/bomb-garden-rules'
import type { RoomState } from '../games/rooms/kernel'
import { type FlitzState, type Runner, TRACKS } from '../games/rooms/paw-dash-rules'
import type { PongState } from '../games/rooms/pong-rules'
import { isVariant, type RoomGame } from './room-protocol'

/**
 * Seats count from 0, so 3 is the last of four; canShow narrows this to the seats of the match at
 * hand.
 */
const isSeat = whole(0, 3)
/**
 * The type asks for a check of every field that the games share, except game, which each view pins
 * to its own name.
 */
const STATE: Omit<Record<keyof RoomState, Check>, 'game'> = {
  time: isFiniteNumber,
  over: isYesNo,
  winner: orNull(isSeat),
}

/**
 * Exactly two play, and x may lie a little outside the field, from -0.1 to 1.1, while y may not.
 */
const pong = mapOf<PongState>({
  ...STATE,
  game: oneOf('petpong'),
  players: listOf(
    mapOf<PongState['players'][number]>({ y: within(0, 1), target: within(0, 1), score: whole(0, 7) }),
    2,
    2,
  ),
  ball: mapOf<PongState['ball']>({
    x: within(-0.1, 1.1),
    y: within(0, 1),
    vx: within(-1, 1),
    vy: within(-1, 1),
    r: within(0.01, 0.03),
    motif: whole(0, 4),
  }),
  serve: within(0, 3),
})

const CELL = { x: whole(0, WIDTH - 1), y: whole(0, HEIGHT - 1) }

/**
 * The board must have one entry for each cell, no more and no fewer, so a position that passes
 * CELL has its place on it.
 */
const garden = mapOf<BombState>({
  ...STATE,
  game: oneOf('bombengarten'),
  variant: isVariant,
  board: listOf(oneOf(FLOOR, CUSHION, WALL), WIDTH * HEIGHT, WIDTH * HEIGHT),
  players: listOf(
    mapOf<BombPlayer>({
      ...CELL,
      alive: isYesNo,
      dir: whole(-1, 3),
      nextMove: isFiniteNumber,
      range: whole(1, 5),
      capacity: whole(1, 3),
    }),
    2,
    4,
  ),
  bombs: listOf(
    mapOf<Bomb>({ ...CELL, id: isFiniteNumber, owner: isSeat, range: whole(1, 5), at: isFiniteNumber }),
  ),
  flames: listOf(mapOf<BombState['flames'][number]>({ ...CELL, until: isFiniteNumber }), 0, 1000),
  powerups: listOf(mapOf<BombState['powerups'][number]>({ ...CELL, kind: oneOf('range', 'capacity') })),
  nextId: isFiniteNumber,
  ring: whole(0, 5),
  seed: isFiniteNumber,
})

/**
 * One bound serves all tracks, whichever variant the view names.
 */
const LONGEST_TRACK = Math.max(...TRACKS.map(({ length }) => length))

const dash = mapOf<FlitzState>({
  ...STATE,
  game: oneOf('pfotenflitz'),
  variant: isVariant,
  players: listOf(
    mapOf<Runner>({
      x: within(0, LONGEST_TRACK),
      y: within(0, 100),
      vy: within(-1000, 1000),
      duck: isYesNo,
      penalty: within(0, 2),
      checkpoint: isFiniteNumber,
      hits: isFiniteNumber,
      finished: orNull(isFiniteNumber),
      hitObstacle: isFiniteNumber,
    }),
    2,
    4,
  ),
})

/**
 * Cards out of a text are new objects, so they are compared by key. The '↺' of each colour is
 * added to the base deck here, because it has to pass as a card too.
 */
const CARDS = new Set([...baseDeck(), ...COLOURS.map(c => ({ c, v: '↺' }) as const)].map(cardKey))

const isCard: Check = value => isPlainMap(value) && CARDS.has(cardKey(value as unknown as Card))
const isCount = whole(0, CARDS.size * 2)

const ACTION = mapOf<Omit<RoomCardsEvent, 'fromTurnId'>>({
  id: text(80),
  actor: isSeat,
  kind: oneOf('play', 'draw'),
  card: orNull(isCard),
  wish: orNull(isColour),
  drawn: isCount,
})

/**
 * This view has no players; counts holds one number for each seat instead, and seatsOf takes the
 * number of seats from it.
 */
const cards = mapOf<RoomCardsView>({
  ...STATE,
  game: oneOf('cards'),
  deckCount: isCount,
  hand: listOf(isCard),
  counts: listOf(isCount, 2, 4),
  top: isCard,
  cur: isSeat,
  direction: isFiniteNumber,
  wish: orNull(isColour),
  moves: isFiniteNumber,
  turnId: isFiniteNumber,
  turnPhase: oneOf('normal', 'penalty'),
  turnMs: isFiniteNumber,
  turnRunning: isYesNo,
  pendingDraw: isCount,
  actionLock: isYesNo,
  animation: isFiniteNumber,
  lastAction: orNull(ACTION),
  placed: listOf(isSeat, 0, 4),
})

/**
 * The record needs an entry for every RoomGame, so a new game doesn't compile until it has a
 * check.
 */
const VIEWS: Readonly<Record<RoomGame, Check>> = {
  petpong: pong,
  bombengarten: garden,
  pfotenflitz: dash,
  cards,
}

/** How many play in a match that can be shown. */
export const seatsOf = ({ players, counts }: PlainMap): number => ((players ?? counts) as unknown[]).length

/** A match stays in its place, and nobody joins it. */
const isSameMatch = (one: PlainMap, other: PlainMap) =>
  one.game === other.game && one.variant === other.variant && seatsOf(one) === seatsOf(other)

/**
 * Whether a match that another phone describes holds what the games draw, and nothing that they could never hold.
 * `before` is what was shown of the same match.
 */
export function canShow(view: PlainMap, before: unknown = null): boolean {
  // This has to come first: seatsOf would throw on a view with neither players nor counts. Looking
  // only at own keys keeps a game called 'constructor' from finding something inherited.
  if (!own(VIEWS, view.game)?.(view)) return false
  const seats = seatsOf(view)
  // A winner of null and a missing cur pass, as they name no seat. In a match of two, winner 2
  // gets through isSeat but fails here, since 2 is not below 2.
  const known = [view.winner, view.cur].every(seat => !isFiniteNumber(seat) || seat < seats)
  return known && (!isPlainMap(before) || isSameMatch(before, view))
}
