/*
 * Builds one table from image names to the plans that draw them, and has the compiler check it
 * against Family. The meadow spells out a plan for each of its buildings, while the other worlds
 * go through village, which packs most of their pictures into one sheet.
 */
import { alsoInSnow, exact, type Family, frames, type Plan, sheet, sized } from '../build/plans'
import type { worlds } from '../kit'
import { bucht } from './buildings/bucht'
import { dorf } from './buildings/dorf'
import { insel } from './buildings/insel'
import { lichtung } from './buildings/lichtung'
import { meadow } from './buildings/meadow'
import { meadowHouse } from './buildings/meadow-house'
import { plotBed } from './garden/bed'

/** The four far worlds share one image each for all that stands there; only bigger stores have their own. */
function village(world: keyof typeof worlds, draws: typeof lichtung): Family {
  // For bucht and haus this gives building-bucht-haus, the same pattern as the meadow names below.
  const id = (kind: string) => `building-${world}-${kind}`
  // Only the first store goes into the shared sheet. The others get plans of their own, and i + 2
  // makes up for the one taken off, so the first of bigger is named lager-2.
  const [first, ...bigger] = draws.lager
  // In the winter village it lies all year
  const covered = (plan: Plan) => (world === 'dorf' ? plan : alsoInSnow(plan))
  return {
    [`buildings-${world}`]: covered(
      sheet({
        [id('haus')]: { draw: draws.haus, at: [0, 0], exact: true },
        [id('shop')]: { draw: draws.shop, at: [1, 0] },
        [id('kueche')]: { draw: draws.kueche, at: [2, 0] },
        [id('spiel')]: { draw: draws.spiel, at: [0, 1] },
        [id('brunnen')]: { draw: draws.brunnen, at: [1, 1] },
        [id('werk')]: { draw: draws.werk, at: [2, 1] },
        ...(world !== 'lichtung' && { [id('beet')]: { draw: draws.beet, at: [0, 2] } }),
        [id('lager')]: { draw: first, at: [1, 2], open: world !== 'insel' },
        [`garden-bed-${world}`]: { draw: plotBed(world, 0.36), at: [2, 3], lies: true },
      }),
    ),
    ...Object.fromEntries(bigger.map((draw, i) => [id(`lager-${i + 2}`), covered(sized(draw, 256, 256))])),
  }
}

/**
 * The beet of the clearing has its own size here, and village leaves it out of that world's sheet,
 * so the name is not planned twice.
 */
export default {
  'building-meadow-haus': alsoInSnow(exact(meadowHouse)),
  'building-meadow-shop': alsoInSnow(sized(meadow.shop, 512, 408)),
  'building-meadow-kueche': alsoInSnow(sized(meadow.kueche, 512, 412)),
  'building-meadow-spiel': alsoInSnow(sized(meadow.spiel, 512, 450)),
  'building-meadow-brunnen': alsoInSnow(sized(meadow.brunnen, 443, 512)),
  'building-meadow-werk': alsoInSnow(sized(meadow.werk, 512, 420)),
  'building-meadow-beet': alsoInSnow(sized(meadow.beet, 512, 445)),
  'building-meadow-lager': alsoInSnow(frames(meadow.lager, 2)),
  'garden-bed-meadow': alsoInSnow(sized(plotBed('meadow', 0.275), 512, 164)),
  'building-lichtung-beet': alsoInSnow(sized(lichtung.beet, 512, 309)),
  ...village('lichtung', lichtung),
  ...village('bucht', bucht),
  ...village('dorf', dorf),
  ...village('insel', insel),
} satisfies Family
