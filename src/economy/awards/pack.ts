/*
 * Gathers the reward rules in one object for callers that bring their own state and time. Most
 * entries only adapt arguments and answers, while the rules themselves live in the imported
 * modules. Many change the given state in place; `ai.quote` works on a clone instead.
 */
import { eggInventoryEnsure, makeInventoryEgg } from '../../care/rules/eggs'
import { battleScar } from '../../care/rules/needs'
import { PetNutritionCore } from '../../care/rules/nutrition'
import { indexState, milestonesOf } from '../../care/rules/pet-index'
import { captureBotFacts } from '../../games/bots'
import { noteOpen } from '../../garden/journal'
import { sunOver } from '../../sky/sun'
import type { GameState } from '../../state/game-state'
import { recordRound } from '../daily-budget'
import { rewardUnseen } from './bonds'
import { ruleCatalogue } from './catalogue'
import { quote, scoreFacts } from './computer-runs'
import { bookDescent, type Descent, roomLoot } from './eggs-depths'
import { countDeed } from './events'
import { type MatchResult, payMatch, payRound, type Round } from './matches'
import { applyStep, steps } from './recorded-steps'
import { finishAward, finishDepth, finishSolo } from './recovery'
import { captureSoloResult } from './solo-results'

type Clock = Pick<DateConstructor, 'now'>

/** Runs a rule that changes a state, and answers the state. */
const changed = (state: GameState, rule: () => unknown): GameState => {
  // The rule's own answer is dropped, and the caller gets back the same object, not a copy.
  rule()
  return state
}

/**
 * Pays the state as well as answering the coins, so calling it twice pays twice.
 */
const payout = (state: GameState, round: Round, time: number) => payRound(state, round, time).coins

/** All that a reward follows, by the names and in the order in which programs without a screen ask for it. */
const PetAwardBookkeeping = {
  // Asked for anew at each reading, not once while loading.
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
    content: (state: GameState) => changed(state, () => noteOpen(undefined, state)),
  },
  events: {
    // Steps run from 0 to 2: quests, festival, experience. Any other throws, and a missing
    // `byGame` counts as true.
    phase: (state: GameState, deed: string, step: number, clock: Clock, byGame?: boolean) =>
      changed(state, () => countDeed(state, deed, step, clock.now(), byGame)),
  },
  awards: {
    legacy: (state: GameState, result: MatchResult, seat: number, time: number) =>
      changed(state, () => payMatch(state, result, seat, time)),
    quoteRoom: payout,
    record: recordRound,
    quoteSolo: payout,
  },
  eggs: {
    ensure: eggInventoryEnsure,
    // The inventory is put in order first, as of `seen`; the egg is then made as of `made` and
    // answered, not laid into `state.eggs` here.
    create: (state: GameState, wish: Parameters<typeof makeInventoryEgg>[0], seen: number, made: number) =>
      makeInventoryEgg(wish, eggInventoryEnsure(state, seen), made),
  },
  depth: {
    finish(
      state: GameState,
      { d, ...run }: Omit<Descent, 'dungeon'> & { d: { id: string } },
      won: boolean,
      rare: unknown,
      time: number,
    ) {
      // Anything but the two known letters means no egg.
      const egg = rare === 'm' || rare === 'l' ? rare : null
      const descent = { ...run, dungeon: d.id }
      // Only the first note is handed on as the diary, or null if there is none.
      const [diary = null] = rewardUnseen(state, () => void bookDescent(state, descent, won, egg, time))
      return { state, diary }
    },
    // The boss flag has no effect on the loot. At tier 2 and pay 1, 10 coins become 15 and 10
    // experience become 13.
    room: (tier: number, _boss: boolean, pay: number, coins: number, kxp: number) =>
      roomLoot(tier, pay, coins, kxp),
    // The pet is found by its id, so it need not be the active one.
    scar: (state: GameState, petId: string, won: boolean, time: number) =>
      changed(state, () =>
        battleScar(
          state.pets.find(pet => pet.id === petId),
          won,
          time,
        ),
      ),
  },
  ai: { captureLocal043: captureBotFacts, scoreLocal043: scoreFacts, quote, steps, applyStep },
}

/**
 * The test reads these from the page's window by their keys, so a renamed key breaks it.
 */
export const published = {
  PetAwardBookkeeping,
  PetFinishInterruptedAward: finishAward,
  PetFinishInterruptedSolo: finishSolo,
  PetFinishInterruptedDepth: finishDepth,
  PetCaptureSoloResult: captureSoloResult,
}
