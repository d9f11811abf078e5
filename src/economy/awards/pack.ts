import { eggInventoryEnsure, makeInventoryEgg } from '../../care/rules/eggs'
import { battleScar } from '../../care/rules/needs'
import { PetNutritionCore } from '../../care/rules/nutrition'
import { indexState, milestonesOf } from '../../care/rules/pet-index'
import { captureAiFacts043 } from '../../games/bots'
import { noteOpen } from '../../garden/journal'
import { sunOver } from '../../sky/sun'
import type { GameState } from '../../state/game-state'
import { recordRound } from '../daily-budget'
import { ruleCatalogue } from './catalogue'
import { quote, scoreFacts } from './computer-runs'
import { bookDescent, roomLoot } from './eggs-depths'
import { countDeed } from './events'
import { payMatch, payRound } from './matches'
import { applyStep, steps } from './recorded-steps'
import { finishAward, finishDepth, finishSolo } from './recovery'
import { captureSoloResult } from './solo-results'

/** All that a reward follows, for whoever works it out without a screen. */
const PetAwardBookkeeping = {
  get catalog() {
    return ruleCatalogue()
  },
  nutrition: PetNutritionCore,
  derived: {
    sun: (state: GameState, clock: new () => Date) =>
      sunOver(
        () => state,
        () => new clock(),
      ).upd(),
    index: indexState,
    milestones: milestonesOf,
    content(state: GameState): GameState {
      noteOpen(undefined, state)
      return state
    },
  },
  events: { phase: countDeed },
  awards: { legacy: payMatch, quoteRoom: payRound, record: recordRound, quoteSolo: payRound },
  eggs: {
    ensure: eggInventoryEnsure,
    create: (state: GameState, wish: Parameters<typeof makeInventoryEgg>[0], time: number) =>
      makeInventoryEgg(wish, state, time),
  },
  depth: {
    finish: bookDescent,
    room: roomLoot,
    scar: (state: GameState, petId: string, won: boolean, time: number) =>
      battleScar(
        state.pets.find(pet => pet.id === petId),
        won,
        time,
      ),
  },
  ai: { captureLocal043: captureAiFacts043, scoreLocal043: scoreFacts, quote, steps, applyStep },
}

export const published = {
  PetAwardBookkeeping,
  PetFinishInterruptedAward: finishAward,
  PetFinishInterruptedSolo: finishSolo,
  PetFinishInterruptedDepth: finishDepth,
  PetCaptureSoloResult: captureSoloResult,
}
