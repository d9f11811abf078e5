/*
 * Draws one large pet for each asked species and hands the address options on to the drawing, with
 * usual values for stage, mood and weight; without `acc` the list stays undefined.
 */
import { type Part, section, tile } from '../gallery-tile'
import { petSVG } from '../pet/pet'

/** Single pets, large: `&species=mopsi&stage=baby&emotion=happy&form=shiny&acc=bow,chain&weight=obese`. */
const pet: Part = ask =>
  section(
    'pet',
    ask.species(['mopsi']).map(species =>
      tile(
        petSVG({
          species,
          stage: ask.get('stage') ?? 'adult',
          emotion: ask.get('emotion') ?? 'happy',
          form: ask.get('form'),
          weightState: ask.get('weight') ?? 'normal',
          acc: ask.get('acc')?.split(','),
          uid: species,
        }),
        species,
        ask.size(400),
      ),
    ),
  )

export default pet
