import { ACCREG } from '../accessories/catalogue'
import { type Part, section, tile } from '../gallery-tile'
import { petSVG } from '../pet/pet'

/** Everything that can be worn, each on three builds of pet; `&slot=`, `&stage=` and `&species=` choose others. */
const accessories: Part = ask => {
  const wearers = ask.species(['mopsi', 'wuschel', 'donni'])
  const stage = ask.get('stage') ?? 'adult'
  const asked = ask.get('slot')
  return section(
    'accessories',
    Object.entries(ACCREG)
      .filter(([, slot]) => !asked || slot === asked)
      .flatMap(([id]) =>
        wearers.map(species =>
          tile(petSVG({ species, stage, acc: [id], uid: `a-${id}-${species}` }), id, ask.size(120)),
        ),
      ),
  )
}

export default accessories
