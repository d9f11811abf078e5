import { S } from '../state/game-state'
import { engine, ensure, resume } from './engine'
import { homeMusic } from './home-music'
import { pauseAudio, resumeAudio } from './pausing'
import { seq } from './sequencer'
import { openRun } from './surroundings'

/** Browsers keep a page silent until it is touched, and may silence it again while it rests. */
function wake(): void {
  if (!ensure()) return
  if (engine.ctx!.state !== 'running' && !engine.graph!.isPaused()) {
    // What was asked for in the silence must not be heard all at once now
    pauseAudio()
    resumeAudio()
  }
  resume()
  if (!seq.track && S?.onboarded && !openRun()) homeMusic()
}

export function install(): void {
  document.addEventListener('pointerdown', wake, { passive: true })
  // For some browsers a finger has only touched when it is lifted
  document.addEventListener('pointerup', resume, { passive: true, capture: true })
}
