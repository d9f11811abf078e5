/*
 * Maps art names to plans: the shared bed with its plant spots, a growth atlas per crop, harvest
 * pictures and one signature per world.
 */
import { alsoInSnow, bed, type Draw, type Family, frames, snug } from '../build/plans'
import { gardenBed, PLANTS } from './garden/bed'
import { crops, growth, harvest } from './garden/crops'
import { signatures } from './garden/signatures'

/**
 * Key order matters: `slice(4)` skips carrot, apple, berry and magic for the harvest pictures.
 */
const names = Object.keys(crops)
const outdoors = (draws: readonly Draw[]) => alsoInSnow(frames(draws))

export default {
  'garden-bed-common044': alsoInSnow(bed(gardenBed, ...PLANTS)),
  ...Object.fromEntries(names.map(name => [`garden-${name}-growth-atlas`, outdoors(growth(crops[name]))])),
  ...Object.fromEntries(names.slice(4).map(name => [`harvest044-${name}`, snug(harvest(name), 180)])),
  ...Object.fromEntries(
    Object.entries(signatures).map(([world, draws]) => [`garden-signature-${world}`, outdoors(draws)]),
  ),
} satisfies Family
