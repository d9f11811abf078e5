import type { Module } from '../core/module'
import * as awayGuard from './away-guard'
import * as cards from './cards/cards'
import * as publishedCards from './cards/published'
import * as catalogue from './catalogue'
import * as arena from './combat/arena'
import * as arenaEnd from './combat/arena-end'
import * as depthLayer from './combat/depth-layer'
import * as depthRecovery from './combat/depth-recovery'
import * as depths from './combat/depths'
import * as effects from './combat/effects'
import * as fightLayout from './combat/fight-layout'
import * as poses from './combat/poses'
import * as publishedFights from './combat/published'
import * as computerPlayer from './computer-player'
import * as deeds from './deeds'
import * as boopDuo from './duo/boop'
import * as boopDuel from './duo/boop-duel'
import * as catchDuel from './duo/catch'
import * as cloudTandem from './duo/cloud-tandem'
import * as connectFour from './duo/connect-four'
import * as harvest from './duo/harvest'
import * as leftRightDuo from './duo/left-right'
import * as pack from './duo/match'
import * as pairs from './duo/pairs'
import * as partner from './duo/partner'
import * as pass from './duo/pass'
import * as race from './duo/race'
import * as starChain from './duo/star-chain'
import * as throwingBooth from './duo/throwing-booth'
import * as towers from './duo/towers'
import * as games from './games'
import * as hall from './hall'
import * as lifecycle from './lifecycle'
import * as liveAdapter from './live-adapter'
import * as published from './published'
import * as result from './result'
import * as bombGarden from './rooms/bomb-garden'
import * as pawDash from './rooms/paw-dash'
import * as pong from './rooms/pong'
import * as publishedRooms from './rooms/published'
import * as run from './run'
import * as boopParade from './solo/boop-parade'
import * as bubbleHopper from './solo/bubble-hopper'
import * as climb from './solo/climb'
import * as fireflyBeat from './solo/firefly-beat'
import * as fruitRain from './solo/fruit-rain'
import * as leftRight from './solo/left-right'
import * as lookCore from './solo/look-core'
import * as melody from './solo/melody'
import * as pairFinder from './solo/pair-finder'
import * as patches from './solo/patches'
import * as route from './solo/route'
import * as snake from './solo/snake'

/** The hall and its games. */
export const modules: Module[] = [
  catalogue,
  run,
  lifecycle,
  games,
  result,
  deeds,
  awayGuard,
  hall,
  liveAdapter,
  computerPlayer,
  pack,
  pass,
  partner,
  connectFour,
  race,
  cloudTandem,
  harvest,
  pairs,
  starChain,
  towers,
  fruitRain,
  bubbleHopper,
  pairFinder,
  melody,
  boopParade,
  lookCore,
  leftRight,
  boopDuel,
  route,
  patches,
  fireflyBeat,
  climb,
  poses,
  effects,
  fightLayout,
  pong,
  pawDash,
  bombGarden,
  depthLayer,
  depthRecovery,
  depths,
  snake,
  arena,
  arenaEnd,
  catchDuel,
  cards,
  throwingBooth,
  boopDuo,
  leftRightDuo,
  published,
  publishedRooms,
  publishedCards,
  publishedFights,
]
