import { type Family, film, snug } from '../build/plans'
import { driftingCloud, leaves, mist, rainbow } from './sky/air'
import { puddle, pumpkin, snowdrift } from './sky/ground'

export default {
  'weather-cloud-1': snug(driftingCloud(31, 3, 0.42), 480),
  'weather-cloud-2': snug(driftingCloud(35, 4, 0.6), 480),
  'weather-cloud-3': snug(driftingCloud(37, 3, 0.64), 480),
  'weather-mist': snug(mist, 560),
  'weather-rainbow': snug(rainbow, 440),
  'weather-leaves-atlas': film(leaves, 72),
  'weather-puddle-1': snug(puddle(41), 200),
  'weather-puddle-2': snug(puddle(42), 200),
  'weather-drift-1': snug(snowdrift(43), 240),
  'weather-drift-2': snug(snowdrift(44), 240),
  'season-pumpkin': snug(pumpkin, 128),
} satisfies Family
