/*
 * Draws one section for each asked species with a tile for each word of the mood list; species and
 * mood together form the uid, which keeps the many pets of one page apart.
 */
import { type Part, section, tile } from '../gallery-tile'
import { petSVG } from '../pet/pet'
import { SPECIES_IDS } from '../species'

const EMOTIONS = 'neutral happy excited laugh sad cry sick sleepy sleeping angry surprised eat unknown'.split(
  ' ',
)

/** Every species in every mood; `&stage=` changes their age. */
const emotions: Part = ask =>
  ask
    .species(SPECIES_IDS)
    .map(species =>
      section(
        species,
        EMOTIONS.map(emotion =>
          tile(
            petSVG({ species, stage: ask.get('stage') ?? 'adult', emotion, uid: `${species}-${emotion}` }),
            emotion,
            ask.size(110),
          ),
        ),
      ),
    )
    .join('')

export default emotions
