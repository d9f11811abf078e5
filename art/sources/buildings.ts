import { exact, type Family, frames, sheet, sized } from '../build/plans'
import { house } from './buildings/houses'
import { kitchen, shop } from './buildings/market'
import { meadowHouse } from './buildings/meadow-house'
import { patch } from './buildings/patch'
import { styles } from './buildings/style'
import { playHouse, storage, well, workshop } from './buildings/yard'

const LEVELS = [1, 2, 3, 4]

/** The four far worlds share one image each for all that stands there. */
function village(world: 'lichtung' | 'bucht' | 'dorf' | 'insel'): Family {
  const style = styles[world]
  const id = (kind: string) => `building-${world}-${kind}`
  return {
    [`buildings-${world}`]: sheet({
      [id('haus')]: { draw: house(world), at: [0, 0], exact: true },
      [id('shop')]: { draw: shop(style), at: [1, 0] },
      [id('kueche')]: { draw: kitchen(style), at: [2, 0] },
      [id('spiel')]: { draw: playHouse(style), at: [0, 1] },
      [id('brunnen')]: { draw: well(style), at: [1, 1] },
      [id('werk')]: { draw: workshop(style), at: [2, 1] },
      [id('beet')]: { draw: patch(style), at: [0, 2] },
      [id('lager')]: { draw: storage(style, 1), at: [1, 2] },
    }),
    ...Object.fromEntries(
      LEVELS.slice(1).map(level => [id(`lager-${level}`), sized(storage(style, level), 256, 256)]),
    ),
  }
}

const { meadow } = styles

export default {
  'building-meadow-haus': exact(meadowHouse),
  'building-meadow-shop': sized(shop(meadow), 512, 408),
  'building-meadow-kueche': sized(kitchen(meadow), 512, 412),
  'building-meadow-spiel': sized(playHouse(meadow), 512, 450),
  'building-meadow-brunnen': sized(well(meadow), 443, 512),
  'building-meadow-werk': sized(workshop(meadow), 512, 420),
  'building-meadow-beet': sized(patch(meadow), 512, 445),
  'building-meadow-lager': frames(
    LEVELS.map(level => storage(meadow, level)),
    2,
  ),
  ...village('lichtung'),
  ...village('bucht'),
  ...village('dorf'),
  ...village('insel'),
} satisfies Family
