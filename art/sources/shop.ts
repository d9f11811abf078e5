import { type Family, glimpse } from '../build/plans'
import { stalls } from './interface/stalls'

/** Behind the goods of the shop. */
export default Object.fromEntries(
  Object.entries(stalls).map(([shelf, draw]) => [`shop-${shelf}`, glimpse(draw, [0, 0, 500, 400], 300)]),
) satisfies Family
