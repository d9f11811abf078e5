/*
 * Brings a match that is decided elsewhere onto the table of this phone, and sends the player's
 * moves back. `showMatch` notes the latest action in a queue; `presentNext` shows one after the
 * other, and `paint` draws the resting table once the queue is empty. The run itself carries the
 * table, the queue and the ids already seen, so repeated calls with the same data show nothing
 * twice. Moves go from the table through `play` and `submit` to the seating's `input`, tied to the
 * turn in which they were made.
 */
import { LANG, t, tx } from '../../core/texts'
import { resultShown } from '../result'
import { roomOf } from '../rooms/room-games'
import { cur, type GameRun } from '../run'
import { banner, medal, nameOf, resultPlaces } from './places'
import { cardFace, type Looks, moodOf } from './portraits'
import { deedText, type PublicAction, presentAction } from './present'
import type { RoomCardsAction, RoomCardsView } from './room'
import { type Card, type CardsState, type Colour, needsWish } from './rules'
import { CardTable, type Sight } from './table'
import { chooseColour } from './wish'

/** What a match that others decide shows of itself: a seat's view, or the state of a match for two. */
type Shown = RoomCardsView | CardsState

/** Who sits at this phone, and how to reach whoever decides the match. */
export interface Seating {
  seat: number
  names: readonly string[]
  looks?: readonly Looks[]
  active(): boolean
  input(action: RoomCardsAction): boolean
}

type Shot = PublicAction & { count: number }

declare module '../run' {
  interface GameRun {
    /** The painted table, and from what it was painted. */
    _originalCardView?: { table: CardTable; key: string; seating: Seating }
    /** Actions that were shown or wait for it, by their ids. */
    _originalSeen?: Set<string>
    _originalQueue?: Shot[]
    /**
     * True from the first queued action until the queue is empty; it keeps a second presentation
     * from starting meanwhile.
     */
    _originalAnimating?: boolean
    /** Waits until the last action has been shown. */
    _originalCompletion?: (() => void) | null
    /** The card for which a colour is being chosen. */
    _wishChoice004?: { turnId: number; phase: string; index: number } | null
  }
}

const EYE =
  '<svg class="icx" viewBox="0 0 24 24" aria-hidden="true"><path d="M2 12q10-13 20 0-10 13-20 0Z" fill="#fff7e6"/><circle cx="12" cy="12" r="4" fill="#3b2a58"/></svg>'

const MOST_SEEN = 128

const WATCHING = { de: 'schaut zu', en: 'watching' }

const isOn = (name = '') =>
  name ? tx({ de: `${name} ist dran`, en: `${name}'s turn` }) : t('multi_partner_turn')

/**
 * A seat's view has just its own `hand`, while the state of a match for two has all `hands`; the
 * field that is present tells them apart.
 */
const handOf = (data: Shown, seat: number): readonly Card[] =>
  'hand' in data ? data.hand : (data.hands?.[seat] ?? [])
const countsOf = (data: Shown): readonly number[] =>
  'counts' in data ? data.counts : (data.hands?.map(hand => hand.length) ?? [0, 0])
const pileOf = (data: Shown): number => ('deckCount' in data ? data.deckCount : (data.deck?.length ?? 0))
const placedIn = (data: Shown): readonly number[] => ('placed' in data ? data.placed : [])

function sightOf(data: Shown, seating: Seating, active: boolean): Sight {
  const { seat, names, looks } = seating
  const counts = countsOf(data)
  const placed = placedIn(data)
  const face = (of: number) => {
    // Seats that have finished hold no cards and would make everybody else cry, so they don't
    // count. If nobody is left to compare with, `Math.min()` gives Infinity, and the mood depends
    // on the own hand alone.
    const others = counts.filter((_count, other) => other !== of && !placed.includes(other))
    return looks?.[of] && cardFace(looks[of], moodOf(counts[of], Math.min(...others)))
  }
  // Rivals follow in seat order, starting after the own seat: for seat 2 of 4 this gives 3, 0, 1.
  const around = counts.map((_count, i) => (seat + i) % counts.length).slice(1)
  const mine = data.cur === seat && !data.over
  return {
    open: data,
    hand: handOf(data, seat),
    deckCount: pileOf(data),
    rivals: around.map(other => ({
      seat: other,
      name: nameOf(names, other),
      count: counts[other],
      face: face(other),
      rest:
        !data.over && placed.includes(other) && `${medal(placed.indexOf(other) + 1)} ${EYE} ${tx(WATCHING)}`,
    })),
    active,
    turn: data.over ? '' : mine ? t('multi_your_turn') : isOn(names[data.cur]),
    own: names[seat] || t('p1'),
    ownFace: face(seat),
    turnMs: data.turnMs,
    // With the last place the match is at its end: nobody goes on, and nobody watches
    banner: data.over || placed.length === counts.length ? '' : banner(placed, seat, names),
  }
}

const isActive = (data: Shown, { seat, active }: Seating) =>
  active() && data.cur === seat && !data.actionLock && data.turnRunning && !data.over

/** Hands an action of the turn that was seen to whoever decides the match. */
function submit(
  run: GameRun,
  turnId: number,
  action: Pick<RoomCardsAction, 'kind' | 'index' | 'wish'>,
): 'stale_turn' | boolean {
  // The data is read anew, because the turn may have passed since the table was drawn or the
  // colour chooser opened. A move from an older turn is dropped here and never reaches `input`.
  const data = run.data as Shown
  const { seating } = run._originalCardView!
  if (data.turnId !== turnId || !isActive(data, seating)) return 'stale_turn'
  const taken = seating.input({ ...action, turnId, phase: data.turnPhase })
  // A refused move keeps the open colour choice, so that the player can choose again.
  if (taken) run._wishChoice004 = null
  return taken
}

function play(run: GameRun, index: number, turnId: number): void {
  const { table, seating } = run._originalCardView!
  const data = run.data as Shown
  const card = handOf(data, seating.seat)[index]
  // An index without a card is submitted too, and left to whoever decides the match.
  if (!card || !needsWish(card)) {
    submit(run, turnId, { kind: 'play', index })
    return
  }
  run._wishChoice004 = { turnId, phase: data.turnPhase, index }
  const chooser = chooseColour(table.root, turnId, (wish: Colour) => {
    // The comparison with true matters: 'stale_turn' is a string and would count as a success.
    if (submit(run, turnId, { kind: 'play', index, wish }) === true) chooser.remove()
  })
}

function layTable(run: GameRun, root: HTMLElement, seating: Seating) {
  const known = run._originalCardView
  // The table is kept as long as it still hangs in this root; only the seating is renewed, which
  // the callbacks below read at the time of a move. Otherwise a new table starts with an empty
  // key.
  if (known?.table.root.parentElement === root) {
    known.seating = seating
    return known
  }
  const table = new CardTable(root, {
    draw: turnId => void submit(run, turnId, { kind: 'draw' }),
    play: (index, turnId) => play(run, index, turnId),
  })
  run._originalCardView = { table, key: '', seating }
  return run._originalCardView
}

/** Draws the table for the seat at this phone; when nothing has changed but the time, only the time. */
export function paint(run: GameRun, root: HTMLElement, seating: Seating): void {
  const data = run.data as Shown
  const view = layTable(run, root, seating)
  const active = isActive(data, seating)
  const { top, cur: turn, turnId, turnPhase, pendingDraw, wish, over } = data
  const seen = [handOf(data, seating.seat), top, countsOf(data), pileOf(data), placedIn(data), seating.names]
  // The remaining time is left out on purpose: with it, each tick would draw the whole table
  // again.
  const key = JSON.stringify([
    run.matchId,
    LANG,
    active,
    turn,
    turnId,
    turnPhase,
    pendingDraw,
    wish,
    over,
    seen,
  ])
  const choice = run._wishChoice004
  // A choice belongs to one turn and one phase; when either has moved on, it is forgotten.
  if (choice && (choice.turnId !== turnId || choice.phase !== turnPhase)) run._wishChoice004 = null
  if (key === view.key) {
    view.table.showTime(data.turnMs)
    return
  }
  // Only a newly laid table has an empty key. The cards are dealt then, and only before the first
  // move, so that joining a running match or coming back from an animation doesn't deal again.
  const isNew = !view.key
  view.key = key
  view.table.show(sightOf(data, seating, active))
  if (isNew && !data.moves) view.table.deal()
}

/** Notes an action that has not been seen yet. */
function queue(run: GameRun, { names }: Seating): void {
  const data = run.data as Shown
  const action = data.lastAction
  run._originalSeen ??= new Set()
  run._originalQueue ??= []
  const seen = run._originalSeen
  if (!action?.id || seen.has(action.id)) return
  seen.add(action.id)
  // A set keeps the order of insertion, so its first value is the oldest id; the 129th id pushes
  // out the first.
  if (seen.size > MOST_SEEN) seen.delete(seen.values().next().value!)
  const count = countsOf(data)[action.actor] ?? ('count' in action ? action.count : 0)
  // The copy stays as it is while it waits, even if the match data changes.
  run._originalQueue.push({ ...structuredClone(action), count, actorLabel: nameOf(names, action.actor) })
}

/**
 * Takes the next action and comes back here when it has been shown. With an empty queue it paints
 * the table and then reports completion.
 */
function presentNext(run: GameRun, root: HTMLElement, seating: Seating): void {
  const action = run._originalQueue!.shift()
  const animating = Boolean(action)
  run._originalAnimating = animating
  run._cardAnimation004 = animating
  if (!action) {
    paint(run, root, seating)
    const complete = run._originalCompletion
    // Cleared before the call, so that it runs once and a callback set during it isn't lost.
    run._originalCompletion = null
    complete?.()
    return
  }
  const { table } = layTable(run, root, seating)
  const mine = action.actor === seating.seat
  const after = {
    ...sightOf(run.data as Shown, seating, false),
    turn: deedText(action.actorLabel!, action.kind),
  }
  if (!table.sight) table.show(after)
  // No real key equals '-', so the next `paint` draws everything; as it isn't empty, nothing is
  // dealt.
  run._originalCardView!.key = '-'
  presentAction(run, table, action, after, mine, () => presentNext(run, root, seating))
}

/** Shows a match as it goes on: every action once and in order, then the table. */
export function showMatch(run: GameRun, root: HTMLElement, seating: Seating): void {
  queue(run, seating)
  // The action noted above isn't lost: the running presentation finds it in the queue when it gets
  // there.
  if (run._originalAnimating) return
  if (run._originalQueue!.length) presentNext(run, root, seating)
  else paint(run, root, seating)
}

export function room(run: GameRun, root: HTMLElement): void {
  const line = roomOf(run)
  if (!line || !run.data) return
  showMatch(run, root, {
    seat: line.seat,
    names: line.players.map(({ name }) => name),
    looks: line.players,
    active: () => run.state === 'play',
    input: action => line.input(action as never),
  })
}

/** Takes over what the room shows now. */
export function followRoom(run: GameRun, root: HTMLElement): void {
  // Without a room or a view, the data shown so far stays.
  run.data = roomOf(run)?.view ?? run.data
  room(run, root)
}

const LOOK = 25
const LOOK_HIDDEN = 200

/** Resolves once no action is shown or waits for it. */
export async function whenIdle(run: GameRun): Promise<void> {
  while (run.id === 'cards') {
    // Whoever waits must not go on with a match that has been replaced, so the promise is rejected
    // instead of resolved.
    if (run !== cur) throw new Error('MATCH_PROFILE_CHANGED')
    if (!run._originalAnimating && !run._originalQueue?.length) return
    await new Promise(resolve => setTimeout(resolve, document.hidden ? LOOK_HIDDEN : LOOK))
  }
}

export function install(): void {
  resultShown.on((run, card) => {
    const line = run.id === 'cards' ? roomOf(run) : null
    if (line)
      resultPlaces(
        card,
        run.data as RoomCardsView,
        line.seat,
        line.players.map(({ name }) => name),
      )
  })
}
