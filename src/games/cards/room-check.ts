/*
 * Decides whether a received view may be shown, by running one check for each field named in a
 * table. Small checks are combined by `orNull`, `listOf` and `oneOf`, and `fits` applies such a
 * table to a map. `VIEW` does this for the whole view and hands its last action on to `ACTION`.
 */
import { isFiniteNumber, isPlainMap, type PlainMap } from '../../core/numbers'
import { isWholeWithin } from '../duo/kernel'
import type { RoomCardsEvent, RoomCardsView } from './room'
import { baseDeck, type Card, COLOURS, cardKey, isColour } from './rules'

type Check = (value: unknown) => boolean

/**
 * Cards are compared by key. The `↺` of each colour is added to the base deck's cards, and the set
 * drops keys that occur twice.
 */
const CARDS = new Set([...baseDeck(), ...COLOURS.map(c => ({ c, v: '↺' }) as const)].map(cardKey))

const isCard: Check = value => isPlainMap(value) && CARDS.has(cardKey(value as unknown as Card))
const isCount: Check = value => isWholeWithin(value, 0, CARDS.size * 2)
/**
 * Seats count from 0, so a table has four at most.
 */
const isSeat: Check = value => isWholeWithin(value, 0, 3)
const isYesNo: Check = value => typeof value === 'boolean'
const orNull =
  (check: Check): Check =>
  value =>
    value === null || check(value)
const listOf =
  (check: Check): Check =>
  value =>
    Array.isArray(value) && value.every(check)
const oneOf =
  (...words: string[]): Check =>
  value =>
    typeof value === 'string' && words.includes(value)

/**
 * A field that is absent reaches its check as undefined; the first check that fails ends the
 * search.
 */
const fits = (checks: Readonly<Record<string, Check>>, map: PlainMap) =>
  Object.entries(checks).every(([key, check]) => check(map[key]))

const ACTION: Record<keyof Omit<RoomCardsEvent, 'fromTurnId'>, Check> = {
  id: id => typeof id === 'string' && id.length <= 80,
  actor: isSeat,
  kind: oneOf('play', 'draw'),
  card: orNull(isCard),
  wish: orNull(isColour),
  drawn: isCount,
}

/**
 * The type asks for a check for each field of `RoomCardsView`, so a new field there doesn't
 * compile until it has one here.
 */
const VIEW: Record<keyof RoomCardsView, Check> = {
  game: oneOf('cards'),
  deckCount: isCount,
  hand: listOf(isCard),
  counts: listOf(isCount),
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
  lastAction: orNull(action => isPlainMap(action) && fits(ACTION, action)),
  over: isYesNo,
  winner: orNull(isSeat),
  placed: listOf(isSeat),
  time: isFiniteNumber,
}

/** Whether a table that another phone has sent holds nothing but cards and numbers: it becomes markup. */
export const isCardsView = (view: PlainMap): boolean => fits(VIEW, view)
