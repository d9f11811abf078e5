import { SPECIES_IDS } from '../../art/species'
import { type Card, COLOURS, type Colour, isWild, VALUES, WILDS } from './rules'

/** The species whose pet decorates a card: the wild cards have three of their own. */
export function motifSpecies({ c, v }: Card): string {
  if (isWild({ c, v })) return SPECIES_IDS[14 + WILDS.indexOf(v)]
  const colour = COLOURS.indexOf(c as Colour)
  return SPECIES_IDS[(colour * VALUES.length + Math.max(0, VALUES.indexOf(v))) % 14]
}

/** The id of a species' card picture. */
export const motifId = (species: string) => `cardpet005-${species.replace(/[^\w-]/g, '')}`
