import { PetArt } from '../art/painted/pictures'
import { $, $$, h } from '../core/dom'
import { wantsLessMotion } from '../core/motion'
import { quietly } from '../core/seams'
import { homeRefresh } from '../shell/home-refresh'
import { scr } from '../shell/ui'
import { seesSky } from './scene-clock'
import { coverLand, snowLies } from './snow-cover'
import { weather, weatherBegan } from './weather'

const twoPictures = () => new Promise(resolve => requestAnimationFrame(() => requestAnimationFrame(resolve)))

/** Wraps the land in driving snow, changes it unseen, and lets it come out again. The pet stays in sight. */
async function inFlurry(change: () => void): Promise<void> {
  const stage = $('#stage')!
  if (!seesSky() || wantsLessMotion()) {
    change()
    return
  }
  const flurry = h('div', { cls: 'wxflurry', 'aria-hidden': 'true' })
  $('#wx')!.before(flurry)
  await twoPictures()
  // Whoever goes into the house ends it early
  const faded = () => Promise.allSettled(flurry.getAnimations().map(({ finished }) => finished))
  stage.classList.add('in-flurry')
  await faded()
  quietly(change)
  await twoPictures()
  stage.classList.remove('in-flurry')
  await faded()
  flurry.remove()
}

/** Everything painted that stands on the stage now. */
const picturesInSight = () => [...new Set($$('#stage [data-art]').map(({ dataset }) => dataset.art!))]

let changes = false

/** Snow comes to lie, or melts, once its pictures are there; whatever the weather does meanwhile, the last word holds. */
async function follow(): Promise<void> {
  const isDue = () => (weather.kind === 'snow') !== snowLies()
  // What the last visit has left holds until the change
  coverLand(snowLies())
  if (changes) return
  changes = true
  while (isDue()) {
    if (weather.kind === 'snow') await PetArt.loadSnow(picturesInSight())
    if (!isDue()) continue
    await inFlurry(() => {
      coverLand(weather.kind === 'snow')
      if (scr === 'home') homeRefresh()
    })
  }
  changes = false
}

export function install(): void {
  weatherBegan.on(() => void follow())
}
