import { ACCREG, accSVG, type Slot } from '../art/accessories/catalogue'
import { eggSVG } from '../art/eggs'
import { ITEMICON } from '../art/icons/items'
import { paintedItem } from '../art/sources'
import { esc } from '../core/dom'
import { own } from '../core/numbers'
import { op } from '../core/op'
import { BGS } from './backgrounds'
import { ITEMS } from './items'

const HEAD = { x: 100, y: 72, r: 42 }

/** What part of a wearer the icon of an accessory shows, by the slot it is worn in. */
const VIEWS: Readonly<Record<Slot, string>> = {
  kopf: '55 -2 90 70',
  gesicht: '55 28 90 70',
  hals: '55 78 90 70',
  koerper: '45 88 110 85.6',
  ruecken: '21 64 158 123',
  hand: '92 6 124 96.4',
  voll: '20 -2 160 124.4',
}

/** Worn on the head, but seen across the face. */
const LOW = new Set(['regenband'])

function accessory(id: string): string {
  const wearer = `<g opacity=".18" fill="#8A7468"><ellipse cx="${HEAD.x}" cy="${HEAD.y}" rx="42" ry="38"/><ellipse cx="${HEAD.x}" cy="140" rx="38" ry="34"/></g>`
  const worn = accSVG(id, HEAD.r, HEAD.y, `aic${esc(id)}`)
  return own(ACCREG, id) === 'ruecken' ? worn + wearer : wearer + worn
}

const viewOf = (id: string) => VIEWS[LOW.has(id) ? 'hals' : (own(ACCREG, id) ?? 'kopf')]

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
  if (item.cat === 'acc') return picture(viewOf(id), accessory(id))
  if (item.cat === 'bg') return picture('0 0 28 28', place(id))
  return picture('0 0 28 28', own(ITEMICON, id) ?? ITEMICON.apple)
})
