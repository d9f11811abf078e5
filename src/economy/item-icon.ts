import { ACCREG, accSVG, SKINPAL, type Slot } from '../art/accessories/catalogue'
import { eggSVG } from '../art/eggs'
import { ITEMICON } from '../art/icons/items'
import { paintedItem } from '../art/sources'
import { esc } from '../core/dom'
import { own } from '../core/numbers'
import { slot } from '../core/seams'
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

/** Small things, and what is worn elsewhere than its slot says, are looked at more closely; large ones from farther away. */
const OWN_VIEWS: Readonly<Record<string, string>> = {
  bow: '43 16 68 52.9',
  flower: '89 18 68 52.9',
  seestern: '84 8 68 52.9',
  crown: '65 4 70 54.4',
  eiskrone: '65 3 70 54.4',
  muschelkrone: '65 4 70 54.4',
  devil: '62 12 76 59.1',
  regenband: '45 56 110 85.6',
  pflaster: '50 35 62 48.2',
  schnauzer: '62 57 76 59.1',
  monokel: '80 42 74 57.6',
  laterne_h: '113 36 62 48.2',
  kometen: '10 92 78 60.7',
  kochmuetze: '53 -8 94 73.1',
  imkerhut: '50 2 100 77.8',
  bandana: '53 -4 102 79.3',
  c007_mooncap: '54 -6 100 77.8',
  ballon: '92 0 124 96.4',
  kescher: '96 28 112 87.1',
  c007_letter: '116 56 68 52.9',
  c007_shellfan: '106 48 88 68.4',
  c007_starlantern: '106 52 88 68.4',
}

/** Costumes change the whole pet, so a small doll wears their colours. */
function doll(id: string): string {
  const colours = own(SKINPAL, id)
  if (!colours) return ''
  const { base, light, dark, belly } = colours
  const eye = (x: number) =>
    `<ellipse cx="${x}" cy="69" rx="8" ry="9" fill="#42322C"/><circle cx="${x - 2.4}" cy="65.6" r="2.6" fill="#FFF"/>`
  return `<ellipse cx="100" cy="140" rx="38" ry="34" fill="${dark}"/><ellipse cx="100" cy="144" rx="24" ry="32" fill="${belly}"/><ellipse cx="100" cy="72" rx="42" ry="38" fill="${dark}"/><ellipse cx="99.2" cy="71.2" rx="40.4" ry="36.4" fill="${base}"/><ellipse cx="86" cy="54" rx="18" ry="11" fill="${light}" opacity=".6"/>${eye(83)}${eye(117)}<path d="M93 86q7 7 14 0" fill="none" stroke="#5C3A38" stroke-width="3" stroke-linecap="round"/>`
}

function accessory(id: string): string {
  const wearer =
    doll(id) ||
    `<g opacity=".18" fill="#8A7468"><ellipse cx="${HEAD.x}" cy="${HEAD.y}" rx="42" ry="38"/><ellipse cx="${HEAD.x}" cy="140" rx="38" ry="34"/></g>`
  const worn = accSVG(id, HEAD.r, HEAD.y)
  return own(ACCREG, id) === 'ruecken' ? worn + wearer : wearer + worn
}

const viewOf = (id: string) => own(OWN_VIEWS, id) ?? VIEWS[own(ACCREG, id) ?? 'kopf']

function place(id: string): string {
  const { sky, ground } = own(BGS, id) ?? BGS.meadow
  const gradient = `bgi${esc(id)}`
  return `<defs><linearGradient id="${gradient}" x2="0" y2="1"><stop stop-color="${sky[0]}"/><stop offset="1" stop-color="${sky[1]}"/></linearGradient></defs><rect x="1" y="1" width="26" height="26" rx="8" fill="url(#${gradient})"/><ellipse cx="14" cy="26" rx="16" ry="7" fill="${ground[0]}"/>`
}

/** Seeds look like what grows from them; the garden fills it. */
export const harvestIcon = slot((_id: string, _size: number) => '')

/** The small picture of an item, `size` pixels wide; nothing for an unknown one. */
export function itemIcon(id: string, size = 44): string {
  const item = own(ITEMS, id)
  const width = size || 44
  const painted = harvestIcon(id, width) || paintedItem(id, width)
  if (painted || !item) return painted
  const picture = (box: string, inside: string) =>
    `<svg viewBox="${box}" style="width:${width}px">${inside}</svg>`
  if (item.cat === 'eggs') {
    return picture('0 0 100 110', eggSVG(item.egg ?? 'normal', 0, `sic-${id}`).replace(/<\/?svg[^>]*>/g, ''))
  }
  if (item.cat === 'acc') return picture(viewOf(id), accessory(id))
  if (item.cat === 'bg') return picture('0 0 28 28', place(id))
  return picture('0 0 28 28', own(ITEMICON, id) ?? ITEMICON.apple)
}
