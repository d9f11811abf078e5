import { mixc } from '../core/colour'
import { mulberry32 } from '../core/seeded'
import type { PetRecord } from '../state/records'
import * as catalogue from './model/catalogue'
import * as decorations from './model/decorations'
import { GEO, outdoorSafeArea } from './model/geometry'
import { INNENDEKO, INNENPLAN } from './model/interior-plan'
import { gartenLayout } from './model/layouts'
import { migrateGarden044, migrateOutdoor004, migrateYard044 } from './model/migrations'
import * as placement from './model/placement'
import { setSeed, wr, wri } from './model/scatter'
import { spotFor, spotForWorld } from './model/stands'
import * as state from './model/world-state'
import { hofLayout044, yardHit044 } from './model/yard-layout'
import { hausLicht, innenBetten, tuerLayout } from './scene/house'
import { type RoomLayout, roomLayout } from './scene/room-layout'
import { frei, noE, noR, szene } from './scene/scene'

const { WELTEN, WORDER, WELTDETAIL, GEB, GORDER, GARTENPLAN, AREAS, SPOT, CORE, palVon } = catalogue
const { DEKO, DORDER, LEGACY_OUTDOOR } = decorations
const { wstate, saatWelt, curW, curA, pkey, gebaut, stufe, platziert, dekoPlatz } = state
const { dekoScale, dekoBounds, validDekoPlacement, findDekoPlacement } = placement

/** The worlds under one name: their tables, what the player has there, and where everything stands. */
export const WELTDATA = {
  ...{ WELTEN, WORDER, WELTDETAIL, GEB, GORDER, GARTENPLAN, AREAS, SPOT, CORE, palVon },
  ...{ DEKO, DORDER, LEGACY_OUTDOOR, INNENDEKO, INNENPLAN },
  ...{ wstate, saatWelt, curW, curA, pkey, gebaut, stufe, platziert, dekoPlatz },
  ...{ spotFor, spotForWorld, hofLayout044, yardHit044, gartenLayout, outdoorSafeArea, GEO },
  ...{ innenLayout: roomLayout, hausLicht, tuerLayout },
  innenBetten: (pets: readonly PetRecord[] = [], _world?: string, layout?: RoomLayout) =>
    innenBetten(pets, layout),
  ...{ dekoScale, dekoBounds, validDekoPlacement, findDekoPlacement },
  ...{ migrateOutdoor004, migrateGarden044, migrateYard044 },
  aktiveGartenWelt: state.aktiveGartenWelt,
  tuerZustand: state.tuerZustand,
  wmix: mixc,
  wdark: catalogue.darker,
  wlite: catalogue.lighter,
  wf: (value: number) => Math.round(value * 100) / 100,
  wrng: mulberry32,
  ...{ wr, wri, setSeed },
}

/** The picture of a place, and which ground in it is taken. */
export const WELTSZENE = Object.freeze({
  ...{ szene, frei, noR, noE, SPOT, GEO },
  HOR: CORE.HOR,
  BODEN: CORE.H,
})
