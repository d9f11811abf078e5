import { playEmote } from '../care/home/emote-moments'
import { esc } from '../core/dom'
import { own } from '../core/numbers'
import { event } from '../core/seams'
import { tx } from '../core/texts'
import { toast } from '../shell/toasts'
import { S } from '../state/game-state'
import { changePlace, placeInside } from './areas'
import { WELTEN } from './model/catalogue'
import { beginWorld, wstate } from './model/world-state'

/** The player has come to another world. */
export const travelled = event()

/** Takes player and pet to a world. On the first visit only house and kitchen stand there. */
export function travelTo(id: string): void {
  const w = wstate()
  if (!w) return
  const wasElsewhere = S.bg !== id
  const arrival = changePlace(() => {
    w.area = 'hof'
    w.edit = false
    // Before and after: both worlds must know that nobody is inside
    placeInside()
    S.bg = id
    placeInside()
    beginWorld(id)
  })
  // Until the new land is there nobody sees the pet
  arrival.then(() => playEmote('wirbel'))
  if (wasElsewhere) travelled()
  const world = own(WELTEN, id)
  toast(world ? `${world.icon} ${tx(world.name)}` : esc(id), 'star')
}
