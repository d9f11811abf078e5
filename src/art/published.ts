/*
 * Gathers the painted catalogue, the species table and petSVG into one object.
 */
import { PetArtData } from './painted/catalogue'
import { petSVG } from './pet/pet'
import { SPECIES } from './species'

export const published = { PetArtData, SPECIES, petSVG }
