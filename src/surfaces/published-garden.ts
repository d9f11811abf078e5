/*
 * Puts the garden's functions on window for callers that know them by name, some behind small
 * adapters that fit the arguments. Nothing is visible there until install has run.
 */
import { GARDEN_CUES } from '../audio/garden-cues'
import { now } from '../core/time'
import { itemIcon } from '../economy/item-icon'
import { stage } from '../garden/actions'
import { decoSVG, renderDecor } from '../garden/deco-slots'
import { breedChoices } from '../garden/dialogs'
import { perform } from '../garden/gardening'
import { openKitchen } from '../garden/kitchen'
import * as meadow from '../garden/meadow'
import type { GardenPlot } from '../garden/model'
import { openPlots, stageAtLeast } from '../garden/plot-gates'
import { openSeedBank } from '../garden/seed-bank'
import { Zibbo003 } from '../state/contract'
import { waterGarden } from '../world/building-taps'
import type { GardenPlotPlace } from '../world/model/layouts'
import { plot } from '../world/scene/painted-layers'

/** The bed and its plots, as others call them by name. */
const GardenUI = {
  // Adds the present time, so callers need only the plant, or null for an empty plot.
  stage: (plant: GardenPlot | null) => stage(plant, now()),
  // Turns a matrix on the screen into a scale and an offset within around: with e = 120 and
  // around.left = 20, x is 100. Only one scale is taken, so the matrix must not turn or stretch.
  box: (place: GardenPlotPlace, { a, e, f }: DOMMatrix, around: DOMRect) =>
    meadow.plotBoxes(place, { k: a, x: e - around.left, y: f - around.top }),
  render: meadow.render,
  depth: meadow.depth,
  tap: meadow.tap,
  water: waterGarden,
  rain: meadow.rain,
}

const PetGarden044UI = { openSeedBank, openKitchen, tap: meadow.tap, icon: itemIcon, perform, breedChoices }

export function install(): void {
  Object.assign(Zibbo003, { gardenCueContract004: GARDEN_CUES })
  Object.assign(window, {
    GardenUI,
    PetGarden044UI,
    decoSVG,
    plotFrei: openPlots,
    // Callers pass the place second, so the parameter has to stay although the drawing does not
    // use it.
    plotSVG: (state: string, _place: number, seed = '', skin = '') => plot(state, seed, skin),
    renderDecor,
    stageAtLeast,
  })
}
