/*
 * Collects functions of the care modules in one object, `published`, under the names by which
 * callers outside reach them. Most entries are the modules' own functions, so a call passes
 * straight through with its arguments. Small wrappers stand where an argument is fixed, where
 * state must be read at the moment of the call, or where a changing value is exposed as a
 * property. The keys are independent of the module names: a function can be renamed inside its
 * module as long as its key here stays.
 */
import { poopSVG } from '../art/droppings'
import { petCapacity } from '../state/contract'
import { S } from '../state/game-state'
import * as hatching from './hatching'
import * as actions from './home/actions'
import * as dock from './home/dock'
import { drawDroppings } from './home/droppings'
import { emotionFor } from './home/emotion'
import * as feeding from './home/feeding'
import { walk } from './home/gait'
import * as gestures from './home/gestures'
import * as headZone from './home/head-zone'
import * as home from './home/home'
import * as lifeScenes from './home/life-scenes'
import { anim } from './home/pet-motion'
import { poseEnds } from './home/pose'
import * as nest from './nest'
import * as roles from './roles'
import { offlineSim } from './rules/catch-up'
import * as daytime from './rules/daytime'
import * as droppings from './rules/droppings'
import * as eggs from './rules/eggs'
import * as energy from './rules/energy'
import { doDeath, petSellValue, sellPet } from './rules/farewell'
import * as needs from './rules/needs'
import { Nutrition, PetNutritionCore } from './rules/nutrition'
import { healPet, healState, newPet } from './rules/pet'
import { addBond, addCoins, addMarken, addStars } from './rules/purse'
import { sicknessRoll, simTick } from './rules/simulation'
import { stageFor } from './rules/stages'

/**
 * The one-word actions all go through `actions.act` and differ only in the word they pass.
 * `doFeed` and `scoop` are handed on directly and bypass it.
 */
const Actions = {
  feed: () => actions.act('feed'),
  doFeed: feeding.doFeed,
  clean: () => actions.act('clean'),
  sleep: () => actions.act('sleep'),
  wake: () => actions.act('wake'),
  heal: () => actions.act('heal'),
  games: () => actions.act('games'),
  cuddle: () => actions.act('cuddle'),
  verjuengen: () => actions.act('verjuengen'),
  scoop: actions.scoop,
}

/** The home screen's part of the page. */
const UI = {
  anim,
  bindPetTouch: gestures.bindPetTouch,
  cancelPetGestures: gestures.cancelPetGestures,
  careCall: home.careCall,
  careFit061: headZone.careFit,
  clearHoldFeedback: gestures.clearHoldFeedback,
  closeDock: dock.closeDock,
  ctl061: headZone.obstacles,
  deathScene: lifeScenes.deathScene,
  dock: dock.drawDock,
  emotionFor,
  evolution: lifeScenes.evolution,
  grim: home.showGrim,
  grimFit061: headZone.grimFit,
  grimTimer: home.grimTimer,
  headZone: headZone.headZone,
  headZoneInstall: headZone.ready,
  holdFeedback: gestures.holdFeedback,
  homeEgg: home.homeEgg,
  jumpToHatch: nest.jumpToHatch,
  openDock: dock.openDock,
  poops: drawDroppings,
  spot061: headZone.freeSpot,
  statBars: home.statBars,
  suppressLongpressDockClick: gestures.swallowNextClick,
  _walk: walk,
  // A getter, because a plain property would copy the number once, while this object is built, and
  // never follow later poses.
  get hmPoseUntil() {
    return poseEnds.at
  },
  // Writes through to the shared `poseEnds`, so modules that read it there see a time set from
  // outside.
  set hmPoseUntil(at) {
    poseEnds.at = at
  },
}

/** The rules in force, for who looks at the game from outside. */
const snapshot = () => ({
  saveVersion: S.v,
  mode: S.mode,
  modeLocked: Boolean(S.modeLocked),
  sleepRate: energy.ENERGY.SLEEP_PER_HOUR,
})

/**
 * Some functions appear under a second name: `hatchEgg` and `hatchInventoryEgg` are the same one,
 * and so are `capacityFor` and the imported `petCapacity`. A change to such a function reaches
 * both names.
 */
export const published = {
  Actions,
  Nutrition,
  UI,
  Zibbo003: { snapshot },
  // The rules by which pets and eggs live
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
  // Unlike `capacityFor`, which wants a state passed in, this takes no argument and reads the
  // current `S` on each call.
  petPlatzKapazitaet: () => petCapacity(S),
  petScale: needs.petScale,
  petSellValue,
  poopCondition: droppings.poopCondition,
  poopFood: droppings.poopFood,
  poopSVG,
  poopSeed: droppings.poopSeed,
  poopStyleId: droppings.poopStyleId,
  resolvePendingForcedSleep: energy.resolvePendingForcedSleep,
  // Answers the role for a pet about to be added, so ask before it joins `S.pets`: with an empty
  // list it is 'haupt', with one pet or more 'geparkt'. These are the same two words that
  // `syncRoles` writes.
  rolleFuerNeuesTier: () => (S.pets.length ? 'geparkt' : 'haupt'),
  selectInventoryEgg: eggs.selectInventoryEgg,
  sellPet,
  sicknessRoll,
  simTick,
  sleepEnergy: energy.sleepEnergy,
  sleepPet: energy.sleepPet,
  stageFor,
  syncRoles: roles.syncRoles,
  // Place 0 alone starts a hatching. For `triggerHatch(2)` the comparison fails and the answer is
  // false, without a call; for 0 the answer is whatever `hatching.triggerHatch` returns.
  triggerHatch: (place: number) => place === 0 && hatching.triggerHatch(),
  wakePet: energy.wakePet,
}
