/*
 * Ties the name of each animal and water atlas to the list of drawing functions that film turns
 * into its frames.
 */
import { type Family, film } from '../build/plans'
import { coastBird, gardenFlight, gardenPoses, winterBird } from './wildlife/birds'
import { butterfly, ladybird } from './wildlife/insects'
import { reflection, ripple, stream, wave } from './wildlife/water'

/**
 * The wave is painted on 512 by 512 and is the one entry with a second argument; the others are
 * painted on 256 by 256.
 */
export default {
  'ambient-coast-bird-atlas': film(coastBird),
  'ambient-winter-bird-atlas': film(winterBird),
  'ambient-garden-bird-flight-atlas': film(gardenFlight),
  'ambient-garden-bird-poses-atlas': film(gardenPoses),
  'ambient-butterfly-atlas': film(butterfly),
  'ambient-ladybird-atlas': film(ladybird),
  'water-reflection-atlas': film(reflection),
  'water-ripple-atlas': film(ripple),
  'water-wave-atlas': film(wave, 256),
  'water-stream-atlas': film(stream),
} satisfies Family
