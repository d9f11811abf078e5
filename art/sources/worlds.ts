import { type Family, glimpse, postcard } from '../build/plans'
import { lava } from './backdrops/night'
import { bucht } from './buildings/bucht'
import { dorf } from './buildings/dorf'
import { insel } from './buildings/insel'
import { lichtung } from './buildings/lichtung'
import { meadowHouse } from './buildings/meadow-house'
import { clearing } from './yards/clearing'
import { cove } from './yards/cove'
import { isles } from './yards/isles'
import { meadow } from './yards/meadow'
import { winter } from './yards/winter'

/** The worlds as one chooses them: a piece of their land with the house that stands there. */
export default {
  'card-meadow': postcard(meadow, [330, 250, 876, 584], meadowHouse, [186, 212, 150]),
  'card-lichtung': postcard(clearing, [74, 330, 876, 584], lichtung.haus, [186, 212, 150]),
  'card-bucht': postcard(cove, [74, 330, 876, 584], bucht.haus, [186, 226, 150]),
  'card-dorf': postcard(winter, [74, 330, 876, 584], dorf.haus, [186, 212, 150]),
  'card-insel': postcard(isles, [74, 330, 876, 584], insel.haus, [186, 212, 150]),
  'card-lava': glimpse(lava, [74, 330, 876, 584]),
} satisfies Family
