/*
 * Gathers the care of pets and eggs into two objects for callers that know it by name. Actions
 * holds what a player sets off, mostly by way of one common act, while LIFE reaches the rules
 * themselves. Most entries hand on a function unchanged; the few written out here add the current
 * game state or narrow what a caller may ask for. Some functions stand under two names, such as
 * hatchEgg and hatchInventoryEgg.
 */
import { poopSVG } from '../art/droppings'
import * as hatching from '../care/hatching'
import * as actions from '../care/home/actions'
import * as feeding from '../care/home/feeding'
import * as nest from '../care/nest'
import * as roles from '../care/roles'
import { offlineSim } from '../care/rules/catch-up'
import * as daytime from '../care/rules/daytime'
import * as droppings from '../care/rules/droppings'
import * as eggs from '../care/rules/eggs'
import * as energy from '../care/rules/energy'
import { doDeath, petSellValue, sellPet } from '../care/rules/farewell'
import * as needs from '../care/rules/needs'
import { PetNutritionCore } from '../care/rules/nutrition'
import { healPet, healState, newPet } from '../care/rules/pet'
import { addBond, addCoins, addMarken, addStars } from '../care/rules/purse'
import { sicknessRoll, simTick } from '../care/rules/simulation'
import { stageFor } from '../care/rules/stages'
import { petCapacity } from '../state/contract'
import { S } from '../state/game-state'

/**
 * The entries with an arrow take no arguments: whatever a caller passes, such as a click event,
 * does not reach act. doFeed and scoop are handed on as they are and do receive it.
 */
export const Actions = {
  feed: () => actions.act('feed'),
  doFeed: feeding.doFeed,
  clean: () => actions.act('clean'),
  // Goes through act like a tap on the button, whereas LIFE.sleepPet calls the energy rules
  // directly.
  sleep: () => actions.act('sleep'),
  wake: () => actions.act('wake'),
  heal: () => actions.act('heal'),
  games: () => actions.act('games'),
  cuddle: () => actions.act('cuddle'),
  verjuengen: () => actions.act('verjuengen'),
  scoop: actions.scoop,
}

/** The rules by which pets and eggs live. */
export const LIFE = {
  PetNutritionCore,
  achCheck: needs.achCheck,
  achVal: needs.achVal,
  activeEgg: eggs.activeEgg,
  addBond,
  addCoins,
  addMarken,
  addStars,
  ageDays: needs.ageDays,
  anyEggReady: eggs.anyEggReady,
  battleScar: needs.battleScar,
  cancelEggHatch: hatching.cancelEggHatch,
  capacityFor: petCapacity,
  commitPetSwitch: roles.commitPetSwitch,
  computeCall: needs.computeCall,
  doDeath,
  eggAutoHatch: hatching.eggAutoHatch,
  eggCrack: eggs.eggCrack,
  eggElapsed: eggs.eggElapsed,
  eggHeat: eggs.eggHeat,
  eggInventoryEnsure: eggs.eggInventoryEnsure,
  eggInventoryIdentity: eggs.eggInventoryIdentity,
  eggInventoryNumber: eggs.eggInventoryNumber,
  eggInventoryText: nest.eggInventoryText,
  eggInventoryTick: eggs.eggInventoryTick,
  eggProgress: eggs.eggProgress,
  eggReady: eggs.eggReady,
  eggRemain: eggs.eggRemain,
  eggStage: eggs.eggStage,
  enforceEnergyState: energy.enforceEnergyState,
  forceSleepPet: energy.forceSleepPet,
  hasBlanket: energy.hasBlanket,
  hatchEgg: eggs.hatchInventoryEgg,
  hatchInventoryEgg: eggs.hatchInventoryEgg,
  healPet,
  healState,
  inWorkWin: daytime.inWorkWin,
  makeInventoryEgg: eggs.makeInventoryEgg,
  makePoop: droppings.makePoop,
  makeSick: needs.makeSick,
  mealNow: daytime.mealNow,
  newPet,
  normalizePoop: droppings.normalizePoop,
  offlineSim,
  openFeedPanel004: feeding.openFeedPanel,
  pauseInventoryEgg: eggs.pauseInventoryEgg,
  petActivityRunning: energy.petActivityRunning,
  // Looks up S at each call, so the answer fits the game as it stands then; capacityFor is the
  // same function for a state that the caller brings along.
  petPlatzKapazitaet: () => petCapacity(S),
  petScale: needs.petScale,
  petSellValue,
  poopCondition: droppings.poopCondition,
  poopFood: droppings.poopFood,
  poopSVG,
  poopSeed: droppings.poopSeed,
  poopStyleId: droppings.poopStyleId,
  resolvePendingForcedSleep: energy.resolvePendingForcedSleep,
  // Has to be asked before the new pet joins the list. With no pets the answer is haupt; with one
  // or more it is geparkt, so asking afterwards would park even the very first pet.
  rolleFuerNeuesTier: () => (S.pets.length ? 'geparkt' : 'haupt'),
  selectInventoryEgg: eggs.selectInventoryEgg,
  sellPet,
  sicknessRoll,
  simTick,
  sleepEnergy: energy.sleepEnergy,
  sleepPet: energy.sleepPet,
  stageFor,
  syncRoles: roles.syncRoles,
  // Only place 0 hatches, and the result is then that of triggerHatch. Any other place gives false
  // and changes nothing; the comparison is strict, so the string 0 does not count either.
  triggerHatch: (place: number) => place === 0 && hatching.triggerHatch(),
  wakePet: energy.wakePet,
}
