/*
 * Gathers the rules, the drawing and the room functions of the card game under fixed names in one
 * exported object. `renderCards` and the presentation's `room` are the same function, so both work
 * on the same state of a run.
 */
import { cardHTML } from './face'
import { presentResult, render } from './match'
import { motifSpecies } from './motifs'
import { resultPlaces } from './places'
import { paint, room, whenIdle } from './room-view'
import * as rules from './rules'

// The card game, as a match on two phones knows it.

const ZibboCards005 = Object.freeze({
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

const PetOriginalCardsPresentation = { paint, room, whenIdle, resultPlaces }

export const published = { PetOriginalCardsPresentation, ZibboCards005, ZibboRules007: { renderCards: room } }
