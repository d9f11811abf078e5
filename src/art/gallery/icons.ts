import type { Part } from '../gallery-tile'
import { section, tile } from '../gallery-tile'
import { IC, ic } from '../icons/interface'

/** Every interface icon, at the size asked for and as small as it is used. */
const icons: Part = ask => {
  const size = ask.size(72)
  const tiles = Object.keys(IC).map(name => {
    const small = `<span style="display:inline-block;width:22px">${ic(name)}</span>`
    return tile(`<div>${ic(name)}</div>${small}`, name, size)
  })
  return section('interface icons', tiles)
}

export default icons
