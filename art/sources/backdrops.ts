/*
 * Ties each backdrop id to its painter, wrapped by whole; most painters are handed over uncalled,
 * while the cozy one is made on the spot by room('meadow'), and satisfies checks the table against
 * Family.
 */
import { type Family, whole } from '../build/plans'
import * as day from './backdrops/day'
import * as night from './backdrops/night'
import { room } from './rooms/walls'

export default {
  'background-beach': whole(day.beach),
  'background-forest': whole(day.forest),
  'background-nightsky': whole(night.starryNight),
  'background-candyland': whole(day.candyland),
  'background-lava': whole(night.lava),
  'background-space': whole(night.space),
  'background-mushroom': whole(day.toadstools),
  'background-cozy': whole(room('meadow')),
  'background-clouds9': whole(day.cloudNine),
  'background-winter': whole(day.winter),
  'background-oasis': whole(day.oasis),
} satisfies Family
