import { gameIsOpen } from '../care/rules/simulation'
import { S } from '../state/game-state'
import { ensure, homeMusic, resume, seq } from './graph'

/** Browsers keep a page silent until it is touched, and may silence it again while it rests. */
function wake(): void {
  ensure()
  resume()
  if (!seq.track && S?.onboarded && !gameIsOpen()) homeMusic()
}

export function install(): void {
  document.addEventListener('pointerdown', wake, { passive: true })
}
