import { grantKxp } from '../games/combat/battle-level'
import { KAMPFKERN } from '../games/combat/kampfkern'
import { ArenaRules011 } from '../games/combat/online-rules'
import { CODEC } from '../multi/codec'
import { pages } from '../shell/pages/more'
import { More } from './published'
import * as sound from './published-sound-later'

/** What others call by name and the first picture doesn't need. */
export function install(): void {
  Object.assign(window, { ArenaRules011, CODEC, KAMPFKERN, grantKxp, ...sound })
}

export function late(): void {
  for (const [name, draw] of Object.entries(pages)) Object.assign(More, { [`pg_${name}`]: draw })
}
