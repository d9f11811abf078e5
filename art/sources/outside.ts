import { type Family, veil } from '../build/plans'
import { homeHill } from './sky/home-hill'

/** What stands behind the pet when it lives outside the game. */
export default {
  'outside-hill': veil(homeHill),
} satisfies Family
