import { PetArt } from '../art/painted/pictures'
import { $, $$, h } from '../core/dom'
import { wantsLessMotion } from '../core/motion'
import { homeDrawn, homeRefresh } from '../shell/home-refresh'
import { scr } from '../shell/ui'
import { renameIds } from '../world/areas'
import { sceneKey, seesSky } from './scene-clock'
import { coverLand, snowLies } from './snow-cover'
import { weather, weatherBegan } from './weather'
import './land-change.css'

/** What snow lies on, each layer with its drawings. */
const DRAWINGS = ['bgart', 'bauwelt', 'garden', 'baufront', 'fgart']

const BLEND = 1800

/** Copies what is seen of the land, to lie over what is drawn next. */
function copyLand(): [layer: string, copy: HTMLElement][] {
  return DRAWINGS.map(id => {
    const copy = h('div', { cls: 'old-land', inert: '' })
    copy.append(...$$(`#${id} > :not(button, .old-land, .passing)`).map(drawing => drawing.cloneNode(true)))
    renameIds(copy)
    return [id, copy]
  })
}

/** Where the old land fades. */
let scene = ''

/** Covers the land with snow or frees it of it; the land as it was fades over the new one. */
function change(snowy: boolean): void {
  const before = seesSky() && !wantsLessMotion() ? copyLand() : []
  scene = sceneKey()
  coverLand(snowy)
  if (scr === 'home') homeRefresh()
  for (const [id, copy] of before) {
    $(`#${id}`)?.append(copy)
    const fade = copy.animate({ opacity: [1, 0] }, { duration: BLEND, easing: 'ease-in-out' })
    fade.onfinish = () => copy.remove()
  }
}

/** Everything painted that stands on the stage now. */
const picturesInSight = () => [...new Set($$('#stage [data-art]').map(({ dataset }) => dataset.art!))]

const snows = () => weather.kind === 'snow'

/** Snow comes to lie, or melts, once its pictures are there. */
async function follow(): Promise<void> {
  if (snows() === snowLies()) return
  await PetArt.loadSeason(picturesInSight(), snows())
  // By then another weather may have come
  if (snows() !== snowLies()) change(snows())
}

export function install(): void {
  weatherBegan.on(() => void follow())
  // The old land doesn't go along to another place, nor into another shape of the page
  homeDrawn.on(() => {
    if (sceneKey() !== scene) for (const copy of $$('.old-land')) copy.remove()
  })
}
