/*
 * Bundles two sky functions and SUN into one exported object.
 */
import * as sky from './sky'
import { SUN } from './sun'

export const published = { SKY: { apply: sky.applySky, body: sky.placeBody }, SUN }
