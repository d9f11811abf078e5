/*
 * Builds a gallery part as one string of markup: a section for each dropping style of the species
 * and one for safe-generic, each with a tile for every condition listed below.
 */
import { poopSVG } from '../../art/droppings'
import type { Part } from '../../art/gallery-tile'
import { section, tile } from '../../art/gallery-tile'
import { POOP_SPECIES_STYLE } from '../rules/droppings'

const CONDITIONS = ['classic-stack', 'fiber-leaf', 'sugar-swirl', 'sick-soft']

/** The mark of every species, on a heap of every kind. */
const droppings: Part = ask =>
  [...Object.values(POOP_SPECIES_STYLE), 'safe-generic']
    .map(styleId =>
      section(
        styleId,
        CONDITIONS.map(conditionId => tile(poopSVG({ styleId, conditionId }), conditionId, ask.size(90))),
      ),
    )
    .join('')

export default droppings
