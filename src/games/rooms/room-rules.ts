import { cardsKernel } from '../cards/room'
import * as machine from '../cards/rules'
import { pfotenschlange } from '../solo/snake-rules'
import { bombengarten } from './bomb-garden-rules'
import { DIR, rng } from './kernel'
import { pfotenflitz, TRACKS } from './paw-dash-rules'
import { petpong } from './pong-rules'

/** The rules that phones and server share, by game; whoever runs them gets the same match from the same inputs. */
export const ZibboRules007 = {
  rng,
  DIR,
  TRACKS,
  petpong,
  bombengarten,
  pfotenflitz,
  pfotenschlange,
  cardsKernel,
  cards: cardsKernel(machine),
}
