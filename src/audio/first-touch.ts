import { gameIsOpen } from '../care/rules/simulation'
import { S } from '../state/game-state'
import { AU } from './graph'

/** Browsers keep a page silent until it is touched, and may silence it again while it rests. */
function wake(): void {
  AU.ensure()
  AU.resume()
  if (!AU.seq.track && S?.onboarded && !gameIsOpen()) AU.homeMusic()
}

export function install(): void {
  document.addEventListener('pointerdown', wake, { passive: true })
}
