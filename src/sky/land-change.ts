import { PetArt } from '../art/painted/pictures'
import { expPetAway } from '../care/rules/trip'
import { $, $$, h } from '../core/dom'
import { wantsLessMotion } from '../core/motion'
import { quietly } from '../core/seams'
import { homeDrawn, homeRefresh } from '../shell/home-refresh'
import { eachSecond } from '../shell/start'
import { scr } from '../shell/ui'
import { activePet } from '../state/game-state'
import { renameIds } from '../world/areas'
import { sceneKey, seesSky } from './scene-clock'
import { coverLand, snowLies } from './snow-cover'
import { isOver, seasonBrings, weather, weatherBegan } from './weather'
import './land-change.css'

/** What snow lies on, each layer with its drawings. */
const DRAWINGS = ['bgart', 'bauwelt', 'garden', 'baufront', 'fgart']

const BLEND = 1800

/** Copies what is seen of the land, to lie over what is drawn next. */
function copyLand(): [layer: string, copy: HTMLElement][] {
  return DRAWINGS.map(id => {
    const copy = h('div', { cls: 'old-land', 'aria-hidden': 'true' })
    copy.inert = true
    copy.append(...$$(`#${id} > :not(button)`).map(drawing => drawing.cloneNode(true)))
    renameIds(copy)
    return [id, copy]
  })
}

/** Ends the change that goes on, if the player has gone elsewhere. */
let settle = () => {}

/** Lets the land as it was fade over what `change` draws. */
async function blend(change: () => void): Promise<void> {
  const before = copyLand()
  const scene = sceneKey()
  change()
  const fades = before.map(([id, copy]) => {
    $(`#${id}`)?.append(copy)
    return copy.animate({ opacity: [1, 0] }, { duration: BLEND, easing: 'ease-in-out', fill: 'forwards' })
  })
  settle = () => {
    if (sceneKey() !== scene) for (const fade of fades) fade.finish()
  }
  await Promise.allSettled(fades.map(({ finished }) => finished))
  settle = () => {}
  for (const [, copy] of before) copy.remove()
}

/** Everything painted that stands on the stage now. */
const picturesInSight = () => [...new Set($$('#stage [data-art]').map(({ dataset }) => dataset.art!))]

/** Whether snow shall lie. Unseen, the land is ahead of a weather that only waits for the player to come back. */
function isDue(): boolean {
  const waits = isOver(weather.until) && !seesSky() && !expPetAway(activePet())
  return (waits ? seasonBrings() : weather.kind) === 'snow'
}

let changes = false

/** Snow comes to lie, or melts, once its pictures are there; whatever the weather does meanwhile, the last word holds. */
async function follow(): Promise<void> {
  if (changes) return
  changes = true
  while (isDue() !== snowLies()) {
    const snowy = isDue()
    await PetArt.loadSeason(picturesInSight(), snowy)
    if (isDue() !== snowy) continue
    const change = () => {
      coverLand(snowy)
      if (scr === 'home') quietly(homeRefresh)
    }
    if (seesSky() && !wantsLessMotion()) await blend(change)
    else change()
  }
  changes = false
}

export function install(): void {
  weatherBegan.on(() => void follow())
  eachSecond.on(() => {
    if (!seesSky()) follow()
  })
  homeDrawn.on(() => settle())
}
