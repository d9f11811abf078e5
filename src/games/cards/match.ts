/*
 * Leads a match on one phone, with the player in seat 0 and the computer in seat 1. Deeds from the
 * table, the colour chooser and aiTurn meet in performAction, where the rules decide; a draw
 * forced by the clock comes from tick and joins at showResult. The result is presented first, and
 * only afterwards does afterAction complete it and end the match or call passScreen, which starts
 * the player's clock or the computer's thinking. finish also ends matches on two phones.
 */
import { sfx } from '../../audio/sound'
import { $, h } from '../../core/dom'
import { draw } from '../../core/random'
import { t } from '../../core/texts'
import { now } from '../../core/time'
import { confetti } from '../../shell/particles'
import { vib } from '../../shell/vibration'
import { activePet } from '../../state/game-state'
import { endMatch } from '../duo/match'
import type { GameRun } from '../run'
import { chooseAction, hasThought, isComputersTurn, type Skill } from './computer'
import { prepareDeck } from './painting'
import { cardFace, type Looks, moodOf, prepareFaces } from './portraits'
import { deedText, type PublicAction, presentAction } from './present'
import {
  activateTurn,
  applyAction,
  type CardsAction,
  type CardsResult,
  type CardsState,
  type Colour,
  canPlay,
  completeAction,
  needsWish,
  newData,
  tickState,
} from './rules'
import { CardTable, type Sight, showPlace } from './table'
import { chooseColour } from './wish'

export type CardsRun = GameRun<CardsState>

/** Who plays at this phone, and the computer. */
const ME = 0
const AI = 1

/**
 * Held weakly, so a game area that is dropped takes its table with it.
 */
const tables = new WeakMap<HTMLElement, CardTable>()

/** The table in a game's area; it is laid when there is none. */
function tableIn(run: CardsRun, root: HTMLElement): CardTable {
  const known = tables.get(root)
  // The area may have been filled anew since; a table that no longer hangs in it is replaced.
  if (known?.root.parentElement === root) return known
  const table = new CardTable(root, {
    draw: turnId => {
      if (isMyTurn(run, turnId)) performAction(run, root, { kind: 'draw' })
    },
    play: (index, turnId) => {
      if (isMyTurn(run, turnId)) play(run, root, index)
    },
  })
  tables.set(root, table)
  return table
}

/**
 * The turnId is the one the caller saw. A press or a colour that belongs to an earlier turn is
 * refused, even when it is the player's turn again.
 */
const isMyTurn = ({ state, data }: CardsRun, turnId: number) =>
  state === 'play' &&
  data.cur === ME &&
  data.turnId === turnId &&
  !data.over &&
  !data.actionLock &&
  data.turnRunning

/** Friends that play for the computer, in every match another one. */
const FRIENDS = ['flauschi', 'zahni', 'luni', 'wuschel', 'funki', 'schlupfi', 'traumi']
let friend: Looks = { species: FRIENDS[0], stage: 'kid' }

function myLooks(): Looks | null {
  const pet = activePet()
  return pet && { species: pet.species, stage: pet.stage, form: pet.form, acc: pet.acc, gold: pet.gold }
}

/** Asks somebody to the table and draws what the match will need, while the start card is read. */
export function prepare(): void {
  const others = FRIENDS.filter(species => species !== activePet()?.species)
  // The next one in the list, starting over at its end. The player's own species is left out; if
  // the last friend was of that species, indexOf gives -1 and the first of the others comes.
  friend = { species: others[(others.indexOf(friend.species ?? '') + 1) % others.length], stage: 'kid' }
  const looks = myLooks()
  prepareFaces(friend, ...(looks ? [looks] : []))
  prepareDeck()
  showPlace()
}

/** The table as the player of this phone sees it against the computer. */
function sightOf(run: CardsRun, drawn: [mine: number, others: number] = [0, 0]): Sight {
  const { data } = run
  const [mine, others] = data.hands.map(hand => hand.length)
  const looks = myLooks()
  return {
    open: data,
    hand: data.hands[ME],
    deckCount: data.deck.length,
    rivals: [
      {
        seat: AI,
        name: t('ai_label'),
        count: others,
        face: cardFace(friend, moodOf(others, mine, drawn[1])),
      },
    ],
    active: isMyTurn(run, data.turnId),
    turn: data.cur === ME ? t('multi_your_turn') : t('ai_thinks'),
    own: '',
    ownFace: looks ? cardFace(looks, moodOf(mine, others, drawn[0])) : undefined,
    turnMs: data.turnMs,
  }
}

export function render(run: CardsRun, root: HTMLElement): void {
  // After the end the table is left as it is, so a late call can't draw over the result.
  if (!run.data.over) tableIn(run, root).show(sightOf(run))
}

/** Plays a card of the hand; a wild one asks for its colour first. */
export function play(run: CardsRun, root: HTMLElement, index: number, wish?: Colour): CardsResult {
  const { data } = run
  const { turnId } = data
  const card = data.hands[data.cur][index]
  if (!card || !canPlay(data, card) || data.actionLock || !data.turnRunning)
    return { ok: false, error: 'card_illegal' }
  // A card without a wish to make, or with one already given, is played at once; otherwise nothing
  // has happened to the hand yet and the caller gets needsWish.
  if (!needsWish(card) || wish) return performAction(run, root, { kind: 'play', index, wish })
  // Marks the turn for which a colour is being chosen. passScreen clears it, so if time runs out
  // meanwhile, a colour tapped late finds no match and is dropped.
  data.colorChoiceTurnId = turnId
  const { root: table } = tableIn(run, root)
  const chooser = chooseColour(table, turnId, colour => {
    if (!isMyTurn(run, turnId) || data.colorChoiceTurnId !== turnId) return
    chooser.remove()
    performAction(run, root, { kind: 'play', index, wish: colour, fromColorChoice: true })
  })
  return { ok: false, error: 'wish_required', needsWish: true }
}

/** Does what was decided, shows it, and lets the match go on. */
function performAction(
  run: CardsRun,
  root: HTMLElement,
  action: CardsAction,
  options: { allowStopped?: boolean } = {},
): CardsResult {
  const result = applyAction(run.data, action, { rng: draw, ...options })
  if (result.ok) showResult(run, root, result)
  return result
}

function showResult(run: CardsRun, root: HTMLElement, result: CardsResult & { ok: true }): void {
  if (result.event.kind === 'play') {
    sfx('pop')
    vib(8)
  } else sfx('click')
  presentResult(run, root, result, () => {
    // The match may have ended while the card was in the air; then no further turn may start.
    if (!run.data.over) afterAction(run, root, result)
  })
}

export function presentResult(
  run: CardsRun,
  root: HTMLElement,
  { event }: { event: PublicAction },
  done: () => void,
): void {
  const mine = event.actor === ME
  // Only the one who acted has drawn: two cards for the computer give [0, 2], which changes its
  // mood and not that of the player's pet.
  const drawn: [number, number] = mine ? [event.drawn, 0] : [0, event.drawn]
  const who = event.actorLabel ?? (mine ? '' : t('ai_label'))
  // Nobody can act on the table while the deed is shown, even if the rules have already moved on
  // to the player.
  const after = { ...sightOf(run, drawn), active: false }
  after.turn = mine ? t('multi_your_turn') : deedText(who, event.kind)
  presentAction(run, tableIn(run, root), event, after, mine, done)
}

/** After an action that has been shown: the end, or the next turn. */
function afterAction(run: CardsRun, root: HTMLElement, result: CardsResult & { ok: true }): void {
  const { data } = run
  data._aiBusy004 = false
  // The next turn is not started here, because passScreen does that after the winner has been
  // looked at.
  completeAction(data, false)
  // Compared with undefined, because seat 0 is a valid winner and would count as false.
  if (result.winner !== undefined) finish(run, result.winner)
  else passScreen(run, root, data.cur)
}

/** Gives the turn to a seat. */
export function passScreen(run: CardsRun, root: HTMLElement, seat: number): void {
  const { data } = run
  data.turnRunning = false
  data.colorChoiceTurnId = null
  // The computer has no running clock; aiReady measures its delay from this moment.
  if (seat === AI) data.aiReactionAt = now()
  else activateTurn(data)
  render(run, root)
}

export function begin(run: CardsRun, root: HTMLElement): void {
  run.data = newData()
  // Rendering lays the table, so this has to come before the cards can be dealt on it.
  passScreen(run, root, ME)
  sfx('shuffle')
  tableIn(run, root).deal()
}

/** The player's time runs; when it is up, they draw. */
export function tick(run: CardsRun, dt: number): void {
  const { data } = run
  const root = $('#gamedom')
  if (!root || data.over || data.actionLock || document.hidden || data.cur !== ME) return
  const result = tickState(data, dt * 1000)
  // The remaining time is shown before the result, so the clock is up to date when the forced draw
  // begins.
  tableIn(run, root).showTime(data.turnMs)
  if (result?.ok) showResult(run, root, result)
}

export const aiReady = ({ data }: CardsRun, skill: Skill): boolean => hasThought(data, skill)

export function aiTurn(run: CardsRun, skill: Skill): boolean {
  const { data } = run
  const root = $('#gamedom')
  if (!root || data._aiBusy004 || !isComputersTurn(data)) return false
  // Set before acting, so that a further call during the presentation does nothing. afterAction
  // clears it; a refused action never gets there and must clear it below, or the computer would
  // stay silent.
  data._aiBusy004 = true
  // passScreen has left turnRunning false for the computer, hence allowStopped.
  const { ok } = performAction(run, root, chooseAction(data, skill), { allowStopped: true })
  if (!ok) data._aiBusy004 = false
  return ok
}

/** Ends the match, pays, and shows who has won. */
export function finish(run: CardsRun, winner: number): void {
  const { data } = run
  // Set before anything else, because tick, render and the callback of a running presentation all
  // look at over.
  Object.assign(data, { over: true, actionLock: false, turnRunning: false })
  const [mine, others] = data.hands.map(hand => hand.length)
  // When endMatch declines, nothing is celebrated and the picture stays.
  if (!endMatch(run, { winner: winner === ME ? ME : AI, scores: [mine, others], draw: '' })) return
  sfx('win')
  confetti(60)
  const looks = myLooks()
  // Without a pet there is no face, and the result keeps its usual icon.
  const face = looks && cardFace(looks, winner === ME ? 'excited' : 'cry')
  if (face)
    $('.game-result > .game-icon')?.replaceWith(h('div', { cls: 'hero' }, `<img src="${face}" alt="">`))
}
