import { isFiniteNumber } from '../../core/numbers'
import { draw, fisherYates } from '../../core/random'
import { now } from '../../core/time'

export type Colour = 'r' | 'g' | 'b' | 'y'

export interface Card {
  /** A colour, or `w` for a wild card. */
  c: Colour | 'w'
  v: string
}

export type Phase = 'normal' | 'penalty'

/** What lies on the table and in the hands, however many play. */
export interface Table {
  /** The pile; the first card is drawn next. */
  deck: Card[]
  hands: Card[][]
  top: Card
  cur: number
  /** The colour in force while a wild card lies on top. */
  wish: Colour | null
  moves: number
  over: boolean
  turnId: number
  turnPhase: Phase
  /** Milliseconds left in this turn. */
  turnMs: number
  /** The turn takes actions and its time runs. */
  turnRunning: boolean
  /** Cards owed by whose penalty turn it is. */
  pendingDraw: number
  /** An accepted action is still being shown; nothing else may happen. */
  actionLock: boolean
  actionSeq: number
}

export interface CardsState extends Table {
  lastAction: CardsEvent | null
  pauseReasons: Record<string, true>
  /** The turn for which the player is choosing a colour. */
  colorChoiceTurnId: number | null
  /** Since when the computer player may think. */
  aiReactionAt: number
  _aiBusy004: boolean
}

export interface CardsAction {
  kind: 'play' | 'draw'
  /** Which card of the hand to play. */
  index?: number
  wish?: Colour
  actor?: number
  turnId?: number
  reason?: 'timeout'
  fromColorChoice?: boolean
}

/** The public record of an accepted action. */
export interface CardsEvent {
  id: string
  actor: number
  fromTurnId: number
  turnId: number
  kind: 'play' | 'draw'
  reason: 'timeout' | 'manual'
  card: Card | null
  drawn: number
  wish: Colour | null
  pendingDraw: number
  phase: Phase
  rngCalls: number
  /** How many cards the actor holds now. */
  count: number
}

type CardsRefusal =
  | 'stale_or_locked'
  | 'color_choice_open'
  | 'turn_not_running'
  | 'card_index'
  | 'card_illegal'
  | 'wish_required'
  | 'action_kind'

export type CardsResult =
  | { ok: true; event: CardsEvent; winner?: number; sameActor: boolean }
  | { ok: false; error: CardsRefusal; needsWish?: true }

/** Answers numbers from 0 to 1; whoever drives a match decides which. */
type Random = () => number

interface Options {
  rng?: Random
  /** Lets an action through while the turn doesn't run. */
  allowStopped?: boolean
}

/** The time for one turn. */
export const TURN_MS = 45_000
export const HAND = 7

/** The colours and how their cards look; their order decides the deck and the rainbow. */
export const COLS: Record<Colour, string> = { r: '#C4435D', g: '#238366', b: '#356FAB', y: '#B88629' }
export const COLOURS = Object.keys(COLS) as Colour[]
export const VALUES = ['1', '2', '3', '4', '5', '6', '7', '8', '9', '⦸', '+2']
export const WILDS = ['★', '+4', '🌈']

export const isWild = (card: Card) => card.c === 'w'
const isPlus4 = (card: Card) => isWild(card) && card.v === '+4'
export const isRainbow = (card: Card) => isWild(card) && card.v === '🌈'
export const isCounter = (card: Card) => card.v === '+2' || isPlus4(card)
export const needsWish = (card: Card) => isWild(card) && !isRainbow(card)
export const isColour = (value: unknown): value is Colour => (COLOURS as unknown[]).includes(value)
export const cardKey = (card?: Card | null) => (card ? `${card.c}|${card.v}` : '')
export const copyCard = ({ c, v }: Card): Card => ({ c, v })

/** All 56 cards in an order that every device shares. */
export function baseDeck(): Card[] {
  const coloured = COLOURS.flatMap(c => VALUES.map((v): Card => ({ c, v })))
  const wild = WILDS.flatMap(v => Array.from({ length: 4 }, (): Card => ({ c: 'w', v })))
  return [...coloured, ...wild]
}

export const mkDeck = (rng: Random = draw) => fisherYates(baseDeck(), rng)

/** Gives every seat its hand and turns the first card up that `mayStart`; the others go under the pile. */
export function deal(deck: Card[], seats: number, mayStart: (card: Card) => boolean) {
  const hands = Array.from({ length: seats }, () => deck.splice(0, HAND))
  while (!mayStart(deck[0])) deck.push(deck.shift()!)
  return { deck, hands, top: deck.shift()! }
}

export function newData(rng: Random = draw): CardsState {
  const state: CardsState = {
    ...deal(mkDeck(rng), 2, card => !isWild(card)),
    cur: 0,
    wish: null,
    over: false,
    moves: 0,
    turnId: 0,
    turnPhase: 'normal',
    turnMs: TURN_MS,
    turnRunning: false,
    pendingDraw: 0,
    actionLock: false,
    pauseReasons: {},
    actionSeq: 0,
    lastAction: null,
    colorChoiceTurnId: null,
    aiReactionAt: 0,
    _aiBusy004: false,
  }
  beginTurn(state, 0, 'normal', false)
  return state
}

/** Fills an empty pile with every card of `all` that is neither in a hand nor on top. */
function reshuffle(table: Table, rng: Random = draw, all = baseDeck()): number {
  if (table.deck.length) return table.deck.length
  const held = new Map<string, number>()
  for (const card of [...table.hands.flat(), table.top]) {
    held.set(cardKey(card), (held.get(cardKey(card)) ?? 0) + 1)
  }
  const free = all.filter(card => {
    const count = held.get(cardKey(card)) ?? 0
    held.set(cardKey(card), count - 1)
    return count <= 0
  })
  table.deck = fisherYates(free, rng)
  return table.deck.length
}

/** Moves up to `count` cards to a hand; there may be fewer. */
function drawCards(table: Table, seat: number, count: number, rng: Random = draw, all?: Card[]): number {
  for (let drawn = 0; drawn < count; drawn++) {
    if (!reshuffle(table, rng, all)) return drawn
    table.hands[seat].push(table.deck.shift()!)
  }
  return count
}

export function beginTurn(state: CardsState, seat: number, phase: Phase, running: boolean): number {
  state.turnId++
  Object.assign(state, {
    cur: seat,
    turnPhase: phase,
    turnMs: TURN_MS,
    turnRunning: running,
    colorChoiceTurnId: null,
    aiReactionAt: now(),
  })
  return state.turnId
}

export function activateTurn(state: CardsState): boolean {
  if (state.over || state.actionLock) return false
  state.turnRunning = true
  state.aiReactionAt = now()
  return true
}

export function setPaused(state: CardsState | null | undefined, reason: string, on: boolean): boolean {
  if (!state || !reason) return false
  if (on) state.pauseReasons[reason] = true
  else delete state.pauseReasons[reason]
  return true
}

export const paused = (state: CardsState) => Object.keys(state.pauseReasons).length > 0

export const owesCards = (table: Pick<Table, 'turnPhase' | 'pendingDraw'>) =>
  table.turnPhase === 'penalty' && table.pendingDraw > 0

export function canPlay(
  table: Pick<Table, 'top' | 'wish' | 'turnPhase' | 'pendingDraw'> | null | undefined,
  card: Card | null | undefined,
): boolean {
  if (!table || !card) return false
  const { top } = table
  if (isCounter(card) && isCounter(top) && card.v !== top.v) return false
  if (owesCards(table)) return isCounter(card) && card.v === top.v
  if (isWild(card)) return true
  return card.c === (isWild(top) ? table.wish : top.c) || card.v === top.v
}

/** The table as a seat may see it: of other hands only the number of cards, and nothing of the pile. */
export function seenFrom<State extends Pick<CardsState, 'hands' | 'deck'>>(seat: number, state: State) {
  const { hands, deck: _deck, ...open } = state
  return { ...open, hand: hands[seat], counts: hands.map(({ length }) => length) }
}

/** The colour that a rainbow card rolls. */
function rollColour(rng: Random): Colour {
  const roll = rng()
  return COLOURS[Math.min(3, Math.floor(Math.max(0, isFiniteNumber(roll) ? roll : 0) * 4))]
}

function whyNotPlay(state: CardsState, { index, wish }: CardsAction): CardsRefusal | null {
  const card = Number.isInteger(index) ? state.hands[state.cur][index!] : undefined
  if (!card) return 'card_index'
  if (!canPlay(state, card)) return 'card_illegal'
  return needsWish(card) && !isColour(wish) ? 'wish_required' : null
}

function whyNot(state: CardsState | null, action: CardsAction, allowStopped = false): CardsRefusal | null {
  const timeout = action.reason === 'timeout'
  if (!state || state.over || state.actionLock) return 'stale_or_locked'
  if (Number.isInteger(action.actor) && action.actor !== state.cur) return 'stale_or_locked'
  if (Number.isInteger(action.turnId) && action.turnId !== state.turnId) return 'stale_or_locked'
  const choosing = state.colorChoiceTurnId === state.turnId
  if (choosing && !timeout && !action.fromColorChoice) return 'color_choice_open'
  const stopped = !state.turnRunning || state.turnMs <= 0
  if (stopped && !timeout && !allowStopped) return 'turn_not_running'
  state.colorChoiceTurnId = null
  if (action.kind === 'play') return whyNotPlay(state, action)
  return action.kind === 'draw' ? null : 'action_kind'
}

/** Puts a card from the hand on top; the colour in force afterwards is the one wished or rolled. */
export function layCard(table: Table, index: number, wish: Colour | undefined, rng: Random): Card {
  const [card] = table.hands[table.cur].splice(index, 1)
  table.top = copyCard(card)
  table.wish = needsWish(card) ? wish! : isRainbow(card) ? rollColour(rng) : null
  if (isCounter(card)) table.pendingDraw += card.v === '+2' ? 2 : 4
  return card
}

/** Takes the owed cards, or one. */
export function takeCards(table: Table, rng: Random, all?: Card[]): number {
  const count = owesCards(table) ? table.pendingDraw : 1
  if (owesCards(table)) table.pendingDraw = 0
  return drawCards(table, table.cur, count, rng, all)
}

/** Applies one action, which then stays locked until its driver has shown it and calls `completeAction`. */
export function applyAction(
  state: CardsState,
  action: CardsAction,
  { rng = draw, allowStopped }: Options = {},
): CardsResult {
  const error = whyNot(state, action, allowStopped)
  if (error) return { ok: false, error, ...(error === 'wish_required' && { needsWish: true }) }
  const { cur: actor, turnId: fromTurnId } = state
  let next = 1 - actor
  let card: Card | null = null
  let drawn = 0
  if (action.kind === 'play') {
    card = layCard(state, action.index!, action.wish, rng)
    if (card.v === '⦸') next = actor
  } else {
    if (owesCards(state)) next = actor
    drawn = takeCards(state, rng)
  }
  state.moves++
  state.actionSeq++
  const won = !state.hands[actor].length
  if (won) state.turnRunning = false
  else beginTurn(state, next, card && isCounter(card) ? 'penalty' : 'normal', false)
  state.actionLock = true
  const event: CardsEvent = {
    id: `cards005-${fromTurnId}-${state.actionSeq}`,
    actor,
    fromTurnId,
    turnId: state.turnId,
    kind: action.kind,
    reason: action.reason ?? 'manual',
    card: card && copyCard(card),
    drawn,
    wish: card && state.wish,
    pendingDraw: state.pendingDraw,
    phase: state.turnPhase,
    rngCalls: card && isRainbow(card) ? 1 : 0,
    count: state.hands[actor].length,
  }
  state.lastAction = event
  return { ok: true, event, ...(won && { winner: actor }), sameActor: !won && next === actor }
}

/** Ends the lock of an action that has been shown. */
export function completeAction(state: CardsState, running: boolean): void {
  state.actionLock = false
  if (running) activateTurn(state)
}

/** Counts the turn's time; at its end the player draws. */
export function tickState(
  state: CardsState | null,
  elapsedMs: number,
  { authoritative = true, rng = draw }: { authoritative?: boolean; rng?: Random } = {},
): CardsResult | null {
  if (!state || !authoritative || state.over || state.actionLock || !state.turnRunning || paused(state)) {
    return null
  }
  state.turnMs = Math.max(0, state.turnMs - Math.max(0, isFiniteNumber(elapsedMs) ? elapsedMs : 0))
  if (state.turnMs > 0) return null
  return applyAction(state, { kind: 'draw', reason: 'timeout' }, { rng, allowStopped: true })
}

/** The state as it travels to another phone, sharing nothing with the original. */
export const snapshot = (state: CardsState | null | undefined) =>
  state
    ? {
        schema: 1,
        deck: state.deck.map(copyCard),
        hands: state.hands.map(hand => hand.map(copyCard)),
        top: state.top ? copyCard(state.top) : null,
        cur: state.cur,
        wish: state.wish,
        over: Boolean(state.over),
        moves: state.moves,
        turnId: state.turnId,
        turnPhase: state.turnPhase,
        turnMs: Math.max(0, Math.round(state.turnMs)),
        turnRunning: Boolean(state.turnRunning),
        pendingDraw: state.pendingDraw,
        actionLock: Boolean(state.actionLock),
        lastAction: structuredClone(state.lastAction),
      }
    : null
