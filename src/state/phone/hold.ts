import { event } from '../../core/seams'
import { cover, uncover } from '../../shell/cover'
import { S } from '../game-state'
import { isHeld, release } from '../playing'
import { runReady } from './ready-actions'

/** The game stands still; whoever moves by itself stops. */
export const gameHeld = event()

/** Nothing is played before the profile's save is in good hands. */
let holds = true

const PLACES = '#topbar, #nav, #game, #tiefen, #fxcanvas, .screen'

/** The first steps of a new profile go on all the same: there is nothing to lose yet. */
const holdsPlay = () => holds && S?.onboarded === true

export function hold(on: boolean): void {
  holds = on
  if (holdsPlay()) {
    cover('hold', PLACES)
    gameHeld()
  } else uncover('hold')
  if (on) return
  release()
  queueMicrotask(runReady)
}

export const isHolding = (): boolean => holds

export const published = { PetHandsetHeld: holdsPlay }

export function install(): void {
  isHeld.fill(holdsPlay)
}
