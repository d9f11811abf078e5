import type { Part } from '../../art/gallery-tile'
import { section, tile } from '../../art/gallery-tile'
import { itemIcon } from '../item-icon'
import { ITEMS } from '../items'

/** Every item as shops and dialogs show it. */
const items: Part = ask => {
  const size = ask.size(72)
  return section(
    'items',
    Object.keys(ITEMS).map(id => tile(itemIcon(id, size), id, size + 10)),
  )
}

export default items
