import { PetArt } from '../../art/painted/pictures'
import { d2, own } from '../../core/numbers'
import { type BuildingId, GEB, GORDER } from '../model/catalogue'
import { DEKO } from '../model/decorations'
import { type Box, backdropBox, GEO } from '../model/geometry'
import { gardenLayout } from '../model/layouts'
import { dekoScale } from '../model/placement'
import { spotFor } from '../model/stands'
import { curA, isBuilt, placedPieces } from '../model/world-state'
import { buildingBox, detailPlaces, world } from './painted-layers'

/** A light: its middle and its half width and height; within a picture, as shares of it. */
type Light = [x: number, y: number, rx: number, ry: number]

/** Light that falls on the ground is seen from the side. */
const FLAT = 0.42

/** Where the painted buildings have windows, fires and open fronts. */
const LIGHTS: Readonly<Record<string, Partial<Record<BuildingId, readonly Light[]>>>> = {
  meadow: {
    haus: [
      [0.24, 0.7, 0.062, 0.072],
      [0.758, 0.7, 0.062, 0.072],
      [0.503, 0.465, 0.036, 0.045],
    ],
    shop: [[0.43, 0.674, 0.099, 0.061]],
    kueche: [
      [0.245, 0.832, 0.053, 0.066],
      [0.624, 0.689, 0.081, 0.056],
    ],
    spiel: [
      [0.321, 0.452, 0.032, 0.041],
      [0.467, 0.502, 0.04, 0.069],
    ],
    werk: [
      [0.325, 0.665, 0.035, 0.05],
      [0.67, 0.74, 0.12, 0.08],
    ],
  },
  lichtung: {
    haus: [
      [0.249, 0.72, 0.058, 0.069],
      [0.73, 0.72, 0.058, 0.069],
    ],
    shop: [[0.498, 0.652, 0.117, 0.067]],
    kueche: [
      [0.302, 0.838, 0.063, 0.072],
      [0.633, 0.668, 0.081, 0.052],
    ],
    spiel: [[0.424, 0.52, 0.056, 0.07]],
    werk: [[0.43, 0.6, 0.14, 0.12]],
  },
  bucht: {
    haus: [
      [0.26, 0.747, 0.04, 0.062],
      [0.744, 0.747, 0.04, 0.062],
      [0.365, 0.317, 0.043, 0.043],
      [0.599, 0.317, 0.043, 0.043],
    ],
    shop: [[0.49, 0.639, 0.116, 0.062]],
    kueche: [[0.295, 0.832, 0.06, 0.07]],
    spiel: [
      [0.234, 0.839, 0.027, 0.027],
      [0.367, 0.848, 0.027, 0.027],
      [0.501, 0.839, 0.027, 0.027],
      [0.586, 0.654, 0.031, 0.045],
    ],
    werk: [[0.49, 0.5, 0.14, 0.09]],
  },
  dorf: {
    haus: [
      [0.247, 0.733, 0.053, 0.061],
      [0.749, 0.733, 0.053, 0.061],
      [0.498, 0.381, 0.055, 0.054],
    ],
    shop: [[0.497, 0.652, 0.114, 0.067]],
    kueche: [[0.642, 0.718, 0.072, 0.046]],
    spiel: [
      [0.197, 0.435, 0.031, 0.045],
      [0.599, 0.554, 0.027, 0.038],
      [0.415, 0.864, 0.054, 0.072],
    ],
    werk: [[0.5, 0.66, 0.14, 0.11]],
  },
  insel: {
    haus: [
      [0.309, 0.719, 0.044, 0.043],
      [0.71, 0.719, 0.044, 0.043],
      [0.507, 0.376, 0.051, 0.05],
      [0.147, 0.683, 0.032, 0.032],
      [0.853, 0.742, 0.03, 0.029],
    ],
    shop: [[0.501, 0.447, 0.15, 0.132]],
    kueche: [
      [0.37, 0.847, 0.049, 0.054],
      [0.583, 0.703, 0.07, 0.045],
    ],
    spiel: [
      [0.374, 0.509, 0.048, 0.058],
      [0.162, 0.764, 0.026, 0.037],
    ],
    werk: [[0.52, 0.74, 0.14, 0.08]],
  },
}

/** Lamps and far windows that the land itself has, as shares of its backdrop, and what they light around them. */
const LAND: Readonly<Record<string, { lights: readonly Light[]; ground?: readonly Light[] }>> = {
  'background-meadow': {
    lights: [
      [0.5853, 0.3975, 0.0016, 0.0022],
      [0.5935, 0.3985, 0.0014, 0.002],
      [0.6055, 0.4035, 0.0013, 0.002],
      [0.6125, 0.404, 0.0012, 0.0018],
    ],
  },
  'background-bucht': { lights: [[0.5385, 0.4095, 0.004, 0.0026]] },
  'background-dorf': {
    lights: [
      [0.3215, 0.4575, 0.0075, 0.005],
      [0.3725, 0.4575, 0.0075, 0.005],
      [0.4255, 0.461, 0.0055, 0.0036],
      [0.4585, 0.424, 0.008, 0.01],
      [0.5635, 0.457, 0.0065, 0.0044],
      [0.6255, 0.4535, 0.0065, 0.0044],
      [0.6785, 0.4495, 0.007, 0.005],
    ],
  },
  'garden-background-meadow': { lights: [[0.5, 0.28, 0.006, 0.009]], ground: [[0.505, 0.4, 0.09, 0.05]] },
  'garden-background-lichtung': {
    lights: [
      [0.1945, 0.162, 0.013, 0.0087],
      [0.3215, 0.117, 0.01, 0.0067],
      [0.6815, 0.104, 0.009, 0.006],
      [0.8, 0.149, 0.013, 0.0087],
    ],
  },
  'garden-background-bucht': { lights: [[0.5925, 0.187, 0.01, 0.0055]] },
  'garden-background-dorf': {
    lights: [
      [0.2925, 0.372, 0.0145, 0.0097],
      [0.7085, 0.372, 0.0145, 0.0097],
    ],
    // The glasshouse shines from within
    ground: [
      [0.5, 0.32, 0.2, 0.07],
      [0.5, 0.325, 0.16, 0.05],
      [0.5, 0.4, 0.22, 0.03],
      [0.2925, 0.45, 0.13, 0.028],
      [0.7085, 0.45, 0.13, 0.028],
    ],
  },
  'garden-background-insel': {
    lights: [
      [0.2135, 0.307, 0.009, 0.006],
      [0.308, 0.323, 0.009, 0.006],
      [0.4035, 0.333, 0.009, 0.006],
      [0.5035, 0.336, 0.009, 0.006],
      [0.598, 0.334, 0.009, 0.006],
      [0.697, 0.323, 0.009, 0.006],
      [0.793, 0.307, 0.009, 0.006],
    ],
    ground: [[0.5, 0.4, 0.24, 0.04]],
  },
}

/** Details of the land with a lamp: its place as shares of the picture, and how far it lights the ground. */
const LAMPS: Readonly<Record<string, { light: Light; ground: number }>> = {
  lantern: { light: [0.5, 0.24, 0.3, 0.14], ground: 52 },
  trellis: { light: [0.72, 0.36, 0.16, 0.12], ground: 104 },
}

const inScene = ([x, y, rx, ry]: Light, box: Box): Light => [
  box.x + x * box.w,
  box.y + y * box.h,
  rx * box.w,
  ry * box.h,
]

const ellipse = ([x, y, rx, ry]: Light, paint: string, wider = 1) =>
  `<ellipse cx="${d2(x)}" cy="${d2(y)}" rx="${d2(rx * wider)}" ry="${d2(ry * wider)}" fill="${paint}"/>`

/** Everything that shines in the open land behind the buildings, and what it lights. */
function landLights() {
  const [lights, ground]: [Light[], Light[]] = [[], []]
  const area = curA()
  if (area === 'innen') return { lights, ground }
  const backdrop = `${area === 'garten' ? 'garden-' : ''}background-${world()}`
  const art = PetArt.record(backdrop)
  const painted = own(LAND, backdrop)
  if (art && painted) {
    const box = backdropBox(art)
    box.y += GEO.skyDrop(area)
    lights.push(...painted.lights.map(light => inScene(light, box)))
    ground.push(...(painted.ground ?? []).map(light => inScene(light, box)))
  }
  const garden = area === 'garten' ? gardenLayout(world()) : undefined
  for (const { name, x, y, w, h } of detailPlaces(world(), garden)) {
    const lamp = own(LAMPS, name)
    if (!lamp) continue
    lights.push(inScene(lamp.light, { x: x - w / 2, y: y - h, w, h }))
    ground.push([x + 0.5 * lamp.ground, y + 8, lamp.ground, FLAT * lamp.ground])
  }
  return { lights, ground }
}

/** A lamp's halo, and its own light in the middle. */
const lamp = (light: Light) => ellipse(light, 'url(#windowshine)', 4.5) + ellipse(light, '#ffc670')

/** The lamps and far windows of the land; the page shows them as the night falls. */
export const lampsOfLand = () => `<g class="w6lights">${landLights().lights.map(lamp).join('')}</g>`

/** The warm light behind the windows of a building. */
export function windowLights(id: BuildingId): string {
  const box = buildingBox(id)
  if (!box) return ''
  const { width: w, height: h } = box
  const lights = (own(LIGHTS, world())?.[id] ?? []).map(light => inScene(light, { x: -w / 2, y: -h, w, h }))
  const shine = lights.map(light => ellipse(light, 'url(#windowshine)', 2.8))
  // What lies behind an open front shines by itself; the panes of the house get their light here
  const glass = id === 'haus' ? lights.map(light => ellipse(light, 'url(#windowglass)')) : []
  return `<g class="w6lights">${shine.join('')}${glass.join('')}</g>`
}

/** Where lamps and windows light the ground. */
export function litGround(): Light[] {
  const pool = (x: number, y: number, r: number): Light => [x, y, r, FLAT * r]
  const buildings = GORDER.filter(id => GEB[id].area === curA() && isBuilt(id) && own(LIGHTS, world())?.[id])
  const lanterns = placedPieces().filter(piece => piece && DEKO[piece.t]?.leuchtet)
  return [
    ...buildings.map(id => {
      const { x, y, s } = spotFor(id)
      return pool(x, y + 8 * s, (id === 'haus' ? 136 : 106) * s)
    }),
    ...lanterns.map(({ x, y }) => pool(x, y, 60 * dekoScale(y))),
    ...landLights().ground,
  ]
}

/** The halo of a lantern, about its lamp. */
export const lanternLight = (h: number) =>
  `<g class="w6lights">${ellipse([0, -0.78 * h, 0.75 * h, 0.75 * h], 'url(#windowshine)')}</g>`

const nightFilter = (id: string, rim = 0) =>
  `<filter id="${id}" x="${-rim}" y="${-rim}" width="${1 + 2 * rim}" height="${1 + 2 * rim}" color-interpolation-filters="sRGB"><feColorMatrix/></filter>`

/** The night sets the values of its filters, as far as it has come. */
export const lightColours =
  `<defs>${nightFilter('moonlit')}${nightFilter('moonsnow')}${nightFilter('moonpet', 0.5)}` +
  '<radialGradient id="windowglass"><stop stop-color="#fff2c0" stop-opacity="0.86"/><stop offset="0.7" stop-color="#ffd98c" stop-opacity="0.76"/><stop offset="1" stop-color="#f9b45c" stop-opacity="0.7"/></radialGradient>' +
  '<radialGradient id="windowshine"><stop stop-color="#ffbf66" stop-opacity="0.75"/><stop offset="0.4" stop-color="#ffa64a" stop-opacity="0.34"/><stop offset="1" stop-color="#ff9d4a" stop-opacity="0"/></radialGradient></defs>'
