import { draw } from '../../core/random'
import { now } from '../../core/time'
import {
  type CardsAction,
  type CardsState,
  COLOURS,
  type Colour,
  canPlay,
  isWild,
  needsWish,
  type Table,
} from './rules'

/** How quickly and how well the computer plays; the difficulty decides it. */
export interface Skill {
  /** Milliseconds that it thinks. */
  delay: number
  /** How often it plays its worst card instead of its best. */
  error: number
}

const SEAT = 1

export const isComputersTurn = (state: CardsState) => !state.over && state.cur === SEAT && !state.actionLock

export const hasThought = (state: CardsState, { delay }: Skill, time = now()) =>
  isComputersTurn(state) && time - state.aiReactionAt >= delay

/** The colour it holds most of. */
function favourite(state: Table): Colour {
  const count = (colour: Colour) => state.hands[SEAT].filter(({ c }) => c === colour).length
  return COLOURS.reduce((best, colour) => (count(colour) > count(best) ? colour : best))
}

/** What the computer does in its turn: special cards first, and a card from the pile when none fits. */
export function chooseAction(state: Table, { error }: Skill, random = draw): CardsAction {
  const hand = state.hands[SEAT]
  const playable = hand.filter(card => canPlay(state, card))
  if (!playable.length) return { kind: 'draw' }
  const special = playable.filter(card => isWild(card) || card.v === '+2' || card.v === '⦸')
  const sorted = [...special, ...playable.filter(card => !special.includes(card))]
  const card = random() < error ? sorted[sorted.length - 1] : sorted[0]
  return { kind: 'play', index: hand.indexOf(card), ...(needsWish(card) && { wish: favourite(state) }) }
}
