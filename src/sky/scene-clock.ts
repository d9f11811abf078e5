import { gameIsOpen } from '../care/rules/simulation'
import { own } from '../core/numbers'
import { BGS } from '../economy/backgrounds'
import { scr } from '../shell/ui'
import { S } from '../state/game-state'
import { GEO } from '../world/model/geometry'
import { curA } from '../world/model/world-state'
import { shownWorld } from '../world/scene/backdrops'

/** Whether the pet's place is under a roof. */
export const isIndoors = () => Boolean(own(BGS, S.bg)?.indoor)

/** Whether the player looks at the open sky. */
export const seesSky = () => !document.hidden && scr === 'home' && !isIndoors() && !gameIsOpen()

/** What is shown, and whose it is: when it changes, all that lives under the sky begins anew. */
export function sceneKey(): string {
  const { activeId, epoch } = S.profiles007 ?? {}
  return [scr, shownWorld(), curA(), isIndoors(), GEO.vb(), activeId, epoch].join('|')
}
