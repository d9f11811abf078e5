/*
 * Draws every row of ITEMS as a tile for the gallery. The ask callback supplies the icon width and
 * the card colour, and the finished tiles are joined under one shared style.
 */
import type { Part } from '../../art/gallery-tile'
import { section, tile } from '../../art/gallery-tile'
import { itemIcon } from '../item-icon'
import { ITEMS } from '../items'

/** Every item as shops and dialogs show it. */
const items: Part = ask => {
  const size = ask.size(72)
  const card = ask.get('night') === null ? '#485144' : '#343042'
  const tiles = Object.keys(ITEMS).map(id => {
    const cell = `background:${card};border-radius:14px;padding:8px`
    // The padding of 8px on both sides makes the tile wider than its icon: 72 + 16 = 88.
    return tile(`<div class="item" style="${cell}">${itemIcon(id, size)}</div>`, id, size + 16)
  })
  return `<style>.item svg { overflow: hidden }</style>${section('items', tiles)}`
}

export default items
