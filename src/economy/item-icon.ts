import { accSVG } from '../art/accessories/catalogue'
import { eggSVG } from '../art/eggs'
import { ITEMICON } from '../art/icons/items'
import { paintedItem } from '../art/sources'
import { esc } from '../core/dom'
import { own } from '../core/numbers'
import { op } from '../core/op'
import { BGS } from './backgrounds'
import { ITEMS } from './items'

const HEAD = { x: 100, y: 72, r: 42 }

function accessory(id: string): string {
  const dome = `<ellipse cx="${HEAD.x}" cy="${HEAD.y}" rx="42" ry="38" fill="#8A7468" opacity=".18"/>`
  return dome + accSVG(id, HEAD.r, HEAD.y, `aic${esc(id)}`)
}

function place(id: string): string {
  const { sky, ground } = own(BGS, id) ?? BGS.meadow
  const gradient = `bgi${esc(id)}`
  return `<defs><linearGradient id="${gradient}" x2="0" y2="1"><stop stop-color="${sky[0]}"/><stop offset="1" stop-color="${sky[1]}"/></linearGradient></defs><rect x="1" y="1" width="26" height="26" rx="8" fill="url(#${gradient})"/><ellipse cx="14" cy="26" rx="16" ry="7" fill="${ground[0]}"/>`
}

/** The small picture of an item, `size` pixels wide; nothing for an unknown one. */
export const itemIcon = op((id: string, size = 44): string => {
  const item = own(ITEMS, id)
  const width = size || 44
  const painted = paintedItem(id, width)
  if (painted || !item) return painted
  const picture = (box: string, inside: string) =>
    `<svg viewBox="${box}" style="width:${width}px">${inside}</svg>`
  if (item.cat === 'eggs') {
    return picture('0 0 100 110', eggSVG(item.egg ?? 'normal', 0, `sic-${id}`).replace(/<\/?svg[^>]*>/g, ''))
  }
  if (item.cat === 'acc') return picture('55 20 90 70', accessory(id))
  if (item.cat === 'bg') return picture('0 0 28 28', place(id))
  return picture('0 0 28 28', own(ITEMICON, id) ?? ITEMICON.apple)
})
