/*
 * Gathers the rules, the course and the look of the card game into two objects. published-later.ts
 * puts both on window; the first is frozen, so its entries cannot be exchanged there.
 */
import { cardHTML } from '../games/cards/face'
import { presentResult, render } from '../games/cards/match'
import { motifSpecies } from '../games/cards/motifs'
import { resultPlaces } from '../games/cards/places'
import { paint, room, whenIdle } from '../games/cards/room-view'
import * as rules from '../games/cards/rules'

// The card game, as a match on two phones knows it.

export const ZibboCards005 = Object.freeze({
  schema: 1,
  renderOriginal: render,
  TURN_MS: rules.TURN_MS,
  phases: Object.freeze(['normal', 'penalty']),
  createState: rules.newData,
  deck: rules.mkDeck,
  canPlay: rules.canPlay,
  isCounter: rules.isCounter,
  applyAction: rules.applyAction,
  tick: rules.tickState,
  complete: rules.completeAction,
  pause: rules.setPaused,
  snapshot: rules.snapshot,
  motifSpecies,
  cardHTML,
  present: presentResult,
})

/**
 * Not frozen, but published-later.ts copies room into ZibboRules007 as renderCards at install; a
 * later replacement here does not reach that copy.
 */
export const PetOriginalCardsPresentation = { paint, room, whenIdle, resultPlaces }
