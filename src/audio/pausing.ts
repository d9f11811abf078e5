import { S } from '../state/game-state'
import { ambientWorld, startAmbience, stopAmbience } from './ambience'
import { engine, resume } from './engine'
import { homeMusic } from './home-music'
import { musicIsOn } from './levels'
import { type MusicName, play, stopMusic } from './music'
import { seq } from './sequencer'
import { openRun } from './surroundings'

/** Time for everything to fade before the device may put its sound to rest. */
const FADED = 100

/** The music, and the world outside, that were heard when everything paused. */
let heard = { track: '', world: '' }

export function pauseAudio(): void {
  const { graph } = engine
  if (!graph) return
  if (!graph.isPaused()) heard = { track: seq.track ?? '', world: ambientWorld() }
  stopMusic()
  stopAmbience()
  graph.setPaused(true)
}

/** Everything is heard again as before. */
export function resumeAudio(): void {
  const { graph } = engine
  if (!graph) return
  graph.setPaused(false)
  const { track, world } = heard
  heard = { track: '', world: '' }
  if (musicIsOn()) {
    if (track) play(track as MusicName)
    else if (!seq.track && !openRun() && S?.onboarded) homeMusic()
  }
  if (world) startAmbience(world)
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
