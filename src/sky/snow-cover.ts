import { PetArtData } from '../art/painted/catalogue'
import { PetArt } from '../art/painted/pictures'
import { homeRefresh } from '../shell/home-refresh'
import { S } from '../state/game-state'
import { curW, placedPieces, shownGardenWorld } from '../world/model/world-state'
import { isOver, weather, weatherBegan } from './weather'

let lies: boolean | null = null

/** Whether land and roofs are white. Until this visit's weather begins, that of the last one tells. */
export function snowLies(): boolean {
  if (lies !== null) return lies
  const { k, until = 0 } = S?.wx ?? {}
  return k === 'snow' && !isOver(until)
}

/** Everything that stands in the places of today, and what the player has put up there. */
function picturesOutside(): string[] {
  const worlds = [curW(), shownGardenWorld(curW())]
  const ids = Object.keys(PetArtData.assets).filter(id =>
    worlds.some(world => id.includes(`background-${world}`) || id.startsWith(`building-${world}-`)),
  )
  return [...ids, ...placedPieces().flatMap(piece => (piece ? `deco-${piece.t}` : []))]
}

export function install(): void {
  weatherBegan.on(async kind => {
    const before = snowLies()
    lies = kind === 'snow' && before
    if (kind === 'snow' && !before) {
      await PetArt.loadSnow(picturesOutside())
      lies = weather.kind === 'snow'
    }
    if (lies !== before) homeRefresh(true)
  })
}
