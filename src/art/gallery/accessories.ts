import { ACCREG } from '../accessories/catalogue'
import { type Part, section, tile } from '../gallery-tile'
import { petSVG } from '../pet/pet'

/** Everything that can be worn, each on one of three builds of pet. */
const accessories: Part = ask => {
  const wearers = ask.species(['mopsi', 'wuschel', 'donni'])
  const asked = ask.get('slot')
  return section(
    'accessories',
    Object.entries(ACCREG)
      .filter(([, slot]) => !asked || slot === asked)
      .map(([id], i) =>
        tile(
          petSVG({ species: wearers[i % wearers.length], stage: 'adult', acc: [id], uid: `a-${id}` }),
          id,
          ask.size(140),
        ),
      ),
  )
}

export default accessories
