/*
 * Gathers functions of the garden into named groups, with small adapters where the outer signature
 * differs from the inner one. The festival tools are there in every build, the other tools only
 * with DEBUG. They work on the live game state, not on a copy of it.
 */
import { GARDEN_CUES } from '../audio/garden-cues'
import { DEBUG } from '../core/dom'
import { MIN, now } from '../core/time'
import { itemIcon } from '../economy/item-icon'
import { S } from '../state/game-state'
import { markDirty } from '../state/save'
import { waterGarden } from '../world/building-taps'
import type { GardenPlotPlace } from '../world/model/layouts'
import { plot } from '../world/scene/painted-layers'
import { stage } from './actions'
import { decoSVG, renderDecor } from './deco-slots'
import { breedChoices } from './dialogs'
import * as fest from './festivals'
import { perform } from './gardening'
import { openKitchen } from './kitchen'
import * as meadow from './meadow'
import type { GardenPlot } from './model'
import { openPlots, stageAtLeast } from './plot-gates'
import { openSeedBank } from './seed-bank'
import { ensureWeek, questDef } from './weekly-quests'

/** The bed and its plots, as others call them by name. */
const GardenUI = {
  stage: (plant: GardenPlot | null) => stage(plant, now()),
  // Only a is passed on as the scale, so it stands for both directions. The shift becomes relative
  // to the surrounding box: e = 120 with around.left = 20 gives x = 100.
  box: (place: GardenPlotPlace, { a, e, f }: DOMMatrix, around: DOMRect) =>
    meadow.plotBoxes(place, { k: a, x: e - around.left, y: f - around.top }),
  render: meadow.render,
  depth: meadow.depth,
  tap: meadow.tap,
  water: waterGarden,
  rain: meadow.rain,
}

const PetGarden044UI = { openSeedBank, openKitchen, tap: meadow.tap, icon: itemIcon, perform, breedChoices }

/** Festivals can be tried out in every build. */
const FESTIVAL_TOOLS = {
  fest() {
    const key = fest.festivalNow()
    const entry = fest.eintrag(key)
    const { archiv, abzeichen } = fest.festivals()
    const months = fest.festivalMonths()
    return { key, fest: fest.festVon(key), entry, archive: Object.keys(archiv).length, abzeichen, months }
  },
  festSig: fest.festEvent,
  festStart(month: string) {
    fest.festivals().start = month
    markDirty()
  },
  /** The festival of another month, 0 for January; nothing brings today's back. */
  festDate(year?: number, month = 0) {
    // Months count from 0, so festDate(2026, 4) sets 15 May 2026. Without a year the fake time
    // goes back to null.
    fest.festivalTime.fake = year ? new Date(year, month, 15).getTime() : null
    return fest.festivalNow()
  },
  festFertig() {
    const key = fest.festivalNow()
    // Progress and tasks are matched by position, so the targets must stay in the order of aufg.
    fest.eintrag(key).p = fest.festVon(key).aufg.map(({ ziel }) => ziel)
    markDirty()
  },
}

/** Tools for trying things out, on a page opened with `debug=1`. */
const TOOLS = {
  /** Who is on a trip comes home now. */
  expNow() {
    // The start moves back by the whole duration plus a second, which leaves the trip one second
    // past its end.
    if (S.exp) S.exp.start = now() - S.exp.dur - 1000
  },
  quests: () => structuredClone(S.week),
  questDone(index: number) {
    const quest = ensureWeek()[index]
    // This bypasses countForQuests, so questReady does not fire; an unclaimed quest can then be
    // taken with claimQuest.
    quest.prog = questDef(quest)!.goal
    markDirty()
  },
  /** A plant that has grown for hours. */
  plant(index: number, seed = 'seed_carrot') {
    S.plots![index] = { seed, at: now() - 999 * MIN }
    markDirty()
  },
}

export const published = {
  GardenUI,
  PETDBG: { ...FESTIVAL_TOOLS, ...(DEBUG && TOOLS) },
  PetGarden044UI,
  Zibbo003: { gardenCueContract004: GARDEN_CUES },
  decoSVG,
  plotFrei: openPlots,
  // The second argument is ignored but keeps its position, so seed and skin stay third and fourth.
  plotSVG: (state: string, _place: number, seed = '', skin = '') => plot(state, seed, skin),
  renderDecor,
  stageAtLeast,
}
