/*
 * Gathers the drawing functions, the world data and the pet's roaming record into one object,
 * `published`. `PetWorldArt` stands between callers with longer argument lists and the painters:
 * it drops what they don't take and passes on the rest. `_roam` is the very record that `roaming`
 * writes to, so whoever reads it sees the pet's present place, and whoever changes it moves the
 * pet.
 */
import type { BuildingId } from './model/catalogue'
import type { GardenLayout } from './model/layouts'
import { roam } from './roaming'
import { bgSVG, paintBg } from './scene/backdrops'
import { WELTBAU } from './scene/drawers'
import { nursery } from './scene/nest-cave'
import * as painted from './scene/painted-layers'
import { roomLayout } from './scene/room-layout'
import { type RoomScene, roomPicture } from './scene/room-picture'
import { WELTAPI } from './world-api'
import { WELTDATA, WELTSZENE } from './world-data'

type RoomParts = [
  layout: RoomScene['layout'],
  beds: RoomScene['beds'],
  light: RoomScene['light'],
  renderPet: RoomScene['renderPet'],
  weather: string,
  door: RoomScene['door'],
]

const PetWorldArt = {
  ratio: painted.ratio,
  world: painted.world,
  sprite: painted.sprite,
  building: (_palette: unknown, id: BuildingId) => painted.building(id),
  exteriorDoor: painted.exteriorDoor,
  deco: painted.deco,
  plot: (state: string, _place: number, seed = '', skin = '') => painted.plot(state, seed, skin),
  worldDetails: (of: string, _scene: unknown, _area: string, garden?: GardenLayout) =>
    painted.worldDetails(of, garden),
  roomLayout,
  // The order in `RoomParts` must match the names taken apart here, since callers pass these by
  // position.
  room: (_palette: unknown, of: string, ...[layout, beds, light, renderPet, weather, door]: RoomParts) =>
    roomPicture({ of, layout, beds, light, renderPet, weather, door }),
  nursery,
}

export const published = {
  PetWorldArt,
  UI: { _roam: roam },
  WELTAPI,
  WELTBAU,
  WELTDATA,
  WELTSZENE,
  bgSVG,
  paintBg,
}
