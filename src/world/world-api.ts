/*
 * Gathers the functions for building, decorating and travelling into one object, and sets beside
 * it tools that change a running game for trying things out. WELTAPI hands on references, partly
 * under other names, and adds no logic. The tools for travel, area and edit mode call the same
 * functions and then read the state back, so the caller sees what holds afterwards, not what was
 * asked for. stand and deko write into the player's state directly and repaint.
 */
import { t } from '../core/texts'
import { S } from '../state/game-state'
import { markDirty } from '../state/save'
import { goToArea } from './areas'
import { editAn } from './build-mode'
import { visitWell } from './building-taps'
import { inStock } from './decorating'
import { undoDeko } from './deko-menu'
import { buildingDepth, dekoDepth } from './depth'
import { houseAdapter } from './house-door'
import { syncBeds } from './house-spots'
import { debugStall, flow } from './house-walk'
import { type AreaId, type BuildingId, GORDER } from './model/catalogue'
import { gardenLayout } from './model/layouts'
import { findDekoPlacement, validDekoPlacement } from './model/placement'
import { beginWorld, curA, curW, decorationRoom, doorState, placedPieces, wstate } from './model/world-state'
import { shownWorld } from './scene/backdrops'
import { doorLayout } from './scene/house'
import { paintWorld } from './scene/layer-painting'
import { roomLayout } from './scene/room-layout'
import { openBuildingShop, openDecorationShop, openWorldShop } from './shops'
import { neuFormat } from './start'
import { travelTo } from './travel'

/** Building, decorating and travelling under one name. */
export const WELTAPI = {
  male: paintWorld,
  reise: travelTo,
  wechselArea: goToArea,
  editAn,
  neuFormat,
  brunnen: visitWell,
  bildWelt: shownWorld,
  undoDeko,
  bauLaden: openBuildingShop,
  weltenLaden: openWorldShop,
  dekoLaden: openDecorationShop,
  T: t,
  innenLayout: roomLayout,
  gartenLayout: gardenLayout,
  tuerLayout: doorLayout,
  tuerZustand: doorState,
  dekoDepth,
  buildingDepth,
  validDekoPlacement,
  findDekoPlacement,
  house: houseAdapter,
}

function stand(ids: readonly BuildingId[]) {
  const world = curW()
  beginWorld(world)
  const built = wstate()!.built[world]
  // A building that already has a level keeps it: 3 stays 3, while a missing entry or 0 becomes 1.
  for (const id of ids) built[id] ||= 1
  paintWorld(true)
  markDirty()
  return built
}

/** The worlds' part of the tools for trying things out. */
export const worldTools = {
  houseStall: debugStall,
  // The fields after the spread win over fields of the same name in flow, and syncBeds runs at
  // each call.
  houseFlow: () => ({ ...flow, area: curA(), world: curW(), beds: syncBeds() }),
  welt(id: string) {
    travelTo(id)
    // Read as soon as travelTo returns, without waiting for the arrival it starts.
    return S.bg
  },
  area(area: AreaId) {
    goToArea(area)
    return curA()
  },
  bau: (id: BuildingId) => stand([id]),
  bauAll: () => stand(GORDER),
  deko(type: string, n = 1) {
    const { inv } = wstate()!
    inv[type] = inStock(type) + n
    paintWorld(true)
    return inv
  },
  edit(on: boolean) {
    editAn(on)
    return wstate()!.edit
  },
  // Compares with undefined, so an empty string still counts as a state to set.
  doorState: (state?: string) => (state === undefined ? doorState() : houseAdapter.setDoorState(state)),
  houseDoor: (state?: string) => worldTools.doorState(state),
  houseArea: (area?: string) => (area === undefined ? curA() : houseAdapter.switchArea(area)),
  houseAdapter: houseAdapter.snapshot,
  brunnen: visitWell,
  weltInfo: () => ({
    welt: curW(),
    renderWelt: shownWorld(),
    area: curA(),
    built: wstate()!.built[curW()],
    deko: placedPieces().length,
    platz: decorationRoom(),
    edit: wstate()!.edit,
    door: doorLayout(),
    room: roomLayout(),
    garden: gardenLayout(shownWorld()),
  }),
}
