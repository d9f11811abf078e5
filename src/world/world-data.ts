/*
 * Puts the worlds' tables, state readers, placement checks and layouts under two objects, mostly
 * as references under the names their users expect. Very little is computed here, so a change of
 * behaviour belongs in the model and scene modules. WELTSZENE is frozen at its top level only: its
 * keys can't be replaced, but objects such as GEO inside it are the same ones the other modules
 * hold.
 */
import { mixc } from '../core/colour'
import { mulberry32 } from '../core/seeded'
import type { PetRecord } from '../state/records'
import * as catalogue from './model/catalogue'
import * as decorations from './model/decorations'
import { GEO, outdoorSafeArea } from './model/geometry'
import { INNENDEKO, INNENPLAN } from './model/interior-plan'
import { gardenLayout } from './model/layouts'
import { clearGardenBed, clearYard, settleDecorations } from './model/migrations'
import * as placement from './model/placement'
import { setSeed, wr, wri } from './model/scatter'
import { spotFor, spotForWorld } from './model/stands'
import * as state from './model/world-state'
import { yardHit, yardLayout } from './model/yard-layout'
import { bedsInside, doorLayout, houseLight } from './scene/house'
import { type RoomLayout, roomLayout } from './scene/room-layout'
import { isFreeGround, noE, noR, szene } from './scene/scene'

/**
 * Taken apart while the module loads, so the catalogue must have been evaluated by then; an import
 * cycle that leads back here could break that.
 */
const { WELTEN, WORDER, WELTDETAIL, GEB, GORDER, GARTENPLAN, AREAS, SPOT, CORE, palVon } = catalogue
const { DEKO, DORDER, LEGACY_OUTDOOR } = decorations
const {
  wstate,
  beginWorld: saatWelt,
  curW,
  curA,
  pkey,
  isBuilt: gebaut,
  buildingLevel: stufe,
  placedPieces: platziert,
  decorationRoom: dekoPlatz,
} = state
const { dekoScale, dekoBounds, validDekoPlacement, findDekoPlacement } = placement

/** The worlds under one name: their tables, what the player has there, and where everything stands. */
export const WELTDATA = {
  WELTEN,
  WORDER,
  WELTDETAIL,
  GEB,
  GORDER,
  GARTENPLAN,
  AREAS,
  SPOT,
  CORE,
  palVon,
  DEKO,
  DORDER,
  LEGACY_OUTDOOR,
  INNENDEKO,
  INNENPLAN,
  wstate,
  saatWelt,
  curW,
  curA,
  pkey,
  gebaut,
  stufe,
  platziert,
  dekoPlatz,
  spotFor,
  spotForWorld,
  hofLayout044: yardLayout,
  yardHit044: yardHit,
  gartenLayout: gardenLayout,
  outdoorSafeArea,
  GEO,
  innenLayout: roomLayout,
  hausLicht: houseLight,
  tuerLayout: doorLayout,
  // The second parameter is ignored but keeps the layout in third position for callers that pass a
  // world.
  innenBetten: (pets: readonly PetRecord[] = [], _world?: string, layout?: RoomLayout) =>
    bedsInside(pets, layout),
  dekoScale,
  dekoBounds,
  validDekoPlacement,
  findDekoPlacement,
  migrateOutdoor004: settleDecorations,
  migrateGarden044: clearGardenBed,
  migrateYard044: clearYard,
  aktiveGartenWelt: state.shownGardenWorld,
  tuerZustand: state.doorState,
  wmix: mixc,
  wdark: catalogue.darker,
  wlite: catalogue.lighter,
  // Rounds to two decimals, with halves going up: 0.125 gives 0.13, but -0.125 gives -0.12.
  wf: (value: number) => Math.round(value * 100) / 100,
  wrng: mulberry32,
  wr,
  wri,
  setSeed,
}

/** The picture of a place, and which ground in it is taken. */
export const WELTSZENE = Object.freeze({
  szene,
  frei: isFreeGround,
  noR,
  noE,
  SPOT,
  GEO,
  HOR: CORE.HOR,
  BODEN: CORE.H,
})
