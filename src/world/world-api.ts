import { t } from '../core/texts'
import { S } from '../state/game-state'
import { markDirty } from '../state/save'
import { wechselArea } from './areas'
import { editAn } from './build-mode'
import { brunnen } from './building-taps'
import { inStock } from './decorating'
import { undoDeko } from './deko-menu'
import { buildingDepth, dekoDepth } from './depth'
import { hausAdapter } from './house-door'
import { syncBeds } from './house-spots'
import { debugStall, flow } from './house-walk'
import { type AreaId, type BuildingId, GORDER } from './model/catalogue'
import { gartenLayout } from './model/layouts'
import { findDekoPlacement, validDekoPlacement } from './model/placement'
import { curA, curW, dekoPlatz, platziert, saatWelt, tuerZustand, wstate } from './model/world-state'
import { bildWelt } from './scene/backdrops'
import { tuerLayout } from './scene/house'
import { male } from './scene/layer-painting'
import { roomLayout } from './scene/room-layout'
import { bauLaden, dekoLaden, weltenLaden } from './shops'
import { neuFormat } from './start'
import { reise } from './travel'

/** Building, decorating and travelling under one name. */
export const WELTAPI = {
  ...{ male, reise, wechselArea, editAn, neuFormat, brunnen, bildWelt, undoDeko },
  ...{ bauLaden, weltenLaden, dekoLaden, T: t },
  ...{ innenLayout: roomLayout, gartenLayout, tuerLayout, tuerZustand },
  ...{ dekoDepth, buildingDepth, validDekoPlacement, findDekoPlacement },
  house: hausAdapter,
}

function stand(ids: readonly BuildingId[]) {
  const world = curW()
  saatWelt(world)
  const built = wstate()!.built[world]
  for (const id of ids) built[id] ||= 1
  male(true)
  markDirty()
  return built
}

/** The worlds' part of the tools for trying things out. */
export const worldTools = {
  houseStall: debugStall,
  houseFlow: () => ({ ...flow, area: curA(), world: curW(), beds: syncBeds() }),
  welt(id: string) {
    reise(id)
    return S.bg
  },
  area(area: AreaId) {
    wechselArea(area)
    return curA()
  },
  bau: (id: BuildingId) => stand([id]),
  bauAll: () => stand(GORDER),
  deko(type: string, n = 1) {
    const { inv } = wstate()!
    inv[type] = inStock(type) + n
    male(true)
    return inv
  },
  edit(on: boolean) {
    editAn(on)
    return wstate()!.edit
  },
  doorState: (state?: string) => (state === undefined ? tuerZustand() : hausAdapter.setDoorState(state)),
  houseDoor: (state?: string) => worldTools.doorState(state),
  houseArea: (area?: string) => (area === undefined ? curA() : hausAdapter.switchArea(area)),
  houseAdapter: hausAdapter.snapshot,
  brunnen,
  weltInfo: () => ({
    welt: curW(),
    renderWelt: bildWelt(),
    area: curA(),
    built: wstate()!.built[curW()],
    deko: platziert().length,
    platz: dekoPlatz(),
    edit: wstate()!.edit,
    door: tuerLayout(),
    room: roomLayout(),
    garden: gartenLayout(bildWelt()),
  }),
}
