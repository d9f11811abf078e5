import { isPlainMap } from '../../core/numbers'
import { fisherYates } from '../../core/random'
import { checkCount, copyOf, finish, isWholeWithin, type Kernel, nextSeed, rng } from '../rooms/kernel'
import type { Card, CardsEvent, CardsState, Colour, Table } from './rules'

type CardMachine = typeof import('./rules')

/** The public record of an action where three or four play. */
export interface RoomCardsEvent {
  id: string
  actor: number
  kind: 'play' | 'draw'
  card: Card | null
  wish: Colour | null
  drawn: number
  fromTurnId: number
}

interface RoomFields {
  game: 'cards'
  direction: number
  /** Seconds until the last action has been shown everywhere. */
  animation: number
  time: number
  winner: number | null
  seed: number
  pendingWinner?: number
}

/** Two play by the card machine's own turns. */
type Pair = CardsState & RoomFields

/** Three or four play for places; `placed` lists the seats that have theirs. */
type Crowd = Table & RoomFields & { placed: number[]; lastAction: RoomCardsEvent | null }

export type RoomCardsState = Pair | Crowd

/** What a player sees: the own hand, and of the others how many cards they hold. */
export interface RoomCardsView
  extends Pick<
      Table,
      'top' | 'cur' | 'wish' | 'moves' | 'turnId' | 'turnPhase' | 'turnMs' | 'turnRunning' | 'pendingDraw'
    >,
    Pick<RoomFields, 'game' | 'direction' | 'animation' | 'time' | 'winner'> {
  deckCount: number
  hand: Card[]
  counts: number[]
  actionLock: boolean
  lastAction: CardsEvent | RoomCardsEvent | null
  over: boolean
  placed: number[]
}

export interface RoomCardsAction {
  kind: 'play' | 'draw'
  index?: number
  wish?: Colour
  turnId: number
  phase: string
}

/** The time in which all phones show an action. */
const SHOWN_FOR = 1.25
const PLACE_SCORE = [30, 30, 20, 10]
const ACTION_KEYS = ['kind', 'index', 'wish', 'turnId', 'phase']

const isPair = (s: RoomCardsState): s is Pair => s.hands.length === 2

/** The draws of a running match come from its own state. */
const drawFrom = (s: RoomCardsState) => () => {
  s.seed = nextSeed(s.seed)
  return s.seed / 4294967296
}

/** The seat `steps` further on; who has a place already is passed over uncounted. */
function nextSeat({ hands, direction, placed }: Crowd, from: number, steps: number): number {
  let seat = from
  for (let left = steps; left > 0; ) {
    seat = (seat + direction + hands.length) % hands.length
    if (!placed.includes(seat)) left--
  }
  return seat
}

/** Makes the card game of a room out of the card machine; only the turns of three and four are its own. */
export function cardsKernel(base: CardMachine): Kernel<RoomCardsState, RoomCardsView> {
  const crowdDeck = () => [...base.baseDeck(), ...base.COLOURS.map((c): Card => ({ c, v: '↺' }))]

  function create(n: number, given: number): RoomCardsState {
    checkCount(n)
    const seed = given >>> 0
    const fields: RoomFields = { game: 'cards', direction: 1, animation: 0, time: 0, winner: null, seed }
    if (n === 2) {
      const state = base.newData(rng(seed))
      base.activateTurn(state)
      return Object.assign(state, fields)
    }
    return {
      ...fields,
      ...base.deal(fisherYates(crowdDeck(), rng(seed)), n, card => !base.isWild(card) && card.v !== '↺'),
      cur: 0,
      wish: null,
      moves: 0,
      placed: [],
      turnId: 1,
      turnPhase: 'normal',
      turnMs: base.TURN_MS,
      turnRunning: true,
      pendingDraw: 0,
      actionLock: false,
      actionSeq: 0,
      lastAction: null,
      over: false,
    }
  }

  /** The action when it belongs to this turn and is allowed in it; it comes from another phone. */
  function readAction(s: RoomCardsState, seat: number, given: unknown): RoomCardsAction | null {
    if (!isPlainMap(given) || s.over || s.actionLock || !s.turnRunning || seat !== s.cur) return null
    if (given.turnId !== s.turnId || given.phase !== s.turnPhase) return null
    if (Object.keys(given).some(key => !ACTION_KEYS.includes(key))) return null
    const { kind, index, wish } = given
    const action = given as unknown as RoomCardsAction
    if (kind === 'draw') return index === undefined && wish === undefined ? action : null
    const hand = s.hands[seat]
    if (kind !== 'play' || !isWholeWithin(index, 0, hand.length - 1)) return null
    const card = hand[index]
    const wished = base.needsWish(card) ? base.isColour(wish) : wish === undefined
    return wished && base.canPlay(s, card) ? action : null
  }

  function input(s: RoomCardsState, seat: number, given: unknown): boolean {
    const action = readAction(s, seat, given)
    if (!action) return false
    if (isPair(s)) {
      const { kind, index, wish } = action
      return show(s, base.applyAction(s, { kind, index, wish }, { rng: drawFrom(s) }))
    }
    act(s, action)
    return true
  }

  /** Gives everybody time to see what the card machine accepted. */
  function show(s: Pair, result: ReturnType<CardMachine['tickState']>): boolean {
    if (!result?.ok) return false
    if (result.winner !== undefined) s.pendingWinner = result.winner
    s.animation = SHOWN_FOR
    return true
  }

  function act(s: Crowd, { kind, index, wish }: RoomCardsAction): void {
    const { cur: actor, turnId: fromTurnId } = s
    let steps = 1
    let card: Card | null = null
    let drawn = 0
    if (kind === 'play') {
      card = base.layCard(s, index!, wish, drawFrom(s))
      if (card.v === '⦸') steps = 2
      if (card.v === '↺') s.direction = -s.direction
    } else {
      if (base.owesCards(s)) steps = 0
      drawn = base.takeCards(s, drawFrom(s), crowdDeck())
    }
    s.moves++
    place(s, actor)
    if (s.pendingWinner === undefined) {
      s.cur = nextSeat(s, actor, steps)
      s.turnId++
      s.turnPhase = s.pendingDraw > 0 ? 'penalty' : 'normal'
      s.turnMs = base.TURN_MS
    }
    s.actionLock = true
    s.turnRunning = false
    s.animation = SHOWN_FOR
    s.actionSeq++
    s.lastAction = {
      id: `roomcards-${s.actionSeq}`,
      actor,
      kind,
      card: card && base.copyCard(card),
      wish: s.wish,
      drawn,
      fromTurnId,
    }
  }

  /** An empty hand earns the next place; with the last but one, the last is decided too. */
  function place(s: Crowd, actor: number): void {
    if (s.hands[actor].length) return
    s.placed.push(actor)
    const left = s.hands.flatMap((_hand, seat) => (s.placed.includes(seat) ? [] : seat))
    if (left.length > 1) return
    s.placed.push(...left)
    s.pendingWinner = s.placed[0]
  }

  function tick(s: RoomCardsState, dt: number): void {
    if (s.over) return
    s.time += dt
    if (s.animation > 0) {
      s.animation = Math.max(0, s.animation - dt)
      if (s.animation > 0) return
      if (s.pendingWinner !== undefined) finish(s, s.pendingWinner)
      else {
        s.actionLock = false
        s.turnRunning = true
      }
      return
    }
    if (isPair(s)) {
      show(s, base.tickState(s, dt * 1000, { rng: drawFrom(s) }))
      return
    }
    s.turnMs = Math.max(0, s.turnMs - dt * 1000)
    if (s.turnMs === 0) act(s, { kind: 'draw', turnId: s.turnId, phase: s.turnPhase })
  }

  const project = (s: RoomCardsState, seat: number): RoomCardsView =>
    copyOf({
      game: s.game,
      deckCount: s.deck.length,
      hand: s.hands[seat],
      counts: s.hands.map(hand => hand.length),
      top: s.top,
      cur: s.cur,
      direction: s.direction,
      wish: s.wish,
      moves: s.moves,
      turnId: s.turnId,
      turnPhase: s.turnPhase,
      turnMs: Math.ceil(s.turnMs),
      turnRunning: s.turnRunning,
      pendingDraw: s.pendingDraw,
      actionLock: s.actionLock,
      animation: s.animation,
      lastAction: s.lastAction,
      over: s.over,
      winner: s.winner,
      placed: isPair(s) ? [] : s.placed,
      time: s.time,
    })

  function score(s: RoomCardsState, seat: number): number {
    const place = isPair(s) ? -1 : s.placed.indexOf(seat)
    return place < 0 ? Math.max(1, 30 - s.hands[seat].length) : PLACE_SCORE[place]
  }

  return { create, input, tick, project, score }
}
