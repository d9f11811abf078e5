import { PetArtData } from '../art/painted/catalogue'
import { PetArt } from '../art/painted/pictures'
import { petSVG } from '../art/pet/pet'
import { SPECIES } from '../art/species'
import { AU } from '../audio/graph'
import { Family } from '../care/family'
import { eggAutoHatch, triggerHatch } from '../care/hatching'
import { Actions } from '../care/home/actions'
import { openFeedPanel } from '../care/home/feeding'
import { Brutplatz } from '../care/nest'
import { offlineSim } from '../care/rules/catch-up'
import * as eggs from '../care/rules/eggs'
import { ENERGY, sleepPet, wakePet } from '../care/rules/energy'
import { doDeath, petSellValue, sellPet } from '../care/rules/farewell'
import { ageDays, computeCall, makeSick, petScale } from '../care/rules/needs'
import { Nutrition, PetNutritionCore } from '../care/rules/nutrition'
import { healPet, healState, newPet } from '../care/rules/pet'
import { PetIndex } from '../care/rules/pet-index'
import { addBond, addCoins, addMarken, addStars } from '../care/rules/purse'
import { simTick } from '../care/rules/simulation'
import { stageFor } from '../care/rules/stages'
import { plain } from '../core/dom'
import { L, LANG, t, tx } from '../core/texts'
import { BGS } from '../economy/backgrounds'
import { itemIcon } from '../economy/item-icon'
import { ITEMS } from '../economy/items'
import * as actions from '../garden/actions'
import * as catalogue from '../garden/catalogue'
import * as journal from '../garden/journal'
import * as model from '../garden/model'
import { handleBack } from '../shell/back-key'
import { PetLayoutLandscape } from '../shell/layout'
import { MoreBadges } from '../shell/more-badges'
import { More } from '../shell/pages/more'
import { Boarding } from '../shell/pages/onboarding'
import { ResetSpielstand } from '../shell/pages/reset'
import { Presentation007 } from '../shell/pages/title'
import { FX } from '../shell/particles'
import { ZibboPlayerText007 } from '../shell/player-text'
import { releaseFooterHtml, releaseIdentityV1 } from '../shell/release'
import { PetScreenArt043 } from '../shell/screen-art'
import { tabsHint } from '../shell/screens'
import { UI } from '../shell/ui'
import { SKY } from '../sky/sky'
import { SUN } from '../sky/sun'
import { Zibbo003 } from '../state/contract'
import { activePet, S } from '../state/game-state'
import { load } from '../state/load'
import { ZibboProfiles007 } from '../state/profiles'
import { PetOriginalStateImport, PetSingleSaveCodec } from '../state/projection'
import { adoptFresh, markDirty, save } from '../state/save'
import { exportCode, importCode } from '../state/save-code'
import { ZibboStore007 } from '../state/save-port'
import { bgSVG, paintBg } from '../world/scene/backdrops'
import { WELTBAU } from '../world/scene/drawers'
import { WELTDATA, WELTSZENE } from '../world/world-data'

/** What the phone app, another page or the browser's console calls by name. */
const NAMES = {
  AU,
  Actions,
  BGS,
  Boarding,
  Brutplatz,
  FX,
  Family,
  ITEMS,
  L,
  More,
  MoreBadges,
  Nutrition,
  PetArt,
  PetArtData,
  PetGarden044: Object.freeze({ ...catalogue, ...model, ...journal, ...actions }),
  PetIndex,
  PetLayoutLandscape,
  PetOriginalStateImport,
  PetScreenArt043,
  PetSingleSaveCodec,
  PetText063: Object.freeze({ unescapeOnce: plain }),
  Presentation007,
  ResetSpielstand,
  SKY,
  SPECIES,
  SUN,
  UI,
  WELTBAU,
  WELTDATA,
  WELTSZENE,
  Zibbo003,
  ZibboPlayerText007,
  ZibboProfiles007,
  ZibboStore007,
  __adoptFresh: adoptFresh,
  __handleBack: handleBack,
  __zibboReleaseFooterHtml: releaseFooterHtml,
  __zibboReleaseIdentityV1: releaseIdentityV1,
  activePet,
  bgSVG,
  exportCode,
  importCode,
  itemIcon,
  load,
  markDirty,
  paintBg,
  petSVG,
  save,
  t,
  tabsHint,
  tx,
}

/** The rules by which pets and eggs live. */
const LIFE = {
  PetNutritionCore,
  activeEgg: eggs.activeEgg,
  addBond,
  addCoins,
  addMarken,
  addStars,
  ageDays,
  anyEggReady: eggs.anyEggReady,
  computeCall,
  doDeath,
  eggAutoHatch,
  eggInventoryEnsure: eggs.eggInventoryEnsure,
  eggReady: eggs.eggReady,
  hatchInventoryEgg: eggs.hatchInventoryEgg,
  healPet,
  healState,
  makeInventoryEgg: eggs.makeInventoryEgg,
  makeSick,
  newPet,
  offlineSim,
  pauseInventoryEgg: eggs.pauseInventoryEgg,
  petScale,
  petSellValue,
  selectInventoryEgg: eggs.selectInventoryEgg,
  sellPet,
  simTick,
  sleepPet,
  stageFor,
  triggerHatch,
  wakePet,
}

/** The rules in force, for who looks at the game from outside. */
const snapshot = () => ({
  saveVersion: S.v,
  mode: S.mode,
  modeLocked: Boolean(S.modeLocked),
  sleepRate: ENERGY.SLEEP_PER_HOUR,
})

export function install(): void {
  Object.assign(Zibbo003, { openFeedPanel, snapshot })
  Object.assign(window, NAMES, LIFE)
  // These get replaced: every reader must see the newest
  Object.defineProperties(window, { S: { get: () => S }, LANG: { get: () => LANG } })
}
