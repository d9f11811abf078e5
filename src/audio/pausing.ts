import { S } from '../state/game-state'
import { startWorldAmbience004, stopWorldAmbience004 } from './ambience'
import { engine, resume } from './engine'
import { homeMusic } from './home-music'
import { audioState } from './levels'
import { type MusicName, play, stopMusic } from './music'
import { seq } from './sequencer'
import { inTheDepths, openRun, worldOnScreen } from './surroundings'

/** Time for everything to fade before the device may put its sound to rest. */
const FADED = 100

/** What played when everything paused. */
let heard = ''

export function pauseAudio(): void {
  const { graph } = engine
  if (!graph) return
  if (!graph.isPaused()) heard = seq.track ?? ''
  stopMusic()
  stopWorldAmbience004()
  graph.setPaused(true)
}

/** Everything is heard again as before. */
export function resumeAudio(): void {
  const { graph } = engine
  if (!graph) return
  graph.setPaused(false)
  const before = heard
  heard = ''
  const { on, music } = audioState()
  const isHome = !openRun() && !inTheDepths() && S?.onboarded
  if (before && on && music) play(before as MusicName)
  else if (isHome && on && music && !seq.track) homeMusic()
  if (isHome) startWorldAmbience004(worldOnScreen())
}

/** A hidden page is silent, and lets the device rest. What is paused stays silent until it goes on. */
function onVisibility(): void {
  if (document.hidden) {
    pauseAudio()
    setTimeout(() => {
      if (document.hidden) engine.ctx?.suspend().catch(() => {})
    }, FADED)
    return
  }
  resume()
  if (openRun()?.state !== 'paused') resumeAudio()
}

export function install(): void {
  document.addEventListener('visibilitychange', onVisibility)
}
