import { own } from '../../core/numbers'
import type { BuildingId } from '../model/catalogue'
import { buildingBox, world } from './painted-layers'

/** A light in a picture, as shares of it: its middle and its half width and height. */
type Light = [x: number, y: number, rx: number, ry: number]

const PANE = [0.062, 0.072] as const
const panes = (...places: [number, number][]) => places.map(([x, y]): Light => [x, y, ...PANE])

const HOUSES: Readonly<Record<string, readonly Light[]>> = {
  meadow: [...panes([0.24, 0.7], [0.758, 0.7]), [0.503, 0.465, 0.036, 0.045]],
  lichtung: [...panes([0.242, 0.75], [0.765, 0.75]), [0.505, 0.355, 0.038, 0.042]],
  bucht: [...panes([0.243, 0.745], [0.766, 0.745]), [0.33, 0.32, 0.038, 0.042], [0.684, 0.32, 0.038, 0.042]],
  dorf: [...panes([0.253, 0.745], [0.745, 0.745]), [0.5, 0.375, 0.038, 0.042]],
  insel: [...panes([0.254, 0.81], [0.76, 0.81]), [0.503, 0.44, 0.04, 0.046]],
}

/** Open fronts: what lies inside shines by itself. */
const OPEN: Partial<Record<BuildingId, readonly Light[]>> = {
  shop: [[0.5, 0.66, 0.13, 0.07]],
  kueche: [[0.3, 0.8, 0.09, 0.1]],
  spiel: [
    [0.225, 0.47, 0.05, 0.065],
    [0.455, 0.5, 0.07, 0.08],
  ],
}

const round = (value: number) => Math.round(value * 100) / 100

/** The warm light behind the windows of a building; the page shows it as the night falls. */
export function windowLights(id: BuildingId): string {
  const box = buildingBox(id)
  if (!box) return ''
  const { width, height } = box
  const at = ([x, y, rx, ry]: Light, wider: number, paint: string) =>
    `<ellipse cx="${round((x - 0.5) * width)}" cy="${round((y - 1) * height)}" rx="${round(rx * width * wider)}" ry="${round(ry * height * wider)}" fill="${paint}"/>`
  const windows = (id === 'haus' && own(HOUSES, world())) || []
  const shine = [...windows, ...(OPEN[id] ?? [])].map(light => at(light, 2.8, 'url(#windowshine)'))
  const glass = windows.map(light => at(light, 1, '#c46e14'))
  return `<g class="w6lights">${shine.join('')}${glass.join('')}</g>`
}

/** The halo of a lantern, about its lamp. */
export const lanternLight = (h: number) =>
  `<g class="w6lights"><ellipse cy="${round(-0.78 * h)}" rx="${round(0.75 * h)}" ry="${round(0.75 * h)}" fill="url(#windowshine)"/></g>`

export const lightColours =
  '<defs><radialGradient id="windowshine"><stop stop-color="#ffcf7d" stop-opacity="0.75"/><stop offset="0.4" stop-color="#ffb45e" stop-opacity="0.34"/><stop offset="1" stop-color="#ff9d4a" stop-opacity="0"/></radialGradient></defs>'
