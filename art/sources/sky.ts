/*
 * Names the pictures of weather and season and pairs each with the wrapper that builds it: `bare`
 * for single pictures, `film` for the list of leaves.
 */
import { bare, type Family, film } from '../build/plans'
import { driftingCloud, leaves, mist, rainbow } from './sky/air'
import { puddle, pumpkin, snowdrift } from './sky/ground'

/**
 * For the clouds the arguments are seed, number of heaps and peak.
 */
export default {
  'weather-cloud-1': bare(driftingCloud(31, 3, 0.42), 480),
  'weather-cloud-2': bare(driftingCloud(35, 4, 0.6), 480),
  'weather-cloud-3': bare(driftingCloud(37, 3, 0.64), 480),
  'weather-mist': bare(mist, 560),
  'weather-rainbow': bare(rainbow, 440),
  'weather-leaves-atlas': film(leaves, 72),
  'weather-puddle-1': bare(puddle(41), 200),
  'weather-puddle-2': bare(puddle(42), 200),
  'weather-drift-1': bare(snowdrift(43), 240),
  'weather-drift-2': bare(snowdrift(44), 240),
  'season-pumpkin': bare(pumpkin, 128),
} satisfies Family
