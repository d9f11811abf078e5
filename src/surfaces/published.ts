/*
 * Gathers functions, tables and live values from all over the game into components with fixed
 * names, and install hangs them on the window. Most entries are plain references, taken when the
 * module is loaded. Values that get replaced or that others may write go through withFields, which
 * turns them into accessors on the game's own state. Some functions of PetWorldArt also translate
 * the argument order that callers use into the one that the painting modules take. The keys are
 * what callers depend on: a function behind a key can be renamed freely, the key can't.
 */
import * as artCatalogue from '../art/painted/catalogue'
import { petSVG } from '../art/pet/pet'
import { SPECIES } from '../art/species'
import * as dock from '../care/home/dock'
import { drawDroppings } from '../care/home/droppings'
import { emotionFor } from '../care/home/emotion'
import { walk } from '../care/home/gait'
import * as gestures from '../care/home/gestures'
import * as headZone from '../care/home/head-zone'
import * as home from '../care/home/home'
import * as lifeScenes from '../care/home/life-scenes'
import { anim } from '../care/home/pet-motion'
import { poseEnds } from '../care/home/pose'
import * as nest from '../care/nest'
import { ENERGY } from '../care/rules/energy'
import { Nutrition } from '../care/rules/nutrition'
import { plain } from '../core/dom'
import { L, LANG, t, tx } from '../core/texts'
import { BGS } from '../economy/backgrounds'
import { itemIcon } from '../economy/item-icon'
import { ITEMS } from '../economy/items'
import * as gardenActions from '../garden/actions'
import * as gardenCatalogue from '../garden/catalogue'
import * as gardenJournal from '../garden/journal'
import * as gardenModel from '../garden/model'
import { handleBack } from '../shell/back-key'
import * as clearances from '../shell/clearances'
import * as dialog from '../shell/dialog'
import { homeRefresh } from '../shell/home-refresh'
import { moment } from '../shell/moment'
import * as more from '../shell/pages/more'
import { ResetSpielstand } from '../shell/pages/reset'
import { playerText } from '../shell/player-text'
import { releaseFooterHtml, releaseIdentityV1 } from '../shell/release'
import { screenArt } from '../shell/screen-art'
import * as screens from '../shell/screens'
import * as bubble from '../shell/speech-bubble'
import { toast } from '../shell/toasts'
import * as topBar from '../shell/top-bar'
import { scr } from '../shell/ui'
import * as sky from '../sky/sky'
import { SUN } from '../sky/sun'
import { Zibbo003 } from '../state/contract'
import { activePet, S } from '../state/game-state'
import { load } from '../state/load'
import { profileStore } from '../state/profiles'
import { PetOriginalStateImport, PetSingleSaveCodec } from '../state/projection'
import { adoptFresh, markDirty, save } from '../state/save'
import { exportCode, importCode } from '../state/save-code'
import { saveStore } from '../state/save-port'
import type { BuildingId } from '../world/model/catalogue'
import type { GardenLayout } from '../world/model/layouts'
import * as roaming from '../world/roaming'
import { bgSVG, paintBg } from '../world/scene/backdrops'
import { WELTBAU } from '../world/scene/drawers'
import { nursery } from '../world/scene/nest-cave'
import * as painted from '../world/scene/painted-layers'
import { roomLayout } from '../world/scene/room-layout'
import { type RoomScene, roomPicture } from '../world/scene/room-picture'
import { WELTAPI } from '../world/world-api'
import { WELTDATA, WELTSZENE } from '../world/world-data'
import * as care from './published-care'
import * as sound from './published-sound'

// What the phone app, another page or the browser's console calls by name. Nothing inside the game goes through here.

/** A field of a component that shows the game's own value and, where others may write it, takes theirs. */
type Fields = Record<string, [read: () => unknown, write?: (value: never) => void]>

/**
 * Adds the fields to the object it was given and returns that same object, so it works for a
 * component here as well as for the window. The return type stays T: TypeScript doesn't know the
 * added fields, and reading them in typed code needs a cast.
 */
function withFields<T extends object>(component: T, fields: Fields): T {
  for (const [name, [get, set]] of Object.entries(fields)) {
    // A field without a write function gets no setter. Assigning to it throws in strict code and
    // does nothing in other scripts.
    Object.defineProperty(component, name, { get, set, enumerable: true })
  }
  return component
}

/**
 * Writes into the shared moment object instead of keeping a copy. After UI.talkUntil = 0, for
 * example, moment.talkUntil is 0 for every module that reads it. The key can differ from the name
 * outside: _squishT leads to squishT.
 */
const momentField = (name: keyof typeof moment): Fields[string] => [
  () => moment[name],
  value => Object.assign(moment, { [name]: value }),
]

/**
 * Many keys differ from the functions behind them, such as poops for drawDroppings, so look up a
 * name here before searching the game for it. In the second table scr can only be read, while
 * hmPoseUntil reads and writes the field at of poseEnds.
 */
const UI = withFields(
  {
    init: screens.buildBars,
    buildNav: screens.buildNav,
    navDot: screens.navDot,
    show: screens.show,
    tabInView061: screens.showTab,
    topbar: topBar.topbar,
    wxChip: topBar.wxChip,
    skyInfo: topBar.skyInfo,
    fitDock06: clearances.fitDock,
    dockChips061: clearances.spareDockChips,
    syncToastAnchor06: clearances.placeToasts,
    syncTopbarLayout: clearances.syncTopbarLayout,
    toast,
    dlg: dialog.dlg,
    closeDlg: dialog.closeDlg,
    confirm: dialog.confirmDlg,
    bubble: bubble.bubble,
    bubbleSticky: bubble.bubbleSticky,
    bubbleUnstick: bubble.bubbleUnstick,
    say: bubble.say,
    talk: bubble.talk,
    setTransient: bubble.setTransient,
    squish: bubble.squish,
    homeRefresh,
    emotionFor,
    statBars: home.statBars,
    poops: drawDroppings,
    careCall: home.careCall,
    grim: home.showGrim,
    grimTimer: home.grimTimer,
    homeEgg: home.homeEgg,
    headZone: headZone.headZone,
    headZoneInstall: headZone.ready,
    careFit061: headZone.careFit,
    grimFit061: headZone.grimFit,
    ctl061: headZone.obstacles,
    spot061: headZone.freeSpot,
    dock: dock.drawDock,
    openDock: dock.openDock,
    closeDock: dock.closeDock,
    bindPetTouch: gestures.bindPetTouch,
    cancelPetGestures: gestures.cancelPetGestures,
    suppressLongpressDockClick: gestures.swallowNextClick,
    holdFeedback: gestures.holdFeedback,
    clearHoldFeedback: gestures.clearHoldFeedback,
    jumpToHatch: nest.jumpToHatch,
    evolution: lifeScenes.evolution,
    deathScene: lifeScenes.deathScene,
    anim,
    _walk: walk,
    _roam: roaming.roam,
  },
  {
    scr: [() => scr],
    petKey: momentField('petKey'),
    transient: momentField('transient'),
    transientUntil: momentField('transientUntil'),
    talkUntil: momentField('talkUntil'),
    emoteUntil: momentField('emoteUntil'),
    lastTouch: momentField('lastTouch'),
    _squishT: momentField('squishT'),
    _squishAmp: momentField('squishAmp'),
    hmPoseUntil: [() => poseEnds.at, (at: number) => Object.assign(poseEnds, { at })],
  },
)

/**
 * The page is written through setPage, since a module can't assign to a variable that it imports.
 * Reading it goes through the module each time and so gives the present page.
 */
export const More = withFields(
  {
    screen: more.drawMore,
    back: more.backRow,
    bindBack: more.bindBack,
    setLang: more.setLang,
  },
  { page: [() => more.page, more.setPage] },
)

const SKY = { apply: sky.applySky, body: sky.placeBody }

/**
 * The order in which callers pass what comes after the first two arguments of room. It is part of
 * what is published: moving an entry would hand each caller's values to the wrong part of the
 * scene.
 */
type RoomParts = [
  layout: RoomScene['layout'],
  beds: RoomScene['beds'],
  light: RoomScene['light'],
  renderPet: RoomScene['renderPet'],
  weather: string,
  door: RoomScene['door'],
]

const PetWorldArt = {
  ratio: painted.ratio,
  world: painted.world,
  sprite: painted.sprite,
  // Callers pass a palette first. It is ignored, but has to keep its place, or the id would be
  // read from the wrong argument.
  building: (_palette: unknown, id: BuildingId) => painted.building(id),
  exteriorDoor: painted.exteriorDoor,
  deco: painted.deco,
  // The place is dropped and the rest moves up: plot('a', 3, 'b') becomes painted.plot('a', 'b',
  // ''). Seed and skin become empty strings when they are left out.
  plot: (state: string, _place: number, seed = '', skin = '') => painted.plot(state, seed, skin),
  // Only the first and the fourth argument are used; without a garden, undefined is handed on.
  worldDetails: (of: string, _scene: unknown, _area: string, garden?: GardenLayout) =>
    painted.worldDetails(of, garden),
  roomLayout,
  // Turns a row of up to eight arguments into the one object that roomPicture takes. The first is
  // ignored, the second becomes the key of, and the six after it get their names from their
  // position in RoomParts.
  room: (_palette: unknown, of: string, ...[layout, beds, light, renderPet, weather, door]: RoomParts) =>
    roomPicture({ of, layout, beds, light, renderPet, weather, door }),
  nursery,
}

/**
 * The freeze reaches only this object: no entry can be added, removed or replaced, but it doesn't
 * protect the tables behind the entries from changes.
 */
const PetGarden044 = Object.freeze({
  catalog: gardenCatalogue.catalog,
  foods: gardenCatalogue.foods,
  seedIds: gardenCatalogue.seedIds,
  shopSeedIds: gardenCatalogue.shopSeedIds,
  newIds: gardenCatalogue.newIds,
  baseFoods: gardenCatalogue.baseFoods,
  destinations: gardenCatalogue.destinations,
  dungeons: gardenCatalogue.dungeons,
  coopModes: gardenCatalogue.coopModes,
  adjacentPairs: gardenCatalogue.adjacentPairs,
  breedingRecipes: gardenCatalogue.breedingRecipes,
  recipes: gardenCatalogue.recipes,
  outfitGroups: gardenCatalogue.outfitGroups,
  decorIds: gardenCatalogue.decorIds,
  contentIds: gardenCatalogue.contentIds,
  migrate: gardenModel.migrate,
  repair: gardenModel.repair,
  validate: gardenModel.validate,
  requirements: gardenJournal.requirements,
  acquisition: gardenJournal.acquisition,
  contentRequirements: gardenJournal.contentRequirements,
  contentAccess: gardenJournal.contentAccess,
  contentLabel: gardenJournal.contentLabel,
  progress: gardenJournal.progress,
  registerCatalog: gardenJournal.registerCatalog,
  observe: gardenJournal.observe,
  applyConfirmedCoop: gardenJournal.applyConfirmedCoop,
  stage: gardenActions.stage,
  mutate: gardenActions.mutate,
})

/**
 * Each key becomes a global name. The spread brings in what the sound module exports, AU and TOD,
 * with their getters intact because the objects themselves are handed over. S and LANG are left
 * out, since this table would hold on to the values they had at loading time.
 */
const NAMES = {
  ...sound,
  Actions: care.Actions,
  BGS,
  ITEMS,
  L,
  More,
  Nutrition,
  PetArtData: artCatalogue.PetArtData,
  PetGarden044,
  PetOriginalStateImport,
  PetScreenArt043: screenArt,
  PetSingleSaveCodec,
  PetText063: Object.freeze({ unescapeOnce: plain }),
  PetWorldArt,
  ResetSpielstand,
  SKY,
  SPECIES,
  SUN,
  UI,
  WELTAPI,
  WELTBAU,
  WELTDATA,
  WELTSZENE,
  Zibbo003,
  ZibboPlayerText007: playerText,
  ZibboProfiles007: profileStore,
  ZibboStore007: saveStore,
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
  tabsHint: screens.tabsHint,
  tx,
}

/** The rules in force, for who looks at the game from outside. */
const snapshot = () => ({
  saveVersion: S.v,
  mode: S.mode,
  modeLocked: Boolean(S.modeLocked),
  sleepRate: ENERGY.SLEEP_PER_HOUR,
})

/**
 * Nothing is global before this runs. The names are then ordinary properties: a script that
 * overwrites window.save changes what others call, but not what the game's modules have imported.
 * Changing something inside a shared object such as UI or ITEMS does reach the game.
 */
export function install(): void {
  // Extends the very object that the state contract exports, so snapshot is also there for modules
  // that import it. It reads S when it is called, not here.
  Object.assign(Zibbo003, {
    snapshot,
  })
  // A name that is both in NAMES and in LIFE ends up with the value from LIFE, since later sources
  // win.
  Object.assign(window, NAMES, care.LIFE)
  // These get replaced: every reader must see the newest
  withFields(window, { S: [() => S], LANG: [() => LANG] })
}
