import { $ } from '../core/dom'
import { wantsLessMotion } from '../core/motion'
import { rnd } from '../core/random'
import { vib } from '../shell/vibration'
import { S } from '../state/game-state'
import { force } from './idle/scenes'
import { thunder } from './idle/sounds'
import { sceneKey, seesSky } from './scene-clock'
import { weatherKind } from './weather'

const timers = new Set<number>()

function flash(light: number): void {
  const layer = $('#wx-flash')
  if (layer) layer.style.opacity = String(light)
}

/** Takes back every thunder that is still on its way. */
export function calmStorm(): void {
  timers.forEach(clearTimeout)
  timers.clear()
  flash(0)
}

/** Lightning, the thunder after it, and a pet that is startled. */
export function bolt(): void {
  if (weatherKind() !== 'storm' || !seesSky()) return
  calmStorm()
  const [scene, state, still] = [sceneKey(), S, wantsLessMotion()]
  // Whoever has gone elsewhere meanwhile hears nothing of it
  const after = (ms: number, what: () => void) => {
    const timer = window.setTimeout(() => {
      timers.delete(timer)
      if (weatherKind() === 'storm' && seesSky() && sceneKey() === scene && S === state) what()
    }, ms)
    timers.add(timer)
  }
  if (!still) flash(0.12)
  after(160, () => flash(0))
  after(rnd(400, 1500), () => {
    thunder()
    if (!still) vib(40)
  })
  after(600, () => force('stormReact'))
}
