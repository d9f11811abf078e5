import type { Module } from '../core/module'
import * as areas from './areas'
import * as bubbleAnchor from './bubble-anchor'
import * as buildMode from './build-mode'
import * as buildingTaps from './building-taps'
import * as depth from './depth'
import * as houseDoor from './house-door'
import * as houseSpots from './house-spots'
import * as houseWalk from './house-walk'
import * as measures from './measures'
import * as published from './published'
import * as roaming from './roaming'
import * as roamingFrame from './roaming-frame'
import * as start from './start'
import * as texts from './texts'
import * as walkToBed from './walk-to-bed'

/** The places around the home. */
export const modules: Module[] = [
  texts,
  measures,
  areas,
  houseDoor,
  buildMode,
  buildingTaps,
  start,

  // The pet in them
  roaming,
  roamingFrame,
  bubbleAnchor,
  depth,
  houseSpots,
  houseWalk,
  walkToBed,
  published,
]
