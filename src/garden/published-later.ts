import { GARDEN_CUES } from '../audio/garden-cues'
import { now } from '../core/time'
import { itemIcon } from '../economy/item-icon'
import { waterGarden } from '../world/building-taps'
import type { GardenPlotPlace } from '../world/model/layouts'
import { plot } from '../world/scene/painted-layers'
import { stage } from './actions'
import { decoSVG, renderDecor } from './deco-slots'
import { breedChoices } from './dialogs'
import { perform } from './gardening'
import { openKitchen } from './kitchen'
import * as meadow from './meadow'
import type { GardenPlot } from './model'
import { openPlots, stageAtLeast } from './plot-gates'
import { openSeedBank } from './seed-bank'

/** The bed and its plots, as others call them by name. */
const GardenUI = {
  stage: (plant: GardenPlot | null) => stage(plant, now()),
  box: (place: GardenPlotPlace, { a, e, f }: DOMMatrix, around: DOMRect) =>
    meadow.plotBoxes(place, { k: a, x: e - around.left, y: f - around.top }),
  render: meadow.render,
  depth: meadow.depth,
  tap: meadow.tap,
  water: waterGarden,
  rain: meadow.rain,
}

const PetGarden044UI = { openSeedBank, openKitchen, tap: meadow.tap, icon: itemIcon, perform, breedChoices }

export const published = {
  GardenUI,
  PetGarden044UI,
  Zibbo003: { gardenCueContract004: GARDEN_CUES },
  decoSVG,
  plotFrei: openPlots,
  plotSVG: (state: string, _place: number, seed = '', skin = '') => plot(state, seed, skin),
  renderDecor,
  stageAtLeast,
}
