/*
 * Draws one section for each asked species with a tile for each key of the stage table, in that
 * table's order, so a stage added there shows up here by itself.
 */
import { type Part, section, tile } from '../gallery-tile'
import { petSVG } from '../pet/pet'
import { SPECIES_IDS } from '../species'
import { STAGEP } from '../stages'

/** Every species in every stage; `&emotion=` changes their mood. */
const stages: Part = ask =>
  ask
    .species(SPECIES_IDS)
    .map(species =>
      section(
        species,
        Object.keys(STAGEP).map(stage =>
          tile(
            petSVG({ species, stage, emotion: ask.get('emotion') ?? 'happy', uid: `${species}-${stage}` }),
            stage,
            ask.size(120),
          ),
        ),
      ),
    )
    .join('')

export default stages
