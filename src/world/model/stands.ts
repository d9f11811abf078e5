import { clamp } from '../../core/numbers'
import { type BuildingId, GEB, type Stand } from './catalogue'
import { GEO } from './geometry'
import { gardenLayout } from './layouts'
import { curW } from './world-state'
import { isMover, yardBase, yardLayout } from './yard-layout'

/** Narrow phones show less than the whole width; what stands at the side steps in a little. */
function inView(id: BuildingId, { x, y, s }: Stand): Stand {
  const half = (id === 'spiel' ? 65 : 72) * s + 3
  return { x: clamp(x, GEO.x0 + half, GEO.x1 - half), y, s }
}

/** Where a building stands in a world, on this screen. */
export function spotForWorld(id: BuildingId, world: string): Stand {
  if (GEB[id].area === 'garten') return gardenLayout(world).facilities[id as 'beet' | 'werk' | 'lager']
  return isMover(id) ? yardLayout(world).spots[id] : inView(id, yardBase(id, world))
}

export const spotFor = (id: BuildingId): Stand => spotForWorld(id, curW())
