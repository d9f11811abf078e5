import { d2, own } from '../../core/numbers'
import { type BuildingId, GEB, GORDER } from '../model/catalogue'
import { DEKO } from '../model/decorations'
import { dekoScale } from '../model/placement'
import { spotFor } from '../model/stands'
import { curA, isBuilt, placedPieces } from '../model/world-state'
import { buildingBox, world } from './painted-layers'

/** A light in a picture, as shares of it: its middle and its half width and height. */
type Light = [x: number, y: number, rx: number, ry: number]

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
  },
  dorf: {
    haus: [
      [0.247, 0.733, 0.053, 0.061],
      [0.749, 0.733, 0.053, 0.061],
      [0.498, 0.381, 0.055, 0.054],
    ],
    shop: [[0.497, 0.652, 0.114, 0.067]],
    kueche: [
      [0.275, 0.9, 0.072, 0.077],
      [0.642, 0.718, 0.072, 0.046],
    ],
    spiel: [
      [0.197, 0.435, 0.031, 0.045],
      [0.599, 0.554, 0.027, 0.038],
      [0.415, 0.864, 0.054, 0.072],
    ],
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
  },
}

/** The warm light behind the windows of a building; the page shows it as the night falls. */
export function windowLights(id: BuildingId): string {
  const box = buildingBox(id)
  if (!box) return ''
  const { width, height } = box
  const at = ([x, y, rx, ry]: Light, wider: number, paint: string) =>
    `<ellipse cx="${d2((x - 0.5) * width)}" cy="${d2((y - 1) * height)}" rx="${d2(rx * width * wider)}" ry="${d2(ry * height * wider)}" fill="${paint}"/>`
  const lights = own(LIGHTS, world())?.[id] ?? []
  const shine = lights.map(light => at(light, 2.8, 'url(#windowshine)'))
  // What lies behind an open front shines by itself; the panes of the house get their light here
  const glass = id === 'haus' ? lights.map(light => at(light, 1, '#e8800c')) : []
  return `<g class="w6lights">${shine.join('')}${glass.join('')}</g>`
}

/** Where lamps and windows light the ground: a middle and a half width, in units of the scene. */
export function litGround(): { x: number; y: number; r: number }[] {
  const buildings = GORDER.filter(id => GEB[id].area === curA() && isBuilt(id) && own(LIGHTS, world())?.[id])
  const lanterns = placedPieces().filter(piece => piece && DEKO[piece.t]?.leuchtet)
  return [
    ...buildings.map(id => {
      const { x, y, s } = spotFor(id)
      return { x, y: y + 8 * s, r: (id === 'haus' ? 136 : 106) * s }
    }),
    ...lanterns.map(({ x, y }) => ({ x, y, r: 60 * dekoScale(y) })),
  ]
}

/** The halo of a lantern, about its lamp. */
export const lanternLight = (h: number) =>
  `<g class="w6lights"><ellipse cy="${d2(-0.78 * h)}" rx="${d2(0.75 * h)}" ry="${d2(0.75 * h)}" fill="url(#windowshine)"/></g>`

const nightFilter = (id: string) =>
  `<filter id="${id}" x="0" y="0" width="1" height="1" color-interpolation-filters="sRGB"><feColorMatrix/></filter>`

/** The night sets the values of its filters, as far as it has come. */
export const lightColours =
  `<defs>${nightFilter('moonlit')}${nightFilter('moonsnow')}` +
  '<radialGradient id="windowshine"><stop stop-color="#ffbf66" stop-opacity="0.75"/><stop offset="0.4" stop-color="#ffa64a" stop-opacity="0.34"/><stop offset="1" stop-color="#ff9d4a" stop-opacity="0"/></radialGradient></defs>'
