import { ic } from '../../art/icons/interface'
import type { Rect } from '../../art/painted/catalogue'
import { PetArt } from '../../art/painted/pictures'
import { esc } from '../../core/dom'
import { d2, own } from '../../core/numbers'
import { LANG } from '../../core/texts'
import { dayInWords } from '../../core/time'
import { SEASONS, season } from '../../sky/season'
import { snowLies } from '../../sky/snow-cover'
import { weatherKind } from '../../sky/weather'
import { S } from '../../state/game-state'
import type { BuildingId } from '../model/catalogue'
import { DEKO } from '../model/decorations'
import { type Box, backdropBox, GEO } from '../model/geometry'
import type { GardenLayout } from '../model/layouts'
import { buildingLevel, curA, curW, shownGardenWorld } from '../model/world-state'

/** The part of its image that a picture fills, in pixels. */
export function sourceOf(id: string): Rect | null {
  const art = PetArt.record(id)
  return art && (art.paintRect ?? art.sourceRect ?? [0, 0, art.width, art.height])
}

/** Width to height; 1 for a missing picture. */
export function ratio(id: string): number {
  const [, , w, h] = sourceOf(id) ?? [0, 0, 1, 1]
  return w / h
}

/** The world whose pictures are shown: in the garden it may be another than the pet's home. */
export const world = (): string => (curA() === 'garten' ? shownGardenWorld(curW()) : curW())

export function sprite(id: string, x: number, y: number, w: number, h = 0, fit = 'none'): string {
  return PetArt.svg(id, d2(x), d2(y), d2(w), d2(h || w / ratio(id)), { fit, snowy: snowLies() })
}

/** The painted land; on a wide screen both its edges go on as in a mirror. */
export function paintedLand(backdrop: string, drop = 0): string {
  const art = PetArt.record(backdrop)
  if (!art) return ''
  const { x, y, w, h } = backdropBox(art)
  const snowy = snowLies()
  const middle = PetArt.svg(backdrop, x, y + drop, w, h, { fit: 'none', snowy })
  const missing = x - GEO.x0
  if (missing <= 0) return middle
  // Each wing reaches a little under the middle, or a seam would shine through
  const strip = Math.min(w, missing + 2)
  const pixels = (strip / w) * art.width
  const wing = (from: number, edge: number, at: number) =>
    `<g transform="translate(${d2(2 * edge)} 0) scale(-1 1)">${PetArt.svg(backdrop, at, y + drop, strip, h, { rect: [from, 0, pixels, art.height], fit: 'none', snowy })}</g>`
  return wing(0, x + 0.5, x) + wing(art.width - pixels, x + w - 0.5, x + w - strip) + middle
}

/** The painted leaf of each front door, in pixels of the house's image. */
const OUTSIDE_LEAVES: Readonly<Record<string, Rect>> = {
  meadow: [209, 298, 95, 143],
  lichtung: [105, 156, 47, 71],
  bucht: [108, 158, 41, 69],
  dorf: [105, 157, 45, 72],
  insel: [110, 150, 41, 71],
}

const HOUSE_WIDTH = 144

interface DoorLeaf extends Box {
  key: string
  source: Rect
}

/** Where the leaf of a front door is on the drawn house, from the house's foot. */
export function exteriorDoor(of: string): DoorLeaf | null {
  const key = `building-${of}-haus`
  const house = sourceOf(key)
  const source = own(OUTSIDE_LEAVES, of)
  if (!house || !source) return null
  const [bx, by, bw, bh] = house
  const [lx, ly, lw, lh] = source
  const k = HOUSE_WIDTH / bw
  return { key, source, x: -72 + (lx - bx) * k, y: -(bh - ly + by) * k, w: lw * k, h: lh * k }
}

function doorLeaf(of: string): string {
  const leaf = exteriorDoor(of)
  if (!leaf) return ''
  const { key, source, x, y } = leaf
  const [w, h] = [d2(leaf.w), d2(leaf.h)]
  const arch = d2(w / 2)
  const outline = `M0 ${h}V${arch}Q0 0 ${arch} 0Q${w} 0 ${w} ${arch}V${h}Z`
  const clip = `exterior-leaf-${of}`
  return (
    `<g data-exterior-door="${of}" transform="translate(${d2(x)} ${d2(y)})"><clipPath id="${clip}"><path d="${outline}"/></clipPath>` +
    `<path d="${outline}" fill="#33241d"/><path class="w6doorglow" d="${outline}" fill="#ffd892" opacity="0"/>` +
    `<g class="w6doorleaf" style="transform-origin:${w}px ${d2(h / 2)}px"><g clip-path="url(#${clip})">${PetArt.svg(key, 0, 0, w, h, { rect: source, fit: 'none', snowy: snowLies() })}</g></g></g>`
  )
}

/** How far down the painted sign board of a shop hangs. */
const SIGNS: Readonly<Record<string, number>> = {
  meadow: 0.331,
  lichtung: 0.284,
  bucht: 0.281,
  dorf: 0.178,
  insel: 0.373,
}

const shopSign = (of: string, height: number) =>
  `<text data-shop-sign="${esc(of)}" x="0" y="${(-height * (1 - (own(SIGNS, of) ?? 0.28))).toFixed(2)}" text-anchor="middle" dominant-baseline="central" font-size="10" font-weight="800" fill="#412a1c">Shop</text>`

/** In the winter village the kitchen stands so low that its sign must hang on it, not below: there are buttons. */
const kitchenLabel = () =>
  `<g data-kitchen-label042="true"${world() === 'dorf' ? ' transform="translate(-5 -18)"' : ''}><rect x="-43" y="1" width="86" height="21" rx="8" fill="#fbf6e6" stroke="#7c9a68" stroke-width="1.6"/><text x="0" y="16" text-anchor="middle" font-size="15" font-weight="700" fill="#2f3d29">${LANG === 'en' ? 'Kitchen' : 'Küche'}</text></g>`

interface BuildingBox {
  picture: string
  frame?: number
  width: number
  height: number
}

/** Which picture a building has now, and how large it is drawn; nothing while it has none. */
export function buildingBox(id: BuildingId): BuildingBox | null {
  const level = id === 'lager' ? buildingLevel('lager') : 1
  const plain = `building-${world()}-${id}`
  // The meadow's storage holds its four levels as the cells of one picture
  const cells = id === 'lager' && PetArt.record(plain)?.atlas
  const picture = level > 1 && !cells ? `${plain}-${level}` : plain
  if (!PetArt.record(picture)) return null
  const frame = cells ? Math.max(0, level - 1) : undefined
  const [, , w, h] = PetArt.frameRect(picture, frame)
  const width = id === 'haus' || id === 'shop' ? HOUSE_WIDTH : id === 'brunnen' ? 100 : 130
  return { picture, frame, width, height: (width * h) / w }
}

/** A building from its foot up. */
export function building(id: BuildingId): string {
  const box = buildingBox(id)
  if (!box) return ''
  const { picture, frame, width, height } = box
  const body = PetArt.svg(picture, -width / 2, d2(-height), width, d2(height), {
    fit: 'none',
    frame,
    snowy: snowLies(),
  })
  if (id === 'haus') return body + doorLeaf(world())
  if (id === 'shop') return body + shopSign(world(), height)
  return id === 'kueche' ? body + kitchenLabel() : body
}

type Share = [x: number, y: number, w: number, h: number]

/** Decorations that move in the wind: the part that stands and the part that swings, as shares of the whole. */
const MOVING: Readonly<Record<string, [fixed: string, height: number, swinging: string, box: Share]>> = {
  gartenschaukel: ['swing-frame', 1, 'swing-seat', [-0.35, -0.91, 0.7, 0.82]],
  haengematte: ['hammock-posts', 1, 'hammock-cloth', [-0.42, -0.66, 0.84, 0.52]],
  windspiel: ['windchime-top', 0.3, 'windchime-hanging', [-0.37, -0.76, 0.74, 0.78]],
}

function tree(picture: string, w: number, h: number): string {
  const time = world() === 'dorf' || snowLies() ? 'winter' : SEASONS[season()]
  const box = [-w / 2, -h, w, h] as const
  return `${PetArt.svg(picture, ...box, { layer: 'trunk' })}<g data-world-sway="tree" data-sway-pivot="0 ${-0.06 * h}" data-tree-season="${time}" data-tree-box="${box.join(' ')}">${PetArt.svg(picture, ...box, { layer: `crown-${time}` })}</g>`
}

/** A decoration from its foot up; nothing while it has no picture. */
export function deco(id: string): string {
  const kind = own(DEKO, id)
  const picture = id === 'vogeltraenke' ? 'deco-vogeltraenke-base' : `deco-${id}`
  if (!kind || !PetArt.record(picture)) return ''
  const { w, h } = kind
  if (id === 'baum') return tree(picture, w, h)
  const moving = own(MOVING, id)
  if (moving) {
    const [fixed, high, swinging, [x, y, sw, sh]] = moving
    return `${sprite(`deco-motion-${fixed}`, -w / 2, -h, w, high * h, 'meet')}<g data-world-sway="${id}" data-sway-pivot="0 ${d2(y * h)}">${sprite(`deco-motion-${swinging}`, x * w, y * h, sw * w, sh * h, 'meet')}</g>`
  }
  const body = sprite(picture, -w / 2, -h, w, h, 'meet')
  if (id !== 'brunnen_klein') return body
  const spray = [-0.22, -0.79, 0.44, 0.44].map(share => d2(share * h)).join(' ')
  return `${body}<g data-world-fountain="true" data-fountain-box="${spray}"></g>`
}

const SHOP_CROPS: Readonly<Record<string, string>> = {
  seed_carrot: 'carrot',
  seed_apple: 'apple',
  seed_berry: 'berry',
  seed_magic: 'magic',
}
const GROWTH = ['seed', 'sprout', 'young', 'almost', 'ready']

const cropOf = (seed: string) => own(SHOP_CROPS, seed) ?? /^seed044_([a-z]+)$/.exec(seed)?.[1]

const soilIsWet = () => S?.gardenWaterDay === dayInWords() || ['rain', 'storm'].includes(weatherKind())

const LOCK = () =>
  sprite('icon-lock', 22, 14, 20, 20) || `<svg x="22" y="14" width="20" height="20">${ic('lock')}</svg>`

/** Dark earth, with small puddles in which the sky shines. */
const WET_SOIL =
  '<g data-wet-soil="true"><radialGradient id="wet-soil"><stop stop-color="#1d0f0a" stop-opacity="0.62"/><stop offset="0.6" stop-color="#1d0f0a" stop-opacity="0.42"/><stop offset="1" stop-color="#1d0f0a" stop-opacity="0"/></radialGradient><ellipse cx="32" cy="25" rx="29" ry="13" fill="url(#wet-soil)"/>' +
  '<path d="M13 23.4q3.4-1.4 6.6-.1M43.4 28.2q4-1.3 7 0M42 19.6q2.6-.9 4.8.1" fill="none" stroke="#cfe8f2" stroke-width="1.2" stroke-linecap="round" opacity="0.5"/></g>'

/** What stands in one plot of the garden bed. */
export function plot(state: string, seed: string, skin: string): string {
  const locked = state === 'locked'
  const crop = cropOf(seed)
  const frame = Math.max(0, GROWTH.indexOf(state))
  const wet = soilIsWet() ? WET_SOIL : ''
  const plant = crop
    ? `<g class="art-plant" style="transform-origin:32px 24px">${PetArt.svg(`garden-${crop}-growth-atlas`, 0, -35.5, 64, 64, { frame, snowy: snowLies() })}</g>`
    : ''
  return `<svg class="plotplant" data-growth-stage="${locked ? 'seed' : esc(state)}" data-seed="${esc(seed)}" data-garden-skin="${esc(skin)}" viewBox="0 -22 64 84">${wet}${plant}${locked ? LOCK() : ''}</svg>`
}

const DETAILS: Readonly<Record<string, [string, string]>> = {
  meadow: ['nest', 'flowerpot'],
  lichtung: ['moss-stones', 'fern-mushrooms'],
  bucht: ['reef-shell', 'flowerpot'],
  dorf: ['compost', 'lantern'],
  insel: ['moon-stones', 'lantern'],
}
const DETAIL_WIDTH: Readonly<Record<string, number>> = { lantern: 22, trellis: 34 }

/** Small things that lie about, with their foot points: two in each yard, one by the bed of a garden. */
export function detailPlaces(of: string, garden?: GardenLayout) {
  const names = garden ? ['trellis'] : (own(DETAILS, of) ?? DETAILS.meadow)
  const low = Math.min(635, GEO.y1 - 94 / Math.max(0.1, GEO.k || 1))
  return names.flatMap((name, i) => {
    const picture = `map-detail044-${name}`
    if (!PetArt.record(picture)) return []
    const w = own(DETAIL_WIDTH, name) ?? 30
    const h = w / ratio(picture)
    const [x, y] = garden
      ? [Math.max(garden.bed.x + 4, GEO.x0 + w / 2 + 4), garden.bounds.y + 10]
      : [i ? 336 : 55, name === 'nest' ? 450 : low]
    return { name, picture, x, y, w, h }
  })
}

export function worldDetails(of: string, garden?: GardenLayout): string {
  const details = detailPlaces(of, garden).map(
    ({ name, picture, x, y, w, h }) =>
      `<g data-world-detail044="${name}" aria-hidden="true" pointer-events="none">${sprite(picture, x - w / 2, y - h, w, h)}</g>`,
  )
  return `<g data-world-details044="${esc(of)}" pointer-events="none">${details.join('')}</g>`
}
