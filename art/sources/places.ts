/*
 * Gathers drawing functions from several modules into one table of named pictures, wrapping each
 * in the helpers of the build plans; the functions are passed on uncalled.
 */
import { alsoInSnow, type Family, snug, whole } from '../build/plans'
import { pot } from './decorations/plants'
import { compost, lantern, pawSign, wateringCan } from './decorations/things'
import { details } from './places/details'
import { heroes } from './places/heroes'
import { bowl, cave } from './places/nursery'

/** Some of what lies about looks just like what players can put up. */
const known = {
  flowerpot: pot,
  compost,
  lantern,
  'garden-sign': pawSign,
  'watering-can': wateringCan,
}

/**
 * The names are built from the keys of the imported tables, so renaming a key there, such as dorf,
 * also renames its picture here.
 */
export default {
  ...Object.fromEntries(
    Object.entries(heroes).map(([world, draw]) => [`world-hero-${world}`, alsoInSnow(snug(draw, 420))]),
  ),
  ...Object.fromEntries(
    Object.entries({ ...details, ...known }).map(([name, draw]) => [
      `map-detail044-${name}`,
      alsoInSnow(snug(draw, 150)),
    ]),
  ),
  'background-brutplatz': whole(cave),
  'ui-incubator-nest': snug(bowl, 900),
} satisfies Family
