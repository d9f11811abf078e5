import * as pictures from '../art/painted/pictures'
import * as species from '../art/species'
import * as firstTouch from '../audio/first-touch'
import * as family from '../care/family'
import * as answers from '../care/home/answers'
import * as dock from '../care/home/dock'
import * as emotes from '../care/home/emote-moments'
import * as feeding from '../care/home/feeding'
import * as gestures from '../care/home/gestures'
import * as headZone from '../care/home/head-zone'
import * as home from '../care/home/home'
import * as lifeScenes from '../care/home/life-scenes'
import * as petKeys from '../care/home/pet-keys'
import * as petMotion from '../care/home/pet-motion'
import * as nest from '../care/nest'
import * as roles from '../care/roles'
import * as eggs from '../care/rules/eggs'
import * as petFamily from '../care/rules/family'
import * as incoming from '../care/rules/incoming'
import * as petIndex from '../care/rules/pet-index'
import * as visits from '../care/rules/visit'
import * as ownership from '../economy/ownership'
import * as dungeons from '../games/combat/dungeons'
import * as league from '../games/combat/league'
import * as fightTexts from '../games/combat/texts'
import * as gardenJournal from '../garden/journal'
import * as gardenModel from '../garden/model'
import * as accessibility from '../shell/accessibility'
import * as clearances from '../shell/clearances'
import * as dialog from '../shell/dialog'
import * as frame from '../shell/frame'
import * as layout from '../shell/layout'
import * as moreBadges from '../shell/more-badges'
import * as beingBuilt from '../shell/pages/being-built'
import * as more from '../shell/pages/more'
import * as morePages from '../shell/pages/more-pages'
import * as onboarding from '../shell/pages/onboarding'
import * as picker from '../shell/pages/profile-picker'
import * as settings from '../shell/pages/settings'
import * as title from '../shell/pages/title'
import * as particles from '../shell/particles'
import * as playerText from '../shell/player-text'
import * as release from '../shell/release'
import * as screenArt from '../shell/screen-art'
import * as screens from '../shell/screens'
import * as bubble from '../shell/speech-bubble'
import * as start from '../shell/start'
import * as texts from '../shell/texts'
import * as toasts from '../shell/toasts'
import * as topBar from '../shell/top-bar'
import * as profiles from '../state/profiles'
import * as saveCode from '../state/save-code'
import * as savePort from '../state/save-port'
import * as schema from '../state/schema'
import * as unbuilt from '../state/unbuilt-rooms'
import * as areas from '../world/areas'
import * as worldMigrations from '../world/model/migrations'
import * as worlds from '../world/start'
import * as debugTools from './debug-tools'
import * as published from './published'

interface Module {
  /** What the module does to others: layers, rows, screens. */
  install?(): void
  /** What waits for the state and the finished page. */
  ready?(): void
  /** What comes after all of those. */
  late?(): void
}

/** The floor plan. Layers go on in this order, so the last one here runs first. */
const modules: Module[] = [
  pictures,
  layout,
  frame,
  savePort,

  // Whoever owns saved fields
  schema,
  unbuilt,
  ownership,
  petFamily,
  eggs,
  petIndex,
  visits,
  moreBadges,
  worldMigrations,
  gardenModel,
  league,
  dungeons,

  gardenJournal,
  profiles,
  saveCode,
  incoming,

  // The shell
  texts,
  fightTexts,
  species,
  screens,
  clearances,
  topBar,
  dialog,
  toasts,
  firstTouch,
  bubble,
  particles,
  start,
  onboarding,
  release,
  picker,
  title,
  more,
  morePages,
  settings,
  screenArt,
  beingBuilt,

  // The living home
  home,
  dock,
  gestures,
  petKeys,
  headZone,
  petMotion,
  feeding,
  emotes,
  lifeScenes,
  roles,
  family,
  nest,
  answers,

  // The worlds
  areas,
  worlds,

  playerText,
  accessibility,
  published,
  debugTools,
]

for (const module of modules) module.install?.()
start.boot()
for (const module of modules) module.ready?.()
for (const module of modules) module.late?.()
start.begin()
