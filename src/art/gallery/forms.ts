/*
 * Draws one section for each asked species, with a tile for each entry of a table of partial pet
 * options, whose key is both the caption and a part of the uid.
 */
import { type Part, section, tile } from '../gallery-tile'
import { petSVG } from '../pet/pet'
import type { PetSVGOptions } from '../pet/types'
import { SPECIES_IDS } from '../species'

/**
 * An entry is spread last over species, stage and uid, so a key of the same name in it would win
 * over the common value.
 */
const FORMS: Record<string, PetSVGOptions> = {
  shiny: { form: 'shiny' },
  grumpy: { form: 'grumpy' },
  gold: { gold: true },
  dirty: { dirty: true },
  scars: { narben: [1, 2, 3, 4, 5, 6] },
  costume: { acc: ['skin_wald'] },
  card: { originalCards: true },
  emaciated: { weightState: 'emaciated' },
  thin: { weightState: 'thin' },
  chubby: { weightState: 'chubby' },
  obese: { weightState: 'obese' },
}

/** Every species in every form, weight and condition. */
const forms: Part = ask =>
  ask
    .species(SPECIES_IDS)
    .map(species =>
      section(
        species,
        Object.entries(FORMS).map(([name, form]) =>
          tile(
            petSVG({ species, stage: ask.get('stage') ?? 'adult', uid: `${species}-${name}`, ...form }),
            name,
            ask.size(120),
          ),
        ),
      ),
    )
    .join('')

export default forms
