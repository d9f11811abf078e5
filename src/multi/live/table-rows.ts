/*
 * Ties seven table games to a match between two phones. A move comes in as a raw map, passes
 * `read`, which keeps checked fields only, and then `may`, where the game has one. A snapshot goes
 * the other way: the host puts a copy of its round through `hide`, if there is one, and the guest
 * takes it through `fit` or refuses it whole. So `hide` and `fit` must change together: what the
 * first takes out, the second can't demand.
 */
import { SPECIES } from '../../art/species'
import {
  type Check,
  isYesNo,
  listOf,
  mapOf,
  maybe,
  oneOf,
  orNull,
  text,
  whole,
  within,
} from '../../core/checks'
import { isCount, isFiniteNumber, isPlainMap, own, type PlainMap } from '../../core/numbers'
import type { GameActions } from '../../games/actions'
import {
  baseDeck,
  type Card,
  type CardsEvent,
  type CardsState,
  cardKey,
  isColour,
  type Phase,
  seenFrom,
} from '../../games/cards/rules'
import type { BoopDuel } from '../../games/duo/boop-duel-rules'
import { COLS, type FourInARow, ROWS } from '../../games/duo/connect-four-rules'
import type { PairsDuel } from '../../games/duo/pairs'
import type { RoundResult } from '../../games/duo/pairs-rules'
import type { StarChain } from '../../games/duo/star-chain-rules'
import { type MemoryBoard, type MemoryCard, seenCard } from '../../games/memory-rules'
import type { BoopParade, BoopSlot } from '../../games/solo/boop-rules'
import { type Look, type Visual, visualOf } from '../../games/solo/look-rules'
import type { LiveGame } from './types'

// Games that are made of elements: both phones see the same table, and each what its player may know.

const isSide = oneOf(0, 1)
const isNumber = within(-1e9, 1e9)
const isSpecies: Check = id => own(SPECIES, id) !== undefined
const isNobody = oneOf('')

const duel: LiveGame = {
  read: ({ kind, color, round, after }) =>
    kind === 'press' && isCount(color) && color < 3 && maybe(isCount)(round) && maybe(isNumber)(after)
      ? ({ kind, color, round, after } as GameActions['duel'])
      : null,
  // The seat isn't asked: both players may press in the same phase. A press during 'wait' passes
  // as well and is left to the rules of the game.
  may: data => ['go', 'wait'].includes((data as BoopDuel).phase),
  /** Who has pressed first is told when it is clear. */
  hide: ({ first: _first, ...open }) => open,
  // `first` is missing from the checked shape because `hide` has taken it out. A target of -1 is
  // valid too, one below the colours 0 to 2.
  fit: state =>
    mapOf<Omit<BoopDuel, 'first'>>({
      round: whole(0, 11),
      s1: whole(0, 10),
      s2: whole(0, 10),
      shownAt: isFiniteNumber,
      phase: oneOf('idle', 'wait', 'go', 'cool'),
      target: whole(-1, 2),
      pressed: maybe(
        mapOf<NonNullable<BoopDuel['pressed']>>({
          player: oneOf(1, 2),
          colour: whole(0, 2),
          isRight: isYesNo,
        }),
      ),
    })(state)
      ? state
      : null,
  scores({ data }) {
    const { s1 = 0, s2 = 0 } = data as Partial<BoopDuel>
    return [s1, s2]
  },
}

const CELL = listOf(isCount, 2, 2)

const c4: LiveGame = {
  read: ({ kind, col }) => (kind === 'drop' && isCount(col) && col < COLS ? { kind, col } : null),
  // `turn` counts the players 1 and 2, but seats are 0 and 1: turn 2 belongs to seat 1, the guest.
  may: (data, seat) => (data as FourInARow).turn - 1 === seat && !(data as FourInARow).over,
  // A winning line has at least four cells; a chip dropped between two threes joins 3 + 1 + 3 = 7,
  // hence the upper limit of `winCells`.
  fit: state =>
    mapOf<FourInARow & { spA: string; spB: string }>({
      g: listOf(listOf(whole(0, 2), COLS, COLS), ROWS, ROWS),
      turn: oneOf(1, 2),
      moves: whole(0, COLS * ROWS),
      over: isYesNo,
      spA: isSpecies,
      spB: isSpecies,
      lastR: maybe(whole(0, ROWS - 1)),
      lastC: maybe(whole(0, COLS - 1)),
      winCells: maybe(listOf(CELL, 4, 7)),
    })(state)
      ? state
      : null,
}

/**
 * Twelve cards make six pairs, so positions end at 11, and `pairs` and `found` at 6. `sp` may be
 * null, for a card whose species isn't told.
 */
const isGrid = mapOf<MemoryBoard & { t0: number }>({
  cards: listOf(
    mapOf<MemoryCard>({ sp: orNull(isSpecies), id: whole(0, 99), open: isYesNo, done: isYesNo }),
    12,
    12,
  ),
  open: listOf(whole(0, 11), 0, 2),
  moves: isCount,
  lock: isYesNo,
  pairs: whole(0, 6),
  found: whole(0, 6),
  t0: isFiniteNumber,
})

const isPairs = mapOf<PairsDuel>({
  seed: isFiniteNumber,
  player: isSide,
  r: maybe(isGrid),
  res: listOf(mapOf<RoundResult>({ score: isNumber, moves: isCount, time: isNumber }), 0, 2),
})

const pairs2: LiveGame = {
  read: ({ kind, index }) => (kind === 'flip' && isCount(index) && index < 12 ? { kind, index } : null),
  may: (data, seat) => (data as PairsDuel).player === seat,
  /** Nobody learns from the line what lies face down, or the seed that laid it. */
  hide(state) {
    const { r, ...rest } = state as unknown as PairsDuel
    // The seed is set to 0 and not left out, because `isPairs` demands a finite number there. `r`
    // is added only when there is a grid; the check allows its absence.
    return { ...rest, seed: 0, ...(r && { r: { ...r, cards: r.cards.map(seenCard) } }) }
  },
  // Builds a new round instead of handing on the one received: a null species becomes an empty
  // string, so that `sp` is a string on each card.
  fit(state) {
    if (!isPairs(state)) return null
    const { r, ...rest } = state as unknown as PairsDuel
    return {
      ...rest,
      ...(r && { r: { ...r, cards: r.cards.map(card => ({ ...card, sp: card.sp ?? '' })) } }),
    }
  },
}

const isStar = whole(0, 3)

const starchain: LiveGame = {
  read: ({ kind, index }) => (kind === 'pad' && isStar(index) ? { kind, index: index as number } : null),
  may: (data, seat) => {
    const { turn, phase } = data as StarChain
    return turn === seat && (phase === 'add' || phase === 'input')
  },
  // `lit` has one value more than there are pads: 0 to 3 name a pad, -1 names none.
  fit: state =>
    mapOf<StarChain>({
      seq: listOf(isStar, 0, 999),
      inp: isCount,
      turn: isSide,
      lit: whole(-1, 3),
      phase: oneOf('add', 'show', 'input', 'over'),
      play: maybe(
        mapOf<NonNullable<StarChain['play']>>({
          round: isCount,
          elapsed: isNumber,
          gap: within(1, 9999),
          note: isNumber,
        }),
      ),
    })(state)
      ? state
      : null,
}

/**
 * There is no `may` here, which `allowed` takes as a yes: both seats can boop while the run is in
 * play. With no `hide` either, the guest gets the whole round.
 */
const boop2: LiveGame = {
  read: ({ kind, index }) => (kind === 'boop' && isCount(index) && index < 9 ? { kind, index } : null),
  fit: state =>
    mapOf<BoopParade>({
      timeLeft: isNumber,
      spawn: isNumber,
      speed: within(0, 20),
      slots: listOf(
        mapOf<BoopSlot>({
          st: oneOf('empty', 'up'),
          until: isFiniteNumber,
          sleep: isYesNo,
          gold: isYesNo,
          sp: id => isNobody(id) || isSpecies(id),
        }),
        9,
        9,
      ),
    })(state)
      ? state
      : null,
}

const lr2: LiveGame = {
  read: ({ kind, dir }) => (kind === 'guess' && isSide(dir) ? { kind, dir: dir as number } : null),
  may: (data, seat) => (data as Look).turn === seat && !(data as Look).busy,
  /** Where the pet will look stays with the host until it does. */
  hide(state) {
    const { target: _target, targetLockedAt: _at, ...open } = state
    // Worked out from the whole state and not from `open`: the guest gets neither the target nor
    // its time, so the host has to send what is to be shown.
    return { ...open, visual: visualOf(state as unknown as Look) }
  },
  fit: state =>
    mapOf<Omit<Look, 'target' | 'targetLockedAt'>>({
      round: whole(1, 6),
      wins: whole(0, 5),
      busy: isYesNo,
      turn: isSide,
      required: maybe(whole(0, 5)),
      past: maybe(listOf(isYesNo, 0, 5)),
      visual: mapOf<Visual>({
        pose: oneOf('idle', 'left', 'right'),
        message: oneOf('ask', 'thinking', 'correct', 'miss'),
      }),
    })(state)
      ? state
      : null,
}

const CARDS = new Set(baseDeck().map(cardKey))
const isCard: Check = value => isPlainMap(value) && CARDS.has(cardKey(value as unknown as Card))
const isPhase = oneOf('normal', 'penalty')
/** A card of which nobody sees the face. */
const CLOSED: Card = { c: 'r', v: '?' }
/**
 * The same object stands in each place of the list, so none of these cards may be changed in
 * place.
 */
const closed = (count: number) => Array.from({ length: count }, () => CLOSED)

/**
 * The table as it travels to the guest: one open hand, and mere numbers for both hands and the
 * deck. `fit` fills in again what is left out here.
 */
interface CardsView
  extends Omit<
    CardsState,
    'hands' | 'deck' | 'actionSeq' | 'pauseReasons' | 'colorChoiceTurnId' | 'aiReactionAt' | '_aiBusy004'
  > {
  hand: Card[]
  counts: number[]
  deckCount?: number
}

const isCardsView = mapOf<CardsView>({
  hand: listOf(isCard, 0, 99),
  counts: listOf(whole(0, 99), 2, 2),
  deckCount: maybe(whole(0, 99)),
  top: isCard,
  cur: isSide,
  wish: orNull(isColour),
  moves: isCount,
  over: isYesNo,
  turnId: isCount,
  turnPhase: isPhase,
  turnMs: isNumber,
  turnRunning: isYesNo,
  pendingDraw: whole(0, 99),
  actionLock: isYesNo,
  lastAction: orNull(
    mapOf<CardsEvent>({
      id: text(80),
      actor: isSide,
      fromTurnId: isCount,
      turnId: isCount,
      kind: oneOf('play', 'draw'),
      reason: oneOf('timeout', 'manual'),
      card: orNull(isCard),
      drawn: whole(0, 99),
      wish: orNull(isColour),
      pendingDraw: whole(0, 99),
      phase: isPhase,
      rngCalls: isCount,
      count: whole(0, 99),
    }),
  ),
})

const cards: LiveGame = {
  read({ kind, index, wish, turnId, phase }) {
    if (!isCount(turnId) || !isPhase(phase)) return null
    const when = { turnId, phase: phase as Phase }
    if (kind === 'draw') return { kind, ...when }
    if (kind !== 'play' || !isCount(index) || (wish !== undefined && !isColour(wish))) return null
    return { kind, index, ...(wish && { wish }), ...when }
  },
  may(data, seat, action) {
    const { cur, over, actionLock, turnRunning, turnMs, turnId, turnPhase } = data as CardsState
    // A card played for turn 7 that arrives when the table is at turn 8 is refused, even if the
    // same seat is to move again; so is one made before the phase changed.
    const isNow = 'turnId' in action && action.turnId === turnId && action.phase === turnPhase
    return isNow && cur === seat && !over && !actionLock && turnRunning && turnMs > 0
  },
  hide(state) {
    const table = state as unknown as CardsState
    // Seat 1 is the guest. The size of the deck goes along as a number, so that `fit` can lay out
    // as many closed cards.
    return { ...seenFrom(1, table), deckCount: table.deck.length }
  },
  fit(state) {
    if (!isCardsView(state)) return null
    // With counts [5, 3], seat 0 gets five closed cards and seat 1 the hand that was sent. If
    // `deckCount` is absent, the deck is laid out with 20.
    const { hand, counts, deckCount = 20, ...open } = state as unknown as CardsView
    return {
      ...open,
      hands: [closed(counts[0]), hand],
      deck: closed(deckCount),
      actionSeq: open.moves,
      pauseReasons: {},
      colorChoiceTurnId: null,
      aiReactionAt: 0,
      _aiBusy004: false,
    }
  },
  event: ({ data }) => ({ ...(data as CardsState).lastAction }) as PlainMap,
}

export const tableRows = { duel, c4, pairs2, starchain, boop2, lr2, cards }
