import { type BuildingId, GEB, type Stand } from './catalogue'
import { gartenLayout } from './layouts'
import { curW } from './world-state'
import { hofLayout044, isMover, yardBase044 } from './yard-layout'

/** Where a building stands in a world, on this screen. */
export function spotForWorld(id: BuildingId, world: string): Stand {
  if (GEB[id].area === 'garten') return gartenLayout(world).facilities[id as 'beet' | 'werk' | 'lager']
  return isMover(id) ? hofLayout044(world).spots[id] : yardBase044(id, world)
}

export const spotFor = (id: BuildingId): Stand => spotForWorld(id, curW())
