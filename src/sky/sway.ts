import { $, $$ } from '../core/dom'
import { layerPainted } from '../world/scene/layer-painting'
import { type WeatherKind, weatherBegan, weatherKind } from './weather'
import './sway.css'

/** How hard the wind blows; otherwise there is only a breath of it. */
const WIND: Partial<Record<WeatherKind, number>> = { storm: 1.4, wind: 1, rain: 0.35 }
const BREATH = 0.16

const blow = () => $('#bauwelt')?.style.setProperty('--wind', String(WIND[weatherKind()] ?? BREATH))

/** Trees, swings and wind chimes move with the wind; the browser does it by itself, from these notes. */
function hang(): void {
  for (const [i, { style, dataset }] of $$('#bauwsvg [data-world-sway]').entries()) {
    style.transformOrigin = (dataset.swayPivot ?? '').replace(/(-?[\d.]+)/g, '$1px')
    style.animationDelay = `${(-0.7 * i).toFixed(1)}s`
  }
}

export function install(): void {
  layerPainted.on(hang)
  weatherBegan.on(blow)
  hang()
  blow()
}
