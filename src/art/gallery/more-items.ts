/*
 * Shows each garden and picnic drawing on a card at the asked size and again at 30 pixels, in one
 * section. The drawings are bare shapes and get their svg element here.
 */
import type { Part } from '../gallery-tile'
import { section, tile } from '../gallery-tile'
import { GARDEN_ITEMS, GARDEN_SPROUT } from '../icons/garden-items'
import { PICNIC_ITEMS } from '../icons/picnic-items'

/** Item pictures that later rooms add to the shop. */
const moreItems: Part = ask => {
  const size = ask.size(100)
  const card = ask.get('night') === null ? '#485144' : '#343042'
  // If two sets share an id, the later one replaces the earlier.
  const drawings = { ...GARDEN_ITEMS, sprout: GARDEN_SPROUT, ...PICNIC_ITEMS }
  const tiles = Object.entries(drawings).map(([id, body]) => {
    const picture = (width: number) => `<svg viewBox="0 0 28 28" style="width:${width}px">${body}</svg>`
    const cell = `background:${card};border-radius:14px;padding:8px`
    return tile(`<div style="${cell}">${picture(size)}${picture(30)}</div>`, id, size + 16)
  })
  return section('more items', tiles)
}

export default moreItems
